/*
 * Tests the client's map of the empire: the pages of places, the ring with a legion's orders, the
 * questions before marches and moves, the search and the shapes of the ground. Tests of
 * EmpireMapTest write a state straight into `player->things`, `player->user` or `player->empire`
 * and read the outcome through readPlace() or from the items of panels opened on `desk`. Its
 * PatientHttp holds calls back until a test answers them. Tests of TwoSuburbs and Eviction play in
 * a shared world instead, where a change such as loseCity() must first travel to the client by
 * refresh(), readNews() or tick(). Panels are reached through paths of item names and names of
 * properties, so renaming an item there breaks tests here.
 */
#include "base/Find.h"
#include "base/Resources.h"
#include "battle/forts/FortItems.h"
#include "client/battle/CityAttackChoice.h"
#include "client/city/CityOwnership.h"
#include "client/empire/EmpireSearch.h"
#include "client/empire/EmpireVillages.h"
#include "client/empire/PlacesInDanger.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/tests/LocalGame.h"
#include "client/tests/SharedEmpire.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/ArmyTexts.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/texts/AlliancesPanel.h"
#include "loc/texts/Battles.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Reports.h"
#include "loc/texts/Tooltips.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/empire/MapDefinition.h"
#include "model/empire/Reach.h"
#include "model/empire/SacredSpaces.h"
#include "model/records/Envelope.h"
#include "model/rules/CityVotes.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/rules/GameSettings.h"
#include "model/rules/MapDistance.h"
#include "model/rules/PlaceOfType.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchEnums.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/battle/fort/PnlSelectInCityTargetToAttack.h"
#include "screens/empire/ArmyList.h"
#include "screens/empire/BehaviourPnlMoveToCity.h"
#include "screens/empire/EmpireContents.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/HomeOffer.h"
#include "screens/empire/PlacePage.h"
#include "screens/empire/PnlEmpireCity.h"
#include "screens/empire/PnlEmpireDockingUI.h"
#include "screens/empire/PnlEmpireLegion.h"
#include "screens/empire/PnlJoinCity.h"
#include "screens/empire/PnlSelectValidPositionToSendLegion.h"
#include "screens/empire/map/EmpireMapView.h"
#include "screens/empire/map/GroundShapes.h"
#include "screens/empire/map/NameSpots.h"
#include "screens/empire/modes/ChooseHomeMode.h"
#include "screens/empire/modes/ChoosePlaceMode.h"
#include "screens/tests/FullDesk.h"
#include "screens/trade/BehaviourSubPnlImportExportTrade.h"
#include "ui/Dialogs.h"
#include "ui/Families.h"
#include "ui/Losses.h"
#include "ui/RichText.h"
#include "ui/panels/BehaviourInformationPanel.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/tests/Messages.h"
#include "ui/ways/Comms.h"
#include "ui/ways/Empire.h"
#include "world/homes/LostCity.h"
#include "world/homes/Newcomers.h"
#include "world/tests/Empire.h"

#include <gmock/gmock.h>

#include <cmath>
#include <functional>
#include <memory>
#include <set>
#include <tuple>
#include <utility>

using testing::HasSubstr;

namespace {

// Answers to the question on which side a legion comes
constexpr int kAsFriend = 0;
// Both numbers are emitted as the index of the question's signal `chosen`, so they must match the
// numbering of the answers in BehaviourPnlMoveToCity.
constexpr int kAsEnemy = 1;

/// A server that answers when the test calls `agree`.
struct PatientHttp : Http {
    // Keeps the callback of a request whose body parses as PostParams with a positive number. The
    // callback of another request is dropped, so a test can't wait for its answer.
    void send(HttpRequest request, Then then) override
    {
        PostParams call;
        const bool isCall = fromJson(request.body, call) && call.unique > 0;
        if (isCall) m_calls.emplace_back(call.unique, std::move(then));  // other requests are never answered
    }
    // Each answer repeats the number of its own call and reports success, but carries no balances
    // and no other data. A test that depends on such data must write it into the client itself.
    void agree()
    {
        // The list is emptied before the first callback runs. A callback may send a new call at
        // once, and that would grow the vector during the loop and invalidate its iterators. Such
        // a new call waits for the next agree().
        for (const auto& [number, then] : std::exchange(m_calls, {}))
            then({200, "{\"unique\":" + std::to_string(number) + ",\"Success\":true}"});
    }
    // Status 0 with an error text stands for a broken connection. If the client repeats a call, it
    // lands in `m_calls` again, so one round of this may not be enough to make it give up.
    void loseAnswers()
    {
        for (const auto& [number, then] : std::exchange(m_calls, {})) then({0, {}, "no connection"});
    }
    // True while a call waits for its answer. It tells nothing about the requests that send() has
    // dropped.
    bool isAsked() const { return !m_calls.empty(); }

private:
    // The number and the callback of each unanswered call, in the order of sending.
    std::vector<std::pair<int, Then>> m_calls;
};

/// The empire map of a player with one city, whose alliance belongs to the house of Mars.
struct EmpireMapTest : testing::Test {
    // SetUp() doesn't give this ID to the player. moveLegionTo() does, and a test that needs the
    // ID without a legion must set `user.userID` itself.
    static constexpr int64_t kUserID = 7;
    // The legion that moveLegionTo() places. Further legions in the tests take kLegionID + 1 and
    // so on, so that they aren't mistaken for it.
    static constexpr int32_t kLegionID = 1;

    const Resources& resources = Resources::ofProgram();
    // The client gets this and the clock in its constructor. Both are declared before `player`, so
    // they outlive it, because members are destroyed in reverse order.
    PatientHttp http;
    // Time stands still unless a test moves it, for example by `clock.now += 61s`.
    FakeClock clock;
    std::unique_ptr<Client> player;
    std::unique_ptr<FullDesk> desk;  // must be deleted before the player
    // Shared with the user's data and the empire, and const, so that no test can change the map
    // under them. findPlace() reads it and thus works only after it has been loaded.
    std::shared_ptr<const MapDefinition> map;
    // The home of the player and of the legion. A test may assign another city, which then becomes
    // the home in later calls of whyUseless() and moveLegionTo(), but not in the empire that
    // SetUp() has filled.
    int64_t city = -1;
    int64_t nearPlace = -1;  // a village or town beside the city

    /// Returns the ID of a place on the map for which `isWanted` returns true.
    int64_t findPlace(const std::function<bool(const MapDefinitionData&)>& isWanted) const
    {
        // The places are visited from the end of the map's data. The result is the same at each
        // call, and it is -1 if no place matches, so a test that can't be sure of a match should
        // assert a positive ID.
        const auto* place = findWhere(map->mapData | std::views::values | std::views::reverse, isWanted);
        return place ? place->shardID : -1;
    }
    static bool isSacredSpace(const MapDefinitionData& node)
    {
        return ShardIdentifier::isSacredSpaceVillageType(node.type);
    }
    // The level must be equal to kOuterEmpire. Cities of other levels are refused, even if a
    // player could live there.
    static bool isCityInOuterEmpire(const MapDefinitionData& node)
    {
        return node.provinceLevel == kOuterEmpire && ShardIdentifier::IsPlayerCityType(node.type);
    }
    // Repeated calls return the same city as long as `city` is unchanged. SetUp() puts residents
    // only into `city`, so nobody lives in this one until a test adds somebody.
    int64_t findOtherCity() const
    {
        return findPlace([this](const MapDefinitionData& node) {
            return ShardIdentifier::IsPlayerCityType(node.type) && node.shardID != city;
        });
    }
    /// Dominates the strongholds beside `nearPlace`, which prevent claims on it until then.
    void dominateStrongholds()
    {
        // The links of a place lead to neighbours of several kinds, so the strongholds are picked
        // out by their ID. canClaimFrom() reads the state from `things.places`, hence a test must
        // call this before it asks what can be claimed.
        for (const int64_t stronghold : map->zoneLinkMap.getShardLinks(nearPlace))
            if (ShardIdentifier::isBarbarianStrongholdShard(stronghold))
                player->things.places.at(stronghold).state = strongholdState::dominated;
    }

