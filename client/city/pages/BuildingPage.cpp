/*
 * Gathers what the page of a building shows: texts, figures now and after the next upgrade, and
 * the conditions that the player's own building has to meet. readBuildingPage first settles type,
 * level and text and returns early for buildings that are closed or not built; only then does a
 * PageReader collect figures and conditions, with the landmark figures added between the two. Rows
 * with a preview go through statRow, which drops a preview equal to the present value.
 * readHouseServices and readForumStore supply lists of their own, the first also to the conditions
 * here.
 */
#include "client/city/pages/BuildingPage.h"

#include "client/city/BuildingOverlays.h"
#include "client/city/BuildingSprites.h"
#include "client/city/MonumentLooks.h"
#include "client/city/build/BuildingRing.h"
#include "client/city/pages/BuildingPicture.h"
#include "client/city/pages/LandmarkStats.h"
#include "client/city/pages/UpgradePage.h"
#include "loc/BuildingTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/ResearchTexts.h"
#include "loc/Times.h"
#include "loc/texts/Buildings.h"
#include "loc/texts/BuildingsInfo.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/Placement.h"
#include "model/actions/Warehouse.h"
#include "model/city/CityCards.h"
#include "model/city/CityValues.h"
#include "model/city/PanelValues.h"
#include "model/city/ServiceLayers.h"
#include "model/city/Towns.h"
#include "model/city/Wharves.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/Houses.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"

#include <algorithm>
#include <cmath>
#include <memory>

using namespace Loc::General;
using Row = BuildingStat::Row;

namespace {

constexpr const char* kWorkPermitIcon = "imgWorkPermit";
constexpr const char* kRoadPermitIcon = "roadPermitIcon";
constexpr const char* kCoverageIcon = "imgCoverage";

// Without decimals the value is rounded, not cut: 2.6 becomes 3. Anything other than 0 or 1
// decimals gives two.
std::string number(double value, int decimals = 0)
{
    if (decimals == 0) return FormatNumberToStringWithCommas(std::llround(value));
    return FormatDecimal(value, decimals == 1 ? "%.1f" : "%.2f");
}
/// Returns after how long an empty store of a workshop is full; empty if nothing is made.
std::string timeToFill(double perHour, double capacity)
{
    if (perHour <= 0 || capacity <= 0) return {};
    // Minutes, at least one, so that a fast workshop doesn't show zero: a capacity of 120 at 30
    // per hour gives 240 minutes.
    const auto minutes = std::max<int64_t>(1, std::llround(capacity * 60 / perHour));
    return FormatTimeFromSeconds(minutes * 1min / 1s, kShortTime);
}

/// Returns by how many percent the city centre raises a service. The building `upgradedID` counts with one more rank.
int centreBonus(const Shard& shard, int serviceLayer, int upgradedID = 0)
{
    // The values are percentages with 100 as the normal level, so 115 gives a bonus of 15.
    return getCityCentreBuildValues(shard, upgradedID)[serviceLayer] - 100;
}

/// Collects the data of one building for one player. Each kind of building has a function of its own.
class PageReader {
public:
    // Keeps references only, so the building, shard and player must outlive the reader. Type and
    // ownership are read once here and decide which functions and rows follow.
    PageReader(const Building& building, const Shard& shard, const Player& player)
        : m_building(building),
          m_shard(shard),
          m_player(player),
          m_type(building.Type()),
          m_isOwn(isPlayersBuilding(building, shard, player))
    {
    }

    // The first kind that matches decides which function fills m_stats; a building of no listed
    // kind gets no figures of its own. The list is moved out at the end, so call this once for
    // each reader.
    std::vector<BuildingStat> stats()
    {
        if (isForum(m_type)) readForum();
        else if (isHouse(m_type)) readHouse();
        else if (isServiceBuilding(m_type)) readService();
        else if (isWharf(m_type)) readWharf();
        else if (isCentreServiceBuilding(m_type)) readCentreService();
        else if (makesGoods(m_type) || m_type == buildingTypes::Cistern || m_type == buildingTypes::Colony)
            readProducer();
        // Comes after the figures of the kind. Towns are left out, and a building without a worker
        // shows 0 permits in use, however many its type takes.
        if (doesBuildingNeedAWorker(m_type) && !ShardIdentifier::isResourceShard(m_shard.ShardID))
            add(kWorkPermitIcon, key_WorkPermits(),
                {statRow(key_InUse(), number(hasWorker() ? GetNumWorkPermitsUsedByBuilding(m_type) : 0))});
        return std::move(m_stats);
    }

