#include "screens/tutorial/pnlFTUE.h"

#include "base/SetIfDifferent.h"
#include "client/battle/ClientBattles.h"
#include "loc/texts/FTUE.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/layer/Combat.h"
#include "model/layer/Directions.h"
#include "model/rules/TutorialStages.h"
#include "ui/Canvases.h"
#include "ui/Dialogs.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourLoadingScreen.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/panels/BehaviourTooltipFloat.h"
#include "ui/ways/Battle.h"
#include "ui/ways/City.h"
#include "ui/ways/Login.h"
#include "ui/ways/Store.h"

#include <algorithm>
#include <array>
#include <cmath>

using namespace Loc::FTUE;

namespace {

/// Answers the questions of maps and panels about what the player may do now.
class TutorialGuide : public Guide {
public:
    TutorialGuide(std::shared_ptr<const Advice> advice, std::function<void(GuideEvent, IPoint, int)> onEvent,
                  ui::Action refuse, Lifetime::Watch watch)
        : m_advice(std::move(advice)),
          m_onEvent(std::move(onEvent)),
          m_refuse(std::move(refuse)),
          m_watch(watch)
    {
    }
    bool isPresent() const override { return !m_watch.isOver(); }
    bool isRunning() const override { return m_advice->blocksOtherTaps(); }
    bool allowsTap(IPoint tile) const override
    {
        constexpr int kNearBy = 9;  // tiles; high buildings may be tapped far from their tile
        if (!m_advice->blocksOtherTaps()) return true;
        if (m_advice->dragStart) return isNearSpot(tile, 0) || getDistToTarget(tile, *m_advice->dragStart) <= kNearBy;
        return m_advice->spot && isNearSpot(tile, kNearBy);
    }
    std::optional<Mark> markNear(IPoint tile) const override
    {
        constexpr int kReach = 4;  // tiles
        const bool isMark = m_advice->spot && !m_advice->control && !m_advice->dragStart && !m_advice->allowedBuilding;
        return isMark && isNearSpot(tile, kReach)
                   ? std::optional(Mark{*m_advice->spot, m_advice->isOnGoods, m_advice->isOnLegion})
                   : std::nullopt;
    }
    IPoint adjustLegionPlace(IPoint tile) const override
    {
        return m_advice->dragStart && isNearSpot(tile, kMarkRadius) ? *m_advice->spot : tile;
    }
    bool allowsPlace(buildingTypes type, IPoint tile) const override
    {
        return !m_advice->allowedBuilding || m_advice->allowedBuilding == std::pair(type, tile);
    }
    IPoint adjustBuildingPlace(buildingTypes type, IPoint tile) const override
    {
        const bool isMeant = m_advice->allowedBuilding && m_advice->allowedBuilding->first == type &&
                             getDistToTarget(tile, m_advice->allowedBuilding->second) <= kMarkRadius;
        return isMeant ? m_advice->allowedBuilding->second : tile;
    }
    std::optional<IPoint> adjustBattlePlace(GuideEvent, IPoint cell) const override
    {
        if (m_advice->spot && isNearSpot(cell, 1)) return m_advice->spot;
        return m_advice->blocksOtherTaps() ? std::nullopt : std::optional(cell);
    }
    void happened(GuideEvent event, IPoint tile, int number) override
    {
        if (isPresent()) m_onEvent(event, tile, number);
    }
    void refuse() override
    {
        if (isPresent()) m_refuse();
    }

private:
    static constexpr int kMarkRadius = 2;  // tiles around the goal in which a legion or building counts as placed there

    bool isNearSpot(IPoint tile, int reach) const { return getDistToTarget(tile, *m_advice->spot) <= reach; }

    std::shared_ptr<const Advice> m_advice;
    std::function<void(GuideEvent, IPoint, int)> m_onEvent;
    ui::Action m_refuse;
    Lifetime::Watch m_watch;
};

/// Estimates the height of the slab with the guide's text.
double heightOfSlab(const std::string& text, double width)
{
    constexpr double kLetterWidth = 17;
    constexpr double kLineHeight = 36;
    constexpr double kBesideText = 312;
    constexpr double kAroundText = 72;
    constexpr double kMinHeight = 160;
    const double lines = std::ceil(double(ui::Text(text).size()) * kLetterWidth / (width - kBesideText));
    return std::max(kMinHeight, kAroundText + lines * kLineHeight);
}

}

