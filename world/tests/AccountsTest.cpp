/*
 * Checks how accounts are created, found and protected: names that look alike, lockouts after
 * wrong guesses, limits for new accounts and tokens, and the two helpers that tell senders apart
 * and count their uses. A Visitor sends requests to a World as a client would, and its
 * `lastStatus` holds the answer. Where a state can't be reached by requests, a test writes it
 * straight into `accounts` or the database.
 */
#include "base/Clock.h"
#include "world/RateLimiter.h"
#include "world/Sender.h"
#include "world/tests/Visitor.h"

#include <QByteArray>
#include <QHostAddress>

namespace {

constexpr const char* kCreate = "/api/account/zelcor/create";
constexpr const char* kLogin = "/api/account/zelcor/login";

struct AccountsTest : testing::Test {
    World world{kStart};
    Accounts& accounts = world.accounts;

    // Returns the HTTP status of the attempt: 200 after a login, 401 for a wrong password and 429
    // while the guesses of this sender are blocked.
    int tryToLogIn(Visitor& visitor, const std::string& name, const std::string& password)
    {
        visitor.logInByName(name, password);
        return visitor.lastStatus;
    }
};

TEST_F(AccountsTest, aNameIsNeverMistakenForAnAddress)
{
    Visitor thief(world);
    Visitor claudia(world);
    thief.createAccount("Thief", "Claudia");
    EXPECT_EQ(thief.lastStatus, 400) << "an address has an @";
    // Earlier versions accepted any text as an address.
    ASSERT_EQ(accounts.create("Thief", "thiefs own", {}), Accounts::Refusal::None);
    // Saves the address straight into the account, because a request with it is refused, as seen
    // above.
    Account thiefsAccount = *accounts.findByName("Thief");
    thiefsAccount.email = "Claudia";
    accounts.save(thiefsAccount);

    const ProfileResponse registered = claudia.createAccount("Claudia", "claudia@example.org");
    ASSERT_EQ(claudia.lastStatus, 200);
    EXPECT_NE(registered.account->id, thiefsAccount.id);
    // The text "Claudia" now fits two accounts, one by its name and one by its address. The name
    // has to win, so the password of the other account doesn't work here.
    EXPECT_EQ(accounts.logIn("Claudia", "secret")->id, registered.account->id);
    EXPECT_FALSE(accounts.logIn("Claudia", "thiefs own"));
    EXPECT_EQ(accounts.logIn("CLAUDIA@example.org", "secret")->id, registered.account->id);
    EXPECT_EQ(accounts.check("Livia", "secret", "claudia+2@example.org"), Accounts::Refusal::BadAddress)
        << "her mailbox has an account";
}

TEST_F(AccountsTest, eachSpellingOfANameBelongsToOneAccount)
{
    // The counterparts of cases below, such as "ZETH" for its Greek lookalike, or "Elia" for
    // "Ella", which may exist beside it.
    for (const char* name :
         {"Анна", "Émile", "Iris", "Łukasz", "Ελένη", "Scipio", "Maia", "ZETH", "Iulius", "Otto 10", "Elia"})
        ASSERT_EQ(accounts.create(name, "secret", {}), Accounts::Refusal::None) << name;
    using enum Accounts::Refusal;
    // BadName is expected for a text that can't be a name at all, NameTaken for a proper one that
    // reads like an existing or reserved name. This test creates no guest, so "Guest 12" is
    // refused for its form alone.
    const struct {
        const char* name;
        Accounts::Refusal refusal;
    } cases[] = {
        {"анна", NameTaken},
        {"ÉMILE", NameTaken},
        {"iRIS", NameTaken},
        {"łUKASZ", NameTaken},
        {"ελένη", NameTaken},
        {"Anna\u1160", BadName},  // these three end with an invisible letter
        {"Anna\u115F", BadName},
        {"Anna\u3164", BadName},
        {"Anna\u00A0Li", BadName},  // with a no-break space
        {"Anna  Livia", BadName},
        {" Livia", BadName},
        {"Livia ", BadName},
        {"Аnna", BadName},      // mixes two scripts: the first letter is Cyrillic
        {"Ѕсіріо", NameTaken},  // all letters are Cyrillic, but look like "Scipio"
        {"Маіа", NameTaken},
        {"ΖΕΤΗ", NameTaken},    // Greek
        {"lulius", NameTaken},  // a small l looks like the I of "Iulius"
        {"1ULIUS", NameTaken},
        {"0tto lO", NameTaken},         // looks like "Otto 10"
        {"Ella", None},                 // differs from "Elia"
        {"BattIe Reports", NameTaken},  // the game's own letters come from "Battle Reports"
        {"Guest l2", NameTaken},        // looks like a guest's name
        {"battle reports", NameTaken},
        {"Battle-Reports.", NameTaken},
        {"Guest 12", NameTaken},
        {"Guest.12", NameTaken},
        {"Ir_ıs", NameTaken},  // looks like "Iris"
        {"Anna Livia", None},
        {"Жанна-Мария 2", None},
        {"田中ゆき", None},
        {"𠮷田ゆき", None},  // the first letter is a rare one
        {"Anna 😀", BadName},
        {"김민준 7", None},
    };
    for (const auto& [name, refusal] : cases) EXPECT_EQ(accounts.check(name, "secret", {}), refusal) << name;
    EXPECT_TRUE(accounts.logIn("ÉMILE", "secret"));
    // Registration compares names by their looks, a login more strictly. That keeps two accounts
    // apart that already have similar names, as the next lines show.
    EXPECT_FALSE(accounts.logIn("I.r.i.s", "secret")) << "a login ignores only the case of letters";
    // Unlike create(), add() accepts the lookalike, so "Irıs" and "Iris" now exist side by side,
    // each with its own password.
    accounts.add("Irıs", Secrets::hashPassword("another"), {});  // earlier versions accepted this name
    EXPECT_TRUE(accounts.logIn("Irıs", "another"));
    EXPECT_TRUE(accounts.logIn("Iris", "secret"));
    const int64_t juliasID = world.addPlayer("Юлия").userID;
    EXPECT_EQ(world.citizens.findByName("юлия")->userID, juliasID);
}

TEST_F(AccountsTest, wrongGuessesLockOutOnlyTheirSender)
{
    ASSERT_TRUE(world.admit("Anna", "secret"));
    Visitor thief(world);
    Visitor anna(world);
    thief.sender = "203.0.113.7";
    anna.sender = "198.51.100.2";
    // Five wrong guesses use up what a sender may try, so the sixth attempt gets 429 although its
    // password is right.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(tryToLogIn(thief, "Anna", "guess"), 401);
    EXPECT_EQ(tryToLogIn(thief, "Anna", "secret"), 429);
    // Another spelling of the name gives no new guesses.
    EXPECT_EQ(tryToLogIn(thief, "anna", "secret"), 429);
    thief.createAccount("Anna");
    EXPECT_EQ(thief.lastStatus, 409) << "a repeated registration with the right password doesn't log in, either";
    EXPECT_EQ(tryToLogIn(anna, "Anna", "secret"), 200);
}

TEST_F(AccountsTest, limitsNewAccountsOfASender)
{
    Visitor crowd(world);
    Visitor family(world);
    // Keeps the default sender, unlike the other two.
    Visitor local(world);
    crowd.sender = "203.0.113.7";
    family.sender = "198.51.100.2";
    // More than the 200 accounts that a sender may create, so that the loop runs into the limit.
    constexpr int kRequests = 250;
    const auto countCreatedGuests = [&](Visitor& visitor) {
        int numCreated = 0;
        for (int i = 0; i < kRequests; ++i) {
            visitor.ask<ProfileResponse>("POST", kCreate, toJson(CreateGuestData()));
            numCreated += visitor.lastStatus == 200;
        }
        return numCreated;
    };
    EXPECT_EQ(countCreatedGuests(crowd), 200);
    // Guests and named accounts share one limit, so after 200 guests a named account is refused as
    // well.
    crowd.createAccount("Another");
    EXPECT_EQ(crowd.lastStatus, 429);
    EXPECT_TRUE(family.createAccount("Livia").success);
    EXPECT_EQ(countCreatedGuests(local), kRequests)
        << "no limit, as without forwarded addresses all players seem to come from this machine";
}

TEST_F(AccountsTest, aGuestWhoChoosesATakenNameStaysAGuest)
{
    ASSERT_EQ(accounts.create("Anna", "secret", {}), Accounts::Refusal::None);
    Visitor guest(world);
    const std::string guestID = guest.createGuest();
    // With the ID of a guest, the request asks for a name for that guest's account.
    guest.createAccount("Anna", {}, guestID);
    EXPECT_EQ(guest.lastStatus, 409);
    // The refusal mustn't cost the guest the account.
    EXPECT_TRUE(accounts.logInGuest(guestID));
    guest.createAccount("Livia", {}, guestID);
    EXPECT_EQ(guest.lastStatus, 200);
    // By now "Livia" is taken, but by this same guest, so the repetition has to succeed.
    guest.createAccount("Livia", {}, guestID);
    EXPECT_EQ(guest.lastStatus, 200) << "the client repeats a request whose answer was lost";
}

TEST_F(AccountsTest, limitsTheTokensOfAnAccount)
{
    ASSERT_TRUE(world.admit("Anna", "secret"));
    Visitor anna(world);
    tryToLogIn(anna, "Anna", "secret");
    const int64_t annasID = accounts.findByName("Anna")->id;
    std::string newest;
    // Four times as many tokens as may remain. Older ones have to go, and the newest must not be
    // among them.
    for (int i = 0; i < 200; ++i) newest = accounts.issueToken(annasID, Accounts::kAccountToken, world.machineNow());
    EXPECT_LE(world.database().number("SELECT COUNT(*) FROM tokens"), 50);
    EXPECT_TRUE(accounts.findByToken(newest, Accounts::kAccountToken, world.machineNow()));
}

/// The clock was ahead for an evening of play. After its correction, new tokens are again kept before older ones.
TEST_F(AccountsTest, aClockThatIsSetBackLocksNobodyOut)
{
    ASSERT_TRUE(world.admit("Anna", "secret"));
    const int64_t annasID = accounts.findByName("Anna")->id;
    const DateTime now = world.machineNow();
    // With 60 tokens the limit of 50 is reached by tokens that seem to come from a year ahead. If
    // the latest times alone decided, the token issued next would be the first to go.
    for (int i = 0; i < 60; ++i) accounts.issueToken(annasID, Accounts::kAccountToken, now + 365 * 24h);
    const std::string token = accounts.issueToken(annasID, Accounts::kAccountToken, now);
    EXPECT_TRUE(accounts.findByToken(token, Accounts::kAccountToken, now));

    int numLetters = 0;
    // Counts the letters instead of sending them.
    world.worlds.sendLetter = [&](const Account&, const std::string&) { ++numLetters; };
    // A request for a new password that dates from the time when the clock was ahead. It expires
    // in a year and mustn't keep Anna from getting a letter now.
    world.worlds.database->run("INSERT INTO newPasswords (accountID, key, expires) VALUES (?, 'future', ?)", annasID,
                               (now + 365 * 24h).ticks);
    world.worlds.newPasswords.request("Anna", "en");
    EXPECT_EQ(numLetters, 1);
}

TEST_F(AccountsTest, aNewPasswordAndAKnownDeviceEndALockout)
{
    ASSERT_TRUE(world.admit("Anna", "secret"));
    Visitor thief(world);
    Visitor anna(world);
    thief.sender = anna.sender = "203.0.113.7";  // they share a connection
    anna.device = "Anna's machine";
    // Makes far more guesses than the five that are allowed. In the second round "secret" is no
    // longer Anna's password, but a blocked sender gets 429 for any password.
    const auto lockOut = [&] {
        for (int i = 0; i < 20; ++i) tryToLogIn(thief, "Anna", "guess");
        EXPECT_EQ(tryToLogIn(thief, "Anna", "secret"), 429);
    };
    lockOut();
    // Anna's device hasn't logged in yet, so the guesses made over the shared connection block it,
    // too.
    EXPECT_EQ(tryToLogIn(anna, "Anna", "secret"), 429);
    accounts.setPassword("Anna", "newer");
    // This login also makes the device a known one, which is why the next lockout doesn't affect
    // it.
    EXPECT_EQ(tryToLogIn(anna, "Anna", "newer"), 200);
    lockOut();
    EXPECT_EQ(tryToLogIn(anna, "Anna", "newer"), 200);
    for (int i = 0; i < 5; ++i) EXPECT_EQ(tryToLogIn(anna, "Anna", "guess"), 401);
    EXPECT_EQ(tryToLogIn(anna, "Anna", "newer"), 429) << "guesses from a known device are limited, too";
}

/// A single thread serves all players, so the length of a request is checked before any other work.
TEST_F(AccountsTest, refusesLongTextsQuickly)
{
    const std::string longText(900'000, 'a');
    const std::string body =
        R"({"type":"username","username":")" + longText + R"(","password":"secret","email_address":""})";
    for (const char* path : {kCreate, kLogin, "/api/account/zelcor/validate/account-username"}) {
        // Measures processor time, so that waiting for other programs doesn't count.
        const auto before = processorTime();
        // A refusal is a proper answer here, an internal error isn't.
        EXPECT_LT(world.serve({"POST", path, {}, body}).status, 500);
        EXPECT_LT((processorTime() - before) / 1ms, 200) << path;
    }
}

TEST(Secrets, randomNumbersAreEvenAndOdd)
{
    // With fair numbers, a hundred of the same parity have a chance of 1 in 2^99, so this doesn't
    // fail by accident.
    int even = 0;
    for (int i = 0; i < 100; ++i) even += Secrets::randomNumber() % 2 == 0;
    EXPECT_GT(even, 0);
    EXPECT_LT(even, 100);
}

TEST(Sender, forwardedAddressIsOnlyTrustedFromThisMachine)
{
    // The header counts if the peer is the loopback address, in its IPv4 or IPv6 form, and then
    // its last entry is taken. An IPv4 address that is mapped into IPv6 is written as IPv4, so
    // that a sender doesn't appear under two names. Of an IPv6 address the first four groups
    // remain.
    const struct {
        const char* peer;
        const char* header;
        const char* sender;
    } cases[] = {
        {"127.0.0.1", "", ""},
        {"127.0.0.1", "203.0.113.7", "203.0.113.7"},
        {"::1", "10.0.0.1, 203.0.113.7", "203.0.113.7"},  // the sender may have forged the first entry
        {"198.51.100.2", "203.0.113.7", "198.51.100.2"},
        {"::ffff:198.51.100.2", "", "198.51.100.2"},
        {"127.0.0.1", "nonsense", "unknown"},
        {"127.0.0.1", "2001:db8:1:2:3:4:5:6", "2001:db8:1:2::"},  // a household has a whole network
    };
    for (const auto& [peer, header, sender] : cases) EXPECT_EQ(senderOf(QHostAddress(peer), header), sender) << header;
}

TEST(RateLimiter, allowsSomeAtOnceAndMoreLater)
{
    // Three uses in 30 seconds: up to three at once, and one more for each ten seconds that pass.
    RateLimiter limiter(3, 30s);
    const auto start = RateLimiter::Clock::now();
    // Uses up all that is allowed at this time and returns how much it was. The next count
    // therefore shows what has been added since.
    const auto countUses = [&](RateLimiter::Clock::time_point now) {
        int count = 0;
        while (limiter.tryUse("first", now)) ++count;
        return count;
    };
    EXPECT_EQ(countUses(start), 3);
    EXPECT_TRUE(limiter.tryUse("second", start));
    EXPECT_EQ(countUses(start + 9s), 0) << "one more is allowed every ten seconds";
    // 21 seconds bring two further uses. The refused attempt at 9 seconds has cost nothing.
    EXPECT_EQ(countUses(start + 21s), 2);
    // An hour doesn't save up more than the three that are allowed at once.
    EXPECT_EQ(countUses(start + 1h), 3);
}

}
