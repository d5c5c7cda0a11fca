#pragma once

#include "model/empire/EmpireFile.h"

// The sections of an empire file, each described once for reading and writing. EmpireFile.cpp determines their order.

namespace EmpireFile {

class Fields;

// What `EmpireStatus` contains
void places(Fields& file, EmpireStatus& status);  // including residents
void markets(Fields& file, EmpireStatus& status);
void settlements(Fields& file, EmpireStatus& status);
void epochs(Fields& file, EmpireStatus& status);
void tributeHall(Fields& file, EmpireStatus& status);

// What `EmpireChanges` contains
void houses(Fields& file, EmpireChanges& changes);
void legions(Fields& file, EmpireChanges& changes);
void shipments(Fields& file, EmpireChanges& changes);
void explorers(Fields& file, EmpireChanges& changes);
void alliances(Fields& file, EmpireChanges& changes);
void invasions(Fields& file, EmpireChanges& changes);
void senate(Fields& file, EmpireChanges& changes);
void gloryRound(Fields& file, EmpireChanges& changes);

}
