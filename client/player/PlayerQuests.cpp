/*
 * Works out how far the open quests are, sends the player's orders about them and takes in the
 * results. Progress isn't stored as a finished display: it is calculated on each request from the
 * quest list, the city on the screen and the user's data. The list itself is replaced in onReply,
 * whichever call the reply belongs to. Questions for new counts go through askForCounts, which
 * needs a loaded city, so its callers check that first. Prizes are booked before the caller of an
 * order hears of its success.
 */
#include "client/player/PlayerQuests.h"

#include "base/Clock.h"
#include "base/Find.h"
#include "client/Act.h"
#include "client/Notices.h"
#include "client/world/Game.h"
#include "model/actions/CollectDailyCP.h"
#include "model/actions/PlayCard.h"
#include "model/records/SessionCalls.h"
#include "model/rules/Belongings.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/QuestScript.h"
#include "model/rules/ScreensSeen.h"
#include "model/rules/Services.h"
#include "model/shard/PlayerSlots.h"

#include <algorithm>

using enum Quest_Actions;

/// Returns nullptr before a city is loaded, and for a player who has lost the only city and has no quests any more.
const Shard* PlayerQuests::city() const
{
    // This can be a city where the player doesn't live; lossesOf and getYesterdaysCollectionData
    // allow for that.
    return m_user.cities.NumPlayerCities() > 0 ? m_shards.playingShard() : nullptr;
}

// ---- Open quests

std::vector<ClientQuestState> PlayerQuests::getQuestDisplayData(Quest_Branches branch) const
{
    std::vector<ClientQuestState> states;
    if (!city()) return states;
    // One moment serves the whole list, so all its goals are judged at the same time.
    const Moment moment = m_deeds.moment();
    for (const QuestProgress& progress : elementsOf(openQuestsOf(m_user.quests, branch))) {
        const QuestItem* quest = getQuestItemData(progress.stageName);
        if (!quest) continue;
        const QuestAction::Goal goal = QuestAction::goalOf(*city(), m_user, moment, *quest, progress);
        const int target = quest->target();
        // With a target of 10, an unreached value of -1 is shown as 0 and one of 4 as 4, while a
        // reached goal shows 10 whatever its value. std::clamp requires a target of at least 0.
        states.push_back({quest, goal.isReached, progress.hidden,
                          goal.isReached ? target : std::clamp(goal.value, 0, target), target});
    }
    return states;
}

int PlayerQuests::GetNumQuestsCollectableForBranch(Quest_Branches branch) const
{
    // Each call calculates all goals of the branch anew, and the total does so for every branch.
    // Without a city the result is 0.
    return int(std::ranges::count_if(getQuestDisplayData(branch), &ClientQuestState::canAdvance));
}

int PlayerQuests::GetTotalNumQuestsCollectable() const
{
    int number = 0;
    for (const Quest_Branches branch : kQuestBranches) number += GetNumQuestsCollectableForBranch(branch);
    return number;
}

// Dereferences city() without a check, so call it only when a city is loaded.
void PlayerQuests::askForCounts()
{
    // Not an order, so that the player sees no error while the connection is down.
    const QuestActionParams request{.thisShardID = city()->ShardID, .questAction = RefreshQuestData};
    m_deeds.ask(CallKind::refresh(), request, m_lifetime);
}

// ---- Advancing and hiding quests

bool PlayerQuests::send(Quest_Actions action, Quest_Stage_Name stageName, const Lifetime& owner,
                        std::function<void(const QuestAction_ReturnData&)> then)
{
    // The panel of quests is hidden after the world's end, so no message is shown.
    if (m_user.isWorldEnded) return false;
    // Two lifetimes are at work: the owner's guards only the callback, while m_lifetime covers the
    // whole answer. The prizes are therefore booked even if the panel that gave the order has
    // gone.
    const auto finish = [this, then = owner.guard(std::move(then))](const QuestAction_ReturnData& reply) {
        if (!reply.Success) {
            // The answer to an earlier order may have been lost.
            if (city()) askForCounts();
            // The caller's callback doesn't run after a refusal, so nothing may depend on it being
            // called.
            return;
        }
        // Comes before the callback, which can then already read the new stores and balances.
        givePrizes(reply);
        then(reply);
    };
    return m_deeds.act<QuestAction>({.questAction = action, .stageName = stageName}, m_lifetime, finish);
}

