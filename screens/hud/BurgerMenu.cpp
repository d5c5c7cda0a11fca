/*
 * Wires the buttons once in Setup() and afterwards only changes which of them are shown, and the
 * senate button's texts, in setUpFor(). A tap on a scene button or menu entry first goes through
 * closeForNextPanel(), then opens its target. Whether the menu is open is kept in the item's
 * "isOpen" property alone, so the code reads it there and the hint follows its change signal.
 */
#include "screens/hud/BurgerMenu.h"

#include "client/Client.h"
#include "client/hud/MapButtons.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "ui/Descriptions.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Login.h"
#include "ui/ways/Politics.h"
#include "ui/ways/Scenes.h"
#include "ui/ways/Senate.h"
#include "ui/ways/Store.h"

namespace ways = ui::ways;

namespace {

constexpr auto buttonTimeoutTime = 1.3s;  // in which the button that leads back takes no taps

}

void BurgerMenu::Setup()
{
    // The click actions keep this reference after Setup() has returned, so it has to refer to the
    // client's own object.
    SceneUpdater& scenes = m_canvas.client.scenes;
    const auto setUpSceneButton = [this](const ui::Button& button, const char* textKey, const ui::Action& open) {
        button.setHint(ui::wholeTooltip(textKey));
        button.onClick([this, open] {
            closeForNextPanel();
            open();
            // One of these leads back from the next screen. It is disabled at first, or a double tap would press it.
            for (const ui::Button* back : {&m_city, &m_empire}) {
                // Going back to 0 first makes each tap start the full wait again, even if an
                // earlier one is still running.
                back->set("waitProgress", 0.0);
                back->tween("waitProgress", 1.0, buttonTimeoutTime);
            }
        });
    };
    setUpSceneButton(m_empire, "MainUIEmpireMapButton", [&scenes] { scenes.OpenEmpireMap(); });
    setUpSceneButton(m_city, "MainUISuburbButton", [&scenes] { scenes.OpenShardScene(); });
    setUpSceneButton(m_epochs, "MainUIGloryRankingsButton", [&scenes] { scenes.OpenEpochsScreenScene(); });
    setUpSceneButton(m_senate, "MainUISenateButton", [this, &scenes] {
        // Decided at the time of the tap, so one handler serves both uses of the button and
        // setUpFor() only has to change its texts.
        if (scenes.IsInSenateScene()) m_canvas.to<ways::Senate>().ShowAntechamberPanel();
        else m_canvas.to<ways::Scenes>().OpenSenateScene();
    });
    setUpEntry(m_alliance, "MainUIHousesAlliancesButton", m_canvas.to<ways::Politics>().OpenAlliancePanel);
    setUpEntry(m_leaderboards, "MainUILeaderboardButton", m_canvas.to<ways::Politics>().OpenLeaderboardsPanel);
    setUpEntry(m_settings, "MainUISettingsMenuButton", m_canvas.to<ways::Login>().OpenSettingsPanel);
    m_epochs.setText(Loc::Tooltips::key_MainUIGloryRankingsButtonTitle());

    m_register.setText(Loc::General::key_Register());
    m_register.setBubble("!");
    m_register.onClick([this] {
        OpenMenu(false);
        m_canvas.to<ways::Login>().OpenRegisterPanel();
    });

    const auto updateHint = [this] {
        // The keys name the state of the menu, not what the button does.
        const char* textKey =
            m_menu.value("isOpen").toBool() ? "MainUIOpenBurgerMenuButton" : "MainUIClosedBurgerMenuButton";
        m_open.setHint(ui::wholeTooltip(textKey));
    };
    m_menu.on("isOpenChanged()", updateHint);
    // The signal only reports changes, so the first hint has to be set by hand.
    updateHint();
    m_open.onClick([this] { OpenMenu(!m_menu.value("isOpen").toBool()); });
}

void BurgerMenu::setUpEntry(const ui::Button& button, const char* textKey, const ui::Way<>& way) const
{
    button.setText(ui::tooltip(textKey, "Title"));
    button.setHint(ui::tooltip(textKey, "Body"));
    // Holds the way by reference: it must outlive the button, so a temporary can't be passed here.
    button.onClick([this, &way] {
        closeForNextPanel();
        way();
    });
}

void BurgerMenu::closeForNextPanel() const
{
    OpenMenu(false);
    for (const char* name : {"PnlPlayerInfoAndRankUp", "OtherPlayerInfoPanel", "PnlReports"})
        if (auto* panel = m_canvas.find(name)) panel->DestroyPanel();
}

// Runs again with each update of the display, at least once a second, so it may only set states
// and must not add handlers.
void BurgerMenu::setUpFor(SceneKind scene, const MapButtons& buttons) const
{
    const SceneUpdater& scenes = m_canvas.client.scenes;
    const auto& politics = m_canvas.to<ways::Politics>();
    // Newcomers have no epochs, senate, alliances or rankings yet.
    const bool isNewcomer = m_canvas.client.game.isOnFeedInWorld();
    const bool isCity = scene == SceneKind::Shard;
    // Senate and epochs lead back to the map from which they were opened.
    const bool returnsToEmpireMap = scene != SceneKind::Empire && scenes.lastMapWasEmpire();
    allow(m_empire, (isCity || returnsToEmpireMap) && scenes.canOpen(SceneKind::Empire));
    allow(m_city, !isCity && !returnsToEmpireMap && scenes.canOpen(SceneKind::Shard));
    allow(m_epochs, scenes.canOpen(SceneKind::Epochs) && !isNewcomer && scene != SceneKind::Epochs);
    // In the senate the entry opens the antechamber, which stays closed after the world's end.
    const bool isClosed = scene == SceneKind::Senate && m_canvas.client.user.isWorldEnded;
    allow(m_senate, scenes.canOpen(SceneKind::Senate) && !isNewcomer && !isClosed);
    const char* senateTextKey = scene == SceneKind::Senate ? "SenateUIViewACButton" : "MainUISenateButton";
    m_senate.setText(ui::tooltip(senateTextKey, "Title"));
    m_senate.setHint(ui::wholeTooltip(senateTextKey));
    // The way is tested as well, so an entry whose way isn't set stays hidden and setUpEntry() can
    // call it without a check.
    allow(m_alliance, politics.OpenAlliancePanel && !isNewcomer);
    allow(m_leaderboards, politics.OpenLeaderboardsPanel && !isNewcomer);
    allow(m_settings, bool(m_canvas.to<ways::Login>().OpenSettingsPanel));
    allow(m_register, buttons.registerNow && m_canvas.to<ways::Login>().OpenRegisterPanel);
}
