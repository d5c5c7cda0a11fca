#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/records/Empire.h"

#include <functional>
#include <optional>

class ClientUserData;

/// The player's explorers: how many each city has, and the parties that are out for goods.
class PlayerExplorers : public ClientPart {
public:
    explicit PlayerExplorers(ClientUserData& user) : m_user(user) {}

    std::vector<Explorer> ShardExplorersForShardID(int64_t shardID) const;
    /// As the map shows them: a newcomer's come from the place that stands for his city.
    std::vector<Explorer> onMap() const;

    /// Those of a city, and those of them who are at home. Without a camp they can't be sent.
    int NumExplorers(int64_t shardID) const;
    int NumAvailableExplorers(int64_t shardID) const;

    /// A reply's list is whole: who is missing is gone. No list, no news.
    void import(const std::optional<std::vector<Explorer>>& parties);
    void importFeedinSettlements(const std::optional<FeedInSettlements>& settlements);
    const std::optional<FeedInSettlements>& lastFeedInSettlements() const { return m_settlements; }
    /// The world has told how they get on.
    void readThings();

    /// Tells who shows the empire map.
    std::function<void(const FeedInSettlements&)> settlementsChanged = [](const FeedInSettlements&) {};

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    /// No file tells how a newcomer's island fares: the server is asked.
    void update() override;
    void forget() override;

    // The game doesn't use this yet.
    const std::vector<Explorer>& ShardExplorers() const;

private:
    std::vector<Explorer>& own() const;  // they stand in Player, where the rules ask for them
    void nameRealTarget(Explorer& party) const;

    ClientUserData& m_user;
    std::optional<FeedInSettlements> m_settlements;
    Pause m_pause;
    Lifetime m_lifetime;
};
