#include "engine/map/MapPainter.h"

#include <QQuickWindow>
#include <QSGGeometryNode>
#include <QSGMaterial>
#include <QSGTexture>

#include <algorithm>
#include <span>

#include "engine/map/MapCamera.h"
#include "engine/map/MapLayer.h"

namespace engine {
namespace {

constexpr int kMostTextures = 8;  // what one draw call can reach on every device

struct Uniforms {
    float matrix[16], right[4], up[4], opacity, padding[3];
    float stretch[kMostTextures][4];  // only the first of each four: of the pages that are still growing
};

const QSGGeometry::AttributeSet& attributes()
{
    using A = QSGGeometry::Attribute;
    static const A parts[] = {
        A::createWithAttributeType(0, 3, QSGGeometry::FloatType, QSGGeometry::PositionAttribute),
        A::createWithAttributeType(1, 2, QSGGeometry::FloatType, QSGGeometry::UnknownAttribute),
        A::createWithAttributeType(2, 2, QSGGeometry::FloatType, QSGGeometry::TexCoordAttribute),
        A::createWithAttributeType(3, 4, QSGGeometry::UnsignedByteType, QSGGeometry::ColorAttribute),
        A::createWithAttributeType(4, 4, QSGGeometry::UnsignedByteType, QSGGeometry::UnknownAttribute),
    };
    static const QSGGeometry::AttributeSet set = {5, sizeof(Corner), parts};
    return set;
}

// There is a shader for shapes and one for 1, 2, 4 and 8 textures: a software renderer pays for every branch.
struct LayerMaterial : QSGMaterial {
    LayerMaterial() { setFlag(Blending), setFlag(NoBatching), setFlag(RequiresFullMatrix); }
    int reach() const
    {
        int count = textures.empty() ? 0 : 1;
        while (count < int(textures.size())) count *= 2;
        return count;
    }
    QSGMaterialType* type() const override
    {
        static QSGMaterialType types[kMostTextures + 1];
        return &types[reach()];
    }
    int compare(const QSGMaterial*) const override { return 1; }  // equal ones would share a buffer
    QSGMaterialShader* createShader(QSGRendererInterface::RenderMode) const override;

    std::vector<std::shared_ptr<QSGTexture>> textures;
    std::vector<float> stretch;  // by texture: the whole page's height in parts of what is there of it
    QMatrix4x4 camera;
    QVector4D right, up;
    float opacity = 1;
};

struct LayerShader : QSGMaterialShader {
    explicit LayerShader(int textures)
    {
        setShaderFileName(VertexStage, ":/engine/map/map.vert.qsb");
        setShaderFileName(FragmentStage, textures ? QString(":/engine/map/picture%1.frag.qsb").arg(textures)
                                                  : ":/engine/map/shape.frag.qsb");
    }

    bool updateUniformData(RenderState& state, QSGMaterial* now, QSGMaterial*) override
    {
        const auto& material = static_cast<LayerMaterial&>(*now);
        auto* uniforms = reinterpret_cast<Uniforms*>(state.uniformData()->data());
        memcpy(uniforms->matrix, (state.combinedMatrix() * material.camera).constData(), 64);
        memcpy(uniforms->right, &material.right, 16);
        memcpy(uniforms->up, &material.up, 16);
        uniforms->opacity = state.opacity() * material.opacity;
        for (size_t i = 0; i < kMostTextures; ++i)
            uniforms->stretch[i][0] = i < material.stretch.size() ? material.stretch[i] : 1;
        return true;
    }

    void updateSampledImage(RenderState& state, int binding, QSGTexture** texture, QSGMaterial* now,
                            QSGMaterial*) override
    {
        const auto& textures = static_cast<LayerMaterial*>(now)->textures;
        const size_t place = size_t(binding - 1);
        *texture =
            textures[place < textures.size() ? place : 0].get();  // something must be bound, even if nothing reads it
        (*texture)->commitTextureOperations(state.rhi(), state.resourceUpdateBatch());
    }
};

QSGMaterialShader* LayerMaterial::createShader(QSGRendererInterface::RenderMode) const
{
    return new LayerShader(reach());
}

/// A part of a layer, and one draw call. For each call Qt keeps buffers as large as the largest that ever went through
/// them, and which call gets which buffer changes with every panel. So no call may be large: else all buffers grow to
/// the size of a map, hour after hour.
class Piece : public QSGGeometryNode {
public:
    static constexpr size_t kCorners = 1024;

