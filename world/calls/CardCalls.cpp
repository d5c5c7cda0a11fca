#include "model/actions/PlayCard.h"
#include "model/city/CityCards.h"
#include "model/rules/Cards.h"
#include "model/rules/ShardIdentifier.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/news/CardReports.h"
#include "world/players/Progress.h"

using enum ErrorCodes;

namespace {

/// In a town nobody has a place. Who has played a card there is known by his place in the city that owns it.
void signCardOfTown(World& world, const Citizen& citizen, Shard& town, const CardDefinitionData& played)
{
    const City* owner = world.cities.read(world.places.ownerOf(town.ShardID));
    if (!owner) return;
    const auto section = CardCityCentreSections(played.data);
    int place = 0;
    for (CityInPlayCard card : getCityInPlayCards(town, section)) {
        if (card.cardType == played.cardType && card.playerID == PlayerID::Nobody) {
            card.playerID = owner->shard.findPlayer(citizen.userID);
            setCityInPlayCard(town, section, place, card);
        }
        ++place;
    }
}

/// The cards that a player holds belong to his account, whatever world he plays in.
void playHeldCard(CallTable& calls, World& world, Citizen& citizen, PlayCardParams request, PlayCard_ReturnData& reply)
{
    reply.cardPlayed = request.cardType;  // in a refusal, too: the client takes it back
    auto account = world.accounts.findByToken(request.token, 0, world.machineNow());
    if (!account || account->id != citizen.accountID) return setError(reply, ERROR_CODE_INVALID_LOGIN_TOKEN);
    const CardDefinitionData* card = getCardDefinition(request.cardType);
    if (!card || !card->available) return setError(reply, ERROR_CODE__PLAY_CARD__INVALID_CARD_TYPE);
    if (countOf(account->goods.cards, toInt(request.cardType)) < 1)
        return setError(reply, ERROR_CODE__PLAY_CARD__NO_MATCHING_CARD);
    City* city = world.city(request.thisShardID);
    // His houses fill with prestige wherever he is.
    if (card->effectType == CardEffectType::Prestige_Boost && city &&
        !city->shard.getUserShardResources(citizen.userID))
        city = world.city(request.thisShardID = citizen.cityData.front().thisShardID);
    const auto met = city ? PlayCard::findInPlay(city->shard, citizen, world.moment(), request.cardType) : std::nullopt;
    calls.perform<PlayCard>(citizen, request, reply);
    if (!reply.Success) return;
    finishResearches(world, citizen);  // it may have hurried one
    if (card->affectsShards && ShardIdentifier::isResourceShard(request.thisShardID))
        signCardOfTown(world, citizen, city->shard, *card);
    addTo(account->goods.cards, toInt(request.cardType), -1);
    world.accounts.save(*account);
    const ErrorCodes outcome = met ? met->outcome : kAccepted;
    const bool worksInCity = card->affectsShards || card->cityCentreCard;
    reportCard(world, citizen,
               outcome == ERROR_CODE__PLAY_CARD__WILL_EXTEND_INPLAY_CARD    ? ReportTypes::Cards_Card_Played_Extended
               : outcome == ERROR_CODE__PLAY_CARD__WILL_REPLACE_INPLAY_CARD ? ReportTypes::Cards_Card_Played_Replaced
                                                                            : ReportTypes::Cards_Card_Played,
               request.cardType, worksInCity ? request.thisShardID : -1, world.now());
}

}

void addCardCalls(CallTable& calls, World& world)
{
    calls.on<PlayCardParams>([&](Citizen& citizen, const auto& request, auto& reply) {
        // Card 0 only asks how things stand after a card has ended.
        if (request.cardType != Cards::None) playHeldCard(calls, world, citizen, request, reply);
        else reply.updateID = world.updateID();
        if (!reply.Success) return;
        reply.inPlayAccountCards = citizen.accountCards;
        reply.legions = citizen.legions;
        reply.shardID = request.thisShardID;
        const City* city = world.city(request.thisShardID);
        if (!city) return;
        reply.cityCardData = getCityCardsAsByteArray(city->shard);
        if (const auto slot = city->shard.getUserShardResources(citizen.userID))
            reply.shardCardData = slot->getAsByteArray();
    });
}
