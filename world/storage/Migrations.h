#pragma once

#include <string>

class Database;

/// Brings what an older program left into today's form. What is wrong with the file, in a sentence; empty when it can
/// be used.
///
/// A new table needs no step: the code that uses it makes it. A changed one needs a step, which does nothing where an
/// older file lacks the table, and a world as the earlier program wrote it among the recorded ones of `tests/`.
std::string bringUpToDate(Database& database);
