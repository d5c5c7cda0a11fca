#include "world/storage/Database.h"

#include <gtest/gtest.h>

TEST(DatabaseTest, statementsAreCachedByTheirText)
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
