/*
 * Prepares and starts a legion's attack on another player's suburb. The server's list of targets,
 * requested with preAttackCity, goes through describeTargets, which adds glory shares and removes
 * houses beyond the player's research. offerOf and the price check rely on these prepared targets,
 * while the refusal functions look only at the player and the legion. attackCity finally sends the
 * choice. The functions keep no state of their own: they read the client's data anew on each call,
 * so a result can be outdated after the next change there.
 */
#include "client/battle/CityAttackChoice.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "battle/forts/AttackCity.h"
#include "client/Act.h"
#include "client/Client.h"
#include "client/Notices.h"
#include "client/battle/ClientBattles.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/PlayerResearch.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/ServerClock.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/ResearchTexts.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "model/rules/BattleCosts.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/WorldSettings.h"

#include <algorithm>
#include <utility>

bool PreAttackInfoClient::HasThisCommodity(Commodities commodity) const
{
    return valueAt(elementsOf(hasCommodity), commodity) == 1;
}

bool PreAttackInfoClient::hasAnyOfTheCommodities() const { return contains(elementsOf(hasCommodity), uint8_t{1}); }

// Scans upwards and keeps the last index whose flag is set, so {true, false, true, false} gives 2.
// A missing list gives -1, like a list without a set flag. After describeTargets, the flags beyond
// the player's research are cleared, so the result is a range that the player may capture.
int PreAttackInfoClient::GetHighestAvailableHouseBracket() const
{
    int highest = -1;
    for (size_t i = 0; houseBrackets && i < houseBrackets->size(); ++i)
        if ((*houseBrackets)[i]) highest = int(i);
    return highest;
}

int highestHouseBracket(const Client& client)
{
    return getCaptureBuildingCaptureLevel(
        getResearchLevel(client.user.researches, Researches::CityAttack_CaptureBuilding));
}

std::vector<PreAttackInfoClient> describeTargets(const Client& client, const PreAttackCity_ReturnData& reply)
{
    // Two passes are needed: a resident's share of the glory depends on the sum of all ranks,
    // which is known only after the first pass.
    std::vector<PreAttackInfoClient> targets;
    int64_t rankSum = 0;
    for (const PreAttackInfo& info : elementsOf(reply.targets)) {
        PreAttackInfoClient& target = targets.emplace_back();
        // Assigns only the part that comes from the server; the fields added by
        // PreAttackInfoClient keep their defaults until they are filled in below.
        static_cast<PreAttackInfo&>(target) = info;
        // The cooldown belongs to the legion, but each target carries it, so that offerOf needs
        // nothing but the target. Without a legion in the reply the default time stays.
        if (reply.legion) target.occupyRazeCooldownEnd = reply.legion->OccupyRazeAttackCooldownEndTime;
        if (const auto* recent = findIn(elementsOf(reply.recentBattles), info.userID, &RecentBattles::userID))
            target.recentBattles = *recent;
        rankSum += info.rank;
    }
    const int glory = client.things.places.stateOf(reply.thisShardID).glory;
    const int highestBracket = highestHouseBracket(client);
    for (PreAttackInfoClient& target : targets) {
        target.gloryReward = getGloryShare(glory, target.rank, rankSum);
        for (size_t i = 0; target.houseBrackets && i < target.houseBrackets->size(); ++i) {
            // Clears the flag of a range above the player's research and remembers that there was
            // one. With flags {true, true, false, true} and 1 as the highest range, index 3 is
            // cleared, hasHousesToResearch becomes true, and the next line counts 2 ranges. The
            // count must come after the clearing.
            if (int(i) > highestBracket) target.hasHousesToResearch |= std::exchange((*target.houseBrackets)[i], false);
            target.numHouseBandsAvailable += (*target.houseBrackets)[i];
        }
    }
    return targets;
}

