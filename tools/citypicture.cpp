// Draws a large, densely built city for the pictures behind screens:
//     citypicture OUT.png WIDTH HEIGHT ZOOM TILE_X TILE_Y > lamps.txt
// Writes the positions of lamps in pixels, with their brightness.
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "screens/city/map/CityMapView.h"
#include "world/maker/CityMaker.h"
#include "world/maker/Land.h"

#include <QGuiApplication>
#include <QQuickWindow>

#include <cstdio>

using enum buildingTypes;

namespace {

constexpr int kSide = ShardLayout::kMapWidth;
constexpr int kMiddle = kSide / 2;

bool isWild(logicType type)
{
    return type == logicType::Scrub || (type >= logicType::Wood && type <= logicType::Silver) ||
           (type >= logicType::Mountain && type <= logicType::Mountain4);
}

void clearLand(Land& land)
{
    for (int y = 8; y < kSide - 8; ++y)
        for (int x = 8; x < kSide - 8; ++x)
            if (isWild(land.shard().tile(x, y).type())) land.fill({x, y, 1, 1}, logicType::Grass);
}

/// Replaces arenas, which are building sites for most of a game, by temples, baths and other large buildings.
void fillSites(Land& land)
{
    Shard& shard = land.shard();
    for (int id = 1; id < shard.buildingScanEnd(); ++id) {
        auto site = shard.getBuildingPtr(id);
        const buildingTypes type = site->exists() ? site->Type() : Empty;
        if (type != Coliseum && type != CircusMaximum && type != Vavurod_column) continue;
        const int x = site->X();
        const int y = site->Y();
        int width = 0;
        int height = 0;
        while (shard.tile(x + width, y).building() == id) ++width;
        while (shard.tile(x, y + height).building() == id) ++height;
        site->set_Type(kFreeRecord);
        land.fill({x, y, width, height}, logicType::Grass);
        constexpr int kSize = 6;  // tiles; the largest of these buildings
        constexpr int kDistance = 8;
        static constexpr buildingTypes kGreat[] = {Pantheon, Baths, SenateChamber, Court, Academy};
        for (int offsetY = 1; offsetY + kSize <= height; offsetY += kDistance)
            for (int offsetX = 1; offsetX + kSize <= width; offsetX += kDistance)
                land.build(kGreat[(offsetX + offsetY + id) % 5], x + offsetX, y + offsetY, 50);
    }
}

void layStreets(Land& land)
{
    constexpr int kStreetDistance = 11;
    for (int street = 14; street < kSide - 10; street += kStreetDistance)
        for (int along = 10; along < kSide - 10; ++along)
            for (const TileRect tile : {TileRect{street, along, 1, 1}, TileRect{along, street, 1, 1}})
                if (land.isOpen(tile)) land.layRoad(tile);
}

/// Picks richer houses near the centre, with gardens and shrines between them.
buildingTypes choose(Land& land, int distance)
{
    static constexpr buildingTypes kInner[] = {House_palace_3,  House_Grand_villa_4, House_villa_5, House_villa_8,
                                               House_Domus_9,   House_Domus_10,      Shrine_1,      Shrine_5,
                                               Gardens_Large_2, House_Domus_7};
    static constexpr buildingTypes kOuter[] = {House_Insula_3, House_Insula_7, House_Domus_2,  House_Domus_5,
                                               House_Hovel_20, House_Hovel_22, House_Insula_5, Taverna,
                                               Bakers,         WineMaker,      Shrine_3,       Gardens_Large_1,
                                               House_villa_2,  Jeweller,       House_Hovel_18};
    return land.random(100) > distance * 2 ? kInner[land.random(std::size(kInner))]
                                           : kOuter[land.random(std::size(kOuter))];
}

void settleEverywhere(Land& land)
{
    static constexpr buildingTypes kSmall[] = {Gardens_Medium_1, Gardens_Medium_2, Gardens_Medium_3, Well,
                                               Taverna,          Gardens_Medium_4};
    for (int y = 10; y < kSide - 10; ++y)
        for (int x = 10; x < kSide - 10; ++x) {
            const int distance = std::max(std::abs(x - kMiddle), std::abs(y - kMiddle));
            for (const buildingTypes type : {choose(land, distance), choose(land, distance), choose(land, 60),
                                             kSmall[land.random(std::size(kSmall))]}) {
                const int size = getBuildingSize(type);
                if (!land.isOpen({x, y, size, size})) continue;
                land.build(type, x, y, 1, PlayerID(1));
                break;
            }
        }
    for (int y = 10; y < kSide - 10; ++y)
        for (int x = 10; x < kSide - 10; ++x)
            if (land.isOpen({x, y, 1, 1}) && land.random(3))
                land.build(land.random(2) ? Gardens_Small_1 : Gardens_Small_2, x, y, 1, PlayerID(1));
}

/// Raises the public buildings to the highest level and gives each wharf a commodity.
void finishCentre(Shard& shard)
{
    constexpr int kNumGoods = 20;
    int numWharves = 0;
    for (int id = 1; id < shard.buildingScanEnd(); ++id) {
        auto building = shard.getBuildingPtr(id);
        const buildingTypes type = building->exists() ? building->Type() : Empty;
        if (type == Wharf_Empty) {
            building->set_Type(buildingTypes(toInt(Wharf_Water) + numWharves % kNumGoods));
            ++numWharves;
        }
        if (building->Player() == PlayerID(1) || type == Empty || type == ExitArch) continue;
        building->set_buildingUpgradeRank(50);
    }
}

}

