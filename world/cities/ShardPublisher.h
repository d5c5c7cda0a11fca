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
    (int32_t, colonyCargoes),  // in the town's colony
    (int32_t, gloryCap),
    (std::vector<ShardOccupancyData>, occupants),
    (int64_t, rested))  // not shown; stores ShardPublisher::countedAbsence, seconds in which the server didn't run

// clang-format on

/// Returns a published file as clients fetch it, or nothing if there is none. Base images are stored compressed, at a
/// thirtieth of their size, except those of earlier versions.
std::optional<Bytes> findFile(Database& database, const std::string& path);
/// Publishes a file, in place of an earlier one with this path.
void writeFile(Database& database, const std::string& path, const Bytes& file);
/// Returns two texts between which all paths are sorted that differ from this one only in the number at their end. They
/// consist of the first text and a number.
std::pair<std::string, std::string> limitsOfPathsLike(const std::string& path);

/// Gives the memory of an image that is about to be deleted back to the system. The process keeps other freed memory.
void giveMemoryBack(Bytes& image);

/// Writes a city's files for the clients: base images, snapshots and updates. The city's present state is saved as its
/// difference from the latest snapshot.
class ShardPublisher {
public:
    /// `outlines` receives the outline of each city that is saved.
    ShardPublisher(Database& database, std::map<int64_t, CityOutline>& outlines);
    ~ShardPublisher() { giveMemoryBack(m_snapshot); }
    static void makeTables(Database& database);

    /// Compresses the image, in case that publishWhole() needs a new base image. May be called in another thread, as it
    /// takes some milliseconds.
    void prepareBase(const Shard& shard);
    /// Publishes a complete image and deletes all earlier updates.
    void publishWhole(const Shard& shard, DateTime now);
    /// Returns false when no usable form of the city is stored.
    [[nodiscard]] bool restore(Shard& shard);

    /// Publishes the next update.
    void publish(const Shard& shard, DateTime now);
    /// Saves the changes since the last update, so that they survive the end of the process.
    void save(const Shard& shard);
    /// Returns whether the city's current update is saved.
    bool isSaved(const Shard& shard);
    /// Undoes all changes of the city since the last save().
    void restoreSaved(Shard& shard) const;
    /// Deletes the updates of a resting city except the latest, which clients need to load it.
    void clearOldUpdates(const Shard& shard);

    /// The part of Cities::Present::totalAbsence by which the image's deadlines are postponed already.
    std::chrono::seconds countedAbsence{};

private:
    Bytes read(const std::string& path);
    Bytes readBase(const Shard& shard, int64_t updateID);
    void deleteAllLike(const std::string& anyPath, const std::string& spared = {});
    void save(const Shard& shard, Bytes change);
    bool restoreFromUpdate(Shard& shard);

    Database& m_database;
    std::map<int64_t, CityOutline>& m_outlines;
    Bytes m_base;         // prepared for publishWhole()
    Bytes m_packedBase;   // the same, compressed
    Bytes m_snapshot;     // the image of the latest snapshot
    Bytes m_savedChange;  // the saved image as a difference from the snapshot
};
