#pragma once

#include "model/politics/Alliances.h"
#include "model/politics/Senate.h"
#include "model/rules/Player.h"

// A senator's power with the gods, and the costs and yield of a seat.

int getActivePower(const Player& player, SenateGods god);
bool isGodActive(const Player& player, SenateGods god);
int numActiveGods(const Player& player);
/// Deactivating a god sets the power with this god to 0.
void setGodActive(Player& player, SenateGods god, bool isActive);
void setGodPower(Player& player, SenateGods god, int power);
/// The maximum power with a god. It is higher for the god of the senator's own house while that god rules.
int getPowerCap(const Player& player, SenateGods god, SenateGods house, SenateGods rulingGod);
/// The power that worship of an active god adds each day: its level.
int getDailyPower(const Player& player, SenateGods god);
/// Adds power with each active god up to its maximum; `amount` returns how much. Power above the maximum is kept.
void addPower(Player& player, const Senate& senate, const Alliances& alliances,
              int (*amount)(const Player&, SenateGods));

/// The senate points that the player's present place costs per day, and those that another seat would cost.
int GetSenatePointsPerDay(const Senate& senate, const Player& player);
int GetSenatePointsPerDayForSeat(const Senate& senate, const Player& player, int seat);
/// The amount by which the price of a seat in this row rises with each day that the player spends in the circle.
int getDailyRise(const Player& player, int row);

/// The number of hours that the player's senate points last. The price of a seat in the circle rises every midnight.
int64_t countPaidHours(const Senate& senate, const Player& player, DateTime now);

/// How long the player has to wait after an action, and after a bribe.
std::chrono::hours pauseAfterSenateAction(const Player& player);
std::chrono::hours pauseAfterBribe(const Player& player);
/// The times from which the player can act again, and bribe the gods again.
DateTime nextSenateAction(const Player& player);
DateTime nextBribe(const Player& player);

/// Copies the player's data to the player's seat, where all players see it. Call it after changes of gods, rank or
/// alliance.
void copyToSenate(Senate& senate, const Player& player, const Alliances& alliances);
/// Copies data from the player's seat to the player: the power after attacks and donations of others, and the imperial
/// points per day. A player who has left the senate loses all power and the seat's imperial points.
void copyFromSenate(const Senate& senate, Player& player, int currentEpoch);
