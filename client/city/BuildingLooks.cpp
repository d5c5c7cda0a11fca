#include "client/city/BuildingLooks.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "base/ValueAt.h"
#include "client/city/BuildingSprites.h"
#include "model/city/Docks.h"
#include "model/rules/Buildings.h"

#include <algorithm>
#include <array>
#include <string_view>

using enum SpriteCollection;

namespace {

// The pivot of an eight-tile picture, in pixels from its left and upper edge.
constexpr float kPivotX = 32;
constexpr float kPivotY = 399;

/// A part of the dock, and the first and last level at which it is shown.
struct DockPart {
    int first;
    int last;
    int look;                    // of the quay's edge, 0 … 2, or kCrane
    std::string_view places[4];  // on the quay, for docks that face north, east, south and west
};
constexpr int kCrane = -1;
constexpr int kAlways = 62;  // above the highest level
constexpr DockPart kDockParts[] = {
    {1, 4, 0, {"N", "E", "S", "W"}},
    {3, 5, 0, {"E", "S", "W", "N"}},
    {4, 6, 0, {"W", "N", "E", "S"}},
    {5, 12, 1, {"N", "E", "S", "W"}},
    {6, 13, 1, {"E", "S", "W", "N"}},
    {7, 14, 1, {"W", "N", "E", "S"}},
    {8, kAlways, kCrane, {"N", "E", "S", "W"}},
    {9, 15, 1, {"NE", "SW", "SW", "NW"}},  // docks that face east have "SE" only from level 16 on
    {10, kAlways, kCrane, {"E", "S", "W", "N"}},
    {11, 16, 1, {"NW", "NE", "SE", "SW"}},
    {12, kAlways, kCrane, {"W", "N", "E", "S"}},
    {13, kAlways, 2, {"N", "E", "S", "W"}},
    {14, kAlways, 2, {"E", "S", "W", "N"}},
    {15, kAlways, 2, {"W", "N", "E", "S"}},
    {16, kAlways, 2, {"NE", "SE", "SW", "NW"}},
    {17, kAlways, 2, {"NW", "NE", "SE", "SW"}},
};

/// The piles of goods by the side that faces the water, in pixels from the picture's upper left corner.
constexpr FPoint kPiles[4][8] = {
    {{275, 337}, {310, 353}, {382, 390}, {417, 406}, {214, 351}, {184, 366}, {136, 390}, {99, 406}},
    {{336, 378}, {304, 393}, {227, 433}, {194, 452}, {303, 354}, {275, 338}, {221, 313}, {188, 297}},
    {{239, 401}, {203, 385}, {140, 350}, {107, 335}, {307, 390}, {334, 376}, {381, 350}, {415, 336}},
    {{187, 363}, {222, 348}, {287, 313}, {317, 295}, {205, 390}, {235, 408}, {295, 437}, {324, 450}},
};

/// Returns the number of piles of goods. It increases with each level until the next warehouse is built: by two at
/// first, later by one.
int pilesAt(int level)
{
    struct Range {
        int first;
        int last;
        int step;
    };
    for (const Range& range : {Range{18, 21, 2}, {23, 26, 2}, {28, 31, 2}, {33, 40, 1}, {42, 49, 1}})
        if (level >= range.first && level <= range.last) return (level - range.first + 1) * range.step;
    return 0;
}

/// Returns a static string, since pieces point to the names of attach points. `isSecond`: the side's second point, such
/// as Edge_N1.
const char* attachPoint(std::string_view kind, std::string_view side, bool isSecond = false)
{
    static const std::array kNames = {"Edge_N",  "Edge_E",     "Edge_S",     "Edge_W",     "Edge_N1",
                                      "Edge_E1", "Edge_S1",    "Edge_W1",    "Edge_NE",    "Edge_SE",
                                      "Edge_SW", "Edge_NW",    "Crane_N",    "Crane_E",    "Crane_S",
                                      "Crane_W", "Building_N", "Building_E", "Building_S", "Building_W"};
    const std::string name = std::string(kind) + "_" + std::string(side) + (isSecond ? "1" : "");
    const auto* position = findIn(kNames, name);
    return position ? *position : "";
}

}

SpriteCollectionStringData GetFortStateSpriteString(int damage, bool hasBanner)
{
    int look = 1;  // undamaged; also for more than 100, which is no percentage
    if (damage > 0 && damage <= 100) look = damage <= 50 ? 2 : 3;
    return {BuildingsThree, "Fort_" + digits(look, 2) + (hasBanner ? "_with_banner" : "_without_banner")};
}

