#include "loc/Refusals.h"

#include "loc/ErrorTexts.h"
#include "loc/Markup.h"
#include "loc/texts/Refusals.h"

#include <algorithm>

namespace {

std::string textNamed(std::string_view name)
{
    const std::string key = "Refusals/key_" + std::string(name);
    const std::string text = LocalizationManager::GetTranslation(key);
    return text == key ? std::string() : text;
}

/// By the whole name, ADD_USER_TO_SHARD__NO_SPACE, then by its reason alone: most calls refuse for the same reasons.
std::string textOfReason(ErrorCodes code)
{
    std::string_view name = nameOf(code);
    name.remove_prefix(std::min(name.size(), std::string_view("ERROR_CODE_").size()));
    name.remove_prefix(std::min(name.size(), name.find_first_not_of('_')));
    if (name.empty()) return {};
    const std::string own = textNamed(name);
    const size_t reason = name.rfind("__");
    return !own.empty() || reason == name.npos ? own : textNamed(name.substr(reason + 2));
}

}

std::string explainRefusal(ErrorCodes code, const std::string& serverText)
{
    const int32_t number = toInt(code);
    if (hasErrorText(number)) return GetErrorString(number, false);
    if (std::string text = textOfReason(code); !text.empty()) return text;
    return serverText.empty() ? fill(Loc::Refusals::key_OTHER(), {std::to_string(number)}) : serverText;
}

std::string explainRefusal(const ProfileResponse& answer)
{
    constexpr int32_t wrongField = 3;
    const bool hasDetails = answer.details && !answer.details->empty();
    const std::string& words = answer.error_code == wrongField && hasDetails ? answer.details->front() : answer.message;
    const std::string code = "ErrorCode: " + std::to_string(answer.error_code);
    return words.empty() ? code : code + "<br>Message: " + withoutMarkup(words);
}
