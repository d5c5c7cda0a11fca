#include "screens/tutorial/Lessons.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "client/Deeds.h"
#include "client/battle/ClientBattles.h"
#include "client/world/Game.h"
#include "client/world/GameTick.h"
#include "loc/texts/FTUE.h"
#include "loc/texts/General.h"
#include "loc/texts/Rewards.h"
#include "model/actions/Warehouse.h"
#include "model/city/Sectors.h"
#include "model/layer/LayerData.h"
#include "model/rules/Legions.h"
#include "model/rules/TutorialStages.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Store.h"

using namespace Loc::FTUE;
using enum TutorialStates;
using ui::Item;

namespace {

/// The pages that lessons lead to, and that they close again.
constexpr const char* kLessonPages[] = {"PnlBuildingSelectOptions", "BehaviourPnlResearch",
                                        "BehaviourCardInformationPanel"};

/// Finds a visible item by its name, at any depth.
Item findVisible(const QQuickItem* parent, const QString& name)
{
    for (QQuickItem* item : parent->childItems()) {
        if (!item->isVisible() || item->opacity() == 0) continue;
        if (item->objectName() == name) return item;
        if (const Item found = findVisible(item, name)) return found;
    }
    return {};
}

}

Lessons::Lessons(ui::UICanvasManager& canvas)
    : m_canvas(canvas),
      m_client(canvas.client),
      m_layers(std::make_unique<LayerData>())
{
}

Lessons::~Lessons() = default;

// ---- What is on the screen

bool Lessons::isAtHome() const { return m_client.scenes.isCityShown(m_client.game.FeedInHomeShardID) && forum(); }

std::optional<const Building> Lessons::forum() const { return city()->getUserForum(m_client.user.userID); }

std::vector<Building> Lessons::ownBuildings() const { return city()->getUserBuildings(m_client.user.userID); }

std::optional<const Building> Lessons::firstHouse() const
{
    const auto buildings = ownBuildings();
    const auto* house = findWhere(buildings, [](const Building& building) { return isHouse(building.Type()); });
    return house ? std::optional<const Building>(*house) : std::nullopt;
}

std::optional<EPtr> Lessons::legion() const { return m_client.user.legions.markerIn(*city()); }

bool Lessons::hasLostTroops() const
{
    const Legion* legion = m_client.user.legions.getThisPlayersLegionInShard(city()->ShardID);
    return legion && getHealthPercent(*legion) < 100;
}

bool Lessons::isWindowLow() const
{
    const ui::BehaviourPanel* display = m_canvas.findOpen("PnlShardMap");
    return display && display->fader().property("isLow").toBool();
}

Item Lessons::control(std::string_view panel, const QString& name) const
{
    const ui::BehaviourPanel* openPanel = m_canvas.findOpen(panel);
    return openPanel && openPanel->fader().isVisible() ? findVisible(&openPanel->fader(), name) : Item();
}

Item Lessons::onMap(const QString& name) const { return findVisible(m_canvas.mapArea(), name); }

Item Lessons::coveringPanel() const
{
    if (!m_canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone()) return {};
    Item highest;
    for (const char* layerName : {"canvases/mainCanvas", "canvases/surroundCanvas"})
        if (const Item layer(m_canvas.mapArea()->parentItem(), layerName); layer)
            for (QQuickItem* panel : layer.get()->childItems())
                if (panel->isVisible() && panel->property("coversOthers").toBool()) highest = panel;
    return highest;
}

int Lessons::stock(Commodities commodity) const { return int(amountHeld(*city(), m_client.user, commodity)); }

IPoint Lessons::findBuildingPlace(buildingTypes type, const char* placeName) const
{
    return GetBuildingTopTileRelativeToForum(*city(), *forum(), getTutorialPlace(placeName), type);
}

bool Lessons::isConstructionNearlyDone() const
{
    constexpr auto kNearlyDone = 15s;  // before the completion
    const int64_t now = m_client.gameTick.getCurrentGameTick();
    return std::ranges::any_of(ownBuildings(), [=](const Building& building) {
        return building.isConstructing(now) && building.secondsLeft(now) * 1s < kNearlyDone;
    });
}

