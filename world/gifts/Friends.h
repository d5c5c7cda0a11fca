#pragma once

#include "base/DateTime.h"
#include "world/storage/Database.h"

#include <functional>
#include <string>
#include <vector>

/// Who has brought whom. A newcomer enters the code of his friend, and gets some aurei; when he has settled in, his
/// friend gets as many.
class Friends {
public:
    explicit Friends(Database& database);

    static constexpr int32_t kAurei = 25;
    static constexpr int kMost = 30;           // whom somebody may bring
    static constexpr int kSettledAtRank = 20;  // the shop's texts name it

    /// The code that he gives to his friends: twelve letters, always the same.
    std::string codeOf(int64_t accountID);

    bool isCode(const std::string& code);
    /// False when it is his own or nobody's, when he has entered one already, or when its owner has brought enough.
    bool enter(const std::string& code, int64_t accountID, DateTime now);

    struct Friend {
        int64_t id = 0;  // of the invitation
        int64_t accountID = 0;
        DateTime since;
        bool isRewarded = false;
    };
    /// All that he has brought, the latest first.
    std::vector<Friend> broughtBy(int64_t accountID);
    void remove(int64_t invitation);
    void setRewarded(int64_t invitation);

    /// Who has brought him; 0 = he came alone.
    int64_t inviterOf(int64_t accountID);
    /// True the first time that somebody is to hear something about an invitation.
    bool isNews(const char* topic, int64_t about);

private:
    /// 0 = nobody's.
    int64_t ownerOf(std::string code);

    Database& m_database;
};