    explicit Piece(LayerMaterial* material) : m_geometry(attributes(), 0, 0, QSGGeometry::UnsignedShortType)
    {
        m_geometry.setDrawingMode(QSGGeometry::DrawTriangles);
        setGeometry(&m_geometry);
        setMaterial(material);
    }

    /// Quads; the rest of the piece is empty, so that the triangles are written once.
    void fill(std::span<const Corner> quads)
    {
        if (m_geometry.vertexCount() != kCorners || m_geometry.indexCount() != kCorners / 4 * 6) {
            m_geometry.allocate(kCorners, kCorners / 4 * 6);
            quint16* index = m_geometry.indexDataAsUShort();
            for (quint16 first = 0; first < kCorners; first += 4)
                for (const int corner : {0, 1, 2, 2, 1, 3}) *index++ = quint16(first + corner);
        }
        auto* corners = static_cast<Corner*>(m_geometry.vertexData());
        std::fill(std::ranges::copy(quads, corners).out, corners + kCorners, Corner());
        markDirty(DirtyGeometry);
    }
    void fill(const std::vector<Corner>& corners, const std::vector<quint16>& triangles)
    {
        m_geometry.allocate(int(corners.size()), int(triangles.size()));
        std::ranges::copy(corners, static_cast<Corner*>(m_geometry.vertexData()));
        std::ranges::copy(triangles, m_geometry.indexDataAsUShort());
        markDirty(DirtyGeometry);
    }

private:
    QSGGeometry m_geometry;
};

class LayerNode : public QSGNode {
public:
    bool isSubtreeBlocked() const override { return m_isHidden; }

    void sync(MapLayer& layer, std::vector<std::shared_ptr<QSGTexture>> textures, const MapCamera& camera,
              const QRectF& seen)
    {
        // A new material, as its shader may be another. Hidden layers must let go of old textures, too.
        if (m_material->textures != textures) {
            auto material = std::make_unique<LayerMaterial>();
            material->textures = std::move(textures);
            for (size_t i = 0; i < material->textures.size(); ++i) {
                const int highest = (*layer.textures)[i]->highest;
                material->stretch.push_back(highest ? float(highest) / material->textures[i]->textureSize().height()
                                                    : 1);
            }
            for (Piece* piece : m_pieces) piece->setMaterial(material.get());
            m_material = std::move(material);
        }
        const bool isInView = layer.opacity > 0 && (layer.area.isNull() || layer.area.intersects(seen));
        const bool hides = !isInView || (layer.corners.empty() && !layer.write);
        if (hides != m_isHidden) m_isHidden = hides, markDirty(DirtySubtreeBlocked);
        if (!isInView) keep(0), m_edition = -1;  // a large map is far larger than what is seen of it
        if (hides) return;
        m_material->camera = camera.matrix();
        m_material->right =
            QVector4D(layer.offsetsLieOnGround ? QVector3D(1, 0, 0) : camera.right(), 0) * float(layer.scale);
        m_material->up = QVector4D(layer.offsetsLieOnGround ? QVector3D(0, 1, 0) : camera.up(), 0) * float(layer.scale);
        m_material->opacity = float(layer.opacity);
        m_material->setFlag(QSGMaterial::Blending, !layer.isOpaque);
        if (m_edition != layer.edition) {
            m_edition = layer.edition;
            if (layer.write) layer.write();
            fill(layer);
            if (layer.write) layer.corners = std::vector<Corner>(), layer.triangles = std::vector<quint32>();
        }
        for (Piece* piece : m_pieces) piece->markDirty(DirtyMaterial);
    }

private:
    void fill(const MapLayer& layer)
    {
        if (!layer.triangles.empty()) return cut(layer);
        const std::span<const Corner> corners = layer.corners;
        const size_t needed = (corners.size() + Piece::kCorners - 1) / Piece::kCorners;
        if (m_pieces.size() > 2 * needed + 1) keep(needed);  // seldom: Qt sorts the whole window anew
        for (size_t i = 0; i < std::max(needed, m_pieces.size()); ++i) {
            const size_t first = std::min(i * Piece::kCorners, corners.size());
            piece(i).fill(corners.subspan(first, std::min(Piece::kCorners, corners.size() - first)));
        }
    }

