#include "screens/battle/map/BattleSprites.h"

#include "base/Find.h"
#include "base/Futures.h"
#include "base/Log.h"
#include "engine/AssetFile.h"
#include "model/rules/BattleBuildings.h"
#include "ui/Colours.h"
#include "ui/IconNames.h"
#include "ui/Pictures.h"

#include <QImageReader>
#include <QPainter>

#include <algorithm>
#include <future>

using engine::Picture;

namespace {

constexpr int kColumnWidth = 2048;  // width of a column of sheets, in pixels
// Total height of the sheets that fit into two columns, in pixels. More sheets need four columns, because some graphics
// cards limit textures to a height of 8192.
constexpr int kHeightForTwoColumns = 16'000;
constexpr int kSignSize = 64;       // pixels of a sign
constexpr int kGap = 4;             // pixels between sheets and around signs
constexpr int kPixelsPerCell = 80;  // in the sheets

QString pictureOf(const QString& sheet) { return engine::assetFile("battle/" + sheet.toStdString() + ".png"); }

struct Sign {
    std::string name;
    std::function<void(QPainter&)> draw;  // into a square of kSignSize pixels
};

/// Draws an icon into the middle of a sign, in one colour if there is a `tint`.
void drawIcon(QPainter& painter, const std::string& icon, int size, const QColor& tint)
{
    QImageReader reader(engine::assetFile("icons/" + icon + ".svg"));
    reader.setScaledSize({size, size});
    const int margin = (kSignSize - size) / 2;
    painter.drawImage(margin, margin, reader.read());
    if (!tint.isValid()) return;
    painter.setCompositionMode(QPainter::CompositionMode_SourceAtop);
    painter.fillRect(0, 0, kSignSize, kSignSize, tint);
}

/// Returns the signs over troops and buildings: icons, and ranks in a circle.
const std::vector<Sign>& signs()
{
    static const std::vector<Sign> kAll = [] {
        std::vector<Sign> made;
        for (const auto& [icon, folder] : {std::pair("icnArmourNew", "UISheet"),
                                           {"icnNoPath", "UISheet"},
                                           {"icnNoAmmo", "UISheet"},
                                           {"icnNoTarget", "UISheet"},
                                           {"icnInvisible", "UISheet"},
                                           {"IcnBuild", "ResourceIconsSheet"}})
            made.push_back({std::string("Icon/") + icon, [icon, folder](QPainter& painter) {
                                // Red signs, such as "no path"; others are painted white, to stand out.
                                const bool keepsColour = std::string_view(icon).starts_with("icnNo");
                                drawIcon(painter, std::string(folder) + "/" + icon, kSignSize - 16,
                                         keepsColour ? QColor() : Qt::white);
                            }});
        constexpr int kLastPower = toInt(eTacticalPowers::heal);  // the values after it place cohorts
        for (int power = 1; power <= kLastPower; ++power)
            made.push_back({"Power/" + std::to_string(power), [power](QPainter& painter) {
                                drawIcon(painter, ui::GetTacticalPowerSprite(eTacticalPowers(power)), kSignSize,
                                         "#fff4d8");
                            }});
        for (int rank = 1; rank <= kHighestBattleLevel; ++rank)
            made.push_back({"Rank/" + std::to_string(rank), [rank](QPainter& painter) {
                                painter.setPen(QPen(QColor(ui::kBronzeLight), 5));
                                painter.setBrush(QColor(ui::kDusk));
                                painter.drawEllipse(QRectF(4, 4, kSignSize - 8, kSignSize - 8));
                                QFont font(ui::kWrittenFont, ui::kAnySize, QFont::Bold);
                                font.setPixelSize(36);
                                painter.setFont(font);
                                painter.setPen(QColor(ui::kIvory));
                                painter.drawText(QRectF(0, 0, kSignSize, kSignSize), Qt::AlignCenter,
                                                 QString::number(rank));
                            }});
        return made;
    }();
    return kAll;
}

QPoint positionOfSign(size_t index)
{
    constexpr int kStep = kSignSize + 2 * kGap;
    constexpr int kColumns = kColumnWidth / kStep;
    return {int(index) % kColumns * kStep + kGap, int(index) / kColumns * kStep + kGap};
}
int heightOfSigns() { return positionOfSign(signs().size() - 1).y() + kSignSize + kGap; }

/// Drawn once, in the main thread, as text can't be drawn in others.
const QImage& sheetOfSigns()
{
    static const QImage kSheet = [] {
        QImage page = ui::emptyPicture({kColumnWidth, heightOfSigns()});
        QPainter painter(&page);
        painter.setRenderHint(QPainter::Antialiasing);
        for (size_t i = 0; i < signs().size(); ++i) {
            painter.save();
            painter.translate(positionOfSign(i));
            signs()[i].draw(painter);
            painter.restore();
        }
        return page;
    }();
    return kSheet;
}

/// Halves an image in the same way as the mipmaps of a texture.
QImage halved(const QImage& image)
{
    QImage half(image.width() / 2, (image.height() + 1) / 2, image.format());
    for (int y = 0; y < half.height(); ++y) {
        const uchar* upper = image.constScanLine(2 * y);
        const uchar* lower = image.constScanLine(std::min(2 * y + 1, image.height() - 1));
        uchar* target = half.scanLine(y);
        for (int x = 0; x < half.width(); ++x) {
            for (int channel = 0; channel < 4; ++channel)
                *target++ = uchar((upper[channel] + upper[channel + 4] + lower[channel] + lower[channel + 4] + 2) / 4);
            upper += 8;  // two pixels
            lower += 8;
        }
    }
    return half;
}

}

