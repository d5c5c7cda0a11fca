#pragma once

#include "model/rules/SenateEnums.h"

#include <vector>

/// One of the hall's 480 seats.
struct SenateNode {
    int x = 0;
    int y = 0;  // the row: 0 is the emperor's, 41 the last one, where senators enter
    int nodeID = -1;
    SenateSection sectionInSenate{};
    int baseRequiredPower = 0;  // power with the ruling god that is needed to take it
    int gloryAmount = 1;        // per day, for the house of its holder

    // Seats that can be reached from here; -1 = none
    int leftNode = -1;
    int rightNode = -1;
    std::vector<int> moveUpNodes;
    std::vector<int> moveDownNodes;

    bool isInCircle() const { return sectionInSenate == SenateSection::innerChamber; }
    bool IsEmperor() const { return y == 0; }

    // The game doesn't use this yet.
    SenateCircleRingBracket ringBracket() const;
};

/// The structure of the senate's hall and the prices of its seats, which never change. From top to bottom: the circle,
/// a tree of five rings around the emperor in which x is the index within the ring; the upper chamber; the lower
/// chamber, which narrows towards it. Between two of these, every seat of the adjacent rows is connected to every
/// other.
namespace SenateStructure {

constexpr int EmperorNode = 1;
constexpr int SENATE_MAX_WIDTH = 24;
constexpr int SENATE_MAX_HEIGHT = 42;
constexpr int kAntechamberRow = SENATE_MAX_HEIGHT;   // its row in the tables
constexpr int SENATE_ANTECHAMBER_MAX_DURATION = 14;  // days

// The number of a seat combines its column and its row, which is counted from 1.
constexpr int kNodeIDsPerColumn = 1000;
constexpr int generateNodeID(int x, int y) { return x * kNodeIDsPerColumn + y + 1; }
constexpr int rowOfNodeID(int id) { return id % kNodeIDsPerColumn - 1; }

constexpr int kFirstRowOfUpperChamber = 5;
constexpr int kFirstRowOfLowerChamber = 17;
constexpr bool isNodeIDInCircle(int id) { return rowOfNodeID(id) < kFirstRowOfUpperChamber; }
constexpr bool isNodeIDInUpperOrCircle(int id) { return rowOfNodeID(id) < kFirstRowOfLowerChamber; }

/// Returns nullptr if there is no such seat.
const SenateNode* getNode(int nodeID);
const SenateNode* getNode(int x, int y);
/// Ordered by column.
const std::vector<SenateNode>& getAllUseableNodes();

/// Returns the seats that can be reached from a seat. From the antechamber (nullptr) it is the whole last row.
std::vector<const SenateNode*> getAllMoveableNodes(const SenateNode* current, bool includeAllDirections = true);
/// `currentNodeID` = -1 stands for the antechamber.
bool canMoveToNode(int currentNodeID, int targetNodeID, bool allowBackwards = true);
/// Attacks and donations reach the seats that a move could reach. They aren't possible from the antechamber.
bool canAttackNode(int currentNodeID, int targetNodeID);

// ---- Senate points per day

int GetSenatePointRowCost(int row);
/// The daily increase of the price of a seat in the circle while the same senator holds it.
int GetSenatePointDayCost(int row);
int calcDailySenatePointCost(int nodeID, bool inAntechamber, int numDays, int numActiveGods);
int getEnterAntechamberSenatePointMinLimit();
/// Each active god adds the price of the seat once more.
constexpr int GetActiveGodsMultiplier(int numActiveGods) { return numActiveGods + 1; }

// The game doesn't use this yet.
constexpr bool isNodeIDInUpper(int id) { return isNodeIDInUpperOrCircle(id) && !isNodeIDInCircle(id); }

}
