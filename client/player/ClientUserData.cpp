/*
 * Keeps the player's state between replies and works out its current values on demand. Growing
 * counters are stored as a base, a rate and a cap, with one time stamp, m_pointsSince, for them
 * all: getters add the growth since then without writing anything, while updatePoints() writes it
 * into the stored values and moves the stamp. Code that replaces a stored value of a growing
 * counter therefore settles the counters first. Changes to balances and settings are announced
 * through context.notices. Notification flags change here at once and are rolled back if the
 * server refuses them.
 */
#include "client/player/ClientUserData.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "model/actions/Warehouse.h"
#include "model/empire/MapDefinition.h"
#include "model/records/SessionCalls.h"
#include "model/rules/Cards.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Income.h"
#include "model/rules/WorldSettings.h"
#include "model/shard/Shard.h"
#include "net/Networking.h"

ClientUserData::ClientUserData(ClientContext& context, const Game& game, Things& things)
    : context(context),
      game(game),
      things(things)
{
}

int64_t ClientUserData::now() const { return context.clock.milliseconds(); }

// The test also records the number, so a caller must not let a short-circuited condition skip it.
bool ClientUserData::isOvertaken(const CommonReturnData& reply) { return !acceptNumber(m_newestReply, reply.unique); }

// ---- The world

const GameSettingsDataCore& ClientUserData::settings() const
{
    // Static, because the function returns a reference that has to outlive the call. A reference
    // to the real settings lasts only until gameSettingsData is reset, as in Logout().
    static const GameSettingsDataCore kNone;
    return gameSettingsData ? *gameSettingsData : kNone;
}

const MapDefinition& ClientUserData::map() const
{
    static const MapDefinition kNone;
    return currentMapDefinition ? *currentMapDefinition : kNone;
}

int ClientUserData::CurrentEpoch() const
{
    // The condition is the whole `||` expression: either the newcomers' island or missing settings
    // give epoch 1.
    return game.isOnFeedInWorld() || !gameSettingsData ? 1 : gameSettingsData->currentEpoch;
}

int ClientUserData::GetNumGloryRoundsForCurrentEpoch() const
{
    return isWorldEnded ? 0 : WorldSettings::GetNumGloryRoundsForCurrentEpoch(settings());
}

// ---- Balances

double ClientUserData::grown(double base, double rate, double cap) const
{
    // Rates are per millisecond: at a rate of 0.002, five seconds add 0.002 * 5000 = 10, subject
    // to the cap.
    return addIncome(base, rate * double(now() - m_pointsSince), cap);
}

double ClientUserData::CommandPoints() const
{
    // Overflow and bonus are added after the cap has been applied to the growth, so the sum may
    // exceed commandPointCap.
    return grown(commandPointBase, commandPointRate, commandPointCap) + commandPointOverflow + commandPointBonus;
}

double ClientUserData::TacticalPoints() const
{
    // Only the growing part is limited; the overflow comes on top. With a base of 25, a cap of 20
    // and an overflow of 3, the result is 23.
    const double base = grown(tacticalPointBase, tacticalPointRate, tacticalPointCap);
    // Points above the cap aren't shown: in the guide's first battle a newcomer has 8 of the 20.
    return std::min(base, tacticalPointCap) + tacticalPointOverflow;
}

double ClientUserData::ImperialPoints() const
{
    const double base = grown(imperialPointsBase, imperialPointsRate, imperialPointsCap);
    // The same limit as in TacticalPoints(): the cap holds for the growing part, not for the
    // overflow.
    return std::min(base, imperialPointsCap) + imperialPointsOverflow;
}

double ClientUserData::SenateImperialPoints() const
{
    return grown(senateImperialPointsBase, senateImperialPointsRate, senateImperialPointsCap);
}

void ClientUserData::updatePoints()
{
    // Reads the old stamp and sets the new one in one step. Stamp and stored values must move
    // together, or the same span would be counted twice. From 1000 to 4000, the counters grow by
    // three seconds; a second call within the same millisecond adds nothing.
    const int64_t before = std::exchange(m_pointsSince, now());
    growPoints((m_pointsSince - before) * 1ms);
}

void ClientUserData::restoreMissingBalances(const Balances& before)
{
    using Group = std::vector<double Balances::*>;
    // A reply has all values of a group or none of them. A missing value is negative. Caps stay as they are: a
    // reply without a group has no field for its cap either. takeBalances() handles the exception, a donation.
    const Group groups[] = {
        {&Balances::coinBase},
        {&Balances::prestigeLevel},
        {&Balances::relocationPoints},
        {&Balances::senatePointLevel},
        {&Balances::commandPointBase, &Balances::commandPointRate, &Balances::commandPointOverflow,
         &Balances::commandPointBonus},
        {&Balances::tacticalPointBase, &Balances::tacticalPointRate, &Balances::tacticalPointOverflow},
        {&Balances::imperialPointsBase, &Balances::imperialPointsRate, &Balances::imperialPointsOverflow},
        {&Balances::senateImperialPointsBase, &Balances::senateImperialPointsRate}};
    // The first member speaks for its group. If commandPointBase is -1, base, rate, overflow and
    // bonus all return to their earlier values, while the cap is left alone. `before` must have
    // been settled by updatePoints(), as takeBalances() does, because m_pointsSince already says
    // "now" and growth missing from it would be lost.
    for (const Group& group : groups)
        if (this->*group.front() < 0)
            for (const auto balance : group) this->*balance = before.*balance;
    if (relocationFund < 0) relocationFund = before.relocationFund;  // an integer, so it fits into no group
    context.notices.changed(Topic::Balances);
}

