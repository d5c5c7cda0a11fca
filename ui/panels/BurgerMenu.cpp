#include "ui/panels/BurgerMenu.h"

#include "loc/LocalizationManager.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Login.h"
#include "ui/ways/Politics.h"
#include "ui/ways/Scenes.h"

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
    const auto& toLogin = canvas.to<ways::Login>();
    const auto& toPolitics = canvas.to<ways::Politics>();
    const auto& toScenes = canvas.to<ways::Scenes>();
    setScene(m_epochs, "MainUIGloryRankingsButton", toScenes.OpenEpochsScreenScene);
    setScene(m_senate, "MainUISenateButton", toScenes.OpenSenateScene);
    setScene(m_city, "MainUISuburbButton", toScenes.OpenShardScene);
    setScene(m_empire, "MainUIEmpireMapButton", toScenes.OpenEmpireMap);
    setEntry(m_alliance, "MainUIHousesAlliancesButton", toPolitics.OpenAlliancePanel);
    setEntry(m_leaderboards, "MainUILeaderboardButton", toPolitics.OpenLeaderboardsPanel);
    setEntry(m_settings, "MainUISettingsMenuButton", toLogin.OpenSettingsPanel);
    m_locate.onClick([this] {
        if (m_locateAction) m_locateAction();
    });
    setTexts(Button(m_menu, "btnMenu"), "MainUIClosedBurgerMenuButton");
    layOut();
}

void BurgerMenu::setScene(const Button& button, const char* texts, const Way<>& way)
{
    setTexts(button, texts);
    button.onClick([this, button, &way] {
        way();
        // The next screen comes up meanwhile; a second tap would turn back at once.
        for (const auto& scene : {m_epochs, m_senate, m_city, m_empire}) {
            scene.set("wait", 0.0);
            scene.tween("wait", 1.0, buttonTimeoutTime);
        }
    });
}

void BurgerMenu::setEntry(const Button& button, const char* texts, const Way<>& way)
{
    setTexts(button, texts);
    button.onClick([&way] { way(); });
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
    const auto& toLogin = canvas.to<ways::Login>();
    const auto& toPolitics = canvas.to<ways::Politics>();
    const auto& toScenes = canvas.to<ways::Scenes>();
    const auto shown = [](const Button& button, bool isShown) { button.set("shown", isShown); };
    shown(m_epochs, toScenes.OpenEpochsScreenScene && !m_isFeedIn && m_screen != Screen::Epochs);
    shown(m_senate, toScenes.OpenSenateScene && !m_isFeedIn && m_screen != Screen::Senate);
    shown(m_city, toScenes.OpenShardScene && m_screen != Screen::City);
    shown(m_empire, toScenes.OpenEmpireMap && m_screen != Screen::Empire);
    shown(m_alliance, toPolitics.OpenAlliancePanel && !m_isFeedIn);
    shown(m_leaderboards, toPolitics.OpenLeaderboardsPanel && !m_isFeedIn);
    shown(m_locate, bool(m_locateAction));
    shown(m_settings, bool(toLogin.OpenSettingsPanel));
}

void BurgerMenu::setEpochReward(bool isWaiting) const
{
    m_epochs.set("bubbleFace", QColor(255, 0, 0));
    m_epochs.set("bubble", isWaiting ? "!" : "");
}

}
