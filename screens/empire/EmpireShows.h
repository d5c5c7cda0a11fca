#pragma once

#include "base/DateTime.h"
#include "screens/empire/map/EmpireLooks.h"

#include <QColor>
#include <QRectF>

#include <optional>
#include <vector>

class ClientUserData;
struct CommonMapShardData;
struct VillageMapData;
class EmpireVillages;

// What the empire map shows of all that the client knows: plain records, worked out anew after each change.

/// The ground of a place tells whose it is: a house's colour, sand for others, and what can't be entered is dark.
/// `xyID` 0 is wild land.
QColor landColour(const EmpireVillages& empire, const ClientUserData& user, int32_t xyID);
/// Seen from far away: by region.
QColor provinceColour(const EmpireVillages& empire, int provinceID);

/// A region's colour as a map's paper takes it.
QColor regionColour(int provinceLevel);

/// The picture of a place, by its name on the map's sheet.
std::string placePicture(const VillageMapData& place);
std::string villagePicture(const CommonMapShardData& settlement);
/// "City", "Stronghold"
std::string nameOfKind(int64_t shardID);

std::vector<PlaceLook> looksOfPlaces(const EmpireVillages& empire, const ClientUserData& user);
/// Who is on his way within `area`, and who stands at a place there, as one figure for each side.
std::vector<TravellerLook> looksOfTravellers(const EmpireVillages& empire, const ClientUserData& user, DateTime now,
                                             const QRectF& area);

/// Where a place or an invasion's marker lies; none for what the map doesn't know.
std::optional<QPointF> pointOnMap(const EmpireVillages& empire, int64_t shardID);
