#pragma once
#include "engine/map/MapLayer.h"

#include <QFont>

#include <array>
#include <string>

namespace engine {

/// Numbers on the map, as many as there are in one draw call: light figures with a dark rim, drawn once into a texture.
class Numerals {
public:
    explicit Numerals(const QFont& font);

    const TexturesPtr& textures() const { return m_textures; }  // of the layer to write on
    /// Faces the camera, its middle at an offset from `at`. `height` is that of a figure. Only digits are written.
    void write(MapLayer& layer, QVector3D at, QPointF middle, double height, const std::string& number,
               quint32 tint = 0xffffffff) const;

private:
    std::array<float, 11> m_edges{};  // where each figure begins on the texture, in pixels
    TexturesPtr m_textures;
};

}
