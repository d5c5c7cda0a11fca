#include "screens/city/PnlShardMap.h"

#include "base/Clock.h"
#include "client/Client.h"
#include "client/Notices.h"
#include "client/city/InterfaceAction.h"
#include "client/city/ShardHandling.h"
#include "client/city/pages/BuildingPage.h"
#include "client/comms/PlayerMail.h"
#include "client/comms/ReportsManager.h"
#include "client/empire/EmpireVillages.h"
#include "client/hud/BattleTimer.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerInCity.h"
#include "client/world/Game.h"
#include "client/world/GameTick.h"
#include "loc/LocalizationManager.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/city/CityMap.h"
#include "screens/city/map/CityMapView.h"
#include "ui/GoodsTile.h"
#include "ui/RichText.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BurgerMenu.h"
#include "ui/ways/Trade.h"
#include "ui/ways/City.h"
#include "ui/ways/Comms.h"
#include "ui/ways/Login.h"
#include "ui/ways/Profile.h"
#include "ui/ways/Store.h"

#include <algorithm>
#include <cmath>

using Info = ::InfoType;

namespace {

constexpr int kCounters = toInt(Info::none);

Commodities pointsOf(Info type)
{
    switch (type) {
    case Info::Vavurod: return Commodities::fakeVavurod;
    case Info::Denarii: return Commodities::fakeCoin;
    case Info::CommandPoints: return Commodities::fakeCommandPoints;
    case Info::TacticalPoints: return Commodities::fakeTacticalPoints;
    case Info::ImperialPoints: return Commodities::fakeImperialPoints;
    case Info::SenatePoints: return Commodities::SenatePoints;
    case Info::RelocationPoints: return Commodities::fakeRelocationPoints;
    case Info::Prestige: return Commodities::Prestige;
    default: return Commodities::nothing;
    }
}

ui::Text tooltip(const std::string& name, const char* part)
{
    return LocalizationManager::GetTranslation("Tooltips/key_" + name + part);
}

}

void PnlShardMap::Init()
{
    setUpButtons();
    SetupTopBarItems();
    setUpZoom();
    m_infoMask.onSilentClick([this] {
        if (m_infoBox.isShown() && root.value("storeOpen").toBool()) return ShouldShowInfoBox(false);
        ShouldShowInfoBox(false);
        CloseResources();
    });
    root.on("home()", [this] {
        if (CityMap* map = CityMap::of(canvas)) map->CenterCamera();
    });
    // What has changed is seen at once, what grows by itself once a second.
    const auto soon = [this] { m_lastSecond = -1; };
    for (const Topic topic : {Topic::Balances, Topic::City, Topic::CityShown, Topic::Account, Topic::Empire})
        client.notices.listen(topic, lifetime, soon);
    DisplayForShardMap();
}

const Shard* PnlShardMap::shard() const { return client.shards.playingShard(); }

// ---- Buttons

void PnlShardMap::setUpButtons()
{
    const auto& toCity = canvas.to<ui::ways::City>();
    const auto& toComms = canvas.to<ui::ways::Comms>();
    const auto& toLogin = canvas.to<ui::ways::Login>();
    const auto& toProfile = canvas.to<ui::ways::Profile>();
    const auto& toStore = canvas.to<ui::ways::Store>();
    const auto setUp = [](const Button& button, const char* texts, Action action) {
        if (texts) button.setHint(tooltip(texts, "Title"), tooltip(texts, "Body"));
        button.onClick(std::move(action));
    };
    setUp(m_btnBuild, "MainUIBuildMenuButton", [&toCity] { toCity.OpenBuildMenu(); });
    setUp(m_btnResearch, "MainUIResearchButton", [&toProfile] { toProfile.OpenResearchPanel(); });
    setUp(m_btnCards, "MainUICardsButton", [&toStore] { toStore.OpenCardsPanel(CardCategories(-1), {}, {}); });
    setUp(m_btnShop, "MainUIStorefrontButton",
          [&toStore] { toStore.OpenShopPanel(ui::ShopPanelSubPanels::storefront_DailyCardPacks, {}, {}); });
    setUp(m_btnRegister, nullptr, [&toLogin, &toStore] {
        if (toStore.OpenShopPanel)
            toStore.OpenShopPanel(ui::ShopPanelSubPanels::storefront_RegisterAndCodeRedemption, {}, {});
        else toLogin.OpenRegisterPanel();
    });
    setUp(m_btnComms, "MainUIMessagingButton", [this, &toComms] {
        const Shard* shard = this->shard();
        const bool isHome = shard && client.user.cities.isUserShard(shard->ShardID);
        toComms.OpenCommunicationsPanel(isHome ? ui::Panels::chat : ui::Panels::mail, {}, {});
    });
    setUp(m_seal, "MainUISealButton", [&toProfile] { toProfile.OpenMyPlayerInfoPanel({}); });
    setUp(m_cityName, "MainUISwitchUrbsButton", [this] { OpenInfo(Info::RelocationPoints); });
    setUp(m_btnResources, "ForumUIStorageButton", [this] {
        if (root.value("storeOpen").toBool()) CloseResources();
        else OpenResources();
    });
    m_seal.enable(bool(toProfile.OpenMyPlayerInfoPanel));
}

