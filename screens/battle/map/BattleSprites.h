#pragma once

#include "engine/map/Picture.h"

#include <QStringList>

#include <deque>
#include <memory>
#include <unordered_map>

/// The same thing from all sides: the first one faces right on the screen, the others follow counter-clockwise.
using Sides = std::vector<const engine::Picture*>;

/// The pictures of one battle. Only the sheets of those who fight in it are read, side by side with the window's first
/// frame, and all lie on one texture where the graphics card takes it. From the usual distance half their width and
/// height is all that can be seen, and takes a quarter of the memory; the rest comes for as long as somebody looks
/// closer.
class BattleSprites {
public:
    /// Names of assets/battle; the camp comes by itself.
    explicit BattleSprites(QStringList sheets);

    /// With each frame: how many pixels of the screen a cell takes.
    void lookFrom(double pixelsPerCell);

    const Sides& sides(const std::string& name);
    /// The frames of an animation: "RomanArcher_Walk".
    const std::vector<Sides>& clip(const std::string& name);
    /// "Icon/icnShield", "Rank/12", "Digit/7"
    const engine::Picture* sign(const std::string& name);

    const engine::TexturesPtr& textures() const { return m_textures; }

private:
    struct Page;  // of the textures, on its way to one
    void readIndex(const QString& sheet, QPoint at, QSize page, quint32 texture);
    void addSigns(QPoint at, QSize page, quint32 texture);
    void add(const std::string& name, QRectF place, QPointF pivot, double pixelsPerUnit, QSize page, quint32 texture);

    std::deque<engine::Picture> m_pictures;
    std::unordered_map<std::string, const engine::Picture*> m_byName;
    std::unordered_map<std::string, Sides> m_sides;
    std::unordered_map<std::string, std::vector<Sides>> m_clips;
    engine::TexturesPtr m_textures;
    std::vector<std::shared_ptr<Page>> m_pages;
    bool m_isWhole = false, m_isReading = false;
};
