#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/ways/Way.h"

namespace ui {

/// The ways between the screens, and a row that slides out with the alliance, the rankings, the way home and the
/// settings. It stays open in the city, on the empire map, in the senate and on the glory screen; each lays it out when
/// it starts. A way that this build lacks has no button.
class BurgerMenu : public Panel<"ui/BurgerMenu"> {
public:
    using Panel::Panel;
    void Init();

    void SetupButtonsForShardScene();
    /// Without a legion of the player's city on the map there is nothing to locate.
    void SetupButtonsForEmpireScene(bool canLocate);
    void SetupButtonsForSenateScene();
    void SetupButtonsForEpochsScreenScene();

    /// What "locate" finds depends on the screen.
    void setLocate(Action action) { m_locateAction = std::move(action); }
    void ShouldLocateButtonBeInteractable(bool canLocate) const { m_locate.enable(canLocate); }
    /// Newcomers on their island see neither senate nor rankings, glory nor alliances.
    void setFeedIn(bool isFeedIn);
    void setEpochReward(bool isWaiting) const;

    void OpenMenu(bool isOpen) const { m_menu.set("open", isOpen); }
    void FadeIn() { UnHidePanel(); }
    void FadeOut() { HidePanel(); }

private:
    enum class Screen { City, Empire, Senate, Epochs };
    void setUp(Screen screen, bool canLocate);
    void setScene(const Button& button, const char* texts, const Way<>& way);
    void setEntry(const Button& button, const char* texts, const Way<>& way);
    void layOut();

    Item m_menu{root, "menu"};
    Button m_epochs{m_menu, "btnEpochsScene"};
    Button m_senate{m_menu, "btnSenateScene"};
    Button m_city{m_menu, "btnShardScene"};
    Button m_empire{m_menu, "btnEmpireScene"};
    Button m_alliance{m_menu, "btnAlliance"};
    Button m_leaderboards{m_menu, "btnLeaderboards"};
    Button m_locate{m_menu, "btnLocate"};
    Button m_settings{m_menu, "btnSettings"};

    Screen m_screen = Screen::City;
    bool m_isFeedIn = false;
    Action m_locateAction;
};

}
