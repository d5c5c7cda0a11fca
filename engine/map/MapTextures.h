#pragma once

#include "engine/map/GpuTexture.h"

#include <map>
#include <memory>

namespace engine {

struct Texture;

/// The textures of a map on the graphics card, shared by its layers.
class MapTextures {
public:
    struct Uploaded {
        int edition = -1;   // of the Texture; -1 = not uploaded yet
        float stretch = 1;  // height of the whole page, relative to the part that is loaded
        std::unique_ptr<GpuTexture> texture;
        std::unique_ptr<GpuTexture> palette;  // for a page of colour numbers
    };
    Uploaded& upload(const std::shared_ptr<Texture>& texture);  // the reference remains valid

private:
    std::map<std::shared_ptr<Texture>, Uploaded> m_uploaded;
};

}
