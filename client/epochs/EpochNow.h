#pragma once

#include "model/rules/SenateEnums.h"

#include <cstdint>
#include <string>

class Client;
class ClientUserData;
class EmpireAlliances;

/// What the banner of the player's world shows.
struct EpochNow {
    int32_t epoch = 1;
    int32_t round = 0;
    SenateGods leader = SenateGods::none;  // of the house with most glory; in the end, of the one that has won
    bool isLastRound = false;              // of the last epoch: the world ends with it

    bool operator==(const EpochNow&) const = default;
};
EpochNow readEpoch(const ClientUserData& user, const EmpireAlliances& alliances);

/// "2 days 3 hours", at least a minute.
std::string timeLeftInRound(const Client& client);
/// "The glory round ends in 2 days 3 hours."; empty where nobody knows when.
std::string tellRoundsEnd(const Client& client);
