/*
 * Turns the client's records of alliances, members and houses into rows, cells and boxes of
 * finished texts for the politics panels. The functions only read: they compare a record with the
 * player's own alliance and membership, count votes through an Election, and ask `client.deeds`
 * which orders are still on their way, so that a button or box can show that it has been used.
 * Functions that explain an obstacle return an empty text if there is none, and callers use that
 * text as the reason for a locked button. `SenateGods::none` stands for no particular house, and
 * much of the house code stops early for it.
 */
#include "screens/politics/AllianceRows.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "client/Act.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/politics/PlayerAlliance.h"
#include "client/world/ServerClock.h"
#include "loc/GodTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Refusals.h"
#include "loc/Times.h"
#include "loc/texts/AlliancesPanel.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/AllianceMembership.h"
#include "model/actions/AllianceOffices.h"
#include "model/actions/HouseMembership.h"
#include "model/politics/Election.h"
#include "ui/Colours.h"
#include "ui/IconNames.h"
#include "ui/UserSealAndSurround.h"

#include <algorithm>

using namespace Loc::AlliancesPanel;
using namespace Loc::General;

namespace {

bool isFull(const Client& client, const Alliance& alliance) { return isFull(alliance, client.user.settings()); }

bool isOwn(const Client& client, const Alliance& alliance)
{
    // Compares IDs and not addresses, so that it also works for copies of an alliance, such as
    // those in houseAllianceRows().
    return idOf(client.alliance.UserAlliance()) == alliance.AllianceID;
}

std::string describeEntryRules(const Client& client, const Alliance& alliance)
{
    // Tested before the rules: an open alliance without a free place is described as full.
    if (isFull(client, alliance)) return key_AllianceFull();
    switch (alliance.entryRules) {
    case AllianceEntryRules::ApplyOnly: return key_AllianceEntryRuleApplyOnly();
    case AllianceEntryRules::Open: return ui::inGreen(key_AllianceEntryRuleOpen());
    case AllianceEntryRules::Closed: return key_AllianceEntryRuleClosed();
    }
    // Reached only if the value is none of the three rules above; the text is then empty.
    return {};
}

AllianceRow allianceRow(const Client& client, const Alliance& alliance)
{
    return {.id = alliance.AllianceID,
            .god = toInt(HouseIDForClient(alliance)),
            .name = escaped(alliance.censoredName),
            .members = membersText(client, alliance),
            .rank = FormatNumberToStringWithCommas(alliance.Points_TotalRank),
            .membership = describeEntryRules(client, alliance),
            .isOwn = isOwn(client, alliance)};
}

/// Returns the buttons that answer an application. `refusal` explains why it can't be accepted at present.
std::vector<ButtonCell> applicationButtons(std::string refusal, bool isAcceptanceSent, bool isDenialSent)
{
    // One answer locks the other. While a denial is on its way, this text replaces `refusal` as
    // the reason at the Accept button, and the Deny button is marked as sent.
    const std::string isAnswered = Loc::Error::key_OrderIsOnItsWay();
    return {
        {.text = key_Accept(), .reason = isDenialSent ? isAnswered : std::move(refusal), .isSent = isAcceptanceSent},
        {.text = key_Deny(), .reason = isAcceptanceSent ? isAnswered : "", .isSent = isDenialSent}};
}

/// Returns the last column of a member's row: the Princeps appoints deputies, other members vote for the Princeps. The
/// Princeps also has a box to take back a vote for another member.
std::optional<CheckBoxCell> checkBoxOf(Client& client, const Alliance& alliance, const Election& election,
                                       const AllianceMember& member)
{
    const AllianceMember* ownMembership = client.alliance.ownMembership();
    CheckBoxCell checkBox;
    // A player without a membership gets no box in any row.
    if (!ownMembership) return {};
    // This looks for a vote for the member. It holds for the Princeps' own row and for ordinary
    // voters; the branch for deputies replaces it below.
    checkBox.isSent =
        client.deeds.isOnItsWay<CastPrincepsVote>({.allianceID = alliance.AllianceID, .targetUserID = member.UserID});
    if (IsPrincep(*ownMembership)) {
        if (member.UserID == ownMembership->UserID) {
            // The Princeps already counts as voting for themselves, so there is nothing to take
            // back. Otherwise the box stays empty, and ticking it moves the vote back to them.
            if (election.choiceOf(member.UserID) == member.UserID) return {};
            checkBox.hint = key_VoteForYourself();
            return checkBox;
        }
        checkBox.hint = key_Deputy();
        checkBox.isOn = IsDeputy(member);
        using enum AllianceHouseActions;
        // The box is a switch: for a deputy the request is a demotion, for another member a
        // promotion. The same request is used to look for a sent order and to ask for the reason
        // against it, so both answers fit what a click would do.
        const AllianceMemberStatusChangeParams request{.allianceID = alliance.AllianceID,
                                                       .targetUserID = member.UserID,
                                                       .status = checkBox.isOn ? DemoteToMember : PromoteToDeputy};
        checkBox.isSent = client.deeds.isOnItsWay<AllianceMemberStatusChange>(request);
        checkBox.reason = client.explain<AllianceMemberStatusChange>(request);
        return checkBox;
    }
    // Ticks the one row that the election takes as the player's choice.
    checkBox.isOn = member.UserID == election.choiceOf(ownMembership->UserID);
    checkBox.hint = key_ElectPrincepsHint();
    return checkBox;
}

/// Empty if the alliance is large enough for a house.
std::string explainMissingMembers(const Client& client, const Alliance& alliance)
{
    const GameSettingsDataCore& settings = client.user.settings();
    // Callers use the empty text as "no obstacle". If 20 members are needed and the alliance has
    // 12, the text names both numbers.
    if (!isTooSmallForHouse(alliance, settings)) return {};
    return withColon(key_AllianceMembersRequired(),
                     outOf(alliance.NumMembers, settings.AllianceMembersNeededToJoinHouse));
}

}

