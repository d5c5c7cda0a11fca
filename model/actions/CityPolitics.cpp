#include "model/actions/CityPolitics.h"

#include "model/city/Council.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Quests.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

using enum ErrorCodes;
using enum CityLeaderActions;

namespace {

// The time between the decision and the eviction in milliseconds, as game time is counted.
constexpr int64_t kNoticeForInactive = GameSettings::EVICTION_INACTIVITY_DAYS * 24h / 1ms;
constexpr int64_t kNoticeForUnwanted = GameSettings::EVICTION_KICK_DAYS * 24h / 1ms;

/// Returns nothing if the slot belongs to another user now.
std::optional<ShardResources> targetOf(const Shard& shard, int slotID, int64_t userID)
{
    const auto slot = shard.getShardResourcePtr(slotID);
    return userID > 0 && slot && slot->SR8_UserID() == userID ? slot : std::nullopt;
}

}

ErrorCodes CastCityVote::check(const Shard& shard, const Player& player, const Moment& moment, const Params& request)
{
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    if (!ShardIdentifier::isPlayerShard(shard.ShardID)) return ERROR_CODE_CITYVOTE__WRONG_SHARD_TYPE;
    const auto ownSlot = shard.getUserShardResources(player.userID);
    if (!ownSlot) return ERROR_CODE_CITYVOTE__USER_NOT_IN_SHARD;
    const auto target = targetOf(shard, request.slotID, request.targetUserID);
    if (!target) return ERROR_CODE_CITYVOTE__INVALID_TARGETPLAYER_PRESENCE;
    if (player.rank < GameSettings::CITY_VOTE_MIN_RANK) return ERROR_CODE_CITYVOTE__RANK_TOO_LOW;
    if (ownSlot->SR2_VotesToCast() < 1) return ERROR_CODE_CITYVOTE__NO_VOTES_TO_CAST;
    return target->SR2_CurrentVotes() >= GameSettings::CITY_VOTE_CAP ? ERROR_CODE_CITYVOTE__VOTES_AT_CAP : kAccepted;
}

void CastCityVote::grant(const Shard& shard, const Player& player, const Params& request, ReturnData& reply)
{
    const ShardResources ownSlot = *shard.getUserShardResources(player.userID);
    const ShardResources target = *targetOf(shard, request.slotID, request.targetUserID);
    const int numVotes =
        std::min<int>(ownSlot.SR2_VotesToCast(), GameSettings::CITY_VOTE_CAP - target.SR2_CurrentVotes());
    const auto leader = getCityLeader(shard);
    reply.slotID = request.slotID;
    reply.targetUserID = request.targetUserID;
    reply.currentTargetNumVotes = target.SR2_CurrentVotes() + numVotes;
    reply.numVotesRemaining = ownSlot.SR2_VotesToCast() - numVotes;
    reply.targetIsNowLeader =
        !leader || leader->ID == target.ID || reply.currentTargetNumVotes > leader->SR2_CurrentVotes();
}

void CastCityVote::apply(Shard& shard, int64_t userID, const ReturnData& granted)
{
    if (auto target = targetOf(shard, granted.slotID, granted.targetUserID)) {
        target->set_SR2_CurrentVotes(int16_t(granted.currentTargetNumVotes));
        if (granted.targetIsNowLeader) makeLeader(shard, *target);
    }
    if (auto ownSlot = shard.getUserShardResources(userID))
        ownSlot->set_SR2_VotesToCast(int16_t(granted.numVotesRemaining));
}

void CastCityVote::updateStatistics(Player& player, const Params&, const ReturnData&)
{
    count(player, Statistics::STAT_CastCityVote);
}

