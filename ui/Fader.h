#pragma once

#include <QQmlEngine>
#include <QQuickItem>

namespace ui {

/// The root of every QML template. It switches the input of its subtree on and off. In spite of its name it doesn't
/// fade: templates use `opacity` for that.
class Fader : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool interactable READ isInteractable WRITE setInteractable NOTIFY changed)  // false: taps are swallowed
    Q_PROPERTY(bool blocksInput READ blocksInput WRITE setBlocksInput NOTIFY changed)       // false: taps fall through
    // True: only items with `worksAfterWorldEnd` take taps, and lists scroll
    Q_PROPERTY(bool isWorldEnded MEMBER m_isWorldEnded NOTIFY changed)
    Q_PROPERTY(bool ignoresParents MEMBER m_ignoresParents NOTIFY changed)  // true: faders above can't disable it

public:
    explicit Fader(QQuickItem* parent = nullptr) : QQuickItem(parent) { setFiltersChildMouseEvents(true); }

    bool isInteractable() const { return m_isInteractable; }
    void setInteractable(bool isInteractable);
    bool blocksInput() const { return m_blocksInput; }
    void setBlocksInput(bool blocksInput);

    /// Returns the template's name; empty for a fader within a template.
    const QString& templateName() const { return m_templateName; }
    void setTemplateName(const QString& name) { m_templateName = name; }

    /// Returns whether all faders above let taps and keys reach `item`.
    static bool isInputAllowed(const QQuickItem* item);
    /// Exempts an item from all faders: the tutorial's target in a disabled panel.
    static void setExempt(QQuickItem* item, bool isExempt);
    /// Lets the window handle a turn of the mouse wheel, which passes all faders that let taps fall through.
    static void deliverWheel(QQuickWindow& window, QEvent& turn);

    /// A fader that lets taps fall through contains no point.
    bool contains(const QPointF& point) const override { return m_blocksInput && QQuickItem::contains(point); }
    QRectF clipRect() const override;

Q_SIGNALS:
    void changed();

protected:
    bool childMouseEventFilter(QQuickItem* child, QEvent* event) override;

private:
    bool m_isInteractable = true;
    bool m_blocksInput = true;
    bool m_isWorldEnded = false;
    bool m_ignoresParents = false;
    QString m_templateName;
};

}
