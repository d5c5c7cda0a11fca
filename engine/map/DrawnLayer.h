#pragma once

#include "engine/map/LayerSquares.h"
#include "engine/map/MapShaders.h"
#include "engine/map/MapSight.h"
#include "engine/map/MapTextures.h"

#include <QOpenGLBuffer>

#include <vector>

namespace engine {

class MapLayer;
class MapPicture;

/// A layer's buffers on the graphics card, for the render thread.
class DrawnLayer {
public:
    /// Updates the buffers while the main thread waits. `ground` is the visible part of the ground.
    void sync(MapLayer& layer, const MapSight& sight, const QRectF& ground, MapTextures& textures);

    /// Adds what the layer shows to the fingerprints of the visible squares. Only squares with a new fingerprint are
    /// drawn.
    void addTo(std::vector<Fingerprint>& fingerprints) const;
    /// Draws the layer in these parts of the picture, which are measured in squares.
    void draw(const std::vector<QRect>& parts, const MapSight& sight, const MapPicture& picture, MapShaders& shaders);

private:
    void upload(MapLayer& layer);
    QOpenGLShaderProgram& prepare(MapShaders& shaders);

    bool m_isShown = false;
    bool m_isOpaque = false;
    bool m_isStatic = false;  // always drawn as a whole, since its corners aren't kept for sorting
    int m_edition = -1;
    // What a unit of Corner::right and Corner::up adds to a position in the world
    QVector3D m_right;
    QVector3D m_up;
    float m_opacity = 1;
    std::vector<MapTextures::Uploaded*> m_textures;
    QOpenGLBuffer m_corners;
    std::vector<quint32> m_triangles;
    Fingerprint m_fingerprint;  // of all but the corners
    QRect m_visibleSquares;     // at the last sync()
    LayerSquares m_trianglesBySquare;
};

}
