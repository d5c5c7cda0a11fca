/*
 * Stores a city's image in the database as a chain of differences and reads it back. The root is a
 * compressed base image; a snapshot is a difference from the base, and the updates and the saved
 * change are differences from the latest snapshot, whose image m_snapshot holds in memory.
 * publishWhole() or restore() therefore has to run first, as publish(), save() and restoreSaved()
 * work against m_snapshot. Whenever a city's row is written, its outline also goes into
 * m_outlines, a map that belongs to the caller.
 */
#include "world/cities/ShardPublisher.h"

#include "base/Check.h"
#include "base/Delta.h"
#include "base/Gzip.h"
#include "base/Log.h"
#include "model/city/CityValues.h"
#include "model/city/Glory.h"
#include "model/city/Occupants.h"
#include "model/city/Towns.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/ShardFiles.h"
#include "world/storage/StoredForm.h"

#include <sys/mman.h>
#include <unistd.h>

using namespace ShardFiles;

namespace {

/// The version of a city's image and of its differences. A change of the layout needs a new version, and restore() has
/// to convert older images.
constexpr int64_t kImageForm = 1;

/// Ten minutes of updates. A client that was away for longer loads the whole city.
constexpr int64_t kKeptUpdates = 60;

/// Applies a difference. Returns false when it is damaged or doesn't fit.
bool applyIfFitting(const Bytes& delta, const Bytes& from, Bytes& to)
{
    // The length is compared first, so that a difference made for an image of another size is
    // refused before it is applied.
    return lengthOfDelta(delta) == from.size() && applyDelta(delta, from, to);
}

}

std::optional<Bytes> findFile(Database& database, const std::string& path)
{
    constexpr size_t kMaxBytes = 1 << 20;
    Database::Rows rows = database.rows("SELECT body FROM files WHERE path = ?", path);
    if (!rows.next()) return {};
    Bytes stored = rows.bytes(0);
    const bool isGzip = stored.size() > 2 && stored[0] == 0x1f && stored[1] == 0x8b;  // the format's first bytes
    // Both conditions are needed: some base images are stored uncompressed, and files of other
    // kinds are returned as stored, even if they begin with the same two bytes.
    const bool isPacked = isGzip && path.starts_with(kBasePath);
    return isPacked ? vectorOf(gunzip(stored, kMaxBytes)) : std::move(stored);
}

void writeFile(Database& database, const std::string& path, const Bytes& file)
{
    database.run("INSERT OR REPLACE INTO files (path, body) VALUES (?, ?)", path, file);
}

std::pair<std::string, std::string> limitsOfPathsLike(const std::string& path)
{
    // A path that ends in "_12" gives limits that end in "_" and "_:". The endings "_0", "_12" and
    // "_999" all sort between them. The path needs an underscore right before its number, as
    // everything after the last one is cut off.
    const std::string start = path.substr(0, path.rfind('_') + 1);
    return {start, start + ":"};  // ':' comes after '9'
}

void giveMemoryBack(Bytes& image)
{
    // Whole pages only, as others may be shared with neighbouring objects.
    static const auto kPage = size_t(sysconf(_SC_PAGESIZE));
    void* start = image.data();
    size_t size = image.size();
    // std::align() moves `start` up to the next page boundary and takes the skipped bytes off
    // `size`; it returns null if less than a page is left. With pages of 4096 bytes, an image of
    // 10000 bytes that begins 96 bytes before a boundary keeps 9904, so two pages or 8192 bytes
    // are given back.
    if (std::align(kPage, kPage, start, size)) madvise(start, size / kPage * kPage, MADV_DONTNEED);
}

ShardPublisher::ShardPublisher(Database& database, std::map<int64_t, CityOutline>& outlines)
    : m_database(database),
      m_outlines(outlines)
{
}

void ShardPublisher::makeTables(Database& database)
{
    // The primary keys of both tables let INSERT OR REPLACE overwrite the row of the same city or
    // path instead of adding another.
    database.run("CREATE TABLE IF NOT EXISTS cities (shardID INTEGER PRIMARY KEY, updateID INTEGER, change BLOB,"
                 " outline TEXT, form INTEGER)");
    database.run("CREATE TABLE IF NOT EXISTS files (path TEXT PRIMARY KEY, body BLOB)");
}

