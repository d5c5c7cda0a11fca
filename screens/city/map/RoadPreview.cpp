#include "screens/city/map/RoadPreview.h"

#include "client/city/BuildingSprites.h"
#include "screens/city/map/CityMapView.h"

RoadPreview::RoadPreview(CityMapView& map, RoadLines::Rules rules) : m_map(map), m_lines(std::move(rules))
{
    map.takesDrag = [this](QPointF pixel) {
        m_lines.SetFirstRoadPoint(tileOf(m_map.camera().toGround(pixel)));
        show();
        return true;
    };
    const auto end = [this](QPointF) { m_lines.EndCurrentRoadLine(), show(); };
    m_connections = {QObject::connect(&map, &CityMapView::dragged,
                                      [this](QPointF pixel) {
                                          m_lines.SetRoadEndPoint(tileOf(m_map.camera().toGround(pixel))), show();
                                      }),
                     QObject::connect(&map, &CityMapView::dropped, end),
                     QObject::connect(&map, &CityMapView::tapped, end)};
    map.GreyOutOtherPlayersBuildings();
}

RoadPreview::~RoadPreview()
{
    for (const auto& connection : m_connections) QObject::disconnect(connection);
    m_map.takesDrag = {};
    m_map.RevertGreyedOutBuildings();
}

void RoadPreview::show()
{
    m_markers.clear();
    const engine::PicturePtr road = m_map.picture(GetBuildingString(buildingTypes::Road, 0));
    for (const auto& [tile, isGood] : m_lines.markers()) {
        m_markers.push_back(m_map.groundMarks().add(road, worldOf(tile.x, tile.y), 0));
        m_markers.back().setTint(isGood ? QColor(90, 255, 90) : QColor(255, 0, 0, 160));
    }
    changed();
}
