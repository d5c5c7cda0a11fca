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

/// Every deed begins with its request, which knows the reply, and with its topic: of the deeds of one topic one is on
/// its way at a time. Without a topic it waits for nothing.
///     struct PlaceBuilding : DeedOf<PlaceBuildingParams, Topic::City> {
template <class Request, Topic itsTopic = Topic::Count> struct DeedOf {
    using Params = Request;
    using ReturnData = typename Call<Request>::ReturnData;
    static constexpr Topic kTopic = itsTopic;
};

// A deed's functions name in their parameters what they need; client and server each find it by its type. One that
// works on a Market or on a Store says whose, by the place:
//     static int64_t marketOf(const Params& request);
//     static int64_t storeOf(const Places& places, const Player& player, const Params& request);
// Who can do without one that may be missing names it as a pointer (const Store*).
// What a deed has taken from a Store or put there, the client takes over with:
//     static void settle(Store& store, const ReturnData& reply);
// One that counts for quests says what for. Client and server each ask it when the deed is granted:
//     static void counts(Player& player, const Params& request, const ReturnData& reply) { count(player, …); }

/// What a parameter asks for, however it is passed.
template <class Parameter> using ThingOf = std::remove_cv_t<std::remove_pointer_t<std::remove_cvref_t<Parameter>>>;

/// Does the function have a parameter of this type?
template <class Thing, class Result, class... Parameters> constexpr bool asksFor(Result (*)(Parameters...))
{
    return (std::is_same_v<Thing, ThingOf<Parameters>> || ...);
}

/// Does the function change a thing of this type?
template <class Thing, class Result, class... Parameters> constexpr bool changes(Result (*)(Parameters...))
{
    return ((std::is_same_v<Thing, ThingOf<Parameters>> &&
             !std::is_const_v<std::remove_pointer_t<std::remove_reference_t<Parameters>>>) ||
            ...);
}

/// The server calls `apply` on a city alone. Whatever else `apply` changes, `grant` has to change there itself.
template <class Deed, class... Things> constexpr bool grantsWhatItApplies()
{
    if constexpr (requires { &Deed::apply; })
        return ((!changes<Things>(&Deed::apply) || changes<Things>(&Deed::grant)) && ...);
    else return true;
}

/// Does the deed write into a city, or does it only look at it?
template <class Deed> constexpr bool changesCity()
{
    if constexpr (requires { &Deed::apply; }) return asksFor<Shard>(&Deed::apply);
    else return false;
}

/// The city on which a request wants something done. Some calls have another name for it.
template <class Params> auto& cityOf(Params& request)
{
    if constexpr (requires { request.thisShardID; }) return request.thisShardID;
    else return request.shardID;
}

/// Does it change the city alone, and nothing that cities show of the player?
template <class Deed> constexpr bool isBuilding()
{
    return Deed::kTopic == Topic::City || (Deed::kTopic == Topic::Count && asksFor<Shard>(&Deed::check));
}

template <class Parameter, class Thing> decltype(auto) passAs(Thing* thing)
{
    if constexpr (std::is_pointer_v<Parameter>) return thing;
    else return *thing;
}

/// Calls one of a deed's functions. `find` answers a pointer to each thing; where one is missing that it can't do
/// without, nothing is done. Who lacks only a store has no suburb there.
template <class Result, class... Parameters, class Find> auto callWith(Find&& find, Result (*function)(Parameters...))
{
    using Answer = std::conditional_t<std::is_void_v<Result>, ErrorCodes, Result>;  // whether it was done
    const std::tuple<std::remove_pointer_t<std::remove_reference_t<Parameters>>*...> things{
        find(std::type_identity<ThingOf<Parameters>>())...};
    return std::apply(
        [&](auto*... thing) -> Answer {
            if (((thing || std::is_pointer_v<Parameters>)&&...)) {
                if constexpr (std::is_void_v<Result>) {
                    function(passAs<Parameters>(thing)...);
                    return kAccepted;
                } else return function(passAs<Parameters>(thing)...);
            }
            if constexpr (std::is_same_v<Answer, ErrorCodes>) {
                const bool lacksOnlyStore =
                    ((thing || std::is_pointer_v<Parameters> || std::is_same_v<ThingOf<Parameters>, Store>)&&...);
                return lacksOnlyStore ? ErrorCodes::ERROR_CODE_GENERIC_USER_NOT_IN_SHARD
                                      : ErrorCodes::ERROR_CODE_GENERIC_INVALID_SHARD;
            } else {
                return Answer();
            }
        },
        things);
}

/// Takes back what a player was shown before the answer.
using Undo = std::function<void(Player&)>;
