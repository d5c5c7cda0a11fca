#include "model/politics/SenateStructure.h"

#include "base/Find.h"
#include "model/rules/RuleTables.h"

#include <algorithm>

using enum SenateSection;

namespace SenateStructure {
namespace {

/// The table has one row more than the senate: the last one is for the antechamber.
RULE_ROW(Row, (int, row), (int, seats), (int, glory), (int, cost), (int, dailyIncrease))
const RuleTable<Row> kRows("senate-rows");

SenateSection sectionOf(int row)
{
    if (row < kFirstRowOfUpperChamber) return innerChamber;
    return row < kFirstRowOfLowerChamber ? upperChamber : lowerChamber;
}

struct Span {
    int first;
    int last;
    bool includes(int x) const { return x >= first && x <= last; }
};

/// The columns of a row. In the circle (`innerChamber`) they start at 0, in the other two sections they are centred.
Span columnsOf(int y)
{
    const int first = sectionOf(y) == innerChamber ? 0 : (SENATE_MAX_WIDTH - countSeats(y)) / 2;
    return {first, first + countSeats(y) - 1};
}

std::vector<int> wholeRow(int y)
{
    std::vector<int> nodes;
    for (int x = columnsOf(y).first; x <= columnsOf(y).last; ++x) nodes.push_back(generateNodeID(x, y));
    return nodes;
}

/// The circle is a tree: each seat has two children, the emperor's has three.
std::vector<int> childrenOf(int x, int y)
{
    if (y == 0) return wholeRow(1);
    return {generateNodeID(2 * x, y + 1), generateNodeID(2 * x + 1, y + 1)};
}

/// Returns the seats of the row above or below that can be reached from the seat at `x`, `y`.
std::vector<int> reachableSeatsInRow(int otherRow, int x, int y)
{
    if (otherRow < 0 || otherRow >= SENATE_MAX_HEIGHT) return {};
    if (sectionOf(y) != sectionOf(otherRow)) return wholeRow(otherRow);
    if (sectionOf(y) == innerChamber) {
        if (otherRow > y) return childrenOf(x, y);
        const int parent = otherRow == 0 ? 0 : x / 2;
        return {generateNodeID(parent, otherRow)};
    }
    std::vector<int> nodes;
    for (const int column : {x, x - 1, x + 1})
        if (columnsOf(otherRow).includes(column)) nodes.push_back(generateNodeID(column, otherRow));
    return nodes;
}

SenateNode createNode(int x, int y)
{
    SenateNode node;
    node.x = x;
    node.y = y;
    node.nodeID = generateNodeID(x, y);
    node.sectionInSenate = sectionOf(y);
    node.baseRequiredPower = (kLastRow - y) / 2;  // one point more for every second row
    node.gloryAmount = kRows[y].glory;
    node.moveUpNodes = reachableSeatsInRow(y - 1, x, y);
    node.moveDownNodes = reachableSeatsInRow(y + 1, x, y);
    if (node.isInCircle()) return node;
    if (columnsOf(y).includes(x - 1)) node.leftNode = generateNodeID(x - 1, y);
    if (columnsOf(y).includes(x + 1)) node.rightNode = generateNodeID(x + 1, y);
    return node;
}

std::vector<SenateNode> createSenateBaseStructure()
{
    std::vector<SenateNode> nodes;
    for (int x = 0; x < SENATE_MAX_WIDTH; ++x)
        for (int y = 0; y < SENATE_MAX_HEIGHT; ++y)
            if (columnsOf(y).includes(x)) nodes.push_back(createNode(x, y));
    return nodes;
}

}

const std::vector<SenateNode>& getAllUseableNodes()
{
    static const std::vector<SenateNode> kNodes = createSenateBaseStructure();
    return kNodes;
}

int countSeats(int row) { return kRows[row].seats; }

const SenateNode* getNode(int nodeID)
{
    const auto& nodes = getAllUseableNodes();  // sorted by ID
    const auto node = std::ranges::lower_bound(nodes, nodeID, {}, &SenateNode::nodeID);
    return node != nodes.end() && node->nodeID == nodeID ? &*node : nullptr;
}

const SenateNode* getNode(int x, int y)
{
    const bool isInside = x >= 0 && x < SENATE_MAX_WIDTH && y >= 0 && y < SENATE_MAX_HEIGHT;
    return isInside ? getNode(generateNodeID(x, y)) : nullptr;
}

std::vector<const SenateNode*> getAllMoveableNodes(const SenateNode* current, bool includeAllDirections)
{
    std::vector<const SenateNode*> nodes;
    const auto addNodes = [&](const std::vector<int>& links) {
        for (const int id : links)
            if (const SenateNode* node = getNode(id)) nodes.push_back(node);
    };
    if (!current) {  // in the antechamber
        addNodes(wholeRow(kLastRow));
        return nodes;
    }
    addNodes(current->moveUpNodes);
    addNodes({current->leftNode, current->rightNode});
    if (includeAllDirections) addNodes(current->moveDownNodes);
    return nodes;
}

bool canMoveToNode(int currentNodeID, int targetNodeID, bool allowBackwards)
{
    const SenateNode* current = getNode(currentNodeID);
    if (currentNodeID >= 0 && !current) return false;
    const auto reachable = getAllMoveableNodes(current, allowBackwards);
    return contains(reachable, targetNodeID, &SenateNode::nodeID);
}

bool canAttackNode(int currentNodeID, int targetNodeID)
{
    return currentNodeID >= 0 && canMoveToNode(currentNodeID, targetNodeID);
}

int GetSenatePointRowCost(int row) { return kRows[row].cost; }
int GetSenatePointDayCost(int row) { return kRows[row].dailyIncrease; }

int calcDailySenatePointCost(int nodeID, bool inAntechamber, int numDays, int numActiveGods)
{
    const SenateNode* node = getNode(nodeID);
    if (!inAntechamber && !node) return 1;  // no such seat
    const Row& row = kRows[inAntechamber ? kAntechamberRow : node->y];
    return GetActiveGodsMultiplier(numActiveGods) * (row.cost + numDays * row.dailyIncrease);
}

int getEnterAntechamberSenatePointMinLimit() { return GetSenatePointRowCost(kAntechamberRow); }

}

// Unused part of the agreed interface:

SenateCircleRingBracket SenateNode::ringBracket() const
{
    if (!isInCircle()) return SenateCircleRingBracket::none;
    if (y < 2) return SenateCircleRingBracket::bracket1;
    return y < 4 ? SenateCircleRingBracket::bracket2 : SenateCircleRingBracket::bracket3;
}