void PnlShardMap::setCityName() const
{
    const Shard* shard = this->shard();
    if (!shard) return;
    const int64_t place = ShardIdentifier::isFeedInShard(shard->ShardID) && client.game.FakeRazuzivShardID > 0
                              ? client.game.FakeRazuzivShardID
                              : shard->ShardID;
    const VillageMapData* record = client.empire.GetVillageMapDataFromShardID(place);
    const bool leads =
        canvas.to<ui::ways::Trade>().OpenSuburbMenuPanel && client.user.cities.isUserShard(shard->ShardID);
    m_cityName.setText(record ? ui::escaped(record->cityName) : Text());
    m_cityName.enable(leads), m_cityName.set("leads", leads);
}

void PnlShardMap::showBattleTimer() const
{
    Text text;
    if (const Shard* shard = this->shard(); shard && !client.user.isWorldEnded)
        for (const std::string& line : battleTimerLines(client.user, *shard, client.gameTick.getCurrentGameTick()))
            text += (text.isEmpty() ? "" : "\n") + Text::fromStdString(line);
    m_battleTimer.setText(text);
}

void PnlShardMap::UpdateNotifications() const
{
    const bool isNews = client.mail.newMailAvailable ||
                        (client.user.ShouldShowReportsOverallNotificationPip() && client.reports.NewReportsAvailable);
    m_btnComms.setBubble(isNews ? "!" : "");
}

// ---- Which screen it lies over

void PnlShardMap::DisplayForShardMap()
{
    const auto& toCity = canvas.to<ui::ways::City>();
    const auto& toComms = canvas.to<ui::ways::Comms>();
    const auto& toLogin = canvas.to<ui::ways::Login>();
    const auto& toProfile = canvas.to<ui::ways::Profile>();
    const auto& toStore = canvas.to<ui::ways::Store>();
    const ClientUserData& user = client.user;
    const Shard* shard = this->shard();
    const bool isVillage = shard && ShardIdentifier::isResourceShard(shard->ShardID);
    const bool isHome = shard && !isVillage && shard->findPlayer(user.userID) != PlayerID::Nobody;
    const auto shown = [](const Button& button, bool isShown) { button.set("shown", isShown); };
    const bool goesOn = !user.isWorldEnded;
    shown(m_btnBuild, toCity.OpenBuildMenu && goesOn && (isHome || isVillage));
    shown(m_btnResearch, toProfile.OpenResearchPanel && goesOn);
    shown(m_btnCards, toStore.OpenCardsPanel && goesOn);
    shown(m_btnShop, toStore.OpenShopPanel && goesOn);
    shown(m_btnComms,
          toComms.OpenCommunicationsPanel && goesOn && shard && ShardIdentifier::isPlayerShard(shard->ShardID));
    shown(m_btnRegister, user.IsGuestAccount && (toStore.OpenShopPanel || toLogin.OpenRegisterPanel));
    m_btnResources.show(isHome);
    m_worldEnd.set("markup", user.isWorldEnded ? Text(Loc::General::key_WorldEndPanelHeading()) : Text());
    setCityName();
    AssignTopBarStats(false, true);

    auto& menu = canvas.openOnce<ui::BurgerMenu>();
    menu.setFeedIn(client.game.isOnFeedInWorld());
    menu.setLocate([&canvas = canvas] {
        if (CityMap* map = CityMap::of(canvas)) map->CenterCamera();
    });
    menu.SetupButtonsForShardScene();
    if (!std::exchange(m_isShown, true)) UnHidePanel();
    m_isCovered = m_isCalm = false;
    root.set("calm", false);
}