// ---- Kinds of advice

Advice Lessons::speech(const SpokenText& text) const
{
    return {.advisor = getCurrentSection(m_state) == TutorialSections::Build ? AdvType::bldr : AdvType::milt,
            .text = text.text,
            .mood = text.mood};
}

Advice Lessons::pointTo(const SpokenText& text, const Item& target, Dircs arrow, Dircs corner) const
{
    Advice advice = speech(text);
    advice.control = target;
    advice.arrow = arrow;
    advice.corner = corner;
    return advice;
}

Advice Lessons::pointTo(const SpokenText& text, IPoint tile) const
{
    Advice advice = speech(text);
    advice.spot = tile;
    return advice;
}

std::optional<Advice> Lessons::nextUnread(std::initializer_list<SpokenText> texts)
{
    const auto next = std::ranges::find_if(texts, [this](const auto& text) { return !m_read.contains(text.text); });
    if (next == texts.end()) return {};
    Advice advice = speech(*next);
    advice.button = next + 1 == texts.end() ? Loc::General::key_Ok() : Loc::General::key_Next();
    advice.buttonAction = [this, text = next->text] { m_read.insert(text); };
    return advice;
}

Advice Lessons::askToGoOn(const std::string& text, AdvType advisor)
{
    Advice advice = speech(pleased(text));
    advice.advisor = advisor;
    advice.button = Loc::General::key_Ok();
    advice.buttonAction = [this] { continueTutorial(); };
    return advice;
}

/// Asks the server for the tutorial's next state.
void Lessons::continueTutorial()
{
    m_pause.begin(m_client.clock);
    m_client.user.tutorial.advanceTutorial(m_lifetime, {});
}

Advice Lessons::reward(const TutorialPrize& prize)
{
    if (const Item claim = control("pnlReward", "btnClaimReward")) return pointTo({}, claim, Dircs::West);
    if (m_canvas.find("pnlReward") || m_isReading) return {};
    closePages();
    const int numClaimed = calcNumRewardStagesClaimed(m_state, m_client.user.tutorial.tutorialSectionsActivated);
    ui::Reward reward{.advisor = valueOf<AdvType>(prize.advisor).value_or(AdvType::none),
                      .heading = LocalizationManager::GetTranslation("Rewards/" + prize.title),
                      .text = LocalizationManager::GetTranslation("Rewards/" + prize.text),
                      .closing = Loc::General::key_Reward() + " ( " + std::to_string(numClaimed) + "/" +
                                 std::to_string(getTotalTutorialNumPrizes()) + " )",
                      .button = Loc::General::key_ClaimPrize(),
                      .onClosed = m_lifetime.guard([this] { continueTutorial(); })};
    if (prize.prize == Quest_Prize_Type::Cards) reward.cards.push_back({cardOf(prize), prize.amount});
    else reward.goods.push_back({goodsOf(prize), prize.amount});
    m_canvas.to<ui::ways::Store>().OpenRewardPanel(reward);
    return {};
}

// ---- The choice of the lesson

Advice Lessons::next()
{
    followPages();
    const Advice advice = decide();
    m_isIdle = !advice.hasTarget();
    return advice;
}

/// Notes whether the player reads a page that no lesson has led to, for example while a well fills.
void Lessons::followPages()
{
    const bool isOnPage =
        std::ranges::any_of(kLessonPages, [this](const char* page) { return m_canvas.findOpen(page); });
    // A page that opens while no lesson points at anything was opened by the player.
    if (!isOnPage) m_isReading = false;
    else if (!m_wasOnPage) m_isReading = m_isIdle;
    // After a long wait the player may open other pages, too.
    m_isPageUnasked = isOnPage && !m_wasOnPage && !m_client.guide().isRunning();
    m_wasOnPage = isOnPage;
}

