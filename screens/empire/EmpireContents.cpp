#include "screens/empire/EmpireContents.h"

#include "base/Find.h"
#include "base/Share.h"
#include "base/Texts.h"
#include "battle/forts/Forts.h"
#include "client/Things.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "engine/map/Ground.h"
#include "loc/Labels.h"
#include "loc/Numbers.h"
#include "loc/Refusals.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/empire/MapDefinition.h"
#include "model/empire/Market.h"
#include "model/rules/Legions.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "ui/CitySelectorItem.h"
#include "ui/Colours.h"

#include <map>
#include <set>

using namespace ShardIdentifier;

namespace {

// Alpha of the colours over the land.
constexpr int kOwnedAlpha = 128;
constexpr int kFreeAlpha = 52;
constexpr int kFreeAlphaInLatium = 78;
constexpr int kClosedAlpha = 150;
// For owners without a house. The second is for other players whose city has a leader in an alliance; it covers the
// city and its places, but not villages.
const QColor kWithoutHouse(240, 226, 176, kOwnedAlpha);
const QColor kAllianceWithoutHouse(226, 216, 196, kOwnedAlpha);
const QColor kWildLand(214, 210, 190, 70);
const QColor kClosed(120, 116, 108, kClosedAlpha);

/// Limits a colour's saturation to what suits the map.
QColor muted(QColor pure)
{
    constexpr float kStrongest = 0.62f;
    return QColor::fromHsvF(std::max(0.0f, pure.hsvHueF()), std::min(kStrongest, pure.hsvSaturationF()), pure.valueF());
}

/// Varies a colour slightly, so that neighbouring grounds of one owner can be told apart.
QColor withVariation(QColor colour, int32_t xyID, int provinceID)
{
    constexpr int kProvinceFactor = 37;  // spreads similar numbers over all shades
    constexpr int kPlaceShades = 16;
    constexpr int kProvinceShades = 11;
    const int placeShade = int(engine::randomOf(xyID) * kPlaceShades);
    const int provinceShade = provinceID * kProvinceFactor % kProvinceShades;
    constexpr int kDarkest = 96;  // percent of the given colour's brightness
    return colour.lighter(kDarkest + placeShade / 2 + provinceShade / 2);
}

/// Returns the colour of a province that hasn't opened yet. Provinces in reserve look like wild land.
QColor closedColour(const EmpireVillages& empire, int provinceID)
{
    return empire.map()->provinceData[provinceID].backupProvince ? kWildLand : kClosed;
}

bool isOwn(const ClientUserData& user, const CommonMapShardData& place)
{
    const auto isHome = [&user](int64_t shardID) {  // all cities of the newcomers' island share one place on the map
        return shardID > 0 && (shardID == user.game.FakeRazuzivShardID || user.cities.isUserShard(shardID));
    };
    return isHome(place.shardID) || isHome(place.status().ownerShardID);
}

QColor withAlpha(QColor colour, int alpha)
{
    colour.setAlpha(alpha);
    return colour;
}

/// Returns the region's colour, thin enough to keep meadows green: purple over green would turn grey.
QColor freeColour(int provinceLevel)
{
    return withAlpha(regionColour(provinceLevel), provinceLevel == kRome ? kFreeAlphaInLatium : kFreeAlpha);
}

/// `god` is that of the owner's house. `isLeaderInAlliance` only matters for owners without a house.
QColor ownersColour(SenateGods god, bool isLeaderInAlliance)
{
    if (god != SenateGods::none) return withAlpha(houseColour(god), kOwnedAlpha);
    return isLeaderInAlliance ? kAllianceWithoutHouse : kWithoutHouse;
}

/// Returns how much of its way a traveller has covered, from 0 to 1.
double travelledPart(const MoveableSpriteData& mover, DateTime now)
{
    return shareOf(now - mover.startTime, mover.endTime - mover.startTime);
}

bool isInSea(const EmpireVillages& empire, int32_t markerID)
{
    const auto& markers = empire.map()->invasionMarkers;
    const auto* marker = findIn(markers, markerID, &InvasionMarkerData::invasionMarker);
    return marker && !marker->isOnLand;
}

std::string figureOf(MMVO kind)
{
    if (kind == MMVO::TRADESHIPMENT) return "ship";
    if (kind == MMVO::EXPLORER) return "collectors";
    return kind == MMVO::INVASION_MARKER ? "barbarian" : "legionary";
}

}

