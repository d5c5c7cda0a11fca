/*
 * Runs the game's client against a world in the same process and checks what the player sees
 * between login and city, also after logouts, refusals, lost answers and long sleeps. Tests bring
 * about a failure through the `http` object, such as with `changeAnswer` or `loseAnswers`, and end
 * it with `keepAnswers`. Time stands still unless a test moves the clock, and the client acts on
 * the new time at its next update. The fixture notes errors, messages and scene changes in `log`,
 * whose order the tests compare as well.
 */
#include "base/Credentials.h"
#include "base/Find.h"
#include "base/Log.h"
#include "client/account/PlayersMessage.h"
#include "client/tests/OnePlayer.h"
#include "loc/Refusals.h"
#include "loc/texts/Error.h"
#include "model/actions/BuildingsDelete.h"
#include "model/records/AccountRequests.h"
#include "model/shard/ShardFiles.h"
#include "net/tests/SilentHttp.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The tests below number the answers from 0 to 6 and spoil one of them in each round. If the login
// needs another request, this number must grow, or the last step goes untested.
constexpr int kNumAnswers = 7;  // from the login until the player is in the city

struct LoginTest : OneAccount {
    std::vector<std::string> log;  // errors and messages that the player has seen

    void SetUp() override
    {
        // The base class goes first, so that the handlers below prevail over any that it sets.
        OneAccount::SetUp();
        client.showError = [this](ErrorCodes code, const std::string&) {
            log.push_back("error " + std::to_string(toInt(code)));
        };
        client.showLostConnection = [this](const std::string&) { log.push_back("lost connection"); };
        // The message counts as closed at once, so whatever the client does afterwards has run
        // before this handler returns.
        client.showMessage = [this](const std::string&, const std::string&, const std::function<void()>& closed) {
            log.push_back("message");
            closed();
        };
        // The entry is written when the scene is created, so the log tells how often the login
        // screen was opened and whether that came before or after a message.
        client.scenes.provide(SceneKind::Login, [this] {
            log.push_back("login screen");
            return std::make_unique<RScene>();
        });
    }
    // Hides the inherited method to give it a callback for failure. A failed attempt thus leaves
    // "still outside" in the log, after the error that caused it.
    bool enter()
    {
        return OneAccount::enter([this] { log.push_back("still outside"); });
    }

    /// Turns the answer to a call into a refusal. Returns false for other requests.
    bool refuseCall(HttpAnswer& answer, ErrorCodes code)
    {
        // A body that can't be parsed is left as it is, like the answer to a request for a file,
        // so callers can handle both themselves when this returns false.
        CommonReturnData reply;
        if (http.path != "/rpc" || !fromJson(answer.body, reply)) return false;
        setError(reply, code);
        answer.body = toJson(reply);
        return true;
    }
};

TEST(ClickTracker, countsTapsAndNoticesAbsence)
{
    SilentHttp http;
    FakeClock clock;
    MemorySettings settings;
    ClientContext context(http, clock, {.settings = &settings});
    {
        // This tracker is destroyed at the end of the block. Its two clicks reach the next tracker
        // through the settings that both share by way of the context.
        ClickTracker earlierSession(context);
        earlierSession.click();
        earlierSession.click();
    }
    ClickTracker clicks(context);
    // Moves the clock in steps of one second with an update after each, as in a running game, and
    // then asks once.
    const auto isAwayAfter = [&](std::chrono::seconds time) {
        for (; time > 0s; time -= 1s) {
            clock.now += 1s;
            clicks.update(/*isInGame=*/true);
        }
        return clicks.isPlayerAway();
    };
    // This is 1799 seconds. Two such spans with a click between them make 3598 seconds without an
    // absence, which shows that the click starts the count anew.
    constexpr auto kAlmostHalfAnHour = 30min - 1s;
    EXPECT_FALSE(isAwayAfter(kAlmostHalfAnHour));
    clicks.click();
    EXPECT_FALSE(isAwayAfter(kAlmostHalfAnHour));
    clock.now += 24h;  // the machine has slept
    EXPECT_TRUE(isAwayAfter(1s));
    // No update lies between this line and the check, so the callback must be asked at the time of
    // the question.
    clicks.hasUnsavedWork = [] { return true; };
    EXPECT_FALSE(clicks.isPlayerAway()) << "a logout would destroy it";
    // Unsaved work is ruled out again, so that the next check can be false only because of the
    // update outside the game.
    clicks.hasUnsavedWork = [] { return false; };
    clicks.update(/*isInGame=*/false);
    EXPECT_FALSE(clicks.isPlayerAway()) << "at the login screen";
    clicks.click();
    // Two clicks of the earlier session and two of this one make 4. Taking the report also resets
    // the count, so a second report has 0.
    const auto report = clicks.takeReport();
    EXPECT_EQ(report.clicks, 4) << "two are from before the game was closed";
    EXPECT_EQ(report.clicks_time.size(), std::string_view("20300101000000").size());
    EXPECT_EQ(clicks.takeReport().clicks, 0);
}

