#pragma once

#include <QImage>

#include <algorithm>
#include <iterator>

namespace engine {

/// Returns the picture's area without its transparent margins. Pixels up to the alpha `hardlyVisible` belong to them.
/// The picture must have 32 bits for each pixel.
inline QRect solidPart(const QImage& image, int hardlyVisible = 0)
{
    const auto isSolid = [=](QRgb pixel) { return qAlpha(pixel) > hardlyVisible; };
    QRect part;
    for (int y = 0; y < image.height(); ++y) {
        const auto* row = reinterpret_cast<const QRgb*>(image.constScanLine(y));
        const QRgb* end = row + image.width();
        const QRgb* first = std::find_if(row, end, isSolid);
        if (first == end) continue;
        const auto last = std::find_if(std::reverse_iterator(end), std::reverse_iterator(row), isSolid);
        part |= QRect(QPoint(int(first - row), y), QPoint(int(last.base() - row) - 1, y));
    }
    return part;
}

}
