/*
 * Keeps one item in hand and checks each position against m_map before the item moves there.
 * ActivatePreview() or pickUp() fills m_type, m_map and m_cell; the movement methods then change
 * m_cell through CheckIfCanPlaceAtPoint(). The plan itself is written only in ConfirmPlacement(),
 * so a placement that just ends leaves it as it was. For a new wall, m_rect adds cells around
 * m_cell, and it is cut at the map's edges after each move.
 */
#include "client/battle/BattleFormationPlacementManager.h"

#include "base/Find.h"

#include <algorithm>
#include <climits>

using battle::Cell;
using battle::kWallItem;

namespace {

constexpr int kLastColumn = battle::kMapSize - 1;
constexpr int kLastRow = battle::BattleMapCutoffPoint() - 1;

}

// A wall picked up from the plan has m_isNew false, so it can't be extended and moves as a single
// item.
bool BattleFormationPlacementManager::isWallPreview() const { return placementPreview() && m_type == kWallItem; }

// Left means larger x. With m_cell.x = 10, right = 2, left = 3 and an item size of 1, the columns
// 8 to 13 are covered.
bool BattleFormationPlacementManager::covers(Cell cell) const
{
    if (!IsPlacing()) return false;
    const int size = battle::getFortItemSize(m_type);
    return cell.x >= m_cell.x - m_rect.right && cell.x < m_cell.x + m_rect.left + size &&
           cell.y >= m_cell.y - m_rect.top && cell.y < m_cell.y + m_rect.bottom + size;
}

/// Moves the item to `cell` if it can stand there. A cell outside the permitted area is moved to its nearest edge
/// first.
bool BattleFormationPlacementManager::CheckIfCanPlaceAtPoint(Cell cell)
{
    battle::FortPlacement placement = battle::validateDefenseSetupPlacement(m_type, cell, m_map);
    if (placement.hasBeenClamped) {
        // The cell at the edge may be occupied, so it is validated again before m_cell changes.
        cell = placement.clamped;
        placement = battle::validateDefenseSetupPlacement(m_type, cell, m_map);
    }
    if (placement.valid) m_cell = cell;
    return placement.valid;
}

/// Searches along eight rays and returns the nearest valid cell, or {0, 0} if there is none. Of equally near cells the
/// first one counts.
Cell BattleFormationPlacementManager::findClosestValidPlacement(Cell from)
{
    if (CheckIfCanPlaceAtPoint(from)) return m_cell;  // the item has moved there
    // One cell beyond each edge, since a pointer may be there
    const auto isNearMap = [](Cell cell) {
        return cell.x >= -1 && cell.x <= kLastColumn + 1 && cell.y >= -1 && cell.y <= kLastRow + 1;
    };
    // Each ray's check moves m_cell to its own hit, so afterwards m_cell is that of the last
    // successful ray and not the nearest. Callers must store the returned cell.
    std::vector<Cell> valid;
    for (const Cell step :
         {Cell(0, -1), Cell(-1, -1), Cell(-1, 0), Cell(-1, 1), Cell(0, 1), Cell(1, 1), Cell(1, 0), Cell(1, -1)})
        for (Cell cell = from; isNearMap(cell); cell = cell + step) {
            if (!CheckIfCanPlaceAtPoint(cell)) continue;
            valid.push_back(m_cell);  // the check has moved the item there
            break;
        }
    const Cell* nearest = findNearest(valid, INT_MAX, [from](Cell cell) { return distanceSquared(cell, from); });
    return nearest ? *nearest : Cell(0, 0);
}

void BattleFormationPlacementManager::ActivatePreview(uint8_t type, Cell near)
{
    // Choosing the same type again keeps the new item where the player has moved it.
    if (type == m_type && m_isNew) return;
    // Must come before the new type is set, since it resets m_type and the rectangle.
    EndPlacement();
    m_type = type;
    m_isNew = true;
    battle::buildDefenseSetupMap(m_plans.latestPlansItems(), m_map);
    m_cell = findClosestValidPlacement(near);
}

bool BattleFormationPlacementManager::pickUp(Cell cell)
{
    const CityDefenseItem* item = m_plans.FindPlanItemFromCoord(cell);
    if (IsPlacing() || !item) return false;
    m_type = item->type;
    m_isNew = false;
    m_initialCell = m_cell = {item->x, item->y};
    // Without the item in the map, its old place doesn't block it.
    m_map = m_plans.CreateDefenceSetupMapWithoutItem(cell);
    return true;
}

