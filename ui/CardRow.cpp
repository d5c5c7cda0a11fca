#include "ui/CardRow.h"

#include "loc/CardTexts.h"
#include "ui/CardLooks.h"

CardRow cardRow(const CardDefinitionData& card, int count, ResearchList researches)
{
    return {.id = toInt(card.cardType),
            .sprite = ui::GetCardFace(card),
            .commodity = ui::GetCardCommodity(card),
            .name = GetCardNameString(card),
            .effect = GetCardEffectString(card),
            .time = GetCardTimeString(card),
            .tier = card.tier,
            .count = count,
            .hint = ui::describe(card, researches)};
}
