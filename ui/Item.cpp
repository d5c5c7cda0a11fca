#include "ui/Item.h"

#include "base/Log.h"
#include "ui/Fader.h"

#include <QPropertyAnimation>
#include <QQmlProperty>
#include <QSequentialAnimationGroup>
#include <QTimer>

#include <utility>

namespace ui {
namespace {

/// Finds the item with this name among the children, or else among the descendants of children without a name.
QQuickItem* child(const QQuickItem* parent, const QString& name)
{
    const auto children = parent->childItems();
    for (auto* item : children)
        if (item->objectName() == name) return item;
    for (auto* item : children)
        if (item->objectName().isEmpty())
            if (auto* found = child(item, name)) return found;
    return nullptr;
}

bool hasMember(const QQuickItem* item, const char* propertyOrSignal)
{
    const auto* meta = item->metaObject();
    return meta->indexOfProperty(propertyOrSignal) >= 0 || meta->indexOfSignal(propertyOrSignal) >= 0;
}

QString templateOf(const QQuickItem* item)
{
    for (; item; item = item->parentItem())
        if (const auto* fader = qobject_cast<const Fader*>(item); fader && !fader->templateName().isEmpty())
            return fader->templateName();
    return "a template";
}

/// Logs faults of a template. A panel looks up all its children at once, so they are collected and written in one line.
void report(const QQuickItem* item, const QString& fault)
{
    static QMap<QString, QStringList> faults;  // by template
    if (faults.isEmpty())
        QTimer::singleShot(0, [] {
            for (const auto& [name, children] : std::exchange(faults, {}).asKeyValueRange())
                logOnce(LogLevel::Warning, (name + " lacks: " + children.join(", ")).toStdString());
        });
    faults[templateOf(item)] << fault;
}

}

/// Connects a signal to the latest action.
class Relay : public QObject {
    Q_OBJECT
public:
    using QObject::QObject;
    std::function<void(int)> action;
    Q_SLOT void run(int index = 0)
    {
        if (const auto copy = action) copy(index);  // a copy, since the action may replace itself
    }
};

Item::Item(const Item& from, const char* path, const char* needs)
{
    QQuickItem* item = from.get();
    if (!item) return;  // the missing parent has been reported already
    const bool isOptional = *path == '?';
    const QString names(isOptional ? path + 1 : path);
    for (const auto& name : names.split('/', Qt::SkipEmptyParts))
        if (item) item = child(item, name);
    if (!item) {
        if (!isOptional) report(from.get(), names);
    } else if (needs && !hasMember(item, needs)) {
        report(from.get(), names + QString(" (has no %1)").arg(needs));
    } else {
        m_item = item;
    }
}

QVariant Item::value(const char* property) const { return m_item ? m_item->property(property) : QVariant(); }

void Item::set(const char* property, const QVariant& value) const
{
    if (m_item && !QQmlProperty::write(m_item, property, value))  // unlike setProperty, this ends a binding
        report(m_item, QString("%1 (takes no %2)").arg(m_item->objectName(), property));
}

void Item::on(const char* signal, Action action) const
{
    on(signal, action ? [action = std::move(action)](int) { action(); } : std::function<void(int)>());
}

void Item::on(const char* signal, std::function<void(int)> action) const
{
    if (!m_item) return;
    const auto name = QString("on ") + signal;
    auto* relay = m_item->findChild<Relay*>(name, Qt::FindDirectChildrenOnly);
    if (!relay) {
        const auto* meta = m_item->metaObject();
        const int index = meta->indexOfSignal(signal);
        if (index < 0) return report(m_item, QString("%1 (has no %2)").arg(m_item->objectName(), signal));
        relay = new Relay(m_item);
        relay->setObjectName(name);
        const auto method = meta->method(index);
        const bool hasIndex = method.parameterCount() == 1 && method.parameterType(0) == QMetaType::Int;
        const char* slot = hasIndex ? "run(int)" : "run()";
        QObject::connect(m_item, method, relay, relay->metaObject()->method(relay->metaObject()->indexOfSlot(slot)));
    }
    relay->action = std::move(action);
}

void Item::onTapped(const char* signal, Action action) const
{
    if (!action) return on(signal, Action());
    on(signal, [action = std::move(action), item = *this] {
        playClick(item);
        action();
    });
}

void Item::onTapped(const char* signal, std::function<void(int)> action) const
{
    on(signal, [action = std::move(action), item = *this](int index) {
        playClick(item);
        action(index);
    });
}

void Item::stopTween(const char* property) const
{
    if (!m_item) return;
    const auto name = QString("tween ") + property;
    if (auto* running = m_item->findChild<QPropertyAnimation*>(name, Qt::FindDirectChildrenOnly)) {
        running->setObjectName({});  // Qt deletes the animation only later: it must not be found again until then
        running->stop();
    }
}

void Item::tween(const char* property, const QVariant& endValue, Seconds duration, Action then,
                 const QEasingCurve& easing) const
{
    if (!m_item) return;
    stopTween(property);
    auto* tween = new QPropertyAnimation(m_item, property, m_item);
    tween->setObjectName(QString("tween ") + property);
    tween->setEndValue(endValue);
    tween->setDuration(int(duration / 1ms));
    tween->setEasingCurve(easing);
    if (then) QObject::connect(tween, &QAbstractAnimation::finished, m_item, then);
    tween->start(QAbstractAnimation::DeleteWhenStopped);
}

void Item::after(Seconds pause, Action action) const
{
    if (m_item) QTimer::singleShot(int(pause / 1ms), m_item.get(), std::move(action));
}

void Item::punch(double growth, Seconds duration) const
{
    if (!m_item || m_item->findChild<QSequentialAnimationGroup*>("punch", Qt::FindDirectChildrenOnly)) return;
    const double normalScale = m_item->scale();
    auto* growAndShrink = new QSequentialAnimationGroup(m_item);
    growAndShrink->setObjectName("punch");
    for (const double scale : {normalScale + growth, normalScale}) {
        auto* phase = new QPropertyAnimation(m_item, "scale");
        phase->setEndValue(scale);
        phase->setDuration(int(duration / 2ms));
        phase->setEasingCurve(scale == normalScale ? QEasingCurve::InOutSine : QEasingCurve::OutQuad);
        growAndShrink->addAnimation(phase);
    }
    growAndShrink->start(QAbstractAnimation::DeleteWhenStopped);
}

}

#include "Item.moc"
