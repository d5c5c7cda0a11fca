#pragma once

#include "model/records/Users.h"

#include <string>

class EmpireVillages;

/// Describes an event that happened while the player was away, for the message after the login.
std::string messageEventText(const MessageEvent& event, const EmpireVillages& empire);
