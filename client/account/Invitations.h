#pragma once

#include "base/Lifetime.h"
#include "model/records/AccountReplies.h"

#include <functional>
#include <string>
#include <vector>

class Client;

// Friends whom the player has brought. What goes wrong has been told when `then` hears nothing.

/// The page that he sends to a friend.
void askInviteLink(Client& client, const Lifetime& owner, std::function<void(const std::string& url)> then);
void askInvitedFriends(Client& client, const Lifetime& owner,
                       std::function<void(const std::vector<InvitedFriendsData>&)> then);
void removeInvitedFriend(Client& client, int32_t id, const Lifetime& owner, std::function<void(bool isGone)> then);

/// What he hears once: friends who have settled in, and by whom he was invited himself. Empty = nothing new.
void askJoinedFriends(Client& client, const Lifetime& owner, std::function<void(std::vector<std::string> names)> then);
void askInviter(Client& client, const Lifetime& owner, std::function<void(const std::string& name)> then);

/// Aurei that his friends have earned him.
void askFriendsAurei(Client& client, const Lifetime& owner,
                     std::function<void(const std::vector<InviterShowClaimVavurodPopupData>&)> then);
void claimFriendsAurei(Client& client, int32_t id, const Lifetime& owner, std::function<void(bool isGranted)> then);
