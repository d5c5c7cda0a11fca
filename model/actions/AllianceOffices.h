#pragma once

#include "model/Topic.h"
#include "model/actions/Moment.h"
#include "model/politics/Alliances.h"
#include "model/records/PoliticsCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"

/// A member says who shall lead his alliance.
struct CastPrincepsVote {
    using Params = CastPrincepsVoteParams;
    using ReturnData = CastPrincepsVote_ReturnData;
    static constexpr Topic topic = Topic::Alliance;

    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static ErrorCodes grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request);
};

/// What Princeps and deputies decide about members, applicants and who may join.
struct AllianceMemberStatusChange {
    using Params = AllianceMemberStatusChangeParams;
    using ReturnData = AllianceMemberStatusChange_ReturnData;
    static constexpr Topic topic = Topic::Alliance;

    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static ErrorCodes grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request);
};
