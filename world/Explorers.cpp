#include "world/Explorers.h"

#include "model/rules/Cards.h"
#include "model/rules/Explorers.h"
#include "model/rules/MapDistance.h"
#include "model/rules/Production.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "world/Territory.h"
#include "world/World.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

constexpr int fullStore = 100;              // cargoes in a place …
constexpr int secondsToRestock = 6 * 3600;  // … some hours after somebody has fetched from it

int campRank(World& world, const Citizen& citizen, int64_t shardID)
{
    const City* city = world.cities.read(shardID);
    if (!city) return 0;
    int rank = 0;
    for (const Building& building : city->shard.getPlayerBuildings(city->shard.findPlayer(citizen.userID)))
        if (building.Type() == buildingTypes::ExplorersCamp && !building.isConstructing(city->shard.gameTick()))
            rank = std::max<int>(rank, building.buildingUpgradeRank());
    return rank;
}

int travelSeconds(const Citizen& citizen, int64_t from, int64_t to)
{
    std::vector<Cards> cards;
    if (const CardDefinitionData* card = findCardInPlay(citizen.accountCards, CardEffectType::Explorer_Speed_Boost))
        cards.push_back(card->cardType);
    return CalcExplorerDistanceInSeconds(getMapDistance(from, to), to,
                                         getResearchLevel(citizen.researches, Researches::Explorers_Speed), cards,
                                         citizen.currentEpoch);
}

void load(World& world, const Citizen& citizen, Explorer& party)
{
    Place& place = world.places.at(party.SettlementID);
    if (place.nextRestock <= world.now()) place.cargoes = fullStore;
    const CardDefinitionData* card = findCardInPlay(citizen.accountCards, CardEffectType::Explorer_Collection_Boost);
    party.AmountRemaining = GetAmountOfRawCommoditiesExplorersWillReturn(
        party.CommodityType, party.NumExplorers, card ? card->cardType : Cards::None, place.cargoes);
    place.cargoes = std::max(0, place.cargoes - party.NumExplorers * (card ? card->iEffectValue : 1));
    place.nextRestock = world.now().plusSeconds(secondsToRestock);
    party.State = ExplorerStates::Return;
    party.StartDate = party.EndDate;
    party.EndDate = party.EndDate.plusSeconds(travelSeconds(citizen, party.SettlementID, party.ShardID));
}

void unload(World& world, Citizen& citizen, const Explorer& party)
{
    City* city = party.AmountRemaining > 0 ? world.city(party.ShardID) : nullptr;
    auto slot = city ? city->shard.getUserShardResources(citizen.userID) : std::nullopt;
    if (!slot) return;
    const double before = slot->getCommodity(party.CommodityType);
    const double cap = getCentralStorageBasedOnResearch(party.CommodityType, citizen.researches);
    slot->setCommodity(party.CommodityType, std::max(before, std::min(cap, before + party.AmountRemaining)));
    Report report;
    report.reportType = ReportTypes::Tax_Collecter_Returned;
    report.shardID = party.ShardID;
    report.otherShardID = party.SettlementID;
    report.reportData1 = toInt(party.CommodityType);
    report.reportData2 = party.AmountRemaining;
    world.reports.write(citizen, report, world.now());
}

}

int countExplorers(const Citizen& citizen, int64_t shardID)
{
    return static_cast<int>(std::ranges::count(citizen.explorerHomes, shardID));
}

ErrorCodes makeExplorers(World& world, Citizen& citizen, const MakeExplorersParams& request, int& count)
{
    const int rank = campRank(world, citizen, request.thisShardID);
    if (rank < 1) return ERROR_CODE_MAKE_EXPLORER__MISSING_CAMP;
    count = countExplorers(citizen, request.thisShardID);
    if (request.numToMake != 1 || count >= rank) return ERROR_CODE_MAKE_EXPLORER__MAX_ALREADY_MADE;
    const double cost = getMakeExplorerCoinCost(count);
    if (citizen.coinBase < cost) return ERROR_CODE_MAKE_EXPLORER__NOT_ENOUGH_COIN;
    citizen.coinBase -= cost;
    citizen.explorerHomes.push_back(request.thisShardID);
    ++count;
    return kAccepted;
}

ErrorCodes sendExplorers(World& world, Citizen& citizen, const SendExplorersParams& request)
{
    if (campRank(world, citizen, request.thisShardID) < 1) return ERROR_CODE_SEND_EXPLORER__NO_EXPLORERS_CAMP;
    const Commodities goods = goodsOf(request.targetSettlement);
    if (!ShardIdentifier::isClaimableShard(request.targetSettlement) || goods == Commodities::nothing)
        return ERROR_CODE_SEND_EXPLORER__INVALID_SETTLEMENT;
    const Place& place = world.places.at(request.targetSettlement);
    if (place.ownerShardID != request.thisShardID) return ERROR_CODE_SEND_EXPLORER__DONT_OWN_SETTLEMENT;
    if (place.cargoes < 1 && place.nextRestock > world.now()) return ERROR_CODE_SEND_EXPLORER__NO_COMMODITIES;
    int available = countExplorers(citizen, request.thisShardID);
    for (const Explorer& party : citizen.explorers)
        if (party.ShardID == request.thisShardID) available -= party.NumExplorers;
    if (request.numToSend < 1 || request.numToSend > available)
        return ERROR_CODE_SEND_EXPLORER__NOT_ENOUGH_EXPLORERS_AVAILABLE;

    Explorer& party = citizen.explorers.emplace_back();
    party.ExplorersID = (citizen.userID & 0xFFFFFF) * 1000 + ++citizen.lastExplorerID % 1000;
    party.UserID = citizen.userID;
    party.ShardID = request.thisShardID;
    party.SettlementID = request.targetSettlement;
    party.State = ExplorerStates::Collect;
    party.CommodityType = goods;
    party.NumExplorers = request.numToSend;
    party.StartDate = world.now();
    party.EndDate = world.now().plusSeconds(travelSeconds(citizen, party.ShardID, party.SettlementID));
    return kAccepted;
}

ErrorCodes recallExplorers(World& world, Citizen& citizen, int64_t explorerID)
{
    const auto party = std::ranges::find(citizen.explorers, explorerID, &Explorer::ExplorersID);
    if (party == citizen.explorers.end()) return ERROR_CODE_CANCEL_EXPLORER__DONT_OWN_EXPLORER;
    if (party->State != ExplorerStates::Collect) return ERROR_CODE_CANCEL_EXPLORER__ALREADY_RETURNING;
    const int64_t walked = world.now().ticks - party->StartDate.ticks;
    party->State = ExplorerStates::Return;
    party->StartDate = world.now();
    party->EndDate = {world.now().ticks + walked, world.now().kind};
    return kAccepted;
}

void moveExplorers(World& world, Citizen& citizen)
{
    std::erase_if(citizen.explorers, [&](Explorer& party) {
        if (party.State == ExplorerStates::Collect && party.EndDate <= world.now()) load(world, citizen, party);
        if (party.State != ExplorerStates::Return || party.EndDate > world.now()) return false;
        unload(world, citizen, party);
        return true;
    });
}
