#pragma once

#include "client/scenes/RScene.h"
#include "ui/Controls.h"
#include "ui/ways/Way.h"

struct MapButtons;

namespace ui {
class UICanvasManager;
}

/// Allows a button to be visible. Its QML file can have further conditions, which button.show() would ignore.
inline void allow(const ui::Button& button, bool isAllowed) { button.set("shown", isAllowed); }

/// The buttons that lead to other screens, and the menu with less frequent ones. Screens that
/// aren't available have no button.
class BurgerMenu {
public:
    BurgerMenu(ui::UICanvasManager& canvas, const ui::Item& menu) : m_canvas(canvas), m_menu(menu) {}

    void Setup();
    /// Shows the buttons that the current map allows.
    void setUpFor(SceneKind scene, const MapButtons& buttons) const;
    void OpenMenu(bool isOpen) const { m_menu.set("isOpen", isOpen); }
    void setEpochReward(bool isWaiting) const { m_epochs.setBubble(isWaiting ? "!" : ""); }

    /// Closes the menu and the panels that would cover the next panel.
    void closeForNextPanel() const;

private:
    void setUpEntry(const ui::Button& button, const char* textKey, const ui::Way<>& way) const;

    ui::UICanvasManager& m_canvas;
    ui::Item m_menu;
    ui::Button m_empire{m_menu, "btnEmpireScene"};
    ui::Button m_city{m_menu, "btnShardScene"};
    ui::Button m_open{m_menu, "btnMenu"};
    ui::Button m_register{m_menu, "btnRegisterNow"};
    ui::Button m_epochs{m_menu, "btnEpochsScene"};
    ui::Button m_senate{m_menu, "btnSenateScene"};
    ui::Button m_alliance{m_menu, "btnAlliance"};
    ui::Button m_leaderboards{m_menu, "btnLeaderboards"};
    ui::Button m_settings{m_menu, "btnSettings"};
};
