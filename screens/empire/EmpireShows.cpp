/*
 * Turns what the client knows of the empire into colours and plain records for drawing, and keeps
 * nothing between calls, so a result is only as fresh as the data it was made from. For ground,
 * closed provinces are sorted out first, then the owner or the region gives a base colour, and
 * varied() shifts its brightness. Places and travellers are copied into new lists, with
 * pointOnMap() finding both ends of each journey. The colours of land and provinces need the
 * empire's map to be loaded, while pointOnMap() checks for it itself.
 */
#include "screens/empire/EmpireShows.h"

#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/ShardIdentifier.h"
#include "ui/CitySelectorItem.h"
#include "ui/Colours.h"

#include <map>

using namespace ShardIdentifier;

namespace {

const QColor kSand(224, 209, 158), kUnclaimed(196, 183, 140), kNeighbour(206, 197, 178), kOutland(168, 166, 146),
    kClosed(140, 134, 122);

/// A colour as a map's paper takes it: none is loud.
QColor onPaper(QColor pure)
{
    // Caps saturation but keeps brightness: .9 becomes .45, while .3 stays. Qt reports hue -1 for
    // greys, hence the lower bound of 0; their saturation of 0 makes that hue invisible. Alpha
    // isn't passed on, so the result is opaque.
    constexpr float strongest = .45f;
    return QColor::fromHsvF(std::max(0.f, pure.hsvHueF()), std::min(strongest, pure.hsvSaturationF()), pure.valueF());
}

/// Neighbouring grounds of one owner can still be told apart.
QColor varied(QColor colour, int32_t xyID, int provinceID)
{
    // Both numbers depend on the IDs alone, so a ground keeps its shade at each redraw. The hash
    // gives 0 to 15 and the province 0 to 10, which makes a factor of 96 to 108 percent; below
    // 100, lighter() darkens. Province 2 gives 74 % 11 = 8 and so adds 4, province 3 gives 111 %
    // 11 = 1 and adds nothing.
    const int own = int(quint32(xyID) * 2654435761u >> 12 & 15), province = provinceID * 37 % 11;
    return colour.lighter(96 + own / 2 + province / 2);
}

QColor closedColour(const EmpireVillages& empire, int provinceID)
{
    // A province that the map doesn't know counts as closed, too.
    const PolygonData* province = empire.map()->provinceData.find(provinceID);
    return province && province->backupProvince ? kOutland : kClosed;
}

bool isMine(const ClientUserData& user, const CommonMapShardData& place)
{
    // Land counts as the player's through the city that owns it. An owner of 0 or less means
    // nobody and is never looked up.
    return user.cities.isUserShard(place.shardID) ||
           (place.ownerShardID > 0 && user.cities.isUserShard(place.ownerShardID));
}

/// What nobody owns looks like its region, paler.
QColor unclaimedColour(int provinceLevel)
{
    const QColor region = regionColour(provinceLevel);
    // Weighs 9 parts of the region against 11 of kUnclaimed, in whole numbers: a red of 100
    // becomes (900 + 2156) / 20 = 152.
    const auto mixed = [](int one, int other) { return (one * 9 + other * 11) / 20; };
    return {mixed(region.red(), kUnclaimed.red()), mixed(region.green(), kUnclaimed.green()),
            mixed(region.blue(), kUnclaimed.blue())};
}

QColor ownersColour(SenateGods god, bool isInAlliance)
{
    // The god goes before the alliance, which matters only for owners without a god.
    if (god != SenateGods::none) return onPaper(ui::GetGodColor(god));
    return isInAlliance ? kNeighbour : kSand;
}

PlaceLook::Kind kindOf(ShardType type)
{
    // The first match wins, and whatever matches nothing is a town. Settlements never come out of
    // here; callers must tell them apart beforehand.
    if (isCapitalShardType(type)) return PlaceLook::Capital;
    if (IsPlayerCityType(type)) return PlaceLook::City;
    if (isBarbarianStrongholdVillageType(type)) return PlaceLook::Stronghold;
    return isSacredSpaceVillageType(type) ? PlaceLook::SacredSpace : PlaceLook::Town;
}

/// Small, middle or large, as the player's own cities show it.
std::string sizeOfCity(int cityLevelBand)
{
    // Drops all up to the first slash and then the last character, in whose place placePicture()
    // puts its own variant. There must be at least one character after the slash.
    return ui::cityPicture(cityLevelBand).section('/', 1).chopped(1).toStdString();
}

std::string figureOf(const MoveableSpriteData& mover)
{
    if (mover.objectType == MMVO::TRADESHIPMENT) return "ship";
    return mover.objectType == MMVO::INVASION_MARKER ? "barbarian" : "legionary";
}

}

