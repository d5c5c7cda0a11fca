#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/Player.h"
#include "ui/ForumSealCanvas.h"
#include "ui/WorldSpaceLabel.h"

#include <QPointer>
#include <QRectF>

#include <functional>
#include <map>
#include <string>
#include <vector>

class CityMapView;
class Client;
class Shard;

namespace engine {
class MapPin;
}

/// What stands over the city in words: who lives where, how long things take, what was spent and what can't be done.
/// It ends before the map.
class CityLabels {
public:
    CityLabels(Client& client, CityMapView& map) : m_client(client), m_map(map) {}
    /// Whether the display around the map lies there, in the window.
    std::function<bool(const QRectF& area)> isCovered = [](const QRectF&) { return false; };

    /// After each update of the city.
    void showOwners(const Shard& shard);
    /// Whose name is written there, by his forum's building; 0 = none.
    int forumNamedAt(QPointF pixel) const;
    /// All names but that of one forum (0: none is left out). Those in the way keep away.
    void fadeNames(bool areShown, int exception);
    /// Once a second: until scaffolding comes down, a battle ends or a fort is mended.
    void showCountdowns(const Shard& shard, PlayerID player, int64_t now);

    /// A sentence floats up from a building's bubble: why it can't be collected.
    void ShowMessage(const std::string& message, IPoint tile);
    /// Over a bubble: what its goods would cost in command points, and what else is to know. 0 takes it away.
    void ShowPrice(int commandPoints, const std::string& more, IPoint tile);
    /// "-5" and the points' icon rise over a tile.
    void PlayCPCostAnimation(int cost, IPoint tile);

private:
    bool isInTheWay(const ui::ForumSealCanvas& name) const;
    void showStates(const Shard& shard, PlayerID player, int64_t now);
    void showCountdown(IPoint tile, const std::string& text, const QColor& colour, double fill);

    Client& m_client;
    CityMapView& m_map;
    struct Countdown {
        IPoint tile;
        engine::MapPin* pin;
        ui::WorldSpaceLabel label;
        bool isOver = false;
    };
    std::vector<Countdown> m_countdowns;
    struct Owner {
        engine::MapPin* pin = nullptr;
        ui::ForumSealCanvas canvas;
        bool isShown = true, isInTheWay = false, isFar = false;
    };
    std::map<int, Owner> m_owners;       // by their forums
    QPointer<engine::MapPin> m_message;  // that floats by
    QPointer<engine::MapPin> m_price;
};
