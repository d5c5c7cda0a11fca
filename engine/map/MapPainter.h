#pragma once

#include "engine/map/DrawnLayer.h"
#include "engine/map/MapPicture.h"

#include <QSGRenderNode>

#include <memory>
#include <vector>

class QQuickWindow;

namespace engine {

/// The part of a MapCanvas for the render thread. It shows the map's picture, of which it draws only the squares that
/// have changed.
class MapPainter : public QSGRenderNode {
public:
    /// Takes over changes while the main thread waits.
    void sync(const std::vector<std::unique_ptr<MapLayer>>& layers, const MapCamera& camera, QQuickWindow& window);
    void prepare() override;  // updates the picture, before Qt draws the window
    void render(const RenderState* state) override;
    StateFlags changedStates() const override { return ScissorState; }
    RenderingFlags flags() const override { return BoundedRectRendering | OpaqueRendering; }
    QRectF rect() const override { return {{}, m_size}; }

private:
    QSizeF renderTargetSize() const;

    std::unique_ptr<MapPicture> m_picture;
    MapTextures m_textures;
    MapShaders m_shaders;
    std::vector<DrawnLayer> m_layers;
    MapSight m_sight;
    QSizeF m_size;                            // of the map, in units of Qt's scene
    QSizeF m_windowSize;                      // in pixels
    QMatrix4x4 m_matrix;                      // from the map to Qt's scene
    std::vector<Fingerprint> m_fingerprints;  // of each visible square
    std::vector<QRect> m_outdated;            // the parts that prepare() draws
};

}
