/*
 * Draws the seals into one grid picture on another thread and swaps it in when it is finished.
 * want() starts a drawing or, while one is running, leaves the new list waiting.
 * takeFinishedDrawing() has to be called repeatedly: it collects the result and starts the waiting
 * drawing. areaOf() reads the page taken last, so the cells match the picture.
 */
#include "screens/senate/map/SealPage.h"

#include "base/Futures.h"
#include "ui/Pictures.h"

#include <QPainter>

namespace {

constexpr int kCell = 80;  // width and height of a seal's cell, in pixels
constexpr int kGap = 2;    // the empty rim of a cell, in pixels
constexpr int kColumns = 24;

}

SealPage::SealPage(Draw draw) : m_draw(std::move(draw))
{
    m_page->picture = ui::emptyPicture({1, 1});
    m_texture = std::make_shared<engine::Texture>();
    // Captures the shared page rather than this object, and reads whatever picture the page holds
    // at the time of the call.
    m_texture->load = [page = m_page] { return page->picture; };
    m_textures = listOf(m_texture);
}

void SealPage::want(const QStringList& designs)
{
    // The flag is only ever raised here, so a design missed during a running drawing isn't
    // forgotten. Designs that are no longer wanted cause no new drawing by themselves.
    for (const QString& design : designs) m_needsDrawing |= !m_wanted.contains(design);
    if (!m_needsDrawing) return;
    m_wanted = designs;
    m_wanted.removeDuplicates();
    if (!m_drawing.valid()) beginDrawing();
}

void SealPage::beginDrawing()
{
    m_needsDrawing = false;
    m_drawing = std::async(std::launch::async, [draw = m_draw, designs = m_wanted] {
        Page page;
        // Rounds up, so 24 designs take one row and 25 take two. Without designs there is still
        // one row, which keeps the picture from having no height.
        const int rows = std::max(1, (int(designs.size()) + kColumns - 1) / kColumns);
        page.picture = ui::emptyPicture({kColumns * kCell, rows * kCell});
        QPainter painter(&page.picture);
        for (int cell = 0; cell < designs.size(); ++cell) {
            painter.drawImage(cell % kColumns * kCell + kGap, cell / kColumns * kCell + kGap,
                              draw(designs[cell], kCell - 2 * kGap));
            page.cells[designs[cell]] = cell;
        }
        return page;
    });
}

bool SealPage::takeFinishedDrawing()
{
    if (!m_drawing.valid() || !isReady(m_drawing)) return false;
    *m_page = m_drawing.get();
    ++m_texture->edition;
    // get() has left m_drawing invalid, so the next drawing can take its place.
    if (m_needsDrawing) beginDrawing();
    return true;
}

QRectF SealPage::areaOf(const QString& design) const
{
    const auto cell = m_page->cells.constFind(design);
    if (cell == m_page->cells.cend()) return {};
    const double width = m_page->picture.width();
    const double height = m_page->picture.height();
    // Fractions of the whole picture, without the rim. With two rows, cell 25 is in column 1 of
    // row 1 and starts at 82/1920 and 82/160.
    return {(*cell % kColumns * kCell + kGap) / width, (*cell / kColumns * kCell + kGap) / height,
            (kCell - 2 * kGap) / width, (kCell - 2 * kGap) / height};
}
