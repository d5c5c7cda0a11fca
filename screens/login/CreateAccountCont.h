#pragma once

#include "ui/BehaviourPanel.h"

class PnlLogin;

struct NewAccount {
    std::string name;
    std::string email;
    std::string password;
    bool wantsEmails = false;
};

/// The login panel's form for a new account.
class CreateAccountCont {
public:
    explicit CreateAccountCont(PnlLogin& panel);
    void Init();
    void focus() const { m_name.focus(); }

private:
    /// Returns the error of the first field with a wrong value. Empty if there is none.
    std::string explainFault() const;
    void checkFields();
    void CheckUserName();
    void CheckEmail();

    PnlLogin& m_panel;
    ui::Item m_form;
    ui::Input m_name{m_form, "inpName"};
    ui::Input m_email{m_form, "inpEmail"};
    ui::Input m_emailConfirm{m_form, "inpEmailConfirm"};
    ui::Input m_password{m_form, "inpPassword"};
    ui::Input m_passwordConfirm{m_form, "inpPasswordConfirm"};
    ui::Label m_invalid{m_form, "txtInvalid"};
    ui::Toggle m_acceptTOS{m_form, "tglAcceptTOS"};
    ui::Toggle m_acceptEmails{m_form, "tglAcceptEmails"};
    ui::Label m_existingAccount{m_form, "txtExistingAccountClickHere"};
    ui::Button m_back{m_form, "btnBack"};
    ui::Button m_create{m_form, "btnCreate"};

    std::string m_takenName;   // the last name that the server has refused
    QString m_refusedAddress;  // the last e-mail address that it has refused, and why
    std::string m_reason;
};
