#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/records/TradeCalls.h"

#include <functional>

class Client;
struct EmpireStatus;

/// The hall of tribute, and what a senator does there. Whatever comes of it is right at once, also when its panel has
/// closed before the answer: the world's next files would tell it seconds later.
class TributeHall : public ClientPart {
public:
    explicit TributeHall(Client& client) : m_client(client) {}

    /// Both return whether the order is on its way; `then` hears the answer.
    bool collect(const TributeHall_CollectCommodityParams& request, const Lifetime& owner,
                 std::function<void(const TributeHall_CollectCommodity_ReturnData&)> then);
    bool vote(const TributeHall_CastVoteParams& request, const Lifetime& owner,
              std::function<void(const TributeHall_CastVote_ReturnData&)> then);

    /// What is left there, and when it is filled again.
    void takeOver(const EmpireStatus& status);

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    /// Once the shelves are filled again, asks whose turn it is.
    void update() override;
    void forget() override;

private:
    void putInto(int64_t cityID, Commodities commodity, int amount);

    Client& m_client;
    DateTime m_nextQuestion;  // minimum = none is planned
    Lifetime m_lifetime;
};
