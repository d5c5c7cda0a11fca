#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/records/Legions.h"

#include <map>

class ClientUserData;
class Shard;

/// All legions that the client has heard of: the player's own, which the server's replies tell whole and which stand in
/// Player, and those of others, which stand in Things.
class PlayerLegions : public ClientPart {
public:
    explicit PlayerLegions(ClientUserData& user);

    /// His own, then those of others.
    std::vector<Legion> AllCurrentLegions() const;

    // ---- Looking up. Pointers hold until the next reply; keep the id.
    const Legion* getLegion(int32_t legionID) const;
    const Legion* getThisPlayersLegionInShard(int64_t shardID) const;
    const Legion* getThisPlayersLegionFromShardID(int64_t homeShardID) const;
    std::vector<Legion> GetAllMyLegions() const;
    std::vector<Legion> LegionsFromShard(int64_t homeShardID) const;
    bool isPlayerLegion(const Legion& legion) const;

    // ---- News from the server
    /// Whatever a reply tells of the player's legions.
    template <class Reply> void takeOver(const Reply& reply)
    {
        if constexpr (requires { setLegions(reply.legions); }) setLegions(reply.legions, false, reply.unique);
        if constexpr (requires { setLocalUserLegion(*reply.legion); })
            if (reply.legion && isPlayerLegion(*reply.legion)) setLocalUserLegion(*reply.legion, reply.unique);
    }
    /// The player's legions, complete: one that is missing is gone. No list, no news. Answers may overtake each other:
    /// what a newer one has told of a legion stays.
    void setLegions(const std::optional<std::vector<Legion>>& legions, bool initial = false, int32_t answer = -1);
    void setLocalUserLegion(Legion legion, int32_t answer = -1);
    void setOtherUserLegion(const Legion& legion);
    void importLegionMarchingForts(const CityDefenseSetups_Forts& marchingFort, int32_t legionID);

    /// The world has told where legions are and how they are.
    void readThings();

    // ---- Asking the server
    /// Panels that show legions ask at most once a minute.
    bool canRefreshLegions() const;
    void forceLegionRefillRefresh();

    /// After each update of the city that is shown: a new barracks brings a legion.
    void watchBarracks(const Shard& shard);

    /// Lets time pass for legions on the march and forts under repair. Once a frame.
    void update() override;
    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void forget() override;

    // The game doesn't use this yet.
    /// Its place among the legions of its home, from 0.
    int getLocalLegionDisplayID(const Legion& legion) const;

private:
    std::vector<Legion>& own() const;
    Legion* findOwn(int32_t legionID) const;
    bool isNews(int32_t legionID, int32_t answer);
    void settle(Legion& legion) const;
    void settleFort(Legion& legion) const;
    void updateLegionFromEmpire(const Legion& told);
    void show();
    void changed();
    void tellOfItsEnd(const Legion& before, const Legion& now) const;
    void askForHomeLegion();

    ClientUserData& m_user;
    std::map<int32_t, int32_t> m_newest;      // by legion, the number of the answer that told of it
    std::vector<int32_t> m_repairing;         // whose fort was seen under repair
    std::optional<int64_t> m_lastSetLegions;  // by the steady clock
    std::optional<int64_t> m_lastForcedRefresh;

    int m_barracksID = 0;  // under construction; 0 = none
    int64_t m_barracksShardID = -1;
    bool m_isLegionDue = false;
    Pause m_pauseForLegion;
    Lifetime m_lifetime;
};
