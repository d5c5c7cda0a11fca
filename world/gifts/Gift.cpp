/*
 * Reads gifts from lists in text form and adds them to an account. The readers share one rule: an
 * empty text is an empty list, but a single bad entry voids the whole list, so that a caller
 * doesn't get half a gift. give() then adds up balances, cards and packs.
 */
#include "world/gifts/Gift.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "model/rules/Cards.h"
#include "model/rules/Skins.h"
#include "world/accounts/CardShop.h"

namespace {

/// Reads a list such as "Random 5, Premium 1". `idOf` returns the ID for a name, 0 when it is unknown.
std::optional<std::vector<CardCount>> readCounts(std::string_view text, int (*idOf)(std::string_view name))
{
    std::vector<CardCount> counts;
    if (text.empty()) return counts;
    for (const std::string_view part : split(text, ',')) {
        const std::string_view entry = trimmed(part);
        const size_t gap = entry.find(' ');
        // "Random 5" is split at the gap into "Random" and "5". An entry without a gap has no
        // count.
        if (gap == entry.npos) return {};
        const int id = idOf(entry.substr(0, gap));
        const int count = numberIn<int>(entry.substr(gap + 1)).value_or(0);
        // Names and counts that can't be read have become 0 by now, so one test catches them
        // together with negative counts.
        if (id < 1 || count < 1) return {};
        counts.push_back({.id = id, .count = count});
    }
    return counts;
}

}

std::optional<std::vector<CardCount>> readPacks(std::string_view text)
{
    return readCounts(text, [](std::string_view name) {
        const auto kind = valueOf<CardPacksEnum>(name);
        const ShopPack* pack = kind ? findPack(*kind) : nullptr;
        return pack ? pack->id : 0;
    });
}

std::optional<std::vector<CardCount>> readCards(std::string_view text)
{
    return readCounts(text, [](std::string_view name) {
        const int card = numberIn<int>(name).value_or(0);
        return getCardDefinition(Cards(card)) ? card : 0;
    });
}

std::optional<std::vector<int32_t>> readToppers(std::string_view text)
{
    std::vector<int32_t> toppers;
    if (text.empty()) return toppers;
    for (const std::string_view part : split(text, ',')) {
        const int topper = numberIn<int>(trimmed(part)).value_or(0);
        if (nameOf(ForumTopperIDs(topper)).empty()) return {};
        toppers.push_back(topper);
    }
    return toppers;
}

void give(AccountGoods& goods, const Gift& gift, DateTime now)
{
    goods.vavurod += gift.vavurod;
    goods.cardPoints += gift.cardPoints;
    for (const CardCount& card : gift.cards) addTo(goods.cards, card.id, card.count);
    for (const CardCount& pack : gift.packs) addTo(goods.packs, pack.id, pack.count);
    for (const int32_t topper : gift.toppers) {
        const std::string name = nameOfTopper(topper);
        // A topper is owned once. One that the account already has keeps its first date.
        if (contains(goods.skins, name, &OwnedSkin::name)) continue;
        goods.skins.push_back({.name = name, .since = now.toUnixSeconds()});
    }
}
