#pragma once

#include "base/DateTime.h"
#include "world/storage/Database.h"

#include <functional>
#include <optional>
#include <string>

class World;
class Worlds;
struct Absence;
struct Account;

/// Removes a player and all traces from one world.
void leaveWorld(World& world, int64_t accountID);

/// Requests to delete an account. The owner has to confirm them by a link in a letter. A week later the account is
/// deleted, with all that it has in every world.
class Erasures {
public:
    explicit Erasures(Worlds& worlds);

    struct Request {
        DateTime requestedAt;
        DateTime executionAt = DateTime::maximum();  // DateTime::maximum() until it is confirmed

        bool isConfirmed() const { return executionAt != DateTime::maximum(); }
    };
    std::optional<Request> find(int64_t accountID);

    /// Sends a letter, which makes earlier links invalid. A request that was cancelled within a day after its letter is
    /// restored instead, and the letter's link with it.
    void request(const Account& account, const std::string& language);
    /// Cancels the request. Its time is kept, as it limits how often letters are sent.
    void cancel(int64_t accountID);
    /// Returns whether a letter's link is valid.
    bool isValid(std::string_view key);
    /// Confirms the request by a letter's link. Returns false when the link is invalid.
    bool confirm(std::string_view key);

    /// Postpones the deletions, so that the owners can still cancel them.
    void postpone(const Absence& absence);
    /// Returns whether an account is due for deletion.
    bool areDue();
    void carryOut();

    /// Called after an account was deleted.
    std::function<void(const std::string& name)> onErased = [](const std::string&) {};

private:
    Worlds& m_worlds;
    Database& m_database;
};
