#pragma once

#include <QQmlEngine>
#include <QQuickItem>

namespace ui {

/// The root of every template: one switchboard for a whole subtree. Its alpha is the item's own opacity.
class Fader : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool interactable READ isInteractable WRITE setInteractable NOTIFY changed)  // off: taps are swallowed
    Q_PROPERTY(bool blocksInput READ blocksInput WRITE setBlocksInput NOTIFY changed)       // off: taps fall through
    Q_PROPERTY(
        bool onlyReads MEMBER m_onlyReads NOTIFY changed)  // on: only what has a true `reads` takes taps, lists scroll
    Q_PROPERTY(bool ignoresParents MEMBER m_ignoresParents NOTIFY changed)  // on: faders above cannot switch it off

public:
    explicit Fader(QQuickItem* parent = nullptr) : QQuickItem(parent) { setFiltersChildMouseEvents(true); }

    bool isInteractable() const { return m_isInteractable; }
    void setInteractable(bool on);
    bool blocksInput() const { return !clip(); }
    void setBlocksInput(bool on);

    /// Empty for a fader inside a template.
    const QString& templateName() const { return m_templateName; }
    void setTemplateName(const QString& name) { m_templateName = name; }

    /// Whether taps and keys reach `item`, as far as faders decide it.
    static bool lets(const QQuickItem* item);
    /// An item that no fader can switch off: what the guide asks for, in a panel that rests.
    static void lift(QQuickItem* item, bool isLifted);

    // Taps fall through as childMouseEventFilter() refuses them. Qt 6.4 swallows a refused touch, but seeks no child of
    // a clipping item that doesn't hold the point: so the fader also clips, holds nothing, and draws as if it didn't.
    bool contains(const QPointF& point) const override { return blocksInput() && QQuickItem::contains(point); }
    QRectF clipRect() const override;

Q_SIGNALS:
    void changed();

protected:
    bool childMouseEventFilter(QQuickItem* child, QEvent* event) override;

private:
    bool m_isInteractable = true;
    bool m_onlyReads = false;
    bool m_ignoresParents = false;
    QString m_templateName;
};

}
