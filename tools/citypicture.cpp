// Draws a large, densely built city for the pictures behind screens, see art/city/hours.py:
//     citypicture OUT.png WIDTH HEIGHT ZOOM TILE_X TILE_Y > lamps.txt
// Each line of the output has the position of a lamp in pixels, and its brightness.
#include "base/Log.h"
#include "base/Texts.h"
#include "client/city/MonumentLooks.h"
#include "model/layer/Directions.h"
#include "model/rules/Buildings.h"
#include "model/rules/PlaceOfType.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"
#include "screens/city/map/CityMapView.h"
#include "world/maker/CityMaker.h"
#include "world/maker/Land.h"

#include <QGuiApplication>
#include <QQuickWindow>

#include <cstdio>

using enum buildingTypes;
using ShardLayout::kMapWidth;

namespace {

constexpr int kBorder = 10;  // tiles along the map's edges that stay without buildings
// Levels of buildings
constexpr int kLowestLevel = 1;
constexpr int kHighestLevel = 50;
constexpr PlayerID kOwner{1};  // of everything but the public buildings

bool isWild(logicType type)
{
    return type == logicType::Scrub || isBetween(type, logicType::Wood, logicType::Silver) ||
           isBetween(type, logicType::Mountain, logicType::Mountain4);
}

void clearLand(Land& land)
{
    constexpr int kWildBorder = 8;  // tiles along the map's edges that stay as they are
    for (const IPoint tile : squareOf({kWildBorder, kWildBorder}, kMapWidth - 2 * kWildBorder))
        if (isWild(land.shard().tile(tile).type())) land.fill(tile, logicType::Grass);
}

/// Replaces the arenas and the glory column, which players complete late in a game, by temples, baths and other large
/// buildings.
void fillSites(Land& land)
{
    Shard& shard = land.shard();
    for (Building site : shard.buildings()) {
        const buildingTypes type = site.Type();
        if (!isMonument(type)) continue;
        const int id = site.buildingID;
        const auto [x, y, width, height] = getFootprint(site);
        removeBuilding(shard, site, Remains::Grass);
        constexpr int kSize = 6;  // tiles; the largest of these buildings
        constexpr int kDistance = 8;
        constexpr buildingTypes kLargeTypes[] = {Pantheon, Baths, SenateChamber, Court, Academy};
        for (int offsetY = 1; offsetY + kSize <= height; offsetY += kDistance)
            for (int offsetX = 1; offsetX + kSize <= width; offsetX += kDistance)
                land.build(kLargeTypes[size_t(offsetX + offsetY + id) % std::size(kLargeTypes)],
                           {x + offsetX, y + offsetY}, kHighestLevel);
    }
}

void layStreets(Land& land)
{
    constexpr int kFirstStreet = 14;
    constexpr int kStreetDistance = 11;
    for (int street = kFirstStreet; street < kMapWidth - kBorder; street += kStreetDistance)
        for (int along = kBorder; along < kMapWidth - kBorder; ++along)
            for (const IPoint tile : {IPoint(street, along), IPoint(along, street)})
                if (land.isOpen(tile)) land.layRoad(tile);
}

/// Picks a building at random: near the city's centre richer houses, gardens and shrines. `distance` is the number of
/// tiles from the centre.
buildingTypes chooseBuilding(Land& land, int distance)
{
    constexpr buildingTypes kInner[] = {House_palace_3,  House_Grand_villa_4, House_villa_5, House_villa_8,
                                        House_Domus_9,   House_Domus_10,      Shrine_1,      Shrine_5,
                                        Gardens_Large_2, House_Domus_7};
    constexpr buildingTypes kOuter[] = {House_Insula_3, House_Insula_7,  House_Domus_2, House_Domus_5, House_Hovel_20,
                                        House_Hovel_22, House_Insula_5,  Taverna,       Bakers,        WineMaker,
                                        Shrine_3,       Gardens_Large_1, House_villa_2, Jeweller,      House_Hovel_18};
    return land.random(100) > distance * 2 ? kInner[land.random(std::size(kInner))]
                                           : kOuter[land.random(std::size(kOuter))];
}

/// Chooses four buildings at random for each free tile and places the first one that fits. Most of the remaining gaps
/// become small gardens.
void settleEverywhere(Land& land)
{
    constexpr int kOutside = 60;  // a distance at which only the smaller houses are chosen
    constexpr buildingTypes kSmall[] = {Gardens_Medium_1, Gardens_Medium_2, Gardens_Medium_3, Well,
                                        Taverna,          Gardens_Medium_4};
    const std::vector<IPoint> tiles = squareOf({kBorder, kBorder}, kMapWidth - 2 * kBorder);
    for (const IPoint tile : tiles) {
        const int distance = getDistToTarget(tile, kMiddleOfMap);
        for (const buildingTypes type : {chooseBuilding(land, distance), chooseBuilding(land, distance),
                                         chooseBuilding(land, kOutside), kSmall[land.random(std::size(kSmall))]}) {
            const int size = getBuildingSize(type);
            if (!land.isOpen({tile, size})) continue;
            land.build(type, tile, kLowestLevel, kOwner);
            break;
        }
    }
    for (const IPoint tile : tiles)
        if (land.isOpen(tile) && land.random(3))
            land.build(land.random(2) ? Gardens_Small_1 : Gardens_Small_2, tile, kLowestLevel, kOwner);
}

/// Raises the public buildings to the highest level and gives each wharf a commodity.
void finishPublicBuildings(Shard& shard)
{
    constexpr int kNumGoods = 20;
    int numWharves = 0;
    for (Building building : shard.buildings()) {
        const buildingTypes type = building.Type();
        if (type == Wharf_Empty) {
            building.set_Type(buildingTypes(toInt(Wharf_Water) + numWharves % kNumGoods));
            ++numWharves;
        }
        if (building.Player() == kOwner || type == ExitArch) continue;
        building.set_buildingUpgradeRank(kHighestLevel);
    }
}

}

