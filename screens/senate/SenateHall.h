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
struct SenateNode;

namespace ui {
class UICanvasManager;
}

/// Joins what the client knows of the senate with its picture: news goes there, taps come back. It lives as long as the
/// canvas; SceneSenate opens and closes it.
class SenateHall : public QObject {
    Q_OBJECT

public:
    explicit SenateHall(ui::UICanvasManager& canvas);
    ~SenateHall() override;

    /// The canvas's own, for panels of the hall.
    static SenateHall* of(const ui::UICanvasManager& canvas);

    void open();
    void close();

    /// His seat is in the middle when the hall opens; when it is open, the camera goes there. -1 = the player's own.
    void show(int64_t userID);
    /// It was opened to look at somebody else's seat.
    bool isVisiting() const { return m_isVisiting; }
    /// So that a panel can stand at the left; in pixels of the window.
    void leaveRoom(double left);

    /// -1 = none. It opens the seat's panel, or closes it.
    void select(int nodeID);
    int selected() const { return m_selected; }

    /// The circle by a step, as its buttons say: 1 or -1.
    void RotateSenatorCircle(int direction);
    /// The player reaches it on the floor, as the circle stands now; who waits reaches the last row.
    bool isWithinReach(const SenateNode& seat) const;

    /// In the window. A step of the floor is about as wide as a seat.
    QPointF placeOnCanvas(const SenateNode& seat) const;
    double stepOnCanvas() const;
    double widthOnCanvas(const SenateNode& seat) const;

Q_SIGNALS:
    /// The camera, or the circle.
    void moved();

private:
    void makeView();
    void refresh();
    void tap(QPointF pixel);
    void showHud();
    void fill();

    ui::UICanvasManager& m_canvas;
    QPointer<HallView> m_view;      // on the canvas's place for maps; the window may end before the canvas
    std::optional<int64_t> m_next;  // whom to begin with
    double m_left = 0;
    int m_selected = -1;
    int m_place = Senate::kHasNoPlace;  // of the player, as the display knows it
    bool m_isOpen = false, m_isVisiting = false;
    Lifetime m_lifetime;
};
