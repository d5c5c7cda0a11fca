#include "screens/senate/map/HallView.h"

#include "engine/map/MapKeys.h"
#include "screens/senate/map/HallGround.h"

#include <algorithm>
#include <cmath>
#include <utility>

using engine::Shape;
using engine::tint;

namespace {

// pixels a step, between which seals and power fade in
constexpr double kSealsFrom = 44;
constexpr double kSealsWhole = 60;
constexpr double kDegreesPerSecond = 30;  // speed of the turning circle
// size of the glow around seats within reach, as a part of the seat's width
constexpr double kShinePart = 1.2;

const QColor kGold("#dcb14e");
const QColor kShine("#fffdf4");
const QColor kMarble("#94754a");

/// Returns the metal of the circle's rings: gold, platinum, silver, copper, iron.
QColor metalOf(const SenateNode& seat)
{
    constexpr const char* kRings[] = {"#f2c14e", "#e3eaee", "#b9c0c6", "#c7834f", "#8a7a72"};
    return seat.isInCircle() ? QColor(kRings[seat.y]) : kMarble;
}

bool isSame(const SeatLook& a, const SeatLook& b)
{
    return a.seat == b.seat && a.isTaken == b.isTaken && a.dye == b.dye && a.seal == b.seal && a.power == b.power &&
           a.isOwn == b.isOwn && a.isOpen == b.isOpen;
}

}

HallView::HallView(const Pictures& pictures, QQuickItem* parent)
    : MapCanvas(parent),
      m_seals(pictures.seal),
      m_numerals(QFont("Linux Libertine O", -1, QFont::Bold))
{
    layHall(*this, pictures.marble, pictures.chambers);
    m_ornaments = std::make_unique<HallOrnaments>(*this, pictures.icon, pictures.dyes);
    m_links = &addLayer();
    m_discs = &addLayer();
    for (Details* details : {&m_inChambers, &m_inCircle})
        *details = {&addLayer(m_seals.textures()), &addLayer(), &addLayer(m_numerals.textures())};
    engine::MapCamera& camera = moveCamera();
    camera.holdsEdges = true;
    connect(this, &MapCanvas::frame, this, &HallView::animate);
    connect(this, &MapCanvas::cameraMoved, this, &HallView::showDetails);
    auto* keys = new engine::MapKeys(*this);
    keys->zoomFully = [this](bool in) { zoomTo(in ? nearest() : farthest()); };
    keys->zoomStep = [this](bool nearer) { zoomStep(nearer); };
    connect(&m_sealsDrawn, &QTimer::timeout, this, [this] {
        if (m_seals.update()) {
            writeSeats();
            update();
        }
        if (!m_seals.isDrawing()) m_sealsDrawn.stop();
    });
}

// ---- The camera

double HallView::farthest() const
{
    return std::max(.1, std::min(width() / HallPlan::kWidth, height() / HallPlan::kHeight));
}

void HallView::geometryChange(const QRectF& now, const QRectF& before)
{
    const engine::Pose pose = camera().pose();
    const engine::Pose wanted = camera().wanted();
    const double grown = before.isEmpty() ? 1 : now.height() / before.height();
    const bool wasWhole = before.isEmpty() || pose.zoom <= camera().farthest * 1.01;
    MapCanvas::geometryChange(now, before);
    engine::MapCamera& camera = moveCamera();
    camera.farthest = farthest();
    camera.nearest = std::max(nearest(), camera.farthest);
    // The meadow around the hall fills the rest of the window.
    const double wide = std::max(HallPlan::kWidth, now.width() / camera.farthest);
    const double high = std::max(HallPlan::kHeight, now.height() / camera.farthest);
    const double middle = HallPlan::kNorth - HallPlan::kHeight / 2;
    camera.bounds = QRectF(-wide / 2, middle - high / 2, wide, high);
    camera.jumpTo({pose.target, wasWhole ? camera.farthest : pose.zoom * grown});
    if (wanted.zoom > pose.zoom * 1.01) flyTo(wanted.target, wanted.zoom * grown);  // the camera was zooming in
    showDetails();
}

