#pragma once

#include "base/Lifetime.h"
#include "client/city/ClientFaking.h"
#include "model/shard/ShardFiles.h"

#include <deque>
#include <memory>

class ClientContext;
class ClientUserData;
struct Game;
struct GetInitialShardInfo_ReturnData;

/// The player's new forum, until the city's files contain it.
struct NewForum {
    int64_t shardID = -1;
    int32_t zone = -1;
    PlayerID player{};
    int32_t forumID = -1;
    Bytes buildingData;
    Bytes slot;  // the player's resources in this city
    ForumTopperIDs forumTopper{-1};

    /// Reads the forum from a reply. A reply without a player gives an empty one.
    template <class Reply> static NewForum of(const Reply& reply, int64_t shardID)
    {
        return {shardID,          reply.ownershipMappingZone, PlayerID(reply.ownershipMappingPlayer),
                reply.newForumID, vectorOf(reply.forumData),  vectorOf(reply.forumSlot),
                reply.forumTopper};
    }
};

/// Keeps the client's copy of one city in step with the server: loads it, then fetches an update about every ten
/// seconds.
class ShardHandling {
public:
    ShardHandling(ClientContext& context, ClientUserData& user, const Game& game);

    std::string fileHost;      // address of the files of the world being played
    std::string realFileHost;  // of the main world while a newcomer plays on the island; empty = the same host

    /// Leaves the displayed city and loads another one. The same city is loaded anew.
    void changeActiveShard(int64_t shardID);
    /// Leaves the displayed city without loading another one.
    void resetShards();

    /// Set while a city moves: nothing is loaded meanwhile.
    bool BlockingShardChange = false;

    /// Requests the next file when it is due. Called once a frame.
    void runSim();

    /// The city that the player's orders concern; nullptr while it is being loaded. On the empire map it isn't on the
    /// screen: see SceneUpdater::shownCity().
    Shard* playingShard() { return m_shard.get(); }
    const Shard* playingShard() const { return m_shard.get(); }
    /// The same city if it has this ID, otherwise nullptr.
    const Shard* playingShard(int64_t shardID) const
    {
        return m_shard && m_shard->ShardID == shardID ? m_shard.get() : nullptr;
    }

    // Look-ups in the displayed city; empty without one, and for removed buildings.
    std::optional<const Building> building(int buildingID) const;
    std::optional<const Building> buildingAt(IPoint tile) const;
    std::optional<const EPtr> entity(int entityID) const;
    std::optional<const ShardResources> citizen(int64_t userID) const;  // what the city stores about a resident

    /// Writes a change that the server has granted and keeps it until the server has published it. A city that isn't
    /// loaded gets the change once it is. `lastUpdateWithoutChange` is the reply's updateID; if it is negative, the
    /// change is only written now.
    void writeUntilPublished(int64_t shardID, int64_t lastUpdateWithoutChange, ClientFaking::Change change);

    /// Sets the forum that the player has just received in a city. It is shown until the city's files contain it.
    void setNewForum(NewForum forum) { m_newForum = std::move(forum); }

    /// Called after each update, and when a city has been loaded.
    std::function<void(const Shard&, bool isNewCity)> updated = [](const Shard&, bool) {};

    // Unused part of the agreed interface:
    int64_t getActiveShard() const { return m_wantedShardID; }

private:
    void askForShardInfo();
    void takeShardInfo(const GetInitialShardInfo_ReturnData& reply);
    void loadBase(int64_t updateID);
    void loadSnapshot(int64_t updateID);
    void loadUpdate(int64_t updateID);
    bool applyUpdate(int64_t updateID, std::span<const uint8_t> file);
    void placeNewForum();

    /// Fetches a file of the wanted city; `use` returns whether the file was valid.
    void fetch(const std::string& path, std::function<bool(std::span<const uint8_t> file)> use);
    /// `reason` is for the player, in case that no attempt succeeds.
    void tryAgainLater(int code, std::string reason);
    void showProgress(const std::string& text);
    void checkConnection();

    ClientContext& m_context;
    ClientUserData& m_user;
    const Game& m_game;

    int64_t m_wantedShardID = -1;
    bool m_isLoading = false;   // the whole city, not only the next update
    bool m_isWaiting = false;   // for an answer
    int64_t m_nextRequest = 0;  // in milliseconds of the clock
    std::chrono::milliseconds m_retryDelay{};

    std::unique_ptr<Shard> m_shard;
    Bytes m_baseImage;
    std::string m_basePath;                 // of the file with the base image
    Bytes m_snapshot;                       // the city's bytes that updates refer to
    DateTime m_updateTime;                  // when the server wrote the last update
    std::deque<std::string> m_identifiers;  // of the last updates; an HTTP cache may repeat one
    ClientFaking m_faking;
    struct PendingChange {
        int64_t shardID;
        int64_t lastUpdateWithoutChange;
        ClientFaking::Change change;
    };
    std::vector<PendingChange> m_pendingChanges;  // changes to write once their city is loaded
    NewForum m_newForum;

    int64_t m_lastFrame = 0;  // in milliseconds of the machine's clock
    int64_t m_lastSuccess = 0;
    int64_t m_lastUpdate = 0;  // or the start of the visit
    bool m_hasFailed = false;  // a request has failed since the last success
    std::string m_reason;      // of the last failure; empty if the connection is lost
    int m_attempts = 0;        // to get the city's data from the server
    Lifetime m_lifetime;       // of the visit: answers to an earlier one are dropped
};
