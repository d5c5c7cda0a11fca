/*
 * Redeems codes and turns a guest into a registered player. Init always wires the code field, but
 * the registration form only for guests, and the root's "page" property selects what is seen. In
 * the form, edits run check, which combines local rules with the last value that the server
 * refused and decides whether confirming is possible. Redeeming and registering both outlive the
 * panel: their answers watch its lifetime and touch its members only while it exists, and
 * otherwise work with the canvas alone.
 */
#include "screens/store/StorefrontRegisterPanel.h"

#include "base/Find.h"
#include "client/Client.h"
#include "client/account/AccountSession.h"
#include "client/player/ClientUserData.h"
#include "client/store/AccountGifts.h"
#include "engine/AudioManager.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/texts/Error.h"
#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "loc/texts/ShopPanel.h"
#include "model/records/AccountRequests.h"
#include "model/rules/GameSettings.h"
#include "net/AccountAnswer.h"
#include "ui/Dialogs.h"
#include "ui/Forms.h"
#include "ui/Prizes.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/ways/Login.h"

using namespace Loc::General;
namespace Shop = Loc::ShopPanel;

namespace {

/// Tells the player that the account exists now, and then logs in with it.
void logInAs(ui::UICanvasManager& canvas, const LinkGuestData& account)
{
    // The account is captured by copy, because the login runs later, when the caller's data may be
    // gone.
    ui::CreateInformationPanel(canvas, key_Information(), key_RegisteredAndGoesOn(), [&canvas, account] {
        canvas.to<ui::ways::Login>().LoginAgain(account.username, account.password);
    });
}

}

void StorefrontRegisterPanel::Init()
{
    const bool isGuest = client.user.IsGuestAccount;
    root.set("page", isGuest ? "RegisterBonusPack" : "CodeRedemption");
    setUpCode();
    if (isGuest) setUpForm();
}

// ---- Codes

void StorefrontRegisterPanel::setUpCode()
{
    root.set("title", Shop::key_RedeemCodeHeading());
    m_code.input.setHint(Shop::key_OfferCode());
    m_code.input.set("maximumLength", 254);  // has room for a friend's link, which ends with the code
    m_enter.setText(key_Enter());
    m_enter.enable(false);
    // An edit removes the old refusal, since it was about the previous text. The length is
    // measured on the extracted code, so a long link with a short ending doesn't enable the
    // button.
    m_code.input.onEdit([this] {
        showRefusal({});
        m_enter.enable(enteredCode().size() >= GameSettings::MIN_OFFERCODE_LENGTH);
    });
    m_enter.onClick([this] { redeem(); });
    ui::submitOnReturn({m_code.input}, m_enter);
}

void StorefrontRegisterPanel::showRefusal(const std::string& reason)
{
    constexpr std::string_view kTemporary[] = {"code_redeem_error", "code_redeem_wait", "code_redeem_inactive"};
    // The three temporary reasons show their text without marking the code as useless, because the
    // same code may still work later.
    m_code.box.set("isUseless", !reason.empty() && !contains(kTemporary, reason));
    m_code.box.set("error", reason.empty() ? reason : LocalizationManager::GetTranslation("Error/key_" + reason));
}

std::string StorefrontRegisterPanel::enteredCode() const
{
    // For "abc/XYZ123" the last slash is at 3, so the code starts at 4: "XYZ123". Without a slash
    // lastIndexOf gives -1, and the whole text from 0 is the code. A slash at the end leaves an
    // empty code.
    const QString entered = m_code.text();
    return entered.mid(entered.lastIndexOf('/') + 1).toStdString();
}

