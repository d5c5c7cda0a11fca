#pragma once

#include "engine/map/MapCanvas.h"
#include "engine/map/Numerals.h"
#include "screens/senate/map/HallOrnaments.h"
#include "screens/senate/map/HallPlan.h"
#include "screens/senate/map/SealPage.h"

#include <algorithm>
#include <optional>
#include <vector>

/// One seat as the player sees it.
struct SeatLook {
    const SenateNode* seat = nullptr;
    bool isTaken = false;
    QColor dye;    // of the holder's house
    QString seal;  // design of the holder's seal
    int power = 0;
    bool isOwn = false;
    bool isOpen = false;  // the player waits for a seat and may take this one
    bool operator==(const SeatLook&) const = default;
};

/// The senate's hall from above: floor, seats, seals, and the camera over them. It knows nothing of the game;
/// SenateHall tells it what to show.
class HallView : public engine::MapCanvas {
    Q_OBJECT

public:
    struct Pictures {
        QImage marble;
        QStringList chambers;  // names of the circle, the upper and the lower chamber, in capitals
        SealPage::Draw seal;
        HallOrnaments::DrawIcon icon;
        std::vector<QColor> dyes;  // colours of the seven gods' houses
    };
    HallView(const Pictures& pictures, QQuickItem* parent);

    /// Shows these seats, in any order. Does nothing if they are the same as before.
    void show(std::vector<SeatLook> seats);
    /// Shows the ruling god in the niche behind the emperor, and the banners of the others beside it.
    void showRulingGod(SenateGods god);
    /// Draws lines to all seats within reach of this one, besides those of the player's own seat. nullptr = none.
    void choose(const SenateNode* seat);
    /// Shows the circle at this angle at once.
    void setTurn(double degrees);
    /// Turns the circle slowly to this angle.
    void turnTo(double degrees);
    double turn() const { return m_turn; }
    double wantedTurn() const { return m_wantedTurn; }

    QPointF placeOf(const SenateNode& seat) const { return HallPlan::placeOf(seat, m_turn); }
    /// Returns the seat that a tap at this point means, or nullptr.
    const SenateNode* seatAt(QPointF pixel) const;

    // Zoom levels, in pixels per step of the floor. The constants are for a window 1080 pixels high: multiply them by
    // windowScale() for the actual window.
    static constexpr double kMiddle = 50;  // a finger can tap a seat
    static constexpr double kNear = 76;    // seals can be read
    static constexpr double kNearest = 98;
    double farthest() const;
    /// Always greater than farthest(), even in a window without height.
    double nearest() const { return std::max(farthest() * 1.01, kNearest * windowScale()); }
    double windowScale() const { return height() / 1080; }
    double zoom() const { return camera().pose().zoom; }
    /// Brings the camera so near to a seat that its seal can be read.
    void flyTo(const SenateNode& seat);

Q_SIGNALS:
    void turned();

protected:
    void geometryChange(const QRectF& newArea, const QRectF& oldArea) override;

private:
    /// Layers that fade in when the camera is near; in the circle they are always visible.
    struct Details {
        engine::MapLayer* seals;
        engine::MapLayer* plates;
        engine::MapLayer* numbers;
    };

    /// Turns the circle towards the wanted angle, as far as it gets in this time.
    void turnCircle(double seconds);
    void writeLinks();
    void writeSeats();
    void writeSeat(const SeatLook& look);
    void writePower(int power, QPointF position, const Details& details);
    void writeUpArrow(QPointF seat, double radius);
    /// Returns whether a seat is within reach of the player's own one, as the circle stands now.
    bool isWithinReach(const SenateNode& seat) const;
    /// Makes the details of the chambers as visible as the zoom level asks for.
    void fadeDetails();

    std::vector<SeatLook> m_seats;
    const SenateNode* m_ownSeat = nullptr;
    const SenateNode* m_chosen = nullptr;
    double m_turn = 0;
    double m_wantedTurn = 0;
    std::unique_ptr<HallOrnaments> m_ornaments;
    SealPage m_seals;
    QTimer m_sealPolling;  // checks whether seals drawn in the background are finished
    engine::Numerals m_numerals;
    engine::MapLayer* m_links;
    engine::MapLayer* m_discs;
    Details m_inChambers;
    Details m_inCircle;
};
