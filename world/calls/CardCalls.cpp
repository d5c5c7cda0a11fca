#include "model/actions/PlayCard.h"
#include "model/city/CityCards.h"
#include "model/rules/Cards.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/news/CardReports.h"

using enum ErrorCodes;

namespace {

/// The cards that a player holds belong to his account, whatever world he plays in.
void playHeldCard(CallTable& calls, World& world, Citizen& citizen, const PlayCardParams& request,
                  PlayCard_ReturnData& reply)
{
    auto account = world.accounts.findByToken(request.token, 0, world.machineNow());
    if (!account || account->id != citizen.accountID) return setError(reply, ERROR_CODE_INVALID_LOGIN_TOKEN);
    const CardDefinitionData* card = getCardDefinition(request.cardType);
    if (!card || !card->available) return setError(reply, ERROR_CODE__PLAY_CARD__INVALID_CARD_TYPE);
    if (countOf(account->goods.cards, toInt(request.cardType)) < 1)
        return setError(reply, ERROR_CODE__PLAY_CARD__NO_MATCHING_CARD);
    const City* city = world.city(request.thisShardID);
    const auto met = city ? PlayCard::findInPlay(city->shard, citizen, world.moment(), request.cardType) : std::nullopt;
    calls.perform<PlayCard>(citizen, request, reply);
    reply.cardPlayed = request.cardType;  // in a refusal, too: the client takes it back
    if (!reply.Success) return;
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
