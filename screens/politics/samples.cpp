/*
 * Registers samples of the politics panels by name, as callbacks that run on a canvas. A callback
 * typically writes invented data into the canvas's client first and opens the panel afterwards, so
 * the data is in place by then. The alliance samples share openPanel, which builds a world out of
 * sampleAlliance and returns the panel for further steps. The samples about the city share
 * gatherCitizens, which fills slots of the city being played. Some samples go on to tap, search or
 * change data while the panel is open.
 */
#include "client/Client.h"
#include "client/Things.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/politics/PlayerAlliance.h"
#include "client/world/GameTick.h"
#include "client/world/ServerClock.h"
#include "model/city/Glory.h"
#include "model/empire/EmpireFile.h"
#include "screens/politics/PnlAlliance.h"
#include "screens/politics/PnlCityLeaderVoting.h"
#include "screens/politics/PnlDeliverGloryToHouses.h"
#include "screens/politics/PnlGloryPerDay.h"
#include "screens/politics/PnlGloryRoundWinners.h"
#include "screens/politics/PnlLeaderboards.h"
#include "ui/Samples.h"
#include "ui/TabSystem.h"
#include "ui/UICanvasManager.h"

using enum ui::AlliancePanelTypes;

namespace {

// sampleAlliance wraps around after the tenth name, so numbers 2 and 12 are both "Capitoline
// Company". PnlGloryRoundWinners indexes the list directly and needs at least three names.
constexpr const char* kAllianceNames[] = {
    "Sons of the Wolf", "Granaries of Ostia", "Capitoline Company", "Fleet of Misenum",     "Roses of Paestum",
    "Vestal Friends",   "The Long Aqueduct",  "Bakers of Pompeii",  "The Quiet Neighbours", "Friends of Saturn"};
constexpr int kNumDeputies = 2;  // of an alliance and of the city

// The result depends on `number` alone, so two calls with the same number describe the same
// alliance.
Alliance sampleAlliance(int number)
{
    Alliance alliance;
    // IDs start at 1, so an alliance's ID is one more than its index in `world.alliances`.
    alliance.AllianceID = number + 1;
    alliance.name = alliance.censoredName = kAllianceNames[size_t(number) % std::size(kAllianceNames)];
    // A third of the alliances belong to Jupiter, the others to all houses in turn.
    alliance.HouseID = number % 3 == 2 ? toInt(SenateGods::Jupiter) : number % kNumGods;
    alliance.entryRules = AllianceEntryRules(number % 3);
    alliance.members.emplace();
    // Gives 8 to 12 members. Number 2, the player's alliance, gets 10, enough for the fixed
    // indices that openPanel uses.
    const int numMembers = 12 - number % 5;
    for (int index = 0; index < numMembers; ++index) {
        AllianceMember& member = alliance.members->emplace_back();
        // With at most 12 members, the IDs of two alliances can't overlap: number 2 has 210 to
        // 219, number 3 starts at 310.
        member.UserID = 100 * number + index + 10;
        member.UserName = ui::kSamplePeople[size_t(index) % std::size(ui::kSamplePeople)];
        // Ranks fall quickly from the first member on: 420, 230, 166, 135 and so on, with the
        // division rounding down.
        member.rank = 380 / (index + 1) + 40;
        if (index == 0) member.positionWithinAlliance = AlliancePositions::Princeps;
        else if (index <= kNumDeputies) member.positionWithinAlliance = AlliancePositions::Deputy;
        else member.positionWithinAlliance = AlliancePositions::Member;
        alliance.Points_TotalRank += member.rank;
    }
    alliance.NumMembers = int32_t(alliance.members->size());
    return alliance;
}

/// Opens the panel. With `isMember`, the player leads the third alliance, which leads its house; otherwise the player
/// has no alliance.
PnlAlliance& openPanel(ui::UICanvasManager& canvas, bool isMember, const PnlAlliance::View& view)
{
    // All edits to `world` come before importHousesAndAlliances, and the panel opens last.
    Client& client = canvas.client;
    EmpireChanges world;
    for (int number = 0; number < 124; ++number) world.alliances.push_back(sampleAlliance(number));
    // The division rounds down, so the first three houses have won no epoch and the next three one
    // each.
    for (int god = 0; god < kNumGods; ++god)
        world.houses.push_back({.HouseID = god, .RoundsWon = god + 3, .EpochsWon = god / 3});
    // A reference into the vector: adding alliances after this line could move the elements and
    // leave it dangling.
    Alliance& ownAlliance = world.alliances[2];  // belongs to Jupiter, like the sixth
    ownAlliance.alliancePositionWithinHouse = AlliancePositions::HouseDux;
    world.alliances[5].alliancePositionWithinHouse = AlliancePositions::HouseDuxDeputy;
    // Replaces the Princeps's invented ID 210, which makes the player the leader. It happens for
    // both values of `isMember`; that flag matters further down, in setUserAlliance.
    ownAlliance.members->front().UserID = client.user.userID;
    // One member wants another Princeps.
    (*ownAlliance.members)[4].princepsVote = (*ownAlliance.members)[1].UserID;
    // The list of applications is optional and has to exist before anything is added to it.
    ownAlliance.userApplications.emplace();
    // The explicit std::pair sets the element type for the braced entries after it. The rank also
    // makes the ID, so the applicants are 9041, 9023 and 9019.
    for (const auto& [name, rank] : {std::pair("Octavia Minor", 41), {"Spurius Lartius", 23}, {"Decimus Brutus", 19}})
        ownAlliance.userApplications->push_back({.UserID = 9000 + rank, .UserName = name, .rank = rank});
    ownAlliance.houseApplications.emplace();
    // Changes the count only; the list still holds the nine members from sampleAlliance.
    world.alliances[3].NumMembers = 4;  // too small for a house
    // These are indices, so the applicants are alliances 4 and 9. They applied 120,000 and 320,000
    // seconds ago, which is about 33 and 89 hours.
    for (const int number : {3, 8})
        ownAlliance.houseApplications->push_back(
            {.AllianceID = number + 1,
             .ApplicationDate = client.serverClock.getCurrentSystemTime() - number * 40'000 * 1s});
    importHousesAndAlliances(world, client.things);
    client.alliance.setUserAlliance(isMember ? std::optional(ownAlliance) : std::nullopt);
    auto& panel = canvas.openOnce<PnlAlliance>();
    panel.ShowPanel(view);
    return panel;
}

/// Gives the city five more citizens and makes the player their leader. One of them is being evicted.
void gatherCitizens(Client& client)
{
    Shard* city = client.shards.playingShard();
    // Without a city being played nothing changes, not even the player's rank.
    if (!city) return;
    const int ownSlot = toInt(city->findPlayer(client.user.userID));
    constexpr int kOthers = 5;
    int numOthers = 0;
    // The player's own slot is passed over without being counted, so the loop may run a sixth
    // time. If the player has slot 3, the others get 1, 2, 4, 5 and 6.
    for (int slot = 1; numOthers < kOthers; ++slot) {
        // `citizen` refers to the city's data, so its setters change the city.
        ShardResources citizen = *city->getShardResourcePtr(slot);
        // Votes fall with the slot, from 1140 in slot 1 to 340 in slot 6.
        citizen.set_SR2_CurrentVotes(int16_t(1300 - slot * 160));
        // Written for each visited slot, so that a leader flag set earlier on another of these
        // citizens is cleared.
        citizen.set_SR1_Status_IsLeader(slot == ownSlot);
        if (slot == ownSlot) continue;
        ui::addCitizen(*city, slot, ui::kSamplePeople[numOthers], 92 - slot * 11);
        ++numOthers;
        // `numOthers` has already been raised here, so the first two added citizens become
        // deputies.
        citizen.set_SR1_Status_IsDeputy(numOthers <= kNumDeputies);
        if (numOthers != kOthers) continue;  // only the last one is being evicted
        citizen.set_SR1_EvictionReason(CityLeaderActions::StartKickUnwanted);
        // Dividing the durations gives a plain number, 90,000,000, which can be added to the tick.
        citizen.set_SR5_EvictionTimer(client.gameTick.getCurrentGameTick() + 25h / 1ms);
        citizen.set_SR8_EvictionVoter_UserID(0, client.user.userID);
    }
    client.user.rank = 60;  // high enough to vote
}

}

void samples_politics(ui::Samples& samples)
{
    // Views that need nothing beyond openPanel. Samples with further steps are added separately
    // below.
    constexpr struct {
        const char* name;
        bool isMember;
        PnlAlliance::View view;
    } kViews[] = {{"PnlAlliance", false, {showAllAlliances}},
                  {"PnlAlliance, another one", false, {notYourAlliance, 2}},
                  {"PnlAlliance, own", true, {yourAlliance}},
                  {"PnlAlliance, applicants", true, {officialsApplications}},
                  {"PnlAlliance, no application", false, {normalPlayerApplications}},
                  {"PnlAlliance, create", false, {createAlliance}},
                  {"PnlAlliance, houses", true, {houses}},
                  {"PnlAlliance, house of its dux", true, {houseManagement}},
                  {"PnlAlliance, alliances that ask", true, {housePendingApplications}}};
    // The callback captures its entry by value, so it doesn't depend on the loop variable when it
    // runs later.
    for (const auto& sample : kViews)
        samples.add(sample.name,
                    [sample](ui::UICanvasManager& canvas) { openPanel(canvas, sample.isMember, sample.view); });
    for (const bool hasApplied : {false, true})
        samples.add(hasApplied ? "PnlAlliance, house that the alliance applied to"
                               : "PnlAlliance, houses for an alliance without one",
                    [hasApplied](ui::UICanvasManager& canvas) {
                        PnlAlliance& panel = openPanel(canvas, /*isMember=*/true, {houses});
                        // Works on a copy, which takes effect when it is handed back through
                        // setUserAlliance.
                        Alliance ownAlliance = *canvas.client.alliance.UserAlliance();
                        // Another member leads the alliance.
                        std::swap(ownAlliance.members->front().UserID, ownAlliance.members->back().UserID);
                        ownAlliance.HouseID = -1;
                        // -1 stands for no house here, as in the line above.
                        ownAlliance.houseAppliedToID = hasApplied ? toInt(SenateGods::Mars) : -1;
                        ownAlliance.houseApplicationDate = canvas.client.serverClock.getCurrentSystemTime();
                        canvas.client.alliance.setUserAlliance(ownAlliance);
                        // Showing a view must follow setUserAlliance, because openPanel has
                        // already shown the houses with the old alliance.
                        if (hasApplied) panel.ShowPanel({.type = houseDetails, .house = SenateGods::Mars});
                        else panel.ShowPanel({houses});  // again, since the alliance has changed
                    });
    samples.add("PnlAlliance, one of its members", [](ui::UICanvasManager& canvas) {
        const ui::Item panel(&openPanel(canvas, /*isMember=*/true, {yourAlliance}).fader());
        constexpr int kRow = 4;  // any member but the player
        // Goes through the same list of rows that a player would tap, instead of asking the panel
        // for a view.
        ui::Item(panel, "mainPanel/Content/members/rows").call("tap", kRow);
    });
    samples.add("PnlLeaderboards", [](ui::UICanvasManager& canvas) {
        LeaderboardManager::Leaderboard board;
        // The size is read before the entry is added, so positions start at 0, IDs at 100 and data
        // at 210, falling by 7 each time.
        for (const char* name : ui::kSamplePeople)
            board.entries.push_back({.position = int32_t(board.entries.size()),
                                     .name = name,
                                     .userID = 100 + int64_t(board.entries.size()),
                                     .data = 210 - 7 * int32_t(board.entries.size())});
        // Puts the player in the fifth place, which needs at least five sample people.
        board.entries[4].userID = canvas.client.user.userID;
        canvas.open<PnlLeaderboards>().UpdateLeaderboardDisplayed(board);
    });
    samples.add("PnlAlliance, nothing found", [](ui::UICanvasManager& canvas) {
        const ui::Item content(&openPanel(canvas, /*isMember=*/false, {showAllAlliances}).fader(), "mainPanel/Content");
        // Creates the rows, so that the search removes them.
        ui::Item(content, "alliances/rows").call("forceLayout");
        const ui::Search search(content, "sideBar/searchbox");
        // No entry of kAllianceNames contains this text.
        search.setText("Carthage");
        search.call("ask");
    });
    // Leaves the city as it is, unlike the three samples below, which call gatherCitizens first.
    samples.add("PnlCityLeaderVoting",
                [](ui::UICanvasManager& canvas) { canvas.open<PnlCityLeaderVoting>(/*viewingOtherCity=*/false); });
    // `name` is joined into a string at once, while `tab` is copied into the callback for later.
    for (const auto& [name, tab] : {std::pair("council", 0), {"citizens", 1}, {"administration", 2}})
        samples.add(std::string("PnlCityLeaderVoting, ") + name, [tab = tab](ui::UICanvasManager& canvas) {
            gatherCitizens(canvas.client);
            const ui::Item panel(&canvas.open<PnlCityLeaderVoting>(/*viewingOtherCity=*/false).fader());
            ui::TabSystem(panel, "mainPanel/Content/TabSystem").InvokeTabPress(tab);
        });
    // 28 hours before the round's end are too late, since the delivery of all glory takes 48.
    for (const auto& [name, isRich, hoursLeft] : {std::tuple("PnlDeliverGloryToHouses", true, 140),
                                                  {"PnlDeliverGloryToHouses, too little", false, 140},
                                                  {"PnlDeliverGloryToHouses, too late", true, 28}})
        samples.add(name, [isRich = isRich, hoursLeft = hoursLeft](ui::UICanvasManager& canvas) {
            Client& client = canvas.client;
            Shard* city = client.shards.playingShard();
            // Without a city the sample ends before any panel opens.
            if (!city) return;
            client.things.places.at(city->ShardID).glory = isRich ? getGloryCap(*city) : 1;
            // Has to come before the loop over the residents, which hands out alliances to the
            // citizens added here.
            gatherCitizens(client);
            // Alliances of four different houses
            client.things.alliances.alliances = {sampleAlliance(0), sampleAlliance(1), sampleAlliance(3),
                                                 sampleAlliance(4)};
            // Deals the alliances out in turn: the fifth resident gets the first alliance again.
            // The 4 below must match the length of the list above.
            int32_t number = 0;
            for (ShardResources citizen : city->getResidents()) {
                citizen.set_SR4_AllianceID(client.things.alliances.alliances[number++ % 4].AllianceID);
                citizen.set_SR1_Status_IsLeader(citizen.SR8_UserID() == client.user.userID);
            }
            // 140 hours leave room for the 48 that a full delivery takes.
            client.user.gloryRoundEndDate = client.serverClock.getCurrentSystemTime() + hoursLeft * 1h;
            canvas.open<PnlDeliverGloryToHouses>();
        });
    samples.add("PnlGloryPerDay",
                [](ui::UICanvasManager& canvas) { canvas.open<PnlGloryPerDay>(ui::Action(), ui::Action()); });
    samples.add("PnlGloryRoundWinners", [](ui::UICanvasManager& canvas) {
        EmpireChanges world;
        // Creates the optional result in place; the reference fills it inside `world`, which is
        // imported afterwards.
        GloryRoundEndInfo& result = world.latestGloryRoundInfo.emplace();
        result.houseID = toInt(SenateGods::Mars);
        result.gloryPoints = 12'345;
        for (const int rank : {382, 214, 190}) {
            // Read before the officer is added, so it runs 0, 1, 2 and picks both the alliance's
            // and the person's name.
            const size_t index = result.officers.size();
            GloryRoundEndMemberInfo& officer = result.officers.emplace_back();
            officer.userID = 100 + int64_t(index);
            officer.rank = rank;
            officer.allianceName = kAllianceNames[index];
            // The officer's record is given only an ID here; the name is registered separately
            // under that ID.
            canvas.client.user.names.setUserNames({{officer.userID, ui::kSamplePeople[index]}});
        }
        importHousesAndAlliances(world, canvas.client.things);
        canvas.open<PnlGloryRoundWinners>();
    });
}
