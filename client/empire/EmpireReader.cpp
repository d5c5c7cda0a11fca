/*
 * Turns a file number into the full state of the world. download() notes the number, update()
 * sends the request, takeFile() decides whether the base at hand will do or has to be fetched,
 * readFiles() decodes, and takeOver() stores the new base and calls `arrived`. One number is
 * handled at a time, and m_number goes back to -1 when it has succeeded or failed. Larger files
 * are decoded in another thread, which returns its result as a Content, so the members are changed
 * in takeOver() rather than there.
 */
#include "client/empire/EmpireReader.h"

#include "base/Futures.h"
#include "base/SetIfDifferent.h"
#include "client/ClientContext.h"
#include "client/Things.h"
#include "client/world/ServerClock.h"
#include "model/rules/ShardIdentifier.h"
#include "net/Http.h"

#include <algorithm>
#include <set>

namespace {

// If all six are used, the pauses add up to 1 + 4 * 2 = 9 seconds; none follows the sixth.
constexpr int kMaxAttempts = 6;
constexpr auto kFirstDelay = 1s;      // before the second attempt
constexpr auto kLaterDelay = 2s;      // and before the others
constexpr size_t kSlowToRead = 4000;  // bytes; larger files are read in another thread

/// Replaces known elements by received ones with the same ID, and adds the others.
template <class T, class Id> void mergeList(std::vector<T>& known, std::vector<T>& received, Id T::*id)
{
    for (T& element : received) put(known, std::move(element), id);
}

// An empty `existing` removes everything, so this is for files that are known to hold the list.
template <class T, class Id> void keepOnly(std::vector<T>& known, const std::vector<Id>& existing, Id T::*id)
{
    const std::set<Id> ids(existing.begin(), existing.end());
    std::erase_if(known, [&](const T& entry) { return !ids.contains(entry.*id); });
}

}

void EmpireReader::download(int32_t worldID, int64_t number)
{
    // A number that comes while another is in work is dropped, not queued.
    if (m_isAsking || m_reading.valid() || number < 0) return;
    if (worldID == m_worldID && number <= m_lastSuccessful) return;
    if (setIfDifferent(m_worldID, worldID)) m_base.clear();
    m_number = number;
    m_attempt = 0;
    m_pause.end();
    update();
}

void EmpireReader::update()
{
    if (m_reading.valid()) {
        // get() empties m_reading before takeOver() runs, so a callback that calls download()
        // isn't turned away by valid().
        if (isReady(m_reading)) takeOver(m_reading.get());
        return;
    }
    const auto delay = m_attempt == 1 ? kFirstDelay : kLaterDelay;
    if (m_number < 0 || m_isAsking || !m_pause.isOver(m_context.clock, delay)) return;
    fetch(EmpireFile::path(m_worldID, m_number), [this](std::string file) { takeFile(std::move(file)); });
}

void EmpireReader::fetch(const std::string& path, std::function<void(std::string file)> use)
{
    m_isAsking = true;
    m_context.http.get(fileHost + path, m_lifetime.guard([this, use = std::move(use)](HttpAnswer answer) {
        // Cleared before `use` runs, since takeFile() may send the request for the base, which
        // sets it again.
        m_isAsking = false;
        if (answer.isGood()) return use(std::move(answer.body));
        // A missing file may be published in a moment; after any other failure the next update is awaited.
        ++m_attempt;
        // A missing base counts as an attempt too; update() then starts over with the file itself.
        if (answer.status != 404 || m_attempt >= kMaxAttempts) return fail();
        m_pause.begin(m_context.clock);
    }));
}

void EmpireReader::takeFile(std::string file)
{
    const auto parts = EmpireFile::open(bytesOf(file));
    if (!parts) return fail();
    // After a missed file the base may be another one.
    const bool isSameBase = m_number == m_lastSuccessful + 1 || parts->baseNumber == m_baseNumber;
    // Once a difference has replaced the base, m_baseNumber is -1 and the direct successor can
    // still use it: after such a file 12, file 13 is read at once, but file 14 without 13 has its
    // base fetched.
    const bool hasBase = !m_base.empty() && isSameBase;
    if (parts->kind == EmpireFile::Kind::Complete || hasBase) return startReading(std::move(file), {});
    fetch(EmpireFile::basePath(m_worldID, *parts),
          [this, file = std::move(file)](std::string base) { startReading(file, std::move(base)); });
}

void EmpireReader::startReading(std::string file, std::string baseFile)
{
    const EmpireFile::Context context{.now = m_context.serverClock.getCurrentSystemTime(), .typeOf = typeOf};
    const bool isSlow = file.size() + baseFile.size() > kSlowToRead;
    // A deferred call runs inside get() below, in this thread. m_base is copied for the call, so
    // the other thread works on bytes of its own.
    m_reading = std::async(isSlow ? std::launch::async : std::launch::deferred, &EmpireReader::readFiles,
                           std::move(file), std::move(baseFile), m_base, context);
    if (!isSlow) takeOver(m_reading.get());
}

