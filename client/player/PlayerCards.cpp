#include "client/player/PlayerCards.h"

#include "base/Find.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "model/records/ProgressCalls.h"
#include "model/rules/Belongings.h"
#include "model/rules/Cards.h"
#include "model/rules/ErrorCodes.h"
#include "net/Networking.h"

namespace {

constexpr auto kBetweenQuestions = 30s;
constexpr auto kGrace = 10s;  // so that the server ends a card first

/// The effects of these cards end at once, not with the next building or battle.
constexpr CardEffectType kEndingAtOnce[] = {CardEffectType::Coin_Capacity_Boost,
                                            CardEffectType::Research_Speed_Boost,
                                            CardEffectType::Command_Point_Capacity_Boost,
                                            CardEffectType::Command_Point_Cost_Reduction,
                                            CardEffectType::Battle_Rewards_Boost_Triumph_Noted,
                                            CardEffectType::Tactical_Points_Faster_Refresh,
                                            CardEffectType::Tactical_Points_Capacity_Boost,
                                            CardEffectType::Army_Speed_Boost,
                                            CardEffectType::Fort_Build_Speed_Boost,
                                            CardEffectType::Fort_Tower_Fire_Speed_Boost,
                                            CardEffectType::Fort_Spike_Trap_Damage_Boost,
                                            CardEffectType::Fort_Fire_Trap_Damage_Boost};

bool endsAtOnce(const InPlayAccountCard& card)
{
    const CardDefinitionData* definition = getCardDefinition(card.cardType);
    return definition && contains(kEndingAtOnce, definition->effectType);
}

}

void PlayerCards::onReply(const CommonReturnData& reply)
{
    // If an order was refused because the client's research queue is outdated, the answer about cards brings the
    // current one.
    const bool isQueueOutdated = reply.ErrorCode == toInt(ErrorCodes::ERROR_CODE_RESEARCH_QUEUE__MISMATCHED_QUEUES);
    const bool isMissingAnswer = m_user.isOvertaken(reply) || isAnswerLost(reply);
    if (reply.cardChanges || isQueueOutdated || isMissingAnswer) m_areOutdated = true;
}

void PlayerCards::update()
{
    const DateTime expiredBefore = m_user.context.serverClock.getCurrentSystemTime() - kGrace;
    for (InPlayAccountCard& card : m_user.accountCards) {
        if (card.expired || !isExpired(card, expiredBefore)) continue;
        card.expired = true;  // the rules ignore it from now on; the server tells which effects have ended
        if (endsAtOnce(card)) m_areOutdated = true;
    }
    if (m_isAsking || !m_areOutdated || !m_pause.restartIfOver(m_user.context.clock, kBetweenQuestions)) return;

    m_areOutdated = false;
    m_isAsking = true;
    // Without a card, the call only asks for the effects of the cards in play.
    const PlayCardParams request{.thisShardID = m_user.game.PlayingShardID, .cardType = Cards::None};
    m_user.context.calls.send(CallKind::refresh(), request, m_lifetime, [this](const PlayCard_ReturnData& reply) {
        m_isAsking = false;
        if (!reply.Success) return;
        m_user.takeBalances(reply);
        m_user.takePossessions(reply);
        m_user.context.notices.changed(Topic::Cards);
    });
}

void PlayerCards::forget()
{
    m_areOutdated = m_isAsking = false;
    m_pause.end();
}
