#include "ui/TermsOfUse.h"

#include "base/Settings.h"
#include "loc/texts/Extras.h"
#include "ui/UICanvasManager.h"

ui::Text ui::acceptTOSText(const UICanvasManager& canvas)
{
    Text sentence = Loc::Extras::key_AcceptTOS();
    const std::string language = canvas.settings.text("clientlanguage", "en");
    const auto link = [&](const Text& words, const QString& page) {
        sentence.replace(words, "<link=\"https://pomerium.example/" + page + "\"><u>" + words + "</u></link>");
    };
    const QString code = language.empty() ? "en" : QString::fromStdString(language).toLower();
    link(Loc::Extras::key_TOS(), "terms-of-use-" + code + "/");
    link(Loc::Extras::key_PrivacyPolicy(), code == "en" ? "privacy-policy/" : "privacy-policy-" + code + "/");
    return sentence;
}