std::string positionOf(const AllianceMember& member)
{
    if (IsPrincep(member)) return key_Princeps();
    if (IsDeputy(member)) return key_Deputy();
    return key_Member();
}

std::string applicationsText(size_t count)
{
    // Zero gives an empty text instead of "0", so that no number appears on the button. 9 gives
    // "9", and 10 or more give "9+".
    if (count == 0) return {};
    return count > 9 ? "9+" : std::to_string(count);
}

ButtonCell buttonCell(std::string text, std::string reason)
{
    return {.text = std::move(text), .reason = std::move(reason)};
}

ui::NamedFigure figure(std::string value, std::string name)
{
    return {.value = std::move(value), .name = std::move(name)};
}

std::string membersText(const Client& client, const Alliance& alliance)
{
    return outOf(alliance.NumMembers, client.user.settings().MaxAllianceMembers);
}

PersonCell personCell(const Client& client, const AllianceMember& member)
{
    // The overload that takes an ID and a name makes the basic cell. The lines below add what only
    // a membership can tell: position, rank and the sign of an office.
    PersonCell cell = personCell(client, member.UserID, client.user.names.nameOf(member));
    cell.id = member.UserID;
    cell.note = positionOf(member);
    cell.rank = member.rank;
    using enum ui::UserSealAndSurroundLeaderType;
    cell.leader = ui::leaderName(IsPrincep(member) ? prefectus : IsDeputy(member) ? deputy : none).toStdString();
    return cell;
}

std::vector<AllianceRow> allianceRows(const Client& client, std::span<const Alliance* const> alliances)
{
    // The pointers are followed without a test, so the span must not contain null.
    return partOfEach(alliances, [&](const Alliance* alliance) { return allianceRow(client, *alliance); });
}