/// A late answer must neither log in a player who has left nor open a city to the next player.
TEST_F(LoginTest, answersAfterTheLogoutAreIgnored)
{
    logInAndEnter();
    // Each request is sent while answers are slow, and the logout comes before its answer. Add
    // further requests here if their late answers could change the state of the client.
    const std::function<void()> requests[] = {
        [&] { clock.now += 10min; },  // the token is renewed every ten minutes
        [&] { client.enterWorld(client.worlds.activeWorlds().front(), panel, {}); }};
    for (const auto& request : requests) {
        logIn("Anna");
        // Set after the login, which needs its own answers at once.
        http.isSlow = true;
        request();
        client.update();
        client.logOut();
        // Answers flow again only after the logout, so the update below brings the late one to a
        // client without a player.
        http.isSlow = false;
        update();
        EXPECT_FALSE(client.session.isLoggedIn());
        EXPECT_EQ(client.game.PlayingShardID, -1);
    }
}

TEST_F(LoginTest, nameAndPasswordLeadIntoTheCity)
{
    int numWorldNotices = 0;
    int numCityNotices = 0;
    client.notices.listen(Topic::Worlds, panel, [&] { ++numWorldNotices; });
    client.notices.listen(Topic::CityShown, panel, [&] { ++numCityNotices; });
    logInAndEnter();
    EXPECT_GE(numWorldNotices, 1);
    // The list of worlds may be announced several times, but the city must be shown exactly once.
    EXPECT_EQ(numCityNotices, 1);
    EXPECT_THAT(log, IsEmpty());

    EXPECT_EQ(client.user.m_userName, "Anna");
    EXPECT_EQ(client.game.PlayingShardID, world.firstShardID());
    EXPECT_TRUE(client.user.cities.isUserShard(world.firstShardID()));
    EXPECT_EQ(client.user.cities.NumPlayerCities(), 1);
    EXPECT_EQ(client.user.cities.GetCityID(-1), -1) << "not the entry of a city that isn't founded";
    EXPECT_EQ(client.user.coinBase, citizen().coinBase);
    EXPECT_EQ(client.user.names.getUserName(client.user.userID), "Anna");
    // Compares the client's image of the city with the world's own bytes. EXPECT_TRUE around the
    // comparison keeps these bytes out of the output if it fails.
    EXPECT_TRUE(image() == world.firstCity().innerSpace);

    client.act<PlaceBuilding>(placement(buildingTypes::Well, {10, 10}));
    update();
    EXPECT_THAT(log, IsEmpty());
    EXPECT_NE(client.shards.playingShard()->tile(10, 10).building(), 0);
}

TEST_F(LoginTest, playersSeeTheirNameInThisWorld)
{
    logInAndEnter();
    // The name is changed in the world's record, while the login still uses "Anna". The client has
    // to take the name from the world and not from what was typed.
    citizen().userName = "Anna 2";
    client.logOut();
    logInAndEnter();
    EXPECT_EQ(client.user.m_userName, "Anna 2") << "others see this name, too";
}

TEST_F(LoginTest, missingTributeGoodsAreFilledUp)
{
    http.changeAnswer = [](HttpAnswer& answer) {
        const std::string field = "\"TributeHall_Slot_Commodity\":[";
        const size_t position = answer.body.find(field);
        // If the field is missing, `position` is npos and this sum wraps around, which is harmless
        // for unsigned numbers, as `begin` is then not used. Otherwise a list such as [4,5,6]
        // becomes [], since the text up to the next bracket is erased.
        const size_t begin = position + field.size();
        if (position != answer.body.npos) answer.body.erase(begin, answer.body.find(']', begin) - begin);
    };
    logInAndEnter();
    constexpr size_t kNumEntries = kNumShelves + 1;  // entry 0 isn't used
    EXPECT_EQ(client.user.gameSettingsData->TributeHall_Slot_Commodity.size(), kNumEntries);
}

