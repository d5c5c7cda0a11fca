#include "client/battle/BattleMapCreator.h"

using namespace battle;

std::optional<Vector3> middleOfArmy(const std::vector<BattleTroop>& army)
{
    Vector3 sum;
    float count = 0;
    for (const BattleTroop& troop : army) {
        if (!troop.alive) continue;
        sum.X += troop.pos.X;
        sum.Z += troop.pos.Z;
        ++count;
    }
    return count > 0 ? std::optional(Vector3{.X = sum.X / count, .Z = sum.Z / count}) : std::nullopt;
}

void BattleMapCreator::setBattle(SBattles* battle)
{
    m_battle = battle;
    ++m_edition;
    m_winner = m_battleFollowon = m_slowModeClock = 0;
    m_gameFramePacingTime = 0;
    mapState = BattleMapState::PreSetupScout;
    SlowMode = fastResolve = reportFastForward = shouldBePaused = false;
    shouldBePausedEndTick = -1;
    attackers.clear();
    defenders.clear();
    buildings.clear();
    missiles.clear();
    attackerResults.clear();
    defenderResults.clear();
    refresh();
}

void BattleMapCreator::update(double seconds)
{
    UpdateBattleResult(seconds * 1000);
    refresh();
}

void BattleMapCreator::UpdateBattleResult(double milliseconds)
{
    if (!m_battle || !isBattleOn(mapState)) return;
    m_gameFramePacingTime += milliseconds;
    // A battle that can't be paused can't be sped up either.
    int speed = reportFastForward && mayPause ? 2 : 1;
    if (fastResolve) speed = m_battle->fullBattleDuration();  // the rest of the battle within one frame
    for (int numTicks = 0; numTicks < maxTicksPerFrame; ++numTicks) {
        if (m_gameFramePacingTime < gameTickInMS) return;
        m_gameFramePacingTime -= gameTickInMS;
        for (int i = 0; i < speed; ++i) {
            if (!tick()) return;
            // Fallen soldiers are drawn where the last refresh saw them alive. With a single refresh at the end, they
            // would all lie where they stood at the beginning.
            if (fastResolve && i % kTicksPerSecond == 0) refresh();
        }
    }
    m_gameFramePacingTime = 0;
}

/// Returns false if no further tick should run in this frame.
bool BattleMapCreator::tick()
{
    if (!mayPause) {
        shouldBePaused = false;
        shouldBePausedEndTick = -1;
    }
    if (!shouldBePaused) {
        // Slow motion simulates the first tick of each period and skips the others. Skipped ticks count as battle time,
        // too. The last tick is never skipped, since the simulation ends the battle in it.
        const bool isSlow = SlowMode && !fastResolve;
        const int numPastTicks = m_battle->gameTick() + m_battle->slowmodeCount();
        const bool isLastTick = numPastTicks + 1 >= m_battle->fullBattleDuration();
        const bool skipsTick = isSlow && m_slowModeClock != 0 && !isLastTick;
        if (skipsTick) m_battle->slowmodeFrame();
        else m_battle->update();
        if (isSlow) m_slowModeClock = (m_slowModeClock + 1) % kSlowMotionPeriod;
    }
    if (m_battle->gameOver() != 0 && m_winner == 0) {
        m_winner = m_battle->gameOver();
        attackerResults = m_battle->getAttackerResults();
        defenderResults = m_battle->getDefenderResults();
        if (attackerWins()) {
            m_battleFollowon = kFollowOnTicks;
            m_battle->setFollowOnMode(kFollowOnTicks);
        } else {
            mapState = BattleMapState::BattleEnded;
        }
        decided();
        return false;
    }
    if (m_battleFollowon > 0) {
        --m_battleFollowon;
        if (m_battleFollowon == 0) {
            mapState = BattleMapState::BattleEnded;
            return false;
        }
    }
    const bool pauseBegins = shouldBePausedEndTick >= 0 && m_battle->gameTick() >= shouldBePausedEndTick;
    if (pauseBegins) {
        shouldBePaused = true;
        shouldBePausedEndTick = -1;
        return false;
    }
    return true;
}

void BattleMapCreator::refresh()
{
    if (!m_battle) return;
    BattleTroop newTroop;  // the simulation returns each troop once, when it appears
    for (int id = -1; (id = m_battle->getNextEntityForDisplay(id, newTroop)) != -1;) {
        newTroop.ID = id;
        (newTroop.player == kAttacker ? attackers : defenders).push_back(newTroop);
    }
    for (std::vector<BattleTroop>* army : {&attackers, &defenders})
        for (BattleTroop& troop : *army)
            if (troop.alive) troop.alive = m_battle->updateDisplayEntity(troop.ID, troop);

    if (buildings.empty()) {
        BattleBuilding building;
        for (int id = -1; (id = m_battle->getNextBuildingForDisplay(id, building)) != -1;) {
            building.ID = id;
            buildings.push_back(building);
        }
    }
    for (BattleBuilding& building : buildings)
        if (building.alive) building.alive = m_battle->updateDisplayBuilding(building.ID, building);

    missiles.clear();
    if (mapState != BattleMapState::ViewingBattle) return;
    FlyDisplay missile;
    for (int id = -1; (id = m_battle->getNextFlyForDisplay(id, missile)) != -1;) missiles.push_back(missile);
}
