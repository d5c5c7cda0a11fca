#include "world/storage/Migrations.h"

#include "world/storage/Database.h"

namespace {

using Step = void (*)(Database&);

bool hasTable(Database& database, std::string_view name)
{
    return database.rows("SELECT 1 FROM sqlite_master WHERE type = 'table' AND name = ?", name).next();
}

/// Steps from each version to the next one. Tables are created by the code that uses them, so a file may lack any of
/// them. Some files of versions 1 and 2 have parts of the later forms already, so the steps from there on do only what
/// is missing.
constexpr Step kSteps[] = {
    [](Database& database) {  // several worlds in one file, and resting cities
        database.run("CREATE TABLE worlds (worldID INTEGER PRIMARY KEY, now INTEGER, machineNow INTEGER,"
                     " updateID INTEGER)");
        database.run("INSERT INTO worlds SELECT 1, now, now, updateID FROM clock");
        database.run("DROP TABLE clock");
        database.run("ALTER TABLE cities ADD COLUMN outline TEXT");
    },
    [](Database& database) {  // all places of the map form one record
        database.run("CREATE TABLE IF NOT EXISTS places (shardID INTEGER PRIMARY KEY, place TEXT)");
        database.run("CREATE TABLE IF NOT EXISTS things (worldID INTEGER, name TEXT, thing TEXT,"
                     " PRIMARY KEY (worldID, name))");
        // The places are ordered by their ID as an unsigned number of 32 bits.
        database.run(
            "INSERT INTO things SELECT 1, 'places', json_object('places', (SELECT json_group_array(json(place))"
            " FROM (SELECT place FROM places ORDER BY shardID & 4294967295)))");
        database.run("DROP TABLE places");
    },
    [](Database& database) {  // images have a version
        if (!database.rows("SELECT 1 FROM pragma_table_info('cities') WHERE name = 'form'").next())
            database.run("ALTER TABLE cities ADD COLUMN form INTEGER DEFAULT 1");
    },
    [](Database& database) {  // the files of cities get the names by which clients ask for them
        if (!hasTable(database, "files")) return;
        for (const std::string kind : {"Base_", "Snap_", "Update_"})
            database.run("UPDATE OR REPLACE files SET path = replace(path, '/Shard' || ?, '/Pel' || ?)"
                         " WHERE path LIKE '/shards/%'",
                         kind, kind);
    },
    [](Database& database) {  // each place and each alliance has a row of its own
        if (!hasTable(database, "things")) return;
        database.run("ALTER TABLE things RENAME TO whole");
        database.run("CREATE TABLE things (worldID INTEGER, name TEXT, number INTEGER, thing TEXT,"
                     " PRIMARY KEY (worldID, name, number))");
        database.run("INSERT INTO things SELECT worldID, name, 0, CASE WHEN name IN ('places', 'alliances')"
                     " THEN json_remove(thing, '$.' || name) ELSE thing END FROM whole");
        database.run(
            "INSERT INTO things SELECT worldID, name, key + 1, value FROM whole, json_each(thing, '$.' || name)"
            " WHERE name IN ('places', 'alliances')");
        database.run("DROP TABLE whole");
    },
    [](Database& database) {  // chat lines have a user ID, and an account may have several links to a new password
        if (hasTable(database, "chat")) {
            database.run("ALTER TABLE chat ADD COLUMN userID INTEGER");
            database.run("UPDATE chat SET userID = json_extract(line, '$.userID') WHERE json_valid(line)");
        }
        if (!hasTable(database, "newPasswords")) return;
        database.run("ALTER TABLE newPasswords RENAME TO oneLink");
        database.run("CREATE TABLE newPasswords (key BLOB PRIMARY KEY, accountID INTEGER, expires INTEGER)");
        database.run("INSERT INTO newPasswords SELECT key, accountID, expires FROM oneLink");
        database.run("DROP TABLE oneLink");
    },
    [](Database& database) {  // plainLetters() also compares letters of different scripts; the indexes are made anew
        database.run("DROP INDEX IF EXISTS accountsByPlainName");
        database.run("DROP INDEX IF EXISTS citizensByPlainName");
    },
    [](Database& database) {  // plainLetters() also compares letters that look like digits or other letters' capitals
        database.run("DROP INDEX IF EXISTS accountsByPlainName");
        database.run("DROP INDEX IF EXISTS citizensByPlainName");
    },
    [](Database& database) {  // all times are ticks; those of lost houses were seconds since 1970
        if (hasTable(database, "lostHouses"))
            database.run("UPDATE lostHouses SET time = ? + time * ?", DateTime::fromUnixSeconds(0).ticks,
                         DateTime::Duration(1s).count());
    },
};
constexpr int64_t kNewestVersion = std::size(kSteps);

}

std::string migrate(Database& database)
{
    int64_t version = database.number("PRAGMA user_version");
    if (version > kNewestVersion) return "The world's file was written by a newer version of the game.";
    const bool isNew = !database.rows("SELECT 1 FROM sqlite_master").next();

    if (version == 2 && hasTable(database, "places")) version = 1;  // some files of version 2 lack the step for places

    Database::Transaction transaction(database);
    if (isNew) version = kNewestVersion;
    for (; version < kNewestVersion; ++version) kSteps[version](database);
    const std::string setVersion = "PRAGMA user_version = " + std::to_string(kNewestVersion);
    database.run(setVersion.c_str());
    if (transaction.commit()) return {};
    const bool isWriteRefused = database.failure().empty();  // all steps were valid
    return isWriteRefused ? "The world's file can't be written. Is the disk full? Nothing of the world is lost."
                          : "The world's file can't be brought into the form of this version of the game.";
}
