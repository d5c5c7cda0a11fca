#pragma once

#include "base/Lifetime.h"
#include "client/ClickLock.h"
#include "model/Topic.h"
#include "model/actions/Deed.h"
#include "model/actions/Moment.h"
#include "model/records/Call.h"
#include "model/rules/Store.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class ClientContext;
class ClientUserData;
class Shard;
class ShardHandling;
struct Things;

/// The road of every deed to the server. Include client/Act.h to use it.
class Deeds {
public:
    Deeds(ClientContext& context, ClientUserData& user, ShardHandling& shards, Things& things);

    /// May he? A button asks what the server will.
    template <class Deed> ErrorCodes check(const typename Deed::Params& request);
    /// Why not, as the player reads it, with the figures that the deed has to tell; nothing when he may.
    template <class Deed> std::string explain(const typename Deed::Params& request);
    /// For functions that ask the rules themselves.
    Moment moment() const;

    /// The rules refuse it at once, or the server is asked; what it grants is taken over before `then` hears the
    /// answer. False when nothing was sent.
    template <class Deed>
    bool act(typename Deed::Params request, const Lifetime& owner = {},
             std::function<void(const typename Deed::ReturnData&)> then = {});

    /// Asks what changes nothing. An answer younger than `milliseconds` is told again, at once.
    template <class Params>
    void ask(const Params& request, const Lifetime& owner,
             std::function<void(const typename Call<Params>::ReturnData&)> then, int64_t milliseconds = 0);

    /// Held while a deed of the topic is on its way.
    ClickLock& lock(Topic topic) { return m_locks[size_t(topic)]; }
    void forget();

private:
    template <class Deed> std::string explain(ErrorCodes refusal, const typename Deed::Params& request);
    template <class Deed> struct Finder;
    const Shard* city() const;
    /// What the player has there, as far as it is known; asks when it isn't.
    std::optional<Store> storeIn(int64_t cityShardID) const;

    ClientContext& m_context;
    ClientUserData& m_user;
    ShardHandling& m_shards;
    Things& m_things;
    std::vector<ClickLock> m_locks;
    struct Remembered {
        int64_t time;
        std::shared_ptr<const void> reply;
    };
    std::map<std::string, Remembered> m_answers;  // by call and request
    Lifetime m_lifetime;
};
