#include "screens/battle/map/BattleSprites.h"

#include "base/Log.h"
#include "base/Resources.h"
#include "model/rules/BattleEnums.h"
#include "ui/IconNames.h"

#include <QFile>
#include <QImageReader>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QPainter>

#include <algorithm>
#include <chrono>
#include <future>

using engine::Picture;

namespace {

constexpr int kColumn = 2048;   // every sheet is as wide
constexpr int kLongest = 8192;  // of a texture
constexpr int kSign = 64;       // edge of a sign, in pixels
constexpr int kGap = 4;
constexpr int kPixelsPerCell = 80;  // in the sheets

struct Placed {
    QString file;  // empty: the signs
    QPoint at;
};

QString fileOf(const QString& name)
{
    return QString::fromStdString((Resources::defaultFolder() / "battle" / name.toStdString()).string());
}

struct Sign {
    std::string name;
    std::function<void(QPainter&)> draw;  // into a square of kSign pixels
};

void writeInto(QPainter& painter, const QString& text, double size, QColor colour)
{
    QFont font("Linux Libertine");
    font.setPixelSize(int(size));
    font.setBold(true);
    painter.setFont(font);
    painter.setPen(colour);
    painter.drawText(QRectF(0, 0, kSign, kSign), Qt::AlignCenter, text);
}

/// What hangs over troops and buildings: icons, ranks in a circle, figures for countdowns.
const std::vector<Sign>& signs()
{
    static const std::vector<Sign> all = [] {
        std::vector<Sign> made;
        for (const char* icon : {"icnArmourNew", "icnNoPath", "icnNoAmmo", "icnNoTarget", "icnInvisible"})
            made.push_back(
                {std::string("Icon/") + icon, [icon](QPainter& painter) {
                     QImageReader reader(QString::fromStdString(
                         (Resources::defaultFolder() / "icons/UISheet" / (std::string(icon) + ".svg")).string()));
                     reader.setScaledSize({kSign - 16, kSign - 16});
                     QImage picture = reader.read().convertToFormat(QImage::Format_ARGB32_Premultiplied);
                     if (!std::string_view(icon).starts_with("icnNo")) {  // those have a ground of their own
                         QPainter white(&picture);
                         white.setCompositionMode(QPainter::CompositionMode_SourceIn);
                         white.fillRect(picture.rect(), Qt::white);
                     }
                     painter.drawImage(8, 8, picture);
                 }});
        for (int power = 1; power <= toInt(eTacticalPowers::heal); ++power)
            made.push_back({"Power/" + std::to_string(power), [power](QPainter& painter) {
                                const std::string icon = ui::GetTacticalPowerSprite(eTacticalPowers(power));
                                QImageReader reader(QString::fromStdString(
                                    (Resources::defaultFolder() / "icons" / (icon + ".svg")).string()));
                                reader.setScaledSize({kSign, kSign});
                                painter.drawImage(0, 0, reader.read());
                                painter.setCompositionMode(QPainter::CompositionMode_SourceAtop);
                                painter.fillRect(0, 0, kSign, kSign, QColor("#fff4d8"));
                            }});
        for (int rank = 1; rank <= 50; ++rank)
            made.push_back({"Rank/" + std::to_string(rank), [rank](QPainter& painter) {
                                painter.setPen(QPen(QColor("#ecd39c"), 5));
                                painter.setBrush(QColor("#2b1722"));
                                painter.drawEllipse(QRectF(4, 4, kSign - 8, kSign - 8));
                                writeInto(painter, QString::number(rank), 36, QColor("#fbf3e1"));
                            }});
        for (const char digit : std::string_view("0123456789."))
            made.push_back({std::string("Digit/") + digit, [digit](QPainter& painter) {
                                for (const QPoint by : {QPoint(2, 2), {-2, 2}, {2, -2}, {-2, -2}}) {
                                    painter.translate(by);
                                    writeInto(painter, QChar(digit), 58, QColor("#200a10"));
                                    painter.translate(-by);
                                }
                                writeInto(painter, QChar(digit), 58, QColor("#fbf3e1"));
                            }});
        return made;
    }();
    return all;
}

QPoint placeOfSign(size_t index)
{
    constexpr int step = kSign + 2 * kGap, columns = kColumn / step;
    return {int(index) % columns * step + kGap, int(index) / columns * step + kGap};
}
int heightOfSigns() { return placeOfSign(signs().size() - 1).y() + kSign + kGap; }

/// Drawn once, by the main thread: text is no work for others.
const QImage& sheetOfSigns()
{
    static const QImage sheet = [] {
        QImage page(kColumn, heightOfSigns(), QImage::Format_ARGB32_Premultiplied);
        page.fill(Qt::transparent);
        QPainter painter(&page);
        painter.setRenderHint(QPainter::Antialiasing);
        for (size_t i = 0; i < signs().size(); ++i) {
            painter.save();
            painter.translate(placeOfSign(i));
            signs()[i].draw(painter);
            painter.restore();
        }
        return page;
    }();
    return sheet;
}

/// As a graphics card makes the next smaller picture of a texture.
QImage halved(const QImage& image)
{
    QImage half(image.width() / 2, (image.height() + 1) / 2, image.format());
    for (int y = 0; y < half.height(); ++y) {
        const uchar* upper = image.constScanLine(2 * y);
        const uchar* lower = image.constScanLine(std::min(2 * y + 1, image.height() - 1));
        uchar* to = half.scanLine(y);
        for (int x = 0; x < half.width(); ++x, upper += 8, lower += 8)
            for (int part = 0; part < 4; ++part)
                *to++ = uchar((upper[part] + upper[part + 4] + lower[part] + lower[part + 4] + 2) / 4);
    }
    return half;
}

}

