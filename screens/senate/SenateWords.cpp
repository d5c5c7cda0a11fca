#include "screens/senate/SenateWords.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "loc/Numbers.h"
#include "model/rules/GameSettings.h"

ui::Text perHour(double aDay)
{
    const double anHour = aDay / 24;
    if (anHour >= 1000) return ShortenValString(anHour, true);
    QString text = QString::number(anHour, 'f', 2);
    while (text.endsWith('0')) text.chop(1);
    if (text.endsWith('.')) text.chop(1);
    return text;
}

ui::Text senatePoints(const Client& client)
{
    return ShortenValString(client.user.senatePointLevel / GameSettings::senatePointMultiplier, true);
}
