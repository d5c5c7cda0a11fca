#include "model/actions/DonateGloryToHouse.h"

#include "base/Find.h"
#include "model/city/Glory.h"
#include "model/rules/GloryRules.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

using enum ErrorCodes;

ErrorCodes DonateGloryToHouse::check(const Shard& shard, const Player& player, const Places& places,
                                     const Alliances& alliances, const Moment& moment, const Params& request)
{
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    if (!IsGloryDonationPercentageValid(request.percent)) return ERROR_CODE_GLORY__INVALID_PERCENT;
    const auto ownSlot = shard.getUserShardResources(player.userID);
    if (!ownSlot || !ownSlot->HasAuthorityToEvictOtherPlayers()) return ERROR_CODE_GLORY__INVALID_DONATOR;
    if (shard.variables().VAR1_GloryDonationMode() != GloryDonationMode::none)
        return ERROR_CODE_GLORY__DONATION_NOT_READY;
    const int glory = places.stateOf(shard.ShardID).glory;
    if (glory < 1) return ERROR_CODE_GLORY__NO_GLORY;
    const std::vector<SenateGods> presentHouses = getHousesPresent(shard, alliances);
    const std::vector<SenateGods> chosenHouses = getGloryDonationHousesFromByte(uint8_t(request.houseByte));
    const auto isPresent = [&](SenateGods god) { return contains(presentHouses, god); };
    if (chosenHouses.empty() || !std::ranges::all_of(chosenHouses, isPresent))
        return ERROR_CODE_GLORY__NO_HOUSE_MEMBERS;
    // The glory must suffice for all houses present, even if only some are chosen.
    if (!HasEnoughGloryToDistributeAcrossAllHouses(glory, int(presentHouses.size()), request.percent))
        return ERROR_CODE_GLORY__NOT_ENOUGH_GLORY;
    if (places.isHostileLegionBlockingGloryCollection(shard.ShardID, moment.now))
        return ERROR_CODE_GLORY__BLOCKED_BY_ENEMY_LEGIONS;
    const bool isTooLate =
        moment.gloryRoundEnds != DateTime() &&
        moment.now + getGloryDurationFromPercentInHours(request.percent) * 1h > moment.gloryRoundEnds;
    return isTooLate ? ERROR_CODE_GLORY__ARRIVES_TOO_LATE : kAccepted;
}

void DonateGloryToHouse::grant(const Shard& shard, const Places& places, const Params& request, ReturnData& reply)
{
    const int numHouses = int(getGloryDonationHousesFromByte(uint8_t(request.houseByte)).size());
    reply.percent = request.percent;
    reply.housesByte = uint8_t(request.houseByte);
    reply.amountPerHouse =
        GetNumGloryToGivePerHouseBasedOnPercentage(places.stateOf(shard.ShardID).glory, request.percent, numHouses);
    reply.endTickTime = shard.gameTick() + getGloryDurationFromPercentInMS(request.percent);
}

void DonateGloryToHouse::apply(Shard& shard, int64_t userID, const ReturnData& granted)
{
    ShardVariables variables = shard.variables();
    variables.set_VAR1_GloryDonationMode(GloryDonationMode::inDelivery);
    variables.set_VAR1_GloryDonationPercent(uint8_t(granted.percent));
    variables.set_VAR4_GloryDonationAmountPerHouse(granted.amountPerHouse);
    variables.set_VAR5_GloryDonationEndTime(granted.endTickTime);
    variables.set_VAR1_GloryDonationHouses(granted.housesByte);
    variables.set_VAR4_GloryDonationUser(ShardIdentifier::getBaseUserIDfromFullUserID(userID));
}
