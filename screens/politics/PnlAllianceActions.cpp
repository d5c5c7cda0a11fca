// The player's actions in PnlAlliance, and the questions that come before them.
#include "screens/politics/PnlAlliance.h"

#include "client/Act.h"
#include "client/empire/EmpireVillages.h"
#include "client/politics/PlayerAlliance.h"
#include "loc/GodTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/texts/AlliancesPanel.h"
#include "loc/texts/General.h"
#include "model/actions/AllianceOffices.h"
#include "model/actions/HouseMembership.h"
#include "ui/Dialogs.h"
#include "ui/PlayerMenu.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

using namespace Loc::AlliancesPanel;
using namespace Loc::General;
using enum ui::AlliancePanelTypes;
using enum AllianceHouseActions;

// An alliance on view comes first: the views of houses count only if shownAlliance() finds none.
// In any view other than the two named here the press does nothing.
void PnlAlliance::pressMainButton()
{
    if (const Alliance* shown = shownAlliance()) return apply(*shown);
    if (m_views.shown()->type == houseDetails || m_views.shown()->type == houseManagement)
        ShowPanel({housePendingApplications});
}

// Sends the same order whether the player joins or applies; what came of it is read from the
// client's data once the answer is there. A question comes first only if the order would replace
// an application to another alliance.
void PnlAlliance::apply(const Alliance& shown)
{
    const int32_t appliedID = client.alliance.allianceIDAppliedTo();
    // Captures the ID rather than the reference, since the order may go out long after this call
    // has returned, when the player has answered the question.
    const auto send = [this, id = shown.AllianceID] {
        // replaceAfterAnswer() runs here, as the order is sent, so it refers to the view in which
        // the player gave it. If the answer brings no membership, as after a mere application,
        // UserAlliance() is null and the view stays.
        client.alliance.joinAlliance(id, lifetime, [this, showAlliance = replaceAfterAnswer({yourAlliance})] {
            if (client.alliance.UserAlliance()) showAlliance();
        });
    };
    // An open alliance takes the player at once, without an application.
    const bool replacesApplication =
        appliedID != -1 && appliedID != shown.AllianceID && shown.entryRules != AllianceEntryRules::Open;
    // With an application to alliance 7 pending, a press on alliance 7 itself is sent at once, and
    // so is one on an open alliance 9. A press on alliance 9 with other entry rules asks first. An
    // appliedID of -1 stands for no application.
    if (replacesApplication) ui::warnFirst(*this, key_ApplyingToAllianceWhileHavingPendingApplicatio(), send);
    else send();
}

void PnlAlliance::JoinShownHouse()
{
    // The god is read from the page's own control, not from the view's record, so the order
    // concerns the house that the page shows at the moment of the press.
    const auto god = SenateGods(m_houses.value("god").toInt());
    const auto send = [this, god] {
        // There are two outcomes after the answer. If the player's house is now set, the alliance
        // took effect in it and its view opens. Otherwise the request is still pending, and a
        // popup with a single button offers the way to the applications.
        client.alliance.joinHouse(houseIDOf(god), lifetime, [this, showAlliance = replaceAfterAnswer({yourAlliance})] {
            if (client.alliance.getUserHouse() != SenateGods::none) return showAlliance();
            if (m_views.shown()->type != joinHouse) return;  // the player has turned to another view
            ask({.heading = key_InvitationPendingHeading(),
                 .textAbove = key_InvitationPendingBody1(),
                 .textBelow = key_InvitationPendingBody2(),
                 .yes = key_InvitesAndApplicationsButton(),
                 .isDangerous = false,
                 .action = [this] { replaceView({officialsApplications}); }});
        });
    };
    // The rules for instant acceptance are tested before sending, because in that case the answer
    // already makes the alliance a member and the question would come too late.
    if (!acceptsAtOnce(client.things.alliances, god, client.deeds.moment()))
        return send();  // an application, which can be withdrawn
    ask({.heading = key_JoinAHouseHeading(),
         .textAbove = key_JoinHouseMessage(),
         .textBelow = key_RemoveYourAllianceFromHouseMessage2(),
         .name = getHouseNameFull(god),
         .isDangerous = false,
         .action = send});
}

