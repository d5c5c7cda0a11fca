#pragma once

#include "tools/load/Filling.h"

/// Sends every call again and again with odd, false and overlong values, as nobody's client would, and prints those
/// that took longest: no request of one stranger may hold everybody up for more than 50 ms.
void askOddly(const std::filesystem::path& folder, const std::vector<Guest>& guests, int requestsOfEachCall);
