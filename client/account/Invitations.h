#pragma once

#include "base/Lifetime.h"
#include "model/records/AccountReplies.h"

#include <functional>
#include <string>
#include <vector>

class Client;

// Friends whom the player has invited.

/// Requests the address of the page that the player sends to a friend. If `then` isn't called, the player has seen the
/// error.
void askInviteLink(Client& client, const Lifetime& owner, std::function<void(const std::string& url)> then);
/// `then` receives nullptr if the list couldn't be loaded and the player has seen the error.
void askInvitedFriends(Client& client, const Lifetime& owner,
                       std::function<void(const std::vector<InvitedFriendsData>*)> then);
void removeInvitedFriend(Client& client, int32_t id, const Lifetime& owner, std::function<void(bool isGone)> then);

/// News that the server tells once: invited friends who have joined, and who has invited this player. Empty = none.
void askJoinedFriends(Client& client, const Lifetime& owner, std::function<void(std::vector<std::string> names)> then);
void askInviter(Client& client, const Lifetime& owner, std::function<void(const std::string& name)> then);

/// Requests the aurei that the player has earned with invited friends.
void askFriendsAurei(Client& client, const Lifetime& owner,
                     std::function<void(const std::vector<InviterShowClaimVavurodPopupData>&)> then);
void claimFriendsAurei(Client& client, int32_t id, const Lifetime& owner, std::function<void(bool isGranted)> then);
