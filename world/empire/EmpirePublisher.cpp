#include "world/empire/EmpirePublisher.h"

#include "base/Find.h"
#include "world/World.h"
#include "world/cities/ShardPublisher.h"
#include "world/empire/Sections.h"

#include <algorithm>

namespace {

constexpr int64_t kKeptFiles = 12;  // two minutes; clients that fall further behind have to log in again

constexpr void (*kStatusSections[])(World&, EmpireStatus&) = {
    addPlaces, addSettlements, addMarkets, addEpochs, addTributeHall,
};
constexpr void (*kChangeSections[])(World&, EmpireChanges&) = {
    addHouses, addLegions,   addShipments, addExplorers,      addAlliances,
    addPeople, addInvasions, addSenate,    addLastGloryRound,
};

/// Copies the cities' outlines to the empire map.
void copyOutlines(World& world)
{
    world.cities.saveChanges();  // brings the outlines up to date
    for (auto& [shardID, outline] : world.cities.takeOutlines()) {
        Place& place = world.places.at(shardID);
        place.numHutsDestroyed = outline.destroyedHuts;
        place.cityLevel = outline.cityLevel;
        place.numProducers = outline.numProducers;
        place.colonyCargoes = outline.colonyCargoes;
        place.gloryCap = outline.gloryCap;
        place.residents = std::move(outline.occupants);
    }
}

/// Deletes the files that no client needs any more, also those from before an absence of the server.
void removeOldFiles(World& world, int64_t newest)
{
    const auto [start, end] = limitsOfPathsLike(EmpireFile::path(world.plan.worldID, newest));
    const int64_t positionOfNumber = int64_t(start.size()) + 1;  // SQL counts characters from 1
    const int64_t newestUnneeded =
        newest - kKeptFiles - kUpdatesPerCompleteFile;  // differences need their complete file
    world.database().run("DELETE FROM files WHERE path > ? AND path < ? AND CAST(substr(path, ?) AS INTEGER) <= ?",
                         start, end, positionOfNumber, newestUnneeded);
}

/// Updates what is shown of players whose records have changed. Returns false when a legion has gone from the map.
/// Differences can't remove it.
bool updatePlayers(World& world)
{
    EmpireNews& news = world.empireNews;
    bool areAllLegionsThere = true;
    for (const int64_t userID : world.takeUnpublishedPlayers()) {
        EmpireNews::Shown shown{.legionIDs = partOfEach(legionsOf(world, userID), &Legion::legionID)};
        if (const Citizen* citizen = world.citizens.read(userID)) shown.explorers = citizen->explorers;
        EmpireNews::Shown& lastShown = news.shownPlayers[userID];
        for (const int32_t legionID : lastShown.legionIDs) areAllLegionsThere &= contains(shown.legionIDs, legionID);
        lastShown = std::move(shown);
        news.changedPlayers.insert(userID);
    }
    return areAllLegionsThere;
}

EmpireNews::Contents collect(World& world)
{
    copyOutlines(world);
    EmpireNews::Contents contents;
    // Clients expect the newest file of the empire to be one update behind the files of the cities.
    contents.number = world.updateID() - 1;
    std::set<int64_t>& changedPlayers = world.empireNews.changedPlayers;
    const bool areAllLegionsThere = updatePlayers(world);
    contents.isComplete = !areAllLegionsThere || !world.empireNews.canBeDifference(contents.number);
    if (contents.isComplete)
        world.citizens.forEach([&](const Citizen& citizen) { changedPlayers.insert(citizen.userID); });

    for (const auto addSection : kStatusSections) addSection(world, contents.status);
    for (const auto addSection : kChangeSections) addSection(world, contents.changes);
    for (const auto& [id, province] : world.map.provinceData)
        if (id != world.map.feedInProvinceID)  // closed to players of this world
            contents.changes.activeProvinces.push_back(id);
    if (contents.isComplete) changedPlayers.clear();  // collected from one complete file to the next

    contents.context.knownShardID = world.firstShardID();  // tells clients the world; the file's other IDs lack it
    contents.context.now = world.now();
    return contents;
}

}

void beginEmpireFile(World& world) { world.empireNews.begin(collect(world), std::launch::async); }

void saveEmpireFile(World& world)
{
    const int64_t number = world.empireNews.number();
    writeFile(world.database(), EmpireFile::path(world.plan.worldID, number), world.empireNews.take());
    removeOldFiles(world, number);
}

void publishEmpire(World& world)
{
    if (world.empireNews.isWriting()) saveEmpireFile(world);  // waits until the thread has written the earlier file
    world.empireNews.begin(collect(world), std::launch::deferred);
    saveEmpireFile(world);
}
