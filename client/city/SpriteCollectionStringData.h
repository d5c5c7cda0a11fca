#pragma once

#include "base/Enum.h"

#include <string>

// clang-format off
/// The sheet that a picture lies on.
ENUM(SpriteCollection,
    Terrain = 0, Terrain2, Buildings, ScaffoldCollection, BuildingsThree, Icons, ResourceIcons126, ResourceIcons62,
    ResourceIcons126EmpireMap, ResourceIcons62EmpireMap, BattleMapNEW, EmpireMap, ResourceTransport,
    EmpireMapDecorations, ForumRankPillar, CityCenter, WaterAnimations, DockAnimations, RomanLegate, Figurine,
    DockCrane, Empty)
// clang-format on

/// The name of a picture. An empty one shows nothing.
struct SpriteCollectionStringData {
    SpriteCollection collection = SpriteCollection::Terrain;
    std::string spriteName;

    bool isShown() const { return !spriteName.empty(); }
    bool operator==(const SpriteCollectionStringData&) const = default;
};

/// Returns the name of a level's picture; levels from 100 on share one.
inline std::string levelSign(int level) { return level >= 100 ? "100+" : std::to_string(level); }

/// Returns the size of a square of ground, as in the names of pictures: "3x3".
inline std::string sizeSign(int size) { return std::to_string(size) + "x" + std::to_string(size); }
