#include "model/records/AccountCommands.h"

#include "base/Find.h"

using enum AccountCommand::Kind;
using enum ProfileCommands;

namespace {

using Server = AccountServers;

constexpr AccountCommand kCommands[] = {
    {Login, "POST", Server::Authentication, "/api/account/zelcor/login", Public},
    {RefreshToken, "POST", Server::Account, "/token/refresh"},
    {GetAccountDetails, "GET", Server::Account, "/player/{}"},
    {GetAccountDetailsFromProfileSite, "GET", Server::Authentication, "/api/player/zelcor/account-details"},
    {UpdateAccountDetails, "PATCH", Server::Account, "/player/{}"},
    {GetFreeCardsStatus, "GET", Server::Account, "/free-card"},
    {GetCards, "GET", Server::Account, "/card"},
    {GetCardPacks, "GET", Server::Account, "/pack"},
    {GetCardPackCatalogue, "GET", Server::Account, "/pack/catalogue"},
    {ClaimFreeCard, "POST", Server::Account, "/free-card/{}/claim", ChangesGoods},
    {UnlockFreeCardSlot, "POST", Server::Account, "/free-card/{}/unlock", ChangesGoods},
    {BuyCardPack, "POST", Server::Account, "/pack/buy", ChangesGoods},
    {OpenCardPack, "POST", Server::Account, "/pack/open", ChangesGoods},
    {BuyCards, "POST", Server::Account, "/card/buy", ChangesGoods},
    {CashInCards, "POST", Server::Account, "/card/sell", ChangesGoods},
    {GetWorldListOnline, "GET", Server::Account, "/world/"},
    {GetWorldListOffline, "GET", Server::Account, "/world/", Public},
    {EnterWorld, "GET", Server::Account, "/world/play/{}"},
    {ClaimEpochRewardBundle, "GET", Server::Account, "/epoch/claim/{}", ChangesGoods},
    {GetEpochDetails, "GET", Server::Account, "/epoch/details"},
    {GetSkinItems, "GET", Server::Account, "/item"},
    {SetSkinFavourite, "POST", Server::Account, "/item/set-favourite"},
    {RemoveSkinFavourite, "POST", Server::Account, "/item/remove-favourite"},
    {GetVavurod, "GET", Server::Account, "/player/vavurod"},
    {GetCardPoints, "GET", Server::Account, "/player/cardpoints"},
    {GetPaymentURL, "GET", Server::Authentication, "/api/account/zelcor/quicklogin"},
    {GetAccountDetailsURL, "GET", Server::Authentication, "/api/account/zelcor/accountDetails"},
    {GetSaleInfo, "GET", Server::Authentication, "/api/player/zelcor/active-sale"},
    {CheckUserName, "POST", Server::Authentication, "/api/account/zelcor/validate/account-username", Public},
    {CheckEmail, "POST", Server::Authentication, "/api/account/zelcor/validate/account-email", Public},
    {RedeemCode, "POST", Server::Authentication, "/api/player/zelcor/code-redeem", ChangesGoods},
    {CheckGiftCode, "GET", Server::Authentication, "/api/player/zelcor/code-redeem?code={}"},
    {loginGuest, "POST", Server::Authentication, "/api/account/zelcor/login", Public},
    {createGuest, "POST", Server::Authentication, "/api/account/zelcor/create", Public},
    {linkGuest, "POST", Server::Authentication, "/api/account/zelcor/create", Public},
    {AppTrackingOptOut, "GET", Server::Authentication, "/api/player/zelcor/opt-out"},
    {AccountEraseRequest, "POST", Server::Authentication, "/api/player/zelcor/erase-request"},
    {AccountEraseRequestResend, "GET", Server::Authentication, "/api/player/zelcor/erase-request-resend"},
    {AccountEraseRequestCancel, "GET", Server::Authentication, "/api/player/zelcor/erase-request-cancel"},
    {AccountEraseRequestStatus, "GET", Server::Authentication, "/api/player/zelcor/erase-request-status"},
    {CheckIfEmailIsVerified, "GET", Server::Authentication, "/api/player/zelcor/reverify"},
    {ResendEmailVerification, "POST", Server::Authentication, "/api/player/zelcor/reverify"},
    {GetFriendInviteLink, "GET", Server::Authentication, "/api/player/zelcor/invite-friend/url"},
    {InviterShowFriendJoinedPopup, "GET", Server::Authentication, "/api/player/zelcor/invite-friend/joined"},
    {InviteeShowFriendWelcomesYouPopup, "GET", Server::Authentication, "/api/player/zelcor/invite-friend/welcome"},
    {InviterShowClaimVavurodPopup, "GET", Server::Authentication, "/api/player/zelcor/invite-friend/rewards"},
    {InviterClaimVavurod, "POST", Server::Authentication, "/api/player/zelcor/invite-friend/claim", ChangesGoods},
    {GetListInvitedFriends, "GET", Server::Authentication, "/api/player/zelcor/invite-friend/list"},
    {RemoveInvitedFriend, "DELETE", Server::Authentication, "/api/player/zelcor/invite-friend/remove"},
};

}

const AccountCommand* findAccountCommand(ProfileCommands command)
{
    return findIn(kCommands, command, &AccountCommand::command);
}

bool changesGoods(ProfileCommands command)
{
    const AccountCommand* info = findAccountCommand(command);
    return info && info->kind == ChangesGoods;
}
