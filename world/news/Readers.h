#pragma once

#include <cstdint>
#include <functional>
#include <string>

class World;
struct Citizen;
struct MailItem;
struct UserConnectionInfo;

// The readers of letters. Players on the newcomers' island and on the mainland can write to each other, as friends
// don't move to the mainland at the same time.

/// Returns nullptr for an unknown name.
Citizen* findReader(World& world, const std::string& name);

/// Updates the names in a letter to the players' present ones. A deleted player keeps the name, but not the ID.
void updateNames(World& world, MailItem& letter);

/// Calls `change` for each entry of this player in other players' contacts, in all worlds. Entries for which it returns
/// false are removed.
void changeContactsWith(World& world, int64_t userID, const std::function<bool(UserConnectionInfo&)>& change);
