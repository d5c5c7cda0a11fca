#include "engine/map/MapTextures.h"

#include "engine/map/MapLayer.h"

namespace engine {

MapTextures::Uploaded& MapTextures::upload(const std::shared_ptr<Texture>& texture)
{
    Uploaded& uploaded = m_uploaded[texture];
    if (std::exchange(uploaded.edition, texture->edition) == texture->edition) return uploaded;
    uploaded.texture.reset();  // before the new one comes, as both are large
    const QImage image = texture->load().convertToFormat(QImage::Format_RGBA8888_Premultiplied);
    uploaded.stretch = texture->highest ? float(texture->highest) / float(image.height()) : 1;
    uploaded.texture = std::make_unique<QOpenGLTexture>(QOpenGLTexture::Target2D);
    QOpenGLTexture& card = *uploaded.texture;
    card.setFormat(QOpenGLTexture::RGBA8_UNorm);
    card.setSize(image.width(), image.height());
    card.setMipLevels(texture->isAlwaysLarge ? 1 : card.maximumMipLevels());
    card.allocateStorage(QOpenGLTexture::RGBA, QOpenGLTexture::UInt8);
    card.setAutoMipMapGenerationEnabled(!texture->isAlwaysLarge);
    card.setData(QOpenGLTexture::RGBA, QOpenGLTexture::UInt8, image.constBits());
    // Blending two of the smaller copies costs a software renderer a third.
    card.setMinMagFilters(texture->isAlwaysLarge ? QOpenGLTexture::Linear : QOpenGLTexture::LinearMipMapNearest,
                          QOpenGLTexture::Linear);
    card.setWrapMode(texture->repeats ? QOpenGLTexture::Repeat : QOpenGLTexture::ClampToEdge);
    return uploaded;
}

}  // namespace engine
