#pragma once

#include "base/DateTime.h"

#include <string>

class Turn;
class World;
struct Citizen;

/// How long neighbours are silent after a letter or a line of chat. The next one comes in the evening after next, which
/// can be a little earlier.
constexpr auto kPauseOfNeighbours = 44h;

/// Writes a letter to a player in the name of the turn's citizen. `text` is the name of its text, whose values are the
/// names of the reader, of the sender and of the subject: an alliance or a player of whom the letter tells.
void writeLetter(Turn& turn, Citizen& reader, const std::string& title, const std::string& text,
                 const std::string& subject = {});
/// Returns whether the player is there to read a letter, and hasn't got one within two days.
bool mayWriteTo(World& world, const Citizen& reader);
