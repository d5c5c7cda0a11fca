#include "screens/hud/PnlShardMap.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/Texts.h"
#include "client/Act.h"
#include "client/Client.h"
#include "client/account/AccountSession.h"
#include "client/city/ShardHandling.h"
#include "client/comms/CityChat.h"
#include "client/comms/PlayerMail.h"
#include "client/comms/ReportNews.h"
#include "client/comms/ReportsManager.h"
#include "client/empire/EmpireVillages.h"
#include "client/empire/PlacesInDanger.h"
#include "client/epochs/EndOfWorld.h"
#include "client/epochs/EpochNow.h"
#include "client/hud/BattleTimer.h"
#include "client/hud/MapButtons.h"
#include "client/hud/TopBar.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerInCity.h"
#include "client/player/PlayerResearch.h"
#include "client/profile/ResearchOffers.h"
#include "client/scenes/SceneUpdater.h"
#include "client/store/CardCollection.h"
#include "client/world/CityMoves.h"
#include "client/world/Game.h"
#include "client/world/GameTick.h"
#include "client/world/ServerClock.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Comms.h"
#include "loc/texts/Epochs.h"
#include "loc/texts/General.h"
#include "model/actions/RankUp.h"
#include "model/city/Towns.h"
#include "model/rules/Buildings.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"
#include "ui/Descriptions.h"
#include "ui/Dialogs.h"
#include "ui/GoToLegion.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"
#include "ui/panels/BehaviourTooltipFloat.h"
#include "ui/panels/CornerLoadingImage.h"
#include "ui/ways/City.h"
#include "ui/ways/Comms.h"
#include "ui/ways/Empire.h"
#include "ui/ways/Epochs.h"
#include "ui/ways/Profile.h"
#include "ui/ways/Scenes.h"
#include "ui/ways/ShownNews.h"
#include "ui/ways/Store.h"
#include "ui/ways/Trade.h"

#include <QQuickWindow>

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <utility>

namespace ways = ui::ways;

void PnlShardMap::Init()
{
    setUpButtons();
    setUpEvents();
    addPartsOfOtherFolders();
    setUpZoom();
    m_counters.SetupTopBarItems([this](InfoType type) { OpenInfo(type); }, m_resources);
    m_menu.Setup();

    // Changes are shown at once, values that grow by themselves once a second.
    onChange({Topic::Balances, Topic::City, Topic::CityShown, Topic::Account, Topic::Empire}, [this] { updateAll(); });
    every(1s, [this] {
        updateAll();
        showWaiting();
    });
    connect(&canvas.modes, &ui::MapModes::changed, this, [this] { adaptToPanels(); });
    connect(&canvas, &ui::UICanvasManager::panelsChanged, this, [this] { adaptToPanels(); });
}

void PnlShardMap::showWaiting()
{
    bool isWaiting = false;
    for (const Topic topic : allBetween(Topic::City, Topic::Loading)) isWaiting |= client.deeds.isOnItsWay(topic);
    const bool wasWaiting = std::exchange(m_wasWaiting, isWaiting);  // a second ago; short waits need no emblem
    if (!setIfDifferent(m_showsWaiting, isWaiting && wasWaiting)) return;
    const auto& emblem = canvas.openOnce<ui::CornerLoadingImage>();
    if (m_showsWaiting) emblem.StartLoading();
    else emblem.StopLoading();
}

const Shard* PnlShardMap::shard() const
{
    return m_map.scene == SceneKind::Shard ? client.shards.playingShard() : nullptr;
}

// ---- Buttons

