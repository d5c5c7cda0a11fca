#pragma once

#include "model/records/Research.h"
#include "model/rules/Cards.h"
#include "ui/BehaviourCard.h"
#include "ui/CardPackButtonObject.h"

/// How a card or a pack of the rules looks, the same on every screen.
namespace ui {

/// The picture in its niche; empty for a card that has none.
std::string GetCardFace(const CardDefinitionData& card);
/// The goods that it is about, where they tell cards apart.
std::string GetCardCommodity(const CardDefinitionData& card);
CardLook lookOf(const CardDefinitionData& card);
/// What it does, in a sentence or two; a delivery of goods tells how many by what his store holds.
std::string describe(const CardDefinitionData& card, ResearchList researches);

struct PackLook {
    std::string name, sprite;
    QColor glow;
};
PackLook lookOf(CardPacksEnum pack);

}
