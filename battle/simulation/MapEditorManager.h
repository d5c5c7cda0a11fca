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
    int updateClock = 0;   // ticks in effect, the present one included
    int timeLeft = 0;      // in ticks
    int fullDuration = 0;  // in ticks
    float effect = 0;      // damage, factor or hit points, depending on the power

    // Only for deploy markers, which show troops where to go
    bool shown = false;
    bool begun = false;  // the attacker has placed the first troop, so the time runs
    int flyID = 0;       // the displayed marker
    int flyID2 = 0;      // the displayed healing effect around the marker
};

/// Applies the tactical powers in effect, deploy markers included. It edits no maps, in spite of its name.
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
    /// Lets a missile fly to a random point within a volley's radius.
    void throwMissile(const mapElement& volley, eFlyType type, float startHeight, float endHeight);
    void updateDeploy(mapElement& element);
    void updateArrowVolley(const mapElement& element);
    void updateArtillaryVolley(const mapElement& element);
    void updateSabotage(const mapElement& element);
    void updateRally(const mapElement& element);
    void updateHeal(const mapElement& element);

    Simulation& battleParent;
};

}
