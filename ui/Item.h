#pragma once

#include <QEasingCurve>
#include <QPointer>
#include <QQuickItem>

#include <concepts>
#include <functional>
#include <string>

namespace ui {

using Action = std::function<void()>;

/// A weak handle on one child of a template. When the child is missing or gone, every call does nothing.
class Item {
public:
    Item(QQuickItem* item = nullptr) : m_item(item) {}

    /// `path` holds exact names, separated by slashes; items without a name are looked through, so that a template may
    /// add rows and wells. A child that is missing, or lacks the property or signal it `needs`, is logged: all that one
    /// template lacks in one line. "?path": the template may leave it out.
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
    /// Ends a binding of the template on that property.
    void set(const char* property, const QVariant& value) const;
    void set(const char* property, const std::same_as<std::string> auto& text) const
    {
        set(property, QVariant(QString::fromStdString(text)));
    }
    /// Replaces the earlier action.
    void on(const char* signal, Action action) const;
    /// For a signal that tells which: "picked(int)".
    void on(const char* signal, std::function<void(int index)> action) const;
    /// The same with the click that every control makes.
    void onTapped(const char* signal, Action action) const;
    void onTapped(const char* signal, std::function<void(int index)> action) const;

    /// Tweens and waits run on the animation clock and end with the item. A new tween of a property takes the place of
    /// the running one, whose `done` is then never called.
    void tween(const char* property, const QVariant& to, double seconds, Action done = {},
               const QEasingCurve& easing = QEasingCurve::OutQuad) const;
    void stopTween(const char* property) const;
    void after(double seconds, Action action) const;
    /// Grows a little and falls back: a word that a button was heard or a dialog has changed.
    void punch(double by = 0.05, double seconds = 0.2) const;

private:
    QPointer<QQuickItem> m_item;
};

/// Of every button and toggle.
void playClick(const Item& pressed);

}
