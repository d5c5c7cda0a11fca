#include "client/hud/TopBar.h"

#include "base/Find.h"
#include "base/Share.h"
#include "base/Texts.h"
#include "client/ClientContext.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerInCity.h"
#include "client/profile/ResearchPlan.h"
#include "client/world/ServerClock.h"
#include "loc/BuildingTexts.h"
#include "loc/CardTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/FTUE.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/Placement.h"
#include "model/actions/Warehouse.h"
#include "model/city/CityCards.h"
#include "model/city/CityValues.h"
#include "model/city/PanelValues.h"
#include "model/city/Towns.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Houses.h"
#include "model/rules/RankUp.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>
#include <cmath>

namespace General = Loc::General;
using enum Commodities;

namespace {

/// Adds the remaining time of cards with these effects, or `hint` if none is in play.
void addCards(CounterInfo& info, const ClientUserData& user, std::initializer_list<CardEffectType> effects,
              const std::string& hint)
{
    bool isAnyInPlay = false;
    for (const InPlayAccountCard& card : user.AccountCardsActive()) {
        const CardDefinitionData* definition = getCardDefinition(card.cardType);
        if (!definition || !contains(effects, definition->effectType)) continue;
        const std::string remaining =
            FormatTimeFromSeconds(user.context.serverClock.secondsUntil(card.endTime), kCountdown);
        if (remaining.empty()) continue;
        info.rows.emplace_back(GetCardNameString(*definition), remaining);
        isAnyInPlay = true;
    }
    if (!isAnyInPlay) info.advice.push_back(hint);
}

/// Tells when the next level of the research is available, unless the player has the highest.
void adviseResearch(CounterInfo& info, const ClientUserData& user, Researches research)
{
    const int rank = getRankNeededForNextResearch(user.researches, research);
    if (rank < 0) return;
    info.advice.push_back(rank > user.rank ? fill(General::key_IncreaseAtRank(), {std::to_string(rank)})
                                           : General::key_ResearchAvailable());
}

}

TopBarCount GetShortTopBarCount(const ClientUserData& user, Commodities points)
{
    const auto count = [](double value, double cap = 0) {  // cap 0 = no limit
        const auto number = int64_t(value);
        return TopBarCount{number, ShortenValString(double(number)), cap > 0 ? shareOf(value, cap) : -1};
    };
    switch (points) {
    case fakeVavurod: return count(user.vavurod);
    case fakeRelocationPoints: return count(user.relocationPoints);
    case fakeCommandPoints: return count(user.CommandPoints(), user.commandPointCap);
    case fakeTacticalPoints: return count(user.TacticalPoints(), user.tacticalPointCap);
    case fakeImperialPoints: return count(user.ImperialPoints(), user.imperialPointsCap);
    case Prestige: return count(DisplayPrestigeValue(user.prestigeLevel));
    case SenatePoints: return count(DisplaySenatePointValue(user.senatePointLevel));
    case fakeCoin: return count(user.coinBase, getPurseCap(user));
    default: return {};
    }
}

TopBarCount countBuildTeams(const ClientUserData& user, const Shard* shard)
{
    if (!shard || !(shard->isHomeOf(user.userID) || canBuildInTown(*shard, user))) return {};
    const int numTotal = numTotalBuildTeams(user);
    // For the rules, a card ends some seconds later.
    const int numFree = std::min(numFreeBuildTeams(*shard, user), numTotal);
    return {numFree, std::to_string(numFree) + "/" + std::to_string(numTotal)};
}

CounterInfo describeBuildTeams(const ClientUserData& user, const Shard* shard)
{
    CounterInfo info{.title = General::key_BuildTeams()};
    if (shard)
        info.rows.emplace_back(General::key_FreeBuildTeams(), std::to_string(countBuildTeams(user, shard).theNum));
    info.rows.emplace_back(General::key_MaxBuildTeams(), std::to_string(numTotalBuildTeams(user)));
    addCards(info, user, {CardEffectType::Building_Build_Teams}, General::key_PlayACardToAddExtraBuildTeams());
    return info;
}

/// Prestige and senate points, which the player collects from houses.
static CounterInfo describeHousePoints(const ClientUserData& user, const Shard* shard, Commodities points)
{
    const bool isPrestige = points == Prestige;
    CounterInfo info{.title = getCommodityNameLocalized(points)};
    info.rows.emplace_back(General::key_Total(), wholeNumber(GetShortTopBarCount(user, points).theNum));
    info.advice.push_back(isPrestige ? General::key_TopBarPrestigeOnBoarding()
                                     : General::key_TopBarSenatePointsOnBoarding());
    const PlayerID player = shard ? shard->findPlayer(user.userID) : PlayerID::Nobody;
    if (player == PlayerID::Nobody) return info;
    const double perHour =
        isPrestige ? getTotalPrestigePerHour(*shard, player) : getTotalSenatePointsPerHour(*shard, player);
    const double capacity = isPrestige ? getTotalHousePrestigeCapacity(*shard, player)
                                       : DisplaySenatePointValue(getTotalHouseSenateCapacity(*shard, player));
    info.rows.emplace_back(General::key_PerHour(), FormatDecimal(perHour));
    info.rows.emplace_back(General::key_HouseCap(), wholeNumber(capacity));
    return info;
}

