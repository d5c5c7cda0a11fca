/*
 * Keeps a battle and the controls around it in step. Init() creates the view first, because the
 * controls' callbacks reach into it, and then runs the first frame by hand. From then on onFrame()
 * advances the battle and calls updateControls(), which compares the battle with what was last
 * shown and writes the differences. A change of the map's state is noticed there, too, and handed
 * to onStateChanged(). The player's orders go to m_battles, and their effects return through these
 * same updates. Cards and powers exclude each other, so both report to onSelectionChanged().
 */
#include "screens/battle/PnlBattleMap.h"

#include "base/SetIfDifferent.h"
#include "base/Settings.h"
#include "base/Share.h"
#include "base/Texts.h"
#include "client/Client.h"
#include "client/Guide.h"
#include "client/Things.h"
#include "client/battle/CityAttackChoice.h"
#include "client/battle/ClientBattles.h"
#include "client/city/ShardHandling.h"
#include "client/empire/PlacesInDanger.h"
#include "client/hud/BattleTimer.h"
#include "client/player/ClientUserData.h"
#include "client/player/TutorialProgress.h"
#include "client/world/GameTick.h"
#include "client/world/ServerClock.h"
#include "engine/AudioManager.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/Times.h"
#include "loc/texts/Battles.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/Legions.h"
#include "model/rules/TacticalPowers.h"
#include "model/rules/TutorialStages.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"
#include "ui/SharedSettings.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Army.h"
#include "ui/ways/Battle.h"

#include <algorithm>

using enum BattleMapState;

namespace {

int countTroops(const std::vector<BattleTroop>& side) { return int(std::ranges::count_if(side, isStanding)); }

}

PnlBattleMap::PnlBattleMap(const Opening& opening)
    : Panel(opening),
      m_battles(client.battles),
      m_troops(Item(m_main, "AvailableTroopsPanel"), m_battles),
      m_powers(m_powersPanel, m_battles)
{
}

PnlBattleMap::~PnlBattleMap()
{
    // The view is deleted from the event loop, so a signal of the view that is still being handled
    // can finish first. The QPointer is null if the view is gone already.
    if (m_view) m_view->deleteLater();
}

void PnlBattleMap::setUpField()
{
    m_view = new BattleMapView(m_battles.map, m_battles.currentArmy(),
                               vectorOf(m_battles.currentSetupLegion().formations), canvas.mapArea());
    // The view reports a point of the field. It's turned into pixels of the map here, and the
    // animation maps those on to the scene.
    m_view->formationFell = [this](QPointF point) { AnimateGainingTacticalPoint(m_view->camera().toScreen(point)); };
    m_view->selectionCancelled = [this] { m_powers.DeselectTacticalPowers(); };
    connect(m_view, &BattleMapView::frame, this, &PnlBattleMap::onFrame);
    connect(m_view, &BattleMapView::tapped, this, &PnlBattleMap::tap);
    connect(m_view, &BattleMapView::hovered, this, [this](QPointF pixel) { m_pointer = pixel; });
    // The view lives until the destructor runs, so it has to be hidden when the panel closes.
    onClose([this] {
        if (m_view) m_view->setVisible(false);
    });
    auto& ways = canvas.to<ui::ways::Battle>();
    // These functions are kept by the canvas and can outlast the panel. They therefore hold their
    // own QPointer instead of this: once the view is deleted, PinOn returns an empty item and
    // LookAt does nothing.
    ways.PinOn = [map = m_view](double x, double y) { return map ? Item(map->pin({x, y})) : Item(); };
    ways.LookAt = [map = m_view](double x, double y) {
        if (!map) return;
        // Only the target is replaced; the rest of the pose stays as the camera wants it, even in
        // the middle of a glide.
        engine::Pose pose = map->camera().wanted();
        pose.target = {x, y};
        map->moveCamera().glideTo(pose);
    };
}

