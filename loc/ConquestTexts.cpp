/*
 * Translates the enums about attacks on cities, strongholds and lost cities, each with a switch
 * from value to text. Values without a text give a message with their name or number instead of an
 * empty string, so they can be recognised in the result. The two functions about stronghold states
 * work together: the second one recognises a known state by the colour markup that the first one
 * adds.
 */
#include "loc/ConquestTexts.h"

#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "loc/texts/Research.h"

using namespace Loc::General;

// Has the same cases as getCityAttackTypeExplanation. A new kind of attack needs an entry in both,
// or one of them returns the message for missing keys.
std::string getCityAttackTypeLocalized(CityAttackPrizeTypes cAttackType)
{
    switch (cAttackType) {
    case CityAttackPrizeTypes::Glory: return key_GloryRaid();
    case CityAttackPrizeTypes::ImperialPoints: return key_ImperialPointsGrab();
    case CityAttackPrizeTypes::Raze: return key_Raze();
    case CityAttackPrizeTypes::Occupy: return key_Occupy();
    case CityAttackPrizeTypes::CaptureBuilding: return Loc::Research::key_CityAttack_CaptureBuilding();
    case CityAttackPrizeTypes::Pillage: return key_Pillage();
    default: return "MISSING CityAttackTypes KEY: " + wordOf(cAttackType);
    }
}

std::string getCityAttackTypeExplanation(CityAttackPrizeTypes cAttackType)
{
    switch (cAttackType) {
    case CityAttackPrizeTypes::Glory: return key_GloryRaidExplanation();
    case CityAttackPrizeTypes::ImperialPoints: return key_ImperialPointsRaidExplanation();
    case CityAttackPrizeTypes::Raze: return key_ExileExplanation();  // the suburb's owner has to leave
    case CityAttackPrizeTypes::Occupy: return key_OccupyExplanation();
    case CityAttackPrizeTypes::CaptureBuilding: return key_CaptureExplanation();
    case CityAttackPrizeTypes::Pillage: return key_PillageExplanation();
    default: return "MISSING CityAttackTypes KEY: " + wordOf(cAttackType);
    }
}

std::string GetStrongholdStateNOSTATUSString(strongholdState thisStrongholdsState, bool coloured)
{
    // Each known state sets both word and colour; the colour is used only if the caller asks for
    // it.
    std::string word;
    std::string colour;
    switch (thisStrongholdsState) {
    case strongholdState::lawless:
        word = key_Lawless();
        colour = "#B00";
        break;
    case strongholdState::dominated:
        word = key_Dominated();
        colour = "#F90";
        break;
    case strongholdState::pacified:
        word = key_Pacified();
        colour = "#0B0";
        break;
    // Returns at once, so this message is never coloured, even with `coloured` set.
    // GetStrongholdStateStatusString depends on that.
    default: return "UNKNOWN STRONGHOLD STATE (" + wordOf(thisStrongholdsState) + ")";
    }
    return coloured ? HighlightText(word, colour) : word;
}

std::string GetLocalizedCityLostReason(CityLostReasons cLostReason)
{
    // There is no default, so a value without a case leaves the switch and reaches the line below
    // it.
    switch (cLostReason) {
    case CityLostReasons::NotLost: return key_NotLost();
    case CityLostReasons::Inactivity: return key_Inactivity();
    case CityLostReasons::Razed: return key_Razed();
    case CityLostReasons::Captured: return key_Captured();
    case CityLostReasons::FailedRelocation: return key_FailedRelocation();
    case CityLostReasons::AdminKicked: return key_KickedByAdmin();
    case CityLostReasons::Evicted: return key_Evicted();
    }
    // Shows the bare number of a reason that has no text, for example one received as a number
    // that the enum doesn't contain.
    return std::to_string(toInt(cLostReason));
}

std::string GetLocalizedMessageEventReason(MessageEventTypes mEventType)
{
    // Only the loss of a city has a translated text. All other events give an untranslated label
    // with their number.
    return mEventType == MessageEventTypes::CityLost ? key_CityLost()
                                                     : "MessageEventType: " + std::to_string(toInt(mEventType));
}

// Unused part of the agreed interface:

std::string GetStrongholdStateStatusString(strongholdState thisStrongholdsState)
{
    // The colour is requested not only for display: its markup is also what the next line tests.
    const std::string state = GetStrongholdStateNOSTATUSString(thisStrongholdsState, /*coloured=*/true);
    // Ties this function to the markup of HighlightText. If that began differently, known states
    // would lose the word for status in front of them.
    const bool isKnownState = state.starts_with("<color");
    // The message for an unknown state is returned alone, because it already says that it is about
    // a state.
    return isKnownState ? "<b>" + withColon(key_Status()) + "</b> " + state : state;
}
