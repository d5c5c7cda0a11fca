/*
 * Logs the player in to a world and fills the client's data from the answer. A login to an
 * ordinary world goes straight to import; one to a newcomers' island first asks the main world for
 * its map name and update number. import then sets settings, maps, balances and names, picks the
 * starting city and opens it. If a step before import fails, stayOutside tells the caller.
 * findMainWorldUpdate later corrects the update number from time to time.
 */
#include "client/world/WorldLogin.h"

#include "base/Find.h"
#include "base/Log.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/WorldManagement.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "model/empire/MapDefinition.h"
#include "model/records/SessionCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TextFilter.h"
#include "net/Networking.h"

#include <algorithm>

namespace {

/// Returns the request for the current update of a world's empire map. The map has the same ID as the world.
GetInitialShardInfoParamsCW requestForEmpireMap(int32_t worldID)
{
    return GetInitialShardInfoParamsCW{.thisShardID = worldID};
}

/// Returns whether the world is a newcomers' island, called a feed-in world.
bool isFeedInMap(const std::string& mapName) { return containsText(mapName, "feedin"); }

}

WorldLogin::WorldLogin(ClientContext& context, Game& game, ClientUserData& user, ShardHandling& shards,
                       EmpireVillages& empire)
    : m_context(context),
      m_game(game),
      m_user(user),
      m_shards(shards),
      m_empire(empire)
{
}

void WorldLogin::LoginUserAccountToken(const WorldHostInfo& host, const std::string& worldToken,
                                       std::function<void()> failed)
{
    // Ends an earlier attempt before the new callback is stored; a late answer to the old one
    // would otherwise call the new `failed`.
    m_lifetime.end();
    m_failed = std::move(failed);
    const LoginUserAccountTokenParams request{
        .token = worldToken, .worldID = host.worldID, .worldID2 = host.realWorldID};
    m_context.calls.send(
        CallKind::question(), request, m_lifetime, [this](const LoginUserAccountToken_ReturnData& reply) {
            if (!reply.Success) return stayOutside();  // every refused call shows its reason
            // The call itself succeeded, so no reason has been shown yet. import relies on this
            // check, as it reads gameSettings without one.
            if (reply.userID < 0 || !reply.gameSettings) {
                m_context.showError(ErrorCodes::ERROR_CODE_GENERIC_UNKNOWN_USER, Loc::Error::key_UserNameUnknown());
                return stayOutside();
            }
            if (isFeedInMap(reply.gameSettings->MapName)) askMainWorld(reply);
            else import(reply);
        });
}

void WorldLogin::stayOutside()
{
    // Emptied before it is called, so it runs once per attempt, and the callback may itself start
    // a new login that stores another.
    if (const auto failed = std::exchange(m_failed, {})) failed();
}

void WorldLogin::askMainWorld(const LoginUserAccountToken_ReturnData& login)
{
    const GetInitialShardInfoParamsCW request = requestForEmpireMap(m_game.RealWorldID);
    // Every call names the user and the session; the call below is the first that needs them.
    m_context.calls.userID = login.userID;
    m_context.calls.sessionID = login.sessionID;
    // The login reply is copied into the callback, because the main world answers only after the
    // function that received it has returned.
    m_context.calls.sendToMainWorld(request, m_lifetime, [this, login](const GetInitialShardInfo_ReturnData& reply) {
        if (!reply.Success) return stayOutside();  // every refused call shows its reason
        // A number below 1 means that no update is known. The login stops here, since the empire's
        // later updates are counted on from this number.
        if (reply.updateID < 1) {
            m_context.showMessage(Loc::General::key_Error(), Loc::Error::key_ProblemsConnectingToGameServers(), [] {});
            return stayOutside();
        }
        // Without a name in the answer, the former one stays; loadMaps needs it for the map that
        // an islander sees.
        if (!reply.mapName.empty()) m_mainWorldMap = reply.mapName;
        // Stored with the local time, from which Game works out the current number without asking
        // again.
        m_game.setRealEmpireMapUpdateID(reply.updateID, m_context.clock.milliseconds());
        import(login);
    });
}

void WorldLogin::findMainWorldUpdate()
{
    constexpr auto kBetweenQuestions = 2min;
    // The pause is tested last, so it doesn't begin in a world without a main world.
    if (!m_game.hasMainWorld() || !m_pause.restartIfOver(m_context.clock, kBetweenQuestions)) return;
    const GetInitialShardInfoParamsCW request = requestForEmpireMap(m_game.RealWorldID);
    m_context.calls.sendToMainWorld(request, m_lifetime, [this](const GetInitialShardInfo_ReturnData& reply) {
        // After a failed answer the old number stays and goes on counting by the clock.
        if (reply.Success && reply.updateID > 0)
            m_game.setRealEmpireMapUpdateID(reply.updateID, m_context.clock.milliseconds());
    });
}

