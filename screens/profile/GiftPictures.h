#pragma once

#include "client/profile/RankGifts.h"
#include "ui/Controls.h"

#include <QVariantList>

/// Returns the gifts of a rank with their names and pictures.
QVariantList prizesOf(const RankGifts& gifts);

/// Returns the picture and name of a research that a rank opens. For Senate_Politics this is the god whom the rank
/// opens.
ui::Option pictureOf(Researches research, int rank);
