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

/// The player holds something over his city until he puts it down or gives it up: a building, a piece of road, or
/// strokes of road to lay or to take away. The ring beside it shows a cross and a tick.
class HandMode : public ui::MapMode {
public:
    explicit HandMode(CityMap& map);

    /// The strokes, where roads are drawn.
    virtual const RoadLines* roads() const { return nullptr; }
    /// Why it can't be put down as it is held now; nothing when it can.
    virtual std::string refusal() const = 0;
    /// Command points for carrying it to where it is held now.
    virtual int moveCost() const { return 0; }
    /// What the ring says of it: why it can't be put down, as `refusal()` has just said, or what that costs and brings.
    virtual std::string words(const std::string& refusal) const;

    /// The order is out: until its answer comes, nothing can be changed or given up.
    bool isSent() const { return m_isSent; }

    /// Puts it down. The server's yes ends the mode, its no leaves everything in the hand; `then` hears which it was.
    /// False: nothing was sent.
    using Then = std::function<void(bool isDone)>;
    virtual bool confirm(Then then) = 0;

    /// It comes to where he taps. What stands where it stood isn't in the hand yet: another thing may be chosen.
    bool tap(QPointF pixel) override;
    void stepBack() override;
    void end() override;
    bool needsRoom() const override { return true; }

protected:
    template <class Deed> bool send(const typename Deed::Params& request, engine::SoundEffectTypes sound, Then then);
    template <class Deed> std::string refusalOf(const typename Deed::Params& request) const
    {
        return explained(client.check<Deed>(request));
    }
    /// It stands again where it stood: there is nothing to tell the server.
    bool putBack(const Then& then);
    /// nullptr while the player has no city before him.
    const Shard* shard() const;

    PlacementBuildingSprite& ghost() const;

    CityMap& map;
    ui::UICanvasManager& canvas;
    Client& client;

private:
    static std::string explained(ErrorCodes refusal);
    void showCost(int commandPoints, IPoint tile) const;
    void setSent(bool isSent);

    bool m_isSent = false;
    std::function<bool(QPointF)> m_drag;  // the map's, which has none meanwhile
    Lifetime m_lifetime;
};

template <class Deed>
bool HandMode::send(const typename Deed::Params& request, engine::SoundEffectTypes sound, Then then)
{
    setSent(true);
    const auto answered = [this, sound, then = std::move(then)](const typename Deed::ReturnData& reply) {
        setSent(false);
        if (reply.Success) {
            canvas.audio.PlaySoundEffect(sound);
            if constexpr (requires { reply.cpCost; }) showCost(reply.cpCost, {reply.locationX, reply.locationY});
        }
        if (then) then(reply.Success);
        if (reply.Success) canvas.modes.end(this);
    };
    const bool isOut = client.act<Deed>(request, m_lifetime, answered);
    if (!isOut) setSent(false);
    return isOut;
}
