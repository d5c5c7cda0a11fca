#pragma once

#include "ui/BehaviourPanel.h"

/// Explains the world's epoch. A button opens a table of all epochs.
class PnlEpochInfo : public ui::Panel<"epochs/PnlEpochInfo"> {
public:
    using Panel::Panel;
    void Init();

private:
    std::string describeRace() const;
    void HideEpochInfoTable();
    void ShowEpochInfoTable();
    void SetupTable() const;

    Button m_race{content, "btnRace"};  // opens the screen with the glory of all houses
};