TEST_F(LoginTest, attributionReceivesIdentityAndProgress)
{
    std::vector<std::string> sent;
    // Notes the name of the identity and not its value, which differs between accounts.
    client.attribution.start = [&](const std::string& idName, const std::string&) { sent.push_back(idName); };
    client.attribution.send = [&](const std::string& event) { sent.push_back(event); };
    logInAsGuest();
    ASSERT_TRUE(enter());
    // Each rank gets an update of its own, since a change from 19 to 21 between two updates would
    // hide rank 20 from the client.
    for (const int rank : {19, 20, 21}) {  // only rank 20 is reported
        client.user.rank = rank;
        update();
    }
    EXPECT_THAT(sent, ElementsAre("game_account_id", "CREATE_USER", "RANK_UP_20"));
}

TEST_F(LoginTest, aRefusedLoginStaysAtTheLoginScreen)
{
    EXPECT_FALSE(logIn("Anna", "Secret").success);  // the password is "secret"
    EXPECT_THAT(log, ElementsAre("message"));
    EXPECT_FALSE(client.session.isLoggedIn());
    EXPECT_TRUE(client.worlds.activeWorlds().empty());
    EXPECT_TRUE(logIn("Anna").success);
}

TEST_F(LoginTest, connectionErrorsKeepTheGuestAccount)
{
    // Returns right after the read, so this depends on `credentials` calling back before `read`
    // returns. With a slow keyring the result would be empty.
    const auto storedGuest = [this] {
        std::string guest;
        credentials.read(kGuestKeyName, [&](auto secret) { guest = secret.value_or(""); });
        return guest;
    };

    const int32_t account = logInAsGuest().zelcorAccountInfo->id;
    const std::string firstGuest = storedGuest();
    ASSERT_FALSE(firstGuest.empty());
    // Each status comes with an unreadable body and hits both kinds of login. The stored key must
    // be the same afterwards, or the guest would lose the city over a bad connection.
    for (const int status : {0, 500, 503}) {
        http.changeAnswer = [=](HttpAnswer& answer) { answer = {status, {}, "bad line"}; };
        EXPECT_FALSE(logInAsGuest().success);
        EXPECT_FALSE(logIn("Bruno", "wrong").success);
        http.keepAnswers();
        EXPECT_EQ(storedGuest(), firstGuest) << status;
    }
    EXPECT_FALSE(logIn("Anna", "wrong").success);  // a refused login must not delete the guest account either
    // The same account number shows that the stored key is still accepted, and not merely still
    // there.
    EXPECT_EQ(logInAsGuest().zelcorAccountInfo->id, account);

    world.tick();
    ASSERT_TRUE(enter());
    EXPECT_TRUE(client.user.cities.isUserShard(client.game.PlayingShardID)) << "newcomers get a place at once";
}

/// The operator opens the wrong world for a while. Guests begin anew there, and later return to their cities.
TEST_F(LoginTest, aGuestReturnsToTheFormerCity)
{
    // Each call starts a new client, as if the game were restarted. Of what a player's machine
    // keeps, just the credentials are passed on, so the way back to an account must lie in them.
    const auto accountIn = [this](World& place) {
        LocalClient game(place, clock, {.credentials = &credentials});
        game.client.showMessage = client.showMessage;
        game.logInAsGuest();
        return game.client.user.profileAccountID;
    };
    OneWorld wrong;
    wrong.world.accounts.createGuest();  // so that both worlds number their accounts differently
    wrong.world.accounts.createGuest();
    const int32_t first = accountIn(world);
    const int32_t second = accountIn(wrong.world);
    EXPECT_NE(first, second);
    // The worlds take turns, so a login in one that displaced the key for the other would show up
    // as a new account number.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(accountIn(world), first);
        EXPECT_EQ(accountIn(wrong.world), second);
    }
}

