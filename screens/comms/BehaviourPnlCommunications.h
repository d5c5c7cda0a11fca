#pragma once

#include "model/records/Messages.h"
#include "screens/comms/MailDrafts.h"
#include "ui/BehaviourPanel.h"
#include "ui/ProfilePanelEnums.h"
#include "ui/ViewsSeen.h"

/// Returns the first `count` characters of a text. An emoji counts as two characters and is never cut in half.
ui::Text firstCharacters(const ui::Text& text, int count);

/// The panel for mail and chat. Side buttons change the view.
class BehaviourPnlCommunications : public ui::Panel<"comms/BehaviourPnlCommunications"> {
public:
    using Panel::Panel;
    void Init(ui::Panels page);
    /// Opens a new letter to this player only. `onFinished` is called after sending, and by the back button.
    void writeTo(const std::string& name, Action onFinished);

    // ---- For the views
    void read(int64_t mailID);
    /// Opens the form for a letter. Texts that are too long are cut.
    void write(LetterDraft draft);
    void chooseRecipients();
    /// Addresses the letter to the player's whole alliance or house, and returns to the form.
    void addressToAll(MailType kind);
    /// Stores the draft with its new recipients and returns to the form.
    void onRecipientsChosen();
    /// Returns to the list of letters.
    void leaveLetter();
    void onLetterSent();

    LetterDraft draft;  // the letter in the form
    /// Stores the draft; called after each change.
    void keepDraft() const;
    /// The draft before the player's changes.
    const LetterDraft& originalDraft() const { return m_originalDraft; }
    ui::listDisplay mailTab{};  // the list of letters that was last open
    /// Returns the recipients: "Livia Drusilla, Gaius Marius" or "All alliance members".
    std::string recipientsText() const;
    static std::string recipientsOf(const MailItem& letter);

private:
    enum class Kind { Chat, Mail, Letter, Compose, Recipients, Blocked, Settings };
    struct View {
        Kind kind = Kind::Mail;
        int64_t mailID = -1;  // for Kind::Letter
        bool operator==(const View&) const = default;
    };
    static const char* sideButtonOf(Kind kind);
    void open(Kind kind);
    void startDraft(const LetterDraft& letter);
    void draw(const View& view);
    void UpdateNotifications() const;

    Item m_viewArea{content, "SubPnlPlacementRect"};
    LetterDraft m_originalDraft;
    Action m_onFinished;  // the one given to writeTo(); empty for other letters
    ui::ViewsSeen<View> m_views{*this, [this](const View& view) { draw(view); }};
};
