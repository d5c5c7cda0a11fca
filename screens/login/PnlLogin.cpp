#include "screens/login/PnlLogin.h"

#include "base/Credentials.h"
#include "base/Settings.h"
#include "client/AccountSession.h"
#include "client/Client.h"
#include "client/Notices.h"
#include "client/WorldManagement.h"
#include "loc/Loc.h"
#include "net/AccountAnswer.h"
#include "ui/Dialogs.h"
#include "ui/RichText.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourQuestionPanel.h"

void PnlLogin::Init()
{
    using namespace Loc::General;
    m_name.setHint(key_Username());
    m_password.setHint(key_Password());
    m_remember.setText(key_SavePasswordLabel());
    m_login.setText(key_Login());
    m_register.show(bool(canvas.openers.OpenRegisterPanel));
    m_register.setText(key_Register());
    m_guest.setText(key_Play());

    m_name.setText(canvas.settings.text("UserName"));
    const bool isKept = canvas.settings.flag("ShouldSaveLoginPassword");
    m_remember.setOn(isKept);
    if (isKept)
        canvas.credentials.read("Password", [this, watch = lifetime.watch()](const std::optional<std::string>& secret) {
            if (watch.isOver() || !secret || !m_password.text().isEmpty()) return;
            m_password.setText(*secret);
            updateButtons();
        });

    m_name.onEdit([this] { updateButtons(); });
    m_password.onEdit([this] { updateButtons(); });
    m_password.onEnter([this] {
        if (m_login.get()->isEnabled()) m_login.press();
    });
    m_login.onClick([this] { login(); });
    m_register.onClick([this] { canvas.openers.OpenRegisterPanel(); });
    m_guest.onClick([this] {
        updateButtons(true);
        client.session.LoginGuestAccount(lifetime, [this](const AccountAnswer& answer) { take(answer); });
    });
    client.notices.listen(Topic::Loading, lifetime, [this] { m_worldsPage.set("note", ui::Text(client.loadingMessage())); });
    updateButtons();
}

void PnlLogin::updateButtons(bool isWaiting)
{
    m_login.enable(!isWaiting && !m_name.text().trimmed().isEmpty() && !m_password.text().isEmpty());
    m_guest.enable(!isWaiting);
    m_note.setText(m_remember.isOn() && !canvas.credentials.areKept() ? Loc::General::key_NoKeyring() : std::string());
}

void PnlLogin::login()
{
    const std::string name = m_name.text().trimmed().toStdString(), password = m_password.text().toStdString();
    canvas.settings.write("UserName", name);
    canvas.settings.write("ShouldSaveLoginPassword", m_remember.isOn() ? "1" : "0");
    if (m_remember.isOn()) canvas.credentials.write("Password", password);
    else canvas.credentials.remove("Password");

    updateButtons(true);
    client.session.LoginAccount(name, password, lifetime, [this](const AccountAnswer& answer) { take(answer); });
}

void PnlLogin::take(const AccountAnswer& answer)
{
    updateButtons();
    if (answer.success) return showWorlds();
    if (answer.error_code == AccountSession::needsVerification)
        ui::CreateQuestionPanel(canvas, {}).ShowEmailVerification(canvas.settings.text("PreVerifyEmail"), [this, watch = lifetime.watch()] {
            if (!watch.isOver()) login();
        });
}

void PnlLogin::showWorlds()
{
    m_form.hide();
    m_worldsPage.show();
    m_worlds.clear();
    const auto& worlds = client.worlds.activeWorlds();
    for (size_t i = 0; i < worlds.size(); ++i) {
        const Button row(m_worlds.add());
        row.setText(ui::escaped(worlds[i].worldName));
        row.set("recommended", worlds[i].recommended || worlds[i].playing);
        row.enable(worlds[i].online);
        row.onClick([this, i] { enterWorld(i); });
    }
}

void PnlLogin::enterWorld(size_t index)
{
    const auto& worlds = client.worlds.activeWorlds();
    if (index >= worlds.size()) return;
    m_worldsPage.enable(false);
    if (!client.enterWorld(worlds[index], lifetime, [this] { m_worldsPage.enable(); })) m_worldsPage.enable();
}
