#include "screens/tutorial/pnlFTUE.h"

#include "client/Notices.h"
#include "client/battle/ClientBattles.h"
#include "loc/texts/FTUE.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "screens/tutorial/Moods.h"
#include "ui/Canvases.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourLoadingScreen.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/ways/Battle.h"
#include "ui/ways/City.h"
#include "ui/ways/Login.h"
#include "ui/ways/Store.h"

using namespace Loc::FTUE;

namespace {

/// How the maps and panels ask him.
class Leading : public Guide {
public:
    Leading(std::shared_ptr<const Advice> advice, std::function<void(GuideEvent, IPoint)> hear, ui::Action refuse,
            Lifetime::Watch watch)
        : m_advice(std::move(advice)),
          m_hear(std::move(hear)),
          m_refuse(std::move(refuse)),
          m_watch(watch)
    {
    }
    bool isPresent() const override { return !m_watch.isOver(); }
    bool isRunning() const override { return m_advice->holds(); }
    bool allowsTap(IPoint tile) const override
    {
        constexpr int kNearBy = 9;  // a tall picture is tapped far from where it stands
        if (!m_advice->holds()) return true;
        if (m_advice->drawnFrom) return isNear(tile, 0) || isNear(tile, *m_advice->drawnFrom, kNearBy);
        return m_advice->spot && isNear(tile, kNearBy);
    }
    std::optional<Mark> meantBy(IPoint tile) const override
    {
        constexpr int kReach = 4;
        const bool isMark = m_advice->spot && !m_advice->control && !m_advice->drawnFrom && !m_advice->place;
        return isMark && isNear(tile, kReach) ? std::optional(Mark{*m_advice->spot, m_advice->isOnGoods})
                                              : std::nullopt;
    }
    IPoint placeOfLegion(IPoint at) const override
    {
        constexpr int kRing = 2;  // whoever lets go inside it has done as he was told
        return m_advice->drawnFrom && isNear(at, kRing) ? *m_advice->spot : at;
    }
    bool allowsPlace(buildingTypes type, IPoint at) const override
    {
        return !m_advice->place || m_advice->place == std::pair(type, at);
    }
    IPoint placeOf(buildingTypes type, IPoint at) const override
    {
        constexpr int kRing = 2;
        const bool isMeant =
            m_advice->place && m_advice->place->first == type && isNear(at, m_advice->place->second, kRing);
        return isMeant ? m_advice->place->second : at;
    }
    std::optional<IPoint> placeInBattle(GuideEvent, IPoint at) const override
    {
        if (m_advice->spot && isNear(at, 1)) return m_advice->spot;
        return m_advice->holds() ? std::nullopt : std::optional(at);
    }
    void happened(GuideEvent event, IPoint at, int) override
    {
        if (!m_watch.isOver()) m_hear(event, at);
    }
    void refuse() override
    {
        if (!m_watch.isOver()) m_refuse();
    }

private:
    static bool isNear(IPoint tile, IPoint goal, int reach)
    {
        return std::abs(tile.x - goal.x) <= reach && std::abs(tile.y - goal.y) <= reach;
    }
    bool isNear(IPoint tile, int reach) const { return isNear(tile, *m_advice->spot, reach); }

    std::shared_ptr<const Advice> m_advice;
    std::function<void(GuideEvent, IPoint)> m_hear;
    ui::Action m_refuse;
    Lifetime::Watch m_watch;
};

}

void pnlFTUE::Init()
{
    client.setGuide(std::make_unique<Leading>(
        m_advice, [this](GuideEvent event, IPoint at) { m_lessons.happened(event, at); }, [this] { refuse(); },
        lifetime.watch()));
    m_skip.onClick([this] { askToSkip(); });
    const auto& settings = canvas.to<ui::ways::Login>().OpenSettingsPanel;
    m_settings.show(bool(settings));
    m_settings.setHint(Loc::Tooltips::key_MainUISettingsMenuButtonTitle());
    m_settings.onClick([&settings] { settings(); });
    m_advisor.ShouldShowAdvisor(false);
    root.set("heading", key_WelcomeToTheFrontier());
    if (const auto* canvases = qobject_cast<ui::Canvases*>(root.get()->parentItem()->parentItem()))
        connect(canvases, &ui::Canvases::refused, this, [this] { refuse(); });
    root.on("picked(int)", [this](int path) {
        const TutorialSections section = path == 0 ? TutorialSections::Fight : TutorialSections::Build;
        client.user.tutorial.startTutorial(section, lifetime, [] {});
        look();
    });
    onClose([this] {
        m_pointer.uncover();
        clearPins();
        lock(false);
        client.setGuide(nullptr);
        if (client.battles.currentBattleMode() != ClientBattleMode::BattleRunFromReport)
            client.battles.map.mayPause = false;  // it stood still while he spoke
    });
    every(.1, [this] { look(); });
    look();
}

