#pragma once

#include "client/profile/RankGifts.h"
#include "ui/Text.h"

#include <QVariantList>

/// Returns the gifts of a rank with their names and pictures.
QVariantList prizesOf(const RankGifts& gifts);

struct ResearchPicture {
    ui::Text sprite;
    ui::Text name;
};
/// Returns the picture and name of a research that a rank opens. For Senate_Politics this is the god whom the rank
/// opens.
ResearchPicture pictureOf(Researches research, int rank);
