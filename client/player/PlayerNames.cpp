/*
 * Answers questions about players' names, ranks and seals, and about the owners of legions, from
 * maps that cities, lists and server replies fill. Lookups by user read the maps and the user's
 * own data without asking the server. Only getLegionUserName may lead to a question, whose answer
 * fills the map of legion owners later and is announced. Both functions that import user names go
 * through setName, so a changed name also reaches the user's contacts.
 */
#include "client/player/PlayerNames.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/city/AncientForums.h"
#include "client/player/ClientUserData.h"
#include "model/layer/Combat.h"
#include "model/records/LegionCalls.h"
#include "model/rules/TextFilter.h"
#include "model/shard/Shard.h"
#include "net/Networking.h"

#include <algorithm>
#include <utility>

namespace {

constexpr auto kBetweenQuestions = 1min;

/// Stores a player's name. A guest who registers gets another one, and keeps the place among the user's contacts.
void setName(ClientUserData& user, std::string& known, const std::string& name)
{
    // The new name is stored even if it is empty. Contacts are touched only when one known name
    // replaces another, so a player seen for the first time changes none.
    const std::string formerName = std::exchange(known, name);
    if (formerName.empty() || name.empty() || formerName == name) return;
    for (UserConnectionInfo& contact : user.contacts)
        if (contact.userName == formerName) {
            // Contacts are matched by name, so this must happen while the former name is still at
            // hand.
            contact.userName = name;
            user.context.notices.changed(Topic::Mail);
        }
}

}

std::string PlayerNames::getUserName(int64_t userID) const
{
    // The own name comes first, so an older entry in m_names can't hide it.
    if (userID == m_user.userID && !m_user.m_userName.empty()) return m_user.m_userName;
    return valueFor(m_names, userID);
}

int PlayerNames::getUserRank(int64_t userID) const
{
    const int rank = valueFor(m_ranks, userID, -1);
    // The higher rank wins, whichever source is behind: -1 in the map and 3 in the user's data
    // give 3.
    return userID == m_user.userID ? std::max(rank, m_user.rank) : rank;
}

Bytes PlayerNames::getSeal(int64_t userID) const { return valueFor(m_seals, userID); }

void PlayerNames::importShardShields(const std::vector<TISeals>& seals)
{
    m_seals.clear();
    for (const TISeals& entry : seals) m_seals[entry.userID] = vectorOf(entry.seal);
}

int64_t PlayerNames::getUserIDFromUserName(std::string_view userName) const
{
    const auto* user = findIn(m_names, userName, &std::pair<const int64_t, std::string>::second);
    return user ? user->first : -1;
}

std::vector<PlayerNames::User> PlayerNames::FindUsersFromNameString(std::string_view nameStringTOLOWER) const
{
    std::vector<User> found;
    for (const auto& [userID, name] : m_names)
        if (containsText(name, nameStringTOLOWER)) found.push_back({userID, name});
    return found;
}

std::vector<PlayerNames::User> PlayerNames::FindUsersFromUserID(std::string_view userIDString) const
{
    const auto number = numberIn<int64_t>(userIDString);
    if (!number) return {};
    std::vector<User> found;
    // The parsed number is written out again and searched as text: 12 finds 12, 312 and 1205.
    for (const auto& [userID, name] : m_names)
        if (containsText(std::to_string(userID), std::to_string(*number))) found.push_back({userID, name});
    return found;
}

std::string PlayerNames::getLegionUserName(int32_t legionID, int64_t shardID)
{
    if (const std::string* name = findIn(m_legionOwnerNames, legionID)) return *name;
    if (const Legion* legion = m_user.legions.getLegion(legionID)) {
        std::string name = getUserName(legion->UserID);
        // An empty name isn't stored, because the first lookup above would then return it from now
        // on. The next call tries again.
        if (!name.empty()) m_legionOwnerNames[legionID] = name;
        return name;
    }
    getLegionNames(shardID, legionID);  // asks the server; the answer is announced as Topic::Legions
    return {};
}

void PlayerNames::getLegionNames(int64_t shardID, int32_t legionID)
{
    // One pause serves all legions, and a call during it is dropped, not queued. If legion 5 is
    // asked for now, a call for legion 6 after 20 seconds sends nothing; the caller has to try
    // again later.
    if (!m_pause.restartIfOver(m_user.context.clock, kBetweenQuestions)) return;
    const LegionNamesParams request{.shardID = shardID, .legionID = legionID};
    m_user.context.calls.send(CallKind::question(), request, m_lifetime, [this](const LegionNames_ReturnData& reply) {
        if (!reply.Success || !reply.legionIDs || !reply.usernames) return;
        // The two lists belong together by position. With three IDs and two names, only the first
        // two are stored.
        for (size_t i = 0; i < std::min(reply.legionIDs->size(), reply.usernames->size()); ++i)
            m_legionOwnerNames[(*reply.legionIDs)[i]] = (*reply.usernames)[i];
        m_user.context.notices.changed(Topic::Legions);
    });
}

void PlayerNames::setUserNames(const std::map<int64_t, std::string>& userNames)
{
    auto hint = m_names.begin();  // both maps have the same order: the hint makes thousands of names quick to insert
    for (const auto& [userID, name] : userNames) {
        // try_emplace leaves an existing name untouched, so setName still sees the former one and
        // can rename the contact.
        hint = m_names.try_emplace(hint, userID);
        setName(m_user, hint->second, name);
        ++hint;
    }
}

void PlayerNames::setUserRankNameFromShard(const Shard& shard)
{
    for (const ShardResources& resident : shard.getResidents()) {
        m_ranks[resident.SR8_UserID()] = resident.SR2_Rank();
        setName(m_user, m_names[resident.SR8_UserID()], resident.SR80_Username());
    }
}

void PlayerNames::populateShardLegionNames(const Shard& shard)
{
    for (const EPtr entity : shard.entities()) {
        if (!isLegion(entity)) continue;
        // A legion without a player's slot is skipped, and a name stored earlier stays.
        if (const auto owner = shard.getPlayerSlot(entity.E2_Player()))
            m_legionOwnerNames[markedLegionID(entity)] = nameOfOwner(*owner);
    }
}

void PlayerNames::forget()
{
    m_names.clear();
    m_ranks.clear();
    m_seals.clear();
    m_legionOwnerNames.clear();
    m_pause.end();
}
