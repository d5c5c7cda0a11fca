/*
 * Turns the state of a place on the empire map into the texts and values of its page, and lists
 * the wares of a capital's market. readPlace() finds the place, and one writer per kind fills in
 * the PlacePage; villages and claimable places also go through writeControl(), which tells who
 * holds them and who attacks. The writers share the page, so order matters: name, lockedBy and
 * cargoes must be set before writeGoods() and writeControl() read them. Several later steps
 * replace an earlier text on purpose. Most of the rules are seen from the selected city, not from
 * the player as a whole.
 */
#include "screens/empire/PlacePage.h"

#include "base/Texts.h"
#include "client/Client.h"
#include "client/Deeds.h"
#include "client/Things.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/empire/PlacesInDanger.h"
#include "client/player/ClientUserData.h"
#include "client/politics/PlayerAlliance.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/BuildingTexts.h"
#include "loc/ConquestTexts.h"
#include "loc/GodTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Refusals.h"
#include "loc/ResearchTexts.h"
#include "loc/Times.h"
#include "loc/texts/Battles.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Refusals.h"
#include "model/actions/TownClaims.h"
#include "model/city/Wharves.h"
#include "model/empire/MapDefinition.h"
#include "model/empire/Reach.h"
#include "model/empire/SacredSpaces.h"
#include "model/rules/Invasions.h"
#include "model/rules/Legions.h"
#include "model/rules/MapDistance.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"
#include "model/shard/Shard.h"
#include "screens/empire/ArmyList.h"
#include "screens/empire/EmpireContents.h"
#include "ui/Colours.h"
#include "ui/IconNames.h"
#include "ui/IconTags.h"
#include "ui/UserSealAndSurround.h"

#include <algorithm>
#include <cmath>
#include <ranges>

using namespace ShardIdentifier;
using namespace Loc::General;
using namespace Loc::EmpireMap;