    /// Corners that several triangles share come into each piece that needs them.
    void cut(const MapLayer& layer)
    {
        struct Place {
            size_t piece = SIZE_MAX;
            quint16 corner = 0;
        };
        std::vector<Place> places(layer.corners.size());
        std::vector<Corner> corners;
        std::vector<quint16> triangles;
        size_t count = 0;
        const auto finish = [&] { piece(count++).fill(corners, triangles), corners.clear(), triangles.clear(); };
        for (size_t i = 0; i < layer.triangles.size(); ++i) {
            if (i % 3 == 0 && corners.size() + 3 > Piece::kCorners) finish();
            Place& place = places[layer.triangles[i]];
            if (place.piece != count) {
                place = {count, quint16(corners.size())};
                corners.push_back(layer.corners[layer.triangles[i]]);
            }
            triangles.push_back(place.corner);
        }
        finish();
        keep(count);
    }

    Piece& piece(size_t number)
    {
        if (number == m_pieces.size()) appendChildNode(m_pieces.emplace_back(new Piece(m_material.get())));
        return *m_pieces[number];
    }
    void keep(size_t count)
    {
        for (; m_pieces.size() > count; m_pieces.pop_back()) delete m_pieces.back();
    }

    std::vector<Piece*> m_pieces;  // its children
    std::unique_ptr<LayerMaterial> m_material = std::make_unique<LayerMaterial>();
    int m_edition = -1;
    bool m_isHidden = false;
};

}  // namespace

void MapPainter::sync(const std::vector<std::unique_ptr<MapLayer>>& layers, const MapCamera& camera,
                      QQuickWindow& window)
{
    while (childCount() < int(layers.size())) appendChildNode(new LayerNode);
    const QRectF seen = camera.visibleGround();
    QSGNode* node = firstChild();
    for (const auto& layer : layers) {
        static_cast<LayerNode*>(node)->sync(*layer, upload(*layer, window), camera, seen);
        node = node->nextSibling();
    }
}

std::vector<std::shared_ptr<QSGTexture>> MapPainter::upload(const MapLayer& layer, QQuickWindow& window)
{
    std::vector<std::shared_ptr<QSGTexture>> found;
    if (!layer.textures) return found;
    for (const auto& texture : *layer.textures) {
        if (found.size() == kMostTextures) break;
        Uploaded& uploaded = m_textures[texture];
        if (!uploaded.texture || uploaded.edition != texture->edition) {
            uploaded.edition = texture->edition;
            const auto smaller =
                texture->isAlwaysLarge ? QQuickWindow::CreateTextureOptions() : QQuickWindow::TextureHasMipmaps;
            uploaded.texture.reset(window.createTextureFromImage(texture->load(), smaller));
            uploaded.texture->setFiltering(QSGTexture::Linear);
            // Blending two of the smaller copies costs a software renderer a third.
            if (!texture->isAlwaysLarge) uploaded.texture->setMipmapFiltering(QSGTexture::Nearest);
            const auto wrap = texture->repeats ? QSGTexture::Repeat : QSGTexture::ClampToEdge;
            uploaded.texture->setHorizontalWrapMode(wrap), uploaded.texture->setVerticalWrapMode(wrap);
        }
        found.push_back(uploaded.texture);
    }
    return found;
}

}  // namespace engine
