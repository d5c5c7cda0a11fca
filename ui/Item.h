#pragma once

#include <QEasingCurve>
#include <QPointer>
#include <QQuickItem>

#include <chrono>
#include <concepts>
#include <functional>
#include <string>

namespace ui {

using Action = std::function<void()>;

using Seconds = std::chrono::duration<double>;
using namespace std::chrono_literals;  // for arguments such as .5s

/// A weak reference to a child of a QML template. If the child is missing or deleted, all calls do nothing.
class Item {
public:
    Item(QQuickItem* item = nullptr) : m_item(item) {}

    /// Finds a child. `path` contains exact names, separated by slashes. Items without a name between them are skipped,
    /// so that a template may wrap its children in rows and frames. A child that is missing, or lacks the property or
    /// signal in `needs`, is logged, with one line for each template. "?path" marks an optional child.
    Item(const Item& from, const char* path, const char* needs = nullptr);

    explicit operator bool() const { return m_item; }
    QQuickItem* get() const { return m_item; }

    void show(bool isVisible = true) const
    {
        if (m_item) m_item->setVisible(isVisible);
    }
    void hide() const { show(false); }
    void enable(bool isEnabled = true) const
    {
        if (m_item) m_item->setEnabled(isEnabled);
    }
    bool isShown() const { return m_item && m_item->isVisible(); }
    void focus(Qt::FocusReason reason = Qt::OtherFocusReason) const
    {
        if (m_item) m_item->forceActiveFocus(reason);
    }

    QVariant value(const char* property) const;
    /// Sets a property and ends its binding in the template.
    void set(const char* property, const QVariant& value) const;
    void set(const char* property, const std::same_as<std::string> auto& text) const
    {
        set(property, QVariant(QString::fromStdString(text)));
    }
    /// Leaves an equal list as it is: setting it would build the items of its view anew and close an open hint.
    template <class List> void setIfDifferent(const char* property, const List& list) const
    {
        if (value(property).value<List>() != list) set(property, list);
    }
    /// Calls a function of the template, or emits a signal without arguments.
    template <class... Values> void call(const char* function, const Values&... values) const
    {
        QMetaObject::invokeMethod(get(), function, Q_ARG(QVariant, QVariant(values))...);
    }
    /// Runs the action whenever the item emits this signal. It replaces the action that was set before. For taps, use
    /// onTapped().
    void on(const char* signal, Action action) const;
    /// The same for a signal with an index, such as "chosen(int)".
    void on(const char* signal, std::function<void(int index)> action) const;
    /// Like on(), but each time the sound of a click is played first.
    void onTapped(const char* signal, Action action) const;
    void onTapped(const char* signal, std::function<void(int index)> action) const;

    /// Starts an animation. Animations and delays end with the item. A new animation of the same property replaces the
    /// running one, whose `then` isn't called.
    void tween(const char* property, const QVariant& endValue, Seconds duration, Action then = {},
               const QEasingCurve& easing = QEasingCurve::OutQuad) const;
    void stopTween(const char* property) const;
    void after(Seconds pause, Action action) const;
    /// Grows for a moment, to show that a button was pressed or that a dialog has changed. `growth` is added to the
    /// scale.
    void punch(double growth = 0.05, Seconds duration = 0.2s) const;

private:
    QPointer<QQuickItem> m_item;
};

/// Plays the sound of buttons and toggles.
void playClick(const Item& pressed);

}
