#pragma once
#include <QSGGeometryNode>
#include <QSGTextureMaterial>
#include <QSGTexture>
#include <memory>
#include <vector>

#include "engine/map/DrawnLayer.h"
#include "engine/map/MapPicture.h"

class QQuickWindow;

namespace engine {

/// The part of a MapCanvas that lives on the render thread. Shows the map's picture, and draws only those squares of it
/// again in which something has changed.
class MapPainter : public QSGGeometryNode {
public:
    MapPainter();

    /// While the main thread waits.
    void sync(const std::vector<std::unique_ptr<MapLayer>>& layers, const MapCamera& camera, QQuickWindow& window);
    /// Before the window is drawn.
    void preprocess() override;

private:
    QSGGeometry m_geometry;
    QSGTextureMaterial m_material;
    std::unique_ptr<MapPicture> m_picture;
    std::unique_ptr<QSGTexture> m_texture;  // the picture, as Qt knows it
    MapTextures m_textures;
    MapBrushes m_brushes;
    std::vector<DrawnLayer> m_layers;
    MapSight m_sight;
    std::pair<QSizeF, QRectF> m_place;  // on the screen, and in the picture
    std::vector<Fingerprint> m_looks;   // of each square in view
    std::vector<QRect> m_outdated;      // what preprocess() has to draw
};

}  // namespace engine
