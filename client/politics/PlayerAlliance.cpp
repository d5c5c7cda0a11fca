#include "client/politics/PlayerAlliance.h"

#include "client/Notices.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "model/records/SessionCalls.h"
#include "model/rules/TextFilter.h"

void PlayerAlliance::setUserAlliance(std::optional<Alliance> alliance)
{
    m_userAlliance = std::move(alliance);
    m_user.allianceID = m_userAlliance ? m_userAlliance->AllianceID : -1;
    if (m_userAlliance) {
        m_userAlliance->censoredName = CensorString(m_userAlliance->name);
        allianceIDAppliedTo = -1;
        m_empire.alliances.addUserAlliance(*m_userAlliance);
    }
    m_user.context.notices.changed(Topic::Alliance);
}

void PlayerAlliance::enter(const LoginUserAccountToken_ReturnData& reply)
{
    allianceIDAppliedTo = reply.allianceAppliedTo;
    setUserAlliance(reply.alliance);
}

void PlayerAlliance::forget()
{
    m_userAlliance.reset();
    allianceIDAppliedTo = -1;
}
