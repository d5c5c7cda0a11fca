#pragma once

#include "base/Lifetime.h"
#include "client/Act.h"
#include "engine/AudioManager.h"
#include "ui/UICanvasManager.h"
#include "ui/modes/MapMode.h"

#include <functional>
#include <string>

class CityMap;
class PlacementBuildingSprite;
class RoadLines;
class Shard;

/// The player holds something over the city until it is put down or given up: a building, a piece of road, or lines of
/// road to build or remove. The ring beside it shows a cross and a tick.
class PlacementMode : public ui::MapMode {
public:
    explicit PlacementMode(CityMap& map);

    /// Returns the drawn lines while roads are built or removed, else nullptr.
    virtual const RoadLines* roads() const { return nullptr; }
    /// Returns why the player can't put it down where it is now; empty when that is possible.
    virtual std::string whyNotPlaced() const = 0;
    /// Returns the price for moving an existing building or piece of road, in command points; else 0.
    virtual int moveCost() const { return 0; }
    /// Returns the text for the ring: the result of `whyNotPlaced()`, or else costs and effects.
    virtual std::string ringText(const std::string& refusal) const;

    /// True until the server answers the order. Meanwhile nothing can be changed or given up.
    bool isSent() const { return m_isSent; }

    using OnDone = std::function<void(bool isDone)>;
    /// Sends the order. The mode ends when the server accepts it and goes on when it refuses; `onDone` gets the result.
    /// Returns false if the order couldn't be sent.
    virtual bool confirm(OnDone onDone) = 0;

    /// Moves what the player holds to the tapped place. Returns false while an existing building is still at its old
    /// place, so that the tap can select something else.
    bool tap(QPointF pixel) override;
    /// Ends the mode without an order, and closes the ring of actions, too.
    void giveUp();
    void stepBack() override { giveUp(); }
    /// Checks the place again after a change of the city or of what the player can pay. Not called while the order is
    /// on its way: the city may contain the building already, which would then be in its own way.
    virtual void refresh();
    void end() override;
    bool hidesDisplays() const override { return true; }

protected:
    template <class Deed>
    bool send(const typename Deed::Params& request, engine::SoundEffectTypes sound, OnDone onDone);
    /// Ends the mode without an order, because nothing has been moved in the end.
    bool putBack(const OnDone& onDone);
    /// nullptr while no city is loaded.
    const Shard* shard() const;

    PlacementBuildingSprite& ghost() const;

    CityMap& map;
    ui::UICanvasManager& canvas;
    Client& client;

private:
    void showCost(int commandPoints, IPoint tile) const;
    void setSent(bool isSent);

    bool m_isSent = false;
    std::function<bool(QPointF)> m_suspendedDrag;  // the map's own takesDrag while an order is on its way
    Lifetime m_lifetime;
};

template <class Deed>
bool PlacementMode::send(const typename Deed::Params& request, engine::SoundEffectTypes sound, OnDone onDone)
{
    setSent(true);
    const auto onReply = [this, sound, onDone = std::move(onDone)](const typename Deed::ReturnData& reply) {
        setSent(false);
        if (reply.Success) {
            canvas.audio.PlaySoundEffect(sound);
            if constexpr (requires { reply.cpCost; }) showCost(reply.cpCost, {reply.locationX, reply.locationY});
        } else {
            refresh();
        }
        if (onDone) onDone(reply.Success);
        if (reply.Success) canvas.modes.end(this);
    };
    const bool wasSent = client.act<Deed>(request, m_lifetime, onReply);
    if (!wasSent) setSent(false);
    return wasSent;
}
