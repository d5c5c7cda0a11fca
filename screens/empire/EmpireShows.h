#pragma once

#include "base/DateTime.h"
#include "model/rules/SenateEnums.h"
#include "screens/empire/map/EmpireLooks.h"

#include <QColor>
#include <QRectF>

#include <optional>
#include <vector>

class ClientUserData;
struct SettlementMapData;
struct VillageMapData;
class EmpireVillages;

// What the empire map shows of all that the client knows: plain records, worked out anew after each change.

/// The ground of a place tells whose it is: a house's colour, sand for others. Free land shows through its region's
/// colour, and what can't be entered is dark. The alpha tells how much of the land is covered.
/// `xyID` 0 is wild land.
QColor landColour(const EmpireVillages& empire, const ClientUserData& user, int32_t xyID);

/// A region's colour as a map's paper takes it.
QColor regionColour(int provinceLevel);
QColor houseColour(SenateGods god);

/// The picture of a place, by its name on the map's sheet.
std::string placePicture(const EmpireVillages& empire, const VillageMapData& place);
/// Who waits at an invasion marker: on land on foot, at sea in a ship.
std::string invadersPicture(const EmpireVillages&, int32_t markerID);
std::string villagePicture(const SettlementMapData& settlement);
/// "City", "Stronghold"
std::string nameOfKind(int64_t shardID);

/// Where an army stands that has arrived, also among others.
std::optional<QPointF> standOf(const EmpireVillages& empire, int64_t moverID, DateTime now);

std::vector<PlaceLook> looksOfPlaces(const EmpireVillages& empire, const ClientUserData& user);
/// Who is on his way within `area`, and who stands at a place there, as one figure for each side.
std::vector<TravellerLook> looksOfTravellers(const EmpireVillages& empire, const ClientUserData& user, DateTime now,
                                             const QRectF& area);

/// What the number beneath a figure counts, and what its bar shows: "Places for cohorts: 5", "Marching fort: 80%". A
/// legion that has lost all its men keeps both, so that is said, too. Empty where nothing is written.
std::string tellCount(const TravellerLook& traveller);

/// None while he stands, or for nobody.
std::optional<Way> wayOf(const EmpireVillages& empire, int64_t moverID, DateTime now);

/// Where a place or an invasion's marker lies; none for what the map doesn't know.
std::optional<QPointF> pointOnMap(const EmpireVillages& empire, int64_t shardID);
