#pragma once

#include "engine/map/Picture.h"

#include <QFont>
#include <QHash>

/// Letters as pictures in one texture, for names that follow a curve or stand below a place.
class Lettering {
public:
    /// Draws all letters from `first` to `last`, each with a soft halo. Any other letter leaves a gap.
    Lettering(const QFont& font, QColor ink, QColor halo, char16_t first, char16_t last);

    const engine::TexturesPtr& textures() const { return m_textures; }  // for the layers to write on

    /// Returns how far a letter is moved up. `fraction` is its place in the name, from 0 to 1.
    using Curve = std::function<double(double fraction)>;
    /// Writes a name on the ground, along a curve. `turn` is clockwise, in degrees; the gaps widen until the name has
    /// its `length`.
    void writeOnGround(engine::MapLayer& layer, const QString& text, QPointF middle, double turn, double length,
                       double height, const Curve& curve) const;
    /// Writes a name that faces the camera, its middle `down` below `position`. `height` and `down` are multiplied by
    /// the layer's scale: if that is the size of a pixel, they are pixels.
    void writeFacing(engine::MapLayer& layer, const QString& text, QPointF position, double height, double down,
                     quint32 tint) const;
    /// Returns a text's width relative to the font's height.
    double width(const QString& text) const;

private:
    struct Letter {
        engine::Picture picture;  // around its middle, relative to the font's height
        double advance = 0.3;
    };
    Letter letter(QChar c) const { return m_letters.value(c); }

    QHash<QChar, Letter> m_letters;
    engine::TexturesPtr m_textures;
};
