#pragma once

#include "engine/map/MapCanvas.h"
#include "engine/map/Numerals.h"
#include "screens/senate/map/HallOrnaments.h"
#include "screens/senate/map/HallPlan.h"
#include "screens/senate/map/SealPage.h"

#include <optional>
#include <vector>

/// One seat as the player sees it.
struct SeatLook {
    const SenateNode* seat = nullptr;
    bool isTaken = false;
    QColor dye;    // of the holder's house
    QString seal;  // his design
    int power = 0;
    bool isOwn = false;
    bool isOpen = false;  // to the player, who waits for a seat
};

/// The senate's hall from above: floor, seats, seals, and the camera over them. It knows nothing of the game;
/// SenateHall tells it what to show.
class HallView : public engine::MapCanvas {
    Q_OBJECT

public:
    struct Pictures {
        QImage marble;
        QStringList chambers;  // their names: circle, upper, lower
        SealPage::Draw seal;
        HallOrnaments::DrawIcon icon;
        std::vector<QColor> dyes;  // of the seven houses
    };
    HallView(const Pictures& pictures, QQuickItem* parent);

    /// All seats, in any order. Only what differs is written anew.
    void show(std::vector<SeatLook> seats);
    /// He stands in the niche behind the emperor; the cloths of the others hang beside him.
    void showRulingGod(SenateGods god);
    /// Lines tell where one gets from there; none = from the player's own seat alone.
    void choose(const SenateNode* seat);
    /// The circle turns there, in degrees.
    void turnTo(double degrees, bool smoothly = true);
    double turn() const { return m_turn; }
    double wantedTurn() const { return m_wantedTurn; }

    QPointF placeOf(const SenateNode& seat) const { return HallPlan::placeOf(seat, m_turn); }
    /// None beside all seats.
    const SenateNode* seatAt(QPointF pixel) const;

    // A step in pixels: from the whole hall to seals that can be read.
    static constexpr double kMiddle = 50, kNear = 76;  // a finger finds its seat; seals can be read
    double farthest() const;
    double nearest() const { return 98 * unit(); }
    /// Steps are made for a window 1080 pixels high, as all that is drawn over it.
    double unit() const { return height() / 1080; }
    double step() const { return camera().pose().zoom; }
    void zoomTo(double step);
    void flyTo(QPointF place, double step);

Q_SIGNALS:
    void turned();

protected:
    void geometryChange(const QRectF& now, const QRectF& before) override;

private:
    void zoomStep(bool nearer);
    void live(double seconds);
    void writeLinks();
    void writeSeats();
    void writeSeat(const SeatLook& look);
    void writeWayUp(QPointF seat, double radius);
    /// From the player's own seat, as the circle stands now.
    bool isWithinReach(const SenateNode& seat) const;
    void showDetails();

    std::vector<SeatLook> m_seats;
    const SenateNode *m_ownSeat = nullptr, *m_chosen = nullptr;
    double m_turn = 0, m_wantedTurn = 0;
    std::unique_ptr<HallOrnaments> m_ornaments;
    SealPage m_seals;
    QTimer m_sealsDrawn;  // looks whether they are
    engine::Numerals m_numerals;
    engine::MapLayer *m_links, *m_discs;
    /// What can be read from near; in the circle from afar, too.
    struct Details {
        engine::MapLayer *seals, *plates, *numbers;
    };
    Details m_inChambers, m_inCircle;
};