void PnlBattleMap::setUpControls()
{
    using namespace Loc::Tooltips;
    const Button left(m_cameraButtons, "btnRotateCameraLeft");
    const Button right(m_cameraButtons, "btnRotateCameraRight");
    left.setHint(key_BattleUITurnTitle());
    right.setHint(key_BattleUITurnTitle());
    left.onClick([this] { m_view->RotateCamera(-1); });
    right.onClick([this] { m_view->RotateCamera(1); });

    // Updating right after the order shows it as sent at once instead of on the next frame.
    m_attack.onClick([this] {
        m_battles.DoBattle();
        updateAttackButtons();
    });
    m_retreat.onClick([this] { PressRetreat(); });
    m_resolve.setText(Loc::Battles::key_AutoResolve());
    m_resolve.setHint(key_BattleUIAutoResolveTitle(), key_BattleUIAutoResolveBody());
    m_resolve.onClick([this] { PressAutoResolve(); });
    setUpLegionButton();
    setUpPlayback();
    m_points.set("hint", ui::hint(key_BattleUITacticalPointsTitle(), key_BattleUITacticalPointsBody()));
    m_cost.set("caption", key_BattleUIBattleCostTitle());
    m_cost.set("hint", ui::hint(key_BattleUIBattleCostTitle(), key_BattleUIBattleCostBody()));

    // With a card selected, onSelectionChanged() is reached indirectly: deselecting the powers
    // calls m_powers.onSelect, which finds no power, leaves the card alone and reports the change.
    // Calling it here as well would run it twice.
    m_troops.onSelect = [this] {
        if (m_troops.TroopCardSelected()) m_powers.DeselectTacticalPowers();
        else onSelectionChanged();
    };
    m_powers.onSelect = [this] {
        if (m_powers.tacPowerSelected() != eTacticalPowers::none) m_troops.select({});
        onSelectionChanged();
    };
}

// The order matters: setUpField() creates m_view, which applySettings() and the first frame use
// without a test.
void PnlBattleMap::Init()
{
    setUpField();
    setUpControls();
    m_troops.AddCohortCards();
    m_powers.AddPowerButtons();
    const auto applySettings = [this] { m_view->SetShadow(ui::hasBattleShadows(canvas.settings)); };
    onChange({Topic::Settings}, applySettings);
    onChange({Topic::Tutorial}, [this] { showControls(); });
    onChange({Topic::Balances}, [this] { updateAttackButtons(); });
    applySettings();
    client.guide().happened(GuideEvent::BattleOpened);
    // Started only now, so that the time spent on building the panel doesn't count as battle time.
    // The elapsed time of a timer that was never started is undefined.
    m_clock.start();
    onFrame();
    every(0.5s, [this] { updateControls(); });  // also while no frames are drawn
}

void PnlBattleMap::onFrame()
{
    // One step is at most a second: after five seconds without frames, the battle is given one.
    // Nanoseconds keep the fractions that whole milliseconds would lose; at 144 frames per second,
    // 6.9 ms would become 6.
    const double seconds = std::min(1.0, double(m_clock.nsecsElapsed()) / 1e9);
    // Restarted before the return below, so that time without a battle doesn't pile up for the
    // next step.
    m_clock.restart();
    const battle::SBattles* battle = m_battles.currentBattle();
    if (!battle || isPanelClosing()) return;
    // The battle slows down while the player chooses where troops go.
    m_battles.map.SlowMode = m_battles.map.mapState == ViewingBattle && isDeployPower(m_powers.tacPowerSelected());
    // Comes after SlowMode is set and before the controls are updated, so the step already has the
    // right speed and the controls show its outcome.
    m_battles.update(seconds);
    if (!m_isResultShown) m_view->moveByKeys(seconds);
    updateControls();
    // This has to follow updateControls(), which can show the result or drop the selected card in
    // this very frame.
    m_view->showsDeploymentArea = !m_isResultShown && (m_battles.map.mapState == Setup || m_troops.TroopCardSelected());
    updatePreview();
    // The defenders may arrive later than the panel opens, so each frame looks for them until the
    // camera has turned to them once. After that the camera is left to the player.
    const bool hasUnseenEnemy = !m_hasSeenEnemy && !m_battles.map.defenders.empty();
    if (hasUnseenEnemy && (isReplay() || m_battles.map.mapState == PreSetupScout)) {
        m_hasSeenEnemy = true;
        if (isReplay()) m_view->lookAtBothSides();
        else m_view->lookAtEnemy();
    }
    m_view->drawFrame(seconds, battle->gameTick(), battle->firstTroopPlaced());
}

