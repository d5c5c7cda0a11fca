/*
 * Records week by week how a simulated player and the world around him develop, in tables that
 * print() puts out at the end. observe() names the current week and then runs the note methods,
 * each of which reads one part of the world and fills its own table. Several of them find changes
 * by comparing the world with what the previous call stored, such as places in the ranking,
 * owners, residents and senators. They replace or update that memory only after comparing, and
 * leave most changes out on the first call, when there is nothing to compare with.
 */
#include "tools/life/Observer.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "battle/forts/FortArmy.h"
#include "battle/forts/Forts.h"
#include "model/city/CityValues.h"
#include "model/city/Council.h"
#include "model/politics/Ranking.h"
#include "model/politics/SenateStructure.h"
#include "model/records/ProgressCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/MapDistance.h"
#include "model/rules/NeighbourTexts.h"
#include "model/rules/Reports.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"
#include "world/citizens/Forces.h"
#include "world/citizens/Occasions.h"
#include "world/politics/Merits.h"

#include <algorithm>
#include <cmath>

namespace {

// A size_t like the size of a vector, because std::min in the constructor needs both arguments to
// have the same type.
constexpr size_t kCapitals = 5;
constexpr Commodities kGoods[] = {Commodities::Wood, Commodities::Iron, Commodities::Wine};

// Callers pass the highest level among the cohorts, so "6×3" means six cohorts of which the best
// has level 3, not six of level 3.
std::string describe(int cohorts, int level) { return std::to_string(cohorts) + "×" + std::to_string(level); }

/// Describes the garrison that an attacker of the forum meets.
std::string describeFort(Citizen citizen, const Shard& city)
{
    // The citizen is a copy, so forts added here for the description don't get into the world.
    battle::makeMissingForts(citizen, city, fortPlanOf(citizen));
    const int forumID = city.findUserForum(citizen.userID);
    const auto* fort = battle::findFort(citizen, city.ShardID, forumID);
    if (!fort) return "none";
    const ShardArmy_Army army = battle::armyOfFort(*fort, citizen.researches);
    int level = 0;
    for (const ShardArmy_Cohorts& cohort : *army.cohorts) level = std::max<int>(level, cohort.level);
    return describe(int(army.cohorts->size()), level);
}

std::string describeLegions(const Citizen& citizen)
{
    int cohorts = 0;
    int level = 0;
    for (const Legion& legion : citizen.legions)
        for (const Cohort_FormationSetup& cohort : *legion.formations) {
            // Empty formations count neither as cohorts nor towards the level.
            if (!hasTroops(cohort)) continue;
            ++cohorts;
            // A legion's cohort is rated by its owner's research for that type of troops, whereas
            // describeFort() reads the level from the cohort itself.
            level = std::max(level, getResearchLevel(citizen.researches, GetResearchFromTroopType(cohort.troopType)));
        }
    return cohorts ? describe(cohorts, level) : "none";
}

}

// Chooses the capitals whose prices are followed: those with a market, nearest to the player's
// home first. The choice is made once, so the rows of the price table stay the same even if the
// home changes later.
Observer::Observer(SimulatedPlayer& player) : m_player(player), m_world(player.world), m_start(m_world.now())
{
    m_capitals = partOfEach(m_world.markets.markets, &Market::shardID);
    std::ranges::sort(m_capitals, {}, [&](int64_t capital) { return getMapDistance(player.homeID(), capital); });
    // The minimum keeps resize() from padding the list with zeros, which are no capitals, when
    // there are fewer than five markets.
    m_capitals.resize(std::min(m_capitals.size(), kCapitals));
}

// Gives an empty name for a user who can't be found. Callers rely on it: the journal then leaves
// out the other side of a report, and noteSenate() skips the seat.
std::string nameOfPlayer(World& world, int64_t userID)
{
    const Citizen* citizen = world.citizens.read(userID);
    return citizen ? citizen->userName : "";
}

void Observer::observe(bool hasDecidedTribute)
{
    // Must come first, since the note methods file their entries under m_week. Weeks count from 1:
    // six days after the start is week 1, seven days is week 2.
    m_week = "week " + std::to_string((m_world.now() - m_start) / (7 * 24h) + 1);
    noteReports();
    noteRankings();
    notePrices();
    noteClaims();
    noteHouses();
    noteSenate();
    noteTributeHall();
    m_tribute.add(m_week, "decided by the player", hasDecidedTribute);
    // The remaining methods read the player's own city or its chat, so they are left out while he
    // has none.
    if (m_player.homeID() < 1) return;
    noteNeighbours();
    noteCouncil();
    noteChat();
}

