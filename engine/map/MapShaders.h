#pragma once

#include <QOpenGLShaderProgram>

#include <map>
#include <memory>

namespace engine {

/// The shaders for a map's triangles: one for shapes, one for a page of colour numbers with its palette, and one each
/// for 1, 2, 4 and 8 textures, since branches are slow in software renderers.
class MapShaders {
public:
    static constexpr int kMaxTextures = 8;  // the number that all devices support in one draw call

    static constexpr int kWithPalette = -1;  // in place of a number of textures

    /// Binds and returns the shader for this number of textures (0: for shapes), or for kWithPalette.
    QOpenGLShaderProgram& bind(int textures);

    /// Describes the layout of Corner in the bound buffer.
    static void describeCorners();

private:
    std::map<int, std::unique_ptr<QOpenGLShaderProgram>> m_programs;
};

}
