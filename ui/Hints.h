#pragma once

#include "ui/Text.h"

namespace ui {

/// What a tooltip says, for `hint` of whatever is no Button: those take both parts by themselves.
inline Text hint(const Text& title, const Text& body) { return "<b>" + title + "</b>\n" + body; }

}
