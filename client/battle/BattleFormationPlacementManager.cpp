#include "client/battle/BattleFormationPlacementManager.h"

#include "model/rules/BattleEnums.h"

#include <algorithm>
#include <cmath>
#include <limits>

using battle::Cell;

namespace {

constexpr auto kWall = static_cast<uint8_t>(eBuildings::wall1);
// Columns are counted from right to left, so a step to the left increases x.
constexpr int kLastColumn = battle::kMapSize - 1, kLastRow = battle::BattleMapCutoffPoint() - 1;

}

bool BattleFormationPlacementManager::isWallPreview() const { return placementPreview() && m_type == kWall; }

bool BattleFormationPlacementManager::covers(Cell cell) const
{
    const int size = IsPlacing() ? battle::getFortItemSize(m_type) : 0;
    return cell.x >= m_at.x - m_rect.right && cell.x < m_at.x + m_rect.left + size && cell.y >= m_at.y - m_rect.top &&
           cell.y < m_at.y + m_rect.bottom + size;
}

/// Moves the item to `cell` if it can stand there. A cell outside the permitted area is moved to its nearest edge
/// first.
bool BattleFormationPlacementManager::CheckIfCanPlaceAtPoint(Cell cell)
{
    battle::FortPlacement placement = battle::validateDefenseSetupPlacement(m_type, cell, m_map, false);
    if (placement.hasBeenClamped) {
        cell = placement.clamped;
        placement = battle::validateDefenseSetupPlacement(m_type, cell, m_map, false);
    }
    if (placement.valid) m_at = cell;
    return placement.valid;
}

/// Searches along eight rays and returns the nearest valid cell; of equally near ones the first.
Cell BattleFormationPlacementManager::findClosestValidPlacement(Cell from)
{
    if (CheckIfCanPlaceAtPoint(from)) return m_at;
    Cell best{0, 0};
    double least = std::numeric_limits<double>::max();
    for (const Cell step :
         {Cell(0, -1), Cell(-1, -1), Cell(-1, 0), Cell(-1, 1), Cell(0, 1), Cell(1, 1), Cell(1, 0), Cell(1, -1)})
        for (Cell at = from; at.x >= -1 && at.x <= battle::kMapSize && at.y >= -1 && at.y <= kLastRow + 1;
             at = {at.x + step.x, at.y + step.y}) {
            if (!CheckIfCanPlaceAtPoint(at)) continue;
            const double distance = std::hypot(m_at.x - from.x, m_at.y - from.y);
            if (distance < least) {
                least = distance;
                best = m_at;
            }
            break;
        }
    return best;
}

void BattleFormationPlacementManager::ActivatePreview(uint8_t type, Cell near)
{
    if (type == m_type && m_isNew) return;
    EndPlacement();
    m_type = type;
    m_isNew = true;
    battle::buildDefenseSetupMap(m_plans.latestPlansItems(), m_map);
    m_at = findClosestValidPlacement(near);
}

bool BattleFormationPlacementManager::pickUp(Cell cell)
{
    const CityDefenseItem* item = m_plans.FindPlanItemFromCoord(cell);
    if (IsPlacing() || !item) return false;
    m_type = item->type;
    m_isNew = false;
    m_from = m_at = {item->x, item->y};
    m_map = m_plans.CreateDefenceSetupMapWithoutItem(cell);
    return true;
}

/// Tries both axes separately, so that the item slides along an obstacle.
void BattleFormationPlacementManager::HandleFormationMovement(Cell pointer)
{
    if (!IsPlacing()) return;
    CheckIfCanPlaceAtPoint(pointer);
    CheckIfCanPlaceAtPoint({pointer.x, m_at.y});
    CheckIfCanPlaceAtPoint({m_at.x, pointer.y});
    ClampWallRectWhileMoving();
}

void BattleFormationPlacementManager::MoveNear(Cell pointer)
{
    if (!IsPlacing()) return;
    m_at = findClosestValidPlacement(pointer);
    ClampWallRectWhileMoving();
}

void BattleFormationPlacementManager::DoOnPressArrow(Direction direction)
{
    const Cell step = direction == Direction::left    ? Cell(1, 0)
                      : direction == Direction::right ? Cell(-1, 0)
                      : direction == Direction::up    ? Cell(0, -1)
                      : direction == Direction::down  ? Cell(0, 1)
                                                      : Cell(0, 0);
    HandleFormationMovement({m_at.x + step.x, m_at.y + step.y});
}

bool BattleFormationPlacementManager::ConfirmPlacement()
{
    bool isPlaced = false;
    if (isWallPreview()) {
        for (const WallPreview& wall : ShowWallsInRect())
            if (wall.isValid) isPlaced |= m_plans.PlaceNewPlanItem(kWall, wall.cell);
    } else if (IsPlacing()) {
        isPlaced = m_isNew ? m_plans.PlaceNewPlanItem(m_type, m_at) : m_plans.MovePlanItem(m_from, m_at);
    }
    EndPlacement();
    return isPlaced;
}

void BattleFormationPlacementManager::EndPlacement()
{
    m_type = 0;
    m_isNew = false;
    m_rect = {};
}

// ---- Walls

void BattleFormationPlacementManager::ExtendWallRect(Direction direction, int amount)
{
    if (!isWallPreview()) return;
    const auto reach = [](int distance, int most) { return std::clamp(distance, 0, most); };
    if (direction == Direction::left) m_rect.left = reach(m_rect.left + amount, kLastColumn - m_at.x);
    if (direction == Direction::right) m_rect.right = reach(m_rect.right - amount, m_at.x);
    if (direction == Direction::up) m_rect.top = reach(m_rect.top - amount, m_at.y);
    if (direction == Direction::down) m_rect.bottom = reach(m_rect.bottom + amount, kLastRow - m_at.y);
}

void BattleFormationPlacementManager::ClampWallRectWhileMoving()
{
    m_rect.left = std::min(m_rect.left, kLastColumn - m_at.x);
    m_rect.right = std::min(m_rect.right, m_at.x);
    m_rect.top = std::min(m_rect.top, m_at.y);
    m_rect.bottom = std::min(m_rect.bottom, kLastRow - m_at.y);
}

std::vector<BattleFormationPlacementManager::WallPreview> BattleFormationPlacementManager::ShowWallsInRect() const
{
    std::vector<WallPreview> walls;
    if (!isWallPreview()) return walls;
    const int remaining = battle::getFortMaxOfItemType(kWall) - m_plans.CountItemType(kWall),
              cells = (m_rect.top + m_rect.bottom + 1) * (m_rect.right + m_rect.left + 1);
    int points = m_plans.totalFortPoints() - m_plans.usedFortPoints();
    const int price = battle::getFortPointCost(battle::makeFortItem(kWall, m_at));
    for (int y = m_at.y - m_rect.top; y <= m_at.y + m_rect.bottom; ++y)
        for (int x = m_at.x - m_rect.right; x <= m_at.x + m_rect.left; ++x)
            if (m_plans.CanPlaceNewPlanItem(kWall, {x, y})) {
                const bool isValid = (Cell(x, y) == m_at || cells <= remaining) && points >= price;
                walls.push_back({{x, y}, isValid});
                if (isValid) points -= price;
            }
    return walls;
}
