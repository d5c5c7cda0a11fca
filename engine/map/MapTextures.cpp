#include "engine/map/MapTextures.h"

#include "base/SetIfDifferent.h"
#include "engine/map/MapLayer.h"

namespace engine {

MapTextures::Uploaded& MapTextures::upload(const std::shared_ptr<Texture>& texture)
{
    Uploaded& uploaded = m_uploaded[texture];
    if (!setIfDifferent(uploaded.edition, texture->edition)) return uploaded;
    uploaded.texture.reset();  // freed before loading the new texture, since both are large
    Pixels pixels = texture->load();
    const bool hasColourNumbers = !pixels.palette.isNull();
    uploaded.palette = hasColourNumbers ? std::make_unique<GpuTexture>(pixels.palette) : nullptr;
    uploaded.texture = hasColourNumbers ? std::make_unique<GpuTexture>(pixels.page)
                                        : std::make_unique<GpuTexture>(std::move(pixels.page),
                                                                       texture->hasSmallerCopies, texture->repeats);
    const int height = uploaded.texture->size().height();
    uploaded.stretch = texture->maxHeight ? float(texture->maxHeight) / float(height) : 1;
    return uploaded;
}

}