/// Updates everything around the field. The battle goes on while another panel stops the frames, so a timer calls this,
/// too.
void PnlBattleMap::updateControls()
{
    const battle::SBattles* battle = m_battles.currentBattle();
    if (!battle || isPanelClosing()) return;
    // m_state is empty at first and so differs from any state. The first call therefore sets up
    // the controls even if the battle opens in the middle of a fight.
    if (m_state != m_battles.map.mapState) onStateChanged(m_battles.map.mapState);
    if (m_isResultShown) return;
    const bool hasBegun = battle->firstTroopPlaced();
    // The button that resolves the battle depends on the first troop, so the controls are checked
    // again when one is placed.
    if (setIfDifferent(m_hasBegun, hasBegun)) showControls();
    m_waiting.show(m_battles.isWaitingForResult() && m_state == BattleEnded);
    // The result of a replay is known from the start, but shown at the end.
    if (m_battles.result() && (!isReplay() || m_state == BattleEnded)) {
        // Set before the result is shown: later calls return above, and the result is built only
        // once.
        m_isResultShown = true;
        client.guide().happened(GuideEvent::BattleEnded);
        return ShowBattleResult();
    }
    // Both values are compared with those that the attack button last showed. A price that changes
    // while the server is being asked is taken over after its answer.
    const bool isOutdated =
        m_wasAskingForLock != m_battles.isAskingForLock() || m_offeredPrice != m_battles.price().max;
    if (m_state == PreSetupScout && isOutdated) updateAttackButtons();
    m_troops.update();
    // The buttons measure the pointer's distance from their menu in the panel's own coordinates,
    // so the scene's position is converted first.
    const QQuickItem* powers = m_powersPanel.get();
    m_powers.update(powers ? powers->mapFromScene(canvas.pointer()) : QPointF());
    UpdateTimer();
    updateNote();
    UpdateTacticalPointsText();
    SetCurrentBattleCostText();
    UpdateRetreatButton();
    updateStrengths();
}

/// While scouting, the player can still change the legion's cohorts.
void PnlBattleMap::setUpLegionButton()
{
    using namespace Loc::Tooltips;
    m_legionSetup.setText(key_BattleUICohortSelectionTitle());
    m_legionSetup.onClick(
        [this] { canvas.to<ui::ways::Army>().OpenBarracks(m_battles.currentSetupLegion().legionID); });
    // A legion with two empty places gets a bubble for 2 and a hint that names them; a full one
    // gets the general hint.
    const auto showEmptyPlaces = [this] {
        const int places = countEmptyPlaces(m_battles.currentSetupLegion());
        const std::string note = fill(Loc::Battles::key_EmptyPlacesForCohorts(), {std::to_string(places)});
        m_legionSetup.setBubble(ui::bubbleText(places));
        m_legionSetup.setHint(key_BattleUICohortSelectionTitle(), places ? note : key_BattleUICohortSelectionBody());
    };
    showEmptyPlaces();
    onChange({Topic::Legions}, [this, showEmptyPlaces] {
        // Legions change for other reasons, too. Unless the setup legion was updated, nothing is
        // rebuilt, and the player keeps the selection.
        if (!m_battles.updateSetupLegion()) return;
        showEmptyPlaces();
        m_view->changeAttackers(*m_battles.currentSetupLegion().formations);
        m_troops.AddCohortCards();
        // The deploy powers follow from the cohorts' troop types: the first cavalry cohort, for
        // example, adds a button for cavalry.
        m_powers.AddPowerButtons();
        UpdateBattleCostButtonText();
    });
}

