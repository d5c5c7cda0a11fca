#pragma once

#include "base/Lifetime.h"
#include "model/layer/IPoint.h"
#include "model/layer/LayerData.h"
#include "screens/city/map/PlacementCharacterSprite.h"
#include "ui/Item.h"
#include "ui/WorldSpaceLabel.h"
#include "ui/modes/MapMode.h"

#include <memory>
#include <optional>
#include <vector>

class Building;
class CityLegions;
class EPtr;
enum class ErrorCodes : int32_t;

namespace engine {
class MapPin;
}

/// Sends the player's legion: the player drags it or taps a goal, sees the way and its price, and confirms.
class SendLegionMode : public ui::MapMode {
public:
    SendLegionMode(CityLegions& legions, int entityID) : m_legions(legions), m_entityID(entityID) {}

    bool begin() override;
    bool tap(QPointF pixel) override;
    void stepBack() override;
    void end() override;
    /// True while the legion is shown at a goal, where displays could cover its buttons.
    bool hidesDisplays() const override;
    /// Updates path and price after a change of the city.
    void refresh();

private:
    std::optional<const EPtr> marker() const;  // the legion on the city's map
    bool takesDrag(QPointF pixel) const;
    bool canApproach(const Building& building) const;
    IPoint goalAt(QPointF pixel) const;
    PlacementCharacterSprite::Preview plan(IPoint tile);  // also sets m_refusal and m_commandPoints
    std::vector<IPoint> wayBackFrom(const std::vector<IPoint>& goals);
    IPoint nearestReachable(IPoint tile);
    void preview(IPoint tile);
    bool isInAnotherZone(IPoint tile) const;
    bool wouldBeHeldAt(IPoint goal) const;  // by an enemy: the legion couldn't go on before a victory
    bool isHeld() const;
    // The legion can't always reach the tapped tile: `goal` is where it would go instead.
    bool isCloseEnough(IPoint goal, IPoint tapped) const;
    void askToConfirm(IPoint goal, IPoint tapped);  // shows the price with buttons to confirm or cancel
    void showCost();
    void drop();  // goes where the player has let go of the legion, maybe after a question
    void send();
    void showRefusal();
    void refuse();  // also takes the legion back to its place

    CityLegions& m_legions;
    int m_entityID;
    engine::MapPin* m_costPin = nullptr;
    ui::WorldSpaceLabel m_cost;
    ui::Item m_confirm;
    ui::Item m_cancel;
    ErrorCodes m_refusal{};
    int m_commandPoints = 0;
    bool m_lacksPoints = false;  // with more command points the legion would get nearer to the goal
    std::unique_ptr<LayerData> m_layers = std::make_unique<LayerData>();  // for path searches
};