void PnlShardMap::setUpButtons()
{
    const auto setUp = [](const Button& button, const char* textKey, Action action) {
        button.setHint(ui::wholeTooltip(textKey));
        button.onClick(std::move(action));
    };
    // For buttons that open a panel: closes what would cover it.
    const auto setUpWay = [this, setUp](const Button& button, const char* textKey, Action way) {
        setUp(button, textKey, [this, way = std::move(way)] {
            m_menu.closeForNextPanel();
            way();
        });
    };
    setUp(m_build, "MainUIBuildMenuButton", [this] {
        if (const std::string refusal = client.user.tutorial.whyBlocked(TutorialCalls::PlaceBuilding); !refusal.empty())
            return ui::ShowError(canvas, refusal);
        if (BehaviourPanel* menu = canvas.findOpen("PnlBuild")) menu->OnCustomClose();
        else canvas.to<ways::City>().OpenBuildMenu();
    });
    setUp(m_home, "MainUISuburbButton", [this] {
        const int64_t home = client.scenes.ownCity();
        if (home > 0) client.scenes.OpenShardScene(home);
    });
    setUpWay(m_research, "MainUIResearchButton", [this] { canvas.to<ways::Profile>().OpenResearchPanel(); });
    setUpWay(m_cards, "MainUICardsButton",
             [this] { canvas.to<ways::Store>().OpenCardsPanel(CardCategories::None, /*goBack=*/{}, /*onLeave=*/{}); });
    setUpWay(m_shop, "MainUIStorefrontButton",
             [this] { canvas.to<ways::Store>().OpenShop(ui::ShopPanelSubPanels::storefront_DailyCardPacks); });
    setUpWay(m_comms, "MainUIMessagingButton", [this] {
        canvas.to<ways::Comms>().OpenCommunicationsPanel(ui::Panels::chat, /*recipient=*/{}, /*goBack=*/{});
    });
    setUp(m_seal, "MainUISealButton", [this] { canvas.to<ways::Profile>().OpenMyPlayerInfoPanel({}); });
    // Opens the list of the player's cities, as the counter of relocation points does.
    setUp(m_cityName, "MainUISwitchUrbsButton", [this] { OpenInfo(InfoType::RelocationPoints); });
    setUp(m_resources, "ForumUIStorageButton", [this] {
        if (isStoreOpen()) CloseResources();
        else OpenResources();
    });
    m_locate.onClick([this] { m_map.locate(); });
    m_legend.onClick([this] { canvas.to<ways::Empire>().OpenEmpireMapLegendPanel(); });
    root.on("home()", [this] {  // the Home key, not the button to the player's city
        if (m_map.locate) m_map.locate();
    });
    m_infoMask.onSilentClick([this] {
        const bool wereDetailsShown = m_infoBox.isShown();
        ShouldShowInfoBox(false);
        if (!wereDetailsShown) CloseResources();
    });
}

/// Sets up what a tap on the epoch or on an event does.
void PnlShardMap::setUpEvents()
{
    Button(m_epochBanner).setHint(Loc::General::key_Epoch(), Loc::Epochs::key_BannerHint());
    const auto& epochs = canvas.to<ways::Epochs>();
    const Action openEpoch = [this, &epochs] {
        m_menu.closeForNextPanel();
        epochs.OpenEpochInfoPanel();
    };
    m_epochBanner.SetListener(epochs.OpenEpochInfoPanel ? openEpoch : Action());
    Button(m_epochBanner, "btnWorldEnd").onClick([this, &epochs] {
        client.eowData.hasPressedEpochBannerWorldEndButton = true;
        showEpoch();
        epochs.OpenLastEpochBeforeWorldEndPanel();
    });
    m_battleTimer.onClick([this] {
        if (const Action goThere = m_goToEvent) goThere();  // a copy: the other map replaces the action
    });
    const Button learnMore(m_worldEnd, "btn");
    if (epochs.OpenWorldEndPanel) learnMore.setText(Loc::General::key_LearnMore());
    learnMore.onClick([&epochs] { epochs.OpenWorldEndPanel(/*hasExit=*/true); });
}