std::vector<MemberRow> memberRows(Client& client, const Alliance& alliance)
{
    std::vector<MemberRow> rows;
    // Made once for the whole table, since every row counts votes in the same election.
    const Election election = princepsElection(alliance);
    for (const AllianceMember& member : membersOf(alliance)) {
        MemberRow& row = rows.emplace_back();
        row.id = member.UserID;
        row.person = personCell(client, member);
        row.person.rank = 0;  // has its own column
        row.rank = std::to_string(member.rank);
        row.isOwn = member.UserID == client.user.userID;
        // Votes and boxes are for the player's own alliance only. In the rows of other alliances
        // both fields stay unset.
        if (!isOwn(client, alliance)) continue;
        row.votes = std::to_string(election.countVotes(member.UserID));
        row.checkBox = checkBoxOf(client, alliance, election, member);
    }
    return rows;
}

HouseRole roleInHouse(const Client& client, SenateGods house)
{
    const Alliance* ownAlliance = client.alliance.UserAlliance();
    // The order of the tests matters: `ownAlliance` is followed only after isPrinceps() has
    // confirmed that the player leads an alliance. Callers rely on the result in turn: any role
    // but Viewer means that the player has an alliance and that `house` is a real house.
    if (!client.alliance.isPrinceps() || house == SenateGods::none || HouseIDForClient(*ownAlliance) != house)
        return HouseRole::Viewer;
    // An Elector is the Princeps of any other alliance in the house, including one that is a
    // deputy of the Dux.
    return isDux(*ownAlliance) ? HouseRole::Dux : HouseRole::Elector;
}

std::vector<HouseAllianceRow> houseAllianceRows(const Client& client, SenateGods house)
{
    std::vector<HouseAllianceRow> rows;
    // A vector of its own, so sorting it doesn't disturb the client's records. The sort key adds
    // two flags: 2 for the Dux, 1 for a deputy, 0 for the rest. As the sort is stable, alliances
    // with the same key keep their order.
    std::vector<Alliance> alliances = client.things.alliances.allInHouse(house);
    // The Dux first, then the deputies
    std::ranges::stable_sort(alliances, std::greater(),
                             [](const Alliance& alliance) { return isDux(alliance) + isDuxOrDeputy(alliance); });
    const Election election = duxElection(alliances);
    const HouseRole role = roleInHouse(client, house);
    const Alliance* ownAlliance = client.alliance.UserAlliance();
    using enum ui::UserSealAndSurroundLeaderType;
    for (const Alliance& alliance : alliances) {
        HouseAllianceRow& row = rows.emplace_back();
        row.id = alliance.AllianceID;
        row.badge = ui::GetLeaderIcon(isDux(alliance) ? prefectus : isDuxDeputy(alliance) ? deputy : none);
        row.name = escaped(alliance.censoredName);
        row.rank = FormatNumberToStringWithCommas(alliance.Points_TotalRank);
        row.members = std::to_string(alliance.NumMembers);
        row.isOwn = isOwn(client, alliance);
        // Votes, boxes and buttons belong to the election and the offices of a single house, so
        // without one the row is complete here.
        if (house == SenateGods::none) continue;
        row.votes = std::to_string(election.countVotes(alliance.AllianceID));
        if (role == HouseRole::Elector) {
            // emplace() creates the box, which the next lines then fill. `ownAlliance` can't be
            // null here, because the role is Elector.
            row.checkBox.emplace().isOn = election.choiceOf(ownAlliance->AllianceID) == alliance.AllianceID;
            row.checkBox->isSent = client.deeds.isOnItsWay<CastDuxVote>(
                {.allianceID = ownAlliance->AllianceID, .targetAllianceID = alliance.AllianceID});
            row.checkBox->hint = key_ElectDuxHint();
        }
        // The Dux manages the other alliances of the house; their own row has no button.
        if (role == HouseRole::Dux && !row.isOwn) row.buttons.push_back(buttonCell(key_Manage()));
    }
    return rows;
}

