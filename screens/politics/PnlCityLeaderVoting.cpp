/*
 * Shows who leads a city and lets its citizens vote, appoint and dismiss. Init() connects the taps
 * and opens the council; from then on, a change of view or of the game's data runs
 * UpdateAllPanels(), which reads the city again and fills the view on screen. showCouncil() also
 * leaves the leader and the deputies in members, and later taps are resolved by index against
 * these, so the cells and the members must come from the same run. Orders leave through
 * client.act, and those with lasting effect are preceded by a question.
 */
#include "screens/politics/PnlCityLeaderVoting.h"

#include "client/Act.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/PlayerInCity.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/AlliancesPanel.h"
#include "loc/texts/General.h"
#include "model/actions/CityPolitics.h"
#include "model/city/Council.h"
#include "model/rules/GameSettings.h"
#include "ui/Dialogs.h"
#include "ui/RecordValues.h"
#include "ui/TimeLeft.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

using namespace Loc::General;
using enum CityLeaderActions;

namespace {

// Names of the PanelTypes in PnlCityLeaderVoting.qml
constexpr const char* kViewNames[] = {"council", "citizens", "administration"};

// The order of the numbers must match the places in the text: the days for low ranks, the rank
// that ends this group, then the days for the others.
std::string explainInactivity()
{
    using namespace GameSettings;
    return fill(Loc::AlliancesPanel::key_AwayTooLong(),
                {std::to_string(CITY_INACTIVITY_DAYS_LOW_RANK), std::to_string(CITY_INACTIVITY_LOW_RANK_CUTOFF),
                 std::to_string(CITY_INACTIVITY_DAYS)});
}

/// Returns the question before this action. Empty for actions that only withdraw something.
std::string questionFor(const AdministrationRow& row, const Shard& city)
{
    switch (row.action) {
    // The text depends on whether somebody would take over. A city without a leader gets the same
    // text as one without a successor, because the left side of the condition already fails.
    case ResignLeadership: {
        const auto leader = getCityLeader(city);
        return leader && findSuccessor(city, *leader) ? key_RelinquishPraefectusRoleMessage()
                                                      : Loc::AlliancesPanel::key_ResignWithoutSuccessor();
    }
    case KickInactive: return fill(Loc::AlliancesPanel::key_EvictForAbsence(), {row.person.text});
    case StartKickUnwanted: return fill(Loc::AlliancesPanel::key_VoteToEvict(), {row.person.text});
    // The empty text is a signal to the caller in Init(), which then sends the order without
    // asking.
    default: return {};
    }
}

}

void PnlCityLeaderVoting::Init(bool viewingOtherCity)
{
    // Kept for showCouncil(), which runs again on later updates and must not offer a leader's
    // buttons in another city.
    m_viewingOtherCity = viewingOtherCity;
    root.set("isForeign", viewingOtherCity);
    root.set("texts",
             QVariantMap{{"player", Text(key_PlayerName())},
                         {"house", Text(key_House())},
                         {"rank", Text(key_Rank())},
                         {"votes", Text(key_Votes())},
                         {"votesWithCap", Text(fill(Loc::AlliancesPanel::key_VotesAtMost(),
                                                    {FormatNumberToStringWithCommas(GameSettings::CITY_VOTE_CAP)}))},
                         {"activity", Text(key_VotingPanelAdministrationHeading2())},
                         {"leader", Text(key_PraefectusUrbis())},
                         {"deputy", Text(key_Deputy())},
                         {"leaderDuties", Text(Loc::AlliancesPanel::key_WhatAPraefectusDoes())},
                         {"deputyDuties", Text(Loc::AlliancesPanel::key_WhatACityDeputyDoes())},
                         {"evictionIn", Text(fill(key_EvictionIn(), {ui::TimeLeft::kTime}))},
                         {"evicted", Text(key_Evicted())},
                         {"evictionVotes", Text(Loc::AlliancesPanel::key_EvictionVotesHint())},
                         {"howToLead", Text(Loc::AlliancesPanel::key_HowOneLeadsACity())},
                         {"away", Text(explainInactivity())}});
    m_tabs.show(!viewingOtherCity);
    m_votes.show(!viewingOtherCity);

    root.onTapped("deputyTapped(int)", [this](int index) { changeDeputy(index); });
    root.onTapped("sealTapped(int)", [this](int index) {  // 0 = the leader, 1 = the first deputy
        // Deputies are counted from 1 here but from 0 in m_deputies. With two deputies, index 2
        // opens m_deputies[1], while index 3 is a vacant place and does nothing. In deputyTapped
        // above, the count starts at 0.
        if (index == 0 && m_leader) openProfile(m_leader->id);
        else if (index > 0 && size_t(index) <= m_deputies.size()) openProfile(m_deputies[index - 1].id);
    });
    m_citizens.onTap([this](const CitizenRow& row) { openProfile(row.id); });
    m_citizens.onAct([this](const CitizenRow& row, const QString& option) {
        // The number of buttons matters because the vote moves: in a row with two buttons, option
        // "0" appoints and "1" votes, but in a row with a single button, "0" is the vote.
        const bool isPromotion = row.buttons.size() > 1 && option == "0";  // the first of two buttons
        if (isPromotion) sendLeaderAction(AppointDeputy, row.slot, row.id);
        else vote(row);
    });
    m_administration.onTap([this](const AdministrationRow& row) { openProfile(row.id); });
    m_administration.onAct([this](const AdministrationRow& row, const QString&) {
        // Copies the row, as the list may be filled anew while the question is still open.
        const auto send = [this, row] { sendLeaderAction(row.action, row.slot, row.id); };
        const Shard* city = client.shards.playingShard();
        if (!city) return;
        const std::string question = questionFor(row, *city);
        if (question.empty()) return send();
        ui::warnFirst(*this, question, send);
    });
    onChange({Topic::City, Topic::Politics, Topic::Empire}, [this] { UpdateAllPanels(); });
    // ShowPanel() goes first, since it sets up the tabs through UpdateAllPanels(); only then is
    // there a tab to mark as pressed.
    ShowPanel(councilers);
    m_tabs.SetTabPressed(councilers);
}

