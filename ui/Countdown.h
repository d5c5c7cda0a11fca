#pragma once

#include <QQuickItem>
#include <QTimer>

namespace ui {

/// Counts down to a moment of the server's clock, for the control TimeLeft. It works only while it can be seen, and all
/// of them change in the same frame.
class Countdown : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(double until READ until WRITE setUntil NOTIFY changed)  // milliseconds, as ui/RecordValues.h has dates
    Q_PROPERTY(double seconds READ seconds WRITE setSeconds NOTIFY changed)  // that are left, never less than 0
    Q_PROPERTY(QString text READ text NOTIFY changed)
    Q_PROPERTY(QVariantMap form MEMBER m_form NOTIFY changed)  // the members of TimeStyle that differ

public:
    explicit Countdown(QQuickItem* parent = nullptr);

    double until() const { return m_until; }
    void setUntil(double moment);
    double seconds() const;
    void setSeconds(double seconds);
    QString text() const;

Q_SIGNALS:
    void changed();
    void ended();  // once for each moment

protected:
    void itemChange(ItemChange change, const ItemChangeData& data) override;

private:
    double now() const;
    void tell();
    void wait();
    void count();

    double m_until = 0;
    double m_wanted = -1;  // seconds that were given before there was a clock
    double m_told = 0;     // seconds, when it last changed
    bool m_isOver = true;
    QVariantMap m_form;
    QTimer m_timer;
};

}
