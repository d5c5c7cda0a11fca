/*
 * Converts the state of a world to the bytes of empire files and back. One list of fields per
 * section, allSections(), serves both reading and writing, so the two directions can't differ in
 * order or version checks. A reader calls open(), then imageAfter() if the file is a difference,
 * and finally readStatus() and readChanges(). The status travels as an image that can be compared
 * byte by byte with an earlier one, while the changes are left out of that comparison. Both
 * sections are packed together as one block.
 */
#include "model/empire/EmpireFile.h"

#include "base/Delta.h"
#include "base/Find.h"
#include "base/Gzip.h"
#include "model/empire/sections/Fields.h"
#include "model/empire/sections/Sections.h"

namespace EmpireFile {
namespace {

// This is 268,435,456. Lengths found in a file are compared with it before anything is unpacked or
// resized to them.
constexpr size_t kLongestSection = 256 << 20;  // bytes

// A difference tells the kind of its base: a file that ends with .empire, or one that ends with .empireFull.
constexpr int32_t kNormalBase = 0;
constexpr int32_t kFullBase = 2;

// The fields stand in the order of the file, which isn't that of the versions that added them.

void allSections(Fields& file, EmpireStatus& status)
{
    places(file, status);
    markets(file, status);
    settlements(file, status);
    file.date(status.downtimeStart);
    file.date(status.downtimeEnd);
    // In a file of an older version such a field has no bytes, so it is skipped and the member
    // keeps the value it had before reading.
    if (file.since(64)) file.date(status.gloryRoundEndDate);
    if (file.since(45)) epochs(file, status);
    if (file.since(52)) tributeHall(file, status);
    if (file.since(63)) file.boolean(status.wipeImperialPointsPostEpoch);
}

void allSections(Fields& file, EmpireChanges& changes)
{
    houses(file, changes);
    legions(file, changes);
    shipments(file, changes);
    explorers(file, changes);
    alliances(file, changes);
    file.users(changes.userNames, [&](std::string& userName) { file.text(userName); });
    invasions(file, changes);
    senate(file, changes);
    if (file.since(38)) file.users(changes.shields, [&](Bytes& shield) { file.bytes(shield); });
    if (file.since(47))  // the number of provinces is stored in 16 bits, too
        file.list(changes.activeProvinces, /*count=*/&Fields::int16<int32_t>,
                  [&](int32_t& province) { file.int16(province); });
    if (file.since(59)) gloryRound(file, changes);
}

/// Takes a copy, because allSections() also reads.
template <class Part> Bytes write(Part part, const Context& context, Kind kind)
{
    ByteWriter out;
    Fields file(context, kind, out);
    allSections(file, part);
    // `bytes` is a member of a local object, so a plain return would copy it.
    return std::move(out.bytes);
}

std::string fileName(int32_t worldID, int64_t number, const char* ending)
{
    return "/shards/empire/Empire_" + std::to_string(worldID) + "_" + std::to_string(number) + ending;
}

}

std::string path(int32_t worldID, int64_t number) { return fileName(worldID, number, ".empire"); }

std::string basePath(int32_t worldID, const Parts& difference)
{
    return fileName(worldID, difference.baseNumber, difference.isBaseFull ? ".empireFull" : ".empire");
}

std::optional<Parts> open(std::span<const uint8_t> file)
{
    ByteReader reader(file);
    // Braced initialisers are evaluated from left to right, so these reads follow the order in the
    // file. Swapping them would mix up the header.
    Parts parts{.version = reader.int32(), .knownShardID = reader.int64(), .kind = Kind(reader.int32())};
    if (parts.kind != Kind::Complete && parts.kind != Kind::Difference) return {};

    if (parts.kind == Kind::Difference) {
        parts.refreshBase = reader.boolean();
        parts.baseNumber = reader.int64();
        parts.isBaseFull = reader.int32() == kFullBase;
        reader.int32();  // not used
    }
    const int32_t changesAt = reader.int32();
    const int32_t size = reader.int32();
    const Bytes packed = reader.block();
    // One check after the last read covers the whole header. The limits on `changesAt` keep the
    // split below inside the content.
    if (reader.failed() || size < 0 || changesAt < 0 || changesAt > size || size_t(size) > kLongestSection) return {};

    const auto content = gunzip(packed, size_t(size));
    if (!content || content->size() != size_t(size)) return {};
    // With `changesAt` 100 and a size of 150, the first 100 bytes are the status and the last 50
    // the changes.
    parts.status.assign(content->begin(), content->begin() + changesAt);
    parts.changes.assign(content->begin() + changesAt, content->end());
    return parts;
}

std::optional<Bytes> imageAfter(std::span<const uint8_t> base, const Parts& difference)
{
    const size_t size = lengthOfDelta(difference.status);
    if (size > kLongestSection) return {};
    // The new image can be longer than the base.
    Bytes resizedBase(base.begin(), base.end());
    // Repeats what writeDifference() did to its base: missing bytes become zeros. The delta only
    // gives the right image if both sides start from the same bytes.
    resizedBase.resize(size);
    Bytes image(size);
    return applyDelta(difference.status, resizedBase, image) ? std::optional(std::move(image)) : std::nullopt;
}

bool readStatus(std::span<const uint8_t> image, const Context& context, EmpireStatus& status)
{
    ByteReader in(image);
    // An image is always that of a whole status, even if it was rebuilt from a difference.
    // readChanges() in contrast needs the kind of its file. If either returns false, some members
    // may already be filled.
    Fields file(context, Kind::Complete, in);
    allSections(file, status);
    return !in.failed();
}

bool readChanges(std::span<const uint8_t> section, const Context& context, Kind kind, EmpireChanges& changes)
{
    ByteReader in(section);
    Fields file(context, kind, in);
    allSections(file, changes);
    return !in.failed();
}

Bytes writeStatus(const EmpireStatus& status, const Context& context) { return write(status, context, Kind::Complete); }

Bytes writeComplete(const EmpireStatus& status, const EmpireChanges& changes, const Context& context)
{
    Bytes content = writeStatus(status, context);
    // Has to be taken before the changes are appended, as it marks where they begin.
    const auto changesAt = int32_t(content.size());
    append(content, write(changes, context, Kind::Complete));
    ByteWriter file;
    file.int32(context.version).int64(context.knownShardID).int32(toInt(Kind::Complete));
    file.int32(changesAt).int32(int32_t(content.size())).block(gzip(content));
    return std::move(file.bytes);
}

Bytes writeDifference(const EmpireStatus& status, const EmpireChanges& changes, const Context& context,
                      std::span<const uint8_t> base, int64_t baseNumber, bool refreshBase)
{
    Bytes image = writeStatus(status, context);
    // A delta needs two images of the same length.
    Bytes resizedBase(base.begin(), base.end());
    // The shorter one is filled up with zeros. If the image has 900 bytes and the base 1000, the
    // reader gets an image of 1000 bytes; the extra 100 do no harm, because readStatus() doesn't
    // ask for the end of the data.
    image.resize(std::max(image.size(), resizedBase.size()));
    resizedBase.resize(image.size());
    Bytes content = encodeDelta(resizedBase, image);
    const auto changesAt = int32_t(content.size());
    append(content, write(changes, context, Kind::Difference));
    ByteWriter file;
    file.int32(context.version).int64(context.knownShardID).int32(toInt(Kind::Difference));
    constexpr int32_t kNotUsed = 0;
    // The order must match that in open(). With this kind of base, basePath() leads readers to a
    // name that ends with .empire.
    file.boolean(refreshBase).int64(baseNumber).int32(kNormalBase).int32(kNotUsed);
    file.int32(changesAt).int32(int32_t(content.size())).block(gzip(content));
    if (context.version >= 41) file.date(context.now);  // open() doesn't need it
    return std::move(file.bytes);
}

}
