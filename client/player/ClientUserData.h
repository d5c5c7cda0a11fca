#pragma once

#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/BuildingVault.h"
#include "client/player/ForumStocks.h"
#include "client/player/PlayerCities.h"
#include "client/player/PlayerExplorers.h"
#include "client/player/PlayerForts.h"
#include "client/player/PlayerLegions.h"
#include "client/player/PlayerNames.h"
#include "client/player/TutorialProgress.h"
#include "model/records/AccountReplies.h"
#include "model/records/Alliances.h"
#include "model/records/CommonReturnData.h"
#include "model/records/Empire.h"
#include "model/records/GameSettingsDataCore.h"
#include "model/records/Senate.h"
#include "model/records/Users.h"
#include "model/rules/GrowingPoints.h"
#include "model/rules/Player.h"
#include "model/rules/ReportEnums.h"

#include <memory>

class ClientContext;
class MapDefinition;
class Shard;
struct BuildingAction_ReturnData;
struct Game;
struct Things;

/// All that the client knows about its player in the world he has entered, as the server last told it.
class ClientUserData : public Player {
public:
    ClientUserData(ClientContext& context, const Game& game, Things& things);
    ClientUserData(const ClientUserData&) = delete;
    ClientUserData& operator=(const ClientUserData&) = delete;

    ClientContext& context;
    const Game& game;
    Things& things;  // what he shares with others

    // ---- Who he is
    int32_t profileAccountID = -1;
    std::string m_userName;
    std::string m_email;
    int32_t accountStatus = 0;
    bool AdminAccount() const { return accountStatus == 1; }
    bool isProfileSiteAdminAccount = false;
    bool IsGuestAccount = false;  // he has no name and password yet

    // ---- The world
    std::string worldName;
    int32_t worldID = 0;
    bool isWorldEnded = false;
    std::optional<GameSettingsDataCore> gameSettingsData;
    std::shared_ptr<const MapDefinition>
        currentMapDefinition;  // where his cities lie; none without the program's files
    std::shared_ptr<const MapDefinition>
        currentDisplayMapDefinition;  // what the empire map shows: a newcomer sees the main world
    DateTime gloryRoundEndDate;
    DateTime downtimeStart;  // announced; minimum = none
    DateTime downtimeEnd;
    std::optional<ZelcorEpochRewardsData> epochRewardsData;
    bool hasEpochRewardToClaim = false;
    int32_t CurrentEpoch() const;
    int32_t GetNumGloryRoundsForCurrentEpoch() const;
    int32_t GetGloryPerRoundForCurrentEpoch() const;

    // ---- What the login told, for the panels that deal with it
    std::vector<MessageEvent> messageEvents;  // what happened while he was away

    /// The account's cards that are still in force.
    std::vector<InPlayAccountCard> AccountCardsActive() const;
    /// Told when his cities show another rank or other services of him.
    std::function<void()> hasChanged = [] {};

    // ---- What he has and does
    TutorialProgress tutorial{*this};
    PlayerCities cities{*this};
    PlayerNames names{*this};   // of other players
    ForumStocks stocks{*this};  // of his other cities
    BuildingVault vault{*this};
    PlayerLegions legions{*this};
    PlayerForts forts{*this};
    PlayerExplorers explorers{*this};
    std::vector<ClientPart*> parts()
    {
        return {&tutorial, &cities, &names, &stocks, &vault, &legions, &forts, &explorers};
    }

    // ---- Balances. Those that grow are worked out for the moment of asking.
    double CommandPoints() const;
    double TacticalPoints() const;
    double ImperialPoints() const;
    double SenateImperialPoints() const;
    /// Moves the counters' bases up to now: rules read those.
    void settlePoints();
    double Coins() const { return coinBase; }
    double SenatePoints() const { return senatePointLevel; }  // ten thousandths of a point, in costs and limits too

    int32_t vavurod = 0;
    int32_t cardPoints = 0;
    void setVavurod(int32_t newValue);
    void useVavurod(int32_t amount) { setVavurod(std::max(0, vavurod - amount)); }

