#pragma once

#include "model/actions/Deed.h"
#include "model/politics/Alliances.h"
#include "model/records/PoliticsCalls.h"

/// A member says who shall lead his alliance.
struct CastPrincepsVote : DeedOf<CastPrincepsVoteParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static void grant(Alliances& alliances, Player& player, const Params& request);
};

/// What Princeps and deputies decide about members, applicants and who may join.
struct AllianceMemberStatusChange : DeedOf<AllianceMemberStatusChangeParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static void grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request);
};
