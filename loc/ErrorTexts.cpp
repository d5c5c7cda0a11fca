/*
 * Turns the codes of server errors and of misplaced buildings into texts, and puts links into
 * messages that are already translated. One switch picks the sentence for a server error. Both
 * hasErrorText and GetErrorString ask it, so the two always agree on which codes have one. The
 * link functions return a message unchanged if it doesn't contain what they look for.
 */
#include "loc/ErrorTexts.h"

#include "base/Texts.h"
#include "loc/Markup.h"
#include "loc/texts/Error.h"
#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "model/rules/CityEnums.h"
#include "model/rules/ErrorCodes.h"

namespace {

/// Returns the sentence for an error that has one; empty for the others.
std::string sentenceFor(int32_t errorCode)
{
    using namespace Loc::Error;
    using enum ErrorCodes;
    switch (ErrorCodes(errorCode)) {
    case ERROR_CODE_USERNAME_OR_EMAIL_ALREADY_USED: return key_USERNAME_OR_EMAIL_ALREADY_USED();
    case ERROR_CODE_CLIENT_CONNECTION_FAILED: return key_CLIENT_CONNECTION_FAILED();
    case ERROR_CODE_MOVEBUILDING__UPGRADE_INVALID_LOGIC: return key_MOVEBUILDING__UPGRADE_INVALID_LOGIC();
    case ERROR_CODE_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATION:
        return key_SET_ENTITY_UNIT_TARGET__INVALID_TARGET_LOCATIO();  // the key lacks the last letter
    case ERROR_CODE_PRE_BATTLE__INVALID_TARGET: return key_PRE_BATTLE__INVALID_TARGET();
    case ERROR_CODE_PRE_BATTLE__TARGET_0_HPS: return key_PRE_BATTLE__TARGET_0_HPS();
    case ERROR_CODE__PLAY_CARD__CARD_TYPE_ALREADY_INPLAY: return key_PLAY_CARD__CARD_TYPE_ALREADY_INPLAY();
    case ERROR_CODE__PLAY_CARD__NO_BUILDING_TO_COMPLETE: return key_PLAY_CARD__NO_BUILDING_TO_COMPLETE();
    case ERROR_CODE__PLAY_CARD__NO_ONGOING_RESEARCH: return key_PLAY_CARD__NO_ONGOING_RESEARCH();
    case ERROR_CODE__PLAY_CARD__FORT_BUILD_NO_CONSTRUCTION: return key_PLAY_CARD__FORT_BUILD_NO_CONSTRUCTION();
    default: return {};
    }
}

}

// Tests the finished sentence, not the code, so a code whose sentence is an empty text counts as
// having none.
bool hasErrorText(int32_t errorCode) { return !sentenceFor(errorCode).empty(); }

std::string GetErrorString(int32_t errorCode, bool addErrorCode)
{
    // A sentence replaces the whole technical text, so addErrorCode has no effect for these codes.
    if (std::string sentence = sentenceFor(errorCode); !sentence.empty()) return sentence;
    const std::string name = getErrorCode(errorCode);
    return addErrorCode ? Loc::General::key_Error() + " " + std::to_string(errorCode) + ":\n" + name : name;
}

std::string GetPlacementErrorLocalized(PlacementErrors error)
{
    // The name of the value is part of the key, so renaming an enumerator also needs a new key in
    // the tables. NoError must be caught first, or it would be looked up like an error.
    return error == PlacementErrors::NoError ? "" : LocalizationManager::GetTranslation("Error/key_" + wordOf(error));
}

std::string FormatContactUsURLString(std::string text)
{
    const std::string link = linked(Loc::General::key_ContactUs(), "ContactUs");
    // Stops at the first form that it finds, so one call handles one of the two forms.
    for (const char* placeholder : {"{Contact Us URL}", "{Contact Us}"})
        if (text.find(placeholder) != text.npos) return replaced(std::move(text), placeholder, link);
    return text;
}

std::string linkHere(std::string message, const std::string& link)
{
    const std::string word = Loc::Extras::key_HereLinkText();
    // An empty word must be excluded, because rfind finds an empty string at the end of any
    // message and a link without text would be added there.
    const size_t start = word.empty() ? message.npos : message.rfind(word);
    if (start != message.npos) message.replace(start, word.size(), HighlightText(linked(word, link), "24506e"));
    return message;
}
