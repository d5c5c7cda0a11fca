/*
 * Plays battles and plans forts through the real panels, and compares what the screen shows with
 * the state of the client. The battle tests open a fight by marching and scouting, by openBattle,
 * or from a report; many then pause the field, so that taps and checks don't depend on the speed
 * of the machine. The fort tests open a legion's plan with openFort and read its cost with
 * usedPoints, which tells them how many items the plan holds. Since panels follow changes with a
 * delay, many checks wait for a condition instead of reading once.
 */
#include "base/Find.h"
#include "battle/TestArmy.h"
#include "battle/forts/FortItems.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "client/tests/Battlefield.h"
#include "client/tests/LegionAtCamp.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/Battles.h"
#include "loc/texts/General.h"
#include "loc/texts/Refusals.h"
#include "loc/texts/Tooltips.h"
#include "model/city/Threats.h"
#include "model/records/ArmyBytes.h"
#include "model/records/BattleReport.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/TacticalPowers.h"
#include "model/rules/Troops.h"
#include "screens/battle/PnlBattleMap.h"
#include "screens/battle/fort/PnlFortPlanning.h"
#include "screens/battle/map/BattleMapView.h"
#include "screens/battle/map/BattleUnderlayQuad.h"
#include "screens/tests/FullDesk.h"
#include "ui/panels/BehaviourInformationPanel.h"
#include "ui/tests/Messages.h"

#include <gtest/gtest.h>

