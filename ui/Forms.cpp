#include "ui/Forms.h"

#include "base/Texts.h"
#include "loc/Markup.h"
#include "loc/texts/Error.h"
#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "loc/texts/Refusals.h"
#include "model/rules/GameSettings.h"
#include "model/rules/TextFilter.h"

#include <QUrl>

namespace ui {

bool IsValidEmail(const QString& address)
{
    const auto domain = QUrl::toAce(address.mid(address.indexOf('@') + 1));  // empty for invalid domains
    return !domain.isEmpty() && isGoodAddress(address.toStdString());
}

std::string explainLength(const QString& text)
{
    constexpr int kMinLength = GameSettings::MIN_USERNAMEEMAILPASSWORD_LENGTH;
    if (text.isEmpty() || text.size() >= kMinLength) return {};
    return fill(Loc::General::key_CharacterMinimum(), {std::to_string(kMinLength)});
}

std::string explainName(const QString& name)
{
    if (std::string fault = explainLength(name); !fault.empty()) return fault;
    if (!name.isEmpty() && !isGoodName(name.toStdString())) return Loc::Refusals::key_ACCOUNT_BadName();
    return ProfanityDetectedInString(name.toStdString()) ? Loc::Error::key_ProfanityDetected() : "";
}

Text acceptTOSText()
{
    using namespace Loc::Extras;
    const std::string sentence = replaced(key_AcceptTOS(), key_TOS(), linked(key_TOS(), "/terms"));
    return replaced(sentence, key_PrivacyPolicy(), linked(key_PrivacyPolicy(), "/privacy"));
}

void submitOnReturn(const std::vector<Input>& fields, const Button& send)
{
    for (size_t i = 0; i < fields.size(); ++i)
        fields[i].onEnter([send, next = fields[std::min(i + 1, fields.size() - 1)]] {
            if (send.get() && send.get()->isEnabled()) send.press();
            else next.focus(Qt::TabFocusReason);
        });
}

}
