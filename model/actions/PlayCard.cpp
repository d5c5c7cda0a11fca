#include "model/actions/PlayCard.h"

#include "model/actions/BuildingDonations.h"
#include "model/actions/ImportExport.h"
#include "model/actions/Warehouse.h"
#include "model/city/BuildTeams.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/CityCards.h"
#include "model/city/CityValues.h"
#include "model/city/Docks.h"
#include "model/city/Towns.h"
#include "model/rules/Belongings.h"
#include "model/rules/Buildings.h"
#include "model/rules/Cards.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/Construction.h"
#include "model/rules/Houses.h"
#include "model/rules/Income.h"
#include "model/rules/Legions.h"
#include "model/rules/Production.h"
#include "model/rules/Quests.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/PlayerSlots.h"

#include <algorithm>
#include <cmath>

using enum ErrorCodes;

namespace {

constexpr int64_t kSecondsWithoutEnd = 100 * kLongestCard / 1s;  // for cards that last until they are used

// ---- Cards with an immediate effect

/// The goods, coins or points that a card adds to what the player holds.
struct Gain {
    Commodities commodity;
    double held;
    double cap;
    double added;
    ErrorCodes refusal;  // if the player's store or purse is full

    double heldAfter() const { return addIncome(held, added, cap); }
};
std::optional<Gain> findGain(const Shard& city, const Player& player, const CardDefinitionData& card)
{
    const double value = card.iEffectValue;
    const auto gainOfCoins = [&](double added) {
        return Gain{Commodities::fakeCoin, player.coinBase, getPurseCap(player), added,
                    ERROR_CODE__PLAY_CARD__NO_SPACE_FOR_DENARII};
    };
    switch (card.effectType) {
    case CardEffectType::Instant_Commodities:  // a share of the capacity that the store has without cards
        return Gain{card.commodity, amountHeld(city, player, card.commodity),
                    GetCommodityStorageCap(city, player, card.commodity),
                    getDeliveredGoods(card, getCentralStorageBasedOnResearch(card.commodity, player.researches)),
                    ERROR_CODE__PLAY_CARD__NO_SPACE_FOR_COMMODITY};
    case CardEffectType::Coin_Boost: return gainOfCoins(value);
    case CardEffectType::Tax_Boost: {  // percentage of the forum's capacity
        const Building forum = *city.getUserForum(player.userID);
        return gainOfCoins(getForumTaxCapacity(getEffectiveForumType(forum, city.gameTick())) * value / 100);
    }
    case CardEffectType::Command_Point_Boost:
        return Gain{Commodities::fakeCommandPoints, player.commandPoints(), player.commandPointCap, value,
                    ERROR_CODE__PLAY_CARD__NO_SPACE_FOR_COMMODITY};
    case CardEffectType::Tactical_Points_Boost:
        return Gain{Commodities::fakeTacticalPoints, player.tacticalPoints(), player.tacticalPointCap, value,
                    ERROR_CODE__PLAY_CARD__NO_SPACE_FOR_COMMODITY};
    default: return {};
    }
}

/// Sets what the player holds to the new amount.
void setHeld(Shard& city, Player& player, const CardDefinitionData& card, double amount)
{
    switch (card.effectType) {
    case CardEffectType::Instant_Commodities:
        return city.getUserShardResources(player.userID)->setCommodity(card.commodity, amount);
    case CardEffectType::Command_Point_Boost: player.commandPointBase += amount - player.commandPoints(); return;
    case CardEffectType::Tactical_Points_Boost: player.tacticalPointBase += amount - player.tacticalPoints(); return;
    default: player.coinBase = amount; return;  // Coin_Boost and Tax_Boost
    }
}

/// The prestige that a card brings: a percentage of the houses' capacity.
double prestigeOf(const Shard& city, const Player& player, const CardDefinitionData& card)
{
    return getTotalHousePrestigeCapacity(city, city.findPlayer(player.userID)) * double(card.iEffectValue) / 100;
}

bool hasConstructionSite(const Shard& city, const Player& player)
{
    const auto buildings = city.getUserBuildings(player.userID);
    return std::ranges::any_of(buildings,
                               [&](const Building& building) { return building.isConstructing(city.gameTick()); });
}

bool isRepairing(const Player& player)
{
    return std::ranges::any_of(player.forts, &CityDefenseSetups_Forts::repairing) ||
           std::ranges::any_of(player.legions, [](const Legion& legion) { return isRepairing(legion); });
}

/// Calls `use` with the end of each repair of the player's forts and legions.
template <class SomePlayer, class Use> void forEachRepair(SomePlayer& player, const Use& use)
{
    for (auto& fort : player.forts)
        if (fort.repairing) use(fort.repairEndTime);
    for (auto& legion : player.legions)
        if (isRepairing(legion)) use(legion.legionFortPlans->repairEndTime);
}

void shortenRepairs(Player& player, DateTime now, DateTime::Duration time)
{
    forEachRepair(player, [&](DateTime& end) { end = std::max(now, end - time); });
}

/// Returns the seconds until all work that the card can shorten is finished, or nothing if the card shortens no work.
/// `player` is a copy, because finding the end of the researches completes them.
std::optional<int64_t> findWorkLeft(const Shard& city, Player player, DateTime now, const CardDefinitionData& card)
{
    // `researchEndTime` is maximum() while no research is in progress, so this is a moment earlier.
    constexpr DateTime kAfterAllResearches = DateTime::maximum() - 1ms;
    DateTime end = now;
    switch (card.effectType) {
    case CardEffectType::Research_Completion_Time_Boost:  // what one research doesn't need shortens the next
        for (const EndedResearch& research : endResearches(player, kAfterAllResearches)) end = research.end;
        break;
    case CardEffectType::Building_Complete:
        for (const Building& building : city.getUserBuildings(player.userID))
            end = std::max(end, now + building.secondsLeft(city.gameTick()) * 1s);
        break;
    case CardEffectType::Fort_Build_Completion_Boost:
        forEachRepair(player, [&](DateTime repaired) { end = std::max(end, repaired); });
        break;
    default: return {};
    }
    return (end - now) / 1s;
}

/// Returns nothing for a lasting card.
std::optional<ErrorCodes> checkInstant(const Shard& city, const Player& player, const CardDefinitionData& card)
{
    if (const auto gain = findGain(city, player, card)) return gain->held < gain->cap ? kAccepted : gain->refusal;
    switch (card.effectType) {
    case CardEffectType::Prestige_Boost:  // outside of the player's city only the server knows the houses
        return prestigeOf(city, player, card) > 0 || !city.isHomeOf(player.userID)
                   ? kAccepted
                   : ERROR_CODE__PLAY_CARD__NO_WORKING_HOUSING;
    case CardEffectType::Research_Points_Boost: return kAccepted;
    case CardEffectType::Research_Completion_Time_Boost:
    case CardEffectType::Research_Complete:
        return player.currentResearch != Researches::NONE ? kAccepted : ERROR_CODE__PLAY_CARD__NO_ONGOING_RESEARCH;
    case CardEffectType::Building_Complete:
        return hasConstructionSite(city, player) ? kAccepted : ERROR_CODE__PLAY_CARD__NO_BUILDING_TO_COMPLETE;
    case CardEffectType::Fort_Build_Completion_Boost:
        return isRepairing(player) ? kAccepted : ERROR_CODE__PLAY_CARD__FORT_BUILD_NO_CONSTRUCTION;
    default: return {};
    }
}

void playInstant(Shard& city, Player& player, DateTime now, const CardDefinitionData& card)
{
    if (const auto gain = findGain(city, player, card)) return setHeld(city, player, card, gain->heldAfter());
    switch (card.effectType) {
    case CardEffectType::Prestige_Boost: return player.givePrestige(prestigeOf(city, player, card));
    case CardEffectType::Research_Points_Boost: player.researchPoints += card.iEffectValue; return;
    case CardEffectType::Building_Complete: return;  // written into the city by apply
    case CardEffectType::Fort_Build_Completion_Boost: return shortenRepairs(player, now, card.iEffectValue * 1s);
    case CardEffectType::Research_Completion_Time_Boost:  // the research ends with the next check of the time
        player.researchEndTime -= card.iEffectValue * 1s;
        return;
    default: player.researchEndTime = now; return;  // Research_Complete
    }
}

// ---- Lasting cards

/// Returns what happens if a card conflicts with one in play: it extends or replaces that card, or is refused. Returns
/// nothing if both can be in play.
std::optional<ErrorCodes> conflictOf(const CardDefinitionData& card, Cards typeInPlay)
{
    const CardDefinitionData* played = getCardDefinition(typeInPlay);
    if (!played || card.uniqueGrouping == CardUniqueGrouping::MultiPlayable) return {};
    const bool isSame = played->cardType == card.cardType;
    const bool isSelfUnique = card.uniqueGrouping == CardUniqueGrouping::SelfUnique;
    if (!isSame && (isSelfUnique || played->uniqueGrouping != card.uniqueGrouping)) return {};
    if (card.timeExtensibility == CardTimeExtensibility::Group)
        return played->fEffectValue == card.fEffectValue ? ERROR_CODE__PLAY_CARD__WILL_EXTEND_INPLAY_CARD
                                                         : ERROR_CODE__PLAY_CARD__WILL_REPLACE_INPLAY_CARD;
    return isSame && card.timeExtensibility == CardTimeExtensibility::Self
               ? ERROR_CODE__PLAY_CARD__WILL_EXTEND_INPLAY_CARD
               : ERROR_CODE__PLAY_CARD__CARD_TYPE_ALREADY_INPLAY;
}

template <class PlayedCard> auto findConflict(std::vector<PlayedCard>& cards, const CardDefinitionData& card)
{
    return std::ranges::find_if(
        cards, [&](const PlayedCard& played) { return conflictOf(card, played.cardType).has_value(); });
}

void playOnAccount(Player& player, DateTime now, const CardDefinitionData& card)
{
    player.accountCards = cardsActive(player.accountCards, now);
    const int64_t seconds = card.durationSecs < 0 ? kSecondsWithoutEnd : card.durationSecs;
    if (const auto conflict = findConflict(player.accountCards, card); conflict != player.accountCards.end()) {
        if (conflictOf(card, conflict->cardType) == ERROR_CODE__PLAY_CARD__WILL_EXTEND_INPLAY_CARD) {
            conflict->endTime += seconds * 1s;
            return;
        }
        player.accountCards.erase(conflict);
    }
    player.accountCards.push_back({.inPlayCardID = ++player.lastQueueID,
                                   .userID = player.userID,
                                   .cardType = card.cardType,
                                   .startTime = now,
                                   .endTime = now + seconds * 1s});
}

void playOnCity(Shard& city, const Player& player, const CardDefinitionData& card)
{
    auto slot = *city.getUserShardResources(player.userID);
    removeExpiredCards(slot, city.gameTick());
    ShardInPlayCard played{
        .startTick = city.gameTick(), .duration = card.durationSecs * 1s / 1ms, .cardType = card.cardType};
    std::vector<ShardInPlayCard> cards = getShardInPlayCards(slot);
    if (const auto conflict = findConflict(cards, card); conflict != cards.end()) {
        if (conflictOf(card, conflict->cardType) == ERROR_CODE__PLAY_CARD__WILL_EXTEND_INPLAY_CARD) {
            played.cardType = conflict->cardType;
            played.startTick = conflict->startTick;
            played.duration += conflict->duration;
        }
        cancelShardCard(slot, *conflict, city.gameTick());
    }
    addCard(slot, played);
}

/// Cards for cities can only be played in the player's own city and its towns; cards for the account can be played
/// anywhere.
ErrorCodes checkPlace(const Shard& city, const Player& player, const CardDefinitionData& card)
{
    if (!card.affectsShards) return kAccepted;
    if (ShardIdentifier::isResourceShard(city.ShardID)) {
        if (!canBuildInTown(city, player)) return ERROR_CODE__PLAY_CARD__INVALID_USER_FOR_SHARD;
        if (card.cityCentreCard || card.effectType != CardEffectType::Production_Rate_Boost)
            return ERROR_CODE__PLAY_CARD__CANT_PLAY_CARDS_ON_THIS_SHARD;
        return canPlayCardOnResourceShard(card, city.ShardID) ? kAccepted : ERROR_CODE__PLAY_CARD__WRONG_COMMODITY_CARD;
    }
    if (!city.isHomeOf(player.userID)) return ERROR_CODE__PLAY_CARD__INVALID_USER_FOR_SHARD;
    return card.cityCentreCard || canPlayCardOnPlayerShard(card) ? kAccepted
                                                                 : ERROR_CODE__PLAY_CARD__CANT_PLAY_CARDS_ON_THIS_SHARD;
}

/// Returns whether the player has a producer of the commodity here. In a town the producers of all players count.
/// Unfinished ones also count, because they may be ready in time.
bool isProducedHere(const Shard& city, const Player& player, Commodities commodity)
{
    const bool isTown = ShardIdentifier::isResourceShard(city.ShardID);
    const PlayerID owner = city.findPlayer(player.userID);
    for (const Building building : city.buildings()) {
        if (!isTown && building.Player() != owner) continue;
        if (makesGoods(building.Type()) && getCommodityTypeFromBuildingType(building.Type()) == commodity) return true;
    }
    return false;
}

/// Returns whether a build team is free, or will be before the card ends. The card doesn't speed up work that has begun
/// before.
bool canBuildMeanwhile(const Shard& city, const Player& player, const CardDefinitionData& card)
{
    const auto slot = city.getUserShardResources(player.userID);
    return slot &&
           countActiveBuildTeams(city, *slot, card.durationSecs * 1s) < numAllowedBuildTeams(player.accountCards);
}

PlayCard::Lack lackOfCollectors(const Player& player, DateTime cardEnd)
{
    if (player.explorerHomes.empty()) return PlayCard::Lack::Collectors;
    size_t numAway = 0;
    for (const Explorer& party : player.explorers) {
        // The party arrives in time: the card affects its load and way home, or its next journey.
        if (party.EndDate < cardEnd) return PlayCard::Lack::None;
        numAway += size_t(party.NumExplorers);
    }
    return numAway < player.explorerHomes.size() ? PlayCard::Lack::None : PlayCard::Lack::CollectorsInTime;
}

/// Returns whether an import can be ordered before the card ends. The docks of the player's other cities count as free.
bool canImportMeanwhile(const Shard& city, const Player& player, const Moment& moment, const CardDefinitionData& card)
{
    const bool isOnlyCity = countCities(player) == 1;
    if (!isOnlyCity || !hasCityAt(player, city.ShardID)) return true;
    const int64_t cardEnd = city.gameTick() + card.durationSecs * 1s / 1ms;
    const int64_t anyPlace = city.ShardID;  // the capital only determines the travel time, which isn't needed here
    for (int dockTarget = 1; dockTarget <= kNumDocks; ++dockTarget)
        for (int subDock = 0; subDock < ImportExport::kBerths; ++subDock) {
            const auto berth =
                ImportExport::berthAt(city, player, moment, /*capitalShardID=*/anyPlace, dockTarget, subDock);
            if (berth.isOpen && berth.freeAt < cardEnd) return true;
        }
    return false;
}

/// Returns whether the card is for a building of the city centre that can't get donations yet.
bool isForLockedBuilding(const Shard& city, const CardDefinitionData& card)
{
    if (!card.cityCentreCard) return false;
    const std::vector<Building> buildings = findByBuildingTypeList(city, getBuildingOfSection(sectionOf(card)));
    return !buildings.empty() && BuildingDonations::isLocked(city, buildings.front());
}

/// Returns nothing if the card needs a store and the player has none here.
std::optional<Gain> findGainHere(const Shard& city, const Player& player, Cards type)
{
    const CardDefinitionData* card = getCardDefinition(type);
    if (!card || (card->affectsShards && !city.isHomeOf(player.userID))) return {};
    return findGain(city, player, *card);
}

}