void HallView::zoomTo(double step) { moveCamera().glideTo({camera().wanted().target, step}); }

/// Zooms to the next of three levels: the whole hall, seats that a finger can tap, seals that can be read.
void HallView::zoomStep(bool nearer)
{
    const double now = camera().wanted().zoom;
    std::vector<double> heights{farthest(), kMiddle * unit(), kNear * unit()};
    if (!nearer) std::ranges::reverse(heights);
    const auto next =
        std::ranges::find_if(heights, [&](double height) { return nearer ? height > now * 1.01 : height < now * .99; });
    if (next != heights.end()) zoomTo(*next);
}

void HallView::flyTo(QPointF place, double step) { moveCamera().flyTo({place, step}); }

const SenateNode* HallView::seatAt(QPointF pixel) const
{
    const QPointF at = camera().toGround(pixel);
    const SenateNode* nearest = nullptr;
    double best = 1;  // distance as a part of the seat's radius, or of a fingertip's if that is larger
    for (const SeatLook& look : m_seats) {
        const QPointF away = placeOf(*look.seat) - at;
        const double reach = std::max(HallPlan::widthOfSeat(look.seat->y) * .62, 12 / step());
        const double distance = std::hypot(away.x(), away.y()) / reach;
        if (distance < best) {
            best = distance;
            nearest = look.seat;
        }
    }
    return nearest;
}

void HallView::choose(const SenateNode* seat)
{
    if (std::exchange(m_chosen, seat) == seat) return;
    writeLinks();
    update();
}

void HallView::showRulingGod(SenateGods god)
{
    if (m_ornaments->show(god)) update();
}

// ---- The turning circle

void HallView::turnTo(double degrees, bool smoothly)
{
    m_wantedTurn = degrees;
    if (!smoothly) m_turn = degrees;
    writeSeats();
    update();
}

void HallView::animate(double seconds)
{
    if (m_turn == m_wantedTurn) return;
    const double way = m_wantedTurn - m_turn;
    const double step = kDegreesPerSecond * seconds;
    m_turn = std::abs(way) <= step ? m_wantedTurn : m_turn + std::copysign(step, way);
    writeSeats();
    Q_EMIT turned();
}

void HallView::showDetails()
{
    const double seen = std::clamp((step() / unit() - kSealsFrom) / (kSealsWhole - kSealsFrom), 0., 1.);
    m_inChambers.seals->opacity = m_inChambers.plates->opacity = m_inChambers.numbers->opacity = seen;
}

// ---- The seats

void HallView::show(std::vector<SeatLook> seats)
{
    if (std::ranges::equal(seats, m_seats, isSame)) return;
    m_seats = std::move(seats);
    const auto ownLook = std::ranges::find(m_seats, true, &SeatLook::isOwn);
    m_ownSeat = ownLook != m_seats.end() ? ownLook->seat : nullptr;
    QStringList seals;
    for (const SeatLook& look : m_seats)
        if (look.isTaken) seals << look.seal;
    m_seals.want(seals);
    if (m_seals.isDrawing()) m_sealsDrawn.start(100);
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
            writeWayUp(placeOf(*look.seat), HallPlan::widthOfSeat(look.seat->y) / 2 * kShinePart);
}

/// Draws the lines between the circle's seats, and to all seats within reach of the player's seat and of the chosen
/// one.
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
        const bool isOwnWay = m_ownSeat && (m_ownSeat == &seat || m_ownSeat == &above);
        line(above, seat, isOwnWay ? .2 : .1, isOwnWay ? kShine : QColor("#e1a930"));
    }
    for (const SenateNode* from : {m_chosen, m_ownSeat})
        for (const auto& [width, colour] : {std::pair(.14, QColor("#8a6a2c")), {.08, QColor("#f0cf86")}})
            for (const SeatLook& look : m_seats)
                if (from && !(from->isInCircle() && look.seat->isInCircle()) &&
                    HallPlan::isWithinReach(*from, *look.seat, m_turn))
                    line(*from, *look.seat, width, colour);
}