struct BattleSprites::Page {
    struct Sheet {
        QString name;
        int height;
        QPoint corner;  // on the texture
    };
    std::vector<Sheet> sheets;
    QSize size;

    void layOut();
    engine::Pixels read(bool isFullSize) const;
    /// Reads the sheets in another thread.
    void startReading(bool isFullSize)
    {
        reading = std::async(std::launch::async, [this, isFullSize] { return read(isFullSize); });
    }
    bool isRead() const { return !reading.valid() || isReady(reading); }
    std::future<engine::Pixels> reading;  // must be the last member: its destructor waits for the thread
};

/// Places each sheet in the shortest column.
void BattleSprites::Page::layOut()
{
    int totalHeight = 0;
    for (const Sheet& sheet : sheets) totalHeight += sheet.height + kGap;
    std::vector<int> heights(totalHeight > kHeightForTwoColumns ? 4 : 2);  // of the columns
    for (Sheet& sheet : sheets) {
        const auto column = std::ranges::min_element(heights);
        sheet.corner = {int(column - heights.begin()) * kColumnWidth, *column};
        *column += sheet.height + sheet.height % 2 + kGap;  // even, so that it can be halved
    }
    size = {int(heights.size()) * kColumnWidth, std::ranges::max(heights)};
}

engine::Pixels BattleSprites::Page::read(bool isFullSize) const
{
    const int divisor = isFullSize ? 1 : 2;
    const int bytesPerPixel = isFullSize ? 1 : 4;
    QImage page(size / divisor, isFullSize ? QImage::Format_Grayscale8 : QImage::Format_ARGB32_Premultiplied);
    page.fill(0);
    QImage palette(256, int(sheets.size()), QImage::Format_ARGB32);
    palette.fill(0);
    std::vector<std::future<void>> readers;
    uchar* const pixels = page.bits();  // detaches the image before the threads start
    uchar* const colours = palette.bits();
    for (size_t i = 0; i < sheets.size(); ++i)
        readers.push_back(std::async(std::launch::async, [&, i] {
            QImage image(pictureOf(sheets[i].name));
            const QList<QRgb> table = image.colorTable();
            std::ranges::copy(table, reinterpret_cast<QRgb*>(colours + qsizetype(i) * palette.bytesPerLine()));
            if (!isFullSize) image = halved(image.convertToFormat(QImage::Format_ARGB32_Premultiplied));
            const QPoint corner = sheets[i].corner / divisor;
            for (int y = 0; y < image.height(); ++y)
                std::memcpy(pixels + (corner.y() + y) * page.bytesPerLine() + corner.x() * bytesPerPixel,
                            image.constScanLine(y), size_t(image.width() * bytesPerPixel));
        }));
    for (const auto& reader : readers) reader.wait();
    return {page, isFullSize ? palette.convertToFormat(QImage::Format_ARGB32_Premultiplied) : QImage()};
}

BattleSprites::BattleSprites(const QStringList& sheets)
    : numerals(QFont(ui::kWrittenFont, ui::kAnySize, QFont::Bold)),
      m_textures(listOf(std::make_shared<engine::Texture>())),
      m_signs(listOf(std::make_shared<engine::Texture>(engine::Texture{[] { return sheetOfSigns(); }})))
{
    add(QStringList(sheets) << "camp");
    cutSigns();
}

