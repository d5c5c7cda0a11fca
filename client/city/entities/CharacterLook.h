#pragma once

#include <string>

class EPtr;

/// Returns the number of an army's figurine, 1 to 6. `size` is the number of a legion's cohorts, or the level of
/// barbarians.
int getStrengthBandForArmy(bool isLegion, int size);

/// The figurine of an army, and what its banner shows.
struct CharacterLook {
    std::string figurine;  // on the sheet `Figurine`; empty if the entity is no army
    enum class Band { Barbarian, Mine, Friend, Enemy } band = Band::Enemy;  // sets the colour of the pedestal's band
    int rank = 0;      // level of barbarians, cohorts of a legion; 0 = not shown
    float health = 1;  // of the soldiers, or of a legion's fort; 0 to 1
    float troops = 1;  // the soldiers left, as a part of the full number
    bool isFighting = false;
    bool operator==(const CharacterLook&) const = default;
};
CharacterLook characterLook(const EPtr& entity, bool isOwn, bool isEnemy, bool isPirate);
