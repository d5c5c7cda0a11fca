#include "model/empire/EmpireFile.h"
#include "world/tests/TwoPlayers.h"

using EmpireFile::Kind;

namespace {

struct EmpireNewsTest : TwoPlayers {
    Kind kind{};
    EmpireChanges changes;

    void readNext()
    {
        world.tick();
        while (world.worlds.doNextStep() >= 0) continue;
        const Bytes* file = world.file(EmpireFile::path(world.plan.worldID, world.updateID() - 1));
        ASSERT_TRUE(file);
        const auto parts = EmpireFile::open(*file);
        ASSERT_TRUE(parts);
        kind = parts->kind;
        EmpireFile::Context context{.knownShardID = world.cityID(), .now = world.now()};
        EXPECT_TRUE(EmpireFile::readChanges(parts->changes, context, parts->kind, changes));
    }
    void change(const Visitor& player, const std::function<void(Citizen&)>& change)
    {
        world.worlds.write([&] {
            change(citizen(player));
            return true;
        });
    }
    bool showsLegionOf(const Visitor& player)
    {
        return std::ranges::find(changes.legions, player.userID, &Legion::UserID) != changes.legions.end();
    }
};

}

/// The server looks only at records that have changed.
TEST_F(EmpireNewsTest, differencesTellAllThatHasChangedSinceTheLastCompleteFile)
{
    world.worlds.worksInSteps = true;
    for (Kind before = Kind::Difference; before != Kind::Complete; before = kind) readNext();
    EXPECT_TRUE(showsLegionOf(anna) && showsLegionOf(bruno));
    EXPECT_EQ(changes.userNames[anna.userID], "Anna");

    change(anna, [](Citizen& citizen) { citizen.legions.front().healthPercent = 42; });
    change(bruno, [&](Citizen& citizen) { world.citizens.rename(citizen, "Carla"); });
    for (int file = 0; file < 3; ++file) {
        readNext();
        EXPECT_EQ(kind, Kind::Difference);
        EXPECT_TRUE(showsLegionOf(anna) && !showsLegionOf(bruno)) << file;
        EXPECT_TRUE(changes.userNames.contains(bruno.userID) && !changes.userNames.contains(anna.userID)) << file;
    }

    change(anna, [](Citizen& citizen) { citizen.legions.clear(); });
    readNext();
    EXPECT_EQ(kind, Kind::Complete) << "a difference can't remove a legion";
    EXPECT_TRUE(!showsLegionOf(anna) && showsLegionOf(bruno));
    EXPECT_EQ(changes.userNames[bruno.userID], "Carla");
}
