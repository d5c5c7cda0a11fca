#pragma once

#include <string>

class Database;

/// Converts a database of an earlier version. Returns an error message, empty when the database can be used.
///
/// A new table needs no step: the code that uses it creates it. For a changed table, add a step that does nothing when
/// an older file lacks the table, and record a world of the new version in `tests/stored/`.
std::string migrate(Database& database);
