#pragma once

#include "ui/Advisor.h"

/// How the guide looks while he says that.
ui::Mood moodOf(const std::string& words);
