#pragma once

#include "base/Clock.h"
#include "base/DateTime.h"
#include "base/Lifetime.h"
#include "model/records/Call.h"
#include "model/rules/ErrorCodes.h"
#include "net/CallKind.h"
#include "net/Http.h"

#include <map>
#include <utility>
#include <vector>

/// The connection to the game server. Every call ends with exactly one call of its handler: with the reply, a refusal,
/// or an error of the client's own if there is no usable reply. Handlers are only called in pump(), never while a call
/// is being sent.
class Networking {
public:
    Networking(Http& http, const Clock& clock) : m_http(http), m_clock(clock) {}

    std::string address;           // of the current world
    std::string mainWorldAddress;  // set while a newcomer plays on the island; otherwise empty
    std::map<std::string, std::string, std::less<>> functionSuffixes;  // by call name, sent as "name#suffix"

    std::chrono::milliseconds repeatTime = 45s;  // during which a call without an answer is repeated

    // Written into each request that has members for them.
    int64_t userID = 0;
    int64_t sessionID = 0;
    std::string accountToken;

    /// Called for every reply before the call's own handler.
    std::function<void(std::string_view callName, const CommonReturnData& reply)> onEveryReply = [](auto, auto&) {};

    /// Sends a request. `handler` receives the call's reply record, unless `owner` has ended.
    template <class Params, class Handler>
    void send(CallKind kind, Params request, const Lifetime& owner, Handler handler);

    /// Sends a question to the main world's server, for newcomers.
    template <class Params, class Handler> void sendToMainWorld(Params request, const Lifetime& owner, Handler handler);

    /// Calls the handlers of calls that have been answered or have timed out. Called once a frame, on the main thread.
    void pump();

    /// Drops all calls without calling their handlers, because the session has ended.
    void clear();

    int countActiveRPCs() const;

private:
    struct Failure {
        ErrorCodes code = kAccepted;
        std::string text;
        bool isRefusal = false;  // refused by the server; repeating the call is useless
    };
    /// Returns false if the answer is unusable and the call should be repeated. After the last attempt the handler
    /// receives the error instead.
    using Deliver = std::function<bool(int32_t number, const HttpAnswer& answer, bool isLastAttempt)>;
    struct Message {
        CallKind kind;
        std::string server;
        std::string_view name;
        std::string request;
        Lifetime::Watch owner;
        Deliver deliver;
    };
    struct Pending {
        Message message;
        int64_t sentAt;
        std::string url;
        std::string body;
        int attempts = 0;
        bool isOutdated = false;             // the answer may lack a deed that was sent later
        std::optional<int64_t> nextAttempt;  // time of the next attempt
        std::optional<HttpAnswer> answer;
    };

    template <class Params, class Handler>
    void sendTo(const std::string& server, CallKind kind, Params request, const Lifetime& owner, Handler handler);
    void post(Message message);
    void transmit(int32_t number, Pending& call);
    /// Ends an attempt. Returns false if the answer is unusable and the call should be repeated.
    bool deliver(int32_t number, const Pending& call, bool isLastAttempt);
    bool shouldRepeat(const Pending& call) const;
    /// Sends a call again, at once or after a pause that grows with each attempt.
    void repeat(int32_t number, Pending call);
    static Failure read(int32_t number, const HttpAnswer& answer, const RecordInfo& info, CommonReturnData& reply);

    Http& m_http;
    const Clock& m_clock;
    std::map<int32_t, Pending> m_pending;  // by request number
    std::vector<Message> m_postponed;      // questions that are sent after the answers to deeds
    int32_t m_nextNumber = 1;
    Lifetime m_lifetime;
};

template <class Params, class Handler>
void Networking::sendTo(const std::string& server, CallKind kind, Params request, const Lifetime& owner,
                        Handler handler)
{
    using Reply = typename Call<Params>::ReturnData;

    if constexpr (std::is_base_of_v<SessionParams, Params>) {
        request.userID = userID;
        request.sessionID = sessionID;
    }
    if constexpr (requires { request.token; })
        if (request.token.empty()) request.token = accountToken;
    post({kind, server, Call<Params>::kName, toJson(request), owner.watch(),
          [this, handler = owner.guard(std::move(handler))](int32_t number, const HttpAnswer& answer,
                                                            bool isLastAttempt) {
              Reply reply;
              if (Failure failure = read(number, answer, kRecordInfo<Reply>, reply); failure.code != kAccepted) {
                  if (!isLastAttempt && !failure.isRefusal) return false;
                  reply = Reply{};  // the record may be half read
                  setError(reply, failure.code, std::move(failure.text));
              }
              onEveryReply(Call<Params>::kName, reply);
              handler(std::as_const(reply));
              return true;
          }});
}

template <class Params, class Handler>
void Networking::send(CallKind kind, Params request, const Lifetime& owner, Handler handler)
{
    sendTo(address, kind, std::move(request), owner, std::move(handler));
}

template <class Params, class Handler>
void Networking::sendToMainWorld(Params request, const Lifetime& owner, Handler handler)
{
    sendTo(mainWorldAddress, CallKind::question(), std::move(request), owner, std::move(handler));
}
