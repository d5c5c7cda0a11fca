/*
 * Runs the panel for alliances and the gods' houses: one screen with switchable views, a side bar
 * of tabs and buttons below them. draw() does what a change of view needs and hands over to
 * updateView(), which checks whether the player may still be in the view, fills it from the
 * client's data and renews the side bar. Changes of data lead back to updateView() as well. The
 * parts of a page are wired by a setUp method when first needed. Orders go out through
 * `client.alliance`, with an action that refreshes or replaces the view once they are answered.
 */
#include "screens/politics/PnlAlliance.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/ValueAt.h"
#include "client/Act.h"
#include "client/Things.h"
#include "client/empire/EmpireVillages.h"
#include "client/politics/PlayerAlliance.h"
#include "client/scenes/SceneUpdater.h"
#include "loc/GodTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Refusals.h"
#include "loc/texts/AlliancesPanel.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/AllianceMembership.h"
#include "model/actions/HouseMembership.h"
#include "model/rules/GameSettings.h"
#include "ui/Dialogs.h"
#include "ui/Forms.h"
#include "ui/Gods.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"

#include <utility>

using namespace Loc::AlliancesPanel;
using namespace Loc::General;
using enum ui::AlliancePanelTypes;
using enum AllianceHouseActions;
using ui::valuesOf;

namespace {

// Also limits how late the end of a waiting time shows in joinHouse: if it ends just after a
// refresh, the view follows up to 10 seconds later.
constexpr auto kBetweenRefreshes = 10s;
// What a table reports when a control in one of its rows is tapped
constexpr const char* kAcceptButton = "0";
constexpr const char* kTickedBox = "1";

}

ui::Action PnlAlliance::refreshAction()
{
    return [this] { updateView(); };  // keeps a question that the player has opened since
}

void PnlAlliance::Init()
{
    setTexts();
    m_sideBar.onTapped("tabTapped(int)", [this](int index) {
        // The tabs are worked out again at the tap, so the index counts in the present list. An
        // index beyond its end is ignored, and so is a negative one, which becomes a huge size_t.
        if (const auto shownTabs = tabs(); size_t(index) < shownTabs.size()) ShowPanel({shownTabs[index].view});
    });
    m_sideBar.onTapped("buttonTapped(int)", [this](int index) {
        // The buttons are built anew at the tap and then act on the present state. An entry
        // without an action does nothing.
        if (const Action action = valueAt(footButtons(), index).action) action();
    });
    root.onTapped("bannerTapped()", [this] {
        if (const Alliance* shown = shownAlliance())
            ShowPanel({.type = houseDetails, .house = HouseIDForClient(*shown)});
    });
    root.onTapped("leaderTapped(int)", [this](int index) {
        // Reads the leaders back from what was last drawn, so the index fits what the player saw
        // even if the alliance has changed since. An empty place or an index out of range gives
        // the ID 0 and opens nothing.
        const QVariantList leaders = root.value("info").toMap().value("leaders").toList();
        const int64_t userID = leaders.value(index).toMap().value("id").toLongLong();
        if (userID > 0) openProfile(userID);
    });
    root.onTapped("ruleChosen(int)", [this](int rule) {
        // The index of the rule picks the order: rule 1 sends SetAllianceOpen. The order concerns
        // the alliance as a whole, hence kNoMember.
        if (size_t(rule) < std::size(kEntryRuleOrders))
            client.alliance.changeAllianceMemberStatus(kNoMember, kEntryRuleOrders[rule], lifetime, refreshAction());
    });
    root.onTapped("buttonTapped()", [this] { pressMainButton(); });
    root.onTapped("cancelTapped()", [this] {
        // The player may have lost the alliance between the drawing of the button and the tap.
        if (const Alliance* ownAlliance = client.alliance.UserAlliance())
            client.alliance.ChangeHouseMemberStatus(ownAlliance->AllianceID, CancelApplicationToHouse, lifetime,
                                                    refreshAction());
    });

    onChange({Topic::Alliance, Topic::Empire}, [this] { updateView(); });
    // Must come before the first refresh(), which reads the type of the shown view without asking
    // whether there is one.
    ShowPanel({client.alliance.UserAlliance() ? yourAlliance : showAllAlliances});
    const auto refresh = [this] {
        client.alliance.refreshUserAlliance();
        if (m_views.shown()->type == joinHouse)
            updateView();  // the waiting time for the next change of house may have ended
    };
    refresh();
    every(kBetweenRefreshes, refresh);
}

