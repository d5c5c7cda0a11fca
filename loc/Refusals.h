#pragma once

#include "model/actions/Figures.h"
#include "model/records/AccountReplies.h"
#include "model/rules/ErrorCodes.h"

#include <string>

struct Player;

/// A refusal as a player reads it: what is wrong, then what helps. For a code without words of its own it is what the
/// server says, and without that either a plain sentence with the code's number, which our support asks for.
std::string explainRefusal(ErrorCodes code, const std::string& serverText = {});

/// Why he can't pay with imperial points when he can't hold any yet: it names the research that lets him. Empty for
/// other refusals, and for whoever only has too few.
std::string explainNoPointsYet(ErrorCodes code, const Player& player);

/// The same with figures, where the game has words for them: "It arrives in 4h 12m."
std::string explain(ErrorCodes code, const Figures& figures);

/// An account server's refusal in the player's language; the server's own sentence where the game has no words.
std::string wordsOf(const ProfileResponse& answer);

/// The same with its code, as a box shows it. Of a form that was filled in wrongly it says which field.
std::string explainRefusal(const ProfileResponse& answer);
