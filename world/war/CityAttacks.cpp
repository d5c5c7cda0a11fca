/*
 * Runs a legion's attack on one resident of another city, from the look at possible targets to the
 * prize and the peace afterwards. preAttackCity() describes the targets, and attackCity() checks
 * the choice, leads the legion in, takes the price and starts the deadlines. An attack in progress
 * is stored in three places that must agree: the legion's target and prize, the entry in the
 * attacker's `cityAttacks`, and the SR5 deadlines in the target's slot, counted in city ticks.
 * Both sides take turns, which are moved on through those slot deadlines. The outcome of a battle
 * reaches endBattleOfCityAttack(), which may hand out the prize, and endCityAttack() clears all
 * three places.
 */
#include "world/war/CityAttacks.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "battle/forts/AttackCity.h"
#include "battle/forts/FortItems.h"
#include "battle/forts/Forts.h"
#include "model/actions/Warehouse.h"
#include "model/city/BuildTeams.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Glory.h"
#include "model/city/Occupants.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Suburb.h"
#include "model/city/Threats.h"
#include "model/city/Vault.h"
#include "model/city/Wharves.h"
#include "model/layer/BlockingCircles.h"
#include "model/rules/Belongings.h"
#include "model/rules/Buildings.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/WorldSettings.h"
#include "world/ScheduledEvents.h"
#include "world/cities/Stores.h"
#include "world/homes/Homes.h"
#include "world/homes/LostCity.h"
#include "world/war/Battles.h"
#include "world/war/Defender.h"
#include "world/war/Forts.h"
#include "world/war/Legions.h"
#include "world/war/Loot.h"

#include <algorithm>
#include <cmath>
#include <utility>

using enum ErrorCodes;

