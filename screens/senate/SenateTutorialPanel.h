#pragma once

#include "ui/BehaviourPanel.h"

/// The senate's tutorial in four pages. The last one leads players without a seat to the antechamber.
class SenateTutorialPanel : public ui::Panel<"senate/SenateTutorialPanel"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Senate};
    void Init();
    bool closesOnEscape() const override { return true; }
    void OnCustomClose() override { PressExitButton(); }

    void ShowPage(int index);

private:
    void setExamples();
    void PressExitButton();

    static constexpr int kPages = 4;
};
