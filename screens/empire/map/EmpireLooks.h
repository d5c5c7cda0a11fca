#pragma once

#include "model/rules/EconomyEnums.h"

#include <QPointF>
#include <QString>

#include <string>

/// Colours of the dots that stand for places when seen from far away.
namespace DotColours {
inline constexpr const char* kOwn = "#f49354";
inline constexpr const char* kCapital = "#e54f4a";
inline constexpr const char* kCity = "#f3dfae";
inline constexpr const char* kStronghold = "#ffffff";
inline constexpr const char* kSacredSpace = "#9a958c";
}

/// How the map shows a place.
struct PlaceLook {
    /// The most important first: where two names would overlap, the later kind gives way. A Settlement is a village.
    enum Kind { Capital, City, Stronghold, Town, SacredSpace, Settlement };

    int64_t shardID = -1;
    QPointF position;
    Kind kind = City;
    std::string picture;
    QString name;                                // empty = no name is written
    Commodities goods = Commodities::nothing;    // what collectors can fetch there
    Commodities product = Commodities::nothing;  // what a town makes; from far away, only its sign is seen
    bool isOwn = false;                          // also for a capital that the player's cities trade with
    bool isGrey = false;                         // locked by a stronghold
    bool isBurning = false;                      // barbarians are there; villages show no fire

    bool operator==(const PlaceLook&) const = default;
};

/// How the map shows a traveller, or a group: all attackers or all defenders who stand at a place.
struct TravellerLook {
    int64_t ID = -1;  // as in MoveableSpriteData
    QPointF position;
    QPointF direction;                        // from start to goal; null = standing
    std::string figure;                       // "legionary", "barbarian", "collectors", "ship", "pirates"
    Commodities load = Commodities::nothing;  // only of ships
    double health = -1;                       // of a legion's fort, 0 to 1; below 0 = no bar
    int count = 0;  // how many cohorts a legion has room for, or the number of armies in an invasion or group
    bool isOwn = false;
    bool isEnemy = false;  // barbarians, or a legion that goes to attack an own place
    bool isBeaten = false;
    bool isEmpty = false;  // the player's own legion, but without soldiers
    bool isGroup = false;  // stands for several armies
    bool hasFort = false;  // as far as is known: another player's fort shows only once it is damaged

    bool operator==(const TravellerLook&) const = default;
};

/// A traveller's start, position and goal. For a traveller that has turned back, `from` equals `position`: only the
/// way ahead is shown.
struct Route {
    QPointF from;
    QPointF position;
    QPointF to;

    bool operator==(const Route&) const = default;
};
