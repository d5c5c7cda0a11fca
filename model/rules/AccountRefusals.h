#pragma once

#include "base/DateTime.h"
#include "base/Enum.h"

// clang-format off

/// Reasons for which an account server refuses a request. From 1000 on, its answers contain the game's ErrorCodes
/// instead.
ENUM(AccountRefusals,
    FriendStays = 26, WrongPassword = 100, NotVerified, NameTaken, BadPassword, Barred, BarredForever,
    LogInAgain = 110, AccountUnreadable, RequestUnreadable, TooManyGuesses, UnknownGuest, BadName, ForbiddenWord,
    BadAddress, ErasureAsked, NoErasure, LetterTooSoon, NotHere, TooManyAccounts, TooBusy, DiskFull,
    NotEnoughAurei = 202, SlotOpenAlready = 207, SlotOutOfOrder)

/// The shortest time between two letters that ask to confirm the erasure of an account. An earlier request is refused
/// with LetterTooSoon.
constexpr auto kTimeBetweenErasureLetters = 24h;
