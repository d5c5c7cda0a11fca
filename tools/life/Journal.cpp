/*
 * Prints one evening of a simulated player as text: a numbered heading, the news since the last
 * evening, then the state of the city and of the player. write() drives it all: it takes the
 * merged news from listNews(), folds repeated lines and adds the two summaries. Three stored IDs
 * mark how far reports, chat and letters have been read, so listNews() uses its news up and a
 * second call would not return them again.
 */
#include "tools/life/Journal.h"

#include "base/Find.h"
#include "base/Resources.h"
#include "base/Settings.h"
#include "base/Texts.h"
#include "loc/Labels.h"
#include "loc/LocalizationManager.h"
#include "loc/NeighbourTexts.h"
#include "model/city/Council.h"
#include "model/politics/SenateStructure.h"
#include "tools/life/Observer.h"
#include "world/citizens/Occasions.h"

#include <algorithm>
#include <cstdio>

Journal::Journal(SimulatedPlayer& player) : m_player(player), m_world(player.world), m_start(m_world.now())
{
    MemorySettings settings;
    LocalizationManager::loadLocalizations(Resources::ofProgram(), settings);
}

std::vector<Journal::Line> Journal::listNews()
{
    std::vector<Line> news;
    for (const ReportHeader& report :
         m_world.reports.listAfter(m_player.userID, m_lastReport, int(Reports::kMaxReports))) {
        // The maximum makes the mark independent of the order in which the reports are listed.
        m_lastReport = std::max(m_lastReport, report.reportID);
        std::string text = "report  " + FormatReportString(report.reportType);
        if (const std::string other = nameOfPlayer(m_world, report.otherUserID); !other.empty()) text += " / " + other;
        if (report.shardID != m_player.homeID()) addPart(text, " / ", nameOfPlace(m_world, report.shardID));
        if (const auto full = m_world.reports.find(m_player.userID, report.reportID))
            text += " [" + std::to_string(full->reportData1) + " " + std::to_string(full->reportData2) + "]";
        news.push_back({report.reportGeneratedDate, text});
    }
    if (m_player.homeID() > 0)
        for (const ChatEntry& line : m_world.letters.listChat(m_player.homeID(), m_lastChatLine, /*count=*/100)) {
            m_lastChatLine = line.messageID;
            news.push_back(
                {line.date, "chat    " + nameOfPlayer(m_world, line.userID) + ": " + translateNeighbour(line.message)});
        }
    for (const MailItem& letter : m_world.letters.listAfter(m_player.userID, m_lastLetter)) {
        // Moves on before the player's own letters are skipped; otherwise they would be fetched
        // again every evening.
        m_lastLetter = letter.mailID;
        if (letter.senderUserID == m_player.userID) continue;
        news.push_back({letter.dateSent, "letter  " + letter.senderUserName + ", \"" +
                                             translateNeighbour(letter.title) +
                                             "\": " + replaced(translateNeighbour(letter.body), "\n", " ")});
    }
    // Stable, so entries of the same time stay in the order of the blocks above: reports, chat,
    // letters.
    std::ranges::stable_sort(news, {}, &Line::time);
    return news;
}

std::string Journal::describeNeighbours() const
{
    const Shard& city = m_player.city();
    std::vector<ShardResources> slots = city.getResidents();
    // Sorts a copy, the highest rank first. An entry then reads like "Name 12 leads (friend) 3v":
    // rank 12, leader of the city, 3 votes.
    std::ranges::stable_sort(slots, std::greater(), &ShardResources::SR2_Rank);
    const Companions& companions = m_player.citizen().companions;
    std::string text;
    for (const ShardResources& slot : slots) {
        const int64_t userID = slot.SR8_UserID();
        std::string entry = nameOfPlayer(m_world, userID) + " " + std::to_string(slot.SR2_Rank());
        if (slot.SR1_Status_IsLeader()) entry += " leads";
        if (userID == companions.friendID) entry += " (friend)";
        if (userID == companions.rivalID) entry += " (rival)";
        entry += " " + std::to_string(slot.SR2_CurrentVotes()) + "v";
        addPart(text, ", ", entry);
    }
    return text;
}

std::string Journal::describePoints() const
{
    const Citizen& citizen = m_player.citizen();
    const Alliance* alliance = m_world.alliances.allianceOf(citizen.userID);
    char text[200];
    // A longer line is cut to 199 characters plus the closing zero.
    std::snprintf(text, sizeof text, "%.0f coins, %.0f imperial points, %d places, seat row %d, alliance %s",
                  citizen.coinBase, double(citizen.imperialPoints()),
                  int(m_world.places.ownedBy(m_player.homeID()).size()),
                  SenateStructure::rowOfNodeID(m_world.senate.seatOf(citizen.userID)),
                  alliance ? alliance->name.c_str() : "none");
    return text;
}

void Journal::write(const std::string& goal)
{
    // Days are counted from 1: 23 hours after the start it is still evening 1, after 24 hours
    // evening 2.
    const auto day = (m_world.now() - m_start) / 24h + 1;
    std::printf("\n=== Evening %d\n", int(day));
    std::string last;
    int count = 0;
    // Prints the line held back in `last`. With count at 0, before the first line or without news,
    // it prints nothing.
    const auto flush = [&] {
        if (count > 0) std::printf("  %s%s\n", last.c_str(), count > 1 ? (" x" + std::to_string(count)).c_str() : "");
    };
    for (const Line& line : listNews()) {
        const std::string text = line.time.toText().substr(5, 11) + " " + line.text;
        // Only adjacent equal lines are folded: A, A, B, A becomes "A x2", "B", "A". The shortened
        // time is part of the comparison.
        if (text == last) {
            ++count;
            continue;
        }
        flush();
        last = text;
        count = 1;
    }
    // The loop prints a line only once a different one follows, so the last one is still held back
    // here.
    flush();
    // Without a city there are no residents or places to describe.
    if (m_player.homeID() < 1) return;
    std::printf("  -- %s\n  -- %s; next house: %s\n", describeNeighbours().c_str(), describePoints().c_str(),
                goal.c_str());
    std::fflush(stdout);
}