namespace {

constexpr int kPillageDivisor = 2;  // half of a store can be taken, as texts say

// The citizen must have a slot in this city, as the lookup is dereferenced unchecked. Callers
// change the city through the returned object and write nothing back.
ShardResources slotOf(Shard& city, const Citizen& citizen) { return *city.getUserShardResources(citizen.userID); }

// Returns the player's houses of one bracket. housesNear() may ask for brackets below 0 or past
// the last one, and relies on getting an empty list for them.
std::vector<Building> housesOf(const Shard& city, PlayerID player, int bracket)
{
    return allWhere(city.getPlayerBuildings(player), [&](const Building& building) {
        return isHouse(building.Type()) && GetCaptureBuildingHouseRangeID(building.Type()) == bracket;
    });
}

// Rounds down before callers apply the percentage of the prize, and they round again. Of 7 units
// held, 3 can be taken; at 50 percent that is 1.5, so takeGoods() takes 1.
double pillageableAmount(const Shard& city, const Citizen& target, Commodities commodity)
{
    return std::floor(amountHeld(city, target, commodity) / kPillageDivisor);
}

/// Returns which part of the usual prize the target yields now, in percent: less than 100 soon after a raid.
int percentOfPrize(const World& world, const Citizen& target)
{
    return WorldSettings::getCityAttackCooldownPercent(world.settings(), target.raidedUntil, world.now());
}

/// Returns the imperial points that a raid takes. Callers reduce them soon after another raid, or if the attacker lacks
/// room.
double raidedPoints(const Citizen& attacker, const Citizen& target)
{
    const int level = getResearchLevel(attacker.researches, Researches::CityAttack_ImperialPointRaid);
    // The result isn't rounded, so that the reduction in percent is applied to the exact value.
    // With a raid share of 10 percent, 1005 points give 100.5, and at 50 percent
    // takeImperialPoints() rounds 50.25 down to 50.
    return target.imperialPoints() * getCityAttackImperialPoints(level) / 100;
}

// Collects what the target could yield now and which deadlines protect it. The client gets this
// from preAttackCity(); attackCity() builds it anew and checks the request against it, so a choice
// made from an older answer can still be refused.
PreAttackInfo describe(const World& world, const Shard& city, const Citizen& attacker, const Citizen& target)
{
    const int percent = percentOfPrize(world, target);
    PreAttackInfo info{.username = target.userName,
                       .userID = target.userID,
                       .rank = target.rank,
                       .cooldownEndTime = target.raidedUntil,
                       .captureBuildingCooldownEndTime = target.capturedUntil,
                       .targetCooldownEndTime = protectedUntil(target, city.ShardID),
                       .hasImperialPoints = raidedPoints(attacker, target) * percent / 100 >= 1};

    // A prize is offered only if at least one whole unit would be taken. With 7 units held and 30
    // percent, 3 * 30 / 100 = 0.9 is too little. Goods outside the display order keep the initial
    // 0, and hasPrize() refuses them.
    info.hasCommodity.emplace(kNumCommodities);
    for (const Commodities goods : getCombinedDisplayOrder())
        (*info.hasCommodity)[size_t(goods)] = pillageableAmount(city, target, goods) * percent / 100 >= 1;
    const PlayerID player = city.findPlayer(target.userID);
    info.houseBrackets.emplace(kNumHouseBrackets);
    for (int bracket = 0; bracket < kNumHouseBrackets; ++bracket)
        (*info.houseBrackets)[bracket] = !housesOf(city, player, bracket).empty();
    // The exit arch stands at the end of a complete road to the edge of the city.
    const std::vector<IPoint> road = getCityEntryExitRoadTiles(*city.getPlayerForum(player));
    // isOnMap() has to come first, so that tile() is asked only about tiles of the map. One tile
    // without road is enough to lose the arch.
    info.hasArch =
        std::ranges::all_of(road, [&](IPoint tile) { return Shard::isOnMap(tile) && city.tile(tile).isRoad(); });
    return info;
}

/// Returns the residents who aren't the attacker, with their points brought up to date.
std::vector<Citizen*> otherResidents(World& world, const Shard& city, const Citizen& attacker)
{
    std::vector<Citizen*> residents;
    // The attacker is recognised by address, so callers must pass the stored citizen and not a
    // copy. Slots whose user isn't found among the citizens are skipped.
    for (const ShardResources& slot : city.getResidents())
        if (Citizen* citizen = world.citizens.find(slot.SR8_UserID()); citizen && citizen != &attacker) {
            world.growPoints(*citizen);
            residents.push_back(citizen);
        }
    return residents;
}

/// Converts real time into the world's, which may pass faster. An attack takes the same real time in every world.
std::chrono::minutes minutesOf(const World& world, int32_t realMinutes) { return realMinutes * 1min * world.pace(); }
// At a pace of 2, a setting of 60 minutes gives 120 minutes of the world's time, which are 60 real
// minutes again.
std::chrono::minutes durationOfAttack(const World& world)
{
    return minutesOf(world, world.settings().CityAttackMaxDurationInMinutes);
}

/// Returns the city's tick at which a turn that begins now ends.
int64_t endOfTurn(const World& world, const Shard& city) { return city.gameTick() + durationOfTurn(world) / 1ms; }

// Returns whether the target can yield the prize. `target` must come from describe(), which fills
// both lists. Occupation needs nothing here; takePlot() looks at the homes later. What is neither
// a house bracket nor a known commodity is refused, and so an invalid prize in a request is too.
bool hasPrize(const PreAttackInfo& target, int glory, CityAttackPrizeTypes prize)
{
    if (prize == CityAttackPrizeTypes::Occupy) return true;
    if (prize == CityAttackPrizeTypes::Glory) return glory > 0;
    if (prize == CityAttackPrizeTypes::ImperialPoints) return target.hasImperialPoints;
    if (const int bracket = battle::houseBracketOf(prize); bracket >= 0) return valueAt(*target.houseBrackets, bracket);
    const Commodities goods = battle::commodityOf(prize);
    return goods != Commodities::nothing && valueAt(*target.hasCommodity, goods) == 1;
}

// Returns the glory that the attacker would get from the target now. The target's own rank is part
// of the sum, as otherResidents() leaves out only the attacker. The multiplication comes before
// the division: a share of 7 at 50 percent is 350 / 100, which becomes 3. As a side effect, the
// residents' points are brought up to date.
int gloryOf(World& world, const Shard& city, const Citizen& attacker, const Citizen& target)
{
    int64_t ranks = 0;
    for (const Citizen* citizen : otherResidents(world, city, attacker)) ranks += citizen->rank;
    return getGloryShare(world.places.stateOf(city.ShardID).glory, target.rank, ranks) * percentOfPrize(world, target) /
           100;
}

/// Reports what the attacker has taken from the target. `data1` and `data2` are what reports of this type tell: an
/// amount, or the kind of the prize and its amount. `excess` is the part for which the attacker had no room.
void reportToBoth(World& world, Citizen& attacker, Citizen& target, int64_t shardID, ReportTypes attackersReport,
                  ReportTypes targetsReport, int data1, int data2 = 0, int excess = 0)
{
    const auto writeTo = [&](Citizen& reader, const Citizen& other, ReportTypes type) {
        Report report;
        report.reportType = type;
        report.shardID = shardID;
        setOther(report, other);
        report.reportData1 = data1;
        report.reportData2 = data2;
        // Only the attacker learns how much had no room. The target's report leaves this field
        // alone.
        if (&reader == &attacker) report.reportData3 = excess;
        world.reports.write(reader, report, world.now());
    };
    writeTo(attacker, target, attackersReport);
    writeTo(target, attacker, targetsReport);
}

// In the functions below, `percent` is the part of the prize that the target yields: less than 100 soon after an
// earlier attack.

/// Gives glory to the god's house to which the attacker's alliance belongs. If there is none, the attacker's city gets
/// it.
void takeGlory(World& world, City& city, Citizen& attacker, const Legion& legion, Citizen& target,
               Report_Battle& report, DoBattle_ReturnData& reply)
{
    // Calculated anew rather than remembered from the beginning of the attack, as the glory of the
    // place, the ranks and the residents may have changed since. gloryOf() already applies the
    // percentage, which is why this function has no such parameter.
    const int amount = gloryOf(world, city.shard, attacker, target);
    world.places.at(city.shard.ShardID).glory -= amount;
    giveGlory(world, legion, amount, report, reply);
    addGloryDonationEvent_Raided(city.shard, attacker.userID, amount, legion.homeShard);
    reportToBoth(world, attacker, target, city.shard.ShardID, ReportTypes::CityAttack_Glory_Gained,
                 ReportTypes::CityAttack_Glory_Stolen, amount);
}

void takeImperialPoints(World& world, City& city, Citizen& attacker, Citizen& target, int percent,
                        Report_Battle& report, DoBattle_ReturnData& reply)
{
    // Points that the target has gained since the last update have to be counted before the share
    // is taken from them.
    world.growPoints(target);
    const double wanted = std::floor(raidedPoints(attacker, target) * percent / 100);
    // What has no room stays with the target.
    const double taken = std::min(wanted, std::floor(roomForImperialPoints(attacker)));
    // Both balances move by the same amount, so no points appear or vanish. If 120 are wanted and
    // the attacker has room for 50, the target loses 50 and the attacker's report tells of 70 in
    // excess.
    target.spendImperialPoints(taken);
    target.haveBalancesChanged |= taken > 0;
    attacker.imperialPointsBase += taken;
    reply.imperialReward = taken;
    report.imperialPointReward = int(taken);
    reportToBoth(world, attacker, target, city.shard.ShardID, ReportTypes::CityAttack_ImperialPoints_Gained,
                 ReportTypes::CityAttack_ImperialPoints_Stolen, int(taken), /*data2=*/0, int(wanted - taken));
}

/// Brings the goods to the legion's home. What has no room there is lost.
void takeGoods(World& world, City& city, Citizen& attacker, const Legion& legion, Citizen& target, int percent,
               Report_Battle& report, DoBattle_ReturnData& reply)
{
    const Commodities goods = battle::commodityOf(legion.cityTargetPrize);
    ShardResources slot = slotOf(city.shard, target);
    // Unlike imperial points, goods leave the target even if the attacker lacks room. From 1000
    // held, half is 500, and 40 percent of it is 200. If the home takes only 150 of them, the
    // other 50 are lost and reported as excess.
    const double taken = std::floor(pillageableAmount(city.shard, target, goods) * percent / 100);
    slot.addCommodity(goods, -taken);
    double stored = 0;
    // The goods are put into the store that was read, and writeStore() brings the change to the
    // home. If no store can be read, `stored` remains 0 and the whole amount is reported as lost.
    if (auto store = readStore(world, attacker, legion.homeShard)) {
        stored = std::floor(store->put(goods, taken));
        writeStore(world, attacker, *store);
    }
    reply.pillagedCommodity = goods;
    reply.pillagedAmount = taken;
    reply.pillagedAmountGiven = stored;
    report.commodityPillaged = toInt(goods);
    report.numCommoditiesPillaged = int(taken);
    report.numCommoditiesPillagedReceived = int(stored);
    reportToBoth(world, attacker, target, city.shard.ShardID, ReportTypes::CityAttack_PillageCommodities_Gained,
                 ReportTypes::CityAttack_PillageCommodities_Stolen, toInt(goods), int(taken), int(taken - stored));
}

// Unlike the minutes of an attack, these hours aren't multiplied by the pace, so in a faster world
// a cooldown is over sooner in real time.
DateTime endOfCooldown(const World& world) { return world.now() + world.settings().CityAttackCooldownInHours * 1h; }

/// Returns the player's houses of the bracket or, if upgrades have left none there, of the nearest bracket.
std::vector<Building> housesNear(const Shard& city, PlayerID player, int bracket)
{
    std::vector<Building> houses = housesOf(city, player, bracket);
    // At equal distance the lower bracket goes first. For bracket 2 the search continues with 1,
    // 3, 0 and 4. The limit on the distance is enough to reach every bracket from any other, and
    // ends the search if the player has no houses.
    for (int distance = 1; houses.empty() && distance < kNumHouseBrackets; ++distance) {
        houses = housesOf(city, player, bracket - distance);
        if (houses.empty()) houses = housesOf(city, player, bracket + distance);
    }
    return houses;
}

/// Moves a random house of the chosen kind into the vault of the legion's home.
void takeHouse(World& world, City& city, Citizen& attacker, const Legion& legion, Citizen& target,
               Report_Battle& report, DoBattle_ReturnData& reply)
{
    const PlayerID player = city.shard.findPlayer(target.userID);
    const std::vector<Building> houses = housesNear(city.shard, player, battle::houseBracketOf(legion.cityTargetPrize));
    // The houses may have disappeared since the attack began. Then the victory brings no house,
    // the target gets no cooldown, and the caller ends the attack as usual.
    if (houses.empty()) return;
    std::mt19937 random = nextGenerator(world.chance);
    Building house = houses[random() % houses.size()];
    const buildingTypes type = house.Type();
    collectStoredPoints(target, house);  // only the house is the prize
    target.haveBalancesChanged = true;
    // The vault belongs to the home from which the legion came. If the attacker has no city there,
    // no item is created, but the target loses the house all the same.
    if (const int cityID = cityIDAt(attacker, legion.homeShard); cityID >= 0) {
        TransientUserData& item =
            putIntoVault(attacker, ItemCategory::TYPE_CAPTURED_BUILDING, toInt(type), /*data=*/0, getHouseLevel(type));
        item.cityID = cityID;
        item.secondsLeft = house.secondsLeft(city.shard.gameTick());  // an upgrade isn't finished by the capture
    }
    // The build team is released while the house still exists, so that it isn't left assigned to a
    // building that is gone. The time left for an upgrade has been read above for the same reason.
    removeBuildingFromBuildTeam(slotOf(city.shard, target), house.buildingID);
    removeBuilding(city.shard, house, Remains::Ruin, player);
    reply.buildingCapturedType = type;
    reply.transientItems = attacker.transientItems;
    report.buildingCapturedType = toInt(type);
    // Houses have a cooldown of their own. Until it ends attackCity() refuses to let another house
    // be chosen, while other prizes remain possible and aren't reduced by it.
    target.capturedUntil = endOfCooldown(world);
    reportToBoth(world, attacker, target, city.shard.ShardID, ReportTypes::CityAttack_Captured_BuildingGained,
                 ReportTypes::CityAttack_Captured_BuildingLost, toInt(type));
}

/// Gives the target's plot to the attacker, who leaves the legion's home for it.
void takePlot(World& world, City& city, Citizen& attacker, Legion& legion, Citizen& target, Report_Battle& report,
              DoBattle_ReturnData& reply)
{
    // The place, the forum's slot and both city IDs are read first, as the calls below remove the
    // target's city and move the attacker. If one of them can't be determined, nothing changes
    // hands.
    const int64_t shardID = city.shard.ShardID;
    const auto forum = city.shard.getUserForum(target.userID);
    const int attackersCityID = cityIDAt(attacker, legion.homeShard);
    const int targetsCityID = cityIDAt(target, shardID);
    if (attackersCityID < 0 || targetsCityID < 0 || !forum) return;
    const int forumSlot = getForumSlotFromXY(centreOf(*forum));
    // Has to come before loseCity(): it needs the target's slot to clear the deadlines and to find
    // the target, and it leads the legion out of the city before the plot changes its owner.
    endCityAttack(world, attacker, legion);
    legion.OccupyRazeAttackCooldownEndTime = endOfCooldown(world);
    loseCity(world, target, targetsCityID, CityLostReasons::Captured);
    settleOn(world, attacker, shardID, forumSlot, attackersCityID);
    // The list of homes also tells endBattleOfCityAttack() that the attacker lives here now and
    // must not be sent away from the map.
    reply.userShardEntries = listHomes(world, attacker);
    reply.cityData = attacker.cityData;
    reply.transientItems = attacker.transientItems;
    report.cityCaptured = true;
    reportToBoth(world, attacker, target, shardID, ReportTypes::CityAttack_Captured_EnemyCity,
                 ReportTypes::CityAttack_Captured_CityLost, /*data1=*/0);
}

// Hands out the prize chosen in attackCity(). The legion's target and prize must still be set, so
// this runs before the attack is ended; only takePlot() ends it itself.
void takePrize(World& world, City& city, Citizen& attacker, Legion& legion, Citizen& target, Report_Battle& report,
               DoBattle_ReturnData& reply)
{
    const CityAttackPrizeTypes prize = legion.cityTargetPrize;
    if (prize == CityAttackPrizeTypes::Occupy) return takePlot(world, city, attacker, legion, target, report, reply);
    if (battle::houseBracketOf(prize) >= 0) return takeHouse(world, city, attacker, legion, target, report, reply);
    const int percent = percentOfPrize(world, target);
    if (prize == CityAttackPrizeTypes::Glory) takeGlory(world, city, attacker, legion, target, report, reply);
    else if (prize == CityAttackPrizeTypes::ImperialPoints)
        takeImperialPoints(world, city, attacker, target, percent, report, reply);
    else takeGoods(world, city, attacker, legion, target, percent, report, reply);
    // Set last, because percentOfPrize() reads it: set earlier, this raid would reduce its own
    // prize. Occupation and the capture of a house have returned above and don't start this
    // cooldown.
    target.raidedUntil = endOfCooldown(world);
}

/// Heals the legate of the target's forum. A forum without a legate couldn't be attacked again.
void healLegate(World& world, Citizen& target, const Shard& city)
{
    // Only the legate is healed; the other items of the fort keep their damage. Without a fort for
    // this forum there is nothing to heal.
    CityDefenseSetups_Forts* fort = battle::findFort(target, city.ShardID, city.findUserForum(target.userID));
    if (!fort) return;
    // The damage is changed in the item list, so the list has to be generated first and packed
    // again afterwards. Without packDamage() the healing would stay in the list alone.
    battle::generateItemList(*fort);
    for (CityDefenseItem& item : *fort->itemList)
        if (item.type == battle::kLegateItem) std::ranges::fill(item.damage, 0);
    battle::packDamage(*fort);
    showForts(world, target, city.ShardID);
}

}