std::vector<MemberRow> applicantRows(const Client& client, const Alliance& alliance)
{
    std::vector<MemberRow> rows;
    for (const AllianceUserApplication& application : elementsOf(alliance.userApplications)) {
        MemberRow& row = rows.emplace_back();
        row.id = application.UserID;
        // The name comes from the application itself, as the applicant isn't among the members of
        // this alliance.
        row.person = personCell(client, application.UserID, client.user.names.nameOf(application));
        row.rank = std::to_string(application.rank);
        // The answer is part of the order that is looked up, so a sent acceptance and a sent
        // denial are told apart.
        const auto isSent = [&](AllianceHouseActions answer) {
            return client.deeds.isOnItsWay<AllianceMemberStatusChange>(
                {.allianceID = alliance.AllianceID, .targetUserID = application.UserID, .status = answer});
        };
        // A lack of room only locks Accept. An application can still be denied while the alliance
        // is full.
        row.buttons = applicationButtons(isFull(client, alliance) ? key_AllianceFull() : "",
                                         isSent(AllianceHouseActions::SetAllianceApplicationAccept),
                                         isSent(AllianceHouseActions::SetAllianceApplicationReject));
    }
    return rows;
}

std::vector<AllianceRow> houseApplicantRows(const Client& client, const Alliance& alliance)
{
    std::vector<AllianceRow> rows;
    // Asked once before the loop, because all applicants want to join the same house, that of
    // `alliance`.
    const bool hasRoom = !isHouseFull(client.things.alliances, HouseIDForClient(alliance), client.deeds.moment());
    for (const HouseApplication& application : elementsOf(alliance.houseApplications)) {
        // An application has the number of members and the rank of the day when the list was loaded.
        const Alliance* applicant = client.things.alliances.find(application.AllianceID);
        // Name, god and rank are read from the alliance's own record, so an applicant without a
        // record gets no row.
        if (!applicant) continue;
        AllianceRow& row = rows.emplace_back();
        row.id = application.AllianceID;
        row.god = toInt(HouseIDForClient(*applicant));
        row.name = escaped(applicant->censoredName);
        row.rank = FormatNumberToStringWithCommas(applicant->Points_TotalRank);
        const auto isSent = [&](AllianceHouseActions answer) {
            return client.deeds.isOnItsWay<HouseMemberStatusChange>(
                {.targetAllianceID = application.AllianceID, .status = answer});
        };
        // A full house is named before missing members: as long as there is no room, it wouldn't
        // help the applicant to grow.
        row.buttons = applicationButtons(hasRoom ? explainMissingMembers(client, *applicant) : key_AllianceFull(),
                                         isSent(AllianceHouseActions::SetHouseApplicationAccept),
                                         isSent(AllianceHouseActions::SetHouseApplicationReject));
        // The moment at which the time for an answer runs out, counted from the day of the
        // application.
        row.until = application.ApplicationDate + kTimeToAnswerApplication;
    }
    return rows;
}

