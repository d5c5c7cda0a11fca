/*
 * Checks that a client forgets one player completely before the next one uses it. Anna's login is
 * enriched with data of many kinds, then she logs out, and a client that has never been used
 * serves as the measure, first without a player and then with Bruno in both.
 */
#include "client/tests/KnownState.h"
#include "client/tests/LocalGame.h"
#include "model/records/SessionCalls.h"

#include <gtest/gtest.h>

namespace {

/// Adds data of every kind to a login's answer.
void addDataToLogin(HttpAnswer& answer)
{
    LoginUserAccountToken_ReturnData login;
    const bool isLogin = answer.body.find("\"gameSettings\":{") != answer.body.npos;  // no other answer has settings
    if (!isLogin || !fromJson(answer.body, login)) return;
    login.coinBase = 12'345;
    login.NotificationFlags = 0;
    login.alliance.emplace().AllianceID = 7;
    login.allianceAppliedTo = 8;
    // Changed in place, unlike the parts made with emplace(), so the server's answer must already
    // contain it.
    login.senateData->senatePointLevel = 3;
    login.inPlayAccountCards.emplace(1).front().endTime = DateTime::maximum();
    login.userConnections.emplace(1).front().userName = "Livia";
    login.messageEvents.emplace(1).front().messageText = "The barn has burnt down";
    ExileInfo& exile = login.exileInfo.emplace(1).front();
    exile.provinceID = 3;
    // Never runs out, so the exile can't vanish by itself during the test.
    exile.expiry = DateTime::maximum();
    login.stats.emplace().SV_Senate = true;
    login.allShardExplorers.emplace(2);
    login.legions.emplace(2).front().legionID = 4;
    login.newReportData.emplace(1).front().reportID = 9;
    login.collectionData.emplace().allTimeTotalCollected.emplace(3, 5);
    login.TributeHall_AllocatedRow = 2;
    login.lastSacredSpaceExit = login.currentTime;
    login.movedFromProtected = login.freeMigrateUsed = true;
    login.tutorialSectionsActivated = 15;
    login.newMail = login.newReports = true;
    answer.body = toJson(login);
}

TEST(Leaving, clearsEverythingAboutThePlayer)
{
    FakeClock clock;
    World world{kStart};
    for (const char* name : {"Anna", "Bruno"}) ASSERT_TRUE(world.admit(name, "secret"));
    world.tick();

    LocalClient shared(world, clock);  // a client that Anna uses first, then Bruno
    // Must be set before the login, whose answer it changes.
    shared.http.changeAnswer = addDataToLogin;
    shared.logIn("Anna");
    ASSERT_TRUE(shared.enter());
    // Proves that the added data has arrived. Otherwise the comparison below could succeed because
    // there was nothing to forget.
    EXPECT_EQ(shared.client.alliance.UserAlliance()->AllianceID, 7);
    EXPECT_EQ(shared.client.user.coinBase, 12'345);
    shared.client.logOut();
    // Bruno's login must bring both clients the same, so the additions end here.
    shared.http.keepAnswers();
    LocalClient fresh(world, clock);
    EXPECT_EQ(describeKnownState(shared.client), describeKnownState(fresh.client));

    for (LocalClient* local : {&shared, &fresh}) {
        local->logIn("Bruno");
        ASSERT_TRUE(local->enter());
    }
    // Finds remains that show only once a player is there, such as data which a login adds to
    // instead of replacing.
    EXPECT_EQ(describeKnownState(shared.client), describeKnownState(fresh.client));
}

}
