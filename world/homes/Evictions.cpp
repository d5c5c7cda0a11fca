/*
 * Keeps the times at which players lose their plots, and acts on them. For an eviction the time in
 * the player's record decides; the city holds a timer too, which showEviction() writes again when
 * the city awakes. announceEviction() sets the time, nextEviction() gives the earliest, and
 * carryOutEvictions() acts on it, unless missing votes or a fight prevent that. Newcomers on the
 * island and idle guests lose their plots without a council, through absence and a shortage of
 * plots. After an absence of the server, the two postponing functions move the times.
 */
#include "world/homes/Evictions.h"

#include "battle/forts/Forts.h"
#include "model/city/Council.h"
#include "model/rules/Belongings.h"
#include "model/rules/GameSettings.h"
#include "world/ScheduledEvents.h"
#include "world/World.h"
#include "world/accounts/Erasures.h"
#include "world/empire/Territory.h"
#include "world/homes/Homes.h"
#include "world/homes/LostCity.h"
#include "world/homes/Newcomers.h"
#include "world/players/Guide.h"
#include "world/war/Battles.h"

#include <algorithm>

using enum ReportTypes;

namespace {

constexpr int64_t kHour = 1h / 1ms;  // milliseconds; the time of a resident's last activity isn't written more often

void sendReport(World& world, int64_t readerID, ReportTypes type, int64_t shardID, const Citizen* about = nullptr,
                const std::string& actor = {})
{
    // A reader who isn't found is passed over, so callers needn't check whether a councillor is
    // still in this world.
    Citizen* reader = world.citizens.find(readerID);
    if (!reader) return;
    Report facts{.dataString = actor};
    if (about) setOther(facts, *about);
    reportToResident(world, *reader, type, shardID, facts);
}

void reportToCouncil(World& world, const Shard& city, ReportTypes type, const Citizen& about,
                     const std::string& actor = {})
{
    // The player concerned may sit on the council, too, but gets a report of his own from the
    // callers.
    for (const int64_t councillor : getCityCouncillors(city))
        if (councillor != about.userID) sendReport(world, councillor, type, city.ShardID, &about, actor);
}

void cancelEviction(PlayerCityData& suburb, ShardResources slot)
{
    // Notice, timer and votes go together. Votes left behind would still be there when
    // hasEnoughEvictionVotes() is asked about a later eviction.
    clearEvictionNotice(suburb);
    slot.set_SR5_EvictionTimer(0);
    setEvictionVoters(slot, {});
}

/// Replaces an absent player who hasn't completed the guide by a new one of the same name. Without the suburb the guide
/// can't go on: it starts again, with a new player's means.
void replaceByNewPlayer(World& island, const Citizen& newcomer)
{
    const std::string name = newcomer.userName;
    const int64_t accountID = newcomer.accountID;
    leaveWorld(island, accountID);
    addPlayerWithoutHome(island, name, accountID);
}

}

void announceEviction(World& world, const Citizen& actor, const CityLeaderActionParams& request,
                      const CityLeaderAction_ReturnData& reply)
{
    Citizen* target = world.citizens.find(request.targetUserID);
    PlayerCityData* suburb = target ? findSuburbAt(*target, request.thisShardID) : nullptr;
    const City* city = world.cities.read(request.thisShardID);
    if (!suburb || !city) return;
    const bool wasRunning = hasEvictionNotice(*suburb);
    const bool isRunning = reply.timer > 0;
    // Only a beginning or an end counts. A further action during a running eviction leaves its
    // time and reason as they are and isn't reported.
    if (isRunning == wasRunning) return;
    clearEvictionNotice(*suburb);
    if (isRunning) {
        // The reason matters later: an eviction for inactivity needs no votes but is cancelled
        // when the player is active again. Any other needs enough votes at the end, and activity
        // doesn't stop it.
        suburb->evictionNoticeReason =
            reply.action == CityLeaderActions::KickInactive ? EvictionReasons::Inactivity : EvictionReasons::Eviction;
        // The reply's timer is a tick of the game. The record holds a time instead, which can be
        // compared with world.now() even while the city sleeps.
        suburb->evictionNoticeTime = world.cities.present.timeOfTick(reply.timer);
    }
    sendReport(world, target->userID, isRunning ? Eviction_Started_Target : Eviction_Cancelled_Target,
               city->shard.ShardID, &actor);
    reportToCouncil(world, city->shard, isRunning ? Eviction_Started_Councillors : Eviction_Cancelled_Councillors,
                    *target, actor.userName);
}

