#pragma once

#include "screens/empire/HomeOffer.h"
#include "ui/BehaviourPanel.h"
#include "ui/Facts.h"
#include "ui/PriceButton.h"

/// Lets the player choose a plot in a city, to found a forum there or to move one there. Shows the costs and effects.
class PnlJoinCity : public ui::Panel<"empire/PnlJoinCity"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};
    void Init(int64_t cityShardID, const HomeOffer& offer);

private:
    void refresh();
    void showCosts();
    void askToJoin();
    void moveIn();

    int64_t m_shardID = -1;
    HomeOffer m_offer;
    int m_uiSlot = -1;  // -1 = none chosen

    Item m_info{content, "contCityInfo"};
    ui::Facts m_facts{m_info, "facts"};
    Label m_plotText{m_info, "txtSelectAFreeForum"};
    Button m_cancel{m_info, "btnCancel"};
    Button m_donate{m_info, "btnDonate"};
    ui::PriceButton m_join{m_info, "btnJoinCity"};
};
