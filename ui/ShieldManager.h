#pragma once

#include "model/records/Shields.h"
#include "model/rules/SkinEnums.h"

#include <QCache>
#include <QColor>
#include <QQuickImageProvider>

#include <map>
#include <memory>

class QSvgRenderer;

namespace ui {

/// Draws players' seals in any size, and keeps them: image://seal/DESIGN. A design is either a seal's bytes as
/// hexadecimal digits, see designOf, or a description: "Eagle #72204f #f0cf86 3" is an emblem, the colours of
/// background and emblem, and the number of the surround. A fifth word is the surround's colour; "-" leaves a part out.
class ShieldManager : public QQuickImageProvider {
public:
    ShieldManager();
    ~ShieldManager() override;

    QImage requestImage(const QString& id, QSize* size, const QSize& wanted) override;

private:
    struct Layer {
        QString file;  // in assets/icons/Seals
        QColor colour;
        double relativeWidth = 1;  // width divided by the width of the seal
        int rotation = 0;          // degrees
        int xFlip = 1;             // -1 = mirrored
        int yFlip = 1;
        int xOffset = 0;  // in pixels; doesn't grow with the seal
        int yOffset = 0;
    };
    struct Layers {
        QColor background;           // invalid = the seal has none
        std::vector<Layer> emblems;  // `charges` of the record
        Layer surround;
    };

    static Layers layersOf(const QString& design);
    static Layers layersOfDescription(const QString& description);
    QImage draw(const QString& design, int side);
    /// Draws a layer. `isWithin`: only on pixels that aren't empty.
    void draw(const Layer& layer, QImage& seal, bool isWithin);

    std::map<QString, std::unique_ptr<QSvgRenderer>> m_shapes;
    QCache<QString, QImage> m_drawn{16 * 1024};  // in kilobytes
};

/// Returns the seal that is shown for players who haven't drawn one.
ShieldDefinition defaultSeal();
/// Returns the seal that a server has sent as bytes. Damaged ones, or none, give the default seal.
ShieldDefinition readSeal(const Bytes& bytes);

QString designOf(const ShieldDefinition& seal);
inline QString designOf(const Bytes& seal) { return designOf(readSeal(seal)); }

/// Returns the colour with this number; black for unknown ones.
QColor getColour(int colour);

}