std::optional<PlayCard::InPlay> PlayCard::findInPlay(const Shard& city, const Player& player, const Moment& moment,
                                                     Cards type)
{
    const CardDefinitionData* card = getCardDefinition(type);
    if (!card || card->durationSecs == 0) return {};
    if (isForAll(city, *card)) {
        const CardDefinitionData* running = getRunningCityCard(city, sectionOf(*card));
        if (!running) return {};
        return InPlay{running->cardType,
                      positionInQueue(city, *card) == 0 ? ERROR_CODE__PLAY_CARD__WILL_REPLACE_INPLAY_CARD
                                                        : ERROR_CODE__PLAY_CARD__WILL_QUEUE_INPLAY_CARD,
                      (getCityInPlayCard(city, sectionOf(*card))->endTick - city.gameTick()) * 1ms};
    }
    if (card->affectsShards) {
        const auto slot = city.getUserShardResources(player.userID);
        auto cards = slot ? suburbCardsInPlay(*slot, city.gameTick()) : std::vector<ShardInPlayCard>();
        const auto conflict = findConflict(cards, *card);
        if (conflict == cards.end()) return {};
        return InPlay{conflict->cardType, *conflictOf(*card, conflict->cardType),
                      (conflict->endTick() - city.gameTick()) * 1ms};
    }
    auto cards = cardsActive(player.accountCards, moment.now);
    const auto conflict = findConflict(cards, *card);
    if (conflict == cards.end()) return {};
    return InPlay{conflict->cardType, *conflictOf(*card, conflict->cardType), conflict->endTime - moment.now};
}