void PnlBattleMap::setUpPlayback()
{
    using namespace Loc::Tooltips;
    m_fastForward.setText(key_ReportPlaybackFastForwardTitle());
    m_fastForward.setHint(key_ReportPlaybackFastForwardTitle(), key_ReportPlaybackFastForwardBody());
    m_fastForward.onToggle([this](bool isOn) { m_battles.map.reportFastForward = isOn; });
    m_pause.onClick([this] { pausePlayback(!m_battles.map.shouldBePaused); });
    // The flag belongs to the map and not to this panel, so it's reset here. This also gives the
    // button its first text.
    pausePlayback(false);
}

// The button names what a press will do and not the present state: it offers to play while the
// replay is paused.
void PnlBattleMap::pausePlayback(bool isPaused)
{
    using namespace Loc::Tooltips;
    m_battles.map.shouldBePaused = isPaused;
    m_pause.setText(isPaused ? key_ReportPlaybackPlayTitle() : key_ReportPlaybackPauseTitle());
    m_pause.setHint(isPaused ? key_ReportPlaybackPlayBody() : key_ReportPlaybackPauseBody());
}

/// Adapts the buttons to a new state of the battle.
void PnlBattleMap::onStateChanged(BattleMapState state)
{
    // Read before m_state is overwritten. An empty state counts as scouting, so a battle that
    // opens during the countdown also gets its cards and its view of both sides.
    const bool wasScouting = m_state.value_or(PreSetupScout) == PreSetupScout;
    m_state = state;
    m_playback.show(isReplay() && state != BattleEnded);
    m_powersPanel.show(!isReplay());
    m_strengths.show(state == ViewingBattle);
    m_retreat.setText(isFighting() ? Loc::Battles::key_Retreat() : Loc::Battles::key_Return());
    // No real percentage is -1, so the next UpdateRetreatButton() in a fight writes the wait and
    // the hint again, even if the percentage is the same as before.
    m_retreatWait = -1;
    if (!isFighting()) {
        // Enabled before updateAttackButtons(), which may disable it again while the server is
        // being asked.
        m_retreat.enable();
        m_retreat.set("remainingWait", 0);
    }
    updateAttackButtons();
    showControls();
    if (wasScouting && state == Setup) {  // the server has locked the enemy, and the countdown begins
        m_troops.AddCohortCards();
        m_troops.select(battle::kCaptain);
        // If the captain's card couldn't be selected, the next cohort that can be placed takes its
        // turn, so the player can start with a tap on the field.
        if (!m_troops.TroopCardSelected()) m_troops.SelectNextAvailableTroopCard();
        m_view->lookAtBothSides();
        onSelectionChanged();
    }
    if (state != BattleEnded) return;
    m_troops.select({});
    m_powers.DeselectTacticalPowers();
}

/// While scouting, the player can attack, change the legion or leave. After the order to attack, the button shows that
/// the server hasn't answered yet.
void PnlBattleMap::updateAttackButtons()
{
    m_wasAskingForLock = m_battles.isAskingForLock();
    const bool canAttack = m_state == PreSetupScout && !m_wasAskingForLock;
    m_attack.show(m_state == PreSetupScout);
    m_attack.setSent(m_wasAskingForLock);
    if (canAttack) UpdateBattleCostButtonText();  // disables the button if the player lacks coins
    // The button also needs somebody to have registered OpenBarracks; an empty function would
    // throw when called.
    m_legionSetup.show(canAttack && canvas.to<ui::ways::Army>().OpenBarracks && !m_battles.cityWatchBattle() &&
                       m_battles.currentSetupLegion().legionID > 0);
    // The player can't leave between the order to attack and the answer. In a fight,
    // UpdateRetreatButton() decides instead, so other states are left alone.
    if (m_state == PreSetupScout) m_retreat.enable(!m_wasAskingForLock);
}

/// Returns whether the battle of a report is shown.
bool PnlBattleMap::isReplay() const { return m_battles.isReplay(); }

/// Returns whether the player can place troops and use powers.
bool PnlBattleMap::isFighting() const { return !isReplay() && m_state && isBattleOn(*m_state); }

bool PnlBattleMap::isTutorialBattle() const
{
    // When the player leaves the guide during the battle, it gets its clock and buttons.
    return !isReplay() && m_battles.isLesson() &&
           getCurrentSection(client.user.tutorial.CurrentTutorialState) == TutorialSections::Fight;
}

