#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/Search.h"

/// Finds a player by a part of the name, and forwards a report to that player.
class SubPnlUsernameSearch : public ui::Panel<"comms/SubPnlUsernameSearch"> {
public:
    using Panel::Panel;
    void Init(int64_t reportID, Action onFinished);

private:
    void ShowSearchResults(const QString& text);
    void Send(int hit) const;

    ui::Search m_search{root, "usernameInputField"};
    std::vector<std::string> m_names;
    int64_t m_reportID = -1;
    Action m_onFinished;
};
