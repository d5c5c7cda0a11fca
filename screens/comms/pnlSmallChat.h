#pragma once

#include "base/Settings.h"
#include "model/records/Messages.h"
#include "ui/BehaviourPanel.h"
#include "ui/ProfilePanelEnums.h"

/// The latest lines of the chat, over the city's map.
class pnlSmallChat : public ui::Panel<"comms/pnlSmallChat"> {
public:
    using Panel::Panel;
    void Init();
    /// Shows the panel, or hides it if the player's setting is AlwaysClosed or the world has ended.
    void UpdateChatPopupSetting();

    static constexpr const char* kPopupSetting = "ChatPopup";
    static ui::ChatPopupSettingEnum popupSetting(const Settings& settings);

private:
    void UpdateChat();
    void showOnEmpireMap(const ChatEntry& line) const;
    void ShouldShow(bool isShown) const { root.set("shown", isShown); }
    void hideIfOld();

    // Of the newest line
    int64_t m_newestID = -1;
    DateTime m_newestTime;
};
