#pragma once

#include "base/DateTime.h"
#include "base/Enum.h"

// clang-format off

/// Why an account server refuses a request; numbers from 1000 on are the game's ErrorCodes. ListIsOld: the client has to
/// ask for the list of worlds again. FriendStays: an invited friend can't be removed from the list any more. NotHere: a
/// world on the player's own machine has no such service. The last three are agreed for the places of daily cards.
ENUM(AccountRefusals,
    ListIsOld = 12, WorldHasClosed = 15, FriendStays = 26,
    WrongPassword = 100, NotVerified, NameTaken, BadPassword, Barred, BarredForever,
    LogInAgain = 110, AccountUnreadable, RequestUnreadable, TooManyGuesses, UnknownGuest, BadName, ForbiddenWord,
    BadAddress, ErasureAsked, NoErasure, LetterTooSoon, NotHere, TooManyAccounts, TooBusy, DiskFull,
    NotEnoughAurei = 202, SlotOpenAlready = 207, SlotOutOfOrder)

/// The shortest time between two letters that ask to confirm the erasure of an account. An earlier request is refused
/// with LetterTooSoon.
constexpr auto kTimeBetweenErasureLetters = 24h;
