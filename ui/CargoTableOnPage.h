#pragma once

#include "ui/Controls.h"

namespace ui {

class UICanvasManager;

/// The cargo table of a page. A button opens it in place of the page's other contents. The page's QML file has a
/// property `showsCargoes` that is true while the table is open.
class CargoTableOnPage {
public:
    /// The table fills `place`.
    CargoTableOnPage(UICanvasManager& canvas, const Item& page, const Button& button, const Item& place);
    void open() const;
    /// Returns false when the table wasn't open.
    bool close() const;

private:
    UICanvasManager& m_canvas;
    Item m_page;
    Item m_place;
};

}
