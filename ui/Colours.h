#pragma once

#include "model/rules/EmpireMapEnums.h"
#include "model/rules/SenateEnums.h"

#include <QColor>

/// What has a colour of its own throughout the game.
namespace ui {

// Of ui/controls/Style.qml, for classes that choose among them.
inline constexpr const char *kDusk = "#2b1722", *kTyrian = "#72204f", *kLaurel = "#5c7440", *kClay = "#a5432a",
                            *kStone = "#dfd3bd", *kLeaf = "#49602f";

/// Sand for no god.
QColor GetGodColor(SenateGods god);
/// The same, stronger: for small signs on marble. Cream for an alliance without a house; -1, no alliance, is dusk.
QColor GetHouseDye(SenateGods house);
/// White for no region.
QColor GetProvinceZoneColor(ProvinceZones zone);

}
