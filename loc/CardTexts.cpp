/*
 * Builds every text shown for a card or a pack: name, description, effect, duration and heading.
 * Names and descriptions share wordOfCard, which derives one key from the effect or, where cards
 * with the same effect have different names, from the card's position in its series. Effects are
 * formatted according to the card's display type, which also decides which of its value fields is
 * read. Packs are rows of a table that is searched by enum value for texts and by identifier for
 * the reverse conversion. Cards and packs without a text give empty strings.
 */
#include "loc/CardTexts.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "base/ValueAt.h"
#include "loc/BuildingTexts.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/Battles.h"
#include "loc/texts/CardDescriptions.h"
#include "loc/texts/CardNames.h"
#include "loc/texts/General.h"
#include "model/rules/Services.h"

namespace {

// wordOfCard looks here first, so an effect in this table gives all its cards the same name,
// whatever their cardType. Effects whose cards need different names must stay out of it.
struct EffectWord {
    CardEffectType effect;
    const char* key;
};

/// Cards whose name depends only on the effect. The names and the descriptions have the same keys.
constexpr EffectWord kEffectWords[] = {
    {CardEffectType::Coin_Boost, "Coins_Boost"},
    {CardEffectType::Coin_Capacity_Boost, "Coin_Capacity"},
    {CardEffectType::Research_Points_Boost, "Research_Points"},
    {CardEffectType::Research_Speed_Boost, "Research_Speed"},
    {CardEffectType::Research_Queue, "Research_Queue"},
    {CardEffectType::Building_Construction_Speed_Boost, "Initial_Build_Speed"},
    {CardEffectType::Building_Build_Teams, "Build_Teams"},
    {CardEffectType::Command_Point_Boost, "CP"},
    {CardEffectType::Command_Point_Capacity_Boost, "CP_Capacity"},
    {CardEffectType::Attack_Cost_Reduction, "Attack_Cost_Reduction"},
    {CardEffectType::Tactical_Points_Boost, "Tactical_Points_Boost"},
    {CardEffectType::Tactical_Points_Faster_Refresh, "Tactical_Points_Refresh_Rate"},
    {CardEffectType::Tactical_Points_Capacity_Boost, "Tactical_Points_Capacity"},
    {CardEffectType::Battle_FreePower, "Free_Tactical_Power"},
    {CardEffectType::Army_Speed_Boost, "Army_Speed"},
    {CardEffectType::Fort_Build_Speed_Boost, "Fort_Build_Speed"},
    {CardEffectType::Fort_Build_Completion_Boost, "Fort_Completion"},
    {CardEffectType::Fort_Tower_Fire_Speed_Boost, "Fort_Tower_Fire_Rate"},
    {CardEffectType::Fort_Spike_Trap_Damage_Boost, "Fort_Spike_Trap_Damage"},
    {CardEffectType::Fort_Fire_Trap_Damage_Boost, "Fort_Fire_Trap_Damage"},
    {CardEffectType::CityCentre_Hospital, "Hospital_Boost"},
    {CardEffectType::CityCentre_SenateHouse, "Senate_House_Boost"},
    {CardEffectType::CityCentre_Park, "Park_Boost"},
    {CardEffectType::CityCentre_Academy, "Academy_Boost"},
    {CardEffectType::CityCentre_Baths, "Baths_Boost"},
    {CardEffectType::CityCentre_Court, "Court_Boost"},
    {CardEffectType::CityCentre_Pantheon, "Pantheon_Boost"},
    {CardEffectType::CityCentre_Circus, "Circus_Boost"},
    {CardEffectType::CityCentre_Coliseum, "Coliseum_Boost"},
    {CardEffectType::ImportExport_Speed_Boost_OneShot, "ImportExport_Speed_Boost_Oneshot"},
    {CardEffectType::ImportExport_CargoCapacity_Boost, "ImportExport_Cargo_Capacity_Boost"},
    {CardEffectType::Explorer_Speed_Boost, "Collector_Speed_Boost"},
    {CardEffectType::Explorer_Collection_Boost, "Collector_Collection_Boost"},
    {CardEffectType::Prestige_Boost, "Prestige_Boost"},
    {CardEffectType::Fort_Scorpian_Damage_Boost, "Fort_Scorpion_Damage"},
    {CardEffectType::Fort_Onager_Fire_Rate_Boost, "Fort_Onager_Fire_Rate"},
    {CardEffectType::Fort_Balista_Fire_Rate_Boost, "Fort_Ballista_Fire_Rate"},
    {CardEffectType::Fort_Fire_Tower_Damage_Boost, "Fort_Fire_Tower_Damage_Boost"},
    {CardEffectType::Tax_Boost, "Tax_Boost"},
};

/// Series of five cards with the same effect but different names.
struct Series {
    // The card of level 1. The other four must follow it directly in Cards, since the level is
    // computed from the distance to this one.
    Cards firstCard;
    // Ends with an underscore because the level, from 1 to 5, is appended.
    const char* key;
};
constexpr Series kSeries[] = {
    {Cards::Research_Completion_Time_Boost_Minor_Level_1, "Minor_Research_Completion_"},
    {Cards::Research_Completion_Time_Boost_Major_Level_1, "Major_Research_Completion_"},
    {Cards::Building_Complete_Time_Minor_Level_1, "Minor_Works_"},
    {Cards::Building_Complete_Time_Major_Level_1, "Major_Works_"},
    {Cards::Building_Complete_Time_Epic_Level_1, "Epic_Works_"},
};
// In the order of the cards in Cards, starting with Battle_Rewards_Boost_Triumph_Noted_Level_1.
constexpr const char* kTriumphs[] = {"Noted_Triumph", "Major_Triumph", "Impressive_Triumph", "Heroic_Triumph",
                                     "Legendary_Triumph"};

/// Returns the part of the key after "key_"; empty for cards without a name.
std::string wordOfCard(const CardDefinitionData& card)
{
    // The effect is enough for most cards. Only if the table doesn't contain it does the position
    // of the card decide.
    const auto* effect = findIn(kEffectWords, card.effectType, &EffectWord::effect);
    if (effect) return effect->key;
    constexpr int kCardsInSeries = 5;
    // Negative for cards that come before the series, which is why the loop tests both ends.
    const auto indexInSeries = [&](Cards first) { return toInt(card.cardType) - toInt(first); };
    for (const auto& [first, key] : kSeries) {
        const int index = indexInSeries(first);
        // The index starts at 0 and the key at 1. A card two places after
        // Building_Complete_Time_Minor_Level_1 has index 2 and becomes "Minor_Works_3".
        if (index >= 0 && index < kCardsInSeries) return key + std::to_string(index + 1);
    }
    // All five triumphs have the effect of the first one.
    if (card.effectType != CardEffectType::Battle_Rewards_Boost_Triumph_Noted) return {};
    const int triumph = indexInSeries(Cards::Battle_Rewards_Boost_Triumph_Noted_Level_1);
    // A card outside the five triumphs gets the empty fallback and therefore has no name.
    return valueAt(kTriumphs, triumph, "");
}

std::string textOf(const char* section, const std::string& word)
{
    // An empty word is returned as it is, because a lookup of the bare "key_" would hide from
    // callers that there is no text.
    return word.empty() ? word : LocalizationManager::GetTranslation(std::string(section) + "/key_" + word);
}

/// Returns the effect of a card with the display type `custom`. Each of these effects is written in its own way.
std::string customEffect(const CardDefinitionData& card)
{
    const std::string value = std::to_string(card.iEffectValue);
    // For these effects the number says everything, so it is shown for all cards that have them.
    // The other custom cards are told apart by cardType below.
    switch (card.effectType) {
    case CardEffectType::Tax_Boost:
    case CardEffectType::Prestige_Boost: return withPercentSign(value);
    case CardEffectType::Research_Queue:
    case CardEffectType::Building_Build_Teams: return value;
    default: break;
    }
    // These cards show words instead of their value. The " + 1" of the second research card is
    // appended to the translated word and isn't translated itself.
    switch (card.cardType) {
    case Cards::Research_Complete_Level_1: return Loc::General::key_Current();
    case Cards::Research_Complete_Level_2: return Loc::General::key_Current() + " + 1";
    case Cards::Research_Complete_Level_3:
    case Cards::Building_Complete_Level_1: return Loc::General::key_All();
    case Cards::Battle_FreePower_Volley: return Loc::Battles::key_Volley();
    case Cards::Battle_FreePower_Bombard: return Loc::Battles::key_Bombard();
    case Cards::Battle_FreePower_Heal: return Loc::Battles::key_heal();
    case Cards::Battle_FreePower_Rally: return Loc::Battles::key_rally();
    default: return {};
    }
}

// Name, heading and description are keys in the section ShopPanel. They are spelled out because
// they don't follow one pattern: the military pack's description is "BattlePackDescription".
struct PackWords {
    CardPacksEnum pack;
    // Stored without " PACK", since GetCardPackEnumFromProfileSystemNameIdent removes that ending
    // before it compares.
    std::string_view ident;  // in the shop's lists, where " PACK" may follow
    const char* name;
    const char* heading;
    const char* description;
};
constexpr PackWords kPackWords[] = {
    {CardPacksEnum::Random, "RANDOM", "CardPackRandom", "RandomPackHeading", "RandomPackDescription"},
    {CardPacksEnum::Military, "MILITARY", "CardPackMilitary", "MilitaryPackHeading", "BattlePackDescription"},
    {CardPacksEnum::SuperPremium, "SUPER PREMIUM", "CardPackSuperPremium", "SuperPremiumPackHeading",
     "SuperPremiumPackDescription"},
    {CardPacksEnum::SuperRandom, "SUPER RANDOM", "CardPackSuperRandom", "SuperRandomPackHeading",
     "SuperRandomPackDescription"},
    {CardPacksEnum::UltimateRandom, "ULTIMATE RANDOM", "CardPackUltimateRandom", "UltimateRandomPackHeading",
     "UltimateRandomPackDescription"},
    {CardPacksEnum::Premium, "PREMIUM", "CardPackPremium", "PremiumPackHeading", "PremiumPackDescription"},
};
// The pointer to a member chooses the column, so one search serves all three kinds of text. With
// `&PackWords::heading` the pack Random gives the text "ShopPanel/key_RandomPackHeading". Packs
// without a row, such as None, give "".
std::string packText(CardPacksEnum pack, const char* PackWords::*word)
{
    const auto* found = findIn(kPackWords, pack, &PackWords::pack);
    return found ? textOf("ShopPanel", found->*word) : "";
}

}

