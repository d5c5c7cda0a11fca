#pragma once

#include <string>

// What people may call themselves. Names stand in lists, letters and chat: nobody shall pass for somebody else.

/// 3 to 40 letters, digits, blanks and the signs . - _ with no blank at either end. No sign that can't be seen.
bool isGoodName(const std::string& name);

/// "Guest 7" is what the world calls its seventh guest.
bool isGuestName(const std::string& name);
