#pragma once

#include "client/hud/TopBar.h"
#include "screens/city/CommodityParticleManager.h"
#include "ui/BehaviourPanel.h"
#include "client/ClientEnums.h"
#include "ui/TopBarItem.h"

#include <vector>

/// What lies over the map of a city: the player, his counters, the goods of his forum, and the ways to all other
/// panels. It stays as long as the player is in the world; scenes show and hide it.
class PnlShardMap : public ui::Panel<"city/PnlShardMap"> {
public:
    using Panel::Panel;
    void Init();

    void DisplayForShardMap();
    void HideUI(bool instant = false);
    /// Once a frame, while the city is on show.
    void UpdateFunction();

    /// The figures behind a counter, or behind goods of the forum (`none` and the commodity). Asked again, they go.
    void OpenInfo(InfoType iType, Commodities comType = Commodities::nothing);
    void ShouldShowInfoBox(bool isShown);
    /// As a tap beside them: the figures go first, then the goods. False when neither is open.
    bool TryToCloseInfo();
    bool ClosePopup() override { return TryToCloseInfo(); }
    void OpenResources();
    void CloseResources();

    /// What was collected at a point of the map flies to the counter of its kind and is counted there.
    void GoToUIAnimation(Commodities commodity, int amount, QPointF from);
    void FlyCommodityToForum(int numSprites, Commodities commodity, QPointF from, QPointF forum);
    /// The server has refused.
    void CancelCommodityAnimation();

private:
    void SetupTopBarItems();
    void setUpButtons();
    void setUpZoom();
    void AssignTopBarStats(bool shouldAnimate, bool force);
    void UpdateNotifications() const;
    void setCityName() const;
    void showBattleTimer() const;
    void UpdateResources();
    void followCamera();
    bool isCounting() const;
    ui::Amount amountOf(InfoType type) const;
    const Shard* shard() const;
    QPointF fromMap(QPointF pixel) const;

    struct Counter {
        Item item;
        ui::TopBarItem bar;
    };
    std::vector<Counter> m_topBarItems;         // by InfoType
    std::vector<Commodities> m_forumResources;  // in the order of their tiles
    InfoType m_lastInfoClicked = InfoType::none;
    Commodities m_lastCommodityInfoClicked = Commodities::nothing;
    int m_inFlight = 0;  // to the top bar
    int64_t m_lastSecond = -1;
    int64_t m_countsFrom = 0;  // milliseconds; until then the last count stays to be read
    bool m_isCalm = false, m_isCovered = false, m_isShown = true;

    const Button m_seal{root, "mySeal"};
    const Label m_name{root, "txtName"};
    const Label m_rank{root, "txtRank"};
    const Button m_cityName{root, "btnCityName"};
    const Group m_topInfoBar{root, "topInfoBar"};
    const Button m_btnResources{root, "btnResources"};
    const Button m_btnBuild{root, "bottomLeftButtons/btnBuild"};
    const Button m_btnResearch{root, "bottomLeftButtons/btnResearch"};
    const Button m_btnCards{root, "bottomLeftButtons/btnCardsScreen"};
    const Button m_btnShop{root, "bottomLeftButtons/btnShop"};
    const Button m_btnComms{root, "bottomLeftButtons/btnCommunication"};
    const Button m_btnRegister{root, "bottomLeftButtons/btnRegisterNow"};
    const Slider m_zoomSlider{root, "ZoomSlider"};
    const Label m_battleTimer{root, "PvpTimer/txtTimeLeft"};
    const Item m_worldEnd{root, "pnlWorldEnd"};
    const Item m_infoBox{root, "pnlInfo"};
    const Button m_infoMask{root, "btnInfoMask"};
    const Group m_resources{root, "resources"};
    const CommodityParticleManager m_flights{Group(root, "flights")};
};
