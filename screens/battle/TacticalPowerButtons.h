#pragma once

#include "model/rules/BattleEnums.h"
#include "ui/Controls.h"

#include <functional>
#include <span>

class ClientBattles;

/// The attacker's powers. Powers of one category share a button that opens a menu.
class TacticalPowerButtons {
public:
    TacticalPowerButtons(const ui::Item& panel, const ClientBattles& battles);

    /// What a button stands for: a single power, or a category with several.
    struct Entry {
        TacticalPowerCategories category = TacticalPowerCategories::none;
        std::vector<eTacticalPowers> powers;
        bool operator==(const Entry&) const = default;
    };
    /// Returns the buttons for the player's research and the troops of the legion.
    static std::vector<Entry> entriesFor(std::span<const int32_t> attackerResearches,
                                         std::span<const eTroopType> troops);

    void AddPowerButtons();
    /// Called once a frame. `pointer` is relative to the panel; the menu closes when the pointer is too far away.
    void update(QPointF pointer);

    eTacticalPowers tacPowerSelected() const { return m_selected; }
    void DeselectTacticalPowers();
    ui::Action onSelect = [] {};

private:
    /// A button of the row or of the menu, and what it shows at present.
    struct PowerButton {
        ui::Button item;
        Entry entry;
        bool isEnabled = true;
        bool isChosen = false;
        bool isOpen = false;
    };
    PowerButton makeButton(const ui::Group& parent, const Entry& entry);
    void press(const Entry& entry, const ui::Item& button);
    void unfold(const Entry& entry, const ui::Item& opener);
    void fold();
    bool canPay(const Entry& entry) const;
    void refresh(PowerButton& button) const;

    const ClientBattles& m_battles;
    ui::Item m_panel;
    ui::Group m_row{m_panel, "TacticalPowerButtons"};
    ui::Group m_menu{m_panel, "TacticalPowerRadialMenu"};
    std::vector<PowerButton> m_rowButtons;
    std::vector<PowerButton> m_menuButtons;
    Entry m_open;                     // the category whose menu is open; it has no powers if none is
    bool m_wasOpenedByHover = false;  // the menu was opened by the pointer, without a tap
    eTacticalPowers m_selected = eTacticalPowers::none;
};
