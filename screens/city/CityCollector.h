#pragma once

#include "base/Lifetime.h"
#include "model/layer/IPoint.h"
#include "model/records/BuildingCalls.h"
#include "model/rules/EconomyEnums.h"

#include <QObject>
#include <QPointF>

#include <optional>
#include <set>

class Building;
class CityLabels;
class CityMapView;
class Shard;
struct CityViewer;
struct ClearableTile;

namespace ui {
class UICanvasManager;
}

/// Collects goods from bubbles, scrub and ruins, and lets them fly to the forum or their counter. Must be destroyed
/// before the map.
class CityCollector : public QObject {
    Q_OBJECT

public:
    CityCollector(ui::UICanvasManager& canvas, CityMapView& view, CityLabels& labels, const CityViewer& viewer)
        : m_canvas(canvas),
          m_view(view),
          m_labels(labels),
          m_viewer(viewer)
    {
    }

    /// Collects the goods under a bubble. A house or forum offers several kinds, of which `chosen` is collected; other
    /// buildings have only one.
    void collect(IPoint tile, Commodities chosen);
    /// Shows the price of another player's goods while the pointer is over their bubble. They cost more command points
    /// than the player's own, and their owner gets a share.
    void showPriceAt(QPointF pixel);
    /// Clears scrub or a ruin. `replacement` is placed there afterwards. When the stores can't hold everything, the
    /// player is asked first, once for each kind of goods.
    void ClearScrub(IPoint tile, const ClearableTile& clearable, std::optional<PlaceBuildingParams> replacement = {});

private:
    CreateWorkerCommandParams requestFor(const Building& building, IPoint tile, Commodities chosen) const;
    void onCollected(const CreateWorkerCommand_ReturnData& reply, IPoint tile);
    void showShares(const CreateWorkerCommand_ReturnData& reply);
    void collectSenatePoints();
    void orderClearing(IPoint tile, const ClearableTile& clearable,
                       const std::optional<PlaceBuildingParams>& replacement);
    void showFlight(const Shard& shard, IPoint tile, Commodities commodity, int amount);
    const Shard* shard() const;

    ui::UICanvasManager& m_canvas;
    CityMapView& m_view;
    CityLabels& m_labels;
    const CityViewer& m_viewer;
    IPoint m_pointedAt = IPoint::minusOne();      // tile of the bubble under the pointer; (-1, -1) = none
    std::set<Commodities> m_mayBeLost;            // goods whose loss the player has agreed to
    CreateWorkerCommandParams m_requestToHouses;  // the last one
    Lifetime m_lifetime;
};
