// The lessons about the first two battles and the first rank.

#include "base/Find.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/texts/FTUE.h"
#include "loc/texts/General.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/city/Sectors.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/layer/GridSpread.h"
#include "model/rules/Legions.h"
#include "model/shard/Tiles.h"
#include "screens/tutorial/Lessons.h"
#include "ui/UICanvasManager.h"

using namespace Loc::FTUE;
using ui::Item;

bool Lessons::areBarbariansAtForum() const
{
    return m_client.shards.playingShard(m_client.game.FeedInHomeShardID) &&
           getGuidesBarbarians(*city(), city()->findForumXYForUserID(m_client.user.userID));
}

Advice Lessons::TASKFirstBattle()
{
    if (const auto barbarians = getGuidesBarbarians(*city(), tileOf(*forum())))
        return attack(tileOf(*barbarians), worried(key_SelectYourLegion()));
    // The barbarians appear with the city's next update. If they don't, the player attacks their hut.
    constexpr auto kUntilNextUpdate = 15s;
    return m_sinceState.hasExpired(kUntilNextUpdate / 1ms) ? TASKSecondBattle() : Advice();
}

Advice Lessons::TASKSecondBattle()
{
    const auto hut = getBarbHutForTutorialSpawn(*city(), *forum());
    if (!hut) return {};
    return attack(centreOf(*hut), worried(key_DestroyHutToStopMoreComingOut()));
}

Advice Lessons::pointToLegion(const SpokenText& text) const
{
    Advice advice = pointTo(text, tileOf(*legion()));
    advice.isOnLegion = true;
    return advice;
}

/// Asks the player to press a button of the legion's ring, or first to select the legion.
Advice Lessons::pressLegionButton(const QString& button, const SpokenText& textForLegion,
                                  const std::string& textForButton) const
{
    constexpr const char* kRing = "EntitySelectedCanvas";
    // In another menu of the ring, the way back comes first.
    if (const Item backButton = control(kRing, "IcnBack")) return pointTo(textForButton, backButton, Dircs::West);
    if (const Item choice = control(kRing, button)) return pointTo(textForButton, choice, Dircs::West);
    return pointToLegion(textForLegion);
}

Advice Lessons::attack(IPoint goal, const SpokenText& text)
{
    const auto entity = this->legion();
    const Legion* legion = entity ? findLegion(m_client.user, markedLegionID(*entity)) : nullptr;
    // The legion marches, or rests after the last battle.
    if (!legion || isOnItsWay(entity->E1_State()) ||
        isLockedInBattle(*legion, m_client.serverClock.getCurrentSystemTime()))
        return {};
    const AttackableItems targets =
        getAttackableItems(*city(), *entity, /*ignoreDeadLegion=*/true, /*attackCityMode=*/false);
    std::vector<IPoint> places;  // of the barbarians in reach
    for (const EPtr& army : targets.attackableEntities) places.push_back(tileOf(army));
    for (const Building& hut : targets.attackableBuildings) places.push_back(centreOf(hut));
    const bool isGoalInReach = contains(places, goal);
    // Other barbarians can keep the legion from marching. A victory over them completes the lesson, too.
    const bool isHeldByOthers = !isGoalInReach && !places.empty() && !canLegionMove(*city(), *entity, kAllZones);
    if (isHeldByOthers) goal = places.front();
    if (const Item target = onMap("target")) {
        Advice advice = pointTo(Loc::General::key_SelectAHighlightedTargetToAttack(), target, Dircs::East);
        advice.shownTile = goal;
        advice.spot = goal;  // a tap on the barbarians themselves works, too
        return advice;
    }
    if (!isGoalInReach && !isHeldByOthers) return march(goal, text);
    SpokenText request = text;
    if (isHeldByOthers) request = key_AttackBarbariansInTheWay();
    else if (m_state == TutorialStates::Fight_Battle_Hut) request = key_UseYourLegionToAttackTheBarbarianHut();
    return pressLegionButton("IcnMilitary", request, key_PressAttackButton());
}

Advice Lessons::march(IPoint goal, const SpokenText& text)
{
    const IPoint from = tileOf(*legion());
    const auto stop = findTileNear(goal);
    if (!stop) return {};
    if (const Item sendButton = onMap("send"); sendButton && m_carriedTo == *stop) {
        // The arrow comes from the side, since other buttons are above this one.
        Advice advice = pointTo(key_ConfirmTheMarch(), sendButton, Dircs::West);
        advice.spot = stop;
        return advice;
    }
    const bool isCarried = m_carriedTo != from && m_carriedTo.isTile();
    // The legion's ring is hidden while the map shows the goal and not the legion.
    const auto* ring = m_canvas.findOpen("EntitySelectedCanvas");
    const bool isSelected = isCarried || (ring && ring->fader().findChild<QQuickItem*>("IcnMilitary"));
    if (!isSelected) return pointToLegion(text);
    Advice advice = pointTo(m_carriedTo == *stop ? key_LetGoOfTheLegion() : key_MoveTheLegionToTheShownArea(), *stop);
    advice.dragStart = from;
    return advice;
}

