#pragma once

#include "model/rules/CardEnums.h"
#include "ui/Advisor.h"
#include "ui/BehaviourCard.h"
#include "ui/BehaviourPanel.h"
#include "ui/Dialogs.h"

namespace ui {

/// A question with a heading, a text and a row of answers. It may also show an advisor, compare two cards, or have a
/// field for an e-mail address.
class BehaviourQuestionPanel : public Panel<"ui/BehaviourQuestionPanel"> {
public:
    using Panel::Panel;
    static constexpr bool kOutlivesWorld = true;
    void Init(const Question& question);
    void OnCustomClose() override;

    Button AddButton(const Answer& answer);

    /// Compares the card that the player wants to play with the one in play. `secondsLeft` returns how long the card in
    /// play still has an effect; at 0 the question closes.
    void ShowReplaceExtendCardContWithCards(const CardRow& newCard, const CardRow& inPlay, CardPlayModes mode,
                                            std::function<int64_t()> secondsLeft);

    /// Waits until the account's e-mail address is verified. The player can correct the address and request another
    /// e-mail.
    void ShowEmailVerification(const Text& givenEmail, Action afterVerified);

private:
    void watchCard(const BehaviourCard& card, const std::function<int64_t()>& secondsLeft);
    void checkEmail();
    void resendEmail();
    void endVerification();
    void updateResendButton();

    Label m_message{content, "messageBox/txtMessage"};
    Group m_buttons{content, "BtnHolder"};
    Advisor m_advisor{content, "messageBox/contAdvisorHelp"};
    Item m_cards{content, "messageBox/contCardExtendReplace"};
    Item m_email{content, "messageBox/contEmailVerification"};
    Input m_address{m_email, "InputF"};
    Label m_timer{m_email, "txtTimer"};

    Action m_exitAction;
    Action m_afterVerified;
    std::chrono::seconds m_untilResend{};  // until another e-mail can be requested
    bool m_hasFocusedAnswer = false;       // an answer has the keyboard focus, so that Return presses it
};

}