/// As above, with a key that an earlier version has stored under another name. The keyring answers later, each time.
TEST_F(LoginTest, aGuestOfAnEarlierVersionReturnsToTheFormerCity)
{
    // Queues each read until the test runs it, which stands for a keyring that answers long after
    // the login has begun. The first write ends the delay.
    struct SlowKeyring : MemoryCredentials {
        std::vector<std::function<void()>> waiting;
        bool isWritten = false;  // secrets that were written before are returned at once
        void read(const std::string& key, Found found) override
        {
            if (isWritten) return MemoryCredentials::read(key, found);
            // The key and the callback are captured by value, because the references may be
            // dangling by the time this entry runs.
            waiting.push_back([this, key, found] { MemoryCredentials::read(key, found); });
        }
        void write(const std::string& key, const std::string& secret) override
        {
            isWritten = true;
            MemoryCredentials::write(key, secret);
        }
    } keyring;
    // The key belongs to an account in `world`, but the game below connects to `wrong`, where no
    // account has it.
    const std::string key = world.accounts.createGuest();
    // Calls the base class directly, so `isWritten` remains false and the client's first reads
    // have to wait.
    keyring.MemoryCredentials::write("GuestAccountDeviceID", key);  // the name is fixed, as players have it
    OneWorld wrong;
    LocalClient game(wrong.world, clock, {.credentials = &keyring});
    game.client.showMessage = client.showMessage;
    game.logInAsGuest();
    // The list is emptied before the loop starts. An answer may cause another read, and adding
    // that to the vector being walked through would invalidate the iterators.
    for (const auto& answer : std::exchange(keyring.waiting, {})) answer();
    game.update();
    EXPECT_TRUE(game.client.session.isLoggedIn());
    // The stored secret must have the former key as its last line, with something before it. So
    // the key of the new world is added without losing the old one.
    keyring.read(kGuestKeyName, [&](const StoredSecret& secret) {
        EXPECT_THAT(secret.value_or(""), testing::EndsWith("\n" + key)) << "the former key";
    });
}

TEST_F(LoginTest, aGuestCanLogInWithTheNewName)
{
    logInAsGuest();
    const int32_t account = client.user.profileAccountID;
    LinkGuestData registration{
        .email_address = "clodia@example.org", .username = "Clodia", .password = "wine and figs"};
    // The guest's key ties the registration to the account that the guest already plays with.
    client.session.findGuest(panel, [&](const StoredSecret& key) { registration.device_id = key.value_or(""); });
    client.session.LinkGuestAccount(registration, panel, [](const AccountAnswer&) {});
    update();
    client.logOut();  // before the first login with the new name
    // The name is read from the settings, so this also shows that the registration has left a
    // usable name there for the login screen.
    EXPECT_TRUE(logIn(client.settings.text(kUserName), registration.password).success);
    EXPECT_EQ(client.user.profileAccountID, account);

    // The operator restores a backup from before the registration.
    world.accounts.turnIntoGuest(registration.username, registration.device_id);
    // The first round needs the guest key despite the registration in between, and the second
    // shows that it is still kept after another logout.
    for (int login = 0; login < 2; ++login) {
        client.logOut();
        logInAsGuest();
        EXPECT_EQ(client.user.profileAccountID, account);
        client.session.findGuest(panel, [](const StoredSecret& key) { EXPECT_TRUE(key) << "and can register again"; });
    }
}

TEST_F(LoginTest, aGuestIsRegisteredDespiteALostAnswer)
{
    logInAsGuest();
    const int32_t account = client.user.profileAccountID;
    LinkGuestData registration{.username = "Clodia", .password = "wine and figs"};
    client.session.findGuest(panel, [&](const StoredSecret& key) { registration.device_id = key.value_or(""); });
    http.loseAnswers();
    // Stays empty until the callback runs, so the check below can tell a missing outcome from a
    // refusal.
    std::optional<bool> isRegistered;
    client.session.LinkGuestAccount(registration, panel,
                                    [&](const AccountAnswer& answer) { isRegistered = answer.success; });
    update();
    // Answers must get through again before the clock moves on, or the second attempt would be
    // lost as well.
    http.keepAnswers();
    clock.now += 1100ms;  // the second attempt
    update();
    EXPECT_EQ(isRegistered, true);
    EXPECT_EQ(client.user.profileAccountID, account);
    client.session.findGuest(panel, [](const StoredSecret& key) {
        EXPECT_FALSE(key) << "the account has a name, so it is no guest's any more";
    });
}

