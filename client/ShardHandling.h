#pragma once

#include "client/ClientFaking.h"
#include "model/records/SessionCalls.h"
#include "model/shard/ShardFiles.h"
#include "net/Networking.h"

/// Keeps the client's copy of one city in step with the server: loads it, then fetches an update every ten seconds.
class ShardHandling {
public:
    ShardHandling(Networking& calls, Http& http, const Clock& clock) : m_calls(calls), m_http(http), m_clock(clock) {}

    std::string fileHost;

    /// Leaves the city that is shown and loads another one.
    void changeActiveShard(int64_t shardID);

    /// Asks for what is due. Once a frame.
    void runSim();

    /// The city that is shown; none while it is on its way.
    Shard* playingShard() { return m_shard.get(); }

    /// Writes a change that the server has granted and keeps it until the server has published it. Nothing happens when
    /// the player is in another city by now. `lastWithout` is the reply's updateID.
    void predict(int64_t shardID, int64_t lastWithout, ClientFaking::Change change);

    DateTime getCurrentSystemTime() const;

private:
    void askForShardInfo();
    void loadBase(int64_t updateID);
    void loadSnapshot(int64_t updateID);
    void loadUpdate(int64_t updateID);

    /// Fetches a file of the city that is wanted now; `use` says whether the file was any good.
    void fetch(const std::string& path, std::function<bool(std::span<const uint8_t> file)> use);
    void tryAgainLater();

    Networking& m_calls;
    Http& m_http;
    const Clock& m_clock;

    int64_t m_wantedShardID = -1;
    int m_visit = 0;              // answers to an earlier visit are dropped
    bool m_isLoading = false;     // the whole image, not just the next update
    bool m_isWaiting = false;     // for an answer
    int64_t m_nextRequest = 0;    // by the clock
    int64_t m_retryDelay = 0;

    std::unique_ptr<Shard> m_shard;
    Bytes m_baseImage;
    Bytes m_snapshot;             // updates are differences from this image
    ClientFaking m_faking;

    DateTime m_baseSystemTime;    // the server's time …
    int64_t m_baseLocalTime = 0;  // … when the clock said this
    Lifetime m_lifetime;
};