std::string GetCategoryName(CardCategories category)
{
    constexpr int kNumberOfAll = 13;  // the first category contains all cards; its text comes after the others
    // Relies on All being the first category and City the last. A category added after City stays
    // without a name until this range is extended.
    if (!isBetween(category, CardCategories::All, CardCategories::City)) return {};
    // The other categories use their enum value as the number, so their order must match the
    // numbered texts.
    const int number = category == CardCategories::All ? kNumberOfAll : toInt(category);
    return textOf("CardCategories", "Category" + std::to_string(number));
}

std::string GetCardNameString(const CardDefinitionData& card)
{
    // These three effects are handled here because wordOfCard has no key for them. Only the
    // instant delivery mentions its goods in the name.
    switch (card.effectType) {
    case CardEffectType::Production_Rate_Boost: return Loc::CardNames::key_Production();
    case CardEffectType::Warehouse_Capacity_Boost: return Loc::CardNames::key_Storage();
    case CardEffectType::Instant_Commodities:
        return fill(Loc::CardNames::key_Instant(), {getCommodityNameLocalized(card.commodity)});
    default: return textOf("CardNames", wordOfCard(card));
    }
}

std::string GetCardDescriptionString(const CardDefinitionData& card)
{
    using namespace Loc::CardDescriptions;
    switch (card.effectType) {
    case CardEffectType::Production_Rate_Boost:
        // Goods for which IsBarbShardOnlyCommodity holds have a production text of their own,
        // which speaks of resource towns.
        return IsBarbShardOnlyCommodity(card.commodity) ? key_ProductionResourceTown() : key_Production();
    case CardEffectType::Warehouse_Capacity_Boost:
        return fill(key_Storage(), {HighlightText(getCommodityNameLocalized(card.commodity))});
    case CardEffectType::Instant_Commodities: return key_InstantCommodityNew();
    case CardEffectType::Building_Complete: return key_Epic_Works_1();  // one text for all cards of this effect
    default: break;
    }
    const std::string description = textOf("CardDescriptions", wordOfCard(card));
    // Returns before the test for defence cards, so a description gets at most one additional
    // sentence.
    if (card.effectType == CardEffectType::Battle_Rewards_Boost_Triumph_Noted)
        return description + " " + key_TriumphCountsFor();
    // The display type also tells that the card waits for an attack; GetCardTimeString relies on
    // the same sign.
    const bool waitsForAttack = card.displayType == CardDisplaytype::defenseCustom;
    return waitsForAttack ? description + " " + key_WaitsForAttack() : description;
}

