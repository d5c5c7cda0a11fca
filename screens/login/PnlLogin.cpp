#include "screens/login/PnlLogin.h"

#include "base/Settings.h"
#include "client/Client.h"
#include "client/account/AccountSession.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "loc/ErrorTexts.h"
#include "loc/Markup.h"
#include "loc/texts/Error.h"
#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "loc/texts/LoadingMessages.h"
#include "loc/texts/Settings.h"
#include "model/records/AccountCommands.h"
#include "model/records/AccountRequests.h"
#include "model/rules/AccountRefusals.h"
#include "net/AccountAnswer.h"
#include "net/AccountLine.h"
#include "net/Http.h"
#include "screens/login/LoginServices.h"
#include "screens/login/PnlAfterLoginAdminMessage.h"
#include "ui/Dialogs.h"
#include "ui/SupportServiceManager.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/ways/Login.h"

#include <QQuickWindow>
#include <QTimer>

using namespace Loc::General;

namespace {

/// What the player can fill in: fields and toggles, with the property that has their content.
constexpr std::pair<const char*, const char*> kEntries[] = {{"form/inpName", "text"},
                                                            {"form/inpPassword", "text"},
                                                            {"create/inpName", "text"},
                                                            {"create/inpEmail", "text"},
                                                            {"create/inpEmailConfirm", "text"},
                                                            {"create/inpPassword", "text"},
                                                            {"create/inpPasswordConfirm", "text"},
                                                            {"create/tglAcceptTOS", "checked"},
                                                            {"create/tglAcceptEmails", "checked"}};

}

void PnlLogin::Init()
{
    Label(root, "txtGreeting").setText(Loc::Extras::key_LoginGreeting());
    Label(root, "txtVersion").setText(fill(key_VersionNumber(), {client.accounts.clientVersion}));
    setLink("txtFAQs", key_FAQs(), [this] { ui::SupportServiceManager::OpenFAQs(canvas); });
    setLink("txtFeedback", key_Feedback(), [this] { ui::OpenLink(canvas, Loc::Extras::key_FeedbackLink()); });
    setLink("form/txtForgotPassword", Loc::Extras::key_ForgotPasswordLabel(),
            [this] { ui::OpenLink(canvas, Loc::Extras::key_ForgotPasswordLinkLive()); });
    const Button settings(root, "btnSettings");
    settings.setHint(Loc::Settings::key_Settings());
    settings.onClick([this] { canvas.to<ui::ways::Login>().OpenSettingsPanel(); });

    const Button back(root, "btnBack");
    back.setText(key_Back());
    back.onClick([this] {
        client.leaveWorld();
        ShowWorldSelection();
    });

    m_form.Init();
    m_create.Init();
    m_worlds.Init();
    onChange({Topic::Loading}, [this] {
        const bool isWorldLoading = root.value("page").toString().isEmpty();
        if (isWorldLoading || root.value("isWaiting").toBool()) root.set("status", client.loadingMessage());
    });
    onChange({Topic::Account}, [this] { leaveWorldWithoutCity(); });
    showPatchNotesLink();
    showNews();
    updateEverySecond();
    every(1s, [this] { updateEverySecond(); });

    if (!client.session.isLoggedIn()) return;
    // The player has returned from a world with the account still logged in, and can choose another world.
    setWaiting(true);
    client.worlds.refreshWorldsList(lifetime, [this](bool isGood) {
        setWaiting(false);
        if (isGood) ShowWorldSelection();
    });
}

void PnlLogin::reopen(ui::UICanvasManager& canvas)
{
    const Item former(&canvas.find<PnlLogin>()->fader());
    const bool isCreatingAccount = former.value("page").toString() == "create";
    QVariantList contents;
    for (const auto& [name, property] : kEntries) contents << Item(former, name).value(property);
    // Leaves the login scene and enters it again, which opens a new panel. The account stays logged in.
    LoginServices::of(canvas).KickToLoginSceneToSwitchWorlds();
    auto& panel = *canvas.find<PnlLogin>();
    for (const auto& [name, property] : kEntries) Item(panel.root, name).set(property, contents.takeFirst());
    // Both forms check their contents when a field is edited.
    for (const char* edited : {"form/inpPassword", "create/inpName"}) Item(panel.root, edited).call("textEdited");
    if (isCreatingAccount) panel.ShowCreateAccountLogin();
}

