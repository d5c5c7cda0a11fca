#pragma once

#include "model/actions/Deed.h"
#include "model/politics/Alliances.h"
#include "model/records/PoliticsCalls.h"

/// Founds an alliance, which the player leads.
struct CreateAlliance : DeedOf<CreateAllianceParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static void grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);

    /// Checks the rules for a name, except whether it is taken.
    static ErrorCodes checkName(std::string_view name);
};

/// Joins an alliance, applies to it or withdraws the application, depending on the alliance's entry rules and on
/// whether the player has applied already.
struct JoinAlliance : DeedOf<JoinAllianceParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static void grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request);
};

struct LeaveAlliance : DeedOf<LeaveAllianceParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment);
    static void grant(Alliances& alliances, Player& player, const Moment& moment);
};