CityAttackOffer offerOf(const Client& client, const PreAttackInfoClient& target, CityAttackPrizeTypes type,
                        bool hasVaultSpace)
{
    using enum CityAttackPrizeTypes;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    // Times in the past count as 0, so that the larger of two waiting times can be taken and 0
    // means no wait.
    const auto secondsUntil = [&](DateTime end) { return std::max<int64_t>(0, client.serverClock.secondsUntil(end)); };
    CityAttackOffer offer{.cost = CalculatePvPCost(client.user.rank, target.rank, type)};
    const int64_t protectedFor = secondsUntil(target.targetCooldownEndTime);
    // These prizes can't be won during a cooldown. The others only become smaller.
    if (type == CaptureBuilding || type == Occupy || type == Raze) {
        const DateTime cooldownEnd =
            type == CaptureBuilding ? target.captureBuildingCooldownEndTime : target.occupyRazeCooldownEnd;
        // Both waits must be over, so the longer one counts: 300 seconds of protection and 1200 of
        // cooldown give 1200. There is no reduced prize here; percent is either 0 or the default
        // 100.
        offer.seconds = std::max(protectedFor, secondsUntil(cooldownEnd));
        if (offer.seconds > 0) offer.percent = 0;
        // Space in the vault and an available house matter only for CaptureBuilding; Occupy and
        // Raze depend on the waiting time alone.
        const bool canTakeHouse = target.numHouseBandsAvailable > 0 && hasVaultSpace;
        offer.hasPrize = offer.seconds < 1 && (type != CaptureBuilding || canTakeHouse);
        return offer;
    }
    offer.seconds = secondsUntil(target.cooldownEndTime);
    offer.percent = WorldSettings::getCityAttackCooldownPercent(client.user.settings(), target.cooldownEndTime, now);
    if (type == Glory) {
        // Multiplies before dividing, as integer division drops the fraction: 45 glory at 50
        // percent gives 22. A share of 1 at 50 percent becomes 0, which then counts as no prize.
        offer.reward = target.gloryReward * offer.percent / 100;
        offer.hasPrize = offer.reward > 0;
    } else {
        offer.hasPrize = type == ImperialPoints ? target.hasImperialPoints : target.hasAnyOfTheCommodities();
    }
    // Must come after the calculation above, because it overrides what the cooldown alone would
    // allow.
    if (protectedFor > 0) {  // nothing at all can be won from a protected player
        offer.hasPrize = false;
        offer.seconds = protectedFor;
        offer.percent = 0;
    }
    return offer;
}

UnaffordablePrices unaffordablePricesOfForumBattle(const Client& client, const Legion& legion,
                                                   const PreAttackInfoClient& target, int entryCost)
{
    const ClientUserData& user = client.user;
    const auto troops = getTroopTypes(elementsOf(legion.formations));
    const RecentBattles& recent = target.recentBattles;
    // Counts the troop types of the whole legion, as if the player placed every cohort. Earlier
    // defeats affect this price, whereas the imperial points below depend on the number of
    // battles, and active account cards don't reduce them.
    const int battleCost = reduceBattleCost(
        GetBattleCost(user.rank, troops, BattleCostTypes::PlayerForum, recent.numDefeats), user.AccountCardsActive());
    const int points = CalculatePvPIPCost(user.rank, target.rank, recent.numBattles);
    // Names the full price of the forum battle, not the missing amount. With 1000 coins, an entry
    // cost of 300 and a battle cost of 800, the result is 800, since 1100 would be needed; with
    // 1100 coins it is 0.
    return {.coins = user.coinBase < entryCost + battleCost ? battleCost : 0,
            .imperialPoints = user.ImperialPoints() < points ? points : 0,
            .commandPoints = user.CommandPoints() < kCommandPointsToForum ? kCommandPointsToForum : 0};
}

PrizeRefusal refusalOfPrize(const Client& client, const Legion& legion, CityAttackPrizeTypes type)
{
    const battle::CityAttack attack = battle::conditionsFor(client.user, legion, client.deeds.moment());
    PrizeRefusal refusal;
    // The player chooses the commodity later.
    refusal.isRefused =
        !battle::isCityAttackPrizeValid(type, attack, /*skipPillageCommodityCheck=*/true, refusal.reason);
    // For buildings the refusal names the highest province where they can't be captured, instead of the attack's.
    refusal.provinceLevel =
        type == CityAttackPrizeTypes::CaptureBuilding ? battle::kLowestCaptureLevel - 1 : attack.provinceLevel;
    return refusal;
}

std::string explainMissingResearch(const Client& client, CityAttackPrizeTypes type)
{
    const Researches research = getResearchForPrize(type);
    const int rank = getResearchRankRequired(client.user.researches, research);
    const std::string requirement = withColon(Loc::General::key_ResearchRequired(), getResearchName(research));
    // A player who already has the rank is told only the research, because the rank is no
    // obstacle.
    if (rank <= client.user.rank) return requirement;
    return requirement + ". " + fill(Loc::General::key_UnlocksAtRank(), {std::to_string(rank)});
}

std::string whyNoPrize(const Client& client, const Legion& legion)
{
    using enum CityAttackPrizeTypes;
    CityAttackPrizeTypes firstType = Invalid;
    int lowestRank = 0;
    for (const CityAttackPrizeTypes type : {Glory, ImperialPoints, Pillage, CaptureBuilding, Occupy}) {
        const PrizeRefusal refusal = refusalOfPrize(client, legion, type);
        // One prize that can be chosen is enough, whatever was found for the types before it.
        if (!refusal.isRefused) return {};
        if (refusal.reason != ReasonWhyCityAttackTypeIsInvalid::research) continue;
        const int rank = getResearchRankRequired(client.user.researches, getResearchForPrize(type));
        // The check for Invalid lets the first candidate in, as lowestRank starts at 0. With equal
        // ranks the earlier type in the list stays.
        if (firstType == Invalid || rank < lowestRank) {
            firstType = type;
            lowestRank = rank;
        }
    }
    return explainMissingResearch(client, firstType);
}

