/*
 * Keeps each player in touch with two simulated residents of the same city, a friend and a rival,
 * whose IDs and times are stored in the player's own record. personsWith leads from a companion to
 * such players and fills vacant roles on the way, so the rank rules and the friend's help both
 * start from it. The raid functions go the other way, from the player to the friend, and choose no
 * new one. What they store decides later steps: friendStruck limits further strikes and spares a
 * second letter, and friendHelpsUntil lets helpFriend fetch goods.
 */
#include "world/citizens/Companions.h"

#include "base/Find.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/Warehouse.h"
#include "model/rules/Buildings.h"
#include "model/rules/NeighbourTexts.h"
#include "model/shard/PlayerSlots.h"
#include "world/citizens/Advice.h"
#include "world/citizens/Correspondence.h"
#include "world/citizens/Forces.h"
#include "world/citizens/Occasions.h"
#include "world/citizens/Turn.h"
#include "world/empire/Territory.h"

#include <algorithm>
#include <cstdlib>

namespace {

bool isActiveNeighbour(World& world, int64_t userID, const Citizen& person)
{
    // The home must be a real one, as two citizens without a home would otherwise count as
    // neighbours.
    const Citizen* other = world.citizens.readSimulated(userID);
    return other && homeOf(person) > 0 && homeOf(*other) == homeOf(person);
}

/// Chooses the neighbours nearest in rank for the roles whose companions have left the city or stopped playing.
void replaceMissing(World& world, Citizen& person)
{
    Companions& companions = person.companions;
    // Neither present companion is a candidate, even if only one role is vacant. So nobody gets
    // both roles.
    auto others = allWhere(world.places.at(homeOf(person)).residents, [&](const ShardOccupancyData& other) {
        return other.userID != companions.friendID && other.userID != companions.rivalID &&
               isActiveNeighbour(world, other.userID, person);
    });
    // For a player of rank 20, neighbours of ranks 26, 17 and 22 are tried in the order 22, 17,
    // 26. Equal gaps keep the order of the residents.
    std::ranges::stable_sort(others, {},
                             [&](const ShardOccupancyData& other) { return std::abs(other.rank - person.rank); });
    // Both roles draw from the same iterator: if both are vacant, the friend is the nearest in
    // rank and the rival the next. When the candidates run out, the role gets 0.
    auto next = others.begin();
    const auto replace = [&](int64_t& companionID) {
        if (isActiveNeighbour(world, companionID, person)) return false;
        companionID = next != others.end() ? next++->userID : 0;
        return true;
    };
    // A new friend has asked for nothing yet. The empty time makes writeNews begin with the
    // greeting, and no thanks follow for what the former friend asked.
    if (replace(companions.friendID)) {
        companions.lastRequest = {};
        companions.isHelpAwaited = false;
    }
    // Without this, rankOfCompanion would count the days since the former rival spoke for the new
    // one.
    if (replace(companions.rivalID)) companions.rivalSpoke = {};
}

/// Returns a citizen's workshops in the city that hold enough to be worth a way.
std::vector<Building> listFullWorkshops(const Shard& city, const Citizen& owner)
{
    constexpr int kFewestUnits = 10;
    return allWhere(city.getUserBuildings(owner.userID), [](const Building& building) {
        return isWorkshop(building.Type()) && building.storedUnits() >= kFewestUnits;
    });
}

/// Fetches the goods of a neighbour's fullest workshops, of which the neighbour gets as many. Leaves those for which
/// the neighbour has no room.
bool fetchGoodsFrom(Turn& turn, const Citizen& neighbour)
{
    constexpr int kMaxWorkshops = 3;
    const City* city = turn.world.cities.read(homeOf(neighbour));
    if (!city) return false;
    std::vector<Building> workshops = listFullWorkshops(city->shard, neighbour);
    std::ranges::stable_sort(workshops, std::greater(), &Building::storedCommodities);
    int numEmptied = 0;
    for (const Building& workshop : workshops) {
        const Commodities goods = getCommodityTypeFromBuildingType(workshop.Type());
        const int units = workshop.storedUnits();
        if (numEmptied == kMaxWorkshops) break;
        // A workshop passed over here doesn't count towards the limit, nor does a failed order, so
        // a less full one can take its turn.
        if (roomFor(city->shard, neighbour, goods) < units) continue;
        numEmptied += turn.call(CreateWorkerCommand::orderToCollect(workshop, goods, homeOf(neighbour))).Success;
    }
    return numEmptied > 0;
}

/// Returns whether the player has fetched goods from the citizen's workshops today or yesterday.
bool hasFetchedFrom(World& world, const Citizen& citizen, const Citizen& person)
{
    const City* city = world.cities.read(homeOf(citizen));
    const auto slot = slotIn(city, citizen.userID);
    const auto personsSlot = slotIn(city, person.userID);
    if (!slot || !personsSlot) return false;
    // The counts lie in the slot of the workshops' owner, under the ID of the collector's slot.
    // Swapping the two would ask who fetched from the player.
    return getYesterdaysCollectionDataFromForumID(*slot, personsSlot->ID) > 0 ||
           slot->SR4_CollectionData(getCollectionDataOffsetFromForumID(*slot, personsSlot->ID)) > 0;
}

Citizen* friendOf(World& world, const Citizen& person)
{
    // Null if the friend has moved away or stopped playing. The role isn't filled here, so no
    // stranger answers a raid.
    const int64_t friendID = person.companions.friendID;
    return isActiveNeighbour(world, friendID, person) ? world.citizens.find(friendID) : nullptr;
}

constexpr auto kTimeOfHelp = 3 * 24h;

}

