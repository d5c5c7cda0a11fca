#include "net/AccountLine.h"

#include "base/Log.h"
#include "base/PercentEncoding.h"
#include "net/AccountAnswer.h"

#include <algorithm>
#include <charconv>
#include <random>

namespace {

using enum ProfileCommands;

enum class Server { Authentication, Account };

struct CommandInfo {
    ProfileCommands command;
    const char* method;
    Server server;
    std::string_view path;  // {} stands for the argument
    bool isPublic = false;  // goes without the token
};

constexpr CommandInfo commands[] = {
    {Login, "POST", Server::Authentication, "/api/account/zelcor/login", true},
    {RefreshToken, "POST", Server::Account, "/token/refresh"},
    {GetAccountDetails, "GET", Server::Account, "/player/{}"},
    {GetAccountDetailsFromProfileSite, "GET", Server::Authentication, "/api/player/zelcor/account-details"},
    {UpdateAccountDetails, "PATCH", Server::Account, "/player/{}"},
    {GetFreeCardsStatus, "GET", Server::Account, "/free-card"},
    {GetCards, "GET", Server::Account, "/card"},
    {GetCardPacks, "GET", Server::Account, "/pack"},
    {GetCardPackCatalogue, "GET", Server::Account, "/pack/catalogue"},
    {ClaimFreeCard, "POST", Server::Account, "/free-card/{}/claim"},
    {UnlockFreeCardSlot, "POST", Server::Account, "/free-card/{}/unlock"},
    {BuyCardPack, "POST", Server::Account, "/pack/buy"},
    {OpenCardPack, "POST", Server::Account, "/pack/open"},
    {BuyCards, "POST", Server::Account, "/card/buy"},
    {CashInCards, "POST", Server::Account, "/card/sell"},
    {GetWorldListOnline, "GET", Server::Account, "/world/"},
    {GetWorldListOffline, "GET", Server::Account, "/world/", true},
    {EnterWorld, "GET", Server::Account, "/world/play/{}"},
    {ClaimEpochRewardBundle, "GET", Server::Account, "/epoch/claim/{}"},
    {GetEpochDetails, "GET", Server::Account, "/epoch/details"},
    {GetSkinItems, "GET", Server::Account, "/item"},
    {SetSkinFavourite, "POST", Server::Account, "/item/set-favourite"},
    {RemoveSkinFavourite, "POST", Server::Account, "/item/remove-favourite"},
    {GetVavurod, "GET", Server::Account, "/player/vavurod"},
    {GetCardPoints, "GET", Server::Account, "/player/cardpoints"},
    {GetPaymentURL, "GET", Server::Authentication, "/api/account/zelcor/quicklogin"},
    {GetAccountDetailsURL, "GET", Server::Authentication, "/api/account/zelcor/accountDetails"},
    {GetSaleInfo, "GET", Server::Authentication, "/api/player/zelcor/active-sale"},
    {CheckUserName, "POST", Server::Authentication, "/api/account/zelcor/validate/account-username", true},
    {CheckEmail, "POST", Server::Authentication, "/api/account/zelcor/validate/account-email", true},
    {RedeemCode, "POST", Server::Authentication, "/api/player/zelcor/code-redeem"},
    {CheckGiftCode, "GET", Server::Authentication, "/api/player/zelcor/code-redeem?code={}"},
    {loginGuest, "POST", Server::Authentication, "/api/account/zelcor/login", true},
    {createGuest, "POST", Server::Authentication, "/api/account/zelcor/create", true},
    {linkGuest, "POST", Server::Authentication, "/api/account/zelcor/create", true},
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
    {InviterClaimVavurod, "POST", Server::Authentication, "/api/player/zelcor/invite-friend/claim"},
    {GetListInvitedFriends, "GET", Server::Authentication, "/api/player/zelcor/invite-friend/list"},
    {RemoveInvitedFriend, "DELETE", Server::Authentication, "/api/player/zelcor/invite-friend/remove"},
};

const CommandInfo* find(ProfileCommands command)
{
    for (const CommandInfo& info : commands)
        if (info.command == command) return &info;
    return nullptr;
}

/// Who is to blame in the client's own texts. These four ask the authentication server, yet belong to the game's
/// account.
bool isAccountServersFault(const CommandInfo& info)
{
    return info.server == Server::Account || info.command == GetAccountDetailsFromProfileSite ||
           info.command == AccountEraseRequest || info.command == AccountEraseRequestResend ||
           info.command == AccountEraseRequestCancel || info.command == AccountEraseRequestStatus;
}

constexpr size_t numCardTypes = 1'690;

/// Card counts by type: {"1330": 2}. Names that are no number count for type 0.
bool readCards(std::string_view body, std::vector<int32_t>& cards)
{
    cards.assign(numCardTypes, 0);
    if (body.size() < 4) return true;  // "{}" or "[]": none
    const auto counts = countsFromJson(body);
    if (!counts) return false;
    for (const auto& [name, count] : *counts) {
        int64_t type = 0;
        std::from_chars(name.data(), name.data() + name.size(), type);
        if (type >= 0 && type < int64_t{numCardTypes})
            cards[size_t(type)] = static_cast<int32_t>(std::clamp<int64_t>(count, 0, 1'000'000));
    }
    return true;
}

bool readPacks(std::string_view body, std::vector<std::pair<int32_t, int32_t>>& packs)
{
    if (body.size() < 4) return true;
    const auto counts = countsFromJson(body);
    if (!counts) return false;
    for (const auto& [name, count] : *counts) {
        int32_t pack = 0;
        if (std::from_chars(name.data(), name.data() + name.size(), pack).ec == std::errc())
            packs.emplace_back(pack, static_cast<int32_t>(std::clamp<int64_t>(count, 0, 1'000'000)));
    }
    return true;
}

/// What spends or gives something. When its answer is lost, nobody knows whether it was done: it goes out again with
/// the same number, by which the server knows it.
bool changesGoods(ProfileCommands command)
{
    constexpr ProfileCommands orders[] = {
        ClaimFreeCard, UnlockFreeCardSlot, BuyCardPack,         OpenCardPack,          BuyCards,
        CashInCards,   RedeemCode,         InviterClaimVavurod, ClaimEpochRewardBundle};
    return std::ranges::find(orders, command) != std::end(orders);
}
constexpr int64_t untilNextTry[] = {1'000, 3'000, 9'000};

std::string randomKey()
{
    static std::random_device chance;
    return std::to_string(uint64_t{chance()} << 32 | chance());
}

/// The five slots of the daily cards are named by their digits; a member's name can't be one.
std::string withNamedSlots(std::string body)
{
    for (char slot = '1'; slot <= '5'; ++slot) {
        const std::string digit = {'"', slot, '"', ':'};
        for (size_t at = body.find(digit); at != body.npos; at = body.find(digit, at + 1)) body.insert(at + 1, "card");
    }
    return body;
}

RECORD(CatalogueReply, Record, (List<ZelcorCardPackCatalogueEntry>, entries))

bool isNothing(std::string_view body) { return body.empty() || body == "null"; }

/// Reads a record into an optional member of the answer; nothing at all is no mistake where `mayBeMissing`.
template <class T> bool read(const std::string& body, std::optional<T>& member, bool mayBeMissing = false)
{
    if (isNothing(body)) return mayBeMissing;
    return fromJson(body, member.emplace());
}

template <class Values> Values listOf(std::optional<Values>& list) { return list ? std::move(*list) : Values(); }

/// Reads a record that says itself whether the command succeeded.
template <class Reply, class Use> bool judge(const std::string& body, AccountAnswer& answer, Use use)
{
    Reply reply;
    if (!fromJson(body, reply)) return false;
    answer.success = reply.success;
    if constexpr (requires { answer.error_code = reply.message_code; }) answer.error_code = reply.message_code;
    use(reply);
    return true;
}

/// Fills in what a good answer carries. False when it is unreadable.
bool readGood(ProfileCommands command, const std::string& body, AccountAnswer& answer)
{
    answer.success = true;
    switch (command) {
    case GetAccountDetailsFromProfileSite: return read(body, answer.zelcorProfileSiteAccountInfo);
    case GetFreeCardsStatus:
    case UnlockFreeCardSlot: return read(withNamedSlots(body), answer.freeCardsInfo, true);
    case GetCards: return readCards(body, answer.cards);
    case GetCardPacks: return readPacks(body, answer.cardPacks);
    case GetCardPackCatalogue: {
        CatalogueReply reply;
        if (isNothing(body)) return true;
        if (!fromJson(R"({"entries":)" + body + "}", reply)) return false;
        answer.cardPackCatalogue = listOf(reply.entries);
        return true;
    }
    case ClaimFreeCard: {
        ZelcorFreeCardsOpened reply;
        if (!fromJson(body, reply)) return false;
        answer.cards = listOf(reply.cards);
        return true;
    }
    case BuyCardPack:
    case SetSkinFavourite:
    case RemoveSkinFavourite: return judge<ZelcorGenericResponse>(body, answer, [](auto&) {});
    case OpenCardPack: {
        ZelcorOpenPackResponse one;
        ZelcorOpenPackResponseX several;
        if (body.find("[[") == body.npos) {
            if (!fromJson(body, one)) return false;
            answer.cards = listOf(one.contents);
            return true;
        }
        if (!fromJson(body, several)) return false;
        for (const auto& pack : listOf(several.contents))
            answer.cards.insert(answer.cards.end(), pack.begin(), pack.end());
        return true;
    }
    case BuyCards:
    case CashInCards: return read(body, answer.cardPointsBalance, true);
    case GetWorldListOnline:
    case GetWorldListOffline: return read(body, answer.worlds, true);
    case EnterWorld:
        if (!read(body, answer.enterWorldData)) return false;
        if (answer.enterWorldData->error_code != -1) {
            answer.success = false;
            answer.error_code = answer.enterWorldData->error_code;
            answer.message = answer.enterWorldData->message;
        }
        return true;
    case GetSkinItems: return read(body, answer.skins, true);
    case GetCardPoints: {
        ZelcorGetCardPointResponse reply;
        if (!fromJson(body, reply)) return false;
        answer.cardPointsBalance.emplace().new_cp_balance = reply.cardpoints;
        return true;
    }
    case AccountEraseRequest: answer.success = false; return fromJson<ProfileResponse>(body, answer);
    case AccountEraseRequestStatus:
        if (!read(body, answer.accountEraseStatus)) return false;
        answer.success = answer.accountEraseStatus->success;
        return true;
    case GetEpochDetails: {
        GetEpochDetailsResponse reply;
        if (!fromJson(body, reply)) return false;
        answer.success = reply.error_code == -1;
        answer.epoch = std::move(reply.epoch);
        return true;
    }
    case GetAccountDetails:
    case UpdateAccountDetails:
    case ClaimEpochRewardBundle:
    case AccountEraseRequestResend:
    case AccountEraseRequestCancel: return read(body, answer.zelcorAccountInfo, true);

    case GetSaleInfo: return read(body, answer.schedule_sale, true);
    case CheckUserName: {
        UsernameCheckResponse reply;
        const bool isGood = fromJson(body, reply);
        answer.nameexists = reply.isExist;
        return isGood;
    }
    case CheckEmail: {
        EmailCheckResponse reply;
        const bool isGood = fromJson(body, reply);
        answer.emailExists = reply.isExist;
        answer.emailTemp = reply.isTempEmail;
        return isGood;
    }
    case RedeemCode:
        if (!read(body, answer.codeRedemptionResponse)) return false;
        answer.success = answer.codeRedemptionResponse->success;
        return true;
    case CheckGiftCode:
        return judge<CheckCodeResponse>(body, answer, [&](auto& reply) { answer.codeHasBeenUsed = reply.used; });
    case CheckIfEmailIsVerified:
        return judge<CheckIfEmailIsVerifiedResponse>(
            body, answer, [&](auto& reply) { answer.is_newly_registered = reply.authenticated; });
    case ResendEmailVerification:
        return judge<SendNewEmailToVerifyResponse>(body, answer, [&](auto& reply) {
            answer.message = reply.message;
            answer.messageCode = reply.message_code;
        });
    case GetFriendInviteLink:
        return judge<GetFriendInviteLinkResponse>(body, answer, [&](auto& reply) { answer.url = reply.url; });
    case InviterShowFriendJoinedPopup:
        return judge<InviterShowFriendJoinedPopupResponse>(
            body, answer, [&](auto& reply) { answer.friendJoinedPopupData = listOf(reply.data); });
    case InviteeShowFriendWelcomesYouPopup:
        return judge<InviteeShowFriendWelcomesYouPopupResponse>(
            body, answer, [&](auto& reply) { answer.inviterNameString = reply.inviter_username; });
    case InviterShowClaimVavurodPopup:
        return judge<InviterShowClaimVavurodPopupResponse>(
            body, answer, [&](auto& reply) { answer.inviterClaimVavurodData = listOf(reply.data); });
    case InviterClaimVavurod: return judge<InviterClaimVavurodResponse>(body, answer, [](auto&) {});
    case GetListInvitedFriends:
        return judge<GetListInvitedFriendsResponse>(
            body, answer, [&](auto& reply) { answer.invitedFriendsData = listOf(reply.data); });
    case RemoveInvitedFriend: return judge<RemoveInvitedFriendResponse>(body, answer, [](auto&) {});

    default: {                // logins, the token and pages: the answer's own members
        answer.vavurod = -1;  // an answer that doesn't tell the balance is no news of an empty purse
        const bool isGood = fromJson<ProfileResponse>(body, answer);
        answer.success = true;
        return isGood;
    }
    }
}

/// Fills in why there is no good answer. Where the server gave no text, `message` becomes a key of the text table.
void readFailure(const CommandInfo& info, const HttpAnswer& http, AccountAnswer& answer)
{
    if (http.status >= 400 && http.status <= 599) {
        if (!fromJson<ProfileResponse>(http.body, answer)) static_cast<ProfileResponse&>(answer) = {};
        answer.success = false;
        if (http.status >= 500 && answer.error_code == 0) answer.error_code = toInt(AccountError::UnnamedFault);
    }
    if (http.status == 0) {
        answer.error_code = toInt(AccountError::Unreachable);
        answer.message = "Error/key_ProblemsConnectingToGameServers";
        logWarning("account server: " + http.failure);
    }
    answer.httpStatusCode = http.status;
    if (!answer.message.empty()) return;
    const bool isAccount = isAccountServersFault(info);
    answer.error_code = answer.error_code && answer.error_code != toInt(AccountError::UnnamedFault)
                            ? answer.error_code
                            : toInt(isAccount ? AccountError::AccountServer : AccountError::AuthenticationServer);
    answer.message = isAccount ? "Error/key_ProblemsConnectingAccounts" : "Error/key_ProblemsConnectingAuth";
}

AccountAnswer readAnswer(const CommandInfo& info, const HttpAnswer& http)
{
    AccountAnswer answer;
    if (!http.isGood()) {
        readFailure(info, http, answer);
    } else if (!readGood(info.command, http.body, answer)) {
        answer = {};  // members read halfway must not reach anybody
        answer.httpStatusCode = answer.error_code = toInt(AccountError::UnreadableReply);
        answer.message = "Error/key_ProblemsConnectingAccounts";
        logWarning("unreadable answer to account command " + std::string(nameOf(info.command)));
    }
    answer.command = info.command;
    return answer;
}

}

void AccountLine::profileCall(ProfileCommands command, const Lifetime& owner, Handler handler,
                              std::string_view argument, std::string body)
{
    const CommandInfo* info = find(command);
    if (!info) return logError("unknown account command");
    const bool isLogin = command == Login || command == loginGuest || command == createGuest || command == linkGuest;
    if (isLogin) m_isForbidden = false;  // of the session before

    HttpRequest request;
    request.method = command == RefreshToken && !tokenStatsRecording ? "GET" : info->method;
    std::string path(info->path);
    if (const size_t place = path.find("{}"); place != path.npos) path.replace(place, 2, percentEncoded(argument));
    request.url = (info->server == Server::Account ? zelcorProfilePublicAddress : generalProfilePublicAddress) + path;
    if (!info->isPublic && !m_accountToken.empty())
        request.headers.emplace_back("Authorization", "Bearer " + m_accountToken);
    if (!deviceIdent.empty()) request.headers.emplace_back("Device", deviceIdent);
    if (const std::string code = language(); !code.empty()) {
        request.headers.emplace_back("Content-Language", code);
        request.headers.emplace_back("Accept-Language", code);
    }
    request.headers.emplace_back("ClientVersion", clientVersion);
    request.headers.emplace_back("Platform", platform);
    // The line may send an order twice, when the connection ends before the answer: nobody shall pay twice.
    if (request.method != "GET" || changesGoods(command)) request.headers.emplace_back("Idempotency-Key", randomKey());
    if (request.method != "GET") request.body = std::move(body);

    send({command, std::move(request), owner.watch(), std::move(handler)});
}

void AccountLine::send(Order order)
{
    ++order.sent;
    HttpRequest request = order.request;
    m_http.send(std::move(request), [this, alive = m_lifetime.watch(), order = std::move(order)](HttpAnswer answer) {
        if (!alive.isOver()) m_arrived.push_back({order, std::move(answer)});
    });
}

bool AccountLine::sendAgain(Arrived& arrived)
{
    Order& order = arrived.order;
    if (arrived.answer.status != 0 || !milliseconds || !changesGoods(order.command)) return false;
    if (order.sent > int(std::size(untilNextTry))) return false;
    m_waiting.push_back({milliseconds() + untilNextTry[order.sent - 1], std::move(order)});
    return true;
}

void AccountLine::pump()
{
    for (auto waiting = m_waiting.begin(); waiting != m_waiting.end();) {
        if (waiting->due > milliseconds()) {
            ++waiting;
            continue;
        }
        Order order = std::move(waiting->order);
        waiting = m_waiting.erase(waiting);
        send(std::move(order));
    }
    for (size_t count = m_arrived.size(); count > 0 && !m_arrived.empty(); --count) {
        Arrived arrived = std::move(m_arrived.front());
        m_arrived.pop_front();  // first: a handler may send, pump or throw
        if (sendAgain(arrived)) continue;
        m_isForbidden |= arrived.answer.status == 403;
        AccountAnswer answer = readAnswer(*find(arrived.order.command), arrived.answer);
        if (answer.message.starts_with("Error/key_")) answer.message = translate(answer.message);
        common(answer);
        if (!arrived.order.owner.isOver() && arrived.order.handler) arrived.order.handler(answer);
    }
}

int GetInviteState(const InvitedFriendsData& invitation)
{
    return invitation.status == "Completed" ? 1 : invitation.status == "Vavurod Claimed" ? 2 : 0;
}

accountEraseStatus GetAccountEraseStatus(const AccountEraseStatusResponse& response)
{
    if (!response.data) return accountEraseStatus::notBeingErased;
    return valueOf<accountEraseStatus>(response.data->status).value_or(accountEraseStatus::notBeingErased);
}