TEST_F(LoginTest, theTokenIsKeptFreshOrTheSessionEnds)
{
    logInAndEnter();
    const std::string firstToken = client.calls.accountToken;
    while (clock.now < 1h) tick();
    EXPECT_THAT(log, IsEmpty()) << "an hour without messages";
    EXPECT_FALSE(client.calls.accountToken.empty());
    EXPECT_NE(client.calls.accountToken, firstToken);

    // An answer with the status 403 ends the session once and clears everything about the player.
    http.changeAnswer = [](HttpAnswer& answer) { answer = {403, {}, "forbidden"}; };
    client.accounts.profileCall(ProfileCommands::GetCards, panel, {});
    // The first update brings the 403. The second gives the client a chance to end the session
    // again, which the count of login screens below would reveal.
    update();
    update();
    EXPECT_EQ(std::ranges::count(log, "login screen"), 1);
    EXPECT_TRUE(client.calls.accountToken.empty() && !client.shards.playingShard());
    EXPECT_EQ(client.user.coinBase, 0);

    http.keepAnswers();
    log.clear();
    logInAndEnter();
    EXPECT_THAT(log, IsEmpty());
}

TEST_F(LoginTest, aLoginElsewhereAndALostConnectionEndTheSession)
{
    logInAndEnter();
    // Opens a newer session for the same player without telling the client, which finds out when
    // its next order is answered.
    world.openSession(client.user.userID);  // the player has logged in on another machine
    client.act<PlaceBuilding>(placement(buildingTypes::Well, {10, 10}));
    update();
    EXPECT_THAT(log, ElementsAre("login screen", "message")) << "shown at the login screen";

    log.clear();
    logInAndEnter();
    http.loseAnswers();
    // This order is under way when the connection fails, so the client can't know whether the well
    // was built. That is the reason for the message at the end of the log.
    client.act<PlaceBuilding>(placement(buildingTypes::Well, {10, 10}));
    // The session ends when the city's updates have failed for forty seconds.
    passSeconds(clock, *this, 35s, &world);
    ASSERT_TRUE(client.shards.playingShard());
    EXPECT_FALSE(contains(log, "login screen"));
    // Together with the 35 seconds above this makes 45, which is past the limit of forty, while
    // the player was still in the city at 35.
    passSeconds(clock, *this, 10s);
    EXPECT_THAT(log, ElementsAre("error 0", "login screen", "lost connection", "message"))
        << "error 0 notes that the order is repeated; the message says that its result is unknown";
}

TEST_F(LoginTest, twoLostFilesDoNotEndTheSession)
{
    logInAndEnter();
    http.loseAnswers("/shards/updates");
    // Updates the client alone and not through `update()`, so time passes without the pending
    // request being completed.
    const auto waitInVain = [this] {
        clock.now += 1s;
        client.update();
    };
    for (int lost = 0; lost < 2; ++lost) {
        // The value is set back to zero to detect the next request, which changes it. The loop
        // below also ends when something is logged, or it would run forever after a lost session.
        http.longestSilence = 0s;
        while (http.longestSilence == 0s && log.empty()) waitInVain();  // until the next request
        EXPECT_GE(http.longestSilence, 8s) << "as an answer may take on a slow connection";
        // Lets the whole permitted silence pass, for example 8 rounds for 8 seconds, before the
        // update that makes the request fail.
        for (auto silence = 0s; silence < http.longestSilence; silence += 1s) waitInVain();
        update();  // it fails
    }
    http.keepAnswers();
    passSeconds(clock, *this, 10s, &world);
    EXPECT_THAT(log, IsEmpty());
}

