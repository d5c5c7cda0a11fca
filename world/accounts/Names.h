#pragma once

#include <string>

// What people may call themselves. Names stand in lists, letters and chat: nobody shall pass for somebody else.

/// Whether a good name has no sign that can't be seen, and is written as everybody would write it.
bool isPlainName(const std::string& name);

/// "Guest 7" is what the world calls its seventh guest.
bool isGuestName(const std::string& name);