// Returns the later end of two protections: the one that the citizen has everywhere, and the one
// of the suburb in this city. The city's ID is the index of the suburb's entry; a citizen who
// doesn't live here has a negative one, and only the general protection counts.
DateTime protectedUntil(const Citizen& citizen, int64_t cityShardID)
{
    const int cityID = cityIDAt(citizen, cityShardID);
    return cityID < 0 ? citizen.safeUntil : std::max(citizen.safeUntil, citizen.suburbsSafeUntil[cityID]);
}

// Returns the length of one turn. It is the same for the attacker and for the city's side.
std::chrono::minutes durationOfTurn(const World& world)
{
    return minutesOf(world, world.settings().CityAttackMaxNoAttackDurationInMinutes);
}

// Only tells the player about the city's residents; it reserves nothing and costs nothing.
// canAttackCity() gets the legion unchecked and has to refuse a null one, as the legion is
// dereferenced after it.
ErrorCodes preAttackCity(World& world, Citizen& citizen, const PreAttackCityParams& request,
                         PreAttackCity_ReturnData& reply)
{
    const Legion* legion = findLegion(citizen, request.legionID);
    if (const ErrorCodes refusal =
            battle::canAttackCity(citizen, world.placesAndLegions(), legion, request.thisShardID, world.now());
        refusal != kAccepted)
        return refusal;
    City* city = world.visit(request.thisShardID);
    if (!city) return ERROR_CODE_PRE_ATTACK_CITY__CANT_ATTACK_CITY;
    reply.thisShardID = request.thisShardID;
    reply.legion = *legion;
    // Both lists are filled in the same loop, so an index means the same resident in both.
    reply.targets.emplace();
    reply.recentBattles.emplace();
    for (const Citizen* resident : otherResidents(world, city->shard, citizen)) {
        PreAttackInfo& target = reply.targets->emplace_back(describe(world, city->shard, citizen, *resident));
        // A tick of 0 means that nobody attacks the resident. Otherwise the tick is converted into
        // the world's time, and the player sees the later of the protection's end and the end of
        // that attack.
        if (const int64_t end = slotOf(city->shard, *resident).SR5_Under_Attack_Timeout(); end > 0)  // by somebody else
            target.targetCooldownEndTime = std::max(target.targetCooldownEndTime, world.cities.present.timeOfTick(end));
        reply.recentBattles->push_back(countRecentBattles(citizen, resident->userID, world.now()));
    }
    return kAccepted;
}

