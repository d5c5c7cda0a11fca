#pragma once

#include "base/DateTime.h"
#include "world/storage/Database.h"

#include <functional>
#include <string>
#include <vector>

/// Records which player has invited which. Newcomers who enter a friend's code get some aurei. Once they have settled
/// in, their friend gets as many.
class Friends {
public:
    explicit Friends(Database& database);

    static constexpr int32_t kAurei = 25;
    // The shop's texts mention the invitations of one player, and the rank at which a newcomer counts as settled in.
    static constexpr int kMaxInvitations = 30;
    static constexpr int kSettledAtRank = 20;

    /// Returns the account's invitation code: twelve letters, always the same.
    std::string codeOf(int64_t accountID);

    bool isCode(const std::string& code);
    /// Records that the code's owner has invited the account. Returns false for an unknown code or the account's own,
    /// when the account has entered one before, and when the code's owner has invited enough players.
    bool enter(const std::string& code, int64_t accountID, DateTime now);

    struct Friend {
        int64_t id = 0;  // of the invitation
        int64_t accountID = 0;
        DateTime since;
        bool isRewarded = false;
    };
    /// Returns the players whom the account has invited, the latest first.
    std::vector<Friend> invitedBy(int64_t accountID);
    void remove(int64_t invitation);
    void setRewarded(int64_t invitation);

    /// Records that an invited player had settled in. Called when the player leaves a world, which forgets the rank.
    void recordSettled(int64_t accountID);
    bool wasSettled(int64_t accountID);
    /// Removes the invitation of an erased account, unless the player had settled in.
    void forget(int64_t accountID);

    /// Returns the account that has invited this one; 0 = none.
    int64_t inviterOf(int64_t accountID);
    /// Records an event in the life of an invitation or account, for example "settled". Returns false when this event
    /// was recorded before, so that players are told of it only once.
    bool recordOnce(const char* event, int64_t id);

private:
    /// 0 = unknown code
    int64_t ownerOf(const std::string& code);

    Database& m_database;
};