    std::vector<BuildingCondition> conditions() const;

private:
    void add(std::string sprite, std::string name, std::vector<Row> rows)
    {
        m_stats.push_back({std::move(sprite), std::move(name), std::move(rows)});
    }
    void add(Commodities commodity, std::vector<Row> rows, std::string name = {})
    {
        // Callers can pass a heading of their own, as for coins; otherwise the commodity's name is
        // used.
        if (name.empty()) name = getCommodityNameLocalized(commodity);
        add(GetCommodityImageSpriteString(commodity), std::move(name), std::move(rows));
    }
    void readForum();
    void readHouse();
    void readService();
    void readWharf();
    void readCentreService();
    void readProducer();
    bool hasRoad() const;
    /// A new building counts as having a worker.
    bool hasWorker() const
    {
        // Being switched off outweighs the rest: even a new building then has no worker.
        return m_building.turnedOn() && (m_building.CountAsWorker() || m_building.isNew(m_shard.gameTick()));
    }

    const Building& m_building;
    const Shard& m_shard;
    const Player& m_player;
    const buildingTypes m_type;
    const bool m_isOwn;
    std::vector<BuildingStat> m_stats;
};

// The permits come from the forum's effective type, so the figures during an upgrade match the
// type that readBuildingPage shows.
void PageReader::readForum()
{
    const buildingTypes type = getEffectiveForumType(m_building, m_shard.gameTick());
    const buildingTypes next = getUpgradedType(type);
    const bool hasNext = isForum(next);
    const int unused = countFreeWorkPermits(m_shard, m_building);

    std::vector<Row> permits{statRow(key_Total(), number(getBuildingWorkerSpaces(type)),
                                     hasNext ? number(getBuildingWorkerSpaces(next)) : "")};
    const auto slot = m_shard.getShardResourcePtr(m_building.buildingID);
    // A forum whose slot is unused gets no row for free or missing permits.
    const bool isAncientForum = slot && !slot->isUsed();
    // A negative count means that permits are lacking: -3 becomes a row with 3, marked as bad. At
    // exactly 0 neither row appears.
    if (unused > 0 && !isAncientForum) permits.push_back(statRow(key_Unused(), number(unused)));
    if (unused < 0 && !isAncientForum)
        permits.push_back({.label = GetMissingTextLocalized(-unused), .value = number(-unused), .isBad = true});
    add(kWorkPermitIcon, key_WorkPermits(), std::move(permits));
    if (!m_isOwn) return;
    add(Commodities::fakeCoin,
        {statRow(key_Stored(), wholeNumber(getCoinFromForumTax(m_building.B4_Stored_Forum_Tax()))),
         statRow(key_Capacity(), number(getForumTaxCapacity(type)), hasNext ? number(getForumTaxCapacity(next)) : "")},
        key_Coin());
}

void PageReader::readHouse()
{
    // A house whose effective rank is still 0 is treated as level 1, so the page shows the figures
    // of the first level.
    const int rank = std::max(1, m_building.getEffectiveHouseUpgradeRank(m_shard.gameTick()));
    const buildingTypes type = houseOfLevel(rank);
    const int64_t shardID = m_shard.ShardID;
    int missing = m_building.B1_NumServicesShort();
    if (missing > kNumServiceLayers)  // the server hasn't counted them yet
        missing = getServicesOfHouse(m_shard, m_building).numMissing();
    const bool hasNext = isHouse(getUpgradedType(type));
    const bool hasRoadRoute = m_building.B1_GotRoadRoute();
    const auto coins = [&](buildingTypes houseType) {
        if (!hasRoadRoute) return number(0);
        // The income is per second and a day has 86400 of them: 0.01 makes 864 coins, before the
        // reduction for missing services.
        return number(adjustDenariiProducedByMissingServices(getHouseCoinIncome(houseType) * (24h / 1s), missing));
    };
    add(Commodities::fakeCoin, {statRow(key_PerDay(), coins(type), hasNext ? coins(getUpgradedType(type)) : "")},
        key_Coin());

    const bool showsNext = m_isOwn && m_building.buildingID > 0;  // not for neighbours, nor in the build menu
    // Adds one kind of points with its rate and capacity. `produced` is called for the present
    // level and again for the next; a house at the top uses the present values twice, and statRow
    // then drops the preview.
    const auto addPoints = [&](Commodities commodity, auto produced, float multiplier) {
        constexpr int kNextLevel = 1;
        const ProductionPerHourAndCap now = produced(type, missing, shardID, kNoUpgrade);
        const ProductionPerHourAndCap next = hasNext ? produced(type, missing, shardID, kNextLevel) : now;
        // The player's own house is judged by its next level, so points that begin only there are
        // already announced. Elsewhere the present level decides.
        if ((showsNext ? next : now).perHour <= 0) return;
        const auto perHour = [&](float value) {
            // One decimal would turn 0.04 Senate points into 0.0.
            const int decimals = commodity == Commodities::SenatePoints && value < 0.1f ? 2 : 1;
            return number(hasRoadRoute ? value : 0, decimals);
        };
        const auto cap = [&](float value) { return number(hasRoadRoute ? value : 0); };
        std::vector<Row> rows{statRow(key_PerHour(), perHour(now.perHour), perHour(next.perHour)),
                              statRow(key_Capacity(), cap(now.cap), cap(next.cap))};
        if (hasRoadRoute && multiplier > 1) {  // houses in outer provinces produce more
            const std::string region = ConvertProvinceZoneToName(regionOf(shardID));
            rows.push_back(statRow(region, "x" + withoutZeros(multiplier)));
        }
        add(commodity, std::move(rows));
    };
    addPoints(Commodities::Prestige, GetPrestigeProductionPerHourAndCapForHouse,
              getHousePrestigeAreaMultiplier(shardID));
    addPoints(Commodities::SenatePoints, GetSenatePointProductionPerHourAndCapForHouse,
              float(getHouseSenatePointAreaMultiplier(shardID)));
}

void PageReader::readService()
{
    // For the player's own building the current research gives the values; for others they are
    // worked out from the shard and the building.
    const ServiceValues values = m_isOwn ? getLocalPlayerServiceValues(m_type, m_player.researches)
                                         : getOtherPlayerServiceValues(m_shard, m_building);
    if (values.rangeSupplied < 1) return;  // the owner hasn't researched it yet
    add(kCoverageIcon, key_Coverage(), {statRow(key_Distance(), number(values.rangeSupplied))});
    std::vector<Row> amount{statRow(key_Total(), number(values.baseSuppliedAmount))};
    const int bonus = centreBonus(m_shard, BuildingTypeToServiceLayerID(m_type));
    if (bonus > 0) amount.push_back(statRow(key_CityBonus(), withPercentSign(bonus)));  // houses get this in addition
    add(GetCommodityFromServiceBuilding(m_type), std::move(amount));
}

void PageReader::readWharf()
{
    const Commodities commodity = getCommodityTypeFromBuildingType(m_type);
    // A wharf without a commodity assigned has no stock or capacity to show.
    if (commodity == Commodities::nothing) return;
    const int rank = m_building.buildingUpgradeRank();
    const int size = getCargoSizes(commodity);
    const int capacity = getWharfCapacityDisplay(m_type, rank);
    const int next = getWharfCapacityDisplay(m_type, nextRank(m_building, m_shard, rank));
    // The total covers the city's wharves for this commodity. Passing this building's ID counts it
    // as upgraded, so the preview shows the gain for the whole city.
    const int total = getWharfCapacity(m_shard, commodity);
    const int nextTotal = getWharfCapacity(m_shard, commodity, /*upgradedID=*/m_building.buildingID);
    // Cargos are whole loads: a capacity of 250 with a cargo size of 100 gives 2, and the
    // remainder isn't shown.
    add(commodity, {statRow(key_Stored(), wholeNumber(getWharfStock(m_shard, commodity))),
                    statRow(key_TotalCapacity(), number(total), number(nextTotal)),
                    statRow(key_LocalCapacity(), number(capacity), number(next)),
                    statRow(key_Cargos(), number(capacity / size), number(next / size))});
}

void PageReader::readCentreService()
{
    const Commodities service = getCommodityTypeFromBuildingType(m_type);
    if (!isService(service)) return;
    const int layer = layerOf(service);
    const int bonus = centreBonus(m_shard, layer);
    // Computed as if this building had one more rank; if that doesn't change the bonus, statRow
    // hides the preview.
    const int nextBonus = centreBonus(m_shard, layer, /*upgradedID=*/m_building.buildingID);
    add(service, {statRow(key_Bonus(), withPercentSign(bonus), withPercentSign(nextBonus))});
}

void PageReader::readProducer()
{
    const bool isColony = m_type == buildingTypes::Colony;
    const bool isCistern = m_type == buildingTypes::Cistern;
    const bool isCity = ShardIdentifier::isPlayerShard(m_shard.ShardID);
    Commodities commodity = getCommodityTypeFromBuildingType(m_type);
    // A colony's goods depend on the town and not on the building type, so they come from the
    // shard's ID.
    if (isColony) commodity = ShardIdentifier::getCommodityFromShardID(m_shard.ShardID);
    else if (isCistern) commodity = Commodities::Water;
    if (commodity == Commodities::nothing) return;
    const int rank = std::max(0, m_building.getEffectiveBuildingUpgradeRank(m_shard.gameTick()));
    // The value functions take a difference in ranks: from rank 4 to 5 this is 1. Where nextRank
    // returns the same rank it is 0, and both columns agree.
    const int ranksToPreview = nextRank(m_building, m_shard, rank) - rank;

    // In a city a cistern is shown by the percentages it adds, its own and the city's total; the
    // rows for hourly output and store below are skipped.
    if (isCistern && isCity) {
        const CityCenterBuildingValues now = getCisternInfo(m_shard, m_building, kNoUpgrade);
        const CityCenterBuildingValues next = getCisternInfo(m_shard, m_building, ranksToPreview);
        return add(commodity, {statRow(key_Bonus(), withPercentSign(now.thisProductionBoost),
                                       withPercentSign(next.thisProductionBoost)),
                               statRow(key_CityBonus(), withPercentSign(now.totalProductionBoost),
                                       withPercentSign(next.totalProductionBoost))});
    }
    const std::vector<Cards> cards = getCardsInPlay(m_shard, m_building.Player());  // the owner's
    const auto valuesOf = [&](int ranksAbove) {
        if (isColony) return getColonyValues(m_shard, m_building, ranksAbove, m_player.currentEpoch);
        return getBuildingProductionValues(m_shard, m_type, rank, ranksAbove, cards, m_player.currentEpoch);
    };
    const buildingResourceValues now = valuesOf(kNoUpgrade);
    const buildingResourceValues next = valuesOf(ranksToPreview);
    const int stored = m_building.storedUnits();
    std::vector<Row> rows{statRow(key_PerHour(), number(now.actualProducedPerHourWithCards, 2),
                                  number(next.actualProducedPerHourWithCards, 2))};
    if (isCity || isColony) {
        rows.push_back(statRow(key_Stored(), number(stored)));
        if (isColony) rows.push_back(statRow(key_Cargos(), number(stored / getCargoSizes(commodity))));
        rows.push_back(
            statRow(key_Capacity(), number(now.actualCapacityWithCards), number(next.actualCapacityWithCards)));
        rows.push_back(statRow(Loc::BuildingsInfo::key_FullAfter(),
                               timeToFill(now.actualProducedPerHourWithCards, now.actualCapacityWithCards),
                               timeToFill(next.actualProducedPerHourWithCards, next.actualCapacityWithCards)));
    }
    // The capacity above includes the cards but not the city bonus; this adds a second capacity
    // with both.
    if (isCity && now.bonus > 0) {
        rows.push_back(statRow(key_CityBonus(), withPercentSign(std::lround(now.bonus))));
        rows.push_back(statRow(key_CapacityWithCityBonus(), number(now.actualCapacityWithCardsAndBonus),
                               number(next.actualCapacityWithCardsAndBonus)));
    }
    add(commodity, std::move(rows));
    if (!isCity) return;

    // Inputs are shown only in cities; each gets an entry with the amount that one unit of the
    // product takes.
    for (const auto& [source, amount] : getBuildingInputs(m_type))
        add(source, {statRow(key_PerResourceMade(), number(amount))},
            fill(key_Requires(), {getCommodityNameLocalized(source)}));
}

// Houses carry the answer from the server. For other buildings the network is searched anew on
// each call, from the forum of the building's owner, and the result is indexed by building ID.
// Without a forum nothing is connected.
bool PageReader::hasRoad() const
{
    if (isHouse(m_type)) return m_building.B1_GotRoadRoute();  // the server only tells it for houses
    const auto forum = m_shard.getPlayerForum(m_building.Player());
    if (!forum) return false;
    const auto layers = std::make_unique<LayerData>();
    return calcConnectedProductionBuildings(*layers, m_shard, *forum)[m_building.buildingID];
}

/// Returns the conditions in the order in which the player should meet them.
std::vector<BuildingCondition> PageReader::conditions() const
{
    namespace Tips = Loc::Tooltips;
    std::vector<BuildingCondition> conditions;
    // Buildings of others and places other than player cities have no conditions, so the page gets
    // an empty list.
    if (!m_isOwn || !ShardIdentifier::isPlayerShard(m_shard.ShardID)) return conditions;
    const auto addMissing = [&](std::string sprite, std::string title, std::string help) {
        conditions.push_back(
            {.sprite = std::move(sprite), .title = std::move(title), .help = std::move(help), .isMet = false});
    };
    // A met condition stays in the list with its title but without help, and leaves isMet at its
    // default; a missing one goes through addMissing.
    const auto addCondition = [&](std::string sprite, bool isMet, std::string met, std::string missing,
                                  std::string help) {
        if (isMet) conditions.push_back({.sprite = std::move(sprite), .title = std::move(met)});
        else addMissing(std::move(sprite), std::move(missing), std::move(help));
    };
    const bool needsWorker = doesBuildingNeedAWorker(m_type);
    if (needsWorker && !m_building.turnedOn()) {
        addMissing("IcnOff", Tips::key_SuburbBuildingUISleepNotificationTitle(),
                   Tips::key_SuburbBuildingUISleepNotificationBody());
        return conditions;  // a building that is switched off needs nothing else
    }
    if (DoesBuildingNeedRoadRoute(m_type))
        addCondition(kRoadPermitIcon, hasRoad(), Loc::Buildings::key_Road(),
                     Tips::key_SuburbBuildingUIRoadNotificationTitle(),
                     Tips::key_SuburbBuildingUIRoadNotificationBody());
    // A new building gets no entry at all, since hasWorker would report a worker that may not have
    // come yet.
    if (needsWorker && !m_building.isNew(m_shard.gameTick()))
        addCondition(kWorkPermitIcon, hasWorker(), key_WorkPermits(),
                     Tips::key_SuburbBuildingUIPermitNotificationTitle(),
                     Tips::key_SuburbBuildingUIPermitNotificationBody());
    // Only missing services are listed, so a fully supplied house adds nothing here.
    if (isHouse(m_type))
        for (const HouseService& service : readHouseServices(m_building, m_shard))
            if (service.isMissing())
                addMissing(GetCommodityImageSpriteString(service.service), service.text(),
                           explainService(m_player, service.service, service.level));

    const auto slot = m_shard.getPlayerSlot(m_building.Player());
    // The entries for road, permit and services found so far are kept.
    if (!slot) return conditions;
    for (const auto& [source, amount] : getBuildingInputs(m_type)) {
        const double stored = slot->getCommodity(source);
        const double cap = GetCommodityStorageCap(m_shard, m_player, source);
        // Rounded down so that the title can't contradict the check: 9.97 of 10 needed shows 9,
        // not 10.
        const std::string title = getCommodityNameLocalized(source) + " " + shortenToTenths(std::floor(stored));
        addCondition(GetCommodityImageSpriteString(source), stored >= amount, title, title,
                     explainLack(source, amount, cap, isSoldAtWharves(m_shard, source)));
    }
    return conditions;
}

/// Describes a building of the city centre that newcomers can't use yet.
std::string islandHelp(buildingTypes type)
{
    using enum buildingTypes;
    switch (type) {
    case Park: return key_TutorialIslandCC_Help_Park();
    case SenateChamber: return key_TutorialIslandCC_Help_SenateHouse();
    case Hospital: return key_TutorialIslandCC_Help_Hospital();
    case Academy: return key_TutorialIslandCC_Help_Academy();
    case Baths: return key_TutorialIslandCC_Help_Baths();
    case Court: return key_TutorialIslandCC_Help_Court();
    case Pantheon: return key_TutorialIslandCC_Help_Pantheon();
    case Docks: return key_TutorialIslandCC_Help_Docks();
    case Cistern: return key_TutorialIslandCC_Help_Cistern();
    case CircusMaximum: return key_TutorialIslandCC_Help_Circus();
    case Vavurod_column: return key_TutorialIslandCC_Help_CityForum();
    default: return key_UnveiledInAFutureUpdate();
    }
}

/// Describes a barbarian hut. Its effect depends on the place.
std::string barbarianInformation(buildingTypes type, int64_t shardID)
{
    using namespace Loc::BuildingsInfo;
    // Treasure huts come first because their text doesn't depend on the place. After them the
    // place decides, and the plain hut text is what remains.
    if (type == buildingTypes::BarbTreasure1) return key_BarbTreasure1InSacredSpaceInfo();
    if (type == buildingTypes::BarbTreasure2) return key_BarbTreasure2InSacredSpaceInfo();
    if (ShardIdentifier::isSacredSpaceShard(shardID)) return key_BarbHutInSacredSpaceInfo();
    if (ShardIdentifier::isBarbarianStrongholdShard(shardID)) return key_BarbHutInStrongholdInfo();
    return ShardIdentifier::isResourceShard(shardID) ? key_BarbHutInTownInfo() : key_BarbHutInfo();
}

}

