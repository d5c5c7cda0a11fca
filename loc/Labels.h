#pragma once

#include <string>

/// "Status:", with a space before the colon in French.
std::string withColon(const std::string& label);
