#pragma once

#include "model/layer/IPoint.h"
#include "model/records/Messages.h"

class Client;

// The contents of a report as the panel shows them. BehaviourSubPnlReportView.qml uses the names of these fields.

// clang-format off

RECORD(ReportFact, Record,
    (std::string, name),
    (std::string, value),
    (std::string, player))  // if the value is a player: the name as it is stored; another player's opens a menu

/// The number of troops of one kind before and after the battle.
RECORD(ReportTroops, Record, (std::string, sprite), (std::string, name), (int32_t, total), (int32_t, remaining))

RECORD(ReportArmy, Record, (std::string, name), (std::string, owner), (std::vector<ReportTroops>, troops))

/// What the page shows in large: an amount of goods, points or glory, or the name of a finished research.
RECORD(ReportHighlight, Record, (std::string, sprite), (std::string, text))

RECORD(ReportPage, Record,
    (std::string, title),
    (std::string, about),  // the place, and for battles the enemy
    (std::string, time),
    (std::string, sprite),  // icon beside the heading
    (std::string, scene),   // picture behind the heading
    (int32_t, outcome),     // of a battle: 1 won, -1 lost; 0 = no battle
    (std::string, text),
    (std::optional<ReportHighlight>, highlight),
    (List<std::string>, houses),  // glory that each of the seven gods' houses received; "" = none
    (std::vector<ReportArmy>, armies),
    (std::vector<ReportFact>, facts),
    (bool, canReplay),
    (bool, isLog))  // an entry of the city's log, which can't be deleted or forwarded

// clang-format on

/// The place that a report can show.
struct ReportPlace {
    enum class Kind { City, Empire, Senate, Alliance } kind = Kind::City;
    int64_t shardID = -1;
    IPoint tile = IPoint::minusOne();
    int64_t userID = -1;  // the player whose forum (City) or seat (Senate) is shown; -1 = none
};

/// Returns the report's title, such as "FW: Barbarian hut destroyed".
std::string titleOf(const ReportHeader& report);
ReportPage pageOf(const Client& client, const Report& report);
ReportPlace placeOf(const Report& report);

struct GloryAuditEntry;
/// Returns the page for an entry of the city's glory log. `time` is the date of the entry's game tick.
ReportPage pageOf(const Client& client, const GloryAuditEntry& entry, DateTime time);
