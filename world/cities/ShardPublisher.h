#pragma once

#include "base/DateTime.h"
#include "model/records/Cities.h"
#include "model/shard/Shard.h"
#include "world/storage/Database.h"

#include <map>

// clang-format off

/// What the empire map shows of a city.
RECORD(CityOutline, Record,
    (int32_t, destroyedHuts),
    (int32_t, cityLevel),
    (int32_t, numProducers),   // in a town
    (int32_t, colonyCargoes),  // that they have made
    (int32_t, gloryCap),
    (std::vector<ShardOccupancyData>, occupants),
    (int64_t, rested))         // how long the world had rested when it was kept

// clang-format on

/// A file as clients fetch it. Base images lie packed, at a thirtieth of their size; earlier programs didn't pack them.
Bytes asPublished(std::string_view path, Bytes stored);

/// Writes a city where the clients fetch it, as base image, snapshots and updates, and reads it back from there when
/// somebody next needs it.
class ShardPublisher {
public:
    /// `outlines` gets what the map shows of each city that is kept.
    ShardPublisher(Database& database, std::map<int64_t, CityOutline>& outlines);
    static void makeTables(Database& database);

    /// Publishes a whole image that nobody has seen yet.
    void begin(const Shard& shard, DateTime now);
    /// False when nothing usable of the city is there.
    [[nodiscard]] bool restore(Shard& shard);

    /// Publishes the next update.
    void publish(const Shard& shard, DateTime now);
    /// Keeps what changed since the last update, so that a deed that was answered outlives this process.
    void keep(const Shard& shard);
    /// Whether the database knows the city as it was at its update.
    bool isKept(const Shard& shard);
    /// Takes back what has changed since something was last kept.
    void undo(Shard& shard) const;
    /// Nobody looks at the city any more: what only clients need goes, but for the latest update. Whoever comes before
    /// the next one loads the city with it.
    void clearOldUpdates(const Shard& shard);

    /// So many seconds of the world's rests count for nobody in the image.
    int64_t rested = 0;

private:
    void write(const std::string& path, const Bytes& file);
    Bytes read(const std::string& path);
    Bytes readBase(const Shard& shard, int64_t updateID);
    void clear(const std::string& pathUpToNumber, const std::string& spared = {});
    void keep(const Shard& shard, Bytes change);
    bool restoreFromUpdate(Shard& shard);

    Database& m_database;
    std::map<int64_t, CityOutline>& m_outlines;
    Bytes m_snapshot;
    Bytes m_kept;  // the live image as a difference from the snapshot
};
