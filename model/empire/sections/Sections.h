#pragma once

#include "model/empire/EmpireFile.h"

// Each section of an empire file, told once for reading and writing. EmpireFile.cpp has their order.

namespace EmpireFile {

class Fields;

// The places
void places(Fields& file, EmpireStatus& status);  // with those who live there
void markets(Fields& file, EmpireStatus& status);
void settlements(Fields& file, EmpireStatus& status);
void epochs(Fields& file, EmpireStatus& status);
void tributeHall(Fields& file, EmpireStatus& status);

// Who is on his way, who belongs together
void houses(Fields& file, EmpireChanges& changes);
void legions(Fields& file, EmpireChanges& changes);
void shipments(Fields& file, EmpireChanges& changes);
void explorers(Fields& file, EmpireChanges& changes);
void alliances(Fields& file, EmpireChanges& changes);
void invasions(Fields& file, EmpireChanges& changes);
void senate(Fields& file, EmpireChanges& changes);
void gloryRound(Fields& file, EmpireChanges& changes);

}
