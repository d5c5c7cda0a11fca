#include "screens/senate/SenateHall.h"

#include "base/Settings.h"
#include "client/Client.h"
#include "client/Notices.h"
#include "client/Things.h"
#include "client/player/ClientUserData.h"
#include "client/politics/PlayerSenate.h"
#include "loc/texts/Senate.h"
#include "screens/senate/map/HallView.h"
#include "ui/Colours.h"
#include "ui/ShieldManager.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"
#include "ui/ways/Hud.h"
#include "ui/ways/Senate.h"

#include <QQmlEngine>

#include <cmath>

namespace {

constexpr double kZoomSteps = 100;  // range of the display's slider
constexpr double kDegreesOfTurn = 15;
constexpr const char* kRotation = "SenatorTreeRotation";

/// Returns the picture that templates load from "image://PROVIDER/NAME".
QImage picture(const QQuickItem& item, const char* provider, const QString& name, int wanted = 0)
{
    QSize size;
    auto* pictures = static_cast<QQuickImageProvider*>(qmlEngine(&item)->imageProvider(provider));
    return pictures ? pictures->requestImage(name, &size, wanted ? QSize(wanted, wanted) : QSize()) : QImage();
}

}

SenateHall::SenateHall(ui::UICanvasManager& canvas) : QObject(&canvas), m_canvas(canvas)
{
    for (const Topic topic : {Topic::Senate, Topic::Alliance})
        canvas.client.notices.listen(topic, m_lifetime, [this] { refresh(); });
}

SenateHall::~SenateHall() { delete m_view; }

SenateHall* SenateHall::of(const ui::UICanvasManager& canvas) { return canvas.findChild<SenateHall*>(); }

void SenateHall::makeView()
{
    if (m_view) return;
    QQuickItem* place = m_canvas.behind();
    using namespace Loc::Senate;
    HallView::Pictures pictures;
    pictures.marble = picture(*place, "stone", "marble");
    pictures.icon = [place](const QString& name, int size) { return picture(*place, "icon", name, size); };
    for (const auto& name : {key_Conclave(), key_UpperChamber(), key_LowerChamber()})
        pictures.chambers << QString::fromStdString(name);
    for (int house = 0; house < toInt(SenateGods::none); ++house)
        pictures.dyes.push_back(ui::GetHouseDye(SenateGods(house)));
    pictures.seal = [seals = std::make_shared<ui::ShieldManager>()](const QString& design, int size) {
        QSize drawn;
        return seals->requestImage(design, &drawn, {size, size});
    };
    m_view = new HallView(pictures, place);
    connect(place, &QQuickItem::widthChanged, m_view, [this] { fill(); });
    connect(place, &QQuickItem::heightChanged, m_view, [this] { fill(); });
    connect(m_view, &HallView::tapped, this, &SenateHall::tap);
    connect(m_view, &HallView::cameraMoved, this, &SenateHall::moved);
    connect(m_view, &HallView::turned, this, &SenateHall::moved);
    m_view->turnTo(m_canvas.settings.fraction(kRotation, 0), false);
}

void SenateHall::fill()
{
    const QQuickItem* place = m_canvas.behind();
    m_view->setPosition({m_left, 0});
    m_view->setSize({std::max(1., place->width() - m_left), place->height()});
}

void SenateHall::leaveRoom(double left)
{
    m_left = left;
    if (m_view) fill();
}

void SenateHall::open()
{
    m_isOpen = true;
    makeView();
    fill();
    m_view->setOpen(true);
    refresh();
    m_view->moveCamera().jumpTo({{}, m_view->farthest()});
    showHud();
    const Senate& senate = m_canvas.client.things.senate;
    const int64_t first = std::exchange(m_firstSenator, std::nullopt).value_or(-1);
    m_isVisiting = first > 0 && senate.isSeated(first);
    if (m_isVisiting || senate.isSeated(m_canvas.client.user.userID)) show(m_isVisiting ? first : -1);
}

void SenateHall::close()
{
    select(-1);
    m_isOpen = false;
    if (m_view) m_view->setOpen(false);
}