std::string GetCardEffectString(const CardDefinitionData& card)
{
    const std::string value = std::to_string(card.iEffectValue);
    // The display type decides both the format and the field: some types read the whole number
    // `iEffectValue`, others `fEffectValue` or `iEffectValue2`. A card whose value is in another
    // field than its type expects shows a wrong number.
    switch (card.displayType) {
    case CardDisplaytype::floatValueOnly: return withoutZeros(card.fEffectValue);
    case CardDisplaytype::intMultiplier: return "x" + value;
    case CardDisplaytype::floatMultiplier: return "x" + withoutZeros(card.fEffectValue);
    case CardDisplaytype::intMinutes:
    case CardDisplaytype::intHours:
    case CardDisplaytype::intDays:
        return FormatTimeFromSeconds(card.iEffectValue, kShortTime);  // all of them are stored in seconds
    case CardDisplaytype::custom: return customEffect(card);
    // The value is a fraction: 0.25 becomes 25. The conversion to int cuts off decimals instead of
    // rounding, so 0.255 is also displayed as 25.
    case CardDisplaytype::percent: return withPercentSign(int(card.fEffectValue * 100.0f));
    // A whole number, but stored in `fEffectValue`
    case CardDisplaytype::intAddition: return "+" + withoutZeros(card.fEffectValue);
    // The factor is fixed because `iEffectValue` holds the duration of these cards, as
    // GetCardTimeString shows.
    case CardDisplaytype::defenseCustom: return "x2";  // all of them double something
    // Unlike `percent`, this value is already in percent: 20 means 20 and isn't multiplied. The
    // stored number is positive and the sign is added here.
    case CardDisplaytype::minusPercent: return "-" + withPercentSign(value);
    case CardDisplaytype::percent2Abs: return withPercentSign(card.iEffectValue2);  // of the forum's capacity
    // Display types without a case are treated as plain whole numbers and shortened if they are
    // large.
    default: return ShortenValString(card.iEffectValue, /*havePoint=*/false);
    }
}

