#pragma once

struct EmpireChanges;
struct EmpireStatus;
struct Things;

/// Takes places, legions and invasions from the empire's file. The file only contains the highest claim on a place;
/// claims that replies have told are kept.
void importPlaces(const EmpireStatus& status, const EmpireChanges& changes, Things& things);