/// Adds the parts of the display that other folders of screens provide.
void PnlShardMap::addPartsOfOtherFolders() const
{
    const auto& parts = canvas.to<ways::Hud>();
    parts.Advisors(Item(root, "advisors"));
    parts.SmallChat(Item(root, "smallChat"));
    parts.Searchbar(Item(root, "searchbar"));
    parts.CitySelector(Item(root, "cities"));
    parts.Legend(Item(root, "legend"));
}

void PnlShardMap::showForMap(ui::ShownMap map)
{
    m_map = std::move(map);
    ShouldShowInfoBox(false);
    CloseResources();
    m_menu.OpenMenu(false);
    allow(m_locate, bool(m_map.locate));
    allow(m_legend, m_map.scene == SceneKind::Empire && canvas.to<ways::Empire>().OpenEmpireMapLegendPanel);
    if (m_map.locateTexts) m_locate.setHint(ui::wholeTooltip(m_map.locateTexts));
    m_counters.AssignTopBarStats(/*shouldAnimate=*/false, /*force=*/true);
    updateAll();
    adaptToPanels();
}

void PnlShardMap::showButtons()
{
    const MapButtons allowed = readMapButtons(client.user, m_map.scene, shard());
    const auto& shop = canvas.to<ways::Store>();
    const char* mapKind = "other";
    // The button for the forum's goods is only allowed in the player's own city.
    if (m_map.scene == SceneKind::Shard) mapKind = allowed.store ? "city" : "visited";
    if (m_map.scene == SceneKind::Empire) mapKind = "empire";
    if (m_map.scene == SceneKind::Senate) mapKind = "senate";
    root.set("mapKind", mapKind);
    root.set("hasSearch", !client.game.isOnFeedInWorld());
    allow(m_build, allowed.build && canvas.to<ways::City>().OpenBuildMenu);
    m_build.set("isUnavailable", client.user.tutorial.blocks(TutorialCalls::PlaceBuilding));
    // The list of the player's cities takes this button's place, as it leads home as well.
    allow(m_home, allowed.home && !canvas.to<ways::Hud>().CitySelector);
    allow(m_research, allowed.research && canvas.to<ways::Profile>().OpenResearchPanel);
    allow(m_cards, allowed.cards && shop.OpenCardsPanel);
    allow(m_shop, allowed.shop && shop.OpenShopPanel);
    allow(m_comms, allowed.comms && canvas.to<ways::Comms>().OpenCommunicationsPanel);
    allow(m_resources, allowed.store);
    const bool hasProfile = bool(canvas.to<ways::Profile>().OpenMyPlayerInfoPanel);
    m_seal.enable(hasProfile);
    m_shop.set("sale", client.session.sale().isOn(client.serverClock.getCurrentSystemTime()));
    const bool canRankUp = hasProfile && !client.user.isWorldEnded;
    m_seal.set("isRankUpDue", canRankUp && client.check<RankUp>({}) == kAccepted);
    m_menu.setUpFor(m_map.scene, allowed);
}

/// Hides the display while a panel covers the map, and most of it while the player builds.
void PnlShardMap::adaptToPanels()
{
    if (isPanelClosing()) return;
    const BehaviourPanel* menu = canvas.findOpen("PnlBuild");
    // While the player places a building, the menu is open, but hidden.
    const bool isBuildMenuShown = menu && menu->fader().blocksInput();
    const bool makesRoom = canvas.modes.hidesDisplays();
    const bool isCovered = canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone();  // true = a panel is open
    if (isCovered || isBuildMenuShown || makesRoom) {
        ShouldShowInfoBox(false);
        CloseResources();
    }
    root.set("isBuildMenuShown", isBuildMenuShown);
    root.set("coveredWidth", canvas.widthCoveredAtLeft());
    root.set("areReportsOpen", canvas.findOpen("PnlReports") != nullptr);
    root.set("makesRoom", makesRoom);
    if (!setIfDifferent(m_isCovered, isCovered)) return;
    if (isCovered) HidePanel();
    else UnHidePanel();
}

