#include "ui/CardRow.h"

#include "ui/CardLooks.h"

CardRow cardRow(const CardDefinitionData& card, int count, ResearchList researches)
{
    const ui::CardLook look = ui::lookOf(card);
    CardRow row;
    row.id = toInt(card.cardType);
    row.sprite = look.sprite.toStdString();
    row.commodity = look.commodity.toStdString();
    row.name = look.name.toStdString();
    row.effect = look.effect.toStdString();
    row.time = look.time.toStdString();
    row.tier = look.tier;
    row.count = count;
    row.hint = ui::describe(card, researches);
    return row;
}
