/*
 * Fills a client with made-up quests and collections and opens the tutorial's panels on them, as
 * named samples. Each sample calls `openAdvisors`, which sets the quests before it opens the city,
 * since that also opens the column that shows them. The samples then differ in what follows: the
 * guide's choice, the column left closed, the column opened, or the priestess's page.
 */
#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "model/shard/PlayerSlots.h"
#include "screens/tutorial/PnlQuests.h"
#include "screens/tutorial/pnlFTUE.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

/// Opens the column of advisors with quests in all states.
PnlQuests& openAdvisors(ui::UICanvasManager& canvas)
{
    Client& client = canvas.client;
    const auto beginQuests = [](std::initializer_list<Quest_Stage_Name> stages) {
        std::vector<QuestProgress> rows;
        for (const Quest_Stage_Name stage : stages) rows.emplace_back().stageName = stage;
        return rows;
    };
    using enum Quest_Stage_Name;
    // City_Forum_Vote_1 appears locked, because the player's rank is too low.
    client.user.quests.branchBuilding = beginQuests({Vault_Building_1, Upgrade_3_House_To_Level_6, City_Forum_Vote_1});
    client.user.quests.branchBuilding->front().data = 1;  // completed
    client.user.quests.branchCombat = beginQuests({Tax_Collected_Commodities_Wood_100, Destroy_Barb_Huts_5, Rank_Up_5});
    client.user.quests.branchCombat->front().data = 64;  // of 100
    client.user.quests.branchMisc = beginQuests({Post_To_Chat, Rank_Up_50});
    client.user.quests.branchMisc->back().hidden = true;  // collapsed
    ui::makeHome(canvas);
    client.scenes.OpenShardScene();  // also opens PnlQuests
    // The result isn't checked for null, so the panel has to be open by now; that is why the scene
    // is opened first.
    return *canvas.find<PnlQuests>();
}

/// Adds yesterday's collections of three neighbours.
void letOthersCollect(Shard& city, int64_t userID)
{
    auto ownSlot = *city.getUserShardResources(userID);
    int number = 0;
    for (const auto& [name, cargoes] : {std::pair("Gaius Marius", 18), {"Cornelia", 11}, {"Livia Drusilla", 5}}) {
        // The neighbours get the three slots right after the player's, and 8, 16 and 24 as the
        // last argument of `addCitizen`.
        const int slot = ownSlot.ID + ++number;
        ui::addCitizen(city, slot, name, 8 * number);
        addCurrentCollectionData(ownSlot, slot, cargoes);
    }
    for (const auto& [goods, amount] : {std::pair(Commodities::Fish, 1240), {Commodities::Water, 840}})
        addCollectionsByOthers(ownSlot, goods, amount);
    // This has to come last, since collections added afterwards would still count as today's.
    copyDailyCollectionData(city, ownSlot.ID);  // today's collections become yesterday's
}

}

void samples_tutorial(ui::Samples& samples)
{
    using enum ui::AdvisorMenuButtonType;
    samples.add("pnlFTUE, the choice", [](ui::UICanvasManager& canvas) {
        openAdvisors(canvas);
        // Only newcomers on their island can choose.
        canvas.client.game.FeedInHomeShardID = canvas.client.game.PlayingShardID;
        // The guide offers the choice only in a city and while no path is running, so the city has
        // to be open before this.
        canvas.openOnce<pnlFTUE>();
    });
    samples.add("PnlQuests, closed", [](ui::UICanvasManager& canvas) { openAdvisors(canvas); });
    samples.add("PnlQuests", [](ui::UICanvasManager& canvas) { openAdvisors(canvas).OpenCloseAdvisorsPanel(); });
    samples.add("PnlQuests, the priestess", [](ui::UICanvasManager& canvas) {
        letOthersCollect(*canvas.client.shards.playingShard(), canvas.client.user.userID);
        PnlQuests& panel = openAdvisors(canvas);
        panel.OpenCloseAdvisorsPanel();
        panel.PressAdvisorMenuButton(priestessAdvisor);
    });
}
