#pragma once

#include "engine/map/Numerals.h"
#include "engine/map/Picture.h"

#include <QStringList>

#include <deque>
#include <memory>
#include <unordered_map>

/// Pictures of a thing from all sides: the first one faces right on the screen, the others follow counter-clockwise.
using Sides = std::vector<const engine::Picture*>;

/// The pictures of a battle, on one texture. Only the sheets of the two armies are loaded, in the background. At the
/// usual distance they are loaded at half their width and height, with four bytes a pixel. Close up they have full size
/// and one byte a pixel, the number of a colour in a palette. Both take the same memory, but a texture with a palette
/// can't be scaled down for a distant view.
class BattleSprites {
public:
    /// `sheets`: names of files in assets/battle. The camp is always added.
    explicit BattleSprites(const QStringList& sheets);

    /// Adds the sheets of other troops.
    void add(const QStringList& sheets);

    /// Chooses the size of the texture for the current zoom. Called once a frame, with the screen's pixels per cell.
    void setPixelsPerCell(double pixelsPerCell);

    const Sides& sides(const std::string& name);
    /// Returns the frames of an animation, such as "RomanArcher_Walk".
    const std::vector<Sides>& clip(const std::string& name);
    /// Returns any picture by its name, such as "Icon/icnShield" or "Rank/12"; nullptr = unknown.
    const engine::Picture* picture(const std::string& name);

    const engine::TexturesPtr& textures() const { return m_textures; }
    /// The icons and ranks over troops and buildings are on a texture of their own.
    const engine::TexturesPtr& textureOfSigns() const { return m_signs; }

    const engine::Numerals numerals;  // for countdowns

private:
    struct SheetPicture : engine::Picture {
        size_t sheet;
        QRectF area;  // on the sheet, in pixels
    };
    struct Page;  // the layout of the sheets on the texture

    void readIndex(const QString& name, size_t sheet);
    void cutSigns();
    void replaceTexture(bool isFullSize);

    std::deque<SheetPicture> m_pictures;
    std::deque<engine::Picture> m_signPictures;
    std::unordered_map<std::string, const engine::Picture*> m_byName;
    std::unordered_map<std::string, Sides> m_sides;
    std::unordered_map<std::string, std::vector<Sides>> m_clips;
    engine::TexturesPtr m_textures;
    engine::TexturesPtr m_signs;
    std::shared_ptr<Page> m_page;
    bool m_isFullSize = false;
    bool m_isChangingSize = false;  // the sheets are being read in the other size
};
