#include "engine/map/MapPainter.h"

#include <QQuickWindow>

#include "engine/map/MapCamera.h"
#include "engine/map/MapLayer.h"

namespace engine {

MapPainter::MapPainter() : m_geometry(QSGGeometry::defaultAttributes_TexturedPoint2D(), 4)
{
    m_material.setFiltering(QSGTexture::Nearest);
    m_material.setHorizontalWrapMode(QSGTexture::Repeat), m_material.setVerticalWrapMode(QSGTexture::Repeat);
    setGeometry(&m_geometry), setMaterial(&m_material);
    setFlag(UsePreprocess);
}

void MapPainter::sync(const std::vector<std::unique_ptr<MapLayer>>& layers, const MapCamera& camera,
                      QQuickWindow& window)
{
    m_sight = MapSight(camera, window.effectiveDevicePixelRatio());
    if (!m_picture || !m_picture->fits(m_sight.size)) {
        m_picture = std::make_unique<MapPicture>(m_sight.size);
        const QOpenGLFramebufferObject& buffer = m_picture->buffer();
        m_texture.reset(QNativeInterface::QSGOpenGLTexture::fromNative(buffer.texture(), &window, buffer.size()));
        m_material.setTexture(m_texture.get());
    }
    const std::pair place(camera.screen(), m_picture->shownPart(m_sight));
    if (std::exchange(m_place, place) != place) {
        QSGGeometry::updateTexturedRectGeometry(&m_geometry, {{}, place.first}, place.second);
        markDirty(DirtyGeometry);
    }

    m_looks.assign(size_t(m_sight.count()), {});
    for (int i = 0; i < m_sight.count(); ++i) m_looks[size_t(i)].add(m_sight.square(i));
    m_layers.resize(layers.size());
    const QRectF ground = camera.visibleGround();
    for (size_t i = 0; i < layers.size(); ++i) {
        m_layers[i].sync(*layers[i], m_sight, ground, m_textures);
        m_layers[i].addTo(m_looks);
    }
    m_outdated = m_picture->outdated(m_sight, m_looks);
    if (!m_outdated.empty()) markDirty(DirtyMaterial);  // else nobody need draw the window
}

void MapPainter::preprocess()
{
    const std::vector<QRect> parts = std::exchange(m_outdated, {});
    if (parts.empty()) return;
    m_picture->begin(m_sight, parts);
    for (DrawnLayer& layer : m_layers) layer.draw(parts, m_sight, *m_picture, m_brushes);
    m_picture->end(m_sight, m_looks);
}

}  // namespace engine
