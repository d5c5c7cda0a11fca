#pragma once

#include "model/records/AccountReplies.h"
#include "model/records/Worlds.h"
#include "net/AccountEnums.h"

/// How a command to the account servers ended: `success`, else `error_code` and `message`; and what the command asked
/// for.
struct AccountAnswer : ProfileResponse {
    ProfileCommands command{};

    std::optional<ZelcorGameAccountInfo> zelcorAccountInfo;
    std::optional<ZelcorProfileSiteAccountInfo> zelcorProfileSiteAccountInfo;
    std::optional<ZelcorFreeCardsBase> freeCardsInfo;
    std::vector<int32_t> cards;                          // the player's by card type, or the types just gained
    std::vector<std::pair<int32_t, int32_t>> cardPacks;  // pack, how many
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

/// Codes of the client's own making, for what no server explained.
enum class AccountError : int32_t {
    UnnamedFault = 93,  // the server failed and gave only a text
    AuthenticationServer = 97,
    AccountServer = 98,
    Unreachable = 99,
    UnreadableReply = 306,
};

/// "Completed" and the like, as the list of invited friends tells it: 0 pending, 1 completed, 2 claimed.
int GetInviteState(const InvitedFriendsData& invitation);
accountEraseStatus GetAccountEraseStatus(const AccountEraseStatusResponse& response);
