/*
 * Keeps the picture of the hall in step with the client's data and turns taps into selections and
 * camera movements. open() creates the view when it is first needed, fits it beside the side
 * panel, fills it through refresh() and moves the camera. Until then show() only remembers the
 * wanted senator, whom open() picks up. Notices about the senate or alliances lead to refresh(),
 * which does nothing while the hall is closed. The functions for positions translate the hall's
 * places into a panel's coordinates, and moved() tells panels when to ask again.
 */
#include "screens/senate/SenateHall.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/Settings.h"
#include "base/ValueAt.h"
#include "client/Client.h"
#include "client/Notices.h"
#include "client/Things.h"
#include "client/player/ClientUserData.h"
#include "client/politics/PlayerSenate.h"
#include "loc/texts/Senate.h"
#include "screens/senate/map/HallView.h"
#include "ui/Colours.h"
#include "ui/RichText.h"
#include "ui/ShieldManager.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"
#include "ui/ways/Hud.h"
#include "ui/ways/Senate.h"

#include <QQmlEngine>

#include <cmath>

namespace {

constexpr double kDegreesPerTap = 15;  // on one of the buttons that turn the circle
constexpr const char* kRotationSetting = "SenatorTreeRotation";

/// Returns the picture that QML files load from "image://PROVIDER/NAME". Without a `size` it keeps its own.
QImage picture(const QQuickItem& item, const char* provider, const QString& name, int size = 0)
{
    QSize sizeOfFile;
    // The item must belong to a QML engine. If no provider has this name, the pointer is null and
    // the result is an empty picture. An invalid QSize() tells the provider that no size is
    // requested.
    auto* pictures = static_cast<QQuickImageProvider*>(qmlEngine(&item)->imageProvider(provider));
    return pictures ? pictures->requestImage(name, &sizeOfFile, size ? QSize(size, size) : QSize()) : QImage();
}

ui::EvenZoom zoomsOf(const HallView& view) { return {.farthest = view.farthest(), .nearest = view.nearest()}; }

}

// The canvas becomes the QObject parent. It therefore deletes the hall, and of() can find the hall
// among its children.
SenateHall::SenateHall(ui::UICanvasManager& canvas) : QObject(&canvas), m_canvas(canvas)
{
    for (const Topic topic : {Topic::Senate, Topic::Alliance})
        canvas.client.notices.listen(topic, m_lifetime, [this] { refresh(); });
}

// The item for maps may already have deleted the view as its child. The QPointer is then null, and
// deleting null does nothing.
SenateHall::~SenateHall() { delete m_view; }

SenateHall* SenateHall::of(const ui::UICanvasManager& canvas) { return canvas.findChild<SenateHall*>(); }

void SenateHall::makeView()
{
    // close() only hides the view, so later openings find it here and keep it.
    if (m_view) return;
    QQuickItem* area = m_canvas.mapArea();
    using namespace Loc::Senate;
    HallView::Pictures pictures;
    pictures.marble = picture(*area, "stone", "marble");
    pictures.icon = [area](const QString& name, int size) { return picture(*area, "icon", name, size); };
    for (const auto& name : {key_Conclave(), key_UpperChamber(), key_LowerChamber()})
        pictures.chambers << ui::Rich().capitals(ui::Text(name));
    pictures.dyes = partOfEach(kAllGods, ui::GetHouseDye);
    // The function shares ownership of the seal manager, which thus lives as long as any copy of
    // the function.
    pictures.seal = [seals = std::make_shared<ui::ShieldManager>()](const QString& design, int size) {
        QSize drawn;
        return seals->requestImage(design, &drawn, {size, size});
    };
    m_view = new HallView(pictures, area);
    // With the view as context, these connections end when it is deleted, so fitView() is not
    // called through them without a view.
    connect(area, &QQuickItem::widthChanged, m_view, [this] { fitView(); });
    connect(area, &QQuickItem::heightChanged, m_view, [this] { fitView(); });
    connect(m_view, &HallView::tapped, this, &SenateHall::tap);
    connect(m_view, &HallView::cameraMoved, this, &SenateHall::moved);
    connect(m_view, &HallView::turned, this, &SenateHall::moved);
    m_view->setTurn(m_canvas.settings.fraction(kRotationSetting, 0));
}