// Begins an attack. All conditions are checked before anything is changed, and leadIn() is the
// last step that can refuse, so a refused request costs no coins and leaves no deadlines behind.
ErrorCodes attackCity(World& world, Citizen& citizen, const AttackCityParams& request, AttackCity_ReturnData& reply)
{
    using battle::AttackCity;
    if (const ErrorCodes refusal = AttackCity::check(citizen, world.placesAndLegions(), world.moment(), request);
        refusal != kAccepted)
        return refusal;
    Legion* legion = findLegion(citizen, request.legionID);
    City* city = world.visit(request.thisShardID);
    Citizen* target = city ? world.citizens.find(request.targetUserID) : nullptr;
    // Without a city `target` is null too, so this one check covers both and `city` can be used
    // from here on.
    if (!target || !city->shard.isHomeOf(target->userID)) return ERROR_CODE_PRE_ATTACK_CITY__INVALID_TARGET_USER;
    // A resident's slot has room for the deadlines of one attack only, so a second attacker has to
    // wait until the first attack is over.
    if (slotOf(city->shard, *target).isUnderAttack()) return ERROR_CODE_PRE_ATTACK_CITY__CITYPLAYER_UNDER_ATTACK;
    const PreAttackInfo info = describe(world, city->shard, citizen, *target);
    if (!hasPrize(info, gloryOf(world, city->shard, citizen, *target), request.prize))
        return ERROR_CODE_PRE_ATTACK_CITY__INVALID_PRIZE;
    const bool isHouse = battle::houseBracketOf(request.prize) >= 0;
    // The target's protection forbids every prize, the cooldown after a capture only houses. The
    // cooldown after a raid isn't checked here: it lowers the prize, and hasPrize() refuses when
    // less than one unit would remain.
    if (info.targetCooldownEndTime > world.now() || (isHouse && info.captureBuildingCooldownEndTime > world.now()))
        return ERROR_CODE_PRE_ATTACK_CITY__TARGET_ON_COOLDOWN;
    const int price = CalculatePvPCost(citizen.rank, target->rank, request.prize);
    if (citizen.coinBase < price) return ERROR_CODE_PRE_ATTACK_CITY__CANT_AFFORD_ATTACK;

    Shard& shard = city->shard;
    const PlayerID player = shard.findPlayer(target->userID);
    // The legion enters where the target's own road meets the edge of the city, not at a gate
    // common to all residents.
    const IPoint gate = getCityEntryExitLocation(*shard.getPlayerForum(player), /*archLocation=*/false);
    if (!leadIn(citizen, *legion, shard, gate, PlayerID::Visitor)) return ERROR_CODE_PRE_ATTACK_CITY__CANT_ATTACK_CITY;
    // The marker can be found only after leadIn() has put the legion on the map.
    findMarker(shard, *legion)->set_E1_FriendToCity(false);
    citizen.coinBase -= price;
    legion->cityPlayerTarget = toInt(player);
    legion->cityTargetPrize = request.prize;

    ShardResources slot = slotOf(shard, *target);
    // The same deadline is kept twice: here in ticks of the city, read by isCityAttackOver(), and
    // below as the world's time, read by endOverdueCityAttacks(). Whoever changes the duration has
    // to change both.
    slot.set_SR5_Under_Attack_Timeout(shard.gameTick() + durationOfAttack(world) / 1ms);
    // The attacker has the first turn, so the attackable time runs and the cooldown is 0.
    // leaveFirstTurnToCity() can turn this round.
    slot.set_SR5_Under_Attack_Attackable_Timeout(endOfTurn(world, shard));
    slot.set_SR5_Under_Attack_Cooldown(0);
    // The price is remembered for refundPrice(), in case the attack is called off.
    citizen.cityAttacks.push_back(
        {.legionID = legion->legionID, .ends = world.now() + durationOfAttack(world), .price = price});
    reply.thisShardID = request.thisShardID;
    reply.legion = *legion;
    AttackCity::updateStatistics(citizen, request, reply);
    return kAccepted;
}