void ClientUserData::setTacticalPoints(int32_t points)
{
    updatePoints();
    // With a rate of 0, grown() has nothing to add, however much time passes. TacticalPoints()
    // still applies the cap: 25 points with a cap of 20 show as 20.
    tacticalPointBase = points;
    tacticalPointRate = tacticalPointOverflow = 0;
    context.notices.changed(Topic::Balances);
}

void ClientUserData::addPrestige(double difference)
{
    prestigeLevel += difference;
    context.notices.changed(Topic::Balances);
}

void ClientUserData::addCommoditiesToCurrentShard(int64_t lastUpdateWithoutChange, Commodities commodity,
                                                  int32_t amount)
{
    // The city is chosen now, so the goods stay with it even if another city is displayed later.
    // Commodity and amount are captured by value because the change is kept after this function
    // has returned.
    writeUntilPublished(game.PlayingShardID, lastUpdateWithoutChange,
                        [=, this](Shard& shard) { putIntoStore(shard, *this, commodity, amount); });
}

void ClientUserData::resetImperialPointData()
{
    updatePoints();
    // The rate stays, so the counter starts growing again from 0. This needs the stamp that
    // updatePoints() has just moved: with the old one, the growth since then would reappear at
    // once.
    imperialPointsBase = imperialPointsOverflow = 0;
    context.notices.changed(Topic::Balances);
}

void ClientUserData::setVavurod(int32_t newValue)
{
    // A negative value leaves the number as it is, and an unchanged one causes no notice.
    if (newValue >= 0 && setIfDifferent(vavurod, newValue)) context.notices.changed(Topic::Account);
}

std::vector<InPlayAccountCard> ClientUserData::AccountCardsActive() const
{
    return cardsActive(accountCards, context.serverClock.getCurrentSystemTime());
}

// ---- Notifications

using Notification = NotificationStates::Flags;
using namespace NotificationStates;

bool ClientUserData::getNotificationFlag(Notification flag) const { return getFlagState(m_notificationFlags, flag); }

bool ClientUserData::getReportSectionsNotificationFlag(ReportSections section) const
{
    return getNotificationFlag(flagOf(section));
}

void ClientUserData::setNotificationFlags(const std::vector<Notification>& flags, const std::vector<bool>& states)
{
    // Taken before the loop overwrites the flags, since the rollback needs the old states.
    const int64_t before = m_notificationFlags;
    // Collects a mask of the flags that this call touches.
    int64_t bits = 0;
    SetNotificationStateParams request;
    // Both lists are optional in the request and must exist before the loop can append to them.
    request.flag.emplace();
    request.state.emplace();
    // Flags and states are paired by index; surplus entries in the longer list are ignored.
    for (size_t i = 0; i < std::min(flags.size(), states.size()); ++i) {
        setFlagState(bits, flags[i], true);
        setFlagState(m_notificationFlags, flags[i], states[i]);
        request.flag->push_back(flags[i]);
        request.state->push_back(states[i]);
    }
    context.notices.changed(Topic::Settings);
    context.calls.send(CallKind::deed(Topic::Settings), request, m_lifetime,
                       [this, before, bits](const SetNotificationState_ReturnData& reply) {
                           if (reply.Success) return;
                           // Restores only the flags of this request, so changes made while it was
                           // under way survive. Example: before = 0110, bits = 0010, and the flags
                           // are now 1100 because another call has set the highest one. The result
                           // is 1100 | 0010 = 1110.
                           m_notificationFlags = (m_notificationFlags & ~bits) | (before & bits);
                           context.notices.changed(Topic::Settings);
                       });
}

void ClientUserData::setNotificationFlag(Notification flag, bool state)
{
    // Spares the server a request that would change nothing. The variant for report sections sends
    // its lists without this check.
    if (getNotificationFlag(flag) != state) setNotificationFlags({flag}, {state});
}

void ClientUserData::SetReportSectionsNotificationFlags(const std::vector<ReportSections>& sections,
                                                        const std::vector<bool>& states)
{
    setNotificationFlags(partOfEach(sections, flagOf), states);
}

// ---- Logging out

void ClientUserData::Logout()
{
    // Resets only the Player part of this object. The members that ClientUserData adds need lines
    // of their own below.
    static_cast<Player&>(*this) = {};
    accountStatus = 0;
    gloryRoundEndDate = {};
    isWorldEnded = false;
    gameSettingsData.reset();
    currentMapDefinition.reset();
    currentDisplayMapDefinition.reset();
    downtimeStart = downtimeEnd = {};
    epochRewardsData.reset();
    hasEpochRewardToClaim = false;
    messageEvents.clear();
    m_notificationFlags = kAllFlags;
    // Back to the initial value, so that replies in the next session aren't measured against the
    // numbers of this one.
    m_newestReply = -1;
}

// Unused part of the agreed interface:

bool ClientUserData::ShouldShowReportsOverallNotificationPip() const
{
    // The general switch for reports has to be on as well as at least one section's.
    return getNotificationFlag(Notification::reports) &&
           std::ranges::any_of(allReportSections(),
                               [this](ReportSections section) { return getReportSectionsNotificationFlag(section); });
}

int ClientUserData::GetGloryPerRoundForCurrentEpoch() const
{
    return WorldSettings::GetGloryPerRoundForCurrentEpoch(settings());
}

void ClientUserData::addTacticalPointsIntoOverflow(int32_t points)
{
    // The prize is applied to the stored values, so the growth until now has to be in them first.
    updatePoints();
    addTacticalPrize(*this, points);
    context.notices.changed(Topic::Balances);
}
