#pragma once

#include "model/records/Research.h"
#include "model/rules/Cards.h"

#include <QColor>

#include <string>

/// How cards and packs look on all screens.
namespace ui {

/// Returns the sprite of the picture in a card's niche.
std::string GetCardFace(const CardDefinitionData& card);
/// Returns the sprite of the goods that a card delivers or boosts; empty if the card's picture says enough.
std::string GetCardCommodity(const CardDefinitionData& card);
/// Describes a card's effect in a sentence or two. For a delivery of goods, the amount depends on the player's store.
std::string describe(const CardDefinitionData& card, ResearchList researches);

struct PackLook {
    std::string name;
    std::string sprite;
    QColor glow;
};
PackLook lookOf(CardPacksEnum pack);

}