std::vector<Citizen*> personsWith(World& world, const Citizen& companion, int64_t Companions::*role)
{
    std::vector<Citizen*> persons;
    if (world.plan.isIsland()) return persons;  // players don't stay there for long
    for (const int64_t userID : listPersonsIn(world, homeOf(companion))) {
        const Citizen* person = world.citizens.read(userID);
        if (homeOf(*person) != homeOf(companion)) continue;  // has lived elsewhere before
        const bool isComplete = isActiveNeighbour(world, person->companions.friendID, *person) &&
                                isActiveNeighbour(world, person->companions.rivalID, *person);
        // This must come before the comparison below, so that a citizen chosen just now is already
        // found in the new role.
        if (!isComplete) replaceMissing(world, *world.citizens.find(userID));
        if (person->companions.*role == companion.userID) persons.push_back(world.citizens.find(userID));
    }
    return persons;
}

int rankOfCompanion(World& world, const Citizen& citizen)
{
    constexpr int kLagOfFriend = 4;
    constexpr int kLeadOfRival = 3;
    constexpr int kLagOfRival = 3;
    constexpr int kDaysToCatchUp = 5;  // then the rival passes by a rank a day, as nobody would believe a leap
    int rank = 0;
    for (const Citizen* person : personsWith(world, citizen, &Companions::friendID))
        rank = std::max(rank, person->rank - kLagOfFriend);
    for (const Citizen* person : personsWith(world, citizen, &Companions::rivalID)) {
        const Companions& companions = person->companions;
        // An empty time means that the rival hasn't spoken yet; counting days from it would make
        // no sense.
        const bool isOvertaken = companions.rivalSpoke != DateTime() && !companions.isRivalAhead;
        const int days = isOvertaken ? int((world.now() - companions.rivalSpoke) / 24h) : 0;
        // Beside a player of rank 20, the result is 17 at first. After being overtaken it stays
        // there for two days, is 20 on day 5, 21 on day 6 and 23 from day 8 on. With several
        // players the highest result counts.
        rank = std::max(rank, person->rank + std::clamp(days - kDaysToCatchUp, -kLagOfRival, kLeadOfRival));
    }
    return rank;
}

bool canStrikeRaiders(const Turn& turn, const Citizen& person)
{
    constexpr auto kRest = 14 * 24h;  // raiders come once or twice in this time
    // The time belongs to the player, not to the friend: a citizen who is the friend of two
    // players rests for each of them separately.
    return person.companions.friendStruck + kRest <= turn.world.now() && findReadyLegion(turn, homeOf(turn.citizen));
}

Encounter strikeRaiderOfFriend(const Turn& turn, Citizen& person, const Legion& raidersLegion)
{
    Citizen* ally = friendOf(turn.world, person);
    City* city = turn.world.city(raidersLegion.currentShard);
    // The friend only fights in the home city. NoEnemy also tells the caller that no fight took
    // place.
    if (!ally || !city || homeOf(*ally) != city->shard.ShardID) return Encounter::NoEnemy;
    // The friend needs a turn of their own, as the given one belongs to another citizen, whose
    // name goes into the letter.
    Turn allysTurn = turn.turnOf(*ally);
    if (!canStrikeRaiders(allysTurn, person)) return Encounter::NoEnemy;
    const Encounter encounter = strikeInCity(allysTurn, *city, raidersLegion);
    // Returning before the time is stored keeps the friend's next strike available.
    if (encounter == Encounter::NoEnemy) return encounter;
    // Stored after a defeat too: it starts the rest, and comfort sees by it that a letter about
    // this raid has been written.
    person.companions.friendStruck = turn.world.now();
    for (const Legion& legion : ally->legions)
        if (legion.currentShard == city->shard.ShardID) allysTurn.call(ReturnLegionToBarracks::orderTo(legion));
    writeLetter(allysTurn, person, neighbourText("RaidTitle"),
                nextText(person, encounter == Encounter::Victory ? "FriendWon" : "FriendLost"), turn.citizen.userName);
    return encounter;
}

