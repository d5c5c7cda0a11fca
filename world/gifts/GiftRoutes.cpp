/*
 * Answers the client's requests about gifts and changes the account's goods accordingly. A code
 * goes through enterCode(), which tries the offers first and the friends' codes second, and the
 * route grants the gift that comes back. For invited friends, each request works out anew how far
 * they are, from their rank, the record that they had settled in, and `isRewarded`.
 * Friends::recordOnce() makes sure that two of the popups appear only once.
 */
#include "base/Find.h"
#include "base/Texts.h"
#include "model/records/AccountRequests.h"
#include "model/rules/AccountRefusals.h"
#include "model/rules/Cards.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Skins.h"
#include "world/World.h"
#include "world/accounts/AccountServer.h"
#include "world/accounts/CardShop.h"
#include "world/gifts/EpochPrizes.h"

#include <algorithm>
#include <optional>

using enum ProfileCommands;

// Requests about gifts: codes, prizes of an epoch, invited friends, and bonuses at the login.

namespace {

constexpr int kNoPrize = toInt(ErrorCodes::ERROR_CODE_QUEST_ACTION__PRIZE_NOT_AVAILABLE);

// Events for Friends::recordOnce()
constexpr const char* kInviterTold = "inviter";      // the inviter was told that a friend has settled in
constexpr const char* kNewcomerWelcomed = "friend";  // the newcomer was greeted by the inviter

constexpr int32_t kAureiForADay = 10;
constexpr int64_t kMaxRewardedDays = 7;
constexpr auto kTimeForAFriendsCode = 7 * 24h;  // after the registration

// Describes the gift itself and not what the account gains from it. A topper that the account
// already has is listed too, although give() skips it.
CodeRedemptionRewards contentsOf(const Gift& gift)
{
    CodeRedemptionRewards rewards{.vevovo = gift.vavurod, .cardpoints = gift.cardPoints};
    // Each list is created before it is filled, so that one without entries is present but empty.
    rewards.cards.emplace();
    for (const CardCount& card : gift.cards) rewards.cards->push_back({.card_id = card.id, .quantity = card.count});
    rewards.packs.emplace();
    for (const CardCount& pack : gift.packs)
        rewards.packs->push_back(
            {.quantity = pack.count, .card_pack_id = pack.id, .card_pack_name = findPack(pack.id)->name});
    rewards.toppers.emplace();
    for (const int32_t topper : gift.toppers)
        rewards.toppers->push_back({.item_id = nameOfTopper(topper), .quantity = 1});
    return rewards;
}

}

void AccountServer::grantReturnBonus(Account& account) const
{
    const DateTime now = m_worlds.now();
    // Storing this login and reading the former one is a single step. The next login therefore
    // counts from now, and the same days aren't paid twice.
    const int64_t lastLogin = std::exchange(account.goods.lastLogin, now.toUnixSeconds());
    // Without an earlier login there is nothing to count from. Counting from 0 would pay the full
    // seven days.
    if (lastLogin > 0) {
        const int64_t days = now.day() - DateTime::fromUnixSeconds(lastLogin).day();
        // A difference of 3 days gives 30 aurei, one of 10 days is cut to 7 and gives 70. If the
        // clock was set back, the difference is negative and gives nothing.
        account.goods.vavurod += kAureiForADay * int32_t(std::clamp<int64_t>(days, 0, kMaxRewardedDays));
    }
}

/// The packs are added at once. The next login announces them.
void AccountServer::grantNameBonus(Account& account, bool wasGuest) const
{
    Gift gift;
    for (const auto& [kind, count] : getPacksForName(wasGuest))
        gift.packs.push_back({.id = findPack(kind)->id, .count = count});
    give(account.goods, gift, m_worlds.now());
    // enterFriendsCode() measures its seven days from here. For a guest they begin with the
    // naming.
    account.goods.registered = m_worlds.now().toUnixSeconds();
    account.goods.welcome = wasGuest ? WelcomeGift::GuestNamed : WelcomeGift::NewAccount;
}

int AccountServer::bestRank(int64_t accountID) const
{
    // An account without a citizen in any world counts as rank 1.
    int rank = 1;
    for (World* world : m_worlds.all())
        if (const Citizen* citizen = world->citizens.findByAccount(accountID)) rank = std::max(rank, citizen->rank);
    return rank;
}

std::string AccountServer::nameOf(int64_t accountID) const
{
    const auto account = m_worlds.accounts.find(accountID);
    // An empty name means that the account doesn't exist. InviterShowFriendJoinedPopup relies on
    // this to pass over erased friends.
    return account ? account->shownName() : "";
}

