#pragma once

#include "base/DateTime.h"
#include "base/Enum.h"

// clang-format off

/// Why an account server says no. Its numbers are not those of the game's ErrorCodes, but for the shop's from 1000 on.
ENUM(AccountRefusals,
    FriendStays = 26, WrongPassword = 100, NotVerified, NameTaken, BadPassword, Barred, BarredForever,
    LogInAgain = 110, AccountUnreadable, RequestUnreadable, TooManyGuesses, UnknownGuest, BadName, ForbiddenWord,
    BadAddress, ErasureAsked, NoErasure, LetterTooSoon, NotHere, TooManyAccounts, TooBusy,
    NotEnoughAurei = 202, SlotOpenAlready = 207, SlotOutOfOrder)

/// Between two letters that confirm an account's erasure; sooner is LetterTooSoon.
constexpr auto kTimeBetweenErasureLetters = 24h;
