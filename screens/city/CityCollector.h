#pragma once

#include "base/Lifetime.h"
#include "model/layer/IPoint.h"
#include "model/records/BuildingCalls.h"
#include "model/rules/EconomyEnums.h"

#include <QElapsedTimer>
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
struct CreateWorkerCommandParams;
struct CreateWorkerCommand_ReturnData;

namespace ui {
class UICanvasManager;
}

/// Fetches what the city has to give, from bubbles, scrub and ruins, and lets it fly to where it counts. It ends before
/// the map.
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

    void collect(IPoint tile, Commodities fromHome);
    /// Others' goods cost up to ten times what his own do, and bring them as much: he reads it while he points at them.
    void tellPrice(QPointF pixel);
    /// Has scrub or a ruin taken away. `replacement` is placed where it lay. Where stores can't hold all that it yields
    /// he is asked, once for each kind of goods.
    void ClearScrub(IPoint tile, const ClearableTile& clearable, std::optional<PlaceBuildingParams> replacement = {});

private:
    CreateWorkerCommandParams requestFor(const Building& building, IPoint tile, Commodities fromHome) const;
    void tellShares(const CreateWorkerCommand_ReturnData& reply);
    void collectSenatePoints();
    void orderClearing(IPoint tile, const ClearableTile& clearable,
                       const std::optional<PlaceBuildingParams>& replacement);
    void fly(const Shard& shard, IPoint tile, Commodities commodity, int amount);
    const Shard* shard() const;

    ui::UICanvasManager& m_canvas;
    CityMapView& m_view;
    CityLabels& m_labels;
    const CityViewer& m_viewer;
    IPoint m_pointedAt = IPoint::minusOne();  // goods
    std::set<Commodities> m_mayBeLost;        // as he has agreed
    Commodities m_fromHouses{};               // what they have been asked for …
    QElapsedTimer m_askedHouses;              // … and since when
    Lifetime m_lifetime;
};