void Observer::print() const
{
    // The order of this list is the order of the output. It holds pointers because an initializer
    // list of tables would copy them.
    for (const Table* table : {&m_neighbours, &m_rankings, &m_prices, &m_attacks, &m_claims, &m_houses, &m_council,
                               &m_chat, &m_senate, &m_tribute, &m_news})
        table->print();
}

void Observer::noteNeighbours()
{
    const Shard& city = m_player.city();
    for (const ShardResources& slot : city.getResidents()) {
        const Citizen* citizen = m_world.citizens.read(slot.SR8_UserID());
        if (!citizen) continue;
        // Buildings and houses are looked up by the resident's number within the city, the forum
        // by the user ID.
        const PlayerID number = city.findPlayer(citizen->userID);
        int bestHouse = 0;
        for (const Building& building : city.getPlayerBuildings(number))
            bestHouse = std::max(bestHouse, getHouseLevel(building.Type()));
        const auto note = [&](const char* what, const std::string& text) {
            // Here the week is the second key and the resident's value the first; noteRankings()
            // and others pass the week first.
            m_neighbours.set(citizen->userName + ": " + what, m_week, text);
        };
        note("rank", std::to_string(citizen->rank));
        note("houses, best", std::to_string(countHouses(city, number)) + ", " + std::to_string(bestHouse));
        note("forum", std::to_string(getForumLevel(city.getUserForum(citizen->userID)->Type())));
        note("fort", describeFort(*citizen, city));
        note("legion", describeLegions(*citizen));
    }
}

// Notes the player's place in two rankings with the names next to him. For the ranking by rank it
// also measures how much the order has moved since the last call.
void Observer::noteRankings()
{
    for (const LeaderboardTypes type : {LeaderboardTypes::Rank, LeaderboardTypes::BarbsKilled}) {
        const auto reply = m_player.call(GetLeaderboardParams{.leaderboardType = type, .centrePos = -1});
        const std::vector<int64_t> players =
            partOfEach(readRanking(reply.data, m_player.userID), &RankedPlayer::userID);
        const int place = indexIn(players, m_player.userID);
        // A ranking without the player is skipped as a whole. Thus m_places is filled only from
        // lists that contain him, and once it isn't empty it holds his former place too.
        if (place < 0) continue;
        const bool isRank = type == LeaderboardTypes::Rank;
        const std::string kind = isRank ? "by rank" : "by barbarians";
        m_rankings.set(m_week, kind, std::to_string(place + 1));
        if (place > 0) m_rankings.set(m_week, kind + ": before", nameOfPlayer(m_world, players[place - 1]));
        if (place + 1 < int(players.size()))
            m_rankings.set(m_week, kind + ": behind", nameOfPlayer(m_world, players[place + 1]));
        if (!isRank) continue;
        // Counts pairs whose order has turned round. If A, B, C has become C, A, B, the pairs C-A
        // and C-B count and A-B doesn't, which makes 2. Both players must have a former place:
        // newcomers have not overtaken anyone, and operator[] would otherwise insert them at place
        // 0.
        int changes = 0;
        for (size_t i = 0; i < players.size(); ++i)
            for (size_t j = i + 1; j < players.size(); ++j)
                if (m_places.contains(players[i]) && m_places.contains(players[j]))
                    changes += m_places[players[i]] > m_places[players[j]];
        m_rankings.add(m_week, "pairs that changed places", changes);
        for (const auto& [userID, formerPlace] : m_places) {
            const int now = indexIn(players, userID);
            // A smaller index is a better place. Someone formerly at 3 with the player at 5, and
            // now at 6 with the player at 4, was before him and no longer is, so the player has
            // overtaken him. Those who have left the list (now is -1) and the player himself are
            // passed over.
            const bool wasBefore = formerPlace < m_places[m_player.userID];
            if (now >= 0 && now != place && m_places.contains(m_player.userID) && wasBefore != (now < place))
                m_rankings.add(m_week, wasBefore ? "overtaken by the player" : "have overtaken the player", 1);
        }
        // Only after both comparisons, which need the places of the last call.
        for (size_t i = 0; i < players.size(); ++i) m_places[players[i]] = int(i);
    }
}

void Observer::notePrices()
{
    for (const int64_t capital : m_capitals)
        for (const Commodities goods : kGoods)
            m_prices.set(nameOfPlace(m_world, capital) + ": " + wordOf(goods), m_week,
                         std::to_string(std::lround(100 * getTradeCapitalLevelAdjuster(
                                                              goods, m_world.markets.find(capital)->stockOf(goods)))));
}

