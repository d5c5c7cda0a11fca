/*
 * Plays the city in rounds: each plans what the next houses lack, then builds, studies and trades
 * towards it, until a round changes nothing. plan() rebuilds m_needs, m_forHouses and
 * m_missingServices from the houses. build() then tries its options in order of priority, and each
 * one that fails for want of goods adds to m_needs through afford(). trade() runs last, so that it
 * can buy those goods for the next round. m_noRoom outlives the rounds but not the call to work(),
 * which saves repeated searches for sites.
 */
#include "tools/economy/Steward.h"

#include "base/Find.h"
#include "model/actions/BuildingDonations.h"
#include "model/actions/BuildingsDelete.h"
#include "model/actions/ChangeWharfType.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/Placement.h"
#include "model/actions/RankUp.h"
#include "model/actions/StartResearch.h"
#include "model/actions/Warehouse.h"
#include "model/actions/WharfTrade.h"
#include "model/city/CityValues.h"
#include "model/city/ServiceLayers.h"
#include "model/city/Vault.h"
#include "model/city/Wharves.h"
#include "model/records/SessionCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/Construction.h"
#include "model/rules/Houses.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Services.h"
#include "model/rules/TradeRules.h"
#include "model/shard/Tiles.h"
#include "tools/economy/Studies.h"

#include <algorithm>
#include <ranges>

using enum buildingTypes;

namespace {

constexpr int kBatches = 10;        // of raw materials that a workshop should have
constexpr double kFullPurse = 0.7;  // share of the coins' limit at which nothing more is sold

/// Returns the types from which new buildings are chosen, apart from houses.
std::vector<buildingTypes> newTypes() { return allBetween(Well, IronMine); }

buildingTypes serviceBuildingOf(Commodities service)
{
    // Beauty is answered directly, without a search among its producers.
    if (service == Commodities::Beauty) return Gardens_Large_1;
    for (const buildingTypes type : getBuildingTypesProducingCommodity(service))
        if (isServiceBuilding(type)) return type;
    return Empty;
}

}

int Steward::cap(Commodities commodity) const
{
    return int(GetCommodityStorageCap(m_player.city(), m_player.citizen(), commodity));
}

int Steward::count(buildingTypes type) const { return countBuildingType(m_player.city(), m_player.number(), type); }

/// Returns the player's buildings of a kind that aren't under construction.
template <class Wanted> std::vector<Building> Steward::findReady(Wanted isWanted) const
{
    return allWhere(m_player.buildings(), [&](const Building& building) {
        return isWanted(building.Type()) && !building.isConstructing(now());
    });
}

int Steward::bestHouse() const
{
    // Stays 0 if the player has no house.
    int best = 0;
    for (const Building& building : m_player.buildings())
        if (isHouse(building.Type())) best = std::max(best, building.getEffectiveHouseUpgradeRank(now()));
    return best;
}

int Steward::freeWorkplaces() const
{
    return countFreeWorkPermits(m_player.city(), *m_player.city().getUserForum(m_player.userID));
}

bool Steward::isShort(Commodities commodity) const
{
    // A commodity that nobody has planned for is never short, however little is in store.
    const auto* needed = findIn(m_needs, commodity);
    return needed && stock(commodity) < *needed;
}

DateTime::Duration Steward::timeUntilFree() const
{
    // Stands in when nothing is under way, so that any real end is earlier.
    constexpr DateTime::Duration kNever = 300 * 24h;
    const Citizen& player = m_player.citizen();
    const bool isResearching = player.currentResearch != Researches::NONE;
    DateTime::Duration time = isResearching ? player.researchEndTime - m_player.world.now() : kNever;
    for (const Building& building : m_player.buildings())
        if (building.isConstructing(now())) time = std::min<DateTime::Duration>(time, building.secondsLeft(now()) * 1s);
    // The world completes buildings only once in a cycle.
    return std::max<DateTime::Duration>(0s, time) + World::kCycle;
}

void Steward::work()
{
    // Buildings may have gone or grown since the last call, so types without a place get another
    // chance.
    m_noRoom.clear();
    m_player.call(GetUserCurrenciesParams());  // each call first brings the player up to date
    fetch();
    rankUp();
    // Bounds the loop in case the steps keep finding something to do.
    constexpr int kMaxRounds = 60;
    for (int round = 0; round < kMaxRounds; ++round) {
        plan();
        const bool hasBuilt = build();  // this also finds out what buildings lack
        // Each step has its own variable, so study and trade also run in a round that has built
        // something.
        const bool hasStudied = study();
        const bool hasTraded = trade();
        if (!hasBuilt && !hasStudied && !hasTraded) break;
    }
    // Comes after the rounds so that moving services has the first claim on the command points
    // above the reserve.
    while (clearScrub()) {}
    m_diary.noteLack(m_lack);
}

