#pragma once

#include "ui/BehaviourPanel.h"

class PnlLogin;

/// The login form with name and password, and the choice to store the password on this machine.
class LoginUsernamePasswordCont {
public:
    explicit LoginUsernamePasswordCont(PnlLogin& panel);
    void Init();
    /// Sets the keyboard focus to the first empty field, or to the button if both are filled in.
    void focus() const;

    /// Fills in the last name, and the password if it is stored.
    void LoadSavedCredentials();
    void SaveLoginCredentials(const std::string& name, const std::string& password) const;

private:
    bool AreAllFieldsValid() const;
    void fillInStoredPassword();
    void updateButtons() const;
    void login() const;

    PnlLogin& m_panel;
    ui::Item m_form;
    bool m_isFirstTime = false;  // no player has logged in by name on this machine
    ui::Input m_name{m_form, "inpName"};
    ui::Input m_password{m_form, "inpPassword"};
    ui::Label m_invalid{m_form, "txtInvalid"};
    ui::Toggle m_remember{m_form, "tglRemember"};
    ui::Label m_note{m_form, "txtNote"};
    ui::Button m_login{m_form, "btnLogin"};
    ui::Button m_create{m_form, "btnCreate"};
    ui::Button m_guest{m_form, "btnGuest"};
};
