#pragma once

#include "base/DateTime.h"
#include "base/Lifetime.h"
#include "model/rules/EmpireMapEnums.h"

#include <functional>
#include <string>
#include <vector>

class ClientContext;
struct AccountAnswer;
struct ZelcorWorldsResponse;

/// Returns whether the world has ended, which only its name tells.
bool isNameOfEndedWorld(const std::string& worldName);
/// Returns the name in the player's language. The server says in English that a world has ended.
std::string localizedWorldName(const std::string& worldName);

/// The servers of a world, or of the island where its newcomers begin.
struct WorldHostInfo {
    std::string fullPath;           // address of the game server
    std::string hostShardPath;      // server of the cities' files
    std::string hostRealShardPath;  // the same for the main world
    std::string hostEmpirePath;     // server of the empire's files
    int32_t worldID = -1;           // for the login
    int32_t realWorldID = -1;       // for an island: its main world
};

/// A world in the list of worlds.
struct WorldDefinition {
    int32_t displayWorldID = 0;
    int32_t epoch = 0;
    std::string worldName;
    WorldHostInfo feedInHostInfo;
    WorldHostInfo normalHostInfo;
    bool online = false;
    bool playing = false;  // the player has a city there
    bool acceptingNewPlayers = false;
    bool recommended = false;
    DateTime lastSeen;           // DateTime() = never
    int32_t activePlayers = -1;  // below 1 = unknown
    int32_t gloryRound = -1;
    int32_t leadingHouse = -1;  // below 1 = none
    DateTime worldStartDate;
    WorldMapTypes mapType = WorldMapTypes::EarlyRepublic;
};

/// The worlds that the player can enter.
class WorldManagement {
public:
    explicit WorldManagement(ClientContext& context) : m_context(context) {}

    const std::vector<WorldDefinition>& activeWorlds() const { return m_activeWorlds; }
    const std::string& DowntimeMessage() const { return m_downtimeMessage; }
    /// The world that the player is entering or entered last; displayWorldID is 0 if there was none.
    const WorldDefinition& currentWorld() const { return m_currentWorld; }

    /// Called by the client for every list that arrives.
    void import(const ZelcorWorldsResponse& worlds);
    void refreshWorldsList(const Lifetime& owner, std::function<void(bool hasList)> then);

    /// Requests a world's address from the account server and passes it to `entered`. Returns false while the world is
    /// offline. `failed` runs if the player can't enter, after a message has told why.
    using Entered = std::function<void(const WorldHostInfo& host, const AccountAnswer& answer)>;
    bool loginIntoWorld(const WorldDefinition& world, const Lifetime& owner, std::function<void()> failed,
                        Entered entered);
    /// Drops the answer to the latest loginIntoWorld().
    void cancelLogin() { m_entry.end(); }

private:
    void setDowntimeMessage(const ZelcorWorldsResponse& worlds);

    ClientContext& m_context;
    std::vector<WorldDefinition> m_activeWorlds;
    WorldDefinition m_currentWorld;
    std::string m_downtimeMessage;
    Lifetime m_lifetime;
    Lifetime m_entry;  // into the latest world: answers to earlier ones are dropped
};
