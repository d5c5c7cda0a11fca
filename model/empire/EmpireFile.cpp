#include "model/empire/EmpireFile.h"

#include "base/ByteStream.h"
#include "base/Delta.h"
#include "base/Gzip.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <limits>

namespace EmpireFile {

namespace {

constexpr size_t longestSection = 256 << 20;
constexpr size_t numCommodities = 50;
constexpr int numForumSlots = 16;

/// Reads or writes, so that each field of the file is told once, for both.
class Fields {
public:
    Fields(const Context& context, ByteReader& in) : context(context), m_in(&in) {}
    Fields(const Context& context, ByteWriter& out) : context(context), m_out(&out) {}

    const Context& context;
    bool isReading() const { return m_in; }
    bool failed() const { return m_in && m_in->failed(); }
    bool since(int32_t version) const { return context.version >= version; }

    template <class T> void uint8(T& value) { number<uint8_t>(value, &ByteReader::uint8, &ByteWriter::uint8); }
    template <class T> void int16(T& value) { number<int16_t>(value, &ByteReader::int16, &ByteWriter::int16); }
    template <class T> void int32(T& value) { number<int32_t>(value, &ByteReader::int32, &ByteWriter::int32); }
    void int8(int32_t& value)
    {
        uint8(value);
        value = static_cast<int8_t>(value);
    }
    void uint16(int32_t& value)
    {
        if (!isReading()) value = std::clamp(value, 0, 0xFFFF);
        int16(value);
        value &= 0xFFFF;
    }
    void int64(int64_t& value)
    {
        if (m_in) value = m_in->int64();
        else m_out->int64(value);
    }
    void boolean(bool& value)
    {
        if (m_in) value = m_in->boolean();
        else m_out->boolean(value);
    }
    void date(DateTime& value)
    {
        if (m_in) value = m_in->date();
        else m_out->date(value);
    }
    void text(std::string& value)
    {
        if (m_in) value = m_in->text();
        else m_out->text(value);
    }

    /// Seconds from now. 0 stands for no date where `zeroIsNone`.
    void seconds(DateTime& value, bool zeroIsNone = false)
    {
        const DateTime none;
        int32_t away = 0;
        if (!isReading() && value != none) {
            const int64_t exact = (value.ticks - context.now.ticks) / DateTime::ticksPerSecond;
            away = int32_t(
                std::clamp<int64_t>(exact, std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max()));
        }
        int32(away);
        if (isReading()) value = zeroIsNone && away == 0 ? none : context.now.plusSeconds(away);
    }

    /// A place, told by its key on the map; -1 and 0 stand for themselves.
    void node(int64_t& shardID)
    {
        int32_t key = shardID == -1 ? -1 : ShardIdentifier::getXYID(shardID);
        int32(key);
        if (!isReading()) return;
        shardID = key;
        if (key == -1 || key == 0) return;
        const int64_t known = context.knownShardID;
        shardID = ShardIdentifier::createIdentifier(ShardIdentifier::getWorldID(known), ShardIdentifier::getXPos(key),
                                                    ShardIdentifier::getYPos(key), context.typeOf(key),
                                                    ShardIdentifier::getSystem(known));
    }

    void user(int64_t& userID)
    {
        int32_t number = ShardIdentifier::getBaseUserIDfromFullUserID(userID);
        int32(number);
        if (isReading())
            userID = ShardIdentifier::createFullUserIDFrombaseUserIDAndKnownShardID(number, context.knownShardID);
    }

    void bytes(Bytes& value)
    {
        int32_t size = int32_t(value.size());
        int16(size);
        if (isReading()) value.resize(isCredible(size) ? size_t(size) : 0);
        for (uint8_t& byte : value) uint8(byte);
    }

    /// A count, which takes as many bytes as `count` says, and as many elements. A count that the file can't hold fails
    /// before anything is made room for.
    template <class T, class Element>
    void list(std::vector<T>& values, void (Fields::*count)(int32_t&), Element element)
    {
        int32_t size = int32_t(values.size());
        (this->*count)(size);
        if (isReading()) {
            values.clear();
            if (!isCredible(size)) return;
            values.resize(size_t(size));
        }
        for (T& value : values) {
            element(value);
            if (failed()) return;
        }
    }
    template <class T, class Element> void list(std::vector<T>& values, Element element)
    {
        list(values, &Fields::int32<int32_t>, element);
    }

