#pragma once

#include "ui/BehaviourPanel.h"

/// Settings for this machine, and in a world the buttons to leave it.
class PnlSettings : public ui::Panel<"login/PnlSettings"> {
public:
    using Panel::Panel;
    static constexpr bool kOutlivesWorld = true;
    void Init();

private:
    void setUpLanguages();
    void setUpWindow();
    void showResolutions();
    void setUpSliders();
    void showVolumes(bool hasEffects);
    void setUpToggles();
    void setUpWorld();
    std::string describeWorld() const;
    /// Shows the game's version and the time, here and in UTC.
    void UpdateServerTimeText();
    void ChangeLanguageDropdownSelection(int language);

    Choice m_language{content, "rowLanguage/languageDropdown"};
    Choice m_screenMode{content, "rowScreenMode/fullscreenDropdown"};
    Choice m_resolution{content, "rowResolution/resolutionDropdown"};
    Toggle m_effects{content, "tglSoundEffects"};
    Toggle m_tooltips{content, "tglTooltips"};
    Toggle m_shadows{content, "tglQuality"};  // shadows in battles; the setting is called "Quality"
    Button m_switchWorld{content, "btnSwitchWorld"};
    Button m_logout{content, "btnLogout"};
    Button m_exitGame{content, "btnExitGame"};
    Button m_account{content, "btnAccountDetails"};
    Button m_deletion{content, "btnAccoutDeletion"};
    Label m_world{content, "txtWorld"};
    Label m_time{content, "txtServerTime"};
    std::vector<int> m_languages;  // available languages, as offsets in the table of texts
};
