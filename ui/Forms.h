#pragma once

#include "ui/Controls.h"

#include <algorithm>
#include <vector>

namespace ui {

/// Return leads from field to field, and presses the form's button as soon as nothing is missing.
inline void leadOn(const std::vector<Input>& fields, const Button& send)
{
    for (size_t i = 0; i < fields.size(); ++i)
        fields[i].onEnter([send, next = fields[std::min(i + 1, fields.size() - 1)]] {
            if (send.get() && send.get()->isEnabled()) send.press();
            else next.get()->forceActiveFocus(Qt::TabFocusReason);
        });
}

}