void PnlAlliance::setTexts()
{
    // Set once from Init(), since none of these texts depends on the view or on the player.
    root.set("texts", QVariantMap{{"allianceName", Text(key_AllianceName())},
                                  {"members", Text(key_Members())},
                                  {"allianceRank", Text(key_AllianceRank())},
                                  {"membership", Text(key_Membership())},
                                  {"purpose", Text(key_WhatAlliancesBring())},
                                  {"howOthersJoin", Text(key_HowOthersJoin())},
                                  {"player", Text(key_PlayerName())},
                                  {"rank", Text(key_Rank())},
                                  {"votes", Text(key_Votes())},
                                  {"status", Text(key_Status())},
                                  {"administration", Text(key_Administration())},
                                  {"applicants", Text(key_PendingMembersHeading())},
                                  {"pendingApplications", Text(key_PendingApplications())},
                                  {"houseApplicantsNote", Text(key_HouseManagementSubheading())},
                                  {"whoAnswers", Text(key_WhoAnswersYou())},
                                  {"remaining", Text(key_Remaining())}});
}

// ---- Pages: each is made when it is first shown

void PnlAlliance::setUpAlliances()
{
    // The assignment also marks the page as set up: ShowAllAlliancesPanel() calls this method only
    // while `m_alliances` is empty. The other setUp methods work the same way with their own
    // members, so the handlers are attached once.
    m_alliances = {content, "alliances/rows"};
    m_alliances.onTap([this](const AllianceRow& row) { ShowAlliance(int32_t(row.id)); });
    m_pager = {content, "pager"};
    m_pager.onTurn([this] { updateView(); });
    // The pager has learned the place of the player's alliance from setEntries(). This adds the
    // pulse of its row, and does nothing for a player without an alliance.
    m_pager.onSeek([this] {
        if (const Alliance* ownAlliance = client.alliance.UserAlliance()) m_alliances.pulse(ownAlliance->AllianceID);
    });
    using namespace Loc::Tooltips;
    // The hints go by position: beginning, previous page, own alliance, next page, end.
    m_pager.set("hints",
                QStringList{ui::hint(key_AlliancePanelGoToBeginningTitle(), key_AlliancePanelGoToBeginningBody()),
                            ui::hint(key_AlliancePanelPreviousPageTitle(), key_AlliancePanelPreviousPageBody()),
                            ui::hint(key_AlliancePanelYourAllianceTitle(), key_AlliancePanelYourAllianceBody()),
                            ui::hint(key_AlliancePanelNextPageTitle(), key_AlliancePanelNextPageBody()),
                            ui::hint(key_AlliancePanelGoToEndTitle(), key_AlliancePanelGoToEndBody())});

    m_search = {m_sideBar, "searchbox"};
    m_search.setHint(key_SearchELLIPSIS());
    // A new search goes back to the first page, because the result may be shorter than the place
    // the player had turned to: after turning to entry 40, a search with 3 matches would have
    // nothing to show there.
    const auto search = [this](const QString& text) {
        m_searchText = text.toStdString();
        m_search.stopWaiting();  // the list below shows the result
        m_pager.setFirst(0);
        updateView();
    };
    // The inner lambda keeps its own copy of `search`, as the local one ends with this method.
    // Emptying the box goes through the same steps with an empty text.
    m_search.onAsk(search, /*onEmptied=*/[search] { search({}); });
}

void PnlAlliance::setUpMembers()
{
    m_members = {content, "members/rows"};
    m_members.onTap([this](const MemberRow& row) { openMember(row); });
    // Anything but kTickedBox means that the tick was taken away, and is passed on as false.
    m_members.onAct([this](const MemberRow& row, const QString& option) { onMemberTicked(row, option == kTickedBox); });
}

void PnlAlliance::setUpHouseAlliances()
{
    m_houseAlliances = {content, "house/rows"};
    m_houseAlliances.setEmptyText(key_NoAlliancesHere());
    m_houseAlliances.onTap([this](const HouseAllianceRow& row) { ShowAlliance(int32_t(row.id)); });
    m_houseAlliances.onAct([this](const HouseAllianceRow& row, const QString& option) {
        // Rows with buttons are there to be managed. In the others the control is the check box: a
        // tick sends the vote for the Dux, while taking a tick away sends nothing.
        if (!row.buttons.empty()) manage(row);
        else if (option == kTickedBox) client.alliance.voteForDux(int32_t(row.id), lifetime, refreshAction());
    });
}

void PnlAlliance::setUpApplicants()
{
    m_applicants = {content, "applicants/table/rows"};
    m_applicants.onTap([this](const MemberRow& row) { openProfile(row.id); });
    m_applicants.onAct([this](const MemberRow& row, const QString& option) {
        // Whatever isn't the first button counts as a rejection, so applicantRows() has to put the
        // button for accepting first.
        const auto answer = option == kAcceptButton ? SetAllianceApplicationAccept : SetAllianceApplicationReject;
        client.alliance.changeAllianceMemberStatus(row.id, answer, lifetime, refreshAction());
    });
}

void PnlAlliance::setUpOwnApplication()
{
    m_ownApplication = {content, "ownApplication/table/rows"};
    // The empty list offers a way on, to the alliances that the player could apply to.
    m_ownApplication.setEmptyText(key_NoPendingApplications(), key_FindAnAlliance(),
                                  [this] { ShowPanel({showAllAlliances}); });
    m_ownApplication.onTap([this](const AllianceRow& row) { ShowAlliance(int32_t(row.id)); });
    m_ownApplication.onAct([this](const AllianceRow& row, const QString&) {
        // For the alliance that the player has applied to, joinAlliance() withdraws the application.
        client.alliance.joinAlliance(int32_t(row.id), lifetime, refreshAction());
    });
}

