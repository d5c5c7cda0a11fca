#include "model/records/ProgressCalls.h"

#include "model/actions/Warehouse.h"
#include "model/city/BuildTeams.h"
#include "model/city/CityCards.h"
#include "model/city/CityValues.h"
#include "model/rules/Cards.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/Houses.h"
#include "model/rules/Production.h"
#include "model/rules/ResearchRules.h"
#include "model/shard/PlayerSlots.h"
#include "world/CallTable.h"
#include "world/Progress.h"
#include "world/calls/Topics.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

constexpr int64_t secondsWithoutEnd = int64_t{100} * 365 * 86'400;

/// Fills up to a limit; false when there is no room at all.
bool fillUp(double& amount, double limit, double more)
{
    if (amount >= limit) return false;
    amount = std::min(limit, amount + more);
    return true;
}

/// What a card does at once. None for a card that lasts.
std::optional<ErrorCodes> playInstantCard(World& world, Citizen& citizen, Shard& shard, const CardDefinitionData& card)
{
    const auto orRefuse = [](bool isGood, ErrorCodes refusal) { return isGood ? kAccepted : refusal; };
    auto slot = *shard.getUserShardResources(citizen.userID);
    const double value = card.iEffectValue;
    const PlayerID player = shard.findPlayer(citizen.userID);
    const double coinCap = getCoinCap(getResearchLevel(citizen.researches, Researches::Coin_Cap), citizen.accountCards);
    switch (card.effectType) {
    case CardEffectType::Instant_Commodities: {
        double amount = slot.getCommodity(card.commodity);
        if (!fillUp(amount, GetCommodityStorageCap(shard, citizen, card.commodity), value))
            return ERROR_CODE__PLAY_CARD__NO_SPACE_FOR_COMMODITY;
        slot.setCommodity(card.commodity, amount);
        return kAccepted;
    }
    case CardEffectType::Coin_Boost:
        return orRefuse(fillUp(citizen.coinBase, coinCap, value), ERROR_CODE__PLAY_CARD__NO_SPACE_FOR_DENARII);
    case CardEffectType::Tax_Boost: {  // in percent of what the forum holds
        const int chest = getForumTaxCapacity(shard.getBuildingPtr(shard.findForum(player))->Type());
        return orRefuse(fillUp(citizen.coinBase, coinCap, chest * value / 100),
                        ERROR_CODE__PLAY_CARD__NO_SPACE_FOR_DENARII);
    }
    case CardEffectType::Prestige_Boost: {  // in percent of what the houses hold
        const double harvest = getTotalHousePrestigeCapacity(shard, player) * value / 100;
        citizen.prestigeLevel += harvest * kPrestigeMultiplier;
        return orRefuse(harvest > 0, ERROR_CODE__PLAY_CARD__NO_WORKING_HOUSING);
    }
    case CardEffectType::Command_Point_Boost:
        return orRefuse(fillUp(citizen.commandPointBase, citizen.commandPointCap, value),
                        ERROR_CODE__PLAY_CARD__NO_SPACE_FOR_COMMODITY);
    case CardEffectType::Tactical_Points_Boost:
        return orRefuse(fillUp(citizen.tacticalPointBase, citizen.tacticalPointCap, value),
                        ERROR_CODE__PLAY_CARD__NO_SPACE_FOR_COMMODITY);
    case CardEffectType::Research_Points_Boost: citizen.researchPoints += card.iEffectValue; return kAccepted;
    case CardEffectType::Research_Completion_Time_Boost:
        if (citizen.currentResearch == Researches::NONE) return ERROR_CODE__PLAY_CARD__NO_ONGOING_RESEARCH;
        citizen.researchEndTime = citizen.researchEndTime.plusSeconds(-int64_t{card.iEffectValue});
        finishResearches(world, citizen);
        return kAccepted;
    case CardEffectType::Research_Complete:
        if (citizen.currentResearch == Researches::NONE) return ERROR_CODE__PLAY_CARD__NO_ONGOING_RESEARCH;
        citizen.researchEndTime = world.now();
        finishResearches(world, citizen);
        return kAccepted;
    case CardEffectType::Building_Complete:
        return orRefuse(!completeSomePlayerBuildingConstructionTime(shard, player, card.iEffectValue, -1).empty(),
                        ERROR_CODE__PLAY_CARD__NO_BUILDING_TO_COMPLETE);
    default: return {};
    }
}

/// Of one kind only one card is in play: the same one lasts longer, another takes its place if the player says so.
template <class InPlay> const InPlay* findRival(const std::vector<InPlay>& cards, const CardDefinitionData& card)
{
    for (const InPlay& its : cards) {
        const CardDefinitionData* other = getCardDefinition(its.cardType);
        const bool isRival = card.uniqueGrouping == CardUniqueGrouping::SelfUnique
                                 ? its.cardType == card.cardType
                                 : other && other->uniqueGrouping == card.uniqueGrouping;
        if (isRival && card.uniqueGrouping != CardUniqueGrouping::MultiPlayable) return &its;
    }
    return nullptr;
}

ErrorCodes checkRival(const CardDefinitionData& card, Cards rival, CardPlayModes mode)
{
    if (rival == card.cardType)
        return card.timeExtensibility == CardTimeExtensibility::None ? ERROR_CODE__PLAY_CARD__CARD_TYPE_ALREADY_INPLAY
                                                                     : kAccepted;
    if (card.timeExtensibility != CardTimeExtensibility::Group) return ERROR_CODE__PLAY_CARD__CARD_TYPE_ALREADY_INPLAY;
    return mode == CardPlayModes::replace ? kAccepted : ERROR_CODE__PLAY_CARD__WILL_REPLACE_INPLAY_CARD;
}

