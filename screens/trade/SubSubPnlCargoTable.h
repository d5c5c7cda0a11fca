#pragma once

#include "screens/trade/GoodsLine.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"

/// Lists how many units of each commodity a cargo has. A part of docks, imports and the capital's page.
class SubSubPnlCargoTable : public ui::Panel<"trade/SubSubPnlCargoTable"> {
public:
    using Panel::Panel;
    void Init(int = 0, int = 0);  // the building's panel passes a tile to all its pages

private:
    Label m_heading{root, "txtHeading"};
    ui::Rows<GoodsLine> m_goods{root, "goods"};
};

/// The cargo table of a page. A button opens it in place of the page's other contents. The page's QML file has a
/// property `showsCargoes` that is true while the table is open.
class CargoTableOnPage {
public:
    CargoTableOnPage(ui::UICanvasManager& canvas, const ui::Item& page, const char* buttonPath, const char* placePath);
    void open() const;
    /// Returns false when the table wasn't open.
    bool close() const;

private:
    ui::UICanvasManager& m_canvas;
    const ui::Item m_page;
    const ui::Item m_place;
};
