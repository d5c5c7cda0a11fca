#include "screens/senate/SenateWords.h"

#include "client/Client.h"
#include "client/hud/TopBar.h"
#include "client/player/ClientUserData.h"
#include "loc/Numbers.h"
#include "model/politics/SenateStructure.h"

#include <cmath>

ui::Text perHour(double perDay)
{
    const double hourly = perDay / kHoursPerDay;
    if (hourly >= 1000) return ShortenValString(hourly);
    return withoutZeros(std::round(hourly * 100) / 100);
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
