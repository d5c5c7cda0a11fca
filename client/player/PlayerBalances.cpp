/*
 * Decides when the balances must be requested again. onReply() only sets marks, and update() turns
 * them into requests, so many replies in a row lead to one question. A lost answer additionally
 * makes it ask for possessions and rank, since the lost call may have changed these too.
 */
#include "client/player/PlayerBalances.h"

#include "base/SetIfDifferent.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "model/records/SessionCalls.h"
#include "net/Networking.h"

void PlayerBalances::onReply(const CommonReturnData& reply)
{
    // Stays set until update() has asked for the possessions; later replies that arrive normally
    // don't clear it.
    if (isAnswerLost(reply)) m_isAnswerLost = true;
    if (reply.currencyChanges || m_isAnswerLost) m_areOutdated = true;
    m_silence.begin(m_user.context.clock);
}

void PlayerBalances::update()
{
    // Every answer tells whether letters and reports have arrived, so one is requested even if the player does nothing.
    constexpr auto kLongestSilence = 1min;
    constexpr auto kBetweenQuestions = 30s;
    const Clock& clock = m_user.context.clock;
    if (m_silence.isOver(clock, kLongestSilence)) m_areOutdated = true;
    // The order matters: restartIfOver() restarts the pause, so it may only run when a question
    // will follow. After a question at 0 s, a change reported at 10 s is asked about at 30 s.
    if (!m_areOutdated || !m_pause.restartIfOver(clock, kBetweenQuestions)) return;
    // Cleared before sending, so that a change reported while the answer is under way sets the
    // mark again.
    m_areOutdated = false;
    if (m_isAnswerLost) {
        m_isAnswerLost = false;
        refreshPossessions();
    }
    m_user.context.calls.send(CallKind::refresh(), GetUserCurrenciesParams{}, m_lifetime,
                              [this](const GetUserCurrencies_ReturnData& reply) {
                                  if (reply.Success) m_user.takeBalances(reply);
                              });
}

/// Asks for everything that a lost answer may have contained besides the balances.
void PlayerBalances::refreshPossessions()
{
    Networking& calls = m_user.context.calls;
    calls.send(CallKind::refresh(Topic::Cities), RefreshCityOwnershipParams{}, m_lifetime,
               [this](const RefreshCityOwnership_ReturnData& reply) {
                   if (!reply.Success) return;
                   m_user.takePossessions(reply);
                   m_user.cities.importUserShardEntries(vectorOf(reply.userShardEntries));
               });
    const GetUserInfoDataParams request{.targetUserID = m_user.userID};
    calls.send(CallKind::refresh(Topic::Balances), request, m_lifetime,
               [this](const GetUserInfoData_ReturnData& reply) {
                   // setIfDifferent() stands last because it writes the rank: it runs only for a
                   // usable reply, and an unchanged rank ends here without notices.
                   if (!reply.Success || !reply.userInfo || !setIfDifferent(m_user.rank, reply.userInfo->rank)) return;
                   m_user.rankOrResearchChanged();
                   m_user.context.notices.changed(Topic::Balances);
               });
}

void PlayerBalances::forget()
{
    m_areOutdated = m_isAnswerLost = false;
    // Otherwise the next player's first question might have to wait for the rest of this pause.
    m_pause.end();
}
