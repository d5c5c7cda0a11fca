#include "screens/login/LoginUsernamePasswordCont.h"

#include "base/Credentials.h"
#include "base/Settings.h"
#include "client/Client.h"
#include "client/account/AccountSession.h"
#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "model/rules/GameSettings.h"
#include "screens/login/LoginServices.h"
#include "screens/login/PnlLogin.h"
#include "ui/Forms.h"
#include "ui/UICanvasManager.h"

LoginUsernamePasswordCont::LoginUsernamePasswordCont(PnlLogin& panel) : m_panel(panel), m_form(&panel.fader(), "form")
{
}

void LoginUsernamePasswordCont::Init()
{
    using namespace Loc::General;
    m_name.setHint(key_UsernameOrEmail());
    m_password.setHint(key_Password());
    m_name.set("maximumLength", GameSettings::MAX_EMAIL_LENGTH);
    m_password.set("maximumLength", GameSettings::MAX_PASSWORD_LENGTH);
    m_remember.setText(key_SavePasswordLabel());
    m_login.setText(key_Login());
    m_create.setText(Loc::Extras::key_SignupLabel());
    m_guest.setText(key_PlayAsGuest());

    m_name.onEdit([this] {
        fillInStoredPassword();
        updateButtons();
    });
    m_password.onEdit([this] { updateButtons(); });
    // The main button logs in. Until a player has logged in by name on this machine, it is the one for guests while
    // both fields are empty.
    const auto pressMainButton = [this] {
        if (AreAllFieldsValid()) login();
        else if (m_isFirstTime && m_name.text().isEmpty() && m_password.text().isEmpty()) m_panel.CreateGuestAccount();
    };
    m_name.onEnter(pressMainButton);
    m_password.onEnter(pressMainButton);
    m_remember.onToggle([this](bool isOn) {
        m_panel.canvas.settings.writeFlag(kStoresPassword, isOn);
        updateButtons();
    });
    m_login.onClick([this] { login(); });
    m_create.onClick([this] { m_panel.ShowCreateAccountLogin(); });
    m_guest.onClick([this] { m_panel.CreateGuestAccount(); });
    LoadSavedCredentials();
    m_isFirstTime = m_name.text().isEmpty();
    if (m_isFirstTime) ui::Item(&m_panel.fader()).set("isFirstTime", true);
    focus();
}

void LoginUsernamePasswordCont::focus() const
{
    // Return logs in from the password and from the button. A password can't be typed into the visible field by
    // mistake, and a player whose session has ended while typing doesn't change the one that is filled in.
    if (m_name.text().isEmpty()) m_name.focus();
    else if (m_password.text().isEmpty()) m_password.focus();
    else m_login.focus();
}

/// Fills in the password of the account that the world on this machine has created for the player, who has never seen
/// the password.
void LoginUsernamePasswordCont::fillInStoredPassword()
{
    auto& canvas = m_panel.canvas;
    const std::string ownName = canvas.settings.text(kOwnUserName);
    if (ownName.empty() || m_name.text().trimmed().toStdString() != ownName) return;
    canvas.credentials.read(kOwnPasswordName, m_panel.lifetime.guard([this](const StoredSecret& secret) {
        if (!secret) return;
        m_password.setText(*secret);
        updateButtons();
    }));
}

void LoginUsernamePasswordCont::LoadSavedCredentials()
{
    auto& canvas = m_panel.canvas;
    m_name.setText(canvas.settings.text(kUserName));
    const bool shouldStorePassword = canvas.settings.flag(kStoresPassword);
    m_remember.setOn(shouldStorePassword);
    // The password of the last login, for players who return from a world
    m_password.setText(LoginServices::of(canvas).password);
    if (!shouldStorePassword) canvas.credentials.remove(kPasswordName);
    else
        canvas.credentials.read(kPasswordName, m_panel.lifetime.guard([this](const StoredSecret& secret) {
            if (secret && m_password.text().isEmpty()) m_password.setText(*secret);
            updateButtons();  // now it is known whether there is a keyring
        }));
    m_panel.client.session.findGuest(m_panel.lifetime, [this](const StoredSecret& guest) {
        using namespace Loc;
        m_guest.setText(guest ? Extras::key_ContinueAsGuest() : General::key_PlayAsGuest());
        ui::Label(&m_panel.fader(), "txtGreeting")
            .setText(guest || !m_name.text().isEmpty() ? Extras::key_GuestsCityAwaits() : Extras::key_LoginGreeting());
    });
    updateButtons();
}

void LoginUsernamePasswordCont::SaveLoginCredentials(const std::string& name, const std::string& password) const
{
    auto& canvas = m_panel.canvas;
    canvas.settings.write(kUserName, name);
    LoginServices::of(canvas).password = password;
    if (m_remember.isOn()) canvas.credentials.write(kPasswordName, password);
}

bool LoginUsernamePasswordCont::AreAllFieldsValid() const
{
    constexpr int kMinLength = GameSettings::MIN_USERNAMEEMAILPASSWORD_LENGTH;
    return m_name.text().trimmed().size() >= kMinLength && m_password.text().size() >= kMinLength;
}

void LoginUsernamePasswordCont::updateButtons() const
{
    using namespace Loc::General;
    m_login.enable(AreAllFieldsValid());
    m_invalid.setText(ui::explainLength(m_password.text()));
    const bool willForgetPassword = m_remember.isOn() && !m_panel.canvas.credentials.areKept();
    m_note.setText(willForgetPassword ? key_NoKeyring() : "");
}

void LoginUsernamePasswordCont::login() const
{
    m_panel.Login(m_name.text().trimmed().toStdString(), m_password.text().toStdString());
}
