#pragma once

#include "model/rules/EmpireMapEnums.h"
#include "model/rules/SenateEnums.h"

#include <QColor>

/// What has a colour of its own throughout the game.
namespace ui {

/// Sand for no god.
QColor GetGodColor(SenateGods god);
/// White for no region.
QColor GetProvinceZoneColor(ProvinceZones zone);

}
