#pragma once

#include "engine/map/Picture.h"

#include <QStringList>

#include <deque>
#include <memory>
#include <unordered_map>

/// The same thing from all sides: the first one faces right on the screen, the others follow counter-clockwise.
using Sides = std::vector<const engine::Picture*>;

/// The pictures of one battle. Only the sheets of those who fight in it are read, side by side with the window's first
/// frame, and all lie on one texture. From the usual distance half their width and height is all that can be seen. For
/// as long as somebody looks closer he gets the whole sheets, as numbers of their colours: that takes less memory than
/// the halves, but can't be seen from afar.
class BattleSprites {
public:
    /// Names of assets/battle; the camp comes by itself.
    explicit BattleSprites(const QStringList& sheets);

    /// Somebody has joined.
    void add(const QStringList& sheets);

    /// With each frame: how many pixels of the screen a cell takes.
    void lookFrom(double pixelsPerCell);

    const Sides& sides(const std::string& name);
    /// The frames of an animation: "RomanArcher_Walk".
    const std::vector<Sides>& clip(const std::string& name);
    /// "Icon/icnShield", "Rank/12", "Digit/7"
    const engine::Picture* sign(const std::string& name);

    const engine::TexturesPtr& textures() const { return m_textures; }
    const engine::TexturesPtr& textureOfSigns() const { return m_signs; }

private:
    struct Cut : engine::Picture {
        size_t sheet;
        QRectF place;  // on it, in pixels
    };
    struct Page;  // how the sheets lie on the texture

    void readIndex(const QString& name, size_t sheet);
    void cutSigns();
    void show(bool isWhole);

    std::deque<Cut> m_pictures;
    std::deque<engine::Picture> m_pictureSigns;
    std::unordered_map<std::string, const engine::Picture*> m_byName;
    std::unordered_map<std::string, Sides> m_sides;
    std::unordered_map<std::string, std::vector<Sides>> m_clips;
    engine::TexturesPtr m_textures, m_signs;
    std::shared_ptr<Page> m_page;
    bool m_isWhole = false, m_isReading = false;
};
