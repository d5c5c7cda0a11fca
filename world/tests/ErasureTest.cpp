#include "model/records/MessageCalls.h"
#include "world/politics/Rankings.h"
#include "world/tests/Empire.h"

#include <regex>

namespace {

const DateTime kStart = DateTime::fromText("2030-01-01T00:00:00Z").value();

TEST(Erasure, anAccountIsDeletedAWeekAfterItsConfirmation)
{
    World world(std::make_unique<Database>(), loadEmpire(), kStart);
    std::string letter, ended;
    world.worlds.sendLetter = [&](const Account&, const std::string& page) { letter = page; };
    world.worlds.erasures.onErased = [&](const std::string& name) { ended = name; };
    const auto linkIn = [](const std::string& page) {
        std::smatch found;
        EXPECT_TRUE(std::regex_search(page, found, std::regex("(/account/erase/[^\"]+)")));
        return found.str(1);
    };
    const auto follow = [&](const std::string& link, const char* method = "POST") {
        return world.serve({method, link, {}, {}}).status;
    };
    world.admit("Anna", "verysecret");
    Visitor anna(world);
    anna.logIn("Anna", "verysecret");
    const int64_t userID = anna.userID, accountID = world.citizens.find(userID)->accountID;
    const int64_t home = world.citizens.find(userID)->cityData[0].thisShardID;
    const int32_t asked = world.alliances.create("Friends of Vesta").AllianceID;
    world.alliances.apply(asked, userID, 1);
    addBeatenBarbarians(world, *world.citizens.find(userID), 5);
    world.admit("Clara", "verysecret");
    Visitor clara(world);
    clara.logIn("Clara", "verysecret");
    CreateUserConnectionEntryParams favourite;
    favourite.otherUserName = "Anna";
    favourite.connectionType = UserConnections::Mail_Favourite;
    EXPECT_TRUE(clara.call(favourite).Success);
    SendMailParams farewell;
    farewell.recipients = {"Clara"};
    farewell.title = farewell.body = "Vale";
    EXPECT_TRUE(anna.call(farewell).Success);
    SendShardChatParams line;
    line.thisShardID = home;
    line.body = "Valete omnes";
    EXPECT_TRUE(anna.call(line).Success);
    const std::string path = "/api/player/zelcor/erase-request";
    const auto status = [&] {
        const auto reply = anna.ask<AccountEraseStatusResponse>("GET", path + "-status");
        return reply.data ? reply.data->status : std::string();
    };
    EXPECT_EQ(status(), "");
    EXPECT_TRUE(anna.ask<ProfileResponse>("POST", path).success);
    EXPECT_EQ(status(), "not_verified_with_login");
    anna.ask<ProfileResponse>("POST", path);
    EXPECT_EQ(anna.lastStatus, 400) << "once is enough";
    anna.ask<ProfileResponse>("GET", path + "-resend");
    EXPECT_EQ(anna.lastStatus, 400) << "one letter a day";

    EXPECT_EQ(follow("/account/erase/guess"), 404);
    const std::string firstLink = linkIn(letter);
    world.keepUp(kStart + 25h);
    EXPECT_TRUE(anna.logIn("Anna", "verysecret").Success);
    EXPECT_TRUE(anna.ask<ProfileResponse>("GET", path + "-resend").success);
    EXPECT_EQ(follow(firstLink), 404) << "a new letter invalidates the old link";
    const std::string newest = linkIn(letter);
    EXPECT_EQ(follow(newest, "GET"), 200);
    EXPECT_EQ(status(), "not_verified_with_login") << "mail programs look at links by themselves";
    EXPECT_EQ(follow(newest), 200);
    EXPECT_EQ(status(), "verified");

    letter.clear();
    EXPECT_TRUE(anna.ask<ProfileResponse>("GET", path + "-cancel").success);
    EXPECT_EQ(status(), "");
    EXPECT_EQ(follow(newest), 404);
    EXPECT_TRUE(anna.ask<ProfileResponse>("POST", path).success);
    EXPECT_EQ(letter, "") << "the last one is younger than a day";
    EXPECT_EQ(status(), "not_verified_with_login");
    EXPECT_EQ(follow(newest), 200) << "the link is valid again";

    world.worlds.keepUp(world.now() + 8 * 24h, 1);
    EXPECT_EQ(ended, "Anna");
    EXPECT_FALSE(world.accounts.exists("Anna"));
    EXPECT_FALSE(world.citizens.read(userID));
    EXPECT_FALSE(world.city(home)->shard.getUserShardResources(userID)) << "the plot is free";
    for (const ChatEntry& said : world.letters.listChat(home, 0, 99)) EXPECT_NE(said.userID, userID) << said.message;
    EXPECT_FALSE(world.alliances.allianceOf(userID));
    EXPECT_FALSE(world.alliances.appliedTo(userID)) << "the application has ended";
    EXPECT_FALSE(world.database().rows("SELECT 1 FROM fallen WHERE userID = ?", userID).next())
        << "no entry in the ranking";

    const Citizen& record = *world.citizens.read(clara.userID);
    EXPECT_TRUE(record.contacts.empty()) << "the name may get another owner";
    clara.logIn("Clara", "verysecret");
    EXPECT_EQ(clara.call(GetMailParams()).mail->front().senderUserID, 0) << "answers don't reach the name's next owner";

    world.admit("Berta", "verysecret");
    const auto berta = world.accounts.logIn("Berta", "verysecret");
    EXPECT_GT(berta->id, accountID) << "the ID must not be given again";
    EXPECT_NE(world.citizens.findByAccount(berta->id)->userID, userID);
}

}