QColor regionColour(int provinceLevel) { return onPaper(ui::GetProvinceZoneColor(ProvinceZones(provinceLevel))); }

std::string villagePicture(const CommonMapShardData& settlement)
{
    // The variant comes from the position, so a village looks the same after each refresh: x 3 and
    // y 4 give "village_1".
    return "village_" + std::to_string((settlement.x + settlement.y) % 2);
}

std::string placePicture(const VillageMapData& place)
{
    const int variant = (place.x + place.y) % 2;
    switch (kindOf(place.type)) {
    case PlaceLook::Capital: return "city_3_" + std::to_string(variant);
    case PlaceLook::City: return sizeOfCity(place.cityLevelBand) + std::to_string(variant);
    case PlaceLook::Stronghold: return "stronghold";
    case PlaceLook::SacredSpace: return "stones";
    default: return villagePicture(place);
    }
}

std::string nameOfKind(int64_t shardID)
{
    // Must come before kindOf(), which would take a settlement for another kind.
    if (isSettlement(shardID)) return Loc::General::key_Village();
    switch (kindOf(getType(shardID))) {
    case PlaceLook::Capital: return Loc::General::key_Capital();
    case PlaceLook::City: return Loc::General::key_City();
    case PlaceLook::Stronghold: return Loc::General::key_Stronghold();
    case PlaceLook::SacredSpace: return Loc::EmpireMap::key_SacredSpace();
    default: return Loc::General::key_Town();
    }
}

QColor landColour(const EmpireVillages& empire, const ClientUserData& user, int32_t xyID)
{
    if (xyID == 0) return kOutland;
    const VillageMapData* village = empire.GetVillageMapDataFromXYID(xyID);
    // Settlements are searched only when no village has this number; a number that neither knows
    // is drawn as closed.
    const SettlementMapData* settlement = village ? nullptr : empire.GetSettlementMapDataFromShardID(xyID);
    if (!village && !settlement) return kClosed;
    const CommonMapShardData& place = village ? static_cast<const CommonMapShardData&>(*village) : *settlement;
    if (!empire.isActiveProvince(place.ProvinceID)) return closedColour(empire, place.ProvinceID);

    const SenateGods god = village ? empire.GetHouseGod(*village) : empire.GetHouseGod(*settlement);
    const bool isCity = village && IsPlayerCityType(village->type);
    // A city stands for itself; other land asks its owner for the alliance. The owner may be
    // unknown, which then counts as having no alliance.
    const VillageMapData* owner = isCity ? village : empire.GetVillageMapDataFromShardID(place.ownerShardID);
    // A city is taken while it has active players, other land while it has an owner; the player's
    // own is taken in either case. Someone else's city with no active players therefore gets the
    // paler colour of free land.
    const bool isTaken = isMine(user, place) || (isCity ? village->activePlayerCount > 0 : place.ownerShardID > 0);
    return varied(isTaken ? ownersColour(god, owner && owner->allianceID > 0)
                          : unclaimedColour(empire.map()->getProvinceLevel(xyID)),
                  xyID, place.ProvinceID);
}

QColor provinceColour(const EmpireVillages& empire, int provinceID)
{
    const PolygonData* province = empire.map()->provinceData.find(provinceID);
    if (!province || !province->isInActiveProvince || !empire.isActiveProvince(provinceID))
        return closedColour(empire, provinceID);
    // The province's number serves for both IDs, so the whole province has a single shade.
    return varied(regionColour(province->ProvinceLevel), provinceID, provinceID);
}

std::vector<PlaceLook> looksOfPlaces(const EmpireVillages& empire, const ClientUserData& user)
{
    std::vector<PlaceLook> looks;
    // The returned pointer leads into `looks` and holds only until the next place is added, so
    // each record is completed at once. It is null for places in inactive provinces, which are
    // left out.
    const auto add = [&](const CommonMapShardData& place, PlaceLook::Kind kind) -> PlaceLook* {
        if (!empire.isActiveProvince(place.ProvinceID)) return nullptr;
        PlaceLook& look = looks.emplace_back();
        look.shardID = place.shardID;
        look.at = QPointF(place.x, place.y);
        look.kind = kind;
        look.isMine = isMine(user, place);
        return &look;
    };
    for (const VillageMapData& place : empire.villages()) {
        const PlaceLook::Kind kind = kindOf(place.type);
        PlaceLook* look = add(place, kind);
        if (!look) continue;
        look->picture = placePicture(place);
        look->name = QString::fromStdString(place.cityName);
        if (kind == PlaceLook::Town) look->goods = place.CommodityType();
        // Needs isMine, which add() has already set: the player's own city is never grey.
        look->isGrey = kind == PlaceLook::City && place.activePlayerCount == 0 && !look->isMine;
    }
    for (const SettlementMapData& place : empire.settlements())
        if (PlaceLook* look = add(place, PlaceLook::Settlement)) {
            look->picture = villagePicture(place);
            look->goods = place.CommodityType;
        }
    return looks;
}

