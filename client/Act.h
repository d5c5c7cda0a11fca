#pragma once

#include "client/ClickLock.h"
#include "client/Client.h"
#include "client/ClientUserData.h"
#include "client/ShardHandling.h"
#include "net/Networking.h"

template <class Action>
bool Client::act(typename Action::Params request, const Lifetime& owner,
                 std::function<void(const typename Action::ReturnData&)> then)
{
    const Shard* shard = shards.playingShard();
    if (!shard) return false;
    user.settlePoints();
    const ErrorCodes refusal = Action::check(*shard, user, request);
    if (refusal != kAccepted) return showError(refusal, {}), false;
    if (!mapCall.canCall()) return false;

    request.thisShardID = shard->ShardID;
    calls.send(request, m_lifetime,
               [this, shardID = request.thisShardID, watch = owner.watch(),
                then = std::move(then)](const typename Action::ReturnData& reply) {
                   mapCall.called();
                   if (reply.Success) {
                       user.takeOver(reply);
                       if constexpr (requires { reply.transientItems; })
                           user.vault.setTransientItems(reply.transientItems);
                       shards.predict(shardID, reply.updateID, [reply, userID = user.userID](Shard& shard) {
                           if constexpr (requires { Action::apply(shard, userID, reply); })
                               Action::apply(shard, userID, reply);
                           else Action::apply(shard, reply);
                       });
                   }
                   if (then && !watch.isOver()) then(reply);
               });
    return true;
}

template <class Action> ErrorCodes Client::check(const typename Action::Params& request)
{
    const Shard* shard = shards.playingShard();
    user.settlePoints();
    return shard ? Action::check(*shard, user, request) : ErrorCodes{};
}
