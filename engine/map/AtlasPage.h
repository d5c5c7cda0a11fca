#pragma once
#include <QFile>
#include <QImage>

#include <memory>
#include <optional>
#include <span>
#include <vector>

namespace engine {

/// The pixels of one texture. A view shows few of all the pictures there are, so they come to it in blocks, when one is
/// first asked for. They are read on several threads, while the next frame waits.
class AtlasPage {
public:
    /// A PNG within the packed file.
    struct Block {
        qint64 start = 0, length = 0;
        QSize size;
    };
    /// The packed file stays open: a build may put a new one in its place while the game runs.
    AtlasPage(std::shared_ptr<const QFile> packed, int highest);

    static constexpr int kWidth = 4096;  // any card takes it
    const int highest;                   // the page grows downwards

    /// Where it lies from now on; none when the page has no room for it.
    std::optional<QPoint> add(const Block& block);

    /// What hasn't been read counts as solid.
    bool isSolidAt(QPoint pixel) const
    {
        return !m_solid.valid(pixel) || m_solid.constScanLine(pixel.y())[pixel.x() / 8] >> pixel.x() % 8 & 1;
    }

    /// Premultiplied, as high as the page is by now. Leaves no copy behind: the next call reads the file again.
    QImage takePixels();

private:
    static constexpr int kStep = 8;  // blocks begin at whole bytes of `m_solid`, so that the threads don't meet

    struct Placed {
        Block block;
        QPoint at;
    };
    static void read(const Placed& placed, std::span<const uchar> packed, uchar* pixels, uchar* solid);

    const std::shared_ptr<const QFile> m_packed;
    std::vector<Placed> m_blocks;
    std::vector<int> m_filled = std::vector<int>(kWidth / kStep);  // how far down, by column
    QImage m_solid;                                                // one bit a pixel, set where it can be hit
};

}
