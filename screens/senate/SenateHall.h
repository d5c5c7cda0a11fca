#pragma once

#include "base/Lifetime.h"
#include "model/politics/Senate.h"

#include <QObject>
#include <QPointF>
#include <QPointer>

#include <cstdint>
#include <memory>
#include <optional>

class HallView;
class QQuickItem;
struct SenateNode;

namespace ui {
class UICanvasManager;
}

/// Connects the client's data of the senate with the view of the hall: shows news there and handles taps. It lives as
/// long as the canvas; SceneSenate opens and closes it.
class SenateHall : public QObject {
    Q_OBJECT

public:
    static constexpr int64_t kPlayer = -1;  // for show(): the player of this client
    static constexpr int kNoSeat = -1;      // for select()

    explicit SenateHall(ui::UICanvasManager& canvas);
    ~SenateHall() override;

    /// Returns the canvas's hall, for the panels that lie over it.
    static SenateHall* of(const ui::UICanvasManager& canvas);

    void open();
    void close();

    /// Moves the camera to the seat of this senator or of `kPlayer`, now or when the hall opens.
    void show(int64_t userID);
    /// Returns whether the hall was opened to look at another player's seat.
    bool isVisiting() const { return m_isVisiting; }
    /// Leaves room for a panel at the left, in pixels of the window.
    void leaveRoomAtLeft(double width);

    /// Selects a seat and opens its panel. `kNoSeat` closes the panel.
    void select(int nodeID);
    int selected() const { return m_selected; }

    /// Turns the circle by one step; `direction` is 1 or -1.
    void RotateSenatorCircle(int direction);
    /// Returns whether the player can get to this seat while the circle is turned as it is now. From the antechamber
    /// only the last row is within reach.
    bool isWithinReach(const SenateNode& seat) const;

    // Positions and lengths on a panel over the hall. A step is the hall's unit of length, about as wide as a seat.
    QPointF placeOn(const QQuickItem& panel, const SenateNode& seat) const;
    double stepOn(const QQuickItem& panel) const;
    double widthOn(const QQuickItem& panel, const SenateNode& seat) const;

Q_SIGNALS:
    /// The camera has moved, or the circle has turned.
    void moved();

private:
    void makeView();
    void refresh();
    void tap(QPointF pixel);
    void showHud();
    void fitView();

    ui::UICanvasManager& m_canvas;
    QPointer<HallView> m_view;  // a child of the canvas's item for maps, which may be deleted before the canvas
    std::optional<int64_t> m_wantedSenator;  // the senator whose seat is shown when the hall opens
    double m_sideWidth = 0;                  // of the panel at the left, in pixels of the window
    int m_selected = kNoSeat;
    int m_shownSeat = Senate::kNotInSenate;  // the player's seatOf(), as the display shows it
    bool m_isOpen = false;
    bool m_isVisiting = false;
    Lifetime m_lifetime;
};
