#pragma once

#include "engine/map/Picture.h"

#include <QFont>
#include <QHash>

/// Letters as pictures, so that names can bend along a province or stand beneath a city. One font, one texture.
class Lettering {
public:
    /// All letters from the first to the last, each on a soft halo. Others leave a gap.
    Lettering(const QFont& font, QColor ink, QColor halo, char16_t first, char16_t last);

    const engine::TexturesPtr& textures() const { return m_textures; }  // of the layers to write on

    /// How high above its straight line a name runs; `part` goes from 0 at its beginning to 1 at its end.
    using Curve = std::function<double(double part)>;
    /// On the ground. `turn` is clockwise, in degrees; the gaps grow until the name is `length` long.
    void along(engine::MapLayer& layer, const QString& text, QPointF middle, double turn, double length, double height,
               const Curve& curve) const;
    /// Faces the camera, its middle so far beneath `at`. Lengths are pixels where the layer's scale says so.
    void beneath(engine::MapLayer& layer, const QString& text, QPointF at, double height, double down,
                 quint32 tint = 0xffffffff) const;
    /// Of a line of text, in heights of the font.
    double width(const QString& text) const;

private:
    struct Letter {
        std::array<engine::Picture::Point, 4> corners;  // in heights of the font, around its middle
        double advance = 0.3;
    };
    Letter letter(QChar c) const { return m_letters.value(c); }

    QHash<QChar, Letter> m_letters;
    engine::TexturesPtr m_textures;
};
