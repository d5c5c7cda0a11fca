#include "engine/map/GpuTexture.h"

#include <QOpenGLContext>
#include <QOpenGLExtraFunctions>

namespace engine {

QOpenGLExtraFunctions& openGL() { return *QOpenGLContext::currentContext()->extraFunctions(); }
bool usesOpenGLES() { return QOpenGLContext::currentContext()->isOpenGLES(); }

namespace {

/// OpenGL ES accepts pixels only as RGBA. Elsewhere they keep the window's order, BGRA.
void orderBytes(QImage& image)
{
    image.convertTo(usesOpenGLES() ? QImage::Format_RGBA8888_Premultiplied : QImage::Format_ARGB32_Premultiplied);
}

void setParameter(GLenum parameter, GLint value) { openGL().glTexParameteri(GL_TEXTURE_2D, parameter, value); }

}

GpuTexture::GpuTexture(QSize size) : m_size(size)
{
    fill(nullptr);
    setParameter(GL_TEXTURE_MIN_FILTER, GL_LINEAR);
}

GpuTexture::GpuTexture(QImage numbersOrPalette) : m_size(numbersOrPalette.size())
{
    const bool hasColourNumbers = numbersOrPalette.depth() == 8;
    if (!hasColourNumbers) orderBytes(numbersOrPalette);
    fill(numbersOrPalette.constBits(), hasColourNumbers);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) setParameter(filter, GL_NEAREST);
    for (const GLenum direction : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) setParameter(direction, GL_CLAMP_TO_EDGE);
}

GpuTexture::GpuTexture(QImage image, bool hasSmallerCopies, bool repeats) : m_size(image.size())
{
    orderBytes(image);
    fill(image.constBits());
    // Only one of the smaller copies is used; blending two would take a software renderer a third longer.
    setParameter(GL_TEXTURE_MIN_FILTER, hasSmallerCopies ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    for (const GLenum direction : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        setParameter(direction, repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    if (hasSmallerCopies) openGL().glGenerateMipmap(GL_TEXTURE_2D);
}

GpuTexture::~GpuTexture()
{
    // Without a current context, the texture has already been deleted together with it.
    if (QOpenGLContext::currentContext()) openGL().glDeleteTextures(1, &m_number);
}

void GpuTexture::fill(const uchar* pixels, bool hasColourNumbers)
{
    openGL().glGenTextures(1, &m_number);
    openGL().glBindTexture(GL_TEXTURE_2D, m_number);
    // With GL_RGBA instead of GL_RGBA8 as the internal format, the card keeps the given order of bytes.
    const GLint storedFormat = hasColourNumbers ? GL_LUMINANCE : GL_RGBA;
    GLenum givenFormat = usesOpenGLES() ? GL_RGBA : GL_BGRA;
    if (hasColourNumbers) givenFormat = GL_LUMINANCE;
    openGL().glTexImage2D(GL_TEXTURE_2D, 0, storedFormat, m_size.width(), m_size.height(), 0, givenFormat,
                          GL_UNSIGNED_BYTE, pixels);
}

}
