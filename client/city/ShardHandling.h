#pragma once

#include "base/Lifetime.h"
#include "client/city/ClientFaking.h"
#include "model/shard/ShardFiles.h"

#include <deque>
#include <memory>

class ClientContext;
class ClientUserData;
struct GetInitialShardInfo_ReturnData;
struct Game;

/// The player's new forum, which his city's files don't show yet.
struct NewForum {
    int64_t shardID = -1;
    int32_t zone = -1;
    PlayerID player{};
    int32_t forumID = -1;
    Bytes buildingData;
    Bytes slot;  // what he owns there
    int32_t forumTopper = -1;

    /// As replies tell it; without a player they tell nothing.
    template <class Reply> static NewForum of(const Reply& reply, int64_t shardID)
    {
        return {shardID,
                reply.ownershipMappingZone,
                PlayerID(reply.ownershipMappingPlayer),
                reply.newForumID,
                reply.forumData.value_or(Bytes()),
                reply.forumSlot.value_or(Bytes()),
                toInt(reply.forumTopper)};
    }
};

/// Keeps the client's copy of one city in step with the server: loads it, then fetches an update every ten seconds.
class ShardHandling {
public:
    ShardHandling(ClientContext& context, ClientUserData& user, const Game& game);

    std::string fileHost;      // of the world being played
    std::string realFileHost;  // of the main world while a newcomer plays on his island; empty = the same

    /// Leaves the city that is shown and loads another one; the same one is loaded anew.
    void changeActiveShard(int64_t shardID);
    /// Shows no city any more.
    void resetShards();

    /// While a city moves, none is loaded.
    bool BlockingShardChange = false;

    /// Asks for what is due. Once a frame.
    void runSim();

    /// The city that is shown; none while it is on its way.
    Shard* playingShard() { return m_shard.get(); }
    const Shard* playingShard() const { return m_shard.get(); }

    // What stands in it, and who has a place there; nothing while no city is shown.
    std::optional<const Building> building(int buildingID) const;
    std::optional<const Building> buildingAt(int x, int y) const;
    std::optional<const EPtr> entity(int entityID) const;
    std::optional<const ShardResources> citizen(int64_t userID) const;

    /// Writes a change that the server has granted and keeps it until the server has published it. A city that isn't
    /// here gets it when it comes. `lastWithout` is the reply's updateID.
    void predict(int64_t shardID, int64_t lastWithout, ClientFaking::Change change);

    /// A place in a city that the server has just granted.
    void setNewForum(NewForum forum) { m_newForum = std::move(forum); }

    /// Told after each update, and after a city has arrived.
    std::function<void(const Shard&, bool isNewCity)> updated = [](const Shard&, bool) {};

    // The game doesn't use this yet.
    int64_t getActiveShard() const { return m_wantedShardID; }

private:
    void askForShardInfo();
    void takeShardInfo(const GetInitialShardInfo_ReturnData& reply);
    void loadBase(int64_t updateID);
    void loadSnapshot(int64_t updateID);
    void loadUpdate(int64_t updateID);
    bool applyUpdate(int64_t updateID, std::span<const uint8_t> file);
    int provinceLevelOf(int64_t shardID) const;
    void placeNewForum();

    /// Fetches a file of the city that is wanted now; `use` says whether the file was any good.
    void fetch(const std::string& path, std::function<bool(std::span<const uint8_t> file)> use);
    void tryAgainLater(int code);
    void tellProgress(const std::string& how);
    void watchTheLine();

    ClientContext& m_context;
    ClientUserData& m_user;
    const Game& m_game;

    int64_t m_wantedShardID = -1;
    int m_visit = 0;            // answers to an earlier visit are dropped
    bool m_isLoading = false;   // the whole image, not just the next update
    bool m_isWaiting = false;   // for an answer
    int64_t m_nextRequest = 0;  // by the clock
    int64_t m_retryDelay = 0;

    std::unique_ptr<Shard> m_shard;
    Bytes m_baseImage;
    Bytes m_snapshot;                       // updates are differences from this image
    DateTime m_updateTime;                  // when the server wrote the last one
    std::deque<std::string> m_identifiers;  // of the last updates: a cache on the way may repeat one
    ClientFaking m_faking;
    struct Ahead {
        int64_t shardID, lastWithout;
        ClientFaking::Change change;
    };
    std::vector<Ahead> m_ahead;  // of the city's coming
    NewForum m_newForum;

    int64_t m_lastFrame = 0;  // by the machine's time
    int64_t m_lastSuccess = 0;
    bool m_hasFailed = false;  // since then
    int m_attempts = 0;        // to be told of the city
    Lifetime m_lifetime;
};
