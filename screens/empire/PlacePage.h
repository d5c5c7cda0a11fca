#pragma once

#include "base/DateTime.h"
#include "base/Record.h"
#include "model/rules/SenateEnums.h"
#include "ui/GoodsRow.h"

#include <string>
#include <vector>

class Client;
struct Places;

// clang-format off

/// A line on a place's page: what it yields or what the selected city has. Drawn by the control Facts.
RECORD(PlaceYield, Record, (std::string, sprite), (std::string, name), (std::string, value))

/// The player on a plot of a city; rank 0 = the plot is free.
RECORD(PlotResident, Record, (int32_t, rank), (std::string, seal), (std::string, name))

/// A commodity on a capital's market: its stock in cargoes, and its prices for a unit.
RECORD(MarketWare, GoodsRow,
    (std::string, cargoes), (std::string, buy), (std::string, sell),
    (std::string, reason))  // why the player can't buy it; empty = allowed

/// Everything on the page of a place, by the names that PnlEmpireCity.qml and its sections read.
RECORD(PlacePage, Record,
    (std::string, kind),  // city, capital, stronghold, town, village, sacred; empty = unknown place
    (std::string, title),  // the panel's heading
    (std::string, note), (std::string, name),  // beside the picture: a small line above a large one, often a name
    (std::string, neighbours),                 // below them: where the nearest players live, if nobody lives here
    (std::string, level),  // text on the picture; empty = none
    (std::string, levelHint),
    (std::string, sprite), (std::string, goods),  // sprites of the place, and of the goods that collectors fetch
    (std::string, enter),  // text of the button that opens the place; empty = closed
    (std::string, hint),  // a sentence in the middle of the first tab
    (int32_t, god, toInt(SenateGods::none)), (std::string, house),  // the owner's
    (int64_t, lockedBy, -1),  // the stronghold that locks the place; -1 = none
    (std::string, whyNotStored),  // why the selected city can't store these goods; empty = it can
    (int32_t, freeStorage, -1),  // units that the selected city can still store; -1 = unknown
    (int32_t, underWay),  // units that the selected city's collectors are bringing already

    // The owner
    (std::string, owner), (int64_t, ownerShardID, -1), (bool, isOwn),  // `isOwn`: the selected city owns it
    (std::string, ownerText), (std::string, ownerNote), (std::string, ownerHint),  // a line, the text below, its hint
    (std::string, attack), (std::string, attackNote),  // a line about an attack or a claim, and the text below
    (int64_t, attackerShardID, -1),
    (bool, canSendLegion),  // the selected city has a legion that could go there
    (bool, isLegionThere),  // the selected city's legion is there and can enter
    (int32_t, defence),  // points that a claim has to exceed
    (int32_t, claimed),  // points claimed by the selected city
    (int32_t, missing, 1),  // points that this claim lacks for a capture; below 1 = none
    (std::string, protectionLeft),  // the time left in which the place can't be captured

    // By kind
    (std::vector<PlaceYield>, yields), (int32_t, cargoes),  // `cargoes`: for collectors; below 0 = the town makes none
    (std::vector<PlotResident>, residents), (int32_t, ownPlot, -1),  // `ownPlot`: index of the player's; -1 = none
    (bool, isRome), (std::string, emptyText),  // `emptyText` stands on free plots
    (std::string, strongholdState), (bool, isPacified), (DateTime, nextRaid),
    (int32_t, numLanes), (int32_t, freeLanes), (std::string, lanesText),  // a sacred space has a lane for each legion
    (DateTime, opens))  // when legions can enter the sacred space again

// clang-format on

PlacePage readPlace(Client& client, int64_t shardID);
/// Explains that the selected city can't store all of these units; empty if it can.
std::string warnOfLosses(const PlacePage& page, int units);
std::vector<MarketWare> readMarket(Client& client, int64_t capitalShardID);
/// Tells when barbarians will leave a place that they have struck. Empty if there are none, or if any of them hasn't
/// struck yet.
std::string describeBarbariansDeparture(const Places& places, int64_t shardID, DateTime now);
/// Tells what to know before a march against barbarians: when they leave, or else that a legion can fight them there.
std::string adviseOnBarbarians(const Places& places, int64_t shardID, DateTime now);