/// Tries both axes separately, so that the item slides along an obstacle.
void BattleFormationPlacementManager::HandleFormationMovement(Cell pointer)
{
    if (!IsPlacing()) return;
    // If the item is at (5,5) and the pointer at a blocked (7,8), the next check tries (7,5). Only
    // if that fails too does the last one try (5,8), because it uses the x that m_cell has by
    // then.
    CheckIfCanPlaceAtPoint(pointer);
    CheckIfCanPlaceAtPoint({pointer.x, m_cell.y});
    CheckIfCanPlaceAtPoint({m_cell.x, pointer.y});
    ClampWallRectWhileMoving();
}

void BattleFormationPlacementManager::MoveNear(Cell pointer)
{
    if (!IsPlacing()) return;
    m_cell = findClosestValidPlacement(pointer);
    ClampWallRectWhileMoving();
}

void BattleFormationPlacementManager::DoOnPressArrow(Direction direction)
{
    HandleFormationMovement(m_cell + stepOf(direction));
}

bool BattleFormationPlacementManager::ConfirmPlacement()
{
    bool isPlaced = false;
    if (isWallPreview()) {
        // The list is complete before the first wall is placed, so the points and walls used up on
        // the way don't change which cells count as valid.
        for (const WallPreview& wall : ShowWallsInRect())
            if (wall.isValid) isPlaced |= m_plans.PlaceNewPlanItem(kWallItem, wall.cell);
    } else if (IsPlacing()) {
        isPlaced = m_isNew ? m_plans.PlaceNewPlanItem(m_type, m_cell) : m_plans.MovePlanItem(m_initialCell, m_cell);
    }
    EndPlacement();
    return isPlaced;
}

bool BattleFormationPlacementManager::endButKeepWalls()
{
    if (isWallDrawnOut()) return ConfirmPlacement();  // places the walls
    EndPlacement();
    return false;
}

void BattleFormationPlacementManager::EndPlacement()
{
    // The cells and the map keep their old values; m_type = 0 alone marks them as meaningless.
    m_type = 0;
    m_isNew = false;
    m_rect = {};
}

// ---- Walls

void BattleFormationPlacementManager::ExtendWallRect(Direction side, int step)
{
    if (!isWallPreview()) return;
    // Cells are counted to the left and down, so a negative step moves the right and upper side outwards.
    if (side == Direction::left) m_rect.left = std::max(0, m_rect.left + step);
    // With right = 1, a step of -2 gives 3, and a step of 2 stops at 0.
    if (side == Direction::right) m_rect.right = std::max(0, m_rect.right - step);
    if (side == Direction::up) m_rect.top = std::max(0, m_rect.top - step);
    if (side == Direction::down) m_rect.bottom = std::max(0, m_rect.bottom + step);
    ClampWallRectWhileMoving();
}

bool BattleFormationPlacementManager::isWallDrawnOut() const
{
    return m_rect.left + m_rect.right + m_rect.top + m_rect.bottom > 0;
}

// Sides cut here don't grow back: at x = 3 a right side of 5 becomes 3, and it stays 3 when the
// wall returns to x = 5.
void BattleFormationPlacementManager::ClampWallRectWhileMoving()
{
    m_rect.left = std::min(m_rect.left, kLastColumn - m_cell.x);
    m_rect.right = std::min(m_rect.right, m_cell.x);
    m_rect.top = std::min(m_rect.top, m_cell.y);
    m_rect.bottom = std::min(m_rect.bottom, kLastRow - m_cell.y);
}

std::vector<BattleFormationPlacementManager::WallPreview> BattleFormationPlacementManager::ShowWallsInRect() const
{
    std::vector<WallPreview> walls;
    if (!isWallPreview()) return walls;
    const int numWallsLeft = battle::getFortMaxOfItemType(kWallItem) - m_plans.CountItemType(kWallItem);
    // Occupied cells count too. With left = 2 and top = 1 there are 2 * 3 = 6 cells, so 5
    // remaining walls aren't enough.
    const int numCells = (m_rect.top + m_rect.bottom + 1) * (m_rect.right + m_rect.left + 1);
    const bool isRectAllowed = numCells <= numWallsLeft;  // if not, only the first wall is valid
    int points = m_plans.totalFortPoints() - m_plans.usedFortPoints();
    const int price = battle::getFortPointCost(kWallItem);
    for (int y = m_cell.y - m_rect.top; y <= m_cell.y + m_rect.bottom; ++y)
        for (int x = m_cell.x - m_rect.right; x <= m_cell.x + m_rect.left; ++x)
            if (m_plans.CanPlaceNewPlanItem(kWallItem, {x, y})) {
                // Points are spent row by row from the smallest y and x. With 5 points and a price
                // of 2, the first two free cells are valid and the third, with 1 point left,
                // isn't.
                const bool isValid = (Cell(x, y) == m_cell || isRectAllowed) && points >= price;
                walls.push_back({{x, y}, isValid});
                if (isValid) points -= price;
            }
    return walls;
}
