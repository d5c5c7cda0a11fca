#pragma once

#include "client/city/pages/BuildingPage.h"
#include "ui/BehaviourPanel.h"

/// The figures of a building, as a part of its panel.
class SubPnlInfo : public ui::Panel<"city/SubPnlInfo"> {
public:
    using Panel::Panel;
    void UpdateInfo(const std::vector<BuildingStat>& stats, int nextLevel);

private:
    std::vector<BuildingStat> m_shown;
    bool m_hadNext = false;
    const Group m_stats{root, "stats"};
};
