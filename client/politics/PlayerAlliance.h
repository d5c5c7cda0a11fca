#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "model/politics/Alliances.h"
#include "model/rules/AllianceEnums.h"

#include <functional>

class Client;

/// The player's alliance, or the one that he wants to be in, and what he does there and with others. It stands in
/// Things with all others.
class PlayerAlliance : public ClientPart {
public:
    explicit PlayerAlliance(Client& client);

    // ---- How he stands. Pointers hold until the next file or reply.
    const Alliance* UserAlliance() const;        // none without one
    const AllianceMember* myMembership() const;  // the same
    bool isPrinceps() const;
    SenateGods getUserHouse() const;      // `none` without one
    int32_t allianceIDAppliedTo() const;  // -1 = none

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

    /// A server has told it: he is in this one alone, or in none and has applied to another.
    void setUserAlliance(const std::optional<Alliance>& alliance, int32_t appliedTo = -1);

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void forget() override;

private:
    template <class Deed> bool act(const typename Deed::Params& request, const Lifetime& owner, Then then);
    /// Who is in it, and which house it is in, as far as he has been told in full.
    std::array<int32_t, 3> outline() const;
    void worldIsTold();

    Client& m_client;
    std::array<int32_t, 3> m_outline{};
    Pause m_pause;  // between two questions
    Lifetime m_lifetime;
};