std::optional<PlayCard::Filling> PlayCard::previewFilling(const Shard& city, const Player& player, Cards type)
{
    // A player with several suburbs has to see how little prestige the houses of a new one bring.
    if (const CardDefinitionData* card = getCardDefinition(type, CardEffectType::Prestige_Boost);
        card && city.isHomeOf(player.userID)) {
        const double held = amountHeld(city, player, Commodities::Prestige);
        return Filling{Commodities::Prestige, held, held + prestigeOf(city, player, *card), HUGE_VAL};
    }
    const auto gain = findGainHere(city, player, type);
    if (!gain) return {};
    return Filling{gain->commodity, gain->held, gain->heldAfter(), gain->cap};
}

PlayCard::Lack PlayCard::findLack(const Shard& city, const Player& player, const Moment& moment, Cards type)
{
    const CardDefinitionData* card = getCardDefinition(type);
    if (!card) return Lack::None;
    if (isForLockedBuilding(city, *card)) return Lack::UnlockedBuilding;
    if (const Researches weapon = getResearchOfFortCard(card->effectType);
        weapon != Researches::NONE && getResearchLevel(player.researches, weapon) < 1)
        return Lack::Weapon;
    switch (card->effectType) {
    case CardEffectType::Warehouse_Capacity_Boost:  // multiplying an empty capacity has no effect
        return GetCommodityStorageCap(city, player, card->commodity) < 1 ? Lack::Store : Lack::None;
    case CardEffectType::Production_Rate_Boost:
        return isProducedHere(city, player, card->commodity) ? Lack::None : Lack::Producers;
    case CardEffectType::Explorer_Speed_Boost:
    case CardEffectType::Explorer_Collection_Boost:
        return lackOfCollectors(player, moment.now + card->durationSecs * 1s);
    case CardEffectType::ImportExport_CargoCapacity_Boost:
        if (ShardIdentifier::isFeedInShard(city.ShardID)) return Lack::WayOffIsland;
        return canImportMeanwhile(city, player, moment, *card) ? Lack::None : Lack::BerthInTime;
    case CardEffectType::Army_Speed_Boost:
        return ShardIdentifier::isFeedInShard(city.ShardID) ? Lack::WayOffIsland : Lack::None;
    case CardEffectType::Building_Construction_Speed_Boost:
        return canBuildMeanwhile(city, player, *card) ? Lack::None : Lack::BuildTeams;
    case CardEffectType::Research_Speed_Boost:
    case CardEffectType::Research_Queue:
        return player.researchPoints < 1 && player.researchQueue.empty() ? Lack::ResearchPoints : Lack::None;
    default: return Lack::None;
    }
}

