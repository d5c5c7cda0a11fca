#pragma once

#include "base/DateTime.h"
#include "client/ClientEnums.h"
#include "client/empire/WatchedPlaces.h"
#include "model/rules/ReportEnums.h"
#include "screens/hud/BurgerMenu.h"
#include "screens/hud/InfoBox.h"
#include "screens/hud/ResourcesCont.h"
#include "screens/hud/TopBarCounters.h"
#include "ui/BehaviourPanel.h"
#include "ui/EpochBanner.h"
#include "ui/ways/Hud.h"

#include <functional>

struct CounterInfo;
struct Report;

/// The display around every map: the player, the counters, the goods of the forum, and buttons to all other panels.
/// Each map passes its zoom and its way home when it opens.
class PnlShardMap : public ui::Panel<"hud/PnlShardMap"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard, SceneKind::Empire, SceneKind::Senate, SceneKind::Epochs};
    static constexpr bool kOutlivesWorld = true;
    void Init();

    /// Adapts the display to a map that has just opened.
    void showForMap(ui::ShownMap map);
    /// Returns the area of the window in which the middle of a ring of buttons may lie. `ring` is the ring's area,
    /// measured from its middle.
    QRectF roomForMiddleOf(const QRectF& ring) const;
    /// Returns whether a part of the display covers this area of the window.
    bool covers(const QRectF& area) const;
    /// The next change of this place isn't announced, because the player has made it.
    void forgetPlace(int64_t shardID) { m_watchedPlaces.forget(shardID); }

    /// Shows the details of a counter, or with `InfoType::none` those of a commodity. A second call closes them.
    void OpenInfo(InfoType iType, Commodities comType = Commodities::nothing);
    /// Closes the details, or else the goods. Returns false when neither is open.
    bool TryToCloseInfo();
    bool ClosePopup() override { return TryToCloseInfo(); }
    void OpenResources();
    void CloseResources();

private:
    void setUpButtons();
    void setUpEvents();
    void addPartsOfOtherFolders() const;
    void setUpZoom();
    void followCamera();
    void showButtons();
    void adaptToPanels();
    void updateAll();
    /// Shows a turning emblem above all panels while an order has no answer yet.
    void showWaiting();
    void openReportOfLoss();
    void announceGains();
    void announceLatest(ReportTypes type, std::function<void(const std::vector<Report>&)> announce);
    void announceCargoes(const std::vector<Report>& reports) const;
    std::string newsFrom(int64_t shardID, const std::string& note) const;
    void UpdateNotifications() const;
    void announceMail();
    bool recordOnce(Topic kind, int64_t id) const;
    void setCityName() const;
    void showEvents();
    void announceEvents();
    CounterInfo describeInfo(InfoType iType, Commodities comType) const;
    void showEpoch() const;
    /// With true, covers the map behind the details, which are open already. With false, closes the details.
    void ShouldShowInfoBox(bool isShown);
    bool isStoreOpen() const { return root.value("isStoreOpen").toBool(); }
    /// The city on show; nullptr on other maps.
    const Shard* shard() const;

    ui::ShownMap m_map;
    std::pair<double, double> m_zoomRange;  // of the slider
    bool m_isCovered = false;               // by a panel; the display is hidden then
    bool m_wasWaiting = false;              // for the answer to an order, when it was last checked
    bool m_showsWaiting = false;

    Button m_seal{root, "mySeal"};
    Label m_name{root, "txtName"};
    Label m_rank{root, "txtRank"};
    Button m_cityName{root, "btnCityName"};
    ui::EpochBanner m_epochBanner{root, "EpochBanner"};
    Button m_shop{root, "btnShop"};
    Button m_resources{root, "btnResources"};
    Button m_build{root, "btnBuild"};
    Button m_home{root, "btnHome"};
    Button m_research{root, "btnResearch"};
    Button m_cards{root, "menu/btnCardsScreen"};
    Button m_comms{root, "menu/btnCommunication"};
    Slider m_zoomSlider{root, "ZoomSlider"};
    Button m_locate{root, "btnLocate"};
    Button m_legend{root, "btnLegend"};
    Button m_battleTimer{root, "PvpTimer"};  // the most urgent attack or threat
    Action m_goToEvent;                      // shows this attack or threat
    int64_t m_attackedIn = -1;               // the city in which the player's suburb is under attack; -1 = none
    WatchedPlaces m_watchedPlaces;
    Label m_worldEnd{root, "pnlWorldEnd"};
    // Covers the map behind the details and the goods; a tap on it closes them.
    Button m_infoMask{root, "btnInfoMask"};
    InfoBox m_infoBox{Item(root, "pnlInfo")};
    ResourcesCont m_resCont{Group(root, "resources")};
    TopBarCounters m_counters{canvas, Group(root, "topInfoBar"), [this] { return shard(); }};
    BurgerMenu m_menu{canvas, Item(root, "menu")};
};