void SenateHall::showHud()
{
    const auto toSlider = [this](double step) {
        const double far = m_view->farthest();
        return kZoomSteps * std::log(step / far) / std::log(std::max(far * 1.01, m_view->nearest()) / far);
    };
    ui::MapOnShow map;
    map.scene = SceneKind::Senate;
    map.zoom = [this, toSlider] {
        return ui::MapOnShow::Zoom{0, kZoomSteps, m_view ? toSlider(m_view->camera().wanted().zoom) : 0};
    };
    map.zoomTo = [this](double zoom) {
        if (!m_view) return;
        const double far = m_view->farthest();
        m_view->zoomTo(far * std::pow(std::max(far * 1.01, m_view->nearest()) / far, zoom / kZoomSteps));
    };
    m_place = m_canvas.client.things.senate.seatOf(m_canvas.client.user.userID);
    if (m_place != Senate::kNotInSenate) map.locate = [this] { show(-1); };
    map.locateTexts = m_place == Senate::kInAntechamber ? "SenateUILocateInAntechamber" : "SenateUILocateInSenate";
    m_canvas.to<ui::ways::Hud>().Show(map);
}

void SenateHall::show(int64_t userID)
{
    if (!m_isOpen || !m_view) {
        m_firstSenator = userID;
        return;
    }
    const int64_t senatorID = userID > 0 ? userID : m_canvas.client.user.userID;
    if (const SenateNode* seat = SenateStructure::getNode(m_canvas.client.things.senate.seatOf(senatorID)))
        m_view->flyTo(m_view->placeOf(*seat), HallView::kNear * m_view->unit());
    else if (userID <= 0 && m_canvas.client.senate.IsUserInAntechamber())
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
        look.isOpen = isWaiting && SenateStructure::canMoveToNode(Senate::kInAntechamber, node.nodeID);
        const SenateEmpireData* held = senate.find(node.nodeID);
        if (!held) continue;
        look.isTaken = true;
        look.isOwn = held->userID == client.user.userID;
        look.dye =
            ui::GetHouseDye(held->allianceID > 0 ? client.things.alliances.houseOf(held->allianceID) : SenateGods(-1));
        look.seal = QString::fromStdString(ui::sealOf(client, held->userID));
        look.power = look.isOwn ? client.senate.GetActiveGodPower() : held->power;
    }
    m_view->show(std::move(seats));
    if (m_place != senate.seatOf(client.user.userID)) showHud();
    m_view->showRulingGod(senate.activeGod);
}

// ---- What the player does

void SenateHall::select(int nodeID)
{
    if (std::exchange(m_selected, nodeID) == nodeID) return;
    if (m_view) m_view->choose(SenateStructure::getNode(nodeID));
    m_canvas.to<ui::ways::Senate>().OpenSenatePlayerUI(nodeID);
}

void SenateHall::tap(QPointF pixel)
{
    if (m_canvas.IsInCinematicMode() || m_canvas.client.user.isWorldEnded) return;
    const SenateNode* seat = m_view->seatAt(pixel);
    if (seat && m_view->step() < HallView::kMiddle * m_view->unit())
        m_view->flyTo(m_view->placeOf(*seat), HallView::kNear * m_view->unit());
    select(seat ? seat->nodeID : -1);
}

void SenateHall::RotateSenatorCircle(int direction)
{
    if (!m_view) return;
    m_view->turnTo(m_view->wantedTurn() + kDegreesOfTurn * direction);
    const int angle = int(std::lround(m_view->wantedTurn())) % 360;
    m_canvas.settings.write(kRotation, std::to_string(angle < 0 ? angle + 360 : angle));
}

bool SenateHall::isWithinReach(const SenateNode& seat) const
{
    const int place = m_canvas.client.things.senate.seatOf(m_canvas.client.user.userID);
    const SenateNode* held = SenateStructure::getNode(place);
    if (held) return m_view && HallPlan::isWithinReach(*held, seat, m_view->turn());
    return place == Senate::kInAntechamber && SenateStructure::canMoveToNode(place, seat.nodeID);
}

// ---- Positions

QPointF SenateHall::placeOnCanvas(const SenateNode& seat) const
{
    return m_view ? m_view->mapToScene(m_view->camera().toScreen(m_view->placeOf(seat))) : QPointF();
}

double SenateHall::stepOnCanvas() const { return m_view ? m_view->step() : 1; }
double SenateHall::widthOnCanvas(const SenateNode& seat) const
{
    return stepOnCanvas() * HallPlan::widthOfSeat(seat.y);
}
