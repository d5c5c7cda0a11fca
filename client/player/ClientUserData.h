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
#include "model/rules/Player.h"
#include "model/rules/ReportEnums.h"

#include <memory>

class MapDefinition;
class Shard;
struct BuildingAction_ReturnData;
struct Game;
struct Things;

/// All that the client knows about its player in the current world, as the server last sent it.
class ClientUserData : public Player {
public:
    ClientUserData(ClientContext& context, const Game& game, Things& things);
    ClientUserData(const ClientUserData&) = delete;

    ClientContext& context;
    const Game& game;
    Things& things;  // the state of the empire, which is the same for all players

    // ---- Identity
    int32_t profileAccountID = -1;
    std::string m_userName;  // of the account, and from the login on that of the world, like Player::userName
    std::string m_email;
    int32_t accountStatus = 0;  // 1 = administrator, 2 = moderator
    bool AdminAccount() const { return accountStatus == 1; }
    bool isProfileSiteAdminAccount = false;
    bool IsGuestAccount = false;  // the account has no name and password yet
    /// Part of the names of settings that belong to this player in this world.
    std::string settingsKey() const { return std::to_string(worldID) + "-" + std::to_string(userID); }

    // ---- The world
    std::string worldName;
    int32_t worldID = 0;
    bool isWorldEnded = false;
    std::optional<GameSettingsDataCore> gameSettingsData;
    /// Where the player's cities are; empty without the program's files.
    std::shared_ptr<const MapDefinition> currentMapDefinition;
    /// What the empire map shows: newcomers see the main world.
    std::shared_ptr<const MapDefinition> currentDisplayMapDefinition;
    /// `gameSettingsData` and `currentMapDefinition`, or empty ones while these are missing.
    const GameSettingsDataCore& settings() const;
    const MapDefinition& map() const;
    DateTime gloryRoundEndDate;  // DateTime() = not known yet
    DateTime downtimeStart;      // announced maintenance; DateTime() = none
    DateTime downtimeEnd;
    std::optional<ZelcorEpochRewardsData> epochRewardsData;
    bool hasEpochRewardToClaim = false;
    /// 1 on the newcomers' island, where settings() have the main world's epoch. Rules read the copy in
    /// Player::currentEpoch.
    int CurrentEpoch() const;
    int GetNumGloryRoundsForCurrentEpoch() const;

    std::vector<MessageEvent> messageEvents;  // what happened while the player was away; sent with the login

    /// The account's cards that are still in effect.
    std::vector<InPlayAccountCard> AccountCardsActive() const;
    /// Called when the player's rank or researches have changed, because the displayed city's data contains a copy of
    /// them. Set by the client.
    std::function<void()> rankOrResearchChanged = [] {};

    // ---- Possessions and activities. Some have the name of the list in Player that they look after; that list is
    // written Player::legions, for example.
    TutorialProgress tutorial{*this};
    PlayerCities cities{*this};
    PlayerNames names{*this};   // of other players
    ForumStocks stocks{*this};  // of the player's other cities
    BuildingVault vault{*this};
    PlayerLegions legions{*this};  // looks up and updates the records in Player::legions
    PlayerForts forts{*this};
    PlayerExplorers explorers{*this};
    std::vector<ClientPart*> parts()
    {
        return {&tutorial, &cities, &names, &stocks, &vault, &legions, &forts, &explorers};
    }

    // ---- Balances. Those that grow are calculated for the current moment.
    double CommandPoints() const;
    double TacticalPoints() const;
    double ImperialPoints() const;
    double SenateImperialPoints() const;
    /// Sets the counters' stored values to the current ones.
    void updatePoints();
    /// The player for rules: they read the stored values, which are updated first.
    const Player& playerNow()
    {
        updatePoints();
        return *this;
    }

    int32_t vavurod = 0;
    int32_t cardPoints = 0;
    void setVavurod(int32_t newValue);
    void useVavurod(int32_t amount) { setVavurod(std::max(0, vavurod - amount)); }

