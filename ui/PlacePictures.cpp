#include "ui/PlacePictures.h"

#include "base/Log.h"
#include "base/Resources.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace ui {

void PlacePictures::load()
{
    const auto file = [](const char* name) {
        return QString::fromStdString((Resources::defaultFolder() / "empire" / name).string());
    };
    QFile list(file("places.json"));
    m_sheet.load(file("places.png"));
    if (m_sheet.isNull() || !list.open(QIODevice::ReadOnly)) return logError("The pictures of places are missing");
    const auto sprites = QJsonDocument::fromJson(list.readAll())["sprites"].toObject();
    for (auto it = sprites.begin(); it != sprites.end(); ++it) {
        const auto place = it.value().toArray();
        m_places[it.key()] = QRect(place[0].toInt(), place[1].toInt(), place[2].toInt(), place[3].toInt());
    }
}

QImage PlacePictures::requestImage(const QString& id, QSize* size, const QSize& wanted)
{
    if (m_sheet.isNull()) load();
    QImage picture;
    if (const auto place = m_places.find(id); place != m_places.end()) picture = m_sheet.copy(*place);
    else {
        logOnce(LogLevel::Warning, "There is no picture of the place " + id.toStdString());
        picture = QImage(1, 1, QImage::Format_ARGB32_Premultiplied);
        picture.fill(Qt::transparent);
    }
    *size = picture.size();
    return wanted.isEmpty() ? picture : picture.scaled(wanted, Qt::KeepAspectRatio, Qt::SmoothTransformation);
}

}