void PnlAlliance::setUpHouseApplicants()
{
    m_houseApplicants = {content, "houseApplicants/table/rows"};
    m_houseApplicants.onTap([this](const AllianceRow& row) { ShowAlliance(int32_t(row.id)); });
    m_houseApplicants.onAct([this](const AllianceRow& row, const QString& option) {
        // Relies on the order of the buttons in houseApplicantRows(), as in setUpApplicants().
        const auto answer = option == kAcceptButton ? SetHouseApplicationAccept : SetHouseApplicationReject;
        client.alliance.ChangeHouseMemberStatus(int32_t(row.id), answer, lifetime, refreshAction());
    });
}

void PnlAlliance::setUpHouses()
{
    m_houses = {content, "houses"};
    // The same element serves the views `houses` and `joinHouse`, so the meaning of its button is
    // decided at the tap and not here.
    m_houses.onTapped("buttonTapped()", [this] {
        if (m_views.shown()->type == joinHouse) JoinShownHouse();
        else ShowPanel({.type = houseDetails, .house = SenateGods(m_houses.value("god").toInt())});
    });
}

void PnlAlliance::setUpCreationForm()
{
    const Item form(content, "CreateAlliance");
    Label(form, "txtAllianceNameHeading").setText(key_AllianceName());
    Label(form, "txt1").setText(key_CreateAllianceTxt1());
    // The number comes from the settings of the player's world, so it must not be written into the
    // text.
    const int numNeeded = client.user.settings().AllianceMembersNeededToJoinHouse;
    Label(form, "txt2").setText(fill(key_CreateAllianceTxt2(), {std::to_string(numNeeded)}));
    m_newAllianceName = {form, "inpAllianceName"};
    m_newAllianceName.set("maximumLength", GameSettings::MAX_ALLIANCE_NAME_LENGTH);
    m_newAllianceName.onEdit([this, form] {
        // Checks the name as it will be sent, without blanks at its ends. The button's handler has
        // to trim in the same way, or it could send a name that was never checked.
        const ErrorCodes refusal = CreateAlliance::checkName(m_newAllianceName.text().trimmed().toStdString());
        // Only a forbidden name is explained. Other refusals leave the usual text in place and
        // merely clear `isNameValid`.
        const bool isForbidden = refusal == ErrorCodes::ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENAMEINVALID;
        Label(form, "txt1").setText(isForbidden ? explainRefusal(refusal) : key_CreateAllianceTxt1());
        form.set("isNameValid", refusal == kAccepted);
    });
    const Button button(form, "btnCreate");
    button.setText(key_CreateAllianceButton());
    button.onClick([this, form] {
        // replaceAfterAnswer() is called here, at the click, and remembers the view in which the
        // order was given. Called at the answer, it would compare the shown view with itself and
        // move the player in any case.
        const auto onCreated = [this, form, showAlliance = replaceAfterAnswer({yourAlliance})] {
            m_newAllianceName.setText({});  // clears the form for the next alliance
            form.set("isNameValid", false);
            showAlliance();
        };
        client.alliance.createAlliance(m_newAllianceName.text().trimmed().toStdString(), lifetime, onCreated);
    });
    ui::submitOnReturn({m_newAllianceName}, button);
}

// ---- Views

void PnlAlliance::ShowPanel(const View& view) { m_views.show(view); }

// Meant for views that the player didn't choose. As the replaced change isn't remembered, going
// back doesn't depend on it.
void PnlAlliance::replaceView(const View& view) { m_views.show(view, /*andRemember=*/false); }

ui::Action PnlAlliance::replaceAfterAnswer(const View& next)
{
    // If the player has moved on before the answer arrives, they stay where they are and `next`
    // isn't shown. `ordered` is captured when the order is given, so call this method then.
    return [this, next, ordered = m_views.shown()] {
        if (m_views.shown() == ordered) replaceView(next);
    };
}

void PnlAlliance::ShowAlliance(int32_t allianceID)
{
    // The player's own alliance has its own view and tab, so tapping it in a list leads there and
    // not to the view for other alliances.
    if (idOf(client.alliance.UserAlliance()) == allianceID) ShowPanel({yourAlliance});
    else ShowPanel({notYourAlliance, allianceID});
}

void PnlAlliance::ShowHousesForGod(SenateGods god)
{
    ShowPanel({houses});  // so that the back button leads there
    ShowPanel({.type = houseDetails, .house = god});
}