void PnlAlliance::openProfile(int64_t userID) const { canvas.to<ui::ways::Profile>().OpenPlayer(userID); }

// Opens the menu only if three things hold: the list is that of the player's own alliance, the
// player is its Princeps or a deputy, and the row is somebody else's. In all other cases a tap
// leads to the profile.
void PnlAlliance::openMember(const MemberRow& member)
{
    const AllianceMember* ownMembership = client.alliance.ownMembership();
    const Alliance* shown = shownAlliance();
    if (shown != client.alliance.UserAlliance() || !ownMembership || !IsPrincepsOrDeputy(*ownMembership) ||
        member.isOwn)
        return openProfile(member.id);
    // The row is a copy made for display, so the member is looked up again in the alliance. If the
    // data don't hold this ID, no menu opens.
    const AllianceMember* memberData = getMemberData(*shown, member.id);
    if (!memberData) return;
    const PersonCell person = personCell(client, *memberData);
    auto options = ui::optionsAbout(canvas, member.id, client.user.names.nameOf(*memberData));
    // This request only serves to find the reason why an eviction is refused, which the menu entry
    // shows. The order itself is built from the ID and status further down, so both must name the
    // same action.
    const AllianceMemberStatusChangeParams request{
        .allianceID = shown->AllianceID, .targetUserID = member.id, .status = Evicted};
    // Worked out when the menu opens and then copied into the action, as are the person and the
    // ID. The action therefore needs neither the row nor the member's record later on.
    const std::string houseWarning = warnOfHouseLoss(client, *shown);
    options.push_back({.text = key_Evict(),
                       .action =
                           [this, person, houseWarning, id = member.id] {
                               ask({.heading = key_EvictPanelHeading(),
                                    .textAbove = withColon(key_YouAreAboutToRemove()),
                                    .textBelow = key_EvictMessage2() + " " + houseWarning,
                                    .person = person,
                                    .action = [this, id] {
                                        client.alliance.changeAllianceMemberStatus(id, Evicted, lifetime,
                                                                                   refreshAction());
                                    }});
                           },
                       .sprite = "IcnBlock",
                       .reason = client.explain<AllianceMemberStatusChange>(request),
                       .isDangerous = true});
    m_options.SetupPanel(member.person.text, options, member.person.seal);
    m_options.open(m_members);
}

void PnlAlliance::onMemberTicked(const MemberRow& member, bool isTicked)
{
    // The Princeps's own row falls through to the vote below, so a tick there is a vote for
    // oneself. For anybody who votes, removing a tick sends nothing.
    if (client.alliance.isPrinceps() && !member.isOwn) {
        const auto decide = [this, id = member.id, isTicked] {
            client.alliance.changeAllianceMemberStatus(id, isTicked ? PromoteToDeputy : DemoteToMember, lifetime,
                                                       refreshAction());
        };
        // A promotion goes out at once. A demotion takes an office away, so it waits for the
        // answer to a warning.
        if (isTicked) decide();
        else ui::warnFirst(*this, fill(key_DemoteDeputy(), {member.person.text}), decide);
    } else if (isTicked) {
        // The vote outlives this panel: it has an unlimited lifetime, and its callback captures
        // the canvas alone. Capturing the panel here would leave a dangling pointer if the panel
        // were gone before the answer.
        client.alliance.voteForPrinceps(member.id, Lifetime::forever(),
                                        [&canvas = canvas] { ui::ShowNote(canvas, key_VotedSuccessfully()); });
    }
}

