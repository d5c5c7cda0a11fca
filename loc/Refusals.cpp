/*
 * Turns the codes with which the server or the account server refuses a request into a sentence
 * for the player. A text for the whole name of a code is preferred to one for the reason at its
 * end, then comes the server's sentence and finally a general one with the number. The explain()
 * overloads try advice about a limit or a text with figures first and fall back on
 * explainRefusal(). Sentences from a server pass through escaped(), but translations don't,
 * because links to research are filled into some of them.
 */
#include "loc/Refusals.h"

#include "base/Find.h"
#include "loc/ErrorTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/ResearchTexts.h"
#include "loc/Times.h"
#include "loc/texts/Refusals.h"
#include "model/actions/Warehouse.h"
#include "model/rules/AccountRefusals.h"
#include "model/rules/Player.h"

#include <algorithm>

namespace {

std::string textNamed(std::string_view name)
{
    const std::string key = "Refusals/key_" + std::string(name);
    const std::string text = LocalizationManager::GetTranslation(key);
    // A missing translation is recognized by getting the key itself back.
    return text == key ? "" : text;
}

/// First searches for the text of the full name, ADD_USER_TO_SHARD__NO_SPACE, then for that of the reason, NO_SPACE,
/// because many requests are refused for the same reasons. `ending` is appended to both names.
std::string textOfReason(ErrorCodes code, const std::string& ending = {})
{
    std::string_view name = nameOf(code);
    // Relies on the names starting with this prefix, as it removes 11 characters without comparing
    // them. std::min prevents cutting beyond the end of a shorter name, which would be undefined
    // behaviour.
    name.remove_prefix(std::min(name.size(), std::string_view("ERROR_CODE_").size()));
    // Some names have a second underscore there: ERROR_CODE__PLAY_CARD.
    name.remove_prefix(std::min(name.size(), name.find_first_not_of('_')));
    if (name.empty()) return {};
    const std::string text = textNamed(std::string(name) + ending);
    constexpr std::string_view kSeparator = "__";
    // The last separator counts, so the reason is the final part of the name. With the ending
    // _FIGURES, the second key tried for ADD_USER_TO_SHARD__NO_SPACE is
    // Refusals/key_NO_SPACE_FIGURES.
    const size_t separator = name.rfind(kSeparator);
    if (!text.empty() || separator == name.npos) return text;
    const std::string reason(name.substr(separator + kSeparator.size()));
    return textNamed(reason + ending);
}

}

std::string explainRefusal(ErrorCodes code, const std::string& serverText)
{
    const int32_t number = toInt(code);
    // On the account server the same number means that a name is already in use, and GetErrorString() would say so.
    if (code == ErrorCodes::ERROR_CODE_FEATURE_UNAVAILABLE) return Loc::Refusals::key_FEATURE_UNAVAILABLE();
    // A code that has both kinds of text shows this one, not the one found by its name.
    if (hasErrorText(number)) return GetErrorString(number, /*addErrorCode=*/false);
    if (std::string text = textOfReason(code); !text.empty()) return text;
    return serverText.empty() ? fill(Loc::Refusals::key_OTHER(), {std::to_string(number)}) : escaped(serverText);
}

std::string adviseToRaiseLimit(ErrorCodes code, const Player& player, double price)
{
    using enum ErrorCodes;
    constexpr ErrorCodes kRefusalsForPoints[] = {
        ERROR_CODE_BUILDING_DONATE__NOT_ENOUGH_IP, ERROR_CODE_IMPORT_EXPORT__NOT_ENOUGH_IMPERIAL_POINTS,
        ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NOT_ENOUGH_IP, ERROR_CODE_DO_BATTLE__NOT_ENOUGH_IMPERIAL_POINTS};
    constexpr ErrorCodes kRefusalsForCoins[] = {
        ERROR_CODE_SET_FORMATION__NOT_ENOUGH_COIN, ERROR_CODE_MAKE_EXPLORER__NOT_ENOUGH_COIN,
        ERROR_CODE_LOCK_BATTLE__NOT_ENOUGH_COIN, ERROR_CODE_SENATE__NOT_ENOUGH_DENARII};
    const bool isForPoints = contains(kRefusalsForPoints, code);
    const bool isForCoins = contains(kRefusalsForCoins, code);
    if (!isForPoints && !isForCoins) return {};
    const std::string research = linkToResearch(isForPoints ? Researches::Imperial_Points_Cap : Researches::Coin_Cap);
    const double limit = isForPoints ? player.imperialPointsCap : getPurseCap(player);
    // Must precede the comparison below: with an unknown price of 0 and a limit of 0, that one
    // would already return an empty text.
    if (isForPoints && limit < 1 && player.imperialPoints() < 1)
        return fill(Loc::Refusals::key_NO_IMPERIAL_POINTS_YET(), {research});
    // A price equal to the limit can still be saved up: with a limit of 400, a price of 400 gives
    // no advice, but 401 does.
    if (price <= limit) return {};
    return fill(Loc::Refusals::key_ABOVE_LIMIT(), {wholeNumber(price), wholeNumber(limit), research});
}

std::string explain(ErrorCodes code, const Figures& figures)
{
    // Without figures there would be nothing to fill into such a text, so it isn't even looked up.
    const std::string sentence = figures.empty() ? "" : textOfReason(code, "_FIGURES");
    if (sentence.empty()) return explainRefusal(code);
    std::vector<std::string> values;
    // The values keep the order of the figures, on which the placeholders of the text depend.
    for (const Figure& figure : figures)
        values.push_back(figure.form == Figure::Form::Time ? FormatTimeFromSeconds(figure.value, kInSentence)
                                                           : FormatNumberToStringWithCommas(figure.value));
    return fill(sentence, values);
}

std::string explain(ErrorCodes code, const Player& player, const Figures& figures)
{
    const std::string advice = adviseToRaiseLimit(code, player, figures.empty() ? 0 : double(figures.front().value));
    return advice.empty() ? explain(code, figures) : advice;
}

std::string explainWithoutCode(const ProfileResponse& answer)
{
    // Codes of the account server
    constexpr int32_t kWrongField = 3;
    constexpr int32_t kFirstErrorCode = 1000;  // from here on the codes are those of ErrorCodes
    const bool hasDetails = !elementsOf(answer.details).empty();
    // hasDetails also protects front(), which must not be called on an empty list.
    if (answer.error_code == kWrongField && hasDetails) return escaped(answer.details->front());
    const std::string_view name = nameOf(AccountRefusals(answer.error_code));
    if (std::string text = name.empty() ? "" : textNamed("ACCOUNT_" + std::string(name)); !text.empty()) return text;
    // These numbers aren't ErrorCodes. Looking them up as such could produce the text of an
    // unrelated refusal.
    if (answer.error_code < kFirstErrorCode) return escaped(answer.message);
    // The message is passed on unescaped, because explainRefusal() escapes it; doing so here as
    // well would escape it twice.
    return explainRefusal(ErrorCodes(answer.error_code), answer.message);
}

std::string explainRefusal(const ProfileResponse& answer)
{
    const std::string message = explainWithoutCode(answer);
    const std::string code = "ErrorCode: " + std::to_string(answer.error_code);
    // The line break is added after the message has been escaped, so it remains markup.
    return message.empty() ? code : code + "<br>Message: " + message;
}
