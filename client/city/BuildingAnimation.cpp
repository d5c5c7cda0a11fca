/*
 * Chooses the animation clip of a building and how often it plays between pauses. The two
 * functions are linked by the clip's name: animationCycle recognises shrines and baths by the
 * beginning of the name that animationClip returns, so renaming those clips also changes their
 * rhythm.
 */
#include "client/city/BuildingAnimation.h"

#include "base/Find.h"
#include "client/city/BuildingSprites.h"
#include "client/city/CityViewer.h"
#include "model/rules/Buildings.h"
#include "model/shard/Building.h"

#include <algorithm>
#include <array>

using enum buildingTypes;

namespace {

// A building that is missing here gets no clip, even if the switch in animationClip has a case for
// it.
constexpr std::array kAnimatedBuildings = {
    Academy,         Bakers,        Baths,         CakeMaker,      Carpets,
    Court,           DressMaker,    FishFarm,      FlowerFarm,     Grammaticus,
    FurnitureMakers, Healer,        Hospital,      Jeweller,       MeatFarm,
    MosaicsMaker,    OilFarm,       Pantheon,      Plumber,        PostOffice,
    PotsFarm,        SenateChamber, Shrine_1,      Shrine_2,       Shrine_3,
    Shrine_4,        Shrine_5,      Shrine_6,      Shrine_7,       Shrine_8,
    SilverMine,      SmallCourt,    CushionsMaker, Stone_Quarry,   Taverna,
    ExplorersCamp,   TimberYard,    TogaMaker,     Vavurod_column, TunicMaker,
    UtensilsMaker,   VegFarm,       Washrooms,     Well,           WineMaker,
    TablewareMaker,  CityWatch,     ClayPit,       IronMine,       FineFurnitureMakers};

}

std::string animationClip(const Building& building, const CityViewer& viewer)
{
    const buildingTypes type = building.Type();
    const int rank = building.buildingUpgradeRank();
    if (!contains(kAnimatedBuildings, type)) return {};
    if (viewer.isNewcomersIsland && isCityCentreFeedinDisabledBuilding(type)) return {};
    // Without donations there is only a plot; newcomers see the complete building.
    if (rank == 0 && isCityCentreDonationUpgradeBuilding(type) && !viewer.isNewcomersIsland) return {};
    // These buildings have clips for several stages, so the name contains a number derived from
    // the rank. Baths of rank 0 to 3 share one clip.
    switch (type) {
    case Academy: return "Academy" + std::to_string(GetScaledAcademyLevel(rank));
    case Court: return "Court" + std::to_string(GetScaledCourtLevel(rank));
    case Baths: return rank < 4 ? "Baths4" : "Baths5";
    case ExplorersCamp: return "ExplorersCamp" + std::to_string(std::max(1, GetScaledExplorersCampLevel(rank)));
    default: break;
    }
    // Several shrine types can share a picture, so the clip is numbered by picture and not by
    // type.
    if (isShrine(type)) return "Shrine" + std::to_string(pictureOfShrine(type));
    return wordOf(type);
}

AnimationCycle animationCycle(const std::string& clip, double clipSeconds, std::mt19937& random)
{
    const auto randomBetween = [&](int low, int high) { return std::uniform_int_distribution(low, high)(random); };
    if (clip.starts_with("Shrine")) {
        constexpr int kTimes = 6;
        const double playSeconds = clipSeconds * kTimes;
        // The pause grows with the playing time. A clip of 2 seconds plays for 12, then pauses for
        // 16, 28 or 40 seconds.
        return {.times = kTimes, .pauseSeconds = playSeconds * randomBetween(1, 3) + 4};
    }
    if (clip.starts_with("Baths")) return {.times = 1, .pauseSeconds = 3000};  // once in 50 minutes
    // Both limits are inclusive. The random numbers keep equal buildings from moving in step.
    return {.times = randomBetween(1, 4), .pauseSeconds = double(randomBetween(60, 299))};
}
