#include "screens/senate/SenateWords.h"

#include "client/Client.h"
#include "client/hud/TopBar.h"
#include "client/player/ClientUserData.h"
#include "loc/Numbers.h"
#include "model/politics/SenateStructure.h"

ui::Text perHour(double perDay)
{
    const double hourly = perDay / 24;
    if (hourly >= 1000) return ShortenValString(hourly);
    std::string text = FormatDecimal(hourly);  // always with two decimals
    while (text.ends_with('0')) text.pop_back();
    if (text.ends_with('.') || text.ends_with(',')) text.pop_back();
    return text;
}

ui::Text seatCost(int row, int daysInCircle)
{
    const int added = daysInCircle * SenateStructure::GetSenatePointDayCost(row);
    return perHour(SenateStructure::GetSenatePointRowCost(row)) + (added > 0 ? " + " + perHour(added) : ui::Text());
}

ui::Text senatePoints(const Client& client)
{
    return GetShortTopBarCount(client.user, Commodities::SenatePoints).theString;
}
