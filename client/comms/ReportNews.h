#pragma once

#include "model/rules/ReportEnums.h"

#include <cstdint>
#include <vector>

class ClientUserData;
class ReportsManager;
struct ReportHeader;

/// Returns whether the player wants alerts for this kind of reports.
bool wantsAlerts(const ClientUserData& user, ReportSections section);

/// Returns up to three reports newer than `newestKnownID` that matter most to a player who has been away: what others
/// have taken from the player, then lost places and offices, threats, and gains. Of each place only the latest news
/// counts.
std::vector<const ReportHeader*> findImportantNews(const ReportsManager& reports, const ClientUserData& user,
                                                   int64_t newestKnownID);
