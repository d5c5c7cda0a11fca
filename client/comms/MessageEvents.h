#pragma once

#include "model/records/Users.h"

#include <string>

class EmpireVillages;

/// What happened while the player was away, for the message that he is shown after the login.
std::string messageEventText(const MessageEvent& event, const EmpireVillages& empire);
