#include "world/Secrets.h"
#include "world/tests/Empire.h"

#include <QByteArray>
#include <QFile>

#include <unistd.h>

// Worlds last for years. `stored/version-N.z` is one as the program of that version left it, in the middle of a
// player's life; each later program has to go on from there.

namespace {

struct StoredFormsTest : testing::TestWithParam<int> {
    const std::filesystem::path file =
        std::filesystem::path(testing::TempDir()) / ("stored-" + std::to_string(getpid()) + ".sqlite");
    const DateTime later = DateTime::fromText("2031-01-01T00:00:00Z").value();

    void SetUp() override
    {
        QFile packed(QString("tests/stored/version-%1.z").arg(GetParam()));
        ASSERT_TRUE(packed.open(QFile::ReadOnly));
        std::filesystem::remove(file);
        QFile plain(QString::fromStdString(file.string()));
        ASSERT_TRUE(plain.open(QFile::WriteOnly));
        plain.write(qUncompress(packed.readAll()));
    }
    void TearDown() override
    {
        for (const char* end : {"", "-wal", "-shm"}) std::filesystem::remove(file.string() + end);
    }
};

TEST_P(StoredFormsTest, areReadByTodaysProgram)
{
    for (int start = 0; start < 2; ++start) {  // read from the old form, and then from today's
        World world(std::make_unique<Database>(file), loadEmpire(), later);
        ASSERT_EQ(world.database().failure(), "");
        EXPECT_EQ(world.updateID(), 69);
        City* city = world.city(world.cityID());
        ASSERT_TRUE(city);
        for (ShardResources slot : city->shard.getAllActiveShardResources())
            if (slot.SR4_AllianceID() > 0) slot.set_SR4_AllianceID(-1);  // in that version nobody was in any
        const Bytes& image = city->shard.innerSpace;
        const Bytes sum = Secrets::hashToken({reinterpret_cast<const char*>(image.data()), image.size()});
        EXPECT_EQ(QByteArray(reinterpret_cast<const char*>(sum.data()), 8).toHex(), "9f05d473b188a87f");

        const Citizen* anna = world.citizens.findByName("Anna");
        ASSERT_TRUE(anna);
        EXPECT_EQ(std::tuple(anna->rank, anna->coinBase, anna->researches.size()), std::tuple(2, 400, 25u));
        ASSERT_EQ(std::tuple(anna->legions.size(), anna->explorers.size(), anna->accountCards.size()),
                  std::tuple(1u, 1u, 1u));
        EXPECT_EQ(anna->legions.front().formations->size(), 2u);
        EXPECT_EQ(world.reports.totals(anna->userID).front(), 1);
        EXPECT_EQ(world.letters.listAbove(anna->userID, 0).front().title, "Ave");
        EXPECT_EQ(world.letters.hear(world.cityID(), 0, 9).front().message, "Salvete!");
        EXPECT_EQ(world.places.ownedBy(world.cityID()).size(), 2u);
        EXPECT_EQ(world.accounts.logIn("Anna", "secret")->goods.cards.size(), 5u);
        EXPECT_TRUE(world.accounts.logInGuest("edb60b6d06d949fcf66b33bb07f8b80e"));
    }
}
INSTANTIATE_TEST_SUITE_P(Versions, StoredFormsTest, testing::Values(0));

TEST(StoredForms, aNewerFileIsLeftAlone)
{
    const std::filesystem::path file =
        std::filesystem::path(testing::TempDir()) / ("newer-" + std::to_string(getpid()) + ".sqlite");
    Database(file).run("PRAGMA user_version = 1000");
    EXPECT_EQ(Database(file).failure(), "The world's file was written by a newer version of the game.");
    std::filesystem::remove(file);
}

}