void PnlAlliance::draw(const View& view)
{
    ClosePopup();
    // Has to be read before the name is overwritten below, since both `isNewView` and
    // `comesFromHouseDetails` depend on it.
    const QString previousView = root.value("view").toString();
    // Compares the types only: going from one alliance to another within notYourAlliance isn't a
    // new view.
    const bool isNewView = previousView != Text(nameOf(view.type));
    root.set("view", Text(nameOf(view.type)));
    if (isNewView && (view.type == houses || view.type == joinHouse)) {
        // The houses must be set up and filled before jumpTo can go to one of them. updateView()
        // fills them again at the end of this method.
        ShowHousesPanel();
        const SenateGods ownHouse = client.alliance.getUserHouse();
        // The house that stands in the middle: the one that the player has just looked at or may want to join,
        // otherwise the player's own.
        const bool comesFromHouseDetails = previousView == Text(nameOf(houseDetails));
        const bool seeksHouse = view.type == joinHouse && ownHouse == SenateGods::none;
        // A player whose house is Ceres gets Jupiter in the middle when coming from Jupiter's
        // details, and Ceres when coming from the list of alliances. A player without a house who
        // opens joinHouse gets the house viewed last, or Ceres if that is `none`.
        SenateGods middleHouse = comesFromHouseDetails || seeksHouse ? m_lastViewedHouse : ownHouse;
        // `none` stands for the alliances without a house, so nobody can join it.
        if (view.type == joinHouse && middleHouse == SenateGods::none) middleHouse = SenateGods::Ceres;
        m_houses.call("jumpTo", toInt(middleHouse));
    }
    if (isNewView && view.type == createAlliance) {
        if (!m_newAllianceName) setUpCreationForm();
        m_newAllianceName.focus();  // the player can type at once
    }
    // The views houses, houseDetails and houseManagement share the heading of the last branch. A
    // new type of view gets it too unless it has a branch of its own.
    std::string title;
    if (view.type == showAllAlliances) title = key_AllAlliancesHeading();
    else if (view.type == yourAlliance) title = key_YourAllianceHeading();
    else if (view.type == notYourAlliance) title = key_ViewAllianceHeading();
    else if (view.type == joinHouse) title = key_JoinAHouseHeading();
    else if (view.type == createAlliance) title = key_CreateAlliance();
    else if (view.type == housePendingApplications) title = key_HouseManagementHeading();
    else if (view.type == officialsApplications || view.type == normalPlayerApplications)
        title = key_AllianceApplicationsHeading();
    else title = key_HousesPanelHeading();
    heading.setText(title);
    updateView();
}

/// Updates the view that is shown. Only what has changed is drawn anew, so that reading and typing aren't interrupted.
void PnlAlliance::updateView()
{
    // Init() registers for changes before it shows the first view, so there may be nothing to
    // update yet. The methods called below read the shown view without asking again.
    if (!m_views.shown()) return;
    const Alliance* ownAlliance = client.alliance.UserAlliance();
    const bool isMember = ownAlliance != nullptr;
    // Runs only when membership has changed, so the note appears once and not again with each
    // later update.
    if (setIfDifferent(m_isMember, isMember)) {
        m_views.forget();  // the player may no longer open some of them
        // Has to be decided before the view is replaced below, because concernsOwnAlliance()
        // judges the view that the player was in when the membership ended.
        if (!isMember && concernsOwnAlliance())
            ui::ShowError(canvas, key_NoLongerMember(), ui::NotePlace::MiddleOfScreen);
    }
    // The player may have joined or left an alliance, or gained or lost an office.
    const bool mayStay = contains(tabs(), tabOf(m_views.shown()->type), &Tab::view);
    // Both targets have a tab in exactly this situation, so the new view passes the check above
    // and the replacement can't go round in circles. Returning keeps the old view from being
    // filled.
    if (!mayStay) return replaceView({ownAlliance ? yourAlliance : showAllAlliances});
    switch (m_views.shown()->type) {
    case showAllAlliances: ShowAllAlliancesPanel(); break;
    case notYourAlliance:
    case yourAlliance:
        if (!shownAlliance()) return replaceView({showAllAlliances});  // the alliance has been dissolved
        // Compares pointers, and so relies on UserAlliance() and the search by ID yielding the
        // same object for one alliance. ShowAllianceOf() does too.
        if (m_views.shown()->type == notYourAlliance && shownAlliance() == ownAlliance)
            return replaceView({yourAlliance});  // the application has been accepted
        ShowAllianceOf(shownAlliance());
        break;
    case officialsApplications: ShowOfficialsApplicationsPanel(); break;
    case normalPlayerApplications: ShowNormalPlayerApplicationsPanel(); break;
    case houses:
    case joinHouse: ShowHousesPanel(); break;
    case houseManagement:
    case houseDetails: ShowHouseDetailsPanel(shownHouse()); break;
    case housePendingApplications: ShowHousePendingApplicationsPanel(); break;
    case createAlliance:
        // Touches nothing but the button, so that an update leaves the name alone while the player
        // types.
        Button(content, "CreateAlliance/btnCreate").setSent(client.deeds.isOnItsWay(Topic::Alliance));
        break;
    case none: break;
    }
    // Comes last and is skipped when the view is replaced, since showing the new view leads here
    // by itself.
    fillSideBar();
}

