#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/records/Empire.h"

#include <functional>
#include <optional>

class ClientUserData;

/// The player's collectors: how many each city has, and the parties that are out for goods.
class PlayerExplorers : public ClientPart {
public:
    explicit PlayerExplorers(ClientUserData& user) : m_user(user) {}

    std::vector<Explorer> ShardExplorersForShardID(int64_t shardID) const;
    /// The parties as the empire map shows them: those of a newcomer start from the place that stands for the island.
    std::vector<Explorer> onMap() const;

    /// The collectors of a city who are at home. Without a compound they can't be sent.
    int NumAvailableExplorers(int64_t shardID) const;

    /// Takes a reply's list, which is complete: parties that are missing have ended. Without a list nothing changes.
    void import(const List<Explorer>& parties);
    void importFeedinSettlements(const std::optional<FeedInSettlements>& settlements);
    const std::optional<FeedInSettlements>& lastFeedInSettlements() const { return m_settlements; }
    /// Takes the parties' progress from the empire's file.
    void updateFromThings();

    /// Called with the goods of the villages on the newcomers' island, which the empire map shows.
    std::function<void(const FeedInSettlements&)> settlementsChanged = [](const FeedInSettlements&) {};

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    /// Asks the server for the villages of the newcomers' island, which no file contains.
    void update() override;
    void forget() override;

    // Unused part of the agreed interface:
    const std::vector<Explorer>& ShardExplorers() const;
    int NumExplorers(int64_t shardID) const;

private:
    std::vector<Explorer>& ownParties() const;  // stored in Player, since rules read them
    /// Sets the village to which a newcomer's party goes. The server only sends the village's number.
    void setVillagePosition(Explorer& party) const;

    ClientUserData& m_user;
    std::optional<FeedInSettlements> m_settlements;
    Pause m_pause;
    Lifetime m_lifetime;
};