    /// His cities, vault, legions, forts and collectors, where a reply tells of them; a refusal does so, too.
    template <class Reply> void takeOwn(const Reply& reply)
    {
        const int32_t answer = reply.unique;
        if constexpr (requires { cities.setCityData(reply.cityData); })
            if (reply.cityData && isNews(Player::cityData, answer)) cities.setCityData(reply.cityData);
        if constexpr (requires { vault.setTransientItems(reply.transientItems); })
            if (reply.transientItems && isNews(transientItems, answer)) vault.setTransientItems(reply.transientItems);
        legions.takeOver(reply);
        if constexpr (requires { forts.importForts(reply.fortSetups); }) forts.importForts(reply.fortSetups);
        if constexpr (requires { forts.importFort(*reply.fortSetup); })
            if (reply.fortSetup) forts.importFort(*reply.fortSetup);
        if constexpr (requires { legions.importLegionMarchingForts(*reply.legionSetup, reply.legionID); })
            if (reply.legionSetup) legions.importLegionMarchingForts(*reply.legionSetup, reply.legionID);
        if constexpr (requires { explorers.import(reply.shardExplorers); })
            if (reply.shardExplorers && isNews(Player::explorers, answer)) explorers.import(reply.shardExplorers);
        if constexpr (requires { explorers.importFeedinSettlements(reply.feedInSettlements); })
            explorers.importFeedinSettlements(reply.feedInSettlements);
    }

    /// Balances of a reply, as they stand after the call. A negative one says "unchanged".
    template <class Reply> void takeOver(const Reply& reply)
    {
        // Switching a building costs nothing, and servers leave its reply's points empty.
        if constexpr (std::is_same_v<Reply, BuildingAction_ReturnData>) return;
        settlePoints();  // an answer that is older than what is known leaves the points as they have grown
        const Balances before = *this;
        Player::takeOver(reply);
        if constexpr (requires { reply.commodityDonated; })
            if (reply.commodityDonated != Commodities::fakeImperialPoints) {  // told only when they were given
                imperialPointsBase = -1;
                imperialPointsCap = before.imperialPointsCap;
            }
        keepUnsaid(before);
        if constexpr (requires { reply.currentResearch; }) context.notices.changed(Topic::Research);
    }

    /// Exactly so many, until the server tells how they grow.
    void setTacticalPoints(int32_t points);
    void addPrestige(double difference);
    /// Goods that the server has given to the playing city, up to what it can store. `lastWithout` is the reply's
    /// updateID.
    void addCommoditiesToCurrentShard(int64_t lastWithout, Commodities commodity, int32_t amount);
    /// Writes a change into a city's image and keeps it there; the client sets this.
    std::function<void(int64_t shardID, int64_t lastWithout, std::function<void(Shard&)> change)> predict =
        [](int64_t, int64_t, const std::function<void(Shard&)>&) {};

    void resetImperialPointData();

    /// Which news he wants to be told of; the server keeps the choice.
    bool getNotificationFlag(NotificationStates::Flags flag) const;
    void setNotificationFlag(NotificationStates::Flags flag, bool state);
    bool getReportSectionsNotificationFlag(ReportSections section) const;
    void SetReportSectionsNotificationFlags(const std::vector<ReportSections>& sections,
                                            const std::vector<bool>& states);
    bool ShouldShowReportsOverallNotificationPip() const;
    void importNotificationFlags(int64_t flags) { m_notificationFlags = flags; }

    /// Back to the login screen: nothing of this player may meet the next one.
    void Logout();

    // The game doesn't use these yet.
    bool ModAccount() const { return accountStatus == 2; }
    /// The quest prize: fills up to the cap, and puts the rest, ten at most, on top.
    void addTacticalPointsIntoOverflow(int32_t points);

private:
    int64_t m_now() const;
    void keepUnsaid(const Balances& before);
    void setNotificationFlags(const std::vector<NotificationStates::Flags>& flags, const std::vector<bool>& states);

    static constexpr int64_t kAllNotifications = 0x7FFF'FFFF'FFFF'FFFF;
    int64_t m_notificationFlags = kAllNotifications;

    int64_t m_pointsSince = 0;  // by the steady clock: until then they have grown
    Lifetime m_lifetime;
};
