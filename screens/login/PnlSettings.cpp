/*
 * Fills the settings panel section by section from the current state of the canvas, the window
 * manager, the audio and the client. The controls write their changes straight back, so there is
 * no step that saves them together. Rows without a use in the present situation, such as the
 * window's in the gallery or the world's at the login, are hidden. The ways out of a world (a
 * reload for a new language, a switch of worlds, a logout) pass through ui::LeaveGame, with the
 * next step in LoginServices as a callback.
 */
#include "screens/login/PnlSettings.h"

#include "base/Find.h"
#include "base/Settings.h"
#include "base/Texts.h"
#include "client/Client.h"
#include "client/Notices.h"
#include "client/account/AccountSession.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/store/AccountGifts.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "client/world/WorldManagement.h"
#include "engine/AudioManager.h"
#include "engine/WindowManager.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "loc/texts/Settings.h"
#include "net/AccountLine.h"
#include "screens/login/LoginServices.h"
#include "screens/login/PnlLogin.h"
#include "ui/Dialogs.h"
#include "ui/SharedSettings.h"
#include "ui/SupportServiceManager.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Login.h"

#include <QCoreApplication>
#include <QDateTime>

#include <algorithm>

using namespace Loc::General;
using namespace Loc::Settings;

void PnlSettings::Init()
{
    heading.setText(key_Settings());
    Label(content, "txtWindow").setText(key_Window());
    Label(content, "txtAudio").setText(key_Audio());
    setUpLanguages();
    setUpWindow();
    setUpSliders();
    setUpToggles();
    setUpWorld();
    // Fills the line at once, so that it doesn't depend on when the timer first runs.
    UpdateServerTimeText();
    every(1s, [this] { UpdateServerTimeText(); });
    const Button questions(content, "links/btnFAQs");
    const Button feedback(content, "links/btnFeedback");
    questions.setText(key_FAQs());
    questions.onClick([this] { ui::SupportServiceManager::OpenFAQs(canvas); });
    feedback.setText(key_Feedback());
    feedback.onClick([this] { ui::OpenLink(canvas, Loc::Extras::key_FeedbackLink()); });
}

// Names and m_languages grow together, so the position in the dropdown is an index into
// m_languages and not the language's offset. If only the offsets 0, 2 and 5 have texts, the third
// entry has index 2 and stands for offset 5. The list is only appended to, so this must run once
// per panel.
void PnlSettings::setUpLanguages()
{
    QStringList names;
    for (int language = 0; language < LocRecord::NUMLANGS; ++language) {
        if (!LocalizationManager::hasTexts(language)) continue;
        m_languages.push_back(language);
        names << Text(LocRecord::GetLanguageNameLocalized(LocRecord::getLangForOffset(language)));
    }
    const Item row(content, "rowLanguage");
    row.show(names.size() > 1);
    row.set("name", key_Language());
    // The first language if the current one isn't in the table
    const int current = std::max(0, LocRecord::getOffsetForLang(LocalizationManager::CurrentLanguageCode()));
    m_language.setOptions(names);
    m_language.select(indexIn(m_languages, current));
    m_language.onChoose([this](int index) { ChangeLanguageDropdownSelection(m_languages[index]); });
}

void PnlSettings::ChangeLanguageDropdownSelection(int language)
{
    // Created before the switch, so that the question is asked in the previous language: the player may have chosen the
    // new one by mistake.
    const ui::Question question{
        .heading = key_ConfirmLanguageTitle(),
        .message = key_ConfirmLanguageMessage(),
        .answers = {{key_ReloadNow(),
                     [&canvas = canvas] {
                         // Holds the canvas and not the panel, so the answer works even if this
                         // panel is gone by then.
                         ui::LeaveGame(canvas, [&canvas] { LoginServices::of(canvas).KickToLoginScene(); });
                     }},
                    {key_NotNow()}}};
    LocalizationManager::SetLanguageToX(canvas.settings, LocRecord::getLangForOffset(language));
    canvas.followLanguage();
    // At the login a fresh login panel is enough to show the new language, so the question is
    // dropped unasked. In a world the reload has to be confirmed.
    if (client.scenes.IsInLoginScene()) return PnlLogin::reopen(canvas);
    ui::CreateQuestionPanel(canvas, question);
}