namespace {

/// The player may still change the troops of the cohorts before a battle.
TEST(Battle, spritesOfNewTroopsAreAdded)
{
    // Only the legate's sprites are loaded at first, so the archer's clip is empty until add is
    // called.
    BattleSprites sprites({"RomanLegate"});
    EXPECT_TRUE(sprites.clip("RomanArcher_Walk").empty());
    const Sides& legate = sprites.sides("RomanLegate_Idle_0");
    sprites.add({"RomanLegate", "RomanArcher"});
    EXPECT_EQ(sprites.clip("RomanArcher_Walk").size(), 8u);
    // Compares addresses, not contents: add must neither move nor reload the sprites that are
    // there already.
    EXPECT_EQ(&sprites.sides("RomanLegate_Idle_0"), &legate) << "the legate keeps a reference to these sprites";
}

// Twice the width and height need twice the zoom: 960 / zoom cells are as many as 1920 / (2 *
// zoom). The target stays, so the same cells remain in view.
TEST(Battle, aLargerWindowShowsAsMuchOfTheFieldAsBefore)
{
    const BattleMapCreator emptyField;
    BattleMapView view(emptyField, {}, {}, nullptr);
    view.setSize({960, 540});
    view.lookAtDeployment();
    const engine::Pose pose = view.camera().pose();
    view.setSize({1920, 1080});
    EXPECT_DOUBLE_EQ(view.camera().pose().zoom, 2 * pose.zoom);
    EXPECT_EQ(view.camera().pose().target, pose.target);
}

TEST(Battle, beginsWithBothSidesInViewBetweenTheButtons)
{
    BattleMapCreator field;
    BattleMapView view(field, {}, {}, nullptr);
    view.setSize({1280, 720});
    // The rectangle spans x from 200 to 1080 and y from 180 to 600, which leaves 200 pixels at
    // each side, 180 above and 120 below.
    const QRectF free(200, 180, 880, 420);  // between headings, cards and powers
    // One enemy close to the deployment area, one far from it, and one towards either side of the
    // field.
    for (const QPointF enemy : {QPointF(32, 38), QPointF(32, 10), QPointF(10, 20), QPointF(54, 20)}) {
        field.defenders.assign(1, {});
        // The height is the middle coordinate of a position, so the field's y goes into the third.
        field.defenders.front().pos = {float(enemy.x()), 0, float(enemy.y())};
        // Each round starts from the same view, not from where the camera ended for the previous
        // enemy.
        view.lookAtDeployment();
        view.lookAtBothSides();
        // The camera glides to its goal. Nothing draws frames here, so the test advances it by
        // hand until it rests.
        while (view.moveCamera().advance(0.1)) {}
        EXPECT_TRUE(free.contains(view.camera().toScreen(enemy))) << enemy.x() << ", " << enemy.y();
        // Row 52 stands for the player's own side, straight across from the enemy.
        EXPECT_TRUE(free.contains(view.camera().toScreen(QPointF(enemy.x(), 52)))) << enemy.x() << ", " << enemy.y();
    }
}

/// Plays a battle as a player does: gives the order to attack, places the cohorts by taps on the field, and returns to
/// the city, where the camp is gone.
TEST(Battle, isPlayedFromTheAttackToTheReturn)
{
    LegionAtCamp game;
    // Both volleys are needed: the menu is opened by the button of the arrows, and the catapults
    // are chosen in it.
    for (const Researches volley : {Researches::TacticalPower_ArrowVolley, Researches::TacticalPower_CatapultVolley})
        grantResearch(game.citizen(), volley, 1);
    ASSERT_TRUE(game.march());
    Client& client = game.anna->client;
    FullDesk desk(&client);
    // Keeps the heading of the last message, which the assertions below print when a step fails.
    client.showMessage = [&](const std::string& heading, const std::string&, const ui::Action&) {
        game.lastMessage = heading;
    };
    const auto waitUntil = [&](auto isReached) { return waitFor(*game.anna, isReached); };

    ASSERT_TRUE(game.scout());
    auto* panel = desk.canvas.find<PnlBattleMap>();
    ASSERT_TRUE(panel) << game.lastMessage;
    const ui::Item root(&panel->fader());
    ASSERT_TRUE(waitUntilOpen(*panel));

    const engine::MapCamera& camera = panel->view().camera();
    // Where the camera is heading while the player scouts. A different goal later tells that the
    // view has left the enemy.
    const engine::Pose onEnemy = camera.wanted();
    const ui::Button attack(root, "MainUI/btnAttack");
    const double purse = client.user.coinBase;
    // The full purse comes last, because the attack below has to be paid from it.
    for (const double coins : {0.0, purse}) {  // coins can be spent and arrive while the player scouts
        client.user.coinBase = coins;
        desk.announce(Topic::Balances);
        EXPECT_EQ(attack.get()->isEnabled(), coins > 0);
    }
    attack.press();
    EXPECT_TRUE(attack.isShown() && attack.isSent()) << "the button shows that the order has been sent";
    auto& field = game.battles().map;
    ASSERT_TRUE(waitUntil([&] { return field.mapState == BattleMapState::Setup; })) << game.lastMessage;
    // Pause between the taps, so that a slow machine has the same result
    field.mayPause = true;
    field.shouldBePaused = true;
    // Both conditions are needed. A resting camera alone would also be found before it sets out
    // from the enemy, and while it still glides, a cell would have moved away from the pixel that
    // is computed for the tap.
    ASSERT_TRUE(waitUntil([&] { return camera.wanted() != onEnemy && camera.pose() == camera.wanted(); }));
    EXPECT_FALSE(attack.isSent());
    constexpr auto isPlaced = &CohortPlacementGroup::placed;
    const auto& cards = game.battles().cohortPlacementGroups();
    const ui::Group row(root, "MainUI/AvailableTroopsPanel");
    // Six of the eight taps may place a cohort, so the check after the loop can hold for up to six
    // cards.
    const struct {
        QPointF cell;
        bool canPlace = true;  // whether the tap may place a cohort
    } taps[] = {
        // Outside of the deployment area
        {{30, 40}, false},
        {{30, 54}},
        // On the troops that were just placed
        {{30, 54}, false},
        {{24, 50}},
        {{30, 50}},
        {{36, 50}},
        {{24, 52}},
        {{36, 52}},
    };
    for (const auto& [cell, canPlace] : taps) {
        // The next card is chosen automatically, and remains chosen when it is tapped.
        for (QQuickItem* card : row.entries())
            if (card->property("chosen").toBool()) ui::Button(card).press();
        const auto numPlaced = std::ranges::count_if(cards, isPlaced);
        desk.tap(panel->view().inWindow(cell));
        // This is an upper limit, since a permitted tap places nothing once the cards are used up.
        // That no cohort is left over is checked after the loop.
        EXPECT_LE(std::ranges::count_if(cards, isPlaced), numPlaced + (canPlace ? 1 : 0));
        // Holds after the first successful tap and again after the refused one that follows it, so
        // the note must also survive a tap without effect.
        if (std::ranges::count_if(cards, isPlaced) == 1) {
            const ui::Label note(root, "MainUI/imgInactivityTimer");
            const ui::Text expectedText = Loc::Battles::key_PlaceYourCohorts();
            EXPECT_TRUE(waitFor([&] { return note.isShown() && note.text() == expectedText; }));
        }
        // The battle runs for a moment, so that the cohort appears on the field.
        field.shouldBePaused = false;
        // The next tap in the list depends on this step: it can only hit the troops of the last
        // one if they already stand there.
        field.update(0.1);
        field.shouldBePaused = true;
        QTest::qWait(20);
    }
    EXPECT_TRUE(std::ranges::all_of(cards, isPlaced)) << cards.size();
    field.mayPause = false;
    field.shouldBePaused = false;

    // The button of the arrow volley opens a menu with all volleys.
    static_assert(toInt(eTacticalPowers::arrowVolley) == 3 && toInt(eTacticalPowers::artillaryVolley) == 4);
    // The names of these items end in the number of the power. The assertion above stops the build
    // if the numbers change, instead of leaving the paths to point at other buttons.
    ui::Button(root, "MainUI/TacticalPowersPanel/TacticalPowerButtons/power3").press();
    ui::Button(root, "MainUI/TacticalPowersPanel/TacticalPowerRadialMenu/power4").press();
    const ui::Label note(root, "MainUI/imgInactivityTimer");
    const ui::Text expectedText = Loc::Tooltips::key_BattleUIOnagerVolleyBody();
    // The text of the catapults proves that the choice in the menu has replaced the arrows, whose
    // button opened it.
    EXPECT_TRUE(waitFor([&] { return note.isShown() && note.text() == expectedText; }));

    ui::Button(root, "MainUI/AttackRetreatPanel/btnResolve").press();
    panel->view().setVisible(false);  // as beneath another panel, such as the settings
    const ui::Item end(root, "BattleEndPanel");
    // The condition also moves the clock: each time it is asked, 300 ms of game time pass, so ten
    // questions make three seconds.
    ASSERT_TRUE(waitUntil([&] {
        game.clock.now += 300ms;
        return end.isShown();
    })) << game.lastMessage;
    const ui::Button leave(end, "center/imgBarBottom/btnReturn");
    desk.tap(leave);
    EXPECT_EQ(game.battles().currentBattleMode(), ClientBattleMode::BattleRun)
        << "a button that has just appeared ignores taps: the player may have meant the field";
    // The result is there once the end panel is shown, so it may be dereferenced only after the
    // wait above.
    const DoBattle_ReturnData& result = *game.battles().result();
    ASSERT_TRUE(result.attackerWins) << "the first camp is meant to be beaten";
    EXPECT_EQ(end.value("isVictory").toBool(), result.attackerWins);
    // Copied before leaving, because result refers to data of the battle that is about to be left.
    const int campID = result.defeatedBuildingID;

    leave.press();
    ASSERT_TRUE(waitUntil([&] { return client.scenes.IsInShardScene(); }));
    EXPECT_FALSE(client.shards.playingShard()->getBuildingPtr(campID)->exists()) << "at once, not with the next update";
    EXPECT_FALSE(desk.canvas.find<PnlBattleMap>());
    EXPECT_TRUE(desk.canvas.find("PnlShardMap")) << "the controls of the city are back";
}

/// The player's computer sleeps during the battle. A remote server ends the battle meanwhile.
TEST(Battle, aBrokenOffBattleIsExplained)
{
    LegionAtCamp game;
    ASSERT_TRUE(game.march());
    FullDesk desk(&game.anna->client);
    ClientBattles& battles = game.battles();
    ASSERT_TRUE(game.scout());
    battles.DoBattle();
    game.anna->update();
    ASSERT_TRUE(battles.AddPlacementOrTacticIfValid(placementOfLegate()));
    // Ten minutes pass without the client.
    tick(game.world, 10min);
    // The clock moves on by the same ten minutes that the server has just lived through, while the
    // client's own battle still stands where it was.
    game.clock.now += 10min;
    battles.map.fastResolve = true;  // the client fights the rest of the battle at once
    auto* panel = desk.canvas.find<PnlBattleMap>();
    ASSERT_TRUE(panel);
    const ui::Item end(&panel->fader(), "BattleEndPanel");
    ASSERT_TRUE(waitFor(*game.anna, [&] { return end.isShown(); }));
    // The explanation takes the place where the panel would otherwise speak of rewards.
    EXPECT_EQ(ui::Label(end, "center/RewardsPanel/txtNoRewards").text().toStdString(),
              Loc::Battles::key_AwayForTooLong());
}

/// Leads four full cohorts of these troops against an army.
bool openBattle(ClientBattles& battles, TroopTypes troop, int tacticalPoints)
{
    // One cohort is filled and then copied four times into the legion.
    Cohort_FormationSetup cohort;
    fillCohort(cohort, troop);
    Legion legion;
    legion.formations.emplace(4, cohort);
    const std::vector<int32_t> researchLevels(kAttackerResearches, 1);
    const auto enemy = battle::readyArmies().front().enemy();
    // Without an enemy the result is false and nothing is opened. The callers assert on it, since
    // their panel would be missing.
    return enemy && battles.openTest(*enemy, legion, researchLevels, tacticalPoints);
}

// The note must be there as soon as the battle is open, with the strength of both sides, and must
// go once the fight begins.
TEST(Battle, theCityWatchIsAnnouncedBeforeTheAttack)
{
    FullDesk desk;
    // As many entries as the battle expects, which all start at level 0.
    std::vector<int32_t> researchLevels(kAttackerResearches);
    const auto watch = generateCityWatchLegion(/*shardID=*/1, {.totalLevels = 1, .numCohorts = 1}, researchLevels);
    const auto enemy = battle::readyArmies().front().enemy();
    ASSERT_TRUE(watch && enemy);
    ASSERT_TRUE(desk.client.battles.openTest(*enemy, *watch, researchLevels, /*tacticalPoints=*/20));
    const auto* panel = desk.canvas.find<PnlBattleMap>();
    ASSERT_TRUE(panel);
    const ui::Label note(&panel->fader(), "MainUI/imgInactivityTimer");
    // Opening the battle has already put the defenders on the map, so they can be counted before
    // the fight starts.
    const std::string numEnemies = std::to_string(desk.client.battles.map.defenders.size());
    EXPECT_EQ(note.text().toStdString(),
              fill(Loc::Battles::key_CityWatchFights(), {std::to_string(getTroopTotal(*watch)), numEnemies}));
    desk.client.battles.DoBattle();
    EXPECT_TRUE(waitFor([&] { return !note.isShown(); }));
}

/// The battle of a report may have ended because nobody was sent in. Whoever watches it can't change that.
TEST(Battle, aReplayAsksForNoTroops)
{
    FullDesk desk;
    ClientBattles& battles = desk.client.battles;
    // The report holds an army but no orders, so nobody enters the field and the time of
    // inactivity grows.
    const Report_Battle report{.armySetupData = ToArray(*battle::readyArmies().front().enemy())};
    ASSERT_TRUE(battles.startFromReport(report, /*cameFromShard=*/true));
    auto* panel = desk.canvas.find<PnlBattleMap>();
    ASSERT_TRUE(panel);
    const battle::SBattles& battle = *battles.currentBattle();
    while (!battles.map.gameOver() && battle.getInactiveTimerInSeconds() < 1) battles.update(0.3);
    // The loop also stops when the battle is over. This makes sure that there was inactivity to
    // ask about, as the missing note would prove nothing otherwise.
    ASSERT_GT(battle.getInactiveTimerInSeconds(), 0);
    // Sends the signal of a drawn frame by hand, so that the panel has had its chance to show the
    // note before the check.
    Q_EMIT panel->view().frame(0.1);
    EXPECT_FALSE(ui::Label(&panel->fader(), "MainUI/imgInactivityTimer").isShown());
}

/// Each order costs coins or tactical points.
TEST(Battle, tapsThatGiveNoOrderCostNothing)
{
    FullDesk desk;
    ClientBattles& battles = desk.client.battles;
    ASSERT_TRUE(openBattle(battles, TroopTypes::Legionary, /*tacticalPoints=*/20));
    battles.DoBattle();
    // The field stands still during the taps, so that a change in the numbers can only come from
    // an order.
    battles.map.mayPause = true;
    battles.map.shouldBePaused = true;
    auto* panel = desk.canvas.find<PnlBattleMap>();
    ASSERT_TRUE(panel);
    const ui::Item root(&panel->fader());
    ASSERT_TRUE(waitUntilOpen(*panel));
    BattleMapView& view = panel->view();
    // Moves the camera so that this cell lies under this position of the window. A tap there then
    // means the cell, unless a control is in front of it.
    const auto showCellAt = [&](QPointF cell, QPointF position) {
        engine::Pose pose = view.camera().wanted();
        pose.yaw = 0;  // turns the deployment area to the top of the screen, where the clock is
        // The first jump applies the new direction, because pointAt below must already measure
        // with it.
        view.moveCamera().jumpTo(pose);
        // Shifts the target by the distance between the wanted cell and the one now at the
        // position. If (30, 40) is there and (32, 52) is wanted, the target moves by (2, 12).
        // Where the position doesn't meet the field, value_or makes the shift zero.
        pose.target += cell - view.pointAt(view.mapFromScene(position)).value_or(cell);
        view.moveCamera().jumpTo(pose);
    };
    const auto numPlaced = [&] {
        return std::ranges::count_if(battles.cohortPlacementGroups(), &CohortPlacementGroup::placed);
    };

    constexpr QPointF kInDeploymentArea(32, 52);
    const ui::Item clock(root, "MainUI/imgTimerBackground");
    ASSERT_TRUE(waitFor([&] { return clock.isShown(); }));
    const QPointF onClock = Desk::middleOf(clock);
    showCellAt(kInDeploymentArea, onClock);
    desk.tap(onClock);
    EXPECT_EQ(numPlaced(), 0) << "the clock catches the tap";
    // One width from the clock's middle is half a width beyond its edge. A cohort placed here
    // shows that the tap before failed because of the clock, not because the cell or the card was
    // unsuitable.
    const QPointF besideClock = onClock + QPointF(clock.get()->width(), 0);
    desk.tap(besideClock);
    EXPECT_EQ(numPlaced(), 1);

    static_assert(toInt(eTacticalPowers::arrowVolley) == 3);
    // The first press opens the menu, the second chooses the arrows in it.
    ui::Button(root, "MainUI/TacticalPowersPanel/TacticalPowerButtons/power3").press();
    ui::Button(root, "MainUI/TacticalPowersPanel/TacticalPowerRadialMenu/power3").press();
    constexpr QPointF kBeforeEnemy(32, 25);
    const QPointF middle(desk.view.width() / 2.0, desk.view.height() / 2.0);
    showCellAt(kBeforeEnemy, middle);
    // Read after the choice and before the taps, so that the difference is the price of the shots
    // alone.
    const int points = battles.numTacticalPoints();
    // Both taps hit the same cell with the power still affordable, so a second order would show as
    // twice the price.
    desk.tapTwice(middle);
    EXPECT_EQ(battles.numTacticalPoints(), points - getTacticalPowerCost(eTacticalPowers::arrowVolley))
        << "the second tap of a double tap gives no order";
}

/// Cohorts without missiles go home: they stand at the edge of the field in full strength, but take no part any more.
TEST(Battle, cohortsThatHaveGoneHomeAreMarked)
{
    FullDesk desk;
    ClientBattles& battles = desk.client.battles;
    ASSERT_TRUE(openBattle(battles, TroopTypes::RangedVelite, /*tacticalPoints=*/0));
    battles.DoBattle();
    // The cohorts can't use up their missiles before they are on the field.
    placeCohorts(battles);
    const auto& cards = battles.cohortPlacementGroups();
    const auto hasAnyGoneHome = [&] { return std::ranges::any_of(cards, &CohortPlacementGroup::hasGoneHome); };
    while (!hasAnyGoneHome() && !battles.map.gameOver()) battles.update(0.1);
    // The loop also ends with the battle. In that case there may be no cohort to look for on the
    // cards.
    ASSERT_TRUE(hasAnyGoneHome());
    // Keeps the battle at this moment while the cards get time to follow.
    battles.map.mayPause = true;
    battles.map.shouldBePaused = true;
    const ui::Group row(&desk.canvas.find<PnlBattleMap>()->fader(), "MainUI/AvailableTroopsPanel");
    // Reads the mark from the card itself, whereas the loop above asked the client's data.
    const auto isMarked = [](const QQuickItem* card) { return card->property("hasGoneHome").toBool(); };
    EXPECT_TRUE(waitFor([&] { return std::ranges::any_of(row.entries(), isMarked); }));
}

/// Opens the plan of a legion's fort.
void openFort(Desk& desk, const std::vector<CityDefenseItem>& items)
{
    constexpr int64_t kHome = 1;  // its goods pay for repairs
    // The home must be known, with its stocks, before the plan opens.
    desk.client.user.cityData = {{.thisShardID = kHome}};
    desk.client.user.stocks.import(kHome, {});
    Legion legion{.UserID = desk.client.user.userID, .legionID = 7, .homeShard = kHome};
    CityDefenseSetups_Forts& fort = legion.legionFortPlans.emplace();
    fort.legionID = legion.legionID;
    // Layout and damage are written from the same list, so that the damage belongs to the items of
    // this plan.
    fort.setupData = battle::writeFortPlan(items);
    fort.damageData = battle::writeFortDamage(items);
    desk.client.user.legions.setLocalUserLegion(legion);
    // The battle map is opened with the ID alone, so the legion must have been handed to the user
    // before.
    desk.client.scenes.OpenBattleMap({BattleOpening::Purpose::PlanLegion, legion.legionID, /*cameFromShard=*/true});
}

/// Returns the points that the plan on show uses.
int usedPoints(const Desk& desk)
{
    // Takes the text up to the first space: "12 / 80" would give 12. A text that is no number
    // gives 0, which is why callers wait for a value above 0 before they rely on it.
    const ui::Label points(&desk.canvas.find<PnlFortPlanning>()->fader(), "LeftPanel/top/txtFortPoints");
    return points.text().section(' ', 0, 0).toInt();
}

TEST(FortPlanning, tellsAtOnceWhetherAnythingIsSelectedForRepair)
{
    FullDesk desk;
    std::vector<CityDefenseItem> items = battle::defaultCityPlans();
    // Every item is fully damaged, so an empty selection can only come from the slider.
    for (CityDefenseItem& item : items) item.damage.assign(kTroopsWithDamage, kFullDamage);
    // Enough coins, so that the refusal below isn't about the price.
    desk.client.user.coinBase = 1'000'000;
    openFort(desk, items);
    const auto* panel = desk.canvas.find<PnlFortPlanning>();
    ASSERT_TRUE(panel);
    const ui::Item side(&panel->fader(), "LeftPanel");
    const ui::Slider slider(side, "top/SliderRepair");
    // The slider returns to 0 at the end. This checks that the note comes back, and leaves nothing
    // selected for the press of the button below.
    for (const int percent : {0, 100, 0}) {
        slider.setPosition(percent);
        // Reports the new position as a drag by the player would, so that the page reacts to it.
        slider.call("moved");
        EXPECT_EQ(ui::Label(side, "note/txtNoteTitle").text().toStdString(),
                  percent > 0 ? "" : Loc::Battles::key_NothingSelectedForRepair());
    }
    ui::Button(side, "saveAndExitButtons/btnRepair").press();
    EXPECT_EQ(messageText(desk.canvas), Loc::Refusals::key_NO_DAMAGE_TO_REPAIR()) << "small screens lack the note";
}

TEST(FortPlanning, aRunningRepairShowsItsProgressNotTheChosenPart)
{
    FullDesk desk;
    std::vector<CityDefenseItem> items = battle::defaultCityPlans();
    for (CityDefenseItem& item : items) item.damage.assign(kTroopsWithDamage, kFullDamage);
    openFort(desk, items);
    const ui::Label caption(&desk.canvas.find<PnlFortPlanning>()->fader(), "LeftPanel/top/ring/txtRingWord");
    const ui::Label number(&desk.canvas.find<PnlFortPlanning>()->fader(), "LeftPanel/top/ring/txtRing");
    EXPECT_EQ(caption.text().toStdString(), Loc::General::key_Repair());

    // A copy is changed and handed back as a whole, as when news of the legion arrives.
    Legion legion = desk.client.user.Player::legions.front();
    CityDefenseSetups_Forts& fort = *legion.legionFortPlans;
    const DateTime now = desk.client.serverClock.getCurrentSystemTime();
    fort.repairing = true;
    // Chosen to differ from the progress: a ring that still showed the selected part would say
    // 100.
    fort.repairPercent = 100;
    // One hour of four has passed, so the progress is 1 / (1 + 3) = 25 percent.
    fort.repairStartTime = now - 1h;
    fort.repairEndTime = now + 3h;
    desk.client.user.legions.setLocalUserLegion(legion);
    desk.announce(Topic::Legions);
    EXPECT_EQ(caption.text().toStdString(), Loc::General::key_Progress());
    EXPECT_EQ(number.text().toStdString(), withPercentSign(25));
}

/// A press on the item drags or places it, and one on an arrow moves it by a cell. In a small window they are close
/// together.
TEST(FortPlanning, anItemIsHitBesideItsArrows)
{
    const BattleMapCreator emptyField;
    BattleMapView view(emptyField, {}, {}, nullptr);
    BattleUnderlayQuad quad;
    // The item covers the cell from (32, 23) to (33, 24), so its middle is at (32.5, 23.5).
    quad.place({32, 23}, /*size=*/1, /*reach=*/{}, /*hasDoubleArrows=*/true);
    // The widths follow from 16:9, for instance 1280 for a height of 720. The smaller the window,
    // the fewer pixels lie between item and arrow.
    for (const double height : {480, 720, 1080}) {
        view.setSize({height * 16 / 9, height});
        view.lookAtFort(0);
        // Goes from the field to the screen and lets the quad find its way back, as with a real
        // press.
        const auto arrowAt = [&](float x, float y) {
            return quad.arrowAt(view.camera(), view.camera().toScreen(QVector3D(x, y, 0)));
        };
        EXPECT_EQ(arrowAt(32.5f, 23.5f).direction, Direction::none) << height;
        // This point is 0.75 cells beyond the item's edge. It must hit the single arrow, not the
        // double one, although both are offered.
        const auto [direction, isDouble] = arrowAt(33.75f, 23.5f);
        EXPECT_EQ(direction, Direction::left) << height;  // in fort plans, x grows to the left
        EXPECT_FALSE(isDouble) << height;
    }
}

/// An item that isn't confirmed yet stands on the field already, so the player expects it in the saved plan.
TEST(FortPlanning, alsoSavesTheItemThatIsBeingPlaced)
{
    FullDesk desk;
    // With towers as the sole items to place, the first card is known to be a tower.
    for (const Researches research : {Researches::Legion_Fortifications, Researches::Fortification_Towers})
        grantResearch(desk.client.user, research, 5);
    openFort(desk, {battle::makeFortItem(battle::kLegateItem, battle::kFortLegateDefault)});
    const auto* panel = desk.canvas.find<PnlFortPlanning>();
    ASSERT_TRUE(panel);
    const ui::Item screen(&panel->fader());
    const ui::Group cards(screen, "AvailableTroopsPanel/Content");
    const ui::Button save(screen, "LeftPanel/saveAndExitButtons/btnSaveFort");
    // The plan is still as it was opened, so there is nothing to save.
    save.press();
    EXPECT_EQ(messageText(desk.canvas), Loc::Refusals::key_NOTHING_TO_UPGRADE());
    const QPointF field(1200, 500);
    const auto placeTower = [&](QPointF position) {
        ui::Button(cards.entries().front()).press();  // the only card, since only towers are researched
        desk.tap(position);
    };
    placeTower(field);
    ui::Button(screen, "topRightBtns/btnConfirmPlacement").press();
    // The legate uses no points, so the first value above 0 is the price of one tower.
    ASSERT_TRUE(waitFor([&] { return usedPoints(desk) > 0; }));
    const int priceOfTower = usedPoints(desk);
    // The second tower stands 200 pixels beside the first and is left without confirmation.
    placeTower(field + QPointF(200, 0));
    save.call("paid");  // as with a plan that is large enough
    // Twice the price means that the unconfirmed tower has become a part of the plan.
    EXPECT_TRUE(waitFor([&] { return usedPoints(desk) == 2 * priceOfTower; })) << usedPoints(desk);
}

// A wall is placed and lengthened, but neither confirmed nor saved, when an attack locks the
// legion. After the lock the plan is opened anew and must contain both pieces.
TEST(FortPlanning, anAttackKeepsTheWallsThatAreDrawnOut)
{
    FullDesk desk;
    ClientUserData& user = desk.client.user;
    for (const Researches research : {Researches::Legion_Fortifications, Researches::Fortification_Walls})
        grantResearch(user, research, 5);
    openFort(desk, {battle::makeFortItem(battle::kLegateItem, battle::kFortLegateDefault)});
    const ui::Group cards(&desk.canvas.find<PnlFortPlanning>()->fader(), "AvailableTroopsPanel/Content");
    const auto* field = desk.canvas.mapArea()->findChild<engine::MapCanvas*>();
    ASSERT_TRUE(field && cards);
    // Takes a point of the field and taps the pixel where it is drawn, so the test doesn't depend
    // on the camera's position.
    const auto tapPoint = [&](float x, float y) { desk.tap(field->inWindow(QVector3D(x, y, 0))); };
    ui::Button(cards.entries().front()).press();
    constexpr float kX = 32.5;
    constexpr float kY = 24.5;
    tapPoint(kX, kY);
    constexpr float kToArrow = 2.75;  // cells from the wall's middle to the arrow that draws it out
    // Hits the arrow of the wall that was just placed, which adds a second piece.
    tapPoint(kX + kToArrow, kY);

    // Sets the end of the lock in a copy of the legion, hands it back, and announces it so that
    // the open panel notices.
    const auto lockUntil = [&](DateTime time) {
        Legion legion = user.Player::legions.front();
        legion.battleLockTimeout = time;
        user.legions.setLocalUserLegion(legion);
        desk.announce(Topic::Legions);
    };
    lockUntil(DateTime::maximum());
    EXPECT_TRUE(desk.canvas.find<ui::BehaviourInformationPanel>()) << "the attack ends the planning";
    // The lock must be lifted, or the plan couldn't be opened for the check.
    lockUntil({});
    // Leaves the screen and opens it again, so that the points come from the kept plan and not
    // from the page that was open during the attack.
    desk.client.scenes.ReturnFromBattle();
    desk.client.scenes.OpenBattleMap(
        {BattleOpening::Purpose::PlanLegion, user.Player::legions.front().legionID, /*cameFromShard=*/true});
    const int priceOfWall = battle::getFortPointCost(battle::kWallItem);
    // The legate is free, so the sum is that of two pieces. One piece would mean that the
    // lengthening was lost.
    EXPECT_TRUE(waitFor([&] { return usedPoints(desk) == 2 * priceOfWall; })) << usedPoints(desk);
}

/// Behind the wall that the first tap removes stands another, which the second tap would hit.
TEST(FortPlanning, aDoubleTapWithTheSpadeRemovesOneItem)
{
    FullDesk desk;
    const std::vector<CityDefenseItem> items = battle::defaultCityPlans();
    openFort(desk, items);
    const auto* panel = desk.canvas.find<PnlFortPlanning>();
    const auto* field = desk.canvas.mapArea()->findChild<engine::MapCanvas*>();
    ASSERT_TRUE(panel && field);
    const ui::Item screen(&panel->fader());
    const battle::Cell inMiddleOfRow(32, 26);
    // Points into items, which therefore has to stay unchanged until the end of the test. It is
    // null if no item stands on this cell.
    const auto* wall =
        findWhere(items, [&](const CityDefenseItem& item) { return battle::Cell(item.x, item.y) == inMiddleOfRow; });
    ASSERT_TRUE(wall);
    desk.tap(ui::Item(screen, "AvailableTroopsPanel/btnDelete"));
    // The label may still be empty right after the opening, and would then count as 0.
    ASSERT_TRUE(waitFor([&] { return usedPoints(desk) > 0; }));
    const int pointsBefore = usedPoints(desk);
    // The middle of the cell, one unit above the ground, so that the tap meets the wall itself and
    // not the ground at its foot.
    const QVector3D middle(float(wall->x) + 0.5f, float(wall->y) + 0.5f, 1);
    // Computed once, before the first tap, since both taps must hit the same pixel.
    const QPointF pixel = field->inWindow(middle);
    desk.tapTwice(pixel);
    // Both taps have been made by now, so a second removal would already be on its way into the
    // sum.
    ASSERT_TRUE(waitFor([&] { return usedPoints(desk) < pointsBefore; }));
    // The exact price of one wall must be missing; with two items gone, the difference would be
    // larger.
    EXPECT_EQ(usedPoints(desk), pointsBefore - battle::getFortPointCost(wall->type));
}

}
