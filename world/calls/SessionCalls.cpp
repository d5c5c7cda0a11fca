#include "model/records/SessionCalls.h"

#include "model/actions/PlanningPermissions.h"
#include "model/actions/SetShield.h"
#include "model/actions/SetSkinItem.h"
#include "model/city/BattleLoot.h"
#include "model/records/ProgressCalls.h"
#include "model/records/TradeCalls.h"
#include "model/rules/Belongings.h"
#include "model/rules/Explorers.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TutorialStages.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/cities/Stores.h"
#include "world/homes/Homes.h"
#include "world/homes/Newcomers.h"
#include "world/players/Quests.h"
#include "world/politics/Membership.h"
#include "world/politics/Senate.h"
#include "world/war/Forts.h"
#include "world/war/Legions.h"

namespace {

/// Returns a player's store in the city that owns a town, in the client's form, with the limits for loot.
std::optional<ResourceShardParentInfo> readStock(World& world, const Citizen& citizen, int64_t townID)
{
    const int64_t cityShardID = world.places.ownerOf(townID);
    const std::optional<Store> store = readStore(world, citizen, cityShardID);
    if (!store) return {};
    ResourceShardParentInfo stock{.resourceShardID = townID, .ownerShardID = cityShardID};
    stock.commodities.assign(store->commodities.begin(), store->commodities.end());
    stock.commodityCaps.assign(store->commodityCaps.begin(), store->commodityCaps.end());
    const Shard& city = world.cities.read(cityShardID)->shard;
    stock.battleRewardCaps = getBattleLootCaps(city, citizen);
    return stock;
}

/// Returns whether the player has never had a city, and therefore is given one. Players who have lost a city choose the
/// next one themselves.
bool hasNeverHadACity(const Citizen& citizen)
{
    return std::ranges::all_of(
        citizen.cityData, [](const PlayerCityData& suburb) { return !isFounded(suburb) && suburb.lostShardID < 1; });
}

/// Adds the player's legions, researches, quests, memberships, news and settings to the login's reply.
void addStateToReply(World& world, Citizen& citizen, LoginUserAccountToken_ReturnData& reply)
{
    reply.legions = citizen.legions;
    // Earlier versions didn't grant attached researches. The loop needs a copy, since it adds to the list.
    for (const ResearchItem& research : std::vector(citizen.researches))
        if (research.level > 0) grantAttachedResearches(citizen, research.researchItem);
    reply.allShardExplorers = citizen.explorers;
    if (world.plan.isIsland()) reply.feedInSettlements = listNewcomersVillages();
    reply.gameSettings = world.settings();
    reply.currentTime = world.now();
    reply.alliance = describeOwnAlliance(world, citizen);
    reply.allianceAppliedTo = idOf(world.alliances.appliedTo(citizen.userID));
    reply.senateData = describeSenate(world, citizen);
    addTributeTimeAndVotes(citizen, reply);
    refreshQuests(world, citizen);
    reply.quests = citizen.quests;
    reply.stats = citizen.stats;
    reply.messageEvents = citizen.messageEvents;
    // On the island, the client shows them only after the guide.
    const bool isGuided =
        world.plan.isIsland() && !hasFinishedGuide(citizen.tutorialState, citizen.tutorialSectionsActivated);
    citizen.numToldEvents = isGuided ? 0 : int32_t(citizen.messageEvents.size());
    reply.evictionBlockInfo = citizen.evictionBlockInfo;
    reply.userConnections = citizen.contacts;
    reply.newReportData = world.reports.listAfter(citizen.userID, /*reportID=*/0);
    reply.reportSectionTotals = world.reports.totals(citizen.userID);
    reply.categoryChanges = world.reports.unreadSections(citizen);
    reply.tutorialSectionsActivated = citizen.tutorialSectionsActivated;
    reply.NotificationFlags = citizen.notificationFlags;
    reply.shieldData = citizen.shield;
}

void logIn(World& world, const LoginUserAccountTokenParams& request, LoginUserAccountToken_ReturnData& reply)
{
    const auto account = world.accounts.findByToken(request.token, world.plan.worldID, world.machineNow());
    if (!account || request.worldID != world.plan.worldID)
        return setError(reply, ErrorCodes::ERROR_CODE_INVALID_LOGIN_TOKEN);

    Citizen* citizen = world.citizens.findByAccount(account->id);
    if (!citizen && world.citizens.hasAccount(account->id))
        return setError(reply, ErrorCodes::ERROR_CODE_GENERIC_UNKNOWN_ERROR,
                        "Your record in this world can't be read. Nothing of it has been changed.");
    if (!citizen && !hasRoomForNewcomers(world)) return setError(reply, ErrorCodes::ERROR_CODE_CREATING_USER_FAILED);
    if (!citizen) citizen = &addPlayerWithHome(world, account->shownName(), account->id);
    else if (hasNeverHadACity(*citizen)) giveHome(world, *citizen);  // there was no room at the first login
    reply.userShardEntries = listHomes(world, *citizen);
    if (reply.userShardEntries->empty() && homeOf(*citizen) > 0) return refuseUnreadableCity(reply);
    reply.sessionID = world.openSession(citizen->userID);
    world.bringUpToDate(*citizen);

    reply.userID = citizen->userID;
    reply.userName = citizen->userName;
    reply.rank = citizen->rank;
    reply.userShardEntries = listHomes(world, *citizen);  // again, as events that were due may have changed them
    reply.cityData = citizen->cityData;
    reply.lastShardVisited = citizen->lastShardVisited;
    reply.freeMigrateUsed = citizen->freeMigrateUsed;
    reply.movedFromProtected = citizen->movedFromProtected;
    reply.availableShards.emplace();
    const City* lastVisited = world.cities.read(citizen->lastShardVisited);  // after a move, the new home
    // The next cycle publishes the city with the new forum. Until then now() stays the same.
    const bool isForumPublished = citizen->movedIn < world.now();
    if (reply.userShardEntries->empty()) {
        reply.availableShards = listOpenCities(world, *citizen);
        if (reply.availableShards->empty())  // the client has no city to show
            return setError(reply, ErrorCodes::ERROR_CODE_CREATING_USER_FAILED);
    } else if (lastVisited && !isForumPublished) {
        addNewForum(lastVisited->shard, citizen->userID, reply);
    }
    addStateToReply(world, *citizen, reply);
    CallTable::fillIn(*citizen, reply);
}

/// Returns the seals of all players on the newcomers' island. Those of the main world are in the empire's file.
std::vector<TISeals> sealsOnIsland(World& world)
{
    std::vector<TISeals> seals;
    world.citizens.forEach([&](const Citizen& citizen) {
        if (citizen.shield) seals.push_back({{}, citizen.userID, citizen.shield});
    });
    return seals;
}

/// Registers the calls with which a client begins to show a place.
void addPlaceCalls(CallTable& calls, World& world)
{
    calls.on<GetInitialShardInfoParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        City* city = world.visit(request.thisShardID);
        if (!city)
            return setError(reply, ErrorCodes::ERROR_CODE_GENERIC_INVALID_SHARD,
                            world.cities.isFounded(request.thisShardID)
                                ? "This city can't be read. Nothing of it has been changed."
                                : "");
        citizen.lastShardVisited = request.thisShardID;
        // Barracks may have been completed during the player's absence.
        if (city->shard.isHomeOf(citizen.userID)) raiseMissingLegions(citizen, city->shard);
        reply.shardID = request.thisShardID;
        reply.currentTime = world.now();
        reply.legions = citizen.legions;
        reply.transientItems = citizen.transientItems;
        reply.fortSetups = fortsIn(citizen, *city);
        if (ShardIdentifier::isResourceShard(request.thisShardID))
            reply.resourceShardParentInfo = readStock(world, citizen, request.thisShardID);
        if (world.plan.isIsland()) reply.seals = sealsOnIsland(world);
        reply.updateID = city->shard.updateID + 1;  // of the next update
    });

    // Newcomers on their island can look at the main world, where they have no session.
    calls.onWithoutSession<GetInitialShardInfoParamsCW>([&world](const auto& request, auto& reply) {
        if (!world.worlds.accountOf(request.token)) return setError(reply, ErrorCodes::ERROR_CODE_INVALID_LOGIN_TOKEN);
        const bool isEmpireMap = request.thisShardID == world.plan.worldID;  // the map has the world's ID
        const City* city = isEmpireMap ? nullptr : world.visit(request.thisShardID);
        if (!city && !isEmpireMap) return setError(reply, ErrorCodes::ERROR_CODE_GENERIC_INVALID_SHARD);
        reply.shardID = request.thisShardID;
        reply.currentTime = world.now();
        reply.mapName = world.plan.mapName;
        reply.cw = true;
        reply.updateID = (city ? city->shard.updateID : world.updateID()) + 1;
    });
    calls.on<GetFeedinEmpireStateParams>([&world](Citizen& citizen, const auto&, auto& reply) {
        if (!world.plan.isIsland()) return setError(reply, ErrorCodes::ERROR_CODE_FEATURE_UNAVAILABLE);
        reply.shardExplorers = citizen.explorers;
        reply.feedInSettlements = listNewcomersVillages();
    });

    // A town shares the store of the city that owns it.
    calls.on<GetParentShardInfoParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        reply.shardID = request.shardID;
        reply.resourceShardParentInfo = readStock(world, citizen, request.shardID);
        if (!reply.resourceShardParentInfo) setError(reply, ErrorCodes::ERROR_CODE_SHARD_INFO__NO_OWNING_CITY);
    });
}

}

