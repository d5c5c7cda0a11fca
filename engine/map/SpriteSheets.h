#pragma once

#include "engine/map/AtlasPage.h"
#include "engine/map/Picture.h"

#include <QHash>
#include <QString>

#include <optional>
#include <vector>

namespace engine {

/// Provides pictures by collection and name, which tools/packsprites has packed. A picture is added to the view's
/// texture when it is first requested; a whole city needs a sixth of them. Each view has its own sheets, whose texture
/// is freed with the view.
class SpriteSheets {
public:
    SpriteSheets();

    /// Returns the path of an index that the build has made. `name` is for example "city".
    static QString indexFile(const QString& name);

    /// `index` is the packer's .json file. If it can't be read, this logs an error and returns false.
    bool load(const QString& index);

    /// Returns a picture. A missing one is logged once and replaced by a labelled placeholder, whose size is taken from
    /// the name ("temple_4x4").
    PicturePtr find(const QString& collection, const QString& name);

    /// Returns all pictures whose names begin with `start`, in the order of their names: the frames of an animation.
    std::vector<PicturePtr> frames(const QString& collection, const QString& start);

    const TexturesPtr& textures() const { return m_shared; }

private:
    struct Block {                        // one or several pictures that are loaded together
        AtlasPage::Block packed;          // its place in the packed file
        std::shared_ptr<AtlasPage> page;  // nullptr until a picture on it is requested
        quint32 texture = 0;
        QPoint position;  // on the page
    };
    struct Entry {  // an entry of the index; lengths are in pixels
        int block = 0;
        QRect area;     // within the block
        QPointF pivot;  // relative to `area`
        int tiles = 0;  // length of its footprint in tiles
        double pixelsPerUnit = 1;
        bool isFlat = false;
        QHash<QString, QPointF> points;
    };
    static Picture pictureOf(const QString& name, const Entry& entry, const Block& block);
    const Block& loadBlock(int block);
    PicturePtr picture(const QString& key);
    PicturePtr makePlaceholder(const QString& name);

    std::shared_ptr<QFile> m_packed;  // the file that contains the blocks
    std::vector<Block> m_blocks;
    std::shared_ptr<AtlasPage> m_page;  // the page with free space
    quint32 m_texture = 0;              // index of this page in m_textures
    QHash<QString, Entry> m_entries;    // by "collection/name"
    // The pictures requested so far, and the placeholders for missing ones, also by "collection/name"
    QHash<QString, PicturePtr> m_pictures;
    QHash<QString, PicturePtr> m_placeholders;
    std::shared_ptr<Textures> m_textures;
    TexturesPtr m_shared;  // the same list for layers, which can't change it
    std::shared_ptr<QImage> m_placeholderPage;
    quint32 m_placeholderTexture = 0;
};

}
