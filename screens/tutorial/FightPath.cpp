// The lessons about the first two battles and the first rank.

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
#include "model/rules/TutorialStages.h"
#include "screens/tutorial/Lessons.h"
#include "ui/UICanvasManager.h"

using namespace Loc::FTUE;
using ui::Item;

bool Lessons::areBarbariansAtForum() const
{
    if (!city() || city()->ShardID != m_client.game.FeedInHomeShardID || !forum()) return false;
    const IPoint place = placeOfFirstBattle();
    const auto army = entityOn(*city(), place.x, place.y);
    return army && army->E1_Type() == entityType::Barbarian;
}

IPoint Lessons::placeOfFirstBattle() const
{
    return GetMapPosRelativeToForum(*city(), *forum(), getTutorialPlace("tutorialBarbSpawnPoint"));
}

Advice Lessons::TASKFirstBattle()
{
    const IPoint spawnPoint = placeOfFirstBattle();
    if (entityOn(*city(), spawnPoint.x, spawnPoint.y)) return attack(spawnPoint, key_SelectYourLegion());
    // The barbarians appear with the city's next update. If they don't, the player attacks their hut.
    constexpr int kUntilNextUpdate = 15'000;  // milliseconds
    return m_sinceState.hasExpired(kUntilNextUpdate) ? TASKSecondBattle() : Advice();
}

Advice Lessons::TASKSecondBattle()
{
    const auto hut = getBarbHutForTutorialSpawn(*city(), *forum());
    if (!hut) return {};
    const IPoint middleOfHut(hut->X() + 1, hut->Y() + 1);
    return attack(middleOfHut, key_DestroyHutToStopMoreComingOut());
}

Advice Lessons::pointToLegion(const std::string& text) const
{
    Advice advice = pointTo(text, tileOf(*legion()));
    advice.isOnLegion = true;
    return advice;
}

/// Asks the player to press a button of the legion's ring, or first to select the legion.
Advice Lessons::pressLegionButton(const QString& button, const std::string& textForLegion,
                                  const std::string& textForButton) const
{
    const char* ring = "EntitySelectedCanvas";
    // In another menu of the ring, the way back comes first.
    if (const Item backButton = control(ring, "IcnBack")) return pointTo(textForButton, backButton, Dircs::West);
    if (const Item choice = control(ring, button)) return pointTo(textForButton, choice, Dircs::West);
    return pointToLegion(textForLegion);
}

Advice Lessons::attack(IPoint goal, const std::string& text)
{
    const auto entity = this->legion();
    const Legion* legion = entity ? m_client.user.legions.getLegion(entity->E4_LegionOrArmyID()) : nullptr;
    // The legion marches, or rests after the last battle.
    if (!legion || entity->E1_State() == eStates::movingToTarget ||
        !canDoAnything(*legion, m_client.serverClock.getCurrentSystemTime()))
        return {};
    if (const Item target = onMap("target")) {
        Advice advice = pointTo(Loc::General::key_SelectAHighlightedTargetToAttack(), target, Dircs::East);
        advice.shownTile = goal;
        advice.spot = goal;  // a tap on the barbarians themselves works, too
        return advice;
    }
    const AttackableItems targets =
        getAttackableItems(*city(), *entity, /*ignoreDeadLegion=*/true, /*attackCityMode=*/false);
    const auto building = buildingOn(*city(), goal);
    const bool isArmyInReach =
        std::ranges::any_of(targets.attackableEntities, [goal](const EPtr& army) { return tileOf(army) == goal; });
    const bool isBuildingInReach =
        building && std::ranges::count(targets.attackableBuildings, building->buildingID, &Building::buildingID);
    if (!isArmyInReach && !isBuildingInReach) return march(goal, text);
    const bool isSecondBattle = m_state == TutorialStates::Fight_Battle_Hut;
    return pressLegionButton("IcnMilitary", isSecondBattle ? key_UseYourLegionToAttackTheBarbarianHut() : text,
                             key_PressAttackButton());
}

