#pragma once

#include "screens/trade/GoodsLine.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"

/// How much of each commodity fits into one cargo: a part of docks, imports and the capital's own panel.
class SubSubPnlCargoTable : public ui::Panel<"trade/SubSubPnlCargoTable"> {
public:
    using Panel::Panel;
    void Init(int = 0, int = 0);  // the building panel tells its parts a tile

private:
    const Label m_heading{root, "txtHeading"};
    const ui::Rows<GoodsLine> m_goods{root, "goods"};
};

/// The same in the place of a page that counts in cargoes. The page's template knows by `reads` that it is open.
class CargoTableOnPage {
public:
    CargoTableOnPage(ui::UICanvasManager& canvas, const ui::Item& page, const char* button, const char* place);
    void open() const;
    /// False when it wasn't open.
    bool close() const;

private:
    ui::UICanvasManager& m_canvas;
    const ui::Item m_page, m_place;
};
