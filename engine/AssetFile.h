#pragma once

#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>
#include <QPointF>
#include <QRect>
#include <QString>

#include <string_view>

namespace engine {

/// Returns the path of a file in `assets/`, such as "empire/places.png", for Qt's classes. A missing file is logged and
/// gives an empty path.
QString assetFile(std::string_view name);

/// Returns the content of a JSON file; an empty object if it can't be read.
inline QJsonObject readJson(const QString& path)
{
    QFile file(path);
    return file.open(QFile::ReadOnly) ? QJsonDocument::fromJson(file.readAll()).object() : QJsonObject();
}
/// Returns the content of a JSON file in `assets/`. A missing file is logged and gives an empty object.
QJsonObject assetJson(std::string_view name);

/// Reads [x, y].
inline QPointF pointOf(const QJsonValue& pair) { return {pair[0].toDouble(), pair[1].toDouble()}; }
/// Reads [x, y, width, height].
inline QRect areaOf(const QJsonValue& box) { return {box[0].toInt(), box[1].toInt(), box[2].toInt(), box[3].toInt()}; }

}
