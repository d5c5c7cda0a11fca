#include "ui/TermsOfUse.h"

#include "loc/texts/Extras.h"

ui::Text ui::acceptTOSText()
{
    Text sentence = Loc::Extras::key_AcceptTOS();
    for (const auto& [words, page] :
         {std::pair(Text(Loc::Extras::key_TOS()), "terms"), {Text(Loc::Extras::key_PrivacyPolicy()), "privacy"}})
        sentence.replace(words, Text("<link=\"/") + page + "\"><u>" + words + "</u></link>");
    return sentence;
}
