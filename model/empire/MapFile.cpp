/*
 * Describes the layout of the file once and uses it in both directions. `encode` attaches `Fields`
 * to a writer and `decode` attaches it to a reader, then both run `wholeFile`, which goes through
 * `places`, `provinces` and `zones` in the order of the bytes. The version has to be settled
 * first, because the later functions branch on it. Failures are remembered in `Fields`, so
 * `decode` checks for them only once, at the end.
 */
#include "model/empire/MapFile.h"

#include "base/ByteFields.h"

#include <algorithm>

namespace {

/// Reads or writes the fields of the file. The version determines which of them exist and their width.
class Fields : public ByteFields {
public:
    using ByteFields::ByteFields;

    // The default makes `encode` write the newest layout. When reading, `wholeFile` replaces it
    // with the version found in the file.
    int version = MapFile::kNewestVersion;
    std::string part = "the head";  // names what is being read, for the message about a broken file

    // Handles the items only, for lists whose count doesn't stand directly before them. After a
    // failure it returns before it changes `part`, so the message keeps the name of the last list
    // that was begun.
    template <class T, class Item> void each(const char* name, std::vector<T>& items, Item item)
    {
        if (failed()) return;
        part = name;
        for (T& entry : items) {
            if (failed()) return;
            item(entry);
        }
    }
    /// A count, stored by the function `count`, followed by the items. Each takes at least `smallest` bytes.
    template <class T, class Item>
    void list(const char* name, std::vector<T>& items, void (ByteFields::*count)(int32_t&), size_t smallest, Item item)
    {
        size(items, count, smallest);
        each(name, items, item);
    }
    template <class T, class Item> void list(const char* name, std::vector<T>& items, size_t smallest, Item item)
    {
        list(name, items, &ByteFields::int32<int32_t>, smallest, item);
    }
};

/// A number with 16 bits, or with 32 in files before version 10.
void number(Fields& file, int& value)
{
    // A point therefore takes 8 bytes before version 10 and 4 bytes since then.
    if (file.version < 10) file.int32(value);
    else file.int16(value);
}
void point(Fields& file, IPoint& value)
{
    number(file, value.x);
    number(file, value.y);
}
void narrowPoint(Fields& file, IPoint& value)
{
    file.int16(value.x);
    file.int16(value.y);
}

/// Triangles have 16-bit coordinates. Only the provinces of files before version 10 use 32 bits (`isWide`).
void triangles(Fields& file, std::vector<MapFile::Triangle>& value, bool isWide = false)
{
    // Three corners with two coordinates each: 3 * 2 * 4 = 24 bytes if wide, 3 * 2 * 2 = 12
    // otherwise.
    file.list("triangles", value, /*smallest=*/isWide ? 24 : 12, [&](MapFile::Triangle& triangle) {
        for (IPoint& corner : triangle.corners)
            if (isWide) point(file, corner);
            else narrowPoint(file, corner);
    });
}

void border(Fields& file, std::vector<IPoint>& value)
{
    file.list("border", value, /*smallest=*/4, [&](IPoint& corner) { narrowPoint(file, corner); });
}

void names(Fields& file, MapFile::Polygon& polygon)
{
    // The names stay empty for these files, and no bytes are consumed.
    if (file.version < 10) return;
    file.text(polygon.regionName);
    file.text(polygon.regionCapitalName);
}

void places(Fields& file, MapFile& map)
{
    const bool isOld = file.version < 10;
    // The minimum is that of the newer layout: five 32-bit numbers and two points of 4 bytes, 20 +
    // 8 = 28. Older nodes are larger, so it holds for them too.
    file.list("nodes", map.nodes, /*smallest=*/28, [&](MapFile::Node& node) {
        file.int32(node.kind);
        point(file, node.position);
        file.int32(node.provinceID);
        file.int32(node.level);
        file.int32(node.provinceLevel);
        file.int32(node.resource);
        point(file, node.tradeNode);
        // Older nodes carry a list of their own that `MapFile` doesn't keep. It still has to be
        // read, or the next node would begin at the wrong byte.
        std::vector<int> ignoredLinks;
        if (isOld) file.list("old links", ignoredLinks, /*smallest=*/4, [&](int& value) { file.int32(value); });
    });
    // Newer settlements take 4 + 3 * 2 = 10 bytes. The oldest have only a position and a level, 8
    // + 4 = 12.
    file.list("settlements", map.settlements, /*smallest=*/isOld ? 12 : 10, [&](MapFile::Settlement& settlement) {
        point(file, settlement.position);
        number(file, settlement.level);
        // Leaves only this settlement, not the list. Its province ID and province level remain -1.
        if (file.version < 7) return;
        number(file, settlement.provinceID);
        number(file, settlement.provinceLevel);
    });
    file.list("links", map.links, /*smallest=*/isOld ? 16 : 8, [&](MapFile::Link& link) {
        point(file, link.from);
        point(file, link.to);
    });
    if (isOld) return;
    file.list("markers", map.markers, &Fields::uint16, /*smallest=*/14, [&](InvasionMarkerData& marker) {
        // The order of the pointers is the order in the file, so it must not be changed to match
        // anything else.
        for (int* value :
             {&marker.x, &marker.y, &marker.invasionMarker, &marker.textRotation, &marker.textSize, &marker.textCurve})
            file.int16(*value);
        file.boolean(marker.shouldBeShown);
        file.boolean(marker.isOnLand);
        if (file.version >= 12)
            file.list("targets", marker.targets, &Fields::uint16, /*smallest=*/2,
                      [&](int& target) { file.int16(target); });
    });
}

void provinces(Fields& file, MapFile& map)
{
    const bool isOld = file.version < 10;
    // The count is read apart from the items because a word stands between them since version 10,
    // which `list` can't express. An old province consists only of its triangles, so its minimum
    // is the 4 bytes of their count.
    file.size(map.provinces, &Fields::int32<int32_t>, /*smallest=*/isOld ? 4 : 40);
    int unusedWord = 0;
    if (!isOld) file.int32(unusedWord);
    file.each("provinces", map.provinces, [&](MapFile::Province& province) {
        if (isOld) {
            // Old files store no ID, so the position in the vector serves as one: the third
            // province gets 2. This works because `each` passes references to the elements
            // themselves.
            province.id = int(&province - map.provinces.data());
            return triangles(file, province.triangles, /*isWide=*/true);
        }
        file.int32(province.id);
        file.int32(province.regionID);
        names(file, province);
        narrowPoint(file, province.label);
        for (int* value : {&province.textRotation, &province.textSize, &province.textCurve, &province.logic})
            file.int32(*value);
        // For versions 10 and 11 these fields keep their defaults: no backup, and -1 for both
        // orders.
        if (file.version >= 12) {
            file.boolean(province.isBackup);
            file.int32(province.openOrder);
            file.int32(province.feedinOrder);
        }
        triangles(file, province.triangles);
        border(file, province.border);
        file.list("neighbours", province.neighbours, &Fields::uint16, /*smallest=*/2, [&](int& id) { file.int16(id); });
    });
}

void zones(Fields& file, MapFile& map)
{
    const auto commonFields = [&](MapFile::Polygon& zone) {
        file.int32(zone.provinceID);
        file.int32(zone.regionID);
        file.int32(zone.logic);
        names(file, zone);
        triangles(file, zone.triangles);
        border(file, zone.border);
    };
    // The minimum is that of files without names: 4 bytes for the node, 12 for the three numbers
    // and 8 for the counts of two empty lists.
    file.list("zones of nodes", map.nodeZones, /*smallest=*/24, [&](MapFile::Polygon& zone) {
        narrowPoint(file, zone.node);
        commonFields(zone);
    });
    file.list("zones of settlements", map.settlementZones, /*smallest=*/24, [&](MapFile::Polygon& zone) {
        file.int32(zone.id);
        commonFields(zone);
    });
    // For older files the land zones, the distance and the decorations keep the defaults of
    // `MapFile`.
    if (file.version < 10) return;
    file.list("land", map.landZones, /*smallest=*/16, [&](MapFile::Polygon& zone) {
        file.int32(zone.provinceID);
        file.int32(zone.regionID);
        triangles(file, zone.triangles);
        border(file, zone.border);
    });
    file.int32(map.furthestDistance);
    file.list("decorations", map.decorations, /*smallest=*/18, [&](MapFile::Decoration& decoration) {
        file.float32(decoration.x);
        file.float32(decoration.y);
        file.int16(decoration.frame);
        file.int16(decoration.facing);
        file.float32(decoration.scale);
        file.int16(decoration.zoomTrigger);
    });
}

void wholeFile(Fields& file, MapFile& map)
{
    // A file begins with its version, negated. The oldest files have no version and begin with the width.
    int first = -file.version;
    file.int32(first);
    // For example, -12 means version 12, and the width follows. A first number of 2000 means
    // version 0, and is itself the width. When writing, `first` is negative, so the width is
    // always written separately.
    if (file.isReading()) file.version = first < 1 ? -first : 0;
    if (first < 1) file.int32(map.width);
    else map.width = first;
    file.int32(map.height);
    // Older files leave the island's default coordinates in place.
    if (file.version >= 10) {
        file.int32(map.feedInProvinceID);
        narrowPoint(file, map.feedInHome);
        for (IPoint& village : map.feedInVillages) narrowPoint(file, village);
    }
    places(file, map);
    if (file.version >= 9) file.boolean(map.hasPolygons);  // older files always have them
    // Without polygons the file ends here, so the distance and the decorations are left out as
    // well.
    if (!map.hasPolygons) return;
    provinces(file, map);
    zones(file, map);
    int unusedWord = 0;
    file.int32(unusedWord);
}

}

