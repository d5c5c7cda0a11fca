#pragma once
#include <QSGNode>
#include <map>
#include <memory>
#include <vector>

class QQuickWindow;
class QSGTexture;

namespace engine {

class MapCamera;
class MapLayer;
struct Texture;

/// The part of a MapCanvas that lives on the render thread: a node for each layer, and the textures they share.
class MapPainter : public QSGNode {
public:
    void sync(const std::vector<std::unique_ptr<MapLayer>>& layers, const MapCamera& camera, QQuickWindow& window);

private:
    struct Uploaded {
        int edition = 0;
        std::shared_ptr<QSGTexture> texture;
    };
    std::vector<std::shared_ptr<QSGTexture>> upload(const MapLayer& layer, QQuickWindow& window);

    std::map<std::shared_ptr<Texture>, Uploaded> m_textures;
};

}  // namespace engine
