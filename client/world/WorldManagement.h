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

/// Worlds that are over are named so in the list.
bool isNameOfEndedWorld(const std::string& worldName);

/// Where the servers of one world are, or of the island where its newcomers begin.
struct WorldHostInfo {
    std::string fullPath;           // the game server
    std::string hostShardPath;      // the cities' files
    std::string hostRealShardPath;  // the same of the main world
    std::string hostEmpirePath;
    int32_t worldID = -1;      // to log in with
    int32_t realWorldID = -1;  // on the island: the main world
};

/// A line of the list of worlds.
struct WorldDefinition {
    int32_t displayWorldID = 0;
    int32_t epoch = 0;
    std::string worldName;
    WorldHostInfo feedInHostInfo;
    WorldHostInfo normalHostInfo;
    bool online = false;
    bool playing = false;  // he has a city there
    bool acceptingNewPlayers = false;
    bool recommended = false;
    DateTime lastSeen;  // minimum = never
    int32_t activePlayers = -1;
    int32_t gloryRound = -1;
    int32_t leadingHouse = -1;
    DateTime worldStartDate;
    WorldMapTypes mapType = WorldMapTypes::EarlyRepublic;
};

/// The worlds that a player can choose from, and the way into one.
class WorldManagement {
public:
    explicit WorldManagement(ClientContext& context) : m_context(context) {}

    const std::vector<WorldDefinition>& activeWorlds() const { return m_activeWorlds; }
    const std::string& DowntimeMessage() const { return m_downtimeMessage; }
    /// The world being entered or played; its displayWorldID is 0 before the first.
    const WorldDefinition& currentWorld() const { return m_currentWorld; }

    /// The client does this with every list that comes.
    void import(const ZelcorWorldsResponse& worlds);
    void refreshWorldsList(const Lifetime& owner, std::function<void(bool isGood)> done);

    /// Asks the account server to open the door of a world; `entered` hears where it is. False, and nothing happens,
    /// while the world is offline. `failed` hears that the player is still at the list, after he has been told why.
    using Entered = std::function<void(const WorldHostInfo& host, const AccountAnswer& answer)>;
    bool loginIntoWorld(const WorldDefinition& world, const Lifetime& owner, std::function<void()> failed,
                        Entered entered);

private:
    void setDowntimeMessage(const ZelcorWorldsResponse& worlds);

    ClientContext& m_context;
    std::vector<WorldDefinition> m_activeWorlds;
    WorldDefinition m_currentWorld;
    std::string m_downtimeMessage;
    Lifetime m_lifetime;
};