// ---- During the attack

bool isOtherSidesTurn(const Shard& city, const Legion& legion, const Legion* target)
{
    // Either `legion` attacks the city, or it defends the city against `target`.
    if (const auto slot = slotUnderAttack(city, legion)) return !slot->isAttackersTurn(city.gameTick());
    // A battle that belongs to no attack on a city has no slot on either side. Then the result is
    // false, and nobody has to wait.
    const auto slot = target ? slotUnderAttack(city, *target) : std::nullopt;
    return slot && slot->isAttackersTurn(city.gameTick());
}

// Only tells whether the time is up and ends nothing. A legion without a slot under attack has no
// such deadline, so the answer is false for it.
bool isCityAttackOver(const Shard& city, const Legion& attacker)
{
    const auto slot = slotUnderAttack(city, attacker);
    return slot && slot->SR5_Under_Attack_Timeout() <= city.gameTick();
}

// Gives the attacker a full turn from now, but only while the attacker's turn still runs. A turn
// that has already passed to the city isn't reopened.
void extendTurnOfCityAttack(World& world, const Legion& attacker)
{
    City* city = isAttackingCity(attacker) ? world.city(attacker.currentShard) : nullptr;
    auto slot = city ? slotUnderAttack(city->shard, attacker) : std::nullopt;
    if (slot && slot->isAttackersTurn(city->shard.gameTick()))
        slot->set_SR5_Under_Attack_Attackable_Timeout(endOfTurn(world, city->shard));
}