std::optional<std::string> whyNoCityAttack(const Client& client, const Legion& legion)
{
    // Asks the rules about a copy that is hostile and has an intact fort. A refusal then can't
    // come from the legion's stance or damage, which are explained separately below, and the
    // client's own legion stays unchanged.
    Legion besieger = legion;
    besieger.hostile = true;
    besieger.fortHealthPercent = 100;
    const ErrorCodes refusal = battle::canAttackCity(client.user, client.things.places, &besieger, legion.destShard,
                                                     client.serverClock.getCurrentSystemTime());
    const bool isGuarded = refusal == ErrorCodes::ERROR_CODE_ATTEMPT_TOWN_CAPTURE__DEFENDED;
    // Guards are an obstacle that can be explained to the player; any other refusal means that
    // there is no city to attack here.
    if (refusal != kAccepted && !isGuarded) return std::nullopt;
    if (!legion.hostile) return Loc::EmpireMap::key_GuardsCantAttack();
    if (!isAlive(legion)) return Loc::General::key_RepairFortToAttack();
    return isGuarded ? Loc::EmpireMap::key_CityIsGuarded() : "";
}

void preAttackCity(Client& client, int32_t legionID, const Lifetime& owner,
                   std::function<void(const PreAttackCity_ReturnData&)> then)
{
    const Legion* legion = findLegion(client.user, legionID);
    // Without the legion nothing is sent, and `then` is never called.
    if (!legion) return;
    client.ask(CallKind::question(), PreAttackCityParams{.thisShardID = legion->destShard, .legionID = legionID}, owner,
               std::move(then));
}

bool attackCity(Client& client, int32_t legionID, const CityAttackChoice& choice, const Lifetime& owner,
                std::function<void(const AttackCity_ReturnData&)> then)
{
    const Legion* legion = findLegion(client.user, legionID);
    if (!legion) return false;
    const AttackCityParams request{.thisShardID = legion->destShard,
                                   .legionID = legionID,
                                   .targetUserID = choice.targetUserID,
                                   .prize = battle::prizeOf(choice.type, choice.houseBand, choice.commodity)};
    // The caller's callback is tied to `owner`, but opening the city isn't. The scene is opened
    // before `then` runs; after a refusal only `then` is called.
    const auto onReply = [&client, then = owner.guard(std::move(then))](const AttackCity_ReturnData& reply) {
        if (reply.Success) client.scenes.OpenShardScene(reply.thisShardID);
        then(reply);
    };
    // The answer must be handled even if `owner` has ended.
    return client.act<battle::AttackCity>(request, Lifetime::forever(), onReply);
}

bool wouldLeavingEndAttack(const Client& client)
{
    // The answer comes from the battle that the client holds now, so ask before that battle is
    // left or replaced.
    const ClientBattles& battles = client.battles;
    const bool isAttacking = !battles.isDefence() && isAttackingCity(battles.currentSetupLegion());
    // The attack goes on after a defeat by barbarians who stand in the way.
    return isAttacking && battles.isAgainstPlayer();
}

std::string warnOfAttacksEnd(const Client& client, const std::string& text)
{
    return wouldLeavingEndAttack(client) ? text + " " + Loc::EmpireMap::key_LeavingEndsAttack() : text;
}

void refreshTargetTimers(Client& client, int64_t shardID, const Lifetime& owner)
{
    constexpr auto kReusedFor = 10s;
    const GetLocksOnShardParams request{.thisShardID = shardID};
    client.ask(
        CallKind::question(), request, owner,
        [&client](const GetLocksOnShard_ReturnData& reply) {
            // A failed or incomplete answer leaves the known locks as they are.
            if (!reply.Success || !reply.invasions || !reply.lockTimes) return;
            // The two lists belong together by index. If their lengths differ, the surplus is
            // ignored: three invasions with two times update two locks.
            for (size_t i = 0; i < std::min(reply.invasions->size(), reply.lockTimes->size()); ++i)
                client.empire.updateInvasionLock((*reply.invasions)[i], (*reply.lockTimes)[i]);
            // Announces the change once after the loop instead of once for each invasion.
            if (!reply.invasions->empty()) client.notices.changed(Topic::Legions);
        },
        kReusedFor);
}