void PnlSettings::setUpWindow()
{
    const Item mode(content, "rowScreenMode");
    const Item resolution(content, "rowResolution");
    const bool isGameWindow = canvas.windowManager != nullptr;  // false in the gallery and in tests
    mode.show(isGameWindow);
    resolution.show(isGameWindow);
    if (!isGameWindow) return;
    engine::WindowManager& windowManager = *canvas.windowManager;

    mode.set("name", key_ScreenMode());
    // The order of these entries must match engine::WindowManager::Mode: the current mode is used
    // as an index below, and the chosen index is cast back to a mode. The fourth entry, for
    // example, sets Mode(3).
    m_screenMode.setOptions({Text(key_ExclusiveFullscreen()), Text(key_FullscreenWindowed()),
                             Text(key_MaximizedWindowed()), Text(key_Windowed())});
    m_screenMode.select(windowManager.currentFullScreenMode());
    m_screenMode.onChoose([this, &windowManager](int index) {
        windowManager.SetFullscreenMode(engine::WindowManager::Mode(index));
        windowManager.ApplyChanges();
        // Must follow the change of mode, because the list of sizes is built from the mode that is
        // now in force.
        showResolutions();
    });

    resolution.set("name", key_Resolution());
    showResolutions();
    m_resolution.onChoose([&windowManager](int index) {
        // The player may have left the maximised mode by a button of the window's frame.
        windowManager.SetFullscreenMode(engine::WindowManager::Windowed);
        // The index counts in Resolutions(), which showResolutions() lists in the same order. The
        // single entry of the other modes can't get here by choice, as the dropdown is disabled
        // then.
        windowManager.SetResolution(index);
        windowManager.ApplyChanges();
    });
}

/// Only a window that is neither maximised nor full-screen has a choice of sizes. Otherwise the screen's size is shown.
void PnlSettings::showResolutions()
{
    using engine::WindowManager;
    // There is no test for null here: setUpWindow() returns before its first call if there is no
    // window manager.
    const WindowManager& windowManager = *canvas.windowManager;
    const bool isWindowed = windowManager.currentFullScreenMode() == WindowManager::Windowed;
    QStringList sizes;
    if (!isWindowed) sizes << windowManager.ResolutionToString(windowManager.ScreenSize());
    else
        for (const QSize size : windowManager.Resolutions()) sizes << windowManager.ResolutionToString(size);
    m_resolution.setOptions(sizes);
    // Outside the windowed mode the list has one entry, the screen's size, so the index must be 0.
    m_resolution.select(isWindowed ? windowManager.CurrentResolutionIndex() : 0);
    m_resolution.enable(isWindowed);
}

void PnlSettings::setUpSliders()
{
    // Sets the position before it attaches the handler, so that showing the stored value can't
    // count as a change by the player.
    const auto setUp = [this](const char* rowName, const char* sliderName, const std::string& text, double value,
                              std::function<void(double)> apply) {
        const Item row(content, rowName);
        row.set("name", text);
        const Slider slider(row, sliderName);
        slider.setPosition(value);
        // Applied on release only: a new UI scale changes the size of this panel, and would move the slider.
        slider.onRelease(std::move(apply));
    };
    // The range has to be known before setUp() places the slider at the current scale.
    Slider(content, "rowScale/sldrUIScale").setRange(ui::kSmallestScale, ui::kLargestScale);
    setUp("rowScale", "sldrUIScale", key_UIScale(), canvas.uiScale(),
          [this](double value) { canvas.SetUIScale(value); });
    setUp("rowZoom", "ZoomSldr", key_ZoomSpeed(),
          canvas.settings.fraction(ui::CameraZoomSpeedSettingKey, ui::kUsualZoomSpeed), [this](double value) {
              canvas.settings.writeNumber(ui::CameraZoomSpeedSettingKey, int64_t(value));
              // Sent after the write, so that a listener who reads the setting finds the new
              // value.
              client.notices.changed(Topic::Settings);
          });
    auto& audio = canvas.audio;
    setUp("rowMaster", "MasterSldr", key_Overall(), audio.GetMasterVolume(),
          [&audio](double value) { audio.SetMasterVolume(value); });
    setUp("rowMusic", "MusicSldr", key_Music(), audio.GetMusicVolume(),
          [&audio](double value) { audio.SetMusicVolume(value); });
    setUp("rowEffects", "SoundEffectsSldr", key_SoundEffects(), audio.GetSoundEffectsVolume(),
          [&audio](double value) { audio.SetSoundEffectsVolume(value); });
    const bool playsEffects = audio.soundEffectsDefineExists;
    showVolumes(playsEffects);
}

/// Without sound effects only the music's volume is shown, as the overall volume would do the same. One that is lower
/// stays visible: it makes the music quieter, too.
void PnlSettings::showVolumes(bool hasEffects)
{
    // With effects off, an overall volume of 0.6 keeps its row and a volume of 1 hides it. This is
    // decided when the panel opens and when the effects are switched, not when the slider is
    // released, so the row doesn't vanish under the player's hand.
    Item(content, "rowMaster").show(hasEffects || canvas.audio.GetMasterVolume() < 1);
    Item(content, "rowEffects").show(hasEffects);
}