void pnlFTUE::look()
{
    if (isPanelClosing() || isDestroyed()) return;
    const auto& tutorial = client.user.tutorial;
    const auto* cover = canvas.find<ui::BehaviourLoadingScreen>();
    m_skip.setText(key_SkipTutorial());  // the player may have changed the language
    root.set("inBattle", client.scenes.IsInBattleScene());
    root.set("onEmpireMap", client.scenes.IsInEmpireScene());
    root.set("covered", canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone() ||
                            canvas.find("PnlPlayerInfoAndRankUp") || m_lessons.control("PnlShardMap", "pnlInfo") ||
                            (client.scenes.IsInBattleScene() && client.battles.result()));
    if ((cover && cover->isShown()) || m_isFinishing) return show({});
    constexpr int kMostMinutes = 10;  // without a choice
    if (m_isMenuShown && m_menuShown.hasExpired(kMostMinutes * 60'000))
        return canvas.to<ui::ways::Login>().KickToLoginScene();
    if (!tutorial.isRunning() && client.scenes.IsInShardScene()) {
        root.set("asks", tutorial.isAsking());  // for the path that he has chosen
        if (!m_isMenuShown) show({});
        const bool isCovered = canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone();
        lock(m_isMenuShown && !isCovered);        // the settings take his taps
        if (isCovered && !m_isMenuShown) return;  // first he closes what is open
        return tutorial.IsTutorialFinished() ? FinishTutorial() : ShowMainMenuButtons();
    }
    hideMenu();
    show(m_lessons.next());
}

/// A tap that falls just as he goes on was meant for what he has shown before, and while troops march he shows nothing.
void pnlFTUE::refuse()
{
    constexpr int kAMoment = 1'000;
    if (m_sinceNews.elapsed() <= kAMoment || !m_advice->leads()) return;
    constexpr double kSeconds = 2.5;  // it lies over what he shall tap
    ui::ShowNote(canvas, key_FirstTheAdvisor(), false, kSeconds);
    m_hasRefused = true;
}

// ---- What he says

/// He never stands on what he points at, and on what he speaks of only where there is no other place.
Dircs pnlFTUE::clearCorner(const Advice& advice) const
{
    if (!advice.control) return advice.corner;
    constexpr double kSlabWidth = 840, kSlabHeight = 262, kArrow = 130;
    const QSizeF room(root.get()->width(), root.get()->height());
    const auto areaOf = [this](const ui::Item& item) {
        return item ? root.get()->mapRectFromItem(item.get(), item.get()->boundingRect()) : QRectF();
    };
    const auto roomFor = [&advice](Dircs pointsTo) { return advice.arrow == pointsTo ? kArrow : 24; };
    const QRectF target = areaOf(advice.control)
                              .adjusted(-roomFor(Dircs::East), -roomFor(Dircs::South), roomFor(Dircs::West),
                                        roomFor(Dircs::North)),
                 figures = areaOf(advice.figures);
    const auto isClear = [&](Dircs corner, bool ofAll) {
        const bool isTop = corner == Dircs::NE || corner == Dircs::NW,
                   isRight = corner == Dircs::NE || corner == Dircs::SE;
        const double x = corner == Dircs::South ? (room.width() - kSlabWidth) / 2
                         : isRight              ? room.width() - kSlabWidth - 24
                                                : 24;
        const QRectF slab(x, isTop ? 125 : room.height() - kSlabHeight - 32, kSlabWidth, kSlabHeight);
        return !slab.intersects(target) && !(ofAll && slab.intersects(figures));
    };
    const Dircs corners[] = {advice.corner, Dircs::South, Dircs::NE, Dircs::NW, Dircs::SW, Dircs::SE};
    for (const bool ofAll : {true, false})
        for (const Dircs corner : corners)
            if (isClear(corner, ofAll)) return corner;
    return advice.corner;
}

/// Nobody is held up by what can't be tapped, nor for ever by what he doesn't find or doesn't want.
bool pnlFTUE::holdsTooLong(bool isNews)
{
    const ui::Item control = m_advice->control;
    const bool isDead = control && !(control.isShown() && control.get()->isEnabled());
    if (!isDead) m_deadSince.invalidate();
    else if (!m_deadSince.isValid()) m_deadSince.start();
    if (isNews || !m_sinceNews.isValid()) m_sinceNews.start();
    constexpr int kPatienceWithButton = 2'000, kPatience = 20'000;
    return (isDead && m_deadSince.elapsed() > kPatienceWithButton) || m_sinceNews.elapsed() > kPatience;
}

/// He may have moved the map away from what he shall tap.
void pnlFTUE::keepInSight()
{
    const QQuickItem* panel = root.get();
    if (!m_pin || panel->boundingRect().contains(panel->mapFromItem(m_pin, QPointF())))
        return m_outOfSight.invalidate();
    constexpr int kALook = 3'000;
    if (!m_outOfSight.isValid()) m_outOfSight.start();
    else if (m_outOfSight.elapsed() > kALook) {
        m_outOfSight.invalidate();
        lookAt(*m_advice->spot);
    }
}

void pnlFTUE::lookAt(IPoint spot)
{
    if (client.scenes.IsInBattleScene()) canvas.to<ui::ways::Battle>().LookAt(spot.x, spot.y);
    else canvas.to<ui::ways::City>().LookAt(spot.x, spot.y);
}

void pnlFTUE::show(Advice next)
{
    // He stays where he is unless what he points at slides beneath him, as in a panel that still opens.
    const Dircs wished = next.corner;
    if (next.control.get() == m_advice->control.get() && wished == m_wishedCorner) next.corner = m_advice->corner;
    m_wishedCorner = wished;
    next.corner = clearCorner(next);
    const Advice before = std::exchange(*m_advice, std::move(next));
    const Advice& now = *m_advice;
    const bool saysSame = now.words == before.words && now.button == before.button && now.corner == before.corner;
    const bool pointsSame =
        now.control.get() == before.control.get() && now.spot == before.spot && now.drawnFrom == before.drawnFrom;
    if (now.sight && now.sight != before.sight) canvas.to<ui::ways::City>().LookAt(now.sight->x, now.sight->y);
    const bool isNews = !saysSame || !pointsSame;
    if (isNews) clearView();
    if (!saysSame) speak();
    if (!pointsSame) pointAtIt();

    keepInSight();
    m_advice->isFree |= holdsTooLong(isNews);
    lock(now.holds());
}

/// The player may have opened the build menu while he was free, and what comes next can lie under it.
void pnlFTUE::clearView()
{
    ui::BehaviourPanel* menu = canvas.findOpen("PnlBuild");
    const bool isOfTheCity = (m_advice->deed || m_advice->spot) && !m_advice->place;
    if (menu && isOfTheCity) menu->OnCustomClose();
    if (auto* refusal = canvas.findOpen("BehaviourTooltipFloat"); refusal && std::exchange(m_hasRefused, false))
        refusal->FadeAwayAndDestroyPanel();  // it was about what he had said before
}

void pnlFTUE::speak()
{
    const Advice& now = *m_advice;
    if (now.words.empty()) return m_advisor.ShouldShowAdvisor(false);
    m_pointer.set("pointing", now.isOneOfMany);
    ui::FTUEAdvisor::Message message{.advisor = now.advisor, .corner = now.corner, .words = now.words};
    message.mood = moodOf(now.words);
    message.buttonText = now.button;
    if (now.deed)
        message.button = [this] {
            if (const auto deed = m_advice->deed) deed();
            look();
        };
    message.afterText = [this] { m_pointer.set("pointing", true); };
    message.shouldAnimateText = !now.isOneOfMany;
    m_advisor.UpdateAndShowAdvisor(message);
}

/// The thing itself can be tapped at once, the arrow comes when the words are said.
void pnlFTUE::pointAtIt()
{
    const Advice& now = *m_advice;
    m_pointer.uncover();
    m_hand.stop();
    clearPins();
    root.set("marksMap", now.spot && !now.control);
    if (now.control) return m_pointer.cover(now.control, now.arrow, true);
    if (!now.spot) return;
    const bool isBattle = client.scenes.IsInBattleScene();
    const double middle = now.isFlat ? 0 : .5;  // of a cell: troops stand there, but a power falls on its corner
    const auto pin = [&](IPoint at) {
        return isBattle        ? canvas.to<ui::ways::Battle>().PinOn(at.x + middle, at.y + middle)
               : now.isOnGoods ? canvas.to<ui::ways::City>().PinOnGoods(at.x, at.y)
                               : canvas.to<ui::ways::City>().PinOn(at.x - .5, at.y - .5);
    };
    const Item goal = pin(*now.spot);
    m_pin = goal.get();
    lookAt(*now.spot);
    const bool isFlat = now.isFlat || now.place;
    if (isBattle || now.drawnFrom || isFlat) canvas.make("GroundMark", m_pin);
    if (!now.drawnFrom) return m_pointer.cover(goal, isFlat ? QSizeF(75, 10) : QSizeF(75, 75), Dircs::South, {});
    const Item start = pin(*now.drawnFrom);
    m_start = start.get();
    m_hand.AnimateHand(start, goal);
}

void pnlFTUE::clearPins()
{
    for (auto* pin : {&m_pin, &m_start})
        if (*pin) {
            (*pin)->deleteLater();
            pin->clear();
        }
}

void pnlFTUE::lock(bool isLocked)
{
    if (std::exchange(m_isLocked, isLocked) != isLocked) canvas.SetCanvasGroupsToInteractable(!isLocked);
}

// ---- The paths

void pnlFTUE::ShowMainMenuButtons()
{
    if (std::exchange(m_isMenuShown, true)) return;
    m_menuShown.start();
    const auto path = [this](TutorialSections section, const std::string& name, const char* sprite,
                             const char* building) {
        const bool isDone = client.user.tutorial.HasTutorialSectionBeenStarted(section);
        return QVariantMap{{"text", Text(name)},
                           {"sprite", sprite},
                           {"building", building},
                           {"status", int(isDone)},
                           {"note", Text(isDone ? Loc::General::key_Completed() : Loc::General::key_Available())}};
    };
    root.set("paths",
             QVariantList{path(TutorialSections::Fight, Loc::General::key_Fight(), "IcnMilitary", "building/207/1"),
                          path(TutorialSections::Build, Loc::General::key_Build(), "IcnBuild", "building/1/0")});
    root.set("choice", key_ChooseAPath());
    lock(true);
}

void pnlFTUE::hideMenu()
{
    if (!std::exchange(m_isMenuShown, false)) return;
    root.set("paths", QVariantList());
    lock(false);
}

void pnlFTUE::askToSkip()
{
    const AdvType teacher = m_advice->advisor == AdvType::none ? AdvType::bldr : m_advice->advisor;
    const ui::Action skip = [this] {
        client.user.tutorial.quitTutorial();
        leave();
    };
    const TutorialStates stage = client.user.tutorial.CurrentTutorialState;
    const bool areBarbariansHere = stage >= TutorialStates::Fight_Battle && stage <= TutorialStates::Fight_Battle_Hut;
    auto& question = ui::CreateQuestionPanel(
        *this, {.heading = key_SkipTutorial(),
                .message = key_SkipTutorialQuestion() + (areBarbariansHere ? " " + key_SkipTutorialBarbarians() : ""),
                .answers = {{Loc::General::key_Yes(), skip}, {Loc::General::key_No()}},
                .advisor = teacher});
    // While he is held to a single button, this question would be as dead as all the others.
    question.fader().setProperty("ignoresParents", true);
}

void pnlFTUE::FinishTutorial()
{
    m_isFinishing = true;
    hideMenu();
    ui::Reward farewell;
    farewell.advisor = AdvType::sntr;
    farewell.heading = key_TutorialComplete();
    farewell.text = key_TutorialCompleteBody();
    farewell.closing = key_TutorialCompleteTipBody();
    farewell.then = [this, &canvas = canvas, watch = lifetime.watch()] {
        canvas.to<ui::ways::Store>().TellAboutInviter();
        if (!watch.isOver()) leave();
    };
    canvas.to<ui::ways::Store>().OpenRewardPanel(farewell);
    if (!canvas.find("pnlReward")) leave();
}

/// Where he has led, his pupil may be far from home.
void pnlFTUE::leave()
{
    hideMenu();
    const Shard* city = client.scenes.IsInShardScene() ? client.shards.playingShard() : nullptr;
    if (const IPoint forum = city ? city->findForumXYForUserID(client.user.userID) : IPoint(); forum.x > 0)
        canvas.to<ui::ways::City>().LookAt(forum.x, forum.y);
    FadeAwayAndDestroyPanel();
}
