// The lessons on the battlefield. The battle pauses while the guide speaks.

#include "base/Find.h"
#include "client/battle/ClientBattles.h"
#include "loc/Markup.h"
#include "loc/texts/FTUE.h"
#include "loc/texts/General.h"
#include "model/rules/TacticalPowers.h"
#include "model/rules/TutorialStages.h"
#include "screens/tutorial/Lessons.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Battle.h"

#include <cmath>

using namespace Loc::FTUE;
using enum TutorialStates;
using ui::Item;

namespace {

// How many times the lessons ask the player for an action
constexpr int kNumCohorts = 3;  // to place a cohort
constexpr int kNumVolleys = 2;  // to order a volley of arrows
constexpr int kNumDeploys = 5;  // to order the deployment of troops

}

void Lessons::waitForBattle(int ticks)
{
    BattleMapCreator& map = m_client.battles.map;
    if (!map.mayPause || !m_client.battles.currentBattle()) return;
    map.shouldBePaused = false;
    map.shouldBePausedEndTick = m_client.battles.currentBattle()->gameTick() + ticks;  // when the next pause begins
}

Advice Lessons::fight()
{
    ClientBattles& battles = m_client.battles;
    BattleMapCreator& map = battles.map;
    const bool isFirstBattle = m_state == Fight_Battle;
    if (battles.isReplay() || !battles.currentBattle()) return {};
    if (battles.result()) return pointTo({}, control("PnlBattleMap", "btnReturn"), Dircs::West);
    if (!isBattleLesson(m_state)) return {};
    if (map.mapState == BattleMapState::PreSetupScout) {
        if (!m_hasAttacked) battles.DoBattle();
        m_hasAttacked = true;
        return {};
    }
    if (map.mapState == BattleMapState::BattleEnded || map.gameOver()) return {};
    map.mayPause = true;
    if (map.shouldBePausedEndTick >= 0) {  // the battle runs until its next pause; the last text stays meanwhile
        Advice advice;
        if (isFirstBattle && m_volleys == 1) advice = speech(key_UseArrowVolley());
        if (!isFirstBattle && m_deploys > 0 && m_deploys < kNumDeploys) advice = withRemainingDeploys(speech({}));
        advice.corner = Dircs::SW;
        // Refuses taps, since troops that are placed now could stand on the next mark.
        advice.isWatching = m_deploys < kNumDeploys;
        return advice;
    }

    Advice lesson;
    if (isFirstBattle && m_volleys < kNumVolleys) {
        const eTroopType target = m_volleys == 0 ? eTroopType::germanicRabble : eTroopType::germanicChief;
        // The enemy of this kind that has appeared last
        const auto* enemy = findWhere(map.defenders | std::views::reverse,
                                      [target](const auto& troop) { return troop.alive && troop.troopType == target; });
        if (enemy)
            lesson = usePower(eTacticalPowers::arrowVolley, IPoint(int(enemy->pos.X), int(enemy->pos.Z)),
                              key_UseArrowVolley());
    }
    if (!lesson.hasTarget()) lesson = placeTroops(isFirstBattle ? "SUBTASKPlaceTroops1_" : "SUBTASKPlaceTroops2_");
    if (!lesson.hasTarget() && !isFirstBattle) {
        if (const auto explanation = nextUnread({key_ACleverGeneralKnowsThatWeOnlyNeedToKillTheChie()})) {
            lesson = *explanation;
            lesson.corner = Dircs::SW;
            lesson.button = Loc::General::key_Next();
        } else if (m_deploys < kNumDeploys) {
            lesson = withRemainingDeploys(
                usePower(eTacticalPowers::deployAll,
                         getTutorialPlace("SUBTASKUseDeployTacticalPower_" + std::to_string(m_deploys + 1)), {}));
        }
    }
    map.shouldBePaused = lesson.hasTarget();
    if (lesson.hasTarget()) return lesson;
    map.mayPause = false;
    if (!m_hasShownFight) showFight();
    m_hasShownFight = true;
    return {};
}

/// Moves the camera to where the troops will meet: closer to the enemies, who wait.
void Lessons::showFight()
{
    const auto own = middleOfArmy(m_client.battles.map.attackers);
    const auto enemy = middleOfArmy(m_client.battles.map.defenders);
    if (!own || !enemy) return;
    constexpr float kPartOfWay = 0.75f;  // from the player's army
    m_canvas.to<ui::ways::Battle>().LookAt(std::lerp(own->X, enemy->X, kPartOfWay),
                                           std::lerp(own->Z, enemy->Z, kPartOfWay));
}

/// Sets the text about deploying troops. From the second mark on it says how many are left, so that the repetition
/// doesn't seem endless.
Advice Lessons::withRemainingDeploys(Advice advice) const
{
    advice.isOneOfMany = m_deploys > 0;
    advice.text = m_deploys > 0 ? fill(key_DeployOnTheNextMark(), {std::to_string(kNumDeploys - m_deploys)})
                                : key_UseMultipleDeployCommandsToSendOutTroopsRoundT();
    return advice;
}

/// Returns no advice if the player can't pay for the power.
Advice Lessons::usePower(eTacticalPowers power, IPoint spot, const std::string& text)
{
    const Item button = control("PnlBattleMap", "power" + QString::number(toInt(power)));
    if (!button || !m_client.battles.canPay(power)) return {};
    // deployAll is the last button, below the tactical points, so the arrow comes from the side.
    const Dircs arrow = power == eTacticalPowers::deployAll ? Dircs::East : Dircs::South;
    Advice advice = pointTo(text, button, arrow, Dircs::SW);
    if (button.value("chosen").toBool()) {
        advice.control = {};
        advice.spot = spot;
        advice.isFlat = true;
    }
    return advice;
}

/// `placePrefix`: the names of the places in the tutorial's table without their numbers.
Advice Lessons::placeTroops(const char* placePrefix)
{
    const auto& cohorts = m_client.battles.cohortPlacementGroups();
    const bool areAllPlaced = std::ranges::all_of(cohorts, &CohortPlacementGroup::placed);
    if (m_placedCohorts >= kNumCohorts || areAllPlaced || !m_client.battles.CanPlaceTroop()) return {};
    Advice advice =
        pointTo(key_PlaceYour3Cohorts(), getTutorialPlace(placePrefix + std::to_string(m_placedCohorts + 1)));
    advice.corner = Dircs::NE;  // away from the cards of the cohorts
    const auto cards = ui::Group(control("PnlBattleMap", "AvailableTroopsPanel")).entries();
    if (std::ranges::any_of(cards, [](const auto* card) { return card->property("chosen").toBool(); })) return advice;
    if (const auto* freeCard = findWhere(cards, &QQuickItem::isEnabled)) {
        advice.control = *freeCard;
        advice.spot.reset();
    }
    return advice;
}
