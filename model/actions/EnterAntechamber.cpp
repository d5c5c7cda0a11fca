#include "model/actions/EnterAntechamber.h"

#include <algorithm>

using enum ErrorCodes;

ErrorCodes EnterAntechamber::check(const Senate& senate, const Player& player, const Moment& moment, const Params&)
{
    if (std::ranges::find(senate.antechamber, player.userID, &SenateAntechamberData::userID) !=
        senate.antechamber.end())
        return ERROR_CODE_SENATE__ALREADY_IN_SENATE;
    return player.rank < moment.settings.SenateEntryRank ? ERROR_CODE_SENATE__RANK_TOO_LOW : kAccepted;
}

ErrorCodes EnterAntechamber::grant(Senate& senate, Player& player, const Moment& moment, const Params&,
                                   ReturnData& reply)
{
    SenateAntechamberData& entry = senate.antechamber.emplace_back();
    entry.userID = player.userID;
    entry.rank = player.rank;
    entry.entryDate = moment.now;
    reply.antechamber = senate.antechamber;
    reply.numInAntechamber = int32_t(senate.antechamber.size());
    return kAccepted;
}

void EnterAntechamber::apply(Senate& senate, const ReturnData& reply)
{
    if (reply.antechamber) senate.antechamber = *reply.antechamber;
}
