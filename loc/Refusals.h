#pragma once

#include "model/actions/Figures.h"
#include "model/records/AccountReplies.h"
#include "model/rules/ErrorCodes.h"

#include <string>

struct Player;

/// The text of a refusal for players: the reason, then a way to solve the problem. Codes without a text use that of the
/// server, or else a general sentence with the number of the code, which the support asks for.
std::string explainRefusal(ErrorCodes code, const std::string& serverText = {});

/// Coins and imperial points have a limit. If the player can't pay because the price is above it, saving doesn't
/// help: returns a text that names the research that raises the limit. Otherwise returns an empty one. Without a price
/// (0) this only concerns players who can't have any imperial points yet.
std::string adviseToRaiseLimit(ErrorCodes code, const Player& player, double price = 0);

/// Like explainRefusal, but with figures if there is a text that contains them: "It arrives in 4h 12m."
std::string explain(ErrorCodes code, const Figures& figures);
/// Advises a player who can't pay because of a limit to raise it, and otherwise explains the refusal. If the player
/// can't pay, the first figure is the price.
std::string explain(ErrorCodes code, const Player& player, const Figures& figures);

/// Explains a refusal of the account server in the chosen language, without the number of its code. If there is no
/// translation, this is the server's own sentence; if a form was filled in incorrectly, its sentence about the field.
std::string explainWithoutCode(const ProfileResponse& answer);

/// The code of the refusal, followed by the same text, for message boxes.
std::string explainRefusal(const ProfileResponse& answer);
