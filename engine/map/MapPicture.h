#pragma once

#include "engine/map/Fingerprint.h"
#include "engine/map/GpuTexture.h"

#include <QColor>
#include <QMatrix4x4>
#include <QRect>

#include <vector>

namespace engine {

struct MapSight;

/// The map's picture, which is kept between frames. It wraps around: a square that becomes visible on one side replaces
/// the one that has disappeared on the other.
class MapPicture {
public:
    MapPicture(QSizeF screen, QColor ground);  // `ground` is the colour where there is no layer
    ~MapPicture();
    MapPicture(const MapPicture&) = delete;

    bool fits(QSizeF screen) const { return m_squares == squaresFor(screen); }

    /// Returns the visible squares whose fingerprint differs from `fingerprints`, combined to few parts.
    std::vector<QRect> outdated(const MapSight& sight, const std::vector<Fingerprint>& fingerprints) const;

    // Between begin() and end(), drawing goes to the picture, in which these parts have been cleared. end() notes the
    // fingerprints of what the squares show now.
    void begin(const MapSight& sight, const std::vector<QRect>& parts);
    void end(const MapSight& sight, const std::vector<Fingerprint>& fingerprints);
    /// Limits drawing to these squares. Returns the matrix from the map's pixels to the picture.
    QMatrix4x4 select(const QRect& squares) const;

    /// Copies the visible part to this area of the current render target, which may be smaller or flipped.
    void show(const MapSight& sight, const QRectF& area) const;

private:
    static QSize squaresFor(QSizeF screen);
    /// Returns the column and row of the picture where a square of the map is drawn.
    QPoint cellOf(QPoint square) const;
    size_t indexOf(QPoint cell) const { return size_t(cell.y() * m_squares.width() + cell.x()); }

    // Number of squares, and size in pixels
    QSize m_squares;
    QSize m_size;
    QColor m_ground;
    GpuTexture m_texture;
    uint m_buffer = 0;
    uint m_stencil = 0;
    std::vector<Fingerprint> m_drawn;  // fingerprint of each square in the picture
};

}
