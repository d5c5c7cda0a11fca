/*
 * Works out what stands between a building and its next level, and words the advice for whatever
 * is lacking. readUpgradePage() goes through the cases in a fixed order and returns at the first
 * that applies: no upgrade here, work under way, no further level. Otherwise it lists the needs
 * and settles on one state. needsOf() puts the services of a house before the price and has
 * explainService() or explainLack() advise on the missing entries. Nothing is kept between calls,
 * so a page is only as fresh as the shard and player it was read from.
 */
#include "client/city/pages/UpgradePage.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "client/city/BuildingOverlays.h"
#include "client/city/pages/BuildingPage.h"
#include "loc/BuildingTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/ResearchTexts.h"
#include "loc/texts/General.h"
#include "loc/texts/SuburbPanel.h"
#include "loc/texts/Trade.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/Placement.h"
#include "model/actions/Upgrades.h"
#include "model/actions/Warehouse.h"
#include "model/city/Threats.h"
#include "model/city/Wharves.h"
#include "model/rules/Construction.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Houses.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <iterator>

using namespace Loc::General;

namespace {

/// Returns the total duration of the work that is under way.
std::chrono::milliseconds timeOfWork(const Building& building, const Shard& shard, const Player& player)
{
    // Without a lower level to go back to, the work is the first construction, which has its own
    // duration.
    if (!hasLowerLevel(building)) return getConstructionTime(shard, player, building.Type());
    // A building under work already carries its new state, while getUpgradeTime() expects the
    // state before the upgrade. The revert is done on a copy made from the bytes, so that the
    // caller's building keeps its level.
    Bytes bytes = building.getAsByteArray();
    Building before(bytes);  // the building as it was when the work began
    revertUpgrade(before);
    return getUpgradeTime(shard, player, before);
}

std::vector<BuildingNeed> needsOf(const Building& building, const Shard& shard, const Player& player,
                                  const std::optional<Store>& payer)
{
    std::vector<BuildingNeed> needs;
    if (isHouse(building.Type())) {
        // Services that this type of house doesn't require are left out. `cap` keeps its unlimited
        // default, so a missing service never counts as a store that is too small.
        for (const HouseService& service : readHouseServices(building, shard))
            if (const int needed = getHouseNeed(building.Type(), service.service); needed > 0)
                needs.push_back(
                    {.commodity = service.service, .held = double(service.level), .needed = double(needed)});
    }
    // The price is added after the services, and the loop below then advises on both kinds alike.
    append(needs, readNeeds(getUpgradePrice(shard, player, building), shard, player, payer));
    for (BuildingNeed& need : needs) {
        if (!need.isMissing()) continue;
        if (isService(need.commodity)) need.advice = explainService(player, need.commodity, int(need.held));
        else need.advice = explainLack(need.commodity, need.needed, need.cap, need.isForSale);
    }
    return needs;
}

}

// Lists each cost, including those that the player can already pay. `advice` stays empty here;
// needsOf() fills it in for upgrade pages.
std::vector<BuildingNeed> readNeeds(std::span<const BuildingCost> price, const Shard& shard, const Player& player,
                                    const std::optional<Store>& payer)
{
    std::vector<BuildingNeed> needs;
    for (const BuildingCost& cost : price) {
        // The reference is valid only until the next emplace_back(), which may move the elements,
        // so it must not outlive this pass of the loop.
        BuildingNeed& need = needs.emplace_back(cost.commodity, amountHeldFor(cost, shard, player, payer), cost.amount,
                                                storageCapFor(cost.commodity, shard, player, payer));
        // Buying helps only if the store can hold the full amount. With 100 held, 500 needed and a
        // cap of 300, the store is too small, so the flag stays false even if a wharf sells the
        // commodity.
        need.isForSale = need.isMissing() && !need.isStoreTooSmall() && isSoldAtWharves(shard, need.commodity);
    }
    return needs;
}

int UpgradePage::numMissing() const { return int(std::ranges::count_if(needs, &BuildingNeed::isMissing)); }

/// "Wheat field, Bakery"
static std::string listMakers(Commodities commodity)
{
    // Stays empty if neither a workshop nor a service building makes the commodity.
    // explainSource() relies on that to recognise goods that only a wharf can supply.
    std::string makers;
    for (const buildingTypes type : getBuildingTypesProducingCommodity(commodity)) {
        if (!isWorkshop(type) && !isServiceBuilding(type)) continue;
        const std::string name = getBuildingName(type);
        // A name that the text already contains is skipped, so types that share a displayed name
        // appear once.
        if (makers.find(name) == makers.npos) addPart(makers, ", ", name);
    }
    return makers;
}

