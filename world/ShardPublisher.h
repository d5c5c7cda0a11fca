#pragma once

#include "base/DateTime.h"
#include "model/shard/Shard.h"
#include "world/Database.h"

/// Writes a city where the clients fetch it, as base image, snapshots and updates, and reads it back from there when
/// the world starts again.
class ShardPublisher {
public:
    explicit ShardPublisher(Database& database) : m_database(database) {}

    /// Publishes a whole image that nobody has seen yet.
    void begin(const Shard& shard, DateTime now);
    /// False when the city was never published.
    [[nodiscard]] bool restore(Shard& shard);

    /// Publishes the next update.
    void publish(const Shard& shard, DateTime now);
    /// Keeps what changed since the last update, so that a deed that was answered outlives this process.
    void keep(const Shard& shard);

private:
    void write(const std::string& path, const Bytes& file);
    Bytes read(const std::string& path);
    void keep(const Shard& shard, Bytes change);

    Database& m_database;
    Bytes m_baseImage;
    Bytes m_snapshot;
    Bytes m_kept;  // the live image as a difference from the snapshot
};
