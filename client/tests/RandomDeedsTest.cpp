/*
 * Lets two players of one city do random deeds in turn and checks after each that client and
 * server agree. A turn picks one of the deeds, and act() draws requests until the client's own
 * check accepts one; then the server has to grant it, and the possessions in both records must
 * match. The member player tells whose turn it is, and the lambdas that draw requests read it at
 * the time of the call. At the end each kind of deed must have succeeded at least once, and both
 * clients must show the server's map.
 */
#include "client/tests/RandomChoices.h"
#include "client/tests/SharedEmpire.h"
#include "model/actions/BuildingDonations.h"
#include "model/actions/BuildingsDelete.h"
#include "model/actions/CancelResearch.h"
#include "model/actions/Cohorts.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlanningPermissions.h"
#include "model/actions/StartResearch.h"
#include "model/actions/WharfTrade.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/rules/ResearchOrder.h"

namespace {

/// Describes what only deeds change. The rest also changes with time, and the clocks may differ by some seconds.
std::string describePossessions(const Player& player)
{
    std::string text;
    // std::to_string() writes six decimals, so smaller differences between the balances don't
    // count. The casts give the list a single element type.
    for (const double balance : {player.coinBase, player.prestigeLevel, player.relocationPoints,
                                 double(player.relocationFund), double(player.researchPoints)})
        text += std::to_string(balance) + " ";
    for (const auto& item : player.transientItems) text += toJson(item);
    for (const Legion& legion : player.legions)
        for (const auto& cohort : *legion.formations) text += toJson(cohort);
    return text;
}

/// Two neighbours who do random deeds in turn.
struct RandomDeedsTest : SharedEmpire, RandomChoices {
    // Null until the loop of the test sets it; the methods below need it.
    EmpirePlayer* player = nullptr;  // whose turn it is
    // Counts by the name of the call. A deed that was never granted has no entry, so the size
    // tells how many kinds have succeeded.
    std::map<std::string_view, int> granted;

    const Shard& shownCity() { return *player->client.shards.playingShard(); }
    std::vector<Building> buildings() { return shownCity().getUserBuildings(player->client.user.userID); }
    /// A tile near the player's forum.
    IPoint anyTile()
    {
        const IPoint forum = shownCity().findForumXYForUserID(player->client.user.userID);
        // below(40) - 20 lies between -20 and 19. With the forum at x = 5, a draw of 3 gives -12,
        // which is moved to 0, so the tiles stay on the map.
        return {std::clamp(forum.x + below(40) - 20, 0, ShardLayout::kMapWidth - 1),
                std::clamp(forum.y + below(40) - 20, 0, ShardLayout::kMapHeight - 1)};
    }

