#pragma once

#include <QFile>
#include <QImage>

#include <memory>
#include <optional>
#include <span>
#include <vector>

namespace engine {

/// The pixels of one texture. A view needs only some of the pictures, so each is added as a block when it is first
/// used. Blocks are read by several threads while the next frame waits.
class AtlasPage {
public:
    /// A PNG within the packed file.
    struct Block {
        qint64 start = 0;
        qint64 length = 0;
        QSize size;
    };
    /// The packed file stays open, since a build may replace it while the game runs.
    AtlasPage(std::shared_ptr<const QFile> packed, int maxHeight);

    static constexpr int kWidth = 4096;  // supported by all graphics cards
    const int maxHeight;                 // in pixels; the page grows downwards as it fills

    /// Adds a block and returns its position, or nothing if the page is full.
    std::optional<QPoint> add(const Block& block);

    /// Returns whether a tap can hit a pixel. Blocks that haven't been read count as solid.
    bool isSolidAt(QPoint pixel) const
    {
        return !m_solid.valid(pixel) || m_solid.constScanLine(pixel.y())[pixel.x() / 8] >> pixel.x() % 8 & 1;
    }

    /// Returns the premultiplied pixels down to the last used row. No copy is kept: another call reads the file again.
    QImage takePixels();

private:
    // In pixels; blocks begin at whole bytes of `m_solid`, so that threads never write to the same byte
    static constexpr int kColumnWidth = 8;

    struct Placed {
        Block block;
        QPoint position;
    };
    static void read(const Placed& placed, std::span<const uchar> packed, uchar* pixels, uchar* solid);

    const std::shared_ptr<const QFile> m_packed;
    std::vector<Placed> m_blocks;
    std::vector<int> m_filled = std::vector<int>(kWidth / kColumnWidth);  // used height of each column
    QImage m_solid;  // one bit for each pixel, set if it can be hit
};

}