// Ends the attacker's turn at once and lets the city's side act for one turn. The returned end of
// that turn is in the world's time, while the slot holds it in ticks. It is returned even if no
// slot was found.
DateTime leaveFirstTurnToCity(World& world, const Legion& attacker)
{
    City* city = world.city(attacker.currentShard);
    if (auto slot = city ? slotUnderAttack(city->shard, attacker) : std::nullopt) {
        slot->set_SR5_Under_Attack_Attackable_Timeout(0);
        slot->set_SR5_Under_Attack_Cooldown(endOfTurn(world, city->shard));
    }
    return world.now() + durationOfTurn(world);
}

// The counterpart of leaveFirstTurnToCity(): sets both fields as attackCity() does at the
// beginning.
void beginTurnOfCityAttack(World& world, const Legion& attacker)
{
    City* city = world.city(attacker.currentShard);
    if (auto slot = city ? slotUnderAttack(city->shard, attacker) : std::nullopt) {
        slot->set_SR5_Under_Attack_Attackable_Timeout(endOfTurn(world, city->shard));
        slot->set_SR5_Under_Attack_Cooldown(0);
    }
}

// endCityAttack() grants peace only if this was noted, and it removes the entry. So this must be
// called before it.
static void noteBattle(Citizen& attacker, const Legion& legion)
{
    if (auto* attack = findIn(attacker.cityAttacks, legion.legionID, &CityAttackUnderWay::legionID))
        attack->hasFought = true;
}

