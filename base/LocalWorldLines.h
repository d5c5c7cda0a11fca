#pragma once

// Lines for programs among the sentences that a world on this machine prints: a word, then its value up to the end.

constexpr const char* kAddressLine = "@address ";  // where it listens
constexpr const char* kLetterLine = "@letter ";    // the file of an e-mail that nobody else brings
