#pragma once
#include <QMatrix4x4>
#include <QOpenGLFramebufferObject>
#include <QRectF>
#include <vector>

#include "engine/map/Fingerprint.h"

namespace engine {

struct MapSight;

/// The map's picture, kept from frame to frame. It goes round like a cloth without end: a square that comes into view
/// on one side takes the place of the one that has left on the other.
class MapPicture {
public:
    explicit MapPicture(QSizeF screen);

    bool fits(QSizeF screen) const { return m_squares == squaresFor(screen); }
    const QOpenGLFramebufferObject& buffer() const { return m_buffer; }
    QRectF shownPart(const MapSight& sight) const;  // in parts of the whole; may reach beyond its edges

    /// The squares in view that show something else in it than `looks`, joined to few parts.
    std::vector<QRect> outdated(const MapSight& sight, const std::vector<Fingerprint>& looks) const;

    // Between these two, drawing goes into the picture, where these parts are empty by now; afterwards it shows
    // `looks`.
    void begin(const MapSight& sight, const std::vector<QRect>& parts);
    void end(const MapSight& sight, const std::vector<Fingerprint>& looks);
    /// From now on drawing changes only these squares. The matrix leads from the map's dots into the picture.
    QMatrix4x4 select(const QRect& squares) const;

private:
    static QSize squaresFor(QSizeF screen);
    QPoint placeOf(QPoint square) const;
    size_t numberOf(QPoint place) const { return size_t(place.y() * m_squares.width() + place.x()); }

    QSize m_squares;
    QOpenGLFramebufferObject m_buffer;
    std::vector<Fingerprint> m_drawn;  // by place
};

}  // namespace engine
