#include "client/politics/TributeHall.h"

#include "client/Act.h"
#include "model/actions/TributeHall.h"

/// The city on the screen is read from its image, the others from what was last heard of them.
static void putInto(Client& client, int64_t cityID, Commodities commodity, int amount)
{
    const Shard* shown = client.shards.playingShard();
    if (shown && shown->ShardID == cityID)
        return client.user.addCommoditiesToCurrentShard(shown->updateID, commodity, amount);
    std::optional<Store> store = client.deeds.storeIn(cityID);
    if (!store) return;
    store->put(commodity, amount);
    client.user.stocks.take(*store);
}

bool collectTribute(Client& client, const TributeHall_CollectCommodityParams& request, const Lifetime& owner,
                    std::function<void(const TributeHall_CollectCommodity_ReturnData&)> then)
{
    return client.act<CollectTribute>(request, Lifetime::forever(),
                                      [&client, watch = owner.watch(), then = std::move(then)](const auto& reply) {
                                          if (reply.Success)
                                              putInto(client, reply.thisShardID, reply.commodity, reply.amount);
                                          if (!watch.isOver()) then(reply);
                                      });
}

bool voteForTribute(Client& client, const TributeHall_CastVoteParams& request, const Lifetime& owner,
                    std::function<void(const TributeHall_CastVote_ReturnData&)> then)
{
    return client.act<CastTributeVote>(
        request, Lifetime::forever(),
        [&client, request, watch = owner.watch(), then = std::move(then)](const auto& reply) {
            const int shelf = request.slot - 3;  // the third and fourth
            const auto choice = size_t(toInt(request.commodity));
            if (const auto& votes = client.things.tributeVotes[shelf]; reply.Success && choice < votes.size())
                client.things.write([=, count = votes[choice] + 1](Things& things) {
                    if (choice < things.tributeVotes[shelf].size())
                        things.tributeVotes[shelf][choice] = std::max(things.tributeVotes[shelf][choice], count);
                });
            if (!watch.isOver()) then(reply);
        });
}
