#include "model/actions/PlayCard.h"

#include "model/actions/Warehouse.h"
#include "model/city/BuildTeams.h"
#include "model/city/CityCards.h"
#include "model/city/CityValues.h"
#include "model/rules/Belongings.h"
#include "model/rules/Cards.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/Houses.h"
#include "model/rules/Production.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/shard/PlayerSlots.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

constexpr int64_t secondsWithoutEnd = int64_t{100} * 365 * 86'400;

// ---- Cards that do something at once

/// What a card fills up: goods, coins or points. None for a card that does something else.
struct Purse {
    double held;
    double cap;
    double more;
    ErrorCodes refusal;  // when there is no room at all

    double filled() const { return std::min(cap, held + more); }
};
std::optional<Purse> findPurse(const Shard& city, const Player& player, const CardDefinitionData& card)
{
    const double value = card.iEffectValue;
    const auto coins = [&](double more) {
        const int level = getResearchLevel(player.researches, Researches::Coin_Cap);
        return Purse{player.coinBase, getCoinCap(level, player.accountCards), more,
                     ERROR_CODE__PLAY_CARD__NO_SPACE_FOR_DENARII};
    };
    switch (card.effectType) {
    case CardEffectType::Instant_Commodities:
        return Purse{city.getUserShardResources(player.userID)->getCommodity(card.commodity),
                     GetCommodityStorageCap(city, player, card.commodity), value,
                     ERROR_CODE__PLAY_CARD__NO_SPACE_FOR_COMMODITY};
    case CardEffectType::Coin_Boost: return coins(value);
    case CardEffectType::Tax_Boost: {  // in percent of what the forum holds
        const int forum = city.findForum(city.findPlayer(player.userID));
        return coins(getForumTaxCapacity(city.getBuildingPtr(forum)->Type()) * value / 100);
    }
    case CardEffectType::Command_Point_Boost:
        return Purse{player.commandPointBase, player.commandPointCap, value,
                     ERROR_CODE__PLAY_CARD__NO_SPACE_FOR_COMMODITY};
    case CardEffectType::Tactical_Points_Boost:
        return Purse{player.tacticalPointBase, player.tacticalPointCap, value,
                     ERROR_CODE__PLAY_CARD__NO_SPACE_FOR_COMMODITY};
    default: return {};
    }
}

void fill(Shard& city, Player& player, const CardDefinitionData& card, double amount)
{
    switch (card.effectType) {
    case CardEffectType::Instant_Commodities:
        return city.getUserShardResources(player.userID)->setCommodity(card.commodity, amount);
    case CardEffectType::Command_Point_Boost: player.commandPointBase = amount; return;
    case CardEffectType::Tactical_Points_Boost: player.tacticalPointBase = amount; return;
    default: player.coinBase = amount; return;
    }
}

/// In percent of what the houses hold.
double prestigeOf(const Shard& city, const Player& player, const CardDefinitionData& card)
{
    return getTotalHousePrestigeCapacity(city, city.findPlayer(player.userID)) * double(card.iEffectValue) / 100;
}

bool isBuilding(const Shard& city, PlayerID player)
{
    const auto buildings = city.getPlayerBuildings(player);
    return std::ranges::any_of(buildings, [&](const Building& its) { return its.isConstructing(city.gameTick()); });
}

/// None for a card that lasts.
std::optional<ErrorCodes> checkInstant(const Shard& city, const Player& player, const CardDefinitionData& card)
{
    if (const auto purse = findPurse(city, player, card)) return purse->held < purse->cap ? kAccepted : purse->refusal;
    switch (card.effectType) {
    case CardEffectType::Prestige_Boost:
        return prestigeOf(city, player, card) > 0 ? kAccepted : ERROR_CODE__PLAY_CARD__NO_WORKING_HOUSING;
    case CardEffectType::Research_Points_Boost: return kAccepted;
    case CardEffectType::Research_Completion_Time_Boost:
    case CardEffectType::Research_Complete:
        return player.currentResearch != Researches::NONE ? kAccepted : ERROR_CODE__PLAY_CARD__NO_ONGOING_RESEARCH;
    case CardEffectType::Building_Complete:
        return isBuilding(city, city.findPlayer(player.userID)) ? kAccepted
                                                                : ERROR_CODE__PLAY_CARD__NO_BUILDING_TO_COMPLETE;
    default: return {};
    }
}

