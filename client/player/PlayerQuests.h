#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/actions/QuestAction.h"
#include "model/city/CityHistory.h"
#include "model/rules/Statistics.h"

#include <functional>
#include <set>

class ClientUserData;
class Deeds;
class ShardHandling;

/// An open quest as the player sees it.
struct ClientQuestState {
    const QuestItem* questItem = nullptr;
    bool canAdvance = false;
    bool hidden = false;  // folded up
    int currentValue = 0;
    int targetValue = 0;
};

/// The player's quests. How far they have come, the client works out by itself: the server counts the same deeds.
/// Player::quests has the counts, Player::stats which screens he has seen.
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

    /// Takes the prize of a quest that is done. What finds no room is lost: ask him first, see lossesOf().
    /// `then` hears whether the cards among it were played at once.
    bool advanceQuest(const QuestItem& quest, const Lifetime& owner, std::function<void(bool isPlayed)> then);
    std::vector<Loss> lossesOf(const QuestItem& quest) const;
    void setQuestHiddenState(const QuestItem& quest, bool isHidden);
    /// Only a player's first visit to a screen is told to the server.
    void Quest_FlagScreenViewed(Statistics screen);
    /// Some things are counted by the server alone. It is asked when nothing has been heard for so long.
    void refreshCounts(int64_t milliseconds);

    // ---- What others have collected from him yesterday
    struct YesterdayTopCollector {
        int64_t userID;
        int cargoes;
    };
    struct YesterdayCollectionData {
        int totalCargoes = 0;
        std::vector<YesterdayTopCollector> topCollectors;  // the busiest first
        std::vector<YesterdayCommodities> commodities;     // the most first
        int cpAward() const;
    };
    YesterdayCollectionData getYesterdaysCollectionData();
    /// He may take the command points for it, and hasn't looked yet.
    bool ShouldShow4thAdvisorCollectionPip() const;

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void hear(const CommonReturnData& reply) override;
    void forget() override;

private:
    bool send(Quest_Actions action, Quest_Stage_Name stageName, int data, const Lifetime& owner,
              std::function<void(const QuestAction_ReturnData&)> then);
    void givePrizes(const QuestAction_ReturnData& reply);
    const Shard* city() const;

    ClientUserData& m_user;
    Deeds& m_deeds;
    const ShardHandling& m_shards;
    int64_t m_lastNews = 0;  // by the steady clock
    std::set<int64_t> m_viewedCollections;
    Lifetime m_lifetime;
};