/// The guide's first battles can't be left, have no clock, and their camera can't be turned. A battle against another
/// player can't be resolved automatically.
void PnlBattleMap::showControls()
{
    m_retreat.show(!isTutorialBattle());
    m_cameraButtons.show(!isTutorialBattle());
    m_timer.show(!isTutorialBattle() && m_state && isBattleOn(*m_state));
    const battle::SBattles* battle = m_battles.currentBattle();
    // The battle is dereferenced only if isBeingFought() holds, so that test has to stay in front.
    const bool mayResolve =
        m_battles.isBeingFought() && battle->firstTroopPlaced() && !m_battles.isAgainstPlayer() && !isTutorialBattle();
    // Without this return, the button would bounce at each call instead of only when it appears.
    if (m_resolve.isShown() == mayResolve) return;
    m_resolve.show(mayResolve);
    if (mayResolve) m_resolve.punch(0.15, 0.5s);
}

void PnlBattleMap::UpdateBattleCostButtonText()
{
    using namespace Loc::Battles;
    const BattlePrice price = m_battles.price();  // from the legate alone to the whole legion
    m_offeredPrice = price.max;
    const int imperialPoints = m_battles.attackIPCost();
    // A negative price means that there is no battle to pay for; the button then shows no price
    // and stays disabled.
    const bool hasBattle = price.max >= 0;
    // The purse has to cover the highest price, not only the legate's. With prices from 20 to 50
    // and 30 coins, the attack is refused, and the hint explains that the whole legion counts.
    // With 20 for both, the same purse is enough. Lessons ignore the purse.
    m_hasCoins = client.user.coinBase >= price.max || m_battles.isLesson();
    const bool hasPoints = client.user.ImperialPoints() >= imperialPoints;
    // If both coins and points are lacking, the title names the coins.
    if (!m_hasCoins) m_attack.set("title", Loc::General::key_NotEnoughCoin());
    else if (!hasPoints) m_attack.set("title", key_NotEnoughImperialPoints());
    else m_attack.set("title", key_Attack());
    const bool areCohortsFree = price.max == price.min;
    m_attack.setHint(Loc::Tooltips::key_BattleUIAttackButtonTitle(),
                     !m_hasCoins && !areCohortsFree ? key_PurseForTheWholeLegion()
                                                    : Loc::Tooltips::key_BattleUIAttackButtonBody());
    m_attack.enable(hasBattle && m_hasCoins && hasPoints);
    m_attack.set("isAffordable", m_hasCoins && hasPoints);
    const std::string coins = ui::exactAmountWithIcon(Commodities::fakeCoin, price.max);
    if (!hasBattle) m_attack.set("price", "");
    else if (price.max == 0) m_attack.set("price", Loc::General::key_Free());
    else if (areCohortsFree) m_attack.set("price", coins);
    else m_attack.set("price", fill(Loc::General::key_MaximumMax(), {coins}));
    if (imperialPoints > 0)
        m_attack.set("imperialPoints", ui::amountWithIcon(Commodities::fakeImperialPoints, imperialPoints));
}

void PnlBattleMap::SetCurrentBattleCostText()
{
    // Outside a running battle the cost counts as 0, which hides the label.
    const int cost = m_battles.currentBattleMode() == ClientBattleMode::BattleRun ? m_battles.getCurrentCost() : 0;
    if (!setIfDifferent(m_shownCost, cost)) return;
    m_cost.show(cost > 0);
    m_cost.setText(ui::amountWithIcon(Commodities::fakeCoin, cost));
}

