#include "base/Find.h"
#include "base/Texts.h"
#include "client/city/build/BuildMenu.h"
#include "client/tests/Novice.h"
#include "client/tests/RandomChoices.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/ManageRoad.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/Placement.h"
#include "model/actions/RankUp.h"
#include "model/actions/StartResearch.h"
#include "model/layer/GridSpread.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/ResearchOrder.h"
#include "world/Worlds.h"
#include "world/storage/Database.h"

#include <gtest/gtest.h>

namespace {

/// A newcomer who does random things that the rules allow. On the island the player ignores the guide.
struct RandomPlayer : RandomChoices {
    RandomPlayer(const WorldPlan& plan, unsigned seed) : RandomChoices{std::mt19937(seed)}, plan(plan)
    {
        tick(world, clock, anna);
    }
    const Shard& city() { return *client.shards.playingShard(); }
    PlayerID ownPlayer() { return city().findPlayer(client.user.userID); }

    template <class Deed> bool act(const typename Deed::Params& request)
    {
        if (client.check<Deed>(request) != kAccepted || !client.act<Deed>(request)) return false;
        anna.update();
        return true;
    }
    bool build()
    {
        std::vector<BuildingItemData> offers =
            BuildMenu(client.user, city()).entries(pick(BuildMenu::firstCategories()));
        // A group only opens another page of the menu, and connectBuilding() lays the roads.
        std::erase_if(offers, [](const BuildingItemData& offer) {
            return offer.opens || offer.placeState != PlacementState::DefaultCanBePlaced ||
                   offer.type == buildingTypes::Road;
        });
        if (offers.empty()) return false;
        const buildingTypes type = pick(offers).type;
        const IPoint forum = city().findForumXYForUserID(client.user.userID);
        for (int attempt = 0; attempt < 400; ++attempt)
            if (act<PlaceBuilding>(placement(type, {forum.x - 15 + below(30), forum.y - 25 + below(50)}))) return true;
        return false;
    }
    /// Returns the tiles of the shortest way from a building to the nearest road, the last one first. Empty if there is
    /// none.
    std::vector<IPoint> findWayToRoad(const Building& building)
    {
        const auto isFree = [this](IPoint tile) {
            return Shard::isOnMap(tile) && testRoadPlacement(city(), client.user, tile) == PlacementErrors::NoError;
        };
        struct Step {
            IPoint tile;
            int previous;  // index of the step before; -1 beside the building
        };
        std::vector<Step> steps;
        const auto addTile = [&](IPoint tile, int previous) {
            if (isFree(tile) && !contains(steps, tile, &Step::tile)) steps.push_back({tile, previous});
        };
        for (const IPoint tile : ringAround(tileOf(building), getBuildingSize(building.Type()))) addTile(tile, -1);
        constexpr size_t kMaxSteps = 400;
        for (size_t i = 0; i < steps.size() && i < kMaxSteps; ++i)
            for (const Dircs side : kMainDirections) {
                const IPoint next = steps[i].tile + stepOf(side);
                if (!Shard::isOnMap(next)) continue;
                if (!city().tile(next).isPlayersRoad()) {
                    addTile(next, int(i));
                    continue;
                }
                std::vector<IPoint> way;
                for (int step = int(i); step >= 0; step = steps[step].previous) way.push_back(steps[step].tile);
                return way;
            }
        return {};
    }
    /// Connects the first building that lacks a road and can get one.
    bool connectBuilding()
    {
        for (const Building& building : city().getPlayerBuildings(ownPlayer())) {
            const int size = getBuildingSize(building.Type());
            if (!DoesBuildingNeedRoadRoute(building.Type()) ||
                !getBuildingRoadStartsForWalkers(city(), tileOf(building), size).empty())
                continue;
            const std::vector<IPoint> way = findWayToRoad(building);
            if (way.empty()) continue;
            return act<ManageRoad>({.logic = logicType::Road1, .batch = ManageRoad::batchOf(way)});
        }
        return false;
    }
    bool upgrade()
    {
        return act<MoveBuilding>(MoveBuilding::orderToUpgrade(pick(city().getPlayerBuildings(ownPlayer()))));
    }
    bool clearScrub()
    {
        const std::vector<IPoint> scrub = scrubOf(city(), ownPlayer());
        if (scrub.empty()) return false;
        CreateWorkerCommandParams request = CreateWorkerCommand::orderToClear(pick(scrub), Commodities::scrub);
        request.ignoreRuinScrubStorage = true;
        return act<CreateWorkerCommand>(request);
    }
    /// Collects from the first building that has something ready.
    bool collect()
    {
        for (const Building& building : city().getPlayerBuildings(ownPlayer()))
            for (const Commodities goods :
                 {getCommodityTypeFromBuildingType(building.Type()), Commodities::fakeCoin, Commodities::Prestige})
                if (goods != Commodities::nothing &&
                    act<CreateWorkerCommand>(CreateWorkerCommand::orderToCollect(building, goods)))
                    return true;
        return false;
    }
    bool study()
    {
        const auto order = getResearchOrder(client.user.rank, client.user.researches);
        if (order.empty()) return false;
        const StartResearchParams request{.researchType = pick(order)};
        return act<StartResearch>(request);
    }

    /// Plays an hour and tries a few random deeds in every cycle. Returns the longest time in which the rules refused
    /// all of them.
    std::chrono::milliseconds playAnHour()
    {
        std::chrono::milliseconds idleTime{};
        std::chrono::milliseconds longestIdle{};
        const std::function<bool()> deeds[] = {[this] { return build(); },        [this] { return connectBuilding(); },
                                               [this] { return upgrade(); },      [this] { return clearScrub(); },
                                               [this] { return study(); },        [this] { return collect(); },
                                               [this] { return act<RankUp>({}); }};
        for (std::chrono::milliseconds played{}; played < 1h; played += World::kCycle) {
            passCycle(world, clock, anna);
            bool hasActed = false;
            for (int attempt = 0; attempt < 12 && !hasActed; ++attempt) hasActed = deeds[below(std::size(deeds))]();
            idleTime = hasActed ? 0s : idleTime + World::kCycle;
            longestIdle = std::max(longestIdle, idleTime);
        }
        return longestIdle;
    }

    const WorldPlan plan;
    FakeClock clock;
    Worlds worlds{std::make_unique<Database>()};
    World world{worlds, plan, loadEmpire(plan), kStart};
    Novice anna{world, clock, "Anna", /*accountID=*/7};
    Client& client = anna.client;
};

/// Set HOURS=100 for a hundred runs.
TEST(FirstHour, alwaysOffersSomethingToDo)
{
    constexpr auto kLongestIdleTime = 5min;
    const char* wish = std::getenv("HOURS");
    const int hours = numberIn<int>(wish ? wish : "").value_or(2);
    for (int hour = 0; hour < hours; ++hour)
        for (const WorldPlan& plan : {WorldPlan(), WorldPlan::island()})
            EXPECT_LE(RandomPlayer(plan, unsigned(hour)).playAnHour(), kLongestIdleTime)
                << "hour " << hour << (plan.isIsland() ? " on the island" : "");
}

}
