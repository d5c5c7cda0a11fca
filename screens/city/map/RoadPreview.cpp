/*
 * Turns presses and drags on the map into lines of road and keeps their markers in step. Each map
 * event first changes m_lines, then show() rebuilds all markers from it and calls changed(). The
 * map's drag hook and its greyed-out buildings are taken over in the constructor and given back in
 * the destructor.
 */
#include "screens/city/map/RoadPreview.h"

#include "base/Find.h"
#include "screens/city/map/CityMapView.h"

#include <algorithm>

RoadPreview::RoadPreview(CityMapView& map, RoadLines::Rules rules, FindSprite findSprite, bool isRemoving)
    : m_map(map),
      m_lines(std::move(rules)),
      m_findSprite(std::move(findSprite)),
      m_isRemoving(isRemoving)
{
    // The map asks this at each press, which also begins a line.
    map.takesDrag = [this](QPointF pixel) {
        m_lines.SetFirstRoadPoint(tileAt(pixel));
        show();
        return true;
    };
    // A tap ends a line just as a drop does, because the press before it has already begun one.
    const auto end = [this](QPointF) {
        m_lines.EndCurrentRoadLine();
        show();
    };
    QObject::connect(&map, &CityMapView::dragged, &m_receiver, [this](QPointF pixel) {
        m_lines.SetRoadEndPoint(tileAt(pixel));
        show();
    });
    QObject::connect(&map, &CityMapView::dropped, &m_receiver, end);
    QObject::connect(&map, &CityMapView::tapped, &m_receiver, end);
    QObject::connect(&map, &CityMapView::dragCancelled, &m_receiver, [this] {
        m_lines.CancelCurrentRoadLine();
        show();
    });
    map.GreyOutOtherPlayersBuildings();
}

RoadPreview::~RoadPreview()
{
    // The hook holds `this` and isn't tied to m_receiver as the connections are, so it must be
    // emptied here.
    m_map.takesDrag = {};
    m_map.RevertGreyedOutBuildings();
}

bool RoadPreview::takeBackLine()
{
    if (!m_lines.takeBackLine()) return false;
    show();
    return true;
}

IPoint RoadPreview::tileAt(QPointF pixel) const { return adjustPlace(m_map.tileAt(pixel)); }

void RoadPreview::show()
{
    m_markers.clear();
    const std::vector<RoadLines::Marker> markers = m_lines.markers();
    // Refers to the local list, so m_findSprite may use it only during the call.
    const auto isDrawn = [&](IPoint position) { return contains(markers, position, &RoadLines::Marker::tile); };
    for (const auto& [tile, isGood] : markers) {
        // White: will be built. Red: will be removed, or isn't possible.
        const bool isWhite = isGood && !m_isRemoving;
        // A tile that isn't possible gets the fainter red, with alpha 120 instead of 230.
        const QColor red(255, 84, 66, isGood ? 230 : 120);
        m_markers.push_back(
            m_map.markTile(tile, m_findSprite(tile, isDrawn), isWhite ? QColor(255, 255, 255, 225) : red, 1));
        m_markers.push_back(m_map.markGround(tile, isWhite));
    }
    changed();
}