TEST_F(LoginTest, aWorldThatIsLateWithItsFilesIsNotOfflineForMinutes)
{
    logInAndEnter();
    // Withholds the files but leaves calls answered, so the world is reachable and merely late.
    const auto passWithoutFiles = [this](std::chrono::seconds time) {
        http.changeAnswer = [this](HttpAnswer& answer) {
            if (http.path.starts_with("/shards/")) answer = {404, {}, "not yet"};
        };
        passSeconds(clock, *this, time);
    };
    passWithoutFiles(4min);
    EXPECT_THAT(log, IsEmpty());
    http.keepAnswers();
    // These 20 seconds with files must reset the count. Otherwise the next four minutes would make
    // eight in total, although six in a row are enough to end the session.
    passSeconds(clock, *this, 20s, &world);
    EXPECT_TRUE(client.shards.playingShard());
    passWithoutFiles(4min);
    EXPECT_THAT(log, IsEmpty());
    passWithoutFiles(2min);
    EXPECT_THAT(log, ElementsAre("login screen", "lost connection"));
}

TEST_F(LoginTest, tellsWhyTheCityCantBeUpdated)
{
    std::string shownReason;
    // Replaces the fixture's handler, as this test needs the text of the reason and not just the
    // fact.
    client.showLostConnection = [&](const std::string& reason) { shownReason = reason; };
    const struct {
        int status;
        bool isDiskFull;  // calls are still answered, with a refusal
        std::string text;
    } cases[] = {
        {0, false, Loc::Error::key_LostInternetConnection()},
        {502, false, Loc::Error::key_WorldIsOffline()},  // from the web server in front of the world
        {404, true, explainRefusal(ErrorCodes::ERROR_CODE_NO_WORLD_DB_ACCESS)},
    };
    for (const auto& [status, isDiskFull, text] : cases) {
        // The case before has ended the session, so each one starts with a new login.
        logInAndEnter();
        http.changeAnswer = [&](HttpAnswer& answer) {
            // With a full disk, calls are answered with a refusal and return here. Requests for
            // files fall through to the 404 below, so both signs reach the client.
            if (isDiskFull && refuseCall(answer, ErrorCodes::ERROR_CODE_NO_WORLD_DB_ACCESS)) return;
            answer = {status, {}, "no answer", /*isWorldSilent=*/status == 502};
            // The cases 0 and 502 now both arrive with the status 0. Only `isWorldSilent` tells
            // them apart, and the client must choose its text by it.
            if (answer.isWorldSilent) answer.status = 0;  // as QtHttp does
        };
        shownReason.clear();
        // Stops at the first reason shown. After 60 seconds without one the text stays empty and
        // the comparison fails.
        for (int second = 0; shownReason.empty() && second < 60; ++second) passSeconds(clock, *this, 1s);
        EXPECT_EQ(shownReason, text);
        http.keepAnswers();
    }
}

TEST_F(LoginTest, anOfflineWorldReturnsToTheListOfWorlds)
{
    // Takes the place of the fixture's recording scene, which is why opening it leaves no "login
    // screen" in the expected log.
    provideScenes(client, {SceneKind::Login});
    client.scenes.OpenLoginScene();
    logIn("Anna");
    // Set after the login, so the account is logged in and the refusal meets the attempt to enter
    // the world.
    http.changeAnswer = [this](HttpAnswer& answer) { refuseCall(answer, ErrorCodes::ERROR_CODE_WORLD_OFFLINE); };
    EXPECT_FALSE(enter());
    EXPECT_THAT(log,
                ElementsAre("error " + std::to_string(toInt(ErrorCodes::ERROR_CODE_WORLD_OFFLINE)), "still outside"));
    EXPECT_TRUE(client.session.isLoggedIn());
}

TEST_F(LoginTest, aRefusedTokenIsExplainedAtTheLoginScreen)
{
    logInAndEnter();
    // Only the renewal of the token is refused. It is due every ten minutes, so it falls within
    // the eleven that the loop below lets pass.
    http.changeAnswer = [this](HttpAnswer& answer) {
        if (http.path.ends_with("/token/refresh")) answer = {401, R"({"error_code": 7, "message": "Barred"})"};
    };
    while (clock.now < 11min) tick();
    EXPECT_THAT(log, ElementsAre("login screen", "message"));
}

TEST_F(LoginTest, tellsThatTheAddressIsNotVerified)
{
    http.requireVerification();
    const AccountAnswer answer = logIn("Anna");
    EXPECT_TRUE(answer.success && answer.worlds && answer.extra.must_verify.value_or(false));
}