AllianceBox allianceBox(Client& client, const Alliance& alliance)
{
    AllianceBox box;
    box.god = toInt(HouseIDForClient(alliance));
    // The banner leads to a house, so it is a link only if the alliance belongs to one.
    box.isBannerLink = box.god != toInt(SenateGods::none);
    box.bannerHint = Loc::Tooltips::key_AlliancesPanelAllianceHouseFlagBody();
    box.name = escaped(alliance.censoredName);
    box.nameHint = Loc::Tooltips::key_AlliancesPanelAllianceNameBody();
    box.figures = {figure(membersText(client, alliance), key_Members()),
                   figure(FormatNumberToStringWithCommas(alliance.Points_TotalRank), key_AllianceRank()),
                   figure(FormatNumberToStringWithCommas(AverageRank(alliance)), key_AveragePlayerRank())};
    // Each office has a fixed place: index 0 is for the Princeps, the deputies follow from 1. The
    // list has its full size from the start, so that a vacant office leaves an empty cell and the
    // others don't move up.
    box.leaders.resize(kMaxOfficers);
    const auto setLeader = [&](size_t index, const AllianceMember& member) {
        box.leaders[index] = personCell(client, member);
        using namespace Loc::Tooltips;
        // Replaces the position that personCell() has written, since the place in the box already
        // shows it, by the rank and an explanation of the office.
        box.leaders[index].note =
            rankText(member.rank) + "\n" +
            (index == 0 ? key_AlliancesPanelAlliancePrincepsBody() : key_AlliancesPanelAllianceDeputatusBody());
    };
    if (const AllianceMember* princeps = GetPrincep(alliance)) setLeader(0, *princeps);
    for (size_t index = 1; const AllianceMember* deputy : deputiesOf(alliance)) setLeader(index++, *deputy);

    // Only the Princeps may change the rules, and only while the world is running. For all others
    // the rules become one more figure of the box.
    if (isOwn(client, alliance) && client.alliance.isPrinceps() && !client.user.isWorldEnded) {
        box.rulesName = key_MembershipType();
        // While the alliance is full, this single entry takes the place of the choice between the
        // rules.
        if (isFull(client, alliance)) {
            box.rules = {key_AllianceFull()};
        } else {
            // In the order of AllianceEntryRules
            box.rules = {key_AllianceEntryRuleApplyOnly(), key_AllianceEntryRuleOpen(), key_AllianceEntryRuleClosed()};
            // The enum's value serves as an index into `rules`, so the texts above must keep the
            // order of the enum. kEntryRuleOrders needs the same order, because the loop uses one
            // index for both.
            box.rule = toInt(alliance.entryRules);
            // Until the server answers, the choice shows only the rule that the player has ordered.
            for (size_t i = 0; i < std::size(kEntryRuleOrders); ++i) {
                const AllianceMemberStatusChangeParams order{
                    .allianceID = alliance.AllianceID, .targetUserID = kNoMember, .status = kEntryRuleOrders[i]};
                if (!client.deeds.isOnItsWay<AllianceMemberStatusChange>(order)) continue;
                // The text is copied before the list that holds it is replaced. If the order at
                // index 1 is on its way, only the text for open entry remains, and `rule` becomes
                // 0 to point to it.
                box.rules = {std::string(box.rules[i])};
                box.rule = 0;
                break;
            }
        }
    } else {
        box.figures.push_back(figure(describeEntryRules(client, alliance), key_Membership()));
    }
    // After the end of the world the box has neither notes nor a button to join.
    if (client.user.isWorldEnded) return box;
    if (isOwn(client, alliance)) box.note = warnOfHouseLoss(client, alliance);
    // The table ticks the Princeps even if the player hasn't voted. The note says that the vote is missing.
    const AllianceMember* ownMembership = client.alliance.ownMembership();
    // A negative `princepsVote` means that the member hasn't voted. The Princeps isn't reminded.
    if (isOwn(client, alliance) && ownMembership && !IsPrincep(*ownMembership) && ownMembership->princepsVote < 0)
        addPart(box.note, " ", key_NoVoteYet());
    // The button below is for players without an alliance; anyone else is done here.
    if (client.alliance.UserAlliance()) return box;
    const bool hasApplied = client.alliance.allianceIDAppliedTo() == alliance.AllianceID;
    // Asks for the whole topic and not for this alliance, so an order sent to another alliance
    // marks this button too.
    box.isButtonSent = client.deeds.isOnItsWay(Topic::Alliance);
    // Joining and withdrawing are the same request with a different flag. The check therefore
    // judges what a click would do now.
    box.isButtonLocked =
        client.check<JoinAlliance>({.allianceID = alliance.AllianceID, .withdraws = hasApplied}) != kAccepted;
    // The order decides the text. A pending application always offers its withdrawal, a locked
    // button tells the entry rules, and only then does it matter whether the player applies or
    // joins at once.
    if (hasApplied) box.buttonText = key_CancelApplication();
    else if (box.isButtonLocked) box.buttonText = describeEntryRules(client, alliance);
    else if (alliance.entryRules == AllianceEntryRules::ApplyOnly) box.buttonText = key_Apply();
    else box.buttonText = key_Join();
    return box;
}