void playInstant(Shard& city, Player& player, DateTime now, const CardDefinitionData& card)
{
    if (const auto purse = findPurse(city, player, card)) return fill(city, player, card, purse->filled());
    switch (card.effectType) {
    case CardEffectType::Prestige_Boost:
        player.prestigeLevel += prestigeOf(city, player, card) * kPrestigeMultiplier;
        return;
    case CardEffectType::Research_Points_Boost: player.researchPoints += card.iEffectValue; return;
    case CardEffectType::Building_Complete:
        completeSomePlayerBuildingConstructionTime(city, city.findPlayer(player.userID), card.iEffectValue, -1);
        return;
    case CardEffectType::Research_Completion_Time_Boost:
        player.researchEndTime = player.researchEndTime.plusSeconds(-int64_t{card.iEffectValue});
        break;
    default: player.researchEndTime = now; break;
    }
    endResearches(player, now);
}

// ---- Cards that last

/// Of one kind only one card is in play.
template <class InPlay> const InPlay* findRivalAmong(const std::vector<InPlay>& cards, const CardDefinitionData& card)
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

std::vector<InPlayAccountCard> accountCardsAt(const Player& player, DateTime now)
{
    std::vector<InPlayAccountCard> cards = player.accountCards;
    std::erase_if(cards, [&](const InPlayAccountCard& its) { return isExpired(its, now); });
    return cards;
}

std::vector<ShardInPlayCard> cityCardsAt(const ShardResources& slot, int64_t gameTick)
{
    std::vector<ShardInPlayCard> cards = getShardInPlayCards(slot);
    std::erase_if(cards, [&](const ShardInPlayCard& its) { return its.startTick + its.duration < gameTick; });
    return cards;
}

/// The same card lasts longer, another one of its group takes its place if the player says so.
ErrorCodes checkRival(const CardDefinitionData& card, Cards rival, CardPlayModes mode)
{
    if (rival == card.cardType)
        return card.timeExtensibility == CardTimeExtensibility::None ? ERROR_CODE__PLAY_CARD__CARD_TYPE_ALREADY_INPLAY
                                                                     : kAccepted;
    if (card.timeExtensibility != CardTimeExtensibility::Group) return ERROR_CODE__PLAY_CARD__CARD_TYPE_ALREADY_INPLAY;
    return mode == CardPlayModes::replace ? kAccepted : ERROR_CODE__PLAY_CARD__WILL_REPLACE_INPLAY_CARD;
}

void playOnAccount(Player& player, DateTime now, const CardDefinitionData& card)
{
    player.accountCards = accountCardsAt(player, now);
    const int64_t seconds = card.durationSecs < 0 ? secondsWithoutEnd : card.durationSecs;
    if (const InPlayAccountCard* rival = findRivalAmong(player.accountCards, card)) {
        const auto entry = player.accountCards.begin() + (rival - player.accountCards.data());
        if (entry->cardType == card.cardType) {
            entry->endTime = entry->endTime.plusSeconds(seconds);
            return;
        }
        player.accountCards.erase(entry);
    }
    InPlayAccountCard& played = player.accountCards.emplace_back();
    played.inPlayCardID = ++player.lastQueueID;
    played.userID = player.userID;
    played.cardType = card.cardType;
    played.startTime = now;
    played.endTime = now.plusSeconds(seconds);
}

