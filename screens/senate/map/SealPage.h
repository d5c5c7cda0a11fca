#pragma once

#include "engine/map/MapLayer.h"

#include <QHash>

#include <future>

/// All seals of the hall on one texture. They are drawn beside the game; until then there are none.
class SealPage {
public:
    /// A seal of that design, so many pixels wide. It runs on another thread.
    using Draw = std::function<QImage(const QString& design, int size)>;
    explicit SealPage(Draw draw);
    ~SealPage();

    const engine::TexturesPtr& textures() const { return m_textures; }
    /// These are wanted from now on. Those that it has already cost nothing.
    void want(const QStringList& designs);
    /// Takes what has been drawn; true when there is something new.
    bool update();
    bool isDrawing() const { return m_drawing.valid(); }
    /// Its part of the texture; null while it isn't there.
    QRectF place(const QString& design) const;

private:
    struct Page {
        QImage picture;
        QHash<QString, int> cells;
    };
    void begin();

    const Draw m_draw;
    QStringList m_wanted;
    bool m_isWanting = false;  // something new since the last drawing began
    std::shared_ptr<Page> m_page = std::make_shared<Page>();
    std::shared_ptr<engine::Texture> m_texture;
    engine::TexturesPtr m_textures;
    std::future<Page> m_drawing;
};
