#include "ui/panels/BurgerMenu.h"

#include "loc/LocalizationManager.h"
#include "ui/UICanvasManager.h"

namespace ui {
namespace {

constexpr double buttonTimeoutTime = 1.3;  // seconds between two changes of the screen

void setTexts(const Button& button, const std::string& name)
{
    button.setHint(LocalizationManager::GetTranslation("Tooltips/key_" + name + "Title"),
                   LocalizationManager::GetTranslation("Tooltips/key_" + name + "Body"));
}

}

void BurgerMenu::Init()
{
    const auto& to = canvas.openers;
    setScene(m_epochs, "MainUIGloryRankingsButton", to.OpenEpochsScreenScene);
    setScene(m_senate, "MainUISenateButton", to.OpenSenateScene);
    setScene(m_city, "MainUISuburbButton", to.OpenShardScene);
    setScene(m_empire, "MainUIEmpireMapButton", to.OpenEmpireMap);
    setEntry(m_alliance, "MainUIHousesAlliancesButton", to.OpenAlliancePanel);
    setEntry(m_leaderboards, "MainUILeaderboardButton", to.OpenLeaderboardsPanel);
    setEntry(m_settings, "MainUISettingsMenuButton", to.OpenSettingsPanel);
    m_locate.onClick([this] {
        if (m_locateAction) m_locateAction();
    });
    setTexts(Button(m_menu, "btnMenu"), "MainUIClosedBurgerMenuButton");
    layOut();
}

void BurgerMenu::setScene(const Button& button, const char* texts, const Opener<>& opener)
{
    setTexts(button, texts);
    button.onClick([this, button, &opener] {
        opener();
        // The next screen comes up meanwhile; a second tap would turn back at once.
        for (const auto& scene : {m_epochs, m_senate, m_city, m_empire}) {
            scene.set("wait", 0.0);
            scene.tween("wait", 1.0, buttonTimeoutTime);
        }
    });
}

void BurgerMenu::setEntry(const Button& button, const char* texts, const Opener<>& opener)
{
    setTexts(button, texts);
    button.onClick([&opener] { opener(); });
}

void BurgerMenu::SetupButtonsForShardScene() { setUp(Screen::City, true); }
void BurgerMenu::SetupButtonsForEmpireScene(bool canLocate) { setUp(Screen::Empire, canLocate); }
void BurgerMenu::SetupButtonsForSenateScene() { setUp(Screen::Senate, true); }
void BurgerMenu::SetupButtonsForEpochsScreenScene() { setUp(Screen::Epochs, false); }

void BurgerMenu::setUp(Screen screen, bool canLocate)
{
    m_screen = screen;
    static constexpr const char* kLocate[] = {"MainUILocateForumButton", "EmpireMainUILocateLegion",
                                              "SenateUILocateInSenate", nullptr};
    if (const char* texts = kLocate[int(screen)]) setTexts(m_locate, texts);
    else m_locate.setHint({});
    ShouldLocateButtonBeInteractable(canLocate);
    layOut();
    UnHidePanel();
}

void BurgerMenu::setFeedIn(bool isFeedIn)
{
    m_isFeedIn = isFeedIn;
    layOut();
}

void BurgerMenu::layOut()
{
    const auto& to = canvas.openers;
    const auto shown = [](const Button& button, bool isShown) { button.set("shown", isShown); };
    shown(m_epochs, to.OpenEpochsScreenScene && !m_isFeedIn && m_screen != Screen::Epochs);
    shown(m_senate, to.OpenSenateScene && !m_isFeedIn && m_screen != Screen::Senate);
    shown(m_city, to.OpenShardScene && m_screen != Screen::City);
    shown(m_empire, to.OpenEmpireMap && m_screen != Screen::Empire);
    shown(m_alliance, to.OpenAlliancePanel && !m_isFeedIn);
    shown(m_leaderboards, to.OpenLeaderboardsPanel && !m_isFeedIn);
    shown(m_locate, bool(m_locateAction));
    shown(m_settings, bool(to.OpenSettingsPanel));
}

void BurgerMenu::setEpochReward(bool isWaiting) const
{
    m_epochs.set("bubbleFace", QColor(255, 0, 0));
    m_epochs.set("bubble", isWaiting ? "!" : "");
}

}
