#pragma once
#include "engine/map/CardTexture.h"
#include "engine/map/Fingerprint.h"

#include <QColor>
#include <QMatrix4x4>
#include <QRect>

#include <vector>

namespace engine {

struct MapSight;

/// The map's picture, kept from frame to frame. It goes round like a cloth without end: a square that comes into view
/// on one side takes the place of the one that has left on the other.
class MapPicture {
public:
    MapPicture(QSizeF screen, QColor ground);  // which is seen where no layer lies
    ~MapPicture();
    Q_DISABLE_COPY(MapPicture)

    bool fits(QSizeF screen) const { return m_squares == squaresFor(screen); }

    /// The squares in view that show something else in it than `looks`, joined to few parts.
    std::vector<QRect> outdated(const MapSight& sight, const std::vector<Fingerprint>& looks) const;

    // Between these two, drawing goes into the picture, where these parts are empty by now; afterwards it shows
    // `looks`.
    void begin(const MapSight& sight, const std::vector<QRect>& parts);
    void end(const MapSight& sight, const std::vector<Fingerprint>& looks);
    /// From now on drawing changes only these squares. The matrix leads from the map's dots into the picture.
    QMatrix4x4 select(const QRect& squares) const;

    /// Copies what is in view to where drawing goes now; `place` may be smaller or turned over.
    void show(const MapSight& sight, const QRectF& place) const;

private:
    static QSize squaresFor(QSizeF screen);
    QPoint placeOf(QPoint square) const;
    size_t numberOf(QPoint place) const { return size_t(place.y() * m_squares.width() + place.x()); }

    QSize m_squares, m_size;  // the same in dots
    QColor m_ground;
    CardTexture m_texture;
    uint m_buffer = 0, m_stencil = 0;
    std::vector<Fingerprint> m_drawn;  // by place
};

}
