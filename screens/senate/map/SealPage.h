#pragma once

#include "engine/map/MapLayer.h"

#include <QHash>

#include <future>

/// One texture with the seals of all senators. It is drawn on another thread, and is empty until the first drawing is
/// finished.
class SealPage {
public:
    /// Draws a seal of this design, `size` pixels wide. Called on that thread.
    using Draw = std::function<QImage(const QString& design, int size)>;
    explicit SealPage(Draw draw);

    const engine::TexturesPtr& textures() const { return m_textures; }
    /// Sets the designs that the texture has to contain, and draws it anew if one is missing.
    void want(const QStringList& designs);
    /// Puts a finished drawing on the texture. Returns false if there is none.
    bool takeFinishedDrawing();
    bool isDrawing() const { return m_drawing.valid(); }
    /// Returns the seal's part of the texture, or a null rectangle if it isn't drawn yet.
    QRectF areaOf(const QString& design) const;

private:
    struct Page {
        QImage picture;
        QHash<QString, int> cells;  // index of each design's cell
    };
    void beginDrawing();

    const Draw m_draw;
    QStringList m_wanted;
    bool m_needsDrawing = false;  // designs are missing in the current drawing
    std::shared_ptr<Page> m_page = std::make_shared<Page>();
    std::shared_ptr<engine::Texture> m_texture;
    engine::TexturesPtr m_textures;
    std::future<Page> m_drawing;  // its destructor waits for the thread
};