QRectF PnlShardMap::roomForMiddleOf(const QRectF& ring) const
{
    // The field between the buttons at the edges. The guide may stand in its lower part.
    QRectF field = root.value("field").toRectF();
    if (const BehaviourPanel* guide = canvas.findOpen("pnlFTUE")) {
        const Item slab(&guide->fader(), "FTUEAdvisor/txtSpeechAndButton");
        const double top = canvas.areaOf(slab).top();
        if (slab.isShown() && top > field.center().y()) field.setBottom(std::min(field.bottom(), top));
    }
    return root.get()->mapRectToScene(field.adjusted(-ring.left(), -ring.top(), -ring.right(), -ring.bottom()));
}

bool PnlShardMap::covers(const QRectF& area) const
{
    QVariant answer;
    QMetaObject::invokeMethod(root.get(), "covers", Q_RETURN_ARG(QVariant, answer),
                              Q_ARG(QVariant, root.get()->mapRectFromScene(area)));
    return answer.toBool();
}

// ---- Updates

void PnlShardMap::updateAll()
{
    showButtons();
    UpdateNotifications();
    announceMail();
    setCityName();
    showEvents();
    announceEvents();
    openReportOfLoss();
    announceGains();
    showEpoch();
    m_counters.AssignTopBarStats(/*shouldAnimate=*/true, /*force=*/false);
    if (isStoreOpen()) m_resCont.UpdateResources(client.user, shard());
    if (m_infoBox.isShown()) m_infoBox.update(describeInfo(m_infoBox.shownType(), m_infoBox.shownCommodity()));

    const ClientUserData& user = client.user;
    const double research = researchProgress(user, client.research);
    m_research.set("research", research > 0 ? research : -1);  // -1 hides the bar
    m_name.setText(escaped(user.m_userName));
    const bool isRankUpDue = m_seal.value("isRankUpDue").toBool();
    m_rank.setText(isRankUpDue ? Loc::General::key_RankUp() : rankText(user.rank));
    const ui::UserSealAndSurround seal(m_seal, "seal");
    seal.UpdateToMySeal();
    seal.ShowLeaderIconFromShardResources(client.shards.citizen(user.userID));  // elsewhere it keeps the city's mark
    seal.SetTxtAndSurroundRank(std::max(1, user.rank));
    m_seal.set("progress", rankUpProgress(user));
}

void PnlShardMap::UpdateNotifications() const
{
    const ClientUserData& user = client.user;
    QVariantMap news;
    // Chat, letters and reports have a sign only if the player wants one.
    if (client.chat.hasNews()) news["chat"] = "!";
    if (client.mail.hasNews()) news["mail"] = "!";
    if (hasWantedReports(client)) news["reports"] = "!";
    // After a move, the player's buildings are in the vault, to which the build menu leads. The button has a sign until
    // the player opens the menu, which sets this flag.
    if (!user.getNotificationFlag(NotificationStates::Flags::migrationVaultVisited) &&
        !user.vault.getAvailableTransferredBuildings(client.game.PlayingShardID).empty())
        news["build"] = "!";
    news["research"] = ui::bubbleText(countStartableResearches(user, client.research));
    news["shop"] = ui::bubbleText(client.cardCollection.GetNumFinishedDailyCards());
    news["cards"] = ui::bubbleText(client.cardCollection.numUnopenedPacks());
    if (user.hasEpochRewardToClaim || user.IsGuestAccount) news["menu"] = "!";
    root.setIfDifferent("news", news);
    m_menu.setEpochReward(user.hasEpochRewardToClaim);
}

