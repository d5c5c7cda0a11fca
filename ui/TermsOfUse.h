#pragma once

#include "ui/Text.h"

namespace ui {

class UICanvasManager;

/// What somebody agrees to who makes an account, with links on both pages in his language.
Text acceptTOSText(const UICanvasManager& canvas);

}
