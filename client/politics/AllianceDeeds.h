#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/politics/Alliances.h"
#include "model/rules/AllianceEnums.h"

#include <functional>

class Client;

/// None without an alliance.
const Alliance* userAlliance(const Client& client);
const AllianceMember* myMembership(const Client& client);
bool isPrinceps(const Client& client);
/// `none` without one.
SenateGods getUserHouse(const Client& client);

/// What the player does in his alliance and with others. What replies tell is newer than the world's files.
class AllianceDeeds : public ClientPart {
public:
    explicit AllianceDeeds(Client& client);

    const Alliance* UserAlliance() const;

    /// Each sends the deed unless the rules refuse it, and returns whether it did. `then` runs when it is granted.
    using Then = std::function<void()>;
    bool createAlliance(const std::string& name, const Lifetime& owner, Then then);
    bool joinAlliance(int32_t allianceID, const Lifetime& owner, Then then);
    bool leaveAlliance(const Lifetime& owner, Then then);
    bool voteForPrinceps(int64_t userID, const Lifetime& owner, Then then);
    bool changeAllianceMemberStatus(int64_t userID, AllianceHouseActions status, const Lifetime& owner, Then then);
    /// -1 leaves it. A house with some alliances is only asked.
    bool joinHouse(int32_t houseID, const Lifetime& owner, Then then);
    bool voteForDux(int32_t allianceID, const Lifetime& owner, Then then);
    bool ChangeHouseMemberStatus(int32_t allianceID, AllianceHouseActions status, const Lifetime& owner, Then then);

    /// Would it be refused?
    bool canStandDownAsPrinceps() const;
    bool canStandDownAsDux() const;

    /// Asks how his alliance stands, or the one that he has applied to; every ten seconds at most.
    void refreshUserAlliance();

    void forget() override { m_lastRefresh = 0; }

private:
    /// A file of the world has come. It may be older than the last reply, and it knows nothing of votes.
    void worldIsTold();
    template <class Deed> bool act(const typename Deed::Params& request, const Lifetime& owner, Then then);
    void setAlliance(std::optional<Alliance> alliance);
    void write();

    Client& m_client;
    int64_t m_lastRefresh = 0;  // by the clock
    Lifetime m_lifetime;
};