PlaceLook::Kind kindOf(const VillageMapData& place)
{
    if (isCapitalShard(place.shardID)) return PlaceLook::Capital;
    if (isPlayerShard(place.shardID)) return PlaceLook::City;
    if (isBarbarianStrongholdShard(place.shardID)) return PlaceLook::Stronghold;
    return isSacredSpaceShard(place.shardID) ? PlaceLook::SacredSpace : PlaceLook::Town;
}

QColor houseColour(SenateGods god) { return muted(ui::GetGodColor(god)); }

QColor regionColour(int provinceLevel) { return muted(ui::GetProvinceZoneColor(ProvinceZones(provinceLevel))); }

std::string invadersPicture(const EmpireVillages& empire, int32_t markerID)
{
    return isInSea(empire, markerID) ? "places/pirates_v5" : "Figures/barbarian";
}

std::string villagePicture(const SettlementMapData& settlement)
{
    constexpr int kLevelsPerPicture = 4;
    return "village_" + std::to_string((std::max(1, villageLevel(settlement)) - 1) / kLevelsPerPicture);
}

int villageLevel(const SettlementMapData& settlement)
{
    constexpr int kPointsPerLevel = 100;
    constexpr int kHighestLevel = 20;
    return std::clamp(settlement.status().captureIPs / kPointsPerLevel, 0, kHighestLevel);
}

std::string placePicture(const VillageMapData& place)
{
    switch (kindOf(place)) {
    case PlaceLook::Capital: return "capital_" + std::to_string(std::clamp(place.provinceLevel, kHomeland, kRome));
    case PlaceLook::City:  // without the folder
        return ui::cityPicture(place.cityLevelBand()).section('/', 1).toStdString();
    case PlaceLook::Stronghold: return "stronghold_" + wordOf(stateOfStronghold(place.status()));
    case PlaceLook::SacredSpace: return place.sacredSpacesSpaceAvailable() ? "stones_open" : "stones_full";
    default: return "town_" + std::to_string(toInt(place.CommodityType()));
    }
}

QColor landColour(const EmpireVillages& empire, const ClientUserData& user, int32_t xyID)
{
    if (xyID == 0) return kWildLand;
    const CommonMapShardData* found = empire.findPlace(xyID);  // accepts an xyID as well
    if (!found) return kClosed;
    const CommonMapShardData& place = *found;
    const VillageMapData* largePlace = empire.GetVillageMapDataFromXYID(xyID);  // such as a city or a town
    if (!empire.isActiveProvince(place.ProvinceID)) return closedColour(empire, place.ProvinceID);

    const int64_t ownerID = place.status().ownerShardID;
    const bool isCity = largePlace && isPlayerShard(largePlace->shardID);
    const VillageMapData* owner = isCity ? largePlace : empire.GetVillageMapDataFromShardID(ownerID);
    const bool isTaken = isOwn(user, place) || (isCity ? user.things.places.isInhabited(place.shardID) : ownerID > 0);
    const bool isLeaderInAlliance = largePlace && !isOwn(user, place) && owner && owner->status().allianceID > 0;
    const QColor colour = isTaken ? ownersColour(empire.GetHouseGod(place), isLeaderInAlliance)
                                  : freeColour(empire.map()->getProvinceLevel(xyID));
    return withVariation(colour, xyID, place.ProvinceID);
}

