#pragma once

#include "model/politics/Alliances.h"
#include "model/politics/Senate.h"
#include "model/rules/Player.h"

// What a senator has besides his place: gods who lend him power, and what his seat brings him and costs him.

int getActivePower(const Player& player, SenateGods god);
bool isGodActive(const Player& player, SenateGods god);
int numActiveGods(const Player& player);
/// Who turns away from a god loses the power that he has with him.
void setGodActive(Player& player, SenateGods god, bool isActive);
void setGodPower(Player& player, SenateGods god, int power);
/// The most power that a god lends him; more for his own house while its god rules.
int getPowerCap(const Player& player, SenateGods god, SenateGods house, SenateGods rulingGod);
/// That much more with each active god, as far as there is room. What lies above the cap already stays.
void addPower(Player& player, const Senate& senate, const Alliances& alliances,
              int (*amount)(const Player&, SenateGods));

/// Senate points a day: at his place, and on another seat.
int GetSenatePointsPerDay(const Senate& senate, const Player& player);
int GetSenatePointsPerDayForSeat(const Senate& senate, const Player& player, int seat);

/// How many hourly bills the player's senate points will pay. A seat of the circle grows dearer every midnight.
int64_t countPaidHours(const Senate& senate, const Player& player, DateTime now);

/// When he may act again, and when the gods take coins again.
DateTime nextSenateAction(const Player& player);
DateTime nextBribe(const Player& player);

/// Everybody sees at his place what he has by now: after each change of his gods, his rank and his alliance.
void showInSenate(Senate& senate, const Player& player, const Alliances& alliances);
/// The other way round, after others have changed his place: their attacks and gifts, and what his seat brings. Who has
/// no place any more keeps nothing.
void followPlace(const Senate& senate, Player& player, int currentEpoch);
