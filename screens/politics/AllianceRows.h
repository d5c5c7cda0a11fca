#pragma once

#include "base/Record.h"
#include "model/politics/Alliances.h"
#include "model/rules/ErrorCodes.h"
#include "ui/Facts.h"
#include "ui/TableCells.h"

#include <span>

class Client;

// Rows of the tables of alliances and houses. Names are escaped; cells without a value stay empty.

// clang-format off

RECORD(AllianceRow, Record,
    (int64_t, id),
    (int32_t, god),
    (std::string, name),
    (std::string, members),
    (std::string, rank),
    (std::string, membership),  // how players join, or the state of an application
    (std::vector<ButtonCell>, buttons),
    (DateTime, until),  // when an application expires
    (bool, isOwn))

RECORD(MemberRow, Record,
    (int64_t, id),
    (PersonCell, person),
    (std::string, rank),
    (std::string, votes),
    (std::optional<CheckBoxCell>, checkBox),
    (std::vector<ButtonCell>, buttons),
    (bool, isOwn))

RECORD(HouseAllianceRow, Record,
    (int64_t, id),
    (std::string, badge),  // icon of the alliance's office in the house
    (std::string, name),
    (std::string, rank),
    (std::string, members),
    (std::string, votes),
    (std::optional<CheckBoxCell>, checkBox),
    (std::vector<ButtonCell>, buttons),
    (bool, isOwn))

/// The description of an alliance or a god's house, with one button for what the player may do.
RECORD(AllianceBox, Record,
    (int32_t, god, toInt(SenateGods::none)),
    (std::string, nameHint),
    (bool, isBannerLink),  // a tap on the banner shows the house
    (std::string, bannerHint),
    (std::string, name),
    (std::vector<ui::NamedFigure>, figures),
    (std::string, note),
    (std::vector<PersonCell>, leaders),  // one for each of the four places
    (std::vector<std::string>, rules),   // membership types, of which only the Princeps may choose one
    (std::string, rulesName),
    (int32_t, rule),  // index in `rules`
    (std::string, buttonText),
    (std::string, buttonSprite),
    (std::string, buttonBubble),
    (bool, isButtonLocked),
    (bool, isButtonSent))  // an order of the player is on its way

// clang-format on

/// The orders that set the rules for entering an alliance, in the order of AllianceEntryRules. They concern no member.
inline constexpr AllianceHouseActions kEntryRuleOrders[] = {AllianceHouseActions::SetAllianceApplyOnly,
                                                            AllianceHouseActions::SetAllianceOpen,
                                                            AllianceHouseActions::SetAllianceClosed};
constexpr int64_t kNoMember = 0;

/// The player's role in a house. The Princeps of each alliance in the house elects the Dux, who leads it.
enum class HouseRole { Viewer, Elector, Dux };
HouseRole roleInHouse(const Client& client, SenateGods house);

/// `reason`: why the button can't be pressed.
ButtonCell buttonCell(std::string text, std::string reason = {});
ui::NamedFigure figure(std::string value, std::string name);
/// "12 / 30": how many members the alliance has and can have.
std::string membersText(const Client& client, const Alliance& alliance);
PersonCell personCell(const Client& client, const AllianceMember& member);
std::vector<AllianceRow> allianceRows(const Client& client, std::span<const Alliance* const> alliances);
std::vector<MemberRow> memberRows(Client& client, const Alliance& alliance);
std::vector<HouseAllianceRow> houseAllianceRows(const Client& client, SenateGods house);
std::vector<MemberRow> applicantRows(const Client& client, const Alliance& alliance);
/// Returns the alliances that apply to join the house that `alliance` leads.
std::vector<AllianceRow> houseApplicantRows(const Client& client, const Alliance& alliance);

AllianceBox allianceBox(Client& client, const Alliance& alliance);
AllianceBox houseBox(const Client& client, SenateGods house);
/// Returns a warning if the alliance would lose its house with one member less. May be empty.
std::string warnOfHouseLoss(const Client& client, const Alliance& alliance);
/// Explains why the player's alliance may not join a house. Empty for `kAccepted`.
std::string explainHouseRefusal(const Client& client, ErrorCodes refusal);
/// Returns a text on whether the player's alliance belongs to the house, has applied to it or can apply. For `none`,
/// the text is about all houses. May be empty.
std::string describeStanding(const Client& client, SenateGods house);
/// Returns the text of a bubble for this number of applications: "9+" from 10 on, and nothing for 0.
std::string applicationsText(size_t count);
/// Returns the name of the member's office, or "Member".
std::string positionOf(const AllianceMember& member);
