/*
 * Explains what keeps a legion or the player out of a place, sends marches, and shows their
 * results before the server's own updates arrive. Refusals come from the same check that the order
 * uses; sacred spaces get a closer look at the time of the last visit and then at the lanes. After
 * a successful march or a capture, the new state is laid over the received data until that data
 * contains it.
 */
#include "client/empire/MovementRules.h"

#include "client/Act.h"
#include "client/Things.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/Times.h"
#include "loc/texts/Error.h"
#include "model/actions/LegionOrders.h"
#include "model/empire/SacredSpaces.h"
#include "model/layer/Combat.h"
#include "model/records/LegionCalls.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"

using namespace ShardIdentifier;

std::string whyNotEntered(Client& client, const MoveLegionParams& order)
{
    using enum ErrorCodes;
    // The cases that read `legion` rely on check() giving their codes only for a legion that
    // exists.
    const Legion* legion = findLegion(client.user, order.legionID);
    switch (client.check<MoveLegion>(order)) {
    case ERROR_CODE_MOVE_LEGION__SACRED_SPACES_ATTACK_TOO_SOON:
    case ERROR_CODE_MOVE_LEGION__SACRED_SPACES_NO_SPACE: return whyNotToSacredSpace(client.user, legion->destShard);
    case ERROR_CODE_MOVE_LEGION__LEGION_CANT_ENTER_AS_HOSTILE: return Loc::Error::key_CannotEnterAsAttacker();
    case ERROR_CODE_MOVE_LEGION__LEGION_CANT_ENTER_FORT_NEEDS_REPAIRING: return Loc::Error::key_FortRequiresRepairing();
    case ERROR_CODE_MOVE_LEGION__LEGION_NOT_ALLOWED_IN_THIS_SHARD_TYPE:
        if (isResourceShard(legion->destShard)) return Loc::Error::key_ThisLegionsCityDoesNotOwnThisTown();
        return isBarbarianStrongholdShard(legion->destShard) ? Loc::Error::key_ThisLegionsCityDoesNotOwnThisStronghold()
                                                             : Loc::Error::key_NotHomeCityOfLegion();
    // Also reached if nothing is in the way; the text from explain() is then what tells callers
    // that the legion can enter.
    default: return client.explain<MoveLegion>(order);
    }
}

/// Shows the legion inside the place, until the place's own updates contain it.
static void showLegionInside(Client& client, const MoveLegion_ReturnData& reply)
{
    // Without a record of the army in the reply there is nothing to draw.
    if (!reply.legionMarkerEPtr) return;
    client.shards.writeUntilPublished(
        reply.newShardID, reply.updateID,
        [record = *reply.legionMarkerEPtr, id = reply.entityID](Shard& place) { writeArmy(place, id, record); });
}

bool marchLegion(Client& client, const MoveLegionParams& request, const Lifetime& owner,
                 std::function<void(const MoveLegion_ReturnData&)> then)
{
    const auto onReply = [&client, then = owner.guard(std::move(then))](const MoveLegion_ReturnData& reply) {
        if (reply.Success) showLegionInside(client, reply);
        then(reply);
    };
    // The call itself lives on without `owner`, and only `then` is guarded. A panel closed in the
    // meantime thus misses its answer, but the legion still appears in the place, and it does so
    // before `then` runs.
    return client.act<MoveLegion>(request, Lifetime::forever(), onReply);
}

void updateHostility(Client& client, int64_t placeID, int64_t cityShardID)
{
    const auto isConcerned = [=](const Legion& legion) {
        return !isInCity(legion) && isSamePlace(legion.destShard, placeID);
    };
    // Runs over a copy, so setLocalUserLegion() can change the player's list during the loop, and
    // the move takes nothing out of that list.
    for (Legion& legion : std::vector(client.user.Player::legions))
        if (isConcerned(legion)) {
            legion.hostile = !client.things.places.isFriendOf(cityShardID, legion);
            client.user.legions.setLocalUserLegion(std::move(legion));
        }
    // The player's own legions were handled above and are skipped here. The friends are worked out
    // anew at each repetition, from the places and legions known by then.
    client.things.write([=, userID = client.user.userID](Things& things) {
        for (Legion& legion : things.places.legions)
            if (isConcerned(legion) && legion.UserID != userID)
                legion.hostile = !things.places.isFriendOf(cityShardID, legion);
    });
}

std::string explainEarlierVisit(const ClientUserData& user, DateTime time)
{
    const DateTime now = user.context.serverClock.getCurrentSystemTime();
    if (isInSacredSpace(user)) {
        // The pause between two visits begins when the legion leaves: now at the earliest.
        const bool isTooSoon = time < now + GameSettings::SACRED_SPACES_REENTRY_PERIOD_HOURS * 1h;
        return isTooSoon ? explainRefusal(ErrorCodes::ERROR_CODE_MOVE_LEGION__SACRED_SPACES_ATTACK_TOO_SOON) : "";
    }
    const DateTime nextVisit = nextSacredSpaceVisit(user);
    // `time` decides whether the visit is too early, but the wait in the text counts from now.
    return time < nextVisit ? fill(Loc::Error::key_SacredSpaceEntryFail_ReentryTimer(), {timeUntil(nextVisit, now)})
                            : "";
}

std::string whyNotToSacredSpace(const ClientUserData& user, int64_t shardID)
{
    const DateTime now = user.context.serverClock.getCurrentSystemTime();
    if (std::string refusal = explainEarlierVisit(user, now); !refusal.empty()) return refusal;
    // Only the lack of a free lane can still keep the legion out.
    const Places& places = user.things.places;
    // Lane 0 is a valid result, so only a negative one means that no lane is free.
    if (findFreeLane(places, shardID) >= 0) return {};
    // Then legions have visited and left all lanes.
    const bool isFinished = countUsedUpLanes(places.stateOf(shardID)) >= kLanesOfASacredSpace;
    // If even one lane still holds a legion, the space counts as full, not as finished.
    return isFinished ? Loc::Error::key_SacredSpaceEntryFail_Finished()
                      : Loc::Error::key_SacredSpaceEntryFail_NoSpace();
}

int getSacredSpaceExpiryTimeLeftInSeconds(const ClientUserData& user)
{
    const ServerClock& clock = user.context.serverClock;
    // A visit that ends exactly now is already over and gives -1, not 0.
    const bool isOver = user.sacredSpaceExpiryDate <= clock.getCurrentSystemTime();
    return isOver ? -1 : int(clock.secondsUntil(user.sacredSpaceExpiryDate));
}
