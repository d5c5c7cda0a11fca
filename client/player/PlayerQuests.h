#pragma once

#include "base/Lifetime.h"
#include "base/Share.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/actions/QuestAction.h"
#include "model/city/CityHistory.h"
#include "model/rules/Statistics.h"

#include <chrono>
#include <functional>
#include <set>

class ClientUserData;
class Deeds;
class ShardHandling;

/// An open quest as the panel shows it.
struct ClientQuestState {
    const QuestItem* questItem = nullptr;
    bool canAdvance = false;
    bool hidden = false;  // folded: the list shows only its title
    int currentValue = 0;
    int targetValue = 0;

    double progress() const { return shareOf(currentValue, targetValue); }
};

/// The player's quests. The client works out their progress itself from the same counts as the server: Player::quests
/// holds the counts, Player::stats the screens that the player has seen.
class PlayerQuests : public ClientPart {
public:
    PlayerQuests(ClientUserData& user, Deeds& deeds, const ShardHandling& shards)
        : m_user(user),
          m_deeds(deeds),
          m_shards(shards)
    {
    }

    std::vector<ClientQuestState> getQuestDisplayData(Quest_Branches branch) const;
    int GetNumQuestsCollectableForBranch(Quest_Branches branch) const;
    int GetTotalNumQuestsCollectable() const;

    /// Claims the prize of a completed quest. Whatever exceeds the storage is lost, so ask the player first, see
    /// lossesOf(). `then` receives whether the cards among the prizes were played at once.
    bool advanceQuest(const QuestItem& quest, const Lifetime& owner, std::function<void(bool areCardsPlayed)> then);
    std::vector<Loss> lossesOf(const QuestItem& quest) const;
    /// Returns whether the order to claim this quest's prize has no answer yet.
    bool isBeingClaimed(const QuestItem& quest) const;
    /// Folds a quest in the list, or unfolds it.
    void setQuestHiddenState(const QuestItem& quest, bool isHidden);
    /// Tells the server of the player's first visit to a screen.
    void Quest_FlagScreenViewed(Statistics screen);
    /// Asks for the counts that only the server keeps, if the last answer is older than `maxAge`.
    void refreshCounts(std::chrono::milliseconds maxAge);

    // ---- What neighbours collected from the player yesterday
    struct YesterdayTopCollector {
        int64_t userID;
        int cargoes;
    };
    struct YesterdayCollectionData {
        int totalCargoes = 0;
        std::vector<YesterdayTopCollector> topCollectors;  // most cargoes first
        std::vector<YesterdayCommodities> commodities;     // largest amount first
        int cpAward() const;
    };
    /// Returns the collections in the displayed city, and records that the player has looked at them.
    YesterdayCollectionData getYesterdaysCollectionData();
    /// Returns whether the player can claim command points for yesterday's collections and hasn't looked at them yet.
    /// The fourth advisor is the priestess.
    bool ShouldShow4thAdvisorCollectionPip() const;

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void onReply(const CommonReturnData& reply) override;
    void update() override;
    void forget() override;

private:
    bool send(Quest_Actions action, Quest_Stage_Name stageName, const Lifetime& owner,
              std::function<void(const QuestAction_ReturnData&)> then);
    void givePrizes(const QuestAction_ReturnData& reply);
    void askForCounts();        // and for the open quests; onReply() stores both
    const Shard* city() const;  // the displayed one

    ClientUserData& m_user;
    Deeds& m_deeds;
    const ShardHandling& m_shards;
    Pause m_pauseOfCounts;                  // since the server last sent them
    bool m_mayLackCount = false;            // the answer to an order was lost, which may have counted for a quest
    Pause m_pause;                          // between two requests for counts that may be lacking
    std::set<int64_t> m_viewedCollections;  // cities whose collections the player has looked at
    Lifetime m_lifetime;
};
