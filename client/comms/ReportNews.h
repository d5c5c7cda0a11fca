#pragma once

#include "model/rules/ReportEnums.h"

#include <cstdint>
#include <vector>

class Client;
class ClientUserData;
struct ReportHeader;

/// Returns whether the player wants alerts for this kind of reports.
bool wantsAlerts(const ClientUserData& user, ReportSections section);

/// Returns whether there are new reports of a kind for which the player wants alerts, until the list is opened.
bool hasWantedReports(const Client& client);

/// Returns whether the report tells the loss of an office that the player holds again. Of the player's cities only the
/// loaded one is known; reports about others count as news.
bool isOfficeHeldAgain(const Client& client, const ReportHeader& loss);

/// Returns up to three reports newer than `newestKnownID` that matter most to a player who has been away: what others
/// have taken from the player, then lost places and offices, threats, and gains. Of each place only the latest news
/// counts.
std::vector<const ReportHeader*> findImportantNews(const Client& client, int64_t newestKnownID);
