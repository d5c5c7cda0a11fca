#pragma once

#include "client/world/ServerClock.h"
#include "model/empire/EmpireFile.h"
#include "model/rules/EmpireMapEnums.h"

/// Something on its way over the empire map, or standing at a place: a legion, a shipment, explorers, barbarians.
struct MoveableSpriteData {
    int64_t ID = -1;  // its kind and its own id
    MMVO objectType = MMVO::NONE;
    int32_t objectID = -1;
    int64_t userID = -1;
    int64_t startShardID = -1;  // of an invasion: maybe the number of its marker, 0 to 38
    int64_t endShardID = -1;
    DateTime startTime;
    DateTime endTime;
    int32_t objectSubType = -1;  // a shipment's trade, which way explorers go, an invasion's people
    int32_t healthPercent = 100;
    int32_t fortHealthPercent = 100;
    int32_t legionNameID = 0;
    int32_t allianceID = -1;
    int32_t sizeValue = 0;  // a legion's cohorts, an invasion's strength
    int32_t dataType = 0;   // what is carried; how many armies an invasion began with
    int32_t dataValue = 0;  // how much of it; how many armies are left
    DateTime battleTimerEnd;
    bool hostile = false;
    bool isRaidNotInvasion = false;

    /// False for what has arrived or never left.
    bool isMoving(DateTime now) const { return startShardID != endShardID && endTime >= now; }
    bool standsAt(int64_t shardID, DateTime now) const { return endShardID == shardID && !isMoving(now); }
};

/// All that moves on the empire map. The world's file tells the whole every ten seconds; what the player has just done
/// is told by the server's reply and stands until the file has caught up.
class EmpireMovers {
public:
    explicit EmpireMovers(const ServerClock& clock) : m_clock(clock) {}

    const std::map<int64_t, MoveableSpriteData>& all() const { return m_movers; }
    const MoveableSpriteData* getMovingMSD(MMVO type, int32_t id) const;
    static int64_t createID(MMVO type, int32_t id) { return int64_t{toInt(type)} << 32 | uint32_t(id); }

    /// Takes over a file; whoever it doesn't tell of is gone.
    void import(const EmpireChanges& changes);

    // ---- From replies
    void importSingleLegion(const Legion& legion) { addLegion(legion, true); }
    void importSingleTradeShipment(const TradeShipment& shipment) { addShipment(shipment, true); }
    void importSingleExplorer(const Explorer& explorer) { addExplorer(explorer, true); }
    void updateLegionLock(int32_t legionID, DateTime until);
    void updateInvasionLock(int32_t invasionID, DateTime until);
    /// The next `files` files tell nothing about it that is news.
    void addItemToIgnore(MMVO type, int32_t id, int files);

    // ---- Who stands at a place
    std::vector<const MoveableSpriteData*> getLegionsAtNode(int64_t shardID) const;
    int countLegionsAtNode(bool friendly, int64_t shardID) const;  // alive
    bool invasionPresentOnShard(int64_t shardID) const;
    int countInvasionArmiesOnShard(int64_t shardID) const;

    /// Turns the player's explorers who have arrived back home, and drops who has. Once a frame.
    void update(int64_t userID);
    void clear();

    std::function<bool(int64_t shardID)> isMyCity = [](int64_t) { return false; };
    std::function<bool(int64_t shardID)> isOnMap = [](int64_t) { return true; };

private:
    struct Local {
        int files;  // how many more may not know of it
    };
    void addLegion(const Legion& legion, bool isHere);
    void addShipment(const TradeShipment& shipment, bool isHere);
    void addExplorer(const Explorer& explorer, bool isHere);
    void addInvasion(const ClientInvasionData& invasion);
    /// None when the file may not change it.
    MoveableSpriteData* place(MMVO type, int32_t id, bool isHere);

    const ServerClock& m_clock;
    std::map<int64_t, MoveableSpriteData> m_movers;
    std::map<int64_t, int> m_ignored;  // files still to ignore, by mover
    std::map<int64_t, Local> m_local;  // started by the player's own deed
};
