/*
 * Turns a city's daily totals into one notice for each visit. The latest totals are replaced at
 * every new update, while the reported ones stay until collecting pauses or a new day begins; the
 * difference between the two is the visit.
 */
#include "client/city/NeighboursVisits.h"

#include "base/SetIfDifferent.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Shard.h"

#include <algorithm>
#include <functional>

NeighboursVisits::Sums NeighboursVisits::read(const ShardResources& slot)
{
    Sums sums;
    for (int forum = 1; forum <= ShardLayout::kNumPlayerSlots; ++forum)
        sums.byForum[forum] = slot.SR4_CollectionData(getCollectionDataOffsetFromForumID(slot, forum));
    for (size_t goods = 0; goods < sums.byGoods.size(); ++goods)
        sums.byGoods[goods] = slot.SR4_CollectionAmount(int(goods));
    return sums;
}

NeighboursVisits::Visit NeighboursVisits::between(const Sums& from, const Sums& to, const Shard& shard)
{
    Visit visit;
    for (size_t forum = 1; forum < to.byForum.size(); ++forum)
        if (to.byForum[forum] > from.byForum[forum])
            visit.names.push_back(shard.getShardResourcePtr(int(forum))->SR80_Username());
    for (size_t goods = 0; goods < to.byGoods.size(); ++goods)
        if (const int amount = to.byGoods[goods] - from.byGoods[goods]; amount > 0)
            visit.goods.emplace_back(Commodities(goods), amount);
    return visit;
}

std::optional<NeighboursVisits::Visit> NeighboursVisits::findFinished(const Shard& shard, int64_t userID)
{
    const auto slot = shard.getUserShardResources(userID);
    if (!slot) return {};
    const Sums now = read(*slot);
    const auto [entry, isFirstUpdate] = m_cities.try_emplace({shard.ShardID, userID}, City{shard.updateID, now, now});
    City& city = entry->second;
    // The first call only stores a starting point. A second call for the same update would find
    // equal totals and end the visit too early.
    if (isFirstUpdate || !setIfDifferent(city.updateID, shard.updateID)) return {};
    const Sums before = std::exchange(city.latest, now);
    // Each day the totals begin at 0 again.
    const bool isNewDay = !std::ranges::equal(now.byGoods, before.byGoods, std::greater_equal());
    const bool isStillCollecting = now != before;
    if (isStillCollecting && !isNewDay) return {};
    // On a new day `now` belongs to the next visit, so the old one ends at `before`; otherwise
    // both are equal.
    const Visit visit = between(city.reported, before, shard);
    city.reported = isNewDay ? Sums() : now;
    // The reported totals have moved on even when nothing is returned, so this growth isn't added
    // to a later visit.
    if (visit.names.empty() || visit.goods.empty()) return {};
    return visit;
}
