/*
 * Tests how Networking numbers, repeats, orders and ends its calls. HeldHttp keeps the requests
 * until a test answers them, and the clock moves only when a test moves it, so outages of minutes
 * take no real time. An answer given through HeldHttp is merely noted; the next pump() hands it to
 * the handler, which writes to a log that the test compares. Requests are counted from 0 and calls
 * from 1. The two run in step until a call is repeated, because it then keeps its number but
 * becomes another request.
 */
#include "model/records/Envelope.h"
#include "net/Networking.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Deriving from SessionParams makes Networking fill in the user and the session. An `answer` of -1
// in a log shows that the handler received a fresh record with an error, and nothing of what the
// server had sent.
RECORD(AskParams, SessionParams, (int64_t, question))
RECORD(Ask_ReturnData, CommonReturnData, (int32_t, answer, -1))

}
// Stands outside the unnamed namespace, because the global template Call can't be specialized
// inside it.
CALL("ask", AskParams, Ask_ReturnData)
namespace {

// Has the same topic as the refresh in the last test, which therefore must not miss it.
constexpr CallKind kDeed = CallKind::deed(Topic::Mail);

/// Stores requests until the test answers them.
struct HeldHttp : Http {
    struct Request {
        std::string url;
        std::string body;
        Then then;
        std::chrono::milliseconds longestSilence;
    };
    std::vector<Request> requests;

    void send(HttpRequest request, Then then) override
    {
        requests.push_back({request.url, std::move(request.body), std::move(then), request.longestSilence});
    }

    // The function stays in the list, so a test can answer a request twice or too late. It runs
    // from inside `requests` and must not send anything itself: the vector could grow and move the
    // function while it is running.
    void answer(size_t request, std::string body, int status = 200)
    {
        requests[request].then({status, std::move(body)});
    }
};

// `calls` keeps references to `http` and `clock`, so they are declared first and destroyed last.
// Some tests hide these members behind local ones to begin again with call number 1.
struct NetworkingTest : testing::Test {
    HeldHttp http;
    FakeClock clock;
    Networking calls{http, clock};
    Lifetime owner;
    using Log = std::vector<std::string>;
    Log log;  // the replies that handlers have received, see describe()

    /// "name code answer", and the text of an error. Codes: 0 = success, 20 = no connection, 21 = fault of the server,
    /// 22 = wrong number.
    static std::string describe(const std::string& name, const Ask_ReturnData& reply)
    {
        const std::string text = name + " " + std::to_string(reply.ErrorCode) + " " + std::to_string(reply.answer);
        return reply.ErrorString.empty() ? text : text + " " + reply.ErrorString;
    }

