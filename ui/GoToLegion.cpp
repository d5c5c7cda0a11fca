#include "ui/GoToLegion.h"

#include "client/Act.h"
#include "client/empire/EmpireMovers.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "loc/texts/Quest_Types.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/layer/BlockingCircles.h"
#include "model/layer/Combat.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Scenes.h"

namespace ui {

bool GoToLegion(UICanvasManager& canvas, int32_t legionID)
{
    const Legion* legion = findLegion(canvas.client.user, legionID);
    if (!legion) return false;
    const auto& scenes = canvas.to<ways::Scenes>();
    if (!isInCity(*legion)) {
        scenes.FollowOnEmpireMap(EmpireMovers::createID(MMVO::LEGION, legionID), legion->destShard);
        return bool(scenes.FollowOnEmpireMap);
    }
    scenes.ShowLegion(legion->currentShard, legionID);
    return bool(scenes.ShowLegion);
}

void askBeforeLeaving(BehaviourPanel& panel, const Legion& legion, const std::string& question,
                      const std::string& answer, Action leave)
{
    using namespace Loc::EmpireMap;
    const int64_t place = placeOf(legion);
    if (place == legion.homeShard) return leave();
    std::string loss;
    if (isAttackingCity(legion)) loss = " " + key_LeavingEndsAttack();
    else if (ShardIdentifier::isSacredSpaceShard(legion.currentShard)) loss = " " + key_LeavingEndsVisit();
    CreateQuestionPanel(panel, {.heading = Loc::General::key_Confirmation(),
                                .message = question + loss,
                                .answers = {{.text = answer, .action = std::move(leave), .isDangerous = !loss.empty()},
                                            {Loc::General::key_Cancel()}}});
}

std::string whyNotToEmpireMap(UICanvasManager& canvas, const Legion& legion)
{
    using enum ErrorCodes;
    const Shard* shard = canvas.client.shards.playingShard(legion.currentShard);
    if (!shard) return {};  // the legion's state is known only while its city is shown
    const auto order = LeaveCity::orderTo(legion.currentShardEntityID);
    switch (canvas.client.check<LeaveCity>(order)) {
    case ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE: {
        const auto forum = shard->getUserForum(canvas.client.user.userID);
        const bool isShutIn = forum && !canLegionExitCity(*shard, *forum);
        return isShutIn ? Loc::Quest_Types::key_Destroy_Barb_Huts() : canvas.client.explain<LeaveCity>(order);
    }
    case ERROR_CODE_SET_ENTITY_UNIT_TARGET__DESTROYED_CANT_LEAVE_CITY: return Loc::Error::key_FortRequiresRepairing();
    default: return canvas.client.explain<LeaveCity>(order);
    }
}

std::string whyNotToBarracks(UICanvasManager& canvas, const Legion& legion)
{
    Client& client = canvas.client;
    const auto order = ReturnLegionToBarracks::orderTo(legion);
    const bool isInSight = client.shards.playingShard(legion.currentShard);
    // Enemies can hold a legion in a city, unless it attacks a resident. Whether they do is only known while the city
    // is shown.
    const bool isAttacking = isAttackingCity(legion);
    if (!isInSight || isAttacking) return client.explain<ReturnLegionToBarracks>(order);
    // In its own city the legion walks home on the map, from others it leaves for the empire map.
    return isAtHome(legion) ? client.explain<SetEntityUnitTarget>(order) : whyNotToEmpireMap(canvas, legion);
}

void BringLegionHome(BehaviourPanel& panel, int32_t legionID)
{
    const auto order = [&panel, legionID] {
        if (const Legion* legion = findLegion(panel.client.user, legionID))
            panel.client.act<ReturnLegionToBarracks>(ReturnLegionToBarracks::orderTo(*legion));
        panel.FadeAwayAndDestroyPanel();
    };
    if (const Legion* legion = findLegion(panel.client.user, legionID))
        askBeforeLeaving(panel, *legion, Loc::General::key_ConfirmReturnLegionToBarracks(),
                         Loc::Tooltips::key_LegionUIGoHomeTitle(), order);
}

}