namespace {

/// Returns an amount of imperial points with their icon.
std::string points(int32_t amount) { return ui::exactAmountWithIcon(Commodities::fakeImperialPoints, amount); }

/// Values of PlacePage::kind, in the order of PlaceLook::Kind.
constexpr const char* kKinds[] = {"capital", "city", "stronghold", "town", "sacred", "village"};

/// Names the two nearest cities with other players, so that the player needn't open one city after the other.
std::string describeNearestPlayers(const Client& client, const VillageMapData& city)
{
    // The distance is kept with the place, so that sorting needn't measure it again.
    std::vector<std::pair<int, const VillageMapData*>> inhabited;
    const auto isOther = [&](const ShardOccupancyData& resident) { return resident.userID != client.user.userID; };
    for (const VillageMapData& place : client.empire.places())
        if (isPlayerShard(place.shardID) && std::ranges::any_of(place.status().residents, isOther))
            inhabited.emplace_back(getMapDistance(place.shardID, city.shardID), &place);
    // The ID breaks ties, so the text doesn't depend on the order of the map. With distances 3, 3
    // and 5 for the IDs 40, 12 and 7, the cities 12 and 40 are named.
    std::ranges::sort(inhabited, {}, [](const auto& entry) { return std::pair(entry.first, entry.second->shardID); });
    std::string names;
    for (const auto& [distance, place] : inhabited | std::views::take(2)) addPart(names, ", ", place->cityName);
    return names.empty() ? key_NorInCitiesAround() : fill(key_NearestPlayersLiveIn(), {names});
}

void writeHouse(PlacePage& page, SenateGods god)
{
    // The number is set even without a god, whereas the house name then stays empty.
    page.god = toInt(god);
    if (god != SenateGods::none) page.house = getHouseNameVerbose(god);
}

/// Returns whether the selected city has a legion that isn't at the place yet, nor on its way there.
bool canSendLegionTo(const Client& client, int64_t shardID)
{
    const Legion* legion = legionOfSelectedCity(client);
    return legion && !isSamePlace(placeOf(*legion), shardID);
}

void writeCity(PlacePage& page, const Client& client, const VillageMapData& city)
{
    page.title = city.cityName;
    page.level = levelText(city.cityLevelBand());
    page.levelHint = key_CityLevelHelp();
    const bool isEmpty = city.activePlayerCount() < 1;
    page.name = isEmpty ? key_CityContainsNoActivePlayers()
                        : withColon(key_CityContainsActivePlayers(), city.activePlayerCount());
    // The search through the map is needed only here, where the player finds nobody to meet.
    if (isEmpty) page.neighbours = describeNearestPlayers(client, city);
    page.isRome = isRome(city.shardID);
    page.emptyText = key_Empty();
    for (const auto& occupant : city.occupancyData()) {
        // A free plot gets an entry too, with its defaults, so the index in `residents` remains
        // the UI slot.
        PlotResident& plot = page.residents.emplace_back();
        if (!occupant) continue;
        // The entry has been added already: for the third plot the size is 3 and the index 2.
        if (occupant->userID == client.user.userID) page.ownPlot = int(page.residents.size()) - 1;
        plot.rank = std::max<int32_t>(1, occupant->rank);  // 0 would show a free plot
        plot.name = escaped(client.user.names.getUserName(occupant->userID));
        plot.seal = ui::sealOf(client, occupant->userID);
    }
    // The player's own city is no target, and neither is one without active players.
    const bool canBeAttacked = page.ownPlot < 0 && !isEmpty;
    page.canSendLegion = canBeAttacked && canSendLegionTo(client, city.shardID);
}

void writeStronghold(PlacePage& page, const VillageMapData& place, DateTime now)
{
    page.title = key_BarbarianStronghold();
    const Invasion barbarians = GetInvasionNumArmiesAndStrengthFromShardID(place.shardID);
    page.level = levelText(barbarians.armyStrength);
    const strongholdState state = stateOfStronghold(place.status());
    page.isPacified = state == strongholdState::pacified;
    page.strongholdState = GetStrongholdStateNOSTATUSString(state, /*coloured=*/false);
    page.nextRaid = place.status().strongholdNextInvasion;
    // An empire that controls the stronghold matters more than the countdown. If neither applies,
    // the hint stays empty, though nextRaid is set in any case.
    if (page.isPacified) page.hint = key_StrongholdUnderEmpireControl();
    else if (page.nextRaid > now) page.hint = key_TimeUntilNextRaid();
}

void addYield(PlacePage& page, const std::string& sprite, const std::string& name, const std::string& value)
{
    page.yields.push_back({{}, sprite, name, value});
}

/// Tells how many of these goods the selected city has, and how many more it can store.
void writeStock(PlacePage& page, const Client& client, Commodities commodity)
{
    const std::optional<Store> store = client.deeds.storeIn(client.game.PlayingShardID);
    // freeStorage then keeps its initial value. warnOfLosses() takes a negative one for "unknown"
    // and doesn't warn about room.
    if (!store) return;
    page.freeStorage = int(store->roomFor(commodity));
    // Goods that collectors of this city are still to bring will take up room as well, so
    // warnOfLosses() adds them to a new load.
    for (const Explorer& party : client.user.explorers.ShardExplorersForShardID(client.game.PlayingShardID))
        if (party.CommodityType == commodity) page.underWay += party.AmountRemaining;
    page.whyNotStored = whyNotStored(*store, commodity);
    const double capacity = store->capOf(commodity);
    // A city that can't store these goods gets a text of its own, instead of an amount out of 0.
    addYield(page, "IcnForum", key_InForum(),
             capacity < 1 ? key_NoStorage() : shortOutOf(store->amountOf(commodity), capacity));
}

/// Lists the goods that collectors can fetch, and those that the selected city has already.
void writeGoods(PlacePage& page, Client& client, Commodities commodity, const std::string& hintIfEmpty)
{
    // Without goods there is nothing to fetch or store, so the page gets the hint and no yields.
    if (!isGoods(commodity)) {
        page.hint = hintIfEmpty;
        return;
    }
    page.goods = ui::GetComIcon(commodity);
    const int cargoes = std::max(0, page.cargoes);  // negative = the town makes no goods
    addYield(page, "IcnCargo", key_Cargos(), std::to_string(cargoes));
    addYield(page, page.goods, getCommodityNameLocalized(commodity),
             ShortenValString(double(cargoes) * getCargoSizes(commodity)));
    writeStock(page, client, commodity);
    // The lock comes first, since waiting for new goods wouldn't help the player there. The test
    // uses the page's own cargoes, so 0 and the negative value both lead to the other hint.
    if (page.lockedBy > 0) page.hint = key_DominateStrongholdBeforeTaxCollectorsSendable();
    else if (page.cargoes < 1) page.hint = hintIfEmpty;
}

std::string timeBetweenDecays() { return FormatTimeFromSeconds(kTimeBetweenDecays / 1s, {.ignoreAnyZero = true}); }

/// Tells how many points besiegers take from a place; empty when there are none.
std::string describeDecay(const EmpireVillages& empire, const CommonMapShardData& place)
{
    const int decay = empire.GetIPDecayValue(place);
    if (decay < 1) return {};
    // The text has no spaces before its values, and a line break that isn't wanted here.
    std::string line =
        fill(key_AttackingLegionsAreRemovingXEveryXH(), {" " + points(decay), " " + timeBetweenDecays()});
    std::ranges::replace(line, '\n', ' ');
    return line;
}

/// Describes barbarians at a place, and when they strike or leave. Returns false when there are none.
bool writeBarbarians(PlacePage& page, const ClientUserData& user, int64_t shardID, DateTime now)
{
    const Places& places = user.things.places;
    int armies = 0;
    // Only armies that stand there now count. Those on their way are left to writeStrike().
    for (const ClientInvasionData& army : places.invasions)
        if (Places::standsAt(army, shardID, now)) armies += army.NumberArmies;
    // The page is still untouched here, so writeControl() can go on to describe attackers.
    if (armies < 1) return false;
    page.attack = withColon(key_Barbarian(), armies);
    // This is empty until the barbarians have struck, which the next steps use to tell the two
    // situations apart.
    page.attackNote = describeBarbariansDeparture(places, shardID, now);
    // A place of any of the player's cities counts, not just one of the selected city.
    const bool isPlayers = page.isOwn || user.cities.isUserShard(places.ownerOf(shardID));
    if (isPlayers && !page.attackNote.empty()) return true;  // the place has held, so nothing threatens it now
    if (page.attackNote.empty()) page.attackNote = describeStrike(user, shardID, now);
    // If the place isn't the player's, the second part tells that the barbarians keep it;
    // otherwise it tells what the player stands to lose.
    addPart(page.attackNote, " ", isPlayers ? describeThreat(user, shardID, now) : key_BarbariansKeepThePlace());
    return true;
}

/// Tells whether barbarians are on their way to the player's own place, and what it will lose.
void writeStrike(PlacePage& page, const ClientUserData& user, int64_t shardID, DateTime now)
{
    const std::string strike = describeStrike(user, shardID, now);
    // The text names the place, so page.name must have been set by now.
    page.attack = strike.empty() ? key_Defend() : fill(Loc::Battles::key_BarbariansNearPlace(), {page.name});
    page.attackNote =
        strike.empty() ? key_NotCurrentlyUnderAttack() : strike + " " + describeThreat(user, shardID, now);
}

/// Tells who claims the place, or why the selected city can't. `hasOwnAttackers`: a legion of the player attacks it.
void writeAttack(PlacePage& page, const Client& client, const CommonMapShardData& place, bool hasOwnAttackers,
                 DateTime now)
{
    const EmpireVillages& empire = client.empire;
    const int64_t selectedCity = client.game.PlayingShardID;
    const ShardClaim claim = place.siege();
    const VillageMapData* claimer = empire.GetVillageMapDataFromShardID(claim.claimerShardID);
    const bool hasBeatenLegion = hasBeatenLegionAt(client.user, place.shardID, /*isHostile=*/true, now);
    const bool isPlayerInvolved = hasOwnAttackers || hasBeatenLegion;
    // The claimer is null if the siege has none that the map knows. This test also protects the
    // uses of `claimer` below.
    const bool isClaimedByOther = claimer && !isSamePlace(claim.claimerShardID, selectedCity);
    // Once the player takes part with a legion, even a beaten one, the other's attack no longer
    // hides the player's own progress.
    const bool isAttackedByOther = isClaimedByOther && !isPlayerInvolved;
    // Call this only when isAttackedByOther holds, as it reads the claimer without a check.
    const auto writeAttacker = [&] {
        page.attack = fill(key_UnderAttackBy(), {claimer->cityName});
        page.attackNote = fill(key_AttackingWith(), {points(claim.numIPs)});
        addPart(page.attackNote, "\n", describeDecay(empire, place));
        // This also tells writeControl() that a besieger has been named, so it doesn't replace the
        // text with the general one about enemy legions.
        page.attackerShardID = claim.claimerShardID;
    };
    const bool isPlayers = page.isOwn || client.user.cities.isUserShard(page.ownerShardID);
    // The cases go from urgent to ordinary: a siege of the player's place, then a strike by
    // barbarians, then the chance of a claim.
    if (isPlayers && isAttackedByOther) return writeAttacker();
    // For the selected city's own place this ends the matter even in peace, with the text that
    // nothing attacks. A place of another suburb gets here only if a strike is ahead; otherwise
    // the selected city may read about a claim.
    if (page.isOwn || (isPlayers && timeUntilStrike(client.user, place.shardID, now) > 0s))
        return writeStrike(page, client.user, place.shardID, now);
    page.attack = key_ClaimLocation();
    const bool isInReach = canClaimFrom(client.things.places, *empire.map(), selectedCity, place.shardID);
    if (isInReach && isAttackedByOther) return writeAttacker();  // also if the player lacks the research for claims
    // An empty text means that a claim is possible, and only then do the steps for a claim follow.
    page.attackNote = whyNoClaim(client, place.shardID);
    if (!page.attackNote.empty()) return;
    // Points that the city has already sent count as a claim under way, even if no legion is there
    // now.
    if (!isPlayerInvolved && page.claimed == 0)
        page.attackNote = legionOfSelectedCity(client) ? key_ClaimNeedsLegion() : key_CityHasNoLegion();
    else if (hasBeatenLegion && !hasOwnAttackers) page.attackNote = key_RepairYourLegionsFortToCaptureThisLocation();
    else {
        // Here the player's points come first, and a rival's are added below for comparison,
        // unlike in writeAttacker().
        page.attackNote = fill(key_AttackingWith(), {points(page.claimed)});
        if (isClaimedByOther)
            page.attackNote += "\n" + withColon(fill(key_UnderAttackBy(), {claimer->cityName}), points(claim.numIPs));
    }
}

void writeControl(PlacePage& page, const Client& client, const CommonMapShardData& place)
{
    const EmpireVillages& empire = client.empire;
    const int64_t selectedCity = client.game.PlayingShardID;
    const Place& status = place.status();
    page.ownerShardID = status.ownerShardID;
    // "Own" means the selected city's. Places of the player's other cities are recognised
    // separately, through isUserShard().
    page.isOwn = isSamePlace(status.ownerShardID, selectedCity);
    page.defence = status.captureIPs;
    page.claimed = claimedPoints(status, selectedCity);
    page.missing = countMissingPoints(status, selectedCity);
    // This must be taken before `missing` is raised below. With 30 points claimed, 20 missing and
    // a rival's 90, `missing` becomes max(20, 90 - 30) = 60, while the note still names 30 + 20 =
    // 50 points.
    const int neededToCapture = page.claimed + page.missing;
    page.missing = std::max(page.missing, place.siege().numIPs - page.claimed);  // another besieger may have sent more
    // An owner that the map doesn't know is shown like no owner at all.
    if (const VillageMapData* owner = empire.GetVillageMapDataFromShardID(status.ownerShardID)) {
        page.owner = page.ownerText = owner->cityName;
        const SenateGods god = empire.GetHouseGod(*owner);
        if (god != SenateGods::none) page.ownerText = fill(key_ForHouse(), {page.ownerText, getHouseNameShort(god)});
        // The owner reads how many points defend the place, others how many a claim needs.
        page.ownerNote = fill(key_DefendedWith(), {points(page.isOwn ? page.defence : neededToCapture)});
    } else {
        page.ownerText = key_Uncontrolled();
        page.ownerNote = fill(key_NeededToCapture(), {points(neededToCapture)});
    }
    if (!page.isOwn) page.ownerHint = key_WhatAClaimTakes();

    const DateTime now = client.serverClock.getCurrentSystemTime();
    // Protection that has run out leaves the field empty.
    if (status.captureProtectionExpiry > now)
        page.protectionLeft =
            FormatTimeFromSeconds(client.serverClock.secondsUntil(status.captureProtectionExpiry), kClock);
    const LegionsAt legionsThere =
        describeLegionsAt(client.things.places, client.user.userID, client.user.Player::legions, place.shardID, now);
    // Just one of these warnings is added, the gravest first: enemies who block the defence, then
    // a beaten guard, then no guard at all. In the last case the text depends on whether a legion
    // waits inside the city and only has to be led out.
    if (page.isOwn && legionsThere.hasAttackers)
        page.ownerNote += "\n" + ui::inRed(key_EnemyLegionsAreBlockingDefence());
    else if (page.isOwn && hasOnlyBeatenGuard(client.user, place.shardID, now))
        page.ownerNote += "\n" + ui::inRed(key_BeatenLegionGuardsNothing());
    else if (page.isOwn && !legionsThere.hasOwnDefenders)
        page.ownerNote += "\n" + ui::inRed(hasLegionInsideButNoGuard(client.user, place.shardID, now)
                                               ? key_LeadLegionOutToTopUp()
                                               : key_LegionPresenceRequiredToTopUp());
    // Which legions count depends on the role: defenders at the selected city's place, attackers
    // elsewhere.
    const bool hasOwnLegion = page.isOwn ? legionsThere.hasOwnDefenders : legionsThere.hasOwnAttackers;
    // The player defends the places of all suburbs, unless the selected one attacks another's.
    const bool isDefender = page.isOwn || (client.user.cities.isUserShard(status.ownerShardID) && !hasOwnLegion);
    // A locking stronghold stops attackers only, so a defender may still send a legion. One that
    // is there already, or on its way, isn't offered again.
    page.canSendLegion = !hasOwnLegion && (page.lockedBy < 0 || isDefender) && canSendLegionTo(client, place.shardID);
    // Barbarians at the place take precedence over a siege. The return below keeps writeAttack()
    // from replacing their text.
    if (writeBarbarians(page, client.user, place.shardID, now)) {
        if (page.lockedBy > 0 && !page.isOwn) {  // the stronghold would stop the player even without the barbarians
            page.ownerNote = ui::inRed(key_DominateStrongholdBeforeLocationCapturable());
            page.ownerHint.clear();
        }
        return;
    }
    writeAttack(page, client, place, legionsThere.hasOwnAttackers, now);
    // A siege reduces the points that defend the place, unless only the last one is left.
    const int decay = empire.GetIPDecayValue(place);
    // This matters more than what writeStrike() has described.
    if (isDefender && legionsThere.hasAttackers && page.attackerShardID < 0) {
        // writeAttack() has found no besieger to name, yet hostile legions stand there. The decay
        // may be empty, and the advice on the guard follows it.
        page.attack = key_EnemyLegions();
        page.attackNote = describeDecay(empire, place);
        addPart(page.attackNote, "\n", adviseOnGuard(client.user, place.shardID, now));
    } else if (decay > 0 && legionsThere.hasOwnAttackers) {
        // The player besieges the place here, so the loss of points is good news and goes with the
        // number of points needed. With a decay of 5, "(-5 / " and the time between two decays
        // follow that number.
        page.ownerNote += "  (-" + std::to_string(decay) + " / " + timeBetweenDecays() + ")";
        page.ownerHint += "\n" + describeDecay(empire, place);
    }
}

void writeVillage(PlacePage& page, Client& client, const SettlementMapData& village)
{
    const EmpireVillages& empire = client.empire;
    const Commodities goods = village.CommodityType();
    page.kind = kKinds[PlaceLook::Settlement];
    // There are three cases: goods, a negative value for a village that isn't explored yet, and
    // anything else for one without goods.
    if (isGoods(goods)) page.title = fill(key_VillageOfGoods(), {getCommodityNameLocalized(goods)});
    else if (toInt(goods) < 0) page.title = key_Unexplored();
    else page.title = key_EmptyVillage();
    if (const int level = villageLevel(village); level > 0) {
        page.level = levelText(level);
        page.levelHint = key_VillageLevelHint();
    }
    page.name = village.cityName;
    page.sprite = "places/" + villagePicture(village);
    writeHouse(page, empire.GetHouseGod(village));
    // The lock and the cargoes have to be known before writeGoods() and writeControl() use them.
    page.lockedBy = lockingStronghold(client.things.places, *empire.map(), village.shardID);
    page.cargoes = village.status().cargoes;
    std::string hintIfEmpty = key_VillageReplenishing();
    // The time is added only while the restock is still ahead, so the hint never counts down to a
    // moment in the past.
    if (const int64_t seconds = client.serverClock.secondsUntil(village.status().nextRestock); seconds > 0)
        hintIfEmpty +=
            "\n" + fill(Loc::Refusals::key_NO_COMMODITIES_FIGURES(), {FormatTimeFromSeconds(seconds, kInSentence)});
    writeGoods(page, client, goods, hintIfEmpty);
    // This comes last, as it builds on the name and the lock set above.
    writeControl(page, client, village);
}

void writeSacredSpace(PlacePage& page, const Client& client, const VillageMapData& place)
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    page.title = Loc::EmpireMap::key_SacredSpace();
    page.numLanes = kLanesOfASacredSpace;
    page.freeLanes = place.numFreeLanes();
    page.lanesText = "/ " + std::to_string(kLanesOfASacredSpace) + "  " + key_AvailableLanes();
    page.opens = place.status().strongholdNextInvasion;  // of a sacred space: when it opens again
    // An opening time in the past, or right now, means that the space is open.
    const bool isOpen = page.opens <= now;
    page.hint = isOpen ? key_SacredSpacesDescription() : key_SacredSpaceAvailableIn();
    const Legion* legion = legionOfSelectedCity(client);
    // The missing legion is mentioned only while the space is open, because nobody can enter
    // before.
    if (isOpen && !legion) page.hint += " " + key_CityHasNoLegion();
    page.canSendLegion = canSendLegionTo(client, place.shardID);
    // A legion that is still on its way is neither there nor ready to be sent, so this and
    // canSendLegion can both be false.
    page.isLegionThere = legion && Places::standsAt(*legion, place.shardID, now);
}

}

