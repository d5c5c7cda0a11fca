#pragma once

#include <string>
#include <string_view>

/// "a b" becomes "a%20b": every byte but letters, digits and - _ . ~ is written as two hexadecimal digits.
std::string percentEncoded(std::string_view text);

/// Undoes it; what is no valid code stays as it is.
std::string percentDecoded(std::string_view text);