std::vector<PlaceLook> looksOfPlaces(const EmpireVillages& empire, const ClientUserData& user)
{
    std::vector<PlaceLook> looks;
    const DateTime now = user.context.serverClock.getCurrentSystemTime();
    std::set<int64_t> ownMarkets;  // capitals that the player's cities trade with
    for (const int64_t city : user.cities.getUserShardIDs()) ownMarkets.insert(marketOfCity(user.map(), city));
    const auto add = [&](const CommonMapShardData& place, PlaceLook::Kind kind) -> PlaceLook* {
        if (!empire.isActiveProvince(place.ProvinceID)) return nullptr;
        PlaceLook& look = looks.emplace_back();
        look.shardID = place.shardID;
        look.position = QPointF(place.x, place.y);
        look.kind = kind;
        look.isOwn = isOwn(user, place) || ownMarkets.contains(place.shardID);
        look.isGrey = empire.StrongholdLocked(place.shardID);
        return &look;
    };
    for (const VillageMapData& place : empire.places()) {
        const PlaceLook::Kind kind = kindOf(place);
        PlaceLook* look = add(place, kind);
        if (!look) continue;
        look->picture = placePicture(place);
        look->name = ui::Text(place.cityName);
        if (kind == PlaceLook::Town) look->product = place.CommodityType();
        if (place.status().cargoes > 0) look->goods = look->product;
        look->isBurning = place.barbPresence(now);
    }
    for (const SettlementMapData& place : empire.settlements())
        if (PlaceLook* look = add(place, PlaceLook::Settlement)) {
            look->picture = villagePicture(place);
            look->goods = place.CommodityType();
        }
    return looks;
}

std::optional<QPointF> pointOnMap(const EmpireVillages& empire, int64_t shardID)
{
    if (const MapDefinition* map = empire.map())  // the numbers of markers are smaller than the IDs of places
        if (const auto* marker = findIn(map->invasionMarkers, shardID, &InvasionMarkerData::invasionMarker))
            return QPointF(marker->x, marker->y);
    if (const CommonMapShardData* place = empire.findPlace(shardID)) return QPointF(place->x, place->y);
    return {};
}

/// Attackers stand on one side of a place, defenders on the other.
static QPointF besidePlace(QPointF position, bool isHostile)
{
    // Map units; y grows to the north
    constexpr double kBeside = 5.4;
    constexpr double kBelow = 4.8;
    return position + QPointF(isHostile ? -kBeside : kBeside, -kBelow);
}

std::optional<QPointF> standingPointOf(const EmpireVillages& empire, int64_t moverID, DateTime now)
{
    const auto army = empire.movers.find(moverID);
    if (!army || army->isMoving(now)) return {};
    const auto place = pointOnMap(empire, army->endShardID);
    return place ? std::optional(besidePlace(*place, army->hostile)) : std::nullopt;
}

std::vector<QPointF> standingArmies(const EmpireVillages& empire, DateTime now)
{
    std::vector<QPointF> points;
    std::set<std::pair<int64_t, bool>> sides;
    for (const auto& [id, mover] : empire.movers.all()) {
        if (!mover.isArmy() || mover.isMoving(now) || !sides.emplace(mover.endShardID, mover.hostile).second) continue;
        if (const auto point = standingPointOf(empire, id, now)) points.push_back(*point);
    }
    return points;
}