struct BattleSprites::Page {
    std::vector<Placed> sheets;
    std::vector<QString> names;
    int high[2] = {0, 0};
    QSize size() const { return {high[1] ? 2 * kColumn : kColumn, std::max(high[0], high[1])}; }

    QImage read(bool isWhole) const;
    void begin(bool isWhole)
    {
        wasWhole = isWhole;
        reading = std::async(std::launch::async, [this, isWhole] { return read(isWhole); });
    }
    bool isRead() const
    {
        return !reading.valid() || reading.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    }

    const QImage* signs = &sheetOfSigns();
    bool wasWhole = false;
    std::future<QImage> reading;  // the last member: it waits for its end
};

QImage BattleSprites::Page::read(bool isWhole) const
{
    const int part = isWhole ? 1 : 2;
    QImage page(size() / part, QImage::Format_ARGB32_Premultiplied);
    page.fill(Qt::transparent);
    std::vector<std::future<void>> readers;
    uchar* const pixels = page.bits();  // detached here, not by one of the threads
    const qsizetype row = page.bytesPerLine();
    for (const Placed& sheet : sheets)
        readers.push_back(std::async(std::launch::async, [this, &sheet, pixels, row, part] {
            QImage image =
                sheet.file.isEmpty() ? *signs : QImage(sheet.file).convertToFormat(QImage::Format_ARGB32_Premultiplied);
            if (part > 1) image = halved(image);
            for (int y = 0; y < image.height(); ++y)
                std::memcpy(pixels + (sheet.at.y() / part + y) * row + sheet.at.x() / part * 4, image.constScanLine(y),
                            size_t(image.width()) * 4);
        }));
    for (const auto& reader : readers) reader.wait();
    return page;
}