Advice Lessons::decide()
{
    const TutorialStates state = m_client.user.tutorial.CurrentTutorialState;
    if (setIfDifferent(m_state, state)) {
        m_read.clear();
        m_stockAtStart.clear();
        m_hasMenuOpened = false;
        m_sinceState.start();
        m_pause.end();
    }
    constexpr auto kRetryDelay = 4s;  // until the next request, after one that has failed
    if (m_client.user.tutorial.isAsking() || !m_pause.isOver(m_client.clock, kRetryDelay)) return {};
    if (m_client.scenes.IsInBattleScene()) {
        const Advice advice = fight();
        return isCovered(advice) ? Advice() : advice;  // the battle is paused while another panel is open
    }
    m_volleys = 0;
    m_placedCohorts = 0;
    m_deploys = 0;
    m_hasAttacked = false;
    m_hasShownFight = false;
    if (!isAtHome()) return returnHome();
    // The city shows what the player has done only when the answer arrives. Until then the lesson would ask for it
    // again.
    if (m_client.deeds.isOnItsWay(Topic::City) || m_client.deeds.isOnItsWay(Topic::Legions)) return {};
    const Advice advice = lesson();
    constexpr const char* kRing = "PnlBuildingRadialUI";
    const bool isPlacing = control(kRing, "IcnCancel") && control(kRing, "IcnAccept");
    // The player is placing a building that the lesson doesn't need.
    if (isPlacing && advice.hasTarget() && !advice.isAboutPlacing) return leavePlacement();
    if (advice.isOnGoods) closePanel(kRing);  // the ring's buttons could cover the bubble of a neighbour
    if (!advice.hasTarget()) return coveringPanel() ? Advice() : advice;  // the player may read something else
    // The profile covers the buttons beside it.
    if (state != Fight_Rank_Up) closePanel("PnlPlayerInfoAndRankUp");
    if (auto* coverage = m_canvas.find("PnlCoverage")) coverage->DestroyPanel();
    if (isCovered(advice)) return leavePanel(*coveringPanel().get());
    // The reports lie beside the map, but the guide would cover them and refuse taps on their exit button.
    const ui::BehaviourPanel* reports = m_canvas.findOpen("PnlReports");
    return reports ? leavePanel(reports->fader()) : advice;
}

/// Returns whether another panel covers what the advice points at.
bool Lessons::isCovered(const Advice& advice) const
{
    const Item cover = advice.hasTarget() ? coveringPanel() : Item();
    return cover && !(advice.control && cover.get()->isAncestorOf(advice.control.get()));
}

/// Shows the way back to the city. It blocks nothing, since the player may look at the map while builders work.
Advice Lessons::returnHome() const
{
    const Item cityButton = control("PnlShardMap", "btnShardScene");
    // From another city, the way leads over the empire's map.
    const Item button = cityButton ? cityButton : control("PnlShardMap", "btnEmpireScene");
    if (!button) return {};
    Advice advice =
        pointTo(m_canvas.isPageOpen() ? "" : Loc::General::key_GoBackToCity(), button, Dircs::South, Dircs::SW);
    advice.isFree = true;
    return advice;
}

/// Shows how to end a placement that the lesson doesn't need. The player may complete it instead. The button is hidden
/// while the guide refuses other taps, and appears soon after that.
Advice Lessons::leavePlacement() const
{
    Advice advice = pointTo({}, control("PnlBuildingRadialUI", "IcnCancel"), Dircs::East);
    advice.isFree = true;
    return advice;
}

void Lessons::closePanel(const char* panel) const
{
    if (auto* openPanel = m_canvas.findOpen(panel)) openPanel->OnCustomClose();
}

void Lessons::closePages() const
{
    closePanel("PnlBuild");
    for (const char* page : kLessonPages) closePanel(page);
}

/// Closes pages that the lessons have opened. For other panels it only shows the exit button; the player may stay.
Advice Lessons::leavePanel(const QQuickItem& panel)
{
    const auto isPanel = [&](const char* name) {
        return m_canvas.find(name) && &m_canvas.find(name)->fader() == &panel;
    };
    const Item exit = findVisible(&panel, "btnExit");
    if (!exit || isPanel("BehaviourQuestionPanel") || isPanel("PnlSettings")) return {};
    const bool isResearching = m_client.user.currentResearch != Researches::NONE && isPanel("BehaviourPnlResearch");
    m_isReading |= m_isPageUnasked;
    // The player has opened the page about a building from the build menu.
    const bool isPageOfMenu = m_canvas.find("PnlBuild") && isPanel("PnlBuildingSelectOptions");
    const bool hasLedThere = !m_isReading && std::ranges::any_of(kLessonPages, isPanel);
    if (hasLedThere && !isResearching && !isPageOfMenu) {
        closePages();
        return Advice();
    }
    SpokenText text;
    if (isPanel("SubPnlBarracks")) text = pleased(key_LetsExitTheBarracksAndGetBackToFighting());
    else if (isResearching) text = key_NowWaitForItToFinish();
    Advice advice = pointTo(text, exit, Dircs::North, Dircs::SW);
    advice.isNarrow = true;  // beside the buttons at the panel's foot
    advice.isFree = true;
    return advice;
}

