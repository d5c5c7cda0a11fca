/*
 * Keeps one icon per tile, for goods to collect or goods that are missing, and draws it as a
 * bubble with a rim, a picture and an amount. show() turns a tile's record into an icon; advance()
 * moves the clock m_time on, empties the three layers and draws the icons again. The methods that
 * hide, return or shake an icon only set times on that clock, so their effect appears with the
 * next advance(). After hideCollected(), an icon stays away until showNext(), showAgain() or
 * showAllAgain() gives it a new time.
 */
#include "screens/city/map/CommodityIcons.h"

#include "base/Find.h"
#include "base/Share.h"
#include "client/city/BuildingSprites.h"
#include "engine/map/Ground.h"
#include "model/shard/Tiles.h"

#include <QEasingCurve>

#include <algorithm>
#include <cmath>

using engine::Shape;

namespace {

constexpr double kRadius = 20;
// Seconds
constexpr double kPop = 0.45;
constexpr double kShake = 0.5;
constexpr double kSwing = 1;
constexpr double kFlight = 3;            // until all collected goods have reached the forum
constexpr double kTapGrace = 0.8;        // in which a tap still counts for a bubble that was just collected
constexpr double kTapGraceOfHouses = 3;  // the same for a house whose bubble vanished with that of another one

}

CommodityIcons::CommodityIcons(Layers layers, engine::Numerals numerals, Pictures picture)
    : m_layers(layers),
      m_numerals(std::move(numerals)),
      m_picture(std::move(picture))
{
}

// The opacity becomes exactly 0 or 1; places() and advance() test for 0 to skip hidden icons.
void CommodityIcons::setVisible(bool isVisible)
{
    m_layers.discs.opacity = m_layers.pictures.opacity = m_layers.amounts.opacity = isVisible;
}

// Icons grow as the camera moves away, within limits: zoom 0.85 or more gives 1, 0.68 gives 1.25,
// and 0.5 or less gives 1.7.
void CommodityIcons::followZoom(double zoom)
{
    m_layers.discs.scale = m_layers.pictures.scale = m_layers.amounts.scale = std::clamp(0.85 / zoom, 1.0, 1.7);
}

double CommodityIcons::radius() const { return kRadius * m_layers.discs.scale; }

CommodityIcons::Icon* CommodityIcons::find(IPoint tile) { return findIn(m_icons, tile, &Icon::tile); }

void CommodityIcons::show(IPoint tile, QPointF middle, const TileSpriteData& record)
{
    const bool isMissing = record.missingCommodity != Commodities::nothing;
    // Goods left in a workshop without a permit can still be collected.
    using enum BuildingOverlayType;
    // Missing goods win over goods to collect and show even when the amount is 0.
    const bool isShown =
        isMissing || (record.commodityValue > 0 && (record.overlayStatus == None || record.overlayStatus == Worker));
    Icon* icon = find(tile);
    if (!isShown) {
        // The place must be noted before the icon is erased below, so that a late tap can still be
        // matched to it.
        if (icon && icon->isVisible(m_time)) m_vanished.push_back({icon->middle, m_time + kTapGraceOfHouses});
        // An icon that was just collected is kept, so that the next goods wait until its flight has ended.
        if (icon && icon->appearsAt > m_time && record.buildingID > 0) icon->amount.clear();
        else eraseFrom(m_icons, tile, &Icon::tile);
        return;
    }
    if (!icon) {
        icon = &m_icons.emplace_back();
        icon->tile = tile;
        icon->rhythm = engine::randomOf(tileIndexOf(tile));
    }
    // An empty amount marks an icon that is new or was emptied above. Only then may its start time
    // move, so an update of a visible icon doesn't make it pop up again.
    if (icon->amount.empty()) icon->appearsAt = std::max(icon->appearsAt, m_time);
    icon->middle = middle;
    icon->picture =
        m_picture(GetCommodityImageCollectionSmall(isMissing ? record.missingCommodity : record.commodityType));
    icon->isMissing = isMissing;
    icon->isForeign = !record.isCurrentPlayersBuilding;
    icon->isFull = record.isFull();
    icon->amount = std::to_string(record.commodityValue);
}

// show() leaves isGrey as it is, so this must run again when the goods or the permission to
// collect them change.
void CommodityIcons::setCollectable(const std::function<bool(IPoint tile)>& canCollect)
{
    for (Icon& icon : m_icons) icon.isGrey = !icon.isMissing && !canCollect(icon.tile);
}

void CommodityIcons::hideCollected(IPoint tile, bool withOthers)
{
    Icon* icon = find(tile);
    if (!icon) return;
    m_vanished.push_back({icon->middle, m_time + (withOthers ? kTapGraceOfHouses : kTapGrace)});
    icon->landsAt = m_time + kFlight;
    // Infinitely late: the icon can't return by the passing of time alone.
    icon->appearsAt = HUGE_VAL;
}

void CommodityIcons::showNext(IPoint tile)
{
    // Waits for the flight to end: goods collected at second 10 land at 13, so a call at 11 shows
    // the icon at 13 and a call at 15 shows it at once.
    if (Icon* icon = find(tile)) icon->appearsAt = std::max(m_time, icon->landsAt);
}

void CommodityIcons::showAgain(IPoint tile)
{
    if (Icon* icon = find(tile)) icon->appearsAt = m_time;
}