    // `then` runs after the entry in the log, so the entry remains even if `then` throws or drops
    // all calls.
    void ask(
        std::string name, std::function<void()> then = [] {})
    {
        calls.send(CallKind::question(), AskParams{}, owner,
                   [this, name, then = std::move(then)](const Ask_ReturnData& reply) {
                       log.push_back(describe(name, reply));
                       then();
                   });
    }
    static std::string reply(int number, int answer)
    {
        return R"({"unique":)" + std::to_string(number) + R"(,"answer":)" + std::to_string(answer) + "}";
    }
    /// Answers a call by its number, which begins at 1. Use it only while no call has been repeated.
    void answerCall(int number, int answer) { http.answer(size_t(number - 1), reply(number, answer)); }
};

TEST_F(NetworkingTest, callsHandlerOnceForEachOutcome)
{
    // An error inside a readable reply keeps the rest of the record, hence "a 201 7". If the reply
    // can't be used, the handler gets a fresh record instead: the answer 42 before the malformed
    // ErrorString is already read, but the log shows -1. A wrong number, here 2 instead of 1,
    // makes a reply unusable too. A null body means that no answer arrives at all.
    const struct {
        const char* body;
        int status;
        const char* outcome;
    } cases[] = {
        {R"({"unique":1,"answer":42})", 200, "a 0 42"},
        {R"({"unique":1,"answer":42}{"d":null})", 200, "a 0 42"},  // some servers append an empty object
        {R"({"unique":1,"Success":false,"ErrorCode":201,"answer":7})", 200, "a 201 7"},
        {R"({"unique":2,"answer":42})", 200, "a 22 -1"},
        {R"(xerror:1:no: really)", 200, "a 21 -1 no: really"},
        {R"(xerror:1)", 200, "a 21 -1 Unknown Error Message"},
        {R"({"unique":1,"answer":42,"ErrorString":5})", 200, "a 21 -1 unreadable reply"},
        {R"({"unique":1,"ans)", 200, "a 21 -1 unreadable reply"},
        {"", 200, "a 21 -1 unreadable reply"},
        {R"({"unique":1,"answer":42})", 500, "a 20 -1"},
        {nullptr, 0, "a 20 -1 no answer in time"},
    };
    for (const auto& [body, status, outcome] : cases) {
        HeldHttp http;
        Networking calls(http, clock);  // a new connection, so that the call has the number 1
        Log log;
        int numReported = 0;
        calls.onEveryReply = [&](std::string_view name, const CommonReturnData&) {
            const bool isBeforeHandler = log.empty();
            if (name == "ask" && isBeforeHandler) ++numReported;
        };
        calls.send(CallKind::question(), AskParams{}, owner,
                   [&](const Ask_ReturnData& reply) { log.push_back(describe("a", reply)); });
        if (body) http.answer(0, body, status);
        EXPECT_THAT(log, testing::IsEmpty()) << "handlers are only called in pump()";
        constexpr auto kLongestWait = 3min;
        // Three minutes also exceed `repeatTime`, which is 45 s, so a call with an unusable answer
        // ends with its error instead of being sent again.
        clock.now += kLongestWait;
        calls.pump();
        clock.now += 1ms;  // a call without an answer only ends after the longest wait
        calls.pump();
        http.answer(0, R"({"unique":1,"answer":43})");  // too late
        calls.pump();
        EXPECT_THAT(log, ElementsAre(outcome)) << outcome;
        EXPECT_EQ(numReported, 1) << outcome;
    }
}

TEST_F(NetworkingTest, requestsContainNameNumberAndSession)
{
    calls.address = "http://host/rpc";
    // Greater than 2^53, so the last digits would be lost if the number passed through a double
    // anywhere on its way.
    calls.userID = 216173933250216937;
    calls.sessionID = 5;
    calls.send(CallKind::question(), AskParams{.question = -2}, owner, [](const Ask_ReturnData&) {});

    EXPECT_EQ(http.requests[0].url, "http://host/rpc?debug=ask-216173933250216937");
    PostParams envelope;
    ASSERT_TRUE(fromJson(http.requests[0].body, envelope));
    EXPECT_EQ(envelope.functionName, "ask");
    EXPECT_EQ(envelope.unique, 1);
    // The record is JSON inside JSON and percent-encoded: %7B is a brace, %22 a quotation mark,
    // %3A a colon and %2C a comma. The session's members come before the call's own.
    EXPECT_EQ(envelope.json, "%7B%22userID%22%3A216173933250216937%2C%22sessionID%22%3A5%2C%22question%22%3A-2%7D");
}

TEST_F(NetworkingTest, handlersCanSendPumpClearAndThrow)
{
    // "sent" becomes call 4 and is answered while pump() is still going through calls 1 to 3. The
    // handler of "throws" then pumps again, which delivers calls 3 and 4 before the exception
    // leaves the outer pump(). No entry may appear twice, so a call must no longer be pending when
    // its handler runs.
    ask("sends", [&] {
        ask("sent");
        answerCall(4, 4);
    });
    ask("throws", [&] {
        calls.pump();  // calls the handlers of "pumped" and "sent"
        throw std::runtime_error("error in a panel");
    });
    ask("pumped");
    for (const int number : {1, 2, 3}) answerCall(number, number);

    EXPECT_THROW(calls.pump(), std::runtime_error);
    EXPECT_THAT(log, ElementsAre("sends 0 1", "throws 0 2", "pumped 0 3", "sent 0 4"));

    log.clear();
    // The numbers continue after clear(): "clears" is call 5, "forgotten" 6 and "after" 7. Call 6
    // already has its answer when it is dropped, and its handler still must not run. Call 7 is
    // sent after the clearing and survives.
    ask("clears", [&] {
        calls.clear();
        ask("after");
    });
    ask("forgotten");
    answerCall(5, 5);
    answerCall(6, 6);
    calls.pump();
    answerCall(7, 7);
    calls.pump();
    EXPECT_THAT(log, ElementsAre("clears 0 5", "after 0 7"));
    EXPECT_EQ(calls.countActiveRPCs(), 0);
}

TEST_F(NetworkingTest, handlersEndWithTheirOwner)
{
    int numReported = 0;
    calls.onEveryReply = [&](std::string_view, const CommonReturnData&) { ++numReported; };
    auto panel = std::make_unique<Lifetime>();
    calls.send(CallKind::question(), AskParams{}, *panel, [&](const Ask_ReturnData&) { log.push_back("panel"); });
    ask("other", [&] { panel.reset(); });
    calls.send(CallKind::question(), AskParams{}, *panel, [&](const Ask_ReturnData&) { log.push_back("panel"); });
    // Both answers are delivered by the same pump(), in the order of their numbers. The handler of
    // call 2 destroys the panel, so whether an owner still exists has to be checked right before
    // each handler, not once per pump().
    answerCall(2, 0);  // ends the panel, before the answers to its own two calls
    answerCall(3, 0);
    calls.pump();
    answerCall(1, 0);
    calls.pump();
    EXPECT_THAT(log, ElementsAre("other 0 0"));
    EXPECT_EQ(numReported, 3) << "`onEveryReply` is called even if the handler's owner has ended";
}

TEST_F(NetworkingTest, asksABusyServerAgainAfterAPause)
{
    ask("a");
    http.answer(0, "<html>", 503);
    calls.pump();
    calls.pump();
    EXPECT_EQ(http.requests.size(), 1u);
    clock.now += 1s;
    calls.pump();
    ASSERT_EQ(http.requests.size(), 2u);
    http.answer(1, reply(1, 42));
    calls.pump();
    EXPECT_THAT(log, ElementsAre("a 0 42"));
    ask("b");
    // The pauses grow, so in some rounds the latest request has already been answered and the
    // second answer must have no effect. If the client didn't give up within 20 seconds, the last
    // entry would still be the one of "a".
    for (int second = 0; log.size() < 2 && second < 20; ++second) {
        http.answer(http.requests.size() - 1, "", 429);
        clock.now += 1s;
        calls.pump();
    }
    EXPECT_EQ(log.back(), "b 20 -1") << "the client gives up";
}

/// The call could already have been executed, so it keeps its number.
TEST_F(NetworkingTest, repeatsDeedsWithoutAnswer)
{
    const auto send = [&] {
        calls.send(kDeed, AskParams{}, owner,
                   [this](const Ask_ReturnData& reply) { log.push_back(std::to_string(reply.ErrorCode)); });
    };
    // Loses the answer to the latest request: an empty part is a broken connection with status 0,
    // any other part a reply with status 200 that was cut off. Both have to lead to a repetition.
    const auto loseAnswer = [&](const char* receivedPart) {
        const bool hasReceivedNothing = *receivedPart == 0;
        http.answer(http.requests.size() - 1, receivedPart, hasReceivedNothing ? 0 : 200);
        calls.pump();
    };
    send();
    for (const char* receivedPart : {"", R"({"uni)", ""}) {
        loseAnswer(receivedPart);
        clock.now += 3s;
        calls.pump();
    }
    // The first attempt and three repetitions. Equal bodies mean equal numbers, by which the
    // server can recognize a deed it has already carried out.
    EXPECT_EQ(http.requests.size(), 4u);
    for (const auto& request : http.requests) EXPECT_EQ(request.body, http.requests.front().body);
    EXPECT_THAT(log, testing::IsEmpty());
    http.answer(3, reply(1, 5));
    calls.pump();
    EXPECT_THAT(log, ElementsAre("0"));

    log.clear();
    send();
    http.answer(4, "xerror:302:no");  // a refusal by the server
    calls.pump();
    EXPECT_THAT(log, ElementsAre("21"));

    log.clear();
    send();
    for (int attempt = 0; log.empty() && attempt < 20; ++attempt) {
        loseAnswer("");
        clock.now += 10s;
        calls.pump();
    }
    EXPECT_THAT(log, ElementsAre("20")) << "the client gives up";
}

/// When an answer is lost on its way, only the silence tells.
TEST_F(NetworkingTest, callsSurviveHalfAMinuteOfSilence)
{
    for (const CallKind kind : {CallKind::question(), kDeed}) {
        HeldHttp http;
        Networking calls(http, clock);
        calls.send(kind, AskParams{}, owner,
                   [this](const Ask_ReturnData& reply) { log.push_back(describe("a", reply)); });
        const auto end = clock.now + 30s;
        // Lets one attempt after the other use up its whole time, with a second between them for
        // the pause. If the client gave up too early, there would be no further request and at()
        // would throw.
        for (size_t request = 0; clock.now < end; ++request) {
            clock.now += http.requests.at(request).longestSilence;
            http.answer(request, "", 0);
            calls.pump();
            clock.now += 1s;
            calls.pump();
        }
        http.answer(http.requests.size() - 1, reply(1, 5));
        calls.pump();
    }
    EXPECT_THAT(log, ElementsAre("a 0 5", "a 0 5"));
}

/// An order that revokes an earlier one must not reach the server before it.
TEST_F(NetworkingTest, deedsArriveInTheirOrderAfterAnOutage)
{
    // Answers the requests from index `from` on. The number is read from the request, because
    // after a repetition it no longer follows from the index.
    const auto deliver = [this](size_t from, bool isLineUp) {
        for (const size_t end = http.requests.size(); from < end; ++from) {
            PostParams envelope;
            ASSERT_TRUE(fromJson(http.requests[from].body, envelope));
            http.answer(from, isLineUp ? reply(envelope.unique, 0) : "", isLineUp ? 200 : 0);
        }
    };
    for (auto outage = 500ms; outage <= 30s; outage += 500ms) {
        log.clear();
        const auto start = clock.now;
        // Simulates a minute in steps of 100 ms, with deeds at 0, 2 and 4 s. Requests sent during
        // a step are answered at its end and are lost while the outage lasts. If it lasts 3 s, for
        // example, deed 2 finds a working connection at 4 s, but must not overtake deed 1, whose
        // first attempt failed.
        for (int order = 0; clock.now < start + 1min; clock.now += 100ms) {
            const size_t numRequests = http.requests.size();
            if (order < 3 && clock.now >= start + order * 2s) {
                const std::string name = std::to_string(order++);
                calls.send(kDeed, AskParams{}, owner,
                           [this, name](const Ask_ReturnData& reply) { log.push_back(describe(name, reply)); });
            }
            calls.pump();
            deliver(numRequests, clock.now >= start + outage);
        }
        EXPECT_THAT(log, ElementsAre("0 0 0", "1 0 0", "2 0 0")) << outage.count();
    }
}

/// A player who has left a battle must not begin it when the connection works again.
TEST_F(NetworkingTest, aDeedWithoutItsOwnerIsntRepeated)
{
    Lifetime panel;
    for (const size_t numAttempts : {1, 2, 3}) {
        const size_t numBefore = http.requests.size();
        calls.send(kDeed, AskParams{}, panel, [](const Ask_ReturnData&) { FAIL(); });
        for (int second = 0; second < 20; ++second) {
            // The owner ends while the last permitted attempt is under way, so its loss must not
            // lead to another. end() affects the calls made so far; the next round uses the same
            // Lifetime again.
            if (http.requests.size() == numBefore + numAttempts) panel.end();
            http.answer(http.requests.size() - 1, "", 0);
            calls.pump();
            clock.now += 1s;
        }
        EXPECT_EQ(http.requests.size(), numBefore + numAttempts);
        EXPECT_EQ(calls.countActiveRPCs(), 0);
    }
}

/// The server writes an answer when the request arrives, so the answer to a question can lack a later deed.
TEST_F(NetworkingTest, aRefreshNeverLacksADeed)
{
    // Steps: q = ask again for the letters, d = change a letter, o = change something else; a number = the answer to
    // this request arrives, - = its connection breaks. Answers tell how many letters had been changed.
    const struct {
        const char* name;
        const char* steps;
        Log log;
    } cases[] = {
        {"no deed", "q1", {"q0"}},
        {"the question's answer comes first", "qd123", {"d1", "q1"}},
        {"the deed's answer comes first", "qd213", {"d1", "q1"}},
        {"a question during a deed waits", "dq12", {"d1", "q1"}},
        {"another deed before the second answer", "qd12d435", {"d1", "d2", "q2"}},
        {"the deed's answer is lost", "qd-2134", {"d1", "q1"}},
        {"the question's answer is lost", "qd-1234", {"d1", "q1"}},
        {"the answer comes twice", "q11d2", {"q0", "d1"}},
        {"something else was changed", "qo12", {"q0", "o0"}},
    };
    for (const auto& [name, steps, expected] : cases) {
        HeldHttp http;
        Networking calls(http, clock);
        Log log;
        // A request gets the number of changes at the time it is sent. In "qd123" request 1 says 0
        // and request 2 says 1. The answer to request 1 is held to be outdated, so the question
        // goes out again as request 3, says 1, and the log is d1, q1.
        std::vector<int> written;  // what the answer to each request says
        int numChanges = 0;
        bool isLost = false;
        for (const char step : std::string_view(steps)) {
            const auto onReply = [&log, step](const Ask_ReturnData& reply) {
                log.push_back(step + std::to_string(reply.answer));
            };
            if (step == 'q') calls.send(CallKind::refresh(Topic::Mail), AskParams{}, owner, onReply);
            else if (step == 'd') calls.send(kDeed, AskParams{}, owner, onReply);
            else if (step == 'o') calls.send(CallKind::deed(Topic::Chat), AskParams{}, owner, onReply);
            else if (step != '-') {
                const auto request = size_t(step - '1');
                ASSERT_LT(request, http.requests.size()) << name;
                PostParams envelope;
                ASSERT_TRUE(fromJson(http.requests[request].body, envelope));
                http.answer(request, isLost ? "" : reply(envelope.unique, written[request]), isLost ? 0 : 200);
                calls.pump();
            }
            // A loss applies to the next step alone. The clock stands still throughout, so the
            // repetitions in this test have to come without a pause.
            isLost = step == '-';
            if (step == 'd') ++numChanges;
            written.resize(http.requests.size(), numChanges);
        }
        EXPECT_EQ(log, expected) << name;
        EXPECT_EQ(http.requests.size(), written.size()) << name;
    }
}

}
