#pragma once

#include "base/DateTime.h"
#include "model/rules/SenateEnums.h"
#include "screens/empire/map/EmpireLooks.h"

#include <QColor>
#include <QRectF>

#include <optional>
#include <vector>

class ClientUserData;
class EmpireVillages;
struct SettlementMapData;
struct VillageMapData;

// What the empire map shows, as plain records. They are made anew after each change.

/// Returns the colour of a place's ground: that of its owner's god, a pale one for owners without a god's house, a
/// thin colour of the region for free land, grey for closed land. The alpha tells how strongly it covers the picture of
/// the land. `xyID` 0 is wild land.
QColor landColour(const EmpireVillages& empire, const ClientUserData& user, int32_t xyID);

/// Colours in the map's tones. `provinceLevel` is one of ProvinceZones, as a province's level tells its region.
QColor regionColour(int provinceLevel);
QColor houseColour(SenateGods god);

/// Returns the kind of a place that isn't a village.
PlaceLook::Kind kindOf(const VillageMapData& place);
/// Return the name of a place's or village's picture on the map's sheet, without a folder.
std::string placePicture(const VillageMapData& place);
std::string villagePicture(const SettlementMapData& settlement);
/// Returns the sprite, with its folder, of the invaders at a marker: on foot, or in a ship at sea.
std::string invadersPicture(const EmpireVillages& empire, int32_t markerID);
/// Returns a village's level. It grows with the imperial points that a capture has to exceed; 0 = too few for a level.
int villageLevel(const SettlementMapData& settlement);

/// Returns where an army stands, also as part of a group; none while it marches.
std::optional<QPointF> standingPointOf(const EmpireVillages& empire, int64_t moverID, DateTime now);
/// Returns where armies stand, one point for all of a side at a place.
std::vector<QPointF> standingArmies(const EmpireVillages& empire, DateTime now);

std::vector<PlaceLook> looksOfPlaces(const EmpireVillages& empire, const ClientUserData& user);
/// Returns the travellers within `area`, and at each place one figure for all friendly armies and one for all hostile
/// ones.
std::vector<TravellerLook> looksOfTravellers(const EmpireVillages& empire, const ClientUserData& user, DateTime now,
                                             const QRectF& area);

/// Explains the number, the bar and the red ring below a figure: "Places for cohorts: 5", "Marching fort: 80%",
/// "Enemy". Also tells when a legion has no men left, as none of them shows that. Empty where there is nothing to
/// explain.
std::string describeCount(const TravellerLook& traveller);

/// Returns a traveller's route; none while it stands.
std::optional<Route> routeOf(const EmpireVillages& empire, int64_t moverID, DateTime now);

/// Returns the position of a place or an invasion's marker; none for an unknown one.
std::optional<QPointF> pointOnMap(const EmpireVillages& empire, int64_t shardID);
