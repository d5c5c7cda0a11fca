#pragma once

#include "model/records/TradeCalls.h"
#include "ui/BehaviourPanel.h"
#include "ui/GoodsRow.h"
#include "ui/PriceButton.h"
#include "ui/Rows.h"
#include "ui/TimeLeft.h"

// clang-format off

/// Goods for which senators can vote.
RECORD(TributeVoteTile, GoodsRow,
    (int32_t, votes),
    (double, fill),  // `votes` divided by those of the leading goods
    (bool, isOwn))   // the player has voted for them

// clang-format on

/// The senate's hall of tribute: its shelves, the vote for the next goods, and the choice of the suburb that gets the
/// tribute.
class PnlTributeHallSimplified : public ui::Panel<"senate/PnlTributeHallSimplified"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Senate};
    void Init();

private:
    void refresh();
    QVariantList shelves() const;
    QVariantList voteButtons();
    void show(const char* view);
    void PressShelfCom(int slot);
    void OpenVotingPanel(int slot);
    void showVotes();
    void castTributeHallVote(Commodities commodity);
    /// Shows the cities in which the player has a suburb, and how full the suburb's forum is.
    void showCities();
    TributeHall_CollectCommodityParams request() const;
    void CollectTributeCommodity();

    int m_slot = 0;                // the shelf that the player votes for or takes from; the first is 1
    int64_t m_targetShard = -1;    // the city whose suburb gets the tribute; -1 = not chosen yet
    std::vector<int> m_voteSlots;  // the slot of each vote button
    ui::TimeLeft m_time{content, "row2/time/txtBottom"};
    Item m_vote{content, "vote"};
    ui::Rows<TributeVoteTile> m_goods{m_vote, "goods"};
    Item m_target{content, "target"};
    ui::PriceButton m_collect{m_target, "btnRectangle"};
};
