#pragma once

#include "ui/BehaviourPanel.h"

namespace ui {

/// The game's one question: a heading, a message, and a row of answers.
class BehaviourQuestionPanel : public Panel<"ui/BehaviourQuestionPanel"> {
public:
    using Panel::Panel;
    void Init();
    void OnCustomClose() override;

    void setTexts(const Text& title, const Text& text);
    /// An answer closes the question; `action` runs first.
    Button AddButton(const Text& text, Action action = {});

private:
    Label m_message{content, "messageBox/txtMessage"};
    Group m_buttons{content, "BtnHolder"};
};

}