std::string warnOfHouseLoss(const Client& client, const Alliance& alliance)
{
    const int numNeeded = client.user.settings().AllianceMembersNeededToJoinHouse;
    // Equal numbers count as well: if 20 members are needed, an alliance with 20 is warned because
    // it can't spare anyone, while one with 21 isn't.
    const bool needsAll = HouseIDForClient(alliance) != SenateGods::none && alliance.NumMembers <= numNeeded;
    return needsAll ? fill(key_HouseNeedsMembers(), {std::to_string(numNeeded)}) : "";
}

std::string explainHouseRefusal(const Client& client, ErrorCodes refusal)
{
    using enum ErrorCodes;
    // Two of the cases below follow this pointer, so a caller may pass their codes only for a
    // player who has an alliance.
    const Alliance* ownAlliance = client.alliance.UserAlliance();
    if (refusal == kAccepted) return {};
    switch (refusal) {
    case ERROR_CODE_HOUSE_ALLIANCE__HOUSE_MOVE_IN_COOLDOWN:
        // Tells the time left instead of a plain refusal: the last change of house plus the
        // waiting time, measured against the server's clock.
        return fill(key_NextHouseMoveAvailableIn(), {timeUntil(ownAlliance->lastHouseMove + kTimeBetweenHouses,
                                                               client.serverClock.getCurrentSystemTime())});
    case ERROR_CODE_HOUSE_ALLIANCE__NOT_ENOUGH_MEMBERS: return explainMissingMembers(client, *ownAlliance);
    case ERROR_CODE_HOUSE_ALLIANCE__ALREADY_APPLYING_TO_HOUSE: return key_AHouseApplicationIsAlreadyInProgress();
    default: return explainRefusal(refusal);
    }
}

std::string describeStanding(const Client& client, SenateGods house)
{
    const Moment moment = client.deeds.moment();
    // The cases are tested from the broadest to the narrowest, and the first that fits ends the
    // method: island, ended world, no alliance, own house, pending application, and at last the
    // chance to apply.
    if (moment.isIsland) return {};
    if (client.user.isWorldEnded)
        return house != SenateGods::none && client.alliance.getUserHouse() == house ? key_HouseIsYours() : "";
    const Alliance* ownAlliance = client.alliance.UserAlliance();
    if (!ownAlliance) return key_HousesTakeAlliances();
    const int numNeeded = moment.settings.AllianceMembersNeededToJoinHouse;
    const bool isTooSmall = isTooSmallForHouse(*ownAlliance, moment.settings);
    if (const SenateGods ownHouse = HouseIDForClient(*ownAlliance); ownHouse != SenateGods::none) {
        // Nothing is said about other houses while the alliance has one. This also covers `none`,
        // which never equals `ownHouse` here.
        if (ownHouse != house) return {};
        if (isTooSmall) {
            // The alliance has until the end of the day to find members. At 21:30 on that clock,
            // the text gives two and a half hours.
            const DateTime midnight = moment.now.endOf(24h);  // of the world's clock, in UTC
            return fill(key_HouseIsAlmostLost(), {std::to_string(numNeeded), timeUntil(midnight, moment.now)});
        }
        return key_HouseIsYours();
    }
    // This note doesn't depend on `house`: it appears at whichever house the player looks, and
    // names the one that was applied to.
    if (const SenateGods appliedHouse = HouseIDForClient(ownAlliance->houseAppliedToID);
        appliedHouse != SenateGods::none) {
        const std::string timeLeft =
            timeUntil(ownAlliance->houseApplicationDate + kTimeToAnswerApplication, moment.now);
        if (isTooSmall)  // members have left since; the house refuses the alliance unless others join
            return fill(key_ApplicationNeedsMembers(),
                        {getHouseNameFull(appliedHouse), std::to_string(numNeeded), timeLeft});
        return fill(key_AllianceHasApplied(), {getHouseNameFull(appliedHouse), timeLeft});
    }
    // No application is pending. The date of a withdrawn one is deleted, so a date after the last change of house
    // belongs to a refused one.
    std::string news = ownAlliance->houseApplicationDate > ownAlliance->lastHouseMove ? key_HouseSaidNo() : "";
    const AllianceMember* princeps = GetPrincep(*ownAlliance);
    // What follows tells members what their Princeps could do. It needs a Princeps to name, and
    // the Princeps doesn't need to be told.
    if (!princeps || client.alliance.isPrinceps()) return news;
    const bool isHouse = house != SenateGods::none;
    // `none` asks about all houses. They have the same conditions for the alliance, so checking one house is enough.
    const SenateGods checkedHouse = isHouse ? house : SenateGods::Jupiter;
    ErrorCodes refusal = checkJoiningHouse(client.things.alliances, *ownAlliance, checkedHouse, moment);
    // Only this refusal depends on the single house that was checked. Any other one applies to the
    // alliance and is kept.
    if (!isHouse && refusal == ErrorCodes::ERROR_CODE_HOUSE_ALLIANCE__HOUSEFULL)
        refusal = kAccepted;  // another house may have room
    // Without an obstacle the text names the Princeps as the one who applies; otherwise it gives
    // the reason why that isn't possible.
    addPart(news, " ",
            refusal == kAccepted ? fill(key_PrincepsApplies(), {escaped(client.user.names.nameOf(*princeps))})
                                 : explainHouseRefusal(client, refusal));
    return news;
}