bool opensLater(buildingTypes type)
{
    using enum buildingTypes;
    return IsCityCenterBuildingDefunct(type) || type == PaxRomana || type == FireDepot;
}

int levelShown(const Building& building, int64_t gameTick)
{
    const buildingTypes type = building.Type();
    if (isServiceBuilding(type) || type == buildingTypes::ExitArch || type == buildingTypes::Road) return 0;
    return rankShown(building, gameTick);
}

Row statRow(std::string label, std::string now, std::string next)
{
    // The formatted texts are compared, so a difference lost in rounding disappears too: 1.02 and
    // 1.04 with one decimal are both 1.0.
    if (next == now) next.clear();
    return {std::move(label), std::move(now), std::move(next)};
}

bool isPlayersBuilding(const Building& building, const Shard& shard, const Player& player)
{
    // A town's production buildings are judged by the right to build in that town, not by the
    // player recorded on the building.
    if (isBuildingResourceShardProductionBuilding(building.Type())) return canBuildInTown(shard, player);
    return shard.isUser(building.Player(), player.userID);
}

// Fills the page in stages; an early return leaves the later fields at their defaults. gameTick
// matters only for the landmark figures, the rest follows the shard's own tick.
BuildingPage readBuildingPage(const Building& building, const Shard& shard, const Player& player, int gloryHeld,
                              int64_t gameTick)
{
    BuildingPage page;
    // A forum under construction is shown as it was, like its figures.
    page.type = isForum(building.Type()) ? getEffectiveForumType(building, shard.gameTick()) : building.Type();
    page.rank = building.buildingUpgradeRank();
    page.name = nameShown(building, shard);
    page.isOwn = isPlayersBuilding(building, shard, player);
    page.pictureState = pictureStateOf(building, shard, page.isOwn);
    // Has to come before opensLater, so that a type covered by both gets its specific help text.
    // The level stays at its default here.
    if (ShardIdentifier::isFeedInShard(shard.ShardID) && isCityCentreFeedinDisabledBuilding(page.type)) {
        page.isClosed = true;
        page.rank = levelOnIsland(page.type);  // for the panel's picture
        page.information = islandHelp(page.type);
        return page;
    }
    page.level = levelShown(building, shard.gameTick());
    if (opensLater(page.type)) {
        page.isClosed = true;
        page.information = key_UnveiledInAFutureUpdate();
        return page;
    }
    // From here on the order counts: an assignment replaces the text so far, and += extends it.
    // Appended notes therefore have to follow the assignment that they belong to.
    page.information = getBuildingInformation(page.type, page.rank, ShardIdentifier::isResourceShard(shard.ShardID),
                                              building.IsGreaterStoneCircle());
    if (page.type == buildingTypes::CityWatch && page.rank > 0)
        page.information = Loc::BuildingsInfo::key_CityWatchBuiltInfo();
    if (isBuildingResourceShardProductionBuilding(page.type)) page.information = Loc::EmpireMap::key_PageTownProducer();
    if (page.type == buildingTypes::Colony)
        page.information += countTownProducers(shard) == 0 ? "\n\n" + Loc::EmpireMap::key_FieldsAreIdle()
                                                           : " " + Loc::EmpireMap::key_TownKeepsItsOwn();
    if (isBarbBuilding(page.type) || isTreasureHut(page.type))
        page.information = barbarianInformation(page.type, shard.ShardID);
    if (isBarbBuilding(page.type) && hasWarriorsOutside(building, shard))
        page.information += "\n\n" + key_ThereIsABarbLegionOutside();
    const bool isClosedWharf = page.type == buildingTypes::Wharf_Empty && !building.B1_Unlocked();
    if (isClosedWharf) {
        const bool canBeOpened = isWharfUnlocked(shard, building);  // the wharves of a row are opened in turn
        // A closed wharf whose turn hasn't come ends here without figures. One that can be opened
        // goes on and also gets the note about its missing commodity.
        if (!canBeOpened) {
            page.information += "\n\n" + key_UnableToBeUnlockedYet();
            return page;
        }
    }
    if (isCentreClickableBuilding(page.type) && page.rank < 1) return page;  // nothing is built there yet
    if (page.type == buildingTypes::Wharf_Empty) page.information += "\n\n" + key_WharfResourceNotSet() + ".";
    PageReader reader(building, shard, player);
    page.stats = reader.stats();
    // The later of the two ticks counts, so that the clocks don't fall behind the shard. Without
    // landmark figures hasClocks keeps its default.
    for (BuildingStat& stat :
         readLandmarkStats(building, shard, player, gloryHeld, std::max(gameTick, shard.gameTick()))) {
        page.stats.push_back(std::move(stat));
        page.hasClocks = true;
    }
    page.conditions = reader.conditions();
    return page;
}