ErrorCodes playOnAccount(World& world, Citizen& citizen, const CardDefinitionData& card, CardPlayModes mode)
{
    std::erase_if(citizen.accountCards, [](const InPlayAccountCard& its) { return its.expired; });
    const int64_t seconds = card.durationSecs < 0 ? secondsWithoutEnd : card.durationSecs;
    if (const InPlayAccountCard* rival = findRival(citizen.accountCards, card)) {
        if (const ErrorCodes refusal = checkRival(card, rival->cardType, mode); refusal != kAccepted) return refusal;
        auto& entry = citizen.accountCards[size_t(rival - citizen.accountCards.data())];
        if (entry.cardType == card.cardType) return entry.endTime = entry.endTime.plusSeconds(seconds), kAccepted;
        citizen.accountCards.erase(citizen.accountCards.begin() + (rival - citizen.accountCards.data()));
    }
    InPlayAccountCard& played = citizen.accountCards.emplace_back();
    played.inPlayCardID = ++citizen.lastQueueID;
    played.userID = citizen.userID;
    played.cardType = card.cardType;
    played.startTime = world.now();
    played.endTime = world.now().plusSeconds(seconds);
    return kAccepted;
}

ErrorCodes playOnCity(Citizen& citizen, Shard& shard, const CardDefinitionData& card, CardPlayModes mode)
{
    if (card.cityCentreCard)
        return queueCityCard(shard, card.cardType, shard.findPlayer(citizen.userID))
                   ? kAccepted
                   : ERROR_CODE__PLAY_CARD__NO_SLOTS_AVAILABLE;
    if (!canPlayCardOnPlayerShard(card)) return ERROR_CODE__PLAY_CARD__CANT_PLAY_CARDS_ON_THIS_SHARD;
    auto slot = *shard.getUserShardResources(citizen.userID);
    removeExpiredCards(slot, shard.gameTick());
    ShardInPlayCard played;
    played.startTick = shard.gameTick();
    played.duration = int64_t{card.durationSecs} * 1000;
    played.cardType = card.cardType;
    const std::vector<ShardInPlayCard> cards = getShardInPlayCards(slot);
    if (const ShardInPlayCard* rival = findRival(cards, card)) {
        if (const ErrorCodes refusal = checkRival(card, rival->cardType, mode); refusal != kAccepted) return refusal;
        if (rival->cardType == card.cardType) {
            played.startTick = rival->startTick;
            played.duration += rival->duration;
        }
        cancelShardCard(slot, *rival, shard.gameTick());
        removeExpiredCards(slot, shard.gameTick() + 1);
    }
    return addCard(slot, played) ? kAccepted : ERROR_CODE__PLAY_CARD__NO_SLOTS_AVAILABLE;
}

ErrorCodes playCard(World& world, Citizen& citizen, const PlayCardParams& request, PlayCard_ReturnData& reply)
{
    auto account = world.accounts.findByToken(request.token, 0, world.now());
    if (!account || account->id != citizen.accountID) return ERROR_CODE_INVALID_LOGIN_TOKEN;
    const CardDefinitionData* card = getCardDefinition(request.cardType);
    if (!card || !card->available) return ERROR_CODE__PLAY_CARD__INVALID_CARD_TYPE;
    if (countOf(account->goods.cards, toInt(request.cardType)) < 1) return ERROR_CODE__PLAY_CARD__NO_MATCHING_CARD;
    reply.cardPlayed = request.cardType;  // in a refusal, too: the client takes it back
    if (citizen.rank < card->minimumRank) return ERROR_CODE__PLAY_CARD__RANK_TOO_LOW;
    City* city = world.city(request.thisShardID);
    if (!city || !city->shard.getUserShardResources(citizen.userID))
        return ERROR_CODE__PLAY_CARD__INVALID_USER_FOR_SHARD;

    ErrorCodes refusal = kAccepted;
    if (const auto instant = playInstantCard(world, citizen, city->shard, *card)) refusal = *instant;
    else if (card->durationSecs == 0) refusal = ERROR_CODE__PLAY_CARD__INVALID_CARD_TYPE;
    else
        refusal = card->affectsShards ? playOnCity(citizen, city->shard, *card, request.playMode)
                                      : playOnAccount(world, citizen, *card, request.playMode);
    if (refusal != kAccepted) return refusal;
    addTo(account->goods.cards, toInt(request.cardType), -1);
    world.accounts.save(*account);
    return kAccepted;
}

}

void addCardCalls(CallTable& calls, World& world)
{
    calls.on<PlayCardParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        // Card 0 only asks how things stand after a card has ended.
        if (request.cardType != Cards::None)
            if (const ErrorCodes refusal = playCard(world, citizen, request, reply); refusal != kAccepted)
                return setError(reply, refusal);
        updatePointLimits(citizen);
        reply.inPlayAccountCards = citizen.accountCards;
        reply.legions = citizen.legions;
        reply.researches = citizen.researches;
        reply.researchQueue = citizen.researchQueue;
        reply.currentResearch = citizen.currentResearch;
        reply.researchEndTime = citizen.researchEndTime;
        reply.numCompletedResearches = citizen.numCompletedResearches;
        reply.shardID = request.thisShardID;
        reply.updateID = world.updateID();
        if (City* city = world.city(request.thisShardID))
            if (const auto slot = city->shard.getUserShardResources(citizen.userID)) {
                reply.shardCardData = slot->getAsByteArray();
                reply.cityCardData = getCityCardsAsByteArray(city->shard);
            }
    });
}
