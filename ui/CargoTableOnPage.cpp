#include "ui/CargoTableOnPage.h"

#include "loc/texts/Tooltips.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Trade.h"

namespace ui {

CargoTableOnPage::CargoTableOnPage(UICanvasManager& canvas, const Item& page, const Button& button, const Item& place)
    : m_canvas(canvas),
      m_page(page),
      m_place(place)
{
    button.setHint(Loc::Tooltips::key_CCDocksCargoTableTitle(), Loc::Tooltips::key_CCDocksCargoTableBody());
    button.onClick([table = *this] {
        if (!table.close()) table.open();
    });
}

void CargoTableOnPage::open() const
{
    m_page.set("showsCargoes", true);
    m_canvas.to<ways::Trade>().InstantiateSubSubPnlCargoTable(m_place);
}

bool CargoTableOnPage::close() const
{
    if (!m_page.value("showsCargoes").toBool()) return false;
    m_page.set("showsCargoes", false);
    m_canvas.closeIn(m_place);
    return true;
}

}