std::optional<QPointF> pointOnMap(const EmpireVillages& empire, int64_t shardID)
{
    constexpr int64_t lastMarker = 38;
    // Numbers from 0 to 38 are tried as markers first, so a marker wins over a place of the same
    // number. Without a match or a map, the search goes on among the places.
    if (shardID >= 0 && shardID <= lastMarker && empire.map())
        for (const InvasionMarkerData& marker : empire.map()->invasionMarkers)
            if (marker.invasionMarker == shardID) return QPointF(marker.x, marker.y);
    if (const VillageMapData* place = empire.GetVillageMapDataFromShardID(shardID)) return QPointF(place->x, place->y);
    if (const auto* place = empire.GetSettlementMapDataFromShardID(shardID)) return QPointF(place->x, place->y);
    return std::nullopt;
}

std::vector<TravellerLook> looksOfTravellers(const EmpireVillages& empire, const ClientUserData& user, DateTime now,
                                             const QRectF& area)
{
    std::vector<TravellerLook> looks;
    // Holds indexes into `looks`, not pointers, since the vector moves its records as it grows.
    std::map<std::pair<int64_t, bool>, size_t> groups;  // who stands at a place, by side
    for (const auto& [id, mover] : empire.movers.all()) {
        const auto from = pointOnMap(empire, mover.startShardID), to = pointOnMap(empire, mover.endShardID);
        // Both ends must be known, even for someone who has already arrived.
        if (!from || !to) continue;
        const bool isArmy = mover.objectType == MMVO::LEGION || mover.objectType == MMVO::INVASION_MARKER;
        const bool isHostile = mover.hostile || mover.objectType == MMVO::INVASION_MARKER;
        TravellerLook look;
        look.ID = id, look.at = *to, look.who = figureOf(mover), look.isHostile = isHostile;
        look.isMine = mover.userID == user.userID;
        look.count = mover.objectType == MMVO::INVASION_MARKER ? mover.dataValue : mover.sizeValue;
        look.isBeaten = mover.objectType == MMVO::LEGION && mover.fortHealthPercent <= 0;
        if (mover.isMoving(now)) {
            // At least 1, so that equal start and end times don't divide by zero.
            const double length = double(std::max<int64_t>(1, mover.endTime.ticks - mover.startTime.ticks));
            // With a start of 1000, an end of 5000 and now at 2000, the part is .25: from (100,
            // 40) to (300, 80) he is drawn at (150, 50). Clamping keeps him between the two ends.
            const double part = std::clamp(double(now.ticks - mover.startTime.ticks) / length, 0., 1.);
            look.way = *to - *from;
            look.at = *from + look.way * part;
            if (!isArmy) look.load = Commodities(mover.dataType), look.count = 0;
            if (area.contains(look.at)) looks.push_back(std::move(look));
            continue;
        }
        if (!isArmy || !area.contains(*to)) continue;
        // looks.size() is the index that a new group's record gets from the push_back below, so
        // nothing may be added in between.
        const auto [group, isNew] = groups.emplace(std::pair(mover.endShardID, isHostile), looks.size());
        if (isNew) {
            // Moves the two sides apart, 12 units in all, so that they don't cover each other at
            // the same place. The test against `area` used the place itself, not this shifted
            // point.
            look.at += isHostile ? QPointF(-6, -2.5) : QPointF(6, -2.5);
            looks.push_back(std::move(look));
        } else {
            TravellerLook& first = looks[group->second];
            // Must run before isMine is merged, or the player's first army in the group could no
            // longer be recognised. Later ones don't replace its ID.
            if (look.isMine && !first.isMine) first.ID = id;  // a tap asks for his own
            first.isMine |= look.isMine;
            // A group is beaten only if each army in it is; the counts add up, so 10 and 5 show as
            // 15. The figure stays that of whoever came first.
            first.isBeaten &= look.isBeaten;
            first.count += look.count;
        }
    }
    return looks;
}