    template <class Value, class Each> void users(std::map<int64_t, Value>& values, Each each)
    {
        int32_t size = int32_t(values.size());
        int32(size);
        if (!isReading()) {
            for (auto& [userID, value] : values) {
                int64_t id = userID;
                user(id);
                each(value);
            }
            return;
        }
        values.clear();
        if (!isCredible(size)) return;
        for (int32_t i = 0; i < size && !failed(); ++i) {
            int64_t id = 0;
            user(id);
            each(values[id]);
        }
    }

    void fail()
    {
        if (m_in) m_in->fail();
    }

private:
    template <class Wire, class T, class Read, class Write> void number(T& value, Read read, Write write)
    {
        if (m_in) value = static_cast<T>((m_in->*read)());
        else (m_out->*write)(static_cast<Wire>(value));
    }
    bool isCredible(int32_t size)
    {
        const bool isCredible = size >= 0 && size_t(size) <= m_in->remaining();
        if (!isCredible) fail();
        return isCredible;
    }

    ByteReader* m_in = nullptr;
    ByteWriter* m_out = nullptr;
};

// ---- The places

void occupants(Fields& file, std::vector<ShardOccupancyData>& occupants, int64_t shardID)
{
    ShardOccupancyData slots[numForumSlots];
    for (ShardOccupancyData& slot : slots) slot.rank = -1;  // empty
    for (const ShardOccupancyData& occupant : occupants)
        if (occupant.forumSlot >= 0 && occupant.forumSlot < numForumSlots) slots[occupant.forumSlot] = occupant;

    occupants.clear();
    for (int16_t i = 0; i < numForumSlots; ++i) {
        file.int16(slots[i].rank);
        file.user(slots[i].userID);
        slots[i].forumSlot = i;
        slots[i].shardID = shardID;
        if (slots[i].rank >= 0) occupants.push_back(slots[i]);
    }
}

/// How a stronghold stands rides on the number of its fallen huts.
void huts(Fields& file, EmpireMapShardStatus& node)
{
    constexpr int32_t dominated = 10'000, pacified = 30'000;
    int32_t coded = node.numHutsDestroyed + (node.strongholdPacified    ? pacified
                                             : node.strongholdDominated ? dominated
                                                                        : 0);
    file.int16(coded);
    if (!file.isReading()) return;
    node.strongholdPacified = coded >= pacified;
    node.strongholdDominated = coded >= dominated;
    node.numHutsDestroyed = int16_t(coded - (node.strongholdPacified    ? pacified
                                             : node.strongholdDominated ? dominated
                                                                        : 0));
}

void claims(Fields& file, EmpireMapShardStatus& node)
{
    const bool isOwned = node.ownershardID != -1 && node.ownershardID != 0;
    file.int32(node.captureIPs);
    file.seconds(node.captureProtectionExpiry, true);
    if (!isOwned) node.captureProtectionExpiry = {};
    if (file.since(42) || !isOwned) {
        file.int16(node.IPDecayCount);
        file.seconds(node.nextIPDecay);
        if (!isOwned || node.IPDecayCount < 0) {
            node.IPDecayCount = 0;
            node.nextIPDecay = {};
        }
    }
    if (!file.since(46)) return;
    file.node(node.claimerShardID);
    file.int32(node.claimerIPs);
}

void place(Fields& file, EmpireMapShardStatus& node, std::map<int64_t, std::vector<ShardOccupancyData>>& occupancy)
{
    using namespace ShardIdentifier;
    file.node(node.shardID);
    const bool isCity = isPlayerShard(node.shardID);
    const bool isStronghold = isBarbarianStrongholdShard(node.shardID);
    const bool isSacred = isSacredSpaceShard(node.shardID);

    if (isCity || isSacred) file.int16(node.activePlayers);
    file.node(node.ownershardID);
    file.int16(node.numCommodities);
    file.int16(node.numPlayerCanExit);
    huts(file, node);
    file.int32(node.cityLevel);
    file.int32(node.allianceID);
    if (isClaimableShard(node.shardID)) claims(file, node);
    if (isCity) {
        file.uint16(node.gloryLevel);
        occupants(file, occupancy[node.shardID], node.shardID);
    }
    if (isStronghold && file.since(40)) file.seconds(node.strongholdNextInvasion, true);
    if (isSacred && file.since(53)) file.date(node.strongholdNextInvasion);
    if ((isStronghold || isResourceShard(node.shardID)) && file.since(60)) file.boolean(node.barbPresence);
}

void tradeNode(Fields& file, TradeNodeData& node)
{
    file.node(node.shardID);
    node.xyID = ShardIdentifier::getXYID(node.shardID);
    node.commodityLevels.resize(numCommodities);
    node.commodityStates.resize(numCommodities);
    for (int32_t& level : node.commodityLevels) file.int32(level);
    if (file.since(36))
        for (uint8_t& state : node.commodityStates) file.uint8(state);
}

void settlement(Fields& file, Settlements& settlement)
{
    file.node(settlement.SettlementID);
    file.node(settlement.OwningShardID);
    file.int16(settlement.CommodityType);
    file.int32(settlement.AmountCargoesRemaining);
    int32_t restock = settlement.NextRestock == DateTime()
                          ? -1
                          : int32_t((settlement.NextRestock.ticks - file.context.now.ticks) / DateTime::ticksPerSecond);
    file.int32(restock);
    if (file.isReading()) settlement.NextRestock = restock < 0 ? DateTime() : file.context.now.plusSeconds(restock);
    file.int32(settlement.CaptureIPs);
    file.seconds(settlement.ProtectionExpires, true);
    if (settlement.OwningShardID == -1) settlement.ProtectionExpires = {};
    if (!file.since(46)) return;
    file.node(settlement.claimerShardID);
    file.int32(settlement.claimerIPs);
}

void epochs(Fields& file, EmpireStatus& status)
{
    file.uint8(status.currentEpoch);
    int32_t count = int32_t(std::min(status.numRoundsPerEpoch.size(), status.gloryPerRound.size()));
    file.uint8(count);
    status.numRoundsPerEpoch.resize(size_t(count));
    status.gloryPerRound.resize(size_t(count));
    for (int32_t& rounds : status.numRoundsPerEpoch) file.uint8(rounds);
    for (int32_t& glory : status.gloryPerRound) file.int32(glory);
    constexpr int32_t highestHouse = 50;
    file.uint8(status.lastGloryRoundWinningHouse);
    if (status.lastGloryRoundWinningHouse > highestHouse) status.lastGloryRoundWinningHouse = -1;
}

void tributeHall(Fields& file, EmpireStatus& status)
{
    for (TributeHallSlot& slot : status.tributeHall) {
        file.uint8(slot.commodity);
        file.int32(slot.startingAmount);
        file.int32(slot.currentAmount);
        file.int32(slot.decrementer);
        file.uint8(slot.collectionCounter);
        file.uint8(slot.collectionCounterTarget);
    }
    file.date(status.tributeHallNextReset);
    if (file.since(61)) file.date(status.tributeHallLastReset);
    for (auto* votes : {&status.tributeHallVotes3, &status.tributeHallVotes4})
        file.list(*votes, &Fields::uint8<int32_t>, [&](int32_t& count) { file.int16(count); });
}

void all(Fields& file, EmpireStatus& status)
{
    file.list(status.empireMap, [&](EmpireMapShardStatus& node) { place(file, node, status.occupancyData); });
    file.list(status.tradeNodeData, [&](TradeNodeData& node) { tradeNode(file, node); });
    file.list(status.settlements, [&](Settlements& its) { settlement(file, its); });
    file.date(status.downtimeStart);
    file.date(status.downtimeEnd);
    if (file.since(64)) file.date(status.gloryRoundEndDate);
    if (file.since(45)) epochs(file, status);
    if (file.since(52)) tributeHall(file, status);
    if (file.since(63)) file.boolean(status.wipeImperialPointsPostEpoch);
}

// ---- Who is on his way

void house(Fields& file, House& house)
{
    file.uint8(house.HouseID);
    uint8_t unused = 0;
    if (!file.since(48)) file.uint8(unused);
    file.int32(house.Points);
    if (file.since(62)) file.int32(house.EpochPoints);
    else house.EpochPoints = house.Points;
    file.uint8(house.RoundsWon);
    if (file.since(56)) file.uint8(house.EpochsWon);
    file.text(house.DuxName);
    int32_t tenths = int32_t(house.GloryMultiplier * 10 + 0.5f);
    if (file.since(65)) file.uint8(tenths);
    if (file.isReading() && file.since(65)) house.GloryMultiplier = float(tenths) / 10;
    if (file.since(66)) file.int32(house.YesterdaysGlory);
}

void legion(Fields& file, Legion& legion)
{
    file.user(legion.UserID);
    file.node(legion.startShard);
    file.node(legion.destShard);
    file.date(legion.arrivalTime);
    file.int32(legion.legionID);
    file.date(legion.startTime);
    file.boolean(legion.hostile);
    file.uint8(legion.healthPercent);
    file.uint8(legion.legionNameID);
    file.int32(legion.AllianceID);
    if (file.since(25)) file.date(legion.battleLockTimeout);
    if (file.since(26)) file.boolean(legion.cancelled);
    if (file.since(32)) file.int8(legion.fortHealthPercent);
    if (file.since(33)) file.uint8(legion.maxCohorts);
    if (file.since(58)) file.int32(legion.empireEnemyLegionID);
}

void shipment(Fields& file, TradeShipment& shipment)
{
    file.int64(shipment.ShipmentID);
    file.node(shipment.SourceShardID);
    file.node(shipment.DestShardID);
    file.int32(shipment.TradeType);
    file.int32(shipment.CommodityType);
    file.int32(shipment.Amount);
    file.date(shipment.StartDate);
    file.date(shipment.ArrivalDate);
}

void explorer(Fields& file, Explorer& explorer)
{
    file.int64(explorer.ExplorersID);
    file.int64(explorer.ShardID);
    file.int64(explorer.SettlementID);
    file.uint8(explorer.State);
    file.int32(explorer.CommodityType);
    file.int32(explorer.AmountRemaining);
    file.date(explorer.StartDate);
    file.date(explorer.EndDate);
    if (file.since(24)) file.user(explorer.UserID);
}

void alliance(Fields& file, Alliance& alliance)
{
    file.int32(alliance.AllianceID);
    file.int16(alliance.HouseID);
    file.int32(alliance.Points_TotalRank);
    file.int32(alliance.NumMembers);
    file.text(alliance.name);
    file.uint8(alliance.alliancePositionWithinHouse);
    file.uint8(alliance.entryRules);
    file.int16(alliance.entryRank);
    if (file.since(55)) {
        if (!alliance.members) alliance.members.emplace();
        file.list(*alliance.members, &Fields::int16<int32_t>, [&](AllianceMember& member) {
            file.user(member.UserID);
            file.int16(member.rank);
            file.uint8(member.positionWithinAlliance);
        });
    }
    if (file.since(57)) file.int32(alliance.houseDuxVoteID);
}

void invasionMarker(Fields& file, ClientInvasionMarkerInfo& marker)
{
    file.int32(marker.invasionMarkerID);
    if (!file.since(50)) {  // two numbers that nobody reads any more
        if (file.since(44)) file.int32(marker.enemyType);
        return;
    }
    file.int32(marker.enemyType);
    if (file.since(54)) file.int32(marker.movementRule);
    file.int32(marker.secondsUntilWave);
    if (file.since(51)) file.int32(marker.secondsWaveOff);
    file.int32(marker.numWaves);
    file.int32(marker.currentWave);
}

void invasion(Fields& file, ClientInvasionData& invasion)
{
    file.int32(invasion.InvasionID);
    file.uint8(invasion.InvasionMarker);
    file.int16(invasion.StartingNumberArmies);
    file.int16(invasion.NumberArmies);
    const auto dropNowhere = [&] {
        if (ShardIdentifier::getXYID(invasion.SourceShard) < 1) invasion.SourceShard = -1;
    };
    dropNowhere();
    file.node(invasion.SourceShard);
    dropNowhere();
    file.node(invasion.DestShard);
    file.date(invasion.StartDate);
    file.date(invasion.EndDate);
    file.uint8(invasion.EnemyType);
    file.int16(invasion.Strength);
    file.uint8(invasion.State);
    if (file.since(34)) file.date(invasion.battleLock);
}

void senateSeat(Fields& file, SenateEmpireData& seat, Kind kind)
{
    constexpr int32_t nowEmpty = 255;
    const auto alliance = [&] {
        if (file.since(39)) file.int32(seat.allianceID);
    };
    file.int16(seat.nodeID);
    file.uint8(seat.researchLevel);
    if (kind == Kind::Difference && seat.researchLevel == nowEmpty) return;
    file.uint8(seat.devotionResearchLevel);
    file.int16(seat.power);
    if (kind == Kind::Complete) alliance();
    file.user(seat.userID);
    if (kind == Kind::Difference) alliance();
    const bool isInCircle = seat.nodeID % 1000 < 6;  // the innermost rows
    if (file.since(49) && isInCircle) file.int16(seat.daysInCircle);
}

void antechamber(Fields& file, EmpireChanges& changes)
{
    file.int16(changes.numSenateAntechamberMembers);
    file.list(changes.senateAntechamber, &Fields::int16<int32_t>, [&](SenateAntechamberData& senator) {
        file.user(senator.userID);
        file.int16(senator.rank);
        file.int16(senator.power);
        file.date(senator.entryDate);
        if (file.since(39)) file.int32(senator.allianceID);
    });
}

void gloryRound(Fields& file, std::optional<GloryRoundEndInfo>& round)
{
    int32_t officers = round ? int32_t(round->officers.size()) : -1;
    file.int16(officers);
    if (officers < 0) return round.reset();
    if (file.isReading()) round.emplace().officers.resize(size_t(officers));
    for (GloryRoundEndMemberInfo& officer : round->officers) {
        file.text(officer.allianceName);
        file.uint8(officer.housePosition);
        file.user(officer.userID);
        file.int16(officer.rank);
    }
    file.uint8(round->houseID);
    file.int32(round->gloryPoints);
    file.uint8(round->roundsWon);
    file.uint8(round->currentEpoch);
    file.date(round->date);
}

void all(Fields& file, EmpireChanges& changes, Kind kind)
{
    const bool isDifference = kind == Kind::Difference;
    file.list(changes.houses, [&](House& its) { house(file, its); });
    file.list(changes.legions, [&](Legion& its) { legion(file, its); });
    file.list(changes.tradeShipments, [&](TradeShipment& its) { shipment(file, its); });
    file.list(changes.explorers, [&](Explorer& its) { explorer(file, its); });
    if (isDifference && file.since(27)) file.list(changes.existingExplorers, [&](int64_t& id) { file.int64(id); });
    file.list(changes.alliances, [&](Alliance& its) { alliance(file, its); });
    if (isDifference && file.since(28)) file.list(changes.existingAlliances, [&](int32_t& id) { file.int32(id); });
    file.users(changes.userNames, [&](std::string& name) { file.text(name); });
    const auto dropOldMarkers = [&] {  // they hold nothing that the map shows
        if (!file.since(50)) changes.invasionMarkersInfo.clear();
    };
    dropOldMarkers();
    if (file.since(29))
        file.list(changes.invasionMarkersInfo, [&](ClientInvasionMarkerInfo& its) { invasionMarker(file, its); });
    dropOldMarkers();
    if (file.since(30)) file.list(changes.invasions, [&](ClientInvasionData& its) { invasion(file, its); });
    if (file.since(35)) {
        int32_t seats = int32_t(changes.senateMap.size());
        file.int32(seats);
        file.uint8(changes.activeGod);
        if (file.isReading()) changes.senateMap.clear();
        for (int32_t i = 0; i < seats && !file.failed(); ++i) {
            if (file.isReading()) changes.senateMap.emplace_back();
            senateSeat(file, changes.senateMap[size_t(i)], kind);
        }
    }
    if (file.since(37)) antechamber(file, changes);
    if (file.since(38)) file.users(changes.shields, [&](Bytes& shield) { file.bytes(shield); });
    if (file.since(47))
        file.list(changes.activeProvinces, &Fields::int16<int32_t>, [&](int32_t& province) { file.int16(province); });
    if (file.since(59)) gloryRound(file, changes.latestGloryRoundInfo);
}

Bytes writeChanges(EmpireChanges changes, const Context& context, Kind kind)
{
    ByteWriter out;
    Fields file(context, out);
    all(file, changes, kind);
    return std::move(out.bytes);
}

void join(Bytes& whole, std::span<const uint8_t> part) { whole.insert(whole.end(), part.begin(), part.end()); }

std::string name(int32_t worldID, int64_t number, const char* ending)
{
    return "/shards/empire/Empire_" + std::to_string(worldID) + "_" + std::to_string(number) + ending;
}

constexpr int32_t fullBase = 2;

}

std::string path(int32_t worldID, int64_t number) { return name(worldID, number, ".empire"); }

std::string basePath(int32_t worldID, const Parts& difference)
{
    return name(worldID, difference.baseNumber, difference.isBaseFull ? ".empireFull" : ".empire");
}

std::optional<Parts> open(std::span<const uint8_t> file)
{
    ByteReader reader(file);
    Parts parts;
    parts.version = reader.int32();
    parts.knownShardID = reader.int64();
    parts.kind = Kind(reader.int32());
    if (parts.kind != Kind::Complete && parts.kind != Kind::Difference) return {};

    int32_t changesAt = 0;
    if (parts.kind == Kind::Difference) {
        parts.refreshBase = reader.boolean();
        parts.baseNumber = reader.int64();
        parts.isBaseFull = reader.int32() == fullBase;
        reader.int32();
    }
    changesAt = reader.int32();
    const int32_t size = reader.int32();
    const Bytes packed = reader.block();
    if (reader.failed() || size < 0 || changesAt < 0 || changesAt > size || size_t(size) > longestSection) return {};

    const auto whole = gunzip(packed, size_t(size));
    if (!whole || whole->size() != size_t(size)) return {};
    parts.status.assign(whole->begin(), whole->begin() + changesAt);
    parts.changes.assign(whole->begin() + changesAt, whole->end());
    return parts;
}

std::optional<Bytes> imageAfter(std::span<const uint8_t> base, const Parts& difference)
{
    // The runs say how long the new image is; places may have come since the base.
    size_t size = 0;
    ByteReader runs(difference.status);
    for (runs.int32(); runs.remaining() > 0 && !runs.failed();) {
        const auto run = static_cast<uint16_t>(runs.int16());
        const size_t count = run & 0x7FFF;
        size += count;
        if (run & 0x8000) runs.skip(count);
    }
    if (runs.failed() || size > longestSection) return {};
    Bytes from(base.begin(), base.end());
    from.resize(size);
    Bytes image(size);
    return applyDelta(difference.status, from, image) ? std::optional(std::move(image)) : std::nullopt;
}

bool readStatus(std::span<const uint8_t> image, const Context& context, EmpireStatus& status)
{
    ByteReader in(image);
    Fields file(context, in);
    all(file, status);
    return !in.failed();
}

bool readChanges(std::span<const uint8_t> section, const Context& context, Kind kind, EmpireChanges& changes)
{
    ByteReader in(section);
    Fields file(context, in);
    all(file, changes, kind);
    return !in.failed();
}

Bytes writeStatus(const EmpireStatus& status, const Context& context)
{
    ByteWriter out;
    Fields file(context, out);
    EmpireStatus copy = status;
    all(file, copy);
    return std::move(out.bytes);
}

Bytes writeComplete(const EmpireStatus& status, const EmpireChanges& changes, const Context& context)
{
    Bytes whole = writeStatus(status, context);
    const auto changesAt = int32_t(whole.size());
    join(whole, writeChanges(changes, context, Kind::Complete));
    return ByteWriter()
        .int32(context.version)
        .int64(context.knownShardID)
        .int32(int32_t(Kind::Complete))
        .int32(changesAt)
        .int32(int32_t(whole.size()))
        .block(gzip(whole))
        .bytes;
}

Bytes writeDifference(const EmpireStatus& status, const EmpireChanges& changes, const Context& context,
                      std::span<const uint8_t> base, int64_t baseNumber, bool refreshBase)
{
    Bytes image = writeStatus(status, context), from(base.begin(), base.end());
    image.resize(std::max(image.size(), from.size()));
    from.resize(image.size());
    Bytes whole = encodeDelta(from, image);
    const auto changesAt = int32_t(whole.size());
    join(whole, writeChanges(changes, context, Kind::Difference));
    ByteWriter file;
    file.int32(context.version).int64(context.knownShardID).int32(int32_t(Kind::Difference));
    file.boolean(refreshBase).int64(baseNumber).int32(0).int32(0);
    file.int32(changesAt).int32(int32_t(whole.size())).block(gzip(whole));
    if (context.version >= 41) file.date(context.now);
    return std::move(file.bytes);
}

}
