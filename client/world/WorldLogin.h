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

/// Logs in to a world's server, whose reply contains nearly everything about the player, and chooses the city to show
/// first. For newcomers the main world is asked as well, since its map shows where they can move to.
class WorldLogin {
public:
    WorldLogin(ClientContext& context, Game& game, ClientUserData& user, ShardHandling& shards, EmpireVillages& empire);

    /// `failed` runs if the player couldn't enter, after a message has told why.
    void LoginUserAccountToken(const WorldHostInfo& host, const std::string& worldToken, std::function<void()> failed);

    /// Called with the login's reply, after the empire map has been created and before a city is loaded.
    std::function<void(const LoginUserAccountToken_ReturnData& reply)> entered = [](const auto&) {};

    /// For newcomers: asks for the number of the main world's current update, every two minutes at most. The client
    /// counts these updates by its own clock. Call this when an update's file can't be loaded: the count may be wrong.
    void findMainWorldUpdate();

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
    std::string m_mainWorldMap = "EmpireMap2";  // until that world has named the right one
    std::function<void()> m_failed;
    Pause m_pause;        // between two calls to the main world
    Lifetime m_lifetime;  // of the latest login: answers to earlier ones are dropped
};
