#include "model/politics/Refusals.h"

#include "model/rules/Reports.h"

#include <utility>

using enum MoreReportTypes;

void refusePlayer(Alliances& alliances, const Alliance& alliance, int64_t userID)
{
    alliances.addNews(typeOf(Alliance_ApplicationRefused), userID).alliance = alliance.name;
    alliances.withdraw(userID);
}

void refuseAlliance(Alliances& alliances, Alliance& applicant, bool isTooSmall)
{
    const int32_t house = std::exchange(applicant.houseAppliedToID, -1);
    const AllianceMember* princeps = GetPrincep(applicant);
    if (!princeps) return;
    AllianceNews& report = alliances.addNews(typeOf(House_ApplicationRefused), princeps->UserID);
    report.house = house;
    report.reason = isTooSmall;
}
