#pragma once

#include <string>

class EPtr;

/// How many men a figurine stands for, 1 to 6: `size` is a legion's cohorts, or the strength of other armies.
int getStrengthBandForArmy(bool isLegion, int size);

/// An army as a figurine on its pedestal, with what its banner tells.
struct CharacterLook {
    std::string figurine;  // on the sheet `Figurine`; empty for what is no army
    enum class Band { Barbarian, Mine, Friend, Enemy } band = Band::Enemy;
    int rank = 0;      // level of barbarians, cohorts of a legion; 0 = says nothing
    float health = 1;  // of the men, or of a legion's fort
    float men = 1;     // part of all that it has room for
    bool isFighting = false;
    bool operator==(const CharacterLook&) const = default;
};
CharacterLook characterLook(const EPtr& entity, bool isMine, bool isEnemy, bool isAfrican);
