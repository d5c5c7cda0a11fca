#pragma once

#include "model/records/AccountReplies.h"
#include "model/records/Worlds.h"
#include "net/AccountEnums.h"

/// The result of a command to the account servers: `success`, or `error_code` and `message`, and the data that the
/// command has requested.
struct AccountAnswer : ProfileResponse {
    ProfileCommands command{};

    std::optional<ZelcorGameAccountInfo> zelcorAccountInfo;
    std::optional<ZelcorProfileSiteAccountInfo> zelcorProfileSiteAccountInfo;
    std::optional<ZelcorFreeCardsBase> freeCardsInfo;
    std::vector<int32_t> cards;                          // the player's cards by type, or the types just received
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

/// Codes for errors that the client detects itself.
enum class AccountError : int32_t {
    UnnamedFault = 93,  // the server has failed and sent only a text
    AuthenticationServer = 97,
    AccountServer = 98,
    Unreachable = 99,
    UnreadableReply = 306,
};

/// Returns the state of an invitation from the text in the list of invited friends: 0 pending, 1 completed, 2 claimed.
int GetInviteState(const InvitedFriendsData& invitation);
accountEraseStatus GetAccountEraseStatus(const AccountEraseStatusResponse& response);
