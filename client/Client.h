#pragma once

#include "client/ClickLock.h"
#include "client/ClientUserData.h"
#include "client/ShardHandling.h"

/// One player's game without its pictures: all long-lived objects, joined. Whoever draws sets the functions below.
class Client {
public:
    Client(Http& http, const Clock& clock);
    Client(const Client&) = delete;

    /// Works off what has arrived and asks for what is due. Once a frame.
    void update();

    /// The road of every action on the map, such as PlaceBuilding: the rules refuse it at once, or the server is asked, and
    /// what it grants is written into the image and stays there. `then` hears the server's answer while its owner lives.
    template <class Action>
    void act(typename Action::Params request, const Lifetime& owner = {},
             std::function<void(const typename Action::ReturnData&)> then = {});

    std::function<void(ErrorCodes code, const std::string& text)> showError = [](ErrorCodes, const std::string&) {};
    std::function<void()> returnToLogin = [] {};
    std::function<void()> mapChanged = [] {};

    Networking calls;
    ClientUserData user;
    ShardHandling shards;
    ClickLock mapCall;  // held while an action is on its way

private:
    void takeCommonReply(std::string_view callName, const CommonReturnData& reply);

    Lifetime m_lifetime;
};

template <class Action>
void Client::act(typename Action::Params request, const Lifetime& owner, std::function<void(const typename Action::ReturnData&)> then)
{
    const Shard* shard = shards.playingShard();
    if (!shard) return;
    const ErrorCodes refusal = Action::check(*shard, user, request);
    if (refusal != kAccepted) return showError(refusal, {});
    if (!mapCall.canCall()) return;

    request.thisShardID = shard->ShardID;
    calls.send(request, m_lifetime, [this, watch = owner.watch(), then = std::move(then)](const typename Action::ReturnData& reply) {
        mapCall.called();
        if (reply.Success) {
            user.takeOver(reply);
            shards.predict(reply.shardID, reply.updateID, [reply](Shard& shard) { Action::apply(shard, reply); });
            mapChanged();
        }
        if (then && !watch.isOver()) then(reply);
    });
}
