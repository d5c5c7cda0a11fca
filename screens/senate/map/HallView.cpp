#include "screens/senate/map/HallView.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/Share.h"
#include "engine/map/MapKeys.h"
#include "screens/senate/map/HallGround.h"
#include "ui/Colours.h"

#include <algorithm>
#include <cmath>
#include <utility>

using engine::Shape;
using engine::tint;

namespace {

// Between these zoom levels seals and power fade in. Like kMiddle and kNear, they are for a window 1080 pixels high.
constexpr double kSealsFrom = 44;
constexpr double kSealsWhole = 60;
constexpr double kDegreesPerSecond = 30;  // speed of the turning circle
// Size of the glow around seats within reach, as a part of the seat's width
constexpr double kGlowPart = 1.2;

constexpr double kTolerance = 1.01;  // zoom levels with a smaller ratio count as equal

const QColor kOwnGlow("#dcb14e");  // around the player's seat
const QColor kGlow("#fffdf4");

}

HallView::HallView(const Pictures& pictures, QQuickItem* parent)
    : MapCanvas(parent),
      m_seals(pictures.seal),
      m_numerals(QFont(ui::kWrittenFont, ui::kAnySize, QFont::Bold))
{
    layHall(*this, pictures.marble, pictures.chambers);
    m_ornaments = std::make_unique<HallOrnaments>(*this, pictures.icon, pictures.dyes);
    m_links = &addLayer();
    m_discs = &addLayer();
    for (Details* details : {&m_inChambers, &m_inCircle})
        *details = {&addLayer(m_seals.textures()), &addLayer(), &addLayer(m_numerals.textures())};
    engine::MapCamera& camera = moveCamera();
    camera.holdsEdges = true;
    connect(this, &MapCanvas::frame, this, &HallView::turnCircle);
    connect(this, &MapCanvas::cameraMoved, this, &HallView::fadeDetails);
    auto* keys = new engine::MapKeys(*this);
    keys->zoomLevels = [this] { return std::vector{farthest(), kMiddle * windowScale(), kNear * windowScale()}; };
    m_sealPolling.callOnTimeout(this, [this] {
        if (m_seals.takeFinishedDrawing()) {
            writeSeats();
            update();
        }
        if (!m_seals.isDrawing()) m_sealPolling.stop();
    });
}

// ---- The camera

double HallView::farthest() const
{
    return std::max(0.1, std::min(width() / HallPlan::kWidth, height() / HallPlan::kHeight));
}

void HallView::geometryChange(const QRectF& newArea, const QRectF& oldArea)
{
    const engine::Pose pose = camera().pose();
    const engine::Pose wanted = camera().wanted();
    const double growth = oldArea.isEmpty() ? 1 : newArea.height() / oldArea.height();
    const bool showedAll = oldArea.isEmpty() || pose.zoom <= camera().farthest * kTolerance;
    MapCanvas::geometryChange(newArea, oldArea);
    engine::MapCamera& camera = moveCamera();
    camera.farthest = farthest();
    camera.nearest = nearest();
    // The meadow around the hall fills the rest of the window.
    const double boundsWidth = std::max(HallPlan::kWidth, newArea.width() / camera.farthest);
    const double boundsHeight = std::max(HallPlan::kHeight, newArea.height() / camera.farthest);
    const double middle = HallPlan::kNorth - HallPlan::kHeight / 2;
    camera.bounds = QRectF(-boundsWidth / 2, middle - boundsHeight / 2, boundsWidth, boundsHeight);
    camera.jumpTo({pose.target, showedAll ? camera.farthest : pose.zoom * growth});
    // If the camera was zooming in, it continues.
    if (wanted.zoom > pose.zoom * kTolerance) camera.flyTo({wanted.target, wanted.zoom * growth});
    fadeDetails();
}

void HallView::flyTo(const SenateNode& seat) { moveCamera().flyTo({placeOf(seat), kNear * windowScale()}); }

const SenateNode* HallView::seatAt(QPointF pixel) const
{
    const QPointF point = camera().toGround(pixel);
    const SeatLook* nearest = findNearest(m_seats, /*limit=*/1.0, [&](const SeatLook& look) {
        constexpr double kFingertip = 12;  // pixels
        constexpr double kReach = 0.62;    // in widths of the seat: a little beyond the edge
        const double reach = std::max(HallPlan::widthOfSeat(look.seat->y) * kReach, kFingertip / zoom());
        return engine::lengthOf(placeOf(*look.seat) - point) / reach;
    });
    return nearest ? nearest->seat : nullptr;
}