std::optional<Loss> PlayCard::findLoss(const Shard& city, const Player& player, Cards type)
{
    const auto gain = findGainHere(city, player, type);
    if (!gain) return {};
    // Command and tactical points grow by themselves, so losing a single one of them is no reason for a warning.
    const bool growsByItself =
        gain->commodity == Commodities::fakeCommandPoints || gain->commodity == Commodities::fakeTacticalPoints;
    const double lost = gain->held + gain->added - gain->cap;
    const bool isWorthWarning = growsByItself ? lost > 1 : lost >= 1;
    return isWorthWarning ? std::optional(Loss{gain->commodity, int(lost)}) : std::nullopt;
}

int64_t PlayCard::findLostTime(const Shard& city, const Player& player, const Moment& moment, Cards type)
{
    const CardDefinitionData* card = getCardDefinition(type);
    const auto workLeft = card ? findWorkLeft(city, player, moment.now, *card) : std::nullopt;
    const int64_t lost = workLeft ? card->iEffectValue - *workLeft : 0;
    // Work hardly ever lasts exactly as long as a card, so a loss of up to half of its time doesn't count.
    return card && lost > card->iEffectValue / 2 ? lost : 0;
}

ErrorCodes PlayCard::check(const Shard& city, const Player& player, const Moment& moment, const Params& request)
{
    const CardDefinitionData* card = getCardDefinition(request.cardType);
    if (!card || !card->available) return ERROR_CODE__PLAY_CARD__INVALID_CARD_TYPE;
    if (player.rank < card->minimumRank) return ERROR_CODE__PLAY_CARD__RANK_TOO_LOW;
    if (const ErrorCodes refusal = checkPlace(city, player, *card); refusal != kAccepted) return refusal;
    if (const auto instant = checkInstant(city, player, *card)) return *instant;
    if (card->durationSecs == 0) return ERROR_CODE__PLAY_CARD__INVALID_CARD_TYPE;
    const auto conflict = findInPlay(city, player, moment, request.cardType);
    const ErrorCodes outcome = conflict ? conflict->outcome : kAccepted;
    if (outcome == ERROR_CODE__PLAY_CARD__WILL_REPLACE_INPLAY_CARD && request.playMode != CardPlayModes::replace)
        return outcome;  // the player hasn't agreed to it
    if (isForAll(city, *card))
        return canQueueCityCard(city, request.cardType) ? kAccepted : ERROR_CODE__PLAY_CARD__NO_SLOTS_AVAILABLE;
    if (conflict) return outcome == ERROR_CODE__PLAY_CARD__CARD_TYPE_ALREADY_INPLAY ? outcome : kAccepted;
    const bool isFull =
        card->affectsShards && suburbCardsInPlay(*city.getUserShardResources(player.userID), city.gameTick()).size() >=
                                   size_t(ShardResources::SR_NUM_CITY_CARDS);
    return isFull ? ERROR_CODE__PLAY_CARD__NO_SLOTS_AVAILABLE : kAccepted;
}

