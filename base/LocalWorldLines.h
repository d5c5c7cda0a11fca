#pragma once

// Machine-readable lines in the output of a world on this machine: a keyword, followed by a value up to the end of the
// line.

inline constexpr const char* kAddressLine = "@address ";  // the address at which it listens
inline constexpr const char* kLetterLine = "@letter ";    // the file of an e-mail that can't be delivered otherwise

constexpr int kHighestSpeed = 1000;  // that the option --speed takes

// Files in its folder, and the first player's account.

inline constexpr const char* kWorldFile = "world.sqlite";
inline constexpr const char* kLoginFile = "login.txt";  // name and password, if POMERIUM_USER has named an account
inline constexpr const char* kGuestFile = "guest.txt";  // the key of the player's guest account
inline constexpr const char* kGivenName = "Player";     // the name that earlier versions gave the first player
