#pragma once

#include "model/records/Messages.h"

class Client;

// The contents of a report as the panel shows them. BehaviourSubPnlReportView.qml uses the names of these fields.

// clang-format off

RECORD(ReportFact, Record,
    (std::string, name),
    (std::string, value),
    (std::string, player))  // the player's name without changes: a tap copies it

/// The number of troops of one kind before and after the battle.
RECORD(ReportTroops, Record, (std::string, sprite), (std::string, name), (int32_t, total), (int32_t, remaining))

RECORD(ReportArmy, Record, (std::string, name), (std::string, owner), (std::vector<ReportTroops>, troops))

/// Goods that were received or lost.
RECORD(ReportGoods, Record, (std::string, sprite), (std::string, amount))

RECORD(ReportPage, Record,
    (std::string, title),
    (std::string, about),
    (std::string, time),
    (std::string, sprite),
    (std::string, scene),  // picture behind the heading
    (int32_t, outcome),    // 1 won, -1 lost
    (std::string, text),
    (std::optional<ReportGoods>, goods),
    (List<std::string>, houses),  // amount for each of the seven houses; empty for none
    (std::vector<ReportArmy>, armies),
    (std::vector<ReportFact>, facts),
    (bool, canReplay),
    (bool, isLog))  // an entry of the city's log, which can't be deleted or forwarded

// clang-format on

/// The place that a report can show.
struct ReportPlace {
    enum class Kind { City, Empire, Senate, Alliance } kind = Kind::City;
    int64_t shardID = -1;
    // tile
    int x = -1;
    int y = -1;
    int64_t userID = -1;  // the player whose forum or seat is shown
};

/// Returns the report's title, such as "FW: Barbarian hut destroyed".
std::string titleOf(const ReportHeader& report);
ReportPage pageOf(const Client& client, const Report& report);
ReportPlace placeOf(const Report& report);

struct GloryAuditEntry;
ReportPage pageOf(const Client& client, const GloryAuditEntry& entry, DateTime time);