void clearEvictionNotice(PlayerCityData& suburb)
{
    suburb.evictionNoticeReason = kNoEvictionNotice;
    suburb.evictionNoticeTime = {};
}

static DateTime evictionTimeOf(const PlayerCityData& suburb)
{
    // No notice gives the latest time there is, so such a city isn't due in carryOutEvictions()
    // and doesn't hide an earlier time in nextEviction().
    return hasEvictionNotice(suburb) ? suburb.evictionNoticeTime : DateTime::maximum();
}

DateTime nextEviction(const Citizen& citizen) { return earliestTime(citizen.cityData, evictionTimeOf); }

void carryOutEvictions(World& world, Citizen& citizen)
{
    for (PlayerCityData& suburb : citizen.cityData) {
        if (evictionTimeOf(suburb) > world.now()) continue;
        City* city = world.city(suburb.thisShardID);
        const auto slot = slotIn(city, citizen.userID);
        // The player has no place in that city any more, so the notice is out of date. There is no
        // timer to reset either.
        if (!slot) {
            clearEvictionNotice(suburb);
            continue;
        }
        const bool isAbsent = suburb.evictionNoticeReason == EvictionReasons::Inactivity;
        // The votes are checked again when the time is up, since they may have changed after the
        // eviction began.
        if (!isAbsent && !hasEnoughEvictionVotes(city->shard, *slot)) {
            cancelEviction(suburb, *slot);
            sendReport(world, citizen.userID, Eviction_Cancelled_Target, city->shard.ShardID);
            reportToCouncil(world, city->shard, Eviction_Cancelled_Councillors, citizen);
            continue;
        }
        // A fight that has begun is finished first.
        if (hasTimedBattle(citizen) || battle::isInFight(city->shard, citizen, world.now())) {
            // Only the time moves. nextEviction() then gives the new one, and votes and fights are
            // checked afresh.
            suburb.evictionNoticeTime = world.now() + kTimeToFinish;
            continue;
        }
        const int64_t shardID = suburb.thisShardID;
        // The reports go out before loseCity(), while the player still lives in the city they are
        // about.
        sendReport(world, citizen.userID, Eviction_Evicted_Target, shardID);
        reportToCouncil(world, city->shard, Eviction_Evicted_Councillors, citizen);
        loseCity(world, citizen, suburb.ID, isAbsent ? CityLostReasons::Inactivity : CityLostReasons::Evicted);
    }
}

void postponeEvictions(World& world, const Absence& absence)
{
    const auto isPersonWithNotice = [](const Citizen& citizen) {
        return isPerson(citizen) && std::ranges::any_of(citizen.cityData, hasEvictionNotice);
    };
    // A player can have several cities and a notice in only some of them, hence the second test
    // inside.
    for (Citizen* citizen : world.citizens.findAll(isPersonWithNotice))
        for (PlayerCityData& suburb : citizen->cityData)
            if (hasEvictionNotice(suburb)) suburb.evictionNoticeTime = absence.postpone(suburb.evictionNoticeTime);
}

void showEviction(const World& world, Shard& city, const Citizen& resident)
{
    const PlayerCityData* suburb = findSuburbAt(resident, city.ShardID);
    auto slot = city.getUserShardResources(resident.userID);
    if (suburb && hasEvictionNotice(*suburb) && slot)
        slot->set_SR5_EvictionTimer(world.cities.present.tickOf(suburb->evictionNoticeTime));
}

