#include "base/Resources.h"
#include "client/city/build/BuildMenu.h"
#include "client/tests/Novice.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/ManageRoad.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/Placement.h"
#include "model/actions/RankUp.h"
#include "model/actions/StartResearch.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/ResearchOrder.h"
#include "world/Worlds.h"
#include "world/storage/Database.h"

#include <gtest/gtest.h>

#include <random>

namespace {

/// A newcomer who does random things, as far as the rules allow them. On the island the guide has been dismissed.
struct Whim {
    Whim(const WorldPlan& plan, unsigned seed) : plan(plan), chance(seed)
    {
        world.tick();
        clock.now += 12'000;
        anna.update();
    }
    const Shard& city() { return *client.shards.playingShard(); }
    PlayerID ownPlayer() { return city().findPlayer(client.user.userID); }
    int any(int count) { return int(chance() % unsigned(std::max(1, count))); }

    template <class Deed> bool act(const typename Deed::Params& request)
    {
        client.user.settlePoints();
        if (client.check<Deed>(request) != kAccepted || !client.act<Deed>(request)) return false;
        anna.update();
        return true;
    }
    bool build()
    {
        const auto& categories = BuildMenu::firstCategories();
        std::vector<BuildingItemData> offers =
            BuildMenu(client.user, city(), -1).entries(categories[size_t(any(int(categories.size())))], -1);
        std::erase_if(offers, [](const BuildingItemData& offer) {
            return offer.opens || offer.placeState != PlacementState::DefaultCanBePlaced ||
                   offer.type == buildingTypes::Road;
        });
        if (offers.empty()) return false;
        const buildingTypes type = offers[size_t(any(int(offers.size())))].type;
        const IPoint forum = city().findForumXYForUserID(client.user.userID);
        for (int i = 0; i < 400; ++i)
            if (act<PlaceBuilding>(placement(type, forum.x - 15 + any(30), forum.y - 25 + any(50)))) return true;
        return false;
    }
    /// Connects a building without a road to the nearest one, by the shortest way.
    bool join()
    {
        const auto isFree = [this](IPoint at) {
            return Shard::isOnMap(at.x, at.y) &&
                   testRoadPlacement(city(), client.user, at.x, at.y) == PlacementErrors::NoError;
        };
        for (const Building& building : city().getPlayerBuildings(ownPlayer())) {
            const int size = getBuildingSize(building.Type());
            if (!DoesBuildingNeedRoadRoute(building.Type()) ||
                !getBuildingRoadStartsForWalkers(city(), building.X(), building.Y(), size).empty())
                continue;
            std::vector<std::pair<IPoint, int>> seen;  // and the index of the previous tile
            const auto look = [&](IPoint at, int from) {
                if (isFree(at) && std::ranges::find(seen, at, &std::pair<IPoint, int>::first) == seen.end())
                    seen.push_back({at, from});
            };
            for (int i = 0; i < size; ++i)
                for (const IPoint beside : {IPoint(i, -1), IPoint(i, size), IPoint(-1, i), IPoint(size, i)})
                    look({building.X() + beside.x, building.Y() + beside.y}, -1);
            constexpr IPoint kSides[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
            for (size_t i = 0; i < seen.size() && i < 400; ++i)
                for (const IPoint side : kSides) {
                    const IPoint next = seen[i].first + side;
                    if (!Shard::isOnMap(next.x, next.y)) continue;
                    if (city().tile(next.x, next.y).type() != logicType::Road1) {
                        look(next, int(i));
                        continue;
                    }
                    ManageRoadParams road;
                    road.logic = logicType::Road1;
                    road.batch.emplace();
                    for (int at = int(i); at >= 0; at = seen[size_t(at)].second) {
                        road.batch->push_back(seen[size_t(at)].first.x);
                        road.batch->push_back(seen[size_t(at)].first.y);
                    }
                    return act<ManageRoad>(road);
                }
        }
        return false;
    }
    bool raise()
    {
        const auto buildings = city().getPlayerBuildings(ownPlayer());
        const Building& building = buildings[size_t(any(int(buildings.size())))];
        MoveBuildingParams wish;
        wish.thisBuildingID = building.buildingID;
        wish.buildingType = building.Type();
        wish.currentBuildingRank = building.buildingUpgradeRank();
        wish.upgrade = true;
        wish.atX = wish.atY = -1;
        return act<MoveBuilding>(wish);
    }
    bool clear()
    {
        for (int i = 0; i < 2'000; ++i) {
            const IPoint at(any(ShardLayout::kMapWidth), any(ShardLayout::kMapHeight));
            if (city().tile(at.x, at.y).type() != logicType::Scrub || city().getOwnerDataXY(at.x, at.y) != ownPlayer())
                continue;
            CreateWorkerCommandParams request;
            request.homeBuildingID = request.sourceBuildingID = -1;
            request.boxLocation = at.y * ShardLayout::kMapWidth + at.x;
            request.commodity = Commodities::scrub;
            request.ignoreRuinScrubStorage = true;
            return act<CreateWorkerCommand>(request);
        }
        return false;
    }
    /// Collects what houses and workshops have ready.
    bool fetch()
    {
        for (const Building& building : city().getPlayerBuildings(ownPlayer())) {
            CreateWorkerCommandParams request;
            request.sourceBuildingID = building.buildingID;
            request.boxLocation =
                (building.Y() + getBuildingSize(building.Type()) - 1) * ShardLayout::kMapWidth + building.X();
            for (const Commodities goods :
                 {getCommodityTypeFromBuildingType(building.Type()), Commodities::fakeCoin, Commodities::Prestige}) {
                request.commodity = goods;
                if (goods != Commodities::nothing && act<CreateWorkerCommand>(request)) return true;
            }
        }
        return false;
    }
    bool study()
    {
        const auto order = getResearchOrder(client.user.rank, client.user.researches);
        StartResearchParams request;
        if (!order.empty()) request.researchType = order[size_t(any(int(order.size())))];
        return !order.empty() && act<StartResearch>(request);
    }

    /// Plays an hour. Returns the longest time, in seconds, in which the rules allowed nothing.
    int playAnHour()
    {
        int idle = 0, longest = 0;
        const std::function<bool()> whims[] = {[this] { return build(); },        [this] { return join(); },
                                               [this] { return raise(); },        [this] { return clear(); },
                                               [this] { return study(); },        [this] { return fetch(); },
                                               [this] { return act<RankUp>({}); }};
        for (int seconds = 0; seconds < 3'600; seconds += 10) {
            world.tick();
            clock.now += 10'000;
            anna.update();
            bool hasActed = false;
            for (int i = 0; i < 12 && !hasActed; ++i) hasActed = whims[any(int(std::size(whims)))]();
            longest = std::max(longest, idle = hasActed ? 0 : idle + 10);
        }
        return longest;
    }

    const WorldPlan plan;
    std::mt19937 chance;
    FakeClock clock;
    Worlds worlds{std::make_unique<Database>()};
    World world{worlds, plan, plan.readMap(Resources(Resources::defaultFolder())).value_or(MapDefinition()),
                DateTime::fromText("2030-01-01T00:00:00Z").value()};
    Novice anna{world, clock, "Anna", 7};
    Client& client = anna.client;
};

}

// Set HOURS=100 for a hundred runs.
TEST(FirstHour, AlwaysOffersSomethingToDo)
{
    const char* hours = std::getenv("HOURS");
    for (int hour = 0; hour < (hours ? std::atoi(hours) : 2); ++hour)
        for (const WorldPlan& plan : {WorldPlan(), WorldPlan::island()})
            EXPECT_LE(Whim(plan, unsigned(hour)).playAnHour(), 300)
                << "hour " << hour << (plan.isIsland() ? " on the island" : "");
}
