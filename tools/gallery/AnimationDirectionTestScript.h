#pragma once

#include "ui/BehaviourPanel.h"

/// A marching soldier from each side, to check a newly drawn sheet.
class AnimationDirectionTestScript : public ui::Panel<"gallery/AnimationDirectionTestScript"> {
public:
    using Panel::Panel;
    void Init();

private:
    void show(const QString& sheet);
};