// Level 1 with 2 needed gives "1/2".
std::string HouseService::levels() const { return std::to_string(level) + "/" + std::to_string(needed); }
std::string HouseService::text() const { return getCommodityNameLocalized(service) + " " + levels(); }

std::vector<HouseService> readHouseServices(const Building& house, const Shard& shard)
{
    std::vector<HouseService> services;
    if (!isHouse(house.Type())) return services;
    const HouseServicesInfo info = getServicesOfHouse(shard, house);
    // One entry for each layer, met or not; conditions() filters them with isMissing. A negative
    // needed level is raised to 0, so nothing is demanded there.
    for (int i = 0; i < kNumServiceLayers; ++i)
        services.push_back({serviceOf(i), info.level[i], std::max(0, info.neededLevel[i])});
    return services;
}

std::vector<StoredCommodity> readForumStore(StoreSection section, const Building& forum, const Shard& shard,
                                            const Player& player)
{
    using enum Commodities;
    // The result keeps this order. A section other than the three below gives an empty list.
    std::vector<Commodities> order;
    if (section == StoreSection::RawMaterials) order = {Wood, Stone, Clay, Iron, Lead, Silver, Marble, Gold};
    if (section == StoreSection::Exotic) order = {Wool, Wheat, Exotic_plants, Linen, Dye, Exotic_Animals, Amber, Silk};
    // Takes the goods from Water to Cushions in the order of the enum, so a commodity inserted
    // between them appears here by itself.
    if (section == StoreSection::Products) order = allBetween(Water, Cushions);

    std::vector<StoredCommodity> store;
    const auto slot = shard.getShardResourcePtr(forum.buildingID);
    if (!slot) return store;
    const bool isOwn = isPlayersBuilding(forum, shard, player);
    for (const Commodities commodity : order) {
        StoredCommodity entry{commodity, slot->getCommodity(commodity)};
        // For another player's forum only the amounts are filled in; cap, isUsed and isKnown keep
        // their defaults.
        if (isOwn) {
            entry.cap = GetCommodityStorageCap(shard, player, commodity);
            entry.isUsed = !areBuildingsUsingCommodity(shard, forum.Player(), commodity).empty();
            // Goods in store count as known even without the research, for example after a
            // purchase.
            entry.isKnown = entry.amount > 0 ||
                            getResearchLevel(player.researches, getProductionResearchFromCommodity(commodity)) > 0;
        }
        store.push_back(entry);
    }
    return store;
}
