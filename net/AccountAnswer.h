#pragma once

#include "model/records/AccountReplies.h"
#include "model/records/Worlds.h"
#include "model/rules/AccountEnums.h"
#include "model/rules/CardCounts.h"

struct AccountCommand;
struct HttpAnswer;

/// The result of a command to the account servers: `success`, or `error_code` and `message`, and the data that the
/// command has requested.
struct AccountAnswer : ProfileResponse {
    ProfileCommands command{};

    std::optional<ZelcorGameAccountInfo> zelcorAccountInfo;
    std::optional<ZelcorProfileSiteAccountInfo> zelcorProfileSiteAccountInfo;
    std::optional<ZelcorFreeCardsBase> freeCardsInfo;
    std::vector<int32_t> cardCounts;  // how many of each type the player has
    std::vector<Cards> cards;         // the new ones
    std::vector<CardCount> cardPacks;
    std::vector<ZelcorCardPackCatalogueEntry> cardPackCatalogue;
    std::optional<ZelcorCardPointResponse> cardPointsBalance;
    std::optional<ZelcorWorldsResponse> worlds;
    std::optional<ZelcorEnterWorldResponse> enterWorldData;
    std::optional<ZelcorSkinsResponse> skins;
    std::optional<ZelcorCodeRedemptionResponse> codeRedemptionResponse;
    std::optional<AccountEraseStatusResponse> accountEraseStatus;
    std::optional<ZelcorEpochRewardsData> epoch;
    std::vector<InvitedFriendsData> invitedFriendsData;
    std::vector<InviterShowFriendJoinedPopupData> friendJoinedPopupData;
    std::vector<InviterShowClaimVavurodPopupData> inviterClaimVavurodData;
    std::string inviterNameString;
};

/// Codes that the client sets itself, for failures to which no server has given one.
enum class AccountError : int32_t {
    UnnamedFault = 93,  // the server has failed and sent only a text
    AuthenticationServer = 97,
    AccountServer = 98,
    Unreachable = 99,
    UnreadableReply = 306,
};

/// Reads any answer. An unreadable one becomes a failure with a text for the player, without partial data.
AccountAnswer readAnswer(const AccountCommand& command, const HttpAnswer& http);

/// Completed: the friend has joined. VavurodClaimed: the player also has the reward.
enum class InviteState { Pending, Completed, VavurodClaimed };
InviteState GetInviteState(const InvitedFriendsData& invitation);
accountEraseStatus GetAccountEraseStatus(const AccountEraseStatusResponse& response);
