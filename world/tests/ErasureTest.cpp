/*
 * Follows a request to erase an account from the first call through the letter, its link and a
 * possible cancellation to the deletion. Callbacks set in SetUp() catch what the world sends and
 * erases, so `letter` and `erasedName` hold the latest values, and an empty string means that
 * nothing has happened yet. Tests take the link out of `letter` and open it like a browser.
 */
#include "model/records/MessageCalls.h"
#include "world/politics/Rankings.h"
#include "world/tests/Empire.h"

#include <gmock/gmock.h>

namespace {

struct ErasureTest : testing::Test {
    static constexpr const char* kRequestPath = "/api/player/zelcor/erase-request";
    World world{std::make_unique<Database>(), loadEmpire(), kStart};
    Visitor anna{world};
    std::string letter;  // the latest one that the world has sent
    std::string erasedName;

    void SetUp() override
    {
        world.worlds.sendLetter = [this](const Account&, const std::string& page) { letter = page; };
        world.worlds.erasures.onErased = [this](const std::string& name) { erasedName = name; };
        anna.signUp("Anna");
    }
    /// Returns the link that confirms the erasure.
    std::string linkInLetter() const { return findLink(letter, "/account/erase/"); }
    // Confirms by default. With "GET" the page is only shown and the request's status stays as it
    // was.
    int openLink(const std::string& link, const char* method = "POST") { return world.serve({method, link}).status; }
};

TEST_F(ErasureTest, isConfirmedByTheLinkInTheLatestLetter)
{
    const std::string path = kRequestPath;
    // Gives "" both for an empty status and for a reply without data, so the comparisons with ""
    // below accept either.
    const auto status = [&] {
        const auto reply = anna.ask<AccountEraseStatusResponse>("GET", path + "-status");
        return reply.data ? reply.data->status : "";
    };
    EXPECT_EQ(status(), "");
    EXPECT_TRUE(anna.ask<ProfileResponse>("POST", path).success);
    EXPECT_EQ(status(), "not_verified_with_login");
    anna.ask<ProfileResponse>("POST", path);
    EXPECT_EQ(anna.lastStatus, 400) << "once is enough";
    anna.ask<ProfileResponse>("GET", path + "-resend");
    EXPECT_EQ(anna.lastStatus, 400) << "one letter a day";

    EXPECT_EQ(openLink("/account/erase/guess"), 404);
    const std::string firstLink = linkInLetter();
    // With 25 hours gone, the limit of one letter a day allows another one.
    world.keepUp(kStart + 25h);
    EXPECT_TRUE(anna.logIn("Anna", "secret").Success);
    EXPECT_TRUE(anna.ask<ProfileResponse>("GET", path + "-resend").success);
    EXPECT_EQ(openLink(firstLink), 404) << "a new letter invalidates the old link";
    const std::string newLink = linkInLetter();
    EXPECT_EQ(openLink(newLink, "GET"), 200);
    EXPECT_EQ(status(), "not_verified_with_login") << "mail programs look at links by themselves";
    EXPECT_EQ(openLink(newLink), 200);
    EXPECT_EQ(status(), "verified");

    // Emptied so that the check after the next request can tell whether a letter was sent.
    letter.clear();
    EXPECT_TRUE(anna.ask<ProfileResponse>("GET", path + "-cancel").success);
    EXPECT_EQ(status(), "");
    EXPECT_EQ(openLink(newLink), 404);
    // Cancelling doesn't reset the daily limit. As no new letter goes out, the player has only the
    // earlier link, which must therefore work for the new request too.
    EXPECT_TRUE(anna.ask<ProfileResponse>("POST", path).success);
    EXPECT_EQ(letter, "") << "one letter a day";
    EXPECT_EQ(status(), "not_verified_with_login");
    EXPECT_EQ(openLink(newLink), 200) << "the link is valid again";
}

// The first letter's link has been used when the second letter is requested. Sending that letter
// must not put the status back to "not_verified_with_login", or the player would have to confirm
// twice.
TEST_F(ErasureTest, staysConfirmedWhenAnotherLetterIsRequested)
{
    const std::string path = kRequestPath;
    EXPECT_TRUE(anna.ask<ProfileResponse>("POST", path).success);
    ASSERT_EQ(openLink(linkInLetter()), 200);
    world.keepUp(kStart + 25h);
    EXPECT_TRUE(anna.logIn("Anna", "secret").Success);
    EXPECT_TRUE(anna.ask<ProfileResponse>("GET", path + "-resend").success);
    const auto reply = anna.ask<AccountEraseStatusResponse>("GET", path + "-status");
    EXPECT_TRUE(reply.data && reply.data->status == "verified");
}

/// Anna leaves an application, a place in the ranking, a contact, a letter and a line of chat behind.
TEST_F(ErasureTest, anAccountIsDeletedAWeekAfterItsConfirmation)
{
    // These IDs are copied now because the checks after the erasure need them, when Anna's record
    // no longer exists.
    const int64_t userID = anna.userID;
    const int64_t accountID = anna.citizen().accountID;
    const int64_t home = homeOf(anna.citizen());
    world.alliances.apply(world.alliances.create("Friends of Vesta").AllianceID, userID, /*rank=*/1);
    addBeatenBarbarians(world, anna.citizen(), 5);
    Visitor clara(world, "Clara");
    const CreateUserConnectionEntryParams favourite{.otherUserName = "Anna",
                                                    .connectionType = UserConnections::Mail_Favourite};
    EXPECT_TRUE(clara.call(favourite).Success);
    EXPECT_TRUE(anna.call(SendMailParams{.recipients = {{"Clara"}}, .title = "Vale", .body = "Vale"}).Success);
    const SendShardChatParams chatLine{.thisShardID = home, .body = "Valete omnes"};
    EXPECT_TRUE(anna.call(chatLine).Success);

    EXPECT_TRUE(anna.ask<ProfileResponse>("POST", kRequestPath).success);
    ASSERT_EQ(openLink(linkInLetter()), 200);
    const auto letDueAccountsEnd = [&] { world.worlds.keepUp(world.machineNow() + 10s, /*speed=*/1); };
    // The 30 days are far more than the week of waiting, but they pass by catching up, as after a
    // pause of the server. They must not count, so the account still exists until the world has
    // really run for kFairTime.
    world.worlds.catchUp(world.now() + 30 * 24h);
    letDueAccountsEnd();
    EXPECT_EQ(erasedName, "") << "while the server doesn't run, nobody can change their mind";
    world.pass(kFairTime);
    letDueAccountsEnd();
    EXPECT_EQ(erasedName, "Anna");
    EXPECT_FALSE(world.accounts.exists("Anna"));
    EXPECT_FALSE(world.citizens.read(userID));
    EXPECT_FALSE(world.city(home)->shard.isHomeOf(userID)) << "the plot is free";
    for (const ChatEntry& entry : world.letters.listChat(home, 0, 99)) EXPECT_NE(entry.userID, userID) << entry.message;
    EXPECT_FALSE(world.alliances.allianceOf(userID));
    EXPECT_FALSE(world.alliances.appliedTo(userID)) << "the application has ended";
    // Unlike number(), this isn't 0 if the query fails.
    EXPECT_THAT(world.database().numbers("SELECT COUNT(*) FROM fallen WHERE userID = ?", userID),
                testing::ElementsAre(0))
        << "no entry in the ranking";

    EXPECT_TRUE(clara.citizen().contacts.empty()) << "the name may get another owner";
    clara.logIn("Clara", "secret");
    // Clara keeps the letter itself; only its sender's ID is replaced by 0.
    EXPECT_EQ(clara.call(GetMailParams()).mail->front().senderUserID, 0) << "answers don't reach the name's next owner";

    world.admit("Berta", "secret");
    const auto berta = world.accounts.findByName("Berta");
    EXPECT_GT(berta->id, accountID) << "the ID must not be given again";
    EXPECT_NE(world.citizens.findByAccount(berta->id)->userID, userID);
}

}