void pnlFTUE::Init()
{
    client.setGuide(std::make_unique<TutorialGuide>(
        m_advice, [this](GuideEvent event, IPoint tile, int number) { m_lessons.happened(event, tile, number); },
        [this] { refuse(); }, lifetime.watch()));
    m_skip.onClick([this] { askToSkip(); });
    const auto& settings = canvas.to<ui::ways::Login>().OpenSettingsPanel;
    m_settings.show(bool(settings));
    m_settings.setHint(Loc::Tooltips::key_MainUISettingsMenuButtonTitle());
    m_settings.onClick([&settings] { settings(); });
    m_advisor.ShouldShowAdvisor(false);
    root.set("heading", key_WelcomeToTheFrontier());
    // The panel stands in one of the layers that `Canvases` contains.
    if (const auto* canvases = qobject_cast<ui::Canvases*>(root.get()->parentItem()->parentItem()))
        connect(canvases, &ui::Canvases::refused, this, [this] { refuse(); });
    root.onTapped("chosen(int)", [this](int path) {
        const TutorialSections section = path == 0 ? TutorialSections::Fight : TutorialSections::Build;
        client.user.tutorial.startTutorial(section, lifetime, {});
        refresh();
    });
    onClose([this] {
        m_pointer.uncover();
        clearPins();
        lock(false);
        client.setGuide(nullptr);
        if (!client.battles.isReplay())
            client.battles.map.mayPause = false;  // outside reports, only the guide pauses battles
    });
    every(0.1s, [this] { refresh(); });
    refresh();
}

void pnlFTUE::refresh()
{
    if (isPanelClosing()) return;
    const auto& tutorial = client.user.tutorial;
    m_skip.show(tutorial.hasFinishedTutorialOnAnyWorld);
    m_skip.setText(key_SkipTutorial());  // again, since the player may have changed the language
    root.set("inBattle", client.scenes.IsInBattleScene());
    root.set("onEmpireMap", client.scenes.IsInEmpireScene());
    root.set("isCovered", canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone() ||
                              canvas.find("PnlPlayerInfoAndRankUp") || m_lessons.control("PnlShardMap", "pnlInfo") ||
                              (client.scenes.IsInBattleScene() && client.battles.result()));
    root.set("isBuildMenuOpen", bool(m_lessons.control("PnlBuild", "tabs")));
    if (ui::BehaviourLoadingScreen::isShownOn(canvas) || m_isFinishing) return show({});
    constexpr auto kTimeToChoose = 10min;  // a path
    if (m_isMenuShown && m_menuShownSince.hasExpired(kTimeToChoose / 1ms))
        return client.endSession(Loc::General::key_Information(), Loc::General::key_LoggedOutWithoutLesson());
    if (!tutorial.isRunning() && client.scenes.IsInShardScene()) {
        root.set("isAsking", tutorial.isAsking());  // asks the server for the chosen path
        if (!m_isMenuShown) show({});
        const bool isPanelOpen = canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone();
        lock(m_isMenuShown && !isPanelOpen);        // other panels, such as the settings, need taps
        if (isPanelOpen && !m_isMenuShown) return;  // wait until the player has closed the panel
        return tutorial.IsTutorialFinished() ? FinishTutorial() : ShowMainMenuButtons();
    }
    hideMenu();
    show(m_lessons.next());
}

/// Tells the player that the tap was refused. There is no message while there is nothing to tap, nor shortly after a
/// change, when the tap may have been meant for the previous target.
void pnlFTUE::refuse()
{
    constexpr auto kIgnoredAfterChange = 1s;
    if (!m_sinceChange.hasExpired(kIgnoredAfterChange / 1ms) || !m_advice->hasTarget()) return;
    constexpr auto kDuration = 2.5s;  // short, since the message covers what the player should tap
    ui::ShowNote(canvas, key_FirstTheAdvisor(), ui::NotePlace::Pointer, kDuration);
    m_hasRefused = true;
}

// ---- The guide's advice