// The letter names the victor as the other player. The beaten attacker appears only by name, in
// the text field.
void reportRescue(World& world, Citizen& resident, int64_t cityShardID, const Citizen& victor, const Citizen& attacker)
{
    Report report;
    report.reportType = typeOf(MoreReportTypes::CityAttack_BeatenByFriend);
    report.shardID = cityShardID;
    setOther(report, victor);
    report.dataString = attacker.userName;
    world.reports.write(resident, report, world.now());
}

// Applies the result of a battle to the attack on the city. The roles depend on who began the
// battle: usually `attacker` owns the legion that attacks the city, but if the city's side strikes
// at the intruder, `target` owns that legion.
void endBattleOfCityAttack(World& world, Citizen& attacker, Legion& legion, Citizen& target, int32_t buildingID,
                           Report_Battle& report, DoBattle_ReturnData& reply)
{
    City* city = world.city(report.shardID);
    if (!city) return;
    if (!isAttackingCity(legion)) {  // a resident has attacked the intruder, and ends the attack by winning
        // The reply holds only a description of the legion, so the stored one is looked up by its
        // ID.
        Legion* intruder = reply.targetLegion ? findLegion(target, reply.targetLegion->legionID) : nullptr;
        if (!intruder || !isAttackingCity(*intruder)) return;
        noteBattle(target, *intruder);
        // The intruder has held out, so the attack goes on.
        if (!reply.attackerWins) return;
        Citizen* resident = world.citizens.findResident(city->shard, attackedResident(*intruder));
        if (resident && resident != &attacker && isPerson(attacker))  // simulated friends write letters about it
            reportRescue(world, *resident, city->shard.ShardID, attacker, target);
        endCityAttack(world, target, *intruder);
        return;
    }
    noteBattle(attacker, legion);
    // `buildingID` may name no building of the city any more. Then the battle doesn't count as one
    // for the target's forum.
    const auto building = city->shard.findBuilding(buildingID);
    const bool isTargetsForum = building && building->Player() == attackedResident(legion) && isForum(building->Type());
    // A victory at any building but the target's forum leaves the attack under way, so that the
    // legion can fight on. A defeat ends it, wherever it was suffered.
    if (reply.attackerWins && !isTargetsForum) return;
    // The prize comes first, as endCityAttack() clears the legion's target and prize. After
    // takePlot() the attack has already ended; the second call then finds neither an entry nor an
    // attacking legion and returns early.
    if (reply.attackerWins) takePrize(world, *city, attacker, legion, target, report, reply);
    endCityAttack(world, attacker, legion);
    reply.kickFromShard = !reply.userShardEntries;  // takePlot() has set them if the attacker lives here now
}

void endCityAttack(World& world, Citizen& attacker, Legion& legion)
{
    // Has to be read before the entry is erased below, as the entry knows whether there was a
    // battle.
    const auto* underWay = findIn(attacker.cityAttacks, legion.legionID, &CityAttackUnderWay::legionID);
    // Without a battle there is no peace: friends could protect a suburb for ever by attacks that they give up.
    const auto peace = underWay && underWay->hasFought ? kPeaceAfterAttack : 0h;
    eraseFrom(attacker.cityAttacks, legion.legionID, &CityAttackUnderWay::legionID);
    if (!isAttackingCity(legion)) return;
    City* city = world.city(legion.currentShard);
    // The slot is found through the legion's place and target, so it is cleared before the legion
    // is led out and forgets its target. Without a slot the legion still has to leave.
    if (auto slot = city ? slotUnderAttack(city->shard, legion) : std::nullopt) {  // the target may have left the city
        slot->set_SR5_Under_Attack_Timeout(0);
        slot->set_SR5_Under_Attack_Attackable_Timeout(0);
        slot->set_SR5_Under_Attack_Cooldown(city->shard.gameTick() + peace / 1ms);
        if (Citizen* target = world.citizens.find(slot->SR8_UserID())) {
            // The maximum keeps a longer protection that the target already has. After an attack
            // without a battle the peace is 0 hours, and the protection isn't extended beyond now.
            target->safeUntil = std::max(target->safeUntil, world.now() + peace);
            healLegate(world, *target, city->shard);
        }
    }
    leadOut(world, legion);
    legion.cityPlayerTarget = 0;
    legion.cityTargetPrize = CityAttackPrizeTypes::Invalid;
    legion.hostile = true;
}

