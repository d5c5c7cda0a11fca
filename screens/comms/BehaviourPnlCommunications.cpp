/*
 * Runs the communications panel: a column of side buttons and an area that shows one view at a
 * time. Side buttons go through open(), which also forgets the way back, while steps inside a
 * task, such as letter, answer and recipients, are added to m_views so that the back button can
 * undo them. draw() fills the area for a view and lights the matching button. The views for
 * writing share `draft`; m_originalDraft keeps the state it started from, and MailDrafts stores
 * the changed version between visits.
 */
#include "screens/comms/BehaviourPnlCommunications.h"

#include "base/Texts.h"
#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/comms/CityChat.h"
#include "client/comms/PlayerMail.h"
#include "client/comms/ReportNews.h"
#include "client/player/ClientUserData.h"
#include "client/politics/PlayerAlliance.h"
#include "client/scenes/SceneUpdater.h"
#include "loc/texts/General.h"
#include "loc/texts/Refusals.h"
#include "model/actions/SendMail.h"
#include "model/rules/GameSettings.h"
#include "screens/comms/PnlBlockedUsers.h"
#include "screens/comms/PnlComposeMail.h"
#include "screens/comms/PnlMailList.h"
#include "screens/comms/PnlReadMail.h"
#include "screens/comms/PnlReports.h"
#include "screens/comms/SearchPanel.h"
#include "screens/comms/SubPnlChat.h"
#include "screens/comms/SubPnlSettings.h"
#include "ui/Colours.h"
#include "ui/Descriptions.h"
#include "ui/HeldInput.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Comms.h"

using namespace Loc::General;

namespace {

constexpr auto kMailPause = 1min;  // between two requests for new mail
// The longest quotation in an answer, in characters. The player can fill the rest of MAX_MAIL_BODY_LENGTH.
constexpr int kQuotedCharacters = 666;

// Letters to a group get a fixed text, and `names` is ignored for them. Other kinds list the names
// separated by commas; without names the text is empty.
std::string describeRecipients(MailType kind, std::span<const std::string> names)
{
    switch (kind) {
    case MailType::Alliance: return key_AllAllianceMembers();
    case MailType::HouseAll: return key_AllHouseMembers();
    case MailType::HousePrinceps: return key_AllHousePrinceps();
    default: break;
    }
    std::string text;
    for (const std::string& name : names) addPart(text, ", ", name);
    return text;
}

}

// Counts UTF-16 units, of which an emoji takes two. For "a" and an emoji, a count of 2 would cut
// the emoji in half; the lone first half is dropped and "a" remains. The result can therefore be
// one unit shorter than `count`. The check for an empty text must come first, as back() needs a
// character.
ui::Text firstCharacters(const ui::Text& text, int count)
{
    ui::Text first = text.left(count);
    if (!first.isEmpty() && first.back().isHighSurrogate()) first.chop(1);
    return first;
}

