#include "engine/map/DrawnLayer.h"

#include "base/SetIfDifferent.h"
#include "engine/map/MapLayer.h"
#include "engine/map/MapPicture.h"

#include <QOpenGLExtraFunctions>

#include <array>

namespace engine {

void DrawnLayer::sync(MapLayer& layer, const MapSight& sight, const QRectF& ground, MapTextures& textures)
{
    const bool isInView = layer.opacity > 0 && (layer.area.isNull() || layer.area.intersects(ground));
    const bool hasCorners = !layer.corners.empty() || layer.write;  // static layers get corners in upload()
    m_isShown = isInView && hasCorners;
    if (!isInView) *this = DrawnLayer();  // frees the buffers of a map's invisible parts
    if (!m_isShown) return;

    m_right = (layer.offsetsLieOnGround ? QVector3D(1, 0, 0) : sight.right) * float(layer.scale);
    m_up = (layer.offsetsLieOnGround ? QVector3D(0, 1, 0) : sight.up) * float(layer.scale);
    m_opacity = float(layer.opacity);
    m_isOpaque = layer.isOpaque && layer.opacity >= 1;
    Fingerprint fingerprint;
    fingerprint.add(std::array{m_right, m_up});
    fingerprint.add(m_opacity);
    fingerprint.add(m_isOpaque);
    for (int i = 0; i < 4; ++i) fingerprint.add(sight.matrix.row(i));
    m_textures.clear();
    if (layer.textures)
        for (const auto& texture : *layer.textures) {
            if (m_textures.size() == MapShaders::kMaxTextures) break;
            m_textures.push_back(&textures.upload(texture));
            fingerprint.add(texture->edition);
        }

    const bool isNew = setIfDifferent(m_edition, layer.edition);
    if (isNew) upload(layer);
    if (m_isStatic) fingerprint.add(m_edition);  // stands for all corners
    else if (isNew || m_fingerprint != fingerprint || m_visibleSquares != sight.squares)
        m_trianglesBySquare.sort(layer, sight, m_right, m_up);
    m_fingerprint = fingerprint;
    m_visibleSquares = sight.squares;
}

void DrawnLayer::upload(MapLayer& layer)
{
    m_isStatic = bool(layer.write);
    if (m_isStatic) layer.write();
    if (!m_corners.isCreated()) m_corners.create();
    m_corners.bind();
    m_corners.allocate(layer.corners.data(), int(layer.corners.size() * sizeof(Corner)));
    m_corners.release();
    m_triangles = layer.triangles;
    if (!m_isStatic) return;
    if (m_triangles.empty())
        for (quint32 first = 0; first < layer.corners.size(); first += 4)
            for (const quint32 corner : kTrianglesOfQuad) m_triangles.push_back(first + corner);
    // An assignment, since clear() would keep their memory.
    layer.corners = std::vector<Corner>();
    layer.triangles = std::vector<quint32>();
}

void DrawnLayer::addTo(std::vector<Fingerprint>& fingerprints) const
{
    if (!m_isShown) return;
    for (size_t i = 0; i < fingerprints.size(); ++i) {
        const bool isEmptySquare = !m_isStatic && m_trianglesBySquare.fingerprints()[i] == Fingerprint();
        if (isEmptySquare) continue;
        fingerprints[i].add(m_fingerprint);
        if (!m_isStatic) fingerprints[i].add(m_trianglesBySquare.fingerprints()[i]);
    }
}

QOpenGLShaderProgram& DrawnLayer::prepare(MapShaders& shaders)
{
    QOpenGLFunctions& gl = openGL();
    if (m_isOpaque) gl.glDisable(GL_BLEND);
    else gl.glEnable(GL_BLEND);
    m_corners.bind();
    MapShaders::describeCorners();
    const GpuTexture* palette = m_textures.empty() ? nullptr : m_textures[0]->palette.get();
    QOpenGLShaderProgram& shader = shaders.bind(palette ? MapShaders::kWithPalette : int(m_textures.size()));
    shader.setUniformValue("right", m_right);
    shader.setUniformValue("up", m_up);
    shader.setUniformValue("opacity", m_opacity);
    std::vector<GLfloat> stretches;  // height of each whole texture, relative to its loaded part
    for (size_t i = 0; i < m_textures.size(); ++i) {
        gl.glActiveTexture(GLenum(GL_TEXTURE0 + i));
        gl.glBindTexture(GL_TEXTURE_2D, m_textures[i]->texture->number());
        stretches.push_back(m_textures[i]->stretch);
    }
    if (palette) {
        gl.glActiveTexture(GL_TEXTURE1);
        gl.glBindTexture(GL_TEXTURE_2D, palette->number());
        const QSizeF size = m_textures[0]->texture->size();
        shader.setUniformValue("size", size);
        shader.setUniformValue("pixel", QSizeF(1 / size.width(), 1 / size.height()));
        shader.setUniformValue("row", 1 / float(palette->size().height()));
    } else if (!stretches.empty()) {
        shader.setUniformValueArray("stretch", stretches.data(), int(stretches.size()), 1);
    }
    return shader;
}

void DrawnLayer::draw(const std::vector<QRect>& parts, const MapSight& sight, const MapPicture& picture,
                      MapShaders& shaders)
{
    if (!m_isShown) return;
    QOpenGLShaderProgram* shader = nullptr;
    for (const QRect& part : parts) {
        const std::vector<quint32> withinPart =
            m_isStatic ? std::vector<quint32>() : m_trianglesBySquare.within(part, m_triangles);
        const std::vector<quint32>& triangles = m_isStatic ? m_triangles : withinPart;
        if (triangles.empty()) continue;
        if (!shader) shader = &prepare(shaders);
        shader->setUniformValue("matrix", picture.select(part) * sight.matrix);
        openGL().glDrawElements(GL_TRIANGLES, GLsizei(triangles.size()), GL_UNSIGNED_INT, triangles.data());
    }
}

}
