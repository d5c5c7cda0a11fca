#pragma once

#include "client/profile/RankGifts.h"
#include "ui/Rewards.h"

/// What a rank gives, as the player sees it.
std::vector<ui::Prize> prizesOf(const RankGifts& gifts);

struct ResearchPicture {
    ui::Text sprite, name;
};
/// Of a research that a rank opens: politics come as the god whom they open there.
ResearchPicture pictureOf(Researches research, int rank);
