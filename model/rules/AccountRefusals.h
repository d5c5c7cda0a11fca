#pragma once

#include "base/DateTime.h"
#include "base/Enum.h"

// clang-format off

/// Reasons for which an account server refuses a request. These numbers are not the game's ErrorCodes, except for the
/// shop's from 1000 on.
ENUM(AccountRefusals,
    FriendStays = 26, WrongPassword = 100, NotVerified, NameTaken, BadPassword, Barred, BarredForever,
    LogInAgain = 110, AccountUnreadable, RequestUnreadable, TooManyGuesses, UnknownGuest, BadName, ForbiddenWord,
    BadAddress, ErasureAsked, NoErasure, LetterTooSoon, NotHere, TooManyAccounts, TooBusy, DiskFull,
    NotEnoughAurei = 202, SlotOpenAlready = 207, SlotOutOfOrder)

/// The shortest time between two letters that confirm the erasure of an account; an earlier request gets LetterTooSoon.
constexpr auto kTimeBetweenErasureLetters = 24h;
