#pragma once

#include "base/Find.h"
#include "client/Client.h"
#include "client/ClientContext.h"
#include "client/Deeds.h"
#include "client/Things.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "loc/Refusals.h"
#include "loc/texts/General.h"
#include "net/Networking.h"

/// Whether the texts of the deed's refusals contain numbers, such as a price or the time to wait.
template <class Deed> constexpr bool kHasNumbersInRefusals = requires { &Deed::figures; };

/// Finds the arguments of a deed's functions by their types, for callWith().
template <class Deed> struct Deeds::Finder {
    Deeds& deeds;
    const typename Deed::Params& request;
    const typename Deed::ReturnData* reply;  // nullptr before the answer
    const Moment moment;
    std::optional<Store> store;

    template <class Argument> auto* operator()(std::type_identity<Argument>)
    {
        if constexpr (std::is_same_v<Argument, Moment>) return &moment;
        else if constexpr (std::is_same_v<Argument, typename Deed::Params>) return &request;
        else if constexpr (std::is_same_v<Argument, typename Deed::ReturnData>) return reply;
        else if constexpr (std::is_same_v<Argument, Player>) return static_cast<Player*>(&deeds.m_user);
        else if constexpr (std::is_same_v<Argument, Places>) return &deeds.m_user.things.places;
        else if constexpr (std::is_same_v<Argument, Alliances>) return &deeds.m_user.things.alliances;
        else if constexpr (std::is_same_v<Argument, Senate>) return &deeds.m_user.things.senate;
        else if constexpr (std::is_same_v<Argument, std::vector<TradeShipment>>) return &deeds.m_user.things.ships;
        else if constexpr (std::is_same_v<Argument, Market>) {
            return deeds.m_user.things.markets.find(callWith(*this, &Deed::marketOf));
        } else if constexpr (std::is_same_v<Argument, Store>) {
            if (!store) store = deeds.storeIn(callWith(*this, &Deed::cityOfStore));
            return store ? &*store : nullptr;
        } else {
            static_assert(std::is_same_v<Argument, Shard>, "add here where the client stores it");
            return deeds.city();
        }
    }
};

template <class Deed> ErrorCodes Deeds::check(const typename Deed::Params& request)
{
    m_user.updatePoints();
    if (isBlockedByGuide(Call<typename Deed::Params>::kName))
        return ErrorCodes::ERROR_CODE_TUTORIAL_BLOCK__ACTION_NOT_ALLOWED_AT_THIS_TIME;
    return callWith(Finder<Deed>{*this, request, nullptr, moment()}, &Deed::check);
}

template <class Deed> std::string Deeds::explain(ErrorCodes refusal, const typename Deed::Params& request)
{
    if constexpr (requires { &Deed::cityOfStore; }) {
        const bool lacksStore = refusal == ErrorCodes::ERROR_CODE_GENERIC_USER_NOT_IN_SHARD;
        // The client has just asked for the stock of this city.
        if (lacksStore &&
            m_user.cities.isUserShard(callWith(Finder<Deed>{*this, request, nullptr, moment()}, &Deed::cityOfStore)))
            return Loc::General::key_PleaseWait();
    }
    Figures figures;
    if constexpr (kHasNumbersInRefusals<Deed>) {
        Finder<Deed> finder{*this, request, nullptr, moment()};
        const auto find = [&]<class Argument>(std::type_identity<Argument> type) {
            if constexpr (std::is_same_v<Argument, ErrorCodes>) return &refusal;
            else return finder(type);
        };
        figures = callWith(find, &Deed::figures);
    }
    return ::explain(refusal, m_user, figures);
}

template <class Deed> std::string Deeds::explain(const typename Deed::Params& request)
{
    const ErrorCodes refusal = check<Deed>(request);
    return refusal == kAccepted ? "" : explain<Deed>(refusal, request);
}

template <class Deed> std::string Deeds::describe(typename Deed::Params& request) const
{
    if constexpr (hasParameter<Shard>(&Deed::check))
        if (city()) cityOf(request) = city()->ShardID;
    return std::string(Call<typename Deed::Params>::kName) + toJson(request);
}

template <class Deed> bool Deeds::isOnItsWay(typename Deed::Params request) const
{
    return m_orders.contains(describe<Deed>(request));
}

template <class Deed>
bool Deeds::act(typename Deed::Params request, const Lifetime& owner,
                std::function<void(const typename Deed::ReturnData&)> then)
{
    if constexpr (hasParameter<Shard>(&Deed::check))
        if (!city()) return false;
    std::string order = describe<Deed>(request);
    if (refuseRepetition(order)) return false;
    if (const ErrorCodes refusal = check<Deed>(request); refusal != kAccepted) {
        m_context.showError(refusal, explain<Deed>(refusal, request));
        return false;
    }
    m_orders[order] = {Deed::kTopic, m_context.clock.machineMilliseconds()};
    auto trySending = [this, request, order, then = owner.guard(std::move(then))](bool hasWaited) {
        const ErrorCodes refusal = hasWaited ? checkAgain<Deed>(request) : kAccepted;
        if (refusal != kAccepted) {
            m_context.showError(refusal, explain<Deed>(refusal, request));
            typename Deed::ReturnData reply;
            setError(reply, refusal);
            then(reply);
            return false;
        }
        send<Deed>(request, order, then);
        return true;
    };
    if constexpr (kHasTopic<Deed>) enqueue(Deed::kTopic, {std::move(order), std::move(trySending)});
    else trySending(/*hasWaited=*/false);
    return true;
}