/// Returns where the legion marches: if possible four tiles from the goal, on the side towards the open part of the
/// suburb, or else as near as it gets with one march.
std::optional<IPoint> Lessons::findTileNear(IPoint goal)
{
    const auto legion = this->legion();
    const IPoint from = tileOf(*legion);
    if (m_marchPlan.from == from && m_marchPlan.goal == goal && m_marchPlan.tile) return m_marchPlan.tile;
    m_marchPlan = {from, goal};
    constexpr int kDistance = 4;
    // Places around the goal, the best one first. A suburb is open towards the canal, which lies in another direction
    // in each quarter of the city: these are the places for the quarters NE, SE, SW and NW. That for the player's
    // quarter is moved to the front.
    std::vector<IPoint> tiles;
    for (const IPoint offset : {IPoint(0, kDistance), {-kDistance, 0}, {0, -kDistance}, {kDistance, 0}})
        tiles.push_back(goal + offset);
    const int sector = toInt(FindForumSector(*city(), *forum())) - toInt(Dircs::NE);
    if (size_t(sector) < tiles.size()) std::ranges::rotate(tiles, tiles.begin() + sector);
    // Then all others within a march, the nearest to the goal first. Each march must bring the legion nearer, so that
    // it doesn't go to and fro.
    const auto squaredDistance = [goal](IPoint tile) { return distanceSquared(tile, goal); };
    const int range = getUnitMoveRange(toInt(entityType::LegionMarker), /*cityAttack=*/false);
    constexpr int kTooNear = 8;  // squared distance; leaves out a square of 5 by 5 tiles around the goal
    const auto numBest = ptrdiff_t(tiles.size());
    forEachTileAround(from, range, [&](IPoint tile) {
        if (squaredDistance(tile) > kTooNear && squaredDistance(tile) < squaredDistance(from)) tiles.push_back(tile);
    });
    std::ranges::stable_sort(tiles.begin() + numBest, tiles.end(), {}, squaredDistance);
    // A tap right beside the legion would select the legion instead of moving it.
    constexpr int kLegionsWidth = 3;
    std::ranges::stable_partition(tiles, [from](IPoint tile) { return !isWithin(tile, from, kLegionsWidth); });
    SetEntityUnitTargetParams request{.thisEntityID = legion->entityID()};
    const Player& player = m_client.user.playerNow();
    for (const IPoint tile : tiles) {
        request.atX = tile.x;
        request.atY = tile.y;
        if (Shard::isOnMap(tile) &&
            SetEntityUnitTarget::plan(*city(), player, request, *m_layers).refusal == kAccepted) {
            m_marchPlan.tile = tile;
            break;
        }
    }
    return m_marchPlan.tile;
}

Advice Lessons::TASKGoToBarracksAndRefreshTroops()
{
    if (const Item refill = control("SubPnlBarracks", "btnResupply")) {
        // In a low window the coins stand to the right of the button.
        const Dircs arrow = isWindowLow() ? Dircs::East : Dircs::West;
        Advice advice = pointTo(key_LetsRecruitSomeTroops(), refill, arrow, Dircs::SE);
        advice.keepVisible = control("SubPnlBarracks", "cohorts");
        return advice;
    }
    if (!legion()) return {};
    return pressLegionButton("IcnBarracks", worried(key_SelectYourLegionToRechargeYourArmy()),
                             key_PressTheLegionButton());
}

Advice Lessons::TASKRankUp()
{
    if (const Item button = control("PnlPlayerInfoAndRankUp", "btnRankUp")) {
        Advice advice = pointTo(pleased(key_NotifyHavingEnoughPrestigeForRankUp()), button, Dircs::North, Dircs::NE);
        if (isWindowLow()) {  // the profile is then so wide that there is room only at its lower right corner
            advice.corner = Dircs::SE;
            advice.isNarrow = true;
        }
        return advice;
    }
    return pointTo(pleased(key_NotifyHavingEnoughPrestigeForRankUp()), control("PnlShardMap", "mySeal"), Dircs::North,
                   Dircs::NE);
}