bool PnlAlliance::concernsOwnAlliance() const
{
    // In these views the loss of the alliance takes away what the player is looking at, so it
    // needs a word. Lists of other alliances and houses go on as before.
    const Views type = m_views.shown()->type;
    return type == yourAlliance || type == officialsApplications || type == houseManagement ||
           type == housePendingApplications || type == joinHouse;
}

const Alliance* PnlAlliance::shownAlliance() const
{
    // The view holds the ID and not a pointer, so the alliance is looked up afresh at each call.
    // Null stands for a view without an alliance and for one that is gone; callers have to ask.
    const View& view = *m_views.shown();
    if (view.type == yourAlliance) return client.alliance.UserAlliance();
    if (view.type != notYourAlliance) return nullptr;
    return client.things.alliances.find(view.allianceID);
}

SenateGods PnlAlliance::shownHouse() const
{
    const View& view = *m_views.shown();
    // houseManagement carries no house of its own and follows the one that the alliance is in now.
    // Other views keep the house they were opened with.
    return view.type == houseManagement ? client.alliance.getUserHouse() : view.house;
}

// As long as no houses have arrived, an empty list means "not loaded yet" and not "none", which
// setLoading() tells the tables.
bool PnlAlliance::isEmpireKnown() const { return !client.things.alliances.houses.empty(); }

void PnlAlliance::ShowAllAlliancesPanel()
{
    if (!m_alliances) setUpAlliances();
    const std::vector<const Alliance*> all = client.empire.alliances.GetAllAlliancesSortedByTotalRank(m_searchText);
    // The pager must know the number of entries before it is asked for the first and last one
    // below, as a search or a dissolved alliance may have shortened the list.
    m_pager.setEntries(int(all.size()), indexIn(all, idOf(client.alliance.UserAlliance()), &Alliance::AllianceID));
    const auto first = size_t(m_pager.first());
    m_alliances.setLoading(!isEmpireKnown());
    m_alliances.setEmptyText(m_searchText.empty() ? key_NoAlliancesHere() : key_NoAllianceOfThatName());
    // Makes rows for the current page only. If first() is 20 and end() is 25, the part begins at
    // entry 20 and holds 5 alliances.
    m_alliances.show(allianceRows(client, std::span(all).subspan(first, size_t(m_pager.end()) - first)));
}

// Alliances and houses share this one property, and the handler of leaderTapped reads the IDs of
// the leaders back from it.
void PnlAlliance::showInfo(const AllianceBox& box) const { root.set("info", valuesOf(box)); }

void PnlAlliance::ShowAllianceOf(const Alliance* shown)
{
    if (!m_members) setUpMembers();
    // `shown` must not be null; updateView() has made sure of it.
    showInfo(allianceBox(client, *shown));
    const bool isOwn = shown == client.alliance.UserAlliance();
    root.set("showsVotes", isOwn);
    // The last column has a different use for each side: the Princeps promotes there, other
    // members elect the Princeps.
    root.set("lastColumn", client.alliance.isPrinceps() ? key_Promote() : key_ElectPrinceps());
    m_members.show(memberRows(client, *shown));
}

void PnlAlliance::ShowHouseDetailsPanel(SenateGods house)
{
    if (!m_houseAlliances) setUpHouseAlliances();
    // Remembered for draw(), which puts this house in the middle when the player goes on to
    // `houses` or `joinHouse`.
    m_lastViewedHouse = house;
    const HouseRole role = roleInHouse(client, house);
    showInfo(houseBox(client, house));
    root.set("isDux", role == HouseRole::Dux);
    if (role == HouseRole::Dux) root.set("lastHouseColumn", key_Administration());
    else if (role == HouseRole::Elector) root.set("lastHouseColumn", key_Elect());
    else root.set("lastHouseColumn", "");
    m_houseAlliances.setLoading(!isEmpireKnown());
    m_houseAlliances.show(houseAllianceRows(client, house));
}

void PnlAlliance::ShowOfficialsApplicationsPanel()
{
    if (!m_applicants) setUpApplicants();
    // The tab of this view is offered only to the Princeps and deputies, and updateView() has
    // checked that before, so there is an alliance.
    const Alliance& ownAlliance = *client.alliance.UserAlliance();
    root.set("figure", valuesOf(figure(membersText(client, ownAlliance), key_Members())));
    const SenateGods appliedHouse = HouseIDForClient(ownAlliance.houseAppliedToID);
    // An empty value means that the alliance has applied to no house. Otherwise deputies see the
    // application as well, but the empty button text leaves cancelling it to the Princeps.
    // `isSent` asks about the same parameters that the handler of cancelTapped sends.
    root.set("houseApplication",
             appliedHouse == SenateGods::none
                 ? QVariant()
                 : QVariantMap{{"heading", Text(key_HouseApplicationHeading())},
                               {"god", toInt(appliedHouse)},
                               {"name", Text(getHouseNameFull(appliedHouse))},
                               {"status", Text(key_Pending())},
                               {"buttonText", Text(client.alliance.isPrinceps() ? key_Cancel() : "")},
                               {"isSent", client.deeds.isOnItsWay<HouseMemberStatusChange>(
                                              {.targetAllianceID = ownAlliance.AllianceID,
                                               .status = CancelApplicationToHouse})}});
    m_applicants.show(applicantRows(client, ownAlliance));
    m_applicants.setEmptyText(key_NoPendingApplications() + " " + key_HowOthersJoin());
}

