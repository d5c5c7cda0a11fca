#pragma once

#include <string>

class Database;

/// Brings what an older program left into today's form. What is wrong with the file, in a sentence; empty when it can
/// be used.
///
/// Whoever adds a table needs no step: whoever uses it makes it. Whoever changes one adds a step, and what an earlier
/// program wrote to the recorded worlds of `tests/`.
std::string bringUpToDate(Database& database);
