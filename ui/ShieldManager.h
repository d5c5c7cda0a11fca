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

/// Draws players' seals and keeps what it drew: image://seal/DESIGN at the size that is asked for. A design is a
/// seal's bytes in hexadecimal digits, see designOf, or is told in words: "Eagle #72204f #f0cf86 3" is a sign on its
/// field, in its ink, within ring 3. A fifth word is the ring's own colour; "-" leaves a part out.
class ShieldManager : public QQuickImageProvider {
public:
    ShieldManager();
    ~ShieldManager() override;

    QImage requestImage(const QString& id, QSize* size, const QSize& wanted) override;

private:
    struct Layer {
        QString file;  // of assets/icons/Seals
        QColor colour;
        double part = 1;  // of the seal's width that it fills
        int rotation = 0, xFlip = 1, yFlip = 1, xOffset = 0, yOffset = 0;
    };
    struct Layers {
        QColor field;  // none where it isn't valid
        std::vector<Layer> signs;
        Layer surround;
    };

    static Layers layersOf(const QString& design);
    /// `isWithin`: only where there is something already.
    void draw(const Layer& layer, QImage& seal, bool isWithin);

    std::map<QString, std::unique_ptr<QSvgRenderer>> m_shapes;
    QCache<QString, QImage> m_drawn{16 * 1024};  // kilobytes
};

/// What is shown of who has drawn none.
ShieldDefinition sealOfNobody();

QString designOf(const ShieldDefinition& seal);
/// The same from the bytes that a server told: the seal of who has none when they are damaged.
QString designOf(const Bytes& seal);

/// Black for a number that is no colour.
QColor getColour(int colour);

}
