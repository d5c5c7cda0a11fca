#pragma once

#include "base/Record.h"
#include "model/politics/Alliances.h"
#include "model/rules/ErrorCodes.h"

#include <span>

class Client;

// What the tables of alliances and houses show. Names are harmless already; a cell that is absent stays empty.

// clang-format off

RECORD(PersonCell, Record,
    (int64_t, id),  // 0: nobody to look up
    (std::string, seal),
    (std::string, text),
    (std::string, note),
    (int32_t, rank),
    (std::string, leader))

/// A box to tick; grey with a reason.
RECORD(MarkCell, Record, (bool, on), (std::string, reason), (std::string, hint))
RECORD(DeedCell, Record, (std::string, text), (std::string, reason), (std::string, hint))
RECORD(FigureCell, Record, (std::string, value), (std::string, name))

RECORD(AllianceRow, Record,
    (int64_t, id),
    (int32_t, god),
    (std::string, name),
    (std::string, members),
    (std::string, rank),
    (std::string, entry),
    (std::vector<DeedCell>, deeds),
    (DateTime, until),
    (bool, isOwn))

RECORD(MemberRow, Record,
    (int64_t, id),
    (PersonCell, who),
    (std::string, rank),
    (std::string, votes),
    (std::optional<MarkCell>, mark),
    (std::vector<DeedCell>, deeds),
    (bool, isOwn))

RECORD(HouseAllianceRow, Record,
    (int64_t, id),
    (std::string, badge),
    (std::string, name),
    (std::string, rank),
    (std::string, members),
    (std::string, votes),
    (std::optional<MarkCell>, mark),
    (std::vector<DeedCell>, deeds),
    (bool, isOwn))

/// Who an alliance or a house is, and what the player may do there at once.
RECORD(AllianceBox, Record,
    (int32_t, god, toInt(SenateGods::none)),
    (std::string, nameHint),
    (bool, bannerLeads),
    (std::string, bannerHint),
    (std::string, name),
    (std::vector<FigureCell>, figures),
    (std::string, note),
    (std::vector<PersonCell>, leaders),  // four places
    (std::vector<std::string>, rules),   // who may join: only its Princeps chooses
    (std::string, rulesName),
    (int32_t, rule),
    (std::string, deed),
    (std::string, deedSprite),
    (std::string, deedBubble),
    (bool, isDeedShut))

// clang-format on

/// What the player may do with the alliances of the house that he looks at.
enum class HouseRole { Viewer, Elector, Dux };
HouseRole roleInHouse(const Client& client, SenateGods house);

PersonCell personCell(const Client& client, const AllianceMember& member);
std::vector<AllianceRow> allianceRows(const Client& client, std::span<const Alliance* const> alliances);
std::vector<MemberRow> memberRows(const Client& client, const Alliance& alliance);
std::vector<HouseAllianceRow> houseRows(const Client& client, SenateGods house);
std::vector<MemberRow> applicantRows(const Client& client, const Alliance& alliance);
/// Alliances that ask to be let into the player's house.
std::vector<AllianceRow> suitorRows(const Client& client, const Alliance& alliance);

AllianceBox allianceBox(const Client& client, const Alliance& alliance);
AllianceBox houseBox(const Client& client, SenateGods house);
/// A refusal to join a house, as the player reads it; empty when he may.
std::string whyNotJoin(const Client& client, ErrorCodes refusal);
/// A house with few alliances needs every one; later ones apply.
bool takesAlliancesAtOnce(const Client& client, SenateGods house);
/// How his alliance stands with a house, or with all of them for `none`, and who can change that; empty when there is
/// nothing to tell.
std::string standingWith(const Client& client, SenateGods house);
/// The god of an alliance's house; below 0, which shows no cloth, without one.
int houseCell(const Client& client, int32_t allianceID);
/// The members or alliances that wait for the player's answer; nothing when there are none.
std::string bubbleText(size_t count);