void PnlShardMap::HideUI(bool instant)
{
    ShouldShowInfoBox(false);
    CloseResources();
    m_isShown = false;
    HidePanel(instant);
    if (auto* menu = canvas.find<ui::BurgerMenu>()) menu->HidePanel(instant);
}

void PnlShardMap::UpdateFunction()
{
    if (!m_isShown) return;
    // A panel that wants all attention gets it; while something is built only the counters stay.
    const bool isCovered = canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone();
    const BehaviourPanel* menu = canvas.find("PnlBuild");
    const bool isCalm = (menu && !menu->isPanelClosing()) || client.interfaceAction.isPlacing();
    if (isCovered != m_isCovered || isCalm != m_isCalm) {
        ShouldShowInfoBox(false);
        if (isCovered || isCalm) CloseResources();
        if (std::exchange(m_isCovered, isCovered) != isCovered) isCovered ? HidePanel() : UnHidePanel();
        root.set("calm", m_isCalm = isCalm);
        if (auto* ways = canvas.find<ui::BurgerMenu>()) isCovered || isCalm ? ways->FadeOut() : ways->FadeIn();
    }
    followCamera();
    const int64_t now = client.clock.milliseconds();
    if (std::exchange(m_lastSecond, now / 1000) == now / 1000) return;
    UpdateNotifications();
    setCityName();
    showBattleTimer();
    const double research = researchProgress(client.user, client.research);
    m_btnResearch.set("fill", research > 0 ? research : -1);
    if (!isCounting() && now >= m_countsFrom) AssignTopBarStats(true, false);
    if (root.value("storeOpen").toBool()) UpdateResources();
}

// ---- The top bar

void PnlShardMap::SetupTopBarItems()
{
    for (int i = 0; i < kCounters; ++i) {
        const auto type = Info(i);
        const Item counter = m_topInfoBar.add();
        m_topBarItems.push_back({counter, ui::TopBarItem(counter, type, [this, type] { return amountOf(type); })});
        m_topBarItems.back().bar.SetBtnListener([this, type] { OpenInfo(type); });
    }
}

ui::Amount PnlShardMap::amountOf(Info type) const
{
    const TopBarCount count = type == Info::BuildTeams ? countBuildTeams(client.user, shard())
                                                       : GetShortTopBarCount(client.user, pointsOf(type));
    return {count.theNum, Text(count.theString)};
}

void PnlShardMap::AssignTopBarStats(bool shouldAnimate, bool force)
{
    const ClientUserData& user = client.user;
    for (int i = 0; i < int(m_topBarItems.size()); ++i) {
        const auto type = Info(i);
        const ui::TopBarItem& bar = m_topBarItems[size_t(i)].bar;
        const ui::Amount amount = amountOf(type);
        // Points that trickle in are no news.
        const bool isTrickle =
            type == Info::CommandPoints || type == Info::TacticalPoints || type == Info::ImperialPoints;
        bar.SetTxtDisplValue(amount, shouldAnimate && !isTrickle, force || type == Info::BuildTeams);
        if (type == Info::BuildTeams) bar.ShouldShow(!amount.text.isEmpty());
        else bar.SetBarFill(GetShortTopBarCount(user, pointsOf(type)).fill);
    }
    m_name.setText(ui::escaped(user.m_userName));
    m_rank.setText(Text(Loc::General::key_Rank()) + " " + QString::number(user.rank));
    m_seal.set("rank", user.rank);
    m_seal.set("progress", rankUpProgress(user));
}

