#include "model/empire/MapFile.h"

#include "base/ByteStream.h"

#include <algorithm>

// The same functions describe the file for reading and writing, which keeps both consistent. `In` and `Out` have the
// same interface; the version determines which fields exist and their width.

namespace {

/// How a list is stored. Reading fails if the rest of the file is too short for the list's count.
struct ListForm {
    int countBytes = 4;    // 2 or 4
    int smallestItem = 0;  // the fewest bytes that an item takes
};

class In {
public:
    static constexpr bool kIsReading = true;
    explicit In(std::span<const uint8_t> bytes) : reader(bytes) {}

    ByteReader reader;
    int version = 0;
    std::string part;  // names what is being read, for the message about a broken file

    void int16(int& value) { value = reader.int16(); }
    void int32(int& value) { value = reader.int32(); }
    void float32(float& value) { value = reader.float32(); }
    void boolean(bool& value) { value = reader.boolean(); }
    void text(std::string& value) { value = reader.text(); }

    template <class T> void size(std::vector<T>& items, ListForm form)
    {
        items.resize(reader.count(size_t(form.countBytes), size_t(form.smallestItem)));
    }
    template <class T, class Item> void each(const char* name, std::vector<T>& items, Item item)
    {
        if (reader.failed()) return;
        part = name;
        for (T& entry : items) {
            if (reader.failed()) return;
            item(entry);
        }
    }
};

class Out {
public:
    static constexpr bool kIsReading = false;
    ByteWriter writer;
    int version = MapFile::kNewestVersion;

