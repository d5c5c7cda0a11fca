#pragma once

#include "model/rules/SenateEnums.h"

#include <cstdint>
#include <string>

class Client;
class ClientUserData;
class EmpireAlliances;

/// The data of the world's epoch banner.
struct EpochNow {
    int32_t epoch = 1;
    int32_t round = 0;
    SenateGods leader = SenateGods::none;  // the house with the most glory; after the end, the winner
    bool isLastRound = false;              // the best house needs only this round to win the world's last epoch

    bool hasJustBegun = false;  // the last round has ended the epoch before

    bool operator==(const EpochNow&) const = default;
};
EpochNow readEpoch(const ClientUserData& user, const EmpireAlliances& alliances);

/// For example "2d 3h"; at least a minute.
std::string timeLeftInRound(const Client& client);
/// For example "The glory round ends in 2d 3h."; empty if the end is unknown.
std::string describeRoundEnd(const Client& client);
