/*
 * Builds the names, titles and warnings about gods and their houses. Most texts have no accessor
 * of their own: their keys are put together from a prefix, the name of the god and a suffix, so
 * the names of the enumerators must match the tables. House names go through nameOfHouse, which
 * adds a text for players without a house, and other texts about a god go straight to textOfGod.
 */
#include "loc/GodTexts.h"

#include "loc/texts/General.h"
#include "loc/texts/Senate.h"

namespace {

/// The text whose key consists of `prefix`, the name of the god and `suffix`.
std::string textOfGod(SenateGods god, const std::string& prefix, const std::string& suffix)
{
    // Without this test an invalid value would give a key that isn't in the tables, and the player
    // would see the key.
    return isGod(god) ? LocalizationManager::GetTranslation(prefix + wordOf(god) + suffix) : "";
}

std::string nameOfHouse(SenateGods house, const std::string& prefix, const std::string& suffix)
{
    // Example: for a god named Mars, "HouseOf" and "Full" give
    // "GodHouseNames/key_HouseOfMarsFull".
    return house == SenateGods::none ? Loc::General::key_Unaligned()
                                     : textOfGod(house, "GodHouseNames/key_" + prefix, suffix);
}

std::string leaveWarning(const std::string& message)
{
    return message + "\n<color=red>" + Loc::Senate::key_AllGodsWillLoseTheirCollectedDynamicPower() + "</color>";
}

}

std::string getHouseNameShort(SenateGods house) { return nameOfHouse(house, "", "HouseName"); }
std::string getHouseGodNameShort(SenateGods house) { return nameOfHouse(house, "", "GodName"); }
std::string getHouseNameFull(SenateGods house) { return nameOfHouse(house, "HouseOf", "Full"); }
std::string getHouseNameVerbose(SenateGods house) { return nameOfHouse(house, "HouseOf", "Verbose"); }

std::string getHouseNameMember(SenateGods God, AlliancePositions housePos, AlliancePositions alliancePos)
{
    // Values that aren't gods get a text of their own here, not the "Unaligned" or empty name from
    // nameOfHouse.
    if (!isGod(God)) return Loc::General::key_MemberHouse_None();
    // These words are ends of keys, not displayed texts. The leader of an alliance that is
    // HouseDux gets "key_HouseOfMarsDux" for Mars, and the other members of that alliance get
    // "key_HouseOfMarsMember".
    std::string position = "Member";
    // An alliance holds an office of the house, but only the leader of the alliance has the title.
    if (alliancePos == AlliancePositions::Princeps) {
        if (housePos == AlliancePositions::HouseDux) position = "Dux";
        if (housePos == AlliancePositions::HouseDuxDeputy) position = "Officialis";
    }
    return nameOfHouse(God, "HouseOf", position);
}

std::string getHouseDeactivateGodString(SenateGods house)
{
    return textOfGod(house, "Senate/key_DeactivateGodMessage", "");
}

std::string GetGodSmallDescription(SenateGods god) { return textOfGod(god, "Senate/key_", "SmallDescription"); }

std::string GetLeaveSenateMessage() { return leaveWarning(Loc::Senate::key_LeaveSenateMessage()); }
std::string GetLeaveAntechamberMessage() { return leaveWarning(Loc::Senate::key_LeaveAntechamberMessage()); }

// Unused part of the agreed interface:

std::string getHouseNameShortVerbose(SenateGods house) { return nameOfHouse(house, "HouseOf", "ShortVerbose"); }
