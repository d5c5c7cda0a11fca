#pragma once

#include "model/records/Messages.h"

class Client;

// What a report says, ready to be drawn. BehaviourSubPnlReportView.qml reads these by the names of their members.

// clang-format off

RECORD(ReportFact, Record,
    (std::string, name),
    (std::string, value),
    (std::string, player))  // his name, as he wrote it: a tap copies it

/// So many of a kind went into battle, and came out of it.
RECORD(ReportTroops, Record, (std::string, sprite), (std::string, name), (int32_t, all), (int32_t, remaining))

RECORD(ReportArmy, Record, (std::string, name), (std::string, who), (std::vector<ReportTroops>, troops))

/// What came or went, large.
RECORD(ReportGoods, Record, (std::string, sprite), (std::string, amount))

RECORD(ReportPage, Record,
    (std::string, title),
    (std::string, about),
    (std::string, time),
    (std::string, sprite),
    (std::string, scene),  // behind the heading
    (int32_t, outcome),    // 1 won, -1 lost
    (std::string, words),
    (std::optional<ReportGoods>, goods),
    (List<std::string>, houses),  // what each of the seven got; empty for none
    (std::vector<ReportArmy>, armies),
    (std::vector<ReportFact>, facts),
    (bool, canReplay),
    (bool, isLog))  // of the city, so that nobody can delete or forward it

// clang-format on

/// Where a report leads to.
struct ReportPlace {
    enum class Kind { City, Empire, Senate, Alliance } kind = Kind::City;
    int64_t shardID = -1;
    int x = -1, y = -1;   // tile
    int64_t userID = -1;  // whose forum or seat
};

/// "FW: Barbarian hut destroyed"
std::string titleOf(const ReportHeader& report);
ReportPage pageOf(const Client& client, const Report& report);
ReportPlace placeOf(const Report& report);

struct GloryAuditEntry;
ReportPage pageOf(const Client& client, const GloryAuditEntry& entry, DateTime time);
