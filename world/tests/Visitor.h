#pragma once

#include "model/layer/IPoint.h"
#include "model/records/AccountReplies.h"
#include "model/records/AccountRequests.h"
#include "model/records/BuildingCalls.h"
#include "model/records/SessionCalls.h"
#include "net/Envelope.h"
#include "world/tests/Time.h"

#include <gtest/gtest.h>

#include <thread>

/// A client without predictions: sends requests and returns the plain replies.
class Visitor {
public:
    explicit Visitor(World& world) : m_world(world) {}
    /// Creates an account and enters the world.
    Visitor(World& world, const std::string& name) : m_world(world) { signUp(name); }

    std::string token;
    std::string sender;  // the network address, by which the world limits requests
    std::string device;  // ID of the device
    int64_t userID = 0;
    int64_t sessionID = 0;

    /// Sends a web request, and repeats it until the answer is ready.
    template <class Reply> Reply ask(const char* method, const std::string& path, const std::string& body = {})
    {
        Reply reply;
        const WebRequest request{
            .method = method, .path = path, .token = token, .body = body, .sender = sender, .device = device};
        WebAnswer answer = m_world.serve(request);
        for (timesWaited = 0; answer.status == WebAnswer::kTooEarly; ++timesWaited) {
            m_world.worlds.doNextStep();
            std::this_thread::sleep_for(1ms);  // other threads do the work
            answer = m_world.serve(request);
        }
        lastStatus = answer.status;
        EXPECT_TRUE(fromJson(answer.body, reply)) << path << ": " << answer.body;
        return reply;
    }
    int lastStatus = 0;
    int timesWaited = 0;  // how often the last request had to be repeated, as its answer wasn't ready

    /// Sends one of the world's calls, in the player's session.
    template <class Params> typename Call<Params>::ReturnData call(Params request)
    {
        const PostParams envelope = envelopeOf(request, userID, sessionID, ++m_callNumber);
        const auto reply = ask<typename Call<Params>::ReturnData>("POST", m_world.plan.callPath, toJson(envelope));
        EXPECT_EQ(reply.unique, m_callNumber);
        return reply;
    }

    /// The player's record.
    Citizen& citizen() const { return *m_world.citizens.find(userID); }

    /// Enters the world as a new player without an account.
    Citizen& join(const std::string& name)
    {
        Citizen& citizen = m_world.addPlayer(name);
        userID = citizen.userID;
        sessionID = m_world.openSession(userID);
        return citizen;
    }
    /// Creates an account and enters the world.
    LoginUserAccountToken_ReturnData signUp(const std::string& name, const std::string& password = "secret")
    {
        EXPECT_TRUE(m_world.admit(name, password)) << name;
        return logIn(name, password);
    }
    /// Creates an account with a name, or gives the account of this guest one. `lastStatus` tells whether it was
    /// accepted.
    ProfileResponse createAccount(const std::string& name, const std::string& email = {},
                                  const std::string& guestID = {}, const std::string& password = "secret")
    {
        const LinkGuestData account{
            .device_id = guestID, .email_address = email, .username = name, .password = password};
        return ask<ProfileResponse>("POST", "/api/account/zelcor/create", toJson(account));
    }
    /// Creates a guest's account and returns its ID.
    std::string createGuest()
    {
        return ask<ProfileResponse>("POST", "/api/account/zelcor/create", toJson(CreateGuestData())).account->guid;
    }
    /// Logs in as a guest, without entering the world yet.
    void logInAsGuest(const std::string& guestID)
    {
        const LoginGuestData login{.device_id = guestID};
        token = ask<ProfileResponse>("POST", "/api/account/zelcor/login", toJson(login)).token;
    }
    /// The same by name.
    ProfileResponse logInByName(const std::string& name, const std::string& password)
    {
        const ProfileCommsUsernameData user{.username = name, .password = password};
        const auto reply = ask<ProfileResponse>("POST", "/api/account/zelcor/login", toJson(user));
        token = reply.token;
        return reply;
    }
    /// Logs in by name and enters the world.
    LoginUserAccountToken_ReturnData logIn(const std::string& name, const std::string& password)
    {
        logInByName(name, password);
        return enter();
    }
    /// Enters the world with the account's token.
    LoginUserAccountToken_ReturnData enter()
    {
        const LoginUserAccountTokenParams login{
            .token = ask<ZelcorEnterWorldResponse>("GET", "/world/play/" + std::to_string(m_world.plan.worldID)).token,
            .worldID = m_world.plan.worldID};
        const auto reply = call(login);
        userID = reply.userID;
        sessionID = reply.sessionID;
        return reply;
    }

    /// Builds at this tile. With `itemID` the building comes from the vault.
    PlaceBuilding_ReturnData place(int64_t shardID, buildingTypes type, IPoint tile, int64_t itemID = -1)
    {
        return call(PlaceBuildingParams{
            .thisShardID = shardID, .atX = tile.x, .atY = tile.y, .buildAction = type, .transientID = itemID});
    }
    /// Puts the building at this tile into the vault.
    BuildingsDelete_ReturnData takeDown(int64_t shardID, IPoint tile)
    {
        return call(BuildingsDeleteParams{.thisShardID = shardID, .atX = tile.x, .atY = tile.y});
    }

private:
    World& m_world;
    int m_callNumber = 0;
};

/// Returns the first link in a letter or another page whose path begins with `start`.
inline std::string findLink(const std::string& page, std::string_view start)
{
    const size_t begin = page.find(start);
    EXPECT_NE(begin, page.npos) << page;
    return begin == page.npos ? "" : page.substr(begin, page.find('"', begin) - begin);
}