/// Chooses a place for the guide that doesn't cover the target, and if possible none of the controls that the text is
/// about.
void pnlFTUE::findClearCorner(Advice& advice) const
{
    const Item cards = m_lessons.control("PnlBattleMap", "AvailableTroopsPanel");
    constexpr double kBesideCards = 780;  // the guide has room if the cards begin here or further right
    if (advice.corner == Dircs::SW && cards && canvas.areaOf(cards).left() < kBesideCards) {
        advice.corner = Dircs::NW;
        advice.isNarrow = true;
    }
    if (!advice.control) return;
    constexpr double kArrow = 130;  // length of the arrow that points at the target
    constexpr double kGap = 8;      // beside the target, where no arrow stands
    constexpr double kHeadWidth = 260;
    const auto layout = [this](const char* name) { return m_advisor.value(name).toDouble(); };
    const double margin = layout("margin");
    const double headHeight = layout("headHeight");
    const QSizeF canvasSize(root.get()->width(), root.get()->height());
    // The arrow stands on the side that is opposite to its direction.
    const auto roomFor = [&advice](Dircs pointsTo) { return advice.arrow == pointsTo ? kArrow : kGap; };
    const QRectF target =
        canvas.areaOf(advice.control)
            .adjusted(-roomFor(Dircs::East), -roomFor(Dircs::South), roomFor(Dircs::West), roomFor(Dircs::North));
    constexpr double kEdge = 4;  // of the related controls, which the guide may cover
    const QRectF relatedArea = canvas.areaOf(advice.keepVisible).adjusted(0, kEdge, 0, -kEdge);
    const auto isClear = [&](Dircs corner, bool isNarrow, bool sparesRelated) {
        const bool isTop = corner == Dircs::NE || corner == Dircs::NW;
        const bool isRight = corner == Dircs::NE || corner == Dircs::SE;
        double x = margin;
        double width = layout(isNarrow ? "narrowWidth" : "usualWidth");
        if (corner == Dircs::South) {
            const double southWidth = layout("southWidth");
            if (!isNarrow) width = southWidth;
            x = layout("southX") + (southWidth - width) / 2;
        } else if (isRight) {
            x = canvasSize.width() - width - margin;
        }
        const double height = heightOfSlab(advice.text, width);
        const QRectF slab(x, isTop ? layout("topMargin") + headHeight : canvasSize.height() - height - margin, width,
                          height);
        const QRectF head(isRight ? slab.right() - kHeadWidth : x, slab.y() - headHeight, kHeadWidth, headHeight);
        return std::ranges::none_of(std::array{slab, head}, [&](const QRectF& area) {
            return area.intersects(target) || (sparesRelated && area.intersects(relatedArea));
        });
    };
    const Dircs corners[] = {advice.corner, Dircs::South, Dircs::NE, Dircs::NW, Dircs::SW, Dircs::SE};
    for (const bool sparesRelated : {true, false})
        for (const bool isNarrow : {advice.isNarrow, true})
            for (const Dircs corner : corners)
                if (isClear(corner, isNarrow, sparesRelated)) {
                    advice.corner = corner;
                    advice.isNarrow = isNarrow;
                    return;
                }
}

void pnlFTUE::updateTimers(bool isChanged)
{
    const Item control = m_advice->control;
    const bool takesTaps = control.isShown() && control.get()->isEnabled() && !control.value("sent").toBool();
    const bool isUnavailable = control && !takesTaps;
    if (!isUnavailable) m_unavailableSince.invalidate();
    else if (!m_unavailableSince.isValid()) m_unavailableSince.start();
    if (isChanged || !m_sinceChange.isValid()) m_sinceChange.start();
}

/// Returns whether to allow other taps: when the target has been unavailable for two seconds, or the player hasn't
/// followed the advice for twenty.
bool pnlFTUE::hasBlockedTooLong() const
{
    constexpr auto kPatienceWithoutTarget = 2s;
    constexpr auto kPatienceWithPlayer = 20s;
    return (m_unavailableSince.isValid() && m_unavailableSince.hasExpired(kPatienceWithoutTarget / 1ms)) ||
           m_sinceChange.hasExpired(kPatienceWithPlayer / 1ms);
}

/// Moves the map back if the target has been out of view for some seconds.
void pnlFTUE::keepInSight()
{
    const QQuickItem* panel = root.get();
    if (!m_pin || panel->boundingRect().contains(panel->mapFromItem(m_pin, QPointF())))
        return m_outOfSightSince.invalidate();
    constexpr auto kTimeToLook = 3s;
    if (!m_outOfSightSince.isValid()) m_outOfSightSince.start();
    else if (m_outOfSightSince.hasExpired(kTimeToLook / 1ms)) {
        m_outOfSightSince.invalidate();
        lookAt(*m_advice->spot);
    }
}

void pnlFTUE::lookAt(IPoint spot)
{
    if (client.scenes.IsInBattleScene()) canvas.to<ui::ways::Battle>().LookAt(spot.x, spot.y);
    else canvas.to<ui::ways::City>().LookAt(spot);
}