void Observer::noteReports()
{
    std::vector<ReportHeader> reports =
        m_world.reports.listAfter(m_player.userID, m_lastReport, int(Reports::kMaxReports));
    std::ranges::reverse(reports);  // the oldest first
    for (const ReportHeader& report : reports) {
        m_lastReport = std::max(m_lastReport, report.reportID);
        const std::string type(nameOfReport(report.reportType));
        m_news.add(type, m_week, 1);
        const ReportSections section = getReportSection(report.reportType);
        // Every report is counted by type in m_news, but only these fights against legions,
        // defences and attacks on the city are also listed one by one in m_attacks.
        const bool isStrike = report.reportType == ReportTypes::Battle_Win_Attack_Vs_Legion ||
                              report.reportType == ReportTypes::Battle_Lose_Attack_Vs_Legion;  // before the raider's
        if (!isStrike && section != ReportSections::Defences && section != ReportSections::CityAttacks) continue;
        char time[40];
        // The day counts from 1, so a report 30 hours after the start belongs to day 2. Day, time
        // of day and the other player's name form the key, which brings reports that agree in all
        // three together under one entry.
        std::snprintf(time, sizeof time, "day %3d, ", int((report.reportGeneratedDate - m_start) / 24h) + 1);
        m_attacks.list(time + report.reportGeneratedDate.toText().substr(11, 5) + " " +
                           nameOfPlayer(m_world, report.otherUserID),
                       "reports", type);
    }
}

// Compares who owns each place with the last call. A place without an owner is missing from the
// map and reads as -1, so free places need no entries of their own.
void Observer::noteClaims()
{
    std::map<int64_t, int64_t> owners;
    for (const Place& place : m_world.places.places)
        if (!ShardIdentifier::isPlayerShard(place.shardID) && place.ownerShardID > 0)
            owners[place.shardID] = place.ownerShardID;
    const int64_t home = m_player.homeID();
    // Joins the places owned now with those owned before; going through the current ones alone
    // would miss a place that has become free.
    std::set<int64_t> places;
    for (const auto& [place, owner] : owners) places.insert(place);
    for (const auto& [place, owner] : m_owners) places.insert(place);
    // Also true later on if no place had an owner at the last call; then too, nothing is reported
    // as a change.
    const bool isFirstEvening = m_owners.empty();
    for (const int64_t place : places) {
        const int64_t former = valueFor(m_owners, place, -1);
        const int64_t owner = valueFor(owners, place, -1);
        if (former == owner || isFirstEvening) continue;
        const auto describe = [&](int64_t other) {
            return nameOfPlace(m_world, place) + (other > 0 ? " (" + nameOfPlace(m_world, other) + ")" : "");
        };
        // The player's city is tested first, so its gains and losses are listed by name and the
        // rest is only counted. A place that went from city 7 to nobody has former 7 and owner -1
        // and counts as lost to barbarians.
        if (owner == home) m_claims.list(m_week, "won by the player's city", describe(former));
        else if (former == home) m_claims.list(m_week, "lost", describe(owner));
        else if (owner < 1) m_claims.add(m_week, "lost by others to barbarians", 1);
        else m_claims.add(m_week, former > 0 ? "between other cities" : "free ones taken by others", 1);
    }
    m_claims.set(m_week, "owned",
                 std::to_string(std::ranges::count(owners, home, [](auto& entry) { return entry.second; })));
    // Last, because moving empties `owners`, which the count above still reads.
    m_owners = std::move(owners);
}

void Observer::noteHouses()
{
    const Calendar& calendar = m_world.clock.calendar;
    // A cell like "1200* 3/1" means 1200 points, 3 rounds and 1 epoch won; the star marks the
    // winner of the last round.
    for (const House& house : m_world.alliances.houses)
        m_houses.set(wordOf(HouseIDForClient(house.HouseID)), m_week,
                     std::to_string(house.Points) + (calendar.lastRoundWinningHouse == house.HouseID ? "*" : "") + " " +
                         std::to_string(house.RoundsWon) + "/" + std::to_string(house.EpochsWon));
}