/// Checks a deed that has waited for its turn. If the player has left the city meanwhile, the server decides.
template <class Deed> ErrorCodes Deeds::checkAgain(const typename Deed::Params& request)
{
    if constexpr (hasParameter<Shard>(&Deed::check))
        if (!m_shards.playingShard(cityOf(request))) return kAccepted;
    return check<Deed>(request);
}

template <class Deed>
void Deeds::send(const typename Deed::Params& request, const std::string& order,
                 const std::function<void(const typename Deed::ReturnData&)>& then)
{
    constexpr Topic kTopic = Deed::kTopic;
    Undo undo;
    if constexpr (requires { &Deed::predict; }) {
        undo = Deed::predict(m_user, request);
        if constexpr (kHasTopic<Deed>) m_context.notices.changed(kTopic);
    }
    m_context.calls.send(CallKind::deed(kTopic), request, m_lifetime,
                         [this, request, order, undo, then](const typename Deed::ReturnData& reply) {
                             finish(kTopic, order);
                             if (reply.Success) takeOver<Deed>(request, reply);
                             else {
                                 if (undo) undo(m_user);
                                 m_user.takePossessions(reply);  // refusals can contain them, too
                             }
                             then(reply);
                             if constexpr (kHasTopic<Deed>) sendNext(kTopic);
                         });
}

template <class Deed> void Deeds::takeOver(const typename Deed::Params& request, const typename Deed::ReturnData& reply)
{
    m_user.takeBalances(reply);
    m_user.takePossessions(reply);
    if constexpr (requires { &Deed::updateStore; })
        if (std::optional<Store> store =
                storeIn(callWith(Finder<Deed>{*this, request, &reply, moment()}, &Deed::cityOfStore))) {
            Deed::updateStore(*store, reply);
            m_user.stocks.takeOver(*store);
        }
    if constexpr (changesCity<Deed>())
        m_shards.writeUntilPublished(cityOf(request), reply.updateID, [reply, userID = m_user.userID](Shard& shard) {
            if constexpr (requires { Deed::apply(shard, userID, reply); }) Deed::apply(shard, userID, reply);
            else Deed::apply(shard, reply);
        });
    else if constexpr (requires { &Deed::apply; }) {
        const auto apply = [this, request, reply] {
            callWith(Finder<Deed>{*this, request, &reply, moment()}, &Deed::apply);
        };
        if constexpr (hasParameter<Player>(&Deed::apply)) {
            apply();
            m_user.rankOrResearchChanged();
        } else {
            m_user.things.write([apply](Things&) { apply(); });  // repeated over the next files of the empire
        }
    }
    if constexpr (requires { &Deed::updateStatistics; })
        if (!reply.quests) {  // quests in a reply already count this deed
            Deed::updateStatistics(m_user, request, reply);
            m_context.notices.changed(Topic::Quests);
        }
}

template <class Params>
void Deeds::ask(CallKind kind, const Params& request, const Lifetime& owner,
                std::function<void(const typename Call<Params>::ReturnData&)> then, std::chrono::milliseconds maxAge)
{
    using Reply = typename Call<Params>::ReturnData;
    const std::string question = std::string(Call<Params>::kName) + toJson(request);
    if (const CachedAnswer* cached = findIn(m_answers, question)) {
        if (m_context.clock.milliseconds() - cached->time < maxAge / 1ms)
            return then(*std::static_pointer_cast<const Reply>(cached->reply));
        m_answers.erase(question);
    }
    m_context.calls.send(
        kind, request, m_lifetime, [this, question, maxAge, then = owner.guard(std::move(then))](const Reply& reply) {
            if (reply.Success) m_user.takeBalances(reply);
            if (reply.Success && maxAge > 0ms)
                m_answers[question] = {m_context.clock.milliseconds(), std::make_shared<const Reply>(reply)};
            then(reply);
        });
}

template <class Deed>
bool Client::act(typename Deed::Params request, const Lifetime& owner,
                 std::function<void(const typename Deed::ReturnData&)> then)
{
    return deeds.act<Deed>(std::move(request), owner, std::move(then));
}

template <class Deed> ErrorCodes Client::check(const typename Deed::Params& request)
{
    return deeds.check<Deed>(request);
}

template <class Deed> std::string Client::explain(const typename Deed::Params& request)
{
    return deeds.explain<Deed>(request);
}

template <class Params>
void Client::ask(CallKind kind, const Params& request, const Lifetime& owner,
                 std::function<void(const typename Call<Params>::ReturnData&)> then, std::chrono::milliseconds maxAge)
{
    deeds.ask(kind, request, owner, std::move(then), maxAge);
}