void PnlAlliance::ShowNormalPlayerApplicationsPanel()
{
    if (!m_ownApplication) setUpOwnApplication();
    const Alliance* appliedAlliance = client.things.alliances.find(client.alliance.allianceIDAppliedTo());
    root.set("hasApplied", appliedAlliance != nullptr);
    std::vector<AllianceRow> rows;
    if (appliedAlliance) {
        // The span covers the one pointer, so there is one row, and front() refers to it.
        rows = allianceRows(client, {&appliedAlliance, 1});
        // Replaces the text on how players join, which no longer matters to someone who has
        // applied.
        rows.front().membership = key_Pending();
        rows.front().buttons.push_back({.text = key_Cancel(), .isSent = client.deeds.isOnItsWay(Topic::Alliance)});
    }
    // Without an application the list is empty and shows the text and the way on from
    // setUpOwnApplication().
    m_ownApplication.show(std::move(rows));
}

void PnlAlliance::ShowHousePendingApplicationsPanel()
{
    if (!m_houseApplicants) setUpHouseApplicants();
    // As with the applications of players, the tab guarantees the alliance: it takes a Princeps
    // whose alliance leads the house or is its deputy.
    const Alliance& ownAlliance = *client.alliance.UserAlliance();
    const int maxAlliances = client.user.settings().MaxAlliancesInHouse;
    const int numAlliances = client.things.alliances.countInHouse(HouseIDForClient(ownAlliance));
    root.set("figure", valuesOf(figure(outOf(numAlliances, maxAlliances), key_CurrentAlliances())));
    m_houseApplicants.show(houseApplicantRows(client, ownAlliance));
    m_houseApplicants.setEmptyText(key_NoPendingApplications());
}

/// Explains why the alliance may not join this house. Empty if it may.
PnlAlliance::Text PnlAlliance::whyNotJoin(SenateGods house) const
{
    // Asks the rules of the order itself, so the button is locked for the same reasons for which
    // the order would be refused.
    return explainHouseRefusal(client, client.check<JoinHouse>({.houseID = houseIDOf(house)}));
}

void PnlAlliance::ShowHousesPanel()
{
    if (!m_houses) setUpHouses();
    const bool isJoining = m_views.shown()->type == joinHouse;
    QVariantList shownHouses;
    // `none`, the last value, stands for the alliances without a house, so nobody can join it.
    const auto lastHouse = isJoining ? SenateGods::Jupiter : SenateGods::none;
    // Both ends belong to the range, and it follows the order of the values in SenateGods: for
    // viewing it includes `none`, for joining it stops at Jupiter.
    for (const SenateGods house : allBetween(SenateGods::Ceres, lastHouse)) {
        const bool isHouse = house != SenateGods::none;
        std::string description = describeStanding(client, house);
        // A house shows the line on its god first, then the player's standing or, if there is
        // nothing to say about it, a general sentence. `none` has no god and keeps the standing
        // alone.
        if (isHouse) {
            if (description.empty()) description = key_HouseDecidesPrizes();
            description = GetGodSmallDescription(house) + "\n" + description;
        }
        std::string buttonText = key_ViewHouse();
        // The button tells beforehand what the order will do: enter the house now, or file an
        // application that has to be accepted.
        if (isJoining)
            buttonText =
                acceptsAtOnce(client.things.alliances, house, client.deeds.moment()) ? key_Join() : key_Apply();
        shownHouses << QVariantMap{
            {"name", Text(getHouseNameVerbose(house))},
            {"description", Text(description)},
            {"figures",
             QVariantList{
                 valuesOf(figure(std::to_string(client.things.alliances.countInHouse(house)), key_Alliances())),
                 valuesOf(figure(FormatNumberToStringWithCommas(client.empire.alliances.countCitizensInHouse(house)),
                                 key_Citizens()))}},
            {"buttonText", Text(buttonText)},
            {"reason", isJoining ? whyNotJoin(house) : Text()},
            {"isSent", isJoining && client.deeds.isOnItsWay<JoinHouse>({.houseID = houseIDOf(house)})}};
    }
    m_houses.set("houses", shownHouses);
}

// ---- The side bar

