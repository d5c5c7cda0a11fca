#include "screens/empire/map/EmpireMapView.h"

#include "base/Resources.h"
#include "engine/map/MapKeys.h"
#include "model/empire/MapDefinition.h"
#include "screens/empire/map/EmpireZoom.h"

#include <cmath>
#include <sstream>

namespace {

/// Returns the height of a name's letters in map units. `size` comes from the map's file.
double letterHeight(int size)
{
    constexpr double kSizes[] = {3.2, 4.8, 8, 11.2, 14.4, 17.6, 20.8, 24};
    return kSizes[std::clamp(size, 0, 7)];
}

/// Returns the arch of a name. `curve` comes from the map's file: 0 rises most, 3 is straight, 6 sinks most.
Lettering::Curve archOf(int curve, double height)
{
    constexpr double kTops[] = {5, 3, 1, 0, -1, -3, -5};
    const double top = kTops[std::clamp(curve, 0, 6)] * height / 8;
    return [top](double part) {
        const double u = part < .5 ? (part + .2) / .7 : (1.2 - part) / .7;
        return top * u * u * (3 - 2 * u);
    };
}

constexpr double kLetterWidth = .7;  // average width of a capital letter with its gap, relative to its height

}

EmpireMapView::EmpireMapView(const Resources& resources, const MapDefinition& map, bool isNewcomers, QQuickItem* parent)
    : MapCanvas(parent),
      m_sprites(resources),
      m_ground(*this, resources, map),
      m_capitals(QFont("Quattrocento", -1, QFont::Bold), QColor("#3b2417"), QColor(255, 244, 214, 150), 'A', 'Z'),
      m_waves(QFont("Linux Libertine O", -1, QFont::Normal, true), QColor("#d6f1ec"), QColor(30, 100, 118, 60), 'A',
              'Z'),
      m_seaNames(addLayer(m_waves.textures())),
      m_provinceNames(addLayer(m_capitals.textures())),
      m_country(*this, m_sprites, resources),
      m_places(*this, m_sprites)
{
    engine::MapCamera& camera = moveCamera();
    camera.fov = 38;
    camera.bounds = QRectF(-90, -60, map.WorldMapWidth + 180, map.WorldMapHeight + 60);
    camera.holdsEdges = true;
    camera.farthest = 1 / kFarthest;
    camera.nearest = 1 / kNearest;  // until the view has a size
    layNames(resources, map, isNewcomers);
    connect(this, &MapCanvas::frame, this, &EmpireMapView::step);
    auto* keys = new engine::MapKeys(*this);
    keys->zoomFully = [this](bool in) { zoomTo(in ? kNearest : kFarthest); };
    keys->zoomStep = [this](bool nearer) { zoomStep(nearer); };
}

void EmpireMapView::layNames(const Resources& resources, const MapDefinition& map, bool isNewcomers)
{
    const auto write = [](Lettering& letters, engine::MapLayer& layer, const std::string& name, QPointF at, int turn,
                          double height, int curve) {
        const QString text = QString::fromStdString(name).toUpper();
        letters.along(layer, text, at, turn, kLetterWidth * height * double(text.size()), height * .92,
                      archOf(curve, height));
    };
    // The newcomers' island is too small for its name, which is written like that of a sea.
    Lettering& letters = isNewcomers ? m_waves : m_capitals;
    engine::MapLayer& names = isNewcomers ? m_seaNames : m_provinceNames;
    for (const auto& [id, province] : map.provinceData)
        if (isNewcomers ? id == map.feedInProvinceID : province.isInActiveProvince)
            write(letters, names, province.regionName, QPointF(province.label.x, province.label.y),
                  province.provinceTextRotation, letterHeight(province.provinceTextSize), province.provinceTextCurve);

    std::istringstream table(resources.text("empire/seas.tsv").value_or(""));
    std::string row;
    std::getline(table, row);  // header
    while (std::getline(table, row)) {
        std::istringstream cells(row);
        std::string name;
        double x = 0;
        double y = 0;
        double size = 0;
        std::getline(cells, name, '\t');
        if (cells >> x >> y >> size) write(m_waves, m_seaNames, name, {x, y}, 0, 6 + 3 * size, 2);
    }
}

double EmpireMapView::heightOfPicture() const { return std::max(1., height()) / camera().pose().zoom; }
double EmpireMapView::wantedHeight() const { return std::max(1., height()) / camera().wanted().zoom; }

engine::Pose EmpireMapView::poseOf(QPointF at, double heightOfPicture) const
{
    return {at, std::max(1., height()) / heightOfPicture, 0, 60};
}

void EmpireMapView::geometryChange(const QRectF& now, const QRectF& before)
{
    const QPointF target = camera().pose().target;
    const double shown = std::max(1., before.height()) / camera().pose().zoom;
    engine::MapCamera& camera = moveCamera();
    const double height = std::max(1., now.height());
    camera.farthest = height / kFarthest;
    camera.nearest = height / kNearest;
    // Far away the camera looks down steeply, as on a map; close up it looks across the land.
    camera.tiltFor = [height](double zoom) {
        return 48 + 27 * std::clamp(std::log(height / zoom / 90) / std::log(1400 / 90.), 0., 1.);
    };
    MapCanvas::geometryChange(now, before);
    camera.jumpTo(poseOf(target, shown));  // a larger window shows the same area, enlarged
}

void EmpireMapView::zoomTo(double heightOfPicture)
{
    moveCamera().glideTo(poseOf(camera().wanted().target, heightOfPicture));
}

void EmpireMapView::zoomStep(bool nearer)
{
    using enum eZoomDistancesForUser;
    constexpr eZoomDistancesForUser kSteps[] = {
        zoomLevel1MIN,
        zoomLevel2BarbVillageSpritesAndMovingObjectsAppear,
        zoomLevel3PlayerCitySpritesBarbTownSpritesStrongholdSpritesCapitalSprites,
        zoomLevel4StrongholdCirclesAndBarbTownCircles,
        zoomLevel5PlayerCityCirclesCapitalTextsDisappearSubregionsShow,
        zoomLevel6CapitalTextsAppear,
        zoomLevel7CapitalCircles,
        zoomLevel8MAX};
    constexpr double kLittle = 1.01;  // skips a step that is already reached
    const double now = wantedHeight();
    double next = nearer ? kNearest : kFarthest;
    for (const auto step : kSteps) {
        const double height = heightAt(eZoomDistances(toInt(step)));
        if (nearer && height * kLittle < now) next = std::max(next, height);
        if (!nearer && height > now * kLittle) next = std::min(next, height);
    }
    zoomTo(next);
}

void EmpireMapView::jumpTo(QPointF at, double heightOfPicture) { moveCamera().jumpTo(poseOf(at, heightOfPicture)); }
void EmpireMapView::flyTo(QPointF at, double heightOfPicture) { moveCamera().flyTo(poseOf(at, heightOfPicture)); }

void EmpireMapView::step()
{
    const double height = heightOfPicture();
    const double pixel = 1 / camera().pose().zoom;
    m_ground.update(height, pixel, camera().pose().target);
    m_country.update(height);
    m_places.update(height, pixel);
    const double far = 1 - shownBelow(eZoomDistances::subregionLineThreshold, height);
    m_seaNames.opacity = .45 + .55 * far;
    m_provinceNames.opacity = (1 - shownBelow(eZoomDistances::barbVillageSprites, height)) * (.5 + .5 * far);
}
