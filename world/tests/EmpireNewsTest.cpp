/*
 * Reads the empire files that a world publishes, one after each tick, and checks which changes
 * they carry. Each call of readNextFile() refills the shared `kind` and `changes`, on which all
 * expectations rest, so an edit shows only after the next call.
 */
#include "base/Find.h"
#include "world/tests/TwoPlayers.h"

using EmpireFile::Kind;

namespace {

struct EmpireNewsTest : TwoPlayers {
    // The contents of the file that was read last
    Kind kind{};
    EmpireChanges changes;

    void readNextFile()
    {
        world.tick();
        finishSteps(world.worlds);
        const EmpireFile::Parts parts = openEmpireFile(world);
        kind = parts.kind;
        const EmpireFile::Context context{.knownShardID = world.firstShardID(), .now = world.now()};
        EXPECT_TRUE(EmpireFile::readChanges(parts.changes, context, parts.kind, changes));
    }
    void edit(const Visitor& player, const std::function<void(Citizen&)>& change)
    {
        world.worlds.write([&] { change(player.citizen()); });
    }
    bool showsLegionOf(const Visitor& player) { return contains(changes.legions, player.userID, &Legion::UserID); }
};

/// The server looks only at records that have changed.
TEST_F(EmpireNewsTest, differencesTellAllThatHasChangedSinceTheLastCompleteFile)
{
    world.worlds.worksInSteps = true;
    // The edits below need a complete file as their starting point, since differences are counted
    // from it.
    do {
        readNextFile();
    } while (kind != Kind::Complete);
    EXPECT_TRUE(showsLegionOf(anna) && showsLegionOf(bruno));
    EXPECT_EQ(changes.userNames[anna.userID], "Anna");

    edit(anna, [](Citizen& citizen) { citizen.legions.front().healthPercent = 42; });
    edit(bruno, [&](Citizen& citizen) { world.citizens.rename(citizen, "Carla"); });
    // Nothing is edited between these three files, yet each must repeat both changes: a reader who
    // missed one difference can use the next. Bruno's legion, known from the complete file, must
    // also be gone from `changes`.
    for (int file = 0; file < 3; ++file) {
        readNextFile();
        EXPECT_EQ(kind, Kind::Difference);
        EXPECT_TRUE(showsLegionOf(anna) && !showsLegionOf(bruno)) << file;
        EXPECT_TRUE(changes.userNames.contains(bruno.userID) && !changes.userNames.contains(anna.userID)) << file;
    }

    edit(anna, [](Citizen& citizen) { citizen.legions.clear(); });
    readNextFile();
    EXPECT_EQ(kind, Kind::Complete) << "a difference can't remove a legion";
    EXPECT_TRUE(!showsLegionOf(anna) && showsLegionOf(bruno));
    EXPECT_EQ(changes.userNames[bruno.userID], "Carla");
}

}