static Commodities productOf(buildingTypes type)
{
    if (isForum(type)) return Commodities::fakeCoin;
    return isHouse(type) ? Commodities::Prestige : getCommodityTypeFromBuildingType(type);
}

void Steward::fetch()
{
    std::vector<Building> sources = m_player.buildings();
    // Goods that are short come first.
    std::ranges::stable_sort(sources, std::greater(), [&](const Building& building) {
        // At this point m_needs still holds the plan of the previous work(), since plan() runs
        // later. On the first call it is empty, and the stable sort leaves the order as it was.
        return isShort(getCommodityTypeFromBuildingType(building.Type()));
    });
    bool hasFetchedPoints = false;  // one worker each fetches the prestige and the senate points of all houses
    for (const Building& source : sources) {
        const auto request = CreateWorkerCommand::orderToCollect(source, productOf(source.Type()));
        if (isHouse(source.Type())) {
            if (hasFetchedPoints) continue;
            hasFetchedPoints = true;
            // The first house gets two orders: this one for the senate points, and the one below
            // for the prestige. The other houses are then skipped.
            m_player.act<CreateWorkerCommand>(CreateWorkerCommand::orderToCollect(source, Commodities::SenatePoints));
        }
        if (isServiceBuilding(source.Type()) || request.commodity == Commodities::nothing) continue;
        if (m_player.act<CreateWorkerCommand>(request)) m_diary.note(Activity::Fetch);
    }
}

// Repeats until a promotion is refused, so several ranks can be gained at once.
void Steward::rankUp()
{
    while (m_player.act<RankUp>({})) m_diary.note(Activity::RankUp);
}

// ---- Needs

/// Plans to have this amount in store, and the raw materials to produce it. `why` follows the commodity's name in the
/// diary.
void Steward::need(Commodities commodity, int amount, const char* why)
{
    // The plan can't exceed what the store holds. For an amount of 500 with room for 300, 300 is
    // planned and the lack of room is noted instead of the commodity.
    const int room = cap(commodity);
    if (room < amount) noteLack("room for " + wordOf(commodity));
    if (commodity == Commodities::fakeCoin) return;  // can't be bought or made in a workshop
    int& needed = m_needs[commodity];
    // Several needs for one commodity aren't added up: the largest counts.
    needed = std::max(needed, std::min(amount, room));
    // With enough in store, no raw materials are planned.
    if (stock(commodity) >= amount) return;
    if (room >= amount) noteLack(wordOf(commodity) + why);
    const buildingTypes maker = GetPlayerProductionBuildingFromCommodity(commodity);
    // Raw materials are planned in turn, down the whole chain. Skipping those already in m_needs
    // keeps this from going round in circles. An input of 3 units per batch with room for 200 is
    // planned only below 30 in store, but then up to 100, so that it isn't bought in small
    // portions.
    for (const auto& [input, units] : getBuildingInputs(maker))
        if (stock(input) < units * kBatches && !m_needs.contains(input))
            need(input, std::max(units * kBatches, cap(input) / 2), "");
}

/// Plans the goods and services for the next level of a house.
void Steward::planHouse(const Building& house)
{
    const HouseServicesInfo services = getServicesOfHouse(m_player.city(), house);
    for (const Commodities commodity : getCommodityOrder()) {
        const int amount = getHouseNeed(house.Type(), commodity);
        if (amount == 0) continue;
        if (!isService(commodity)) {
            // Takes the largest need of the planned houses rather than the sum: if one needs 20
            // and another 30, then 30 are set aside.
            m_forHouses[commodity] = std::max(m_forHouses[commodity], amount);
            need(commodity, amount, "");
        } else if (services.level[size_t(layerOf(commodity))] < amount) {
            noteLack(wordOf(commodity));
            // The houses are remembered so that serveHouses() and moveService() can favour them
            // when a site is chosen.
            m_missingServices[commodity].insert(house.buildingID);
        }
    }
}