void pnlFTUE::show(Advice next)
{
    // The guide stays in place while it points at the same control, unless that moves, as in a panel that is still
    // opening.
    const Dircs wantedCorner = next.corner;
    const QPointF position = next.control ? root.get()->mapFromItem(next.control.get(), QPointF()) : QPointF();
    const bool isMoving = setIfDifferent(m_controlPosition, position);
    if (next.control.get() == m_advice->control.get() && wantedCorner == m_wantedCorner && !isMoving) {
        next.corner = m_advice->corner;
        next.isNarrow = m_advice->isNarrow;
    }
    m_wantedCorner = wantedCorner;
    findClearCorner(next);
    const Advice previous = *m_advice;
    *m_advice = std::move(next);
    const Advice& advice = *m_advice;
    const bool isSameText = advice.text == previous.text && advice.button == previous.button &&
                            advice.corner == previous.corner && advice.isNarrow == previous.isNarrow;
    const bool isSameTarget = advice.control.get() == previous.control.get() && advice.spot == previous.spot &&
                              advice.dragStart == previous.dragStart;
    if (advice.shownTile && advice.shownTile != previous.shownTile)
        canvas.to<ui::ways::City>().LookAt(*advice.shownTile);
    const bool isChanged = !isSameText || !isSameTarget;
    if (isChanged) clearView();
    if (!isSameText) showText();
    if (!isSameTarget) markTarget();

    keepInSight();
    updateTimers(isChanged);
    m_advice->isFree |= hasBlockedTooLong();
    lock(m_advice->blocksOtherTaps());
}

/// Closes the build menu, which may cover the next target, and an old message about a refused tap.
void pnlFTUE::clearView()
{
    ui::BehaviourPanel* buildMenu = canvas.findOpen("PnlBuild");
    const bool isMenuInTheWay = (m_advice->buttonAction || m_advice->spot) && !m_advice->allowedBuilding;
    if (buildMenu && isMenuInTheWay) buildMenu->OnCustomClose();
    auto* refusal = canvas.findOpen<ui::BehaviourTooltipFloat>();
    if (!refusal || !m_hasRefused) return;
    refusal->FadeAwayAndDestroyPanel();  // it was about the previous advice
    m_hasRefused = false;
}

void pnlFTUE::showText()
{
    const Advice& advice = *m_advice;
    if (advice.text.empty()) return m_advisor.ShouldShowAdvisor(false);
    m_advisor.set("isNarrow", advice.isNarrow);
    const bool isAnimated = !advice.isOneOfMany;
    // The arrow appears when the text is complete: at once if it isn't animated, else in `afterText`.
    m_pointer.set("pointing", !isAnimated);
    ui::FTUEAdvisor::Message message{.advisor = advice.advisor,
                                     .mood = advice.mood,
                                     .corner = advice.corner,
                                     .text = advice.text,
                                     .buttonText = advice.button,
                                     .afterText = [this] { m_pointer.set("pointing", true); },
                                     .shouldAnimateText = isAnimated};
    if (advice.buttonAction)
        message.button = [this] {
            if (const auto buttonAction = m_advice->buttonAction) buttonAction();
            refresh();
        };
    m_advisor.UpdateAndShowAdvisor(message);
}

/// Marks the target. It can be tapped at once; the arrow appears when the text is complete.
void pnlFTUE::markTarget()
{
    const Advice& advice = *m_advice;
    m_pointer.uncover();
    m_hand.stop();
    clearPins();
    root.set("pointsAtMap", advice.spot && !advice.control);
    if (advice.control) return m_pointer.cover(advice.control, advice.arrow, /*staysEnabled=*/true);
    if (!advice.spot) return;
    const bool isBattle = client.scenes.IsInBattleScene();
    // Troops stand in the middle of a cell, but powers are aimed at its corner.
    const bool isPower = isBattle && advice.isFlat;
    const double offset = isPower ? 0 : 0.5;
    const auto makePin = [&](IPoint spot) {
        if (isBattle) return canvas.to<ui::ways::Battle>().PinOn(spot.x + offset, spot.y + offset);
        if (advice.isOnGoods) return canvas.to<ui::ways::City>().PinOnGoods(spot);
        // On the city's map, (x, y) is the lower corner of a tile, so the middle is half a tile less.
        return canvas.to<ui::ways::City>().PinOn(spot.x - 0.5, spot.y - 0.5);
    };
    const Item goal = makePin(*advice.spot);
    m_pin = goal.get();
    lookAt(*advice.spot);
    const bool isGroundFree = advice.isFlat || advice.allowedBuilding;
    if (isBattle || advice.dragStart || isGroundFree) canvas.make("GroundMark", m_pin);
    // The arrow ends above the troops in battle, and above the bars of an army on the city's map.
    const Shard* city = client.scenes.shownCity();
    const bool isArmy = city && !isGroundFree && entityOn(*city, *advice.spot);
    constexpr double kPinWidth = 75;
    double height = 75;  // of the arrow's end above the tile
    if (isArmy) height = 150;
    else if (advice.isOnGoods) height = 45;
    else if (isGroundFree && !isBattle) height = 10;
    if (!advice.dragStart) return m_pointer.cover(goal, {kPinWidth, height}, Dircs::South, /*action=*/{});
    const Item start = makePin(*advice.dragStart);
    m_dragStart = start.get();
    m_hand.AnimateHand(start, goal);
}