void AccountServer::addGiftRoutes()
{
    addAccountRoute(RedeemCode, [this](Account& account, const WebRequest& request) {
        ZelcorRedeemCodeData data;
        ZelcorCodeRedemptionResponse reply;
        // A request that can't be read and an empty code don't reach enterCode(), so neither
        // counts as a wrong guess.
        const bool hasCode = fromJson(request.body, data) && !data.code.empty();
        const OfferCodes::Answer answer =
            hasCode ? enterCode(account, request, data.code) : OfferCodes::Answer{"empty"};
        reply.success = answer.gift.has_value();
        // The client gets a key such as "code_redeem_success" or "code_redeem_wait".
        reply.message_code = std::string("code_redeem_") + answer.message;
        if (answer.gift) {
            // A friend's code has been recorded as entered by now, and entering it again would be
            // refused. The gift therefore has to be granted within this request.
            give(account.goods, *answer.gift, m_worlds.now());
            reply.rewards = contentsOf(*answer.gift);
        }
        return answerWith(reply);
    });

    addAccountRoute(ClaimEpochRewardBundle, [this](Account& account, const Parts& parts) {
        // The claim is about the world that the account was in last, as the request names only the
        // bundle. An ID that isn't a number is looked up as 0.
        if (!claimBundle(account.goods, account.goods.lastWorld, numberIn<int>(parts[0]).value_or(0), m_worlds.now()))
            return refuse(400, kNoPrize, "There is no such prize to claim.");
        return answerWithBalances(account);
    });
    addAccountRoute(GetEpochDetails, [this](Account& account) {
        GetEpochDetailsResponse reply{.error_code = kNoError};
        // If the last world can't be found, the reply has no epoch but is no error either.
        if (const World* world = m_worlds.find(account.goods.lastWorld)) {
            // The description has to come before markLastEpochSeen(), which clears `isDue`.
            // Otherwise the reply would never announce the last epoch's prize.
            reply.epoch = describeEpochs(*world, account.goods);
            if (world->hasEnded()) {  // the player sees the result of the epoch now
                markLastEpochSeen(account.goods, world->plan.worldID);
                handOutBundles(account.goods, m_worlds.now());
            }
        }
        return answerWith(reply);
    });
}

OfferCodes::Answer AccountServer::enterCode(const Account& account, const WebRequest& request, const std::string& code)
{
    constexpr size_t kMaxBytes = 100;
    const std::string guesser = "account " + std::to_string(account.id);
    // Wrong guesses are limited for the account and for the sender. Once either limit is reached,
    // even a right code has to wait, as it isn't looked at.
    if (!m_unknownCodes.isAllowed(guesser) || !m_unknownCodesOfSender.isAllowed(request.sender)) return {"wait"};
    // A code of more than 100 bytes keeps this answer. It is looked up nowhere, but counts as a
    // wrong guess.
    OfferCodes::Answer answer{"invalid"};
    // Offers have real dates, while the world's time may run faster.
    if (code.size() <= kMaxBytes) answer = m_worlds.offerCodes.redeem(code, account.id, m_worlds.machineNow());
    // Only a code that the offers don't know is tried as a friend's code. Comparing with a
    // string_view compares the text, whatever kind of string `message` is.
    if (answer.message == std::string_view("unknown")) answer = enterFriendsCode(account, code);
    // A friend's code that exists but can't be used is "unavailable" and doesn't count towards the
    // limits.
    if (answer.message == std::string_view("invalid")) {
        m_unknownCodes.count(guesser);
        m_unknownCodesOfSender.count(request.sender);
    }
    return answer;
}

OfferCodes::Answer AccountServer::enterFriendsCode(const Account& account, const std::string& code) const
{
    if (!m_worlds.friends.isCode(code)) return {"invalid"};
    const auto age = m_worlds.now() - DateTime::fromUnixSeconds(account.goods.registered);
    // The age is tested first because enter() records the invitation. An account registered eight
    // days ago is refused without leaving a row behind.
    if (age > kTimeForAFriendsCode || !m_worlds.friends.enter(code, account.id, m_worlds.now())) return {"unavailable"};
    // This is the newcomer's share. The inviter's equal share is paid later, by
    // InviterClaimVavurod.
    const Gift gift{.vavurod = Friends::kAurei};
    return {"success", gift};
}

void AccountServer::addFriendRoutes()
{
    addPublicRoute("GET", "/invite/{}", [this](const WebRequest& request, const Parts& parts) {
        // Without the address, the game would open a world on the friend's own machine, which doesn't know the code.
        // Without the speed, its countdowns would be wrong.
        const int pace = m_worlds.all().front()->pace();
        const std::string options =
            "--server " + m_worlds.addressOf("") + (pace > 1 ? " --speed " + std::to_string(pace) : "");
        // The code in the link isn't looked up here. The page also appears for a wrong one, which
        // is refused once it is entered.
        return WebAnswer{200, m_worlds.pages.show(request.language, "invitation", {options, parts[0]}), "text/html"};
    });
    addAccountRoute(GetFriendInviteLink, [this](Account& account) {
        // The first request creates the account's code, and later ones find it again.
        return answerWith(GetFriendInviteLinkResponse{
            .url = m_worlds.addressOf("/invite/" + m_worlds.friends.codeOf(account.id)), .success = true});
    });

    addAccountRoute(InviterShowFriendJoinedPopup, [this](Account& account) {
        InviterShowFriendJoinedPopupResponse reply{.success = true};
        reply.data.emplace();
        for (const Friends::Friend& invited : m_worlds.friends.invitedBy(account.id)) {
            const std::string name = nameOf(invited.accountID);
            const bool isErased = name.empty();
            // recordOnce() has to come last, because it writes. If it were asked first, a friend
            // who hasn't settled in yet would be recorded as announced, and the inviter would
            // never be told.
            if (!isErased && hasSettled(invited) && m_worlds.friends.recordOnce(kInviterTold, invited.id))
                reply.data->emplace_back().invitee_username = name;
        }
        return answerWith(reply);
    });
    addAccountRoute(InviteeShowFriendWelcomesYouPopup, [this](Account& account) {
        InviteeShowFriendWelcomesYouPopupResponse reply{.success = true};
        const int64_t inviter = m_worlds.friends.inviterOf(account.id);
        // Here too recordOnce() comes last, so that a newcomer who is still in the guide is
        // greeted later. The event is recorded for the newcomer's account, not for the invitation.
        if (inviter && !isInGuide(account.id) && m_worlds.friends.recordOnce(kNewcomerWelcomed, account.id))
            reply.inviter_username = nameOf(inviter);
        return answerWith(reply);
    });
}

