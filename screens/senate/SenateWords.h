#pragma once

#include "ui/Text.h"

class Client;

// Words and figures that several panels of the senate show.

using ui::hint;
/// Of so many a day, an hour's part: "1.42" or "3.8K".
ui::Text perHour(double aDay);
/// The price of a seat of that row, and what the days in the circle have added to it: "250 + 50".
ui::Text seatCost(int row, int daysInCircle);
/// His senate points, as the top bar writes them.
ui::Text senatePoints(const Client& client);