void playOnCity(Shard& city, const Player& player, const CardDefinitionData& card)
{
    auto slot = *city.getUserShardResources(player.userID);
    removeExpiredCards(slot, city.gameTick());
    ShardInPlayCard played;
    played.startTick = city.gameTick();
    played.duration = int64_t{card.durationSecs} * 1000;
    played.cardType = card.cardType;
    const std::vector<ShardInPlayCard> cards = getShardInPlayCards(slot);
    if (const ShardInPlayCard* rival = findRivalAmong(cards, card)) {
        if (rival->cardType == card.cardType) {
            played.startTick = rival->startTick;
            played.duration += rival->duration;
        }
        cancelShardCard(slot, *rival, city.gameTick());
        removeExpiredCards(slot, city.gameTick() + 1);
    }
    addCard(slot, played);
}

}

std::optional<Cards> PlayCard::findRival(const Shard& city, const Player& player, const Moment& moment, Cards type)
{
    const CardDefinitionData* card = getCardDefinition(type);
    const auto slot = city.getUserShardResources(player.userID);
    if (!card || card->durationSecs == 0 || (card->affectsShards && !slot)) return {};
    const auto typeOf = [](const auto* rival) { return rival ? std::optional(rival->cardType) : std::nullopt; };
    if (card->affectsShards) return typeOf(findRivalAmong(cityCardsAt(*slot, city.gameTick()), *card));
    return typeOf(findRivalAmong(accountCardsAt(player, moment.now), *card));
}

ErrorCodes PlayCard::check(const Shard& city, const Player& player, const Moment& moment, const Params& request)
{
    const CardDefinitionData* card = getCardDefinition(request.cardType);
    if (!card || !card->available) return ERROR_CODE__PLAY_CARD__INVALID_CARD_TYPE;
    if (player.rank < card->minimumRank) return ERROR_CODE__PLAY_CARD__RANK_TOO_LOW;
    const auto slot = city.getUserShardResources(player.userID);
    if (!slot) return ERROR_CODE__PLAY_CARD__INVALID_USER_FOR_SHARD;
    if (const auto instant = checkInstant(city, player, *card)) return *instant;
    if (card->durationSecs == 0) return ERROR_CODE__PLAY_CARD__INVALID_CARD_TYPE;
    if (card->affectsShards && card->cityCentreCard)
        return canQueueCityCard(city, request.cardType) ? kAccepted : ERROR_CODE__PLAY_CARD__NO_SLOTS_AVAILABLE;
    if (card->affectsShards && !canPlayCardOnPlayerShard(*card))
        return ERROR_CODE__PLAY_CARD__CANT_PLAY_CARDS_ON_THIS_SHARD;
    if (const auto rival = findRival(city, player, moment, request.cardType))
        return checkRival(*card, *rival, request.playMode);
    const bool isFull =
        card->affectsShards && cityCardsAt(*slot, city.gameTick()).size() >= size_t(ShardResources::SR_NUM_CITY_CARDS);
    return isFull ? ERROR_CODE__PLAY_CARD__NO_SLOTS_AVAILABLE : kAccepted;
}

ErrorCodes PlayCard::grant(Shard& city, Player& player, const Moment& moment, const Params& request, ReturnData& reply)
{
    const CardDefinitionData& card = *getCardDefinition(request.cardType);
    if (checkInstant(city, player, card)) {
        playInstant(city, player, moment.now, card);
    } else if (card.affectsShards && card.cityCentreCard) {
        if (!queueCityCard(city, request.cardType, city.findPlayer(player.userID)))
            return ERROR_CODE__PLAY_CARD__NO_SLOTS_AVAILABLE;
        reply.cityCardData = getCityCardsAsByteArray(city);
    } else if (card.affectsShards) playOnCity(city, player, card);
    else playOnAccount(player, moment.now, card);
    updatePointLimits(player);
    reply.cardPlayed = request.cardType;
    reply.shardCardData = city.getUserShardResources(player.userID)->getAsByteArray();
    return kAccepted;
}

void PlayCard::apply(Shard& city, int64_t userID, const ReturnData& reply)
{
    if (auto slot = city.getUserShardResources(userID); slot && reply.shardCardData)
        slot->setFromByteArray(*reply.shardCardData);
    if (reply.cityCardData) setCityCardsFromByteArray(city, *reply.cityCardData);
}