void addSessionCalls(CallTable& calls, World& world)
{
    addPlaceCalls(calls, world);
    calls.onWithoutSession<LoginUserAccountTokenParams>(
        [&world](const auto& request, auto& reply) { logIn(world, request, reply); });

    calls.on<RefreshCityOwnershipParams>([&world](Citizen& citizen, const auto&, auto& reply) {
        reply.cityData = citizen.cityData;
        reply.userShardEntries = listHomes(world, citizen);
        reply.shardExplorers = citizen.explorers;  // the answer to the order that sent them may have been lost
        reply.evictionBlockInfo = citizen.evictionBlockInfo;
        // The client now tells of lost cities, so the next login needn't. On the island it doesn't.
        if (!world.plan.isIsland()) citizen.numToldEvents = int32_t(citizen.messageEvents.size());
    });

    // The account holds the skins that the player owns.
    calls.on<SetSkinItemParams>([&calls, &world](Citizen& citizen, const auto& request, auto& reply) {
        citizen.skins = world.accounts.skinsOf(citizen.accountID);
        calls.perform<SetSkinItem>(citizen, request, reply);
    });
    calls.on<SpendUrbanPoints>();
    calls.on<DonateDenariiToCityfund>();
    calls.on<SetShield>();
    calls.on<GetShieldParams>([](Citizen& citizen, const auto&, auto& reply) { reply.data = citizen.shield; });

    calls.on<GetUserCurrenciesParams>([](Citizen&, const auto&, auto&) {});  // every reply contains the balances
    calls.on<GetTransientItemListParams>(
        [](Citizen& citizen, const auto&, auto& reply) { reply.transientItems = citizen.transientItems; });

    calls.on<SetNotificationStateParams>([](Citizen& citizen, const auto& request, auto& reply) {
        using namespace NotificationStates;
        if (!request.flag || !request.state || request.flag->size() != request.state->size())
            return setError(reply, ErrorCodes::ERROR_CODE__NOTIFICATION_STATES__INVALID_PARAMS);
        for (const Flags flag : *request.flag)
            if (nameOf(flag).empty()) return setError(reply, ErrorCodes::ERROR_CODE__NOTIFICATION_STATES__UNKNOWNFLAG);
        for (size_t i = 0; i < request.flag->size(); ++i)
            setFlagState(citizen.notificationFlags, (*request.flag)[i], (*request.state)[i]);
        reply.NotificationFlags = citizen.notificationFlags;
    });
}
