#pragma once

#include <QCache>
#include <QHash>
#include <QQuickImageProvider>

struct SpritePiece;

/// Provides pictures of buildings to panels, without the map's atlas: image://building/TYPE/RANK or TYPE/RANK/STATE,
/// with the state that pictureStateOf() returns. Each is put together from its parts, cropped to its visible area and
/// scaled down to the size asked for.
class BuildingPictures : public QQuickImageProvider {
public:
    BuildingPictures();

    QImage requestImage(const QString& id, QSize* size, const QSize& requested) override;

private:
    struct Part {
        QImage image;
        QPointF pivot;                   // from the image's top left
        QHash<QString, QPointF> points;  // where other parts are attached, from the pivot, y up
    };
    Part loadPart(const SpritePiece& piece);
    QImage draw(int type, int rank, int state);

    QHash<int, QJsonObject> m_spriteDetails;     // contents of sprites.json, by SpriteCollection
    QCache<QString, QImage> m_cache{16 * 1024};  // kilobytes
};
