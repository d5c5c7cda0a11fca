#pragma once

#include "engine/map/Picture.h"
#include "model/rules/EconomyEnums.h"

#include <string>
#include <unordered_map>

class Resources;

/// The pictures of towns, hills, legions and ships by name, and signs for all goods.
class EmpireSprites {
public:
    explicit EmpireSprites(const Resources& resources);

    const engine::TexturesPtr& textures() const { return m_textures; }
    /// An empty picture for a name that isn't there.
    const engine::Picture& find(const std::string& name) const;
    const engine::Picture& sign(Commodities commodity) const;
    /// Somebody on his way, seen from one of eight sides: 0 goes to the right, the others follow counter-clockwise.
    const engine::Picture& walker(const std::string& kind, int step, int side) const;

private:
    std::unordered_map<std::string, engine::Picture> m_pictures;
    engine::TexturesPtr m_textures;
};