void HallView::choose(const SenateNode* seat)
{
    if (!setIfDifferent(m_chosen, seat)) return;
    writeLinks();
    update();
}

void HallView::showRulingGod(SenateGods god)
{
    if (m_ornaments->show(god)) update();
}

// ---- The turning circle

void HallView::setTurn(double degrees)
{
    m_turn = degrees;
    writeSeats();
    turnTo(degrees);
}

void HallView::turnTo(double degrees)
{
    m_wantedTurn = degrees;
    update();  // begins the frames, each of which calls turnCircle()
}

void HallView::turnCircle(double seconds)
{
    if (m_turn == m_wantedTurn) return;
    const double remaining = m_wantedTurn - m_turn;
    const double step = kDegreesPerSecond * seconds;
    m_turn = std::abs(remaining) <= step ? m_wantedTurn : m_turn + std::copysign(step, remaining);
    writeSeats();
    Q_EMIT turned();
}

void HallView::fadeDetails()
{
    const double opacity = shareOf(zoom() / windowScale() - kSealsFrom, kSealsWhole - kSealsFrom);
    for (engine::MapLayer* layer : {m_inChambers.seals, m_inChambers.plates, m_inChambers.numbers})
        layer->opacity = opacity;
}

// ---- The seats

void HallView::show(std::vector<SeatLook> seats)
{
    if (!setIfDifferent(m_seats, std::move(seats))) return;
    const auto* ownLook = findWhere(m_seats, &SeatLook::isOwn);
    m_ownSeat = ownLook ? ownLook->seat : nullptr;
    QStringList seals;
    for (const SeatLook& look : m_seats)
        if (look.isTaken) seals << look.seal;
    m_seals.want(seals);
    constexpr auto kBetweenChecks = 100ms;
    if (m_seals.isDrawing()) m_sealPolling.start(kBetweenChecks);
    writeSeats();
    update();
}

void HallView::writeSeats()
{
    m_discs->clear();
    for (const Details& details : {m_inChambers, m_inCircle})
        for (engine::MapLayer* layer : {details.seals, details.plates, details.numbers}) layer->clear();
    writeLinks();
    for (const SeatLook& look : m_seats) writeSeat(look);
    for (const SeatLook& look : m_seats)  // after all seats, so that neighbours don't hide the arrows
        if (m_ownSeat && look.seat->y < m_ownSeat->y && !look.seat->isInCircle() && isWithinReach(*look.seat))
            writeUpArrow(placeOf(*look.seat), HallPlan::widthOfSeat(look.seat->y) / 2 * kGlowPart);
}

/// Draws the lines between the circle's seats, and those from the player's seat and the chosen one to all seats within
/// their reach.
void HallView::writeLinks()
{
    m_links->clear();
    const auto line = [this](const SenateNode& from, const SenateNode& to, double width, QColor colour) {
        m_links->line(QVector3D(placeOf(from)), QVector3D(placeOf(to)), width, tint(colour));
    };
    for (const SeatLook& look : m_seats) {
        const SenateNode& seat = *look.seat;
        if (!seat.isInCircle() || seat.IsEmperor()) continue;
        const SenateNode& above = *SenateStructure::getNode(seat.moveUpNodes.front());
        const bool isOwnLink = m_ownSeat && (m_ownSeat == &seat || m_ownSeat == &above);
        if (isOwnLink) line(above, seat, 0.2, kGlow);
        else line(above, seat, 0.1, QColor("#e1a930"));
    }
    for (const SenateNode* from : {m_chosen, m_ownSeat}) {
        if (!from) continue;
        // A wide dark line, and a bright one on it
        for (const auto& [width, colour] : {std::pair(0.14, QColor("#8a6a2c")), {0.08, QColor(ui::kGold)}})
            for (const SeatLook& look : m_seats) {
                // Within the circle, the lines from ring to ring are enough.
                const bool areBothInCircle = from->isInCircle() && look.seat->isInCircle();
                if (!areBothInCircle && HallPlan::isWithinReach(*from, *look.seat, m_turn))
                    line(*from, *look.seat, width, colour);
            }
    }
}

