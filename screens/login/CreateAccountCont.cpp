/*
 * Runs the form for a new account: it checks the fields while the player types and hands the
 * finished data to the login panel. Each edit leads to checkFields(), which shows the first fault
 * and enables the button only when everything is complete and the terms are accepted. Edits of the
 * name and the address also ask the server; its refusals are stored, and checkFields() runs again
 * to show them. A refusal is tied to the refused text, so it disappears once the player types
 * something else.
 */
#include "screens/login/CreateAccountCont.h"

#include "base/Texts.h"
#include "client/Client.h"
#include "client/account/AccountSession.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "model/rules/GameSettings.h"
#include "screens/login/PnlLogin.h"
#include "ui/Forms.h"

using namespace Loc::General;

CreateAccountCont::CreateAccountCont(PnlLogin& panel) : m_panel(panel), m_form(&panel.fader(), "create") {}

void CreateAccountCont::Init()
{
    m_form.set("title", Loc::Extras::key_SignupLabel());
    m_name.setHint(key_Username());
    m_email.setHint(key_Email());
    m_emailConfirm.setHint(key_ConfirmEmail());
    m_password.setHint(key_Password());
    m_passwordConfirm.setHint(key_ConfirmPassword());
    m_name.set("maximumLength", GameSettings::MAX_USERNAME_LENGTH);
    for (const auto& field : {m_email, m_emailConfirm}) field.set("maximumLength", GameSettings::MAX_EMAIL_LENGTH);
    for (const auto& field : {m_password, m_passwordConfirm})
        field.set("maximumLength", GameSettings::MAX_PASSWORD_LENGTH);
    ui::Label(m_form, "txtAcceptTOS").setText(ui::acceptTOSText());
    ui::Label(m_form, "txtAcceptEmails").setText(Loc::Extras::key_AcceptEmails());
    const std::string linkText = Loc::Extras::key_AlreadyHaveAZelcorAccountClickHere();
    // The link text has to occur word for word in the whole sentence, in each language, or there
    // is nothing to replace and no link to tap.
    m_existingAccount.setText(
        replaced(Loc::Extras::key_AlreadyHaveAZelcorAccount(), linkText, linked(linkText, "ExistingAccountClickHere")));
    m_existingAccount.onLink([this](const QString&) { m_panel.ReEnableCenter(); });
    m_back.setText(key_Back());
    m_create.setText(key_Create());

    m_name.onEdit([this] { CheckUserName(); });
    m_email.onEdit([this] { CheckEmail(); });
    for (const auto& field : {m_emailConfirm, m_password, m_passwordConfirm}) field.onEdit([this] { checkFields(); });
    m_acceptTOS.onToggle([this](bool) { checkFields(); });
    ui::submitOnReturn({m_name, m_email, m_emailConfirm, m_password, m_passwordConfirm}, m_create);
    m_back.onClick([this] { m_panel.ReEnableCenter(); });
    m_create.onClick([this] {
        // The name and the address are trimmed here just as in the checks. The password is passed
        // as typed, since spaces may belong to it.
        m_panel.CreateAccount({m_name.text().trimmed().toStdString(), m_email.text().trimmed().toStdString(),
                               m_password.text().toStdString(), m_acceptEmails.isOn()});
    });
    // Sets the state of the empty form: no fault, and a disabled button.
    checkFields();
}

void CreateAccountCont::CheckUserName()
{
    checkFields();
    const std::string name = m_name.text().trimmed().toStdString();
    const auto onTaken = [this, name] {
        // Answers can come late. If "Marcus" is refused when the field already says "Marcus2", the
        // refusal no longer matters.
        if (name != m_name.text().trimmed().toStdString()) return;  // the player has changed it meanwhile
        m_takenName = name;
        checkFields();
    };
    m_panel.client.session.CheckUserName(name, m_panel.lifetime, onTaken);
}

void CreateAccountCont::CheckEmail()
{
    checkFields();
    const QString address = m_email.text().trimmed();
    // An unfinished address isn't worth a request; the server is asked once it has a valid form.
    if (!ui::IsValidEmail(address)) return;
    m_panel.client.session.CheckEmail(address.toStdString(), m_panel.lifetime,
                                      [this, address](const std::string& reason) {
                                          // No comparison with the field is needed here, because
                                          // explainFault() shows the reason only while the field
                                          // still holds this address.
                                          m_refusedAddress = address;
                                          m_reason = reason;
                                          checkFields();
                                      });
}

std::string CreateAccountCont::explainFault() const
{
    // While the player types the repetition, it only has to match the beginning. Once the terms are accepted, it has to
    // be complete.
    const auto differs = [mustBeComplete = m_acceptTOS.isOn()](const QString& text, const QString& repeated) {
        return !repeated.isEmpty() && (mustBeComplete ? text != repeated : !text.startsWith(repeated));
    };
    const QString name = m_name.text().trimmed();
    if (const std::string fault = ui::explainLength(name); !fault.empty()) return withColon(key_Username(), fault);
    if (const std::string fault = ui::explainName(name); !fault.empty()) return fault;
    // m_takenName is empty until a name is refused, so without the first test an empty field would
    // count as taken.
    if (!name.isEmpty() && name.toStdString() == m_takenName) return key_UsernameAlreadyTaken();
    // The address isn't complete before the player goes on to repeat it.
    const QString email = m_email.text().trimmed();
    const QString repeatedEmail = m_emailConfirm.text().trimmed();
    if (!repeatedEmail.isEmpty() && !ui::IsValidEmail(email)) return key_InvalidEmail();
    if (!email.isEmpty() && email == m_refusedAddress) return m_reason;
    if (differs(email, repeatedEmail)) return key_EmailsDontMatch();
    if (const std::string fault = ui::explainLength(m_password.text()); !fault.empty())
        return withColon(key_Password(), fault);
    if (differs(m_password.text(), m_passwordConfirm.text())) return key_PasswordsDontMatch();
    return {};
}

// Call this after every change that explainFault() depends on, including answers of the server, as
// nothing else updates the message and the button.
void CreateAccountCont::checkFields()
{
    const std::string fault = explainFault();
    const bool hasName = !m_name.text().trimmed().isEmpty();
    const QString email = m_email.text().trimmed();
    // Equality is stricter than explainFault(), which tolerates a repetition that is still being
    // typed. The form of the address needs no test here: a filled repetition has already made
    // explainFault() check it.
    const bool hasEmail = !email.isEmpty() && email == m_emailConfirm.text().trimmed();
    const bool hasPassword = !m_password.text().isEmpty() && m_password.text() == m_passwordConfirm.text();
    const bool isFilledIn = fault.empty() && hasName && hasEmail && hasPassword;
    // The reminder of the terms waits until they are the last thing missing. Until then the fault
    // is shown, or nothing if fields are merely empty.
    m_invalid.setText(isFilledIn && !m_acceptTOS.isOn() ? Loc::Extras::key_AcceptTermsFirst() : fault);
    m_create.enable(isFilledIn && m_acceptTOS.isOn());
}
