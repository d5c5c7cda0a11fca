#pragma once

#include <QQuickItem>
#include <QTimer>

namespace ui {

/// Counts down to a moment of the server's clock, for the control TimeLeft. It works only while it is visible, and all
/// countdowns change in the same frame.
class Countdown : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(double until READ until WRITE setUntil NOTIFY changed)  // milliseconds, like dates in ui/RecordValues.h
    Q_PROPERTY(double seconds READ seconds WRITE setSeconds NOTIFY changed)  // seconds left, at least 0
    Q_PROPERTY(QString text READ text NOTIFY changed)
    Q_PROPERTY(QVariantMap form MEMBER m_form NOTIFY changed)  // members of a TimeStyle; empty: "1d 4h"

public:
    explicit Countdown(QQuickItem* parent = nullptr);

    double until() const { return m_until; }
    void setUntil(double moment);
    double seconds() const;
    void setSeconds(double seconds);
    QString text() const;

Q_SIGNALS:
    void changed();
    void ended();  // emitted once for each moment

protected:
    void itemChange(ItemChange change, const ItemChangeData& data) override;

private:
    double now() const;
    void notify();
    void schedule();
    void onTimeout();

    double m_until = 0;              // 0 = none
    double m_requestedSeconds = -1;  // set before there was a clock; -1 = none
    double m_lastSeconds = 0;
    bool m_hasEnded = true;  // or hasn't begun
    QVariantMap m_form;
    QTimer m_timer;
};

}
