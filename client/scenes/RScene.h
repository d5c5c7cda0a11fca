#pragma once

#include "base/Enum.h"

/// What the window shows as a whole. Panels are no scenes: they lie above one.
ENUM(SceneKind, None = 0, Login, Shard, Empire, Battle, Senate, Epochs, TributeHall)

/// One such scene, as the family of screens that draws it makes it. SceneUpdater owns it.
class RScene {
public:
    virtual ~RScene() = default;

    /// Shows it. The scene before it is gone already.
    virtual void Initialise() {}
    /// Takes it off the screen; the next one follows at once.
    virtual void OnUnload() {}
    /// Once a frame, after the client has worked off what arrived.
    virtual void UpdateFunction() {}
};
