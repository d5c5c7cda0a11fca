#include "screens/city/modes/HandMode.h"

#include "base/SetIfDifferent.h"
#include "loc/Refusals.h"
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

HandMode::HandMode(CityMap& map) : map(map), canvas(map.canvas()), client(canvas.client) {}

PlacementBuildingSprite& HandMode::ghost() const { return map.ghost(); }
const Shard* HandMode::shard() const { return client.shards.playingShard(); }

std::string HandMode::explain(ErrorCodes refusal)
{
    return refusal == kAccepted ? std::string() : explainRefusal(refusal);
}

std::string HandMode::ringText(const std::string& refusal) const
{
    if (!refusal.empty()) return refusal;
    if (const int cost = moveCost(); cost > 0)
        return std::to_string(cost) + ui::GetRichTextCommodityString(Commodities::fakeCommandPoints);
    // A new building needs the hint only until its first move, an existing one always.
    const bool needsDragHint = ghost().isMovingExistingBuilding() || !ghost().hasBeenMoved();
    return needsDragHint ? Loc::General::key_BuildDragHint() : std::string();
}

void HandMode::showCost(int commandPoints, IPoint tile) const { map.labels().PlayCPCostAnimation(commandPoints, tile); }

void HandMode::setSent(bool isSent)
{
    if (!setIfDifferent(m_isSent, isSent)) return;
    // Nothing can be dragged while the order is on its way: the map gets an empty function then, and its own one back
    // after the answer.
    std::swap(map.view().takesDrag, m_suspendedDrag);
}

bool HandMode::tap(QPointF pixel)
{
    if (m_isSent) return true;
    if (ghost().isMovingExistingBuilding() && !ghost().hasBeenMoved()) return false;
    const auto* buttons = canvas.find<PnlBuildingRadialUI>();
    if (!buttons || !buttons->isBesideButton(pixel)) ghost().followPointer(pixel);
    return true;
}

bool HandMode::putBack(const OnDone& onDone)
{
    if (onDone) onDone(true);
    canvas.modes.end(this);
    return true;
}

void HandMode::refresh() { ghost().replan(); }

void HandMode::giveUp()
{
    if (m_isSent) return ui::ShowError(canvas, Loc::Error::key_OrderOnItsWay());
    auto* ring = canvas.findOpen<PnlBuildingRadialUI>();
    ring ? ring->TryToDestroy() : canvas.modes.end(this);  // closing the ring ends the mode, too
}

void HandMode::end()
{
    m_lifetime.end();
    ghost().ClearBuilding();
}