void PnlAlliance::manage(const HouseAllianceRow& row)
{
    const Alliance* managed = client.things.alliances.find(int32_t(row.id));
    if (!managed) return;
    const AllianceMember* princeps = GetPrincep(*managed);
    // Stays empty if the alliance has no Princeps. The questions about the office then show the
    // alliance's name in place of a person, so one of the two is filled.
    std::optional<PersonCell> person;
    if (princeps) person = personCell(client, *princeps);
    // Makes an action for a given status. The inner lambda copies the ID and the status, because
    // it runs after the menu and the question, when the locals here are gone.
    const auto changeStatus = [this, id = managed->AllianceID](AllianceHouseActions status) {
        return [=, this] { client.alliance.ChangeHouseMemberStatus(id, status, lifetime, refreshAction()); };
    };
    // This one value picks the question, the status to check and the text of the entry, so that
    // the three agree: a deputy can be demoted, another alliance promoted.
    const bool isDeputy = isDuxDeputy(*managed);
    const HouseMemberStatusChangeParams officeChange{.targetAllianceID = managed->AllianceID,
                                                     .status = isDeputy ? DemoteToMember : PromoteToDeputy};
    const Popup officeQuestion = isDeputy ? Popup{.heading = key_DemoteAllianceToHouseMemberHeading(),
                                                  .textAbove = withColon(key_YouAreAboutToDemote()),
                                                  .textBelow = key_DemotePrincepsToHouseMemberBody2(),
                                                  .person = person,
                                                  .name = person ? Text() : row.name,
                                                  .action = changeStatus(DemoteToMember)}
                                          : Popup{.heading = key_PromoteAllianceToHouseDuxDeputyHeading(),
                                                  .textAbove = withColon(key_YouAreAboutToPromote()),
                                                  .textBelow = key_PromotePrincepsToHouseDeputyBody2(),
                                                  .person = person,
                                                  .name = person ? Text() : row.name,
                                                  .isDangerous = false,
                                                  .action = changeStatus(PromoteToDeputy)};
    const Popup evictionQuestion{.heading = key_RemoveAllianceFromHouseHeading(),
                                 .textAbove = withColon(key_YouAreAboutToRemoveThisAllianceFromYourHouse()),
                                 .textBelow = key_RemoveAnotherAllianceFromHouseMessage2(),
                                 .name = row.name,
                                 .note = withColon(key_AllianceRank(), row.rank),
                                 .action = changeStatus(Evicted)};
    m_options.SetupPanel(
        row.name,
        {{.text = isDeputy ? key_Demote() : key_Promote(),
          .action = [this, officeQuestion] { ask(officeQuestion); },
          .reason = client.explain<HouseMemberStatusChange>(officeChange)},
         {.text = key_Evict(), .action = [this, evictionQuestion] { ask(evictionQuestion); }, .isDangerous = true}});
    m_options.open(m_houseAlliances);
}

// ---- Questions

void PnlAlliance::ask(const Popup& popup)
{
    // The text for Yes decides the form of the popup: left empty, there are two buttons; if given,
    // "no" is empty and one button remains.
    const bool isQuestion = popup.yes.isEmpty();
    QVariantMap question{{"heading", popup.heading},
                         {"textAbove", popup.textAbove},
                         {"textBelow", popup.textBelow},
                         {"name", popup.name},
                         {"note", popup.note},
                         {"yes", isQuestion ? Text(key_Yes()) : popup.yes},
                         {"no", isQuestion ? key_No() : Text()},
                         {"isDangerous", popup.isDangerous}};
    if (popup.person) question.insert("person", ui::valuesOf(*popup.person));
    m_popup.set("question", question);
    m_popup.on("closed()", [this] { ClosePopup(); });
    // The action is copied, since the popup passed in may be a temporary. ClosePopup() has to run
    // before the action: an action may call ask() again, and closing afterwards would wipe out the
    // new question.
    m_popup.onTapped("yes()", [this, action = popup.action] {
        ClosePopup();
        if (action) action();
    });
}

bool PnlAlliance::ClosePopup()
{
    // Must be read before the next line clears it. An invalid value means that no popup is open,
    // so a second call changes nothing and returns false.
    const bool wasOpen = m_popup.value("question").isValid();
    m_popup.set("question", QVariant());
    return wasOpen;
}
