#pragma once

struct EmpireChanges;
struct EmpireStatus;
struct Things;

/// What the empire's file tells of its places and of those who stand between them. Of claims it names the highest one;
/// the player's own stay known from the replies.
void takePlaces(const EmpireStatus& status, const EmpireChanges& changes, Things& things);
