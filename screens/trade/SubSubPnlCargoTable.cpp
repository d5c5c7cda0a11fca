#include "screens/trade/SubSubPnlCargoTable.h"

#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/TradeRules.h"
#include "ui/UICanvasManager.h"

void SubSubPnlCargoTable::Init(int /*x*/, int /*y*/)
{
    m_heading.setText(Loc::General::key_CargoTable());
    m_goods.show(listGoods(getCargoSizes));
}

CargoTableOnPage::CargoTableOnPage(ui::UICanvasManager& canvas, const ui::Item& page, const char* buttonPath,
                                   const char* placePath)
    : m_canvas(canvas),
      m_page(page),
      m_place(page, placePath)
{
    const ui::Button button(page, buttonPath);
    button.setHint(Loc::Tooltips::key_CCDocksCargoTableTitle(), Loc::Tooltips::key_CCDocksCargoTableBody());
    button.onClick([table = *this] { table.open(); });
}

void CargoTableOnPage::open() const
{
    m_page.set("showsCargoes", true);
    m_canvas.openIn<SubSubPnlCargoTable>(m_place);
}

bool CargoTableOnPage::close() const
{
    if (!m_page.value("showsCargoes").toBool()) return false;
    m_page.set("showsCargoes", false);
    m_canvas.closeIn(m_place);
    return true;
}
