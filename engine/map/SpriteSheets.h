#pragma once
#include "engine/map/AtlasPage.h"
#include "engine/map/Picture.h"

#include <QHash>
#include <QString>

#include <optional>
#include <vector>

namespace engine {

/// Pictures by collection and name, packed by tools/packsprites. Whoever asks for one brings it onto the view's
/// texture, for good: a whole city shows a sixth of them. One for each view: its texture leaves memory with it.
class SpriteSheets {
public:
    SpriteSheets();

    /// The index that the build made: "city".
    static QString packed(const QString& name);

    /// `index` is the packer's .json file. False, and logged, if it cannot be read.
    bool load(const QString& index);

    /// A missing name is logged once and gives a labelled stand-in of the size that the name tells ("_3x3_").
    PicturePtr find(const QString& collection, const QString& name);
    bool has(const QString& collection, const QString& name) const
    {
        return m_entries.contains(collection + '/' + name);
    }

    /// All names that begin so, in the order of their names: the frames of an animation.
    std::vector<PicturePtr> frames(const QString& collection, const QString& start);

    /// The same thing from all sides: name_v0 faces right on the screen, the others follow counter-clockwise. One
    /// picture if it has no sides.
    std::vector<PicturePtr> sides(const QString& collection, const QString& name);

    const TexturesPtr& textures() const { return m_shared; }

private:
    struct Block {
        AtlasPage::Block packed;
        std::shared_ptr<AtlasPage> page;  // none: nobody has asked for it yet
        quint32 texture = 0;
        QPoint at;
    };
    struct Entry {  // of the index; lengths in pixels
        int block = 0;
        QRect place;         // in the block
        QPoint pivot;        // from there
        int tiles = 0;       // that its footprint is long
        double perUnit = 1;  // pixels
        bool isFlat = false;
        QHash<QString, QPointF> points;
    };
    static Picture cut(const QString& name, const Entry& entry, const Block& block);
    const Block& bring(int block);
    PicturePtr picture(const QString& key);
    PicturePtr standIn(const QString& name);

    std::shared_ptr<QFile> m_packed;
    std::vector<Block> m_blocks;
    std::shared_ptr<AtlasPage> m_page;                  // that still has room
    quint32 m_texture = 0;                              // its place in the list
    QHash<QString, Entry> m_entries;                    // by "collection/name"
    QHash<QString, PicturePtr> m_pictures, m_standIns;  // the same, once asked for
    std::shared_ptr<Textures> m_textures;
    TexturesPtr m_shared;  // the same list, for layers
    std::shared_ptr<QImage> m_standInPage;
    quint32 m_standInTexture = 0;
};

}