/// Returns the view whose tab leads to this one.
PnlAlliance::Views PnlAlliance::tabOf(Views type)
{
    // Pages without a tab of their own lean on another one. That tab is marked in the side bar,
    // and its presence decides in updateView() whether the page may stay: housePendingApplications
    // closes together with houseManagement.
    if (type == notYourAlliance) return showAllAlliances;
    if (type == houseDetails) return houses;
    return type == housePendingApplications ? houseManagement : type;
}

std::vector<PnlAlliance::Tab> PnlAlliance::tabs() const
{
    // The order here is the order on the screen, and tabTapped reports an index into it. Tabs
    // depend on membership, office and the end of the world, so the list is never stored.
    std::vector<Tab> tabs{{showAllAlliances, key_ShowAllButton(), "menu"}};
    const Alliance* ownAlliance = client.alliance.UserAlliance();
    if (ownAlliance) tabs.push_back({yourAlliance, key_YourAllianceButton(), "IcnYourAlliance64"});
    else tabs.push_back({normalPlayerApplications, key_UpperApplicationsButton(), "IcnMail"});
    tabs.push_back({houses, key_HousesButton(), "IcnAllianceHouses64"});
    const AllianceMember* member = client.alliance.ownMembership();
    // The null check comes first, as players without an alliance have no membership. It also
    // covers the access to `ownAlliance` below.
    if (member && IsPrincepsOrDeputy(*member))
        tabs.push_back({officialsApplications, key_LowerApplicationsButton(), "IcnMail",
                        elementsOf(ownAlliance->userApplications).size()});
    if (client.alliance.isPrinceps() && isDuxOrDeputy(*ownAlliance))
        tabs.push_back({houseManagement, key_HouseManagementButton(), "IcnGods",
                        elementsOf(ownAlliance->houseApplications).size()});
    if (client.alliance.isPrinceps() && client.alliance.getUserHouse() == SenateGods::none && !client.user.isWorldEnded)
        tabs.push_back({joinHouse, key_JoinAHouseButton(), "IcnGods"});
    if (!ownAlliance && !client.user.isWorldEnded)
        tabs.push_back({createAlliance, key_CreateAllianceButton(), "IcnCreateAlliance64"});
    return tabs;
}

/// Returns a warning if the member will lose an office. The Princeps also holds the alliance's office in its house, and
/// loses it by resigning, by leaving the alliance, or when the alliance leaves the house. `leavesAlliance`: an office
/// in the alliance is lost, too.
static std::string warnOfOfficeLoss(const Alliance& ownAlliance, const AllianceMember& member, bool leavesAlliance)
{
    const AlliancePositions position = member.positionWithinAlliance;
    std::string office;
    // The house office takes precedence, so a Princeps who leaves is told of that one alone. A
    // Princeps without it, or a deputy, hears of the office in the alliance, but only when
    // leaving. If neither applies, the text is empty.
    if (IsPrincep(member) && isDuxOrDeputy(ownAlliance))
        office = getHouseNameMember(HouseIDForClient(ownAlliance), ownAlliance.alliancePositionWithinHouse, position);
    else if (leavesAlliance && IsPrincepsOrDeputy(member)) office = positionOf(member);
    if (office.empty()) return {};
    // Begins with a blank, so callers can append it without knowing whether it is empty.
    return " " + fill(key_OfficeGoesToo(), {office});
}

/// Returns a warning if the player leads a city: with the player it leaves the house, and so do its places. Whether the
/// player does is only known of the loaded city.
static std::string warnOfCitysHouse(const Client& client)
{
    const auto ownSlot = client.shards.citizen(client.user.userID);
    const int numCities = client.user.cities.NumPlayerCities();
    // In doubt the warning is given. No city means no warning, and neither does a single loaded
    // city led by someone else. With two cities, or with one that isn't loaded, it appears even
    // though the player may lead none.
    const bool leadsNone = numCities < 1 || (numCities == 1 && ownSlot && !ownSlot->SR1_Status_IsLeader());
    return leadsNone ? "" : " " + key_CityLeavesHouseToo();
}

std::string PnlAlliance::leaveWarning() const
{
    const Alliance& ownAlliance = *client.alliance.UserAlliance();
    // With the last member the alliance ends as well, so that is said instead of the warning that
    // it would lose its house with one member less.
    const bool isLastMember = membersOf(ownAlliance).size() == 1;
    const std::string warning =
        key_LeaveAllianceMessage() + (isLastMember ? " " + key_LeaveAsLastMessage() : "") +
        warnOfOfficeLoss(ownAlliance, *client.alliance.ownMembership(), /*leavesAlliance=*/true);
    const SenateGods house = client.alliance.getUserHouse();
    // The rest is about the house, its prizes and the city, and concerns nobody whose alliance has
    // no house.
    if (house == SenateGods::none) return warning;
    return warning + " " + fill(key_LeaveHouseToo(), {getHouseNameFull(house)}) + warnOfCitysHouse(client) + " " +
           key_PrizesTakeAWeek() + " " + key_WeekBeginsAnew() +
           (isLastMember ? "" : " " + warnOfHouseLoss(client, ownAlliance));
}

