#pragma once

#include "model/rules/EconomyEnums.h"

#include <QPointF>
#include <QString>

#include <string>

/// A place as the map shows it.
struct PlaceLook {
    enum Kind { Capital, City, Stronghold, Town, SacredSpace, Settlement };

    int64_t shardID = -1;
    QPointF at;
    Kind kind = City;
    std::string picture;
    QString name;                                // empty: none is written
    Commodities goods = Commodities::nothing;    // that it has to give
    Commodities livesOn = Commodities::nothing;  // a town; this is its sign from afar
    bool isMine = false;
    bool isGrey = false;     // a stronghold keeps everybody from it
    bool isBurning = false;  // barbarians stand there

    bool operator==(const PlaceLook&) const = default;
};

/// Somebody on his way, or all who stand on one side of a place.
struct TravellerLook {
    int64_t ID = -1;  // as in MoveableSpriteData
    QPointF at;
    QPointF way;         // where he is going; null: he stands
    std::string figure;  // "legionary", "barbarian", "collectors", "ship", "pirates"
    Commodities load = Commodities::nothing;
    double health = -1;  // 0 to 1; below 0 no bar is drawn
    int count = 0;       // a legion's places for cohorts, an invasion's armies; of several, how many they are
    bool isMine = false;
    bool isHostile = false;
    bool isBeaten = false;
    bool isEmpty = false;  // his own, and all its men have fallen
    bool isGroup = false;  // of several armies
    bool hasFort = false;  // as far as he knows: another's shows only once it is damaged

    bool operator==(const TravellerLook&) const = default;
};

/// Where somebody comes from, is and goes to.
struct Way {
    QPointF from, at, to;

    bool operator==(const Way&) const = default;
};
