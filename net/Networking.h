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

    /// What becomes of a call whose answer is lost. A question fails soon; what changes something is asked for again
    /// until the server tells what has come of it.
    enum class Care { Question, Deed };

    std::string address;           // of the world being played
    std::string mainWorldAddress;  // while a newcomer plays on his island; otherwise empty
    std::map<std::string, std::string, std::less<>> functionSuffixes;  // by call name, where a server wants them

    int64_t patience = 45'000;  // milliseconds: so long a deed whose answer is lost is asked for again

    // Requests carry these by themselves, where they have a member for them.
    int64_t userID = 0;
    int64_t sessionID = 0;
    std::string accountToken;

    /// Sees every reply before the call's own handler does.
    std::function<void(std::string_view callName, const CommonReturnData& reply)> common;

    /// Sends a request. `handler` takes the call's reply record; it is dropped when its owner ends first.
    template <class Params, class Handler>
    void send(Params request, const Lifetime& owner, Handler handler, Care care = Care::Question);

    /// The same to the server of the main world, which a newcomer will move to.
    template <class Params, class Handler> void sendToMainWorld(Params request, const Lifetime& owner, Handler handler);

    /// Delivers what has arrived or waited too long. Once a frame, on the main thread.
    void pump();

    /// Forgets all calls without telling anyone: the session is over.
    void clear();

    int countActiveRPCs() const;

private:
    struct Failure {
        ErrorCodes code = kAccepted;
        std::string text;
        bool isRefusal = false;  // the server's own word: it won't say anything else
    };
    /// False for an answer that is no use, unless it is the `last`: then the handler hears of the failure.
    using Deliver = std::function<bool(int32_t number, const HttpAnswer& answer, bool last)>;
    struct Pending {
        int64_t sentAt;
        Care care;
        Deliver deliver;
        std::string url, body;
        int attempts = 0;
        std::optional<int64_t> nextAttempt{};  // when it is asked for again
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
                 reply = Reply{};  // members read halfway must not reach the model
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