    // The order matters: the map is needed to choose `city` and `nearPlace`, the empire must be
    // initialised with both map and home before it receives its data, and the desk comes last
    // because it is built on the finished client.
    void SetUp() override
    {
        player = std::make_unique<Client>(http, clock, ClientSetup{.resources = &resources});
        map =
            std::make_shared<const MapDefinition>(MapDefinition::load(resources, "EmpireMap2", {.worldID = 1}).value());
        // The feed-in province is left out, so the player doesn't count as a newcomer. A home on
        // the newcomers' island has a test of its own.
        city = findPlace([&](const MapDefinitionData& node) {
            return node.provinceID != map->feedInProvinceID && ShardIdentifier::IsPlayerCityType(node.type);
        });
        // Takes the last neighbour that is a town or a village; strongholds and other kinds are
        // filtered out. `back()` requires at least one such neighbour, so a different choice of
        // `city` must still have one.
        nearPlace = allWhere(map->zoneLinkMap.getShardLinks(city), [](int64_t place) {
                        return ShardIdentifier::isResourceShard(place) || ShardIdentifier::isSettlement(place);
                    }).back();
        player->user.currentDisplayMapDefinition = player->user.currentMapDefinition = map;
        player->game.PlayingShardID = city;
        player->empire.init(map, city);
        // The city belongs to alliance 5, and the changes below assign alliance 5 to Mars. Tests
        // of the land's colour and of the legion's banner rely on this chain, so the two numbers
        // must stay equal.
        EmpireStatus status;
        status.empireMap.emplace_back().shardID = city;
        status.empireMap.back().allianceID = 5;
        // These entries get no user ID, so the player isn't among them. A test that needs the
        // player as a resident appends an entry.
        status.occupancyData[city].resize(3);  // residents
        EmpireChanges changes;
        // Every province of the map is made active, so that no test depends on which ones have
        // been opened.
        for (const auto& [id, province] : map->provinceData) changes.activeProvinces.push_back(id);
        changes.houses.resize(kNumGods);
        changes.alliances.emplace_back().AllianceID = 5;
        changes.alliances.back().HouseID = toInt(SenateGods::Mars);
        player->empire.setEmpireMapData(status, changes);
        desk = std::make_unique<FullDesk>(player.get());
    }
    /// Returns a town that isn't `nearPlace`.
    int64_t findOtherTown() const
    {
        // Accepts towns alone, whereas `nearPlace` may also be a village. The result is -1 if the
        // empire has no other town.
        const auto* town = findWhere(player->empire.places(), [this](const VillageMapData& place) {
            return ShardIdentifier::isResourceShard(place.shardID) && place.shardID != nearPlace;
        });
        return town ? town->shardID : -1;
    }
    /// Moves the player's legion to this place; -1 removes it from the map.
    void moveLegionTo(int64_t shardID)
    {
        // Builds a new legion each time, so whatever changeLegion() has set before is lost. Tests
        // therefore move the legion first and change it afterwards. The call also makes kUserID
        // the ID of the player.
        Legion legion;
        legion.legionID = kLegionID;
        legion.UserID = player->user.userID = kUserID;
        legion.homeShard = city;
        // Equal start and goal mean that the legion stands at the place. A test makes it march by
        // changing `destShard` and setting a time of arrival.
        legion.startShard = legion.destShard = shardID;
        legion.fortHealthPercent = legion.healthPercent = 100;
        player->user.legions.setLocalUserLegion(legion);
        receiveNews();
    }
    /// Changes the player's legion, which moveLegionTo() has put on the map.
    void changeLegion(const std::function<void(Legion&)>& change)
    {
        // Changes a copy and stores it again. The legion must exist, since the pointer is
        // dereferenced unchecked. Unlike moveLegionTo(), this reports no news, so a test with an
        // open panel calls update() afterwards.
        Legion legion = *player->user.legions.getLegion(kLegionID);
        change(legion);
        player->user.legions.setLocalUserLegion(legion);
    }
    // Asks about a legion of which nothing but the home is set, and which isn't put on the map. An
    // empty answer means that nothing speaks against the march. The duration matters for goals
    // that open later, such as sacred spaces.
    std::string whyUseless(int64_t targetShardID, DateTime::Duration timeOfMarch) const
    {
        Legion legion;
        legion.homeShard = city;
        return whyMarchIsUseless(*player, legion, targetShardID, timeOfMarch);
    }
    /// Opens the ring with the legion's orders.
    PnlEmpireLegion& openOrders() const
    {
        return desk->canvas.open<PnlEmpireLegion>(EmpireMovers::createID(MMVO::LEGION, kLegionID));
    }
    void receiveNews()
    {
        // The notice comes first, so that the following update() finds the change and passes it on
        // to what is open on the desk.
        player->notices.changed(Topic::Empire);
        player->update();
    }
    std::vector<TravellerLook> travellers() const
    {
        // The rectangle reaches from -100,000 to 100,000 in both directions. Places have
        // coordinates such as (1243, 1191), so no traveller is left out for being outside the
        // view.
        const QRectF wholeMap(-1e5, -1e5, 2e5, 2e5);
        return looksOfTravellers(player->empire, player->user, player->serverClock.getCurrentSystemTime(), wholeMap);
    }
    /// Shows barbarian armies with these IDs at `nearPlace`.
    void showArmies(const std::vector<int>& ids)
    {
        // Replaces all former armies, so calling it with fewer IDs makes the others disappear.
        // Each group has 6 of its 8 armies left. Tests rely on both numbers: two groups add up to
        // 12, and a victory drives off a quarter of eight, which is 2.
        player->things.write([&](Things& things) {
            things.places.invasions.clear();
            for (const int id : ids)
                things.places.invasions.push_back({.InvasionID = id,
                                                   .StartingNumberArmies = 8,
                                                   .NumberArmies = 6,
                                                   .DestShard = nearPlace,
                                                   .State = InvasionStates::Waiting});
        });
        receiveNews();
    }
};

/// A player without a city may not be able to pay for a place in the outer empire.
TEST_F(EmpireMapTest, aHomelessPlayerIsOfferedAFreePlace)
{
    // The entry names the city that was lost, but no present one, which makes the player homeless.
    // The lost city lies in the outer empire, where a place has its price.
    const PlayerCityData lostCity{
        .ID = 1, .allowedProvinceLevel = kOuterEmpire, .lostShardID = findPlace(isCityInOuterEmpire)};
    player->user.cityData = {lostCity};
    player->user.relocationFund = 0;
    const HomeOffer offer = offerForHomeless(*player);
    // With an empty fund, the return to the lost city must cost something. Otherwise a free
    // suggestion below would prove nothing.
    ASSERT_GT(priceOf(*player, offer, lostCity.lostShardID), 0);
    const int64_t suggested = suggestCity(*player, offer);
    ASSERT_GT(suggested, 0);
    EXPECT_EQ(priceOf(*player, offer, suggested), 0);
}

TEST_F(EmpireMapTest, theSearchForAHomeBeginsInTheChosenRegion)
{
    // A suburb that may go as far as the frontier can live in each of the three regions tried
    // below, so its level doesn't narrow the search.
    player->user.cityData = {{.ID = 4, .allowedProvinceLevel = kFrontier}};
    const HomeOffer offer = offerFor(*player, 4);
    using enum ProvinceZones;
    for (const ProvinceZones region : {region2InnerEmpire, region3OuterEmpire, region4Frontier})
        EXPECT_EQ(regionOf(suggestCity(*player, offer, region)), region);
}

TEST_F(EmpireMapTest, aCityWithTheOwnLegionIsClosedToAHome)
{
    player->user.cityData = {{.ID = 4, .allowedProvinceLevel = kFrontier}};
    const HomeOffer offer = offerFor(*player, 4);
    // Hides the member of the same name: here it is the suggested city, not the player's home.
    const int64_t city = suggestCity(*player, offer);
    ASSERT_TRUE(canLiveIn(*player, offer, city));
    // The qualified name reaches the plain list of the base class Player, which the member
    // `legions` of ClientUserData hides. A legion whose `currentShard` is the city is inside it.
    player->user.Player::legions.emplace_back().currentShard = city;
    EXPECT_FALSE(canLiveIn(*player, offer, city));
}

using Eviction = SharedEmpire;

/// The question opens at once, but who lives where is only known later.
TEST_F(Eviction, anInhabitedCityIsOfferedBeforeTheEmpiresNewsArrive)
{
    const int64_t lostCity = world.firstShardID();
    int64_t inhabited = -1;  // far from the lost one, with empty cities between them
    for (const int64_t city : listCities(world, kHomeland))
        if (city != lostCity && (inhabited < 0 || getMapDistance(lostCity, city) > getMapDistance(lostCity, inhabited)))
            inhabited = city;
    // Bruno moves to the city farthest from the lost one. Empty cities lie nearer, so a suggestion
    // that went by distance alone would miss him. Anna loses her city only after that.
    ASSERT_TRUE(moveIn(world, bruno.citizen(), *foundCity(world, inhabited), /*plot=*/1, kSecondHome));
    loseCity(world, anna.citizen(), kFirstHome, CityLostReasons::Evicted);

    // A new client logs in after the loss. Its handler for the empire's files is replaced before
    // the login, so it never learns from them who lives where, and the suggestion must come from
    // what it knows without them.
    LocalClient evicted(world, clock, {.resources = &resources});
    evicted.client.empireFiles.arrived = [](const auto&, const auto&) {};  // the client never learns the news
    evicted.logIn("Anna");
    evicted.enter();
    const HomeOffer offer = offerForHomeless(evicted.client);
    ASSERT_GE(offer.cityID, 0);
    EXPECT_EQ(suggestCity(evicted.client, offer), inhabited);
    EXPECT_FALSE(canLiveIn(evicted.client, offer, lostCity)) << "closed for a week";
}

/// Anna has a second suburb, which is in the inner empire.
struct TwoSuburbs : SharedEmpire {
    // The members below are initialised before this body runs, so `client` and `desk` can be used
    // here. The second home is made directly in the world. The client learns of it by refresh()
    // and readNews(), which must precede the opening of the map.
    TwoSuburbs()
    {
        const std::vector<int64_t> cities = listCities(world, kInnerEmpire);
        secondCity = cities.back();
        // The last two cities of the list become the second suburb and the goal, so the list must
        // have at least two entries.
        target = cities[cities.size() - 2];
        // An ASSERT would return from the function, which a constructor doesn't allow, so this is
        // an EXPECT.
        EXPECT_TRUE(moveIn(world, anna.citizen(), *foundCity(world, secondCity), /*plot=*/1, kSecondHome));
        client.cityOwnership.refresh();
        readNews();
        ui::registerFamilies(desk.canvas);
        desk.client.scenes.OpenEmpireMap();
    }

    /// Chooses a plot in `target` for a suburb. The panel then asks whether it shall move.
    void askToMove(int64_t suburb, int uiSlot)
    {
        // Offers are made for the number of the player's city, not for its place on the map, hence
        // the translation by GetCityID(). The tests that call this fill the relocation fund first,
        // so that the price doesn't stop the move before the question opens.
        const HomeOffer offer = offerFor(client, client.user.cities.GetCityID(suburb));
        const ui::Item panel(&desk.canvas.open<PnlJoinCity>(target, offer).fader());
        emitIndex(panel, "chosen", uiSlot);
        ui::Button(panel, "mainPanel/Content/contCityInfo/btnJoinCity").press();
    }

