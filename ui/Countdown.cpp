#include "ui/Countdown.h"

#include "base/SetIfDifferent.h"
#include "client/Client.h"
#include "client/world/ServerClock.h"
#include "loc/Times.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"

#include <QJsonDocument>
#include <QJsonObject>

#include <algorithm>
#include <cmath>

namespace ui {
namespace {

TimeStyle styleOf(const QVariantMap& form)
{
    if (form.isEmpty()) return kShortTime;  // "1d 4h"
    TimeStyle style;
    (void)fromJson(QJsonDocument(QJsonObject::fromVariantMap(form)).toJson().toStdString(), style);
    return style;
}

}

Countdown::Countdown(QQuickItem* parent) : QQuickItem(parent)
{
    m_timer.setSingleShot(true);
    m_timer.setTimerType(Qt::PreciseTimer);
    m_timer.callOnTimeout(this, &Countdown::onTimeout);
}

double Countdown::now() const
{
    const auto* canvas = UICanvasManager::of(this);
    return canvas ? milliseconds(canvas->client.serverClock.getCurrentSystemTime()) : 0;
}

void Countdown::setUntil(double moment)
{
    m_requestedSeconds = -1;
    if (!setIfDifferent(m_until, moment)) return;
    m_hasEnded = moment <= 0;
    notify();
    schedule();
}

double Countdown::seconds() const
{
    if (m_requestedSeconds >= 0) return m_requestedSeconds;
    return m_until <= 0 ? 0 : std::max(0.0, std::ceil((m_until - now()) / 1000));
}

void Countdown::setSeconds(double seconds)
{
    if (UICanvasManager::of(this)) setUntil(now() + seconds * 1000);
    else m_requestedSeconds = std::max(0.0, seconds);
}

QString Countdown::text() const { return Text(timeOrZero(int64_t(seconds()), styleOf(m_form))); }

void Countdown::itemChange(ItemChange change, const ItemChangeData& data)
{
    QQuickItem::itemChange(change, data);
    if (change != ItemSceneChange && change != ItemVisibleHasChanged) return;
    if (m_requestedSeconds >= 0 && UICanvasManager::of(this)) setSeconds(m_requestedSeconds);
    // Templates may bind `visible` to `seconds`. A signal without a new number would then be a binding loop.
    if (seconds() != m_lastSeconds) notify();
    schedule();
}

void Countdown::notify()
{
    m_lastSeconds = seconds();
    Q_EMIT changed();
}

/// Waits until this machine's next whole second, so that all countdowns change together, or until the end if that is
/// earlier. The server's clock may run faster, and then its whole seconds aren't those of the machine.
void Countdown::schedule()
{
    m_timer.stop();
    const auto* canvas = UICanvasManager::of(this);
    if (m_hasEnded || !isVisible() || !canvas) return;
    const double untilNextSecond = 1000 - double(canvas->client.clock.machineMilliseconds() % 1000);
    m_timer.start(int(std::clamp(std::ceil(m_until - now()), 0.0, untilNextSecond)));
}

void Countdown::onTimeout()
{
    notify();
    if (m_until > now()) return schedule();
    m_hasEnded = true;
    Q_EMIT ended();
}

}
