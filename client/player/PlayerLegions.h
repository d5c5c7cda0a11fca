#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/records/Legions.h"
#include "model/shard/EPtr.h"

#include <map>
#include <optional>
#include <set>

class ClientUserData;
class Shard;

/// All legions that the client knows. Player stores the player's own legions, with all details. Things stores the
/// legions of other players, as the empire's file describes them.
class PlayerLegions : public ClientPart {
public:
    explicit PlayerLegions(ClientUserData& user);

    /// The player's legions, followed by those of others.
    std::vector<Legion> AllCurrentLegions() const;

    // ---- Looking up. Pointers hold until the next reply; keep the id.
    const Legion* getLegion(int32_t legionID) const;                           // also of others on the empire map
    const Legion* getThisPlayersLegionInShard(int64_t shardID) const;          // the first one inside a city
    std::optional<EPtr> markerIn(const Shard& city) const;                     // of this legion
    const Legion* getThisPlayersLegionFromShardID(int64_t homeShardID) const;  // the first one with this home
    bool isPlayerLegion(const Legion& legion) const;

    // ---- News from the server
    /// Takes the player's legions from any reply that has them.
    template <class Reply> void takeOver(const Reply& reply)
    {
        if constexpr (requires { setLegions(reply.legions); })
            setLegions(reply.legions, /*initial=*/false, reply.unique);
        if constexpr (requires { setLocalUserLegion(*reply.legion); })
            if (reply.legion && isPlayerLegion(*reply.legion)) setLocalUserLegion(*reply.legion, reply.unique);
    }
    /// Takes the complete list of the player's legions: those that are missing no longer exist. Without a list nothing
    /// changes. `initial`: the list comes with the login and replaces everything. `answer` is the reply's number, -1 =
    /// none: answers may arrive out of order, and data from a newer one is kept.
    void setLegions(const List<Legion>& legions, bool initial = false, int32_t answer = -1);
    void setLocalUserLegion(Legion legion, int32_t answer = -1);
    void setOtherUserLegion(const Legion& legion);
    /// Shows the legion's new strength on the city's map before the next update.
    void showStrength(int32_t legionID, int64_t lastUpdateWithoutChange) const;
    void importLegionMarchingForts(const CityDefenseSetups_Forts& marchingFort, int32_t legionID);

    /// Tells the player which visits and attacks have ended. `before`: the player's legions before the news.
    void announceEnds(const std::vector<Legion>& before) const;

    /// Takes positions and condition of legions from the empire's file.
    void updateFromThings();

    // ---- Asking the server
    /// Returns whether a panel that shows legions may ask again; once a minute at most.
    bool canRefreshLegions() const;
    /// Asks for the player's legions: at once, or a little later if the last call was less than 18 seconds ago.
    void forceLegionRefillRefresh();

    /// Called after each update of the displayed city: new barracks bring a legion.
    void watchBarracks(const Shard& shard);

    /// Moves marching legions and repairs forts as time passes. Called once a frame.
    void update() override;
    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void forget() override;

    // Unused part of the agreed interface:
    std::vector<Legion> GetAllMyLegions() const;
    /// The legion's position among those of its home, from 0.
    int getLocalLegionDisplayID(const Legion& legion) const;
    /// Also those of other players.
    std::vector<Legion> LegionsFromShard(int64_t homeShardID) const;

private:
    std::vector<Legion>& ownLegions() const;
    void setMaxCohorts(Legion& legion) const;
    void updateFortHealth(Legion& legion) const;
    void updateLegionFromEmpire(const Legion& received);
    void showOnMap();
    void changed();
    void askForDueLegions();

    ClientUserData& m_user;
    std::map<int32_t, int32_t> m_newestAnswer;  // by legion: number of the newest answer that contained it
    std::vector<int32_t> m_repairing;           // legions whose fort was seen under repair

    Pause m_pause;  // since the legions were last requested or received
    Pause m_pauseOfForcedRefresh;
    bool m_isRefreshWaiting = false;  // the legions have to be requested again, once the pause is over

    int m_barracksID = 0;  // barracks under construction; 0 = none
    int64_t m_barracksShardID = -1;
    std::set<int64_t> m_citiesWithDueLegion;  // a legion enters them, which only the server can confirm
    Pause m_pauseForLegion;                   // between two questions about these legions
    Lifetime m_lifetime;
};