ErrorCodes PlayCard::grant(Shard& city, Player& player, const Moment& moment, const Params& request, ReturnData& reply)
{
    const CardDefinitionData& card = *getCardDefinition(request.cardType);
    const bool isInstant = checkInstant(city, player, card).has_value();
    if (isInstant) {
        playInstant(city, player, moment.now, card);
    } else if (isForAll(city, card)) {
        if (!queueCityCard(city, request.cardType, city.findPlayer(player.userID)))
            return ERROR_CODE__PLAY_CARD__NO_SLOTS_AVAILABLE;
    } else if (card.affectsShards) {
        playOnCity(city, player, card);
    } else {
        playOnAccount(player, moment.now, card);
    }
    updatePointLimits(player);
    if (card.effectType == CardEffectType::Fort_Build_Completion_Boost) reply.fortSetups = player.forts;
    reply.cardPlayed = request.cardType;
    return kAccepted;
}

void PlayCard::apply(Shard& city, int64_t userID, const ReturnData& granted)
{
    if (auto slot = city.getUserShardResources(userID); slot && granted.shardCardData)
        slot->setFromByteArray(*granted.shardCardData);
    if (granted.cityCardData) setCityCardsFromByteArray(city, *granted.cityCardData);
    if (const auto* card = getCardDefinition(granted.cardPlayed, CardEffectType::Building_Complete))
        completeSomePlayerBuildingConstructionTime(city, city.findPlayer(userID), card->iEffectValue, kAllSites);
}

void PlayCard::updateStatistics(Player& player, const Params&, const ReturnData& reply)
{
    const CardDefinitionData* card = getCardDefinition(reply.cardPlayed);
    if (!card) return;
    countInGroup(player, Statistics::STAT_GROUP_CardsPlayed, toInt(card->cardType));
    for (const CardEffectType kind : kindsForQuests(*card))
        countInGroup(player, Statistics::STAT_GROUP_Card_Categories, toInt(kind));
}
