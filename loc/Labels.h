#pragma once

#include <string>

/// "Status:", with the blank before the colon where the language sets one.
std::string withColon(const std::string& label);