void StorefrontRegisterPanel::redeem()
{
    m_enter.setSent();
    // The player sees the gift even if the shop has closed meanwhile.
    const auto onAnswer = [this, panel = lifetime.watch(), &canvas = canvas,
                           entered = m_code.text()](const CodeRedemptionRewards* rewards, const std::string& refusal) {
        // Everything in this block uses members, so it must be skipped once the panel is gone. The
        // code below gets by with the captured canvas.
        if (!panel.isOver()) {
            m_enter.setSent(false);
            // If the player has typed something else while waiting, that text is kept, and a
            // refusal goes to an error message instead of the field, where it would seem to be
            // about the new code.
            const bool hasTypedNextCode = m_code.text() != entered;
            if (!rewards && !hasTypedNextCode) return showRefusal(refusal);
            if (!hasTypedNextCode) m_code.input.setText({});
            m_enter.enable(enteredCode().size() >= GameSettings::MIN_OFFERCODE_LENGTH);
        }
        if (!rewards) return ui::ShowError(canvas, LocalizationManager::GetTranslation("Error/key_" + refusal));
        ui::Reward reward = ui::rewardOf(*rewards);
        reward.advisor = AdvType::sntr;
        reward.closing = Shop::key_OfferCodeRedeemed();
        canvas.to<ui::ways::Store>().OpenRewardPanel(reward);
        canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::RedeemCode);
    };
    // With the panel's own lifetime the answer would be lost on closing, so it gets an endless
    // one, and the callback checks the panel itself.
    redeemCode(client, enteredCode(), Lifetime::forever(), onAnswer);
}

// ---- Registration of a guest

void StorefrontRegisterPanel::setUpForm()
{
    // Escaped, so that characters in the name are not read as markup in the heading.
    const std::string name = escaped(client.user.m_userName);
    root.set("bonusTitle", fill(Shop::key_RegisterMessage1(), {name}));
    Label(root, "txtMessage").setText(Shop::key_RegisterMessage2());
    Label(root, "txtBonus").setText(Shop::key_RegisterMessage3());
    const Button registerButton(root, "btnRegister");
    registerButton.setText(key_Register());
    registerButton.onClick([this] { openForm(); });

    Label(root, "txtHeading").setText(Shop::key_SetUsernameAndEmailHeading());
    m_name.input.setHint(key_Username());
    m_email.input.setHint(key_Email());
    m_emailAgain.input.setHint(key_ConfirmEmail());
    m_password.input.setHint(key_Password());
    m_name.input.set("maximumLength", GameSettings::MAX_USERNAME_LENGTH);
    m_email.input.set("maximumLength", GameSettings::MAX_EMAIL_LENGTH);
    m_emailAgain.input.set("maximumLength", GameSettings::MAX_EMAIL_LENGTH);
    m_password.input.set("maximumLength", GameSettings::MAX_PASSWORD_LENGTH);
    m_news.setText(Shop::key_SendNewsAndGiveaways());
    Label(root, "txtAcceptTOS").setText(ui::acceptTOSText());
    m_confirm.setText(key_Confirm());
    m_name.input.onEdit([this] { askIfNameIsFree(); });
    m_email.input.onEdit([this] { askIfEmailIsFree(); });
    // These two fields are judged locally, while edits of the name and the address also ask the
    // server.
    for (const Field* field : {&m_emailAgain, &m_password}) field->input.onEdit([this] { check(); });
    m_accept.onToggle([this](bool) { check(); });
    m_confirm.onClick([this] { confirm(); });
    ui::submitOnReturn({m_name.input, m_password.input, m_email.input, m_emailAgain.input}, m_confirm);
    // Sets the first state: the empty fields show no errors, and confirming is disabled.
    check();
}

void StorefrontRegisterPanel::openForm() const
{
    root.set("page", "SetUsernameAndEmail");
    m_name.input.focus();  // the player can type at once
}

void StorefrontRegisterPanel::refuse(Field& field, const QString& value, const std::string& reason)
{
    // Answers may arrive late. If "Anna" is refused after the player has gone on to "Annabel", the
    // refusal is dropped, as it says nothing about the new name.
    if (value != field.text()) return;
    field.refused = value;
    field.reason = reason;
    check();
}

void StorefrontRegisterPanel::askIfNameIsFree()
{
    // Local errors appear at once, without waiting for the server. Its callback brings only
    // refusals; a free name changes nothing further.
    check();
    const QString name = m_name.text();
    client.session.CheckUserName(name.toStdString(), lifetime,
                                 [this, name] { refuse(m_name, name, key_UsernameAlreadyTaken()); });
}

