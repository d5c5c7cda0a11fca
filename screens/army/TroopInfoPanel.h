#pragma once

#include "model/rules/BattleEnums.h"
#include "ui/BehaviourPanel.h"

#include <vector>

/// The page of a troop type at the player's level. Its arrows lead through a list of types.
class TroopInfoPanel : public ui::Panel<"army/TroopInfoPanel"> {
public:
    struct Page {
        eTroopType troop{};
        int level = 0;
    };

    using Panel::Panel;
    void Init(const std::vector<Page>& pages, int firstShown);

private:
    void turnPages(int number);
    void Setup(const Page& page);

    Item m_left{content, "leftSide"};
    Icon m_picture{m_left, "imgTroopIcon"};
    Icon m_categoryIcon{m_left, "imgTroopCategory"};
    Label m_category{m_left, "txtTroopType"};
    Label m_name{content, "txtTroopName"};
    Label m_description{content, "txtTroopDescription"};
    Bar m_progress{m_left, "ResearchProgressBar"};
    Button m_previous{content, "btnLeft"};
    Button m_next{content, "btnRight"};

    std::vector<Page> m_pages;
    int m_pageIndex = 0;
};