std::string GetCardTimeString(const CardDefinitionData& card)
{
    // Cards for the defence of forts start at the first attack. Their duration is stored as the effect.
    if (card.displayType == CardDisplaytype::defenseCustom) return FormatTimeFromSeconds(card.iEffectValue, kShortTime);
    // Durations of 0 or less mean that there is no time to show.
    return card.durationSecs < 1 ? "" : FormatTimeFromSeconds(card.durationSecs, kShortTime);
}

std::string headingOf(const CardDefinitionData& card)
{
    // Effect and time are joined before the name is added, so that only the name is bold. The time
    // can be empty, and the effect too if a custom card has none.
    std::string figures = GetCardEffectString(card);
    addPart(figures, " · ", GetCardTimeString(card));
    return "<b>" + GetCardNameString(card) + "</b> " + figures;
}

// These three differ only in the column of kPackWords that they read.
std::string GetCardPackName(CardPacksEnum pack) { return packText(pack, &PackWords::name); }
std::string GetCardPackHeading(CardPacksEnum pack) { return packText(pack, &PackWords::heading); }
std::string GetCardPackDescription(CardPacksEnum pack) { return packText(pack, &PackWords::description); }

// Accepts the spellings that occur in the shop's lists. The view is passed by value, so cutting
// its end doesn't change the caller's text.
CardPacksEnum GetCardPackEnumFromProfileSystemNameIdent(std::string_view ident)
{
    // Two identifiers that differ from the words in the table. They are compared whole, before an
    // ending is removed.
    if (ident == "BATTLE") return CardPacksEnum::Military;
    if (ident == "PREMIUMVALUE") return CardPacksEnum::Premium;
    constexpr std::string_view kEnding = " PACK";
    // The ending includes the space, so only a separate last word is cut. "SUPER RANDOM PACK PACK"
    // becomes "SUPER RANDOM PACK" here, then "SUPER RANDOM", which is found as SuperRandom.
    if (ident.ends_with(kEnding)) ident.remove_suffix(kEnding.size());
    if (ident.ends_with(kEnding)) ident.remove_suffix(kEnding.size());  // old lists contain it twice
    // The comparison is exact and case matters; everything that isn't in the table becomes None.
    const auto* found = findIn(kPackWords, ident, &PackWords::ident);
    return found ? found->pack : CardPacksEnum::None;
}
