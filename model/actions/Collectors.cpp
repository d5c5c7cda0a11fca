/*
 * Trains collectors and sends them out in parties. Trained collectors are repeated entries of
 * their city's shard ID in explorerHomes, while a party on its way is an entry in the player's
 * list of explorers. For each deed, check decides on the refusal and grant then changes the
 * player, relying on what check has established. The number already trained sets the price of the
 * next one, and a party can't be larger than the number at home. A party starts in the Collect
 * state with its goods reserved, and calling it back switches it to Return with nothing to carry.
 */
#include "model/actions/Collectors.h"

#include "base/Find.h"
#include "model/empire/Cargoes.h"
#include "model/empire/Reach.h"
#include "model/rules/Explorers.h"
#include "model/rules/MapDistance.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

// Accepts a const or a mutable player, so that check can read and grant can change a party through
// the same lookup. The result is null if the player has no party with this ID.
auto* findParty(auto& player, int64_t explorerID)
{
    return findIn(player.explorers, explorerID, &Explorer::ExplorersID);
}

/// Returns an ID that no other party of the world has, because each player has a separate range of IDs.
int64_t createPartyID(Player& player)
{
    constexpr int64_t kIDsPerPlayer = 1000;
    ++player.lastExplorerID;
    // The remainder keeps the sum inside the player's own range: base ID 52 with a counter of 1007
    // gives 52007 and not 53007, which lies in the range of base ID 53.
    return ShardIdentifier::getBaseUserIDfromFullUserID(player.userID) * kIDsPerPlayer +
           player.lastExplorerID % kIDsPerPlayer;
}

}

int MakeExplorers::maxCollectors(const Shard& shard, const Player& player)
{
    // Camps don't add up: two of ranks 2 and 3 allow 3 collectors, not 5.
    int rank = 0;
    for (const Building& building : shard.getUserBuildings(player.userID))
        if (building.Type() == buildingTypes::ExplorersCamp)
            rank = std::max(rank, building.getEffectiveBuildingUpgradeRank(shard.gameTick()));
    return rank;
}

ErrorCodes MakeExplorers::check(const Shard& shard, const Player& player, const Params& request)
{
    const int maximum = maxCollectors(shard, player);
    if (maximum < 1) return ERROR_CODE_MAKE_EXPLORER__MISSING_CAMP;
    const int count = countCollectors(player, shard.ShardID);
    const bool isSingle = request.numToMake == 1;  // each collector has another price, so they are made one by one
    // Any number but one gets the same refusal as a full camp. With a maximum of 3, another
    // collector can be trained while 2 exist, but not while 3 do.
    if (!isSingle || count >= maximum) return ERROR_CODE_MAKE_EXPLORER__MAX_ALREADY_MADE;
    return player.coinBase < getMakeExplorerCoinCost(count) ? ERROR_CODE_MAKE_EXPLORER__NOT_ENOUGH_COIN : kAccepted;
}

Figures MakeExplorers::figures(ErrorCodes refusal, const Shard& shard, const Player& player)
{
    // Only this refusal gets numbers: first the price of the next collector, then the player's
    // coins.
    if (refusal != ERROR_CODE_MAKE_EXPLORER__NOT_ENOUGH_COIN) return {};
    return {Figure::number(getMakeExplorerCoinCost(countCollectors(player, shard.ShardID))),
            Figure::number(player.coinBase)};
}

void MakeExplorers::grant(Player& player, const Params& request, ReturnData& reply)
{
    // Counted before the new entry is added, so that the price is the one that check compared with
    // the player's coins. The reply carries the total after training: 3 if there were 2.
    const int count = countCollectors(player, request.thisShardID);
    player.coinBase -= getMakeExplorerCoinCost(count);
    player.explorerHomes.push_back(request.thisShardID);
    reply.numExplorers = count + 1;
}

void MakeExplorers::apply(Player& player, const Params& request, const ReturnData& granted)
{
    // The list has an entry for each collector.
    std::erase(player.explorerHomes, request.thisShardID);
    // Rebuilding the city's entries from the total, instead of adding one, gives the same list
    // however often the reply is applied. A negative total is raised to 0 first, since the
    // conversion to size_t would turn it into a huge count.
    player.explorerHomes.insert(player.explorerHomes.end(), size_t(std::max(0, granted.numExplorers)),
                                request.thisShardID);
}

