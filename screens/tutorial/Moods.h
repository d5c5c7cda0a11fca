#pragma once

#include "ui/Advisor.h"

/// Returns the guide's expression for this text.
ui::Mood moodOf(const std::string& words);