Bytes MapFile::encode() const
{
    ByteWriter writer;
    // The `version` member of the map plays no part here, so a map that was read from an old file
    // is written in the newest layout.
    Fields file(writer);
    MapFile copy = *this;  // `wholeFile` takes a non-const object, because it also reads
    wholeFile(file, copy);
    return std::move(writer.bytes);
}

std::optional<MapFile> MapFile::decode(std::span<const uint8_t> bytes, std::string* error)
{
    ByteReader reader(bytes);
    Fields file(reader);
    file.version = 0;
    MapFile map;
    wholeFile(file, map);
    map.version = file.version;
    // The ID of such a zone is an index into `settlements`. The cast turns a negative ID into a
    // huge number, so one comparison covers both ends of the range.
    const auto lacksSettlement = [&](const Polygon& zone) { return size_t(zone.id) >= map.settlements.size(); };

    std::string fault;
    // The version comes first, because a newer layout may also make the reading fail, and the
    // version is then the real reason.
    if (file.version > kNewestVersion) fault = "the map's version " + std::to_string(file.version) + " is too new";
    else if (file.failed()) fault = "the map breaks off in " + file.part;
    else if (std::ranges::any_of(map.settlementZones, lacksSettlement))
        fault = "the map has ground for a settlement that isn't there";
    // A map with a fault is dropped as a whole, even if most of it was read. `error` is only
    // written in that case.
    if (fault.empty()) return map;
    if (error) *error = fault;
    return {};
}
