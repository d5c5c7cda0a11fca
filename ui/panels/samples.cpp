#include "ui/Samples.h"

#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourQuestionPanel.h"

void samples_ui(ui::Samples& samples)
{
    using namespace ui;
    samples.add("BehaviourQuestionPanel", [](UICanvasManager& canvas) {
        auto& question = canvas.open<BehaviourQuestionPanel>();
        question.setTexts("Demolish", "Its workers lose their bread, and half of the stone is lost.");
        question.AddButton("Demolish");
        question.AddButton("Leave it");
    });
}
