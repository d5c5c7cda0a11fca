#pragma once

#include "base/DateTime.h"
#include "model/rules/EmpireMapEnums.h"

#include <cstdint>
#include <map>
#include <optional>

class ClientUserData;
struct Explorer;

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
    bool cancelled = false;  // a legion that was called back
    bool isRaidNotInvasion = false;

    /// False for what has arrived or never left.
    bool isMoving(DateTime now) const { return startShardID != endShardID && endTime >= now; }
    bool standsAt(int64_t shardID, DateTime now) const { return endShardID == shardID && !isMoving(now); }
};

/// All that moves on the empire map, as Things know it at this moment.
class EmpireMovers {
public:
    explicit EmpireMovers(const ClientUserData& user) : m_user(user) {}

    static int64_t createID(MMVO type, int32_t id) { return int64_t{toInt(type)} << 32 | uint32_t(id); }

    /// Good until somebody asks again.
    const std::map<int64_t, MoveableSpriteData>& all() const;
    /// None when it has gone.
    std::optional<MoveableSpriteData> find(int64_t ID) const;

    // The game doesn't use this yet.
    std::optional<MoveableSpriteData> getMovingMSD(MMVO type, int32_t id) const { return find(createID(type, id)); }

private:
    void look(DateTime now) const;

    const ClientUserData& m_user;
    mutable std::map<int64_t, MoveableSpriteData> m_movers;
    mutable int m_version = -1;  // of Things, when they were last looked at
    mutable DateTime m_until;    // when the next of them arrives
};

/// Explorers who have arrived go home by themselves.
void turnBack(Explorer& party, DateTime now);
