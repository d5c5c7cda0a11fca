#pragma once

#include <QStringList>

namespace ui {

/// Returns the parts of a rank's emblem, by assets/icons/RankIconData.xml: plate, numeral, left and right branch, and
/// from level 46 on a star. Empty for rank 0.
QStringList rankLayers(int rank);

/// Returns the level of a rank, 1 to 52. Ranks up to 19 have level 1, 20 to 29 level 2, and so on.
int rankLevel(int rank);

}