void SenateHall::fitView()
{
    const QQuickItem* area = m_canvas.mapArea();
    m_view->setPosition({m_sideWidth, 0});
    // The width stays at least 1 even if the panel is wider than the area: 300 pixels with 320
    // taken would otherwise give -20.
    m_view->setSize({std::max(1.0, area->width() - m_sideWidth), area->height()});
}

void SenateHall::leaveRoomAtLeft(double width)
{
    m_sideWidth = width;
    if (m_view) fitView();
}

void SenateHall::open()
{
    // This flag and the view must be in place before refresh() and show() run, since both do no
    // more than return or remember a wish without them.
    m_isOpen = true;
    makeView();
    fitView();
    m_view->setOpen(true);
    refresh();
    m_view->moveCamera().jumpTo({{}, m_view->farthest()});
    showHud();
    const Senate& senate = m_canvas.client.things.senate;
    // Taking the wish also clears it, so the next opening does not repeat it. Without a wish the
    // value is kPlayer, which is below 1 and so is no visit.
    const int64_t wantedID = std::exchange(m_wantedSenator, std::nullopt).value_or(kPlayer);
    m_isVisiting = wantedID > 0 && senate.isSeated(wantedID);
    // If the wanted senator has no seat, the camera goes to the player's own seat instead,
    // provided there is one.
    if (m_isVisiting) show(wantedID);
    else if (m_canvas.client.senate.IsUserInSenate()) show(kPlayer);
}

void SenateHall::close()
{
    // Drops the selection first, which closes the seat's panel along with the hall.
    select(kNoSeat);
    m_isOpen = false;
    if (m_view) m_view->setOpen(false);
}

void SenateHall::showHud()
{
    ui::ShownMap map;
    map.scene = SceneKind::Senate;
    map.zoom = [this] {
        // Reads the zoom that the camera is heading for, so the display shows the goal even during
        // a movement.
        return m_view ? zoomsOf(*m_view).showing(m_view->camera().wanted().zoom) : ui::ShownMap::Zoom();
    };
    map.zoomTo = [this](double step) {
        if (m_view) m_view->moveCamera().zoomTo(zoomsOf(*m_view).at(step));
    };
    // Remembers the seat for which the display was set up. refresh() compares it with the current
    // one and calls this method again when they differ.
    m_shownSeat = m_canvas.client.senate.GetMyNodeID();
    if (m_shownSeat != Senate::kNotInSenate) map.locate = [this] { show(kPlayer); };
    map.locateTexts = m_shownSeat == Senate::kInAntechamber ? "SenateUILocateInAntechamber" : "SenateUILocateInSenate";
    m_canvas.to<ui::ways::Hud>().Show(map);
}

void SenateHall::show(int64_t userID)
{
    if (!m_isOpen || !m_view) {
        m_wantedSenator = userID;
        return;
    }
    const int64_t senatorID = userID > 0 ? userID : m_canvas.client.user.userID;
    if (const SenateNode* seat = SenateStructure::getNode(m_canvas.client.things.senate.seatOf(senatorID)))
        m_view->flyTo(*seat);
    else if (userID < 1 && m_canvas.client.senate.IsUserInAntechamber())
        m_canvas.to<ui::ways::Senate>().ShowAntechamberPanel();
}

