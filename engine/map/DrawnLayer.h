#pragma once
#include "engine/map/LayerSquares.h"
#include "engine/map/MapBrushes.h"
#include "engine/map/MapSight.h"
#include "engine/map/MapTextures.h"

#include <QOpenGLBuffer>

#include <vector>

namespace engine {

class MapLayer;
class MapPicture;

/// A layer on the render thread: its corners on the graphics card.
class DrawnLayer {
public:
    /// While the main thread waits. `ground` is what the camera sees of it.
    void sync(MapLayer& layer, const MapSight& sight, const QRectF& ground, MapTextures& textures);

    /// Adds what it shows in each square in view to what the layers below it show there.
    void addTo(std::vector<Fingerprint>& looks) const;
    /// Only these parts of the picture.
    void draw(const std::vector<QRect>& parts, const MapSight& sight, const MapPicture& picture, MapBrushes& brushes);

private:
    void upload(MapLayer& layer);
    QOpenGLShaderProgram& prepare(MapBrushes& brushes);

    bool m_isShown = false, m_isOpaque = false;
    bool m_isStill = false;  // drawn as a whole: nobody has kept its corners to sort them
    int m_edition = -1;
    QVector3D m_right, m_up;
    float m_opacity = 1;
    std::vector<MapTextures::Uploaded*> m_textures;
    QOpenGLBuffer m_corners;
    std::vector<quint32> m_triangles;
    Fingerprint m_look;  // all but the corners
    QRect m_sorted;      // the view for which its squares hold
    LayerSquares m_squares;
};

}
