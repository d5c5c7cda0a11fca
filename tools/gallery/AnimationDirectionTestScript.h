#pragma once

#include "ui/BehaviourPanel.h"

/// A soldier on his march, as he looks from each side: for whoever draws a sheet anew.
class AnimationDirectionTestScript : public ui::Panel<"gallery/AnimationDirectionTestScript"> {
public:
    using Panel::Panel;
    void Init();

private:
    void show(const QString& sheet);
};
