/*
 * Registers named samples that show the epoch panels with invented data. startRace supplies the
 * houses, the world and the epoch; giveEpochPrizes builds on it and adds bundles from
 * sampleBundles. Where a sample needs data, it writes them to the client before it opens the
 * panel, because the panels read the client state in Init.
 */
#include "client/Client.h"
#include "client/empire/EmpireAlliances.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "model/empire/EmpireFile.h"
#include "model/politics/GloryRounds.h"
#include "screens/epochs/EpochTutorialPanel.h"
#include "screens/epochs/Occasions.h"
#include "screens/epochs/PnlEpochInfo.h"
#include "screens/epochs/PnlEpochRewards.h"
#include "screens/epochs/PnlEpochsScreen.h"
#include "screens/epochs/PreEndOfWorldPanel.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

/// Gives the houses different amounts of glory, in the fifth epoch.
void startRace(Client& client)
{
    EmpireChanges world;
    // The index is the ID of the house. The amounts include zero, numbers below and above a
    // thousand, and a close race between house 6 and house 0.
    constexpr int32_t kGlory[] = {12'345, 860, 9120, 0, 2750, 41, 12'900};
    for (int god = 0; god < kNumGods; ++god) {
        House& house = world.houses.emplace_back();
        house.HouseID = god;
        house.Points = kGlory[god];
        // The division drops the remainder: 860 gives 95, 41 gives 4, and 0 stays 0.
        house.YesterdaysGlory = kGlory[god] / 9;
        house.GloryMultiplier = god == 2 ? 1.2f : 1;
        house.RoundsWon = god % 3;
        house.EpochsWon = god % 2;
    }
    importHousesAndAlliances(world, client.things);
    // Counted from the clock's present time, the round has a little over 4 days and 15 hours left
    // whenever the sample is opened.
    client.user.gloryRoundEndDate = client.serverClock.getCurrentSystemTime() + 400'000s;
    client.user.worldName = "Aquila";
    // `emplace` replaces earlier settings, so a sample that wants another epoch must change it
    // after startRace.
    GameSettingsDataCore& settings = client.user.gameSettingsData.emplace();
    settings.currentEpoch = 5;
    settings.currentRound = 3;
    settings.numRoundsPerEpoch = {{6, 6, 6, 6, 6, 6, 6}};
}

/// Returns three bundles for each tier. Each of the three lacks a different kind of prize.
ZelcorEpochBundlesData sampleBundles()
{
    ZelcorEpochBundlesData bundles;
    // The ID runs on through the tiers: the first tier gets 1 to 3, the next 4 to 6.
    int id = 0;
    for (size_t tier = 0; tier < kEpochTiers.size(); ++tier) {
        auto& bundlesOfTier = memberOfTier(bundles, tier).emplace();
        for (const char* name : {"Spoils of war", "The merchant's share", "A full purse"}) {
            ZelcorEpochRewardBundle& bundle = bundlesOfTier.emplace_back();
            bundle.bundleID = ++id;
            bundle.bundleName = name;
            // The remainder decides what is left out. Bundle 4 has 600 card points and packs but
            // no vavurod; bundle 5 has 500 vavurod and packs but no card points; bundle 6 has 600
            // vavurod and 900 card points but no packs.
            if (id % 3 != 1) bundle.vavurod = 100 * id;
            if (id % 3 != 2) bundle.cardPoints = 150 * id;
            // Each pack has a name, an ID and a quantity, after the members of its base class.
            if (id % 3 != 0) bundle.packsAndAmounts = {{{{}, "MILITARY PACK", 5, 4}, {{}, "PREMIUM PACK", 2, 2}}};
        }
    }
    return bundles;
}

