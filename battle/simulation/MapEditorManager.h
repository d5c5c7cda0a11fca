#pragma once

#include "battle/simulation/Geometry.h"

#include <vector>

namespace battle {

/// A tactical power in effect.
struct mapElement {
    eTacticalPowers type = eTacticalPowers::none;
    int player = 0;
    float x = 0;
    float y = 0;
    int updateClock = 0;   // 1 in its first tick
    int timeLeft = 0;      // in ticks
    int fullDuration = 0;  // in ticks
    float effect = 0;

    // Only for deploy markers
    bool shown = false;
    bool begun = false;  // its time runs; it starts with the attacker's first troop
    int flyID = 0;       // of the marker
    int flyID2 = 0;      // of the healing effect around the marker
};

/// The tactical powers in effect, deploy markers included.
class MapEditorManager {
public:
    explicit MapEditorManager(Simulation& battle) : battleParent(battle) {}

    /// Places a power. A deploy marker replaces the previous one of its type; the marker for all troops replaces all.
    void placeMapElement(eTacticalPowers type, float xPos, float yPos, int player, int level);
    void updateMapElements();
    /// Sends a newly placed cohort to the deploy marker for its troops, if there is one.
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
