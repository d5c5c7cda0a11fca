/*
 * Carries a building over the city map and shows at each place whether it fits and what it
 * affects. ActivatePlacementSprite() makes the sprites and hooks into the map's drags;
 * followPointer() turns a pixel into a tile, and SetMapPosition() passes a changed tile to
 * showPlace(), directly or through lift(). showPlace() stores the rules' verdict in m_verdict,
 * from which the tints, sprites, grid and circles are then drawn. ClearBuilding() undoes all this.
 * PlacementCharacterSprite clears and fills the same groundShapes() layer, so only one of the two
 * can show its circles at a time.
 */
#include "screens/city/map/PlacementBuildingSprite.h"

#include "client/city/BuildingLooks.h"
#include "client/city/BuildingSprites.h"
#include "client/city/pages/BuildingPicture.h"
#include "model/city/BuildingPlacement.h"
#include "model/layer/GridSpread.h"
#include "model/rules/Buildings.h"
#include "model/shard/ShardLayout.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/map/MapGround.h"

#include <algorithm>
#include <utility>

using engine::Shape;

namespace {

const QColor kInvalid(255, 92, 72, 150);
const QColor kWoken("#ff543c");             // barbarians that would attack
const QColor kResource(255, 205, 70, 190);  // tiles with the resource that the building needs
const QColor kArrow("#f7d67c");
const QColor kArrowRim("#4a2a12");

}

PlacementBuildingSprite::PlacementBuildingSprite(CityMapView& map) : m_map(map) {}
// The map's takesDrag callback captures this object, so it must be reset before the object goes;
// the map has to outlive it.
PlacementBuildingSprite::~PlacementBuildingSprite() { ClearBuilding(); }

void PlacementBuildingSprite::ActivatePlacementSprite(const Look& look, IPoint northWest, Rules rules,
                                                      int movedBuildingID)
{
    ClearBuilding();
    const buildingTypes type = look.type;
    m_rules = std::move(rules);
    m_type = type;
    m_size = std::max(1, getBuildingSize(type));
    m_isActive = true;
    m_movedBuildingID = movedBuildingID;

    std::vector<SpritePiece> pieces = picturePieces(type, look.upgradeRank, look.fortDamage);
    // A page shows three tiles of road, since one would be too small there.
    if (type == buildingTypes::Road) pieces = {{.sprite = GetBuildingString(type, look.upgradeRank)}};
    // There must be at least one piece. The first becomes the main sprite, and the others are
    // placed relative to named points of its picture.
    const SpriteCollectionStringData picture = pieces.front().sprite;
    pieces.erase(pieces.begin());
    if (type == buildingTypes::Barracks) pieces = barracksPieces(look.upgradeRank, look.fortDamage, /*isPlan=*/true);
    engine::MapScene& things = m_map.things();
    const engine::PicturePtr main = m_map.picture(picture);
    m_main = things.add(main, {}, CityMapView::kInFront);
    for (const SpritePiece& piece : pieces)
        m_pieces.emplace_back(things.add(m_map.picture(piece.sprite), {}, CityMapView::kInFront + piece.depth),
                              QPointF(piece.x, piece.y) + main->points.value(piece.point));

    m_map.takesDrag = [this](QPointF pixel) { return takesDragAt(pixel); };
    QObject::connect(&m_map, &CityMapView::dragged, &m_receiver, [this](QPointF pixel) { followPointer(pixel); });
    if (!movedBuildingID) m_map.GreyOutOtherPlayersBuildings();
    // Marks the building as not placed yet. Otherwise SetMapPosition() would ignore a start on the
    // tile where the previous building was left, or count the start as a move.
    m_northWest = IPoint::minusOne();
    SetMapPosition(northWest);
}

void PlacementBuildingSprite::replan()
{
    // showPlace() drops circles added by showCircle() and calls moved(), so it runs only if some
    // part of the verdict has changed.
    if (m_isActive && isCarried() && m_rules.check(m_northWest) != m_verdict) showPlace();
}

void PlacementBuildingSprite::ClearBuilding()
{
    // Without this, a call while nothing is carried would wipe shapes that others have drawn on
    // the map.
    if (!m_isActive) return;
    QObject::disconnect(&m_map, nullptr, &m_receiver, nullptr);
    m_map.takesDrag = {};
    m_main = {};
    m_pieces.clear();
    m_grid.clear();
    m_circles.clear();
    m_map.groundShapes().clear();
    m_map.placementArrows().clear();
    m_map.RevertGreyedOutBuildings();
    m_map.update();
    m_verdict = {};
    m_isActive = m_hasBeenMoved = false;
    m_movedBuildingID = 0;
}

void PlacementBuildingSprite::lift()
{
    if (!m_isActive || m_hasBeenMoved) return;
    // Must precede showPlace(), which reads it through isCarried() to decide whether to show the
    // building and its reach.
    m_hasBeenMoved = true;  // from the ground into the player's hand
    m_map.GreyOutOtherPlayersBuildings();
    showPlace();
}

QRectF PlacementBuildingSprite::area() const
{
    if (!m_isActive) return {};
    const QRectF area = m_main.look().picture->box | engine::footprint(m_size).boundingRect();
    // Sprites are anchored at the leftmost tile, as in updateSprites(): a building of size 3 at
    // (10, 20) is anchored at (10, 22).
    return area.translated(worldOf(m_northWest.x, m_northWest.y + m_size - 1));
}

void PlacementBuildingSprite::SetMapPosition(IPoint northWest)
{
    if (!m_isActive || northWest == m_northWest) return;
    // Showing the start is no move. For an existing building started at (4, 4), a call with (4, 4)
    // does nothing, (5, 4) goes through lift(), and (6, 4) comes straight to showPlace().
    const bool isFirstPlace = m_northWest == IPoint::minusOne();
    m_northWest = northWest;
    if (isFirstPlace || m_hasBeenMoved) showPlace();
    else lift();
}