void comfort(const Turn& turn, Citizen& person, int64_t robbedCityID)
{
    Citizen* ally = friendOf(turn.world, person);
    if (!ally || homeOf(*ally) != robbedCityID) return;
    // Set before the check below, so that a friend who fought and lost still helps, only without a
    // second letter. After a fight at 10:00, a robbery at 10:20 brings no letter.
    person.companions.friendHelpsUntil = turn.world.now() + kTimeOfHelp;
    constexpr auto kSameRaid = 1h;
    const bool hasWrittenOfDefeat = person.companions.friendStruck + kSameRaid > turn.world.now();
    if (hasWrittenOfDefeat) return;
    Turn allysTurn = turn.turnOf(*ally);
    writeLetter(allysTurn, person, neighbourText("RaidTitle"), nextText(person, "FriendLate"), turn.citizen.userName);
}

/// Writes to a player whose friend the citizen is about what the friend hasn't mentioned for longest: the workshops of
/// both, or something that the player could do now. Returns whether there was anything to write.
static bool writeNews(Turn& turn, Citizen& person)
{
    constexpr auto kTimeBetweenRequests = 18 * 24h;
    Companions& companions = person.companions;
    const bool isFirst = companions.lastRequest == DateTime();
    std::vector<Advice> subjects;
    if (!isFirst) subjects = listAdvice(turn, person);
    // It has no subject, which is how the code below tells the workshops from advice. At first
    // contact it is the only entry, so the greeting comes before any advice.
    subjects.push_back({.occasion = "FriendErrand"});
    // What was never mentioned has an empty time and comes first. Among equals, advice goes before
    // the workshops, as these were added last.
    std::ranges::stable_sort(subjects, {}, [&](const Advice& subject) {
        const auto* last =
            findIn(turn.citizen.fulfilledWishes, nameOfAdvice(subject.occasion, person), &FulfilledWish::name);
        return last ? last->time : DateTime();
    });
    const auto write = [&](const std::string& occasion, const std::string& subject) {
        writeLetter(turn, person, neighbourText("FriendTitle"), nextText(person, occasion), subject);
        return true;
    };
    const auto writeAboutWorkshops = [&] {
        const City* city = turn.world.cities.read(homeOf(turn.citizen));
        // The greeting needs no full workshop, but later requests do, as the player should find
        // something to fetch.
        const bool isRequestDue = companions.lastRequest + kTimeBetweenRequests <= turn.world.now() &&
                                  (isFirst || (city && !listFullWorkshops(city->shard, turn.citizen).empty()));
        // The letter about an errand is only written if goods were really fetched.
        if (!isRequestDue) return fetchGoodsFrom(turn, person) && write("FriendErrand", "");
        // This holds for the greeting too, so the player's first fetch also earns thanks.
        companions.isHelpAwaited = true;
        companions.lastRequest = turn.world.now();
        return write(isFirst ? "FriendHello" : "FriendRequest", "");
    };
    // Stops at the first subject that leads to a letter; if one isn't due or has nothing to tell,
    // the next is tried.
    return std::ranges::any_of(subjects, [&](const Advice& advice) {
        const bool isAdvice = !advice.subject.empty();
        return turn.everyDays(isAdvice ? kDaysUntilAdviceAgain : 0, nameOfAdvice(advice.occasion, person).c_str(), [&] {
            return isAdvice ? write(advice.occasion, advice.subject) : writeAboutWorkshops();
        });
    });
}

/// Writes to a player whose friend the citizen is, and thanks for fetched goods for which the friend has asked. Fetches
/// goods from the player's workshops in the days after this or after a robbery.
void helpFriend(Turn& turn)
{
    constexpr int kDaysBetweenNews = 7;
    World& world = turn.world;
    for (Citizen* person : personsWith(world, turn.citizen, &Companions::friendID)) {
        Companions& companions = person->companions;
        // Stands before the check for letters, so the friend fetches goods even while the player
        // may get none.
        if (companions.friendHelpsUntil > world.now())
            turn.everyDays(1, "errand", [&] { return fetchGoodsFrom(turn, *person); });
        if (!mayWriteTo(world, *person)) continue;
        if (companions.isHelpAwaited && hasFetchedFrom(world, turn.citizen, *person)) {
            // Cleared so that one request brings thanks only once, although the fetch still counts
            // tomorrow.
            companions.isHelpAwaited = false;
            companions.friendHelpsUntil = world.now() + kTimeOfHelp;
            writeLetter(turn, *person, neighbourText("FriendTitle"), nextText(*person, "FriendThanks"));
        } else {
            // The player's ID in the name gives each player a separate week.
            turn.everyDays(kDaysBetweenNews, ("letter to " + std::to_string(person->userID)).c_str(),
                           [&] { return writeNews(turn, *person); });
        }
    }
}
