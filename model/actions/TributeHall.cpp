/*
 * Senators collect goods from a shelf when the turn of their row comes, and vote on two of the
 * shelves. `turnAfterRestocking` builds a fresh `TributeTurn`; collecting clears its time and
 * voting fills its vote members, so neither can be repeated until a new turn is stored. The
 * contents of the shelves come from the settings in `Moment`, which this code only reads.
 */
#include "model/actions/TributeHall.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "model/city/Wharves.h"
#include "model/politics/SenateStructure.h"

using enum ErrorCodes;
using enum Commodities;

namespace {

constexpr auto kTimeBetweenRows = 15min;

}

auto voteOf(int slot) -> Commodities TributeTurn::*
{
    if (slot == kThirdShelf) return &TributeTurn::voteType3;
    return slot == kFourthShelf ? &TributeTurn::voteType4 : nullptr;
}

std::span<const Commodities> getTributeHallVoteCommodities(int slot)
{
    // The most valuable goods come last, and are on no shelf.
    constexpr size_t kNumForThirdShelf = 29;   // up to marble
    // Both lists begin at the start of the display order, so the fourth shelf offers the 29
    // choices of the third and ten more. The order needs at least 39 entries, as `first` doesn't
    // check its length.
    constexpr size_t kNumForFourthShelf = 39;  // up to ivory
    if (slot == kThirdShelf) return getCombinedDisplayOrder().first(kNumForThirdShelf);
    return slot == kFourthShelf ? getCombinedDisplayOrder().first(kNumForFourthShelf) : std::span<const Commodities>();
}

TributeTurn turnAfterRestocking(const Senate& senate, int64_t userID, DateTime restocked)
{
    // Starts from a new record, so votes and times of the previous turn aren't carried over.
    TributeTurn turn;
    if (const SenateNode* seat = SenateStructure::getNode(senate.seatOf(userID))) {
        turn.allocatedRow = seat->y;
        // Row 0 can collect at once, row 3 after 45 minutes.
        turn.nextCollectionTime = restocked + seat->y * kTimeBetweenRows;
    }
    return turn;
}

bool CanCollectFromTributeHall(const Player& player, DateTime now)
{
    // An empty time means that there is no turn. Without the first test it would pass for a time
    // long gone.
    return player.tribute.nextCollectionTime != DateTime() && player.tribute.nextCollectionTime <= now;
}

ErrorCodes CollectTribute::check(const Senate& senate, const Player& player, const Store& store, const Moment& moment,
                                 const Params& request)
{
    // The turn is stored with the player and the seat with the senate, so a stored turn alone
    // isn't enough.
    if (!senate.isSeated(player.userID)) return ERROR_CODE__TRIBUTEHALL_COLLECTCOMMODITIES__NO_PERMISSION;
    if (!CanCollectFromTributeHall(player, moment.now)) return ERROR_CODE__TRIBUTEHALL_COLLECTCOMMODITIES__NOT_READY;
    const Commodities commodity = valueAt(moment.settings.TributeHall_Slot_Commodity, request.slot);
    if (commodity == nothing) return ERROR_CODE__TRIBUTEHALL_COLLECTCOMMODITIES__NOT_ELIGIBLE;
    // The hall may have been restocked since the player looked at it.
    if (request.commodity != nothing && request.commodity != commodity) return ERROR_CODE_GENERIC_MISMATCHED_VALUES;
    if (moment.settings.TributeHall_Slot_CurrentAmount[request.slot] < 1)
        return ERROR_CODE__TRIBUTEHALL_COLLECTCOMMODITIES__NO_COMMODITIES;
    // Room for a single unit is enough, even if the shelf holds more. `grant` therefore reports
    // what `put` returns, not the amount on the shelf.
    return store.roomFor(commodity) < 1 ? ERROR_CODE_CREATE_WORKER_COMMAND__NO_SPACE_FOR_COMMODITIES : kAccepted;
}

void CollectTribute::grant(Player& player, Store& store, const Moment& moment, const Params& request, ReturnData& reply)
{
    const auto slot = size_t(request.slot);
    reply.thisShardID = request.thisShardID;
    reply.commodity = moment.settings.TributeHall_Slot_Commodity[slot];
    reply.amount = int32_t(store.put(reply.commodity, moment.settings.TributeHall_Slot_CurrentAmount[slot]));
    // Uses the same step as the receiver of the reply. It ends only this senator's turn; the
    // shelf's amount in the settings stays as it is.
    apply(player, reply);
}

/// Ends the turn until the hall is restocked.
void CollectTribute::apply(Player& player, const ReturnData&) { player.tribute.nextCollectionTime = {}; }

ErrorCodes CastTributeVote::check(const Senate& senate, const Player& player, const Params& request)
{
    const auto vote = voteOf(request.slot);
    if (!vote) return ERROR_CODE__TRIBUTEHALL_CASTVOTE__INVALID_SLOT;
    if (!senate.isSeated(player.userID)) return ERROR_CODE__TRIBUTEHALL_CASTVOTE__NOT_IN_SENATE;
    if (request.slot == kFourthShelf && !SenateStructure::isNodeIDInUpperOrCircle(senate.seatOf(player.userID)))
        return ERROR_CODE__TRIBUTEHALL_CASTVOTE__TOO_LOW_IN_SENATE;
    // Each shelf has its own vote, so a vote for the third one doesn't use up that for the fourth.
    if (player.tribute.*vote != nothing) return ERROR_CODE__TRIBUTEHALL_CASTVOTE__ALREADY_VOTED;
    const auto choice = getTributeHallVoteCommodities(request.slot);
    return contains(choice, request.commodity) ? kAccepted : ERROR_CODE__TRIBUTEHALL_CASTVOTE__INVALID_COMMODITY;
}

void CastTributeVote::grant(Player& player, const Params& request)
{
    // `voteOf` must not return nullptr here, which `check` ensures by rejecting slots without a
    // vote.
    player.tribute.*voteOf(request.slot) = request.commodity;
}

Undo CastTributeVote::predict(Player& player, const Params& request)
{
    grant(player, request);
    // `check` accepts a vote only while the member is `nothing`, so resetting it to `nothing`
    // restores the former state. The slot is copied because the undo can run after the request is
    // gone.
    return [slot = request.slot](Player& player) { player.tribute.*voteOf(slot) = nothing; };
}