/// Gives the player back the price of the legion's attack, and returns the amount: 0 if it was given back before.
static int refundPrice(Citizen& attacker, const Legion& legion)
{
    auto* attack = findIn(attacker.cityAttacks, legion.legionID, &CityAttackUnderWay::legionID);
    const int price = attack ? std::exchange(attack->price, 0) : 0;
    attacker.coinBase += price;
    attacker.haveBalancesChanged |= price > 0;
    return price;
}

/// Ends an attack without a battle, and reports the reason. `returnedPrice` is 0 if the attacker has had the full time.
static void endAndReport(World& world, Citizen& attacker, Legion& legion, MoreReportTypes reason, int returnedPrice)
{
    // The place and the target are taken from the legion before endCityAttack() makes it forget
    // them.
    Report report;
    report.reportType = typeOf(reason);
    report.shardID = legion.currentShard;
    report.reportData1 = returnedPrice;
    const City* city = world.cities.read(legion.currentShard);
    if (const Citizen* target = city ? world.citizens.findResident(city->shard, attackedResident(legion)) : nullptr)
        setOther(report, *target);
    endCityAttack(world, attacker, legion);
    world.reports.write(attacker, report, world.now());
}

// Ends the attack early for the given reason and returns the price if that hasn't been done yet.
// The refund has to precede the end, which erases the entry with the price.
void callOffCityAttack(World& world, Citizen& attacker, Legion& legion, MoreReportTypes reason)
{
    if (!isAttackingCity(legion)) return;
    const int64_t cityShardID = legion.currentShard;
    endAndReport(world, attacker, legion, reason, refundPrice(attacker, legion));
    // Comes last, as the legion has to be gone from the map before battles against it count as
    // having lost their target. The city's ID was saved above because the legion leaves.
    endBattlesWithoutTarget(world, cityShardID);
}

DateTime nextCityAttackEnd(const Citizen& citizen)
{
    return earliestTime(citizen.cityAttacks, &CityAttackUnderWay::ends);
}

/// Returns whether the legion is in a battle that has to end first, its own or one against it. Unlike in isInBattle(),
/// the guide's lessons don't count, as they have no time limit.
static bool isFighting(const Citizen& citizen, const Legion& legion, DateTime now)
{
    // The lock may be dereferenced only after hasTimedBattle() has confirmed that there is a
    // battle.
    const bool hasBegunBattle = hasTimedBattle(citizen) && citizen.battleLock->legionID == legion.legionID;
    return hasBegunBattle || isLockedInBattle(legion, now);
}

// Ends the citizen's attacks whose time is up. A legion that is still fighting gets a little more
// time, and the next call after that looks at it again, so that a battle's result isn't cut off.
void endOverdueCityAttacks(World& world, Citizen& citizen)
{
    // A copy of the list, as ended attacks are removed from it.
    for (const CityAttackUnderWay& attack : std::vector(citizen.cityAttacks)) {
        if (attack.ends > world.now()) continue;
        Legion* legion = findLegion(citizen, attack.legionID);
        if (legion && isFighting(citizen, *legion, world.now())) {
            // `attack` is only a copy, so the entry is looked up in the citizen's own list; a
            // change to the copy would be lost.
            if (auto* underWay = findIn(citizen.cityAttacks, attack.legionID, &CityAttackUnderWay::legionID))
                underWay->ends = world.now() + kTimeToFinish;
        } else if (legion && isAttackingCity(*legion)) {
            endAndReport(world, citizen, *legion, MoreReportTypes::CityAttack_TimeIsUp, /*returnedPrice=*/0);
        } else {  // the legion no longer exists, or attacks nobody
            // endCityAttack() isn't needed here, as there is no place to leave and no target to
            // release. Only the entry is removed, so that it doesn't come due again.
            eraseFrom(citizen.cityAttacks, attack.legionID, &CityAttackUnderWay::legionID);
        }
    }
}

void postponeCityAttacks(World& world, const Absence& absence)
{
    for (Citizen* attacker :
         world.citizens.findAll([](const Citizen& citizen) { return !citizen.cityAttacks.empty(); }))
        for (CityAttackUnderWay& attack : attacker->cityAttacks)
            attack.ends = absence.postpone(attack.ends);  // the attacked city postpones its own deadlines
}

// Lets players keep the protection that they couldn't use up during the absence. Only persons are
// considered, and only if one of their deadlines lay after its beginning; if all had passed by
// then, nothing is left to extend.
void extendPlayersProtection(World& world, const Absence& absence)
{
    const auto isProtected = [&](const Citizen& citizen) {
        return isPerson(citizen) && std::max({citizen.safeUntil, citizen.raidedUntil, citizen.capturedUntil,
                                              std::ranges::max(citizen.suburbsSafeUntil)}) > absence.from;
    };
    for (Citizen* citizen : world.citizens.findAll(isProtected)) {
        for (DateTime* end : {&citizen->safeUntil, &citizen->raidedUntil, &citizen->capturedUntil})
            *end = absence.postpone(*end);
        for (DateTime& end : citizen->suburbsSafeUntil) end = absence.postpone(end);
    }
}
