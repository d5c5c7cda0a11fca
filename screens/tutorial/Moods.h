#pragma once

#include "ui/Advisor.h"

/// Returns the guide's expression for the text.
ui::Mood moodOf(const std::string& text);