void pnlFTUE::clearPins()
{
    for (auto* pin : {&m_pin, &m_dragStart})
        if (*pin) {
            (*pin)->deleteLater();
            pin->clear();
        }
}

void pnlFTUE::lock(bool isLocked)
{
    if (setIfDifferent(m_isLocked, isLocked)) canvas.SetCanvasGroupsToInteractable(!isLocked);
}

// ---- The choice of a path

void pnlFTUE::ShowMainMenuButtons()
{
    if (m_isMenuShown) return;
    m_isMenuShown = true;
    m_menuShownSince.start();
    const auto describePath = [this](TutorialSections section, const std::string& name, const char* sprite,
                                     buildingTypes building, int level) {
        // The menu only appears while no path is running, so a path that was started has been completed.
        const bool isDone = client.user.tutorial.HasTutorialSectionBeenStarted(section);
        // Paths can't be locked at present, so the status is 0 (available) or 1 (completed).
        return QVariantMap{{"text", Text(name)},
                           {"sprite", sprite},
                           {"building", Text(ui::pictureOfBuilding(building, level))},
                           {"status", int(isDone)},
                           {"note", Text(isDone ? Loc::General::key_Completed() : Loc::General::key_Available())}};
    };
    root.set("paths", QVariantList{describePath(TutorialSections::Fight, Loc::General::key_Fight(), "IcnMilitary",
                                                buildingTypes::Barracks, /*level=*/1),
                                   describePath(TutorialSections::Build, Loc::General::key_Build(), "IcnBuild",
                                                buildingTypes::House, /*level=*/0)});
    root.set("choiceHeading", key_ChooseAPath());
    lock(true);
}

void pnlFTUE::hideMenu()
{
    if (!m_isMenuShown) return;
    m_isMenuShown = false;
    root.set("paths", QVariantList());
    lock(false);
}

void pnlFTUE::askToSkip()
{
    const AdvType teacher = m_advice->advisor == AdvType::none ? AdvType::bldr : m_advice->advisor;
    const Action skip = [this] {
        client.user.tutorial.quitTutorial();
        leave();
    };
    const TutorialStates state = client.user.tutorial.CurrentTutorialState;
    std::string message = key_SkipTutorialQuestion();
    if (m_lessons.areBarbariansAtForum()) message += " " + key_SkipTutorialBarbarians();
    const bool losesPrizes = countPrizesLeft(state, client.user.tutorial.tutorialSectionsActivated) > 0;
    if (losesPrizes) message += " " + key_SkipTutorialPrizes();
    auto& question = ui::CreateQuestionPanel(*this, {.heading = key_SkipTutorial(),
                                                     .message = message,
                                                     .answers = ui::yesOrNo(skip, losesPrizes),
                                                     .advisor = teacher});
    // All other controls may be disabled; the question must work nevertheless.
    question.fader().setProperty("ignoresParents", true);
}

void pnlFTUE::FinishTutorial()
{
    m_isFinishing = true;
    hideMenu();
    const auto onClosed = [&canvas = canvas, leave = lifetime.guard([this] { leave(); })] {
        canvas.to<ui::ways::Store>().TellAboutInviter();
        leave();
    };
    canvas.to<ui::ways::Store>().OpenRewardPanel({.advisor = AdvType::sntr,
                                                  .heading = key_TutorialComplete(),
                                                  .text = key_TutorialCompleteBody(),
                                                  .closing = key_TutorialCompleteTipBody(),
                                                  .onClosed = onClosed});
    if (!canvas.find("pnlReward")) leave();  // a client without that panel never calls `onClosed`
}

/// Closes the panel and moves the map to the player's forum.
void pnlFTUE::leave()
{
    hideMenu();
    const Shard* city = client.scenes.shownCity();
    if (const IPoint forum = city ? city->findForumXYForUserID(client.user.userID) : IPoint(); forum.isTile())
        canvas.to<ui::ways::City>().LookAt(forum);
    FadeAwayAndDestroyPanel();
}
