#include "screens/senate/SenateWords.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "loc/Numbers.h"
#include "loc/texts/Senate.h"
#include "model/rules/GameSettings.h"

ui::Text getSenatePositionName(ClientSenateLocation location)
{
    using namespace Loc::Senate;
    switch (location) {
    case ClientSenateLocation::antechamber: return key_Seat_Antechamber();
    case ClientSenateLocation::lowerChamber: return key_Seat_Lower();
    case ClientSenateLocation::upperChamber: return key_Seat_Upper();
    case ClientSenateLocation::ring4: return key_Seat_Ring4();
    case ClientSenateLocation::ring3: return key_Seat_Ring3();
    case ClientSenateLocation::ring2: return key_Seat_Ring2();
    case ClientSenateLocation::ring1: return key_Seat_Ring1();
    case ClientSenateLocation::emperor: return key_Seat_Emperor();
    default: return {};
    }
}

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