void BehaviourPnlCommunications::Init(ui::Panels page)
{
    heading.setText(key_Communications());
    // The reports would lie over this panel.
    canvas.fadeAway<PnlReports>();
    const auto addButton = [this](const char* name, const std::string& hintName, Action openView) {
        const Toggle toggle = AddToggleButtonToSide(name, [this, openView = std::move(openView)](bool isOn) {
            // The button also reports being switched off, which happens whenever another one is
            // switched on. Only switching on may open a view.
            if (!isOn) return;
            // Has to happen before openView(), which closes the search panel and with it a choice
            // not yet stored.
            if (const auto* recipients = canvas.find<SearchPanel>()) recipients->keepChoice();
            openView();
        });
        toggle.setHint(ui::wholeTooltip("CommsPanel" + hintName));
    };
    addButton("Chat", "CityChat", [this] { open(Kind::Chat); });
    addButton("Mail", "Inbox", [this] { open(Kind::Mail); });
    // With a letter open the Mail button is already on, so a tap doesn't switch it and the
    // function given to addButton() isn't enough.
    GetToggleButtonFromSide("Mail").on("clicked()", [this] {  // leaves a letter, although the button is on already
        if (m_views.shown()->kind == Kind::Letter) leaveLetter();
    });
    addButton("Compose", "ComposeMessage", [this] {
        // Starting from an empty letter brings back an unfinished one that was kept for it.
        startDraft({});
        open(Kind::Compose);
    });
    addButton("Reports", "Reports", [this] {
        canvas.to<ui::ways::Comms>().OpenReportsPanel();
        FadeAwayAndDestroyPanel();
    });
    addButton("Block", "BlockedPlayers", [this] { open(Kind::Blocked); });
    addButton("Settings", "NotificationSettings", [this] { open(Kind::Settings); });
    const Shard* shard = client.shards.playingShard();
    // Chat needs a current city in which the player is present. Otherwise the button is disabled
    // and its hint tells the reason.
    const bool hasChat = shard && client.user.cities.isUserShard(shard->ShardID);
    const Toggle chat = GetToggleButtonFromSide("Chat");
    chat.enable(hasChat);
    if (!hasChat) chat.set("reasonInHint", Loc::Refusals::key_NO_SHARD_PRESENCE());
    GetToggleButtonFromSide("Reports").enable(!client.scenes.IsInSenateScene());

    onChange({Topic::Mail, Topic::Chat, Topic::Reports, Topic::Settings}, [this] { UpdateNotifications(); });
    onChange({Topic::Mail}, [this] {
        const auto& view = m_views.shown();  // the letter on the screen may have been deleted
        if (view && view->kind == Kind::Letter && !client.mail.find(view->mailID)) leaveLetter();
    });
    UpdateNotifications();
    // Must precede the choice of the page, as the compose view works on `draft`.
    startDraft({});
    // A request for chat where there is none falls through to the list of letters.
    if (page == ui::Panels::chat && hasChat) open(Kind::Chat);
    else if (page == ui::Panels::compose) open(Kind::Compose);
    else if (page == ui::Panels::settings) open(Kind::Settings);
    else open(Kind::Mail);
    // Asks for new mail only while the list is on the screen. draw() makes the first request
    // itself, so this covers the time after it.
    every(kMailPause, [this] {
        if (const auto& view = m_views.shown(); view && view->kind == Kind::Mail) client.mail.updateUserMail();
    });
}

// Views without a button of their own belong to the one they are reached from: recipients to
// Compose, a letter to Mail. The return after the switch is for values outside the enumeration.
const char* BehaviourPnlCommunications::sideButtonOf(Kind kind)
{
    switch (kind) {
    case Kind::Chat: return "Chat";
    case Kind::Blocked: return "Block";
    case Kind::Settings: return "Settings";
    case Kind::Compose:
    case Kind::Recipients: return "Compose";
    case Kind::Mail:
    case Kind::Letter: return "Mail";
    }
    return "";
}

/// Opens a view from a side button. The back button has no views to return to then.
void BehaviourPnlCommunications::open(Kind kind)
{
    m_views.show({kind});
    m_views.forget();
}

void BehaviourPnlCommunications::draw(const View& view)
{
    // Empties the area first, so that two views never share it.
    canvas.closeIn(m_viewArea);
    GetToggleButtonFromSide(sideButtonOf(view.kind)).setOn(true);  // switches off the others; only a tap opens a view
    switch (view.kind) {
    case Kind::Chat: canvas.openIn<SubPnlChat>(m_viewArea); break;
    case Kind::Mail:
        canvas.openIn<PnlMailList>(m_viewArea, *this);
        client.mail.updateUserMail();
        break;
    case Kind::Letter:
        // The view holds only the letter's ID, so the letter is looked up on each drawing, also
        // when the player comes back from an answer.
        if (const MailItem* letter = client.mail.find(view.mailID))
            canvas.openIn<PnlReadMail>(m_viewArea, *this, *letter);
        else leaveLetter();  // deleted while the player was writing an answer
        break;
    case Kind::Compose: canvas.openIn<PnlComposeMail>(m_viewArea, *this); break;
    case Kind::Recipients:
        canvas.openIn<SearchPanel>(m_viewArea, *this);
        // Asks before chosen recipients are lost.
        SetBackButtonListener([this] { ui::leaveSafely(*this, [this] { m_views.goBack(); }); });
        break;
    case Kind::Blocked: canvas.openIn<PnlBlockedUsers>(m_viewArea); break;
    case Kind::Settings: canvas.openIn<SubPnlSettings>(m_viewArea); break;
    }
}