void CommodityIcons::showAllAgain()
{
    // The minimum leaves icons that have already appeared alone, so only the hidden or waiting
    // ones pop up.
    for (Icon& icon : m_icons) icon.appearsAt = std::min(icon.appearsAt, m_time);
}

void CommodityIcons::shake(IPoint tile)
{
    if (Icon* icon = find(tile)) icon->refusedAt = m_time;
}

void CommodityIcons::hide(IPoint tile, bool isHidden)
{
    if (Icon* icon = find(tile)) icon->isHidden = isHidden;
}

std::vector<CommodityIcons::Place> CommodityIcons::places(bool ofMissingGoods) const
{
    std::vector<Place> places;
    if (m_layers.discs.opacity == 0) return places;
    for (const Icon& icon : m_icons)
        if (icon.isMissing == ofMissingGoods && icon.isVisible(m_time)) places.push_back({icon.tile, icon.middle});
    return places;
}

// Doesn't check the times itself, but relies on advance() to remove places whose grace has ended.
std::vector<QPointF> CommodityIcons::vanishedPlaces() const { return partOfEach(m_vanished, &Vanished::middle); }

void CommodityIcons::advance(double seconds, const QRectF& view)
{
    m_time += seconds;
    std::erase_if(m_vanished, [this](const Vanished& bubble) { return bubble.until < m_time; });
    // Cleared even when the icons are hidden, so that no old shapes stay in the layers.
    for (engine::MapLayer* layer : {&m_layers.discs, &m_layers.pictures, &m_layers.amounts})
        if (!layer->corners.empty()) layer->clear();
    if (m_layers.discs.opacity == 0) return;
    // The margin keeps icons whose middle is just outside the view but whose edge reaches into it.
    const QRectF surroundings = view.adjusted(-40, -40, 40, 40);
    for (const Icon& icon : m_icons)
        if (surroundings.contains(icon.middle) && icon.isVisible(m_time)) draw(icon);
}

void CommodityIcons::draw(const Icon& icon) const
{
    static const QEasingCurve kEase(QEasingCurve::OutBack);  // grows past 1 and comes back
    const double size = kEase.valueForProgress(shareOf(m_time - icon.appearsAt, kPop));
    const double shake = (m_time - icon.refusedAt) / kShake;  // 1 = over
    // Three swings to the side in half a second, fading to nothing: a quarter of the way through,
    // the offset is 4 * -1 * 0.75 = -3.
    const double aside = shake < 1 ? 4 * std::sin(shake * 6 * M_PI) * (1 - shake) : 0;
    const QVector3D position(icon.middle + QPointF(aside, 0));
    const auto disc = [&](double radius, Shape shape, QColor colour, double alpha, double down = 0) {
        const double half = radius * size;
        m_layers.discs.addFacingCamera(position, QRectF(-half, -half - down, 2 * half, 2 * half), shape,
                                       engine::tint(colour, alpha));
    };
    disc(kRadius + 3, Shape::Puff, "#28140a", 0.8, 4);
    disc(kRadius, Shape::Disc, icon.isGrey ? "#968c82" : "#faf3e1", 0.96);
    // Later lines override earlier ones: a full building of another player gets the foreign
    // colour, and missing goods override everything.
    QColor rim("#e2921e");
    if (icon.isFull) rim = "#3e8428";
    if (icon.isForeign) rim = "#783882";
    if (icon.isGrey) rim = "#60564e";
    if (icon.isMissing) rim = "#b02822";
    disc(kRadius, engine::ring(0.2), rim, 1);

    // Each icon swings for a second and then rests, at a rhythm of its own.
    double angle = 0;
    if (!icon.isGrey && !icon.isMissing) {
        // A rhythm of 0.5 gives a period of 3.5 seconds, one of them swinging. The rhythm also
        // shifts the start, so that neighbours don't swing together.
        const double period = kSwing + 1 + 3 * icon.rhythm;
        const double sinceSwing = std::fmod(m_time + 97 * icon.rhythm, period);
        // The second sine is 0 at both ends of the swing, so the picture starts and stops without
        // a jerk.
        if (sinceSwing < kSwing) angle = 0.3 * std::sin(sinceSwing * 2 * M_PI) * std::sin(sinceSwing * M_PI);
    }
    // Turns and scales each corner around the picture's own origin, then moves it by `middle`. All
    // corners share one position on the map; `size` scales both parts, so the picture grows
    // together with its disc.
    const auto drawPicture = [&](const engine::Picture& picture, QPointF middle, double scale, double angle,
                                 double alpha) {
        const auto cosine = float(std::cos(angle) * scale * size);
        const auto sine = float(std::sin(angle) * scale * size);
        for (const engine::Picture::Point& corner : picture.corners)
            m_layers.pictures.corners.push_back({position.x(), position.y(), position.z(),
                                                 float(middle.x() * size) + corner.x * cosine - corner.y * sine,
                                                 float(middle.y() * size) + corner.x * sine + corner.y * cosine,
                                                 corner.u, corner.v, engine::tint(Qt::white, alpha), picture.texture});
    };
    drawPicture(*icon.picture, {0, icon.isMissing ? 0.0 : 3.0}, icon.isMissing ? 0.46 : 0.43, angle,
                icon.isGrey ? 0.6 : 1);
    if (icon.isMissing) {
        drawPicture(*m_picture({SpriteCollection::Icons, "IcnClosed"}), {13, -13}, 0.4, 0, 1);
        return;
    }
    m_numerals.write(m_layers.amounts, position, QPointF(0, -15) * size, 11.5 * size, icon.amount);
}
