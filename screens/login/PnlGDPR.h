#pragma once

#include "net/AccountEnums.h"
#include "ui/BehaviourPanel.h"

#include <vector>

/// The deletion of the player's account. The request can be cancelled until it is carried out.
class PnlGDPR : public ui::Panel<"login/PnlGDPR"> {
public:
    using Panel::Panel;
    static constexpr bool kOutlivesWorld = true;
    void Init();

private:
    enum class PanelDisplaying {
        none,
        notBeingDeleted,
        deletionNotVerified,
        deletionVerified,
        confirmDelete,
        cancelDelete
    };
    struct View {
        std::string heading;
        std::string sprite;
        std::string message;
        std::vector<std::string> notes;
        bool isDangerous = false;  // this view can lead to the deletion
    };

    void GetEraseStatus();
    void DisplayTopLevelPanel();
    void show(PanelDisplaying view);
    void show(const View& view);
    enum class Danger { None, LeadsToDeletion };  // such a button is red
    void UpdateBTN1(const std::string& text, Action action, Danger danger = Danger::None);
    /// Without a text, the button is hidden.
    void UpdateBTN2(const std::string& text = {}, Action action = {});
    enum class AfterAnswer { ShowStatus, Close };
    /// Sends a request that changes the deletion's status, and then loads the new status.
    void send(ProfileCommands command, AfterAnswer afterAnswer = AfterAnswer::ShowStatus);
    void UpdateResendVerificationButton();
    void UpdateTimeRemainingUntilDeletionText();
    void countDown();

    PanelDisplaying m_displaying = PanelDisplaying::none;

    Label m_message{content, "txt/txtWhat"};
    Button m_first{content, "bottomButtons/btn1"};
    Button m_second{content, "bottomButtons/btn2"};
};
