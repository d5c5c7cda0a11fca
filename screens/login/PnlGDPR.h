#pragma once

#include "model/rules/AccountEnums.h"
#include "ui/BehaviourPanel.h"
#include "ui/LoginPanelEnums.h"

#include <vector>

/// The deletion of the player's account. The request can be cancelled until it is carried out.
class PnlGDPR : public ui::Panel<"login/PnlGDPR"> {
public:
    using Panel::Panel;
    static constexpr bool kOutlivesWorld = true;
    void Init();

private:
    using PanelDisplaying = ui::PanelDisplaying;
    struct Contents {
        std::string heading;
        std::string sprite;
        std::string message;
        std::vector<std::string> notes;
        bool isDangerous = false;  // the view can lead to the deletion
    };

    /// Asks the server for the status of the deletion, then shows it.
    void GetEraseStatus();
    /// Shows the view for the last known status of the deletion.
    void DisplayTopLevelPanel();
    void show(PanelDisplaying view);
    void fill(const Contents& contents);
    enum class Danger { None, LeadsToDeletion };  // a button that leads to the deletion is red
    void UpdateBTN1(const std::string& text, Action action, Danger danger = Danger::None);
    /// Without a text, the button is hidden.
    void UpdateBTN2(const std::string& text = {}, Action action = {});
    enum class AfterAnswer { ShowStatus, Close };
    /// Sends a request about the deletion, then loads its new status and shows it or closes the panel.
    void send(ProfileCommands command, AfterAnswer afterAnswer = AfterAnswer::ShowStatus);
    void UpdateResendVerificationButton();
    void UpdateTimeRemainingUntilDeletionText();
    void countDown();

    PanelDisplaying m_displaying = PanelDisplaying::none;

    Label m_message{content, "txt/txtWhat"};
    Button m_first{content, "bottomButtons/btn1"};
    Button m_second{content, "bottomButtons/btn2"};
};
