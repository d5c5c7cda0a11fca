#include "model/actions/QuestAction.h"

#include "base/Find.h"
#include "model/actions/Warehouse.h"
#include "model/city/CityValues.h"
#include "model/rules/Buildings.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/Explorers.h"
#include "model/rules/GameSettings.h"
#include "model/rules/QuestScript.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ScreensSeen.h"
#include "model/rules/TutorialStages.h"

#include <algorithm>

using enum ErrorCodes;
using enum Quest_Actions;

namespace {

int countAtLevel(const Shard& city, PlayerID player, const QuestItem& quest)
{
    return int(std::ranges::count_if(city.getPlayerBuildings(player), [&](const Building& building) {
        return isSameKind(building.Type(), buildingTypes(quest.itemType)) &&
               building.getEffectiveLevel(city.gameTick()) >= quest.itemData;
    }));
}

/// The remaining capacity for points or coins. Most kinds are unlimited, and so are coins: a prize can
/// overfill the purse.
double roomForPoints(const Player& player, Commodities commodity)
{
    constexpr double kUnlimited = 1e9;
    switch (commodity) {
    case Commodities::fakeCommandPoints: return roomForCommandPoints(player);
    case Commodities::fakeTacticalPoints: return roomForTacticalPrize(player);
    case Commodities::fakeImperialPoints: return roomForImperialPoints(player);
    default: return kUnlimited;
    }
}

/// Gives points or coins. Goods go into the store of a city instead.
void givePrize(Player& player, const QuestPrizeItem& prize)
{
    const auto commodity = Commodities(prize.prizeItem);
    const double amount = std::clamp(roomForPoints(player, commodity), 0.0, double(prize.prizeAmount));
    switch (commodity) {
    case Commodities::fakeRelocationPoints: player.relocationPoints += amount; break;
    case Commodities::fakeCommandPoints: player.commandPointBase += amount; break;
    case Commodities::fakeImperialPoints: player.imperialPointsBase += amount; break;
    case Commodities::Prestige: player.givePrestige(amount); break;
    case Commodities::SenatePoints: player.senatePointLevel += amount * GameSettings::senatePointMultiplier; break;
    case Commodities::fakeCoin: player.coinBase += amount; break;
    case Commodities::fakeTacticalPoints: addTacticalPrize(player, amount); break;
    default: break;
    }
}

void givePointsAndCoins(Player& player, Quest_Stage_Name stageName)
{
    if (const QuestItem* quest = getQuestItemData(stageName))
        for (const QuestPrizeItem& prize : quest->prizes)
            if (prize.prizeType == Quest_Prize_Type::Commodity) givePrize(player, prize);
}

void setHidden(Player& player, Quest_Stage_Name stageName, bool isHidden)
{
    if (QuestProgress* progress = findOpenQuest(player.quests, stageName)) progress->hidden = isHidden;
}

}

Quest_Actions advanceActionOf(Quest_Branches branch)
{
    return Quest_Actions(toInt(Advance_Branch_Building) + toInt(branch));
}

const QuestProgress* findOpenQuest(const QTD& openQuests, Quest_Stage_Name stageName)
{
    for (const Quest_Branches branch : kQuestBranches)
        if (const auto& open = openQuestsOf(openQuests, branch))
            if (const QuestProgress* quest = findIn(*open, stageName, &QuestProgress::stageName)) return quest;
    return nullptr;
}
QuestProgress* findOpenQuest(QTD& openQuests, Quest_Stage_Name stageName)
{
    return const_cast<QuestProgress*>(findOpenQuest(std::as_const(openQuests), stageName));
}

