#include "ui/Rewards.h"

#include <algorithm>

namespace ui {
namespace {

using Kinds = std::vector<std::optional<PrizeBundleItemTypes>>;

// Prizes of one kind keep their order.
std::vector<Prize> ordered(std::vector<Prize> prizes, const Kinds& kinds)
{
    const auto place = [&](const Prize& prize) { return std::find(kinds.begin(), kinds.end(), prize.kind); };
    std::stable_sort(prizes.begin(), prizes.end(), [&](const Prize& a, const Prize& b) { return place(a) < place(b); });
    return prizes;
}

}

void Rewards::setPrizes(const std::vector<Prize>& prizes) const
{
    QVariantList shown;
    for (const Prize& prize : prizes)
        shown << QVariantMap{{"sprite", prize.sprite}, {"name", prize.name}, {"count", prize.count}};
    set("prizes", shown);
}

std::vector<Prize> orderedForPopup(std::vector<Prize> prizes)
{
    using enum PrizeBundleItemTypes;
    return ordered(std::move(prizes), {std::nullopt, cardpack, card, topper, vavurod, cardpoints});
}

std::vector<Prize> orderedForBundle(std::vector<Prize> prizes)
{
    using enum PrizeBundleItemTypes;
    return ordered(std::move(prizes), {card, cardpack, cardpoints, topper, vavurod, std::nullopt});
}

}
