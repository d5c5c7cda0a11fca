#pragma once

#include "base/Lifetime.h"
#include "ui/CargoTableOnPage.h"
#include "ui/Controls.h"
#include "ui/PriceButton.h"

class Client;
namespace ui {
class UICanvasManager;
}

/// What the player can do at a capital's market: import goods, close it to other houses, look up the sizes of cargoes.
/// A part of the place's panel.
class CapitalTrade {
public:
    /// `leave` closes the place's panel before another one opens.
    CapitalTrade(ui::UICanvasManager& canvas, const ui::Item& root, const ui::Item& content, ui::Action leave);

    void show(int64_t capitalShardID);
    /// Returns false when the table wasn't open.
    bool closeCargoTable() const { return m_cargoTable.close(); }

private:
    void toggleLock();

    ui::UICanvasManager& m_canvas;
    Client& m_client;
    ui::Button m_cargoTableButton;
    ui::CargoTableOnPage m_cargoTable;
    // Both are free. Unlike a Button, a PriceButton explains why its action isn't possible.
    ui::PriceButton m_lockButton;
    ui::PriceButton m_importButton;
    int64_t m_shardID = -1;
    Lifetime m_lifetime;
};
