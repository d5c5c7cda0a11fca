#include "ui/CardLooks.h"

#include "base/Find.h"
#include "loc/CardTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/CardDescriptions.h"
#include "model/rules/Production.h"
#include "ui/IconNames.h"
#include "ui/IconTags.h"

#include <algorithm>

namespace ui {
namespace {

constexpr int kLastDeliveryPicture = 4;  // "Instant0" to "Instant4" show ever more goods

}

std::string GetCardFace(const CardDefinitionData& card)
{
    using enum Cards;
    std::string name;
    // The picture depends on the card's group; for instant cards, on their effect.
    if (card.uniqueGrouping == CardUniqueGrouping::SelfUnique) name = wordOf(card.cardType);
    else if (card.uniqueGrouping != CardUniqueGrouping::Instant) name = wordOf(card.uniqueGrouping);
    else if (card.effectType == CardEffectType::Instant_Commodities)
        name = "Instant" + std::to_string(std::clamp(card.tier - 1, 0, kLastDeliveryPicture));
    else if (isBetween(card.cardType, Building_Complete_Time_Minor_Level_1, Building_Complete_Time_Minor_Level_5))
        name = "Minor_Works";
    else if (isBetween(card.cardType, Building_Complete_Time_Major_Level_1, Building_Complete_Time_Major_Level_5))
        name = "Major_Works";
    else name = wordOf(card.effectType);
    return "CardsSheet/" + name;
}

std::string GetCardCommodity(const CardDefinitionData& card)
{
    const bool isAboutGoods = card.effectType == CardEffectType::Instant_Commodities ||
                              card.effectType == CardEffectType::Production_Rate_Boost ||
                              card.effectType == CardEffectType::Warehouse_Capacity_Boost;
    return isAboutGoods ? GetComIcon(card.commodity) : "";
}

std::string describe(const CardDefinitionData& card, ResearchList researches)
{
    const std::string description = GetCardDescriptionString(card);
    if (card.effectType != CardEffectType::Instant_Commodities) return description;
    const double storeSize = getCentralStorageBasedOnResearch(card.commodity, researches);
    const std::string amount = ShortenValString(getDeliveredGoods(card, storeSize));
    const std::string share = GetCardEffectString(card);  // of the store
    const std::string leastAmount = std::to_string(card.iEffectValue);
    return "<b>" + amount + "</b> <size=150%>" + GetRichTextCommodityString(card.commodity) + "</size>\n" +
           description + " " + fill(Loc::CardDescriptions::key_InstantCommodityShare(), {share, leastAmount});
}

PackLook lookOf(CardPacksEnum pack)
{
    struct Colour {
        CardPacksEnum pack;
        const char* nameInSprite;
        QColor glow;
    };
    static const Colour kColours[] = {
        {CardPacksEnum::Random, "White", "#838283"},          {CardPacksEnum::Military, "Red", "#aa2a34"},
        {CardPacksEnum::SuperPremium, "Purple", "#74269b"},   {CardPacksEnum::SuperRandom, "Blue", "#2e5db7"},
        {CardPacksEnum::UltimateRandom, "Orange", "#bd661a"}, {CardPacksEnum::Premium, "Black", "#282728"}};
    const auto* colour = findIn(kColours, pack, &Colour::pack);
    if (!colour) return {};
    return {GetCardPackName(pack), std::string("CardPacksSheet/cardPackAngle") + colour->nameInSprite, colour->glow};
}

}