void PnlCityLeaderVoting::showTabs(const Shard& city)
{
    // Set up again on each update, so that the bubble follows the number of votes left to cast.
    // The last tab has a reason in place of an action.
    m_tabs.Setup({{.text = key_CouncilorsTab(), .action = [this] { ShowPanel(councilers); }},
                  {.text = key_Citizens(),
                   .action = [this] { ShowPanel(citizens); },
                   .bubble = ui::bubbleText(votesToCast(client.user, city))},
                  {.text = key_Administration(), .action = [this] { ShowPanel(administration); }},
                  {.text = key_ComingSoonTab(), .reason = key_ComingSoon()}});
}

void PnlCityLeaderVoting::ShowPanel(PanelTypes view)
{
    m_view = view;
    // The view's enum value is the index into kViewNames, so both must keep the same order, and a
    // new view needs a name there.
    root.set("view", kViewNames[view]);
    UpdateAllPanels();
}

void PnlCityLeaderVoting::UpdateAllPanels()
{
    const Shard* city = client.shards.playingShard();
    // Without a city the screen keeps what it showed before.
    if (!city) return;
    // May be null. The house is then hidden and the glory left out, while the rest of the screen
    // is still filled.
    const VillageMapData* mapData = client.empire.GetVillageMapDataFromShardID(city->ShardID);
    heading.setText(client.empire.nameOf(city->ShardID));
    m_house.show(mapData);
    if (mapData) m_house.SetGod(client.empire.GetHouseGod(*mapData));
    showTabs(*city);
    UpdatePersonalTopBarInfo(mapData);
    // The two other views may hold old data meanwhile. That does no harm, because ShowPanel()
    // comes through here before they are seen.
    if (m_view == councilers) showCouncil(*city);
    if (m_view == citizens) m_citizens.show(citizenRows(client, *city));
    if (m_view == administration) m_administration.show(administrationRows(client, *city));
}

void PnlCityLeaderVoting::UpdatePersonalTopBarInfo(const VillageMapData* mapData) const
{
    std::vector<ui::NamedFigure> figures;
    if (mapData)
        figures.push_back({.value = FormatNumberToStringWithCommas(mapData->status().glory), .name = key_Glory()});
    const auto ownSlot = client.shards.citizen(client.user.userID);
    // The rank matters only for a citizen of this city. Somebody without a slot here lands in the
    // other branch whatever the rank, and sees 0 for both figures.
    if (ownSlot && client.user.rank < GameSettings::CITY_VOTE_MIN_RANK) {
        figures.push_back(
            {.value = key_InsufficientRank(),
             .name = fill(key_YouMustBeRankXOrAboveToCastVote(), {std::to_string(GameSettings::CITY_VOTE_MIN_RANK)})});
    } else {
        figures.push_back({.value = std::to_string(ownSlot ? ownSlot->SR1_VotesPerDay() : 0),
                           .name = key_VotesPerDay(),
                           .hint = Loc::AlliancesPanel::key_VotesPerDayHint()});
        figures.push_back({.value = std::to_string(ownSlot ? ownSlot->SR2_VotesToCast() : 0),
                           .name = key_VotesAvailable(),
                           .hint = Loc::AlliancesPanel::key_VotesToCastHint()});
    }
    m_votes.setItems(figures);
}

