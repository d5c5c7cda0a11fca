#pragma once

#include <QImage>

class QOpenGLExtraFunctions;

namespace engine {

/// The functions of the current context.
QOpenGLExtraFunctions& openGL();
bool usesOpenGLES();

/// A texture on the graphics card. Its bytes have the same order as the window's, so that a software renderer can copy
/// them without conversion, which is up to ten times as fast.
class GpuTexture {
public:
    explicit GpuTexture(QSize size);  // an empty texture to draw into
    GpuTexture(QImage image, bool hasSmallerCopies, bool repeats);
    /// For a page of colour numbers, one byte each, or for their palette. Neither may be interpolated.
    explicit GpuTexture(QImage numbersOrPalette);
    ~GpuTexture();
    GpuTexture(const GpuTexture&) = delete;
    GpuTexture& operator=(const GpuTexture&) = delete;

    QSize size() const { return m_size; }
    uint number() const { return m_number; }

private:
    void fill(const uchar* pixels, bool hasColourNumbers = false);

    QSize m_size;
    uint m_number = 0;
};

}