void BattleSprites::add(const QStringList& sheets)
{
    auto page = std::make_shared<Page>();
    if (m_page) page->sheets = m_page->sheets;
    const size_t numBefore = page->sheets.size();
    for (const QString& name : sheets) {
        if (contains(page->sheets, name, &Page::Sheet::name)) continue;
        const int height = QImageReader(pictureOf(name)).size().height();
        if (height > 0) page->sheets.push_back({name, height});
        else logError("No sheet " + name.toStdString());
    }
    if (page->sheets.size() == numBefore) return;
    for (size_t i = numBefore; i < page->sheets.size(); ++i) readIndex(page->sheets[i].name, i);
    page->layOut();
    for (SheetPicture& picture : m_pictures) {
        const QPointF corner = page->sheets[picture.sheet].corner + picture.area.topLeft();
        const auto left = float(corner.x() / page->size.width());
        const auto top = float(corner.y() / page->size.height());
        const float right = left + float(picture.area.width() / page->size.width());
        const float bottom = top + float(picture.area.height() / page->size.height());
        for (size_t i = 0; i < picture.corners.size(); ++i) {
            picture.corners[i].u = i % 2 ? right : left;
            picture.corners[i].v = i < 2 ? top : bottom;
        }
    }
    m_page = std::move(page);
    m_page->startReading(m_isFullSize);
    m_isChangingSize = false;
    replaceTexture(m_isFullSize);  // the next frame waits until it is loaded
}

void BattleSprites::replaceTexture(bool isFullSize)
{
    m_isFullSize = isFullSize;
    engine::Texture& texture = *m_textures->front();
    // The first call takes the result of the current read. Later calls read again, such as after the graphics device
    // was lost.
    texture.load = [page = m_page, isFullSize] {
        return page->reading.valid() ? page->reading.get() : page->read(isFullSize);
    };
    ++texture.edition;
}

void BattleSprites::setPixelsPerCell(double pixelsPerCell)
{
    if (m_isChangingSize) {
        if (m_page->isRead()) {
            m_isChangingSize = false;
            replaceTexture(!m_isFullSize);
        }
        return;
    }
    // The texture changes to full size above 0.7 of the sheets' resolution, and back only below 0.5. Small changes of
    // the zoom then don't reload it.
    const bool isNear = pixelsPerCell > (m_isFullSize ? 0.5 : 0.7) * kPixelsPerCell;
    if (isNear == m_isFullSize || m_page->reading.valid()) return;  // the next frame takes the latest read first
    m_page->startReading(isNear);
    m_isChangingSize = true;
}

void BattleSprites::readIndex(const QString& name, size_t sheet)
{
    constexpr QSize kNoPage(1, 1);  // texture coordinates are set once all sheets have their place
    engine::cutOutAll("battle/" + name.toStdString() + ".json", kNoPage, quint32(sheet),
                      [&](const std::string& sprite, const Picture& picture, QRectF area) {
                          m_byName[sprite] = &m_pictures.emplace_back(picture, sheet, area);
                      });
}

void BattleSprites::cutSigns()
{
    for (size_t i = 0; i < signs().size(); ++i) {
        const QRectF area(positionOfSign(i), QSize(kSignSize, kSignSize));
        m_byName[signs()[i].name] =
            &m_signPictures.emplace_back(engine::cutOut(area, area.center(), kSignSize, sheetOfSigns().size(), 0));
    }
}

const Picture* BattleSprites::picture(const std::string& name) { return valueFor(m_byName, name); }

const Sides& BattleSprites::sides(const std::string& name)
{
    Sides& sides = m_sides[name];
    if (!sides.empty()) return sides;
    while (const Picture* side = picture(name + "_v" + std::to_string(sides.size()))) sides.push_back(side);
    const Picture* sameFromAllSides = picture(name);
    if (sides.empty() && sameFromAllSides) sides.push_back(sameFromAllSides);
    return sides;
}

const std::vector<Sides>& BattleSprites::clip(const std::string& name)
{
    std::vector<Sides>& frames = m_clips[name];
    if (!frames.empty()) return frames;
    while (true) {
        const Sides& frame = sides(name + "_" + std::to_string(frames.size()));
        if (frame.empty()) return frames;
        frames.push_back(frame);
    }
}
