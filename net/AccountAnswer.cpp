#include "net/AccountAnswer.h"

#include "base/Find.h"
#include "base/Log.h"
#include "base/Texts.h"
#include "model/records/AccountCommands.h"
#include "model/rules/CardEnums.h"
#include "net/Http.h"

#include <algorithm>

using enum ProfileCommands;

namespace {

/// Returns whether the message about a failure names the account server, and not the authentication server. It also
/// does so for the commands listed here, although they are sent to the other one.
bool blamesAccountServer(const AccountCommand& info)
{
    return info.server == AccountServers::Account || info.command == GetAccountDetailsFromProfileSite ||
           info.command == AccountEraseRequest || info.command == AccountEraseRequestResend ||
           info.command == AccountEraseRequestCancel || info.command == AccountEraseRequestStatus;
}

constexpr size_t kNumCardTypes = toInt(Cards::MAX_CARD_TYPES);
constexpr int64_t kMaxCount = 1'000'000;  // of cards or packs of one type

/// Returns whether the body is "{}", "[]" or nothing. Any entry would make it longer.
bool isEmptyList(std::string_view body)
{
    constexpr size_t kLongestEmptyList = 3;  // with a line break
    return body.size() <= kLongestEmptyList;
}

/// Reads the number of cards or packs by type: {"1330": 2}.
template <class Add> bool readCounts(std::string_view body, Add add)
{
    if (isEmptyList(body)) return true;
    const auto counts = countsFromJson(body);
    if (!counts) return false;
    for (const auto& [type, count] : *counts) add(type, int32_t(std::clamp<int64_t>(count, 0, kMaxCount)));
    return true;
}

/// Names that aren't numbers count as type 0.
bool readCards(std::string_view body, std::vector<int32_t>& cards)
{
    cards.assign(kNumCardTypes, 0);
    return readCounts(body, [&](const std::string& name, int32_t count) {
        const int64_t type = numberIn<int64_t>(name).value_or(0);
        if (type >= 0 && type < int64_t{kNumCardTypes}) cards[type] = count;
    });
}

bool readPacks(std::string_view body, std::vector<CardCount>& packs)
{
    return readCounts(body, [&](const std::string& name, int32_t count) {
        if (const auto pack = numberIn<int32_t>(name)) packs.push_back({.id = *pack, .count = count});
    });
}

/// Renames the five slots for daily cards from "1" to "card1" and so on, as a record's member can't be called "1".
std::string withNamedSlots(std::string body)
{
    for (char slot = '1'; slot <= '5'; ++slot)
        body = replaced(std::move(body), std::string{'"', slot, '"', ':'}, std::string("\"card") + slot + "\":");
    return body;
}

RECORD(CatalogueReply, Record, (List<ZelcorCardPackCatalogueEntry>, entries))

bool isNothing(std::string_view body) { return body.empty() || body == "null"; }

constexpr bool kMayBeMissing = true;

/// Reads a record into an optional member of the answer. An empty text is only valid if `mayBeMissing`.
template <class T> bool read(const std::string& body, std::optional<T>& member, bool mayBeMissing = false)
{
    if (isNothing(body)) return mayBeMissing;
    return fromJson(body, member.emplace());
}

/// Reads a record, which may contain the command's success itself.
template <class Reply, class Use> bool readResult(const std::string& body, AccountAnswer& answer, Use use)
{
    Reply reply;
    if (!fromJson(body, reply)) return false;
    if constexpr (requires { reply.success; }) answer.success = reply.success;
    if constexpr (requires { answer.error_code = reply.message_code; }) answer.error_code = reply.message_code;
    use(reply);
    return true;
}

/// Reads a list of cards, or for several packs a list of lists.
bool readOpenedPacks(const std::string& body, std::vector<Cards>& cards)
{
    if (body.find("[[") == body.npos) {
        ZelcorOpenPackResponse pack;
        if (!fromJson(body, pack)) return false;
        cards = vectorOf(pack.contents);
        return true;
    }
    ZelcorOpenPackResponseX packs;
    if (!fromJson(body, packs)) return false;
    for (const auto& pack : vectorOf(packs.contents)) append(cards, pack);
    return true;
}

/// Reads logins, tokens and addresses of web pages, whose fields are members of the answer itself.
bool readOwnMembers(const std::string& body, AccountAnswer& answer)
{
    answer.vavurod = -1;  // stays if the answer doesn't contain the balance
    const bool isReadable = fromJson<ProfileResponse>(body, answer);
    answer.success = true;  // decided by the HTTP status, not by the body's `success`
    return isReadable;
}

/// Reads the answers about cards, worlds and other parts of the game.
bool readFromAccountServer(ProfileCommands command, const std::string& body, AccountAnswer& answer)
{
    switch (command) {
    case GetFreeCardsStatus:
    case UnlockFreeCardSlot: return read(withNamedSlots(body), answer.freeCardsInfo, kMayBeMissing);
    case GetCards: return readCards(body, answer.cardCounts);
    case GetCardPacks: return readPacks(body, answer.cardPacks);
    case GetCardPackCatalogue:
        if (isNothing(body)) return true;
        return readResult<CatalogueReply>(R"({"entries":)" + body + "}", answer,
                                          [&](auto& reply) { answer.cardPackCatalogue = vectorOf(reply.entries); });
    case ClaimFreeCard:
        return readResult<ZelcorFreeCardsOpened>(body, answer,
                                                 [&](auto& reply) { answer.cards = vectorOf(reply.cards); });
    case BuyCardPack:
    case SetSkinFavourite:
    case RemoveSkinFavourite: return readResult<ZelcorGenericResponse>(body, answer, [](auto&) {});
    case OpenCardPack: return readOpenedPacks(body, answer.cards);
    case BuyCards:
    case CashInCards: return read(body, answer.cardPointsBalance, kMayBeMissing);
    case GetWorldListOnline:
    case GetWorldListOffline: return read(body, answer.worlds, kMayBeMissing);
    case EnterWorld:
        if (!read(body, answer.enterWorldData)) return false;
        if (answer.enterWorldData->error_code != kNoError) {
            answer.success = false;
            answer.error_code = answer.enterWorldData->error_code;
            answer.message = answer.enterWorldData->message;
        }
        return true;
    case GetSkinItems: return read(body, answer.skins, kMayBeMissing);
    case GetCardPoints:
        return readResult<ZelcorGetCardPointResponse>(
            body, answer, [&](auto& reply) { answer.cardPointsBalance.emplace().new_cp_balance = reply.cardpoints; });
    case GetEpochDetails:
        return readResult<GetEpochDetailsResponse>(body, answer, [&](auto& reply) {
            answer.success = reply.error_code == kNoError;
            answer.epoch = std::move(reply.epoch);
        });
    case GetAccountDetails:
    case UpdateAccountDetails:
    case ClaimEpochRewardBundle: return read(body, answer.zelcorAccountInfo, kMayBeMissing);
    default: return readOwnMembers(body, answer);
    }
}

/// Reads the answers about the player's account: its name, codes and friends.
bool readFromAuthenticationServer(ProfileCommands command, const std::string& body, AccountAnswer& answer)
{
    switch (command) {
    case GetAccountDetailsFromProfileSite: return read(body, answer.zelcorProfileSiteAccountInfo);
    case AccountEraseRequest:
        answer.success = false;  // unless the reply says otherwise
        return fromJson<ProfileResponse>(body, answer);
    case AccountEraseRequestStatus:
        if (!read(body, answer.accountEraseStatus)) return false;
        answer.success = answer.accountEraseStatus->success;
        return true;
    case AccountEraseRequestResend:
    case AccountEraseRequestCancel: return read(body, answer.zelcorAccountInfo, kMayBeMissing);
    case GetSaleInfo: return read(body, answer.schedule_sale, kMayBeMissing);
    case CheckUserName:
        return readResult<UsernameCheckResponse>(body, answer, [&](auto& reply) { answer.nameexists = reply.isExist; });
    case CheckEmail:
        return readResult<EmailCheckResponse>(body, answer, [&](auto& reply) {
            answer.emailExists = reply.isExist;
            answer.emailTemp = reply.isTempEmail;
        });
    case RedeemCode:
        if (!read(body, answer.codeRedemptionResponse)) return false;
        answer.success = answer.codeRedemptionResponse->success;
        return true;
    case CheckGiftCode:
        return readResult<CheckCodeResponse>(body, answer, [&](auto& reply) { answer.codeHasBeenUsed = reply.used; });
    case CheckIfEmailIsVerified:  // here `is_newly_registered` means that the address is verified
        return readResult<CheckIfEmailIsVerifiedResponse>(
            body, answer, [&](auto& reply) { answer.is_newly_registered = reply.authenticated; });
    case ResendEmailVerification:
        return readResult<SendNewEmailToVerifyResponse>(body, answer, [&](auto& reply) {
            answer.message = reply.message;
            answer.messageCode = reply.message_code;
        });
    case GetFriendInviteLink:
        return readResult<GetFriendInviteLinkResponse>(body, answer, [&](auto& reply) { answer.url = reply.url; });
    case InviterShowFriendJoinedPopup:
        return readResult<InviterShowFriendJoinedPopupResponse>(
            body, answer, [&](auto& reply) { answer.friendJoinedPopupData = vectorOf(reply.data); });
    case InviteeShowFriendWelcomesYouPopup:
        return readResult<InviteeShowFriendWelcomesYouPopupResponse>(
            body, answer, [&](auto& reply) { answer.inviterNameString = reply.inviter_username; });
    case InviterShowClaimVavurodPopup:
        return readResult<InviterShowClaimVavurodPopupResponse>(
            body, answer, [&](auto& reply) { answer.inviterClaimVavurodData = vectorOf(reply.data); });
    case InviterClaimVavurod: return readResult<InviterClaimVavurodResponse>(body, answer, [](auto&) {});
    case GetListInvitedFriends:
        return readResult<GetListInvitedFriendsResponse>(
            body, answer, [&](auto& reply) { answer.invitedFriendsData = vectorOf(reply.data); });
    case RemoveInvitedFriend: return readResult<RemoveInvitedFriendResponse>(body, answer, [](auto&) {});
    default: return readOwnMembers(body, answer);
    }
}

/// Reads a successful answer. Returns false if it is unreadable.
bool readSuccess(const AccountCommand& info, const std::string& body, AccountAnswer& answer)
{
    answer.success = true;
    return info.server == AccountServers::Account ? readFromAccountServer(info.command, body, answer)
                                                  : readFromAuthenticationServer(info.command, body, answer);
}

/// Sets the reason of a failure. If the server has sent no text, `message` becomes a key of the text table.
void readFailure(const AccountCommand& info, const HttpAnswer& http, AccountAnswer& answer)
{
    if (http.status >= 400 && http.status <= 599) {
        const bool isReadable = fromJson<ProfileResponse>(http.body, answer);
        if (!isReadable) static_cast<ProfileResponse&>(answer) = {};  // it may be half read
        answer.success = false;
        if (http.status >= 500 && answer.error_code == 0) answer.error_code = toInt(AccountError::UnnamedFault);
    }
    if (http.status == 0) {
        answer.error_code = toInt(AccountError::Unreachable);
        answer.message = "Error/key_ProblemsConnectingToGameServers";
        logWarning("The account server doesn't answer: " + http.failure);
    }
    answer.httpStatusCode = http.status;
    if (!answer.message.empty()) return;
    // The server has sent no text: tell the player which server has failed.
    const bool isAccount = blamesAccountServer(info);
    if (!answer.error_code || answer.error_code == toInt(AccountError::UnnamedFault))
        answer.error_code = toInt(isAccount ? AccountError::AccountServer : AccountError::AuthenticationServer);
    answer.message = isAccount ? "Error/key_ProblemsConnectingAccounts" : "Error/key_ProblemsConnectingAuth";
}

}

AccountAnswer readAnswer(const AccountCommand& info, const HttpAnswer& http)
{
    AccountAnswer answer;
    if (!http.isGood()) {
        readFailure(info, http, answer);
    } else if (!readSuccess(info, http.body, answer)) {
        answer = {};  // the record may be half read
        answer.error_code = toInt(AccountError::UnreadableReply);
        answer.httpStatusCode = answer.error_code;  // not the server's 200, which would look like a success
        answer.message = "Error/key_ProblemsConnectingAccounts";
        logWarning("The answer to this account command can't be read: " + wordOf(info.command));
    }
    answer.command = info.command;
    return answer;
}

InviteState GetInviteState(const InvitedFriendsData& invitation)
{
    if (invitation.status == "Completed") return InviteState::Completed;
    return invitation.status == "Vavurod Claimed" ? InviteState::VavurodClaimed : InviteState::Pending;
}

accountEraseStatus GetAccountEraseStatus(const AccountEraseStatusResponse& response)
{
    if (!response.data) return accountEraseStatus::notBeingErased;
    return valueOf<accountEraseStatus>(response.data->status).value_or(accountEraseStatus::notBeingErased);
}