void ShardPublisher::prepareBase(const Shard& shard)
{
    // The plain copy is kept beside the packed one, so that publishWhole() can tell whether the
    // image has changed since and must be packed again.
    m_base = shard.innerSpace;
    m_packedBase = gzip(encodeBase(m_base));
}

void ShardPublisher::publishWhole(const Shard& shard, DateTime now)
{
    // This has to come before the writing below, as the new snapshot and update have paths of the
    // same pattern and would be deleted, too.
    deleteAllLike(updatePath(shard.ShardID, 0));  // 0 = any number
    deleteAllLike(snapshotPath(shard.ShardID, 0));
    m_snapshot = shard.innerSpace;
    Bytes base = readBase(shard, shard.updateID);
    // A base that can't be read comes back empty. It fails this comparison like one of another
    // size, and is replaced.
    const bool hasBase = base.size() == m_snapshot.size();
    if (!hasBase) {  // none is stored for this day yet
        deleteAllLike(basePath(shard.ShardID, 0));
        if (m_base != shard.innerSpace) prepareBase(shard);  // unless the caller has done so in a thread
        base = std::move(m_base);
        writeFile(m_database, basePath(shard.ShardID, baseNumber(shard.updateID)), m_packedBase);
    }
    m_base = m_packedBase = Bytes();
    writeFile(m_database, snapshotPath(shard.ShardID, snapshotNumber(shard.updateID)),
              Snapshot{encodeDelta(base, m_snapshot)}.encode());
    // The snapshot was just taken from this image, so this update contains no difference. It is
    // still needed, because it also saves the city's row.
    publish(shard, now);
}

bool ShardPublisher::restore(Shard& shard)
{
    {
        Database::Rows saved =
            m_database.rows("SELECT updateID, change, form, outline FROM cities WHERE shardID = ?", shard.ShardID);
        // An image of a later form is refused, as its layout is unknown here.
        if (!saved.next() || saved.number(2) > kImageForm) return false;
        shard.updateID = saved.number(0);
        m_savedChange = saved.bytes(1);
        // The counted absence has no column of its own but travels in the outline. If that can't
        // be read, the member keeps its value.
        if (CityOutline outline; readStored(saved.text(3), outline)) countedAbsence = outline.rested * 1s;
    }
    Bytes base = readBase(shard, shard.updateID);
    const auto snapshot = Snapshot::decode(read(snapshotPath(shard.ShardID, snapshotNumber(shard.updateID))));
    if (base.empty() || !snapshot) return false;
    m_snapshot = base;  // has the right size, and is overwritten
    // Only the last link of the chain has a substitute. Without the snapshot the updates are
    // useless as well, since they are differences from it.
    return applyIfFitting(snapshot->delta, base, m_snapshot) &&
           (applyIfFitting(m_savedChange, m_snapshot, shard.innerSpace) || restoreFromUpdate(shard));
}

/// Restores the city from the last published update when its saved changes can't be read. At most ten seconds are lost.
bool ShardPublisher::restoreFromUpdate(Shard& shard)
{
    const auto update = Update::decode(read(updatePath(shard.ShardID, shard.updateID)));
    if (!update) return false;
    if (update->refreshSnapshot) shard.innerSpace = m_snapshot;  // the update's image is the snapshot
    else if (!applyIfFitting(update->delta, m_snapshot, shard.innerSpace)) return false;
    logError("The latest deeds in city " + std::to_string(shard.ShardID) + " can't be read; it goes on without them.");
    m_database.run("CREATE TABLE IF NOT EXISTS unreadable (shardID INTEGER, updateID INTEGER, change BLOB)");
    // Keeps a copy of the damaged change, since the next save replaces the city's row.
    m_database.run("INSERT INTO unreadable SELECT shardID, updateID, change FROM cities WHERE shardID = ?",
                   shard.ShardID);
    return true;
}

