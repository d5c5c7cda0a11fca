#pragma once

#include "base/Lifetime.h"
#include "client/ClickLock.h"
#include "model/Topic.h"
#include "model/actions/Deed.h"
#include "model/actions/Moment.h"
#include "model/records/Call.h"
#include "model/rules/Store.h"

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class ClientContext;
class ClientUserData;
class Shard;
class ShardHandling;

/// The road of every deed to the server. Client has these functions, too. Include client/Act.h to use them.
class Deeds {
public:
    Deeds(ClientContext& context, ClientUserData& user, ShardHandling& shards);

    /// May he? A button asks what the server will.
    template <class Deed> ErrorCodes check(const typename Deed::Params& request);
    /// Why not, in the player's words: "This legion is still on the march. It arrives in 4h 12m." Nothing when he may.
    template <class Deed> std::string explain(const typename Deed::Params& request);
    /// For functions that ask the rules themselves.
    Moment moment() const;

    /// The rules refuse it at once, or the server is asked; what it grants is taken over before `then` hears the
    /// answer. While another deed of its topic is on its way it waits for its turn, and the rules are asked again then:
    /// `then` hears of that refusal, too. False when it will not be done: refused at once, or the same order is on its
    /// way already.
    template <class Deed>
    bool act(typename Deed::Params request, const Lifetime& owner = Lifetime::forever(),
             std::function<void(const typename Deed::ReturnData&)> then = {});

    /// Asks what changes nothing. An answer younger than `milliseconds` is told again, at once.
    template <class Params>
    void ask(const Params& request, const Lifetime& owner,
             std::function<void(const typename Call<Params>::ReturnData&)> then, int64_t milliseconds = 0);

    /// Held while a deed of the topic is on its way.
    ClickLock& lock(Topic topic) { return m_lines[size_t(topic)].lock; }
    /// Lets the next ones go where an answer stays away. Once a frame.
    void update();
    void forget();

    /// What the player has there, as far as it is known; asks when it isn't.
    std::optional<Store> storeIn(int64_t cityShardID) const;

private:
    /// The deeds of one topic: one is on its way, the others wait in the order in which they were asked for.
    struct Line {
        ClickLock lock;
        std::string onItsWay;
        struct Order {
            std::string text;
            std::function<bool()> go;  // false when it is refused now
        };
        std::deque<Order> waiting;
    };
    bool isOnItsWay(const std::string& order) const;
    void queue(Topic topic, Line::Order order);
    void free(Topic topic, const std::string& order);
    void goOn(Topic topic);

    template <class Deed> ErrorCodes checkAgain(const typename Deed::Params& request);
    template <class Deed>
    void send(const typename Deed::Params& request, const std::string& order, Lifetime::Watch watch,
              const std::function<void(const typename Deed::ReturnData&)>& then);
    template <class Deed> void takeOver(const typename Deed::Params& request, const typename Deed::ReturnData& reply);
    template <class Deed> std::string explain(ErrorCodes refusal, const typename Deed::Params& request);
    template <class Deed> struct Finder;
    const Shard* city() const;

    ClientContext& m_context;
    ClientUserData& m_user;
    ShardHandling& m_shards;
    std::vector<Line> m_lines;  // by topic
    struct Given {
        int64_t time;
        bool isTold = false;  // that its answer takes long
    };
    std::map<std::string, Given> m_orders;  // without an answer yet
    struct Remembered {
        int64_t time;
        std::shared_ptr<const void> reply;
    };
    std::map<std::string, Remembered> m_answers;  // by call and request
    Lifetime m_lifetime;
};