    /// Takes the player's cities, vault, legions, forts and collectors from any reply that has them, refusals included.
    template <class Reply> void takePossessions(const Reply& reply)
    {
        const int32_t replyNumber = reply.unique;
        if constexpr (requires { cities.setCityData(reply.cityData); })
            if (reply.cityData && acceptIfNewer(cityData, replyNumber)) cities.setCityData(reply.cityData);
        if constexpr (requires { cities.setEvictionBlockInfo(reply.evictionBlockInfo); })
            cities.setEvictionBlockInfo(reply.evictionBlockInfo);
        if constexpr (requires { vault.setTransientItems(reply.transientItems); })
            if (reply.transientItems && acceptIfNewer(transientItems, replyNumber))
                vault.setTransientItems(reply.transientItems);
        legions.takeOver(reply);
        if constexpr (requires { forts.importForts(reply.fortSetups); }) forts.importForts(reply.fortSetups);
        if constexpr (requires { forts.importFort(*reply.fortSetup); })
            if (reply.fortSetup) forts.importFort(*reply.fortSetup);
        if constexpr (requires { legions.importLegionMarchingForts(*reply.legionSetup, reply.legionID); })
            if (reply.legionSetup) legions.importLegionMarchingForts(*reply.legionSetup, reply.legionID);
        if constexpr (requires { explorers.import(reply.shardExplorers); })
            if (reply.shardExplorers && acceptIfNewer(Player::explorers, replyNumber))
                explorers.import(reply.shardExplorers);
        if constexpr (requires { explorers.importFeedinSettlements(reply.feedInSettlements); })
            explorers.importFeedinSettlements(reply.feedInSettlements);
    }
    /// The same for a reply to a question. Legions may have been driven out since the last reply, which the player is
    /// told; an order of the player needs no such message.
    template <class Reply> void takeNews(const Reply& reply)
    {
        const std::vector<Legion> before = Player::legions;
        takePossessions(reply);
        legions.announceEnds(before);
    }

    /// Takes the balances after a call, and the research if the reply has it. A negative balance means "unchanged".
    template <class Reply> void takeBalances(const Reply& reply)
    {
        // Switching a building on or off costs nothing, and its reply has no valid balances.
        if constexpr (std::is_same_v<Reply, BuildingAction_ReturnData>) return;
        updatePoints();  // so that the points that the reply doesn't contain keep what has grown until now
        const Balances before = *this;
        Player::takeOver(reply);
        if constexpr (requires { reply.commodityDonated; })
            // A reply about a donation only has valid imperial points if these were what the player has given.
            if (reply.commodityDonated != Commodities::fakeImperialPoints) {
                imperialPointsBase = -1;
                imperialPointsCap = before.imperialPointsCap;
            }
        restoreMissingBalances(before);
        if constexpr (requires { reply.currentResearch; }) context.notices.changed(Topic::Research);
    }

    /// Records the reply's number. Returns whether a later call was answered before: this one was lost and sent again
    /// with its old number, so takePossessions() ignores the reply's lists as outdated. Request them again then.
    bool isOvertaken(const CommonReturnData& reply);

    /// Sets a fixed number that doesn't grow until the server sends new values.
    void setTacticalPoints(int32_t points);
    void addPrestige(double difference);  // in ten thousandths of a point, unlike givePrestige()
    /// Adds goods that the server has given to the displayed city, up to its storage cap. `lastUpdateWithoutChange` is
    /// the city's last update without these goods: the reply's updateID.
    void addCommoditiesToCurrentShard(int64_t lastUpdateWithoutChange, Commodities commodity, int32_t amount);
    /// Writes a change into a city's data and keeps it until the server has published it. `lastUpdateWithoutChange` is
    /// the city's last update without the change. Set by the client.
    std::function<void(int64_t shardID, int64_t lastUpdateWithoutChange, std::function<void(Shard&)> change)>
        writeUntilPublished = [](int64_t, int64_t, const std::function<void(Shard&)>&) {};

    void resetImperialPointData();

    /// Which notifications the player wants, and which of the signs that lead to the vault the player has followed. The
    /// server stores both.
    bool getNotificationFlag(NotificationStates::Flags flag) const;
    void setNotificationFlag(NotificationStates::Flags flag, bool state);
    bool getReportSectionsNotificationFlag(ReportSections section) const;
    void SetReportSectionsNotificationFlags(const std::vector<ReportSections>& sections,
                                            const std::vector<bool>& states);
    void importNotificationFlags(int64_t flags) { m_notificationFlags = flags; }

    /// Clears everything about this player before the login screen opens.
    void Logout();

    // Unused part of the agreed interface:
    double Coins() const { return coinBase; }
    double SenatePoints() const { return senatePointLevel; }  // in ten thousandths of a point, like costs and limits
    int GetGloryPerRoundForCurrentEpoch() const;
    bool ShouldShowReportsOverallNotificationPip() const;
    bool ModAccount() const { return accountStatus == 2; }
    /// For quest prizes: fills up to the cap and adds the rest, ten at most, on top.
    void addTacticalPointsIntoOverflow(int32_t points);

private:
    // The stored values, which only playerNow() has up to date
    using Player::commandPoints;
    using Player::imperialPoints;
    using Player::tacticalPoints;

    int64_t now() const;
    /// Returns a stored value as it has grown until now.
    double grown(double base, double rate, double cap) const;
    void restoreMissingBalances(const Balances& before);
    void setNotificationFlags(const std::vector<NotificationStates::Flags>& flags, const std::vector<bool>& states);

    int64_t m_notificationFlags = NotificationStates::kAllFlags;
    int32_t m_newestReply = -1;  // number of the latest call that has been answered

    int64_t m_pointsSince = 0;  // the time that the stored values belong to, in milliseconds of the clock
    Lifetime m_lifetime;
};
