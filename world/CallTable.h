#pragma once

#include "base/Check.h"
#include "base/Find.h"
#include "base/Log.h"
#include "model/actions/Deed.h"
#include "model/records/Call.h"
#include "model/rules/ErrorCodes.h"
#include "world/World.h"
#include "world/cities/Stores.h"
#include "world/players/Guide.h"
#include "world/players/Progress.h"

#include <functional>
#include <map>

/// The remote calls that the world answers, by name. A call that isn't listed is refused as an unavailable feature.
class CallTable {
public:
    explicit CallTable(World& world) : m_world(world) {}

    /// Registers the answer to a call of a logged-in player. `answer` gets the player, the request and a reply with
    /// default values.
    template <class Params, class Answer> void on(const Answer& answer)
    {
        onWithoutSession<Params>([&world = m_world, answer](const Params& request, auto& reply) {
            Citizen* citizen = world.citizens.find(request.userID);
            if (!citizen || !world.isInSession(*citizen, request.sessionID))
                return setError(reply, ErrorCodes::ERROR_CODE_INVALID_SESSION);
            removeToldEvents(*citizen);
            world.updateLastSeen(*citizen);
            world.bringUpToDate(*citizen);
            if (isBlockedByGuide(*citizen, Call<Params>::kName))
                return setError(reply, ErrorCodes::ERROR_CODE_TUTORIAL_BLOCK__ACTION_NOT_ALLOWED_AT_THIS_TIME);
            answer(*citizen, request, reply);
            if (reply.Success) advanceGuide(world, *citizen, Call<Params>::kName);
            if (reply.Success && !isSentByIdleClients(Call<Params>::kName))
                citizen->plotKeptUntil = DateTime::maximum();  // a guest who plays keeps the plot
            fillIn(*citizen, reply);
            reply.currencyChanges |= citizen->haveBalancesChanged;
            reply.cardChanges |= citizen->haveCardsChanged;
            citizen->haveBalancesChanged = citizen->haveCardsChanged = false;
        });
        m_directAnswers[Call<Params>::kName] = [answer](Citizen& citizen, const void* request, void* reply) {
            answer(citizen, *static_cast<const Params*>(request),
                   *static_cast<typename Call<Params>::ReturnData*>(reply));
        };
    }

    /// Registers a deed.
    template <class Deed> void on()
    {
        on<typename Deed::Params>(
            [this](Citizen& citizen, const auto& request, auto& reply) { perform<Deed>(citizen, request, reply); });
    }

    /// Checks, grants and applies a deed.
    template <class Deed>
    void perform(Citizen& citizen, const typename Deed::Params& request, typename Deed::ReturnData& reply)
    {
        // The server calls apply() only for a city.
        static_assert(grantCoversApply<Deed, Player, Places, Alliances, Senate, Market>(),
                      "grant() has to change everything that apply() changes besides a city");
        if (m_world.hasEnded()) return setError(reply, ErrorCodes::ERROR_CODE_GENERIC_WORLD_ENDED);
        Finder<Deed> finder{m_world, citizen, request, reply, m_world.moment()};
        ErrorCodes refusal = callWith(finder, &Deed::check);
        if (refusal == kAccepted) refusal = callWith(finder, &Deed::grant);
        if (refusal != kAccepted) return setError(reply, refusal);
        if (finder.store) writeStore(m_world, citizen, *finder.store);

        if constexpr (requires { reply.updateID; })
            reply.updateID = m_world.updateID();  // the last update, which doesn't contain the change yet
        if constexpr (changesCity<Deed>()) writeIntoCity<Deed>(citizen, *finder(std::type_identity<Shard>()), reply);
        if constexpr (canChangeRankOrResearch<Deed>()) copyRankAndAbilities(m_world, citizen);
        if constexpr (requires { &Deed::updateStatistics; }) Deed::updateStatistics(citizen, request, reply);
    }

    /// Registers the answer to a call that needs no session.
    template <class Params, class Answer> void onWithoutSession(const Answer& answer)
    {
        CHECK(!m_answers.contains(Call<Params>::kName));  // each call is registered once
        m_requests[Call<Params>::kName] = &kRecordInfo<Params>;
        m_answers[Call<Params>::kName] = [answer](std::string_view json, int32_t requestNumber) {
            Params request;
            typename Call<Params>::ReturnData reply;
            if (fromJson(json, request) && hasAcceptedLength(kRecordInfo<Params>, &request)) answer(request, reply);
            else setError(reply, ErrorCodes::ERROR_CODE_MESSAGE_DECODE_CRASH);
            reply.unique = requestNumber;
            if (reply.Success) reply.ErrorCode = toInt(ErrorCodes::ERROR_CODE_OK);
            Result result{toJson(reply), reply.Success};
            if constexpr (requires { request.sessionID; }) {
                // Changed balances and cards are reported only once: a later answer wouldn't contain them.
                const bool reportsChanges = reply.currencyChanges || reply.cardChanges;
                const bool canAnswerAgain = isQuestion(Call<Params>::kName) && !reportsChanges;
                if (!canAnswerAgain) result.askerID = request.userID;  // keeps the answer for a repeated request
            }
            return result;
        };
    }