int main(int argc, char** argv)
{
    QGuiApplication application(argc, argv);
    if (argc != 7) {
        logError("Usage: citypicture OUT.png WIDTH HEIGHT ZOOM TILE_X TILE_Y");
        return 2;
    }
    const auto number = [argv](int index) { return numberIn<double>(argv[index]).value_or(0); };
    const QSizeF size(number(2), number(3));

    Shard shard{placeOfType(ShardType::PLAYER_LEVEL_1_MAINLAND, /*position=*/{250, 100})};
    makeCity(shard);
    constexpr uint32_t kSeed = 7;
    Land land(shard, kSeed);
    clearLand(land);
    fillSites(land);
    layStreets(land);
    settleEverywhere(land);
    finishPublicBuildings(shard);

    QQuickWindow window;
    window.resize(size.toSize());
    auto& view = *new CityMapView(window.contentItem());
    view.setSize(size);
    window.show();
    constexpr int64_t kGameTick = 1'000'000;  // late enough for all buildings to be finished
    constexpr int kGrandestStatue = 10;
    view.showCity(shard, {.paxRomanaStatue = kGrandestStatue}, kGameTick);
    view.SetCinematicModeOn(true);
    view.moveCamera().farthest = 0.1;  // shows more of the city than players can see at once
    view.moveCamera().jumpTo({worldOf(number(5), number(6)), number(4)});
    for (int frame = 0; frame < 30; ++frame)  // until all pictures are loaded
        application.processEvents(QEventLoop::AllEvents, 50);
    if (!window.grabWindow().save(argv[1])) return 1;

    // `x` and `y` in tiles, `height` above the ground in units of the map
    const auto printLamp = [&view](double x, double y, double height, double brightness) {
        const QPointF position = view.camera().toScreen(worldOf(x, y) + QPointF(0, height));
        std::printf("%.0f %.0f %.2f\n", position.x(), position.y(), brightness);
    };
    // In front of each larger building
    constexpr double kLampPlace = 0.62;  // share of the building's side
    for (const Building building : shard.buildings()) {
        const int side = getBuildingSize(building.Type());
        if (side > 1)
            printLamp(building.X() + side * kLampPlace, building.Y() + side * kLampPlace, 14,
                      std::min(side / 3.0, 1.2));
    }
    // On every fifth tile of a road
    for (const auto [x, y] : allTiles())
        if ((x + y * 3) % 5 == 0 && shard.tile(x, y).isPlayersRoad()) printLamp(x, y, 16, 0.35);
}
