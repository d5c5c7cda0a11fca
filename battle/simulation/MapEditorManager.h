#pragma once

#include "battle/simulation/Geometry.h"

#include <vector>

namespace battle {

/// A tactical power at work.
struct mapElement {
    eTacticalPowers type = eTacticalPowers::none;
    int player = 0;
    float x = 0;
    float y = 0;
    int updateClock = 0;  // 1 in its first tick
    int timeLeft = 0;
    int fullDuration = 0;
    float effect = 0;
    // Deploy markers: shown, and their time runs once the attacker has troops.
    bool shown = false;
    bool begun = false;
    int flyID = 0;
    int flyID2 = 0;  // of the ground on which they heal
};

class MapEditorManager {
public:
    explicit MapEditorManager(Simulation& battle) : battleParent(battle) {}

    /// A deploy marker takes the place of the one before, that for all troops the place of all.
    void placeMapElement(eTacticalPowers type, float xPos, float yPos, int player, int level);
    void updateMapElements();
    /// Sends a cohort that has just come to the marker that its troops answer to, if there is one.
    void deploySingleUnit(int thisUnit, eTacticalPowers deployPowerType);

    std::vector<mapElement> mapElementList;

private:
    void removeDeployMarkers(eTacticalPowers type);
    int spawnMarker(const mapElement& element, eFlyType type, float radius);
    void updateDeploy(mapElement& element);
    void updateArrowVolley(const mapElement& element);
    void updateArtillaryVolley(const mapElement& element);
    void updateSabotage(const mapElement& element);
    void updateRally(const mapElement& element);
    void updateHeal(const mapElement& element);

    Simulation& battleParent;
};

}
