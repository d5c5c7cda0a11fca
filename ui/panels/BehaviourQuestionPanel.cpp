#include "ui/panels/BehaviourQuestionPanel.h"

#include "client/Client.h"
#include "client/account/EmailVerification.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "model/rules/GameSettings.h"
#include "ui/Colours.h"
#include "ui/Forms.h"
#include "ui/UICanvasManager.h"

namespace ui {

void BehaviourQuestionPanel::Init(const Question& question)
{
    canvas.raise(*this);
    heading.setText(question.heading);
    // The player has to choose one of several answers, so there is no exit button, except if an advisor asks.
    const bool isPlainChoice = question.answers.size() > 1 && question.advisor == AdvType::none;
    ShouldShowCloseButton(question.hasExit && !isPlainChoice);
    m_exitAction = question.exitAction;
    if (!question.closesOnOutsideTap) SetCloseMaskButtonListener({});

    m_message.setText(question.advisor == AdvType::none ? question.message : Text());
    m_advisor.show(question.advisor != AdvType::none);
    const bool isWarning = question.heading == Text(Loc::General::key_Warning()) ||
                           std::ranges::any_of(question.answers, &Answer::isDangerous);
    m_advisor.setAdvisor(question.advisor, isWarning ? Mood::Worried : Mood::Calm);
    m_advisor.say(question.message);
    for (const auto& answer : question.answers) AddButton(answer);
}

void BehaviourQuestionPanel::OnCustomClose()
{
    if (isDestroyed()) return;
    if (const Action action = std::exchange(m_exitAction, {})) action();
    DestroyPanel();
}

BehaviourPanel::Button BehaviourQuestionPanel::AddButton(const Answer& answer)
{
    const Button button(m_buttons.add());
    button.setText(answer.text);
    const bool isFirst = m_buttons.count() == 1;
    if (answer.isDangerous) button.set("face", QColor(kClay));
    else if (isFirst) button.set("face", QColor(kTyrian));
    else button.set("face", QColor(kStone));
    const bool isHarmless = !answer.isDangerous && (answer.costsNothing || !answer.action);
    if (isHarmless && !m_hasFocusedAnswer) {
        m_hasFocusedAnswer = true;
        button.focus(Qt::TabFocusReason);
    }
    button.onClick([this, action = answer.action, staysOpen = answer.staysOpen && answer.action] {
        if (action) action();
        if (!staysOpen) OnCustomClose();  // runs the question's exit action, too
    });
    return button;
}

/// Shows the new card beside the one in play, which it replaces, extends or follows.
void BehaviourQuestionPanel::ShowReplaceExtendCardContWithCards(const CardRow& newCard, const CardRow& inPlay,
                                                                CardPlayModes mode,
                                                                std::function<int64_t()> secondsLeft)
{
    const bool isReplaced = mode == CardPlayModes::replace;
    const BehaviourCard left(m_cards, "leftBCard");
    const BehaviourCard right(m_cards, "rightBCard");
    // From left to right: the card in play gives way to the new one, or the new one is added to the card in play.
    left.show(isReplaced ? inPlay : newCard);
    right.show(isReplaced ? newCard : inPlay);
    if (isReplaced) Icon(m_cards, "transition").setSprite("arrowOuterGlow");
    else if (mode == CardPlayModes::forceTimeExtend) Icon(m_cards, "transition").setSprite("IcnCross");  // a plus
    else Icon(m_cards, "transition").setSprite("arrowOuterGlowDouble");  // the new card waits for its turn
    m_cards.show();
    const BehaviourCard& cardInPlay = isReplaced ? left : right;
    cardInPlay.SetBottomMessage(Loc::General::key_InPlayCard());
    watchCard(cardInPlay, secondsLeft);
}

void BehaviourQuestionPanel::watchCard(const BehaviourCard& card, const std::function<int64_t()>& secondsLeft)
{
    const int64_t seconds = secondsLeft();
    if (seconds < 1) return OnCustomClose();
    card.SetDescription(FormatTimeFromSeconds(seconds, kCountdown));
    card.after(1s, [this, card, secondsLeft] { watchCard(card, secondsLeft); });
}

void BehaviourQuestionPanel::ShowEmailVerification(const Text& givenEmail, Action afterVerified)
{
    using namespace Loc::General;
    heading.setText(key_Information());
    m_message.setText(key_ThanksForRegistering());
    Label(m_email, "txtMessage").setText(key_EmailVerificationMessage() + "\n\n" + key_ChangeGivenEmailAddress());
    ShouldShowCloseButton(false);
    SetCloseMaskButtonListener({});
    m_afterVerified = std::move(afterVerified);
    m_address.setText(givenEmail);
    m_address.setHint(key_Email());
    m_address.set("maximumLength", GameSettings::MAX_EMAIL_LENGTH);
    m_address.onEdit([this] { updateResendButton(); });
    AddButton({.text = key_ResendVerification(), .action = [this] { resendEmail(); }, .staysOpen = true});
    m_email.show();
    updateResendButton();
    every(1s, [this] {
        if (m_untilResend > 0s) --m_untilResend;
        updateResendButton();
    });
    every(10s, [this] { checkEmail(); });
}

void BehaviourQuestionPanel::updateResendButton()
{
    const QString address = m_address.text().trimmed();
    const bool isValid = IsValidEmail(address);
    m_address.setValid(isValid || address.isEmpty());
    m_timer.setText(QString::number(m_untilResend / 1s));
    m_timer.show(m_untilResend > 0s);
    if (!m_buttons.count()) return;
    const Item resend(m_buttons.entries().first());  // the only button of this form
    resend.enable(isValid && m_untilResend == 0s);
}

void BehaviourQuestionPanel::checkEmail()
{
    CheckIfEmailIsVerified(client, lifetime, [this](bool isVerified) {
        if (isVerified) endVerification();
    });
}

void BehaviourQuestionPanel::resendEmail()
{
    const std::string address = m_address.text().trimmed().toStdString();
    ResendEmailVerification(client, address, lifetime, [this](const EmailResent& outcome) {
        m_untilResend = 1min;
        updateResendButton();
        if (!outcome.refusal.empty()) ShowError(canvas, escaped(outcome.refusal), NotePlace::MiddleOfScreen);
        if (outcome.isVerifiedAlready) endVerification();
    });
}

void BehaviourQuestionPanel::endVerification()
{
    const auto action = std::exchange(m_afterVerified, {});
    if (!action) return;
    DestroyPanel();
    action();
}

}