bool HallView::isWithinReach(const SenateNode& seat) const
{
    return m_ownSeat && HallPlan::isWithinReach(*m_ownSeat, seat, m_turn);
}

/// Draws an arrow at a seat that is one row up. The two rows of a tier are equally far from the emperor, so the floor
/// alone doesn't show which one is higher.
void HallView::writeUpArrow(QPointF seat, double radius)
{
    const QVector2D up = -QVector2D(seat).normalized();
    const QVector2D aside(up.y(), -up.x());
    const QVector2D tip = QVector2D(seat) + up * float(radius + 0.25);
    const QVector2D leftEnd = tip - up * 0.19f - aside * 0.21f;
    const QVector2D rightEnd = tip - up * 0.19f + aside * 0.21f;
    for (const auto& [width, colour] : {std::pair(0.2, kGlow), {0.11, QColor(ui::kTyrian)}}) {
        for (const QVector2D end : {leftEnd, rightEnd})
            m_discs->line(QVector3D(tip), QVector3D(end), width, tint(colour));
        for (const QVector2D end : {leftEnd, tip, rightEnd})
            Round::disc(*m_discs, end.toPointF(), width / 2, colour, colour);
    }
}

/// Draws a seat like SenateSeat.qml, which is for panels.
void HallView::writeSeat(const SeatLook& look)
{
    const QPointF middle = placeOf(*look.seat);
    const double width = HallPlan::widthOfSeat(look.seat->y);
    const double radius = width / 2;
    const auto drawDisc = [&](double scale, QColor above, QColor below) {
        Round::disc(*m_discs, middle, radius * scale, above, below);
    };
    constexpr double kRim = 0.06;  // of the glow, as a part of the seat's width
    if (look.isOwn) {
        constexpr double kOwnGlowPart = 1.4;  // the player's seat glows more
        drawDisc(kOwnGlowPart + kRim, "#7a4f1d", "#7a4f1d");
        drawDisc(kOwnGlowPart, kOwnGlow, kOwnGlow.darker(115));
    } else if (look.isOpen || isWithinReach(*look.seat)) {
        drawDisc(kGlowPart + kRim, "#d9a93c", "#d9a93c");
        drawDisc(kGlowPart, kGlow, kGlow);
    }
    if (!look.isTaken) {  // a free seat: a hollow in the marble
        drawDisc(0.84, "#b7a585", "#b7a585");
        return drawDisc(0.78, "#bfae8f", "#e2d6be");
    }
    const QColor metal = ui::GetSeatMetal(look.seat->isInCircle() ? look.seat->y : -1);
    const QColor shadow(48, 24, 8, 64);
    Round::disc(*m_discs, middle + QPointF(0.04, -0.07) * width, radius, shadow, shadow);
    drawDisc(1, metal.lighter(130), metal.darker(130));
    drawDisc(look.seat->isInCircle() ? 0.8 : 0.88, look.dye.lighter(118), look.dye.darker(114));

    const Details& details = look.seat->isInCircle() ? m_inCircle : m_inChambers;
    const QRectF area = m_seals.areaOf(look.seal);
    if (!area.isNull()) {
        const QPointF halfSize(0.62 * radius, 0.62 * radius);
        layPicture(*details.seals, {middle - halfSize, middle + halfSize}, /*texture=*/0, area);
    }
    writePower(look.power, middle - QPointF(0, radius * 0.94), details);
}

/// Writes a senator's power on a plate with round ends, which is as long as the number needs.
void HallView::writePower(int power, QPointF position, const Details& details)
{
    constexpr double kNumberHeight = 0.2;
    constexpr double kPlateRadius = 0.135;
    const std::string number = std::to_string(power);
    const QPointF toEnd(0.09 + 0.055 * double(number.size()), 0);
    for (const auto& [rim, colour] : {std::pair(0.015, ui::GetSeatMetal(-1)), {0.0, QColor(ui::kDusk)}}) {
        const double radius = kPlateRadius + rim;
        details.plates->line(QVector3D(position - toEnd), QVector3D(position + toEnd), 2 * radius, tint(colour));
        for (const QPointF end : {position - toEnd, position + toEnd})
            Round::disc(*details.plates, end, radius, colour, colour);
    }
    m_numerals.write(*details.numbers, QVector3D(position), {0, 0}, kNumberHeight, number);
}
