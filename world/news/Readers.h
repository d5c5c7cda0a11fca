#pragma once

#include <cstdint>
#include <functional>
#include <string>

class World;
struct Citizen;
struct MailItem;
struct UserConnectionInfo;

// Whom a letter means. Newcomers write from their island to the mainland and back: friends don't arrive there together.

/// None for a name that nobody has.
Citizen* findReader(World& world, const std::string& name);

/// The names that its people have today; who is gone keeps his name, and loses his number.
void nameThoseOfToday(World& world, MailItem& letter);

/// Whatever somebody's acquaintances keep of him, in all worlds; `change` says whether they keep it.
void changeContactsWith(World& world, int64_t userID, const std::function<bool(UserConnectionInfo&)>& change);
