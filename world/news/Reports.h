#pragma once

#include "model/records/Messages.h"
#include "world/storage/Database.h"

struct Citizen;

/// Names the player whom the report is about.
void setOther(Report& report, const Citizen& other);

/// Players' reports about battles, researches, cards and their cities.
class Reports {
public:
    explicit Reports(Database& database);

    /// Stores a report for a player. The next reply to the player announces it. If the player has kMaxReports already,
    /// the oldest one from the same sender (the player who has forwarded it, or the game) is deleted. Only if there is
    /// none, the oldest of all is deleted. Simulated citizens get no reports.
    void write(Citizen& owner, Report report, DateTime now);
    /// As write(), for news about what others do. News of one kind about the same player and city come at most twenty
    /// times an hour, as some actions cost nothing and can be repeated without end.
    void writeNews(Citizen& owner, const Report& news, DateTime now);
    std::optional<Report> find(int64_t ownerID, int64_t reportID);

    static constexpr int64_t kMaxReports = 3000;  // per player, who may be absent for months
    static constexpr int kPageLength = 50;
    /// Returns the latest headers after `reportID`, newest first.
    std::vector<ReportHeader> listAfter(int64_t ownerID, int64_t reportID, int maxCount = kPageLength);
    /// Returns the headers of one section before `reportID`, newest first.
    std::vector<ReportHeader> listBefore(int64_t ownerID, int64_t reportID, ReportSections section);
    /// Returns for each section whether it has reports that the player hasn't seen.
    std::deque<bool> unreadSections(const Citizen& owner);
    /// Returns the number of reports by section, and of all in the first entry.
    std::vector<int32_t> totals(int64_t ownerID);

    void markRead(int64_t ownerID, int64_t reportID);
    void markRead(int64_t ownerID, ReportSections section);
    void remove(int64_t ownerID, int64_t reportID);
    void removeAll(int64_t ownerID);
    void changeOwner(int64_t formerID, int64_t newID);
    /// Deletes the owner's reports from before `time`.
    void removeOlder(int64_t ownerID, DateTime time);
    void remove(int64_t ownerID, ReportSections section);

private:
    std::vector<ReportHeader> list(Database::Rows rows);

    Database& m_database;
};
