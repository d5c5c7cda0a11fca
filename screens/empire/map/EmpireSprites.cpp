#include "screens/empire/map/EmpireSprites.h"

#include "base/Find.h"
#include "base/Log.h"
#include "base/Resources.h"
#include "engine/AssetFile.h"
#include "model/city/Wharves.h"
#include "ui/IconNames.h"
#include "ui/Pictures.h"

#include <QImageReader>
#include <QPainter>

namespace {

// The signs of all goods lie on a texture of their own, in rows.
constexpr int kSignSize = 64;  // pixels
constexpr int kColumns = 8;
constexpr int kRows = 6;
constexpr int kPageWidth = kColumns * kSignSize;
constexpr int kPageHeight = kRows * kSignSize;
constexpr QSize kPageSize(kPageWidth, kPageHeight);
// Indices of the textures
constexpr quint32 kPlaces = 0;
constexpr quint32 kSigns = 1;

QPoint positionOfSign(size_t index) { return {int(index) % kColumns * kSignSize, int(index) / kColumns * kSignSize}; }

/// Draws each sign on a disc of parchment, so that it can be read on any ground. Runs in the main thread, as vector
/// pictures can't be read by two threads at once.
QImage drawSigns(const QStringList& files)
{
    QImage page = ui::emptyPicture(kPageSize);
    QPainter painter(&page);
    painter.setRenderHint(QPainter::Antialiasing);
    for (qsizetype i = 0; i < files.size(); ++i) {
        const QRectF cell(positionOfSign(size_t(i)), QSize(kSignSize, kSignSize));
        painter.setPen(QPen(QColor("#5b3e20"), 3));
        painter.setBrush(QColor("#f6ecd2"));
        painter.drawEllipse(cell.adjusted(3, 3, -3, -3));
        QImageReader reader(files[i]);
        constexpr int kMargin = 10;
        reader.setScaledSize({kSignSize - 2 * kMargin, kSignSize - 2 * kMargin});
        painter.drawImage(cell.topLeft() + QPointF(kMargin, kMargin), reader.read());
    }
    return page;
}

}

EmpireSprites::EmpireSprites()
{
    const QString picture = engine::assetFile("empire/places.png");
    const QSize size = QImageReader(picture).size();
    engine::cutOutAll("empire/places.json", size, kPlaces,
                      [this](const std::string& name, const engine::Picture& picture, QRectF /*area*/) {
                          m_pictures[name] = picture;
                      });

    constexpr double kPixelsPerUnit = kSignSize;  // a sign is one unit high, so that its scale is its height
    QStringList files;
    for (const Commodities commodity : getCombinedDisplayOrder()) {
        const QRectF area(positionOfSign(size_t(files.size())), QSize(kSignSize, kSignSize));
        m_pictures["sign_" + std::to_string(toInt(commodity))] =
            engine::cutOut(area, area.center(), kPixelsPerUnit, kPageSize, kSigns);
        files << engine::assetFile("icons/" + ui::GetComIcon(commodity));
    }
    m_textures = std::make_shared<const engine::Textures>(engine::Textures{
        engine::loadInBackground(picture),
        std::make_shared<engine::Texture>(engine::Texture{[signs = drawSigns(files)] { return signs; }})});
}

const engine::Picture& EmpireSprites::find(const std::string& name) const
{
    static const engine::Picture kNone;
    if (const engine::Picture* found = findIn(m_pictures, name)) return *found;
    logOnce(LogLevel::Error, "No picture for the empire map: " + name);
    return kNone;
}

const engine::Picture& EmpireSprites::sign(Commodities commodity) const
{
    return find("sign_" + std::to_string(toInt(commodity)));
}

const engine::Picture& EmpireSprites::walker(const std::string& kind, int step, int direction) const
{
    const bool isAfloat = kind == "ship" || kind == "pirates";
    const std::string pictureOfStep = isAfloat ? "" : "_march_" + std::to_string(step % kPicturesOfWalk);
    return find(kind + pictureOfStep + "_v" + std::to_string(direction));
}
