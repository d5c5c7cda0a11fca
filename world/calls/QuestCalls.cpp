#include "model/actions/QuestAction.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/homes/Homes.h"
#include "world/players/Guide.h"
#include "world/players/Quests.h"

using enum ErrorCodes;

namespace {

/// Adds prize cards to the player's account. Some are played at once, unless they can't be or would replace another
/// card.
void giveCards(const CallTable& calls, World& world, Citizen& citizen, Account& account,
               const QuestActionParams& request, const QuestItem& quest, QuestAction_ReturnData& reply)
{
    using enum Quest_Prize_Type;
    for (const QuestPrizeItem& prize : quest.prizes) {
        if (prize.prizeType != Cards && prize.prizeType != InstantPlayCard) continue;
        addTo(account.goods.cards, prize.prizeItem, prize.prizeAmount);
        reply.cardChanges = true;
    }
    if (!reply.cardChanges) return;
    world.accounts.save(account);
    PlayCardParams play{
        .token = request.token, .thisShardID = request.thisShardID, .playMode = CardPlayModes::defaultMode};
    for (const QuestPrizeItem& prize : quest.prizes) {
        if (prize.prizeType != InstantPlayCard) continue;
        play.cardType = ::Cards(prize.prizeItem);
        for (int i = 0; i < prize.prizeAmount; ++i) {
            auto played = calls.serve(citizen, play);  // the server's own call, so it needs no session
            if (!played.Success) break;
            CallTable::fillIn(citizen, played);
            reply.cardPrizeReturnData = std::move(played);
        }
    }
}

}

void addQuestCalls(CallTable& calls, World& world)
{
    calls.on<QuestActionParams>([&calls, &world](Citizen& citizen, QuestActionParams request, auto& reply) {
        request.thisShardID = findCityWithStore(world, citizen, request.thisShardID);
        auto account = world.worlds.accountOf(request.token);
        const bool hasAccount = citizen.accountID != 0;  // simulated citizens have none
        if (hasAccount && (!account || account->id != citizen.accountID))
            return setError(reply, ERROR_CODE_INVALID_LOGIN_TOKEN);
        calls.perform<QuestAction>(citizen, request, reply);
        if (!reply.Success) return;
        if (const QuestItem* quest = getQuestItemData(reply.prizeClaimed)) {
            if (account) giveCards(calls, world, citizen, *account, request, *quest, reply);
            completeQuest(citizen, quest->stageName, world.now());
        }
        refreshQuests(world, citizen);
        reply.quests = citizen.quests;
    });
    calls.on<TutorialActionParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (const ErrorCodes refusal = answerGuideAction(world, citizen, request, reply); refusal != kAccepted)
            setError(reply, refusal);
    });
}