/// Sets the prizes of the current epoch. With `isPrizeDue`, the player can also claim one for the previous epoch.
void giveEpochPrizes(Client& client, bool isPrizeDue)
{
    // This sets epoch 5, so with a due prize the panel's heading names epoch IV.
    startRace(client);
    ZelcorEpochRewardsData& rewards = client.user.epochRewardsData.emplace();
    rewards.current.emplace().bundles = sampleBundles();
    client.user.hasEpochRewardToClaim = isPrizeDue;
    // previous_epoch stays empty in this case, as the rewards were created afresh above.
    if (!isPrizeDue) return;
    ZelcorPreviousEpochRewardsData& previous = rewards.previous_epoch.emplace();
    // The name has to be one of kEpochTiers, or isEarned would find no earned place. It agrees
    // with house 4, which stands under silver below.
    previous.tier = "silver";
    previous.position = 2;
    previous.house = 4;
    previous.bundles = sampleBundles();
    ZelcorPreviousEpochHousesData& houses = previous.houses.emplace();
    // Each of the seven houses appears in one place. By the amounts in kGlory, house 0 would be
    // second instead of house 4, so the sample shows whether the panel uses the previous epoch's
    // places.
    houses.gold = {{6}};
    houses.silver = {{4}};
    houses.bronze = {{2}};
    houses.stone = {{0, 1, 3, 5}};
}

}

void samples_epochs(ui::Samples& samples)
{
    samples.add("PnlEpochsScreen", [](ui::UICanvasManager& canvas) {
        startRace(canvas.client);
        canvas.open<PnlEpochsScreen>();
        // Init opens the tutorial the first time a user sees this screen, so it may or may not be
        // there.
        if (auto* guide = canvas.find<EpochTutorialPanel>()) guide->DestroyPanel();  // would cover the scene
    });
    samples.add("PnlEpochsScreen, new", [](ui::UICanvasManager& canvas) {
        EmpireChanges world;
        // The houses get nothing but their IDs here, and no race is started.
        for (const SenateGods god : kAllGods) world.houses.emplace_back().HouseID = toInt(god);
        importHousesAndAlliances(world, canvas.client.things);
        canvas.open<PnlEpochsScreen>();
    });
    samples.add("EpochTutorialPanel", [](ui::UICanvasManager& canvas) { canvas.open<EpochTutorialPanel>(); });
    samples.add("PnlEpochInfo", [](ui::UICanvasManager& canvas) {
        startRace(canvas.client);
        canvas.client.user.gameSettingsData->currentEpoch = 6;  // the epoch with the longest text
        canvas.open<PnlEpochInfo>();
    });
    samples.add("PnlEpochInfo, all", [](ui::UICanvasManager& canvas) {
        startRace(canvas.client);
        auto& panel = canvas.open<PnlEpochInfo>();
        // ShowEpochInfoTable is private, so the sample presses the button instead. The path must
        // match the position of the button in the page.
        ui::Button(&panel.fader(), "mainPanel/Content/btnInfoRound").press();
    });
    samples.add("PreEndOfWorldPanel", [](ui::UICanvasManager& canvas) {
        startRace(canvas.client);
        canvas.open<PreEndOfWorldPanel>();
    });
    // The first entry fixes the tuple's type for the braced ones after it. The lambda copies its
    // two values, since it runs after the loop has ended.
    for (const auto& [name, isPrizeDue, view] : {std::tuple("PnlEpochRewards", false, PnlEpochRewards::View::Tiers),
                                                 {"PnlEpochRewards, due", true, PnlEpochRewards::View::Tiers},
                                                 {"PnlEpochRewards, bundles", true, PnlEpochRewards::View::Bundles},
                                                 {"PnlEpochRewards, contents", true, PnlEpochRewards::View::Contents}})
        samples.add(name, [isPrizeDue = isPrizeDue, view = view](ui::UICanvasManager& canvas) {
            giveEpochPrizes(canvas.client, isPrizeDue);
            // show() must follow the opening, because Init ends with the view of the places.
            canvas.open<PnlEpochRewards>().show(view);
        });
    samples.add("pnlReward, region",
                [](ui::UICanvasManager& canvas) { welcomeToRegion(canvas, ProvinceZones::region1Homeland); });
}