void PnlCityLeaderVoting::showCouncil(const Shard& city)
{
    m_leader = leaderCell(client, city);
    m_deputies = deputyCells(client, city);
    // In another city this stays false even if the IDs match, so no buttons for changing deputies
    // appear there.
    m_isLeader = !m_viewingOtherCity && m_leader && m_leader->id == client.user.userID;
    QVariantMap leader{{"text", Text(key_NoPrefectusAssigned())}};
    if (m_leader) {
        leader = ui::valuesOf(*m_leader);
        // The division cuts off fractions: 90.5 seconds count as 90, and anything below one second
        // gives 0 and therefore no line about the time.
        if (const int64_t seconds = leadersTimeInOffice(city) / 1s; seconds > 0)
            leader["time"] = Text(fill(key_TimeAsPraefectus(), {FormatTimeFromSeconds(seconds, kCountdown)}));
    }
    root.set("leader", leader);

    // The text for a vacant place depends on the viewer: the leader and visitors from elsewhere
    // read the plain statement, citizens under a leader a second text, and citizens without a
    // leader a third.
    std::string vacancy;
    if (m_viewingOtherCity || m_isLeader) vacancy = key_NoDeputatusAppointed();
    else if (m_leader) vacancy = key_NoDeputatusAppointedContactPrefectus();
    else vacancy = key_NoDeputatusAppointedAppointAPrefectus();
    QVariantList deputies;
    // Makes a cell for each possible office, not for each deputy. With one deputy, cell 0 holds
    // that person and the remaining ones show the vacancy.
    for (size_t index = 0; index < size_t{GameSettings::NUM_MAX_DEPUTIES}; ++index) {
        QVariantMap cell{{"text", Text(vacancy)}};
        if (index < m_deputies.size()) {
            const CouncillorCell& deputy = m_deputies[index];
            cell = ui::valuesOf(deputy);
            // Finds an order by its contents, so these values must equal those that changeDeputy()
            // sends: the same action, slot and user.
            cell["isSent"] = client.deeds.isOnItsWay<CityLeaderAction>(
                {.action = RemoveDeputy, .slotID = deputy.slot, .targetUserID = deputy.id});
        }
        if (m_isLeader) cell["buttonText"] = Text(index < m_deputies.size() ? key_Demote() : key_SelectNewDeputatus());
        deputies << cell;
    }
    root.set("deputies", deputies);
}

void PnlCityLeaderVoting::changeDeputy(int index)
{
    // Matches the button text set in showCouncil(): a filled place demotes, a vacant one leads to
    // the citizens, where a deputy can be chosen. The cast makes a negative index huge, so it
    // counts as vacant.
    if (size_t(index) < m_deputies.size()) {
        const CouncillorCell& deputy = m_deputies[index];
        // The lambda holds a copy of the deputy, since an update can replace m_deputies before the
        // player answers. The order still concerns the person named in the question.
        ui::warnFirst(*this, fill(Loc::AlliancesPanel::key_DemoteDeputy(), {deputy.text}),
                      [this, deputy] { sendLeaderAction(RemoveDeputy, deputy.slot, deputy.id); });
    } else {
        m_tabs.InvokeTabPress(citizens);
    }
}

/// Gives all of the player's votes to a citizen. They can't be taken back, so there is a question first.
void PnlCityLeaderVoting::vote(const CitizenRow& citizen)
{
    const CastCityVoteParams request{.slotID = citizen.slot, .targetUserID = citizen.id};
    const auto send = [this, request] { client.act<CastCityVote>(request); };
    const auto ownSlot = client.shards.citizen(client.user.userID);
    // Comes before any question, so that nobody has to confirm a vote that the rules refuse. The
    // own slot and the city are used only below this line.
    if (client.check<CastCityVote>(request) != kAccepted) return send();  // shows the reason
    const Shard& city = *client.shards.playingShard();
    const int votes = votesToCast(client.user, city);
    const VoteEffect effect = effectOfVote(client, city, request);
    // True if the player leads the city now and these votes would put the other citizen in that
    // place.
    const bool losesOffice = effect.makesLeader && ownSlot->SR1_Status_IsLeader();
    // Five votes bring up the question, one vote doesn't. A single vote by the leader still does
    // if it would hand the office to somebody else.
    if (votes < 2 && !losesOffice) return send();  // a single vote needs no question
    std::string question =
        fill(Loc::AlliancesPanel::key_GiveAllVotes(), {citizen.person.text, std::to_string(votes)}) + effect.text;
    if (losesOffice) question += " " + fill(Loc::AlliancesPanel::key_OfficeGoesToo(), {key_PraefectusUrbis()});
    ui::CreateQuestionPanel(
        *this, {.heading = key_AddVotes(), .message = question, .answers = ui::yesOrNo(send, losesOffice)});
}

// The common way out for appointing, dismissing and the administration's actions. It asks nothing
// itself; a caller that needs a question must put it first.
void PnlCityLeaderVoting::sendLeaderAction(CityLeaderActions action, int slot, int64_t userID)
{
    client.act<CityLeaderAction>({.action = action, .slotID = slot, .targetUserID = userID});
}

void PnlCityLeaderVoting::openProfile(int64_t userID) const { canvas.to<ui::ways::Profile>().OpenPlayer(userID); }