bool HallView::isWithinReach(const SenateNode& seat) const
{
    return m_ownSeat && HallPlan::isWithinReach(*m_ownSeat, seat, m_turn);
}

/// Draws an arrow before a seat that is one row up. Two rows share a step, so the floor alone doesn't show the
/// difference.
void HallView::writeWayUp(QPointF seat, double radius)
{
    const QVector2D up = -QVector2D(seat).normalized();
    const QVector2D aside(up.y(), -up.x());
    const QVector2D tip = QVector2D(seat) + up * float(radius + .25);
    const QVector2D left = tip - up * .19F - aside * .21F;
    const QVector2D right = tip - up * .19F + aside * .21F;
    for (const auto& [width, colour] : {std::pair(.2, kShine), {.11, QColor("#72204f")}}) {
        for (const QVector2D end : {left, right}) m_discs->line(QVector3D(tip), QVector3D(end), width, tint(colour));
        for (const QVector2D end : {left, tip, right}) Round::disc(*m_discs, end.toPointF(), width / 2, colour, colour);
    }
}

void HallView::writeSeat(const SeatLook& look)
{
    const QPointF at = placeOf(*look.seat);
    const double wide = HallPlan::widthOfSeat(look.seat->y);
    const double radius = wide / 2;
    const auto round = [&](double part, QColor above, QColor below) {
        Round::disc(*m_discs, at, radius * part, above, below);
    };
    if (look.isOwn || look.isOpen || isWithinReach(*look.seat)) {  // the glow of seats within reach
        const double part = look.isOwn ? 1.4 : kShinePart;
        round(part + .06, look.isOwn ? "#7a4f1d" : "#d9a93c", look.isOwn ? "#7a4f1d" : "#d9a93c");
        round(part, look.isOwn ? kGold : kShine, look.isOwn ? kGold.darker(115) : kShine);
    }
    if (!look.isTaken) {  // a free seat: a hollow in the marble
        round(.84, "#b7a585", "#b7a585");
        return round(.78, "#bfae8f", "#e2d6be");
    }
    const QColor metal = metalOf(*look.seat);
    Round::disc(*m_discs, at + QPointF(.04, -.07) * wide, radius, QColor(48, 24, 8, 64), QColor(48, 24, 8, 64));
    round(1, metal.lighter(130), metal.darker(130));
    round(look.seat->isInCircle() ? .8 : .88, look.dye.lighter(118), look.dye.darker(114));

    const Details& details = look.seat->isInCircle() ? m_inCircle : m_inChambers;
    const QRectF part = m_seals.place(look.seal);
    if (!part.isNull()) {
        const double half = .62 * radius;
        const auto corner = [&](int right, int up, double u, double v) {
            return engine::Corner{
                .x = float(at.x() + right * half), .y = float(at.y() + up * half), .u = float(u), .v = float(v)};
        };
        details.seals->quad(corner(-1, 1, part.left(), part.top()), corner(1, 1, part.right(), part.top()),
                            corner(-1, -1, part.left(), part.bottom()), corner(1, -1, part.right(), part.bottom()));
    }
    const std::string power = std::to_string(look.power);
    const QPointF foot = at - QPointF(0, radius * .94);
    const double half = .09 + .055 * double(power.size());
    const double high = .135;
    for (const auto& [grown, colour] : {std::pair(.015, QColor("#94754a")), {0., QColor("#2b1722")}}) {
        const double thick = 2 * (high + grown);
        details.plates->line(QVector3D(foot - QPointF(half, 0)), QVector3D(foot + QPointF(half, 0)), thick,
                             tint(colour));
        for (const double end : {-half, half})
            Round::disc(*details.plates, foot + QPointF(end, 0), high + grown, colour, colour);
    }
    m_numerals.write(*details.numbers, QVector3D(foot), {0, 0}, .2, power);
}
