#pragma once

#include "client/ClientPart.h"
#include "model/records/Alliances.h"

#include <cstdint>
#include <optional>

class ClientUserData;
class EmpireVillages;

/// The alliance that the player is in, or wants to be in. Everybody's alliances are known by the empire map.
class PlayerAlliance : public ClientPart {
public:
    PlayerAlliance(ClientUserData& user, EmpireVillages& empire) : m_user(user), m_empire(empire) {}

    const std::optional<Alliance>& UserAlliance() const { return m_userAlliance; }
    /// The empire map hears of it before its next file does; an application has ended with it.
    void setUserAlliance(std::optional<Alliance> alliance);
    int32_t allianceIDAppliedTo = -1;  // -1 = none

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void forget() override;

private:
    ClientUserData& m_user;
    EmpireVillages& m_empire;
    std::optional<Alliance> m_userAlliance;
};
