/*
 * Plays the account server to an AccountLine and checks which requests it sends and what its
 * handlers receive. A test puts the server's answer into `http.answer`, starts a call with
 * profileCall(), then moves the clock and calls pump(), because handlers run nowhere else.
 * `http.last` shows the latest request. Tests of busy servers and lost connections change
 * `http.answer` between two pumps, so that a repeated request meets a different answer than the
 * first.
 */
#include "model/rules/AccountRefusals.h"
#include "net/AccountAnswer.h"
#include "net/AccountLine.h"
#include "net/tests/SameHttp.h"

#include <gmock/gmock.h>

#include <numeric>

using testing::ElementsAre;
using enum ProfileCommands;

namespace {

// `line` is built from `http`, `clock` and `token`, which therefore have to be declared before it.
// It notices later changes of `token`, as the test that clears the string shows.
struct AccountLineTest : testing::Test {
    SameHttp http;
    std::string token = "abc";
    FakeClock clock;
    AccountLine line{http, clock, token};
    Lifetime owner;

    // Runs one call to its end and returns what the handler received. The answer is set before the
    // call, so that the first request already meets it. The handler writes to local variables, so
    // the call has to end within the 20 simulated seconds; otherwise the check for exactly one
    // answer fails.
    AccountAnswer ask(ProfileCommands command, HttpAnswer answer, std::string_view argument = {}, std::string body = {})
    {
        http.answer = std::move(answer);
        AccountAnswer received;
        int answers = 0;
        line.profileCall(
            command, owner,
            [&](const AccountAnswer& result) {
                received = result;
                ++answers;
            },
            argument, std::move(body));
        EXPECT_EQ(answers, 0) << "handlers are only called from pump()";
        for (int second = 0; second < 20; ++second, clock.now += 1s) line.pump();  // a busy server is asked again
        EXPECT_EQ(answers, 1);
        return received;
    }
};

TEST_F(AccountLineTest, sendsEachCommandToItsAddressWithTheTokenIfNeeded)
{
    line.generalProfilePublicAddress = "https://auth";
    line.zelcorProfilePublicAddress = "https://account";
    // An argument goes into the path ("3" gives /free-card/3/claim) or, percent-encoded, into the
    // query. Unencoded, the & in the gift code would begin another parameter. The token "-" marks
    // a request without that header.
    const struct {
        ProfileCommands command;
        const char* argument;
        const char* method;
        const char* url;
        const char* token;
    } cases[] = {
        {Login, "", "POST", "https://auth/api/account/zelcor/login", "-"},
        {RefreshToken, "", "POST", "https://account/token/refresh", "Bearer abc"},
        {ClaimFreeCard, "3", "POST", "https://account/free-card/3/claim", "Bearer abc"},
        {GetWorldListOffline, "", "GET", "https://account/world/", "-"},
        {AccountEraseRequestStatus, "", "GET", "https://auth/api/player/zelcor/erase-request-status", "Bearer abc"},
        {CheckGiftCode, "a&b c/../d", "GET", "https://auth/api/player/zelcor/code-redeem?code=a%26b%20c%2F..%2Fd",
         "Bearer abc"},
        {RemoveInvitedFriend, "", "DELETE", "https://auth/api/player/zelcor/invite-friend/remove", "Bearer abc"},
    };
    for (const auto& [command, argument, method, url, bearer] : cases) {
        ask(command, {200, "{}"}, argument, "{}");
        EXPECT_EQ(http.last.method, method) << url;
        EXPECT_EQ(http.last.url, url);
        EXPECT_EQ(http.header("Authorization"), bearer) << url;
        // POST and DELETE carry a key by which a server can recognize a repetition; GET needs
        // none. Comparing two truth values catches a missing key as well as a superfluous one.
        EXPECT_EQ(http.header("Idempotency-Key") == "-", http.last.method == "GET") << url;
    }
    // Turns the same command from a POST into a GET, although a body is still passed.
    line.tokenStatsRecording = false;
    ask(RefreshToken, {200, "{}"}, {}, "{}");
    EXPECT_EQ(http.last.method, "GET");
    // An empty token has to leave out the header, instead of sending "Bearer " with nothing behind
    // it.
    token.clear();
    ask(GetCards, {200, "{}"});
    EXPECT_EQ(http.header("Authorization"), "-");
}

TEST_F(AccountLineTest, tellsTheReasonOfEachFailure)
{
    constexpr int kUnnamedFault = toInt(AccountError::UnnamedFault);
    constexpr int kAuthenticationServer = toInt(AccountError::AuthenticationServer);
    constexpr int kAccountServer = toInt(AccountError::AccountServer);
    constexpr int kUnreachable = toInt(AccountError::Unreachable);
    constexpr int kUnreadableReply = toInt(AccountError::UnreadableReply);
    // Status 200 isn't enough for success: an error_code of 12 or a false `success` in the body
    // still makes a failure, the latter with code 0 if the server names none. Conversely, a true
    // `success` can't outweigh a 503. A message_code is reported as the error_code. An empty body
    // is an error for GetVavurod, but a success for GetWorldListOnline.
    const struct {
        ProfileCommands command;
        HttpAnswer answer;
        bool success;
        int code;
        const char* message;
    } cases[] = {
        {Login, {200, R"({"token":"t","account":{"id":7}})"}, true, 0, ""},
        {Login, {401, R"({"error_code":101,"message":"verify"})"}, false, 101, "verify"},
        {Login, {401, ""}, false, kAuthenticationServer, "Error/key_ProblemsConnectingAuth"},
        {GetCards, {503, ""}, false, kAccountServer, "Error/key_ProblemsConnectingAccounts"},
        {GetCards, {503, R"({"error_code":0,"message":"busy"})"}, false, kUnnamedFault, "busy"},
        {GetCards, {503, R"({"success":true,"message":"busy"})"}, false, kUnnamedFault, "busy"},
        {GetCards, {0, "", "no line"}, false, kUnreachable, "Error/key_ProblemsConnectingToGameServers"},
        {GetCards, {200, "<html>"}, false, kUnreadableReply, "Error/key_ProblemsConnectingAccounts"},
        {GetVavurod, {200, ""}, false, kUnreadableReply, "Error/key_ProblemsConnectingAccounts"},
        {GetWorldListOnline, {200, ""}, true, 0, ""},
        {EnterWorld, {200, R"({"error_code":12,"isAccountAdmin":true})"}, false, 12, ""},
        {EnterWorld, {200, R"({"token":"w"})"}, true, 0, ""},
        {BuyCardPack, {200, R"({"success":false})"}, false, 0, ""},
        {GetListInvitedFriends, {200, R"({"success":false,"message_code":4})"}, false, 4, ""},
    };
    for (const auto& [command, answer, success, code, message] : cases) {
        const AccountAnswer received = ask(command, answer);
        EXPECT_EQ(received.success, success) << answer.status << answer.body;
        EXPECT_EQ(received.error_code, code) << answer.status << answer.body;
        EXPECT_EQ(received.message, message) << answer.status << answer.body;
    }
    // The 401 answers above haven't set this mark, but a 403 does. Reading it also clears it, so a
    // refusal is reported once.
    EXPECT_FALSE(line.takeForbidden());
    ask(GetCards, {403, ""});
    EXPECT_TRUE(line.takeForbidden());
    EXPECT_FALSE(line.takeForbidden());
}

/// A server that was switched off for some hours needs time to simulate the city up to the present.
TEST_F(AccountLineTest, repeatsRequestWhileServerIsPreparing)
{
    int preparations = 0;
    int answers = 0;
    line.onPreparing = [&] { ++preparations; };
    http.answer = {425, ""};
    line.profileCall(
        EnterWorld, owner, [&](const AccountAnswer& answer) { answers += answer.success; }, "1");
    // 1000 frames of 100 ms make 100 seconds. A repetition in every frame would give about 1000
    // preparations, so a count below 300 proves that there are pauses.
    for (int frame = 0; frame < 1000; ++frame) {
        line.pump();
        clock.now += 100ms;
    }
    EXPECT_EQ(answers, 0);
    EXPECT_GT(preparations, 10) << "in 100 seconds";
    EXPECT_LT(preparations, 300) << "with a pause before each repetition";
    http.answer = {200, R"({"token":"w"})"};
    // The pause before the next repetition has to be over after a second. One pump sends the
    // request again, the other hands its answer to the handler.
    clock.now += 1s;
    line.pump();
    line.pump();
    EXPECT_EQ(answers, 1);
}

TEST_F(AccountLineTest, repeatsLoginIfServerIsBusy)
{
    ASSERT_EQ(toInt(AccountRefusals::TooBusy), 123);
    ASSERT_EQ(toInt(AccountRefusals::TooManyGuesses), 113);
    // A code in the body outweighs the status: a bare 429 means a busy server and leads to a
    // repetition, but with code 113 it is a final refusal. A 502 doesn't count as busy.
    const struct {
        HttpAnswer answer;
        bool isRepeated;
    } cases[] = {
        {{503, R"({"error_code":123,"message":"busy"})"}, true},
        {{503, "<html>503 Service Temporarily Unavailable</html>"}, true},  // from a web server in front of the game's
        {{429, ""}, true},
        {{429, R"({"error_code":113,"message":"wrong too often"})"}, false},
        {{502, ""}, false},
    };
    for (const auto& [answer, isRepeated] : cases) {
        std::optional<AccountAnswer> received;
        http.answer = answer;
        line.profileCall(
            Login, owner, [&](const AccountAnswer& result) { received = result; }, {}, "{}");
        line.pump();
        EXPECT_EQ(received.has_value(), !isRepeated) << answer.status << answer.body;
        // From here on the login would succeed. A repeated call therefore ends with the token "t",
        // while a call that has already failed keeps its empty token.
        http.answer = {200, R"({"token":"t"})"};
        clock.now += 2s;
        line.pump();
        line.pump();
        ASSERT_TRUE(received);
        EXPECT_EQ(received->token, isRepeated ? "t" : "");
    }
}

/// Without a connection, requests fail at once. If an answer is lost on its way, only the silence tells.
TEST_F(AccountLineTest, asksAgainIfAnAnswerIsLost)
{
    for (const ProfileCommands command : {Login, createGuest, EnterWorld}) {
        std::optional<AccountAnswer> received;
        http.answer = {};
        line.profileCall(
            command, owner, [&](const AccountAnswer& result) { received = result; }, "1");
        // A missing connection and a lost answer differ in the time they take. The clock therefore
        // moves almost to the limit that the request itself was given; a failure this late must
        // lead to a repetition, not to an error.
        clock.now += http.last.longestSilence - 1s;  // the timer isn't exact
        line.pump();
        EXPECT_FALSE(received);
        http.answer = {200, R"({"token":"t","account":{"id":7}})"};
        for (int second = 0; second < 3; ++second, clock.now += 1s) line.pump();
        ASSERT_TRUE(received);
        EXPECT_TRUE(received->success);
    }
}

/// The player would otherwise be told that a purchase has failed, and pay for it again.
TEST_F(AccountLineTest, repeatsAPurchaseUntilTheConnectionWorksAgain)
{
    std::optional<AccountAnswer> received;
    http.answer = {};  // the connection is lost
    line.profileCall(BuyCardPack, owner, [&](const AccountAnswer& result) { received = result; });
    EXPECT_LE(http.last.longestSilence, 15s) << "the player waits";
    // Until the clock shows 40 s, the handler must not even receive an error. Afterwards ten
    // seconds have to suffice for the purchase, which limits the pause between two attempts.
    for (; clock.now < 40s; clock.now += 100ms) line.pump();
    EXPECT_FALSE(received);
    http.answer = {200, R"({"success":true})"};
    for (; clock.now < 50s; clock.now += 100ms) line.pump();
    ASSERT_TRUE(received);
    EXPECT_TRUE(received->success);
}

/// A pack that has just been bought can only be opened once the server knows of the purchase.
TEST_F(AccountLineTest, sendsOrdersForGoodsOneAfterTheOther)
{
    std::vector<ProfileCommands> answered;
    http.answer = {};  // the connection is lost
    for (const ProfileCommands command : {BuyCardPack, OpenCardPack, ClaimFreeCard})
        line.profileCall(
            command, owner, [&](const AccountAnswer& answer) { answered.push_back(answer.command); }, "1");
    for (; clock.now < 5s; clock.now += 100ms) line.pump();
    // The purchase is still the latest request, so the other two orders are waiting for its
    // answer. The URL has no host because this test sets no address.
    EXPECT_EQ(http.last.url, "/pack/buy");
    http.answer = {200, R"({"success":true})"};
    for (; clock.now < 20s; clock.now += 100ms) line.pump();
    EXPECT_THAT(answered, ElementsAre(BuyCardPack, OpenCardPack, ClaimFreeCard));
}

TEST_F(AccountLineTest, readsAnswersThatArentPlainRecords)
{
    // Names that aren't numbers count as card 0; numbers that no card has are ignored.
    const std::vector<int32_t> cards = ask(GetCards, {200, R"({"12":3,"x":5,"-4":1,"1700":2})"}).cardCounts;
    ASSERT_EQ(cards.size(), 1690u) << "the number of types";
    EXPECT_EQ(cards[12], 3);
    EXPECT_EQ(cards[0], 5);
    // 3 + 5 = 8, so the counts for -4 and 1700 were added nowhere. The last valid index is 1689.
    EXPECT_EQ(std::accumulate(cards.begin(), cards.end(), 0), 8);

    for (const char* slot : {"2", "card2"}) {
        const auto answer =
            ask(GetFreeCardsStatus, {200, std::string(R"({"now":5,"slots":{")") + slot + R"(":{"unlocked":true}}})"});
        ASSERT_TRUE(answer.freeCardsInfo && answer.freeCardsInfo->slots && answer.freeCardsInfo->slots->card2) << slot;
        EXPECT_TRUE(answer.freeCardsInfo->slots->card2->unlocked);
    }
    // Nested lists are flattened in their order; a plain list is accepted too.
    EXPECT_THAT(ask(OpenCardPack, {200, R"({"contents":[[5,7],[9]]})"}).cards,
                ElementsAre(Cards(5), Cards(7), Cards(9)));
    EXPECT_THAT(ask(OpenCardPack, {200, R"({"contents":[5,7]})"}).cards, ElementsAre(Cards(5), Cards(7)));
    EXPECT_EQ(ask(GetCardPackCatalogue, {200, R"([{"id":4,"name":"RANDOM PACK"}])"}).cardPackCatalogue.front().id, 4);
}

}