    /// Draws requests until the client allows one. The server has to grant it, and both have to agree on its effect.
    template <class Deed> void act(const std::function<typename Deed::Params()>& draw)
    {
        constexpr std::string_view kName = Call<typename Deed::Params>::kName;
        SCOPED_TRACE(kName);
        Client& client = player->client;
        // If the client refuses fifty draws, giving a reason for each, the turn passes without a
        // deed and without a failure. The number of granted kinds, checked at the end, reveals a
        // deed that never succeeds.
        for (int attempt = 0; attempt < 50; ++attempt) {
            const typename Deed::Params request = draw();
            if (client.check<Deed>(request) != kAccepted) {
                EXPECT_NE(client.explain<Deed>(request), "") << toJson(request);
                continue;
            }
            // Stays false if the callback never comes, so a missing answer fails as well as a
            // refusal. It is declared before panel and thus outlives it.
            bool isGranted = false;
            const Lifetime panel;
            client.act<Deed>(request, panel, [&](const auto& reply) { isGranted = reply.Success; });
            player->update();
            EXPECT_TRUE(isGranted) << toJson(request);
            EXPECT_EQ(describePossessions(client.user), describePossessions(player->citizen())) << toJson(request);
            ++granted[kName];
            return;
        }
    }
};

TEST_F(RandomDeedsTest, clientAndServerAgreeAfterEachDeed)
{
    for (EmpirePlayer* neighbour : {&anna, &bruno}) {
        for (Player* record : bothRecords(neighbour->citizen(), neighbour->client)) {
            record->rank = 20;  // new players are offered no research
            record->coinBase = 700;
            record->researchPoints = 20;
            record->numCompletedResearches = 60;  // so that the next ones take long enough to be cancelled
            record->commandPointOverflow = 500;
        }
        ShardResources store = *world.firstCity().getUserShardResources(neighbour->citizen().userID);
        for (const Commodities goods : getWharfCommodityScrollOrder(world.firstCity(), Commodities::nothing))
            store.setCommodity(goods, 100);
    }
    // The goods were put into the server's city, which the clients only know from its updates.
    tick(20s);

    const std::function<void()> deeds[] = {
        [&] {
            act<PlaceBuilding>([&] {
                const IPoint tile = anyTile();
                const auto& vault = player->client.user.transientItems;
                PlaceBuildingParams request = placement(below(2) ? buildingTypes::Well : buildingTypes::House, tile);
                // An item from the vault goes first. Its ID and its type must be sent together, so
                // the type drawn above is replaced.
                if (!vault.empty()) {
                    const TransientUserData item = pick(vault);
                    request.transientID = item.ItemID;
                    request.buildAction = buildingTypes(item.ItemType);
                }
                return request;
            });
        },
        [&] {
            act<MoveBuilding>([&] {
                const Building building = pick(buildings());
                return below(3) == 0 ? MoveBuilding::orderToCancel(building) : MoveBuilding::orderToUpgrade(building);
            });
        },
        [&] {
            act<BuildingsDelete>([&] {
                const Building building = pick(buildings());
                return BuildingsDeleteParams{.atX = building.X(), .atY = building.Y()};
            });
        },
        [&] {
            act<CreateWorkerCommand>([&] {
                const Building building = pick(buildings());
                return CreateWorkerCommand::orderToCollect(building, getCommodityTypeFromBuildingType(building.Type()));
            });
        },
        [&] {
            act<WharfTrade>([&] {
                return WharfTradeParams{.commodity =
                                            pick(getWharfCommodityScrollOrder(shownCity(), Commodities::nothing)),
                                        .amount = 1 + below(100),
                                        .buy = below(2) > 0};
            });
        },
        [&] {
            act<BuildingDonations>([&] {
                return BuildingDonationsParams{
                    .thisBuildingID = pick(findByBuildingTypeList(shownCity(), buildingTypes::Docks)).buildingID,
                    .commodity = below(2) ? Commodities::Wood : Commodities::Stone,
                    .amount = 1 + below(50)};
            });
        },
        [&] {
            act<StartResearch>([&] {
                const Player& user = player->client.user;
                // pick() needs a filled list: for an empty one below(0) is 0, and at(0) fails. The
                // rank given above provides researches to choose from.
                return StartResearchParams{.researchType = pick(getResearchOrder(user.rank, user.researches))};
            });
        },
        [&] {
            act<CancelResearch>([&] {
                const Player& user = player->client.user;
                // Nothing here is random, so if the client refuses this request, the other draws
                // of the turn are refused, too.
                ResearchCancelParams request{.queueID = PlayerResearch::kRunningResearch};
                // The server may already have completed a research that the client still shows.
                if (user.researchEndTime > world.now() + 10s) request.researchType = user.currentResearch;
                return request;
            });
        },
        [&] {
            act<SetFormation>([&] {
                const Legion& legion = player->client.user.Player::legions.front();
                const SetFormationParams request{.legionID = legion.legionID,
                                                 .setupID = pick(*legion.formations).setupID,
                                                 .troopType = below(2) ? TroopTypes::Rabble : TroopTypes::Legionary};
                return request;
            });
        },
        [&] { act<DonateDenariiToCityfund>([&] { return DonateDenariiToCityfundParams{.amount = 1 + below(20)}; }); },
    };
    // The first failure ends the game, as differences in later turns might only follow from it.
    // Bruno begins, since turn 0 is even.
    for (int turn = 0; turn < 200 && !HasFailure(); ++turn) {
        SCOPED_TRACE(turn);
        player = turn % 2 ? &anna : &bruno;
        deeds[below(std::size(deeds))]();
        tick(20s);  // until both clients know of the deed
    }
    EXPECT_EQ(granted.size(), std::size(deeds)) << testing::PrintToString(granted);
    const Shard& city = world.firstCity();
    for (EmpirePlayer* neighbour : {&anna, &bruno}) {
        // A client that is some updates behind would show an older map, so up to twenty seconds
        // pass until it has caught up.
        const auto isBehind = [&] { return neighbour->client.shards.playingShard()->updateID < city.updateID; };
        for (int second = 0; second < 20 && isBehind(); ++second) passSeconds(clock, *neighbour, 1s);
        EXPECT_TRUE(neighbour->image() == city.innerSpace);
    }
}

}
