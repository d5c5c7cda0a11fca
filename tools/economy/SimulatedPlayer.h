#pragma once

#include "model/records/Call.h"
#include "model/rules/ErrorCodes.h"
#include "net/Envelope.h"
#include "world/World.h"

/// A simulated player, who sees the city as the game does and sends the same calls to the world.
class SimulatedPlayer {
public:
    /// A new player in the world's first city.
    SimulatedPlayer(World& world, const std::string& name) : SimulatedPlayer(world, admit(world, name)) {}
    SimulatedPlayer(World& world, int64_t userID) : world(world), userID(userID), m_session(world.openSession(userID))
    {
    }

    World& world;
    const int64_t userID;

    const Citizen& citizen() const { return *world.citizens.read(userID); }
    /// The player's first city; below 1 after its loss.
    int64_t homeID() const { return homeOf(citizen()); }
    const City& cityRecord() const { return *world.cities.read(homeID()); }
    const Shard& city() const { return cityRecord().shard; }
    /// The number of the player's slot in the city.
    PlayerID number() const { return city().findPlayer(userID); }
    ShardResources store() const { return *city().getUserShardResources(userID); }
    std::vector<Building> buildings() const { return city().getUserBuildings(userID); }

    template <class Params> typename Call<Params>::ReturnData call(Params request)
    {
        if constexpr (requires { request.thisShardID; }) request.thisShardID = homeID();
        const PostParams envelope = envelopeOf(request, userID, m_session, ++m_lastCallNumber);
        typename Call<Params>::ReturnData reply;
        std::string answer = world.answer(toJson(envelope));
        while (answer.empty()) {  // only of a world that works in steps
            onWait();
            answer = world.answer(toJson(envelope));
        }
        const bool isReadable = fromJson(answer, reply);
        reply.Success = reply.Success && isReadable;
        return reply;
    }

    /// Checks the deed first, as the game's buttons do. Deeds that depend on more than the city are only checked by the
    /// world.
    template <class Deed> bool act(typename Deed::Params request)
    {
        if constexpr (requires { Deed::check(city(), citizen(), request); })
            if (Deed::check(city(), citizen(), request) != kAccepted) return false;
        return call(request).Success;
    }

    /// Opens a new session. The former one expires after two days without a call.
    void logIn()
    {
        world.worlds.write([&] { m_session = world.openSession(userID); });
    }

    /// Does some of the work for which a call waits.
    std::function<void()> onWait = [] {};

private:
    static int64_t admit(World& world, const std::string& name)
    {
        world.admit(name, "secret");
        return world.citizens.findByName(name)->userID;
    }

    int64_t m_session;
    int m_lastCallNumber = 0;
};
