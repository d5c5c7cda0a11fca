#pragma once

#include "screens/comms/LettersBegun.h"
#include "ui/BehaviourPanel.h"
#include "ui/ProfilePanelEnums.h"
#include "ui/ViewsSeen.h"

/// How a text begins. No letter is halved.
std::string firstOf(const std::string& text, int letters);

/// Mail and chat: one frame, whose side buttons lead from view to view.
class BehaviourPnlCommunications : public ui::Panel<"comms/BehaviourPnlCommunications"> {
public:
    using Panel::Panel;
    void Init(ui::Panels page);
    /// To that player alone; `done` runs when the letter has gone, and on Back.
    void writeTo(std::vector<std::string> names, Action done);

    // ---- For the views
    void read(int64_t mailID);
    void write(LetterDraft draft);
    void chooseRecipients();
    void recipientsAreChosen();
    void leaveLetter();
    void letterHasGone();

    LetterDraft draft;
    /// After each change of the draft.
    void keepDraft() const;
    ui::listDisplay mailTab{};
    /// "Livia Drusilla, Gaius Marius" or "All alliance members"
    std::string namesOnDraft() const;
    static std::string addresseesOf(const MailItem& letter);

private:
    enum class Kind { Chat, Mail, Letter, Compose, Recipients, Blocked, Settings };
    struct View {
        Kind kind = Kind::Mail;
        int64_t mailID = -1;
        bool operator==(const View&) const = default;
    };
    static const char* buttonOf(Kind kind);
    void open(Kind kind);
    void begin(const LetterDraft& letter);
    void draw(const View& view);
    void UpdateNotifications() const;
    void lookForMail();

    Item m_place{content, "SubPnlPlacementRect"};
    LetterDraft m_start;  // the draft before anything was written
    Action m_done;        // after a letter that another panel has begun
    ui::ViewsSeen<View> m_views{*this, [this](const View& view) { draw(view); }};
};
