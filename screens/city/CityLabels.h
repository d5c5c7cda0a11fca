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
struct BuildingStateTimer;

namespace engine {
class MapPin;
}

/// What stands over a building or an army while something happens to it: an icon and the time left.
std::string textOf(const BuildingStateTimer& timer);
QColor colourOf(const BuildingStateTimer& timer);

/// The texts over the city: owners of forums, countdowns, prices and refusals. Must be destroyed before the map.
class CityLabels {
public:
    CityLabels(Client& client, CityMapView& map) : m_client(client), m_map(map) {}
    /// Returns whether the display around the map or a ring of actions covers this area of the window.
    std::function<bool(const QRectF& area)> isCovered = [](const QRectF&) { return false; };
    /// Returns whether an army's time is shown in this area of the window.
    std::function<bool(const QRectF& area)> hasArmysTime = [](const QRectF&) { return false; };

    /// Called after each update of the city.
    void showOwners(const Shard& shard);
    /// Returns the building ID of the forum whose name plate is at this pixel; 0 = none.
    int forumNamedAt(QPointF pixel) const;
    /// Shows or hides all name plates. The plate of `hiddenForum` (0 = none) and plates that cover something stay
    /// hidden.
    void fadeNames(bool areShown, int hiddenForum);
    /// Shows how long construction, battles, repairs and the like still take. Called once a second.
    void showCountdowns(const Shard& shard, PlayerID player, int64_t now);

    /// Lets a message rise from a building's bubble, such as why its goods can't be collected.
    void ShowMessage(const std::string& message, IPoint tile);
    /// Shows over a bubble what its goods cost in command points, with `note` below it.
    void ShowPrice(int commandPoints, const std::string& note, IPoint tile);
    void removePrice();
    /// Lets "-5" and the icon of command points rise over a tile.
    void PlayCPCostAnimation(int cost, IPoint tile);

private:
    bool isInTheWay(const ui::ForumSealCanvas& canvas) const;
    void showStates(const Shard& shard, PlayerID player, int64_t now);
    /// `fill`: the filled part of the bar below the text, from 0 to 1; -1 = no bar.
    void showCountdown(IPoint tile, const std::string& text, const QColor& colour, double fill);

    Client& m_client;
    CityMapView& m_map;
    struct Countdown {
        IPoint tile;
        engine::MapPin* pin;
        ui::WorldSpaceLabel label;
        bool isOver = false;
        bool isShown = false;
    };
    std::vector<Countdown> m_countdowns;
    struct NamePlate {
        engine::MapPin* pin = nullptr;
        ui::ForumSealCanvas canvas;
        bool isShown = true;
        bool isInTheWay = false;
        bool isFar = false;
    };
    std::map<int, NamePlate> m_namePlates;  // by building ID of the forum
    QPointer<engine::MapPin> m_message;     // the message on show
    QPointer<engine::MapPin> m_price;
};
