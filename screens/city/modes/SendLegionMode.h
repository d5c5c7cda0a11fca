#pragma once

#include "base/Lifetime.h"
#include "model/layer/IPoint.h"
#include "screens/city/map/PlacementCharacterSprite.h"
#include "ui/Item.h"
#include "ui/WorldSpaceLabel.h"
#include "ui/modes/MapMode.h"

class Building;
class CityLegions;
enum class ErrorCodes : int32_t;

namespace engine {
class MapPin;
}

/// The player's legion looks for its way: he drags it, or taps where it shall go, sees the way and its price, and sends
/// it.
class SendLegionMode : public ui::MapMode {
public:
    SendLegionMode(CityLegions& legions, int entityID) : m_legions(legions), m_entityID(entityID) {}

    bool begin() override;
    bool tap(QPointF pixel) override;
    void stepBack() override;
    void end() override;
    /// The tick may lie anywhere once it has been carried off.
    bool needsRoom() const override;
    /// The city has changed: the way may be barred now, or free.
    void refresh();

private:
    bool takesDrag(QPointF pixel) const;
    bool goesUpTo(const Building& building) const;
    IPoint goalAt(QPointF pixel) const;
    PlacementCharacterSprite::Preview plan(IPoint tile);
    IPoint nearestWayTo(IPoint tile);
    void preview(IPoint tile);
    bool leadsToHutOfOthers(IPoint goal) const;
    bool isOnAnotherLane(IPoint tile) const;
    bool leadsIntoReach(IPoint goal) const;  // of an enemy, who would hold him there
    bool isHeld() const;
    bool isBeside(IPoint goal, IPoint wish) const;
    void ask(IPoint goal, IPoint wish);  // shall he go there?
    ui::Item medal(const char* name, const char* sprite, const char* face, int aside, ui::Action deed);
    void showCost();
    void send();
    void tellWhyNot();
    void refuse();

    CityLegions& m_legions;
    int m_entityID;
    engine::MapPin* m_costPin = nullptr;
    ui::WorldSpaceLabel m_cost;
    ui::Item m_confirm, m_cancel;
    ErrorCodes m_refusal{};
    int m_commandPoints = 0;
};
