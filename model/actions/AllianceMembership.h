#pragma once

#include "model/actions/Deed.h"
#include "model/politics/Alliances.h"
#include "model/records/PoliticsCalls.h"

/// The player founds an alliance and leads it.
struct CreateAlliance : DeedOf<CreateAllianceParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static void grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request);

    /// What a name must be, whoever else has it.
    static ErrorCodes checkName(std::string_view name);
};

/// The player joins an alliance, applies to it, or takes his application back, whichever the alliance and he are about.
struct JoinAlliance : DeedOf<JoinAllianceParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static void grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request);
};

struct LeaveAlliance : DeedOf<LeaveAllianceParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment);
    static void grant(Alliances& alliances, Player& player, const Moment& moment);
};
