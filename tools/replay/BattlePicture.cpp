#include "tools/replay/BattlePicture.h"

#include "base/Files.h"
#include "base/Find.h"
#include "battle/Cell.h"
#include "battle/forts/FortItems.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "model/rules/BattleBuildings.h"
#include "model/rules/Troops.h"

#include <zlib.h>

#include <array>
#include <cmath>

using namespace battle;

namespace {

constexpr int kCell = 14;  // pixels
constexpr int kEdge = kMapSize * kCell;

using Colour = std::array<uint8_t, 3>;

class Picture {
public:
    void box(float left, float top, float width, float height, Colour colour)
    {
        for (int y = int(top * kCell); y < int((top + height) * kCell); ++y)
            for (int x = int(left * kCell); x < int((left + width) * kCell); ++x) set(x, y, colour);
    }

    void disc(float centreX, float centreY, float radius, Colour colour)
    {
        for (int y = int((centreY - radius) * kCell); y <= int((centreY + radius) * kCell); ++y)
            for (int x = int((centreX - radius) * kCell); x <= int((centreX + radius) * kCell); ++x)
                if (std::hypot(float(x) / kCell - centreX, float(y) / kCell - centreY) <= radius) set(x, y, colour);
    }

    bool save(const std::string& path) const
    {
        Bytes rows;
        for (int y = 0; y < kEdge; ++y) {
            rows.push_back(0);  // PNG filter type: none
            for (int x = 0; x < kEdge; ++x) append(rows, m_pixels[y][x]);
        }
        uLongf size = compressBound(rows.size());
        Bytes packed(size);
        compress(packed.data(), &size, rows.data(), rows.size());
        packed.resize(size);

        Bytes file{0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n'};
        Bytes header = bigEndian(kEdge);
        append(header, bigEndian(kEdge));
        constexpr uint8_t kBitsPerChannel = 8;
        constexpr uint8_t kRedGreenBlue = 2;
        header.insert(header.end(), {kBitsPerChannel, kRedGreenBlue, 0, 0, 0});
        for (const auto& [name, data] : {std::pair("IHDR", header), {"IDAT", packed}, {"IEND", {}}}) {
            Bytes chunk(name, name + 4);
            append(chunk, data);
            append(file, bigEndian(uint32_t(data.size())));
            append(file, chunk);
            append(file, bigEndian(uint32_t(crc32(0, chunk.data(), uInt(chunk.size())))));
        }
        return ::save(path, file);
    }

private:
    void set(int x, int y, Colour colour)
    {
        if (x >= 0 && x < kEdge && y >= 0 && y < kEdge) m_pixels[y][x] = colour;
    }

    static Bytes bigEndian(uint32_t value)
    {
        return {uint8_t(value >> 24), uint8_t(value >> 16), uint8_t(value >> 8), uint8_t(value)};
    }

    using Row = std::array<Colour, kEdge>;
    std::vector<Row> m_pixels = std::vector<Row>(kEdge);
};

void drawGround(Picture& picture, int mapID)
{
    picture.box(0, 0, kMapSize, kMapSize, {150, 164, 104});
    picture.box(0, kFirstAttackerRow, kMapSize, kMapSize - kFirstAttackerRow, {168, 164, 112});
    using namespace SBattleMapDefinitions;
    for (const auto& [x, y, size, isTree] : readObstacles(getRockDefinitions(mapID))) {
        const Colour colour = isTree ? Colour{70, 104, 58} : Colour{128, 122, 112};
        const float radius = float(size) / 2;
        picture.disc(float(x) + radius, float(y) + radius, radius * 1.04f, colour);
    }
}

}

bool drawBattle(SBattles& battle, int mapID, const std::string& path)
{
    Picture picture;
    drawGround(picture, mapID);

    BuildingDisplay building;
    for (int id = -1; (id = battle.getNextBuildingForDisplay(id, building)) != -1;) {
        const int numCells = getBuildingSize(building.buildingType);
        const auto size = float(numCells);
        const auto toCorner = float(numCells / 2);  // the position is the middle, rounded down to whole cells
        const auto shade = uint8_t(70 + 12 * (toInt(building.buildingType) - toInt(eBuildings::tower)));
        picture.box(building.pos.X - toCorner, building.pos.Z - toCorner, size, size,
                    {shade, uint8_t(shade / 2 + 20), 30});
    }
    for (int id = 1; id < kTroopSlots; ++id) {
        EntityDisplay troop;
        if (!battle.updateDisplayEntity(id, troop)) continue;
        const bool isDead = troop.state == battle::eStates::death;
        const Colour armyColour = troop.player == kAttacker ? Colour{196, 40, 32} : Colour{40, 64, 150};
        picture.disc(troop.pos.X, troop.pos.Z, isTroopTypeACaptain(troop.troopType) ? 0.6f : 0.4f,
                     isDead ? Colour{60, 50, 40} : armyColour);
        const auto angle = float(troop.facing * M_PI / 180);
        if (!isDead)  // a light dot shows where the troop is facing
            picture.disc(troop.pos.X + std::sin(angle) * 0.4f, troop.pos.Z - std::cos(angle) * 0.4f, 0.14f,
                         {250, 240, 210});
    }
    FlyDisplay fly;  // a missile or an effect
    for (int id = -1; (id = battle.getNextFlyForDisplay(id, fly)) != -1;)
        picture.disc(fly.pos.X, fly.pos.Z, 0.15f, {250, 220, 60});
    return picture.save(path);
}
