#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/records/Cities.h"

#include <map>
#include <string>
#include <vector>

class ClientUserData;
class Shard;

/// Names, ranks and seals of players, taken from cities and from the empire's file; the player's own name and rank are
/// up to date. Players choose their names freely: escape them in markup.
class PlayerNames : public ClientPart {
public:
    explicit PlayerNames(ClientUserData& user) : m_user(user) {}

    std::string getUserName(int64_t userID) const;  // empty = unknown
    /// The name of a member or applicant of an alliance. Only the server's answers contain it, the empire's file
    /// doesn't.
    std::string nameOf(const auto& person) const
    {
        return person.UserName.empty() ? getUserName(person.UserID) : person.UserName;
    }
    int getUserRank(int64_t userID) const;                           // -1 = unknown
    int64_t getUserIDFromUserName(std::string_view userName) const;  // case-sensitive; -1 = unknown

    /// The seal of a player in the current city; empty = unknown. Loading another city replaces all seals.
    Bytes getSeal(int64_t userID) const;
    void importShardShields(const std::vector<TISeals>& seals);

    struct User {
        int64_t userID;
        std::string name;
    };
    /// Players whose names contain the text, in small or capital letters.
    std::vector<User> FindUsersFromNameString(std::string_view nameStringTOLOWER) const;
    /// Players whose IDs contain the digits; none if the text isn't a number.
    std::vector<User> FindUsersFromUserID(std::string_view userIDString) const;

    /// The name of a legion's owner; empty while the server is asked.
    std::string getLegionUserName(int32_t legionID, int64_t shardID);

    void setUserNames(const std::map<int64_t, std::string>& userNames);
    void setUserRanks(int64_t userID, int32_t rank) { m_ranks[userID] = rank; }
    /// Takes the names and ranks of all residents of a city.
    void setUserRankNameFromShard(const Shard& shard);
    void populateShardLegionNames(const Shard& shard);  // takes the names of the legions' owners
    void forget() override;

    // Unused part of the agreed interface:
    void initLegionNames() { m_legionOwnerNames.clear(); }

private:
    void getLegionNames(int64_t shardID, int32_t legionID);

    ClientUserData& m_user;
    std::map<int64_t, std::string> m_names;
    std::map<int64_t, int32_t> m_ranks;
    std::map<int64_t, Bytes> m_seals;
    std::map<int32_t, std::string> m_legionOwnerNames;  // by legion
    Pause m_pause;                                      // between two calls for the names
    Lifetime m_lifetime;
};
