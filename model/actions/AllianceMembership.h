#pragma once

#include "model/Topic.h"
#include "model/actions/Moment.h"
#include "model/politics/Alliances.h"
#include "model/records/PoliticsCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"

/// The player founds an alliance and leads it.
struct CreateAlliance {
    using Params = CreateAllianceParams;
    using ReturnData = CreateAlliance_ReturnData;
    static constexpr Topic topic = Topic::Alliance;

    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static ErrorCodes grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request);

    /// What a name must be, whoever else has it.
    static ErrorCodes checkName(std::string_view name);
};

/// The player joins an alliance, applies to it, or takes his application back, whichever the alliance and he are about.
struct JoinAlliance {
    using Params = JoinAllianceParams;
    using ReturnData = JoinAlliance_ReturnData;
    static constexpr Topic topic = Topic::Alliance;

    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static ErrorCodes grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request);
};

struct LeaveAlliance {
    using Params = LeaveAllianceParams;
    using ReturnData = LeaveAlliance_ReturnData;
    static constexpr Topic topic = Topic::Alliance;

    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment);
    static ErrorCodes grant(Alliances& alliances, Player& player, const Moment& moment);
};
