#pragma once

#include "engine/map/MapLayer.h"

#include <QFont>

#include <array>
#include <string>

namespace engine {

/// Writes any amount of numbers on the map in one draw call: light digits with a dark edge, from one texture.
class Numerals {
public:
    explicit Numerals(const QFont& font);

    const TexturesPtr& textures() const { return m_textures; }  // for the layer in which the numbers are written
    /// Writes a number that faces the camera. Its middle is shifted by `middle` from `position` on the screen, and its
    /// digits are `height` high. Other characters than digits and the decimal point are left out.
    void write(MapLayer& layer, QVector3D position, QPointF middle, double height, const std::string& number,
               quint32 tint = kUntinted) const;

private:
    std::array<float, 12> m_edges{};  // left edge of each character on the texture, then the last one's end, in pixels
    TexturesPtr m_textures;
};

}
