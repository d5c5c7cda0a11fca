#include "world/news/Reports.h"

#include "model/rules/Reports.h"
#include "world/players/Citizen.h"
#include "world/storage/StoredForm.h"

#include <algorithm>

void setOther(Report& report, const Citizen& other)
{
    report.otherUserID = other.userID;
    report.otherUsername = other.userName;
}

Reports::Reports(Database& database) : m_database(database)
{
    m_database.run("CREATE TABLE IF NOT EXISTS reports (id INTEGER PRIMARY KEY AUTOINCREMENT, owner INTEGER,"
                   " section INTEGER, isRead INTEGER DEFAULT 0, header TEXT, report TEXT)");
    m_database.run("CREATE INDEX IF NOT EXISTS reportsByOwner ON reports (owner, id)");
    m_database.run("CREATE INDEX IF NOT EXISTS reportsByForwarder ON reports"
                   " (owner, json_extract(header, '$.reportForwarderUserID'), id) WHERE json_valid(header)");
}

void Reports::write(Citizen& owner, Report report, DateTime now)
{
    if (!isPerson(owner)) return;
    const ReportSections section = getReportSection(report.reportType);
    m_database.run("INSERT INTO reports (owner, section) VALUES (?, ?)", owner.userID, toInt(section));
    report.reportID = m_database.lastID();
    report.reportOwnerUserID = owner.userID;
    if (!isForwarded(report)) {
        report.reportOriginalUserID = owner.userID;
        report.reportOriginalUsername = owner.userName;
        report.reportGeneratedDate = now;
    }
    report.reportCopiedDate = now;
    report.headerOnly = false;
    ReportHeader header = report;
    header.headerOnly = true;
    m_database.run("UPDATE reports SET header = ?, report = ? WHERE id = ?", storedText(header), storedText(report),
                   report.reportID);
    // Above the limit, removes the oldest report with the same forwarder, so that forwarded reports can't displace the
    // player's own. If there is no older one, removes the oldest of all. Without json_valid() SQLite couldn't use the
    // index.
    m_database.run("DELETE FROM reports WHERE (SELECT COUNT(*) FROM reports WHERE owner = ?1) > ?2 AND id = COALESCE("
                   " (SELECT MIN(id) FROM reports WHERE owner = ?1 AND json_valid(header)"
                   " AND json_extract(header, '$.reportForwarderUserID') = ?3 AND id < ?4),"
                   " (SELECT MIN(id) FROM reports WHERE owner = ?1))",
                   owner.userID, kMaxReports, report.reportForwarderUserID, report.reportID);
    owner.hasNewReports = true;
    owner.newReportSections |= 1 << toInt(section);
}

void Reports::writeNews(Citizen& owner, const Report& news, DateTime now)
{
    if (!isPerson(owner)) return;
    constexpr int kNumCompared = 60;  // of the owner's latest reports
    constexpr int kMaxSame = 20;      // in an hour
    const auto latest = listAfter(owner.userID, 0, kNumCompared);
    const auto numSame = std::ranges::count_if(latest, [&](const ReportHeader& earlier) {
        const bool isSame = earlier.reportType == news.reportType && earlier.otherUserID == news.otherUserID &&
                            earlier.shardID == news.shardID;
        return isSame && earlier.reportCopiedDate + 1h > now;
    });
    if (numSame < kMaxSame) write(owner, news, now);
}

std::optional<Report> Reports::find(int64_t ownerID, int64_t reportID)
{
    Database::Rows rows =
        m_database.rows("SELECT report, isRead FROM reports WHERE owner = ? AND id = ?", ownerID, reportID);
    Report report;
    if (!rows.next() || !readStored(rows.text(0), report)) return {};
    report.read = rows.number(1) != 0;
    return report;
}

std::vector<ReportHeader> Reports::list(Database::Rows rows)
{
    std::vector<ReportHeader> headers;
    while (rows.next()) {
        ReportHeader header;
        if (!readStored(rows.text(0), header)) continue;
        header.read = rows.number(1) != 0;
        headers.push_back(header);
    }
    return headers;
}

std::vector<ReportHeader> Reports::listAfter(int64_t ownerID, int64_t reportID, int maxCount)
{
    return list(
        m_database.rows("SELECT header, isRead FROM reports WHERE owner = ? AND id > ? ORDER BY id DESC LIMIT ?",
                        ownerID, reportID, maxCount));
}

std::vector<ReportHeader> Reports::listBefore(int64_t ownerID, int64_t reportID, ReportSections section)
{
    return list(m_database.rows(
        "SELECT header, isRead FROM reports WHERE owner = ? AND id < ? AND section = ? ORDER BY id DESC LIMIT ?",
        ownerID, reportID, toInt(section), kPageLength));
}

std::deque<bool> Reports::unreadSections(const Citizen& owner)
{
    const std::vector<int32_t> numReports = totals(owner.userID);  // old reports are deleted unseen
    std::deque<bool> unread;
    for (int section = 0; section < kNumReportSections; ++section)
        unread.push_back((owner.newReportSections >> section & 1) && numReports[section] > 0);
    return unread;
}

std::vector<int32_t> Reports::totals(int64_t ownerID)
{
    std::vector<int32_t> totals(kNumReportSections);
    Database::Rows rows =
        m_database.rows("SELECT section, COUNT(*) FROM reports WHERE owner = ? GROUP BY section", ownerID);
    while (rows.next())
        if (const auto section = size_t(rows.number(0)); section < totals.size())
            totals[section] = int32_t(rows.number(1));
    // The first number is that of all reports.
    for (size_t section = 1; section < totals.size(); ++section) totals[0] += totals[section];
    return totals;
}

void Reports::markRead(int64_t ownerID, int64_t reportID)
{
    m_database.run("UPDATE reports SET isRead = 1 WHERE owner = ? AND id = ?", ownerID, reportID);
}

void Reports::markRead(int64_t ownerID, ReportSections section)
{
    m_database.run("UPDATE reports SET isRead = 1 WHERE owner = ? AND section = ?", ownerID, toInt(section));
}

void Reports::removeAll(int64_t ownerID) { m_database.run("DELETE FROM reports WHERE owner = ?", ownerID); }

void Reports::changeOwner(int64_t formerID, int64_t newID)
{
    m_database.run("UPDATE reports SET owner = ? WHERE owner = ?", newID, formerID);
}

void Reports::remove(int64_t ownerID, int64_t reportID)
{
    m_database.run("DELETE FROM reports WHERE owner = ? AND id = ?", ownerID, reportID);
}

void Reports::remove(int64_t ownerID, ReportSections section)
{
    m_database.run("DELETE FROM reports WHERE owner = ? AND section = ?", ownerID, toInt(section));
}

void Reports::removeOlder(int64_t ownerID, DateTime time)
{
    m_database.run("DELETE FROM reports WHERE owner = ? AND json_valid(header)"
                   " AND json_extract(header, '$.reportCopiedDate') < ?",
                   ownerID, time.toText());
}