void Steward::plan()
{
    // All of this is rebuilt each round, because the last one may have used goods or finished what
    // was lacking.
    m_forHouses.clear();
    m_needs.clear();
    m_missingServices.clear();
    m_lack.clear();
    // Leaves out houses that have no higher level to reach.
    auto houses = findReady([](buildingTypes type) { return isHouse(getUpgradedType(type)); });
    // The lowest houses come first, so they are the ones planned for, and their lacks are noted
    // first.
    std::ranges::sort(houses, {}, &Building::Type);
    for (const Building& house : houses | std::views::take(kPlannedHouses)) planHouse(house);
    // noteLack() keeps the first reason, so this one shows only if the planned houses have noted
    // nothing.
    if (!hasFreeBuildTeam(m_player.city(), m_player.citizen())) noteLack("builders");
    if (!houses.empty()) noteLack("a place");  // if nothing else is lacking
}

bool Steward::study()
{
    if (m_player.citizen().currentResearch != Researches::NONE || m_player.citizen().researchPoints < 1) return false;
    const std::vector<Researches> advice = adviseStudies(m_player.city(), m_player.citizen());
    if (advice.empty()) return false;
    // Only the first piece of advice is tried; if it is refused, the others wait for a later
    // round.
    if (!m_player.act<StartResearch>({.researchType = advice.front()})) return false;
    m_diary.note(Activity::Study);
    return true;
}

// ---- Trade

/// Unlocks an empty wharf and assigns it to the commodity.
void Steward::openWharf(Commodities commodity)
{
    const Citizen& player = m_player.citizen();
    if (!isCommodityAvailableForRank(commodity, player.rank)) return;
    for (const Building& wharf : findAllWharfBuildings(m_player.city(), EmptyWharves::Include)) {
        const bool canBeOpened = isWharfUnlocked(m_player.city(), wharf);  // also true if it isn't paid for yet
        if (wharf.Type() != Wharf_Empty || !canBeOpened) continue;
        const BuildingDonationsParams unlock{.thisBuildingID = wharf.buildingID,
                                             .commodity = Commodities::fakeImperialPoints,
                                             .amount = getBuildingUnlockCost(wharf.Type())};
        // A locked wharf must be paid for before its type can change. If the payment is refused,
        // the remaining wharves aren't tried.
        if (BuildingDonations::isLocked(m_player.city(), wharf) && !m_player.act<BuildingDonations>(unlock)) return;
        const ChangeWharfTypeParams change{.buildingID = wharf.buildingID,
                                           .buildType = getWharfFromCommodityType(commodity)};
        if (m_player.act<ChangeWharfType>(change)) m_diary.note(Activity::Trade);
        // At most one wharf is opened per call, even if the change is refused.
        return;
    }
}

bool Steward::buy(Commodities commodity, int amount)
{
    if (getWharfBuildings(m_player.city(), commodity).empty()) {
        openWharf(commodity);
        // Opening a wharf doesn't count as a purchase; the goods are bought by a later call.
        return false;
    }
    constexpr int kStockOfCapital = 0;  // gives the highest price, so the coins suffice
    const double price = getResourceTradeCost(commodity, 1, /*buy=*/true, kStockOfCapital, /*feedin=*/false,
                                              /*shouldCeilAndFloor=*/false);
    // Each purchase may use half of the coins beyond the legion's share, which leaves some for the
    // other needs. With 1000 coins at rank 10, 100 are kept and 450 may be spent, so at a price of
    // 3 at most 150 units are bought. If there are fewer coins than the legion's share, the amount
    // falls below 1 and nothing happens.
    const double budget = (m_player.citizen().coinBase - coinsForLegion()) / 2;
    const WharfTradeParams request{
        .commodity = commodity, .amount = std::min(amount, int(budget / price)), .buy = true};
    if (request.amount < 1 || !m_player.act<WharfTrade>(request)) return false;
    m_diary.note(Activity::Trade);
    return true;
}

bool Steward::trade()
{
    bool hasTraded = false;
    // The fraction in store is dropped: with 9.5 of 10 needed, 1 is missing. Every need is tried,
    // even after a successful purchase.
    for (const auto& [commodity, needed] : m_needs)
        if (const int missing = needed - int(stock(commodity)); missing > 0) hasTraded |= buy(commodity, missing);
    // Sell what isn't needed.
    for (const Building& wharf : findAllWharfBuildings(m_player.city(), EmptyWharves::Skip)) {
        const Commodities commodity = getCommodityTypeFromBuildingType(wharf.Type());
        // Read again for each wharf, since every sale raises it.
        const double coins = m_player.citizen().coinBase;
        if (coins > cap(Commodities::fakeCoin) * kFullPurse) break;
        // A fifth more than is needed, but at least half of what the store can hold
        const double kept = std::max(valueFor(m_needs, commodity) * 1.2, cap(commodity) * 0.5);
        const WharfTradeParams request{.commodity = commodity, .amount = int(stock(commodity) - kept)};
        // Avoids tiny sales. In the same example 100 is the minimum, so a stock of 900 sells 180,
        // but one of 800 sells nothing.
        const int smallestSale = cap(commodity) / 10;
        if (request.amount < smallestSale || !m_player.act<WharfTrade>(request)) continue;
        m_diary.note(Activity::Trade);
        hasTraded = true;
    }
    return hasTraded;
}