void SenateHall::refresh()
{
    if (!m_isOpen || !m_view) return;
    const Client& client = m_canvas.client;
    const Senate& senate = client.things.senate;
    const bool isWaiting = client.senate.IsUserInAntechamber() && !client.user.isWorldEnded;
    std::vector<SeatLook> seats;
    for (const SenateNode& node : SenateStructure::getAllUseableNodes()) {
        SeatLook& look = seats.emplace_back();
        look.seat = &node;
        // Set before the holder is looked up, so a taken seat can also be marked as open to a
        // waiting player.
        look.isOpen = isWaiting && SenateStructure::canMoveToNode(Senate::kInAntechamber, node.nodeID);
        const SenateEmpireData* holder = senate.find(node.nodeID);
        if (!holder) continue;
        look.isTaken = true;
        look.isOwn = holder->userID == client.user.userID;
        look.dye = ui::GetHouseDye(client.things.alliances.bannerOf(holder->allianceID));
        look.seal = ui::Text(ui::sealOf(client, holder->userID));
        // The list of senators can lag behind the player's own power.
        look.power = look.isOwn ? client.senate.GetActiveGodPower() : holder->power;
    }
    m_view->show(std::move(seats));
    if (m_shownSeat != client.senate.GetMyNodeID()) showHud();
    m_view->showRulingGod(senate.activeGod);
}

// ---- What the player does

void SenateHall::select(int nodeID)
{
    // Selecting the same seat again does nothing, so its panel is not opened twice. For kNoSeat
    // the node is null, which clears the choice in the view.
    if (!setIfDifferent(m_selected, nodeID)) return;
    if (m_view) m_view->choose(SenateStructure::getNode(nodeID));
    m_canvas.to<ui::ways::Senate>().OpenSenatePlayerUI(nodeID);
}

void SenateHall::tap(QPointF pixel)
{
    if (m_canvas.IsInCinematicMode() || m_canvas.client.user.isWorldEnded) return;
    const SenateNode* seat = m_view->seatAt(pixel);
    // From afar, a tap on a seat also brings the camera near it.
    if (seat && m_view->zoom() < HallView::kMiddle * m_view->windowScale()) m_view->flyTo(*seat);
    select(seat ? seat->nodeID : kNoSeat);
}

void SenateHall::RotateSenatorCircle(int direction)
{
    if (!m_view) return;
    // Adds to the wanted turn and not to the present one, so quick taps add up: three taps from 0
    // lead to 45 degrees even while the circle is still turning.
    m_view->turnTo(m_view->wantedTurn() + kDegreesPerTap * direction);
    // Stored as whole degrees within one full turn, so -15 is kept as 345. makeView() reads it
    // back.
    m_canvas.settings.writeNumber(kRotationSetting, wrapped(int(std::lround(m_view->wantedTurn())), 360));
}

bool SenateHall::isWithinReach(const SenateNode& seat) const
{
    const int ownSeat = m_canvas.client.senate.GetMyNodeID();
    // From a seat, reach depends on how the circle is turned at this moment, so the answer can
    // change while it turns. Without a view no seat is within reach.
    if (const SenateNode* ownNode = SenateStructure::getNode(ownSeat))
        return m_view && HallPlan::isWithinReach(*ownNode, seat, m_view->turn());
    return ownSeat == Senate::kInAntechamber && SenateStructure::canMoveToNode(ownSeat, seat.nodeID);
}

// ---- Positions

QPointF SenateHall::placeOn(const QQuickItem& panel, const SenateNode& seat) const
{
    return panel.mapFromScene(m_view ? m_view->inWindow(m_view->placeOf(seat)) : QPointF());
}

double SenateHall::stepOn(const QQuickItem& panel) const
{
    // The distance between two points one pixel apart gives the panel's scale. On a panel drawn at
    // double size it is 0.5, so at a zoom of 40 a step is 20 units long.
    const double unitsPerPixel = panel.mapFromScene({1, 0}).x() - panel.mapFromScene({0, 0}).x();
    return unitsPerPixel * (m_view ? m_view->zoom() : 1);
}

double SenateHall::widthOn(const QQuickItem& panel, const SenateNode& seat) const
{
    return stepOn(panel) * HallPlan::widthOfSeat(seat.y);
}
