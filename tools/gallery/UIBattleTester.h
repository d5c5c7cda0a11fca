#pragma once

#include "battle/TestArmy.h"
#include "ui/BehaviourPanel.h"
#include "ui/Segments.h"
#include "ui/Steppers.h"

/// Fights any enemy with a prepared or freely chosen army, in the game's battle scene and without a server.
class UIBattleTester : public ui::Panel<"gallery/UIBattleTester"> {
public:
    using Panel::Panel;
    void Init();

private:
    void addPresets();
    void addCohorts();
    void addResearches();
    void setUpMap();
    void change(const Action& action);
    void refresh();
    void refreshMap();
    void paste(bool withMap);
    void startOrReset();
    void continueBattle();
    void fight(const ShardArmy_Army& enemy);

    ui::Segments m_mode{content, "mode"};
    Group m_presets{content, "presets"};
    Group m_cohorts{content, "cohorts"};
    Group m_researches{content, "researches"};
    Label m_cost{content, "txtCost"};
    ui::Segments m_race{content, "race"};
    ui::NameStepper m_map{content, "map"};
    Slider m_level{content, "sldrLevel"};
    Label m_levelText{content, "txtLevel"};
    Input m_rank{content, "inpRank"};
    Button m_start{content, "btnStart"};
    Button m_continue{content, "btnContinue"};
};
