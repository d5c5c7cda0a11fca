#include "base/Files.h"
#include "model/city/CityValues.h"
#include "model/records/MessageCalls.h"
#include "world/tests/Empire.h"
#include "world/tests/WorldFile.h"

#include <QByteArray>

#include <sqlite3.h>

// Worlds are used for years. `stored/version-N.z` is a world as version N of the program has written it, in the middle
// of a player's life. Each later version has to continue it.

namespace {

struct StoredFormsTest : testing::TestWithParam<int> {
    const WorldFile file;
    const DateTime later = DateTime::fromText("2031-01-01T00:00:00Z").value();

    void SetUp() override
    {
        const bool isDerived = GetParam() == 1 || GetParam() == 2;
        const std::string packed =
            contentOf("tests/stored/version-" + std::to_string(isDerived ? 3 : GetParam()) + ".z");
        ASSERT_TRUE(save(file.path, bytesOf(qUncompress(QByteArray::fromStdString(packed)).toStdString())));
        if (isDerived) makeOlder();
    }
    /// Turns a file of version 3 into one of version 1 or 2, as no files of these versions were kept. Both versions had
    /// a table of their own for places. In version 1 the images of cities had no column `form` yet.
    void makeOlder() const
    {
        sqlite3* database = nullptr;
        ASSERT_EQ(sqlite3_open(file.path.c_str(), &database), SQLITE_OK);
        const std::string changes = "CREATE TABLE places (shardID INTEGER PRIMARY KEY, place TEXT);"
                                    "INSERT INTO places SELECT json_extract(value, '$.shardID'), value FROM things,"
                                    " json_each(thing, '$.places') WHERE name = 'places';"
                                    "DELETE FROM things WHERE name = 'places';"
                                    "CREATE TABLE lostHouses (userID INTEGER, worldID INTEGER, house INTEGER,"
                                    " time INTEGER);"
                                    "INSERT INTO lostHouses VALUES (1, 1, 1, 1900000000);" +
                                    std::string(GetParam() == 1 ? "ALTER TABLE cities DROP COLUMN form;" : "") +
                                    "PRAGMA user_version = " + std::to_string(GetParam());
        EXPECT_EQ(sqlite3_exec(database, changes.c_str(), nullptr, nullptr, nullptr), SQLITE_OK);
        sqlite3_close(database);
    }
};

TEST_P(StoredFormsTest, canBeRead)
{
    for (int start = 0; start < 2; ++start) {  // first in the old form, then in the present one
        World world(std::make_unique<Database>(file.path), loadEmpire(), later);
        ASSERT_EQ(world.database().failure(), "");
        if (GetParam() == 1 || GetParam() == 2) {
            Database::Rows lostHouse = world.database().rows("SELECT time FROM lostHouses");
            ASSERT_TRUE(lostHouse.next());
            EXPECT_EQ(lostHouse.time(0).toUnixSeconds(), 1'900'000'000);
        }
        const City* city = world.cities.read(world.firstShardID());
        ASSERT_TRUE(city);
        const Citizen* anna = world.citizens.findByName("Anna");
        ASSERT_TRUE(anna);
        const auto slot = city->shard.getUserShardResources(anna->userID);
        ASSERT_TRUE(slot && slot->SR80_Username() == "Anna");
        EXPECT_GT(countHouses(city->shard, city->shard.findPlayer(anna->userID)), 1);

        EXPECT_EQ(std::tuple(anna->rank, anna->coinBase), std::tuple(2, 400));
        EXPECT_GT(anna->researches.size(), 20u);
        ASSERT_EQ(std::tuple(anna->legions.size(), anna->explorers.size(), anna->accountCards.size()),
                  std::tuple(1u, 1u, 1u));
        EXPECT_EQ(anna->legions.front().formations->size(), 2u);
        EXPECT_EQ(world.reports.totals(anna->userID).front(), 1);
        EXPECT_TRUE(world.reports.find(anna->userID, 1));
        EXPECT_EQ(world.letters.listAfter(anna->userID, 0).back().title, "Ave");
        EXPECT_EQ(world.letters.listChat(world.firstShardID(), 0, 9).back().message, "Salvete!");
        EXPECT_GE(world.places.ownedBy(world.firstShardID()).size(), 2u);
        const auto account = world.accounts.logIn("Anna", "secret");
        ASSERT_TRUE(account && !account->isUnreadable);
        EXPECT_EQ(account->goods.cards.size(), 5u);
    }
}
// There is no recorded world of version 4. Versions 7 and 8 only made indexes anew, 9 changed a unit.
INSTANTIATE_TEST_SUITE_P(Versions, StoredFormsTest, testing::Values(0, 1, 2, 3, 5, 6));

/// Records a world of the present version into `tests/stored/`. To be run by hand, in the folder `world`, after a
/// change of the version. The new version's number has to be added above.
TEST(StoredForms, DISABLED_record)
{
    const WorldFile file;
    {
        World world(std::make_unique<Database>(file.path), loadEmpire(), kStart);
        ASSERT_TRUE(world.admit("Anna", "secret") && world.admit("Bruno", "secret"));
        tick(world, 5min);  // beyond a snapshot
        Visitor anna(world);
        Visitor bruno(world);
        anna.logIn("Anna", "secret");
        bruno.logIn("Bruno", "secret");
        EXPECT_TRUE(anna.call(SendMailParams{.recipients = {{"Bruno"}}, .title = "Ave", .body = "Ave"}).Success);
        const SendShardChatParams line{.thisShardID = world.firstShardID(), .body = "Salvete!"};
        EXPECT_TRUE(bruno.call(line).Success);

        Citizen& citizen = anna.citizen();
        citizen.rank = 2;
        citizen.coinBase = 400;
        citizen.explorers.emplace_back().EndDate = DateTime::fromText("2040-01-01T00:00:00Z").value();
        citizen.accountCards.push_back(
            {.cardType = Cards::Research_Queue_Level_1, .endTime = citizen.explorers.front().EndDate});
        Report report;
        report.reportType = ReportTypes::Tax_Collecter_Returned;
        world.reports.write(citizen, report, world.now());
        changeGoods(world.accounts, "Anna", [](AccountGoods& goods) {
            for (const int kind : {1, 2, 3, 4, 5}) addTo(goods.cards, kind, 1);
        });
        EXPECT_TRUE(anna.call(GetUserCurrenciesParams()).Success);
        world.database().run("DELETE FROM files WHERE path LIKE '/shards/empire%' OR path LIKE '/shards/updates%'");
        world.database().run("VACUUM");
    }
    const int64_t version = Database(file.path).number("PRAGMA user_version");
    ASSERT_TRUE(save("tests/stored/version-" + std::to_string(version) + ".z",
                     bytesOf(qCompress(QByteArray::fromStdString(contentOf(file.path)), 9).toStdString())));
}

TEST(StoredForms, aNewerFileIsLeftAlone)
{
    const WorldFile file;
    Database(file.path).run("PRAGMA user_version = 1000");
    EXPECT_EQ(Database(file.path).failure(), "The world's file was written by a newer version of the game.");
}

}
