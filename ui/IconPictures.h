#pragma once

#include <QCache>
#include <QQuickImageProvider>

#include <unordered_map>

namespace ui {

/// Draws icons from assets/icons. A name ends with a size in pixels where the game's tables have one ("Wine_62"): it
/// chooses no other picture, for every icon is drawn at the size it is shown in. A missing one is said once.
/// "places/NAME" is a place as it stands on the empire map ("places/city_5").
class IconPictures : public QQuickImageProvider {
public:
    IconPictures();

    QImage requestImage(const QString& id, QSize* size, const QSize& wanted) override;
    /// The file of "SHEET/NAME" or of a bare NAME; empty when there is none.
    QString file(const QString& name) const;

private:
    QImage place(const QString& name);

    std::unordered_map<std::string, QString> m_files;  // by "SHEET/NAME" and by NAME, in small letters
    std::unordered_map<std::string, QString> m_near;   // file → the one that is shown instead where it is large
    QImage m_places;                                   // all of them, while some are cut out
    QCache<QString, QImage> m_drawn{24 * 1024};        // kilobytes: of the panels that a player goes round
};

}
