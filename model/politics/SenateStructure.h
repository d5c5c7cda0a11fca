#pragma once

#include "base/DateTime.h"
#include "model/rules/SenateEnums.h"

#include <vector>

/// One of the hall's 480 seats.
struct SenateNode {
    int x = 0;
    int y = 0;  // the row: 0 is the emperor's, 41 the last one, where senators enter
    int nodeID = -1;
    SenateSection sectionInSenate{};
    int baseRequiredPower = 0;  // power with the ruling god that a player needs to take the seat
    int gloryAmount = 1;        // per day, for the house of its holder

    // Seats that can be reached from here; -1 = none
    int leftNode = -1;
    int rightNode = -1;
    std::vector<int> moveUpNodes;
    std::vector<int> moveDownNodes;

    bool isInCircle() const { return sectionInSenate == SenateSection::innerChamber; }
    bool IsEmperor() const { return y == 0; }

    // Unused part of the agreed interface:
    SenateCircleRingBracket ringBracket() const;
};

/// The structure of the senate's hall and the prices of its seats, which never change. From top to bottom it has three
/// sections:
/// - the circle (`innerChamber`): a tree of five rings, the first of which is the emperor's seat; x is the index within
///   the ring
/// - the upper chamber
/// - the lower chamber, which narrows towards the upper one
/// Where two sections meet, each seat of the one row leads to all seats of the other.
namespace SenateStructure {

constexpr int EmperorNode = 1;
constexpr int SENATE_MAX_WIDTH = 24;
constexpr int SENATE_MAX_HEIGHT = 42;
constexpr int kAntechamberRow = SENATE_MAX_HEIGHT;                    // its row in the table of prices
constexpr int SENATE_ANTECHAMBER_MAX_DURATION = 14;                   // days
constexpr auto kLongestWait = SENATE_ANTECHAMBER_MAX_DURATION * 24h;  // of persons in the antechamber

// The number of a seat combines its column and its row, which is counted from 1.
constexpr int kNodeIDsPerColumn = 1000;
constexpr int generateNodeID(int x, int y) { return x * kNodeIDsPerColumn + y + 1; }
constexpr int rowOfNodeID(int id) { return id % kNodeIDsPerColumn - 1; }

constexpr int kFirstRowOfUpperChamber = 5;
constexpr int kFirstRowOfLowerChamber = 17;
constexpr int kLastRow = SENATE_MAX_HEIGHT - 1;
constexpr bool isNodeIDInCircle(int id) { return rowOfNodeID(id) < kFirstRowOfUpperChamber; }
constexpr bool isNodeIDInUpperOrCircle(int id) { return rowOfNodeID(id) < kFirstRowOfLowerChamber; }

/// Returns nullptr if there is no such seat.
const SenateNode* getNode(int nodeID);
const SenateNode* getNode(int x, int y);
/// Ordered by column.
const std::vector<SenateNode>& getAllUseableNodes();
int countSeats(int row);

/// Returns the seats that can be reached from a seat. Without `includeAllDirections`, those further away from the
/// emperor are left out. From the antechamber (nullptr) the whole last row can be reached.
std::vector<const SenateNode*> getAllMoveableNodes(const SenateNode* current, bool includeAllDirections = true);
/// `currentNodeID` = -1 stands for the antechamber. `allowBackwards` also allows seats further away
/// from the emperor.
bool canMoveToNode(int currentNodeID, int targetNodeID, bool allowBackwards = true);
/// Attacks and donations reach the seats that a move could reach. They aren't possible from the antechamber.
bool canAttackNode(int currentNodeID, int targetNodeID);

// ---- Senate points per day

int GetSenatePointRowCost(int row);  // without active gods
/// The amount by which the price of a seat in the circle rises with each day that the senator spends in the circle.
int GetSenatePointDayCost(int row);
/// `numDays`: the days that the senator has spent in the circle.
int calcDailySenatePointCost(int nodeID, bool inAntechamber, int numDays, int numActiveGods);
/// The points that a player needs to enter the antechamber.
int getEnterAntechamberSenatePointMinLimit();
/// Each active god adds the price of the seat once more.
constexpr int GetActiveGodsMultiplier(int numActiveGods) { return numActiveGods + 1; }

// Unused part of the agreed interface:
constexpr bool isNodeIDInUpper(int id) { return isNodeIDInUpperOrCircle(id) && !isNodeIDInCircle(id); }

}
