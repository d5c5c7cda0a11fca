// Writes the map of a new place in the form that servers publish.
//     makeshard city|town|stronghold FILE
#include "base/Log.h"
#include "model/rules/RuleTables.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "model/shard/ShardFiles.h"
#include "world/maker/CityMaker.h"

#include <algorithm>
#include <fstream>
#include <string_view>

int main(int argc, char** argv)
{
    static constexpr int kFirstPlot = 1;
    struct Place {
        std::string_view name;
        ShardType type;
        void (*make)(Shard&);
    };
    static constexpr Place kPlaces[] = {{"city", ShardType::PLAYER_LEVEL_1_MAINLAND,
                                         [](Shard& shard) {
                                             makeCity(shard);
                                             settle(shard, kFirstPlot, {1, "Player"});
                                         }},
                                        {"town", ShardType::RESOURCE_Wood, makeTown},
                                        {"stronghold", ShardType::BARB_STRONGHOLD_2_INNER, makeStronghold}};
    const auto* place =
        argc == 3 ? std::ranges::find(kPlaces, std::string_view(argv[1]), &Place::name) : std::end(kPlaces);
    if (place == std::end(kPlaces)) {
        logError("Usage: makeshard city|town|stronghold FILE");
        return 2;
    }
    if (const std::string fault = loadRules(); !fault.empty()) {
        logError(fault);
        return 1;
    }

    constexpr int kWorldID = 1;
    constexpr int kPosition = 1000;  // x and y on the empire map
    Shard shard(ShardIdentifier::createIdentifier(kWorldID, kPosition, kPosition, place->type,
                                                  ShardIdentifier::default_system));
    place->make(shard);
    const Bytes file = ShardFiles::encodeBase(shard.innerSpace);
    std::ofstream stream(argv[2], std::ios::binary);
    stream.write(reinterpret_cast<const char*>(file.data()), static_cast<std::streamsize>(file.size()));
    if (!stream.flush()) {
        logError("Can't write " + std::string(argv[2]));
        return 1;
    }
}
