#pragma once

#include "ui/BehaviourPanel.h"

class PnlLogin;

/// The login form: name, password, and whether this machine remembers them.
class LoginUsernamePasswordCont {
public:
    explicit LoginUsernamePasswordCont(PnlLogin& panel);
    void Init();
    /// Where he writes on: who has given his name lacks the password.
    void focus() const;

    /// What the player used last.
    void LoadSavedCredentials();
    void SaveLoginCredentials(const std::string& name, const std::string& password) const;

private:
    bool AreAllFieldsValid() const;
    void takeOwnPassword();
    void updateButtons() const;
    void login() const;

    PnlLogin& m_panel;
    ui::Item m_form;
    QString m_found;             // a password that somebody keeps for him
    bool m_isFirstTime = false;  // nobody has logged in by name here
    ui::Input m_name{m_form, "inpName"};
    ui::Input m_password{m_form, "inpPassword"};
    ui::Label m_invalid{m_form, "txtInvalid"};
    ui::Toggle m_remember{m_form, "tglRemember"};
    ui::Label m_note{m_form, "txtNote"};
    ui::Button m_login{m_form, "btnLogin"};
    ui::Button m_create{m_form, "btnCreate"};
    ui::Button m_guest{m_form, "btnGuest"};
};