void PnlBattleMap::UpdateTimer()
{
    // Needs a current battle; updateControls() has tested for one before it calls this.
    const battle::SBattles& battle = *m_battles.currentBattle();
    const bool isCountdown = m_state == Setup;
    // In slow motion some frames pass without a tick. They use up the battle's time, too.
    const int duration = battle.fullBattleDuration() - battle.slowmodeCount();
    // With a full duration of 1800 ticks, 60 slow ones and 600 game ticks, 1140 are left. The
    // division below drops the begun second, and a negative rest shows as zero.
    const int ticks = isCountdown ? battle.preGameTick() : duration - battle.gameTick();
    const int seconds = std::max(0, ticks / battle::kTicksPerSecond);
    // The formatted text is compared, so the frames within one second write nothing.
    if (!setIfDifferent(m_time, timeOrZero(seconds, kInSentence))) return;
    if (isCountdown && isReplay()) m_timer.set("caption", Loc::Battles::desc_ReplayStartsIn());
    else if (isCountdown) m_timer.set("caption", Loc::Battles::desc_BattleStartsIn());
    else if (isReplay()) m_timer.set("caption", Loc::Battles::desc_ReplayEndsIn());
    else m_timer.set("caption", Loc::Battles::desc_BattleEndsIn());
    m_timer.set("time", m_time);
}

/// Returns what the player needs to know before the battle, or has to do in it.
std::string PnlBattleMap::advice() const
{
    using namespace Loc::Battles;
    // The first case that applies wins, so the order ranks the advice: a missing price comes
    // before the loot, and a power that would hit nothing before the placing of troops.
    if (m_state == PreSetupScout && m_battles.cityWatchBattle())
        return fill(key_CityWatchFights(), {std::to_string(getTroopTotal(m_battles.currentSetupLegion())),
                                            std::to_string(countTroops(m_battles.map.defenders))});
    if (m_state == PreSetupScout && !m_hasCoins) return adviceOnPrice();
    if (m_state == PreSetupScout && m_battles.prebattleEnemyType() == BattleCostTypes::EmpireArmy)
        // Barbarians may have struck since the legion was sent; a victory then brings less.
        return describeLoot(client.things.places, m_battles.currentSetupLegion().destShard,
                            client.serverClock.getCurrentSystemTime());

    if (!isFighting() || isTutorialBattle() || m_battles.cityWatchBattle()) return {};
    if (hitsNothing(m_powers.tacPowerSelected(), m_view->powerPreview.position()))
        return Loc::Tooltips::key_BattleUIOnagerVolleyBody();
    if (!m_battles.currentBattle()->firstTroopPlaced())
        return key_PlaceYourLegateWithinTheSpecifiedArea() + "\n" + key_OnceTheirLeaderFalls() + explainWait();
    const auto& cohorts = m_battles.cohortPlacementGroups();
    // Counts placed groups, whichever they are. With four groups and one placed, the advice
    // appears; the second ends it. A legion of a single group never gets it.
    const bool isLegateAlone = cohorts.size() > 1 && std::ranges::count_if(cohorts, &CohortPlacementGroup::placed) < 2;
    // The button that resolves the battle is there already, but the legate alone would lose.
    return isLegateAlone ? key_PlaceYourCohorts() : "";
}

/// Tells how long the battle waits for troops, until updateNote() counts the last seconds.
std::string PnlBattleMap::explainWait() const
{
    if (m_battles.currentBattle()->getInactiveTimerInSeconds() > 0) return {};
    const int seconds = client.user.settings().BattleInactivityDurationInSeconds;
    return "\n" + fill(Loc::Battles::key_LegionWaitsFor(), {FormatTimeFromSeconds(seconds, kInSentence)});
}

/// Tells a player who lacks coins for the battle how to get them, and whether defeats have raised the price.
std::string PnlBattleMap::adviceOnPrice() const
{
    using namespace Loc::Battles;
    const std::string adviceOnLimit =
        adviseToRaiseLimit(ErrorCodes::ERROR_CODE_LOCK_BATTLE__NOT_ENOUGH_COIN, client.user, m_battles.price().max);
    return (m_battles.defeatCount() > 0 ? key_DefeatsMakeItDear() + "\n" : "") +
           (adviceOnLimit.empty() ? key_WhereDenariiComeFrom() : adviceOnLimit);
}

