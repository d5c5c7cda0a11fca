#pragma once

#include "base/Lifetime.h"
#include "client/Pause.h"

#include <functional>
#include <memory>
#include <string>

class ClientContext;
class ClientUserData;
class EmpireVillages;
class MapDefinition;
class ShardHandling;
struct Game;
struct LoginUserAccountToken_ReturnData;
struct WorldHostInfo;

/// The last step into a world: one call whose reply tells nearly everything about the player, and the choice of the
/// city that he sees first. Newcomers take one step more, for the main world's map shows where they will go.
class WorldLogin {
public:
    WorldLogin(ClientContext& context, Game& game, ClientUserData& user, ShardHandling& shards, EmpireVillages& empire);

    /// `failed` runs after the player has been told why he is still outside.
    void LoginUserAccountToken(const WorldHostInfo& host, const std::string& worldToken, std::function<void()> failed);

    /// Told what the login told, once the empire's map is there and before a city is shown.
    std::function<void(const LoginUserAccountToken_ReturnData& reply)> entered = [](const auto&) {};

    /// The main world's updates are counted here while he is on his island. When its file can't be read, the count may
    /// have gone astray: that world is asked, every two minutes at most.
    void findMainWorldUpdate();

    /// Makes a city the one that is played.
    void playShard(int64_t shardID);

private:
    void stayOutside();
    void askMainWorld(const LoginUserAccountToken_ReturnData& login);
    void import(const LoginUserAccountToken_ReturnData& reply);
    void setHome(int64_t shardID);
    void loadMaps(const std::string& mapName, int worldID, bool isIsland);
    std::shared_ptr<const MapDefinition> loadMapFile(const std::string& mapName, int worldID, bool isIsland);
    int64_t startingShard(const LoginUserAccountToken_ReturnData& reply) const;

    ClientContext& m_context;
    Game& m_game;
    ClientUserData& m_user;
    ShardHandling& m_shards;
    EmpireVillages& m_empire;
    std::string m_futureMap = "EmpireMap2";  // of the main world, until it tells
    std::function<void()> m_failed;
    int m_attempt = 0;
    Pause m_pause;  // between two questions to the main world
    Lifetime m_lifetime;
};
