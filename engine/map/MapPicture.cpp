#include "engine/map/MapPicture.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "engine/map/MapSight.h"

#include <QOpenGLContext>
#include <QOpenGLExtraFunctions>
#include <QQuickOpenGLUtils>

#include <cmath>

namespace engine {
namespace {

constexpr int kSquare = MapSight::kSquare;

}

/// Counts the whole squares that fit in a row and a column, and two that are partly visible at the ends.
QSize MapPicture::squaresFor(QSizeF screen)
{
    return {int(screen.width()) / kSquare + 2, int(screen.height()) / kSquare + 2};
}

MapPicture::MapPicture(QSizeF screen, QColor ground)
    : m_squares(squaresFor(screen)),
      m_size(m_squares * kSquare),
      m_ground(ground),
      m_texture(m_size),
      m_drawn(size_t(m_squares.width() * m_squares.height()))
{
    QOpenGLFunctions& gl = openGL();
    gl.glGenFramebuffers(1, &m_buffer);
    gl.glBindFramebuffer(GL_FRAMEBUFFER, m_buffer);
    gl.glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_texture.number(), 0);
    // Nothing uses the stencil. But without one, a software renderer smooths edges differently if only a part of the
    // picture is drawn.
    gl.glGenRenderbuffers(1, &m_stencil);
    gl.glBindRenderbuffer(GL_RENDERBUFFER, m_stencil);
    gl.glRenderbufferStorage(GL_RENDERBUFFER, GL_STENCIL_INDEX8, m_size.width(), m_size.height());
    gl.glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, m_stencil);
    QQuickOpenGLUtils::resetOpenGLState();
}

MapPicture::~MapPicture()
{
    if (!QOpenGLContext::currentContext()) return;  // the picture was deleted with its context
    openGL().glDeleteFramebuffers(1, &m_buffer);
    openGL().glDeleteRenderbuffers(1, &m_stencil);
}

QPoint MapPicture::cellOf(QPoint square) const
{
    return {wrapped(square.x(), m_squares.width()), wrapped(square.y(), m_squares.height())};
}

std::vector<QRect> MapPicture::outdated(const MapSight& sight, const std::vector<Fingerprint>& fingerprints) const
{
    // Neighbouring squares are joined to rows, and equal rows to rectangles. None may cross an edge of the picture,
    // where the squares wrap around.
    std::vector<QRect> rows;
    std::vector<QRect> parts;
    for (int i = 0; i < sight.numSquares(); ++i) {
        const QPoint square = sight.square(i);
        const QPoint cell = cellOf(square);
        if (m_drawn[indexOf(cell)] == fingerprints[i]) continue;
        const bool continuesRow = !rows.empty() && rows.back().topRight() + QPoint(1, 0) == square && cell.x() > 0;
        if (continuesRow) rows.back().setRight(square.x());
        else rows.emplace_back(square, QSize(1, 1));
    }
    for (const QRect& row : rows) {
        auto* above = findWhere(parts, [&](const QRect& part) {
            return part.left() == row.left() && part.right() == row.right() && part.bottom() + 1 == row.top();
        });
        if (above && cellOf(row.topLeft()).y() > 0) above->setBottom(row.bottom());
        else parts.push_back(row);
    }
    return parts;
}

void MapPicture::begin(const MapSight& sight, const std::vector<QRect>& parts)
{
    QQuickOpenGLUtils::resetOpenGLState();
    QOpenGLFunctions& gl = openGL();
    gl.glBindFramebuffer(GL_FRAMEBUFFER, m_buffer);
    gl.glViewport(0, 0, m_size.width(), m_size.height());
    gl.glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    gl.glClearColor(float(m_ground.redF()), float(m_ground.greenF()), float(m_ground.blueF()), 1);
    int numOutdated = 0;
    for (const QRect& part : parts) numOutdated += part.width() * part.height();
    if (numOutdated < sight.numSquares()) {
        for (const QRect& part : parts) {
            select(part);
            gl.glClear(GL_COLOR_BUFFER_BIT);
        }
    } else {  // much faster, but squares outside the screen are lost
        gl.glClear(GL_COLOR_BUFFER_BIT);
        m_drawn.assign(m_drawn.size(), {});
    }
}

void MapPicture::end(const MapSight& sight, const std::vector<Fingerprint>& fingerprints)
{
    for (int i = 0; i < sight.numSquares(); ++i) m_drawn[indexOf(cellOf(sight.square(i)))] = fingerprints[i];
    QQuickOpenGLUtils::resetOpenGLState();
}

QMatrix4x4 MapPicture::select(const QRect& squares) const
{
    const QPoint corner = cellOf(squares.topLeft()) * kSquare;
    const QPoint shift = corner - squares.topLeft() * kSquare;
    QOpenGLFunctions& gl = openGL();
    gl.glEnable(GL_SCISSOR_TEST);
    gl.glScissor(corner.x(), corner.y(), squares.width() * kSquare, squares.height() * kSquare);
    QMatrix4x4 matrix;
    // Not flipped: the texture's first row shows the top of the map.
    matrix.ortho(0, float(m_size.width()), 0, float(m_size.height()), -1, 1);
    matrix.translate(float(shift.x()), float(shift.y()));
    return matrix;
}

void MapPicture::show(const MapSight& sight, const QRectF& area) const
{
    QOpenGLExtraFunctions& gl = openGL();
    GLint target = 0;
    gl.glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target);
    gl.glBindFramebuffer(GL_READ_FRAMEBUFFER, m_buffer);
    const double scaleX = area.width() / sight.size.width();
    const double scaleY = area.height() / sight.size.height();
    // Flipped targets have a negative scale.
    const bool isSameSize = std::abs(std::abs(scaleX) - 1) + std::abs(std::abs(scaleY) - 1) < 0.001;
    const auto targetX = [&](int x) { return int(std::lround(area.x() + x * scaleX)); };
    const auto targetY = [&](int y) { return int(std::lround(area.y() + y * scaleY)); };
    const QPoint begin(wrapped(sight.corner.x(), m_size.width()), wrapped(sight.corner.y(), m_size.height()));
    const QRect view(begin, QSize(int(std::ceil(sight.size.width())), int(std::ceil(sight.size.height()))));
    for (const int y : {0, m_size.height()})  // parts beyond the picture's end continue at its beginning
        for (const int x : {0, m_size.width()}) {
            const QRect part = view & QRect({x, y}, m_size);
            const QRect from = part.translated(-x, -y);
            const QRect to = part.translated(-begin);
            if (part.isEmpty()) continue;
            gl.glBlitFramebuffer(from.left(), from.top(), from.right() + 1, from.bottom() + 1, targetX(to.left()),
                                 targetY(to.top()), targetX(to.right() + 1), targetY(to.bottom() + 1),
                                 GL_COLOR_BUFFER_BIT, isSameSize ? GL_NEAREST : GL_LINEAR);
        }
    gl.glBindFramebuffer(GL_READ_FRAMEBUFFER, GLuint(target));
}

}