bool PlayerQuests::advanceQuest(const QuestItem& quest, const Lifetime& owner,
                                std::function<void(bool areCardsPlayed)> then)
{
    return send(advanceActionOf(quest.branch), quest.stageName, owner,
                [then = std::move(then)](const QuestAction_ReturnData& reply) {
                    if (then) then(reply.cardPrizeReturnData.has_value());
                });
}

bool PlayerQuests::isBeingClaimed(const QuestItem& quest) const
{
    // Action and stage must be the same as those that advanceQuest sends, or the order isn't
    // recognised.
    return m_deeds.isOnItsWay<QuestAction>(
        {.questAction = advanceActionOf(quest.branch), .stageName = quest.stageName});
}

/// Adds the prizes to the client's data. Points are in the balances already. The server has chosen the city that gets
/// the goods.
void PlayerQuests::givePrizes(const QuestAction_ReturnData& reply)
{
    // The reply names only the stage, so the goods are read from the quest's own prizes. A stage
    // without quest data adds none.
    if (const QuestItem* quest = getQuestItemData(reply.prizeClaimed))
        for (const QuestPrizeItem& prize : quest->prizes)
            if (QuestAction::isStored(prize))
                m_deeds.addToStore(reply.shardID, Commodities(prize.prizeItem), prize.prizeAmount, reply.updateID);
    if (const auto& card = reply.cardPrizeReturnData) {
        m_user.takeBalances(*card);
        // The function holds copies of the card and the user's ID, so it can outlive the reply.
        m_user.writeUntilPublished(card->shardID, card->updateID, [card = *card, userID = m_user.userID](Shard& shard) {
            PlayCard::apply(shard, userID, card);
        });
        m_user.context.notices.changed(Topic::Cards);
    }
    m_user.context.notices.changed(Topic::Balances);
}

std::vector<Loss> PlayerQuests::lossesOf(const QuestItem& quest) const
{
    if (!city()) return {};
    std::vector<Loss> losses = QuestAction::findLosses(*city(), m_user.playerNow(), quest);
    if (city()->isHomeOf(m_user.userID)) return losses;
    // The player has no store in the place on the screen, so the goods go to the player's first city.
    const std::optional<Store> store = m_deeds.storeIn(homeOf(m_user));
    // The condition also rewrites the amount. A prize of 500 with room for 300 leaves a loss of
    // 200; with room for 600 the result is -100, and the entry is removed.
    std::erase_if(losses, [&store](Loss& loss) {
        if (!isGoods(loss.commodity)) return false;  // coins and points
        if (!store) return true;                     // not known yet, so there is nothing to warn of
        loss.amount = int(loss.amount - store->roomFor(loss.commodity));
        return loss.amount < 1;
    });
    return losses;
}

void PlayerQuests::setQuestHiddenState(const QuestItem& quest, bool isHidden)
{
    // Nothing changes in the list here; the new state shows once a reply brings the quests.
    send(isHidden ? Hide_Quest : Unhide_Quest, quest.stageName, m_lifetime, {});
}

void PlayerQuests::Quest_FlagScreenViewed(Statistics screen)
{
    const auto flag = screenFlag(screen);
    if (!flag || m_user.stats.*flag || !city() || m_user.isWorldEnded) return;
    // Set before the answer, so that opening the screen again meanwhile sends nothing. A refusal
    // clears it below, and the next visit reports the screen again.
    m_user.stats.*flag = true;
    // Sent without an order of the player, so errors aren't shown.
    const QuestActionParams request{
        .thisShardID = city()->ShardID, .questAction = FlagScreenViewed, .data = toInt(screen)};
    m_deeds.ask(CallKind::deed(Topic::Quests), request, m_lifetime, [this, flag](const QuestAction_ReturnData& reply) {
        m_user.stats.*flag = reply.Success;
        m_user.context.notices.changed(Topic::Quests);
    });
}

