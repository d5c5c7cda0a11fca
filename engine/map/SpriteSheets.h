#pragma once
#include <QHash>
#include <QString>
#include <vector>

#include "engine/map/Picture.h"

namespace engine {

/// Pictures by collection and name, from the atlas pages that tools/packsprites makes. One for each view: its pages
/// leave memory with it.
class SpriteSheets {
public:
    SpriteSheets();

    /// The index that the build made: "city", "battle".
    static QString packed(const QString& name);

    /// `index` is the packer's .json file. False, and logged, if it cannot be read.
    bool load(const QString& index);

    /// A missing name is logged once and gives a labelled stand-in of the size that the name tells ("_3x3_").
    PicturePtr find(const QString& collection, const QString& name);
    bool has(const QString& collection, const QString& name) const
    {
        return m_pictures.contains(collection + '/' + name);
    }

    /// All names that begin so, in the order of their names: the frames of an animation.
    std::vector<PicturePtr> frames(const QString& collection, const QString& start) const;

    /// The same thing from all sides: name_v0 faces right on the screen, the others follow counter-clockwise. One
    /// picture if it has no sides.
    std::vector<PicturePtr> sides(const QString& collection, const QString& name);

    const TexturesPtr& textures() const { return m_shared; }

private:
    PicturePtr standIn(const QString& name);

    QHash<QString, PicturePtr> m_pictures, m_standIns;  // by "collection/name"
    std::shared_ptr<Textures> m_textures;
    TexturesPtr m_shared;  // the same list, for layers
    std::shared_ptr<QImage> m_standInPage;
    quint32 m_standInTexture = 0;
};

}  // namespace engine
