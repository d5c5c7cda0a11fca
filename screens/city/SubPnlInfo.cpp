#include "screens/city/SubPnlInfo.h"

#include "loc/Markup.h"
#include "loc/texts/General.h"

#include <algorithm>

void SubPnlInfo::UpdateInfo(const std::vector<BuildingStat>& stats, int nextLevel)
{
    const bool changes = std::any_of(stats.begin(), stats.end(), [](const BuildingStat& stat) {
        return std::any_of(stat.rows.begin(), stat.rows.end(), [](const auto& row) { return !row.next.empty(); });
    });
    const bool hasNext = changes && nextLevel > 0;
    root.set("now", Text(Loc::General::key_PageNow()));
    root.set("next", hasNext ? Text(fill(Loc::General::key_PageAtLevel(), {std::to_string(nextLevel)})) : Text());
    if (m_shown == stats && m_hadNext == hasNext) return;
    m_shown = stats, m_hadNext = hasNext;
    m_stats.clear();
    for (const BuildingStat& stat : stats)
        for (const BuildingStat::Row& row : stat.rows) {
            const Item line = m_stats.add();
            const bool isFirst = &row == &stat.rows.front();
            line.set("sprite", isFirst ? Text(stat.icon) : Text());
            line.set("name", isFirst ? Text(stat.name) : Text());
            line.set("label", Text(row.label));
            line.set("value", Text(row.value));
            line.set("next", hasNext ? Text(row.next) : Text());
            line.set("bad", row.isBad);
        }
}