void PlayerQuests::refreshCounts(std::chrono::milliseconds maxAge)
{
    const Clock& clock = m_user.context.clock;
    // The pause also starts when onReply takes a quest list. With a maxAge of one minute, a list
    // received 20 seconds ago prevents the question.
    if (!m_pauseOfCounts.isOver(clock, maxAge) || m_user.isWorldEnded || !city()) return;
    const auto needsServer = [this](Quest_Branches branch) {
        return std::ranges::any_of(getQuestDisplayData(branch), [](const ClientQuestState& state) {
            return isCountedByServer(state.questItem->questType);
        });
    };
    // Returns before the pause begins, so a quest that needs the server's count can be asked about
    // as soon as it opens.
    if (std::ranges::none_of(kQuestBranches, needsServer)) return;
    m_pauseOfCounts.begin(clock);
    askForCounts();
}

// ---- What neighbours collected from the player yesterday

int PlayerQuests::YesterdayCollectionData::cpAward() const
{
    return getCommandPointsFromCollectionCargoes(totalCargoes);
}

PlayerQuests::YesterdayCollectionData PlayerQuests::getYesterdaysCollectionData()
{
    YesterdayCollectionData data;
    const auto slot = city() ? city()->getUserShardResources(m_user.userID) : std::nullopt;
    if (!slot) return data;
    // Marks the city even if nothing was collected, which ends the advisor's hint there until
    // forget. Without a slot in the city, the function has returned before this.
    m_viewedCollections.insert(city()->ShardID);
    data.totalCargoes = countCollectionCargoes(*slot);
    if (data.totalCargoes < 1) return data;
    data.commodities = getCollectionHistoryForYesterday(*city(), city()->findPlayer(m_user.userID));
    // Largest amounts first; equal ones keep their order.
    std::ranges::stable_sort(data.commodities, std::greater(), &YesterdayCommodities::amount);
    for (const ShardResources& neighbour : city()->getResidents()) {
        const int cargoes = getYesterdaysCollectionDataFromForumID(*slot, neighbour.ID);
        if (cargoes > 0) data.topCollectors.push_back({neighbour.SR8_UserID(), cargoes});
    }
    std::ranges::stable_sort(data.topCollectors, std::greater(), &YesterdayTopCollector::cargoes);
    return data;
}

bool PlayerQuests::ShouldShow4thAdvisorCollectionPip() const
{
    // The hint needs both: the player hasn't looked at this city's collections yet, and collecting
    // the points would be accepted now.
    return city() && !m_viewedCollections.contains(city()->ShardID) && m_deeds.check<CollectDailyCP>({}) == kAccepted;
}

// ---- Login and logout

void PlayerQuests::enter(const LoginUserAccountToken_ReturnData& reply)
{
    // A login without statistics resets them, so no flags of a former session remain.
    m_user.stats = reply.stats.value_or(TStats());
}

void PlayerQuests::onReply(const CommonReturnData& reply)
{
    // Stands before the return below, so a lost answer is noted whatever else the reply holds.
    if (isAnswerLost(reply)) m_mayLackCount = true;
    // The comparison comes last, so only successful replies with quests take part in it. An older
    // list that arrives late changes nothing.
    if (!reply.Success || !reply.quests || !m_user.acceptIfNewer(m_user.quests, reply.unique)) return;
    m_user.quests = *reply.quests;
    // An entry named Completed has no open quest.
    for (const Quest_Branches branch : kQuestBranches)
        if (auto& open = openQuestsOf(m_user.quests, branch))
            eraseFrom(*open, Quest_Stage_Name::Completed, &QuestProgress::stageName);
    m_pauseOfCounts.begin(m_user.context.clock);
    m_user.context.notices.changed(Topic::Quests);
}

void PlayerQuests::update()
{
    constexpr auto kBetweenQuestions = 30s;
    if (!m_mayLackCount || m_user.isWorldEnded || !city()) return;
    // Tested only when a count may be missing, so the first question needn't wait; further losses
    // lead to one question every 30 seconds at most.
    if (!m_pause.restartIfOver(m_user.context.clock, kBetweenQuestions)) return;
    m_mayLackCount = false;  // until this question's answer is lost, too
    askForCounts();
}

void PlayerQuests::forget()
{
    m_mayLackCount = false;
    m_pause.end();
    // The cities count as not viewed again, so the hint can appear after the next login.
    m_viewedCollections.clear();
    m_pauseOfCounts.end();
}
