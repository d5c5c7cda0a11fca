/*
 * Detects finished collecting rounds by comparing a city's running totals from one update to the
 * next. findFinished() reads the totals, waits until an update leaves them unchanged or a new day
 * resets them, and has between() turn the growth since the last report into names and amounts. The
 * state kept for each city and user links one call to the next.
 */
#include "client/city/NeighboursRounds.h"

#include "model/shard/PlayerSlots.h"
#include "model/shard/Shard.h"

NeighboursRounds::Sums NeighboursRounds::read(const ShardResources& resources)
{
    Sums sums;
    for (int forum = 1; forum <= ShardLayout::kNumPlayerSlots; ++forum)
        if (const int offset = getCollectionDataOffsetFromForumID(resources, forum); offset >= 0)
            sums.byForum[size_t(forum)] = resources.SR4_CollectionData(offset);
    for (size_t goods = 0; goods < sums.byGoods.size(); ++goods)
        sums.byGoods[goods] = resources.SR4_CollectionAmount(int(goods));
    return sums;
}

NeighboursRounds::Round NeighboursRounds::between(const Sums& from, const Sums& to, const Shard& shard)
{
    Round round;
    for (size_t forum = 1; forum < to.byForum.size(); ++forum)
        if (to.byForum[forum] > from.byForum[forum])
            round.names.push_back(shard.getShardResourcePtr(int(forum))->SR80_Username());
    for (size_t goods = 0; goods < to.byGoods.size(); ++goods)
        if (const int amount = to.byGoods[goods] - from.byGoods[goods]; amount > 0)
            round.goods.emplace_back(Commodities(goods), amount);
    return round;
}

std::optional<NeighboursRounds::Round> NeighboursRounds::findFinished(const Shard& shard, int64_t userID)
{
    const auto resources = shard.getUserShardResources(userID);
    if (!resources) return {};
    const Sums now = read(*resources);
    const auto [entry, isFirstUpdate] = m_known.try_emplace({shard.ShardID, userID}, Known{shard.updateID, now, now});
    Known& known = entry->second;
    if (isFirstUpdate || known.updateID == shard.updateID) return {};
    known.updateID = shard.updateID;
    // Stored before the return below, so that the next update is compared with this one.
    const Sums before = std::exchange(known.latest, now);
    bool isNewDay = false;
    for (size_t goods = 0; goods < now.byGoods.size(); ++goods) isNewDay |= now.byGoods[goods] < before.byGoods[goods];
    // If 100 was reported and two updates both read 150, the first returns nothing and the second
    // a round of 50.
    if (now != before && !isNewDay) return {};
    const Round round = between(known.reported, before, shard);
    // Starting from zero lets what was already fetched today count towards the next round.
    known.reported = isNewDay ? Sums() : now;
    return round.names.empty() || round.goods.empty() ? std::nullopt : std::optional(round);
}
