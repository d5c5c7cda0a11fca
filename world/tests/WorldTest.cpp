/*
 * Runs a world inside the test and speaks to it through visitors, who hold a user, a session and a
 * token as a client does. Calls go through Visitor::call() or plain HTTP requests, and the replies
 * are compared with the world's own state. The tests cover a restart from copied files, the set of
 * calls that get an answer, the refusal of wrong credentials, and a guest's change to a named
 * account.
 */
#include "model/records/BattleCalls.h"
#include "model/records/BuildingCalls.h"
#include "model/records/LegionCalls.h"
#include "model/records/MessageCalls.h"
#include "model/records/PoliticsCalls.h"
#include "model/records/ProgressCalls.h"
#include "model/records/ResearchCalls.h"
#include "model/records/TradeCalls.h"
#include "model/rules/ErrorCodes.h"
#include "world/tests/Time.h"
#include "world/tests/Visitor.h"
#include "world/tests/WorldFile.h"

#include <gmock/gmock.h>

namespace fs = std::filesystem;

namespace {

TEST(World, aKilledProcessKeepsAllAnsweredCalls)
{
    // Declared before the world, so that it is destroyed after it and the folder goes when the
    // database is no longer in use. The copy lies in the same folder and goes with it.
    const WorldFile original;
    const fs::path folder = original.path.parent_path();
    const fs::path copy = folder / "copy";
    fs::create_directory(copy);
    World world(std::make_unique<Database>(original.path), MapDefinition(), kStart);
    Visitor anna(world);
    const int64_t shardID = anna.signUp("Anna").lastShardVisited;

    // Copies the files between two updates, at a snapshot and after it, as a killed process would leave them.
    for (int tick = 0; tick < 25; ++tick) {
        // Ticks 1, 9 and 17 place a well at x = 9, 17 and 25, so that some copies follow a
        // player's call directly and others follow plain updates.
        const bool buildsWell = tick % 8 == 1;
        if (buildsWell) { ASSERT_TRUE(anna.place(shardID, buildingTypes::Well, {8 + tick, 10}).Success); }
        // The iterator doesn't descend, and the test for regular files skips the copy folder
        // itself. Files beside the database are taken too, since recent changes may be there.
        for (const auto& file : fs::directory_iterator(folder))
            if (file.is_regular_file())
                fs::copy(file, copy / file.path().filename(), fs::copy_options::overwrite_existing);
        // The first world still runs with its database open, so nothing has been written by an
        // orderly end.
        World restarted(std::make_unique<Database>(copy / kWorldFile), MapDefinition(), kStart);
        ASSERT_TRUE(restarted.city(shardID)->shard.innerSpace == world.city(shardID)->shard.innerSpace) << tick;
        ASSERT_EQ(restarted.updateID(), world.updateID());
        Visitor returning(restarted);
        // No new login, so the next call succeeds only if the session has outlived the restart.
        std::tie(returning.userID, returning.sessionID) = std::tie(anna.userID, anna.sessionID);
        ASSERT_EQ(returning.call(GetUserCurrenciesParams()).coinBase, anna.citizen().coinBase);
        world.tick();
    }
}

/// Returns the names of the calls that the world doesn't answer.
template <class... Params> std::vector<std::string_view> findUnknown(Visitor& visitor)
{
    std::vector<std::string_view> unknown;
    const auto ask = [&]<class Request>(Request request) {
        const auto reply = visitor.call(request);
        // Any other error counts as an answer, since a request with default parameters may well be
        // refused for its content.
        if (reply.ErrorCode != toInt(ErrorCodes::ERROR_CODE_FEATURE_UNAVAILABLE)) return;
        EXPECT_FALSE(reply.Success);
        unknown.push_back(Call<Request>::kName);
    };
    (ask(Params()), ...);
    return unknown;
}

TEST(World, answersAllCallsOfTheClient)
{
    World world(kStart);
    Visitor anna(world, "Anna");

    // Calls that a client makes by itself
    EXPECT_THAT((findUnknown<GetInitialShardInfoParams, GetUserCurrenciesParams, GetTransientItemListParams,
                             GetParentShardInfoParams, RefreshCityOwnershipParams, GetHomeShardLegionParams,
                             GetUserLegionsParams, LegionNamesParams, GetLocksOnShardParams, RefreshDefenseSetupsParams,
                             GetTownClaimInfoParams, ResearchEndedParams, PlayCardParams, SetNotificationStateParams,
                             GetReportsParams, GetMailParams, GetShardChatParams>(anna)),
                testing::IsEmpty());
    for (const char* path : {"/player/1", "/api/player/zelcor/account-details", "/world/", "/world/play/1", "/card",
                             "/free-card", "/pack", "/pack/catalogue", "/item", "/token/refresh",
                             "/api/player/zelcor/active-sale", "/player/vavurod", "/player/cardpoints"})
        EXPECT_EQ(world.serve({"GET", path, anna.token}).status, 200) << path;

    // Calls for a player's actions
    EXPECT_THAT(
        (findUnknown<PlaceBuildingParams, MoveBuildingParams, ManageRoadParams, BuildingsDeleteParams,
                     BuildingActionParams, CreateWorkerCommandParams, WharfTradeParams, ChangeWharfTypeParams,
                     BuildingDonationsParams, CollectDailyCPParams, StartResearchParams, ResearchCancelParams,
                     ResearchQueueChangeParams, RankUpParams, SetEntityUnitTargetParams, MoveLegionParams,
                     CancelMoveLegionParams, SetFormationParams, ApplyFormationsParams, SwapCohortsParams,
                     PreBattleParams, LockBattleParams, ConfirmBattleParams, DoBattleParams, PreAttackCityParams,
                     AttackCityParams, ApplyMasterDefenseSetupParams, ApplyMasterLegionSetupParams,
                     RepairBuildingDefenseSetupParams, RepairLegionDefenseSetupParams, GetLegionsHomeCommoditiesParams,
                     GetReportParams, DeleteReportParams, ForwardReportParams, ReportCategoryReadParams,
                     SenateActionParams, ManageCapturedBuildingsParams>(anna)),
        testing::IsEmpty());
}

TEST(World, requiresTheRightPasswordTokenAndSession)
{
    World world(kStart);
    Visitor anna(world);
    Visitor thief(world);
    const int64_t shardID = anna.signUp("Anna").lastShardVisited;

    // The password differs by its capital letter alone. Further down the name is accepted in small
    // letters.
    EXPECT_LT(thief.logIn("Anna", "Secret").userID, 1);
    thief.ask<ProfileResponse>("GET", "/player/vavurod");
    EXPECT_EQ(thief.lastStatus, 403);

    thief.userID = anna.userID;
    // A missing session and a near miss, both with the right user ID.
    for (const int64_t guess : {int64_t{0}, anna.sessionID + 1}) {
        thief.sessionID = guess;
        EXPECT_EQ(thief.place(shardID, buildingTypes::Well, {10, 10}).ErrorCode,
                  toInt(ErrorCodes::ERROR_CODE_INVALID_SESSION));
    }

    // An account token doesn't open a world, and a new login ends the old session.
    const LoginUserAccountTokenParams login{.token = anna.token, .worldID = 1};
    EXPECT_FALSE(thief.call(login).Success);
    // A copy keeps the session that the login in the next line replaces.
    Visitor oldSession = anna;
    anna.logIn("anna", "secret");
    EXPECT_EQ(oldSession.place(shardID, buildingTypes::Well, {10, 10}).ErrorCode,
              toInt(ErrorCodes::ERROR_CODE_INVALID_SESSION));
    // The same plot as in the refused calls, which therefore have left no building there.
    EXPECT_TRUE(anna.place(shardID, buildingTypes::Well, {10, 10}).Success);
}

TEST(World, aGuestChoosesANameAndStaysTheSamePlayer)
{
    World world(kStart);
    Visitor guest(world);
    const std::string guestID = guest.createGuest();
    guest.logInAsGuest(guestID);
    const int64_t userID = guest.enter().userID;

    // The guest's key is passed along, so the account gets a name instead of a second account
    // being made.
    guest.createAccount("Bruno", {}, guestID);
    EXPECT_EQ(guest.lastStatus, 200);
    EXPECT_EQ(guest.logIn("Bruno", "secret").userID, userID);

    guest.logInAsGuest(guestID);
    EXPECT_EQ(guest.lastStatus, 401) << "the account is no longer a guest's";
    // Without a key this asks for a new account.
    guest.createAccount("Bruno", {}, {}, "another one");
    EXPECT_EQ(guest.lastStatus, 409);  // the name is taken
}

}
