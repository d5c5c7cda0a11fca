// Writes the map of a new place in the form that servers publish.
//     makeshard city|town|stronghold FILE
#include "base/Files.h"
#include "base/Find.h"
#include "base/Log.h"
#include "model/rules/PlaceOfType.h"
#include "model/rules/RuleTables.h"
#include "model/shard/Shard.h"
#include "model/shard/ShardFiles.h"
#include "world/maker/CityMaker.h"

#include <string_view>

int main(int argc, char** argv)
{
    constexpr int kFirstPlot = 1;
    struct Place {
        std::string_view name;
        ShardType type;
        void (*make)(Shard&);
    };
    constexpr Place kPlaces[] = {{"city", ShardType::PLAYER_LEVEL_1_MAINLAND,
                                  [](Shard& shard) {
                                      makeCity(shard);
                                      settle(shard, kFirstPlot, {1, "Player"});
                                  }},
                                 {"town", ShardType::RESOURCE_Wood, makeTown},
                                 {"stronghold", ShardType::BARB_STRONGHOLD_2_INNER, makeStronghold}};
    const auto* place = argc == 3 ? findIn(kPlaces, std::string_view(argv[1]), &Place::name) : nullptr;
    if (!place) {
        logError("Usage: makeshard city|town|stronghold FILE");
        return 2;
    }
    if (!loadRules().empty()) return 1;  // the fault is in the log

    Shard shard(placeOfType(place->type, /*position=*/{1000, 1000}));
    place->make(shard);
    if (!save(argv[2], ShardFiles::encodeBase(shard.innerSpace))) {
        logError("Can't write " + std::string(argv[2]));
        return 1;
    }
}
