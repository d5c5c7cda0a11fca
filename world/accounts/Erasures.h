#pragma once

#include "base/DateTime.h"
#include "world/storage/Database.h"

#include <functional>
#include <optional>
#include <string>

class World;
class Worlds;
struct Account;

/// Nobody has ever heard of him in this world.
void leaveWorld(World& world, int64_t accountID);

/// People who want their account deleted. A letter makes sure that it was they who asked; a week after they have
/// followed its link, the account goes, with all that it has in every world.
class Erasures {
public:
    explicit Erasures(Worlds& worlds);

    struct Request {
        DateTime requestedAt;
        DateTime executionAt = DateTime::maximum();  // until he has confirmed it

        bool isConfirmed() const { return executionAt != DateTime::maximum(); }
    };
    std::optional<Request> find(int64_t accountID);

    /// Sends a letter, whose link is the only good one from then on. A request that was cancelled less than a day after
    /// its letter counts again instead, and so does the letter.
    void request(const Account& account, const std::string& language);
    /// The account stays. The last letter is remembered, so that nobody gets many.
    void cancel(int64_t accountID);
    /// Whether a letter's link is good.
    bool isGood(std::string_view key);
    /// The owner means it. False when the link is dead.
    bool confirm(std::string_view key);

    /// Whether somebody's time has come.
    bool areDue();
    void carryOut();

    /// An account is gone.
    std::function<void(const std::string& name)> ended = [](const std::string&) {};

private:
    Worlds& m_worlds;
    Database& m_database;
};