void Observer::noteCouncil()
{
    const Shard& city = m_player.city();
    m_council.set(m_week, "level", std::to_string(getCityLevelBand(getCityLevel(city))));
    std::vector<int64_t> residents;
    std::string deputies;
    std::string votes;
    // A copy of its own, so that merits[userID] below may insert a 0 for a resident without an
    // entry.
    std::map<int64_t, double> merits = meritsOfResidents(m_world, city);
    for (const ShardResources& slot : city.getResidents()) {
        const int64_t userID = slot.SR8_UserID();
        residents.push_back(userID);
        if (slot.SR1_Status_IsLeader()) m_council.list(m_week, "leader", nameOfPlayer(m_world, userID));
        // Sets votes beside merits, for instance "Name 3 (25 %)" for three votes and a merit of
        // 0.25.
        addPart(votes, ", ",
                nameOfPlayer(m_world, userID) + " " + std::to_string(slot.SR2_CurrentVotes()) + " (" +
                    std::to_string(std::lround(100 * merits[userID])) + " %)");
        if (slot.isDeputy()) addPart(deputies, ", ", nameOfPlayer(m_world, userID));
        if (slot.SR5_EvictionTimer() > 0) m_council.set(m_week, "to be evicted", nameOfPlayer(m_world, userID));
        const bool isNew = !contains(m_residents, userID);
        // On the first call everybody would be new, so nobody is noted as having come.
        if (isNew && !m_residents.empty()) m_council.list(m_week, "came", nameOfPlayer(m_world, userID));
    }
    m_council.set(m_week, "deputies", deputies);
    m_council.set(m_week, "votes (merits)", votes);
    // Residents of the last call who are missing from the current list have left; this needs the
    // complete new list and the old one side by side.
    for (const int64_t former : m_residents)
        if (!contains(residents, former)) m_council.list(m_week, "left", nameOfPlayer(m_world, former));
    m_residents = std::move(residents);
}

/// Notes what simulated neighbours say in the city's chat and write to the player, by the names of their texts.
void Observer::noteChat()
{
    constexpr int kMaxLines = 100;
    for (const ChatEntry& line : m_world.letters.listChat(m_player.homeID(), m_lastChatLine, kMaxLines)) {
        m_lastChatLine = line.messageID;
        // Only messages that begin with this prefix are noted, and what follows it is the name of
        // the text. The mark above moves on for the others as well, so they aren't read again.
        if (line.message.starts_with(kNeighbourTexts))
            m_chat.list(m_week, "texts", line.message.substr(kNeighbourTexts.size()));
    }
    for (const MailItem& letter : m_world.letters.listAfter(m_player.userID, m_lastLetter)) {
        m_lastLetter = letter.mailID;
        // Cuts off the values filled into the text. Without any, find() returns npos and substr()
        // keeps the whole body.
        const std::string text = letter.body.substr(0, letter.body.find(kBeforeValue));
        if (text.starts_with(kNeighbourTexts))
            m_chat.list(m_week, "letters", text.substr(kNeighbourTexts.size()) + " by " + letter.senderUserName);
    }
}

void Observer::noteSenate()
{
    const Senate& senate = m_world.senate;
    const int seat = senate.seatOf(m_player.userID);
    const SenateNode* node = SenateStructure::getNode(seat);
    // Holds for a real seat; the two special values below replace it.
    std::string place = "row " + std::to_string(SenateStructure::rowOfNodeID(seat));
    if (seat == Senate::kInAntechamber) place = "antechamber";
    if (seat == Senate::kNotInSenate) place = "outside";
    m_senate.set(m_week, "seat", place);
    std::string neighbours;
    for (const SenateNode* near : SenateStructure::getAllMoveableNodes(node)) {
        const std::string name = nameOfPlayer(m_world, senate.holderOf(near->nodeID));
        if (node && !name.empty()) addPart(neighbours, ", ", name);
    }
    m_senate.set(m_week, "neighbours", neighbours);
    std::map<int, int64_t> senators;
    for (const SenateEmpireData& holder : senate.seats) senators[holder.nodeID] = holder.userID;
    int changes = 0;
    // Counts the seats held now whose holder differs from the last call. Two senators who change
    // places count as 2; a seat that is merely gone from the list doesn't count.
    for (const auto& [id, userID] : senators) changes += valueFor(m_senators, id) != userID;
    if (!m_senators.empty()) m_senate.add(m_week, "moves of all", changes);
    m_senators = std::move(senators);
}

void Observer::noteTributeHall()
{
    // Shelves are numbered from 1 in their stored order, so the same number means the same
    // position each week.
    int number = 0;
    for (const TributeHallSlot& shelf : m_world.tribute.shelves)
        m_tribute.list(m_week, "shelf " + std::to_string(++number), wordOf(shelf.commodity));
}