// One world has to reach the rank alone: rank 20 in any world is enough, but 12 in one and 15 in
// another aren't added up.
bool AccountServer::hasSettled(const Friends::Friend& invited) const
{
    // A player who has left a world has lost the rank there.
    return bestRank(invited.accountID) >= Friends::kSettledAtRank || m_worlds.friends.wasSettled(invited.accountID);
}

void AccountServer::addFriendRewardRoutes()
{
    // Returns the friend whose ID is in the request, if the account has invited that player and not been rewarded for
    // it yet. `payload` is an empty record of the request's form.
    const auto findUnrewarded = [this](const Account& account, const WebRequest& request, auto payload) {
        const auto friends = m_worlds.friends.invitedBy(account.id);
        // Only the account's own list is searched. The ID of someone else's invitation or of a
        // removed one gives the same result as a request that can't be read.
        const auto* invited =
            fromJson(request.body, payload) ? findIn(friends, payload.id, &Friends::Friend::id) : nullptr;
        // This returns a copy, as `invited` points into the local list, which is gone after the
        // return.
        return invited && !invited->isRewarded ? std::optional(*invited) : std::nullopt;
    };
    addAccountRoute(InviterShowClaimVavurodPopup, [this](Account& account) {
        InviterShowClaimVavurodPopupResponse reply{.success = true};
        reply.data.emplace();
        for (const Friends::Friend& invited : m_worlds.friends.invitedBy(account.id)) {
            // Unlike the popup about friends who joined, this one records nothing, so a friend is
            // listed again until the reward is claimed.
            if (invited.isRewarded || !hasSettled(invited)) continue;
            reply.data->push_back(
                {.id = int32_t(invited.id), .vavurod = Friends::kAurei, .invitee_username = nameOf(invited.accountID)});
        }
        return answerWith(reply);
    });
    addAccountRoute(InviterClaimVavurod, [this, findUnrewarded](Account& account, const WebRequest& request) {
        const auto invited = findUnrewarded(account, request, InviterClaimVavurodPayload());
        // The ID may belong to a friend who is still pending, so hasSettled() is asked again and
        // not taken from the popup's list.
        if (!invited || !hasSettled(*invited)) return refuse(400, kNoPrize, "There are no aurei to claim.");
        // From here on findUnrewarded() no longer returns this invitation, so a repeated request
        // gets no second reward.
        m_worlds.friends.setRewarded(invited->id);
        account.goods.vavurod += Friends::kAurei;
        return answerWith(InviterClaimVavurodResponse{.success = true});
    });
    addAccountRoute(GetListInvitedFriends, [this](Account& account) {
        GetListInvitedFriendsResponse reply{.success = true};
        reply.data.emplace();
        for (const Friends::Friend& invited : m_worlds.friends.invitedBy(account.id)) {
            const bool isSettled = hasSettled(invited);
            std::string status = isSettled ? "Completed" : "Pending";
            // This has to come after the line above, as a rewarded friend has normally settled in
            // too and would otherwise remain "Completed".
            if (invited.isRewarded) status = "Vavurod Claimed";
            // `allow_delete` follows the conditions that RemoveInvitedFriend tests, so the client
            // offers only what the server accepts.
            reply.data->push_back({.id = int32_t(invited.id),
                                   .invitee_username = nameOf(invited.accountID),
                                   .status = status,
                                   .created_at = invited.since,
                                   .allow_delete = !isSettled && !invited.isRewarded});
        }
        return answerWith(reply);
    });
    addAccountRoute(RemoveInvitedFriend, [this, findUnrewarded](Account& account, const WebRequest& request) {
        const auto invited = findUnrewarded(account, request, RemoveInvitedFriendPayload());
        // Removing a friend who has settled in would hide the invitation from invitedBy(), and
        // with it a reward that wasn't claimed yet.
        if (!invited || hasSettled(*invited))
            return refuse(400, AccountRefusals::FriendStays, "This friend can't be removed.");
        m_worlds.friends.remove(invited->id);
        return answerWith(RemoveInvitedFriendResponse{.success = true});
    });
}