void ShardPublisher::publish(const Shard& shard, DateTime now)
{
    const int64_t id = shard.ShardID;
    const int64_t updateID = shard.updateID;
    // The last update of a period makes the snapshot: with a period of n, these are the updates n
    // - 1, 2n - 1 and so on.
    const bool isSnapshot = (updateID + 1) % kUpdatesPerSnapshot == 0;
    const bool isBase = (updateID + 1) % kUpdatesPerBase == 0;

    Bytes change = encodeDelta(m_snapshot, shard.innerSpace);
    const Update update{std::to_string(id) + ":" + std::to_string(updateID), change, now, isSnapshot};
    writeFile(m_database, updatePath(id, updateID), update.encode());
    // Update 100 deletes update 40, which leaves 41 to 100. Only one file goes per call, so this
    // relies on numbers that rise by one.
    m_database.run("DELETE FROM files WHERE path = ?", updatePath(id, updateID - kKeptUpdates));

    // The new base must be stored before the snapshot is written, which reads it back under the
    // same number and is encoded against it.
    if (isBase) {
        writeFile(m_database, basePath(id, baseNumber(updateID)), gzip(encodeBase(shard.innerSpace)));
        constexpr int64_t kKeptBases = 2;
        m_database.run("DELETE FROM files WHERE path = ?", basePath(id, baseNumber(updateID) - kKeptBases));
    }
    if (isSnapshot) {
        // The update above is still a difference from the former snapshot. From here on the new
        // image is the reference, so the change to be saved must become an empty difference;
        // restore() would otherwise apply the old one to the new snapshot.
        m_snapshot = shard.innerSpace;
        change = encodeDelta(m_snapshot, m_snapshot);  // no difference
        const int64_t number = snapshotNumber(updateID);
        writeFile(m_database, snapshotPath(id, number),
                  Snapshot{encodeDelta(readBase(shard, updateID), m_snapshot), isBase}.encode());
        m_database.run("DELETE FROM files WHERE path = ?",
                       snapshotPath(id, number - kKeptUpdates / kUpdatesPerSnapshot));
    }
    // Calls the overload that always writes, as the row needs the new update number even if the
    // change has the same bytes as before.
    save(shard, std::move(change));
}

void ShardPublisher::save(const Shard& shard)
{
    Bytes change = encodeDelta(m_snapshot, shard.innerSpace);
    // Spares the database a write when the image is as it was last saved.
    if (change != m_savedChange) save(shard, std::move(change));
}

void ShardPublisher::restoreSaved(Shard& shard) const
{
    // Works from memory alone, and relies on publish() and save() keeping m_savedChange a
    // difference from the current m_snapshot.
    CHECK(applyDelta(m_savedChange, m_snapshot, shard.innerSpace));
}

void ShardPublisher::clearOldUpdates(const Shard& shard)
{
    deleteAllLike(updatePath(shard.ShardID, 0), updatePath(shard.ShardID, shard.updateID));
}

/// Deletes the city's files of the same kind as `anyPath`, whatever their numbers, except `spared`.
void ShardPublisher::deleteAllLike(const std::string& anyPath, const std::string& spared)
{
    const auto [start, end] = limitsOfPathsLike(anyPath);
    // By default `spared` is empty. No path in the range equals it, so all of them are deleted.
    m_database.run("DELETE FROM files WHERE path > ? AND path < ? AND path != ?", start, end, spared);
}

void ShardPublisher::save(const Shard& shard, Bytes change)
{
    m_savedChange = std::move(change);
    CityOutline outline;
    outline.destroyedHuts = shard.variables().VAR2_NumDestroyedBarbHuts();
    // For other places these three fields keep their defaults.
    if (ShardIdentifier::isPlayerShard(shard.ShardID)) {
        outline.cityLevel = getCityLevel(shard);
        outline.occupants = listOccupants(shard);
        outline.gloryCap = getGloryCap(shard);
    }
    outline.numProducers = countTownProducers(shard);
    outline.colonyCargoes = countColonyCargoes(shard);
    outline.rested = countedAbsence / 1s;
    m_database.run("INSERT OR REPLACE INTO cities (shardID, updateID, change, outline, form) VALUES (?, ?, ?, ?, ?)",
                   shard.ShardID, shard.updateID, m_savedChange, storedText(outline), kImageForm);
    m_outlines[shard.ShardID] = std::move(outline);
}

bool ShardPublisher::isSaved(const Shard& shard)
{
    // Compares the update's number only, so changes made since that update don't matter here.
    return m_database.rows("SELECT 1 FROM cities WHERE shardID = ? AND updateID = ?", shard.ShardID, shard.updateID)
        .next();
}

/// Returns the base image of an update, empty when it can't be read. It is stored compressed, as it is seldom needed.
Bytes ShardPublisher::readBase(const Shard& shard, int64_t updateID)
{
    return vectorOf(decodeBase(read(basePath(shard.ShardID, baseNumber(updateID)))));
}

Bytes ShardPublisher::read(const std::string& path) { return vectorOf(findFile(m_database, path)); }