void PnlLogin::setLink(const char* label, const std::string& text, Action open)
{
    const Label link(root, label);
    link.setText(linked(text, "x"));  // the label has no other link, so its name is of no use
    link.onLink([open = std::move(open)](const QString&) { open(); });
}

void PnlLogin::updateEverySecond()
{
    if (root.value("page").toString() == "worlds") m_worlds.Update();
    LoginServices::of(canvas).changeLog.update(lifetime, [this] { showPatchNotesLink(); });
}

void PnlLogin::showPatchNotesLink()
{
    if (LoginServices::of(canvas).changeLog.latest())
        setLink("txtPatchNotes", key_PatchNotes(), [this] { canvas.to<ui::ways::Login>().OpenPatchNotes(); });
}

/// Shows the news of the web server, only once after the program has started.
void PnlLogin::showNews()
{
    LoginServices& services = LoginServices::of(canvas);
    if (services.hasShownNews) return;
    services.hasShownNews = true;
    client.http.get(client.accounts.generalProfilePublicAddress + kNewsPage,
                    lifetime.guard([this](const HttpAnswer& page) {
                        if (page.isGood()) Label(root, "news/txtNews").setText(markupOfPage(page.body));
                    }));
}

void PnlLogin::showPage(const char* page)
{
    root.set("page", page);
    root.set("status", "");
}

void PnlLogin::setWaiting(bool isWaiting) const
{
    root.set("isWaiting", isWaiting);
    if (!isWaiting) root.set("status", "");
}

void PnlLogin::LogOut()
{
    client.logOut();
    LoginServices::of(canvas).password.clear();
    m_form.LoadSavedCredentials();
    ReEnableCenter();
}

void PnlLogin::ReEnableCenter()
{
    setWaiting(false);
    showPage("form");
    m_form.focus();
}

bool PnlLogin::ClosePopup()
{
    if (root.value("page").toString() != "create" || root.value("isWaiting").toBool()) return false;
    ReEnableCenter();
    return true;
}

void PnlLogin::ShowCreateAccountLogin()
{
    showPage("create");
    m_create.focus();
}

void PnlLogin::ShowWorldSelection()
{
    showPage("worlds");
    m_worlds.open();
}

void PnlLogin::checkVersion(Action onAccepted)
{
    setWaiting(true);
    root.set("status", Loc::LoadingMessages::key_LoggingIn());
    auto& version = LoginServices::of(canvas).version;
    version.CheckIfClientCanLogin(lifetime, std::move(onAccepted), [this, &version] {
        setWaiting(false);
        ui::ShowError(canvas,
                      version.hasNoAnswerYet() ? Loc::Error::key_FailedToGetVersionFile()
                                               : Loc::Error::key_ClientVersionOutOfSyncPleaseUpdate(),
                      ui::NotePlace::MiddleOfScreen);
    });
}

void PnlLogin::Login(const std::string& name, const std::string& password)
{
    checkVersion([this, name, password] {
        client.session.LoginAccount(name, password, lifetime, [this, name, password](const AccountAnswer& answer) {
            // A mistyped password must not replace the stored one, which the player may not remember.
            if (answer.success) m_form.SaveLoginCredentials(name, password);
            continueLogin(answer);
        });
    });
}

void PnlLogin::LoginAs(const std::string& name, const std::string& password)
{
    m_form.SaveLoginCredentials(name, password);
    m_form.LoadSavedCredentials();
    Login(name, password);
}

void PnlLogin::CreateGuestAccount()
{
    checkVersion([this] {
        client.session.LoginGuestAccount(lifetime, [this](const AccountAnswer& answer) { continueLogin(answer); });
    });
}

void PnlLogin::CreateAccount(const NewAccount& account)
{
    checkVersion([this, account] {
        client.session.findGuest(lifetime, [this, account](const StoredSecret& guest) {
            const auto beginAnew = [this, account] { sendNewAccount(account, /*guestKey=*/{}); };
            if (!guest && !guest.isUnreadable) return beginAnew();
            setWaiting(false);
            if (guest.isUnreadable) {  // there may be a guest's city, which the new account wouldn't get
                const std::string warning = Loc::Error::key_KeyringIsLocked();
                return ui::warnFirst(*this, warning + "\n\n" + key_AreYouSureYouWantToContinue(), beginAnew);
            }
            // There is a guest's city on this machine. Ask whether the new account should take it over.
            ui::CreateQuestionPanel(
                *this, {.heading = key_KeepGuestsCityHeading(),
                        .message = key_KeepGuestsCity(),
                        .answers = {{.text = key_Yes(),
                                     .action = [this, account, guest = *guest] { sendNewAccount(account, guest); },
                                     .costsNothing = true},
                                    {key_No(), beginAnew}}});
        });
    });
}