TEST_F(LoginTest, theGameContinuesAfterTheMachineHasSlept)
{
    logInAndEnter();
    int numBases = 0;
    // Adds 1 for each answer whose path begins with that of the base file, and leaves the answer
    // itself unchanged.
    http.changeAnswer = [&](HttpAnswer&) { numBases += http.path.starts_with(ShardFiles::kBasePath); };
    for (const auto sleep : {5min, 70min}) {
        ::tick(world, sleep);
        // The clock jumps in one step without an update of the client, as on a sleeping machine,
        // while the world has gone on for the same time.
        clock.now += sleep;
        // The second well goes to x = 12, because the one of the first round still stands at x =
        // 10.
        const int x = sleep < 1h ? 10 : 12;
        ASSERT_TRUE(client.act<PlaceBuilding>(placement(buildingTypes::Well, {x, 10})));
        update();
        clock.now += 3s;
        update();
        EXPECT_THAT(log, IsEmpty());
        EXPECT_TRUE(client.shards.buildingAt({x, 10})) << "the well is shown, though the image is older";
        tick();
        EXPECT_TRUE(image() == world.firstCity().innerSpace);
    }
    EXPECT_EQ(numBases, 0) << "the client still has this large file";
}

/// The order is on its way when the machine falls asleep.
TEST_F(LoginTest, anOrderOutlastsASleep)
{
    logInAndEnter();
    http.holdsCalls = true;
    std::optional<bool> isGranted;
    ASSERT_TRUE(client.act<PlaceBuilding>(placement(buildingTypes::Well, {10, 10}), panel,
                                          [&](const auto& reply) { isGranted = reply.Success; }));
    clock.now += 1h;
    update();
    // Checks that the optional is empty, that is, that no reply has come. A refusal would fail
    // here too, since an optional holding false counts as true.
    EXPECT_FALSE(isGranted) << "still waiting";
    http.holdsCalls = false;
    update();
    EXPECT_EQ(isGranted, true);
}

TEST_F(LoginTest, theNextLoginRestoresEverything)
{
    logInAndEnter();
    client.act<PlaceBuilding>(placement(buildingTypes::Well, {10, 10}));
    update();
    tick();
    // Deleting the well puts it into the vault, so that there is something in it to be restored.
    client.act<BuildingsDelete>({.atX = 10, .atY = 10});
    update();
    tick();
    const double coins = client.user.coinBase;
    const Bytes city = image();
    const size_t numInVault = client.user.vault.getAvailableTransferredBuildings(world.firstShardID()).size();
    // Without this, comparing an empty vault with an empty vault at the end would prove nothing.
    ASSERT_GT(numInVault, 0u);

    client.leaveWorld();  // to choose another world; the account stays logged in
    EXPECT_TRUE(client.session.isLoggedIn());
    EXPECT_FALSE(client.shards.playingShard());
    ASSERT_TRUE(enter());
    EXPECT_TRUE(image() == city);

    // Unlike leaving the world, this also clears the player's data. The coins drop to 0 first, so
    // the later match must come from the new login.
    client.logOut();
    EXPECT_FALSE(client.session.isLoggedIn());
    EXPECT_EQ(client.user.coinBase, 0);
    ASSERT_TRUE(logIn("Anna").success);
    ASSERT_TRUE(enter());
    EXPECT_TRUE(image() == city);
    EXPECT_EQ(client.user.coinBase, coins);
    EXPECT_EQ(client.user.vault.getAvailableTransferredBuildings(world.firstShardID()).size(), numInVault);
    EXPECT_THAT(log, IsEmpty());
}

