#pragma once

#include "client/city/pages/BuildingPage.h"
#include "ui/BehaviourPanel.h"
#include "ui/Facts.h"

/// The figures of a building, a part of its panel.
class SubPnlInfo : public ui::Panel<"city/SubPnlInfo"> {
public:
    using Panel::Panel;
    void UpdateInfo(const std::vector<BuildingStat>& stats, int nextLevel);

private:
    Action troopOpener(const BuildingStat::Row& row) const;

    ui::Facts m_stats{root, "stats"};
};
