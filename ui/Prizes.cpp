#include "ui/Prizes.h"

#include "base/Find.h"
#include "base/Log.h"
#include "base/Texts.h"
#include "loc/BuildingTexts.h"
#include "loc/CardTexts.h"
#include "loc/Numbers.h"
#include "loc/TopperTexts.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/Cards.h"
#include "model/rules/Skins.h"
#include "ui/CardLooks.h"
#include "ui/CardRow.h"
#include "ui/IconNames.h"
#include "ui/RecordValues.h"
#include "ui/Text.h"

namespace ui {
namespace {

constexpr Commodities kShopCurrencies[] = {Commodities::fakeVavurod, Commodities::fakeCardpoints};

QVariantMap simplePrize(const std::string& sprite, const std::string& name, const std::string& count)
{
    return {{"sprite", Text(sprite)}, {"name", Text(name)}, {"count", Text(count)}};
}

/// Adds a sentence to the hint of each prize.
QVariantList withHints(QVariantList prizes, const std::string& hint)
{
    for (QVariant& prize : prizes) {
        QVariantMap entry = prize.toMap();
        std::string hints = entry["hint"].toString().toStdString();
        addPart(hints, "\n", hint);
        entry["hint"] = Text(hints);
        prize = entry;
    }
    return prizes;
}

void addCard(Reward& reward, int32_t type, int32_t count)
{
    auto* listed = findIn(reward.cards, Cards(type), &Reward::Card::card);
    if (!getCardDefinition(Cards(type))) logWarning("There is no card " + std::to_string(type) + " to give.");
    else if (listed) listed->count += count;
    else reward.cards.push_back({Cards(type), count});
}

void addPack(Reward& reward, const std::string& name, int32_t count)
{
    const CardPacksEnum kind = GetCardPackEnumFromProfileSystemNameIdent(name);
    auto* listed = findIn(reward.packs, kind, &Reward::Pack::kind);
    if (kind == CardPacksEnum::None) logWarning("There is no such pack to give.");
    else if (listed) listed->count += count;
    else reward.packs.push_back({kind, count});
}

void addTopper(Reward& reward, const std::string& name)
{
    const int topper = validateSkinItemString(name, SkinTypes::ForumToppers);  // the number in the name, or -1
    if (topper < 0) logWarning("There is no such topper to give.");
    else reward.toppers.push_back(ForumTopperIDs(topper));
}

void addBalances(Reward& reward, int32_t vavurod, int32_t cardPoints)
{
    if (vavurod > 0) reward.goods.push_back({Commodities::fakeVavurod, vavurod});
    if (cardPoints > 0) reward.goods.push_back({Commodities::fakeCardpoints, cardPoints});
}

}

std::string nameOfGood(Commodities commodity)
{
    switch (commodity) {
    case Commodities::fakeVavurod: return Loc::General::key_Vavurod();
    case Commodities::fakeCardpoints: return Loc::General::key_CardPoints();
    case Commodities::fakeCommandPoints: return Loc::General::key_CommandPoints();
    case Commodities::fakeTacticalPoints: return Loc::General::key_TacticalPoints();
    case Commodities::fakeImperialPoints: return Loc::General::key_ImperialPoints();
    case Commodities::fakeRelocationPoints: return Loc::General::key_UrbanPoints();
    case Commodities::fakeReserchPoints: return Loc::Tooltips::key_ResearchPanelResearchPointsTitle();
    default: return getCommodityNameLocalized(commodity);
    }
}

QVariantMap prizeOf(const Reward::Good& good)
{
    return simplePrize(good.commodity == Commodities::fakeVavurod ? "vevovo_medium_pile" : GetComIcon(good.commodity),
                       nameOfGood(good.commodity), FormatNumberToStringWithCommas(good.amount));
}

QVariantList prizesOf(const Reward& reward, ResearchList researches)
{
    QVariantList prizes;
    for (const auto& good : reward.goods)
        if (!contains(kShopCurrencies, good.commodity) && good.amount > 0) prizes << prizeOf(good);
    for (const auto& [kind, count] : reward.packs)
        if (const PackLook look = lookOf(kind); count > 0 && !look.sprite.empty())
            prizes << QVariantMap{{"pack", Text(look.sprite)},
                                  // Unlike in the shop, the name must say that it is a pack.
                                  {"name", Text(GetCardPackHeading(kind))},
                                  {"glow", look.glow},
                                  {"hint", Text(GetCardPackDescription(kind))},
                                  {"count", count}};
    for (const auto& [type, count, isPlayedAtOnce] : reward.cards)
        if (const CardDefinitionData* card = getCardDefinition(type); card && count > 0) {
            QVariantMap prize = valuesOf(cardRow(*card, count, researches));
            if (isPlayedAtOnce) prize["message"] = Text(Loc::General::key_PlayedAutomatically());
            prizes << prize;
        }
    for (const ForumTopperIDs topper : reward.toppers)
        prizes << simplePrize(GetSpriteFromToppersSheet(topper), GetTopperName(topper), "");
    for (const Commodities currency : kShopCurrencies)
        for (const auto& good : reward.goods)
            if (good.commodity == currency && good.amount > 0) prizes << prizeOf(good);
    return prizes;
}

/// Bundles have no other goods than card points and aurei (fakeVavurod).
QVariantList bundlePrizesOf(const Reward& reward, ResearchList researches)
{
    using namespace Loc::General;
    const auto prizesOfMember = [&](auto member) {  // one kind of prizes: &Reward::cards
        Reward selection;
        selection.*member = reward.*member;
        return prizesOf(selection, researches);
    };
    const auto prizesInCurrency = [&](Commodities currency) {
        const auto isWanted = [&](const auto& good) { return good.commodity == currency; };
        return prizesOf({.goods = allWhere(reward.goods, isWanted)}, researches);
    };
    QVariantList contents = withHints(prizesOfMember(&Reward::cards), key_EpochRewardsCardsDesc());
    contents += prizesOfMember(&Reward::packs);
    contents += withHints(prizesInCurrency(Commodities::fakeCardpoints), key_EpochRewardsCardPointsDesc());
    contents += withHints(prizesOfMember(&Reward::toppers), key_EpochRewardsToppersDesc());
    return contents + withHints(prizesInCurrency(Commodities::fakeVavurod), key_EpochRewardsVavurodDesc());
}

Reward rewardOf(const ZelcorEpochRewardBundle& bundle)
{
    Reward reward{.advisor = AdvType::milt, .heading = Loc::General::key_EpochRewards()};
    for (const auto& card : elementsOf(bundle.cardsAndAmounts)) addCard(reward, card.card_id, card.quantity);
    for (const auto& pack : elementsOf(bundle.packsAndAmounts)) addPack(reward, pack.pack_name, pack.quantity);
    for (const std::string& topper : elementsOf(bundle.toppers)) addTopper(reward, topper);
    addBalances(reward, bundle.vavurod, bundle.cardPoints);
    return reward;
}

Reward rewardOf(const CodeRedemptionRewards& rewards)
{
    Reward reward;
    for (const auto& card : elementsOf(rewards.cards)) addCard(reward, card.card_id, card.quantity);
    for (const auto& pack : elementsOf(rewards.packs)) addPack(reward, pack.card_pack_name, pack.quantity);
    for (const auto& topper : elementsOf(rewards.toppers)) addTopper(reward, topper.item_id);
    addBalances(reward, rewards.vevovo, rewards.cardpoints);
    return reward;
}

}