// Each toggle gets its stored state before its handler, so that filling the panel writes no
// setting and sends no notice.
void PnlSettings::setUpToggles()
{
    m_effects.setText(key_PlaySoundEffects());
    m_effects.setOn(canvas.audio.soundEffectsDefineExists);
    m_effects.onToggle([this](bool isOn) {
        canvas.audio.switchSoundEffects(isOn);
        // The volume rows depend on this toggle, so they are updated with it.
        showVolumes(isOn);
    });
    m_tooltips.setText(key_Tooltips());
    m_tooltips.setOn(ui::hasTooltips(canvas.settings));
    m_tooltips.onToggle([this](bool isOn) { canvas.showTooltips(isOn); });
    m_shadows.setText(key_BattleShadows());
    m_shadows.setOn(ui::hasBattleShadows(canvas.settings));
    m_shadows.onToggle([this](bool isOn) {
        canvas.settings.writeFlag(ui::kBattleShadows, isOn);
        client.notices.changed(Topic::Settings);
    });
}

void PnlSettings::setUpWorld()
{
    // Both conditions are needed: the scene must have left the login, and the user must have a
    // valid ID. The rest of this method relies on it before it shows anything about a world.
    const bool isInWorld = !client.scenes.IsInLoginScene() && client.user.userID > 0;
    Item(content, "rowZoom").show(isInWorld);  // the map's zoom has no use at the login
    m_switchWorld.show(isInWorld);
    m_logout.show(isInWorld);
    // Stays hidden until findPage() delivers an address that isn't empty. At the login nothing is
    // requested, so it stays hidden there.
    m_account.show(false);
    if (isInWorld)
        findPage(client, ProfileCommands::GetAccountDetailsURL, lifetime, [this](const std::string& page) {
            m_account.show(!page.empty());
            m_account.onClick([this, page] { ui::OpenLink(canvas, page); });
        });
    // Offered only for a registered account with an e-mail address; guests don't see it.
    m_deletion.show(isInWorld && !client.user.IsGuestAccount && !client.user.m_email.empty());
    m_deletion.setText(key_GDPR());
    m_deletion.onClick([this] {
        // Marks the button before the request leaves, as the answer arrives later and the panel
        // stays open until then.
        m_deletion.setSent();
        client.session.GetEraseStatus(lifetime, [this] {
            canvas.to<ui::ways::Login>().OpenGDPRPanel();
            // Comes last, because the line above still uses the panel's canvas.
            DestroyPanel();
        });
    });
    m_switchWorld.setText(key_SwitchWorld());
    m_logout.setText(Loc::Settings::key_Logout());
    m_account.setText(key_AccountDetails());
    m_exitGame.show(canvas.windowManager != nullptr);  // hidden in the gallery and in tests
    m_exitGame.setText(key_ExitGame());
    // The hint is a promise to the player, so it appears only if the session says that the city
    // isn't lost at exit.
    if (isInWorld && !client.session.isCityLostAtExit()) m_exitGame.setHint(key_CityWorksOn());
    m_exitGame.onClick([] { QCoreApplication::quit(); });
    if (isInWorld) m_world.setText(describeWorld());
    // Unlike the logout below, this keeps the password, as the same player goes on to another
    // world.
    m_switchWorld.onClick([&canvas = canvas] {
        ui::LeaveGame(canvas, [&canvas] { LoginServices::of(canvas).KickToLoginSceneToSwitchWorlds(); });
    });
    m_logout.onClick([&canvas = canvas] {
        ui::LeaveGame(canvas, [&canvas] {
            // Cleared before the login scene is requested, and inside the callback, so the
            // password is kept for as long as LeaveGame() hasn't run it.
            LoginServices::of(canvas).password.clear();  // the next player may be another person
            LoginServices::of(canvas).KickToLoginScene();
        });
    });
}

/// Returns the world's name and age. The age is left out on the first day, or if it isn't known.
std::string PnlSettings::describeWorld() const
{
    // The result is markup, so the name is escaped before anything is added to it.
    std::string text = escaped(localizedWorldName(client.user.worldName));
    const DateTime start = client.user.settings().worldStartDate;
    const bool isIsland = client.game.isOnFeedInWorld();  // newcomers' islands have no age of their own
    // A default DateTime stands for an unknown start. The first day isn't tested here; leaving out
    // the age then is up to FormatAge() and addPart().
    if (!isIsland && start != DateTime())
        addPart(text, ", ", FormatAge(start, client.serverClock.getCurrentSystemTime()));
    return text;
}

void PnlSettings::UpdateServerTimeText()
{
    const ServerClock& clock = client.serverClock;
    // Server time is preferred, as this machine's clock may be wrong. Both branches give local
    // time, which the text below relies on.
    const QDateTime now = clock.isSystemTimeValid()
                              ? QDateTime::fromSecsSinceEpoch(clock.getCurrentSystemTime().toUnixSeconds())
                              : QDateTime::currentDateTime();  // before the login
    // Formats one moment twice, so the two times can't disagree. For a player two hours ahead of
    // UTC it ends in "14:05 (12:05 UTC)".
    m_time.setText(Text(fill(key_VersionNumber(), {client.accounts.clientVersion})) + " · " + now.toString("HH:mm") +
                   " (" + now.toUTC().toString("HH:mm") + " UTC)");
}
