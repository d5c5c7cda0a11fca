#pragma once

#include "base/DateTime.h"
#include "base/Lifetime.h"
#include "client/ClientPart.h"

#include <cstdint>
#include <optional>

class ClientUserData;
class Shard;

/// What has to be asked for between two deeds: balances that have changed on the server, the legion of a new
/// barracks, Vavurod bought outside, the tribute hall after its reset, and how a newcomer's island fares.
class Monitors : public ClientPart {
public:
    explicit Monitors(ClientUserData& user) : m_user(user) {}

    void currencyChanges() { m_haveBalancesChanged = true; }
    /// The player has gone to pay on a web page.
    void externalVevovoPurchaseTriggered();

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void hear(const CommonReturnData& reply) override;
    void update() override;
    /// After each update of the city that is shown.
    void watchBarracks(const Shard& shard);
    void forget() override;

private:
    /// Whether it is longer ago than that; then it begins anew.
    bool isDue(std::optional<int64_t>& last, int64_t interval) const;
    void refreshBalances();
    void lookIntoBooks();
    void askForVavurod();
    void askForHomeLegion();
    void refreshTributeHall();
    void pollIsland();

    ClientUserData& m_user;

    // All by the steady clock, in milliseconds, but for the server's dates.
    bool m_haveBalancesChanged = false;
    bool m_isAnswerLost = false;  // of a call that may have changed anything
    std::optional<int64_t> m_lastBalances;
    int64_t m_lastAnswer = 0;  // of any call

    int m_vavurodQuestions = 0;  // left to ask
    std::optional<int64_t> m_lastVavurod;

    int m_barracksID = 0;  // under construction; 0 = none
    int64_t m_barracksShardID = -1;
    bool m_isLegionDue = false;
    std::optional<int64_t> m_lastLegion;

    DateTime m_tributeRefresh;  // minimum = none is planned
    std::optional<int64_t> m_lastPoll;
    Lifetime m_lifetime;
};