Advice Lessons::lesson()
{
    if (isConstructionNearlyDone()) return {};
    if (const TutorialPrize* prize = findTutorialPrize(m_state)) return reward(*prize);
    switch (m_state) {
    case Fight_Battle: return TASKFirstBattle();
    case Fight_Refresh_Troops: return TASKGoToBarracksAndRefreshTroops();
    case Fight_Battle_Hut: return TASKSecondBattle();
    case Fight_Rank_Up: return TASKRankUp();
    case Fight_ShowCompleteMessage:
        return askToGoOn(hasLostTroops() ? key_CongratulateOnFightPathDespiteLosses()
                                         : key_CongratulateOnFightPathCompletion(),
                         AdvType::milt);

    case Build_House: return TASKBuildAHouse();
    case Build_Well:
    case Build_Well_2: return TASKBuildAWell();
    case Build_PlaceRoad: return TASKPlaceRoad();
    case Build_Collect_Water: return TASKUnderstandCollectingWater();
    case Build_Upgrade_House_To_Level_2:
    case Build_Upgrade_House_To_Level_3:
    case Build_Upgrade_House_To_Level_4:
    case Build_Upgrade_House_To_Level_5: return TASKUpgradeHouse();
    case Build_Research_Fish_Storage: return TASKResearchFishStorage();
    case Build_Fish_Farm_1: return TASKBuildAFishFarm();
    case Build_Learn_Forum_Workers: return TASKLearnAboutForumAndWorkers();
    case Build_Upgrade_Forum: return TASKUpgradeForum();
    case Build_Card_Complete_1:
        m_client.user.tutorial.HandleFTUEForumCompleteState(*city());
        // The player may have cancelled the upgrade.
        return forum()->Type() == buildingTypes::Forum_1 ? TASKUpgradeForum() : finishByCard(*forum());
    case Build_ShowCompleteMessage: return askToGoOn(key_CongratulateOnBuildPathCompletion(), AdvType::bldr);
    case Explorer_ShowCompleteMessage: return askToGoOn(key_CongratulateOnExplorePathCompletion(), AdvType::none);
    case Administrate_ShowCompleteMessage:
        return askToGoOn(key_CongratulateOnAdministratePathCompletion(), AdvType::sntr);
    default: return {};
    }
}

void Lessons::happened(GuideEvent event, IPoint tile, int number)
{
    switch (event) {
    case GuideEvent::BuildingChosen: m_chosen = buildingTypes(number); break;
    case GuideEvent::BuildingSelected:
        m_selected = tile;
        m_chosen = buildingTypes::Empty;
        break;
    case GuideEvent::UpgradePageShown: m_selected = tile; break;
    case GuideEvent::BuildingPlaced:
    case GuideEvent::RoadPlaced: closePanel("PnlBuild"); break;  // so that the player can watch the construction
    case GuideEvent::LegionCarried: m_carriedTo = tile; break;
    case GuideEvent::PowerPlaced: {
        // Ticks of the battle, 60 a second: long enough to see what the power does
        constexpr int kVolleyTicks = 330;
        constexpr int kDeployTicks = 306;
        if (m_state == Fight_Battle) {
            ++m_volleys;
            waitForBattle(kVolleyTicks);
        } else {
            ++m_deploys;
            waitForBattle(kDeployTicks);
        }
        break;
    }
    case GuideEvent::TroopPlaced:
        ++m_placedCohorts;
        waitForBattle(1);  // in a running battle, troops appear with the next tick
        break;
    default: break;
    }
}
