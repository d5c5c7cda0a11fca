#pragma once

#include <cstdint>
#include <functional>
#include <string>

class World;
struct ChatEntry;
struct Citizen;
struct MailItem;
struct Report;
struct UserConnectionInfo;

// The readers of letters. Players on the newcomers' island and in the main world can write to each other, as friends
// don't move to the main world at the same time.

/// Returns the player or simulated citizen with this name, those of this world first, or nullptr for an unknown name.
Citizen* findReader(World& world, const std::string& name);

// Guests choose another name when they register. These functions update the names in a record to the present ones.

/// For a deleted player the letter keeps the name, and gets 0 as the ID.
void updateNames(World& world, MailItem& letter);
void updateNames(World& world, ChatEntry& line);
void updateNames(World& world, Report& report);

/// Calls `change` for each entry of this player in other players' contacts, in all worlds. If `change` returns false,
/// the entry is removed.
void changeContactsWith(World& world, int64_t userID, const std::function<bool(UserConnectionInfo&)>& change);