/// Announces each new letter once. The sign on the button isn't enough: it doesn't change when another letter arrives.
void PnlShardMap::announceMail()
{
    if (m_isCovered) return;  // the panel that covers the map may show the letters
    // Until the city is loaded, it is unknown whether the letters can be read here.
    if (m_map.scene == SceneKind::Shard && !shard()) return;
    client.mail.fetchNewMail();
    const int64_t newest = client.mail.newestID();
    const bool isNews = newest > 0 && recordOnce(Topic::Mail, newest) && client.mail.hasNews();
    if (!isNews) return;
    const bool canRead = readMapButtons(client.user, m_map.scene, shard()).comms;
    if (!canRead && client.user.isWorldEnded) return;  // messages are closed after the world's end
    canvas.news.tell(canRead ? Loc::Comms::key_NewMail() : Loc::Comms::key_MailWaitsAtHome());
}

/// Records that the player was told about a letter or report. Returns false if that had happened already.
bool PnlShardMap::recordOnce(Topic kind, int64_t id) const
{
    return canvas.to<ways::ShownNews>().recordOnce(client.user.userID, kind, id);
}

void PnlShardMap::setCityName() const
{
    const Shard* shard = this->shard();
    if (!shard) return m_cityName.setText({});
    const bool isOwnCity = shard->isHomeOf(client.user.userID);
    m_cityName.setText(client.empire.nameOf(shard->ShardID));
    m_cityName.enable(isOwnCity && canvas.to<ways::Trade>().OpenSuburbMenuPanel);
    m_cityName.set("isForeign", !isOwnCity && !canBuildInTown(*shard, client.user));
    // On the newcomers' island, a player with enough points can move to the main world. The sign leads to the list of
    // the player's cities, where the move begins.
    const bool canMigrate = client.cityMoves.canMigrateOffWorld();
    m_cityName.setBubble(canMigrate && client.game.migrationSigns.toSuburbs ? "!" : "");
}

void PnlShardMap::showEvents()
{
    const ClientUserData& user = client.user;
    const Shard* shard = this->shard();
    const int64_t shownID = shard ? shard->ShardID : -1;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    using namespace Loc::Battles;
    std::string attack;
    std::string explanation;
    m_goToEvent = {};
    // Only the most urgent event is shown: an attack in the city on show, or else the first of the places below.
    const auto showPlace = [&](int64_t placeID, const std::string& pattern, const std::string& explanationOfPlace,
                               const Action& goThere) {
        if (placeID < 1 || !attack.empty()) return;
        attack = fill(pattern, {client.empire.nameOf(placeID)});
        explanation = explanationOfPlace;
        m_goToEvent = goThere;
    };
    const auto showOnMap = [this](int64_t placeID) {
        return [this, placeID] { canvas.to<ways::Scenes>().ShowOnEmpireMap(placeID); };
    };
    if (!user.isWorldEnded) {
        const int64_t tick = client.gameTick.getCurrentGameTick();
        if (shard)
            for (const std::string& line : battleTimerLines(user, *shard, tick)) addPart(attack, "\n", line);
        if (!attack.empty()) {
            explanation = explainAttack(user, *shard, tick);
            if (const auto fight = findFight(user, *shard, tick))
                m_goToEvent = [this, tile = *fight] { canvas.to<ways::City>().LookAt(tile); };
        }
        const int64_t attackedID = findAttackElsewhere(user, shownID);
        showPlace(attackedID, key_EnemyInYourCity(), key_WhomDoesHeAttack(),
                  [this, attackedID] { client.scenes.OpenShardScene(attackedID); });
        if (const Legion* legion = findOwnAttackElsewhere(user, shownID))
            showPlace(legion->currentShard, key_YourLegionAttacks(), key_LeadYourAttack(),
                      [this, id = legion->legionID] { ui::GoToLegion(canvas, id); });
        const int64_t threatenedID = findThreatenedPlace(user, now);
        if (threatenedID > 0) {
            const std::string strike = describeStrike(user, threatenedID, now);
            showPlace(threatenedID, key_BarbariansNearPlace() + (strike.empty() ? "" : "\n" + strike),
                      shouldAdviseGuard(user, threatenedID, now) ? key_GuardYourPlace()
                                                                 : describeThreat(user, threatenedID, now),
                      showOnMap(threatenedID));
        }
        const int64_t besiegedID = findBesiegedPlace(user, now);
        showPlace(besiegedID, key_LegionsNearPlace(), explainSiege(user, besiegedID, now), showOnMap(besiegedID));
    }
    m_battleTimer.set("markup", attack);
    m_battleTimer.setHint(explanation);
    m_worldEnd.setText(user.isWorldEnded ? Loc::General::key_WorldEndPanelHeading() : Text());
}

