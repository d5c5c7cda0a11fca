#pragma once

#include "model/rules/SenateEnums.h"

#include <vector>

/// One of the hall's 480 seats.
struct SenateNode {
    int x = 0;
    int y = 0;  // its row: 0 is the emperor's, 41 the last one, where everybody begins
    int nodeID = -1;
    SenateSection sectionInSenate{};
    int baseRequiredPower = 0;  // with the ruling god, for whoever takes it
    int gloryAmount = 1;        // a day, for its holder's house

    // Where one gets from here, by number; -1 = none
    int leftNode = -1, rightNode = -1;
    std::vector<int> moveUpNodes, moveDownNodes;

    bool isInCircle() const { return sectionInSenate == SenateSection::innerChamber; }
    bool IsEmperor() const { return y == 0; }

    // The game doesn't use this yet.
    SenateCircleRingBracket ringBracket() const;
};

/// How the senate's hall is built, and what its seats cost. It never changes. From above: the circle, a tree of five
/// rings around the emperor, whose columns only count a ring's seats; the upper chamber; the lower chamber, which
/// narrows towards it. Between the three everybody reaches everybody.
namespace SenateStructure {

constexpr int EmperorNode = 1;
constexpr int SENATE_MAX_WIDTH = 24;
constexpr int SENATE_MAX_HEIGHT = 42;
constexpr int kAntechamberRow = SENATE_MAX_HEIGHT;   // where the cost tables have it
constexpr int SENATE_ANTECHAMBER_MAX_DURATION = 14;  // days

constexpr int generateNodeID(int x, int y) { return x * 1000 + y + 1; }
constexpr bool isNodeIDInCircle(int id) { return id % 1000 < 6; }
constexpr bool isNodeIDInUpperOrCircle(int id) { return id % 1000 < 18; }

/// None for a number or a place without a seat.
const SenateNode* getNode(int nodeID);
const SenateNode* getNode(int x, int y);
/// Column by column.
const std::vector<SenateNode>& getAllUseableNodes();

/// Where somebody can go from a seat; from none (he waits) to the whole last row.
std::vector<const SenateNode*> getAllMoveableNodes(const SenateNode* current, bool includeAllDirections = true);
/// `currentNodeID` of -1: he waits.
bool canMoveToNode(int currentNodeID, int targetNodeID, bool allowBackwards = true);
/// Attacks and gifts reach as far as a step in any direction; who waits reaches nobody.
bool canAttackNode(int currentNodeID, int targetNodeID);

// ---- Senate points a day

int GetSenatePointRowCost(int row);
/// What a seat of the circle costs more with each day that somebody sits in it.
int GetSenatePointDayCost(int row);
int calcDailySenatePointCost(int nodeID, bool inAntechamber, int numDays, int numActiveGods);
int getEnterAntechamberSenatePointMinLimit();
/// Each active god costs as much again as the seat.
constexpr int GetActiveGodsMultiplier(int numActiveGods) { return numActiveGods + 1; }

// The game doesn't use this yet.
constexpr bool isNodeIDInUpper(int id) { return id % 1000 >= 6 && id % 1000 < 18; }

}
