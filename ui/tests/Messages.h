#pragma once

#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/panels/BehaviourTooltipFloat.h"
#include "ui/tests/Desk.h"

/// Returns the text of the short message on the screen. Empty if there has been none.
inline std::string messageText(const ui::UICanvasManager& canvas)
{
    const auto* note = canvas.find<ui::BehaviourTooltipFloat>();
    return note ? ui::Label(&note->fader(), "words").text().toStdString() : "";
}

/// Returns whether a short message is on the screen at the moment.
inline bool isMessageShown(const ui::UICanvasManager& canvas)
{
    const auto* note = canvas.findOpen<ui::BehaviourTooltipFloat>();
    return note && note->isMessageShown();
}

/// Returns the text of the open question. Empty if there is none.
inline std::string questionText(const ui::UICanvasManager& canvas)
{
    const auto* question = canvas.findOpen<ui::BehaviourQuestionPanel>();
    if (!question) return {};
    const ui::Item message(&question->fader(), "mainPanel/Content/messageBox");
    const ui::Item advisor(message, "contAdvisorHelp");
    const ui::Label text = advisor.isShown() ? ui::Label(advisor, "txtSpeech") : ui::Label(message, "txtMessage");
    return text.text().toStdString();
}

/// Closes the open question and returns its text. Empty if there is none.
inline std::string takeQuestion(const ui::UICanvasManager& canvas)
{
    const std::string text = questionText(canvas);
    if (auto* question = canvas.findOpen<ui::BehaviourQuestionPanel>()) question->DestroyPanel();
    return text;
}

/// Returns the button of a question's answer; by default of the first one.
inline ui::Button answerOf(const ui::BehaviourQuestionPanel& question, int index = 0)
{
    return ui::Button(ui::Group(&question.fader(), "mainPanel/Content/BtnHolder").entries().value(index));
}

/// Presses an answer of the open question.
inline void pressAnswer(const ui::UICanvasManager& canvas, int index = 0)
{
    const auto* question = canvas.find<ui::BehaviourQuestionPanel>();
    ASSERT_TRUE(question);
    answerOf(*question, index).press();
}