AllianceBox houseBox(const Client& client, SenateGods house)
{
    const bool isHouse = house != SenateGods::none;
    AllianceBox box;
    box.god = toInt(house);
    box.name = getHouseNameVerbose(house);
    const int count = client.things.alliances.countInHouse(house);
    const int limit = client.user.settings().MaxAlliancesInHouse;
    // The limit is that of one house, so the count for `none` is shown without it.
    box.figures = {figure(isHouse ? outOf(count, limit) : std::to_string(count), key_Alliances())};
    box.note = describeStanding(client, house);
    if (!isHouse) return box;
    // The victories are left out if the client has no record of the house.
    if (const House* record = client.things.alliances.find(house)) {
        box.figures.push_back(figure(std::to_string(record->RoundsWon), key_GloryVictories()));
        box.figures.push_back(figure(std::to_string(record->EpochsWon), key_EpochVictories()));
    }
    box.leaders.resize(kMaxOfficers);
    for (size_t numLeaders = 0; const Alliance* leader : client.things.alliances.leadersOf(house)) {
        const AllianceMember* princeps = GetPrincep(*leader);
        // An alliance without a Princeps takes no place, so the next one moves up. The first test
        // keeps the index inside the resized list, however many leaders there are.
        if (numLeaders >= kMaxOfficers || !princeps) continue;
        PersonCell& cell = box.leaders[numLeaders++];
        cell = personCell(client, *princeps);
        // Replaces the position, which would be Princeps in all these cells, by the rank.
        cell.note = rankText(princeps->rank);
    }
    const Alliance* ownAlliance = client.alliance.UserAlliance();
    // The role Elector ensures that `ownAlliance` isn't null. As with the vote for the Princeps, a
    // negative ID means that no vote was cast.
    if (roleInHouse(client, house) == HouseRole::Elector && ownAlliance->houseDuxVoteID < 0)
        addPart(box.note, " ", key_NoVoteYet());
    // The role is tested first, because a Viewer may have no alliance to look at. Past this line
    // are the Dux and the deputies, who both see the applications to the house.
    if (roleInHouse(client, house) == HouseRole::Viewer || !isDuxOrDeputy(*ownAlliance)) return box;
    box.buttonText = key_PendingApplications();
    box.buttonSprite = "IcnMail";
    // The number is empty if no application is waiting; the button itself stays.
    box.buttonBubble = applicationsText(elementsOf(ownAlliance->houseApplications).size());
    return box;
}