    /// Fills in the members that the replies to all calls have.
    template <class Reply> static void fillIn(const Citizen& citizen, Reply& reply)
    {
        citizen.fillIn(reply);
        reply.tutorialState = citizen.tutorialState;
        reply.newMail |= citizen.hasNewMail;
        reply.newReports |= citizen.hasNewReports;
    }

    /// Answers a call of a simulated citizen, who has no session.
    template <class Params> typename Call<Params>::ReturnData serve(Citizen& citizen, Params request) const
    {
        typename Call<Params>::ReturnData reply;
        request.userID = citizen.userID;
        if (const auto* found = findIn(m_directAnswers, Call<Params>::kName)) {
            (*found)(citizen, &request, &reply);
        } else {
            logOnce(LogLevel::Error, std::string("No line in world/calls/ answers ").append(Call<Params>::kName));
            setError(reply, ErrorCodes::ERROR_CODE_FEATURE_UNAVAILABLE);
        }
        return reply;
    }

    /// Removes the events that the login's reply contained. A call in the session shows that this reply has arrived.
    static void removeToldEvents(Citizen& citizen)
    {
        const size_t numTold = std::min(size_t(citizen.numToldEvents), citizen.messageEvents.size());
        citizen.numToldEvents = 0;
        citizen.messageEvents.erase(citizen.messageEvents.begin(), citizen.messageEvents.begin() + ptrdiff_t(numTold));
    }

    struct Result {
        std::string text;
        bool isGranted = false;
        int64_t askerID = 0;  // whose session it was; 0 = the answer needn't be kept for a repeated request
    };
    /// Answers one remote call. Takes and returns whole bodies.
    Result answer(std::string_view body) const;
    /// Returns the name of the call that `body` holds, for the log.
    std::string nameOf(std::string_view body) const;
    /// Returns false for texts and lists longer than any that a client sends. Checked before the request is worked on.
    static bool hasAcceptedLength(const RecordInfo& info, const void* request);
    /// The form of each call's request, by name.
    const std::map<std::string_view, const RecordInfo*>& requests() const { return m_requests; }
    /// Returns a reply that refuses the call in `body` with `code`.
    static std::string refuse(std::string_view body, ErrorCodes code);

private:
    /// Finds the arguments of a deed's functions by their types.
    template <class Deed> struct Finder {
        World& world;
        Citizen& citizen;
        const typename Deed::Params& request;
        typename Deed::ReturnData& reply;
        const Moment moment;
        std::optional<Store> store;  // of the city that pays; written back when the deed is granted

        template <class Argument> auto* operator()(std::type_identity<Argument>)
        {
            if constexpr (std::is_same_v<Argument, Moment>) return &moment;
            else if constexpr (std::is_same_v<Argument, typename Deed::Params>) return &request;
            else if constexpr (std::is_same_v<Argument, typename Deed::ReturnData>) return &reply;
            else if constexpr (std::is_same_v<Argument, Player>) return static_cast<Player*>(&citizen);
            else if constexpr (std::is_same_v<Argument, Places>) return &world.placesAndLegions();
            else if constexpr (std::is_same_v<Argument, Alliances>) return &world.alliances;
            else if constexpr (std::is_same_v<Argument, Senate>) return &world.senate;
            else if constexpr (std::is_same_v<Argument, std::vector<TradeShipment>>) return &world.ships.ships;
            else if constexpr (std::is_same_v<Argument, Market>) {
                return world.markets.find(callWith(*this, &Deed::marketOf));
            } else if constexpr (std::is_same_v<Argument, Store>) {
                if (!store) store = readStore(world, citizen, callWith(*this, &Deed::cityOfStore));
                return store ? &*store : nullptr;
            } else {
                static_assert(std::is_same_v<Argument, Shard>,
                              "add a branch for the place where the world keeps this type");
                City* city = world.city(cityOf(request));
                return city ? &city->shard : nullptr;
            }
        }
    };

    template <class Deed> void writeIntoCity(Citizen& citizen, Shard& shard, typename Deed::ReturnData& reply)
    {
        if constexpr (requires { reply.shardID; }) reply.shardID = shard.ShardID;
        if constexpr (requires { reply.thisShardID; }) reply.thisShardID = shard.ShardID;
        reply.updateID = shard.updateID;
        if constexpr (requires { Deed::apply(shard, citizen.userID, reply); })
            Deed::apply(shard, citizen.userID, reply);
        else Deed::apply(shard, reply);
    }

    /// Returns whether the call changes nothing that matters. A repeated question is answered anew.
    static bool isQuestion(std::string_view name) { return name.starts_with("get") || name == "mailusersearch"; }

    /// Returns whether clients also send the call for players who do nothing.
    static bool isSentByIdleClients(std::string_view name);

    World& m_world;
    // For serve(): the answers to the same calls, without a session and JSON.
    std::map<std::string_view, std::function<void(Citizen& citizen, const void* request, void* reply)>> m_directAnswers;
    std::map<std::string_view, const RecordInfo*> m_requests;
    std::map<std::string_view, std::function<Result(std::string_view json, int32_t requestNumber)>> m_answers;
};
