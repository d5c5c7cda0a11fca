#pragma once

#include <QHash>
#include <QImage>
#include <QQuickImageProvider>
#include <QRect>

namespace ui {

/// What stands and marches on the map of the empire, for panels: image://place/city_1_0, village_0, ship_v5 …
class PlacePictures : public QQuickImageProvider {
public:
    PlacePictures() : QQuickImageProvider(Image) {}
    QImage requestImage(const QString& id, QSize* size, const QSize& wanted) override;

private:
    void load();

    QImage m_sheet;
    QHash<QString, QRect> m_places;
};

}
