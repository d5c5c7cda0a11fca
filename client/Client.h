#pragma once

#include "client/AccountSession.h"
#include "client/CityMoves.h"
#include "client/CityWatch.h"
#include "client/ClickLock.h"
#include "client/ClientContext.h"
#include "client/ClientUserData.h"
#include "client/EndOfWorld.h"
#include "client/Game.h"
#include "client/GameTick.h"
#include "client/InterfaceAction.h"
#include "client/Monitors.h"
#include "client/ReportsManager.h"
#include "client/ShardHandling.h"
#include "client/WorldLogin.h"
#include "client/WorldManagement.h"
#include "client/empire/EmpireReader.h"
#include "client/empire/EmpireVillages.h"
#include "client/scenes/SceneUpdater.h"

/// One player's game without its pictures: all long-lived objects, joined. Whoever draws listens to `notices` and sets the
/// functions of ClientContext.
///     client.session.LoginAccount(name, password, m_lifetime, [&](const AccountAnswer& answer) { ... });
///     client.enterWorld(client.worlds.activeWorlds()[0], m_lifetime, [&] { ... });   // then Topic::CityShown
class Client : public ClientContext {
public:
    Client(Http& http, const Clock& clock, const ClientSetup& setup = {});

    /// Works off what has arrived and asks for what is due. Once a frame.
    void update();

    /// The road of every action on the map, such as PlaceBuilding: the rules refuse it at once, or the server is asked, and
    /// what it grants is written into the image and stays there. `then` hears the server's answer while its owner lives.
    template <class Action>
    void act(typename Action::Params request, const Lifetime& owner = {},
             std::function<void(const typename Action::ReturnData&)> then = {});

    /// Enters a world and its first city. False while the world is offline. `failed` runs when the player is still outside;
    /// he has been told why.
    bool enterWorld(const WorldDefinition& world, const Lifetime& owner, std::function<void()> failed);
    /// Leaves the world; the account stays logged in.
    void leaveWorld();
    void logOut();

    /// The world ends with the next round; told once on each machine.
    std::function<void()> lastRoundBegins = [] {};

    Game game;
    ClientUserData user;
    AccountSession session;
    WorldManagement worlds;
    ShardHandling shards;
    ReportsManager reports;
    EmpireVillages empire;
    EmpireReader empireFiles;
    WorldLogin worldLogin;
    CityWatch cityWatch;
    CityMoves cityMoves;
    Monitors monitors;
    EOWData eowData;
    ClickLock mapCall;  // held while an action is on its way
    GameTick gameTick;
    InterfaceAction interfaceAction;
    SceneUpdater scenes;

private:
    void takeCommonReply(std::string_view callName, const CommonReturnData& reply);
    void enterMainWorld();
    void takeResearch(Researches research);
    void downloadEmpire(const Shard& shard);
    void takeEmpire(const EmpireStatus& status, const EmpireChanges& changes);

    Lifetime m_lifetime;
};

template <class Action>
void Client::act(typename Action::Params request, const Lifetime& owner, std::function<void(const typename Action::ReturnData&)> then)
{
    const Shard* shard = shards.playingShard();
    if (!shard) return;
    user.settlePoints();
    const ErrorCodes refusal = Action::check(*shard, user, request);
    if (refusal != kAccepted) return showError(refusal, {});
    if (!mapCall.canCall()) return;

    request.thisShardID = shard->ShardID;
    calls.send(request, m_lifetime, [this, watch = owner.watch(), then = std::move(then)](const typename Action::ReturnData& reply) {
        mapCall.called();
        if (reply.Success) {
            user.takeOver(reply);
            shards.predict(reply.shardID, reply.updateID, [reply](Shard& shard) { Action::apply(shard, reply); });
        }
        if (then && !watch.isOver()) then(reply);
    });
}
