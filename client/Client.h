#pragma once

#include "base/Lifetime.h"
#include "client/ClientContext.h"

class AccountSession;
class CityMoves;
class CityWatch;
class ClickLock;
class ClientBattles;
class ClientUserData;
class EmpireReader;
class EmpireVillages;
class EOWData;
class GameTick;
class Monitors;
class ReportsManager;
class SceneUpdater;
class Shard;
class ShardHandling;
class WorldLogin;
class WorldManagement;
enum class Researches : int32_t;
struct CommonReturnData;
struct EmpireChanges;
struct EmpireStatus;
struct Game;
struct WorldDefinition;

/// One player's game without its pictures: all long-lived objects, joined. Whoever draws listens to `notices` and sets
/// the functions of ClientContext. This header stays light: include those of the parts you use.
///     client.session.LoginAccount(name, password, m_lifetime, [&](const AccountAnswer& answer) { ... });
///     client.enterWorld(client.worlds.activeWorlds()[0], m_lifetime, [&] { ... });   // then Topic::CityShown
class Client : public ClientContext {
    struct Parts;
    std::unique_ptr<Parts> m_parts;

public:
    Client(Http& http, const Clock& clock, const ClientSetup& setup = {});
    ~Client();

    /// Works off what has arrived and asks for what is due. Once a frame.
    void update();

    /// The road of every action on the map, such as PlaceBuilding: the rules refuse it at once, or the server is asked,
    /// and what it grants is written into the image and stays there. `then` hears the server's answer while its owner
    /// lives. Include client/Act.h.
    template <class Action>
    bool act(typename Action::Params request, const Lifetime& owner = {},
             std::function<void(const typename Action::ReturnData&)> then = {});

    /// What `act` would say to it now.
    template <class Action> ErrorCodes check(const typename Action::Params& request);

    /// Enters a world and its first city. False while the world is offline. `failed` runs when the player is still
    /// outside; he has been told why.
    bool enterWorld(const WorldDefinition& world, const Lifetime& owner, std::function<void()> failed);
    /// Leaves the world; the account stays logged in.
    void leaveWorld();
    void logOut();

    /// The world ends with the next round; told once on each machine.
    std::function<void()> lastRoundBegins = [] {};

    Game& game;
    ClientUserData& user;
    AccountSession& session;
    WorldManagement& worlds;
    ShardHandling& shards;
    ReportsManager& reports;
    EmpireVillages& empire;
    EmpireReader& empireFiles;
    WorldLogin& worldLogin;
    CityWatch& cityWatch;
    CityMoves& cityMoves;
    Monitors& monitors;
    EOWData& eowData;
    ClickLock& mapCall;  // held while an action is on its way
    GameTick& gameTick;
    SceneUpdater& scenes;
    ClientBattles& battles;

private:
    void takeCommonReply(std::string_view callName, const CommonReturnData& reply);
    void enterMainWorld();
    void takeResearch(Researches research);
    void downloadEmpire(const Shard& shard);
    void findMainWorldUpdate();
    void takeEmpire(const EmpireStatus& status, const EmpireChanges& changes);

    Lifetime m_lifetime;
};
