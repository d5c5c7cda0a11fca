#pragma once

#include "model/rules/CardEnums.h"

#include <random>
#include <vector>

/// What is in a pack of the shop: five cards. For dearer kinds each is drawn more than once, and the rarest counts.
std::vector<Cards> openPack(CardPacksEnum kind, int playerRank, std::mt19937& random);
