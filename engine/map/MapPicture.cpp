#include "engine/map/MapPicture.h"

#include <QOpenGLContext>
#include <QOpenGLFunctions>
#include <QQuickOpenGLUtils>
#include <algorithm>
#include <numeric>

#include "engine/map/MapSight.h"

namespace engine {
namespace {

constexpr int kSquare = MapSight::kSquare;

int around(int at, int size) { return (at % size + size) % size; }

}  // namespace

// One more than fits both ways, as the screen rarely begins with a whole square.
QSize MapPicture::squaresFor(QSizeF screen)
{
    return {int(screen.width()) / kSquare + 2, int(screen.height()) / kSquare + 2};
}

MapPicture::MapPicture(QSizeF screen)
    : m_squares(squaresFor(screen)),
      m_buffer(m_squares * kSquare),
      m_drawn(size_t(m_squares.width() * m_squares.height()))
{
}

QPoint MapPicture::placeOf(QPoint square) const
{
    return {around(square.x(), m_squares.width()), around(square.y(), m_squares.height())};
}

QRectF MapPicture::shownPart(const MapSight& sight) const
{
    const QSizeF whole = m_buffer.size();
    return {around(sight.corner.x(), m_buffer.width()) / whole.width(),
            around(sight.corner.y(), m_buffer.height()) / whole.height(), sight.size.width() / whole.width(),
            sight.size.height() / whole.height()};
}

std::vector<QRect> MapPicture::outdated(const MapSight& sight, const std::vector<Fingerprint>& looks) const
{
    std::vector<QRect> rows, parts;
    for (int i = 0; i < sight.count(); ++i) {
        const QPoint square = sight.square(i), place = placeOf(square);
        if (m_drawn[numberOf(place)] == looks[size_t(i)]) continue;
        const bool goesOn = !rows.empty() && rows.back().topRight() + QPoint(1, 0) == square && place.x() > 0;
        if (goesOn) rows.back().setRight(square.x());
        else rows.emplace_back(square, QSize(1, 1));
    }
    for (const QRect& row : rows) {
        const auto above = std::ranges::find_if(parts, [&](const QRect& part) {
            return part.left() == row.left() && part.right() == row.right() && part.bottom() + 1 == row.top();
        });
        if (above != parts.end() && placeOf(row.topLeft()).y() > 0) above->setBottom(row.bottom());
        else parts.push_back(row);
    }
    return parts;
}

void MapPicture::begin(const MapSight& sight, const std::vector<QRect>& parts)
{
    QQuickOpenGLUtils::resetOpenGLState();
    QOpenGLFunctions& gl = *QOpenGLContext::currentContext()->functions();
    m_buffer.bind();
    gl.glViewport(0, 0, m_buffer.width(), m_buffer.height());
    gl.glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    gl.glClearColor(0, 0, 0, 0);
    const auto add = [](int count, const QRect& part) { return count + part.width() * part.height(); };
    if (std::accumulate(parts.begin(), parts.end(), 0, add) < sight.count()) {
        for (const QRect& part : parts) select(part), gl.glClear(GL_COLOR_BUFFER_BIT);
    } else {  // far cheaper, but nothing is left of what lies beyond the screen
        gl.glClear(GL_COLOR_BUFFER_BIT);
        m_drawn.assign(m_drawn.size(), {});
    }
}

void MapPicture::end(const MapSight& sight, const std::vector<Fingerprint>& looks)
{
    for (int i = 0; i < sight.count(); ++i) m_drawn[numberOf(placeOf(sight.square(i)))] = looks[size_t(i)];
    QQuickOpenGLUtils::resetOpenGLState();
}

QMatrix4x4 MapPicture::select(const QRect& squares) const
{
    const QPoint at = placeOf(squares.topLeft()) * kSquare, shift = at - squares.topLeft() * kSquare;
    QOpenGLFunctions& gl = *QOpenGLContext::currentContext()->functions();
    gl.glEnable(GL_SCISSOR_TEST);
    gl.glScissor(at.x(), at.y(), squares.width() * kSquare, squares.height() * kSquare);
    QMatrix4x4 matrix;
    matrix.ortho(0, float(m_buffer.width()), 0, float(m_buffer.height()), -1, 1);  // its first row is the highest
    matrix.translate(float(shift.x()), float(shift.y()));
    return matrix;
}

}  // namespace engine
