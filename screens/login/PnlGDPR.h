#pragma once

#include "net/AccountEnums.h"
#include "ui/BehaviourPanel.h"

#include <vector>

/// A player may have his account deleted, and may change his mind until it is done.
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
        std::string heading, sprite, message;
        std::vector<std::string> more;
        bool isBad = false;  // it ends in the deletion
    };

    void GetEraseStatus();
    void DisplayTopLevelPanel();
    void show(PanelDisplaying view);
    void show(const View& view);
    void UpdateBTN1(const std::string& text, Action action, bool isBad = false);
    void UpdateBTN2(const std::string& text = {}, Action action = {});
    /// A request that changes how it stands; afterwards the server is asked anew.
    void send(ProfileCommands command, bool closes = false);
    void UpdateResendVerificationButton();
    void UpdateTimeRemainingUntilDeletionText();
    void countDown();

    PanelDisplaying m_displaying = PanelDisplaying::none;

    Label m_message{content, "txt/txtWhat"};
    Button m_first{content, "bottomButtons/btn1"}, m_second{content, "bottomButtons/btn2"};
};
