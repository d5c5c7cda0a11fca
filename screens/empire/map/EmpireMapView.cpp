#include "screens/empire/map/EmpireMapView.h"

#include "engine/map/Ground.h"
#include "engine/map/MapKeys.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/RuleTables.h"
#include "screens/empire/map/EmpireZoom.h"
#include "ui/Colours.h"
#include "ui/Text.h"

#include <cmath>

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
    constexpr double kTops[] = {5, 3, 1, 0, -1, -3, -5};  // eighths of the letters' height
    const double top = kTops[std::clamp(curve, 0, 6)] * height / 8;
    return [top](double fraction) {
        constexpr double kOverhang = 0.2;  // part of the name's length by which the arch is longer at each end
        const double toEnd = std::min(fraction, 1 - fraction);
        const double rise = (toEnd + kOverhang) / (0.5 + kOverhang);  // 0 at the arch's ends, 1 in the middle
        return top * engine::ease(rise);                              // smooth at both ends
    };
}

// Relative to the height of a name's letters
constexpr double kLetterWidth = 0.7;  // average width of a capital letter with its gap
constexpr double kFontHeight = 0.92;

RULE_ROW(Sea, (std::string, name), (double, x), (double, y), (double, height))  // of the letters
const RuleTable<Sea> kSeas("empire/seas");

}

EmpireMapView::EmpireMapView(const MapDefinition& map, bool isForNewcomers, QQuickItem* parent)
    : MapCanvas(parent),
      m_ground(*this, map),
      m_provinceLetters(QFont(ui::kCarvedFont, ui::kAnySize, QFont::Bold), QColor("#3b2417"),
                        QColor(255, 244, 214, 150), 'A', 'Z'),
      m_seaLetters(QFont(ui::kWrittenFont, ui::kAnySize, QFont::Normal, /*italic=*/true), QColor("#d6f1ec"),
                   QColor(30, 100, 118, 60), 'A', 'Z'),
      m_seaNames(addLayer(m_seaLetters.textures())),
      m_provinceNames(addLayer(m_provinceLetters.textures())),
      m_country(*this, m_sprites),
      m_places(*this, m_sprites)
{
    engine::MapCamera& camera = moveCamera();
    camera.fov = 38;
    // The view may show some land beyond the map's edges, except in the north, which is the rectangle's bottom().
    camera.bounds = QRectF(0, 0, map.WorldMapWidth, map.WorldMapHeight).adjusted(-90, -60, 90, 0);
    camera.holdsEdges = true;
    // Both limits are replaced as soon as the view has a size.
    camera.farthest = 1 / kFarthest;
    camera.nearest = 1 / kNearest;
    layNames(map, isForNewcomers);
    connect(this, &MapCanvas::frame, this, &EmpireMapView::updateLayers);
    auto* keys = new engine::MapKeys(*this);
    keys->zoomLevels = [this] { return zoomLevels(); };
}

void EmpireMapView::layNames(const MapDefinition& map, bool isForNewcomers)
{
    const auto write = [](Lettering& letters, engine::MapLayer& layer, const std::string& name, QPointF position,
                          int turn, double height, int curve) {
        const QString text = ui::Text(name).toUpper();
        letters.writeOnGround(layer, text, position, turn, kLetterWidth * height * double(text.size()),
                              kFontHeight * height, archOf(curve, height));
    };
    // The newcomers' island is too small for its name, which is written like that of a sea.
    Lettering& letters = isForNewcomers ? m_seaLetters : m_provinceLetters;
    engine::MapLayer& names = isForNewcomers ? m_seaNames : m_provinceNames;
    for (const auto& [id, province] : map.provinceData) {
        const bool isNamed = isForNewcomers ? id == map.feedInProvinceID : province.isInActiveProvince;
        if (isNamed)
            write(letters, names, province.regionName, QPointF(province.label.x, province.label.y),
                  province.provinceTextRotation, letterHeight(province.provinceTextSize), province.provinceTextCurve);
    }

    constexpr int kNotTurned = 0;
    constexpr int kSlightArch = 2;
    for (const auto& [name, x, y, height] : kSeas.rows())
        write(m_seaLetters, m_seaNames, name, {x, y}, kNotTurned, height, kSlightArch);
}

double EmpireMapView::heightInMapUnits() const { return camera().screen().height() / camera().pose().zoom; }
double EmpireMapView::wantedHeight() const { return camera().screen().height() / camera().wanted().zoom; }

engine::Pose EmpireMapView::poseOf(QPointF position, double heightInMapUnits) const
{
    constexpr double kFirstTilt = 60;  // degrees; replaced by tiltFor() as soon as the view has a size
    return {.target = position, .zoom = camera().screen().height() / heightInMapUnits, .tilt = kFirstTilt};
}

void EmpireMapView::geometryChange(const QRectF& now, const QRectF& before)
{
    const engine::Pose pose = camera().pose();
    const double shownHeight = heightInMapUnits();
    const double height = std::max(1.0, now.height());  // pixels
    engine::MapCamera& camera = moveCamera();
    camera.farthest = height / kFarthest;
    camera.nearest = height / kNearest;
    // Far away the camera looks down steeply, as on a map; close up it looks across the land.
    camera.tiltFor = [height](double zoom) {
        // Heights of the view in map units, between which the tilt changes, and the tilts there in degrees.
        constexpr double kClose = 90;
        constexpr double kFar = 1400;
        constexpr double kTiltClose = 48;
        constexpr double kTiltFar = 75;
        const double distance = std::log(height / zoom / kClose) / std::log(kFar / kClose);
        return std::lerp(kTiltClose, kTiltFar, std::clamp(distance, 0.0, 1.0));
    };
    MapCanvas::geometryChange(now, before);
    camera.jumpTo(poseOf(pose.target, shownHeight));  // a larger window shows the same area, enlarged
}

void EmpireMapView::zoomTo(double heightInMapUnits)
{
    moveCamera().glideTo(poseOf(camera().wanted().target, heightInMapUnits));
}

std::vector<double> EmpireMapView::zoomLevels() const
{
    std::vector levels{camera().nearest, camera().farthest};
    for (const auto& [name, value] : enumNames<eZoomDistancesForUser>().entries())
        levels.push_back(height() / heightAt(eZoomDistances(value)));
    return levels;
}

void EmpireMapView::jumpTo(QPointF position, double heightInMapUnits)
{
    moveCamera().jumpTo(poseOf(position, heightInMapUnits));
}
void EmpireMapView::flyTo(QPointF position, double heightInMapUnits)
{
    moveCamera().flyTo(poseOf(position, heightInMapUnits));
}

void EmpireMapView::updateLayers()
{
    const double height = heightInMapUnits();
    const double pixel = 1 / camera().pose().zoom;
    m_ground.update(height, pixel, camera().pose().target);
    m_country.update(height);
    m_places.update(height, pixel);
    // Names of seas and provinces fade when the player comes closer. Those of provinces vanish when villages appear.
    // `remoteness`: 0 = near, 1 = far away.
    const double remoteness = 1 - opacityBelow(eZoomDistances::subregionLineThreshold, height);
    m_seaNames.opacity = std::lerp(0.45, 1, remoteness);
    m_provinceNames.opacity =
        (1 - opacityBelow(eZoomDistances::barbVillageSprites, height)) * std::lerp(0.5, 1, remoteness);
}
