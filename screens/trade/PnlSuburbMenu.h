#pragma once

#include "base/Record.h"
#include "model/records/Cities.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"
#include "ui/TabSystem.h"

// clang-format off

/// One of the player's five cities, and its legion.
RECORD(SuburbRow, Record,
    (int, id),  // cityID: the player's cities are counted from 0
    (int64_t, shardID),
    (std::string, numeral),
    (std::string, sprite),
    (std::string, name),
    (std::string, region),     // or that the player may found the city
    (std::string, points),     // how many relocation points a newcomer has and needs to move to Italy
    (double, progress, -1.0),  // the share of the needed points that a newcomer has; -1 = not a newcomer
    (std::string, viewText),
    (std::string, foundText),
    (std::string, legion),
    (std::string, legionSprite),
    (std::string, legionPlace),  // where the legion is, or that the city has no barracks
    (int, legionID, -1),
    (bool, isFounded),
    (bool, isHere),  // the city on show
    (bool, canView),
    (bool, canFound))

// clang-format on

/// The player's cities, the fund for moving them, and the permissions for their regions.
class PnlSuburbMenu : public ui::Panel<"trade/PnlSuburbMenu"> {
public:
    using Panel::Panel;
    enum class Page { Cities, Permissions };
    void Init(Page page = Page::Cities);
    /// Opens the relocation fund. `price`: the coins that the player needs for the next move; 0 = unknown. `leave`
    /// runs after a gift, and when the player goes back.
    void donateToFund(int price, Action leave);

private:
    /// Returns whether a newcomer has enough points to leave the island for Italy.
    bool canMigrate() const;
    void showTabs();
    void showPage(Page page);
    void DisplayUrbanLines();
    SuburbRow lineOf(const PlayerCityData& suburb) const;
    void closeDonate();
    /// Shows the most that a legion can win from barbarians for this city.
    void showLootTable(int64_t cityShardID);
    void closeLootTable();

    ui::TabSystem m_tabs{content, "TabSystem"};
    Label m_points{content, "txtUrbanPoints"};
    ui::Rows<SuburbRow> m_lines{content, "overview"};
    Item m_permissions{content, "permissions"};
    Item m_donate{content, "donate"};
    Item m_loot{content, "loot"};
    Button m_fund{content, "btnRelocationFund"};
    Button m_toItaly{content, "btnToItaly"};
};
