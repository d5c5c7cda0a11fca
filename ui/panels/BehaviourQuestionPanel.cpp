#include "ui/panels/BehaviourQuestionPanel.h"

#include "ui/UICanvasManager.h"

namespace ui {

void BehaviourQuestionPanel::Init() { canvas.raise(*this); }

void BehaviourQuestionPanel::OnCustomClose() { DestroyPanel(); }

void BehaviourQuestionPanel::setTexts(const Text& title, const Text& text)
{
    heading.setText(title);
    m_message.setText(text);
}

BehaviourPanel::Button BehaviourQuestionPanel::AddButton(const Text& text, Action action)
{
    const Button button(m_buttons.add());
    button.setText(text);
    button.onClick([this, action = std::move(action)] {
        if (action) action();
        OnCustomClose();
    });
    return button;
}

}