bool PnlShardMap::isCounting() const
{
    return m_inFlight > 0 || std::any_of(m_topBarItems.begin(), m_topBarItems.end(),
                                         [](const Counter& its) { return its.bar.isAnimating(); });
}

// ---- The figures behind it

void PnlShardMap::ShouldShowInfoBox(bool isShown)
{
    m_infoBox.show(isShown);
    m_infoMask.show(isShown || root.value("storeOpen").toBool());
    if (!isShown) m_lastInfoClicked = Info::none, m_lastCommodityInfoClicked = Commodities::nothing;
}

bool PnlShardMap::TryToCloseInfo()
{
    if (!m_infoMask.isShown()) return false;
    m_infoMask.press();
    return true;
}

void PnlShardMap::OpenInfo(Info iType, Commodities comType)
{
    const auto& toStore = canvas.to<ui::ways::Store>();
    const auto& toTrade = canvas.to<ui::ways::Trade>();
    if (m_infoBox.isShown() && iType == m_lastInfoClicked && comType == m_lastCommodityInfoClicked)
        return ShouldShowInfoBox(false);
    if (iType == Info::Vavurod && toStore.OpenShopPanel) {
        ShouldShowInfoBox(false);
        return toStore.OpenShopPanel(ui::ShopPanelSubPanels::storefront_Vavurod, {}, {});
    }
    if (iType == Info::RelocationPoints && toTrade.OpenSuburbMenuPanel) {
        ShouldShowInfoBox(false);
        return toTrade.OpenSuburbMenuPanel();
    }

    CounterInfo info;
    Item anchor;
    if (iType == Info::none) {
        const auto place = std::find(m_forumResources.begin(), m_forumResources.end(), comType);
        if (place == m_forumResources.end() || !shard()) return;
        info = tellGoods(client.user, *shard(), comType);
        anchor = m_resources.get()->childItems().value(int(place - m_forumResources.begin()));
    } else {
        info = iType == Info::BuildTeams ? tellBuildTeams(client.user, shard())
                                         : tellPoints(client.user, shard(), pointsOf(iType));
        anchor = m_topBarItems[size_t(toInt(iType))].item;
        if (info.title.empty()) {
            const std::string texts = iType == Info::Vavurod ? "MainUIVavurodButton" : "MainUIUrbanPointsButton";
            info.title = tooltip(texts, "Title").toStdString();
            info.advice = {tooltip(texts, "Body").toStdString()};
        }
    }
    m_lastInfoClicked = iType, m_lastCommodityInfoClicked = comType;
    QStringList rows, advice;
    for (const auto& [label, value] : info.rows) rows << Text(label) << Text(value);
    for (const std::string& line : info.advice) advice << Text(line);
    m_infoBox.set("title", Text(info.title));
    m_infoBox.set("rows", rows), m_infoBox.set("advice", advice);
    m_infoBox.set("anchor", QVariant::fromValue(anchor.get()));
    m_infoBox.show();
    m_infoMask.show();
    QMetaObject::invokeMethod(m_infoBox.get(), "place");
}

// ---- The goods of the forum

void PnlShardMap::OpenResources()
{
    if (root.value("storeOpen").toBool() || !shard()) return;
    if (BehaviourPanel* ring = canvas.find("PnlBuildingRadialUI")) ring->DestroyPanel();
    ShouldShowInfoBox(false);
    m_forumResources.clear();
    m_resources.clear();
    UpdateResources();
    root.set("storeOpen", true);
    m_infoMask.show();
    if (auto* menu = canvas.find<ui::BurgerMenu>()) menu->FadeOut();
}

void PnlShardMap::CloseResources()
{
    if (!root.value("storeOpen").toBool()) return;
    root.set("storeOpen", false);
    ShouldShowInfoBox(false);
    if (auto* menu = canvas.find<ui::BurgerMenu>()) menu->FadeIn();
}

