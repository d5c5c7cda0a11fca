#pragma once
#include <QImage>
#include <QRect>
#include <QStringList>
#include <atomic>
#include <future>
#include <vector>

namespace engine {

/// The pixels of one texture: a page of sprites, or a quarter of it for cards that take no more. Reading takes a good
/// part of a second, so it happens beside the game, on several threads.
class AtlasPage {
public:
    /// `strips` are the page's files from top to bottom, `height` that of each; `place` is the part that is wanted.
    AtlasPage(QStringList strips, int height, QRect place);

    const QRect place;

    /// As long as the page is being read, everything counts as solid.
    bool isSolidAt(QPoint pixel) const;

    /// Premultiplied; waits for the end of the reading. Leaves no copy behind: a second call reads the files again.
    QImage takePixels();

private:
    void read();
    void readStrip(int strip);

    const QStringList m_strips;
    const int m_height;
    QImage m_pixels, m_solid;  // `solid`: one bit a pixel, set where it can be hit
    std::atomic<bool> m_isRead = false;
    std::vector<std::future<void>> m_reading;
};

}  // namespace engine
