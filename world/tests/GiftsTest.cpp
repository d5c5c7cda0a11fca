#include "model/records/AccountReplies.h"
#include "world/gifts/Gift.h"
#include "world/tests/Empire.h"

#include <gmock/gmock.h>

#include <QTemporaryDir>

#include <fstream>

namespace {

struct GiftsTest : testing::Test {
    const QTemporaryDir folder;
    Worlds worlds{std::make_unique<Database>()};
    World world{worlds, {}, loadEmpire(), kStart};
    Visitor anna{world, "Anna"};
    Visitor bruno{world, "Bruno"};

    GiftsTest() { worlds.offerCodes.file = folder.filePath("codes.tsv").toStdString(); }
    AccountGoods goodsOf(const char* name) { return worlds.accounts.findByName(name)->goods; }
    /// Sets the account's date of registration, which signUp() leaves out. Only newcomers can enter a friend's code.
    void makeNewcomer(const char* name)
    {
        changeGoods(worlds.accounts, name, [](AccountGoods& goods) { goods.registered = kStart.toUnixSeconds(); });
    }
    /// Redeems a code and returns the answer's message.
    static std::string redeem(Visitor& visitor, const std::string& code)
    {
        const ZelcorRedeemCodeData request{.code = code};
        return visitor.ask<ZelcorCodeRedemptionResponse>("POST", "/api/player/zelcor/code-redeem", toJson(request))
            .message_code;
    }
    /// Returns the code with which Anna invites friends.
    std::string friendsCode()
    {
        const std::string link =
            anna.ask<GetFriendInviteLinkResponse>("GET", "/api/player/zelcor/invite-friend/url").url;
        return link.substr(link.rfind('/') + 1);
    }
    // What Anna is told about the friends whom she has invited.
    auto listJoined()
    {
        return *anna.ask<InviterShowFriendJoinedPopupResponse>("GET", "/api/player/zelcor/invite-friend/joined").data;
    }
    auto listClaims()
    {
        return *anna.ask<InviterShowClaimVavurodPopupResponse>("GET", "/api/player/zelcor/invite-friend/rewards").data;
    }
};

TEST_F(GiftsTest, eachAccountCanRedeemACodeOnce)
{
    // The world begins on 1 January 2030.
    std::ofstream(worlds.offerCodes.file)
        << "code\tfrom\tuntil\tuses\taurei\tcardPoints\tcards\tpacks\ttoppers\n"
           "SATURNALIA\t2029-12-17\t2030-01-01\t\t100\t50\t601 2\tRandom 5\t1016,1015\r\n"
           "FIRST\t\t\t1\t10\t\t\t\t\n"
           "CLOSED\t\t\t0\t10\t\t\t\t\n"
           "OLD\t\t2029-12-01\t\t10\t\t\t\t\n"
           "SOON\t2031-01-01\t\t\t10\t\t\t\t\n"
           "UNKNOWNTOPPER\t\t\t\t10\t\t\t\t2\n";
    const AccountGoods before = goodsOf("Anna");
    const struct {
        Visitor* visitor;
        const char* code;
        const char* answer;
    } cases[] = {
        {&anna, "saturnalia", "success"}, {&anna, "SATURNALIA", "redeemed"}, {&bruno, "SATURNALIA", "success"},
        {&anna, "FIRST", "success"},      {&bruno, "FIRST", "used"},         {&anna, "OLD", "expired"},
        {&anna, "SOON", "inactive"},      {&anna, "NONSENSE", "invalid"},    {&anna, "UNKNOWNTOPPER", "invalid"},
        {&anna, "CLOSED", "used"},
    };
    for (const auto& [visitor, code, answer] : cases)
        EXPECT_EQ(redeem(*visitor, code), std::string("code_redeem_") + answer) << code;
    const AccountGoods after = goodsOf("Anna");
    EXPECT_EQ(after.vavurod, before.vavurod + 110);
    EXPECT_EQ(after.cardPoints, before.cardPoints + 50);
    EXPECT_EQ(countOf(after.cards, 601), countOf(before.cards, 601) + 2);
    EXPECT_EQ(after.skins.size(), before.skins.size() + 2);
}

/// The operator may list a code again in other letters. SQLite's own comparison only ignores the case of a to z.
TEST(OfferCodes, areRedeemedOnceInCapitalOrSmallLetters)
{
    const QTemporaryDir folder;
    Database database;
    const auto redeem = [&](const char* code) {
        OfferCodes codes(database);
        codes.file = folder.filePath("codes.tsv").toStdString();
        std::ofstream(codes.file) << "code\n" << code << '\n';
        return std::string(codes.redeem(code, /*accountID=*/1, kStart).message);
    };
    EXPECT_EQ(redeem("GRÜSSE"), "success");
    EXPECT_EQ(redeem("grüsse"), "redeemed");
}

/// The world's time never goes back. When the machine's clock is set back, the world stays ahead of it.
TEST_F(GiftsTest, codesAndDowntimesFollowTheMachinesClock)
{
    std::ofstream(worlds.offerCodes.file) << "code\tfrom\tuntil\tuses\taurei\n"
                                             "SATURNALIA\t2029-12-17\t2030-01-02\t\t100\n";
    world.keepUp(kStart + 30 * 24h);
    world.keepUp(kStart + 1min);
    ASSERT_GT(world.now(), kStart + 29 * 24h);
    anna.logIn("Anna", "secret");
    EXPECT_EQ(redeem(anna, "SATURNALIA"), "code_redeem_success");
    worlds.downtime = {kStart + 1min + 1h, kStart + 1min + 2h};
    constexpr double kHour = 1h / 1s;
    constexpr double kTolerance = 20;  // seconds
    EXPECT_NEAR(double((worlds.downtimeIn(world).start - world.now()) / 1s), kHour, kTolerance);
    worlds.downtime.start = world.machineNow() + 1min;
    tick(world, 70s);
    EXPECT_NE(worlds.downtimeIn(world).start, DateTime()) << "the server is about to stop";
    skipTime(world, 30s);
    EXPECT_EQ(worlds.downtimeIn(world).start, DateTime()) << "it is back, earlier than planned";
}

/// The client renews its token every ten minutes of play. A player whose laptop sleeps at night stays logged in.
TEST_F(GiftsTest, playersWhoStayLoggedInGetEachDaysAurei)
{
    const int aureiBefore = goodsOf("Anna").vavurod;
    for (int halfDay = 0; halfDay < 4; ++halfDay) {
        skipTime(world, 12h);
        anna.token = anna.ask<ProfileResponse>("POST", "/token/refresh").token;
    }
    constexpr int32_t kAureiForTwoDays = 20;
    EXPECT_EQ(goodsOf("Anna").vavurod, aureiBefore + kAureiForTwoDays);
}

TEST_F(GiftsTest, codesCantBeGuessed)
{
    anna.sender = bruno.sender = "203.0.113.7";
    for (int i = 0; i < 10; ++i) EXPECT_EQ(redeem(anna, "GUESS" + std::to_string(i)), "code_redeem_invalid");
    EXPECT_EQ(redeem(anna, "SATURNALIA"), "code_redeem_wait");
    EXPECT_EQ(redeem(bruno, "SATURNALIA"), "code_redeem_invalid") << "others in the same network needn't wait";
}

TEST_F(GiftsTest, openingAWelcomePackEndsItsAnnouncement)
{
    changeGoods(worlds.accounts, "Anna", [](AccountGoods& goods) {
        goods.packs = readPacks("Random 5").value();
        goods.welcome = WelcomeGift::NewAccount;
    });
    const auto isAnnounced = [&] { return anna.logInByName("Anna", "secret").is_newly_registered; };
    EXPECT_TRUE(isAnnounced());
    anna.ask<ZelcorOpenPackResponse>("POST", "/pack/open", toJson(ZelcorPackData{.card_pack_id = 1, .quantity = 1}));
    EXPECT_FALSE(isAnnounced());
}

TEST_F(GiftsTest, invitationsBringBothSidesAurei)
{
    const std::string code = friendsCode();
    world.worlds.address = {"https", "your.host", 443};
    const std::string page = world.serve({"GET", "/invite/" + code}).body;
    EXPECT_THAT(page, testing::HasSubstr("--server https://your.host<")) << "another world doesn't know the code";
    EXPECT_EQ(redeem(anna, code), "code_redeem_unavailable") << "the account's own code";
    EXPECT_EQ(redeem(bruno, code), "code_redeem_unavailable") << "only newcomers can enter a code";
    makeNewcomer("Bruno");
    const int brunosAurei = goodsOf("Bruno").vavurod;
    const int annasAurei = goodsOf("Anna").vavurod;
    EXPECT_EQ(redeem(bruno, code), "code_redeem_success");
    EXPECT_EQ(goodsOf("Bruno").vavurod, brunosAurei + Friends::kAurei);

    EXPECT_TRUE(listJoined().empty());
    EXPECT_TRUE(listClaims().empty());
    bruno.citizen().rank = Friends::kSettledAtRank;
    EXPECT_EQ(listJoined().size(), 1u);
    EXPECT_TRUE(listJoined().empty()) << "it was announced before";
    ASSERT_EQ(listClaims().size(), 1u);
    const InviterClaimVavurodPayload claim{.id = listClaims().front().id};
    for (int i = 0; i < 2; ++i)
        anna.ask<InviterClaimVavurodResponse>("POST", "/api/player/zelcor/invite-friend/claim", toJson(claim));
    EXPECT_EQ(goodsOf("Anna").vavurod, annasAurei + Friends::kAurei) << "the second claim brings nothing";
}

/// Anna has invited both players. Only Bruno settled in before their accounts were erased.
TEST_F(GiftsTest, aFriendWhoHasSettledAndLeftStillCounts)
{
    Visitor clara(world, "Clara");
    for (const auto& [visitor, name] : {std::pair(&bruno, "Bruno"), {&clara, "Clara"}}) {
        makeNewcomer(name);
        ASSERT_EQ(redeem(*visitor, friendsCode()), "code_redeem_success");
    }
    bruno.citizen().rank = Friends::kSettledAtRank;
    std::string letter;
    worlds.sendLetter = [&](const Account&, const std::string& page) { letter = page; };
    for (Visitor* visitor : {&bruno, &clara}) {
        visitor->ask<ProfileResponse>("POST", "/api/player/zelcor/erase-request");
        world.serve({"POST", findLink(letter, "/account/erase/")});
    }
    for (World* each : worlds.all()) each->pass(8 * 24h);
    worlds.keepUp(world.machineNow() + 10s, /*speed=*/1);
    ASSERT_FALSE(worlds.accounts.exists("Bruno") || worlds.accounts.exists("Clara"));

    anna.logIn("Anna", "secret");
    const auto listed =
        anna.ask<GetListInvitedFriendsResponse>("GET", "/api/player/zelcor/invite-friend/list").data.value();
    ASSERT_EQ(listed.size(), 1u) << "Clara can't settle in any more";
    EXPECT_EQ(listed.front().status, "Completed");
    const auto claims = listClaims();
    ASSERT_EQ(claims.size(), 1u);
    EXPECT_EQ(claims.front().vavurod, Friends::kAurei);
    EXPECT_TRUE(listJoined().empty()) << "there is no name to announce";
}

}