bool hasBanner(const Building& fort, bool isOwn) { return isOwn || !fort.B1_isFortDamaged(); }

std::vector<SpritePiece> barracksPieces(int level, int fortDamage, bool isPlan)
{
    const int step = std::clamp(level, 1, 15);  // the two halves grow alternately
    const std::string leftHalf = "Barracks_" + digits(step / 2 + 1, 2) + "_L";
    const std::string rightHalf = "Barracks_" + digits((step + 1) / 2, 2) + "_R";
    return {{.sprite = {BuildingsThree, leftHalf}, .depth = -1},
            {.sprite = {BuildingsThree, rightHalf}, .x = -0.5f, .depth = -2},
            {.sprite = GetFortStateSpriteString(fortDamage, isPlan || level < 1), .x = 32, .y = 16, .depth = -3}};
}

DockSide dockSide(const Building& dock, bool isTown)
{
    using enum DockSide;
    constexpr DockSide kSides[kNumDocks] = {North, East, West, South};
    return isTown ? South : kSides[getDockTarget(dock) - 1];
}

std::vector<SpritePiece> dockPieces(int level, DockSide side, bool isTown)
{
    // For each level of a town's dock, the level of a city's dock that looks alike.
    constexpr int kTownLevels[] = {7, 8, 10, 12, 17, 22, 27, 32, 41, 50};
    if (isTown) level = valueAt(kTownLevels, level - 1);

    std::vector<SpritePiece> pieces;
    const auto sideIndex = size_t(side);
    for (const DockPart& part : kDockParts) {
        if (level < part.first || level > part.last) continue;
        const std::string_view place = part.places[sideIndex];
        if (part.look == kCrane) {
            // Cranes aren't animated. Each side shows a different frame.
            constexpr int kNumFrames = 59;
            const int frame = int(place[0]) * 7 % kNumFrames;
            const bool carriesBox = place == "N";
            const std::string picture = (carriesBox ? "dock_crane_box_" : "dock_crane_") + digits(frame, 4);
            pieces.push_back({.sprite = {DockCrane, picture}, .depth = -20, .point = attachPoint("Crane", place)});
        } else {
            const std::string picture = "dock_edge-L" + std::to_string(part.look) + "_" + std::string(place);
            const bool usesSecondPoint = part.look > 0 && place.size() == 1;  // corners have only one
            pieces.push_back(
                {.sprite = {CityCenter, picture}, .depth = -10, .point = attachPoint("Edge", place, usesSecondPoint)});
        }
    }
    constexpr int kOrder[] = {8, 7, 6, 5, 1, 2, 3, 4};  // in which the piles appear
    for (int i = 0; i < pilesAt(level); ++i) {
        const FPoint pile = kPiles[sideIndex][kOrder[i] - 1];
        pieces.push_back({.sprite = {CityCenter, "dock_pile-_covered-" + std::to_string(kOrder[i])},
                          .x = pile.x - kPivotX,
                          .y = kPivotY - pile.y,
                          .depth = -12});
    }
    if (level >= 2) {
        constexpr int kLargerFrom[] = {22, 27, 32, 41, 50};  // the levels at which the warehouse grows
        const int warehouse = 1 + countReached(kLargerFrom, level);
        constexpr std::string_view kBehind[] = {"S", "W", "N", "E"};  // the side away from the water, by DockSide
        pieces.push_back({.sprite = {CityCenter, "dock_building-L" + std::to_string(warehouse)},
                          .depth = -11,
                          .point = attachPoint("Building", kBehind[sideIndex])});
    }
    return pieces;
}

std::vector<SpritePiece> wharfPieces(buildingTypes wharf, bool hasGoods)
{
    const Commodities commodity = getCommodityTypeFromBuildingType(wharf);
    std::vector<SpritePiece> pieces;
    if (commodity == Commodities::nothing) return pieces;
    if (hasGoods) pieces.push_back({.sprite = {CityCenter, "wharf_box"}, .point = "WharfBoxPoint"});
    pieces.push_back({.sprite = hasGoods ? GetTransportCommodityImageCollection(commodity)
                                         : GetCommodityImageCollectionSmall(commodity),
                      .depth = -10,
                      .point = "ResourceAttachPoint",
                      .scale = hasGoods ? 1.0f : 0.5f,
                      .keepsColour = true});
    return pieces;
}
