#include "engine/map/AtlasPage.h"

#include <algorithm>
#include <atomic>
#include <cstring>
#include <future>
#include <thread>

namespace engine {

AtlasPage::AtlasPage(std::shared_ptr<const QFile> packed, int maxHeight)
    : maxHeight(maxHeight),
      m_packed(std::move(packed))
{
}

/// Places the block as high as possible.
std::optional<QPoint> AtlasPage::add(const Block& block)
{
    const int columns = (block.size.width() + kColumnWidth - 1) / kColumnWidth;
    int bestTop = maxHeight;
    int bestColumn = 0;
    for (int column = 0; column + columns <= int(m_filled.size()); ++column) {
        const int top = *std::max_element(&m_filled[column], &m_filled[column] + columns);
        if (top < bestTop) {
            bestTop = top;
            bestColumn = column;
        }
    }
    if (bestTop + block.size.height() > maxHeight) return {};
    std::fill_n(&m_filled[bestColumn], columns, bestTop + block.size.height());
    m_blocks.push_back({block, {bestColumn * kColumnWidth, bestTop}});
    return m_blocks.back().position;
}

void AtlasPage::read(const Placed& placed, std::span<const uchar> packed, uchar* pixels, uchar* solid)
{
    const auto& [block, position] = placed;
    if (block.start + block.length > qint64(packed.size())) return;
    const auto png = QByteArray::fromRawData(reinterpret_cast<const char*>(packed.data() + block.start), block.length);
    const QImage image = QImage::fromData(png, "PNG").convertToFormat(QImage::Format_ARGB32_Premultiplied);
    if (image.size() != block.size) return;
    for (int y = 0; y < image.height(); ++y) {
        constexpr size_t kBytesPerPixel = 4;  // the last one is alpha
        constexpr uchar kHalfTransparent = 127;
        const uchar* line = image.constScanLine(y);
        const auto row = size_t(position.y() + y);
        std::memcpy(pixels + (row * kWidth + size_t(position.x())) * kBytesPerPixel, line,
                    size_t(image.width()) * kBytesPerPixel);
        for (int x = 0; x < image.width(); ++x) {
            const uchar alpha = line[size_t(x) * kBytesPerPixel + 3];
            if (alpha > kHalfTransparent) solid[row * (kWidth / 8) + size_t(position.x() + x) / 8] |= uchar(1 << x % 8);
        }
    }
}

QImage AtlasPage::takePixels()
{
    // The texture's height is a multiple of this, so most new blocks fit into the present texture.
    constexpr int kTextureStep = 256;
    const int used = *std::ranges::max_element(m_filled);
    const QSize size(kWidth, std::min((used / kTextureStep + 1) * kTextureStep, maxHeight));
    QImage pixels(size, QImage::Format_ARGB32_Premultiplied);
    m_solid = QImage(size, QImage::Format_MonoLSB);
    pixels.fill(Qt::transparent);
    m_solid.fill(0);
    QFile file;  // closes the mapping at the end of this function
    const uchar* start = file.open(m_packed->handle(), QFile::ReadOnly) ? file.map(0, file.size()) : nullptr;
    if (!start) return pixels;
    const std::span packed(start, size_t(file.size()));

    // Called before the threads start, since bits() may copy the image.
    uchar* const pixelBits = pixels.bits();
    uchar* const solidBits = m_solid.bits();
    std::atomic<size_t> next = 0;
    const auto readBlocks = [&] {
        for (size_t i = next++; i < m_blocks.size(); i = next++) read(m_blocks[i], packed, pixelBits, solidBits);
    };
    constexpr unsigned kMaxThreads = 8;
    std::vector<std::future<void>> readers(std::clamp(std::thread::hardware_concurrency(), 1u, kMaxThreads));
    for (auto& reader : readers) reader = std::async(std::launch::async, readBlocks);
    for (auto& reader : readers) reader.wait();
    return pixels;
}

}
