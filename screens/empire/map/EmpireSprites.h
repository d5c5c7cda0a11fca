#pragma once

#include "engine/map/Picture.h"
#include "model/rules/EconomyEnums.h"

#include <string>
#include <unordered_map>

// The camera's directions on the ground, for shadows. They never change, as the map isn't rotated.
inline const QVector3D kRight(1, 0, 0);
inline const QVector3D kAhead(0, 1, 0);

/// The pictures of places, landscape and travellers by name, and signs for all goods.
class EmpireSprites {
public:
    EmpireSprites();

    const engine::TexturesPtr& textures() const { return m_textures; }
    /// Returns an empty picture for an unknown name.
    const engine::Picture& find(const std::string& name) const;
    const engine::Picture& sign(Commodities commodity) const;
    static constexpr int kPicturesOfWalk = 4;
    static constexpr int kDirections = 8;
    /// Returns a traveller's picture. `step` counts the steps of its walk; `direction` is 0 to the right, and 1 to 7
    /// counter-clockwise.
    const engine::Picture& walker(const std::string& kind, int step, int direction) const;

private:
    std::unordered_map<std::string, engine::Picture> m_pictures;
    engine::TexturesPtr m_textures;
};
