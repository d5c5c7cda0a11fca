#include "engine/map/MapPainter.h"

#include "engine/map/MapCamera.h"
#include "engine/map/MapLayer.h"

#include <QOpenGLContext>
#include <QOpenGLExtraFunctions>
#include <QQuickWindow>

namespace engine {

void MapPainter::sync(const std::vector<std::unique_ptr<MapLayer>>& layers, const MapCamera& camera,
                      QQuickWindow& window)
{
    const QPoint previousCorner = m_sight.corner;
    m_sight = MapSight(camera, window.effectiveDevicePixelRatio());
    m_size = camera.screen();
    m_windowSize = window.size() * window.effectiveDevicePixelRatio();
    if (!m_picture || !m_picture->fits(m_sight.size))
        m_picture = std::make_unique<MapPicture>(m_sight.size, window.color());

    m_fingerprints.assign(size_t(m_sight.numSquares()), {});
    // The position counts, too, since each part of the picture shows different squares in turn.
    for (int i = 0; i < m_sight.numSquares(); ++i) m_fingerprints[i].add(m_sight.square(i));
    m_layers.resize(layers.size());
    const QRectF ground = camera.visibleGround();
    for (size_t i = 0; i < layers.size(); ++i) {
        m_layers[i].sync(*layers[i], m_sight, ground, m_textures);
        m_layers[i].addTo(m_fingerprints);
    }
    m_outdated = m_picture->outdated(m_sight, m_fingerprints);
    // The window is drawn again only if the map has changed or moved.
    if (!m_outdated.empty() || m_sight.corner != previousCorner) markDirty(DirtyMaterial);
}

void MapPainter::prepare()
{
    m_matrix = *matrix();  // valid only during this call
    const std::vector<QRect> parts = std::exchange(m_outdated, {});
    if (parts.empty()) return;
    m_picture->begin(m_sight, parts);
    for (DrawnLayer& layer : m_layers) layer.draw(parts, m_sight, *m_picture, m_shaders);
    m_picture->end(m_sight, m_fingerprints);
}

/// Returns the size of the current render target. Qt itself doesn't tell it before it has drawn something.
QSizeF MapPainter::renderTargetSize() const
{
    QOpenGLExtraFunctions& gl = openGL();
    GLint buffer = 0;
    GLint texture = 0;
    GLint width = 0;
    GLint height = 0;
    gl.glGetIntegerv(GL_FRAMEBUFFER_BINDING, &buffer);
    if (GLuint(buffer) == QOpenGLContext::currentContext()->defaultFramebufferObject()) return m_windowSize;
    gl.glGetFramebufferAttachmentParameteriv(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0,
                                             GL_FRAMEBUFFER_ATTACHMENT_OBJECT_NAME, &texture);
    gl.glBindTexture(GL_TEXTURE_2D, GLuint(texture));
    gl.glGetTexLevelParameteriv(GL_TEXTURE_2D, 0, GL_TEXTURE_WIDTH, &width);
    gl.glGetTexLevelParameteriv(GL_TEXTURE_2D, 0, GL_TEXTURE_HEIGHT, &height);
    return QSizeF(width, height);
}

void MapPainter::render(const RenderState* state)
{
    const QSizeF size = renderTargetSize();
    const QMatrix4x4 matrix = *state->projectionMatrix() * m_matrix;
    const auto toTarget = [&](QPointF point) {
        const QPointF relative = (matrix.map(point) + QPointF(1, 1)) / 2;  // from 0 to 1
        return QPointF(relative.x() * size.width(), relative.y() * size.height());
    };
    // The map is clipped only by its own area.
    openGL().glDisable(GL_SCISSOR_TEST);
    m_picture->show(m_sight, QRectF(toTarget({0, 0}), toTarget({m_size.width(), m_size.height()})));
}

}
