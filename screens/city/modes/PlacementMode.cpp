#include "screens/city/modes/PlacementMode.h"

#include "base/SetIfDifferent.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "screens/city/CityLabels.h"
#include "screens/city/CityMap.h"
#include "screens/city/PnlBuildingRadialUI.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/map/PlacementBuildingSprite.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"

#include <utility>

PlacementMode::PlacementMode(CityMap& map) : map(map), canvas(map.canvas()), client(canvas.client) {}

PlacementBuildingSprite& PlacementMode::ghost() const { return map.ghost(); }
const Shard* PlacementMode::shard() const { return client.shards.playingShard(); }

std::string PlacementMode::ringText(const std::string& refusal) const
{
    if (!refusal.empty()) return refusal;
    if (const int cost = moveCost(); cost > 0) return ui::amountWithIcon(Commodities::fakeCommandPoints, cost);
    // A new building needs the hint only until its first move, an existing one always.
    const bool needsDragHint = ghost().isMovingExistingBuilding() || !ghost().hasBeenMoved();
    return needsDragHint ? Loc::General::key_BuildDragHint() : "";
}

void PlacementMode::showCost(int commandPoints, IPoint tile) const
{
    map.labels().PlayCPCostAnimation(commandPoints, tile);
}

void PlacementMode::setSent(bool isSent)
{
    if (!setIfDifferent(m_isSent, isSent)) return;
    // Nothing can be dragged while the order is on its way: the map gets an empty function then, and its own one back
    // after the answer.
    std::swap(map.view().takesDrag, m_suspendedDrag);
}

bool PlacementMode::tap(QPointF pixel)
{
    if (m_isSent) return true;
    if (ghost().isMovingExistingBuilding() && !ghost().hasBeenMoved()) return false;
    const auto* ring = canvas.find<PnlBuildingRadialUI>();
    if (!ring || !ring->isBesideButton(pixel)) ghost().followPointer(pixel);
    return true;
}

bool PlacementMode::putBack(const OnDone& onDone)
{
    if (onDone) onDone(true);
    canvas.modes.end(this);
    return true;
}

void PlacementMode::refresh() { ghost().replan(); }

void PlacementMode::giveUp()
{
    if (m_isSent) return ui::ShowError(canvas, Loc::Error::key_OrderOnItsWay());
    if (auto* ring = canvas.findOpen<PnlBuildingRadialUI>()) ring->TryToDestroy();  // which ends the mode, too
    else canvas.modes.end(this);
}

void PlacementMode::end()
{
    m_lifetime.end();
    ghost().ClearBuilding();
}
