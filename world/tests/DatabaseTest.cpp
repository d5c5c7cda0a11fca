#include "world/storage/Database.h"

#include "base/tests/FullDisk.h"

#include <gmock/gmock.h>

#include <unistd.h>

#include <cstdlib>

namespace fs = std::filesystem;

namespace {

/// The test writes all statements into the same string, so their address can't tell them apart.
TEST(Database, statementsAreCachedByTheirText)
{
    Database database;
    database.run("CREATE TABLE letters (name TEXT)");
    std::string insert = "INSERT INTO letters VALUES ('?')";
    for (const char name : {'a', 'b', 'c'}) {
        insert[insert.find('\'') + 1] = name;
        database.run(insert.c_str());
    }
    Database::Rows names = database.rows("SELECT group_concat(name, '') FROM letters");
    ASSERT_TRUE(names.next());
    EXPECT_EQ(names.text(0), "abc");
}

struct DatabaseFileTest : testing::Test {
    /// The name is handed on to processes that a test starts.
    static fs::path chooseFile()
    {
        const std::string name = testing::TempDir() + "database-" + std::to_string(getpid()) + ".sqlite";
        setenv("DATABASE_OF_TEST", name.c_str(), /*overwrite=*/false);
        return std::getenv("DATABASE_OF_TEST");
    }
    const fs::path file = chooseFile();

    void TearDown() override
    {
        for (const char* suffix : {"", "-wal"}) fs::remove(file.string() + suffix);
        unsetenv("DATABASE_OF_TEST");
    }
};
using DatabaseFileDeathTest = DatabaseFileTest;

TEST_F(DatabaseFileDeathTest, isUsedByOneProcess)
{
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // starts this test again in a new process
    Database database(file);
    const auto isLocked = [this] { return Database(file).failure().find("is running already") != std::string::npos; };
    EXPECT_EXIT(std::exit(isLocked() ? 0 : 1), testing::ExitedWithCode(0), "");
}

/// The operator mustn't take a full disk for a damaged world.
TEST_F(DatabaseFileTest, aFullDiskIsNamedAtTheStart)
{
    Database(file).run("CREATE TABLE letters (body BLOB)");
    const std::string failure = [this] {
        const FullDisk fullDisk;
        return Database(file).failure();
    }();
    EXPECT_THAT(failure, testing::HasSubstr("Is the disk full?"));
    EXPECT_EQ(Database(file).failure(), "");
}

/// While the test writes, another thread copies the log into the database's file.
TEST_F(DatabaseFileTest, theLogStaysShortAndLosesNothing)
{
    constexpr int kRows = 4000;
    constexpr int kBytes = 16'000;  // in each row
    {
        Database database(file);
        database.run("CREATE TABLE letters (body BLOB)");
        for (int i = 0; i < kRows; ++i) database.run("INSERT INTO letters VALUES (zeroblob(?))", kBytes);
        EXPECT_LT(fs::file_size(file.string() + "-wal"), kRows * kBytes * 3 / 4);
    }
    EXPECT_FALSE(fs::exists(file.string() + "-wal"));
    Database database(file);
    Database::Rows rows = database.rows("SELECT COUNT(*), SUM(length(body)) FROM letters");
    ASSERT_TRUE(rows.next());
    EXPECT_EQ(rows.number(0), kRows);
    EXPECT_EQ(rows.number(1), kRows * kBytes);
}

}
