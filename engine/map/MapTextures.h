#pragma once
#include "engine/map/CardTexture.h"

#include <map>
#include <memory>

namespace engine {

struct Texture;

/// The pictures of a map on the graphics card. Layers share them.
class MapTextures {
public:
    struct Uploaded {
        int edition = -1;
        float stretch = 1;  // the whole page's height in parts of what is there of it
        std::unique_ptr<CardTexture> texture;
        std::unique_ptr<CardTexture> palette;  // of a page of numbers
    };
    Uploaded& upload(const std::shared_ptr<Texture>& texture);  // stays where it is

private:
    std::map<std::shared_ptr<Texture>, Uploaded> m_uploaded;
};

}