int main(int argc, char** argv)
{
    QGuiApplication application(argc, argv);
    if (argc != 7) {
        std::fputs("citypicture OUT.png WIDTH HEIGHT ZOOM TILE_X TILE_Y\n", stderr);
        return 1;
    }
    const QSize size(std::atoi(argv[2]), std::atoi(argv[3]));

    Shard shard{ShardIdentifier::createIdentifier(1, 250, 100, ShardType::PLAYER_LEVEL_1_MAINLAND,
                                                  ShardIdentifier::default_system)};
    makeCity(shard);
    Land land(shard, 7);
    clearLand(land);
    fillSites(land);
    layStreets(land);
    settleEverywhere(land);
    finishCentre(shard);

    QQuickWindow window;
    window.resize(size);
    auto& view = *new CityMapView(window.contentItem());
    view.setSize(size);
    window.show();
    view.showCity(shard, {.paxRomanaBand = 10}, 1'000'000);
    view.SetCinematicModeOn(true);
    view.moveCamera().farthest = 0.1;
    view.moveCamera().jumpTo({worldOf(std::atoi(argv[5]), std::atoi(argv[6])), std::atof(argv[4])});
    for (int frame = 0; frame < 30; ++frame) application.processEvents(QEventLoop::AllEvents, 50);
    if (!window.grabWindow().save(argv[1])) return 1;

    const auto lamp = [&view](double x, double y, double height, double strength) {
        const QPointF position = view.camera().toScreen(worldOf(x, y) + QPointF(0, height));
        std::printf("%.0f %.0f %.2f\n", position.x(), position.y(), strength);
    };
    for (int id = 1; id < shard.buildingScanEnd(); ++id) {
        const auto building = shard.getBuildingPtr(id);
        const int edge = building->exists() ? getBuildingSize(building->Type()) : 0;
        if (edge > 1) lamp(building->X() + edge * 0.62, building->Y() + edge * 0.62, 14, std::min(edge / 3.0, 1.2));
    }
    for (int y = 0; y < kSide; ++y)
        for (int x = 0; x < kSide; ++x)
            if ((x + y * 3) % 5 == 0 && shard.tile(x, y).type() == logicType::Road1) lamp(x, y, 16, 0.35);
}
