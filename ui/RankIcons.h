#pragma once

#include <QStringList>

namespace ui {

/// What a rank's emblem is put together from, by assets/icons/RankIconData.xml: plate, rank, left and right branch and,
/// from level 46 on, a star. Empty for rank 0.
QStringList rankLayers(int rank);

/// Ten ranks make a level, from 1 to 52.
int rankLevel(int rank);

}
