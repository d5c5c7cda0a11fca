#include "screens/store/pnlReward.h"

#include "loc/BuildingTexts.h"
#include "loc/Numbers.h"
#include "loc/TopperTexts.h"
#include "loc/texts/General.h"
#include "ui/CardLooks.h"
#include "ui/DomainTexts.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"

using ui::Text;

namespace {

bool isCurrencyOfTheShop(Commodities commodity)
{
    return commodity == Commodities::fakeVavurod || commodity == Commodities::fakeCardpoints;
}

std::string nameOfGood(Commodities commodity)
{
    if (commodity == Commodities::fakeVavurod) return Loc::General::key_Vavurod();
    if (commodity == Commodities::fakeCardpoints) return Loc::General::key_CardPoints();
    const std::string name = getCommodityNameLocalized(commodity);
    return name.empty() ? ui::GetTooltipForCommodity(commodity).title : name;
}

QVariantMap thing(const std::string& sprite, const std::string& name, const std::string& count)
{
    return {{"sprite", Text(sprite)}, {"name", Text(name)}, {"count", Text(count)}};
}

QVariantMap thing(const ui::Reward::Good& good)
{
    return thing(good.commodity == Commodities::fakeVavurod ? "vevovo_medium_pile" : ui::GetComIcon(good.commodity),
                 nameOfGood(good.commodity), FormatNumberToStringWithCommas(good.amount));
}

}

QVariantList prizesOf(const ui::Reward& reward)
{
    QVariantList prizes;
    for (const auto& good : reward.goods)
        if (!isCurrencyOfTheShop(good.commodity) && good.amount > 0) prizes << thing(good);
    for (const auto& [kind, count] : reward.packs)
        if (const ui::PackLook look = ui::lookOf(kind); count > 0 && !look.sprite.empty())
            prizes << QVariantMap{
                {"pack", Text(look.sprite)}, {"name", Text(look.name)}, {"glow", look.glow}, {"count", count}};
    for (const auto& [type, count, isPlayedAtOnce] : reward.cards)
        if (const CardDefinitionData* card = getCardDefinition(type); card && count > 0) {
            const ui::CardLook look = ui::lookOf(*card);
            prizes << QVariantMap{{"card", look.picture},
                                  {"name", look.name},
                                  {"tier", look.tier},
                                  {"time", look.time},
                                  {"commodity", look.commodity},
                                  {"effect", look.effect},
                                  {"count", count},
                                  {"message", Text(isPlayedAtOnce ? Loc::General::key_PlayedAutomatically() : "")}};
        }
    for (const int topper : reward.toppers)
        prizes << thing(ui::GetSpriteFromToppersSheet(ForumTopperIDs(topper)), GetTopperName(ForumTopperIDs(topper)),
                        "");
    for (const Commodities currency : {Commodities::fakeVavurod, Commodities::fakeCardpoints})
        for (const auto& good : reward.goods)
            if (good.commodity == currency && good.amount > 0) prizes << thing(good);
    return prizes;
}

void pnlReward::Init(const ui::Reward& reward)
{
    const bool hasWords = !reward.text.empty() || !reward.closing.empty();
    heading.setText(reward.heading.empty() ? Loc::General::key_Reward() : reward.heading);
    root.set("adviser", Text(ui::GetAdvisorSprite(reward.advisor)));
    root.set("words", Text(reward.text));
    root.set("closing", Text(hasWords ? reward.closing : Loc::General::key_CongratulateQuestPrizeCollection()));
    root.set("prizes", prizesOf(reward));
    m_claim.setText(reward.button.empty() ? Loc::General::key_Close() : reward.button);
    m_claim.onClick([this] { OnCustomClose(); });
    if (reward.then) onClose(reward.then);
    if (m_claim) m_claim.get()->forceActiveFocus();
}

void pnlReward::show(ui::UICanvasManager& canvas, const ui::Reward& reward)
{
    if (auto* open = canvas.find<pnlReward>()) open->onClose([&canvas, reward] { show(canvas, reward); });
    else canvas.open<pnlReward>(reward);
}
