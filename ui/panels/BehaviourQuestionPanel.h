#pragma once

#include "model/rules/CardEnums.h"
#include "ui/Advisor.h"
#include "ui/BehaviourCard.h"
#include "ui/BehaviourPanel.h"
#include "ui/Dialogs.h"

namespace ui {

/// The game's one question: a heading, a message and a row of answers. The message may come from an advisor, may
/// compare two cards, or may ask for an e-mail address.
class BehaviourQuestionPanel : public Panel<"ui/BehaviourQuestionPanel"> {
public:
    using Panel::Panel;
    static constexpr bool kOutlivesWorld = true;
    void Init(const Question& question);
    void OnCustomClose() override;

    Button AddButton(const Answer& answer);

    /// The card that is played beside the one in play, which `secondsLeft` ends. When it has ended there is nothing
    /// left to ask.
    void ShowReplaceExtendCardContWithCards(const CardLook& played, const CardLook& inPlay, CardPlayModes mode,
                                            std::function<int64_t()> secondsLeft);

    /// Waits until the account's address is verified, lets the player correct it and send the e-mail again.
    void ShowEmailVerification(const Text& givenEmail, Action afterVerified);

private:
    void watchCard(const BehaviourCard& card, const std::function<int64_t()>& secondsLeft);
    void checkEmail();
    void resendEmail();
    void verified();
    void countDown();
    void updateResend();

    Label m_message{content, "messageBox/txtMessage"};
    Group m_buttons{content, "BtnHolder"};
    Advisor m_advisor{content, "messageBox/contAdvisorHelp"};
    Item m_cards{content, "messageBox/contCardExtendReplace"};
    Item m_email{content, "messageBox/contEmailVerification"};
    Input m_address{m_email, "InputF"};
    Label m_timer{m_email, "txtTimer"};

    Action m_exitAction;
    Action m_afterVerified;
    int m_untilResend = 0;  // seconds
    int m_untilCheck = 10;
    bool m_hasDefault = false;
};

}