void StorefrontRegisterPanel::askIfEmailIsFree()
{
    check();
    // An address that is malformed already has its local error from check, so the server isn't
    // asked about it.
    if (!ui::IsValidEmail(m_email.text())) return;
    const QString address = m_email.text();
    client.session.CheckEmail(address.toStdString(), lifetime,
                              [this, address](const std::string& reason) { refuse(m_email, address, reason); });
}

void StorefrontRegisterPanel::check()
{
    const auto checkField = [](const Field& field, std::string error) {
        const QString text = field.text();
        // A local error takes precedence over a remembered refusal. The refusal is compared with
        // the current text, so it vanishes when the player changes the value and returns if the
        // same value is typed again.
        if (error.empty() && !text.isEmpty() && text == field.refused) error = field.reason;
        const bool isValid = error.empty() && !text.isEmpty();
        field.box.set("error", text.isEmpty() ? "" : error);  // an empty field shows no error
        field.box.set("isValid", isValid);
        return isValid;
    };
    bool isComplete = checkField(m_name, ui::explainName(m_name.text()));
    // The operator &= doesn't short-circuit, unlike &&, so the later fields are checked and marked
    // even if an earlier one is invalid.
    isComplete &= checkField(m_email, ui::IsValidEmail(m_email.text()) ? "" : key_InvalidEmail());
    isComplete &= checkField(m_emailAgain, m_emailAgain.text() == m_email.text() ? "" : key_EmailsDontMatch());
    // The length counts the password as typed, with outer spaces, just as confirm sends it. Since
    // checkField tests the trimmed text for emptiness, a password of nothing but spaces is never
    // valid.
    isComplete &= checkField(m_password, ui::explainLength(m_password.input.text()));
    // The hint about the terms appears only when they are the last thing missing; before that, the
    // usual subheading stays.
    Label(root, "txtSubheading")
        .setText(isComplete && !m_accept.isOn() ? Loc::Extras::key_AcceptTermsFirst()
                                                : Shop::key_SetUsernameAndEmailSubHeading());
    m_confirm.enable(isComplete && m_accept.isOn());
}

void StorefrontRegisterPanel::confirm()
{
    m_confirm.setSent();
    client.session.findGuest(lifetime, [this](const StoredSecret& guest) {
        if (!guest) {  // without the guest's ID this would be a new account, and the city would remain with the guest
            m_confirm.setSent(false);
            return ui::ShowError(canvas, Loc::Error::key_KeyringIsLocked(), ui::NotePlace::MiddleOfScreen);
        }
        // The name and the address are trimmed, but the password goes out exactly as typed.
        const LinkGuestData account{.device_id = *guest,
                                    .email_address = m_email.text().toStdString(),
                                    .username = m_name.text().toStdString(),
                                    .password = m_password.input.text().toStdString(),
                                    .emailoptin = m_news.isOn()};
        // The guest learns the result even if the shop has closed meanwhile.
        const auto onAnswer = [this, panel = lifetime.watch(), &canvas = canvas, account](const AccountAnswer& answer) {
            // Only the form's own state depends on the panel. After a failure the form stays open
            // with its values, and the button can be used again.
            if (!panel.isOver()) {
                m_confirm.setSent(false);
                if (answer.success) root.set("page", "");  // hides the form: nothing in it can be lost any more
            }
            if (!answer.success) return ui::CreateProfileResponseErrorPanel(canvas, answer);
            if (canvas.client.isFightingBattle()) return;  // the new login would destroy it; the next one has the name
            const auto logIn = [&canvas, account] { logInAs(canvas, account); };
            // A missing must_verify counts as false, and the login follows directly. Otherwise it
            // is handed to the verification panel as the step to take afterwards.
            if (!answer.extra.must_verify.value_or(false)) return logIn();
            ui::CreateQuestionPanel(canvas, {}).ShowEmailVerification(account.email_address, logIn);
        };
        client.session.LinkGuestAccount(account, Lifetime::forever(), onAnswer);
    });
}
