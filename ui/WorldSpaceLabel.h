#pragma once

#include "ui/Controls.h"

namespace ui {

/// A text at a pin of a map (see engine::MapPin), such as the needs of a building, a price or a gain.
class WorldSpaceLabel {
public:
    WorldSpaceLabel() = default;
    /// The label is deleted with the pin.
    explicit WorldSpaceLabel(QQuickItem* pin);

    explicit operator bool() const { return bool(m_label); }

    void SetText(const Text& markup) const { m_label.set("markup", markup); }
    void SetColor(const QColor& colour) const { m_label.set("color", colour); }
    /// Sets a bar below the text, from 0 to 1; values below 0 hide it.
    void SetFill(double fill) const { m_label.set("fill", fill); }
    /// Sets the greatest width; longer texts get more lines.
    void SetMaxWidth(double width) const { m_label.set("maxWidth", width); }
    /// Returns how far the label reaches above its pin, in pixels.
    double height() const { return m_label.value("textHeight").toDouble() * m_label.get()->scale(); }
    /// Returns the area of the window that the text covers.
    QRectF area() const { return m_label.get()->mapRectToScene(m_label.get()->childrenRect()); }
    void show(bool isShown) const { m_label.show(isShown); }

    void FadeInCanvasGroup(Seconds duration) const { m_label.tween("opacity", 1, duration); }
    void FadeOutCanvasGroup(Seconds duration) const { m_label.tween("opacity", 0, duration); }
    /// Lets the text rise for four seconds, in units of the canvas, and fade meanwhile. Then deletes it.
    void FloatUp(double rise = 200, Seconds timeUntilFading = 0s, Seconds fadeTime = 2s) const;
    void Dispose() const;

    // Unused part of the agreed interface:
    void SetFontSize(double size) const { m_label.set("textSize", size); }
    void ShouldHaveBackground(bool isShown) const { m_label.set("hasBackground", isShown); }

private:
    Item m_label;
};

}
