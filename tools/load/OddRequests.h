#pragma once

#include "tools/load/Filling.h"

/// Sends every call many times with odd, invalid and overlong values, and prints the longest time that each call has
/// taken. No request may delay the other players by more than 50 ms.
void sendOddRequests(const std::filesystem::path& folder, const std::vector<Guest>& guests, int requestsOfEachCall);
