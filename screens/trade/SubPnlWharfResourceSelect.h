#pragma once

#include "model/layer/IPoint.h"
#include "model/records/BuildingCalls.h"
#include "model/rules/ErrorCodes.h"
#include "ui/BehaviourPanel.h"
#include "ui/GoodsRow.h"
#include "ui/Rows.h"

class Shard;

// clang-format off

/// Goods that a wharf can store.
RECORD(WharfGoods, GoodsRow, (bool, isCurrent))

// clang-format on

/// The choice of a wharf's goods, or the players who can make it. A page of the building's panel.
class SubPnlWharfResourceSelect : public ui::Panel<"trade/SubPnlWharfResourceSelect"> {
public:
    using Panel::Panel;
    void Init(IPoint tile);

private:
    void UpdateInfo();
    void showLeaders(const Shard& shard);
    void goToCityForum();
    void showRefusal(ErrorCodes refusal);
    ChangeWharfTypeParams request(Commodities commodity) const;

    ui::Rows<WharfGoods> m_goods{root, "pnlResourceScrollable/goods"};
    Button m_select{root, "pnlResourceScrollable/btnSelect"};
    Button m_cityForum{root, "TradingUnavailableCont/btnCityForum"};
    Group m_leader{root, "TradingUnavailableCont/leader/seals"};
    Group m_deputies{root, "TradingUnavailableCont/deputies/seals"};
    int m_buildingID = 0;
    Commodities m_chosen = Commodities::nothing;
};