    int64_t secondCity = -1;
    int64_t target = -1;  // another city of the inner empire
    // The same client as Anna's, so changes through either name are seen by both. It must be
    // declared before `desk`, which takes its address.
    Client& client = anna.client;
    Desk desk{&client};
};

/// The pages of places tell what the loaded suburb can do there, and collectors leave from it. So the suburb that the
/// player wants to move must be loaded first.
TEST_F(TwoSuburbs, theSuburbThatLooksForAnotherPlaceIsLoaded)
{
    // The first suburb is loaded at the start. Without this check, the test could pass although
    // the selector had loaded nothing.
    EXPECT_EQ(client.game.PlayingShardID, world.firstShardID());
    desk.canvas.to<ui::ways::Empire>().OpenEmpireCitySelectorToFound(client.user.cities.GetCityID(secondCity),
                                                                     ProvinceZones::none);
    tick(20s);  // until the city has been loaded
    ASSERT_TRUE(client.shards.playingShard());
    EXPECT_EQ(client.shards.playingShard()->ShardID, secondCity);
}

/// Outside, other players could attack it. A player who is asked may close the game instead.
TEST_F(TwoSuburbs, aLegionLeavesItsCityOnlyWhenItsMarchIsDecided)
{
    collectErrors(client, anna.errors);
    // This is the city in the world, not the client's copy. Once its huts are removed, nothing but
    // the player's decision keeps the legion inside.
    Shard& home = world.firstCity();
    // Barbarians bar the way out.
    for (const Building& hut : getBarbHuts(home)) removeBuilding(home, hut, Remains::Grass);
    // Refers to the legion of the world, so the checks below see what the server has done and not
    // what the client assumes.
    const Legion& legion = anna.citizen().legions.front();
    // The refusal must come first, because the second pass really sends the legion away. While the
    // question is open, the legion stays inside. After the refusal it still is there; after the
    // answer its `currentShard` is -1 and its goal is `target`.
    for (const bool isGivenUp : {true, false}) {
        readNews();
        ui::Button(&desk.canvas.open<PnlEmpireCity>(target).fader(), "mainPanel/Content/btnMarchToCity").press();
        anna.update();
        auto* question = desk.canvas.find<BehaviourPnlMoveToCity>();
        ASSERT_TRUE(question);
        ASSERT_EQ(legion.currentShard, world.firstShardID());
        // An empty reason means that nothing prevents a march as a friend, so the answer below can
        // be given.
        EXPECT_EQ(question->fader().property("friendReason").toString(), "");
        if (isGivenUp) question->DestroyPanel();
        else emitIndex(&question->fader(), "chosen", kAsFriend);
        anna.update();
        EXPECT_EQ(legion.currentShard, isGivenUp ? world.firstShardID() : -1);
        EXPECT_EQ(legion.destShard == target, !isGivenUp);
    }
    EXPECT_THAT(anna.errors, testing::IsEmpty());
}

TEST_F(TwoSuburbs, nobodyClearsTheWayForAnImpossibleMarch)
{
    // The huts are left standing here, so they bar the legion's way out. The test would be
    // pointless in a city without them.
    ASSERT_THAT(getBarbHuts(world.firstCity()), testing::Not(testing::IsEmpty()));
    int64_t sacredSpace = -1;  // of another province
    // Keeps the last sacred space that lies in another province than the legion's home. Only
    // legions of its own province may enter one, so this goal is impossible with or without huts.
    for (const MapDefinitionData& place : world.map.placesOf(ShardIdentifier::isSacredSpaceShard))
        if (place.provinceID != world.map.provinceOf(world.firstShardID())) sacredSpace = place.shardID;
    ASSERT_GT(sacredSpace, 0);
    // For `target` the huts are the obstacle, and the question about the march must not open. For
    // the foreign sacred space it opens all the same. `target` comes first, so that no question
    // from the other goal is still there when it is checked.
    for (const int64_t goal : {target, sacredSpace}) {
        EmpireMap::of(desk.canvas)->sendLegion(goal);
        EXPECT_EQ(bool(desk.canvas.find<BehaviourPnlMoveToCity>()), goal == sacredSpace);
    }
}

TEST_F(TwoSuburbs, eachSuburbRemindsOnlyOnceOfItsVotes)
{
    // The rank is kept twice, in the world's citizen and in the client's data, and both get the
    // lowest rank that may vote.
    anna.citizen().rank = client.user.rank = GameSettings::CITY_VOTE_MIN_RANK;
    const auto isReminded = [&](int64_t suburb) {
        // The object is a handle: its setters write to the city's data, which the client then
        // receives while tick() passes the time. Here the votes are filled up to the cap that
        // belongs to one vote a day.
        ShardResources slot = *world.city(suburb)->shard.getUserShardResources(client.user.userID);
        slot.set_SR1_VotesPerDay(1);
        slot.set_SR2_VotesToCast(int16_t(getCityVoteCap(1)));
        client.scenes.OpenShardScene(suburb);
        tick(30s);
        // A panel of information may lie over the scene. It is closed first, and one more tick
        // lets the reminder appear.
        if (auto* welcome = desk.canvas.findOpen<ui::BehaviourInformationPanel>()) welcome->DestroyPanel();
        tick();
        const std::string reminder = fill(Loc::AlliancesPanel::key_VotesAreFull(), {"7"});
        const bool isShown = isMessageShown(desk.canvas) && messageText(desk.canvas) == reminder;
        // Removes the message, so that the next call doesn't take an old reminder for a new one.
        if (auto* note = desk.canvas.find<ui::BehaviourTooltipFloat>()) note->DeactivateToolTip();
        return isShown;
    };
    EXPECT_TRUE(isReminded(world.firstShardID()));
    EXPECT_TRUE(isReminded(secondCity));
    // The first suburb still has its full votes, but it has reminded the player already. Its first
    // reminder hadn't kept the second suburb from giving its own.
    EXPECT_FALSE(isReminded(world.firstShardID()));
}

TEST_F(TwoSuburbs, aLostSuburbIsNoLongerSelected)
{
    std::string message;
    // Catches the texts that the client would show. Only the latest one is kept.
    client.showMessage = [&](const std::string&, const std::string& text, const ui::Action&) { message = text; };
    // The suburb that will be lost must be the selected one, and it needs time to load. Otherwise
    // the final check of PlayingShardID would hold without any change of the selection.
    client.scenes.changeShard(secondCity);
    tick(20s);
    loseCity(world, anna.citizen(), kSecondHome, CityLostReasons::Captured);
    client.cityOwnership.refresh();
    tick(20s);
    EXPECT_EQ(client.game.PlayingShardID, world.firstShardID());
    EXPECT_THAT(message, HasSubstr(Loc::Reports::key_WaitsForYourNextSuburb()));
}

TEST_F(TwoSuburbs, aSuburbThatIsLostDuringTheSearchCanBeFoundedAnew)
{
    desk.canvas.to<ui::ways::Empire>().OpenEmpireCitySelectorToFound(client.user.cities.GetCityID(secondCity),
                                                                     ProvinceZones::none);
    // The pointer is taken before the loss and used after it, so the search must go on in the same
    // mode rather than begin again.
    const auto* search = desk.canvas.modes.as<ChooseHomeMode>();
    ASSERT_TRUE(search);
    EXPECT_TRUE(currentOffer(desk.canvas).isMove());
    EXPECT_TRUE(search->isInReach(target));
    loseCity(world, anna.citizen(), kSecondHome, CityLostReasons::Captured);
    client.cityOwnership.refresh();
    tick(20s);
    // The offer is read anew. Without a suburb to move, it has turned from a move into a founding,
    // while the goal stays in reach.
    EXPECT_FALSE(currentOffer(desk.canvas).isMove());
    EXPECT_TRUE(search->isInReach(target));
}

/// Otherwise the strip would lie on the button that chooses the city.
TEST_F(TwoSuburbs, onAPhoneTheSearchForAHomeMakesRoomForAPlace)
{
    // A view as small as that of a phone makes the strip low. This takes effect after a while,
    // hence the waitFor() below.
    desk.view.resize(844, 390);
    desk.canvas.to<ui::ways::Empire>().OpenEmpireCitySelectorToFound(client.user.cities.GetCityID(secondCity),
                                                                     ProvinceZones::none);
    // The reference is used while a page opens and closes. The strip only gives way to the page by
    // no longer blocking input, and takes its place again afterwards.
    const auto& strip = desk.canvas.find<PnlSelectValidPositionToSendLegion>()->fader();
    ASSERT_TRUE(waitFor([&] { return strip.property("isLow").toBool(); }));
    pressAnswer(desk.canvas);
    EXPECT_TRUE(strip.blocksInput());
    auto& place = desk.canvas.open<PnlEmpireCity>(target);
    EXPECT_FALSE(strip.blocksInput());
    place.OnCustomClose();
    EXPECT_TRUE(strip.blocksInput());
}

/// The suburb that moves is the one selected on the map, which the player may not have in mind.
TEST_F(TwoSuburbs, theQuestionBeforeAMoveNamesTheSuburbAndItsClaims)
{
    client.user.relocationFund = 1'000'000;
    // The question is searched for this number as text, so it should differ from the other numbers
    // that may appear there, such as a price.
    constexpr int kPointsOfClaim = 41;
    const int64_t claimedPlace = world.places.ownedBy(world.firstShardID()).front();
    // The claim is made by the suburb that moves. The goal of the claim belongs to the first
    // suburb, which doesn't matter here, since the question names the claimer's points.
    client.things.places.setClaims(
        {{.claimerShardID = secondCity, .targetShardID = claimedPlace, .numIPs = kPointsOfClaim}});
    askToMove(secondCity, freeUISlotIn(client, target));
    const std::string text = questionText(desk.canvas);
    EXPECT_THAT(text, HasSubstr(client.empire.nameOf(secondCity) + " → " + client.empire.nameOf(target)));
    EXPECT_THAT(text, HasSubstr(std::to_string(kPointsOfClaim)));
}

/// The player may want to found the lost suburb anew. The move of the other one would last a week.
TEST_F(TwoSuburbs, theQuestionBeforeAMoveNamesTheSuburbAlsoAfterTheLossOfAnother)
{
    loseCity(world, anna.citizen(), kSecondHome, CityLostReasons::Captured);
    client.cityOwnership.refresh();
    tick(20s);
    client.user.relocationFund = 1'000'000;
    // The remaining suburb must be allowed to live in the inner empire, where `target` lies.
    client.user.cityData[0].allowedProvinceLevel = kInnerEmpire;
    askToMove(world.firstShardID(), freeUISlotIn(client, target));
    EXPECT_THAT(questionText(desk.canvas), HasSubstr(client.empire.nameOf(world.firstShardID()) + " → "));
}

/// The city may elect the player while the panel is open.
TEST_F(TwoSuburbs, aMoveWarnsOfTheLossOfANewOffice)
{
    const HomeOffer offer = offerFor(client, client.user.cities.GetCityID(world.firstShardID()));
    ASSERT_TRUE(offer.isMove());
    // As a handle, it changes the city's own data. Both offices are taken away at first, so that
    // the warning can't stem from the state in which the world begins.
    auto slot = *world.firstCity().getUserShardResources(client.user.userID);
    slot.set_SR1_Status_IsDeputy(false);
    slot.set_SR1_Status_IsLeader(false);
    tick(30s);  // until the client has the city's update
    const auto& panel = desk.canvas.open<PnlJoinCity>(target, offer);
    // Reads the property again at each call. The panel stays open between the two checks, so the
    // second one shows that it follows the news without being reopened.
    const auto effects = [&] { return panel.fader().property("effects").toString().toStdString(); };
    EXPECT_THAT(effects(), testing::Not(HasSubstr(Loc::EmpireMap::key_MovingEndsOffice())));
    slot.set_SR1_Status_IsDeputy(true);
    tick(30s);
    EXPECT_THAT(effects(), HasSubstr(Loc::EmpireMap::key_MovingEndsOffice()));
}

/// The news may arrive while the question is open.
TEST_F(TwoSuburbs, aMoveToATakenPlotNamesTheReason)
{
    client.user.relocationFund = 1'000'000;
    // The plot is free when the question opens. It is taken only afterwards, which is the case to
    // be tested.
    const int uiSlot = freeUISlotIn(client, target);
    askToMove(secondCity, uiSlot);

    // The data of residents count plots by the forum's slots, while the panel counts them in its
    // own order, so the number is translated for this city.
    const ShardOccupancyData neighbour{
        .forumSlot = int16_t(forumSlotOf(target, uiSlot)), .userID = bruno.client.user.userID, .shardID = target};
    client.empire.ImportOccupancyData(target, {neighbour});
    client.update();
    // Proves that the neighbour has really taken the chosen plot. If the translation were wrong,
    // the plot would still be the first free one.
    ASSERT_NE(freeUISlotIn(client, target), uiSlot);
    pressAnswer(desk.canvas);
    EXPECT_EQ(messageText(desk.canvas), explainRefusal(ErrorCodes::ERROR_CODE_ADD_USER_TO_SHARD__NO_SPACE));
    EXPECT_TRUE(desk.canvas.findOpen<PnlJoinCity>()) << "the player can choose another plot";
}

/// The empire's file still has the former number, and doesn't know yet that a neighbour has sent collectors, too.
TEST_F(TwoSuburbs, collectorsReduceTheCargoesAtOnce)
{
    const std::vector<int64_t> owned = world.places.ownedBy(world.firstShardID());
    const auto* place = findWhere(owned, ShardIdentifier::isResourceShard);
    ASSERT_TRUE(place);
    giveCollectors(5);
    readNews();
    // Opens the page anew for each party, so that the stepper works with the current number of
    // cargoes, and returns the message that the player sees after sending.
    const auto send = [&](int numCollectors) {
        auto& panel = desk.canvas.open<PnlEmpireCity>(*place);
        const ui::Item section(&panel.fader(), "mainPanel/Content/ForagersSection");
        ui::LimitStepper(section, "Stepper").setAmount(numCollectors);
        ui::Button(section, "BtnSendCollectors").press();
        anna.update();
        return messageText(desk.canvas);
    };
    ASSERT_EQ(readPlace(client, *place).cargoes, 5);
    EXPECT_EQ(send(2), Loc::EmpireMap::key_CollectorsOnTheirWay());
    // 5 cargoes less the 2 of the own party. The client has to subtract them by itself, since the
    // file of the empire still says 5.
    EXPECT_EQ(readPlace(client, *place).cargoes, 3);

    // A copy of Anna's party becomes Bruno's. Now 5 - 2 - 2 = 1 cargo is left in the world, while
    // Anna's client still believes in 3. The second party sets out nevertheless, as the number of
    // her explorers shows, but she is told that others were quicker.
    Explorer neighbours = anna.citizen().explorers.front();  // with two cargoes
    neighbours.UserID = bruno.citizen().userID;
    bruno.citizen().explorers = {neighbours};
    EXPECT_THAT(send(2), testing::StartsWith("Others were quicker."));
    EXPECT_EQ(anna.citizen().explorers.size(), 2u);
}

TEST_F(EmpireMapTest, aTapOpensThePanelOfAPlace)
{
    player->scenes.OpenEmpireMap();
    ASSERT_TRUE(player->scenes.IsInEmpireScene());
    EmpireMap& empireMap = *EmpireMap::of(desk->canvas);
    ASSERT_TRUE(empireMap.view());
    const QPointF cityPixel = *empireMap.placeOnCanvas(city);
    // (960, 540) is the middle of a canvas of 1920 x 1080 pixels. Less than two pixels of
    // deviation allow for rounding.
    EXPECT_LT((cityPixel - QPointF(960, 540)).manhattanLength(), 2) << "the map opens at the player's city";
    desk->tap(cityPixel);
    auto* panel = desk->canvas.find<PnlEmpireCity>();
    ASSERT_TRUE(panel);
    EXPECT_EQ(panel->selected(), city);
    EXPECT_EQ(empireMap.selected(), city);
    // The open page changes to another place without being closed. Closing it later clears the
    // map's selection to -1.
    panel->SetSelected(nearPlace);
    EXPECT_EQ(panel->selected(), nearPlace);
    panel->OnCustomClose();
    EXPECT_EQ(empireMap.selected(), -1);
    empireMap.view()->jumpTo(*pointOnMap(player->empire, city), /*heightInMapUnits=*/170);
    // A name beneath its place stands 26 pixels lower, and 55 pixels to the right is near its end.
    // The offset fits the height of 170 set above; at another one the name may have another size
    // or spot.
    desk->tap(*empireMap.placeOnCanvas(city) + QPointF(55, 26));
    EXPECT_EQ(empireMap.selected(), city) << "the end of its name can be tapped, too";
    desk->canvas.find<PnlEmpireCity>()->OnCustomClose();

    // While the player chooses a legion's goal, a tap doesn't open the place's panel.
    int64_t chosen = 0;
    empireMap.view()->jumpTo(*pointOnMap(player->empire, city), /*heightInMapUnits=*/150);
    // The first function admits each place as a goal, the second one receives the tapped place. A
    // filter that refused `city` would leave `chosen` at 0.
    desk->canvas.modes.begin<ChoosePlaceMode>(
        desk->canvas, empireMap, [](int64_t) { return true; }, [&](int64_t shardID) { chosen = shardID; });
    const auto* strip = desk->canvas.find<PnlSelectValidPositionToSendLegion>();
    ASSERT_TRUE(strip && strip->fader().blocksInput());
    ui::CreateInformationPanel(desk->canvas, "", "");
    EXPECT_FALSE(strip->fader().blocksInput()) << "the panel above takes all taps";
    desk->canvas.find<ui::BehaviourInformationPanel>()->DestroyPanel();
    EXPECT_TRUE(strip->fader().blocksInput());
    desk->tap(*empireMap.placeOnCanvas(city));
    EXPECT_EQ(chosen, city);
    EXPECT_FALSE(desk->canvas.findOpen<PnlEmpireCity>());
}

TEST_F(EmpireMapTest, aPlacesPageClosesByEscapeAndForTheLegend)
{
    player->scenes.OpenEmpireMap();
    auto& ways = desk->canvas.to<ui::ways::Empire>();
    const auto isOpen = [&] { return desk->canvas.findOpen<PnlEmpireCity>() != nullptr; };
    const ui::Item field(&desk->canvas.find("PnlEmpireSearchbar")->fader(), "InputSearchbox/field");
    field.focus();
    desk->type("Capsa");
    ways.OpenEmpireCityPanel(city);
    field.focus();
    // The search field has the focus although the page is open, so the first Escape only takes the
    // focus away. The second one reaches the page.
    desk->press(Qt::Key_Escape);
    EXPECT_FALSE(field.get()->hasActiveFocus());
    EXPECT_TRUE(isOpen());
    desk->press(Qt::Key_Escape);
    EXPECT_FALSE(isOpen());

    // In each of the following pairs, the panel opened last must close the one before it: the
    // legend closes the page, the page closes the reports, and the marker's panel closes the
    // legend.
    ways.OpenEmpireCityPanel(city);
    ASSERT_TRUE(isOpen());
    ways.OpenEmpireMapLegendPanel();
    EXPECT_FALSE(isOpen()) << "the legend would cover its button to close";

    desk->canvas.to<ui::ways::Comms>().OpenReportsPanel();
    ways.OpenEmpireCityPanel(city);
    EXPECT_FALSE(desk->canvas.findOpen("PnlReports")) << "it would cover the page";

    ways.OpenEmpireMapLegendPanel();
    constexpr int kMarker = 1;
    ways.OpenInvasionMarkerPanel(kMarker);
    EXPECT_FALSE(desk->canvas.findOpen("BehaviourPnlEmpireLegend")) << "it would cover the marker's panel";
}

TEST_F(EmpireMapTest, theLegendExplainsWhatTheMapShows)
{
    player->scenes.OpenEmpireMap();
    EmpireMapView& view = *EmpireMap::of(desk->canvas)->view();
    desk->canvas.to<ui::ways::Empire>().OpenEmpireMapLegendPanel();
    const ui::Item legend(&desk->canvas.find("BehaviourPnlEmpireLegend")->fader());
    // Ordered from the sign that vanishes first to the one that stays longest. A name is expected
    // in the legend if its index is at least `numHidden`: at height 400, with two hidden, the
    // legion and the town are missing, while the city and the capital are listed.
    const std::vector<std::string> names{Loc::General::key_Legion(), Loc::General::key_Town(), Loc::General::key_City(),
                                         Loc::General::key_Capital()};
    // At each height of the view, the first ones are too small to be seen.
    for (const auto& [height, numHidden] : {std::pair(150, 0), {220, 1}, {280, 1}, {400, 2}, {800, 3}, {1900, 4}}) {
        view.jumpTo(*pointOnMap(player->empire, city), height);
        // Emitted by hand, so that the legend learns of the new height at once.
        Q_EMIT view.cameraMoved();
        std::vector<std::string> listed;
        for (const QVariant& sign : legend.value("signs").toList())
            listed.push_back(sign.toMap()["name"].toString().toStdString());
        for (int i = 0; i < int(names.size()); ++i)
            EXPECT_EQ(contains(listed, names[i]), i >= numHidden) << names[i] << " " << height;
    }
}

TEST_F(EmpireMapTest, theNewcomersIslandBelongsToThePlayer)
{
    const int64_t island = placeOfType(ShardType::PLAYER_LEVEL_0_FEEDIN, map->feedInHome, /*worldID=*/101);
    player->game.FakeRazuzivShardID = island;  // the place that stands for the island on the map
    // Initialises the empire a second time, now with the island as the home instead of `city`. The
    // ID that stands for the island must be known before the looks are asked for.
    player->empire.init(map, island);
    const auto looks = looksOfPlaces(player->empire, player->user);
    const auto* look = findIn(looks, island, &PlaceLook::shardID);
    ASSERT_TRUE(look);
    EXPECT_TRUE(look->isOwn);
}

TEST_F(EmpireMapTest, ordersEndWhenTheLegionIsGone)
{
    player->scenes.OpenEmpireMap();
    // Puts the legion back on the map, opens its ring and presses the two buttons that start the
    // choice of a goal. The result is null if the mode hasn't begun. It can be called again after
    // the legion was removed.
    const auto order = [&] {
        moveLegionTo(nearPlace);
        auto& ring = openOrders();
        for (const char* button : {"IcnMove", "IcnLegs"})
            ui::Button(ui::Item(&ring.fader(), "ring/buttons"), button).press();
        return desk->canvas.modes.as<ChoosePlaceMode>();
    };
    ASSERT_TRUE(order()) << "the player chooses a goal";
    // Without its legion, the choice of a goal has no meaning. It ends some time after the news,
    // not within the call, hence the wait.
    moveLegionTo(-1);
    EXPECT_TRUE(waitFor([&] { return !desk->canvas.modes.current(); }));

    ASSERT_TRUE(order());
    desk->tap(*EmpireMap::of(desk->canvas)->placeOnCanvas(city));
    auto* question = desk->canvas.find<BehaviourPnlMoveToCity>();
    ASSERT_TRUE(question) << "as friend or enemy?";
    moveLegionTo(-1);
    EXPECT_TRUE(waitFor([&] { return !desk->canvas.find<PnlEmpireLegion>(); }));
    // The question may outlive the ring that opened it. A late answer must then close it without
    // sending a legion that no longer exists.
    emitIndex(&question->fader(), "chosen", kAsFriend);
    EXPECT_TRUE(question->isPanelClosing());
}

TEST_F(EmpireMapTest, ordersCanBeGivenAsSoonAsTheBattleIsOver)
{
    player->scenes.OpenEmpireMap();
    moveLegionTo(nearPlace);
    // The lock ends in one minute. The clock moves on by 61 seconds below, so that the end has
    // surely passed.
    changeLegion([&](Legion& legion) { legion.battleLockTimeout = player->serverClock.getCurrentSystemTime() + 1min; });
    const auto& ring = openOrders();
    const auto isMarchLocked = [&] {
        return ui::Item(&ring.fader(), "ring/buttons/IcnMove").value("isUnavailable").toBool();
    };
    EXPECT_TRUE(isMarchLocked());
    clock.now += 61s;
    // The time alone doesn't refresh the ring, which stays open during the whole test.
    receiveNews();
    EXPECT_FALSE(isMarchLocked());
}

TEST_F(EmpireMapTest, theRingOfALegionTellsOfEmptyCohorts)
{
    player->scenes.OpenEmpireMap();
    moveLegionTo(nearPlace);
    const ui::Item cohorts(&openOrders().fader(), "ring/buttons/IcnBarracks");
    EXPECT_EQ(cohorts.value("bubble").toString(), "");
    // Creates the list with two default cohorts, which have no men. Before that, the legion has no
    // list at all, and the bubble stays empty.
    changeLegion([](Legion& legion) { legion.formations.emplace(2); });
    player->update();
    EXPECT_EQ(cohorts.value("bubble").toString(), "2");
}

TEST_F(EmpireMapTest, barbariansShowHowToFightThem)
{
    player->scenes.OpenEmpireMap();
    constexpr int kInvasionID = 3;
    showArmies({kInvasionID});
    // The ring is opened anew after each change, and the button must be taken from the new one.
    const auto openRing = [&] {  // returns the button for a march to the barbarians
        auto& ring = desk->canvas.open<PnlEmpireLegion>(EmpireMovers::createID(MMVO::INVASION_MARKER, kInvasionID));
        return ui::Button(&ring.fader(), "ring/buttons/IcnLegs");
    };
    const auto banner = [&] { return ui::Item(&desk->canvas.find<PnlEmpireLegion>()->fader(), "LegionBanner"); };
    const auto note = [&] { return banner().value("subHeading").toString().toStdString(); };
    openRing().press();
    EXPECT_FALSE(desk->canvas.find<BehaviourPnlMoveToCity>()) << "there is no legion yet";
    moveLegionTo(city);
    const ui::Button march = openRing();
    EXPECT_THAT(note(), testing::EndsWith(Loc::EmpireMap::key_FightThemThere()));
    EXPECT_THAT(banner().value("count").toString().toStdString(), testing::EndsWith(" 2"))
        << "armies that a victory drives off: a quarter of eight";
    march.press();
    EXPECT_TRUE(desk->canvas.find<BehaviourPnlMoveToCity>()) << "as friend or enemy?";

    // In this state the barbarians have struck already. As the place belongs to the player's city,
    // it has held, and the advice to fight them gives way to that news in the ring and in the list
    // of armies.
    player->things.places.invasions.front().State = InvasionStates::WaitingAfterVillageIPAttack;
    player->things.places.at(nearPlace).ownerShardID = city;
    openRing();
    EXPECT_THAT(note(), HasSubstr(Loc::EmpireMap::key_PlaceHasHeld())) << "they go home by themselves";
    const ui::Item list(&desk->canvas.open<PnlEmpireDockingUI>(nearPlace, /*hostile=*/true).fader());
    const ui::Item content(list, "mainPanel/Content");
    ui::Item(content, "leftSide/armies").call("tap", 0);
    EXPECT_THAT(ui::Item(content, "rightSide/btnLaunchAttack").value("hint").toString().toStdString(),
                HasSubstr(Loc::EmpireMap::key_PlaceHasHeld()));

    // With the legion at the place itself, a battle would bring the spoils of a raid. The note
    // must still say that the place has held, so the loot doesn't push it aside.
    moveLegionTo(nearPlace);
    openRing();
    const std::string loot = Loc::Battles::key_SpoilsAfterRaid();
    EXPECT_EQ(describeLoot(player->things.places, nearPlace, player->serverClock.getCurrentSystemTime()), loot);
    EXPECT_THAT(note(), HasSubstr(Loc::EmpireMap::key_PlaceHasHeld()));
}

TEST_F(EmpireMapTest, armiesBesideEachOtherAreCountedTogether)
{
    showArmies({3, 4});
    const auto looks = travellers();
    ASSERT_EQ(looks.size(), 1u);
    // Two groups of 6 remaining armies at one place make a single look with 12. The 8 with which
    // each group started don't count here.
    EXPECT_EQ(looks.front().count, 12);
    EXPECT_TRUE(looks.front().isEnemy);
}

/// When the chosen army disappears, a tap on "Attack" must not count for another one.
TEST_F(EmpireMapTest, noArmyTakesThePlaceOfTheChosenOne)
{
    player->scenes.OpenEmpireMap();
    showArmies({3, 4, 5});
    const ui::Item panel(&desk->canvas.open<PnlEmpireDockingUI>(nearPlace, /*hostile=*/true).fader());
    const ui::Item content(panel, "mainPanel/Content");
    const ui::Item attack(content, "rightSide/btnLaunchAttack");
    EXPECT_FALSE(attack.isShown());
    // Chooses the second line, which is army 4. With {4, 5} it moves up to the first line and
    // stays chosen. With {3, 5} the second line still exists, but it is army 5, so the choice must
    // end. Remembering the line instead of the ID would fail here.
    ui::Item(content, "leftSide/armies").call("tap", 1);
    EXPECT_TRUE(attack.isShown());
    showArmies({4, 5});
    EXPECT_TRUE(attack.isShown());
    showArmies({3, 5});
    EXPECT_FALSE(attack.isShown());
}

TEST_F(EmpireMapTest, aMarchWithoutPurposeIsConfirmed)
{
    player->scenes.OpenEmpireMap();
    moveLegionTo(nearPlace);
    // The player has no research for a raid, so a march as an enemy has no prize. That is the
    // reason for the doubt below.
    ASSERT_FALSE(whyUseless(city, /*timeOfMarch=*/0s).empty()) << "no research allows a raid";
    const int64_t otherCity = findOtherCity();
    // The friend comes first, as no second question may open for him. If the enemy came first, his
    // open question would still be found in the next pass.
    for (const bool asFriend : {true, false}) {
        openOrders().askHowToMarch(otherCity);
        auto* choice = desk->canvas.find<BehaviourPnlMoveToCity>();
        ASSERT_TRUE(choice);
        emitIndex(&choice->fader(), "chosen", asFriend ? kAsFriend : kAsEnemy);
        const std::string doubt = questionText(desk->canvas);
        if (asFriend) EXPECT_EQ(doubt, "");
        else EXPECT_THAT(doubt, HasSubstr(Loc::EmpireMap::key_OnlyEnemyArmies()));
    }
}

/// Otherwise the player pays for an attack, and the legion can't fight in the city.
TEST_F(EmpireMapTest, anAttackWithoutMeansForTheBattleIsConfirmed)
{
    player->scenes.OpenEmpireMap();
    moveLegionTo(city);
    ClientUserData& user = player->user;
    // Rank, cap, research and glory together make the raid possible in principle. The cap of 1000
    // lies above the 100 points of the usual case, so it doesn't limit them.
    user.rank = 120;
    user.imperialPointsCap = 1000;
    grantResearch(user, Researches::CityAttack_GloryRaid, 1);
    player->things.places.at(city).glory = 100;
    PreAttackCity_ReturnData reply{.thisShardID = city};
    reply.targets.emplace().push_back({.username = "Bruno", .userID = 8, .rank = 30});
    constexpr double kRich = 100'000;
    // Enough for the attack, but not for the battle after it. 1000 coins more cover an ordinary
    // battle, while three defeats against the same player make it dearer, so that 3500 aren't
    // enough either.
    constexpr double kAttackOnly = 2500;
    // The defaults describe a player who lacks nothing, and each case names only what differs. The
    // default entry of `recent` sets no user ID and so isn't meant for Bruno, whose ID is 8.
    const struct {
        bool isConfirmed;
        double coins = kRich;
        double points = 100;
        int commandPoints = 100;
        int numTroops = 4;
        RecentBattles recent{};  // they make the battle dearer
    } cases[] = {{.isConfirmed = false},
                 {.isConfirmed = true, .commandPoints = 5},  // too few for the way to the forum
                 {.isConfirmed = true, .points = 5},
                 {.isConfirmed = true, .coins = kAttackOnly},
                 {.isConfirmed = true, .numTroops = 0},
                 {.isConfirmed = true, .recent = {.userID = 8, .numBattles = 9}},
                 {.isConfirmed = false, .coins = kAttackOnly + 1000},
                 {.isConfirmed = true, .coins = kAttackOnly + 1000, .recent = {.userID = 8, .numDefeats = 3}}};
    for (const auto& [isConfirmed, coins, points, commandPoints, numTroops, recent] : cases) {
        reply.recentBattles = std::vector{recent};
        user.coinBase = coins;
        user.imperialPointsBase = points;
        user.commandPointBase = commandPoints;
        // With 0 troops there still is a cohort, but it has no men to fight.
        const Cohort_FormationSetup cohort{.troopType = TroopTypes::Legionary, .currentOccupancy = numTroops};
        changeLegion([&](Legion& legion) { legion.formations = std::vector{cohort}; });
        auto& panel = desk->canvas.open<PnlSelectInCityTargetToAttack>(kLegionID, reply);
        const ui::Item content(&panel.fader(), "mainPanel/Content");
        ui::Item(content, "leftSide/lines").call("tap", 0);
        const ui::Button launch(content, "rightSide/btnLaunchAttack");
        // The button isn't locked in any of the cases. What is lacking is told by a question,
        // which the player may overrule.
        EXPECT_EQ(launch.value("reason").toString(), "");
        launch.press();
        EXPECT_EQ(takeQuestion(desk->canvas) != "", isConfirmed) << coins << " " << points << " " << numTroops;
        // The next case opens a new panel with its own reply and balances.
        panel.DestroyPanel();
    }
}

/// The suburb of the legion's home moves there, as in a relocation, and leaves the same things behind.
TEST_F(EmpireMapTest, occupyingNamesWhatTheMoveEndsAndLeavesBehind)
{
    player->scenes.OpenEmpireMap();
    const PreAttackCity_ReturnData reply{.thisShardID = findPlace(isCityInOuterEmpire)};
    // The legion has arrived already, so the march to this city isn't among those that the move
    // ends.
    moveLegionTo(reply.thisShardID);
    player->user.cityData = {{.thisShardID = city, .allowedProvinceLevel = kOuterEmpire}};
    grantResearch(player->user, Researches::CityAttack_Capture, 1);
    // The starting point is free of losses, so what the panel names later stems from the entries
    // added below.
    EXPECT_EQ(ui::describeLossesOfMove(*player, city, reply.thisShardID), "") << "the legion is there already";
    constexpr int kPoints = 37;
    // Each entry stands for one expected text: the claim for its 37 points, the collector for
    // cargoes that are lost, the legion inside a sacred space for a visit, the one bound for
    // `nearPlace` for a march, and the ship for goods that arrive at the former home.
    player->things.places.at(nearPlace).claims.push_back({.claimerShardID = city, .numIPs = kPoints});
    player->user.Player::explorers.push_back(
        {.ShardID = city, .State = ExplorerStates::Collect, .EndDate = DateTime::maximum()});
    player->user.Player::legions.push_back(
        {.legionID = kLegionID + 1, .homeShard = city, .currentShard = findPlace(isSacredSpace)});
    player->user.Player::legions.emplace_back(Legion{.legionID = kLegionID + 2, .homeShard = city}).destShard =
        nearPlace;
    player->things.ships.push_back({.DestShardID = city, .TradeType = EmpireTradeTypes::FromNodeToCity});
    auto& panel = desk->canvas.open<PnlSelectInCityTargetToAttack>(kLegionID, reply);
    const ui::Label info(&panel.fader(), "mainPanel/Content/rightSide/imgStoneRecess/info/txtAttackInfo");
    const std::string text = info.text().toStdString();
    using namespace Loc::EmpireMap;
    for (const std::string& loss :
         {key_MovingEndsOffice(), key_CollectorsReturnEmpty(), key_MovingEndsMarches(), key_MovingEndsVisit(),
          std::to_string(kPoints), fill(key_MovingLeavesShips(), {player->empire.nameOf(city)})})
        EXPECT_THAT(text, HasSubstr(loss));
}

TEST_F(EmpireMapTest, leadsFromOtherCitiesToTheOwnOneThatWasShownLast)
{
    const int64_t secondHome = findOtherCity();
    player->user.cityData = {{.ID = 0, .thisShardID = city}, {.ID = 1, .thisShardID = secondHome}};
    // The order is the point: the second suburb is shown, then a foreign city, then the map. The
    // map must return to the second suburb, neither staying with the foreign city nor falling back
    // to the first suburb.
    player->scenes.changeShard(secondHome);
    player->scenes.changeShard(findPlace(isCityInOuterEmpire));
    player->scenes.OpenEmpireMap();
    EXPECT_EQ(player->game.PlayingShardID, secondHome);
}

TEST_F(EmpireMapTest, housesThatNeedMoreResearchAreNamed)
{
    player->scenes.OpenEmpireMap();
    // Bruno has a single house, in the fourth bracket, and Clara has none. At the first level of
    // the research his house is out of reach, so he gets the hint about research, while for Clara
    // there is nothing to take at any level.
    PreAttackCity_ReturnData reply{.thisShardID = findPlace(isCityInOuterEmpire)};
    reply.targets = {{.username = "Bruno", .userID = 8, .rank = 30, .houseBrackets = {{0, 0, 0, 1, 0, 0}}},
                     {.username = "Clara", .userID = 9, .rank = 30, .houseBrackets = {{0, 0, 0, 0, 0, 0}}}};
    moveLegionTo(reply.thisShardID);
    changeLegion([&](Legion& legion) { legion.homeShard = reply.thisShardID; });
    grantResearch(player->user, Researches::CityAttack_CaptureBuilding, 1);
    auto& panel = desk->canvas.open<PnlSelectInCityTargetToAttack>(kLegionID, reply);
    const ui::Item lines(&panel.fader(), "mainPanel/Content/leftSide/lines");
    std::vector<std::string> reasons;
    // The rows of this list point to records of the type CityAttackPlayerLine, so the cast is
    // right only for this list. The reasons come in the order of the targets.
    for (const auto& row : ui::RowsModel::of(lines).contents().rows)
        reasons.push_back(static_cast<const CityAttackPlayerLine*>(row.record)->reason);
    using namespace Loc::General;
    EXPECT_THAT(reasons, testing::ElementsAre(key_ResearchRequired(), key_NoTargets()));
}

TEST_F(EmpireMapTest, claimingIsExplainedOnlyWhereItIsPossible)
{
    player->scenes.OpenEmpireMap();
    moveLegionTo(city);
    player->user.imperialPointsCap = 10;
    // Must precede the search for `farTown`. As long as the strongholds hold out, `nearPlace`
    // can't be claimed either, and the two places wouldn't differ.
    dominateStrongholds();
    const int64_t farTown = findPlace([&](const MapDefinitionData& node) {
        return ShardIdentifier::isResourceShard(node.shardID) &&
               !canClaimFrom(player->things.places, *map, city, node.shardID);
    });
    ASSERT_GT(farTown, 0);
    // In neither place is there anyone to help, so a friend's march is doubted at both. The text
    // points to a claim as an enemy only for `nearPlace`, which the city can reach.
    for (const int64_t place : {nearPlace, farTown}) {
        openOrders().askHowToMarch(place);
        const auto& question = *desk->canvas.find<BehaviourPnlMoveToCity>();
        const std::string friendText = question.fader().property("friendText").toString().toStdString();
        EXPECT_THAT(friendText, HasSubstr(Loc::EmpireMap::key_NobodyToHelp()));
        EXPECT_EQ(friendText.find(Loc::EmpireMap::key_ClaimAsEnemy()) != std::string::npos, place == nearPlace);
    }
    EXPECT_EQ(readPlace(*player, nearPlace).attackNote, Loc::EmpireMap::key_ClaimNeedsLegion());
    // With a limit of 0, no points can be claimed at all. The advice about research must therefore
    // replace the one to send a legion.
    player->user.imperialPointsCap = 0;
    const std::string needsResearch =
        adviseToRaiseLimit(ErrorCodes::ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NOT_ENOUGH_IP, player->user);
    EXPECT_EQ(readPlace(*player, nearPlace).attackNote, needsResearch) << "a legion would come in vain";
    const int64_t otherCity = findOtherCity();
    player->things.highestClaims = {{.claimerShardID = otherCity, .targetShardID = nearPlace, .numIPs = 5}};
    EXPECT_EQ(readPlace(*player, nearPlace).attackerShardID, otherCity);
}

/// Without the answer the player wouldn't see what the city has already paid for a place, and would pay again.
TEST_F(EmpireMapTest, claimsAreRequestedAgainAfterALostAnswer)
{
    player->scenes.OpenEmpireMap();
    ASSERT_TRUE(http.isAsked());
    // A lost call is given up instead of being sent again by the client's own repetition, so the
    // next request must come from news.
    player->calls.repeatTime = 0s;  // lost calls aren't repeated
    // Giving up one call may let another one follow, so several rounds are allowed. The bound of
    // ten keeps the test from running forever if the client never stops asking.
    for (int i = 0; i < 10 && http.isAsked(); ++i) {
        http.loseAnswers();
        player->update();
    }
    ASSERT_FALSE(http.isAsked()) << "the client has given up";
    receiveNews();
    EXPECT_TRUE(http.isAsked());
    http.agree();
    receiveNews();
    // After a successful answer, further news must not cause the same request again.
    EXPECT_FALSE(http.isAsked());
}

TEST_F(EmpireMapTest, newsWaitsWhileAPlacesPageIsOpen)
{
    player->scenes.OpenEmpireMap();
    // The message is held back while the page is open, not discarded: closing the page shows it
    // again.
    desk->canvas.news.tell("A new hut.");
    EXPECT_TRUE(isMessageShown(desk->canvas));
    auto& page = desk->canvas.open<PnlEmpireCity>(nearPlace);
    EXPECT_FALSE(isMessageShown(desk->canvas)) << "the message would cover the page";
    page.OnCustomClose();
    EXPECT_TRUE(isMessageShown(desk->canvas));
}

TEST_F(EmpireMapTest, theMarchQuestionWarnsOfLateArrivals)
{
    player->scenes.OpenEmpireMap();
    player->things.write([&](Things& things) {
        const DateTime now = player->serverClock.getCurrentSystemTime();
        // Barbarians strike after a pause at the place: these do so in a second.
        const DateTime arrival = now + 1s - GameSettings::INVASION_SPAWNER_InvasionPauseDuration * 1s;
        things.places.at(nearPlace).ownerShardID = city;
        things.places.invasions = {{.NumberArmies = 1, .DestShard = nearPlace, .EndDate = arrival}};
    });
    moveLegionTo(city);
    openOrders().askHowToMarch(nearPlace);
    const auto& question = *desk->canvas.find<BehaviourPnlMoveToCity>();
    const QString friendText = question.fader().property("friendText").toString();
    EXPECT_EQ(friendText, ui::Text(fill(Loc::EmpireMap::key_LegionComesTooLate(), {"1s"})));
    // Compares only the text in front of the first placeholder, because the filled-in values
    // depend on the length of the march. If a text has no placeholder, find() returns npos and the
    // whole text is compared.
    const auto hasNote = [](const std::string& text) { return HasSubstr(text.substr(0, text.find("{0}"))); };
    EXPECT_THAT(readPlace(*player, nearPlace).attackNote, hasNote(Loc::EmpireMap::key_TooFarToHelp()));
    // The same barbarians now arrive in a day, which leaves the legion enough time.
    player->things.places.invasions.front().EndDate = player->serverClock.getCurrentSystemTime() + 24h;
    EXPECT_THAT(readPlace(*player, nearPlace).attackNote, hasNote(Loc::EmpireMap::key_InTimeToHelp()));

    // A link in the question's text leads to a research and closes the question.
    const ui::Item label = desk->canvas.make("Label", &question.fader());
    const std::string link = "Research:" + std::to_string(toInt(Researches::Fish_Warehouse_storage));
    EXPECT_TRUE(ui::Rich().follow(label.get(), ui::Text(link)));
    EXPECT_TRUE(question.isPanelClosing());
    EXPECT_TRUE(desk->canvas.findOpen("BehaviourPnlResearch"));
}

TEST_F(EmpireMapTest, aSacredSpacesPageSendsTheLegionThere)
{
    int64_t inOwnProvince = -1;
    int64_t elsewhere = -1;
    for (const auto& [xyID, node] : map->mapData)
        if (isSacredSpace(node)) {
            // The reference selects which of the two variables is written. The last space of each
            // sort remains, which is enough, as any of them will do.
            int64_t& found = node.provinceID == map->provinceOf(city) ? inOwnProvince : elsewhere;
            found = node.shardID;
        }
    ASSERT_TRUE(inOwnProvince > 0 && elsewhere > 0);
    player->scenes.OpenEmpireMap();
    auto& page = desk->canvas.open<PnlEmpireCity>(inOwnProvince);
    const ui::Button march(&page.fader(), "mainPanel/Content/BottomButtonsSection/btnSendLegion");
    EXPECT_FALSE(march.isShown()) << "there is no legion yet";
    moveLegionTo(city);
    // Besides choosing another place, this makes the open page read the state again, now with the
    // legion in the city.
    page.SetSelected(elsewhere);
    EXPECT_TRUE(march.isShown());
    march.press();
    EXPECT_FALSE(desk->canvas.find<BehaviourPnlMoveToCity>()) << "only legions of its own province may enter";
    page.SetSelected(inOwnProvince);
    EXPECT_TRUE(march.isShown());
    march.press();
    EXPECT_TRUE(desk->canvas.find<BehaviourPnlMoveToCity>());

    // The legion stands in front of the space. The same button now offers to enter it instead of a
    // march.
    moveLegionTo(inOwnProvince);
    auto& reopened = desk->canvas.open<PnlEmpireCity>(inOwnProvince);
    const ui::Button enter(&reopened.fader(), "mainPanel/Content/BottomButtonsSection/btnSendLegion");
    EXPECT_EQ(enter.value("text").toString(), ui::Text(Loc::Tooltips::key_LegionUIEnterLocationTitle()));
    enter.press();
    EXPECT_NE(messageText(desk->canvas), "") << "the next visit is only possible after four hours";
    // A legion inside has `currentShard` set, while start and goal are -1. With start and goal
    // still set, it would seem to stand in front of the entrance.
    changeLegion([inOwnProvince](Legion& legion) {
        legion.currentShard = inOwnProvince;
        legion.startShard = legion.destShard = -1;
    });
    // Selecting the same place again makes the page read the changed legion.
    reopened.SetSelected(inOwnProvince);
    EXPECT_FALSE(enter.isShown()) << "the legion is inside already";
}

TEST(EmpireNames, coverNeitherArmiesNorEachOther)
{
    constexpr double kWindowHeight = 1080;
    constexpr size_t kFarthest = 4;  // kNameSteps: 180
    const QPointF caere(1243, 1191);
    const QPointF sutrium(1248, 1207);
    const QPointF senaGallica(1297, 1296);
    // Where armies stand beside a place, in units of the map
    const QPointF friends(5.4, -4.8);
    const QPointF enemies(-5.4, -4.8);
    const NameSpot beneath{.down = 26};
    const NameSpot above{.north = 8};
    const NameSpot besideArmy{.down = 26, .east = -kBesideArmy};
    const NameSpot beneathArmies{.north = -kBeneathArmies, .down = 14};
    // Tried in this order. For Caere, friends occupy the spot beneath, so the name goes above. The
    // enemies of Sutrium stand at (1242.6, 1202.2), 11 units north of Caere, and take that spot
    // too, so the name moves beside the army. With enemies at Caere as well, it goes beneath the
    // armies. At Sena Gallica, it is the name of Pisaurum that bars the spot above.
    const NameSpot spots[] = {beneath, above, besideArmy, beneathArmies};
    const PlacedName pisaurum{.place = {1285, 1309}, .halfWidth = 50, .step = kFarthest, .spot = beneath};
    const struct {
        QPointF place;
        std::vector<QPointF> armies;
        NameSpot free;
    } cases[] = {{caere, {}, beneath},
                 {caere, {sutrium + enemies}, beneath},
                 {caere, {caere + friends}, above},
                 {caere, {caere + friends, sutrium + enemies}, besideArmy},
                 {caere, {caere + friends, caere + enemies, sutrium + enemies}, beneathArmies},
                 {senaGallica, {}, beneath},
                 {senaGallica, {senaGallica + friends}, besideArmy}};
    for (const auto& [place, armies, free] : cases) {
        // The name starts at the farthest step. The check below that the step is unchanged shows
        // that another spot was found instead of hiding the name from afar.
        PlacedName name{.place = place, .halfWidth = 28, .step = kFarthest};
        findFreeSpot(name, spots, armies, {&pisaurum, 1}, kWindowHeight);
        EXPECT_EQ(name.spot, free) << place.x() << ", armies: " << armies.size();
        EXPECT_EQ(name.step, kFarthest);
    }
    // The names need 50 + 28 = 78 pixels between their centres, and the places are 10 units apart.
    // With 1080 pixels for the height of the view, 180 units give 10 * 6 = 60 pixels, which is too
    // little, while 125 units give 86. With a single spot to choose from, the step has to give
    // way.
    PlacedName neighbour{.place = pisaurum.place + QPointF(10, 0), .halfWidth = 28, .step = kFarthest};
    findFreeSpot(neighbour, {&beneath, 1}, {}, {&pisaurum, 1}, kWindowHeight);
    EXPECT_EQ(kNameSteps[neighbour.step], 125) << "from farther away, the names would touch";
}

/// The player's own city can be the nearest one with other players.
TEST_F(EmpireMapTest, aCityWithoutPlayersNamesTheNearestOnes)
{
    player->user.userID = kUserID;
    const int64_t ostia = map->getShardIDFromXY(ShardIdentifier::makeXYID(1249, 1180));
    const int64_t caere = map->getShardIDFromXY(ShardIdentifier::makeXYID(1243, 1191));
    // Evaluated anew at each call, since the residents change between the checks.
    const auto neighbours = [&] { return readPlace(*player, ostia).neighbours; };
    // SetUp() has given `city` three residents. They would be found as the nearest players and
    // spoil the count for Caere.
    player->things.places.at(city).residents.clear();
    player->user.cityData = {{.thisShardID = caere}};
    // At first the player is alone in Caere. The own presence doesn't count as company, so no city
    // is named until another user lives there.
    player->things.places.at(caere).residents.emplace_back().userID = kUserID;
    EXPECT_EQ(neighbours(), Loc::EmpireMap::key_NorInCitiesAround());
    player->things.places.at(caere).residents.emplace_back().userID = kUserID + 1;
    EXPECT_EQ(neighbours(), fill(Loc::EmpireMap::key_NearestPlayersLiveIn(), {"Caere"}));
}

TEST_F(EmpireMapTest, theButtonToAnOwnerNamesTheCity)
{
    const int64_t owner = findPlace(isCityInOuterEmpire);
    player->empire.setOwner(nearPlace, owner);
    player->scenes.OpenEmpireMap();
    const ui::Item page(&desk->canvas.open<PnlEmpireCity>(nearPlace).fader());
    const ui::Item button(page, "mainPanel/Content/ControlOrDefenseSection/def/btnViewOwner");
    EXPECT_EQ(button.value("hint").toString().toStdString(), player->empire.nameOf(owner));
}

TEST_F(EmpireMapTest, anAnswerChangesThePlaceOfItsRequest)
{
    moveLegionTo(nearPlace);
    // Points to spend beyond the regular balance. Together with the player's residence in the city
    // that owns the place, they make the button for a point usable.
    player->user.imperialPointsOverflow = 50;
    player->things.places.at(city).residents.emplace_back().userID = player->user.userID;
    constexpr int kDefence = 10;  // imperial points
    player->empire.setOwner(nearPlace, city, kDefence);
    player->scenes.OpenEmpireMap();
    auto& panel = desk->canvas.open<PnlEmpireCity>(nearPlace);
    const auto ownerOf = [&](int64_t shardID) { return readPlace(*player, shardID).ownerShardID; };
    ASSERT_EQ(ownerOf(nearPlace), city);
    const int64_t otherTown = findOtherTown();
    const auto sendPoint = [&] {
        ui::Button(&panel.fader(), "mainPanel/Content/ControlOrDefenseSection/contIPAndClaim/BtnSpendIP").press();
    };
    const auto receiveAnswer = [&] {
        http.agree();
        player->update();
    };
    sendPoint();
    // The page shows another town when the answer arrives. The point must go to the place for
    // which it was sent: the defence of `nearPlace` rises from 10 to 11, and the other town stays
    // without an owner.
    panel.SetSelected(otherTown);
    receiveAnswer();
    EXPECT_LT(ownerOf(otherTown), 1) << "it still has no owner";
    EXPECT_EQ(readPlace(*player, nearPlace).defence, kDefence + 1);

    player->user.imperialPointsOverflow = 50;  // the answer contained no balances
    panel.SetSelected(nearPlace);
    sendPoint();
    // The panel is gone before the answer comes, so the handler must not depend on it. The second
    // point raises the defence to 12.
    panel.DestroyPanel();
    receiveAnswer();
    EXPECT_EQ(readPlace(*player, nearPlace).defence, kDefence + 2) << "even if the page has closed";
}

TEST_F(EmpireMapTest, theResultOfACaptureIsToldEvenIfThePageHasClosed)
{
    moveLegionTo(nearPlace);
    // The capture needs a hostile legion at the place, the player as a resident of its home,
    // dominated strongholds and a claim. Each line of this preparation serves one of these
    // conditions.
    changeLegion([](Legion& besieger) { besieger.hostile = true; });
    Places& places = player->things.places;
    places.at(city).residents.emplace_back().userID = kUserID;
    dominateStrongholds();
    places.at(nearPlace).claims.push_back({.claimerShardID = city, .numIPs = 1000});
    player->scenes.OpenEmpireMap();
    auto& panel = desk->canvas.open<PnlEmpireCity>(nearPlace);
    ui::Button(&panel.fader(), "mainPanel/Content/BottomButtonsSection/BtnAttemptCapture").press();
    pressAnswer(desk->canvas);
    // The order is confirmed first and the panel destroyed before the answer, so the message must
    // come from something that outlives the page.
    panel.DestroyPanel();
    http.agree();  // the order was valid, but another city has claimed more
    player->update();
    EXPECT_EQ(messageText(desk->canvas), Loc::General::key_CaptureFailed());
}

TEST_F(EmpireMapTest, barbariansThreatenUntilTheyHaveStruck)
{
    player->user.Player::legions.emplace_back();  // of a lost suburb, so it can't come to help
    ClientInvasionData army{.NumberArmies = 1, .DestShard = nearPlace};
    player->things.places.at(nearPlace).ownerShardID = city;
    // Waiting barbarians are still going to strike, so the page calls for a legion. After their
    // attack the danger is over, and the call must vanish although they still stand there.
    for (const InvasionStates state : {InvasionStates::Waiting, InvasionStates::WaitingAfterVillageIPAttack}) {
        army.State = state;
        player->things.places.invasions = {army};
        const bool callsForHelp =
            readPlace(*player, nearPlace).attackNote.ends_with(Loc::EmpireMap::key_SendLegionAsFriend());
        EXPECT_EQ(callsForHelp, state == InvasionStates::Waiting);
    }
    army.State = InvasionStates::Waiting;
    // An end in the future means that they are still marching. The page already warns of them.
    army.EndDate = player->serverClock.getCurrentSystemTime() + 1min;
    player->things.places.invasions = {army};
    const PlacePage page = readPlace(*player, nearPlace);
    EXPECT_EQ(page.attack, fill(Loc::Battles::key_BarbariansNearPlace(), {page.name})) << "they are on their way";
    EXPECT_THAT(page.attackNote, testing::EndsWith(Loc::EmpireMap::key_SendLegionAsFriend()));
    // Without an end they stand at the place again. Now one army is set against 3 points, which
    // the text names in this order.
    army.EndDate = {};
    player->things.places.invasions = {army};
    player->things.places.at(nearPlace).captureIPs = 3;
    const std::string pointsText = fill(Loc::EmpireMap::key_PointsHoldThePlace(), {"1", "3"});
    EXPECT_THAT(readPlace(*player, nearPlace).attackNote, HasSubstr(pointsText));
    // Without an owner there is nobody to be helped, so the advice changes to what the barbarians
    // mean for the place itself.
    player->things.places.at(nearPlace).ownerShardID = -1;
    EXPECT_THAT(readPlace(*player, nearPlace).attackNote,
                testing::EndsWith(Loc::EmpireMap::key_BarbariansKeepThePlace()));
}

TEST_F(EmpireMapTest, anEmptiedVillageTellsWhenToComeBack)
{
    const int64_t village = player->empire.map()->settlementLocations.front().shardID;
    Place& place = player->things.places.at(village);
    place.cargoes = 0;
    for (const bool isKnown : {false, true}) {
        // A time in the past says nothing about the next cargoes, so the hint must do without a
        // time. With three hours to go, it names them.
        place.nextRestock = player->serverClock.getCurrentSystemTime() + (isKnown ? 3h : -3h);
        // Binding the reference to a member of the returned page keeps the whole temporary page
        // alive until the end of the loop's body.
        const std::string& hint = readPlace(*player, village).hint;
        EXPECT_THAT(hint, testing::StartsWith(Loc::EmpireMap::key_VillageReplenishing()));
        EXPECT_EQ(hint.find("3h") != std::string::npos, isKnown) << hint;
    }
}

TEST_F(EmpireMapTest, theThreatToAPlaceIsTheSameForAllSuburbs)
{
    const int64_t otherSuburb = findOtherCity();
    player->user.cityData = {{.thisShardID = city}, {.thisShardID = otherSuburb}};
    player->things.places.at(nearPlace).ownerShardID = city;
    const DateTime now = player->serverClock.getCurrentSystemTime();
    // Barbarians who arrived a minute ago and ones who will arrive in a minute. In both cases the
    // page must not depend on which suburb is selected.
    for (const DateTime arrival : {now - 1min, now + 1min}) {
        player->things.places.invasions = {
            {.NumberArmies = 1, .DestShard = nearPlace, .EndDate = arrival, .State = InvasionStates::Waiting}};
        player->game.PlayingShardID = city;
        const PlacePage forOwner = readPlace(*player, nearPlace);
        player->game.PlayingShardID = otherSuburb;
        const PlacePage forOther = readPlace(*player, nearPlace);
        EXPECT_EQ(std::pair(forOther.attack, forOther.attackNote), std::pair(forOwner.attack, forOwner.attackNote));
    }
}

TEST_F(EmpireMapTest, aSiegeIsShownToAllSuburbsOfTheOwner)
{
    const int64_t otherSuburb = findOtherCity();
    // The besieger must come from a city that is neither of the player's suburbs, otherwise it
    // would be one of the own legions.
    const int64_t besiegersCity = findPlace([&](const MapDefinitionData& node) {
        return ShardIdentifier::isPlayerShard(node.shardID) && node.shardID != city && node.shardID != otherSuburb;
    });
    player->user.cityData = {{.thisShardID = city}, {.thisShardID = otherSuburb}};
    Place& place = player->things.places.at(nearPlace);
    place.ownerShardID = city;
    place.captureIPs = 9;
    // A fort at 1 percent is as weak as it can be without being beaten, and the legion still
    // counts as a besieger. At 0 it would guard nothing.
    Legion besieger{.legionID = kLegionID + 1, .homeShard = besiegersCity, .hostile = true, .fortHealthPercent = 1};
    besieger.startShard = besieger.destShard = nearPlace;
    player->things.places.legions = {besieger};
    // Without a claim, the page can only speak of enemy legions. With one, it names the claimer's
    // city instead. The claim stays in the data, so this case has to be the second.
    for (const bool hasClaim : {false, true}) {
        if (hasClaim)
            player->things.highestClaims = {{.claimerShardID = besiegersCity, .targetShardID = nearPlace, .numIPs = 5}};
        for (const int64_t selected : {city, otherSuburb}) {
            player->game.PlayingShardID = selected;
            const PlacePage page = readPlace(*player, nearPlace);
            EXPECT_EQ(page.attackerShardID, hasClaim ? besiegersCity : -1);
            EXPECT_EQ(page.attack == Loc::General::key_EnemyLegions(), !hasClaim);
        }
    }
}

TEST_F(EmpireMapTest, aBesiegedPlacesPageTellsWhetherItIsGuarded)
{
    player->user.cityData.emplace_back().thisShardID = city;
    player->things.places.at(nearPlace).ownerShardID = city;
    Legion besieger{.legionID = kLegionID + 1, .homeShard = findOtherCity(), .hostile = true, .fortHealthPercent = 1};
    besieger.startShard = besieger.destShard = nearPlace;
    player->things.places.legions = {besieger};
    using namespace Loc::EmpireMap;
    // Only a legion in front of the place with a standing fort guards it. The other cases differ
    // from that one in a single point each: it is at home, its fort is at 0, or it is inside the
    // place.
    const struct {
        int64_t legionAt;
        bool isInside;
        int fortHealth;
        std::string advice;
    } cases[] = {{city, false, 100, key_SendLegionAsFriend()},
                 {nearPlace, false, 100, key_GuardHoldsThePlace()},
                 {nearPlace, false, 0, key_BeatenLegionGuardsNothing()},
                 {nearPlace, true, 100, key_LegionInsideGuardsNothing()}};
    for (const auto& sample : cases) {
        // Starts each case with a fresh legion, so that neither the health nor the stay inside is
        // carried over from the case before.
        moveLegionTo(sample.legionAt);
        changeLegion([&](Legion& legion) {
            legion.fortHealthPercent = sample.fortHealth;
            if (sample.isInside) legion.currentShard = nearPlace;
        });
        const PlacePage page = readPlace(*player, nearPlace);
        EXPECT_EQ(page.attack, Loc::General::key_EnemyLegions());
        EXPECT_THAT(page.attackNote, testing::EndsWith(sample.advice));
    }
}

TEST_F(EmpireMapTest, aClaimMustReachThatOfAnotherBesieger)
{
    player->scenes.OpenEmpireMap();
    dominateStrongholds();
    player->user.imperialPointsCap = 100;
    moveLegionTo(nearPlace);
    changeLegion([](Legion& besieger) { besieger.hostile = true; });
    const int64_t otherCity = findOtherCity();
    player->things.places.at(nearPlace).claims = {{.claimerShardID = city, .numIPs = 30}};
    player->things.highestClaims = {{.claimerShardID = otherCity, .targetShardID = nearPlace, .numIPs = 45}};
    const PlacePage page = readPlace(*player, nearPlace);
    // The rival's 45 points less the own 30. The page must compare with the highest claim of
    // others, not just with the defence of the place.
    EXPECT_EQ(page.missing, 15);
    EXPECT_THAT(page.attackNote, HasSubstr(player->empire.nameOf(otherCity)));
}

TEST_F(EmpireMapTest, aSiegeWearsDownAnOwnedPlaceToItsLastPoint)
{
    moveLegionTo(nearPlace);
    changeLegion([](Legion& besieger) { besieger.hostile = true; });
    // The siege is read from the legions at the places, not from the player's list alone. The copy
    // must be taken after the change to hostile, otherwise a friend would stand there.
    player->things.places.legions = {*player->user.legions.getLegion(kLegionID)};
    Place& place = player->things.places.at(nearPlace);
    // A place without an owner loses nothing. An owned one with 9 points loses 2 in twelve hours,
    // but with 2 points only 1, because a siege leaves the last point.
    const struct {
        int64_t owner;
        int points;
        const char* loss;
    } cases[] = {{-1, 9, ""}, {findOtherTown(), 9, "  (-2 / 12h)"}, {findOtherTown(), 2, "  (-1 / 12h)"}};
    for (const auto& [owner, points, loss] : cases) {
        place.ownerShardID = owner;
        place.captureIPs = points;
        const std::string note = readPlace(*player, nearPlace).ownerNote;
        // Cuts out the part with the loss. If there is none, find() returns npos, and min() turns
        // it into the length, so that substr() yields an empty string. Given npos, it would throw.
        EXPECT_EQ(note.substr(std::min(note.size(), note.find("  ("))), loss);
    }
    // A single point can't be worn down any further, yet the page must go on warning the owner.
    place.captureIPs = 1;
    player->things.places.at(nearPlace).ownerShardID = city;
    EXPECT_EQ(readPlace(*player, nearPlace).attack, Loc::General::key_EnemyLegions()) << "the place may still be taken";
}

TEST_F(EmpireMapTest, aLegionHeldByBarbariansSaysWhere)
{
    player->user.cityData.emplace_back().thisShardID = city;
    const int64_t otherTown = findOtherTown();
    // Both towns belong to the player's city. So the goal allows a march as a friend, and only the
    // barbarians at the legion's present place can prevent it.
    for (const int64_t owned : {nearPlace, otherTown}) player->things.places.at(owned).ownerShardID = city;
    player->things.places.invasions = {{.NumberArmies = 1, .DestShard = nearPlace, .State = InvasionStates::Waiting}};
    moveLegionTo(nearPlace);
    player->scenes.OpenEmpireMap();
    openOrders().askHowToMarch(otherTown);
    const auto* question = desk->canvas.find<BehaviourPnlMoveToCity>();
    ASSERT_TRUE(question);
    const auto textOf = [&](const char* property) {
        return question->fader().property(property).toString().toStdString();
    };
    // The reason must name the place where the legion is held and not the goal of the march.
    EXPECT_THAT(textOf("friendReason"), HasSubstr(player->empire.nameOf(nearPlace)));
    EXPECT_EQ(textOf("enemyText"), Loc::EmpireMap::key_OnlyAsFriend()) << "the player's own place can't be claimed";
}

TEST_F(EmpireMapTest, theNumberBelowAnArmyHasAHint)
{
    // The same number means different things: for a single legion it counts places for cohorts,
    // for a group or for barbarians it counts armies. So 5 at a lone legionary are cohorts, and 2
    // at a group are armies.
    const auto hintFor = [](const char* kind, int count, bool isGroup) {
        return describeCount({.figure = kind, .count = count, .isGroup = isGroup});
    };
    EXPECT_EQ(hintFor("legionary", 5, false), "Places for cohorts: 5");
    EXPECT_EQ(hintFor("legionary", 2, true), "Armies: 2");
    EXPECT_EQ(hintFor("barbarian", 16, false), "Armies: 16");
    EXPECT_EQ(hintFor("barbarian", 1, false), "") << "no number is written";
    EXPECT_EQ(hintFor("ship", 5, false), "Places for cohorts: 5") << "a legion at sea";
    EXPECT_EQ(hintFor("pirates", 16, false), "Armies: 16");
    EXPECT_EQ(describeCount({.figure = "legionary", .count = 5, .isEnemy = true}), "Enemy\nPlaces for cohorts: 5");
}

TEST_F(EmpireMapTest, aLegionsHintTellsAboutTroopsAndFort)
{
    moveLegionTo(nearPlace);
    const auto hint = [&] {
        // Empty also if there isn't exactly one traveller. The first check expects a text and
        // thereby proves that the legion is on the map.
        const auto looks = travellers();
        return looks.size() == 1 ? describeCount(looks.front()) : "";
    };
    const std::string noTroops = explainRefusal(ErrorCodes::ERROR_CODE_PRE_BATTLE__NO_ARMY);
    EXPECT_EQ(hint(), noTroops);
    // One cohort with three men is enough for the note about missing troops to vanish. As the
    // legion has no plan for a fort yet, nothing else is told.
    changeLegion([](Legion& legion) { legion.formations.emplace().emplace_back().currentOccupancy = 3; });
    EXPECT_EQ(hint(), "");
    changeLegion([](Legion& legion) {
        legion.legionFortPlans.emplace().setupData = battle::writeFortPlan(battle::defaultCityPlans());
    });
    // The 100 percent come from moveLegionTo(). Without a plan, the same health isn't mentioned.
    EXPECT_EQ(hint(), "Marching fort: 100%");
}

TEST_F(EmpireMapTest, theBannerOfAMarchingLegionShowsItsNameGoalAndHouse)
{
    // Makes the player a member of the alliance to which SetUp() gave the house of Mars. The
    // banner finds its god in this way.
    player->things.alliances.alliances.front().members.emplace(1).front().UserID = kUserID;
    player->scenes.OpenEmpireMap();
    moveLegionTo(city);
    changeLegion([this](Legion& legion) {
        legion.legionNameID = 3;
        // A goal other than the start, together with a time of arrival, turns the standing legion
        // into a marching one.
        legion.destShard = nearPlace;
        legion.arrivalTime = player->serverClock.getCurrentSystemTime() + 1h;
    });
    const ui::Item banner(&openOrders().fader(), "LegionBanner");
    EXPECT_EQ(banner.value("god").toInt(), toInt(SenateGods::Mars));
    const std::string text = banner.value("subHeading").toString().toStdString();
    EXPECT_THAT(text, HasSubstr(GetLegionName(3) + "\n"));
    EXPECT_THAT(text, HasSubstr(player->empire.nameOf(nearPlace)));
}

TEST_F(EmpireMapTest, aMissingAttackIsExplained)
{
    moveLegionTo(nearPlace);
    // The own legion isn't hostile and stands at the same place, so both are on the same side. At
    // `city` there is no legion of the player, and the reason changes to that.
    MoveableSpriteData ally{.objectType = MMVO::LEGION, .endShardID = nearPlace};
    EXPECT_EQ(whyNoAttack(*player, ally), Loc::EmpireMap::key_OnTheSameSide());
    ally.endShardID = city;
    EXPECT_EQ(whyNoAttack(*player, ally), Loc::EmpireMap::key_NoLegionToAttackWith());

    const std::string deserted = Loc::EmpireMap::key_NobodyToAttack();
    // The residents from SetUp() still live in the city. The next check can therefore owe its
    // result only to their removal.
    EXPECT_NE(whyUseless(city, /*timeOfMarch=*/0s), deserted);
    player->things.places.at(city).residents.clear();
    EXPECT_EQ(whyUseless(city, /*timeOfMarch=*/0s), deserted);
}

TEST_F(EmpireMapTest, aMarchIsUselessWhereTheResearchedPrizeCantBeWon)
{
    player->user.researches = {{{}, Researches::CityAttack_CaptureBuilding, /*level=*/4}};
    // whyUseless() takes this member as the home of the legion, so it must be changed before the
    // calls below.
    city = findPlace(isCityInOuterEmpire);  // the legion's home
    const int64_t cityInItaly = findPlace([](const MapDefinitionData& node) {
        return node.provinceLevel < kOuterEmpire && ShardIdentifier::IsPlayerCityType(node.type);
    });
    // One resident in each city, so that neither is refused for being deserted and the level of
    // the research alone decides.
    for (const int64_t target : {city, cityInItaly}) player->things.places.at(target).residents.resize(1);
    EXPECT_EQ(whyUseless(city, /*timeOfMarch=*/0s), "");
    EXPECT_THAT(whyUseless(cityInItaly, /*timeOfMarch=*/0s), HasSubstr(Loc::General::key_ResearchRequired()));
}

TEST_F(EmpireMapTest, aLegionBeforeACityTellsWhyItCantAttack)
{
    const int64_t foreignCity = findOtherCity();
    moveLegionTo(foreignCity);
    // The result has three meanings: nullopt if there is nobody to attack, an empty string if the
    // attack is possible, and otherwise the reason against it.
    const auto refusal = [this] { return whyNoCityAttack(*player, *player->user.legions.getLegion(kLegionID)); };
    EXPECT_EQ(refusal(), std::nullopt) << "nobody lives there";
    player->things.places.at(foreignCity).residents.emplace_back().userID = kUserID + 1;
    EXPECT_EQ(refusal(), Loc::EmpireMap::key_GuardsCantAttack());
    changeLegion([](Legion& legion) { legion.hostile = true; });
    EXPECT_EQ(refusal(), "");
    // The same legion as the player's, but under another user and not hostile, which makes it a
    // guard of the city.
    Legion guard = *player->user.legions.getLegion(kLegionID);
    guard.UserID = kUserID + 1;
    guard.hostile = false;
    player->things.places.legions = {guard};
    EXPECT_EQ(refusal(), Loc::EmpireMap::key_CityIsGuarded());
    // The guard is still there. The legion's own ruined fort takes precedence, since the player
    // must repair it in any case.
    changeLegion([](Legion& legion) { legion.fortHealthPercent = -40; });
    EXPECT_EQ(refusal(), Loc::General::key_RepairFortToAttack());
}

TEST_F(EmpireMapTest, aMarchToASacredSpaceThatStaysShutIsDoubted)
{
    const int64_t space = findPlace(isSacredSpace);
    constexpr auto kUntilNextVisit = GameSettings::SACRED_SPACES_REENTRY_PERIOD_HOURS * 1h;
    player->user.lastSacredSpaceExit = player->serverClock.getCurrentSystemTime();
    // What counts is the time of arrival. A march that ends one minute before the space opens is
    // in vain, while one that lasts exactly the whole period arrives in time.
    EXPECT_FALSE(whyUseless(space, kUntilNextVisit - 1min).empty());
    EXPECT_EQ(whyUseless(space, kUntilNextVisit), "");
    // The period has passed by now, so even a short march is accepted. This is the state from
    // which the next case departs.
    clock.now += kUntilNextVisit;
    EXPECT_EQ(whyUseless(space, /*timeOfMarch=*/1min), "");
    const Legion inside{.legionID = kLegionID, .currentShard = space};
    player->user.legions.setLocalUserLegion(inside);
    player->user.lastSacredSpaceExit = player->serverClock.getCurrentSystemTime();  // as long as a legion is inside
    EXPECT_EQ(whyUseless(space, /*timeOfMarch=*/1min),
              explainRefusal(ErrorCodes::ERROR_CODE_MOVE_LEGION__SACRED_SPACES_ATTACK_TOO_SOON));
    EXPECT_EQ(whyUseless(space, kUntilNextVisit), "");
    // Other legions occupy every lane. Now even a march that is long enough finds no room.
    player->things.places.at(space).lanes.assign(kLanesOfASacredSpace, /*legionID=*/9);
    EXPECT_FALSE(whyUseless(space, kUntilNextVisit).empty()) << "every lane is taken";
}

TEST_F(EmpireMapTest, aPageOffersAMarchUnlessTheLegionIsThere)
{
    dominateStrongholds();
    const int64_t space = findPlace(isSacredSpace);
    // It may open before the legion arrives.
    player->things.places.at(space).strongholdNextInvasion = player->serverClock.getCurrentSystemTime() + 1h;
    // Each place is tried with the legion at home and with the legion in front of it. The place
    // itself stays the same, so the difference can come only from where the legion is.
    for (const int64_t place : {nearPlace, space}) {
        moveLegionTo(city);
        EXPECT_TRUE(readPlace(*player, place).canSendLegion) << place;
        moveLegionTo(place);
        EXPECT_FALSE(readPlace(*player, place).canSendLegion) << place;
    }
}

/// The time of its visit would pass without a battle.
TEST_F(EmpireMapTest, aLegionInRuinsEntersASacredSpaceOnlyIfThePlayerConfirms)
{
    const int64_t space = findPlace(isSacredSpace);
    player->serverClock.setCurrentSystemTime(kStart);
    player->scenes.OpenEmpireMap();
    // The sound fort comes first and must not cause a question. moveLegionTo() replaces the legion
    // in each pass, and the ring is destroyed afterwards, so the second pass starts anew with a
    // beaten one.
    for (const int health : {100, -40}) {
        moveLegionTo(space);
        changeLegion([&](Legion& legion) { legion.fortHealthPercent = health; });
        auto& ring = openOrders();
        ring.enter();
        EXPECT_EQ(desk->canvas.findOpen<ui::BehaviourQuestionPanel>() != nullptr, health < 0);
        ring.DestroyPanel();
    }
}

TEST_F(EmpireMapTest, playersWithSeveralCitiesSeeWhereAnImportGoes)
{
    const std::string nameOfCity = player->empire.nameOf(city);
    ASSERT_FALSE(nameOfCity.empty());
    // The loop adds one suburb in each pass. With a single one, the general name is enough; with
    // two, the name of the city is needed to tell the wharves apart.
    for (const std::string& name : {Loc::General::key_Wharves(), nameOfCity}) {
        player->user.cityData.emplace_back().thisShardID = city;
        EXPECT_EQ(nameOfWharves(*player, city), name);
    }
}

TEST_F(EmpireMapTest, goodsUnderWayNeedRoomInTheStore)
{
    const Commodities goods = player->empire.GetVillageMapDataFromShardID(nearPlace)->CommodityType();
    ASSERT_GT(toInt(goods), 0);
    player->user.cityData = {{.thisShardID = city}};
    // The store holds 20 of 120, so it has room for 100: a load of 100 passes without a warning,
    // and 101 is too much.
    ResourceShardParentInfo store{.ownerShardID = city};
    store.commodities[size_t(goods)] = 20;
    store.commodityCaps[size_t(goods)] = 120;
    player->user.stocks.import(city, store);
    EXPECT_EQ(warnOfLosses(readPlace(*player, nearPlace), 100), "");
    EXPECT_EQ(warnOfLosses(readPlace(*player, nearPlace), 101), fill(Loc::EmpireMap::key_StoreTakesOnly(), {"100"}));
    const DateTime now = player->serverClock.getCurrentSystemTime();
    const Explorer party{.ShardID = city,
                         .State = ExplorerStates::Return,
                         .CommodityType = goods,
                         .AmountRemaining = 80,
                         .EndDate = now + 1h};
    Explorer arrived = party;  // stays in the list until the server sends a new list
    arrived.EndDate = now - 1h;
    player->user.Player::explorers = {party, arrived};
    // The returning party brings 80, which leaves room for 20. The other party has arrived an hour
    // ago and must not be counted, otherwise there would be no room at all.
    EXPECT_EQ(warnOfLosses(readPlace(*player, nearPlace), 20), "");
    EXPECT_EQ(warnOfLosses(readPlace(*player, nearPlace), 21),
              fill(Loc::EmpireMap::key_OthersFillTheStore(), {"100", "80"}));
}

TEST_F(EmpireMapTest, landHasItsOwnersColour)
{
    const QColor ownColour = landColour(player->empire, player->user, ShardIdentifier::getXYID(city));
    const QColor freeColour = landColour(player->empire, player->user, ShardIdentifier::getXYID(nearPlace));
    EXPECT_NE(ownColour, freeColour);
    // The colour follows from the city's alliance and its house. The factor demands that red
    // clearly outweighs green without fixing an exact shade.
    EXPECT_GT(ownColour.red(), ownColour.green() * 1.3) << "the red of Mars";
    player->empire.setOwner(nearPlace, city);
    EXPECT_NE(landColour(player->empire, player->user, ShardIdentifier::getXYID(nearPlace)), freeColour);
}

TEST_F(EmpireMapTest, bordersMatchOnBothSides)
{
    const GroundShapes shapes(*map);
    // The coordinates are compared exactly, without a tolerance. Both zones must use the very same
    // numbers for a shared border, as even a tiny difference could let a gap show between them.
    std::set<std::tuple<size_t, float, float>> points;  // all points with their zone
    for (size_t zone = 0; zone < shapes.zones().size(); ++zone)
        for (const GroundShapes::Point& point : shapes.zones()[zone].points) points.emplace(zone, point.x, point.y);
    int inner = 0;  // edges between two zones
    int torn = 0;   // ends of a border that the zone on the other side lacks
    for (const GroundShapes::Edge& edge : shapes.edges()) {
        // A negative number means that no zone lies on the other side, so there is nothing to
        // compare.
        if (edge.beyond < 0) continue;
        ++inner;
        for (const GroundShapes::Point& end : {edge.a, edge.b})
            if (!points.contains({edge.beyond, end.x, end.y})) ++torn;
    }
    // Without a lower bound, the check for torn borders would also pass if no edges were found at
    // all.
    EXPECT_GT(inner, 10'000);
    EXPECT_EQ(torn, 0);
    // The triangles cover each zone exactly once: their areas add up to the area within the provinces' outlines.
    double triangles = 0;
    // Each edge contributes half the cross product of its ends, which is the signed area of its
    // triangle with the origin. Around the square from (1, 0) to (2, 1), the products 0, 2, 1 and
    // -1 add up to 2, and half of that is its area of 1.
    double outlines = 0;
    for (const GroundShapes::Zone& zone : shapes.zones()) {
        if (zone.provinceID < 0) continue;
        // Each three indices into `points` form a triangle. Its area is taken without a sign, so
        // overlapping triangles make the sum too large and gaps make it too small.
        for (size_t i = 0; i < zone.triangles.size(); i += 3) {
            const QPointF a = zone.points[zone.triangles[i]];
            const QPointF b = zone.points[zone.triangles[i + 1]] - a;
            const QPointF c = zone.points[zone.triangles[i + 2]] - a;
            triangles += std::abs(cross(b, c)) / 2;
        }
    }
    const auto isProvince = [&](int zone) { return zone >= 0 && shapes.provinceOf(zone) >= 0; };
    for (const auto& [a, b, zone, beyond] : shapes.edges()) {
        // An edge with a province on both sides or on neither isn't part of the outline.
        if (isProvince(zone) == isProvince(beyond)) continue;
        const double areaFromOrigin = cross(a, b) / 2;
        // The edge runs around its own `zone`. If the province lies beyond it, the direction is
        // reversed for the province, so the area is subtracted.
        outlines += isProvince(zone) ? areaFromOrigin : -areaFromOrigin;
    }
    // The ratio allows for rounding in many small triangles. A gap and an overlap of the same size
    // would cancel each other out here, but the torn borders are counted separately.
    EXPECT_NEAR(triangles / outlines, 1, 1e-4);
}

TEST_F(EmpireMapTest, searchFindsPlacesProvincesAndPlayers)
{
    player->user.names.setUserNames({{77, "Romilius"}, {78, "Varro 10"}, {79, "Varro 2"}});
    // Returns just the texts of the results, in the order in which the player would see them.
    const auto find = [&](const std::string& text) {
        return partOfEach(searchEmpire(player->empire, player->user.names, text), &EmpireMapSearchResult::textString);
    };
    // Capitals don't matter, and places and players are found by the same search. A superset is
    // enough, as other names on the map may contain these letters, too.
    EXPECT_THAT(find("ROM"), testing::IsSupersetOf({"Roma", "Romilius"}));
    // The English name leads to Roma, while Tauromenium is found because its own name contains
    // these letters in the middle.
    EXPECT_THAT(find("rome"), testing::ElementsAre("Roma", "Tauromenium")) << "as it is called in English";
    EXPECT_THAT(find("latium"), testing::Contains("Latium"));
    EXPECT_THAT(find("varro"), testing::ElementsAre("Varro 2", "Varro 10"));  // numbers are compared by value
    // A number finds the place with this ID, though the result shows its name.
    EXPECT_THAT(find(std::to_string(city)), testing::ElementsAre(player->empire.nameOf(city)));
    EXPECT_EQ(find("a").size(), 40) << "no more are shown";
    EXPECT_THAT(find(""), testing::IsEmpty());
}

}