/// Creates the account. `guestKey` identifies the guest whose city it takes over; if it is empty, the guest's account
/// remains.
void PnlLogin::sendNewAccount(const NewAccount& account, const std::string& guestKey)
{
    const LinkGuestData data{.device_id = guestKey,
                             .email_address = account.email,
                             .username = account.name,
                             .password = account.password,
                             .emailoptin = account.wantsEmails};
    setWaiting(true);
    client.session.LinkGuestAccount(data, lifetime, [this, account](const AccountAnswer& answer) {
        if (answer.success) return LoginAs(account.name, account.password);
        setWaiting(false);
        ui::CreateProfileResponseErrorPanel(canvas, answer);
    });
}

void PnlLogin::continueLogin(const AccountAnswer& answer)
{
    setWaiting(false);
    if (!answer.success) {
        if (answer.error_code == toInt(AccountRefusals::NotVerified)) ShowVerificationPopup();
        return;  // other errors have been shown already
    }
    const bool mustVerifyEmail = answer.extra.must_verify.value_or(false);
    if (mustVerifyEmail) {
        const auto askToLogInAgain = [this] {
            client.logOut();
            ReEnableCenter();
            ui::CreateInformationPanel(canvas, key_Information(), key_PostRegistrationMessage());
        };
        auto& question = ui::CreateQuestionPanel(*this, {});  // gets its texts from the next call
        question.ShowEmailVerification(canvas.settings.text(kAddressToVerify), askToLogInAgain);
        return;
    }
    const std::vector<WorldDefinition> worlds = client.worlds.activeWorlds();
    const bool hasNoChoice = worlds.size() == 1 && canEnter(worlds.front());
    if (hasNoChoice) EnterWorld(worlds.front());
    else ShowWorldSelection();
}

void PnlLogin::ShowVerificationPopup()
{
    ui::CreateQuestionPanel(
        *this,
        {.heading = Loc::Extras::key_VerificationRequired(),
         .message = linkHere(Loc::Extras::key_VertificationRequiredBody(), "ContactUs"),
         .answers = {{key_Ok()}, {key_ContactUs(), [this] { ui::SupportServiceManager::OpenContactUs(canvas); }}}});
}

void PnlLogin::EnterWorld(const WorldDefinition& world)
{
    showPage("");
    root.set("status", Loc::LoadingMessages::key_OpeningCityMap());
    const auto goBack = [this] { ShowWorldSelection(); };
    if (!client.enterWorld(world, lifetime, goBack)) goBack();
}

/// Ends the loading of a world that has no city for the player, since none will arrive. Opens the empire map, or the
/// list of worlds if the program has no such map.
void PnlLogin::leaveWorldWithoutCity()
{
    const bool isEntering = root.value("page").toString().isEmpty() && !m_isFadingOut;
    if (!isEntering || client.user.userID < 1 || client.game.PlayingShardID > 0) return;
    if (client.scenes.canOpen(SceneKind::Empire)) return client.scenes.OpenEmpireMap();
    client.leaveWorld();
    ShowWorldSelection();
    ui::CreateInformationPanel(canvas, key_Information(), key_NoPlaceInWorld());
}

void PnlLogin::FadeOutPanel()
{
    if (m_isFadingOut) return;
    m_isFadingOut = true;
    root.set("page", "");  // the loading message stays visible
    fader().setBlocksInput(false);
    // Wait for the first frames of the next scene before fading out: they are slow, and the animation would stutter. A
    // hidden window draws no frames by itself, so each is requested.
    constexpr int kSlowFrames = 4;
    auto* window = root.get()->window();
    connect(window, &QQuickWindow::afterAnimating, this, [this, window, frames = 0]() mutable {
        if (++frames == kSlowFrames) root.tween("opacity", 0, 0.8s, [this] { DestroyPanel(); });
        if (frames < kSlowFrames) QTimer::singleShot(0, window, &QQuickWindow::update);
    });
    window->update();
}