EmpireReader::Content EmpireReader::readFiles(const std::string& file, const std::string& baseFile, Bytes base,
                                              EmpireFile::Context context)
{
    using EmpireFile::Kind;
    Content content;
    auto parts = EmpireFile::open(bytesOf(file));
    if (!parts) return content;
    content.parts = std::move(*parts);
    context.version = content.parts.version;
    context.knownShardID = content.parts.knownShardID;

    // A fetched base has to be complete. Its image replaces the one passed in, and its lists are
    // what the difference will be added to.
    if (!baseFile.empty()) {
        const auto baseParts = EmpireFile::open(bytesOf(baseFile));
        if (!baseParts || baseParts->kind != Kind::Complete ||
            !readChanges(baseParts->changes, context, Kind::Complete, content.baseChanges))
            return content;
        base = baseParts->status;
        content.hasBase = true;
    }
    const bool isComplete = content.parts.kind == Kind::Complete;
    std::optional<Bytes> image = isComplete ? content.parts.status : EmpireFile::imageAfter(base, content.parts);
    if (!image) return content;
    content.isGood = readStatus(*image, context, content.status) &&
                     readChanges(content.parts.changes, context, content.parts.kind, content.changes);
    // A difference with `refreshBase` replaces the image that later ones start from, but not the last complete lists.
    const bool isNewBase = isComplete || content.parts.refreshBase;
    // Without `refreshBase` the old image stays: after a complete file 10, differences 11 and 12
    // both start from 10.
    content.nextBase = std::move(isNewBase ? *image : base);
    return content;
}

void EmpireReader::takeOver(Content content)
{
    if (m_number < 0) return;  // the player has left the world meanwhile
    if (!content.isGood) {
        // With no base left, the next difference has to fetch its own.
        m_base.clear();
        return fail();
    }
    m_lastSuccessful = m_number;
    m_number = -1;
    m_base = std::move(content.nextBase);
    if (content.hasBase) {
        m_baseNumber = content.parts.baseNumber;
        m_lastComplete = std::move(content.baseChanges);
    }
    // Must follow the block above, which sets the number, and precede the one below, where a
    // complete file becomes its own base.
    if (content.parts.refreshBase) m_baseNumber = -1;
    if (content.parts.kind == EmpireFile::Kind::Complete) {
        m_baseNumber = m_lastSuccessful;
        m_lastComplete = std::move(content.changes);
        arrived(content.status, m_lastComplete);
    } else {
        arrived(content.status, addToLastComplete(std::move(content.changes), content.parts.version));
    }
}

EmpireChanges EmpireReader::addToLastComplete(EmpireChanges changes, int32_t version) const
{
    const DateTime now = m_context.serverClock.getCurrentSystemTime();
    // A copy, as the next difference is again added to the last complete file and not to this
    // result.
    EmpireChanges known = m_lastComplete;
    mergeList(known.legions, changes.legions, &Legion::legionID);
    mergeList(known.tradeShipments, changes.tradeShipments, &TradeShipment::ShipmentID);
    std::erase_if(known.tradeShipments, [&](const TradeShipment& shipment) { return shipment.ArrivalDate < now; });
    mergeList(known.explorers, changes.explorers, &Explorer::ExplorersID);
    // From these versions on, a file lists the collectors and alliances that still exist.
    constexpr int32_t kExplorersListed = 27;
    constexpr int32_t kAlliancesListed = 28;
    if (version >= kExplorersListed) keepOnly(known.explorers, changes.existingExplorers, &Explorer::ExplorersID);
    mergeList(known.alliances, changes.alliances, &Alliance::AllianceID);
    if (version >= kAlliancesListed) keepOnly(known.alliances, changes.existingAlliances, &Alliance::AllianceID);
    changes.userNames.merge(known.userNames);  // keeps the new ones
    changes.shields.merge(known.shields);
    mergeList(known.senateMap, changes.senateMap, &SenateEmpireData::nodeID);

    // All other lists are complete in every file, so those in `changes` stay as they are.
    changes.legions = std::move(known.legions);
    changes.tradeShipments = std::move(known.tradeShipments);
    changes.explorers = std::move(known.explorers);
    changes.alliances = std::move(known.alliances);
    changes.senateMap = std::move(known.senateMap);
    return changes;
}

void EmpireReader::fail()
{
    m_number = -1;
    failed();
}

void EmpireReader::resetCaches()
{
    m_lifetime.end();
    // The answer that would have cleared this is dropped with the old visit; left set, it would
    // make download() refuse further numbers.
    m_isAsking = false;
    // A file still being read is dropped in takeOver(), because m_number is -1.
    m_number = m_lastSuccessful = m_worldID = -1;
    m_base.clear();
    m_lastComplete = {};
}
