#pragma once
#include <QOpenGLShaderProgram>

#include <map>
#include <memory>

namespace engine {

/// The programs that colour a map's triangles: one for shapes, one for 1, 2, 4 and 8 textures, as a software renderer
/// pays for every branch, and one for a page of numbers with its palette.
class MapBrushes {
public:
    static constexpr int kMostTextures = 8;  // what one draw call can reach on every device

    static constexpr int kNumbers = -1;

    QOpenGLShaderProgram& take(int textures);  // or kNumbers; ready to draw

    /// Tells the card where the parts of a Corner lie in the buffer that is bound.
    static void readCorners();

private:
    std::map<int, std::unique_ptr<QOpenGLShaderProgram>> m_programs;
};

}
