/*
 * Builds the lines of a player's profile from the client's alliances and senate and from what the
 * caller knows about the person. profileFacts() puts the lines of membershipFacts() and
 * senateFact() together with those for cities and ranking. The place in the ranking may be missing
 * at first; findPlaceInRanking() reports it later, and the caller can then build the lines again.
 * Links hold references to the profile, so the lines must not outlive it.
 */
#include "screens/profile/ProfileFacts.h"

#include "base/Find.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/politics/LeaderboardManager.h"
#include "client/politics/PlayerSenate.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "loc/GodTexts.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/politics/Members.h"
#include "ui/BehaviourPanel.h"
#include "ui/Descriptions.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Politics.h"
#include "ui/ways/Scenes.h"

using namespace Loc::General;
using namespace Loc::Tooltips;

namespace {

// A position without a title of its own counts as plain membership.
std::string titleOf(AlliancePositions position)
{
    if (position == AlliancePositions::Deputy) return key_DeputyOfAlliance();
    if (position == AlliancePositions::Princeps) return key_PrincepsOfAlliance();
    return key_MemberOfAlliance();
}

/// Returns an action that opens another panel and closes the profile; an empty one if `openPanel` isn't set.
ui::Action linkTo(ui::BehaviourPanel& profile, const auto& openPanel, auto... target)
{
    if (!openPanel) return {};
    // `profile` and `openPanel` are captured by reference, so `openPanel` has to be a lasting
    // object and not a temporary. The targets are copied: a tap uses the ids from the time when
    // the line was built, even if the alliance has changed since.
    return [&profile, &openPanel, target...] {
        openPanel(target...);
        profile.DestroyPanel();
    };
}

/// Returns the lines about the player's house and alliance.
std::vector<ui::Fact> membershipFacts(ui::BehaviourPanel& profile, int64_t userID)
{
    // Both lines start out as those of a player without house and alliance. The steps below
    // overwrite them as far as a membership is found.
    ui::Fact houseFact{.name = key_PlayerInfoHouseMembershipTitle(),
                       .value = key_MemberHouse_None(),
                       .sprite = "IcnAllianceHouses64",
                       .hint = key_PlayerInfoHouseMembershipBody()};
    ui::Fact allianceFact{.name = key_PlayerInfoAllianceMembershipTitle(),
                          .value = key_MemberAlliance_None(),
                          .sprite = "IcnAlliance",
                          .hint = key_PlayerInfoAllianceMembershipBody()};
    const Alliance* alliance = profile.client.things.alliances.allianceOf(userID);
    // The house is found through the alliance, so without an alliance both lines stay at "none".
    if (!alliance) return {houseFact, allianceFact};
    const auto& politics = profile.canvas.to<ui::ways::Politics>();
    const AllianceMember* member = getMemberData(*alliance, userID);
    // If the alliance has no record of the player among its members, the lowest position is
    // assumed.
    const AlliancePositions position = member ? member->positionWithinAlliance : AlliancePositions::Member;
    allianceFact.name = titleOf(position);
    allianceFact.value = escaped(alliance->censoredName);
    allianceFact.onTap = linkTo(profile, politics.ShowAlliance, alliance->AllianceID);
    // An alliance that belongs to no house leaves the house line without value and link.
    if (const SenateGods god = HouseIDForClient(*alliance); god != SenateGods::none) {
        houseFact.value = getHouseNameMember(god, alliance->alliancePositionWithinHouse, position);
        houseFact.god = god;
        houseFact.onTap = linkTo(profile, politics.ShowHouse, god);
    }
    return {houseFact, allianceFact};
}

ui::Fact senateFact(ui::BehaviourPanel& profile, const ProfiledPerson& person)
{
    const Client& client = profile.client;
    const auto& scenes = profile.canvas.to<ui::ways::Scenes>();
    int seat = client.things.senate.seatOf(person.userID);
    // The senate's list goes first, and the seat known from the profile fills in only where the
    // list has none. If that is empty too, value_or() gives back kNotInSenate unchanged.
    if (seat == Senate::kNotInSenate) seat = person.seat.value_or(seat);  // the list lacks many in the antechamber
    const ClientSenateLocation location = getSenateLocation(seat);
    // Shows the player's seat. The antechamber has no seats: there, only the player's own profile leads to the senate.
    ui::Action toSenate;
    // The comparison needs the enumerators of places with seats to come after `antechamber`, and
    // `none` to come before it. Otherwise players outside the senate would get a link.
    if (location > ClientSenateLocation::antechamber) toSenate = linkTo(profile, scenes.ShowInSenate, person.userID);
    else if (location == ClientSenateLocation::antechamber && person.userID == client.user.userID)
        toSenate = linkTo(profile, scenes.OpenSenateScene);
    return {.name = key_PlayerInfoSenatePositionTitle(),
            .value = location == ClientSenateLocation::none ? key_NotInSenate() : ui::getSenatePositionName(location),
            .sprite = "IcnSenate",
            .hint = key_PlayerInfoSenatePositionBody(),
            .onTap = toSenate};
}

}

void keepClearOfSenatePanel(const Client& client, const ui::Item& root)
{
    // The scene is looked up once, at the time of the call. A profile that stays open while the
    // scene changes keeps the old value.
    root.set("isInSenate", client.scenes.IsInSenateScene());
}

std::vector<ui::Fact> profileFacts(ui::BehaviourPanel& profile, const ProfiledPerson& person)
{
    std::vector<ui::Fact> facts = membershipFacts(profile, person.userID);
    facts.push_back({.name = key_Suburbs(),
                     .value = person.numCities ? std::to_string(*person.numCities) : key_QUESTIONMARK(),
                     .sprite = "IcnCity",
                     .hint = key_PlayerInfoNumberSuburbsBody()});
    facts.push_back(senateFact(profile, person));
    if (profile.client.game.isOnFeedInWorld()) return facts;  // there is no ranking on newcomers' islands

    const auto& politics = profile.canvas.to<ui::ways::Politics>();
    // Closing the ranking returns to the profile.
    const auto showRanking = [&profile, &politics, userID = person.userID] {
        // The profile is hidden and not destroyed as in linkTo(), because it has to come back when
        // the ranking is closed.
        profile.HidePanel();
        // The callback may come much later and uses the profile, so it is tied to the panel's
        // lifetime.
        politics.ShowInLeaderboards(userID, profile.lifetime.guard([&profile] { profile.UnHidePanel(); }));
    };
    // The link needs both a known place and a way to open the ranking. Until the place is known
    // the line shows a question mark and can't be tapped.
    facts.push_back(
        {.name = key_LeaderboardRank(),
         .value = person.placeInRanking ? std::to_string(*person.placeInRanking) : key_QUESTIONMARK(),
         .sprite = "IcnLeaderboards",
         .hint = key_PlayerInfoLeaderboardPositionBody(),
         .onTap = person.placeInRanking && politics.ShowInLeaderboards ? ui::Action(showRanking) : ui::Action()});
    return facts;
}

void findPlaceInRanking(ui::BehaviourPanel& profile, int64_t userID, std::function<void(int placeInRanking)> onFound)
{
    using Entry = LeaderboardManager::LeaderboardDisplayEntry;
    const auto find = [userID, onFound = std::move(onFound)](const LeaderboardManager::Leaderboard& ranking) {
        // Positions in the ranking count from 0, places from 1: the entry with position 0 is
        // reported as place 1.
        if (const Entry* entry = findIn(ranking.entries, userID, &Entry::userID)) onFound(entry->position + 1);
    };
    profile.client.leaderboards.getLeaderboard(LeaderboardTypes::Rank, profile.lifetime, find);
}
