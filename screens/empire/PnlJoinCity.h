#pragma once

#include "screens/empire/HomeOffer.h"
#include "ui/BehaviourPanel.h"
#include "ui/Facts.h"
#include "ui/PriceButton.h"

/// The plots of a city, where the player founds a forum or moves one to. Shows the costs and effects first.
class PnlJoinCity : public ui::Panel<"empire/PnlJoinCity"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};
    void Init(int64_t cityShardID, const HomeOffer& offer);

private:
    void refresh();
    void describeCosts();
    void askToJoin();
    void moveIn();

    int64_t m_shardID = -1;
    HomeOffer m_offer;
    int m_plot = -1;  // -1 = none chosen

    const Item m_info{content, "contCityInfo"};
    const ui::Facts m_facts{m_info, "facts"};
    const Label m_chosen{m_info, "txtSelectAFreeForum"};
    const Button m_cancel{m_info, "btnCancel"};
    const Button m_donate{m_info, "btnDonate"};
    const ui::PriceButton m_join{m_info, "btnJoinCity"};
};
