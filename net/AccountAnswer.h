#pragma once

#include "model/records/AccountReplies.h"
#include "model/records/Worlds.h"
#include "net/AccountEnums.h"

/// The result of a command to the account servers: `success`, or `error_code` and `message`, and the requested data.
struct AccountAnswer : ProfileResponse {
    ProfileCommands command{};

    std::optional<ZelcorGameAccountInfo> zelcorAccountInfo;
    std::optional<ZelcorProfileSiteAccountInfo> zelcorProfileSiteAccountInfo;
    std::optional<ZelcorFreeCardsBase> freeCardsInfo;
    std::vector<int32_t> cards;                          // number of cards by type, or the types of new cards
    std::vector<std::pair<int32_t, int32_t>> cardPacks;  // pack and number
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

/// Codes that the client sets itself if the server hasn't sent any.
enum class AccountError : int32_t {
    UnnamedFault = 93,  // the server failed and only sent a text
    AuthenticationServer = 97,
    AccountServer = 98,
    Unreachable = 99,
    UnreadableReply = 306,
};

/// Returns the state for the list of invited friends: 0 = pending, 1 = completed, 2 = claimed.
int GetInviteState(const InvitedFriendsData& invitation);
accountEraseStatus GetAccountEraseStatus(const AccountEraseStatusResponse& response);