    void int16(int value) { writer.int16(value); }
    void int32(int value) { writer.int32(value); }
    void float32(float value) { writer.float32(value); }
    void boolean(bool value) { writer.boolean(value); }
    void text(const std::string& value) { writer.text(value); }
    template <class T> void size(std::vector<T>& items, ListForm form)
    {
        if (form.countBytes == 2) writer.int16(int(items.size()));
        else writer.int32(int32_t(items.size()));
    }
    template <class T, class Item> void each(const char*, std::vector<T>& items, Item item)
    {
        std::ranges::for_each(items, item);
    }
};

/// A count followed by the items.
template <class File, class T, class Item>
void list(File& file, const char* name, std::vector<T>& items, ListForm form, Item item)
{
    file.size(items, form);
    file.each(name, items, item);
}

/// A number with 16 bits, or with 32 in files before version 10.
template <class File> void number(File& file, int& value)
{
    if (file.version < 10) file.int32(value);
    else file.int16(value);
}
template <class File> void point(File& file, MapFile::Point& value)
{
    number(file, value.x);
    number(file, value.y);
}
template <class File> void narrowPoint(File& file, MapFile::Point& value)
{
    file.int16(value.x);
    file.int16(value.y);
}

/// Triangles have 16-bit coordinates. Only the provinces of files before version 10 use 32 bits (`kIsWide`).
constexpr bool kIsWide = true;
template <class File> void triangles(File& file, std::vector<MapFile::Triangle>& value, bool isWide = false)
{
    list(file, "triangles", value, {.countBytes = 4, .smallestItem = isWide ? 24 : 12},
         [&](MapFile::Triangle& triangle) {
             for (MapFile::Point& corner : triangle.corners)
                 if (isWide) point(file, corner);
                 else narrowPoint(file, corner);
         });
}

template <class File> void border(File& file, std::vector<MapFile::Point>& value)
{
    list(file, "border", value, {.countBytes = 4, .smallestItem = 4},
         [&](MapFile::Point& corner) { narrowPoint(file, corner); });
}

template <class File> void names(File& file, MapFile::Polygon& polygon)
{
    if (file.version < 10) return;
    file.text(polygon.regionName);
    file.text(polygon.regionCapitalName);
}

template <class File> void places(File& file, MapFile& map)
{
    const bool isOld = file.version < 10;
    list(file, "nodes", map.nodes, {.countBytes = 4, .smallestItem = 28}, [&](MapFile::Node& node) {
        file.int32(node.kind);
        point(file, node.position);
        file.int32(node.provinceID);
        file.int32(node.level);
        file.int32(node.provinceLevel);
        file.int32(node.resource);
        point(file, node.tradeNode);
        std::vector<int> ignoredLinks;
        if (isOld)
            list(file, "old links", ignoredLinks, {.countBytes = 4, .smallestItem = 4},
                 [&](int& value) { file.int32(value); });
    });
    list(file, "settlements", map.settlements, {.countBytes = 4, .smallestItem = isOld ? 12 : 10},
         [&](MapFile::Settlement& settlement) {
             point(file, settlement.position);
             number(file, settlement.level);
             if (file.version < 7) return;
             number(file, settlement.provinceID);
             number(file, settlement.provinceLevel);
         });
    list(file, "links", map.links, {.countBytes = 4, .smallestItem = isOld ? 16 : 8}, [&](MapFile::Link& link) {
        point(file, link.from);
        point(file, link.to);
    });
    if (isOld) return;
    list(file, "markers", map.markers, {.countBytes = 2, .smallestItem = 14}, [&](MapFile::Marker& marker) {
        narrowPoint(file, marker.position);
        for (int* value : {&marker.marker, &marker.textRotation, &marker.textSize, &marker.textCurve})
            file.int16(*value);
        file.boolean(marker.shouldBeShown);
        file.boolean(marker.isOnLand);
        if (file.version >= 12)
            list(file, "targets", marker.targets, {.countBytes = 2, .smallestItem = 2},
                 [&](int& target) { file.int16(target); });
    });
}

template <class File> void provinces(File& file, MapFile& map)
{
    const bool isOld = file.version < 10;
    file.size(map.provinces, {.countBytes = 4, .smallestItem = isOld ? 4 : 40});
    int unusedWord = 0;
    if (!isOld) file.int32(unusedWord);
    file.each("provinces", map.provinces, [&](MapFile::Province& province) {
        if (isOld) {
            province.id = int(&province - map.provinces.data());
            return triangles(file, province.triangles, kIsWide);
        }
        file.int32(province.id);
        file.int32(province.regionID);
        names(file, province);
        narrowPoint(file, province.label);
        for (int* value : {&province.textRotation, &province.textSize, &province.textCurve, &province.logic})
            file.int32(*value);
        if (file.version >= 12) {
            file.boolean(province.isBackup);
            file.int32(province.openOrder);
            file.int32(province.feedinOrder);
        }
        triangles(file, province.triangles);
        border(file, province.border);
        list(file, "neighbours", province.neighbours, {.countBytes = 2, .smallestItem = 2},
             [&](int& id) { file.int16(id); });
    });
}

template <class File> void zones(File& file, MapFile& map)
{
    const auto commonFields = [&](MapFile::Polygon& zone) {
        file.int32(zone.provinceID);
        file.int32(zone.regionID);
        file.int32(zone.logic);
        names(file, zone);
        triangles(file, zone.triangles);
        border(file, zone.border);
    };
    list(file, "zones of nodes", map.nodeZones, {.countBytes = 4, .smallestItem = 24}, [&](MapFile::Polygon& zone) {
        narrowPoint(file, zone.node);
        commonFields(zone);
    });
    list(file, "zones of settlements", map.settlementZones, {.countBytes = 4, .smallestItem = 24},
         [&](MapFile::Polygon& zone) {
             file.int32(zone.id);
             commonFields(zone);
         });
    if (file.version < 10) return;
    list(file, "land", map.landZones, {.countBytes = 4, .smallestItem = 16}, [&](MapFile::Polygon& zone) {
        file.int32(zone.provinceID);
        file.int32(zone.regionID);
        triangles(file, zone.triangles);
        border(file, zone.border);
    });
    file.int32(map.furthestDistance);
    list(file, "decorations", map.decorations, {.countBytes = 4, .smallestItem = 18},
         [&](MapFile::Decoration& decoration) {
             file.float32(decoration.x);
             file.float32(decoration.y);
             file.int16(decoration.frame);
             file.int16(decoration.facing);
             file.float32(decoration.scale);
             file.int16(decoration.zoomTrigger);
         });
}

template <class File> void wholeFile(File& file, MapFile& map)
{
    // A file begins with its version, negated. The oldest files have no version and begin with the width.
    int first = -file.version;
    file.int32(first);
    if constexpr (File::kIsReading) file.version = first < 1 ? -first : 0;
    if (first < 1) file.int32(map.width);
    else map.width = first;
    file.int32(map.height);
    if (file.version >= 10) {
        file.int32(map.feedInProvinceID);
        narrowPoint(file, map.feedInHome);
        for (MapFile::Point& village : map.feedInVillages) narrowPoint(file, village);
    }
    places(file, map);
    if (file.version >= 9) file.boolean(map.hasPolygons);  // older files always have them
    if (!map.hasPolygons) return;
    provinces(file, map);
    zones(file, map);
    int unusedWord = 0;
    file.int32(unusedWord);
}

}

Bytes MapFile::encode() const
{
    Out out;
    MapFile copy = *this;  // `wholeFile` takes a non-const object, because it also reads
    wholeFile(out, copy);
    return std::move(out.writer.bytes);
}

std::optional<MapFile> MapFile::decode(std::span<const uint8_t> bytes, std::string* error)
{
    In in(bytes);
    MapFile map;
    in.part = "the head";
    wholeFile(in, map);
    map.version = in.version;
    const auto lacksSettlement = [&](const Polygon& zone) {
        return zone.id < 0 || size_t(zone.id) >= map.settlements.size();
    };

    std::string fault;
    if (in.version > kNewestVersion) fault = "the map's version " + std::to_string(in.version) + " is too new";
    else if (in.reader.failed()) fault = "the map breaks off in " + in.part;
    else if (std::ranges::any_of(map.settlementZones, lacksSettlement))
        fault = "the map has ground for a settlement that isn't there";
    if (fault.empty()) return map;
    if (error) *error = fault;
    return {};
}
