#pragma once

#include <QCache>
#include <QQuickImageProvider>

#include <unordered_map>

namespace ui {

/// Draws icons of assets/icons in the size in which they are shown. A size at the end of a name ("Wine_62"), which some
/// of the game's tables have, is ignored. Missing icons are logged once. "places/NAME" is a place as the empire map
/// shows it ("places/city_5").
///
/// A request's ID is NAME[@TINT[*LIGHT]]. TINT is the colour of the icon's black parts, LIGHT that of the light on the
/// picture. Pictures in texts can't request a size, so their ID is NAME[@TINT]~SIZE.
class IconPictures : public QQuickImageProvider {
public:
    IconPictures();

    QImage requestImage(const QString& id, QSize* size, const QSize& wanted) override;
    /// Returns the file of "SHEET/NAME" or of a bare NAME; empty if there is none.
    QString file(const QString& name) const;

private:
    /// Cuts a place out of the empire map's sheet. Null if there is no such place.
    QImage cutOutPlace(const QString& name);
    /// Draws an icon, whose longer side has this many pixels.
    QImage draw(const QString& id, int side);
    static QImage drawSvg(QByteArray svg, int side);

    std::unordered_map<std::string, QString> m_files;  // by "SHEET/NAME" and by NAME, in lower case
    // For some files, the one that replaces them in large sizes
    std::unordered_map<std::string, QString> m_largeVersions;
    QImage m_places;                             // the sheet of all places, while some are being cut out
    QCache<QString, QImage> m_drawn{24 * 1024};  // in kilobytes: enough for the panels that a player often opens
};

}
