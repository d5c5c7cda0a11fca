#pragma once

#include "model/rules/BattleEnums.h"
#include "ui/Controls.h"

#include <functional>
#include <span>

class ClientBattles;

/// What the attacker can do besides placing cohorts. Powers of one kind share a button, from which they unfold.
class TacticalPowerButtons {
public:
    TacticalPowerButtons(const ui::Item& panel, const ClientBattles& battles);

    /// A button of the main row: one power, or several behind a category.
    struct Entry {
        TacticalPowerCategories category = TacticalPowerCategories::none;
        std::vector<eTacticalPowers> powers;
        bool operator==(const Entry&) const = default;
    };
    /// By what was researched and by who is in the legion.
    static std::vector<Entry> entriesFor(std::span<const int32_t> attackerResearches,
                                         std::span<const eTroopType> troops);

    void AddPowerButtons();
    /// Once a frame. `pointer` is where the mouse rests, on the panel: away from the menu it folds.
    void update(QPointF pointer);

    eTacticalPowers tacPowerSelected() const { return m_selected; }
    void DeselectTacticalPowers();
    std::function<void()> chosen = [] {};

private:
    struct Power {
        ui::Button button;
        Entry entry;
        bool isEnabled = true;
        bool isChosen = false;
        bool isOpen = false;
    };
    Power make(const ui::Group& parent, const Entry& entry);
    void press(const Entry& entry, const ui::Item& button);
    void unfold(const Entry& entry, const ui::Item& opener);
    void fold();
    bool canPay(const Entry& entry) const;
    void refresh(Power& power) const;

    const ClientBattles& m_battles;
    ui::Item m_panel;
    ui::Group m_row{m_panel, "TacticalPowerButtons"};
    ui::Group m_menu{m_panel, "TacticalPowerRadialMenu"};
    std::vector<Power> m_powers, m_unfolded;
    Entry m_open;                // no powers: the menu is folded
    bool m_isByPointer = false;  // it unfolded below the pointer, without a tap
    eTacticalPowers m_selected = eTacticalPowers::none;
};