BattleSprites::BattleSprites(QStringList sheets)
{
    sheets << "camp" << QString();
    sheets.removeDuplicates();
    m_pages.push_back(std::make_shared<Page>());
    for (const QString& name : sheets) {
        const QString file = name.isEmpty() ? QString() : fileOf(name + ".png");
        const int height = name.isEmpty() ? heightOfSigns() : QImageReader(file).size().height();
        if (height <= 0) {
            logError("No sheet " + file.toStdString());
            continue;
        }
        if (std::min(m_pages.back()->high[0], m_pages.back()->high[1]) + height > kLongest)
            m_pages.push_back(std::make_shared<Page>());
        Page& page = *m_pages.back();
        const int column = page.high[1] < page.high[0];
        page.sheets.push_back({file, {column * kColumn, page.high[column]}});
        page.names.push_back(name);
        page.high[column] += height + height % 2 + kGap;  // half of it is a whole number, too
    }

    auto textures = std::make_shared<engine::Textures>();
    for (const auto& page : m_pages) {
        const auto texture = quint32(textures->size());
        for (size_t i = 0; i < page->sheets.size(); ++i) {
            if (page->names[i].isEmpty()) addSigns(page->sheets[i].at, page->size(), texture);
            else readIndex(page->names[i], page->sheets[i].at, page->size(), texture);
        }
        // The first call takes what is being read already; a device that wakes up asks again.
        page->begin(false);
        textures->push_back(std::make_shared<engine::Texture>(engine::Texture{
            [page] { return page->reading.valid() ? page->reading.get() : page->read(page->wasWhole); }}));
    }
    m_textures = std::move(textures);
}

void BattleSprites::lookFrom(double pixelsPerCell)
{
    if (m_isReading) {
        if (!std::ranges::all_of(m_pages, [](const auto& page) { return page->isRead(); })) return;
        for (const auto& texture : *m_textures) ++texture->edition;
        m_isWhole = !m_isWhole, m_isReading = false;
        return;
    }
    // From .7 on the whole pictures are the nearer ones; the way back is longer, so that the wheel doesn't read each
    // time.
    const bool isNear = pixelsPerCell > (m_isWhole ? .5 : .7) * kPixelsPerCell;
    if (isNear == m_isWhole) return;
    for (const auto& page : m_pages) page->begin(isNear);
    m_isReading = true;
}

void BattleSprites::add(const std::string& name, QRectF place, QPointF pivot, double pixelsPerUnit, QSize page,
                        quint32 texture)
{
    const Picture& picture = m_pictures.emplace_back(engine::cutOut(place, pivot, pixelsPerUnit, page, texture));
    m_byName[name] = &picture;
}

void BattleSprites::readIndex(const QString& sheet, QPoint at, QSize page, quint32 texture)
{
    QFile file(fileOf(sheet + ".json"));
    if (!file.open(QIODevice::ReadOnly)) return logError("No index for " + sheet.toStdString());
    const QJsonObject index = QJsonDocument::fromJson(file.readAll()).object(), sprites = index["sprites"].toObject();
    for (auto it = sprites.begin(); it != sprites.end(); ++it) {
        const QJsonArray box = it.value().toArray();  // x, y, width, height, pivot
        const QRectF place(at.x() + box[0].toInt(), at.y() + box[1].toInt(), box[2].toInt(), box[3].toInt());
        add(it.key().toStdString(), place, place.topLeft() + QPointF(box[4].toInt(), box[5].toInt()),
            index["pixelsPerUnit"].toDouble(1), page, texture);
    }
}

void BattleSprites::addSigns(QPoint at, QSize page, quint32 texture)
{
    for (size_t i = 0; i < signs().size(); ++i) {
        const QRectF place(at + placeOfSign(i), QSize(kSign, kSign));
        add(signs()[i].name, place, place.center(), kSign, page, texture);
    }
}

const engine::Picture* BattleSprites::sign(const std::string& name)
{
    const auto found = m_byName.find(name);
    return found == m_byName.end() ? nullptr : found->second;
}

const Sides& BattleSprites::sides(const std::string& name)
{
    const auto [known, isNew] = m_sides.try_emplace(name);
    Sides& sides = known->second;
    if (!isNew) return sides;
    while (const Picture* side = sign(name + "_v" + std::to_string(sides.size()))) sides.push_back(side);
    if (const Picture* only = sign(name); sides.empty() && only) sides.push_back(only);
    return sides;
}

const std::vector<Sides>& BattleSprites::clip(const std::string& name)
{
    const auto [known, isNew] = m_clips.try_emplace(name);
    std::vector<Sides>& frames = known->second;
    if (!isNew) return frames;
    for (;;) {
        const Sides& frame = sides(name + "_" + std::to_string(frames.size()));
        if (frame.empty()) return frames;
        frames.push_back(frame);
    }
}
