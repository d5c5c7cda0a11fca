/*
 * Shows where an army would go: a floating ghost on the chosen tile, the path to it and circles on
 * the ground. SetMapPosition() takes a new tile and has replan() ask the plan callback for a
 * preview, from which drawPath() and drawCircles() draw. Meanwhile floatUp() runs on each frame of
 * the map to move the ghost. At the original position the ghost and path are hidden and the army's
 * own figure isn't faded. ClearCharacter() ends the frames' connection and removes the drawings.
 */
#include "screens/city/map/PlacementCharacterSprite.h"

#include "base/SetIfDifferent.h"
#include "base/Share.h"
#include "model/layer/Directions.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/map/MapGround.h"

#include <cmath>

namespace {

constexpr int kNobody = 0;  // instead of an army's ID

/// North is at the upper right of the screen. There are sprites for directions to the right; the others mirror them.
struct Arrow {
    const char* name;
    bool isMirrored;
};
// Five arrow sprites serve eight directions: West, at the upper left, is North's sprite mirrored.
Arrow arrowTo(Dircs direction)
{
    switch (direction) {
    case Dircs::North: return {"arrow_large_DiagUp", false};
    case Dircs::East: return {"arrow_large_DiagDown", false};
    case Dircs::South: return {"arrow_large_DiagDown", true};
    case Dircs::West: return {"arrow_large_DiagUp", true};
    case Dircs::NE: return {"arrow_large_Horizontal", false};
    case Dircs::SE: return {"arrow_large_Down", false};
    case Dircs::SW: return {"arrow_large_Horizontal", true};
    case Dircs::NW: return {"arrow_large_Up", false};
    default: return {"circleShadow", false};  // None: both tiles are the same
    }
}

}

PlacementCharacterSprite::PlacementCharacterSprite(CityMapView& map, CityFigures& figures)
    : m_map(map),
      m_figures(figures)
{
}

void PlacementCharacterSprite::ActivatePlacementSprite(int entityID, const CharacterLook& look, IPoint start,
                                                       std::function<Preview(IPoint)> plan)
{
    ClearCharacter();
    m_entityID = entityID;
    m_plan = std::move(plan);
    m_originalMapPos = start;
    // Differs from any real start, so that SetMapPosition() below doesn't take the start for an
    // unchanged tile and skip the first preview.
    m_mapPosition = IPoint::minusOne();
    m_ghost = m_figures.makeFigurine(look);
    m_ghost.shadow = m_map.things().add(m_map.picture({SpriteCollection::Icons, "circleShadow"}), {}, 0);
    m_time = 0;
    QObject::connect(&m_map, &engine::MapCanvas::frame, &m_receiver, [this](double seconds) { floatUp(seconds); });
    SetMapPosition(start);
}

void PlacementCharacterSprite::ClearCharacter()
{
    if (!isActive()) return;
    QObject::disconnect(&m_map, nullptr, &m_receiver, nullptr);
    m_entityID = 0;
    m_ghost = {};
    m_arrows.clear();
    m_tileMark = {};
    m_map.groundShapes().clear();
    m_figures.fade(kNobody);
    m_preview = {};
    m_map.update();
}

void PlacementCharacterSprite::SetMapPosition(IPoint tile)
{
    if (!isActive() || !setIfDifferent(m_mapPosition, tile)) return;
    m_figures.fade(IsAtOriginalPos() ? kNobody : m_entityID);
    replan();
    // Puts the ghost on the new tile at once instead of at the next frame. Zero seconds leave its
    // bobbing undisturbed.
    floatUp(0);
}

void PlacementCharacterSprite::replan()
{
    if (!isActive()) return;
    m_preview = m_plan(m_mapPosition);
    drawPath();
    drawCircles();
}

/// Lifts the ghost when it is taken up, and then lets it bob until it is put down.
void PlacementCharacterSprite::floatUp(double seconds)
{
    m_time += seconds;
    constexpr double kHeight = 10;
    constexpr double kSecondsToLift = 0.25;
    const double bobbing = 1.5 * std::sin(m_time * 3);
    // Once lifted, the ghost moves between 8.5 and 11.5 units, with about 2.1 seconds (2π / 3) for
    // each swing.
    const double lift = kHeight * shareOf(m_time, kSecondsToLift) + bobbing;
    m_ghost.place(middleOfGround(m_mapPosition), CityMapView::kInFront, lift);
    const bool isHeld = !IsAtOriginalPos();
    for (engine::Sprite* part : {&m_ghost.shadow, &m_ghost.pedestal, &m_ghost.band, &m_ghost.character})
        part->setVisible(isHeld);
}

void PlacementCharacterSprite::drawPath()
{
    m_arrows.clear();
    m_tileMark = {};
    if (IsAtOriginalPos()) return;
    const QColor colour = m_preview.isValid ? kGood : kBad;
    m_tileMark = m_map.fillTile(m_mapPosition, colour);
    const std::vector<IPoint>& path = m_preview.path;
    // Written as i + 1 < size because size() - 1 would wrap around for an empty path. Four tiles
    // give a circle on the first and arrows on the next two; the last gets none. The depths above
    // kInFront fall along the path: 4, 3, 2.
    for (size_t i = 0; i + 1 < path.size(); ++i) {
        const Arrow arrow = i == 0 ? Arrow{"Circle_large", false} : arrowTo(getDircToTarget(path[i], path[i + 1]));
        engine::Sprite& step = m_arrows.emplace_back(
            m_map.things().add(m_map.picture({SpriteCollection::Icons, arrow.name}), middleOfGround(path[i]),
                               CityMapView::kInFront + float(path.size() - i)));
        step.setMirrored(arrow.isMirrored);
        step.setTint(colour);
        step.setScale(0.8);
    }
}

void PlacementCharacterSprite::drawCircles()
{
    engine::MapLayer& layer = m_map.groundShapes();
    layer.clear();
    // A reach of 0 draws no circle, and layCircle() likewise skips blocking circles without a
    // radius.
    if (m_preview.reach > 0) layCircle(layer, middleOfGround(m_mapPosition), m_preview.reach, kGood);
    for (const BlockingCircle& circle : m_preview.circles) layCircle(layer, circle, kBad);
    m_map.update();
}

// In map units, where y grows upwards: just above the height of 80 that isUnder() gives the
// figure.
QPointF PlacementCharacterSprite::labelPlace() const { return middleOfGround(m_mapPosition) + QPointF(0, 84); }

bool PlacementCharacterSprite::isUnder(QPointF pixel) const
{
    if (!isActive()) return false;
    // Dividing by the zoom turns pixels into map units, so the area grows and shrinks with the
    // figure. Screen y grows downwards, so the head is at negative values: at zoom 0.5, 30 pixels
    // above the feet give -60, a hit, and 45 give -90, a miss.
    const QPointF fromFeet =
        (pixel - m_map.camera().toScreen(middleOfGround(m_mapPosition))) / m_map.camera().pose().zoom;
    constexpr double kHalfWidth = 30;
    constexpr double kHeight = 80;
    constexpr double kPedestal = 18;  // below the feet
    return std::abs(fromFeet.x()) < kHalfWidth && fromFeet.y() > -kHeight && fromFeet.y() < kPedestal;
}