// ---- Building

bool Steward::afford(const std::vector<BuildingCost>& costs)
{
    for (const auto& [commodity, amount] : costs) {
        // The goods for the houses come on top of the price: if a building costs 100 and the
        // houses need 50, a stock of 120 isn't enough, and 150 are planned.
        const int needed = amount + valueFor(m_forHouses, commodity);
        const double available =
            commodity == Commodities::fakeCoin ? m_player.citizen().coinBase - coinsForLegion() : stock(commodity);
        if (available >= needed) continue;
        // Only the first missing commodity is planned here; the next one shows once this one is in
        // store.
        need(commodity, needed, " for a building");
        return false;
    }
    return true;
}

bool Steward::place(buildingTypes type)
{
    const Citizen& player = m_player.citizen();
    if (m_noRoom.contains(type) || !canPlaceBuilding(player.researches, type)) return false;
    if (doesBuildingNeedAWorker(type) && freeWorkplaces() < 1) return false;
    if (isLimitReached(m_player.city(), player, type)) return false;
    // afford() comes after the other conditions because it plans goods when it fails. Otherwise
    // the player would buy for a building that can't be placed anyway.
    return afford(getBuildingPrice(m_player.city(), player, type)) && putDown(type);
}

/// Finds a site for the building and places it there. `storedID`: the building's ID in the vault; -1 = a new one.
bool Steward::putDown(buildingTypes type, int64_t storedID)
{
    const auto position = m_ground.prepare(type);
    if (!position) {
        // Missing stone can be bought, so the type isn't marked as having no room and can be tried
        // again in the next round.
        if (m_ground.stoneForMissingRoad() > 0) need(Commodities::Stone, m_ground.stoneForMissingRoad(), " for a road");
        else m_noRoom.insert(type);
        return false;
    }
    if (!m_player.act<PlaceBuilding>(
            {.atX = position->x, .atY = position->y, .buildAction = type, .transientID = storedID}))
        return false;
    m_diary.note(Activity::Build);
    return true;
}

/// Places a building from the vault: one that made room for a house, or any after a move.
bool Steward::unpack()
{
    // Stops at the first building that finds a place; the next round takes the others.
    return std::ranges::any_of(getBuildingsInVault(m_player.city(), m_player.citizen()), [&](const auto& stored) {
        const auto type = buildingTypes(stored.ItemType);
        return !m_noRoom.contains(type) && putDown(type, stored.ItemID);
    });
}

bool Steward::improve(const Building& building)
{
    MoveBuildingParams request = MoveBuilding::orderToUpgrade(building);
    // Checked before anything on the ground changes, since the steps below may lay a road or clear
    // buildings away.
    if (checkUpgrade(m_player.city(), m_player.citizen(), building) != kAccepted) return false;
    if (needsNewPlace(building.Type())) {
        const buildingTypes next = getUpgradedType(building.Type());
        auto position = m_ground.prepare(next, building.buildingID);
        // Other buildings make way only if there is no site at all, not if merely the stone for a
        // road is missing.
        if (!position && m_ground.stoneForMissingRoad() == 0) {
            for (const Building& obstacle : m_ground.findObstacles(next, building.buildingID)) moveToVault(obstacle);
            // The search is repeated because the buildings moved to the vault have changed the
            // ground. unpack() puts them down again elsewhere in a later round.
            position = m_ground.prepare(next, building.buildingID);
        }
        if (!position) {
            m_noRoom.insert(next);
            return false;
        }
        request = MoveBuilding::orderToUpgrade(building, *position);
    }
    if (!m_player.act<MoveBuilding>(request)) return false;
    m_diary.note(Activity::Improve);
    return true;
}

bool Steward::hasSpareCommandPoints() const
{
    return m_player.citizen().commandPoints() >= m_player.citizen().commandPointCap / 2;
}

void Steward::moveToVault(const Building& building)
{
    m_player.act<BuildingsDelete>({.atX = building.X(), .atY = building.Y()});
}

