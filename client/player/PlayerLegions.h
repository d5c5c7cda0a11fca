#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/records/Legions.h"

#include <functional>
#include <limits>
#include <map>

class ClientUserData;

/// All legions that the client has heard of: the player's own, which the server's replies tell whole, and those of
/// others.
class PlayerLegions : public ClientPart {
public:
    explicit PlayerLegions(ClientUserData& user);

    /// His own, which stand in Player, then those of others.
    std::vector<Legion> AllCurrentLegions() const;

    // ---- Looking up. Pointers hold until the next reply; keep the id.
    const Legion* getLegion(int32_t legionID) const;
    const Legion* getThisPlayersLegionInShard(int64_t shardID) const;
    const Legion* getThisPlayersLegionFromShardID(int64_t homeShardID) const;
    std::vector<Legion> GetAllMyLegions() const;
    std::vector<Legion> LegionsFromShard(int64_t homeShardID) const;
    std::vector<Legion> CurrentLegionsInShard(int64_t shardID) const;
    /// Its place among the legions of its home, from 0.
    int getLocalLegionDisplayID(const Legion& legion) const;
    bool isPlayerLegion(const Legion& legion) const;

    // ---- News from the server
    /// The player's legions, complete: one that is missing is gone. No list, no news, nor of a legion that a newer
    /// answer has told of: `answer` is the number of this one.
    void setLegions(const std::optional<std::vector<Legion>>& legions, bool initial = false, int32_t answer = kNewest);
    void setLocalUserLegion(Legion legion, int32_t answer = kNewest);
    void setOtherUserLegion(const Legion& legion);
    void importLegionMarchingForts(const CityDefenseSetups_Forts& marchingFort, int32_t legionID);

    /// From the empire's file, which may be older than the last reply: two files after each reply change nothing.
    void updateLegionFromEmpire(const Legion& legion);
    void finishedEmpireLegionUpdate();

    // ---- Asking the server
    /// Panels that show legions ask at most once a minute.
    bool canRefreshLegions() const;
    void forceLegionRefillRefresh();
    /// While a panel or a battle works on legions, none is refreshed under its hands.
    bool isBeingEdited = false;

    /// Tells who shows the empire map of a legion that changed here first.
    std::function<void(const Legion&)> changedHere = [](const Legion&) {};

    /// Lets time pass for legions on the march and forts under repair. Once a frame.
    void update() override;
    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void forget() override;

private:
    static constexpr int32_t kNewest = std::numeric_limits<int32_t>::max();

    std::vector<Legion>& own() const;
    Legion* find(int32_t legionID);
    Legion& add(Legion legion);
    void settle(Legion& legion);
    void settleFort(Legion& legion);
    void changed();

    ClientUserData& m_user;
    std::map<int32_t, Legion> m_others;   // by id: a file may tell of thousands
    std::map<int32_t, int32_t> m_toldBy;  // by legion: the number of the newest answer
    int32_t m_newestList = 0;             // the same of whole lists
    int m_skipNextEmpireLegionUpdate = 0;
    std::vector<int32_t> m_repairing;         // whose fort was seen under repair
    std::optional<int64_t> m_lastSetLegions;  // by the steady clock
    std::optional<int64_t> m_lastForcedRefresh;
    Lifetime m_lifetime;
};
