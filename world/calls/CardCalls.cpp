#include "model/actions/PlayCard.h"
#include "model/city/CityCards.h"
#include "model/rules/Belongings.h"
#include "model/rules/Cards.h"
#include "model/rules/ShardIdentifier.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/homes/Homes.h"
#include "world/news/CardReports.h"
#include "world/players/Progress.h"
#include "world/war/Forts.h"

using enum ErrorCodes;

namespace {

/// Stores which player has played a card in a town. Players have no slot in a town, so the card holds the player's slot
/// in the city that owns the town.
void setPlayerOfTownCard(World& world, const Citizen& citizen, Shard& town, const CardDefinitionData& played,
                         bool isWaiting)
{
    const City* owner = world.cities.read(world.places.ownerOf(town.ShardID));
    if (!owner) return;
    const auto section = sectionOf(played);
    const std::vector<CityInPlayCard> queue = getCityInPlayCards(town, section);
    const int position = isWaiting ? int(queue.size()) - 1 : 0;
    CityInPlayCard card = queue[position];
    card.playerID = owner->shard.findPlayer(citizen.userID);
    setCityInPlayCard(town, section, position, card);
}

/// A running card for a whole place that a new card replaces, and the player who had played the running one.
struct Replaced {
    Citizen* player = nullptr;
    Cards card = Cards::None;
};
Replaced findReplaced(World& world, const Shard& shard, const CardDefinitionData& played,
                      const PlayCard::InPlay& inPlay)
{
    if (!isForAll(shard, played) || inPlay.outcome != ERROR_CODE__PLAY_CARD__WILL_REPLACE_INPLAY_CARD) return {};
    const City* home = world.cities.read(world.places.ownerOf(shard.ShardID));
    const PlayerID player = getCityInPlayCard(shard, sectionOf(played))->playerID;
    return {home ? world.citizens.findResident(home->shard, player) : nullptr, inPlay.card};
}

/// Returns the time until the played card ends; 0 = its usual duration.
DateTime::Duration timeUntilEnd(const Shard& shard, const CardDefinitionData& played, const PlayCard::InPlay& inPlay)
{
    if (inPlay.outcome == ERROR_CODE__PLAY_CARD__WILL_EXTEND_INPLAY_CARD)
        return inPlay.timeLeft + played.durationSecs * 1s;
    if (inPlay.outcome != ERROR_CODE__PLAY_CARD__WILL_QUEUE_INPLAY_CARD) return 0s;
    const CardCityCentreSections section = sectionOf(played);
    const int last = int(getCityInPlayCards(shard, section).size()) - 1;  // the position of the played card
    return (endOfCityCard(shard, section, last) - shard.gameTick()) * 1ms;
}

void reportPlayedCard(World& world, Citizen& citizen, const Shard& shard, const CardDefinitionData& card,
                      const PlayCard::InPlay& inPlay)
{
    using enum ReportTypes;
    ReportTypes type = Cards_Card_Played;
    if (inPlay.outcome == ERROR_CODE__PLAY_CARD__WILL_EXTEND_INPLAY_CARD) type = Cards_Card_Played_Extended;
    if (inPlay.outcome == ERROR_CODE__PLAY_CARD__WILL_REPLACE_INPLAY_CARD) type = Cards_Card_Played_Replaced;
    reportCard(world, citizen, type, card.cardType, card.affectsShards ? shard.ShardID : kWholeAccount, world.now(),
               timeUntilEnd(shard, card, inPlay));
}

/// Plays a card of the player's account.
void playHeldCard(CallTable& calls, World& world, Citizen& citizen, PlayCardParams request, PlayCard_ReturnData& reply)
{
    reply.cardPlayed = request.cardType;  // earlier clients need it after a refusal, too
    auto account = world.worlds.accountOf(request.token);
    if (!account || account->id != citizen.accountID) return setError(reply, ERROR_CODE_INVALID_LOGIN_TOKEN);
    const CardDefinitionData* card = getCardDefinition(request.cardType);
    if (!card) return setError(reply, ERROR_CODE__PLAY_CARD__INVALID_CARD_TYPE);
    if (countOf(account->goods.cards, toInt(request.cardType)) < 1)
        return setError(reply, ERROR_CODE__PLAY_CARD__NO_MATCHING_CARD);
    // A prestige boost applies to the player's own houses, also during a visit elsewhere. A newcomer may look at a city
    // of the main world.
    const bool isElsewhere = !card->affectsShards && !world.city(request.thisShardID);
    if (card->effectType == CardEffectType::Prestige_Boost || isElsewhere)
        request.thisShardID = findCityWithStore(world, citizen, request.thisShardID);
    City* city = world.city(request.thisShardID);
    if (!city) return setError(reply, ERROR_CODE_GENERIC_INVALID_SHARD);
    const PlayCard::InPlay inPlay = PlayCard::findInPlay(city->shard, citizen, world.moment(), request.cardType)
                                        .value_or(PlayCard::InPlay{Cards::None, kAccepted, 0s});
    const Replaced replaced = findReplaced(world, city->shard, *card, inPlay);
    calls.perform<PlayCard>(citizen, request, reply);
    if (!reply.Success) return;
    finishResearches(world, citizen);  // the card may have shortened one
    if (card->effectType == CardEffectType::Fort_Build_Completion_Boost)
        for (const int64_t home : foundedCities(citizen)) showForts(world, citizen, home);
    if (card->affectsShards && ShardIdentifier::isResourceShard(request.thisShardID))
        setPlayerOfTownCard(world, citizen, city->shard, *card,
                            inPlay.outcome == ERROR_CODE__PLAY_CARD__WILL_QUEUE_INPLAY_CARD);
    addTo(account->goods.cards, toInt(request.cardType), -1);
    world.accounts.save(*account);
    reportPlayedCard(world, citizen, city->shard, *card, inPlay);
    if (replaced.player && replaced.player != &citizen)
        reportCard(world, *replaced.player, ReportTypes::Cards_Card_Canceled, replaced.card, request.thisShardID,
                   world.now());
}

}

void addCardCalls(CallTable& calls, World& world)
{
    calls.on<PlayCardParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        // A request without a card only asks for the present state, after a card has ended.
        if (request.cardType != Cards::None) playHeldCard(calls, world, citizen, request, reply);
        else reply.updateID = world.updateID();
        if (!reply.Success) return;
        reply.legions = citizen.legions;
        reply.shardID = request.thisShardID;
        const City* city = world.cities.read(request.thisShardID);
        if (!city) return;
        reply.cityCardData = getCityCardsAsByteArray(city->shard);
        if (const auto slot = city->shard.getUserShardResources(citizen.userID))
            reply.shardCardData = slot->getAsByteArray();
    });
}