ErrorCodes SendExplorers::check(const Shard& shard, const Player& player, const Places& places,
                                const Alliances& alliances, const Moment& moment, const Params& request)
{
    if (MakeExplorers::maxCollectors(shard, player) < 1) return ERROR_CODE_SEND_EXPLORER__NO_EXPLORERS_CAMP;
    const int64_t target = request.targetSettlement;
    // The island's villages can be reached only from the island, and other places only from
    // outside it, so both tests must give the same answer.
    const bool isOnSameMap = isNewcomersVillage(target) == moment.isIsland;
    if (!isOnSameMap) return ERROR_CODE_SEND_EXPLORER__INVALID_SETTLEMENT;
    if (!moment.isIsland) {
        // Comes first, so that the tests below deal only with places that are on the map and have
        // goods to fetch.
        if (!moment.map.hasShard(target) || getCollectedGoods(target) == Commodities::nothing)
            return ERROR_CODE_SEND_EXPLORER__INVALID_SETTLEMENT;
        if (isLockedByStronghold(places, moment.map, target)) return ERROR_CODE_SEND_EXPLORER__LOCKED_BY_STRONGOHLD;
        if (refusesCollectors(places, alliances, shard.ShardID, target))
            return ERROR_CODE_SEND_EXPLORER__DONT_OWN_SETTLEMENT;
        if (countAvailableCargoes(places, target, moment.now) < 1) return ERROR_CODE_SEND_EXPLORER__NO_COMMODITIES;
    }
    return request.numToSend < 1 || request.numToSend > countCollectorsAtHome(player, shard.ShardID, moment.now)
               ? ERROR_CODE_SEND_EXPLORER__NOT_ENOUGH_EXPLORERS_AVAILABLE
               : kAccepted;
}

Figures SendExplorers::figures(ErrorCodes refusal, const Places& places, const Moment& moment, const Params& request)
{
    const DateTime restock = places.stateOf(request.targetSettlement).nextRestock;
    // A restock that is already past, or that has the maximum date, counts as unknown, and the
    // refusal then goes without a time.
    const bool isKnown = restock > moment.now && restock != DateTime::maximum();
    if (refusal != ERROR_CODE_SEND_EXPLORER__NO_COMMODITIES || !isKnown) return {};
    return {Figure::until(restock, moment.now)};
}

bool SendExplorers::refusesCollectors(const Places& places, const Alliances& alliances, int64_t cityShardID,
                                      int64_t target)
{
    // Houses are compared, not alliances, so cities of different alliances under the same house
    // can use each other's places.
    const SenateGods house = alliances.houseOf(places.allianceOf(target));
    return house != SenateGods::none && !ShardIdentifier::isSamePlace(places.ownerOf(target), cityShardID) &&
           house != alliances.houseOf(places.allianceOf(cityShardID));
}

int SendExplorers::unitsFor(const Player& player, const Explorer& party, int cargoes)
{
    const CardDefinitionData* card = findCardInPlay(player.accountCards, CardEffectType::Explorer_Collection_Boost);
    return GetAmountOfRawCommoditiesExplorersWillReturn(party.CommodityType, party.NumExplorers,
                                                        card ? card->cardType : Cards::None, cargoes);
}

void SendExplorers::grant(Player& player, const Places& places, const Moment& moment, const Params& request,
                          ReturnData& reply)
{
    Explorer& party = player.explorers.emplace_back(Explorer{.ExplorersID = createPartyID(player),
                                                             .UserID = player.userID,
                                                             .ShardID = request.thisShardID,
                                                             .SettlementID = request.targetSettlement});
    if (isNewcomersVillage(request.targetSettlement)) {  // requests name the villages of the island by their numbers
        party.fakeTarget = int32_t(request.targetSettlement);
        const int32_t xyID = moment.map.getFeedInSettlementXYID(party.fakeTarget);
        // From here on the party holds both forms of the target: the village's number in
        // fakeTarget and its shard ID in SettlementID. If the map has no such village,
        // SettlementID keeps the number.
        if (const auto* village = moment.map.getSettlement(xyID)) party.SettlementID = village->shardID;
    }
    party.State = ExplorerStates::Collect;
    party.CommodityType = getCollectedGoods(request.targetSettlement);
    party.NumExplorers = request.numToSend;
    // Must come after the goods and the number of collectors are set, because unitsFor reads both
    // from the party.
    party.AmountRemaining =
        unitsFor(player, party, countAvailableCargoes(places, request.targetSettlement, moment.now));
    party.StartDate = moment.now;
    // Takes the target from the request, because SettlementID may have been replaced by the
    // village's shard ID above.
    party.EndDate = moment.now + getCollectorTime(player, party.ShardID, request.targetSettlement);
    reply.fromShardID = request.thisShardID;
    if (moment.isIsland) reply.feedInSettlements = listNewcomersVillages();
}

ErrorCodes CancelExplorers::check(const Player& player, const Params& request)
{
    const auto* party = findParty(player, request.explorerID);
    if (!party) return ERROR_CODE_CANCEL_EXPLORER__DONT_OWN_EXPLORER;
    // A party can be called back only once, because grant moves it out of the Collect state.
    return party->State == ExplorerStates::Collect ? kAccepted : ERROR_CODE_CANCEL_EXPLORER__ALREADY_RETURNING;
}

void CancelExplorers::grant(Player& player, const Moment& moment, const Params& request, ReturnData& reply)
{
    auto* party = findParty(player, request.explorerID);
    party->State = ExplorerStates::Return;
    // Gives up the goods that were reserved when the party left.
    party->AmountRemaining = 0;
    turnAround(party->StartDate, party->EndDate, moment.now);
    reply.explorerID = request.explorerID;
    if (moment.isIsland) reply.feedInSettlements = listNewcomersVillages();
}