void recordActivityInWokenCity(const World& world, Shard& city, const Citizen& resident)
{
    auto slot = city.getUserShardResources(resident.userID);
    if (!slot || hasLeft(resident) || slot->SR5_LastActivityTime() == 0) return;  // 0: see formCouncil()
    int64_t lastActivity = city.gameTick();  // the other simulated citizens count as present
    if (isPerson(resident)) {
        const auto longest = getDaysUntilInactive(resident.rank) * 24h;
        const DateTime inactiveFrom = world.clock.endOf(resident.lastSeen, longest);
        // If the clock puts the end at exactly lastSeen + longest, this gives lastSeen. If it puts
        // the end ten hours later, the activity is also entered ten hours later, so that the
        // city's own count of days ends at `inactiveFrom`. The minimum keeps the entry from lying
        // in the city's future.
        lastActivity = std::min(lastActivity, world.cities.present.tickOf(inactiveFrom - longest));
    }
    // An older activity gives a negative difference, so the entry can't go back either.
    if (lastActivity - slot->SR5_LastActivityTime() >= kHour) slot->set_SR5_LastActivityTime(lastActivity);
}

void recordActivity(World& world, Citizen& citizen)
{
    for (PlayerCityData& suburb : citizen.cityData) {
        City* city = world.cities.findAwake(suburb.thisShardID);
        auto slot = slotIn(city, citizen.userID);
        // Forty minutes after the last entry nothing is written, and evictions aren't looked at.
        // Sleeping cities are left to recordActivityInWokenCity().
        if (!slot || city->shard.gameTick() - slot->SR5_LastActivityTime() < kHour) continue;
        slot->set_SR5_LastActivityTime(city->shard.gameTick());
        if (suburb.evictionNoticeReason != EvictionReasons::Inactivity) continue;
        cancelEviction(suburb, *slot);
        sendReport(world, citizen.userID, Eviction_Activity_Cleared_Eviction_Target, city->shard.ShardID);
        reportToCouncil(world, city->shard, Eviction_Activity_Cleared_Eviction, citizen);
    }
}

void clearAbsentNewcomers(World& island)
{
    // Asked once, before the loop: everyone absent for long enough goes in the same call, although
    // the first one already frees a plot.
    if (!island.plan.isIsland() || hasEmptyCity(island)) return;
    for (const int64_t userID : island.citizens.ids()) {
        const Citizen* newcomer = island.citizens.read(userID);
        const bool livesHere = newcomer && isPerson(*newcomer) && homeOf(*newcomer) > 0;
        if (!livesHere || !island.isAway(*newcomer, kLongestIdleness)) continue;
        // Noted now, because replaceByNewPlayer() removes this record. Afterwards the player is
        // found by the account.
        const int64_t accountID = newcomer->accountID;
        const int64_t shardID = homeOf(*newcomer);
        if (newcomer->tutorialState == TutorialStates::Completed) {
            Citizen& owner = *island.citizens.find(userID);
            endGuide(island, owner);  // a lesson that is left needs a legion in the city, but it goes into the vault
            leaveCity(island, owner, kFirstHome);
        } else {
            replaceByNewPlayer(island, *newcomer);
        }
        Citizen& owner = *island.citizens.findByAccount(accountID);
        reportCityLoss(island, owner, shardID, CityLostReasons::Inactivity);
        Report report;  // evictions by a council and attacks have reports of their own
        report.reportType = ReportTypes::CityLost;
        report.shardID = shardID;
        report.reportData1 = toInt(CityLostReasons::Inactivity);
        island.reports.write(owner, report, island.now());
    }
}

DateTime idleGuestDeadline(const Citizen& citizen) { return citizen.plotKeptUntil; }

void removeIdleGuest(World& world, Citizen& citizen)
{
    const auto account = world.accounts.find(citizen.accountID);
    const bool isStillGuest = account && account->name.empty();
    // Once the account has a name, the deadline is gone for good. While there are enough plots,
    // the question is put again a day later, and only a shortage removes the guest.
    if (!isStillGuest) citizen.plotKeptUntil = DateTime::maximum();
    else if (!isShortOfPlots(world)) citizen.plotKeptUntil = world.now() + 24h;
    else leaveWorld(world, citizen.accountID);
}

void postponeIdleGuests(World& world, const Absence& absence)
{
    // The maximum stands for no deadline. It must stay exactly as it is, since it is recognised by
    // comparison.
    const auto hasDeadline = [](const Citizen& citizen) { return citizen.plotKeptUntil != DateTime::maximum(); };
    for (Citizen* citizen : world.citizens.findAll(hasDeadline))
        citizen->plotKeptUntil = absence.postpone(citizen->plotKeptUntil);
}
