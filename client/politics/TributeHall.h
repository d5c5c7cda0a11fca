#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/records/TradeCalls.h"

#include <functional>

class Client;
struct EmpireStatus;

/// The tribute hall and the player's deeds there. The results are applied at once, even if the panel has been closed
/// before the answer; the empire's next files would show them seconds later.
class TributeHall : public ClientPart {
public:
    explicit TributeHall(Client& client) : m_client(client) {}

    /// Both return whether the order is being sent; `then` receives the answer.
    bool collect(const TributeHall_CollectCommodityParams& request, const Lifetime& owner,
                 std::function<void(const TributeHall_CollectCommodity_ReturnData&)> then);
    bool vote(const TributeHall_CastVoteParams& request, const Lifetime& owner,
              std::function<void(const TributeHall_CastVote_ReturnData&)> then);

    /// Takes the remaining goods and the time of the next restocking.
    void takeOver(const EmpireStatus& status);

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    /// After a restocking, asks the server whose turn it is.
    void update() override;
    void forget() override;

private:
    Client& m_client;
    static constexpr DateTime kNotPlanned = DateTime::maximum();
    DateTime m_restocking = kNotPlanned;    // when the shelves are next filled
    DateTime m_nextQuestion = kNotPlanned;  // when the server will be asked whose turn it is
    Lifetime m_lifetime;
};
