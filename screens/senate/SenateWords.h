#pragma once

#include "client/ClientEnums.h"
#include "ui/Text.h"

class Client;

// Words and figures that several panels of the senate show.

/// "Lower chamber", "Second ring"; nothing for no place.
ui::Text getSenatePositionName(ClientSenateLocation location);
/// Of so many a day, an hour's part: "1.42" or "3.8K".
ui::Text perHour(double aDay);
/// His senate points, as the top bar writes them.
ui::Text senatePoints(const Client& client);
