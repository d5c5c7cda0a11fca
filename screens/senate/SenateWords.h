#pragma once

#include "ui/Text.h"

class Client;

// Words and figures that several panels of the senate show.

/// What a tooltip says.
ui::Text hint(const std::string& title, const std::string& body);
/// Of so many a day, an hour's part: "1.42" or "3.8K".
ui::Text perHour(double aDay);
/// His senate points, as the top bar writes them.
ui::Text senatePoints(const Client& client);
