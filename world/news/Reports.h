#pragma once

#include "model/records/Messages.h"
#include "world/storage/Database.h"

struct Citizen;

/// What players are told of, each in a report of his own: battles, researches, cards, the city's affairs.
class Reports {
public:
    explicit Reports(Database& database);

    /// Writes one for a player, who hears with his next reply that there is news.
    void write(Citizen& owner, Report report, DateTime now);
    std::optional<Report> find(int64_t ownerID, int64_t reportID);

    static constexpr int kPageLength = 50;
    /// The newest ones above a number, newest first.
    std::vector<ReportHeader> listAbove(int64_t ownerID, int64_t reportID, int most = kPageLength);
    /// Older ones of one section.
    std::vector<ReportHeader> listBelow(int64_t ownerID, int64_t reportID, ReportSections section);
    /// Which sections hold something that he has not looked at.
    static std::deque<bool> news(const Citizen& owner);
    /// How many there are, by section.
    std::vector<int32_t> totals(int64_t ownerID);

    void markRead(int64_t ownerID, int64_t reportID);
    void markRead(int64_t ownerID, ReportSections section);
    void remove(int64_t ownerID, int64_t reportID);
    void removeAll(int64_t ownerID);
    /// Everybody's that were written before.
    void removeOlder(int64_t ownerID, DateTime time);
    void remove(int64_t ownerID, ReportSections section);

private:
    std::vector<ReportHeader> list(Database::Rows rows);

    Database& m_database;
};
