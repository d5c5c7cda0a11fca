#pragma once

#include "model/records/Call.h"
#include "model/rules/ErrorCodes.h"
#include "world/World.h"

#include <functional>
#include <map>

/// The remote calls that the world answers, by name. What isn't listed is refused as a feature that isn't there.
class CallTable {
public:
    explicit CallTable(World& world) : m_world(world) {}

    /// Registers the answer to a call. It gets a player whose session is good, and a reply full of defaults.
    template <class Params, class Answer> void on(Answer answer)
    {
        onAnybody<Params>([&world = m_world, answer](const Params& request, auto& reply) {
            Citizen* citizen = world.citizens.find(request.userID);
            if (!citizen || citizen->sessionID == 0 || citizen->sessionID != request.sessionID)
                return setError(reply, ErrorCodes::ERROR_CODE_INVALID_SESSION);
            world.bringUpToDate(*citizen);
            answer(*citizen, request, reply);
            fillIn(*citizen, reply);
        });
    }

    /// Registers a deed on a city map.
    template <class Deed> void on()
    {
        on<typename Deed::Params>(
            [this](Citizen& citizen, const auto& request, auto& reply) { perform<Deed>(citizen, request, reply); });
    }

    /// Checks, grants and applies a deed.
    template <class Deed>
    void perform(Citizen& citizen, const typename Deed::Params& request, typename Deed::ReturnData& reply)
    {
        City* city = m_world.city(request.thisShardID);
        if (!city) return setError(reply, ErrorCodes::ERROR_CODE_GENERIC_INVALID_SHARD);
        Shard& shard = city->shard;

        ErrorCodes refusal = Deed::check(shard, citizen, request);
        if (refusal == kAccepted) refusal = Deed::grant(shard, citizen, request, reply);
        if (refusal != kAccepted) return setError(reply, refusal);

        if constexpr (requires { reply.transientItems; })
            if (reply.transientItems) reply.transientItems = nameCities(citizen, shard.ShardID);
        if constexpr (requires { reply.shardID; }) reply.shardID = shard.ShardID;
        if constexpr (requires { reply.thisShardID; }) reply.thisShardID = shard.ShardID;
        reply.updateID = shard.updateID;  // the last one without the change
        if constexpr (requires { Deed::apply(shard, citizen.userID, reply); })
            Deed::apply(shard, citizen.userID, reply);
        else Deed::apply(shard, reply);
    }

    /// Registers the answer to a call that comes before there is a session.
    template <class Params, class Answer> void onAnybody(Answer answer)
    {
        m_answers[Call<Params>::name] = [answer](std::string_view json, int32_t number) {
            Params request;
            typename Call<Params>::ReturnData reply;
            if (fromJson(json, request)) answer(request, reply);
            else setError(reply, ErrorCodes::ERROR_CODE_MESSAGE_DECODE_CRASH);
            reply.unique = number;
            if (reply.Success) reply.ErrorCode = static_cast<int32_t>(ErrorCodes::ERROR_CODE_OK);
            Result its{toJson(reply), reply.Success};
            if constexpr (requires { request.sessionID; }) its.askerID = request.userID;
            return its;
        };
    }

    /// What every good reply tells, whatever was asked.
    template <class Reply> static void fillIn(const Citizen& citizen, Reply& reply)
    {
        citizen.fillIn(reply);
        reply.tutorialState = citizen.tutorialState;
        reply.newMail |= citizen.hasNewMail;
        reply.newReports |= citizen.hasNewReports;
    }

    struct Result {
        std::string text;
        bool isGranted = false;
        int64_t askerID = 0;  // whose session it was
    };
    /// Answers one remote call, whole bodies in and out.
    Result answer(std::string_view body) const;
    /// Refuses it, whatever it asks.
    static std::string refuse(std::string_view body, ErrorCodes code);

private:
    /// What a player keeps belongs to the city in which it stood.
    static const std::vector<TransientUserData>& nameCities(Citizen& citizen, int64_t shardID);

    World& m_world;
    std::map<std::string_view, std::function<Result(std::string_view request, int32_t number)>> m_answers;
};
