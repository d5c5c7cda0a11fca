#pragma once

#include "model/actions/Deed.h"
#include "model/politics/Alliances.h"
#include "model/records/PoliticsCalls.h"

/// Casts a member's vote for the leader of the alliance.
struct CastPrincepsVote : DeedOf<CastPrincepsVoteParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static void grant(Alliances& alliances, Player& player, const Params& request);
};

/// Decisions of the Princeps and the deputies about members, applicants and entry rules.
struct AllianceMemberStatusChange : DeedOf<AllianceMemberStatusChangeParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static void grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request);
};