/// Describes how long the player can still attack the resident whose defences are scouted. Empty in other battles.
std::string PnlBattleMap::timeToAttack() const
{
    const Shard* city = client.shards.playingShard();
    // The test for a city comes first: without one, isInCity is false, and the function returns
    // before the city is dereferenced below.
    const bool isInCity = city && m_battles.currentSetupLegion().currentShard == city->ShardID;
    if (m_state != PreSetupScout || !isInCity || !m_battles.isAgainstPlayer()) return {};
    std::string time =
        describeTimeToAttack(m_battles.currentSetupLegion(), *city, client.gameTick.getCurrentGameTick());
    if (wouldLeavingEndAttack(client)) addPart(time, "\n", Loc::Battles::key_OneDefeatEndsAttack());
    return time;
}

void PnlBattleMap::updateNote()
{
    // The battle waits for the player's troops, but only for a limited time.
    const int secondsUntilDeparture =
        m_state == ViewingBattle && !isReplay() ? m_battles.currentBattle()->getInactiveTimerInSeconds() : -1;
    std::string note = timeToAttack();
    addPart(note, "\n", advice());
    if (secondsUntilDeparture > 0)
        addPart(
            note, "\n",
            fill(Loc::Battles::key_YourLegionWillDepartIn(),
                 {FormatTimeFromSeconds(secondsUntilDeparture, {.humanReadable = true, .spaceAroundColons = true})}));
    // Urgency needs no comparison of its own: the departure line is part of the note, so the text
    // changes whenever the urgency does.
    if (!setIfDifferent(m_note, std::move(note))) return;
    m_noteBox.show(!m_note.empty());
    m_noteBox.set("isUrgent", secondsUntilDeparture > 0);
    m_noteBox.setText(m_note);
}

void PnlBattleMap::UpdateRetreatButton()
{
    if (!isFighting()) return;
    // The wait only begins when the countdown is over.
    const float remainingPart = m_state == Setup ? 1 : m_battles.currentBattle()->retreatButtonFill();
    // Rounded up, so that 0 is reached only when the wait is really over: a remaining part of
    // 0.004 gives 1 percent, while rounding to the nearest would free the button early.
    const int remainingPercent = int(std::ceil(100 * remainingPart));
    if (!setIfDifferent(m_retreatWait, remainingPercent)) return;
    using namespace Loc::Tooltips;
    m_retreat.set("remainingWait", remainingPercent / 100.0);
    const bool canRetreat = remainingPercent == 0;
    m_retreat.setHint(key_BattleUIReturnButtonTitle(), canRetreat
                                                           ? warnOfAttacksEnd(client, key_BattleUIRetreatActiveBody())
                                                           : key_BattleUIRetreatInactiveBody());
    // The wait and the hint change with the percentage, but the button is enabled and bounces only
    // when the wait ends.
    if (m_retreat.get() && m_retreat.get()->isEnabled() == canRetreat) return;
    m_retreat.enable(canRetreat);
    if (canRetreat) m_retreat.punch(0.15, 0.3s);
}

void PnlBattleMap::PressRetreat()
{
    if (!isFighting()) return m_battles.leave();
    // The question is asked only if leaving would cost the player the whole attack; otherwise a
    // press retreats at once.
    if (!wouldLeavingEndAttack(client)) return retreat();
    ui::CreateQuestionPanel(*this, {.heading = Loc::Tooltips::key_BattleUIReturnButtonTitle(),
                                    .message = warnOfAttacksEnd(client, Loc::Tooltips::key_BattleUIRetreatActiveBody()),
                                    .answers = {{.text = Loc::Tooltips::key_BattleUIReturnButtonTitle(),
                                                 .action = [this] { retreat(); },
                                                 .isDangerous = true},
                                                {Loc::Battles::key_FightOn()}}});
}

void PnlBattleMap::retreat()
{
    if (!isFighting()) return;  // the battle has ended while the player was asked
    // A retreat takes the same way as powers and placements but has no target, so the ID and the
    // point are only fillers.
    const TacticalSetup order{.powerType = eTacticalPowers::retreatFromBattle, .objectID = -1, .x = 0, .y = 0};
    // A rejected order leaves the button usable. After an accepted one it stays disabled while the
    // percentage remains 0, because UpdateRetreatButton() returns early on an unchanged value.
    if (m_battles.AddPlacementOrTacticIfValid(order)) m_retreat.enable(false);
}