std::vector<TravellerLook> looksOfTravellers(const EmpireVillages& empire, const ClientUserData& user, DateTime now,
                                             const QRectF& area)
{
    std::vector<TravellerLook> looks;
    struct Group {
        size_t index;  // of the common figure in `looks`
        int numArmies = 0;
    };
    std::map<std::pair<int64_t, bool>, Group> groups;  // by place, and whether its armies are hostile
    for (const auto& [id, mover] : empire.movers.all()) {
        const auto from = pointOnMap(empire, mover.startShardID);
        const auto to = pointOnMap(empire, mover.endShardID);
        if (!from || !to) continue;
        TravellerLook look;
        look.ID = id;
        look.position = *to;
        look.figure = figureOf(mover.objectType);
        look.isEnemy = mover.isArmy() && mover.hostile &&
                       (mover.isBarbarian() || user.cities.isUserShard(user.things.places.ownerOf(mover.endShardID)));
        look.isOwn = mover.userID == user.userID;
        const int numArmies = mover.isBarbarian() ? mover.dataValue : 1;
        const int maxCohorts = mover.sizeValue;
        look.count = mover.isBarbarian() ? numArmies : maxCohorts;
        if (mover.isLegion()) {
            look.isBeaten = mover.fortHealthPercent < 1;
            if (!look.isBeaten) look.health = shareOf(mover.fortHealthPercent, 100);
            const Legion* legion = findLegion(user, mover.objectID);
            look.isEmpty = legion && !hasTroops(*legion);
            // Whether another player's legion has a fort is only known once the fort is damaged.
            look.hasFort = legion ? battle::hasFort(*legion) : mover.fortHealthPercent < 100;
        }
        if (mover.isMoving(now)) {
            look.direction = *to - *from;
            look.position = *from + look.direction * travelledPart(mover, now);
            if (!mover.isArmy()) look.count = 0;
            if (mover.objectType == MMVO::TRADESHIPMENT) look.load = Commodities(mover.dataType);
            if (area.contains(look.position)) looks.push_back(std::move(look));
            continue;
        }
        if (!mover.isArmy() || !area.contains(*to)) continue;
        const auto [group, isNew] = groups.emplace(std::pair(mover.endShardID, mover.hostile), Group{looks.size()});
        group->second.numArmies += numArmies;
        if (isNew) {
            look.position = besidePlace(*to, mover.hostile);
            looks.push_back(std::move(look));
        } else {
            TravellerLook& first = looks[group->second.index];
            if (look.isOwn && !first.isOwn) first.ID = id;  // a tap selects the player's own legion
            first.isOwn |= look.isOwn;
            first.isEnemy = !first.isOwn && (first.isEnemy || look.isEnemy);
            if (look.figure == "barbarian") first.figure = look.figure;
            first.isGroup = true;
            first.isBeaten = first.isEmpty = false;  // these and `health` describe a single legion
            first.health = -1;
            first.count = group->second.numArmies;
        }
    }
    return looks;
}

std::string describeCount(const TravellerLook& traveller)
{
    // A legion at sea is a "ship". Other ships have no number.
    const bool isLegion = !traveller.isGroup && (traveller.figure == "legionary" || traveller.figure == "ship");
    const std::string label = isLegion ? Loc::EmpireMap::key_PlacesForCohorts() : Loc::General::key_Armies();
    std::string text = traveller.isEnemy ? Loc::General::key_Enemy() : "";  // its ring is red
    const auto add = [&text](const std::string& line) { addPart(text, "\n", line); };
    if (traveller.count > 1) add(withColon(label, traveller.count));
    if (traveller.hasFort && traveller.health >= 0)
        add(withColon(Loc::Tooltips::key_LegionUIFortTitle(), withPercentSign(std::lround(100 * traveller.health))));
    if (traveller.isEmpty) add(explainRefusal(ErrorCodes::ERROR_CODE_PRE_BATTLE__NO_ARMY));
    return text;
}

std::optional<Route> routeOf(const EmpireVillages& empire, int64_t moverID, DateTime now)
{
    const auto mover = empire.movers.find(moverID);
    if (!mover || !mover->isMoving(now)) return {};
    const auto from = pointOnMap(empire, mover->startShardID);
    const auto to = pointOnMap(empire, mover->endShardID);
    if (!from || !to) return {};
    const QPointF position = *from + (*to - *from) * travelledPart(*mover, now);
    // A traveller that has turned back was never at its startShardID, so the route begins at its position. Collectors
    // on their way home are treated alike, as they may have turned back.
    return Route{mover->isReturning() ? position : *from, position, *to};
}