/// Announces what has happened to the player's places, and the end of an attack on the city on show.
void PnlShardMap::announceEvents()
{
    for (const std::string& news :
         m_watchedPlaces.describeNews(client.user, client.empire, client.serverClock.getCurrentSystemTime()))
        canvas.news.tell(news);
    const Shard* shard = this->shard();  // nullptr on the empire map, unlike the city that client.shards holds
    const auto ownSlot = shard ? shard->getUserShardResources(client.user.userID) : std::nullopt;
    if (!ownSlot) return;  // the player may be in the battle that ends the attack
    const int64_t shownID = shard->ShardID;
    const bool isAttacked = ownSlot->isUnderAttack();
    const int64_t attackedBefore = std::exchange(m_attackedIn, isAttacked ? shownID : -1);
    if (attackedBefore == shownID && !isAttacked) canvas.news.tellOfCity(Loc::Battles::key_AttackIsOver());
}

/// Opens the report when the player was robbed or has lost a place, a legion's fort or an office. Only the newest one
/// of each kind opens; it leads to the others.
void PnlShardMap::openReportOfLoss()
{
    client.reports.loadInBackground();
    if (client.things.version() < 1) return;  // it isn't known yet which reports are outdated
    // The report would open under the player's finger, and cover what the player is using.
    const BehaviourPanel* quests = canvas.findOpen("PnlQuests");
    const bool areQuestsListed = quests && quests->fader().property("isOpen").toBool();
    const bool isPlayerBusy = areQuestsListed || canvas.findOpen("PnlBuild") || canvas.modes.current();
    if (isPlayerBusy) return;
    canvas.to<ways::Epochs>().TellNewsOfAbsence();  // first, as it names the losses that don't have to open any more
    if (!ui::BehaviourTooltipFloat::isTimeForNews(canvas)) return;
    const auto reports = client.reports.getReports(ReportSections::None);
    for (const auto isLoss : {isLossOfPlace, isRobbery, isLossOfLegion, isLossOfOffice}) {
        const auto* newest = findWhere(reports, [&](const ReportHeader* report) {
            return isLoss(report->reportType) && !isForwarded(*report) && !isOfficeHeldAgain(client, *report);
        });
        if (!newest || (*newest)->read || isLossOfSuburb((*newest)->reportType)) continue;
        const auto isClaimOfIt = [&](const ReportHeader* later) {
            return isGainOfPlace(later->reportType) && !isForwarded(*later) && later->shardID == (*newest)->shardID;
        };
        const bool isClaimedAgain =
            isLossOfPlace((*newest)->reportType) && std::any_of(reports.data(), newest, isClaimOfIt);
        if (isClaimedAgain) continue;
        const ReportSections section = getReportSection((*newest)->reportType);
        const bool isNews =
            client.reports.reportSectionHasNewReports(section) && recordOnce(Topic::Reports, (*newest)->reportID);
        if (isNews && wantsAlerts(client.user, section))
            return canvas.to<ways::Comms>().ShowReport((*newest)->reportID);
    }
}

