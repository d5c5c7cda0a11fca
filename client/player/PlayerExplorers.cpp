/*
 * Keeps the collectors' parties in step between the server's replies, the list in Player and the
 * empire map. import() replaces the player's list and writes a version for the map into Things,
 * while updateFromThings() brings the progress back from there. The goods of the newcomers'
 * villages take a separate way: they are corrected, stored and passed to `settlementsChanged`. On
 * the newcomers' world update() asks for news again and again, and the reply goes to
 * ClientUserData::takePossessions().
 */
#include "client/player/PlayerExplorers.h"

#include "base/Find.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/Things.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "model/empire/MapDefinition.h"
#include "model/records/SessionCalls.h"
#include "model/records/TradeCalls.h"
#include "model/rules/Explorers.h"
#include "model/rules/ShardIdentifier.h"
#include "net/Networking.h"

#include <algorithm>

std::vector<Explorer>& PlayerExplorers::ownParties() const { return m_user.Player::explorers; }

std::vector<Explorer> PlayerExplorers::ShardExplorersForShardID(int64_t shardID) const
{
    // The server doesn't tell when a party has reached its village and turns back, or is home again.
    const DateTime now = m_user.context.serverClock.getCurrentSystemTime();
    // A copy, so that the stored parties keep the state in which they were received. A party whose
    // EndDate is exactly now counts as home.
    std::vector<Explorer> parties = ownParties();
    for (Explorer& party : parties) turnBackIfArrived(party, now);
    std::erase_if(parties, [&](const Explorer& party) { return party.ShardID != shardID || party.EndDate <= now; });
    return parties;
}

int PlayerExplorers::NumAvailableExplorers(int64_t shardID) const
{
    return countCollectorsAtHome(m_user, shardID, m_user.context.serverClock.getCurrentSystemTime());
}

void PlayerExplorers::setVillagePosition(Explorer& party) const
{
    const auto& map = m_user.currentDisplayMapDefinition;
    // Without a map definition the party keeps the SettlementID that it came with.
    if (!isNewcomersVillage(party.fakeTarget) || !map) return;
    party.SettlementID = map->getFeedInSettlementXYID(party.fakeTarget);
}

std::vector<Explorer> PlayerExplorers::onMap() const
{
    std::vector<Explorer> parties = ownParties();
    // Only the copies get the place on the map. The stored parties keep their real city, by which
    // ShardExplorersForShardID() selects them.
    for (Explorer& party : parties) party.ShardID = m_user.game.placeOnMap(party.ShardID);
    return parties;
}

void PlayerExplorers::import(const List<Explorer>& parties)
{
    if (!parties) return;
    ownParties() = *parties;
    // Has to happen before onMap() copies the parties for the map, or the map would get them
    // without the village.
    for (Explorer& party : ownParties()) setVillagePosition(party);
    // The parties and the user's ID are captured by value, since the change is repeated on later
    // files of the empire, when the members may have other contents.
    m_user.things.write([shownParties = onMap(), userID = m_user.userID](Things& things) {
        // Removes all of the player's parties first, so that those which have ended vanish from
        // the map; parties of other players stay.
        eraseFrom(things.explorers, userID, &Explorer::UserID);
        for (const Explorer& party : shownParties) put(things.explorers, party, &Explorer::ExplorersID);
    });
    for (const Topic topic : {Topic::Explorers, Topic::Empire}) m_user.context.notices.changed(topic);
}

void PlayerExplorers::importFeedinSettlements(const std::optional<FeedInSettlements>& settlements)
{
    if (!settlements) return;
    m_settlements = settlements;
    // These refer to the stored copy, so the corrections below last and the reply itself isn't
    // changed.
    auto& goods = m_settlements->village_Commodity;
    auto& amounts = m_settlements->village_Amount;
    // Both lists are indexed by the number of the village. A negative amount means that it has no goods.
    for (size_t i = 0; i < std::min(amounts.size(), goods.size()); ++i)
        if (isNewcomersVillage(int64_t(i)) && amounts[i] < 0) {
            amounts[i] = 0;
            goods[i] = Commodities::nothing;
        }
    // Called after the corrections, so for the newcomers' villages the listener gets 0 and no
    // goods instead of a negative amount.
    settlementsChanged(*m_settlements);
    m_user.context.notices.changed(Topic::Explorers);
}

void PlayerExplorers::updateFromThings()
{
    for (const Explorer& received : m_user.things.explorers) {
        auto* party = findIn(ownParties(), received.ExplorersID, &Explorer::ExplorersID);
        // The file only updates parties that are already known. It neither adds nor removes any;
        // that is left to import().
        if (received.UserID != m_user.userID || !party) continue;
        // The empire's file lacks the number of collectors. For newcomers, it also lacks the home city and the number
        // of the village.
        const int32_t number = party->NumExplorers;
        const int32_t target = party->fakeTarget;
        const int64_t home = party->ShardID;
        *party = received;
        // Things may hold the place on the map here, as written by import(), instead of the real
        // city. Without this line the party would no longer be found under its home.
        party->ShardID = home;
        party->NumExplorers = number;
        party->fakeTarget = target;
    }
    m_user.context.notices.changed(Topic::Explorers);
}

void PlayerExplorers::enter(const LoginUserAccountToken_ReturnData& reply)
{
    import(vectorOf(reply.allShardExplorers));
    importFeedinSettlements(reply.feedInSettlements);
}

void PlayerExplorers::update()
{
    constexpr auto kBetweenQuestions = 40s;
    ClientContext& context = m_user.context;
    const bool isNewcomer = m_user.game.isOnFeedInWorld();
    const bool hasOpenCalls = context.calls.countActiveRPCs() > 0;  // they go first
    // The pause is tested last, because the test also restarts it: while calls are open or the
    // player is elsewhere, it isn't used up, and the question goes out as soon as the other
    // conditions allow it.
    if (!isNewcomer || hasOpenCalls || !m_pause.restartIfOver(context.clock, kBetweenQuestions)) return;
    const GetFeedinEmpireStateParams request{.worldID2 = -1};  // the main world isn't needed here
    context.calls.send(CallKind::refresh(Topic::Explorers), request, m_lifetime,
                       [this](const GetFeedinEmpireState_ReturnData& reply) {
                           if (!reply.Success) return;
                           m_user.takePossessions(reply);
                           if (reply.seals) m_user.names.importShardShields(*reply.seals);
                       });
}

void PlayerExplorers::forget()
{
    // Lets the next login ask at once instead of waiting for the rest of the 40 seconds.
    m_pause.end();
    ownParties().clear();
    m_settlements.reset();
}

// Unused part of the agreed interface:

const std::vector<Explorer>& PlayerExplorers::ShardExplorers() const { return ownParties(); }
int PlayerExplorers::NumExplorers(int64_t shardID) const { return countCollectors(m_user, shardID); }
