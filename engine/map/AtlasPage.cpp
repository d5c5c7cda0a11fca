#include "engine/map/AtlasPage.h"

#include <cstring>

namespace engine {

AtlasPage::AtlasPage(QStringList strips, int height, QRect place)
    : place(place),
      m_strips(std::move(strips)),
      m_height(height)
{
    read();
}

void AtlasPage::read()
{
    m_pixels = QImage(place.size(), QImage::Format_RGBA8888_Premultiplied);
    m_solid = QImage(place.size(), QImage::Format_MonoLSB);
    m_solid.fill(0);
    m_isRead = false;
    m_reading.clear();
    m_pixels.bits(), m_solid.bits();  // detached here, not by one of the threads
    for (int strip = place.top() / m_height; strip <= place.bottom() / m_height && strip < m_strips.size(); ++strip)
        m_reading.push_back(std::async(std::launch::async, [this, strip] { readStrip(strip); }));
}

void AtlasPage::readStrip(int strip)
{
    const QImage image = QImage(m_strips[strip]).convertToFormat(QImage::Format_RGBA8888_Premultiplied);
    const QRect part = QRect(QPoint(0, strip * m_height), image.size()) & place;
    for (int y = part.top(); y <= part.bottom(); ++y) {
        const uchar* from = image.constScanLine(y - strip * m_height) + part.left() * 4;
        // Rows of different strips lie apart in memory, so the threads don't meet.
        std::memcpy(const_cast<uchar*>(m_pixels.constScanLine(y - place.top())), from, size_t(part.width()) * 4);
        uchar* solid = const_cast<uchar*>(m_solid.constScanLine(y - place.top()));
        for (int x = 0; x < part.width(); ++x)
            if (from[x * 4 + 3] > 127) solid[x / 8] |= uchar(1 << x % 8);
    }
}

bool AtlasPage::isSolidAt(QPoint pixel) const
{
    return !m_isRead || (m_solid.valid(pixel) && m_solid.constScanLine(pixel.y())[pixel.x() / 8] >> pixel.x() % 8 & 1);
}

QImage AtlasPage::takePixels()
{
    if (m_pixels.isNull()) read();
    for (const auto& strip : m_reading) strip.wait();
    m_isRead = true;
    return std::exchange(m_pixels, {});
}

}  // namespace engine