std::string describeBarbariansDeparture(const Places& places, int64_t shardID, DateTime now)
{
    // Before the strike there is no departure to announce, and callers take the empty text for
    // that.
    if (barbariansAt(places, shardID, now) != Barbarians::HaveStruck) return {};
    DateTime departure;
    // The place is free only when the last army leaves, so the latest end counts: of 14:00 and
    // 16:00, it is 16:00.
    for (const ClientInvasionData& army : places.invasions)
        if (Places::standsAt(army, shardID, now)) departure = std::max(departure, endOfStay(army));
    // If the place still has an owner after the strike, it has held.
    return (places.ownerOf(shardID) > 0 ? key_PlaceHasHeld() + " " : "") +
           fill(key_BarbariansLeaveIn(), {timeUntil(departure, now)});
}

// Once the barbarians have struck, the player is told when they leave; before that, to fight them
// there.
std::string adviseOnBarbarians(const Places& places, int64_t shardID, DateTime now)
{
    const std::string leaving = describeBarbariansDeparture(places, shardID, now);
    return leaving.empty() ? key_FightThemThere() : leaving;
}

PlacePage readPlace(Client& client, int64_t shardID)
{
    PlacePage page;
    const EmpireVillages& empire = client.empire;
    // Villages are kept apart from the other places, so they are looked up first, and
    // writeVillage() fills in their whole page.
    if (const SettlementMapData* village = empire.GetSettlementMapDataFromShardID(shardID)) {
        writeVillage(page, client, *village);
        return page;
    }
    const VillageMapData* place = empire.GetVillageMapDataFromShardID(shardID);
    // An unknown ID gives a page with nothing but defaults, and callers have to expect that.
    if (!place) return page;
    page.kind = kKinds[kindOf(*place)];
    page.name = place->cityName;
    page.sprite = "places/" + placePicture(*place);
    writeHouse(page, empire.GetHouseGod(*place));
    // Like the name, this must be set before the branches below, since writeGoods() reads it for
    // towns.
    page.lockedBy = lockingStronghold(client.things.places, *empire.map(), place->shardID);
    std::string enter;
    if (page.kind == "city") {
        writeCity(page, client, *place);
        enter = key_ViewCity();
    } else if (page.kind == "capital") {
        page.title = place->cityName;
        page.note = key_CapitalOf();
        // The title already has the capital's name, so the name field takes that of its province
        // instead.
        page.name = empire.map()->provinceData[place->ProvinceID].regionName;
    } else if (page.kind == "stronghold") {
        writeStronghold(page, *place, client.serverClock.getCurrentSystemTime());
        enter = key_ViewStronghold();
    } else if (page.kind == "sacred") {
        writeSacredSpace(page, client, *place);
        enter = key_ViewSacredSpace();
    } else {  // a town
        page.title = fill(key_TownOfGoods(), {getCommodityNameLocalized(place->CommodityType())});
        page.cargoes = place->status().cargoes;
        writeGoods(page, client, place->CommodityType(),
                   page.cargoes < 0 ? key_ThisTownIsNotProducingResources() : key_TownReplenishing());
        enter = key_ViewTown();
    }
    // Each branch proposes its text, but it counts only if the place can be entered. A capital
    // proposes none.
    if (place->canBeEntered()) page.enter = enter;
    // This follows the branches because it sets canSendLegion by the rules for claims and needs
    // the name and the lock.
    if (isClaimableShard(place->shardID)) writeControl(page, client, *place);
    return page;
}

