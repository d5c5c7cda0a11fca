#pragma once

#include "base/DateTime.h"
#include "model/rules/EmpireMapEnums.h"

#include <cstdint>
#include <map>
#include <optional>

class ClientUserData;

/// Something that moves over the empire map or stands at a place: a legion, a shipment, collectors, barbarians.
struct MoveableSpriteData {
    int64_t ID = -1;  // made of the type and the object's own id
    MMVO objectType = MMVO::NONE;
    int32_t objectID = -1;
    int64_t userID = -1;
    int64_t startShardID = -1;  // for an invasion this may be the number of its marker, 0 to 38
    int64_t endShardID = -1;
    DateTime startTime;
    DateTime endTime;
    int32_t objectSubType = -1;  // a shipment's trade, a party's state, an invasion's people
    int32_t healthPercent = 100;
    int32_t fortHealthPercent = 100;
    int32_t legionNameID = 0;
    int32_t allianceID = -1;
    int32_t sizeValue = 0;    // how many cohorts a legion has room for, an invasion's strength
    int32_t dataType = 0;     // the commodity carried; for an invasion its original number of armies
    int32_t dataValue = 0;    // the amount carried; for an invasion its remaining armies
    DateTime battleTimerEnd;  // until then, a battle keeps a legion or an army busy
    bool hostile = false;     // for barbarians and attacking legions, and for other players' ships and collectors
    bool cancelled = false;   // for a legion that was called back
    bool isRaidNotInvasion = false;

    bool isLegion() const { return objectType == MMVO::LEGION; }
    bool isBarbarian() const { return objectType == MMVO::INVASION_MARKER; }
    bool isArmy() const { return isLegion() || isBarbarian(); }
    /// False after the arrival, and for an object that hasn't left.
    bool isMoving(DateTime now) const { return startShardID != endShardID && endTime >= now; }
    bool standsAt(int64_t shardID, DateTime now) const { return endShardID == shardID && !isMoving(now); }
    /// Returns whether a legion was called back, or collectors are on their way home.
    bool isReturning() const
    {
        return cancelled || (objectType == MMVO::EXPLORER && objectSubType == toInt(ExplorerStates::Return));
    }
};

/// Everything that moves on the empire map, computed from ClientUserData::things, the client's copy of the empire.
class EmpireMovers {
public:
    explicit EmpireMovers(const ClientUserData& user) : m_user(user) {}

    static int64_t createID(MMVO type, int32_t id) { return int64_t{toInt(type)} << 32 | uint32_t(id); }

    /// The reference's contents change with the next call.
    const std::map<int64_t, MoveableSpriteData>& all() const;
    /// Returns none if the object is no longer on the map.
    std::optional<MoveableSpriteData> find(int64_t ID) const;

    // Unused part of the agreed interface:
    std::optional<MoveableSpriteData> getMovingMSD(MMVO type, int32_t id) const { return find(createID(type, id)); }

private:
    void readThings(DateTime now) const;

    const ClientUserData& m_user;
    mutable std::map<int64_t, MoveableSpriteData> m_movers;
    mutable int m_version = -1;      // of ClientUserData::things when m_movers was computed
    mutable DateTime m_nextArrival;  // when m_movers has to be computed again
};
