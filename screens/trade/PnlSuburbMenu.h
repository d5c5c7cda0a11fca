#pragma once

#include "base/Record.h"
#include "model/records/Cities.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"
#include "ui/TabSystem.h"

struct Legion;

// clang-format off

/// One of the player's five places for a city, and the legion that guards it.
RECORD(SuburbRow, Record,
    (int, id),
    (int64_t, shardID),
    (std::string, numeral),
    (std::string, picture),
    (std::string, name),
    (std::string, region),
    (std::string, points),
    (double, progress, -1.0),
    (std::string, view),
    (std::string, found),
    (std::string, legion),
    (std::string, legionSign),
    (std::string, legionPlace),
    (int, legionID, -1),
    (bool, isFounded),
    (bool, isHere),
    (bool, canView),
    (bool, canFound))

// clang-format on

/// The player's cities, his fund for moving them, and where they may stand.
class PnlSuburbMenu : public ui::Panel<"trade/PnlSuburbMenu"> {
public:
    using Panel::Panel;
    /// 0: the cities, 1: planning permissions.
    void Init(int page = 0);
    /// He saves for a step that takes so many denarii; 0: none is known. `leave`: what a gift or the way back leads to.
    void giveToFund(int price, Action leave);

private:
    void showTabs();
    void showPage(int page);
    void DisplayUrbanLines();
    SuburbRow lineOf(const PlayerCityData& city) const;
    std::string placeOf(const Legion& legion) const;
    void closeDonate();
    void showLoot(int64_t cityShardID);
    void closeLoot();

    const ui::TabSystem m_tabs{content, "TabSystem"};
    const Label m_points{content, "txtUrbanPoints"};
    const ui::Rows<SuburbRow> m_lines{content, "overview"};
    const Item m_permissions{content, "permissions"}, m_donate{content, "donate"}, m_loot{content, "loot"};
    const Button m_fund{content, "btnRelocationFund"}, m_toItaly{content, "btnToItaly"};
};
