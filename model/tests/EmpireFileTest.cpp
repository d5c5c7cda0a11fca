/*
 * Checks that the state of an empire survives being written to bytes and read back, in selected
 * format versions from 23 to 66. someStatus() and someChanges() supply the data, and contextOf()
 * supplies the version, the player's city, the time and the types of places, which have to be the
 * same for writing and reading. A file is either complete or a difference from the image of an
 * earlier status. For a difference, imageAfter() first rebuilds the image from that base, and only
 * then can readStatus() read it; the changes come straight from the opened parts. Further tests
 * cut and damage the bytes.
 */
#include "model/empire/EmpireFile.h"

#include "base/Find.h"
#include "base/Record.h"
#include "base/tests/Flipped.h"
#include "model/politics/Senate.h"
#include "model/rules/PlaceOfType.h"

#include <gtest/gtest.h>

#include <algorithm>

using EmpireFile::Context;
using EmpireFile::Kind;

namespace {

constexpr int kWorldID = 7;
const DateTime kNow = DateTime::fromText("2030-01-01T12:00:00").value();

/// A place of each kind, by its x coordinate.
enum { kCity = 1, kTown, kCapital, kStronghold, kSacredSpace, kVillage };
const std::map<int, ShardType> kTypes = {{kCity, ShardType::PLAYER_LEVEL_1_MAINLAND},
                                         {kTown, ShardType::RESOURCE_Wood},
                                         {kCapital, ShardType::TRADE},
                                         {kStronghold, ShardType::BARB_STRONGHOLD_2_INNER},
                                         {kSacredSpace, ShardType::SACRED_SPACE_2_MAINLAND},
                                         {kVillage, ShardType::SETTLEMENT1_3}};

// Works only for the x coordinates in kTypes; at() throws for others.
int64_t shard(int x) { return placeOfType(kTypes.at(x), {x, 100}, kWorldID); }
int64_t user(int number) { return ShardIdentifier::encodeUserID(kWorldID, ShardIdentifier::SYSTEM_TYPE_LIVE, number); }

Context contextOf(int32_t version)
{
    // The type is found from x alone, which is enough because each kind has an x of its own. An
    // unknown x throws, so the test with damaged files replaces this function.
    return {version, shard(kCity), kNow, [](int32_t xyID) { return kTypes.at(ShardIdentifier::getXPos(xyID)); }};
}

EmpireStatus someStatus()
{
    EmpireStatus status;
    for (const auto& [x, type] : kTypes) {
        // The village is added to the settlements below instead of the nodes.
        if (x == kVillage) continue;
        EmpireMapShardStatus& node = status.empireMap.emplace_back();
        node.shardID = shard(x);
        node.ownershardID = x == kTown ? shard(kCity) : -1;
        // Numbers derived from x differ between the nodes, so data that ends up at the wrong node
        // is noticed: the town has 2 huts and level 20, the stronghold 4 and 40.
        node.numHutsDestroyed = int16_t(x);
        node.cityLevel = 10 * x;
        node.strongholdDominated = x == kStronghold;
        node.strongholdPacified = x == kStronghold;
        node.captureIPs = 100;
        if (x == kTown) {
            node.captureProtectionExpiry = kNow + 1min;
            node.IPDecayCount = 3;
            // Differs from the 60 seconds above, so that two swapped times can't pass unnoticed.
            node.nextIPDecay = kNow + 90s;
            node.claimerShardID = shard(kCity);
            node.claimerIPs = 17;
        }
        if (x == kStronghold) node.strongholdNextInvasion = kNow + 1000s;
    }
    // The first node is the city, since the map is walked in ascending order of x. The value is
    // above 32'767 and would turn negative in a signed 16-bit field.
    status.empireMap[0].gloryLevel = 60'000;
    auto& occupants = status.occupancyData[shard(kCity)];
    occupants.resize(2);
    for (ShardOccupancyData& occupant : occupants) occupant.shardID = shard(kCity);
    occupants[0].rank = 5;
    occupants[0].userID = user(77);
    occupants[1].forumSlot = 7;
    occupants[1].rank = 6;
    occupants[1].userID = user(-5);  // the sign has to survive
    status.tradeNodeData.emplace_back().shardID = shard(kCapital);
    status.tradeNodeData.front().commodityLevels[1] = 4000;
    status.tradeNodeData.front().commodityStates[2] = 1;
    status.settlements.emplace_back().SettlementID = shard(kVillage);
    status.settlements.front().OwningShardID = shard(kCity);
    status.settlements.front().NextRestock = kNow;
    status.settlements.front().ProtectionExpires = kNow + 5s;
    status.downtimeStart = kNow + 1h;
    status.numRoundsPerEpoch = {6, 5};
    status.gloryPerRound = {1000, 2000};
    // Above 65'535, so 16 bits would cut it off.
    status.tributeHall[4].currentAmount = 70'000;
    // The last vote count, 300, doesn't fit into one byte.
    status.tributeHallVotes4 = {1, 2, 300};
    return status;
}

EmpireChanges someChanges()
{
    EmpireChanges changes;
    changes.houses.resize(kNumGods);
    changes.houses[2].DuxName = "Livia";
    changes.houses[2].GloryMultiplier = 1.5f;
    Legion& legion = changes.legions.emplace_back();
    legion.UserID = user(77);
    legion.legionID = 9;
    legion.startShard = shard(kCity);
    // This and the percentage below are negative to check that signs survive.
    legion.destShard = -1;
    legion.fortHealthPercent = -3;
    legion.arrivalTime = kNow;
    // The bit lies beyond the lower 32, so an ID stored in too few bytes would come back as 0. The
    // operand has to be an int64_t, as an int can't be shifted that far.
    changes.tradeShipments.emplace_back().ShipmentID = int64_t{1} << 60;
    changes.explorers.emplace_back().ExplorersID = 4;
    // Explorer 5 is only listed as existing and has no entry above, so the two lists can't be
    // derived from each other.
    changes.existingExplorers = {4, 5};
    // The reference stays valid because no further alliance is added; the same goes for the legion
    // above.
    Alliance& alliance = changes.alliances.emplace_back();
    alliance.name = "Gens Iulia";
    alliance.members.emplace().emplace_back().UserID = user(77);
    changes.existingAlliances = {alliance.AllianceID};
    changes.userNames = {{user(77), "Livia"}, {user(-5), "Marcus"}};
    changes.invasionMarkersInfo.emplace_back().numWaves = 4;
    changes.invasions.emplace_back().DestShard = shard(kTown);
    changes.senateMap.resize(2);
    changes.senateMap[0].nodeID = 5;  // in the circle
    changes.senateMap[0].daysInCircle = 12;
    changes.senateMap[1].nodeID = 1030;
    changes.senateMap[1].researchLevel = Senate::kEmptySeat;
    changes.senateAntechamber.emplace_back().userID = user(3);
    changes.shields = {{user(77), {1, 2, 3, 4, 5, 0}}};
    changes.activeProvinces = {48, 3};
    changes.latestGloryRoundInfo.emplace().officers.emplace_back().allianceName = "Gens Iulia";
    return changes;
}

/// Returns a file with the difference between the image `base` and a new status.
Bytes writeAfter(const Bytes& base, const EmpireStatus& status, const EmpireChanges& changes, const Context& context)
{
    // The tests hand the base image to imageAfter() themselves, so nothing here looks it up by
    // this number.
    constexpr int64_t kBaseNumber = 20;
    // Later differences start from the new status.
    return writeDifference(status, changes, context, base, kBaseNumber, /*refreshBase=*/true);
}

TEST(EmpireFile, readsWhatItWritesInAllVersionsAndRejectsCutFiles)
{
    for (const int32_t version : {23, 24, 25, 28, 35, 36, 41, 42, 44, 46, 48, 50, 52, 55, 59, 63, 66})
        for (const Kind kind : {Kind::Complete, Kind::Difference}) {
            const Context context = contextOf(version);
            // The base is written with the same context as the file, since the layout of an image
            // depends on the version.
            const Bytes base = writeStatus(EmpireStatus(), context);
            const Bytes file = kind == Kind::Complete ? writeComplete(someStatus(), someChanges(), context)
                                                      : writeAfter(base, someStatus(), someChanges(), context);
            const auto parts = EmpireFile::open(file);
            ASSERT_TRUE(parts && parts->kind == kind && parts->version == version) << version;
            // A complete file contains its image as it is. For a difference, value() throws if the
            // image can't be rebuilt, which fails the test.
            const Bytes image = kind == Kind::Complete ? parts->status : EmpireFile::imageAfter(base, *parts).value();

            EmpireStatus status;
            EmpireChanges changes;
            ASSERT_TRUE(readStatus(image, context, status)) << version;
            ASSERT_TRUE(readChanges(parts->changes, context, kind, changes)) << version;
            // The first round trip drops what the version doesn't support; the second one changes nothing.
            EXPECT_TRUE(writeStatus(status, context) == image) << version;
            const auto rewritten =
                EmpireFile::open(kind == Kind::Complete ? writeComplete(status, changes, context)
                                                        : writeAfter(base, status, changes, context));
            EXPECT_TRUE(rewritten->changes == parts->changes) << version;

            // Each shorter prefix has to be refused, even one that lacks a single byte. These
            // calls may leave partly read data in status and changes, so the comparisons above
            // have to come first. ASSERT ends the test at the first failure instead of reporting
            // thousands.
            for (size_t size = 0; size < image.size(); ++size)
                ASSERT_FALSE(readStatus(std::span(image).first(size), context, status))
                    << version << " cut at " << size;
            for (size_t size = 0; size < parts->changes.size(); ++size)
                ASSERT_FALSE(readChanges(std::span(parts->changes).first(size), context, kind, changes))
                    << version << " cut at " << size;
            // Differences end with a time that isn't used when reading.
            const size_t unusedBytes = kind == Kind::Difference && version >= 41 ? sizeof(DateTime::ticks) : 0;
            // Cuts within that unused time aren't tried, since the file could still be opened
            // without it.
            for (size_t size = 0; size < file.size() - unusedBytes; ++size)
                ASSERT_FALSE(EmpireFile::open(std::span(file).first(size))) << version << " cut at " << size;
        }
}

TEST(EmpireFile, toleratesDamagedFiles)
{
    Context context = contextOf(EmpireFile::kNewestVersion);
    const Bytes base = writeStatus(EmpireStatus(), context);
    const Bytes file = writeAfter(base, someStatus(), someChanges(), context);
    const auto parts = EmpireFile::open(file);
    ASSERT_TRUE(parts);
    const Bytes image = EmpireFile::imageAfter(base, *parts).value();
    // A damaged file can name places that don't exist.
    context.typeOf = [](int32_t xyID) {
        // A damaged position can have an x that isn't in the table. The function of contextOf()
        // would throw there; this one falls back to a type.
        return valueFor(kTypes, ShardIdentifier::getXPos(xyID), ShardType::OLD_PLAYER);
    };

    // Any result is fine, as long as nothing crashes.
    EmpireStatus status;
    EmpireChanges changes;
    // Each round damages the image at one position. The status is reused, so the reader also has
    // to cope with an object that already holds data from earlier rounds.
    for (size_t i = 0; i < image.size(); ++i) (void)readStatus(flipped(image, i), context, status);
    for (size_t i = 0; i < parts->changes.size(); ++i)
        (void)readChanges(flipped(parts->changes, i), context, Kind::Difference, changes);
    // Some damaged files still open. Their difference is then applied to the intact base, which
    // tests imageAfter() with wrong contents.
    for (size_t i = 0; i < file.size(); ++i)
        if (const auto opened = EmpireFile::open(flipped(file, i))) (void)EmpireFile::imageAfter(base, *opened);
}

// The round trip above compares output with output and would miss a field that both the writer and
// the reader leave out. This test compares what was read with what was sent.
TEST(EmpireFile, newestVersionStoresAllFields)
{
    const Context context = contextOf(EmpireFile::kNewestVersion);
    const auto parts = EmpireFile::open(writeComplete(someStatus(), someChanges(), context));
    EmpireStatus status;
    EmpireChanges changes;
    ASSERT_TRUE(readStatus(parts->status, context, status) &&
                readChanges(parts->changes, context, Kind::Complete, changes));

    const EmpireStatus sent = someStatus();
    for (size_t i = 0; i < sent.empireMap.size(); ++i) {
        EmpireMapShardStatus expected = sent.empireMap[i];
        // someStatus() gives all nodes 100 points, but only claimable places get them back; the
        // others read as 0.
        if (!ShardIdentifier::isClaimableShard(expected.shardID)) expected.captureIPs = 0;  // isn't stored
        EXPECT_EQ(toJson(status.empireMap[i]), toJson(expected));
    }
    EXPECT_EQ(status.occupancyData.at(shard(kCity))[1].userID, user(-5));
    EXPECT_EQ(toJson(status.settlements.front()), toJson(sent.settlements.front()));
    EXPECT_EQ(status.tributeHallVotes4, sent.tributeHallVotes4);
    // someStatus() doesn't set the winning house, so this checks that -1 comes back with its sign.
    EXPECT_EQ(status.lastGloryRoundWinningHouse, -1);

    const EmpireChanges sentChanges = someChanges();
    EXPECT_EQ(toJson(changes.legions.front()), toJson(sentChanges.legions.front()));
    EXPECT_EQ(toJson(changes.alliances.front()), toJson(sentChanges.alliances.front()));
    EXPECT_EQ(changes.userNames, sentChanges.userNames);
    EXPECT_EQ(changes.shields, sentChanges.shields);
    EXPECT_EQ(changes.senateMap[0].daysInCircle, 12);
    EXPECT_EQ(changes.houses[2].GloryMultiplier, 1.5f);
}

// A round trip would also pass if the writer and the reader agreed on another order, so this test
// looks at the bytes themselves.
TEST(EmpireFile, storesRoundsOfAllEpochsBeforeGlory)
{
    const EmpireStatus status{
        .currentEpoch = 3, .numRoundsPerEpoch = {6, 5}, .gloryPerRound = {1000, 2000}, .lastGloryRoundWinningHouse = 4};
    const Bytes image = writeStatus(status, contextOf(EmpireFile::kNewestVersion));
    // The epoch, the number of entries, the rounds of each epoch, the glory of each (four bytes), the winning house
    const Bytes written = {3, 2, 6, 5, 0xE8, 3, 0, 0, 0xD0, 7, 0, 0, 4};
    // The search finds the sequence wherever it lies, so data before it may change. Numbers have
    // their lowest byte first: 1000 is 0x3E8 and appears as 0xE8, 3, 0, 0. An empty result would
    // mean that it wasn't found.
    EXPECT_FALSE(std::ranges::search(image, written).empty());
}

}