/// Announces good news on the map that would otherwise only be in reports.
void PnlShardMap::announceGains()
{
    announceLatest(ReportTypes::Tax_Collecter_Returned,
                   [this](const std::vector<Report>& reports) { announceCargoes(reports); });
    // When the forum has fallen, the report of what was taken opens.
    announceLatest(ReportTypes::Battle_Win_DefenseAsBuilding_Vs_Legion, [this](const std::vector<Report>& reports) {
        const auto* forum =
            findWhere(reports, [](const Report& report) { return isForum(buildingTypes(report.reportData1)); });
        if (forum) canvas.news.tell(newsFrom(forum->shardID, Loc::Battles::key_ForumHasHeld()));
    });
    announceLatest(typeOf(MoreReportTypes::City_DonationUsed), [this](const std::vector<Report>& reports) {
        for (const Report& report : reports) canvas.news.tell(newsFrom(report.shardID, ui::describeDonation(report)));
    });
}

/// Returns a note about a city. Names the city if the player has several and another map is on the screen.
std::string PnlShardMap::newsFrom(int64_t shardID, const std::string& note) const
{
    const bool isClear = client.user.cities.NumPlayerCities() < 2 || client.scenes.isCityShown(shardID);
    return isClear ? note : withColon(client.empire.nameOf(shardID), note);
}

/// Calls `announce` with the newest report of a type and those from the minute before it, unless the player knows them
/// already. Older ones, from an absence, stay in the list of reports.
void PnlShardMap::announceLatest(ReportTypes type, std::function<void(const std::vector<Report>&)> announce)
{
    const ReportSections section = getReportSection(type);
    if (!client.reports.reportSectionHasNewReports(section)) return;
    std::vector<int64_t> latest;
    DateTime newestDate;
    for (const ReportHeader* report : client.reports.getReports(section)) {
        if (report->reportType != type || isForwarded(*report)) continue;
        if (latest.empty()) newestDate = report->reportGeneratedDate;
        const bool isOld = report->read || report->reportGeneratedDate + 1min < newestDate;
        if (isOld || !recordOnce(Topic::Reports, report->reportID)) break;
        latest.push_back(report->reportID);
    }
    if (!wantsAlerts(client.user, section)) return;
    // Reports that aren't loaded yet are requested, and `add` is called for each when it arrives.
    const auto reports = std::make_shared<std::vector<Report>>();
    const auto add = [reports, count = latest.size(), announce = std::move(announce)](const Report& report) {
        reports->push_back(report);
        if (reports->size() == count) announce(*reports);
    };
    for (const int64_t reportID : latest)
        if (const Report* report = client.reports.getFullReport(reportID, lifetime, add)) add(*report);
}

/// Announces what collectors have brought, and what was lost for lack of room.
void PnlShardMap::announceCargoes(const std::vector<Report>& reports) const
{
    struct Sum {
        int collected = 0;  // includes what was lost
        int lost = 0;
    };
    std::map<std::pair<int64_t, Commodities>, Sum> sums;  // by city and goods
    for (const Report& report : reports) {
        Sum& sum = sums[{report.shardID, Commodities(report.reportData1)}];
        sum.collected += report.reportData2;
        sum.lost += report.reportData3;
    }
    std::string notes;  // shown together, as a second message would wait for the end of the first one
    for (const auto& [cityAndGoods, sum] : sums) {
        const auto add = [&, city = cityAndGoods.first, goods = cityAndGoods.second](const std::string& text,
                                                                                     int amount) {
            if (amount > 0) addPart(notes, "\n", newsFrom(city, fill(text, {ui::amountWithIcon(goods, amount)})));
        };
        add(Loc::Comms::key_CollectorsHaveBrought(), sum.collected - sum.lost);
        add(Loc::Comms::key_CargoWentToWaste(), sum.lost);
    }
    if (!notes.empty()) canvas.news.tell(notes);
}

void PnlShardMap::showEpoch() const
{
    const EpochNow now = readEpoch(client.user, client.empire.alliances);
    m_epochBanner.UpdateToCurrentData(now);
    // The banner would be white before the houses are known.
    m_epochBanner.set("shown", !client.things.alliances.houses.empty());
    m_epochBanner.ShouldShowBtnWorldEnd(now.isLastRound && canvas.to<ways::Epochs>().OpenLastEpochBeforeWorldEndPanel &&
                                        !client.eowData.hasPressedEpochBannerWorldEndButton);
}