/// Moves a service whose range has grown to a place where it reaches more houses.
bool Steward::moveService()
{
    if (!hasSpareCommandPoints()) return false;
    for (const Building& building : m_player.buildings()) {
        // Finds nothing for buildings whose service no planned house lacks, so those stay where
        // they are.
        const auto* lackingHouses = findIn(m_missingServices, GetCommodityFromServiceBuilding(building.Type()));
        if (!lackingHouses || building.isConstructing(now())) continue;
        // Must come before prepare(), which compares the old and the new place with the favoured
        // houses in mind.
        m_ground.favour(*lackingHouses);
        const auto position = m_ground.prepare(building.Type(), building.buildingID);
        if (!position) continue;
        if (m_player.act<MoveBuilding>(MoveBuilding::orderToMove(building, *position))) return true;
    }
    return false;
}

bool Steward::improveHouse()
{
    auto houses = findReady(isHouse);
    std::ranges::sort(houses, {}, &Building::Type);
    // Doesn't ask afford(), because the goods that it sets aside are meant for these very houses.
    // The first upgrade that succeeds ends the search.
    return std::ranges::any_of(houses, [&](const Building& house) { return improve(house); });
}

/// Places a type of building that the player doesn't have yet.
bool Steward::buildNew()
{
    for (const buildingTypes next : newTypes()) {
        const bool isUseful =
            isWorkshop(next) || next == ExplorersCamp || next == Statues_a_1 || next == Gardens_Large_1;
        // place() must stay last in the condition, as it can plan goods even when it fails.
        if (isUseful && count(next) == 0 && place(next)) return true;
    }
    return false;
}

/// Places a building for one of the services that houses lack.
bool Steward::serveHouses()
{
    // A service that can't be placed doesn't block the next one.
    return std::ranges::any_of(m_missingServices, [&](const auto& missingService) {
        m_ground.favour(missingService.second);
        return place(serviceBuildingOf(missingService.first));
    });
}

bool Steward::improveIfAffordable(const Building& building)
{
    // afford() goes first, so that missing goods are planned before any attempt.
    return afford(getUpgradeCosts(building, m_player.homeID())) && improve(building);
}

bool Steward::raiseForum()
{
    // A forum under construction isn't in this list, so nothing happens until it is finished.
    const auto forums = findReady(isForum);
    return !forums.empty() && improveIfAffordable(forums.front());
}

bool Steward::raiseBarracks()
{
    const auto barracks = findReady([](buildingTypes type) { return type == Barracks; });
    return barracks.empty() ? place(Barracks) : improveIfAffordable(barracks.front());
}

/// Builds or improves a workshop.
bool Steward::makeGoods(bool onlyWhatIsShort)
{
    auto makers = findReady(makesGoods);
    // The lowest workshops are improved first, so that they grow evenly.
    std::ranges::sort(makers, {}, &Building::buildingUpgradeRank);
    // A new workshop for something short takes precedence over all improvements, whatever
    // `onlyWhatIsShort` says.
    for (const buildingTypes maker : newTypes())
        if (isWorkshop(maker) && isShort(getCommodityTypeFromBuildingType(maker)) && place(maker)) return true;
    for (const Building& maker : makers) {
        if (onlyWhatIsShort && !isShort(getCommodityTypeFromBuildingType(maker.Type()))) continue;
        if (improveIfAffordable(maker)) return true;
    }
    return false;
}

// Starts at most one thing per call, so that plan() can look at the changed city before the next.
// The order of the calls is the order of priority, and those that fail may still leave needs for
// trade().
bool Steward::build()
{
    // Stands before the test for a free build team, so buildings in the vault are put back even
    // while all teams are busy.
    if (unpack()) return true;
    if (!hasFreeBuildTeam(m_player.city(), m_player.citizen())) return false;
    if (place(House) || buildNew()) return true;
    // Most services need workers. If no workplace is free, a higher forum provides more.
    if (serveHouses() || (freeWorkplaces() < 1 && raiseForum())) return true;
    // Producers of what is short come before forum and barracks; the others are improved only when
    // nothing else is possible.
    return improveHouse() || moveService() || makeGoods(/*onlyWhatIsShort=*/true) || raiseForum() || raiseBarracks() ||
           makeGoods(/*onlyWhatIsShort=*/false);
}

bool Steward::clearScrub()
{
    const auto position = m_ground.findScrub();
    // Ends the loop in work() as soon as the command points reach the reserve. A refused order
    // ends it too, since the next search would return the same tile.
    if (!position || !hasSpareCommandPoints()) return false;
    if (!m_player.act<CreateWorkerCommand>(CreateWorkerCommand::orderToClear(*position, Commodities::scrub)))
        return false;
    m_diary.note(Activity::Clear);
    return true;
}
