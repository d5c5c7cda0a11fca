#pragma once
#include <QImage>

namespace engine {

/// A texture on the graphics card. Its bytes lie in the window's own order: a software renderer then copies where it
/// would have to colour, up to ten times as fast.
class CardTexture {
public:
    explicit CardTexture(QSize size);  // to draw into
    CardTexture(QImage image, bool hasSmallerCopies, bool repeats);
    explicit CardTexture(QImage table);  // of numbers, or what they stand for: nothing lies between two pixels
    ~CardTexture();
    Q_DISABLE_COPY(CardTexture)

    QSize size() const { return m_size; }
    uint number() const { return m_number; }

private:
    void fill(const uchar* pixels, bool isNumbers = false);

    QSize m_size;
    uint m_number = 0;
};

}
