#pragma once

#include "base/Clock.h"
#include "base/Lifetime.h"
#include "model/records/Call.h"
#include "model/rules/ErrorCodes.h"
#include "net/Http.h"

#include <map>
#include <utility>

/// The connection to the game server. Each call ends in its handler exactly once, with the reply, a refusal, or an
/// error set by the client if there is no valid reply. Handlers are only called from pump().
class Networking {
public:
    Networking(Http& http, const Clock& clock) : m_http(http), m_clock(clock) {}

    /// What happens if the answer is lost. A question is repeated once. A deed, which changes something, is repeated
    /// until the server replies or `patience` is over.
    enum class Care { Question, Deed };

    std::string address;           // of the current world
    std::string mainWorldAddress;  // while a new player is on the starting island; otherwise empty
    std::map<std::string, std::string, std::less<>> functionSuffixes;  // by call name, if the server requires them

    int64_t patience = 45'000;  // milliseconds during which a deed without an answer is repeated

    // Inserted into all requests that have such members.
    int64_t userID = 0;
    int64_t sessionID = 0;
    std::string accountToken;

    /// Called for each reply before the handler of the call.
    std::function<void(std::string_view callName, const CommonReturnData& reply)> common;

    /// Sends a request. `handler` receives the reply record of the call. It isn't called if `owner` has ended.
    template <class Params, class Handler>
    void send(Params request, const Lifetime& owner, Handler handler, Care care = Care::Question);

    /// Sends a request to the server of the main world, which new players will move to.
    template <class Params, class Handler> void sendToMainWorld(Params request, const Lifetime& owner, Handler handler);

    /// Calls the handlers of calls that have been answered or have timed out. To be called in each frame on the main
    /// thread.
    void pump();

    /// Discards all calls without calling their handlers. Used at the end of a session.
    void clear();

    int countActiveRPCs() const;

private:
    struct Failure {
        ErrorCodes code = kAccepted;
        std::string text;
        bool isRefusal = false;  // sent by the server, which wouldn't answer differently if it were asked again
    };
    /// Returns false if the answer is invalid and the call can be repeated. If it is the `last` attempt, the handler
    /// receives the error instead.
    using Deliver = std::function<bool(int32_t number, const HttpAnswer& answer, bool last)>;
    struct Pending {
        int64_t sentAt;
        Care care;
        Deliver deliver;
        std::string url, body;
        int attempts = 0;
        std::optional<int64_t> nextAttempt{};  // time of the next attempt
        std::optional<HttpAnswer> answer{};
    };

    template <class Params, class Handler>
    void sendTo(const std::string& server, Params request, const Lifetime& owner, Handler handler, Care care);
    void transmit(int32_t number, Pending& call);
    void post(const std::string& server, std::string_view name, const std::string& request, Care care, Deliver deliver);
    bool isWorthAnother(const Pending& call) const;
    static Failure read(int32_t number, const HttpAnswer& answer, const RecordInfo& info, CommonReturnData& reply);

    Http& m_http;
    const Clock& m_clock;
    std::map<int32_t, Pending> m_pending;  // by request number
    int32_t m_nextNumber = 1;
    Lifetime m_lifetime;
};

template <class Params, class Handler>
void Networking::sendTo(const std::string& server, Params request, const Lifetime& owner, Handler handler, Care care)
{
    using Reply = typename Call<Params>::ReturnData;

    if constexpr (std::is_base_of_v<SessionParams, Params>) {
        request.userID = userID;
        request.sessionID = sessionID;
    }
    if constexpr (requires { request.token; })
        if (request.token.empty()) request.token = accountToken;
    post(server, Call<Params>::kName, toJson(request), care,
         [this, watch = owner.watch(), handler = std::move(handler)](int32_t number, const HttpAnswer& answer,
                                                                     bool last) {
             Reply reply;
             if (Failure failure = read(number, answer, kRecordInfo<Reply>, reply); failure.code != kAccepted) {
                 if (!last && !failure.isRefusal) return false;
                 reply = Reply{};  // discards members that have already been read
                 setError(reply, failure.code, std::move(failure.text));
             }
             if (common) common(Call<Params>::kName, reply);
             if (!watch.isOver()) handler(std::as_const(reply));
             return true;
         });
}

template <class Params, class Handler>
void Networking::send(Params request, const Lifetime& owner, Handler handler, Care care)
{
    sendTo(address, std::move(request), owner, std::move(handler), care);
}

template <class Params, class Handler>
void Networking::sendToMainWorld(Params request, const Lifetime& owner, Handler handler)
{
    sendTo(mainWorldAddress, std::move(request), owner, std::move(handler), Care::Question);
}