void WorldLogin::import(const LoginUserAccountToken_ReturnData& reply)
{
    // This is the player's own copy, so the changes below don't touch the reply.
    GameSettingsDataCore& settings = m_user.gameSettingsData.emplace(*reply.gameSettings);
    // The hall always shows all shelves.
    settings.TributeHall_Slot_Commodity.resize(kNumShelves + 1);
    settings.TributeHall_Slot_CurrentAmount.resize(kNumShelves + 1);
    // The maps have to be loaded before startingShard and setHome, which both look into the
    // display map.
    loadMaps(reply.gameSettings->MapName, ShardIdentifier::getWorldIDFromUserID(reply.userID),
             isFeedInMap(reply.gameSettings->MapName));
    m_user.takeBalances(reply);
    m_user.userID = m_context.calls.userID = reply.userID;
    m_context.calls.sessionID = reply.sessionID;
    m_user.accountStatus = reply.accountStatus;
    m_user.rank = reply.rank;
    m_user.currentEpoch = m_user.CurrentEpoch();                      // the rules read this copy of the setting
    // The last epoch still belongs to the game: with numEpochs = 8, the world has ended from epoch
    // 9 on.
    m_user.isWorldEnded |= m_user.currentEpoch > settings.numEpochs;  // perhaps after the list of worlds was loaded

    // Anna is "Anna 2" here if somebody else has her name.
    m_user.m_userName = m_user.userName = reply.userName;
    m_user.shield = reply.shieldData;
    m_user.importNotificationFlags(reply.NotificationFlags);
    m_user.contacts = vectorOf(reply.userConnections);
    m_user.messageEvents = vectorOf(reply.messageEvents);

    // Is -1 if the player has no city and no place is free. The login still succeeds then, but no
    // city is opened.
    const int64_t shardID = startingShard(reply);
    if (shardID > 0) {
        setHome(shardID);
        m_empire.init(m_user.currentDisplayMapDefinition, shardID);
    }
    // By now the user, the maps and the home are set, but PlayingShardID and the active city still
    // have their former values.
    entered(reply);
    m_shards.setNewForum(NewForum::of(reply, shardID));
    m_context.notices.changed(Topic::Account);
    if (shardID < 1) return;
    m_game.PlayingShardID = shardID;
    m_shards.changeActiveShard(shardID);
}

int64_t WorldLogin::startingShard(const LoginUserAccountToken_ReturnData& reply) const
{
    const auto entries = elementsOf(reply.userShardEntries);
    // The last visited city counts only if it is still the player's. If he visited 700 and owns
    // 500 and 600, he starts in 500, the first entry.
    if (contains(entries, reply.lastShardVisited, &UserShardEntry::ShardID)) return reply.lastShardVisited;
    if (!entries.empty()) return entries.front().ShardID;
    // Without a city: the free place nearest to the newcomers' province.
    if (elementsOf(reply.availableShards).empty()) return -1;
    const auto& map = m_user.currentDisplayMapDefinition;
    const int64_t nearest = map ? map->findCloseShardToFeedIn(*reply.availableShards) : -1;
    // Without a map, or if it finds no close place, the first free one is taken.
    return nearest > 0 ? nearest : reply.availableShards->front();
}

void WorldLogin::loadMaps(const std::string& mapName, int worldID, bool isIsland)
{
    m_user.currentMapDefinition = loadMapFile(mapName, worldID, isIsland);
    // In an ordinary world both pointers share one map. On an island the display map is replaced
    // by the main world's, whose name askMainWorld has stored before.
    m_user.currentDisplayMapDefinition = m_user.currentMapDefinition;
    if (!isIsland) return;
    m_user.currentDisplayMapDefinition = loadMapFile(m_mainWorldMap, m_game.RealWorldID, /*isIsland=*/false);
}

std::shared_ptr<const MapDefinition> WorldLogin::loadMapFile(const std::string& mapName, int worldID, bool isIsland)
{
    // Callers must cope with a null map: without resources it is returned silently, after a failed
    // load with a line in the log.
    if (!m_context.resources) return nullptr;
    std::string error;
    const MapDefinition::Options options{.feedin = isIsland,
                                         .loadPolyInfo = !isIsland,  // to draw it; an island's map isn't shown
                                         .worldID = worldID};
    auto map = MapDefinition::load(*m_context.resources, mapName, options, &error);
    if (map) return std::make_shared<const MapDefinition>(std::move(*map));
    logError("The empire map " + mapName + " can't be read: " + error);
    return nullptr;
}

/// On the empire map, a single place stands for the newcomers' island.
void WorldLogin::setHome(int64_t shardID)
{
    // Both are cleared first, so that a player who logs in to the main world no longer counts as
    // an islander and the island isn't polled.
    m_game.FeedInHomeShardID = m_game.FakeRazuzivShardID = -1;
    if (!ShardIdentifier::isFeedInShard(shardID)) return;
    m_game.FeedInHomeShardID = shardID;
    const auto& map = m_user.currentDisplayMapDefinition;
    // Without a map, the city's own coordinates have to serve as the place.
    const IPoint home =
        map ? map->feedInHome : IPoint{ShardIdentifier::getXPos(shardID), ShardIdentifier::getYPos(shardID)};
    // Game::placeOnMap returns this ID for each city of the island, so it keeps the system of the
    // city's ID and replaces the position and type.
    m_game.FakeRazuzivShardID = ShardIdentifier::createIdentifierFromOther(
        shardID, home.x, home.y, ShardType::PLAYER_LEVEL_0_FEEDIN, ShardIdentifier::getSystem(shardID));
}
