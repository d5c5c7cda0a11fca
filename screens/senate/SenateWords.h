#pragma once

#include "ui/Text.h"

class Client;

// Texts and figures that several panels of the senate show.

using ui::hint;  // for the senate's panels, most of which have hints

/// Returns the hourly part of a daily amount, as "1.42" or "3.8K".
ui::Text perHour(double perDay);
/// Returns the hourly price of a seat in this row, and what the senator's days in the circle have added: "250 + 50".
ui::Text seatCost(int row, int daysInCircle);
/// Returns the player's senate points as the top bar writes them.
ui::Text senatePoints(const Client& client);