void PlacementBuildingSprite::showPlace()
{
    m_verdict = m_rules.check(m_northWest);
    m_circles.clear();

    if (isCarried()) {
        std::vector<std::pair<int, QColor>> tints;
        // A piece of road has the ID -1, which names no building to hide.
        if (m_movedBuildingID > 0) tints.emplace_back(m_movedBuildingID, Qt::transparent);  // hidden at its old place
        for (const int id : m_verdict.service.houseIDs) tints.emplace_back(id, kGreenTint);
        for (const int id : m_verdict.service.outOfRangeHouseIDs) tints.emplace_back(id, kRedTint);
        for (const int id : m_verdict.triggeredBarbBuildings) tints.emplace_back(id, kWoken);
        m_map.tintBuildings(std::move(tints));
        // The range begins at the building's edge. The circle is a little larger.
        if (AreThereTriggeredBarbBuildings()) showCircle(m_northWest, m_size, m_verdict.barbRange + m_size, kWoken);
    }
    updateSprites();
    layGrid();
    drawShapes();
    // Comes last, so that the listener finds the verdict and the drawing up to date. The start
    // doesn't trigger it.
    if (m_hasBeenMoved) moved();
}

void PlacementBuildingSprite::updateSprites()
{
    const QPointF position = worldOf(m_northWest.x, m_northWest.y + m_size - 1);
    QColor colour = m_verdict.isValid ? QColor(Qt::white) : kInvalid;
    // Until it is lifted, an existing building is still drawn by the map itself, so this copy
    // stays invisible.
    if (!isCarried()) colour = Qt::transparent;
    m_main.place(position, CityMapView::kInFront);
    m_main.setTint(colour);
    for (auto& [piece, offset] : m_pieces) {
        piece.place(position + offset, piece.look().depth);
        piece.setTint(colour);
    }
}

void PlacementBuildingSprite::layGrid()
{
    const Verdict noReach;
    const Verdict& reach = isCarried() ? m_verdict : noReach;
    m_grid = m_map.markRange(reach.service.range);
    for (const IPoint tile : reach.resourceTiles) m_grid.push_back(m_map.fillTile(tile, kResource));
    // Unlike the reach, the ground below is marked even before an existing building is lifted.
    for (const IPoint tile : squareOf(m_northWest, m_size)) m_grid.push_back(m_map.markGround(tile, m_verdict.isValid));
}

void PlacementBuildingSprite::showCircle(IPoint northWest, int size, double radius, QColor colour)
{
    m_circles.push_back({middleOfGround(northWest, size), radius, colour});
    drawShapes();
}

void PlacementBuildingSprite::drawShapes()
{
    engine::MapLayer& layer = m_map.groundShapes();
    layer.clear();
    for (const Circle& circle : m_circles) layCircle(layer, circle.middle, circle.radius, circle.colour);
    drawArrows();
    m_map.update();
}

/// Draws an arrow at each side where the building would fit as well.
void PlacementBuildingSprite::drawArrows()
{
    engine::MapLayer& layer = m_map.placementArrows();
    layer.clear();
    const QPointF middle = middleOfGround(m_northWest, m_size);
    for (const Dircs side : kMainDirections) {
        // The check is optional; calling an empty std::function would throw.
        if (!m_rules.fits || !m_rules.fits(m_northWest + stepOf(side))) continue;
        const QPointF step = worldOf(stepOf(side));
        const QPointF direction = step / engine::lengthOf(step);
        const QPointF across(-direction.y(), direction.x());
        // Half the size plus half a tile leads to the middle of the adjoining row: 2 steps for
        // size 3. The tip lies 9 units further out.
        const QPointF tip = middle + step * (m_size / 2.0 + 0.5) + direction * 9;
        const auto chevron = [&](double width, const QColor& colour) {
            const quint32 tint = engine::tint(colour);
            const auto dot = [&](QPointF centre) {
                layer.addOnGround(QVector3D(centre), width / 2, Shape::Disc, tint);
            };
            dot(tip);
            for (const double arm : {-11.0, 11.0}) {
                const QPointF end = tip - direction * 11 + across * arm;
                layer.line(QVector3D(tip), QVector3D(end), width, tint);
                dot(end);
            }
        };
        // The wide rim goes first and the narrow arrow over it, which leaves (11 - 6.5) / 2 = 2.25
        // units of rim on either side.
        chevron(11, kArrowRim);
        chevron(6.5, kArrow);
    }
}

/// A drag that starts on the building or beside it moves the building, any other one the map.
bool PlacementBuildingSprite::takesDragAt(QPointF pixel) const
{
    // For size 2 at (5, 5) this covers the tiles from 4 to 7 both ways.
    return TileRect(m_northWest - IPoint(1, 1), m_size + 2).contains(m_map.tileAt(pixel));
}

void PlacementBuildingSprite::followPointer(QPointF pixel)
{
    const IPoint pointed = m_map.tileAt(pixel);
    const int toMiddle = (m_size - 1) / 2;
    // The pointed tile becomes the middle, or the one before it for even sizes: toMiddle is 1 for
    // sizes 3 and 4. Clamping keeps the whole building on the map. adjustPlace runs after it, so
    // its result must lie on the map too.
    SetMapPosition(m_rules.adjustPlace({std::clamp(pointed.x - toMiddle, 0, ShardLayout::kMapWidth - m_size),
                                        std::clamp(pointed.y - toMiddle, 0, ShardLayout::kMapHeight - m_size)}));
}
