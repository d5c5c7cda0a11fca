#pragma once

#include "base/Clock.h"
#include "base/Lifetime.h"
#include "model/records/Call.h"
#include "model/rules/ErrorCodes.h"
#include "net/Http.h"

#include <map>
#include <utility>

/// The line to the game server. Every call ends in its handler exactly once: with the reply, a refusal, or a failure of
/// the client's own making when no usable reply comes. Handlers run in pump() alone, never while something is sent.
class Networking {
public:
    Networking(Http& http, const Clock& clock) : m_http(http), m_clock(clock) {}

    std::string address;  // of the world being played
    int64_t userID = 0;
    int64_t sessionID = 0;

    /// Sees every reply before the call's own handler does.
    std::function<void(std::string_view callName, const CommonReturnData& reply)> common;

    /// Sends a request. `handler` takes the call's reply record; it is dropped when its owner ends first.
    template <class Params, class Handler> void send(Params request, const Lifetime& owner, Handler handler);

    /// Delivers what has arrived or waited too long. Once a frame, on the main thread.
    void pump();

    /// Forgets all calls without telling anyone: the session is over.
    void clear() { m_pending.clear(); }

    int countActiveRPCs() const;

private:
    struct Failure {
        ErrorCodes code = kAccepted;
        std::string text;
    };
    using Deliver = std::function<void(int32_t number, const HttpAnswer& answer)>;
    struct Pending {
        int64_t sentAt;
        Deliver deliver;
        std::optional<HttpAnswer> answer;
    };

    void post(std::string_view name, const std::string& request, Deliver deliver);
    static Failure read(int32_t number, const HttpAnswer& answer, const RecordInfo& info, CommonReturnData& reply);

    Http& m_http;
    const Clock& m_clock;
    std::map<int32_t, Pending> m_pending;  // by request number
    int32_t m_nextNumber = 1;
    Lifetime m_lifetime;
};

template <class Params, class Handler> void Networking::send(Params request, const Lifetime& owner, Handler handler)
{
    using Reply = typename Call<Params>::ReturnData;

    if constexpr (std::is_base_of_v<SessionParams, Params>) {
        request.userID = userID;
        request.sessionID = sessionID;
    }
    post(Call<Params>::name, toJson(request),
         [this, watch = owner.watch(), handler = std::move(handler)](int32_t number, const HttpAnswer& answer) {
             Reply reply;
             if (Failure failure = read(number, answer, recordInfo<Reply>, reply); failure.code != kAccepted) {
                 reply = Reply{};  // members read halfway must not reach the model
                 setError(reply, failure.code, std::move(failure.text));
             }
             if (common) common(Call<Params>::name, reply);
             if (!watch.isOver()) handler(std::as_const(reply));
         });
}
