#include "ui/CardRow.h"

#include "loc/CardTexts.h"
#include "ui/CardLooks.h"

CardRow cardRow(const CardDefinitionData& card, int count, ResearchList researches)
{
    CardRow row;
    row.id = toInt(card.cardType);
    row.sprite = ui::GetCardFace(card);
    row.commodity = ui::GetCardCommodity(card);
    row.name = GetCardNameString(card);
    row.effect = GetCardEffectString(card);
    row.time = GetCardTimeString(card);
    row.tier = card.tier;
    row.count = count;
    row.hint = ui::describe(card, researches);
    return row;
}
