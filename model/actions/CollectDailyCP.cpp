/*
 * Pays a player command points for the collection cargoes recorded in their slot of the shard,
 * where grant raises the bonus and apply then sets the slot's collected flag, which makes the next
 * check refuse.
 */
#include "model/actions/CollectDailyCP.h"

#include "model/rules/CommandPoints.h"
#include "model/rules/GameSettings.h"
#include "model/shard/PlayerSlots.h"

using enum ErrorCodes;

ErrorCodes CollectDailyCP::check(const Shard& shard, const Player& player, const Params&)
{
    const auto slot = shard.getUserShardResources(player.userID);
    if (!slot) return ERROR_CODE_COLLECTDAILYCP__NOT_IN_CITY;
    if (slot->SR1_CollectedCP()) return ERROR_CODE_COLLECTDAILYCP__ALREADY_COLLECTED;
    if (countCollectionCargoes(*slot) < 1) return ERROR_CODE_COLLECTDAILYCP__NO_CARGOES_COLLECTED;
    // At the cap one more reward is granted, which raises the bonus above the cap.
    return player.commandPointBonus > GameSettings::CommandPointsBonusCap ? ERROR_CODE_COLLECTDAILYCP__BONUSATCAP
                                                                          : kAccepted;
}

void CollectDailyCP::grant(const Shard& shard, Player& player)
{
    // The slot is dereferenced without a test, because check has already refused players who have
    // none, and the count is at least 1 for the same reason.
    const int cargoes = countCollectionCargoes(*shard.getUserShardResources(player.userID));
    player.commandPointBonus += getCommandPointsFromCollectionCargoes(cargoes);
}

void CollectDailyCP::apply(Shard& shard, int64_t userID, const ReturnData&)
{
    if (auto slot = shard.getUserShardResources(userID)) slot->set_SR1_CollectedCP(true);
}
