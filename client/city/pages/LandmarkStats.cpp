/*
 * Builds the rows that a building's panel shows for glory columns, city watches, docks, stone
 * circles and barbarian huts. readLandmarkStats() picks one helper by building type, and that
 * helper works its rows out from the building and its shard; nothing is kept between calls. An
 * empty list means that there is nothing to show. Upgrade previews come from running the same
 * formula a second time with the rank from nextRank(). Countdowns and ages are measured against
 * the `now` that the caller passes in, in game ticks.
 */
#include "client/city/pages/LandmarkStats.h"

#include "client/city/BuildingSprites.h"
#include "client/world/GameTick.h"
#include "loc/ArmyTexts.h"
#include "loc/BuildingTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/Buildings.h"
#include "loc/texts/Comms.h"
#include "loc/texts/General.h"
#include "loc/texts/Trade.h"
#include "model/actions/ImportExport.h"
#include "model/city/CityValues.h"
#include "model/city/Docks.h"
#include "model/city/Threats.h"
#include "model/city/Towns.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/GloryRules.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"
#include "model/rules/Troops.h"
#include "model/shard/Shard.h"

#include <algorithm>

using namespace Loc::General;

namespace {

using Row = BuildingStat::Row;

constexpr const char* kExportIcon = "IcnExport";

std::string number(int64_t value) { return FormatNumberToStringWithCommas(value); }
std::string clockUntil(int64_t time, int64_t now)
{
    // At least one second is shown, so a time that has just passed never gives a zero or negative
    // clock.
    return FormatTimeFromSeconds(std::max<int64_t>(1, secondsUntil(time, now)), kClock);
}

std::vector<BuildingStat> gloryColumn(const Building& building, const Shard& shard, int gloryHeld)
{
    // The column's own rank is what the glory cap is looked up by, both now and for the next
    // level.
    const int rank = building.buildingUpgradeRank();
    return {{"IcnGlory",
             key_Glory(),
             {statRow(key_GloryHeld(), number(gloryHeld)),
              statRow(key_GloryCapacity(), number(getGloryCapFromCityForumLevel(rank)),
                      number(getGloryCapFromCityForumLevel(nextRank(building, shard, rank))))}}};
}

std::vector<BuildingStat> docks(const Building& dock, const Shard& shard)
{
    const DockTrades trades = getDocksInfo(shard, dock);
    // The rank is looked up in the shard by the dock's target, unlike in townDocks(), which takes
    // the building's own rank.
    const int rank = getDockRank(shard, getDockTarget(dock));
    const int next = nextRank(dock, shard, rank);
    // The card list is empty, so both figures are those of the rank alone, without anything that a
    // player's cards might change.
    const auto cargoes = [](int atRank) {
        constexpr AccountCardList kNoCards;
        return number(getNumImportExportCargosForDock(atRank, kNoCards));
    };
    const auto berths = [](int atRank) { return number(ImportExport::numBerths(atRank)); };
    return {
        {kExportIcon,
         key_ImportExport(),
         {statRow(key_LastImported(), getCommodityNameLocalized(trades.lastImportCommodity)),
          statRow(key_LastExported(), getCommodityNameLocalized(trades.lastExportCommodity))}},
        {kExportIcon,
         Loc::Trade::key_ExportedGoods(),
         {statRow(key_Slots(), number(getNumDockSlotsFromDockRank(rank)), number(getNumDockSlotsFromDockRank(next)))}},
        {kExportIcon,
         Loc::Trade::key_ImportedGoods(),
         {statRow(Key_CargoesAtOnce(), cargoes(rank), cargoes(next)),
          statRow(Loc::Trade::key_ShipsAtOnce(), berths(rank), berths(next))}}};
}

/// A town's docks add cargoes to those that collectors load there.
std::vector<BuildingStat> townDocks(const Building& dock, const Shard& shard, int64_t now)
{
    const Commodities commodity = ShardIdentifier::getCommodityFromShardID(shard.ShardID);
    const int rank = dock.buildingUpgradeRank();
    const auto bonus = [](int atRank) { return withPercentSign(getTownDockBonusPercent(atRank)); };
    // Less than a cargo is shown in units of the goods.
    const auto cargoes = [size = getCargoSizes(commodity)](int amount) {
        // If a cargo were 1,000 units, 999 would be shown as units and 2,500 as 2 cargoes, since
        // the division drops the rest.
        return amount < size ? number(amount)
                             : fill(Loc::Comms::key_AmountOfGoods(), {number(amount / size), key_Cargos()});
    };
    std::vector<Row> rows{statRow(key_Bonus(), bonus(rank), bonus(nextRank(dock, shard, rank)))};
    const ShardVariables variables = shard.variables();
    const int64_t time = variables.VAR5_LastBonusTownCommoditiesTime();
    const int amount = variables.VAR4_LastBonusTownCommoditiesAmount();
    // The row needs both a time and an amount; with a time of 0, the age would be counted from
    // tick 0. Ticks are milliseconds, and the division cuts them to whole seconds: 90,500 ticks
    // give 90.
    if (time > 0 && amount > 0)
        rows.push_back(
            statRow(key_LastBonusCargoes(), cargoes(amount) + " · " + timeAgo((now - time) * 1ms / 1s, kInSentence)));
    return {{GetCommodityImageSpriteString(commodity), getCommodityNameLocalized(commodity), std::move(rows)}};
}

std::vector<BuildingStat> cityWatch(const Building& watch, const Shard& shard, const Player& player, int64_t now)
{
    const CityWatchLevels levels = getCityWatchLevels(shard);
    if (levels.numCohorts < 1) return {};
    using Soldiers = std::pair<eTroopType, int>;  // type and level
    const CityWatchTroops troops = getCityWatchTroops(levels.totalLevels);
    const int rank = watch.buildingUpgradeRank();
    // Only this building's share of the total changes: with a total of 12 and an upgrade from rank
    // 3 to 4, the preview is for 13. If nextRank() returns the same rank, the total stays equal
    // and no preview appears.
    const CityWatchTroops better = getCityWatchTroops(levels.totalLevels + nextRank(watch, shard, rank) - rank);
    const auto cohort = [](int count, Soldiers current, Soldiers next) {
        const auto level = [](const Soldiers& soldiers) { return levelText(soldiers.second); };
        Row row = statRow(number(count) + " × " + GetTroopNameLocalized(current.first), level(current));
        // A new level of the same soldiers is shown alone; the name goes in front only when the
        // type changes as well.
        if (next != current)
            row.next = (next.first == current.first ? "" : GetTroopNameLocalized(next.first) + ", ") + level(next);
        // These describe the present soldiers, even when the row previews another type.
        row.troop = current.first;
        row.troopLevel = current.second;
        return row;
    };
    // The last possible cohort is kept for missile troops. If the maximum were 4, a watch of 3
    // would have 3 melee cohorts, and a watch of 4 would have 3 melee and 1 missile.
    std::vector<Row> rows{cohort(std::min(levels.numCohorts, kMaxWatchCohorts - 1), {troops.melee, troops.meleeLevel},
                                 {better.melee, better.meleeLevel})};
    if (levels.numCohorts == kMaxWatchCohorts)
        rows.push_back(cohort(1, {troops.missile, troops.missileLevel}, {better.missile, better.missileLevel}));
    // Readiness is stored per player, so the row is left out for a player without resources in
    // this shard.
    if (const auto ownSlot = shard.getUserShardResources(player.userID)) {
        const int64_t ready = cityWatchReadyTime(*ownSlot);
        const bool isReady = ready <= now;
        rows.push_back(isReady ? statRow(key_AvailableForBattle(), "✓")
                               : statRow(key_AvailableIn(), clockUntil(ready, now)));
        rows.back().isBad = !isReady;
    }
    return {{"IcnBarracks", key_CityGuard(), std::move(rows)}};
}

std::vector<BuildingStat> barbarians(const Building& hut, const Shard& shard, int64_t now)
{
    const bool sendsWarriors = hut.B4_BarbActivationCount() > 0;
    if (!sendsWarriors || hasWarriorsOutside(hut, shard)) return {};
    // The delay counts whole simulation cycles from the shard's own tick. Adding it to `now`
    // instead would make the countdown stand still between updates of the shard.
    const int64_t spawnTime = shard.gameTick() + hut.B4_BarbActivationDelay() * GameSettings::fullSimCyclePeriod;
    return {{{}, key_HutInformation(), {statRow(key_TimeUntilNextSpawn(), clockUntil(spawnTime, now))}}};
}

std::vector<BuildingStat> stoneCircle(const Building& circle, const Shard& shard, int64_t now)
{
    constexpr int kNumCircles = GameSettings::STRONGHOLD_NUMBER_OF_STONE_CIRCLES;
    const bool isControlled = circle.B1_StoneCircleInactive();  // players call inactive circles controlled
    Row status = statRow(key_StoneCircle(), isControlled ? key_Controlled() : key_Uncontrolled());
    status.isBad = !isControlled;
    status.isGood = isControlled;
    std::vector<Row> rows{status};
    if (!isMainStoneCircle(circle, shard.ShardID)) {
        const int held = GetNumStoneCirclesInactive(shard);
        rows.push_back(statRow(fill(key_CirclesControlled(), {number(held) + "/" + number(kNumCircles)}), ""));
        // Multiplying first keeps the integer division from giving 0: 3 of 8 circles would be 300
        // / 8 = 37 percent.
        rows.push_back(
            statRow(fill(key_ReductionToBarbarianRaidSize(), {withPercentSign(held * 100 / kNumCircles)}), ""));
    } else if (ShardIdentifier::isBarbarianStrongholdShard(shard.ShardID)) {
        const int64_t raid = circle.B5_NextStoneCircleInvasionTime();
        // Pacification takes precedence over a raid time that is still set. Without either, only
        // the status row remains.
        if (isStrongholdPacified(shard)) rows.push_back(statRow(key_BarbarianRaidsHalted(), "✓"));
        else if (raid > 0) rows.push_back(statRow(key_TimeUntilNextRaid(), clockUntil(raid, now)));
    } else if (const int64_t awakening = shard.variables().VAR5_GreaterStoneCircleActivationTime();
               isControlled && awakening > 0) {
        // Reached only for a main circle outside a stronghold that is controlled and has an
        // awakening time.
        rows.push_back(statRow(key_CircleWillReawakenIn(), clockUntil(awakening, now)));
    }
    return {{{}, {}, std::move(rows)}};
}

}

// Needs both a positive activation count and an entity in the shard for the hut's citizen. While
// this holds, barbarians() shows no countdown.
bool hasWarriorsOutside(const Building& hut, const Shard& shard)
{
    return hut.B4_BarbActivationCount() > 0 && shard.findEntity(hut.Citizen());
}

std::vector<BuildingStat> readLandmarkStats(const Building& building, const Shard& shard, const Player& player,
                                            int gloryHeld, int64_t now)
{
    const buildingTypes type = building.Type();
    if (type == buildingTypes::Vavurod_column) return gloryColumn(building, shard, gloryHeld);
    if (type == buildingTypes::CityWatch) return cityWatch(building, shard, player, now);
    // The same building type serves towns and cities, so the shard's kind decides which rows
    // apply.
    if (type == buildingTypes::Docks)
        return ShardIdentifier::isResourceShard(shard.ShardID) ? townDocks(building, shard, now)
                                                               : docks(building, shard);
    if (IsStoneCircle(type)) return stoneCircle(building, shard, now);
    if (isBarbBuilding(type)) return barbarians(building, shard, now);
    return {};
}
