#pragma once

#include "model/Topic.h"
#include "model/actions/Figures.h"
#include "model/actions/Moment.h"
#include "model/records/Call.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"

#include <functional>
#include <tuple>
#include <type_traits>

class Shard;
struct Store;

/// The base of every deed: the request, which determines the type of the reply, and the topic. Only one deed of a topic
/// is sent at a time; without a topic (`Count`) there is no limit.
///
///     struct PlaceBuilding : DeedOf<PlaceBuildingParams, Topic::City> {
template <class Request, Topic topic = Topic::Count> struct DeedOf {
    using Params = Request;
    using ReturnData = typename Call<Request>::ReturnData;
    static constexpr Topic kTopic = topic;
};

// `check` refuses what isn't allowed, on the client and on the server. `grant` then changes the server's objects.
// `apply` writes the granted change into the server's city and into the client's copies.
//
// These functions declare what they need as parameters; client and server pass each object by its type. A deed that
// needs a Market or Store also says which place it belongs to:
//
//     static int64_t marketOf(const Params& request);
//     static int64_t cityOfStore(const Places& places, const Player& player, const Params& request);
//
// A parameter that may be missing is declared as a pointer (const Store*).
//
// A deed that takes something from a Store or adds something has this function. The client updates its copy with it:
//
//     static void updateStore(Store& store, const ReturnData& reply);
//
// If the reply doesn't tell the amounts, the deed's caller on the client passes them to Deeds::addToStore() instead.
//
// A deed that counts for quests has this function, which client and server call when it is granted:
//
//     static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);
//
// These parameters are fixed, as are those of `predict` (see Undo) and of an `apply` that writes into a city:
//
//     static void apply(Shard& city, int64_t userID, const ReturnData& granted);  // or without `userID`

/// The type of object that a parameter stands for, however it is passed.
template <class Parameter> using ArgumentType = std::remove_cv_t<std::remove_pointer_t<std::remove_cvref_t<Parameter>>>;

/// Returns whether the function has a parameter of this type.
template <class Argument, class Result, class... Parameters> constexpr bool hasParameter(Result (*)(Parameters...))
{
    return (std::is_same_v<Argument, ArgumentType<Parameters>> || ...);
}

/// Returns whether the function can modify an object of this type.
template <class Argument, class Result, class... Parameters> constexpr bool changes(Result (*)(Parameters...))
{
    return ((std::is_same_v<Argument, ArgumentType<Parameters>> &&
             !std::is_const_v<std::remove_pointer_t<std::remove_reference_t<Parameters>>>) ||
            ...);
}

/// Returns whether `grant` changes all that `apply` changes besides a city. This is required because the server only
/// calls `apply` for a city.
template <class Deed, class... Arguments> constexpr bool grantCoversApply()
{
    if constexpr (requires { &Deed::apply; })
        return ((!changes<Arguments>(&Deed::apply) || changes<Arguments>(&Deed::grant)) && ...);
    else return true;
}

/// Returns whether the deed writes into a city.
template <class Deed> constexpr bool changesCity()
{
    if constexpr (requires { &Deed::apply; }) return hasParameter<Shard>(&Deed::apply);
    else return false;
}

/// The city that a request refers to. The field's name depends on the call.
template <class Params> auto& cityOf(Params& request)
{
    if constexpr (requires { request.thisShardID; }) return request.thisShardID;
    else return request.shardID;
}

/// Whether the deed belongs to a topic, whose deeds are sent one at a time. Topic::Count stands for no topic.
template <class Deed> constexpr bool kHasTopic = Deed::kTopic != Topic::Count;

/// Returns whether the deed may change the player's rank or researches, which cities show. Deeds of the topic City
/// can't, nor can deeds without a topic whose `check` needs a city. All others may: PlayCard can complete a research.
template <class Deed> constexpr bool canChangeRankOrResearch()
{
    const bool isInCity = kHasTopic<Deed> ? Deed::kTopic == Topic::City : hasParameter<Shard>(&Deed::check);
    return !isInCity;
}

/// Passes an object as the parameter is declared: as a pointer or as a reference.
template <class Parameter, class Argument> decltype(auto) passAs(Argument* argument)
{
    if constexpr (std::is_pointer_v<Parameter>) return argument;
    else return *argument;
}

/// Calls one of a deed's functions. `find` returns a pointer to each object. If a required one is missing, the function
/// isn't called and the error is returned; a missing store means that the player has no suburb there.
template <class Result, class... Parameters, class Find> auto callWith(Find&& find, Result (*function)(Parameters...))
{
    using Answer = std::conditional_t<std::is_void_v<Result>, ErrorCodes, Result>;  // kAccepted = it was called
    const std::tuple<std::remove_pointer_t<std::remove_reference_t<Parameters>>*...> arguments{
        find(std::type_identity<ArgumentType<Parameters>>())...};
    return std::apply(
        [&](auto*... argument) -> Answer {
            const bool hasAllRequired = ((argument || std::is_pointer_v<Parameters>)&&...);
            if (hasAllRequired) {
                if constexpr (std::is_void_v<Result>) {
                    function(passAs<Parameters>(argument)...);
                    return kAccepted;
                } else {
                    return function(passAs<Parameters>(argument)...);
                }
            }
            if constexpr (std::is_same_v<Answer, ErrorCodes>) {
                const bool lacksOnlyStore = ((argument || std::is_pointer_v<Parameters> ||
                                              std::is_same_v<ArgumentType<Parameters>, Store>)&&...);
                return lacksOnlyStore ? ErrorCodes::ERROR_CODE_GENERIC_USER_NOT_IN_SHARD
                                      : ErrorCodes::ERROR_CODE_GENERIC_INVALID_SHARD;
            } else {
                return Answer();
            }
        },
        arguments);
}

/// Reverts a change that the client has shown before the server's reply. The deed makes the change in this function:
///
///     static Undo predict(Player& player, const Params& request);
using Undo = std::function<void(Player&)>;
