#pragma once

#include "ui/Controls.h"

namespace ui {

/// A text over the map, on a pin of its canvas: what a building still needs, what a placement costs, what was gained.
class WorldSpaceLabel {
public:
    WorldSpaceLabel() = default;
    /// Ends with the pin.
    explicit WorldSpaceLabel(QQuickItem* pin);

    explicit operator bool() const { return bool(m_label); }

    void SetText(const Text& markup) const { m_label.set("markup", markup); }
    void SetColor(const QColor& colour) const { m_label.set("colour", colour); }
    /// A bar under the text, from 0 to 1; below 0 there is none.
    void SetFill(double part) const { m_label.set("fill", part); }
    /// Longer texts take more lines.
    void SetWidest(double width) const { m_label.set("widest", width); }
    void show(bool isShown) const { m_label.show(isShown); }

    void FadeInCanvasGroup(double seconds) const { m_label.tween("opacity", 1, seconds); }
    void FadeOutCanvasGroup(double seconds) const { m_label.tween("opacity", 0, seconds); }
    /// Rises and fades, then it is gone.
    void FloatUp() const;
    void Dispose() const;

    // The game doesn't use these yet.
    void SetFontSize(double size) const { m_label.set("fontSize", size); }
    void ShouldHaveBackground(bool isShown) const { m_label.set("hasBackground", isShown); }

private:
    Item m_label;
};

}