ErrorCodes CityLeaderAction::check(const Shard& shard, const Player& player, const Moment& moment,
                                   const Params& request)
{
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    if (!ShardIdentifier::isPlayerShard(shard.ShardID)) return ERROR_CODE_CITYLEADERACTION__WRONG_SHARD_TYPE;
    const auto ownSlot = shard.getUserShardResources(player.userID);
    if (!ownSlot) return ERROR_CODE_CITYLEADERACTION__USER_NOT_IN_SHARD;
    if (!isBetween(request.action, KickInactive, CancelKickInactivity))
        return ERROR_CODE_CITYLEADERACTION__UNKNOWN_ACTION;
    const auto target = targetOf(shard, request.slotID, request.targetUserID);
    // Actions of leaders have no code of their own for a player who has left.
    if (!target) return ERROR_CODE_CITYVOTE__INVALID_TARGETPLAYER_PRESENCE;
    const bool isForLeader = isBetween(request.action, AppointDeputy, ResignLeadership);
    const bool hasAuthority = isForLeader ? ownSlot->SR1_Status_IsLeader() : ownSlot->HasAuthorityToEvictOtherPlayers();
    if (!hasAuthority) return ERROR_CODE_CITYLEADERACTION__PERMISSION_ERROR;

    const bool isOwnSlot = target->ID == ownSlot->ID;
    const bool isDeputy = target->isDeputy();
    const bool isInactive = isCityUserInactive(*target, shard.gameTick());
    const bool isBeingEvicted = target->SR5_EvictionTimer() > 0;
    const auto allowIf = [](bool isAllowed) {
        return isAllowed ? kAccepted : ERROR_CODE_CITYLEADERACTION__PERMISSION_ERROR;
    };
    switch (request.action) {
    case KickInactive:
        if (isBeingEvicted) return ERROR_CODE_CITYLEADERACTION__ALREADY_EVICTING;
        return isInactive ? kAccepted : ERROR_CODE_CITYLEADERACTION__TARGET_NOT_INACTIVE;
    case StartKickUnwanted:  // also adds a vote to an eviction that others have started
        if (isOwnSlot) return ERROR_CODE_CITYLEADERACTION__PERMISSION_ERROR;
        return isBeingEvicted && target->SR1_EvictionReason() == KickInactive
                   ? ERROR_CODE_CITYLEADERACTION__ALREADY_EVICTING
                   : kAccepted;
    case AppointDeputy:
        if (isOwnSlot || isDeputy) return ERROR_CODE_CITYLEADERACTION__PERMISSION_ERROR;
        return deputiesOf(shard).size() >= GameSettings::NUM_MAX_DEPUTIES
                   ? ERROR_CODE_CITYLEADERACTION__TOO_MANY_DEPUTIES
                   : kAccepted;
    case RemoveDeputy: return allowIf(isDeputy);
    // When an inactive player returns, the server cancels the eviction itself.
    case CancelKickInactivity: return allowIf(isBeingEvicted && isInactive);
    default: return kAccepted;  // CancelKickUnwanted and ResignLeadership
    }
}

void CityLeaderAction::grant(Shard& shard, Player& player, const Params& request, ReturnData& reply)
{
    const ShardResources target = *targetOf(shard, request.slotID, request.targetUserID);
    int64_t timer = target.SR5_EvictionTimer();  // the game time of the eviction; 0 = none
    switch (request.action) {
    case KickInactive: timer = shard.gameTick() + kNoticeForInactive; break;
    case StartKickUnwanted: {
        const bool hasEnoughVotes = addEvictionVoter(shard, target, player.userID);
        if (hasEnoughVotes && timer == 0) timer = shard.gameTick() + kNoticeForUnwanted;
        break;
    }
    case CancelKickUnwanted: {
        const bool hasEnoughVotes = removeEvictionVoter(shard, target, player.userID);
        const bool needsVotes = target.SR1_EvictionReason() != KickInactive;
        if (needsVotes && !hasEnoughVotes) timer = 0;
        break;
    }
    case CancelKickInactivity:
        timer = 0;
        setEvictionVoters(target, {});
        break;
    default: break;  // changes an office, not the eviction
    }
    reply.action = request.action;
    reply.slotID = request.slotID;
    reply.targetUserID = request.targetUserID;
    reply.timer = timer;
    const EvictionVoters voters = getEvicterUserIDsArray(shard, target);
    reply.evictors.emplace(voters.begin(), voters.end());
}

void CityLeaderAction::apply(Shard& shard, int64_t userID, const ReturnData& granted)
{
    if (granted.action == ResignLeadership) {
        if (const auto ownSlot = shard.getUserShardResources(userID); ownSlot && ownSlot->SR1_Status_IsLeader())
            removeFromOffice(shard, *ownSlot);
        return;
    }
    auto target = targetOf(shard, granted.slotID, granted.targetUserID);
    if (!target) return;
    if (granted.action == AppointDeputy) target->set_SR1_Status_IsDeputy(true);
    else if (granted.action == RemoveDeputy) target->set_SR1_Status_IsDeputy(false);
    else target->set_SR5_EvictionTimer(granted.timer);
    if (granted.action == KickInactive || granted.action == StartKickUnwanted)
        target->set_SR1_EvictionReason(granted.action);
    EvictionVoters voters{};  // 0 = no vote; the reply may fill only the first ones
    if (granted.evictors)
        std::copy_n(granted.evictors->begin(), std::min(voters.size(), granted.evictors->size()), voters.begin());
    setEvictionVoters(*target, voters);
}