std::string warnOfLosses(const PlacePage& page, int units)
{
    // If the goods can't be stored at all, the amount of room doesn't matter.
    if (!page.whyNotStored.empty()) return page.whyNotStored;
    const bool isStorageKnown = page.freeStorage >= 0;
    // Goods under way take their room first. With room for 1,000 and 600 under way, 400 more units
    // just fit, while 500 make 1,100 and bring the warning.
    if (!isStorageKnown || units + page.underWay <= page.freeStorage) return {};
    // The text blames other collectors only if some are under way. The first figure is the free
    // room, not what remains after their loads.
    return fill(page.underWay > 0 ? key_OthersFillTheStore() : key_StoreTakesOnly(),
                {FormatNumberToStringWithCommas(page.freeStorage), FormatNumberToStringWithCommas(page.underWay)});
}

std::vector<MarketWare> readMarket(Client& client, int64_t capitalShardID)
{
    std::vector<MarketWare> wares;
    const Market* market = client.things.markets.find(capitalShardID);
    // A capital without known market data gives an empty list, not rows without prices.
    if (!market) return wares;
    const SenateGods ownHouse = client.alliance.getUserHouse();
    for (const Commodities commodity : getCombinedDisplayOrder()) {
        const int amount = market->stockOf(commodity);
        const bool canBuy = market->canImportCommodityBasedOnNodeState(commodity, ownHouse);
        // Each of the goods gets a row, even if the market has none in stock, so the table keeps
        // its order.
        MarketWare& ware = wares.emplace_back(MarketWare{goodsRow(commodity)});
        ware.cargoes = ShortenValString(amount / getCargoSizes(commodity));
        const double base = getResourceTradeBaseCost(commodity);
        // Both prices start from the same base and stock, and only the direction of the trade
        // differs.
        const auto priceFor = [&](bool isPurchase) {
            return FormatDecimal(getResourceTradeFullCost(commodity, base, isPurchase, amount, /*feedin=*/false));
        };
        // A lock by the controlling house affects buying only: `buy` stays empty and `reason`
        // explains it, but the selling price is still shown.
        if (canBuy) ware.buy = priceFor(/*isPurchase=*/true);
        ware.sell = priceFor(/*isPurchase=*/false);
        if (!canBuy) ware.reason = key_LockedByControllingHouse();
    }
    return wares;
}
