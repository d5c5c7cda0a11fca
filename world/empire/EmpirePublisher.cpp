#include "world/empire/EmpirePublisher.h"

#include "world/World.h"
#include "world/empire/Sections.h"

namespace {

constexpr int64_t kKeptFiles = 12;  // two minutes; clients that fall further behind have to log in again

constexpr void (*kStatusSections[])(World&, EmpireStatus&) = {
    addPlaces, addSettlements, addMarkets, addEpochs, addTributeHall,
};
constexpr void (*kChangeSections[])(World&, EmpireChanges&) = {
    addHouses, addLegions, addShipments, addExplorers, addAlliances, addPeople, addInvasions, addSenate, addLastRound,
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

/// Also deletes the files from before an absence of the server.
void removeOldFiles(World& world, int64_t newest)
{
    const std::string path = EmpireFile::path(world.plan.worldID, newest);
    const std::string start = path.substr(0, path.rfind('_') + 1);
    world.database().run("DELETE FROM files WHERE path > ? AND path < ? AND CAST(substr(path, ?) AS INTEGER) <= ?",
                         start, start + ":", int64_t(start.size()) + 1, newest - kKeptFiles - kCompleteFileInterval);
}

}

void publishEmpire(World& world)
{
    copyOutlines(world);
    world.placesWithLegions();  // for the sections about movements
    EmpireStatus status;
    for (const auto addSection : kStatusSections) addSection(world, status);
    EmpireChanges changes;
    for (const auto addSection : kChangeSections) addSection(world, changes);
    for (const auto& [id, province] : world.map.provinceData)
        if (id != world.map.feedInProvinceID) changes.activeProvinces.push_back(id);  // closed to players of this world

    EmpireFile::Context context;
    context.knownShardID = world.cityID();
    context.now = world.now();
    context.typeOf = [&world](int32_t xyID) {
        const MapDefinitionData* place = world.map.getMapData(xyID);
        return place ? place->type : ShardType{};
    };
    const int64_t number = world.updateID() - 1;  // requested by clients at the latest update
    world.database().run("INSERT OR REPLACE INTO files (path, body) VALUES (?, ?)",
                         EmpireFile::path(world.plan.worldID, number),
                         writeEmpireFile(world.lastCompleteEmpire, number, status, std::move(changes), context));
    removeOldFiles(world, number);
}