/// What there is comes first. The order stays while the view is open, so that nothing jumps away from the finger.
void PnlShardMap::UpdateResources()
{
    const auto forum = shard() ? getMyForum(client.user, *shard()) : std::nullopt;
    if (!forum) return;
    std::vector<StoredCommodity> goods;
    for (const StoreSection section : {StoreSection::Resources, StoreSection::Extractors, StoreSection::Exotic})
        for (const StoredCommodity& each : readForumStore(section, *forum, *shard(), client.user))
            goods.push_back(each);
    if (m_forumResources.empty()) {
        std::stable_partition(goods.begin(), goods.end(), [](const StoredCommodity& each) { return each.amount >= 1; });
        for (const StoredCommodity& each : goods) {
            const ui::GoodsTile tile{m_resources.add()};
            tile.SetCommodity(each.commodity);
            tile.SetButtonListener([this, commodity = each.commodity] { OpenInfo(Info::none, commodity); });
            m_forumResources.push_back(each.commodity);
        }
    }
    const auto tiles = m_resources.get()->childItems();
    for (const StoredCommodity& each : goods) {
        const auto place = std::find(m_forumResources.begin(), m_forumResources.end(), each.commodity);
        if (place == m_forumResources.end()) continue;
        const ui::GoodsTile tile{Item(tiles.value(int(place - m_forumResources.begin())))};
        const double amount = std::floor(each.amount);
        tile.SetAmountText(Text(ShortenValString(amount, true, true)));
        tile.SetAlpha(amount > 0 ? 1 : 0.75);
        tile.ShouldEnableBar(amount > 0 && each.cap > 0);
        if (amount > 0 && each.cap > 0) tile.SetBarFill(each.amount / each.cap);
    }
}

// ---- Flights

QPointF PnlShardMap::fromMap(QPointF pixel) const
{
    CityMap* map = CityMap::of(canvas);
    return map && root ? root.get()->mapFromItem(&map->view(), pixel) : pixel;
}

void PnlShardMap::GoToUIAnimation(Commodities commodity, int amount, QPointF from)
{
    const auto counter = std::find_if(m_topBarItems.begin(), m_topBarItems.end(), [&](const Counter& its) {
        return pointsOf(Info(&its - m_topBarItems.data())) == commodity;
    });
    if (counter == m_topBarItems.end() || !counter->item) return;
    const QQuickItem* item = counter->item.get();
    ++m_inFlight;  // the counter waits for it
    m_flights.fly(commodity, fromMap(from), root.get()->mapFromItem(item, QPointF(28, item->height() / 2)), 0,
                  [this, bar = counter->bar, amount] {
                      m_inFlight = std::max(0, m_inFlight - 1);
                      bar.AnimateIncreaseValue(amount);
                      m_countsFrom = client.clock.milliseconds() + 1000;
                  });
}

void PnlShardMap::FlyCommodityToForum(int numSprites, Commodities commodity, QPointF from, QPointF forum)
{
    m_flights.FlyCommodityToForum(numSprites, commodity, fromMap(from), fromMap(forum));
}

void PnlShardMap::CancelCommodityAnimation()
{
    m_flights.CancelCommodityAnimation();
    m_inFlight = 0;
}

// ---- The zoom: tenths of a factor, as whole numbers

void PnlShardMap::setUpZoom()
{
    m_zoomSlider.set("stepSize", 1);
    m_zoomSlider.onMove([this](double value) {
        CityMap* map = CityMap::of(canvas);
        if (!map) return;
        engine::MapCamera& camera = map->view().moveCamera();
        engine::Pose pose = camera.wanted();
        pose.zoom = std::clamp(value / 10, camera.farthest, camera.nearest);
        camera.glideTo(pose);
    });
}

void PnlShardMap::followCamera()
{
    CityMap* map = CityMap::of(canvas);
    if (!map || m_zoomSlider.value("pressed").toBool()) return;
    const engine::MapCamera& camera = map->view().camera();
    const double from = std::nearbyint(camera.farthest * 10), to = std::nearbyint(camera.nearest * 10);
    if (m_zoomSlider.value("from").toDouble() != from || m_zoomSlider.value("to").toDouble() != to)
        m_zoomSlider.setRange(from, to);
    const double at = std::clamp(std::nearbyint(camera.wanted().zoom * 10), from, to);
    if (m_zoomSlider.at() != at) m_zoomSlider.setAt(at);
}