void BehaviourPnlCommunications::UpdateNotifications() const
{
    const auto markNews = [this](const char* name, bool hasNews, const char* colour) {
        const Toggle toggle = GetToggleButtonFromSide(name);
        toggle.set("bubbleFace", colour);
        toggle.setBubble(hasNews ? "!" : "");
    };
    markNews("Chat", client.chat.hasNews(), "#0050b4");
    markNews("Mail", client.mail.hasNews(), ui::kUrgent);
    markNews("Reports", hasWantedReports(client), ui::kNews);
}

// ---- Letters

void BehaviourPnlCommunications::read(int64_t mailID) { m_views.show({Kind::Letter, mailID}); }

// Fetches the version kept earlier for a letter with the same start, under the key of the current
// user. The unchanged start is remembered, as keepDraft() needs it to find the entry and to tell
// whether anything has changed.
void BehaviourPnlCommunications::startDraft(const LetterDraft& letter)
{
    m_originalDraft = letter;
    draft = canvas.to<MailDrafts>().find(client.user.settingsKey(), letter);
}

void BehaviourPnlCommunications::keepDraft() const
{
    canvas.to<MailDrafts>().keep(client.user.settingsKey(), m_originalDraft, draft);
}

// Starts a letter with given content, such as an answer. It is shown on top of the current view,
// so the back button returns there.
void BehaviourPnlCommunications::write(LetterDraft letter)
{
    letter.title = firstCharacters(letter.title, GameSettings::MAX_MAIL_TITLE_LENGTH).toStdString();
    letter.body = firstCharacters(letter.body, kQuotedCharacters).toStdString();
    // Follows the shortening, so that the shortened text counts as the original. Otherwise the cut
    // alone would look like a change by the player.
    startDraft(letter);
    m_views.show({Kind::Compose});
}

void BehaviourPnlCommunications::chooseRecipients() { m_views.show({Kind::Recipients}); }

void BehaviourPnlCommunications::addressToAll(MailType kind)
{
    const Alliance* ownAlliance = client.alliance.UserAlliance();
    draft.kind = kind;
    draft.allianceID = idOf(ownAlliance);
    // Only letters to a house carry one; for the others a house from an earlier choice is reset.
    draft.house = SendMail::isForHouse(kind) ? client.alliance.getUserHouse() : SenateGods::none;
    // Names chosen before would otherwise stay in a letter that now goes to a whole group.
    draft.recipients.clear();
    onRecipientsChosen();
}

// Goes back instead of opening Compose, which would forget the earlier views. From letter,
// compose, recipients the player returns to compose and can still go back to the letter.
void BehaviourPnlCommunications::onRecipientsChosen()
{
    keepDraft();
    m_views.goBack();
}

void BehaviourPnlCommunications::leaveLetter() { open(Kind::Mail); }

void BehaviourPnlCommunications::onLetterSent()
{
    draft = m_originalDraft;
    keepDraft();  // removes the stored draft: only changed ones are kept
    startDraft({});
    // m_onFinished is set only by writeTo(). Without it the panel stays open and shows the list.
    if (!m_onFinished) return open(Kind::Mail);
    FadeAwayAndDestroyPanel(/*before=*/{}, m_onFinished);
}

// Uses the panel for one letter to one player: the side buttons are hidden, and the panel closes
// after sending or going back.
void BehaviourPnlCommunications::writeTo(const std::string& name, Action onFinished)
{
    // Replaces the empty draft that Init() has started. The name is part of the letter's start, so
    // a draft kept for one player doesn't turn up for another.
    startDraft({.recipients = {name}, .hasFixedRecipients = true});
    // Without a function, onLetterSent() would open the list of letters instead of closing the panel.
    m_onFinished = onFinished ? std::move(onFinished) : [] {};
    open(Kind::Compose);
    heading.setText(key_ComposeMail());
    ShouldShowSideButtons(false);
    // Leaving without sending runs the same function as sending, so the caller is told in both
    // cases but not which one it was.
    SetBackButtonListener([this] { FadeAwayAndDestroyPanel(/*before=*/{}, m_onFinished); });
}

std::string BehaviourPnlCommunications::recipientsText() const
{
    return describeRecipients(draft.kind, draft.recipients);
}

std::string BehaviourPnlCommunications::recipientsOf(const MailItem& letter)
{
    // Uses the same rule as for drafts, so a letter to a whole alliance shows the group and not
    // its single names.
    return describeRecipients(letter.messageType, elementsOf(letter.ccUserNames));
}