Advice Lessons::march(IPoint goal, const std::string& text)
{
    const IPoint from = tileOf(*legion());
    const auto stop = findTileNear(goal);
    if (!stop) return {};
    if (const Item sendButton = onMap("send"); sendButton && m_carried == *stop) {
        // The arrow comes from the side, since other buttons are above this one.
        Advice advice = pointTo(key_ConfirmTheMarch(), sendButton, Dircs::West);
        advice.spot = stop;
        return advice;
    }
    const bool isCarried = m_carried != from && m_carried != IPoint::minusOne();
    const bool isSelected = isCarried || control("EntitySelectedCanvas", "IcnMilitary");
    if (!isSelected) return pointToLegion(text);
    Advice advice = pointTo(m_carried == *stop ? key_LetGoOfTheLegion() : key_MoveTheLegionToTheShownArea(), *stop);
    advice.dragStart = from;
    return advice;
}

/// Returns a tile near the goal that the legion can reach: if possible four tiles away, on the side towards the open
/// part of the suburb.
std::optional<IPoint> Lessons::findTileNear(IPoint goal)
{
    const auto legion = this->legion();
    const IPoint from = tileOf(*legion);
    if (m_marchPlan.from == from && m_marchPlan.goal == goal && m_marchPlan.tile) return m_marchPlan.tile;
    m_marchPlan = {from, goal, {}};
    constexpr int kDistance = 4;
    // Places around the goal, the best one first. A suburb is open towards the canal, which lies in another direction
    // in each quarter of the city: these are the places for the quarters NE, SE, SW and NW. That for the player's
    // quarter is moved to the front.
    std::vector<IPoint> offsets{{0, kDistance}, {-kDistance, 0}, {0, -kDistance}, {kDistance, 0}};
    const int sector = toInt(FindForumSector(*city(), *forum())) - toInt(Dircs::NE);
    if (sector >= 0 && sector < int(offsets.size())) std::ranges::rotate(offsets, offsets.begin() + sector);
    constexpr int kMaxDistance = 9;  // some barbarians keep legions at a greater distance
    for (int distance = kDistance; distance <= kMaxDistance; ++distance)
        for (int x = -distance; x <= distance; ++x)
            for (int y = -distance; y <= distance; ++y)
                if (std::abs(x) + std::abs(y) == distance) offsets.push_back({x, y});
    SetEntityUnitTargetParams request;
    request.thisEntityID = legion->entityID();
    for (const IPoint offset : offsets) {
        const IPoint tile = goal + offset;
        request.atX = tile.x;
        request.atY = tile.y;
        if (Shard::isOnMap(tile.x, tile.y) &&
            SetEntityUnitTarget::plan(*city(), m_client.user, request, *m_layers).refusal == kAccepted) {
            m_marchPlan.tile = tile;
            break;
        }
    }
    return m_marchPlan.tile;
}

Advice Lessons::TASKGoToBarracksAndRefreshTroops()
{
    if (const Item refill = control("SubPnlBarracks", "btnResupply")) {
        Advice advice = pointTo(key_LetsRecruitSomeTroops(), refill, Dircs::West, Dircs::SE);
        advice.keepVisible = control("SubPnlBarracks", "cohorts");
        return advice;
    }
    if (!legion()) return {};
    return pressLegionButton("IcnBarracks", key_SelectYourLegionToRechargeYourArmy(), key_PressTheLegionButton());
}

Advice Lessons::TASKRankUp()
{
    if (const Item button = control("PnlPlayerInfoAndRankUp", "btnRankUp")) {
        Advice advice = pointTo(key_NotifyHavingEnoughPrestigeForRankUp(), button, Dircs::North, Dircs::NE);
        if (isWindowLow()) {  // the profile is then so wide that there is room only at its lower right corner
            advice.corner = Dircs::SE;
            advice.isNarrow = true;
        }
        return advice;
    }
    return pointTo(key_NotifyHavingEnoughPrestigeForRankUp(), control("PnlShardMap", "mySeal"), Dircs::North,
                   Dircs::NE);
}
