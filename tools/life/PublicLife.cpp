/*
 * Plays the part of a simulated player's life that involves others: it reads the world's records
 * directly to decide, and acts through m_player.call and m_player.act. work() goes through the
 * steps in a fixed order and may run several times in an evening, so most steps look at the
 * current state first and do nothing when there is nothing to do. Only the time of the last talk
 * is remembered here. The legion's progress is read from the world, so one campaign for a place
 * spreads over several calls of work().
 */
#include "tools/life/PublicLife.h"

#include "base/Find.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/QuestAction.h"
#include "model/actions/StartResearch.h"
#include "model/actions/TownClaims.h"
#include "model/empire/Reach.h"
#include "model/records/LegionCalls.h"
#include "model/records/MessageCalls.h"
#include "model/records/PoliticsCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/QuestScript.h"
#include "world/citizens/Council.h"
#include "world/empire/Territory.h"
#include "world/players/Quests.h"

#include <algorithm>

void PublicLife::work(bool isPeaceful)
{
    // The cap decides when winPlaces() sets out. The result is ignored, so a research that cannot
    // start now is tried again on the next call.
    m_player.act<StartResearch>({.researchType = Researches::Imperial_Points_Cap});
    claimPrizes();
    joinAlliance();
    talk();
    helpFriend();
    govern();
    if (!isPeaceful) winPlaces();
}

// Tries the open alliances in their stored order until one accepts; a refusal leads on to the
// next. If none accepts, the next call of work() tries again.
void PublicLife::joinAlliance()
{
    const Alliances& alliances = m_player.world.alliances;
    if (alliances.allianceOf(m_player.userID)) return;
    for (const Alliance& alliance : alliances.alliances)
        if (alliance.entryRules == AllianceEntryRules::Open &&
            m_player.call(JoinAllianceParams{.allianceID = alliance.AllianceID}).Success)
            return;
}

/// Speaks in the city's chat twice a week, and writes to the friend.
void PublicLife::talk()
{
    constexpr auto kPause = 3 * 24h;
    const DateTime now = m_player.world.now();
    // After a talk on Monday at 19:00, the next one is possible on Thursday at 19:00. The time is
    // noted before the calls, so a message that fails also waits out the pause.
    if (m_lastTalk + kPause > now) return;
    m_lastTalk = now;
    m_player.call(SendShardChatParams{.body = "Good evening, neighbours!"});
    const Citizen* ally = m_player.world.citizens.read(m_player.citizen().companions.friendID);
    if (ally) m_player.call(SendMailParams{.recipients = {{ally->userName}}, .title = "Salve", .body = "How are you?"});
}

/// Fetches goods from the friend's workshops when the friend has asked for it.
void PublicLife::helpFriend()
{
    const Companions& companions = m_player.citizen().companions;
    if (!companions.isHelpAwaited) return;
    // Only the friend's buildings in the player's own city are visited, and each workshop gets its
    // own order for the goods that its type makes.
    for (const Building& workshop : m_player.city().getUserBuildings(companions.friendID))
        if (isWorkshop(workshop.Type()))
            m_player.act<CreateWorkerCommand>(CreateWorkerCommand::orderToCollect(
                workshop, getCommodityTypeFromBuildingType(workshop.Type()), m_player.homeID()));
}

/// Sends the legion to a place that the city can claim, claims it there, and leads the legion home.
void PublicLife::winPlaces()
{
    World& world = m_player.world;
    const int64_t home = m_player.homeID();
    const Citizen& citizen = m_player.citizen();
    if (citizen.legions.empty()) return;
    // A copy of the first legion, so that all orders below go by its state at the start, even when
    // a call changes the citizen's legions.
    const Legion legion = citizen.legions.front();
    if (isMarching(legion, world.now())) return;
    const auto march = [&](int64_t target, bool asFriend) {
        return m_player
            .call(MoveLegionParams{.legionID = legion.legionID, .targetShardID = target, .asFriend = asFriend})
            .Success;
    };
    // At home, the legion either waits or sets out. Anywhere else, it has arrived somewhere, as
    // marching legions were ruled out above.
    if (isInCity(legion)) {
        // With a cap of 100 points, the legion stays at home below 80, so that there are points to
        // spend on the claim.
        if (citizen.imperialPoints() < citizen.imperialPointsCap * 0.8) return;
        for (const int64_t place : listFreePlaces(world, home)) {
            if (!canClaimNow(world, citizen, home, place)) continue;
            m_player.call(LeaveCity::orderTo(legion.currentShardEntityID));
            march(place, /*asFriend=*/false);
            return;
        }
        // Without a claimable place the legion stays in the city and must not reach the order to
        // return below.
        return;
    }
    if (legion.hostile) {
        // The missing points are paid before the attempt to capture. A count of 30 is sent as 30,
        // while a negative one is sent as 0.
        const int points = countMissingPoints(world.places.stateOf(legion.destShard), home);
        m_player.call(SpendIPOnTownClaimParams{
            .currentShardID = home, .targetShardID = legion.destShard, .numIPs = std::max(0, points)});
        m_player.call(AttemptTownCaptureParams{.currentShardID = home, .targetShardID = legion.destShard});
    }
    // Reached whether or not the capture succeeded, and also by a legion that is not hostile, so
    // each campaign makes a single attempt.
    m_player.call(ReturnLegionToBarracks::orderTo(legion));
}

// Sends the advancing action for each open quest without checking its progress here; the call
// decides what comes of it.
void PublicLife::claimPrizes()
{
    World& world = m_player.world;
    std::string token;  // of the account, which receives the cards among the prizes
    world.worlds.write([&] {
        Citizen& citizen = *world.citizens.find(m_player.userID);
        refreshQuests(world, citizen);  // as a login does
        token = world.accounts.issueToken(citizen.accountID, Accounts::kAccountToken, world.worlds.machineNow());
    });
    // The open quests are read anew for each branch, so a branch sees what the calls for the
    // previous one changed.
    for (const Quest_Branches branch : kQuestBranches)
        for (const QuestProgress& quest : vectorOf(openQuestsOf(m_player.citizen().quests, branch)))
            m_player.call(QuestActionParams{
                .questAction = advanceActionOf(branch), .stageName = quest.stageName, .token = token});
}

/// Evicts absent neighbours, and sends the city's glory to the own house, if the player holds an office that allows it.
void PublicLife::govern()
{
    const int64_t home = m_player.homeID();
    // Neither the office nor the neighbour's absence is checked here. The order goes out for each
    // resident, and refusals are ignored.
    for (const ShardResources& slot : m_player.city().getResidents())
        m_player.call(CityLeaderActionParams{.thisShardID = home,
                                             .action = CityLeaderActions::KickInactive,
                                             .slotID = slot.ID,
                                             .targetUserID = slot.SR8_UserID()});
    const SenateGods house = m_player.world.alliances.houseOfPlayer(m_player.userID);
    m_player.call(orderToDeliver(home, house));
}
