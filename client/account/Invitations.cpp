/*
 * Sends the account line's commands about invited friends, each as one request whose answer goes
 * to a callback. Links, the list of friends, removals and claims pass a failed answer to
 * showIfFailed(). The questions about joined friends, the inviter and earned aurei don't, and hand
 * over the answer's field without regard to success. Only the link's callback is skipped after a
 * failure.
 */
#include "client/account/Invitations.h"

#include "base/Find.h"
#include "client/Client.h"
#include "loc/texts/Comms.h"
#include "model/records/AccountRequests.h"
#include "net/AccountAnswer.h"
#include "net/AccountLine.h"

using enum ProfileCommands;

namespace {

/// Returns the list with a remark in place of the names of erased accounts.
template <class Invited> std::vector<Invited> withoutEmptyNames(std::vector<Invited> friends)
{
    // The list is taken by value, so the names are replaced in a copy and the answer stays as the
    // server sent it.
    for (Invited& invited : friends)
        if (invited.invitee_username.empty()) invited.invitee_username = Loc::Comms::key_WriterIsGone();
    return friends;
}

/// `then` receives whether the server has granted the request.
void sendRequest(Client& client, ProfileCommands command, std::string request, const Lifetime& owner,
                 std::function<void(bool)> then)
{
    // The handler holds the client by reference, so the client has to outlive the request.
    client.accounts.profileCall(
        command, owner,
        [&client, then = std::move(then)](const AccountAnswer& answer) {
            // The error is shown before `then` runs, so a caller that receives false needs no
            // message of its own.
            client.showIfFailed(answer);
            then(answer.success);
        },
        /*argument=*/{}, std::move(request));
}

}

void askInviteLink(Client& client, const Lifetime& owner, std::function<void(const std::string&)> then)
{
    client.accounts.profileCall(GetFriendInviteLink, owner,
                                [&client, then = std::move(then)](const AccountAnswer& answer) {
                                    client.showIfFailed(answer);
                                    if (answer.success) then(answer.url);
                                });
}

void askInvitedFriends(Client& client, const Lifetime& owner,
                       std::function<void(const std::vector<InvitedFriendsData>*)> then)
{
    client.accounts.profileCall(
        GetListInvitedFriends, owner, [&client, then = std::move(then)](const AccountAnswer& answer) {
            client.showIfFailed(answer);
            // This list lives only until the handler returns, so `then` must copy what it wants to
            // keep, not store the pointer.
            const std::vector<InvitedFriendsData> friends = withoutEmptyNames(answer.invitedFriendsData);
            // A player without invited friends gets a pointer to an empty list, which differs from
            // the nullptr of a failure.
            then(answer.success ? &friends : nullptr);
        });
}

void removeInvitedFriend(Client& client, int32_t id, const Lifetime& owner, std::function<void(bool)> then)
{
    sendRequest(client, RemoveInvitedFriend, toJson(RemoveInvitedFriendPayload{.id = id}), owner, std::move(then));
}

void askJoinedFriends(Client& client, const Lifetime& owner, std::function<void(std::vector<std::string>)> then)
{
    client.accounts.profileCall(
        InviterShowFriendJoinedPopup, owner, [then = std::move(then)](const AccountAnswer& answer) {
            // Names of erased accounts aren't replaced here, unlike in the two lists that pass
            // through withoutEmptyNames(), so a name can be empty.
            then(partOfEach(answer.friendJoinedPopupData, &InviterShowFriendJoinedPopupData::invitee_username));
        });
}

void askInviter(Client& client, const Lifetime& owner, std::function<void(const std::string&)> then)
{
    // The name is passed on as it stands in the answer, and the callback isn't told whether the
    // call succeeded.
    client.accounts.profileCall(
        InviteeShowFriendWelcomesYouPopup, owner,
        [then = std::move(then)](const AccountAnswer& answer) { then(answer.inviterNameString); });
}

void askFriendsAurei(Client& client, const Lifetime& owner,
                     std::function<void(const std::vector<InviterShowClaimVavurodPopupData>&)> then)
{
    client.accounts.profileCall(InviterShowClaimVavurodPopup, owner,
                                [then = std::move(then)](const AccountAnswer& answer) {
                                    // The callback receives a temporary list, valid only during
                                    // the call; keeping a reference to it would leave it dangling.
                                    then(withoutEmptyNames(answer.inviterClaimVavurodData));
                                });
}

void claimFriendsAurei(Client& client, int32_t id, const Lifetime& owner, std::function<void(bool)> then)
{
    // The `id` selects one entry, so several rewards need one request each.
    sendRequest(client, InviterClaimVavurod, toJson(InviterClaimVavurodPayload{.id = id}), owner, std::move(then));
}
