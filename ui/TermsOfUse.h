#pragma once

#include "ui/Text.h"

namespace ui {

/// What somebody agrees to who makes an account, with links to both pages.
Text acceptTOSText();

}
