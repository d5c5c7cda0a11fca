#pragma once

#include <string>
#include <string_view>

/// Encodes all bytes except letters, digits and - _ . ~ as two hexadecimal digits: "a b" becomes "a%20b".
std::string percentEncoded(std::string_view text);

/// Reverses percentEncoded(). Invalid codes are kept unchanged.
std::string percentDecoded(std::string_view text);