bool PnlBattleMap::ClosePopup()
{
    // The result tells the caller whether there was a power to put away.
    if (m_powers.tacPowerSelected() == eTacticalPowers::none) return false;
    m_powers.DeselectTacticalPowers();
    return true;
}

void PnlBattleMap::PressAutoResolve()
{
    m_battles.map.fastResolve = true;
    // A deploy power that stayed selected would keep the battle in slow motion, as onFrame()
    // derives SlowMode from it.
    m_powers.DeselectTacticalPowers();
    m_resolve.enable(false);
}

/// Shows how many troops each side has, and compares their health.
void PnlBattleMap::updateStrengths()
{
    if (m_state != ViewingBattle) return;
    const auto healthOf = [](const std::vector<BattleTroop>& side) {
        double health = 0;
        for (const BattleTroop& troop : side)
            if (troop.alive) health += troop.hpsBar;
        return health;
    };
    m_strengths.set("attackerTroops", QString::number(countTroops(m_battles.map.attackers)));
    m_strengths.set("defenderTroops", QString::number(countTroops(m_battles.map.defenders)));
    const double attackerHealth = healthOf(m_battles.map.attackers);
    const double defenderHealth = healthOf(m_battles.map.defenders);
    const double share = shareOf(attackerHealth, attackerHealth + defenderHealth);
    // Attackers with 300 health against 150 have a share of 0.667, shown as 0.67. Steps of a
    // hundredth keep tiny losses from moving the bar.
    m_strengths.set("attackerShare", std::round(100 * share) / 100);
}

void PnlBattleMap::UpdateTacticalPointsText()
{
    // If a fourth point has just been gained and is still flying, the counter shows 4 - 1 = 3. If
    // the player spends all four meanwhile, the difference is -1, and the counter shows 0.
    const int points = std::max(0, m_battles.numTacticalPoints() - m_numFlying);
    const int lastPoints = std::exchange(m_shownPoints, points);
    if (lastPoints == points) return;
    m_points.setText(QString::number(points));
    // The counter bounces when it rises or runs out, but not on ordinary spending such as 3 to 2,
    // nor when it's first filled from -1.
    if (lastPoints >= 0 && (points > lastPoints || points < 1)) m_points.punch(0.15, 0.3s);
}

/// Lets a new point fly to the counter. The counter adds it on arrival, but the player can already spend it.
void PnlBattleMap::AnimateGainingTacticalPoint(QPointF from)
{
    if (isReplay()) return;
    const Item marker = m_flyingPoints.add();
    if (!marker || !m_points.get()) return;
    // Counted only once the marker exists, because its arrival is what takes the point off again.
    // A point without a marker would otherwise be missing from the counter for good.
    ++m_numFlying;
    const QQuickItem* layer = m_flyingPoints.get();
    constexpr QPointF kMiddle(27, 27);  // of the flying icon, and of the icon in the counter
    // A marker is placed by its top left corner, so half its size is taken off to put its middle
    // on the point.
    const QPointF start = layer->mapFromScene(m_view->mapToScene(from)) - kMiddle;
    const QPointF target = layer->mapFromItem(m_points.get(), kMiddle) - kMiddle;
    marker.set("x", start.x());
    marker.set("y", start.y());
    marker.set("scale", 0.2);
    // The marker first grows on the spot and then flies. Both coordinates move for the same 0.75
    // s, but only the second tween has a callback, so the arrival is counted once.
    marker.tween("scale", 1, 0.25s, [this, marker, target] {
        marker.tween("x", target.x(), 0.75s, {}, QEasingCurve::InQuad);
        marker.tween(
            "y", target.y(), 0.75s,
            [this, marker] {
                // The counter rises on the next update, while the marker is still fading.
                --m_numFlying;
                marker.tween("opacity", 0, 0.25s, [marker] { marker.get()->deleteLater(); });
            },
            QEasingCurve::InQuad);
    });
}