std::string explainService(const Player& player, Commodities service, int level)
{
    const Researches research = findResearch(ResearchGroups::ServiceAmountSupplied, service);
    // A negative rank means that no further research is left in this line.
    const bool hasMore = research != Researches::NONE && getRankNeededForNextResearch(player.researches, research) >= 0;
    // Research raises the amount of a service that already arrives. At level 0 the house first
    // needs a building that supplies it, so the answer names the makers, as it does when there is
    // nothing left to research.
    if (level < 1 || !hasMore) return explainSource(service);
    return fill(Loc::SuburbPanel::key_SourceOfMoreService(), {listMakers(service), linkToResearch(research)});
}

std::string explainLack(Commodities commodity, double needed, double cap, bool isForSale)
{
    // A store that holds exactly the needed amount is large enough: a cap of 1000 for 1000 needed
    // leads to the source, a cap of 999 to the advice about the store.
    return cap < needed ? explainSmallStore(commodity, cap) : explainSource(commodity, isForSale);
}

std::string explainSource(Commodities commodity, bool isForSale)
{
    // Coins have a text of their own, so they are handled before any makers are looked up.
    if (commodity == Commodities::fakeCoin) return key_SourceOfCoins();
    const std::string makers = listMakers(commodity);
    if (makers.empty()) return isForSale ? key_SoldAtWharf() : Loc::Trade::key_WharvesHaveNone();
    std::string explanation = fill(isService(commodity) ? key_SourceOfService() : key_SourceOfGoods(), {makers});
    if (commodity == Commodities::Wood)  // newcomers often run out of wood in their first hour
        explanation +=
            " " + withColon(key_RemoveScrub(), "+" + std::to_string(GameSettings::SCRUB_COLLECTION_WOOD_LEVEL)) + ".";
    if (isForSale) explanation += " " + key_SoldAtWharf();
    return explanation;
}

UpgradePage readUpgradePage(const Building& building, const Shard& shard, const Player& player,
                            const std::optional<Store>& payer)
{
    UpgradePage page;
    const buildingTypes type = building.Type();
    const int64_t now = shard.gameTick();
    // The page returned here still has its default state, NotUpgradeable.
    if (!isPlayersBuilding(building, shard, player) || (!growsByType(type) && !hasUpgradePath(type))) return page;

    page.nextLevel = building.getEffectiveLevel(now) + 1;  // of the work under way, if there is any
    // Must come before the checks for a next level, which concern a building at rest. A page for
    // work under way lists no needs.
    if (building.isConstructing(now)) {
        page.state = UpgradePage::UnderWay;
        page.endOfWork = building.B5_CompletionTime();
        // The division drops fractions of a second: 900 ms become 0, and canCancel then stays
        // false.
        page.seconds = timeOfWork(building, shard, player) / 1s;
        // check() only asks whether the order to cancel would be accepted; nothing is carried out
        // here.
        const ErrorCodes refusal = MoveBuilding::check(shard, player, MoveBuilding::orderToCancel(building));
        // With too few urban points the button stays enabled: tapping it tells the player that they are missing.
        page.canCancel =
            page.seconds > 0 &&
            (refusal == kAccepted || refusal == ErrorCodes::ERROR_CODE__URBAN_UPGRADE__NOT_ENOUGH_URBAN_POINTS);
        page.canHurry = ShardIdentifier::isPlayerShard(shard.ShardID);
        return page;
    }
    if (!hasNextLevel(player, building)) {
        const int rankNeeded = getRankNeededForNextResearchFromBuildingType(player.researches, type);
        // Buildings that grow by type are never sent to research, so without a next level they are
        // at the top.
        const bool hasNextResearch = !growsByType(type) && rankNeeded >= 0;
        page.state = hasNextResearch ? UpgradePage::ResearchRequired : UpgradePage::AtTheTop;
        page.research = getProductionResearchFromBuildingType(type);
        // If the research needs rank 12, a player of rank 9 gets 12 here, and a player of rank 12
        // gets 0.
        page.rankNeeded = rankNeeded > player.rank ? rankNeeded : 0;
        return page;
    }
    page.needs = needsOf(building, shard, player, payer);
    page.seconds = getUpgradeTime(shard, player, building) / 1s;
    page.needsNewPlace = needsNewPlace(type);
    page.urbanPoints = urbanPointsFor(building, player.currentEpoch);
    // Only one state can be shown, so the order sets the priority: an attack hides missing goods,
    // and missing goods hide a lack of build teams. The needs and the duration are filled in for
    // all of these states.
    if (attackerOf(shard, building)) page.state = UpgradePage::UnderAttack;
    else if (page.numMissing() > 0) page.state = UpgradePage::GoodsMissing;
    else page.state = hasFreeBuildTeam(shard, player) ? UpgradePage::Possible : UpgradePage::NoBuildTeams;
    return page;
}
