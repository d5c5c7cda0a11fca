#include "screens/city/SubPnlInfo.h"

#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Army.h"

#include <algorithm>

/// Returns the action that opens the panel of a troop's abilities; none for rows that aren't about a troop.
ui::Action SubPnlInfo::troopOpener(const BuildingStat::Row& row) const
{
    if (row.troop == eTroopType::none) return {};
    return [this, troop = row.troop, level = row.troopLevel] {
        canvas.to<ui::ways::Army>().OpenTroopInfoPanel(troop, level);
    };
}

void SubPnlInfo::UpdateInfo(const std::vector<BuildingStat>& stats, int nextLevel)
{
    const bool hasChanges = std::ranges::any_of(stats, [](const BuildingStat& stat) {
        return std::ranges::any_of(stat.rows, [](const auto& row) { return !row.next.empty(); });
    });
    const bool hasNext = hasChanges && nextLevel > 0;
    root.set("next", hasNext ? fill(Loc::General::key_PageAtLevel(), {std::to_string(nextLevel)}) : Text());

    std::vector<ui::Fact> lines;
    for (const BuildingStat& stat : stats)
        for (const BuildingStat::Row& row : stat.rows) {
            const bool isFirst = &row == &stat.rows.front();
            lines.push_back({.name = isFirst ? stat.name : "",
                             .value = row.value,
                             .sprite = isFirst ? stat.sprite : "",
                             .note = row.label,
                             .next = hasNext ? row.next : "",
                             .isBad = row.isBad,
                             .isGood = row.isGood,
                             .onTap = troopOpener(row)});
        }
    m_stats.setLines(lines);
}
