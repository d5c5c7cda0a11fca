#pragma once
#include "engine/map/DrawnLayer.h"
#include "engine/map/MapPicture.h"

#include <QSGRenderNode>

#include <memory>
#include <vector>

class QQuickWindow;

namespace engine {

/// The part of a MapCanvas that lives on the render thread. Shows the map's picture, and draws only those squares of it
/// again in which something has changed.
class MapPainter : public QSGRenderNode {
public:
    /// While the main thread waits.
    void sync(const std::vector<std::unique_ptr<MapLayer>>& layers, const MapCamera& camera, QQuickWindow& window);
    void prepare() override;  // before the window is drawn: renews the picture
    void render(const RenderState* state) override;
    StateFlags changedStates() const override { return ScissorState; }
    RenderingFlags flags() const override { return BoundedRectRendering | OpaqueRendering; }
    QRectF rect() const override { return {{}, m_size}; }

private:
    QSizeF target() const;

    std::unique_ptr<MapPicture> m_picture;
    MapTextures m_textures;
    MapBrushes m_brushes;
    std::vector<DrawnLayer> m_layers;
    MapSight m_sight;
    QSizeF m_size, m_window;           // the map's, and the window's in dots
    QMatrix4x4 m_matrix;               // from the map to Qt's scene
    std::vector<Fingerprint> m_looks;  // of each square in view
    std::vector<QRect> m_outdated;     // what prepare() has to draw
};

}