QuestAction::Goal QuestAction::goalOf(const Shard& city, const Player& player, const Moment& moment,
                                      const QuestItem& quest, const QuestProgress& progress)
{
    const PlayerID playerID = city.findPlayer(player.userID);
    const auto compareWithTarget = [&](int value) { return Goal{value >= quest.target(), value}; };
    switch (quest.questType) {
    case Quest_Type::Building_Placement:
        if (playerID == PlayerID::Nobody) return {};
        return compareWithTarget(countBuildingType(city, playerID, buildingTypes(quest.itemType)));
    case Quest_Type::Resource_Collection:
        return compareWithTarget(int(amountHeld(city, player, Commodities(quest.itemType))));
    case Quest_Type::Research:
        return compareWithTarget(getResearchLevel(player.researches, Researches(quest.itemType)));
    case Quest_Type::Screen_Viewed: {
        const auto flag = screenFlag(Statistics(quest.getRequiredStat()));
        const bool wasViewed = (flag && player.stats.*flag) || progress.data > 0;
        return compareWithTarget(wasViewed ? 1 : 0);
    }
    case Quest_Type::Migrated_From_Feedin: return compareWithTarget(moment.isIsland ? 0 : 1);
    case Quest_Type::Rank_Up: return compareWithTarget(player.rank);
    case Quest_Type::Recruit_Tax_Collector: return compareWithTarget(countCollectors(player, city.ShardID));
    default: break;
    }
    if (quest.numNeededBuildings() > 0)
        return playerID == PlayerID::Nobody ? Goal() : compareWithTarget(countAtLevel(city, playerID, quest));
    const bool needsNothing = quest.getRequiredStat() < 0;
    return needsNothing ? Goal{true, quest.itemData} : compareWithTarget(progress.data);
}

std::vector<Loss> QuestAction::findLosses(const Shard& city, const Player& player, const QuestItem& quest)
{
    std::vector<Loss> losses;
    for (const QuestPrizeItem& prize : quest.prizes) {
        if (prize.prizeType != Quest_Prize_Type::Commodity) continue;
        const auto commodity = Commodities(prize.prizeItem);
        const double room =
            isStored(prize) ? roomFor(city, player, commodity) : std::max(0.0, roomForPoints(player, commodity));
        if (const int lost = int(prize.prizeAmount - room); lost > 0) losses.push_back({commodity, lost});
    }
    return losses;
}

ErrorCodes QuestAction::check(const Shard& city, const Player& player, const Moment& moment, const Params& request)
{
    const QuestProgress* progress = findOpenQuest(player.quests, request.stageName);
    const QuestItem* quest = progress ? getQuestItemData(request.stageName) : nullptr;
    switch (request.questAction) {
    case FlagScreenViewed:
        return screenFlag(Statistics(request.data)) ? kAccepted : ERROR_CODE_QUEST_ACTION__UNKNOWN_ACTION;
    case RefreshQuestData: return kAccepted;
    case Hide_Quest:
    case Unhide_Quest: return quest ? kAccepted : ERROR_CODE_QUEST_ACTION__BRANCH_NOT_ACTIVE;
    case Advance_Branch_Building:
    case Advance_Branch_Combat:
    case Advance_Branch_Misc:
        if (isGuideActive(player.tutorialState)) return ERROR_CODE_QUEST_ACTION__FTUE_NOT_COMPLETE;
        if (!quest || advanceActionOf(quest->branch) != request.questAction)
            return ERROR_CODE_QUEST_ACTION__BRANCH_NOT_ACTIVE;
        return goalOf(city, player, moment, *quest, *progress).isReached ? kAccepted
                                                                         : ERROR_CODE_QUEST_ACTION__CONDITION_NOT_MET;
    default: return ERROR_CODE_QUEST_ACTION__UNKNOWN_ACTION;
    }
}

void QuestAction::grant(Shard& city, Player& player, const Params& request, ReturnData& reply)
{
    reply.shardID = city.ShardID;
    if (request.questAction == FlagScreenViewed) player.stats.*screenFlag(Statistics(request.data)) = true;
    reply.stats = player.stats;
    if (request.questAction == Hide_Quest || request.questAction == Unhide_Quest)
        setHidden(player, request.stageName, request.questAction == Hide_Quest);
    const bool claimsPrizes = isBetween(request.questAction, Advance_Branch_Building, Advance_Branch_Misc);
    if (!claimsPrizes) return;

    reply.prizeClaimed = request.stageName;
    givePointsAndCoins(player, request.stageName);
    for (const QuestPrizeItem& prize : getQuestItemData(request.stageName)->prizes)
        if (isStored(prize)) putIntoStore(city, player, Commodities(prize.prizeItem), prize.prizeAmount);
}

void QuestAction::apply(Player& player, const ReturnData& granted)
{
    if (granted.stats) player.stats = *granted.stats;
    givePointsAndCoins(player, granted.prizeClaimed);
}

Undo QuestAction::predict(Player& player, const Params& request)
{
    if (request.questAction != Hide_Quest && request.questAction != Unhide_Quest) return {};
    const bool isHidden = request.questAction == Hide_Quest;
    setHidden(player, request.stageName, isHidden);
    return [=, stageName = request.stageName](Player& player) { setHidden(player, stageName, !isHidden); };
}