// ---- Details

void PnlShardMap::ShouldShowInfoBox(bool isShown)
{
    if (!isShown) m_infoBox.hide();
    m_infoMask.show(isShown || isStoreOpen());
}

bool PnlShardMap::TryToCloseInfo()
{
    if (!m_infoMask.isShown()) return false;
    m_infoMask.press();
    return true;
}

/// Describes a counter, or with InfoType::none a commodity in the forum.
CounterInfo PnlShardMap::describeInfo(InfoType iType, Commodities comType) const
{
    if (iType == InfoType::none) {
        if (!shard()) return {};
        CounterInfo info = describeGoods(client.user, *shard(), comType);
        if (std::string use = ui::GetTooltipForCommodity(comType).body; !use.empty())
            info.advice.push_back(std::move(use));
        return info;
    }
    return iType == InfoType::BuildTeams ? describeBuildTeams(client.user, shard())
                                         : describePoints(client.user, shard(), TopBarCounters::commodityOf(iType));
}

void PnlShardMap::OpenInfo(InfoType iType, Commodities comType)
{
    const bool isAskedAgain = m_infoBox.isShowing(iType, comType);
    ShouldShowInfoBox(false);
    if (isAskedAgain) return;
    const auto& shop = canvas.to<ways::Store>();
    if (iType == InfoType::Vavurod && shop.OpenShopPanel)
        return shop.OpenShop(ui::ShopPanelSubPanels::storefront_Vavurod);
    if (iType == InfoType::RelocationPoints && canvas.to<ways::Trade>().OpenSuburbMenuPanel)
        return canvas.to<ways::Trade>().OpenSuburbMenuPanel();

    const Item anchor = iType == InfoType::none ? m_resCont.GetResourceItem(comType) : m_counters.at(iType);
    if (iType == InfoType::none && (!anchor || !shard())) return;
    m_infoBox.show(describeInfo(iType, comType), anchor, iType, comType);
    ShouldShowInfoBox(true);
}

void PnlShardMap::OpenResources()
{
    if (isStoreOpen() || !shard()) return;
    BehaviourPanel* ring = canvas.find("PnlBuildingRadialUI");
    if (ring && !canvas.modes.hidesDisplays()) ring->OnCustomClose();  // of a placement it would be given up
    ShouldShowInfoBox(false);
    if (!m_resCont.open(client.user, shard(), [this](Commodities goods) { OpenInfo(InfoType::none, goods); })) return;
    root.set("isStoreOpen", true);
    m_infoMask.show();
}

void PnlShardMap::CloseResources()
{
    if (!isStoreOpen()) return;
    root.set("isStoreOpen", false);
    ShouldShowInfoBox(false);
}

// ---- The zoom, in whole steps

void PnlShardMap::setUpZoom()
{
    m_zoomSlider.set("stepSize", 1);
    m_zoomSlider.onMove([this](double value) {
        if (m_map.zoomTo) m_map.zoomTo(value);
    });
    connect(root.get()->window(), &QQuickWindow::afterAnimating, this, [this] { followCamera(); });
}

void PnlShardMap::followCamera()
{
    if (m_zoomSlider.value("pressed").toBool()) return;
    const auto [farthest, nearest, current] = m_map.zoom ? m_map.zoom() : ui::ShownMap::Zoom();
    const double from = std::nearbyint(farthest);
    const double to = std::nearbyint(nearest);
    if (setIfDifferent(m_zoomRange, std::pair(from, to))) m_zoomSlider.setRange(from, to);
    if (const double position = std::nearbyint(current); m_zoomSlider.position() != position)
        m_zoomSlider.setPosition(position);
}