std::vector<PnlAlliance::FootButton> PnlAlliance::footButtons()
{
    std::vector<FootButton> buttons;
    const Views view = m_views.shown()->type;
    if (view == houses || view == houseDetails || view == houseManagement)
        buttons.push_back({Loc::Tooltips::key_MainUIGloryRankingsButtonTitle(),
                           [this] {
                               // DestroyPanel() has to come second, because the call before it
                               // still reaches `client` through this panel.
                               client.scenes.OpenEpochsScreenScene();
                               DestroyPanel();
                           },
                           /*isOrder=*/false});
    if (!client.user.isWorldEnded) addLeaveButtons(buttons);
    return buttons;
}

void PnlAlliance::addLeaveButtons(std::vector<FootButton>& buttons)
{
    const Action refresh = refreshAction();
    const Views view = m_views.shown()->type;
    if (view == yourAlliance) {
        if (client.alliance.canStandDownAsPrinceps())
            buttons.push_back(
                {key_RelinquishPrincepRole(), [=, this] {
                     // Worked out at the tap and not when the button is made, so it names the
                     // office that the player holds then.
                     const std::string officeLoss =
                         warnOfOfficeLoss(*client.alliance.UserAlliance(), *client.alliance.ownMembership(),
                                          /*leavesAlliance=*/false);
                     ui::warnFirst(*this, key_AlliancePrincepRelinquishRoleMessage() + officeLoss, [=, this] {
                         client.alliance.changeAllianceMemberStatus(client.user.userID, StandDownAsPrinceps, lifetime,
                                                                    refresh);
                     });
                 }});
        buttons.push_back({key_LeaveAlliance(), [=, this] {
                               ui::warnFirst(*this, leaveWarning(), [=, this] {
                                   // After the answer the player has no alliance to look at, so
                                   // the list of alliances takes the place of this view, unless
                                   // the player has already gone elsewhere.
                                   client.alliance.leaveAlliance(lifetime, replaceAfterAnswer({showAllAlliances}));
                               });
                           }});
    }
    const bool isHouseView = view == houseDetails || view == houseManagement;
    // Viewers have nothing to leave here. The check also protects the next line, which needs the
    // player to have an alliance.
    if (!isHouseView || roleInHouse(client, shownHouse()) == HouseRole::Viewer) return;
    const int32_t allianceID = client.alliance.UserAlliance()->AllianceID;
    if (client.alliance.canStandDownAsDux())
        buttons.push_back({key_RelinquishDuxRole(), [=, this] {
                               ui::warnFirst(*this, key_HouseDuxRelinquishRoleMessage(), [=, this] {
                                   client.alliance.ChangeHouseMemberStatus(allianceID, StandDownAsDux, lifetime,
                                                                           refresh);
                               });
                           }});
    buttons.push_back(
        {key_LeaveHouseButton(), [=, this] {
             // Leaving goes through joinHouse(), with kLeaveHouse in place of a house. As the
             // Princeps stays in the alliance, the warning names the office in the house but not
             // the one in the alliance.
             ask({.heading = key_RemoveAllianceFromHouseHeading(),
                  .textAbove = key_RemoveYourAllianceFromHouseMessage1() +
                               warnOfOfficeLoss(*client.alliance.UserAlliance(), *client.alliance.ownMembership(),
                                                /*leavesAlliance=*/false) +
                               " " + key_PrizesTakeAWeek() + warnOfCitysHouse(client),
                  .textBelow = key_RemoveYourAllianceFromHouseMessage2(),
                  .action = [=, this] { client.alliance.joinHouse(kLeaveHouse, lifetime, refresh); }});
         }});
}

void PnlAlliance::fillSideBar()
{
    const Views tabView = tabOf(m_views.shown()->type);
    QVariantList shownTabs;
    QVariantList buttons;
    int selectedIndex = -1;
    for (const Tab& entry : tabs()) {
        // The number of tabs added so far is the index of this one: before the third is added the
        // list holds 2, so its index is 2. If no tab fits, -1 marks none.
        if (entry.view == tabView) selectedIndex = int(shownTabs.size());
        shownTabs << QVariantMap{
            {"text", entry.text}, {"sprite", entry.sprite}, {"bubble", Text(applicationsText(entry.numApplications))}};
    }
    // Any order about the alliance that is on its way marks these buttons together, whichever was
    // pressed. The one for the rankings sends no order and is exempt.
    for (const FootButton& button : footButtons())
        buttons << QVariantMap{{"text", button.text},
                               {"isSent", button.isOrder && client.deeds.isOnItsWay(Topic::Alliance)}};
    // Runs with each update, so the lists are handed over only if they differ. The selected index
    // follows them, as it counts in the new tabs.
    m_sideBar.setIfDifferent("tabs", shownTabs);
    m_sideBar.setIfDifferent("buttons", buttons);
    m_sideBar.set("selectedIndex", selectedIndex);
}
