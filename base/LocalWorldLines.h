#pragma once

// Machine-readable lines in the output of a world on this machine: a keyword, followed by a value up to the end of the
// line.

inline constexpr const char* kAddressLine = "@address ";  // the address at which it listens
inline constexpr const char* kLetterLine = "@letter ";    // the file of an e-mail that can't be delivered otherwise