/// Neither logs nor settings may contain passwords, keys or tokens.
TEST_F(LoginTest, secretsAreNeitherLoggedNorStored)
{
    // Records what is written and doesn't pass it on to the base class, so no round finds settings
    // from the one before.
    struct RecordedSettings : MemorySettings {
        std::string written;
        void write(const std::string& key, const std::string& value) override { written += key + "=" + value + "\n"; }
    } settings;
    std::string logged;
    setLogSink([&](LogLevel, std::string_view line) { logged += std::string(line) + "\n"; });
    world.tick();
    const HttpAnswer failures[] = {{0, {}, "cut"}, {500, "?"}, {200, "["}};
    ASSERT_TRUE(world.admit("Alia", "Open, Sesame"));
    constexpr int kNoFailure = -1;
    for (int failingAnswer = kNoFailure; failingAnswer < kNumAnswers; ++failingAnswer) {
        LocalClient player(world, clock, {.settings = &settings, .credentials = &credentials});
        std::vector<std::string> secrets = {"Open, Sesame"};
        int answers = 0;
        // The token is noted before the answer is spoilt, so the search also covers tokens from
        // answers that the client gets in a damaged form.
        player.http.changeAnswer = [&](HttpAnswer& answer) {
            ProfileResponse reply;
            if (player.http.path != "/rpc" && fromJson(answer.body, reply) && !reply.token.empty())
                secrets.push_back(reply.token);
            // The kinds of failure take turns: answer 0 is cut, 1 has the status 500, 2 is broken
            // JSON, and 3 is cut again. In the round with -1 the numbers never match, so the index
            // isn't computed.
            if (answers == failingAnswer) answer = failures[size_t(failingAnswer) % std::size(failures)];
            ++answers;
        };
        player.logIn("Alia", "Open, Sesame");
        // After a failed login the list of worlds may be empty, and `enter` would throw when it
        // asks for the first one.
        if (!player.client.worlds.activeWorlds().empty()) player.enter();
        if (player.client.calls.sessionID > 0) secrets.push_back(std::to_string(player.client.calls.sessionID));
        for (const std::string& secret : secrets)
            EXPECT_THAT(logged + settings.written, testing::Not(testing::HasSubstr(secret)));
        // The password, the session number and at least two tokens make four. If fewer were
        // gathered, the search above could pass for lack of anything to find.
        if (failingAnswer == kNoFailure) { EXPECT_GE(secrets.size(), 4u) << "the test knows what to search for"; }
    }
    // The sink refers to `logged`, so it must be removed before that string is destroyed.
    setLogSink({});
}

/// The player is told of a failure during the login, stays outside, and succeeds with the next attempt.
TEST_F(LoginTest, eachStepMayFail)
{
    world.tick();
    for (int step = 0; step < kNumAnswers; ++step)
        for (const HttpAnswer& broken :
             {HttpAnswer{0, {}, "the line is cut"}, HttpAnswer{500, "<html>"}, HttpAnswer{200, "[]"}}) {
            SCOPED_TRACE(testing::Message() << "answer " << step << " is " << broken.status << " " << broken.body);
            log.clear();
            int answers = 0;
            // Counts the answers of the login and the entry together, so `step` can hit either.
            // With 7 steps and 3 kinds of damage there are 21 rounds.
            http.changeAnswer = [&](HttpAnswer& answer) {
                if (answers == step) answer = broken;
                ++answers;
            };
            const bool hasEntered = logIn("Anna").success && enter();
            http.keepAnswers();
            // A round may succeed despite the damage, and then nothing is demanded of the log.
            // Only a failure has to be explained to the player.
            if (!hasEntered) {
                EXPECT_FALSE(log.empty());
                EXPECT_LE(log.size(), 2u) << "a message and the return: " << testing::PrintToString(log);
            }
            client.logOut();
            if (broken.status) continue;  // a second attempt is only tested after a lost answer
            log.clear();
            // Nothing is spoilt now, so success shows that the failed attempt has left no state
            // behind that blocks the next one.
            ASSERT_TRUE(logIn("Anna").success && enter()) << testing::PrintToString(log);
            client.logOut();
        }
}

TEST(PlayersMessage, isShownAtTheFirstThreeLoginsAfterItsDate)
{
    MemorySettings settings;
    std::string logins;  // a character for each: x = with the message
    const auto logIn = [&](int64_t writtenAt, int64_t now) {
        logins += isPlayersMessageDue(settings, writtenAt, now) ? 'x' : '.';
    };
    // The message dates from 100: it isn't due at 50, is shown at 150, 151 and 152, and no longer
    // at 153. This gives ".xxx.".
    for (const int64_t now : {50, 150, 151, 152, 153}) logIn(100, now);
    // The newer date starts the count again although the settings are the same. 199 is still too
    // early, then two logins show it, which adds ".xx".
    for (const int64_t now : {199, 250, 251}) logIn(200, now);  // a new message
    EXPECT_EQ(logins, ".xxx..xx");
}

}
