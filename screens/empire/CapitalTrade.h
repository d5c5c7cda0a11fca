#pragma once

#include "base/Lifetime.h"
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
    /// `leave` closes that panel before another one opens.
    CapitalTrade(ui::UICanvasManager& canvas, const ui::Item& root, const ui::Item& content, ui::Action leave);

    void show(int64_t capitalShardID);
    /// Returns false when the table wasn't open.
    bool closeCargoTable() const;

private:
    void changeState();

    ui::UICanvasManager& m_canvas;
    Client& m_client;
    const ui::Item m_root;
    const ui::Item m_table;
    const ui::Button m_cargoTable;
    const ui::PriceButton m_lock;
    const ui::PriceButton m_import;
    int64_t m_shardID = -1;
    Lifetime m_lifetime;
};