CounterInfo describePoints(const ClientUserData& user, const Shard* shard, Commodities points)
{
    CounterInfo info;
    const auto addRow = [&](const std::string& label, const std::string& value) {
        info.rows.emplace_back(label, value);
    };
    const PlayerID player = shard ? shard->findPlayer(user.userID) : PlayerID::Nobody;
    const bool isAtHome = player != PlayerID::Nobody;
    constexpr double kHour = 1h / 1ms;  // rates are per millisecond
    constexpr double kDay = kHoursPerDay * kHour;
    using enum CardEffectType;

    switch (points) {
    case fakeCoin:
        info.title = General::key_Coin();
        addRow(General::key_Total(), wholeNumber(user.coinBase));
        if (isAtHome) addRow(General::key_PerDay(), wholeNumber(getTotalCoinPerHour(*shard, player) * kHoursPerDay));
        addRow(General::key_PlayerDenariiLimit(), ShortenValString(getPurseCap(user)));
        adviseResearch(info, user, Researches::Coin_Cap);
        break;
    case fakeCommandPoints:
        info.title = General::key_CommandPoints();
        addRow(General::key_PerHour(), wholeNumber(std::round(user.commandPointRate * kHour)));
        addRow(General::key_MaximumCapacity(), wholeNumber(user.commandPointCap));
        if (user.commandPointBonus >= 1)
            addRow(General::key_Bonus(),
                   wholeNumber(user.commandPointBonus) + " (" +
                       withColon(General::key_Cap(), wholeNumber(GameSettings::CommandPointsBonusCap)) + ")");
        info.advice.push_back(Loc::Tooltips::key_MainUICommandPointsButtonBody());
        addCards(info, user, {Command_Point_Capacity_Boost, Command_Point_Cost_Reduction},
                 General::key_PlayACardToBoostCapacityOrReduceCPCost());
        break;
    case fakeTacticalPoints: {
        // The cap is lower until the guide's first battle is over.
        const bool isBeforeFirstBattle = user.tacticalPointCap < GameSettings::TacticalPointsDefaultCap;
        info.title = General::key_TacticalPoints();
        addRow(General::key_PerHour(), wholeNumber(std::round(user.tacticalPointRate * kHour)));
        addRow(General::key_MaximumCapacity(), wholeNumber(user.tacticalPointCap));
        info.advice.push_back(Loc::Tooltips::key_MainUITacticalPointsButtonBody());
        addCards(info, user, {Tactical_Points_Capacity_Boost, Tactical_Points_Faster_Refresh},
                 isBeforeFirstBattle ? Loc::FTUE::key_EnoughForFirstBattle()
                                     : General::key_PlayACardToBoostCapacityOrRefreshRate());
        break;
    }
    case fakeImperialPoints:
        info.title = General::key_ImperialPoints();
        addRow(General::key_Total(), FormatDecimal(user.ImperialPoints()));
        addRow(General::key_PerDay(),  // with a cap of 0 nothing grows
               FormatDecimal(user.imperialPointsCap > 0 ? user.imperialPointsRate * kDay : 0));
        addRow(General::key_MaximumCapacity(), wholeNumber(user.imperialPointsCap));
        info.advice.push_back(Loc::Tooltips::key_MainUIImperialPointsButtonBody());
        if (user.imperialPointsCap > 0) info.advice.push_back(General::key_RankUpToIncreaseRate());
        adviseResearch(info, user, Researches::Imperial_Points_Cap);
        break;
    case SenatePoints:
    case Prestige: return describeHousePoints(user, shard, points);
    // There are no details of these two, only what they are for.
    case fakeVavurod:
        return {.title = Loc::Tooltips::key_MainUIVavurodButtonTitle(),
                .advice = {Loc::Tooltips::key_MainUIVavurodButtonBody()}};
    case fakeRelocationPoints:
        return {.title = Loc::Tooltips::key_MainUIUrbanPointsButtonTitle(),
                .advice = {Loc::Tooltips::key_MainUIUrbanPointsButtonBody()}};
    default: break;
    }
    return info;
}

CounterInfo describeGoods(const ClientUserData& user, const Shard& shard, Commodities commodity)
{
    CounterInfo info{.title = getCommodityNameLocalized(commodity)};
    const PlayerID player = shard.findPlayer(user.userID);
    const auto slot = shard.getUserShardResources(user.userID);
    if (!slot) return info;
    info.rows.emplace_back(General::key_Storage(),
                           shortOutOf(slot->getCommodity(commodity), GetCommodityStorageCap(shard, user, commodity)));
    const double perHour =
        CountComProducedPerHour(shard, player, commodity, getCardsInPlay(shard, user.userID), user.currentEpoch);
    info.rows.emplace_back(General::key_ProducedPerHour(), shortenToTenths(perHour));

    const std::set<buildingTypes> typesOfConsumers = areBuildingsUsingCommodity(shard, player, commodity);
    std::string names;
    std::string products;
    for (const buildingTypes type : typesOfConsumers) {
        addPart(names, ", ", getBuildingName(type));
        addPart(products, ", ", getCommodityNameLocalized(getCommodityTypeFromBuildingType(type)));
    }
    // The text ends with the products, without a full stop.
    if (!typesOfConsumers.empty())
        info.advice.push_back(
            fill(General::key_ResourceBeingConsumedByLIST(), {HighlightText(names), HighlightText(products) + "."}));
    return info;
}

double rankUpProgress(const ClientUserData& user)
{
    // The bar fills by whole points, as the counter shows them.
    const int cost = DisplayPrestigeValue(getRankupPrestigeCost(user.rank));
    return cost > 0 ? shareOf(DisplayPrestigeValue(user.prestigeLevel), cost) : 1;
}

double researchProgress(const ClientUserData& user, const PlayerResearch& research)
{
    const PlannedResearch running = runningResearch(user, research);
    if (!running.research) return 0;
    const double secondsLeft = (running.end - user.context.serverClock.getCurrentSystemTime()) / 1.0s;
    return shareOf(running.seconds - secondsLeft, running.seconds);
}
