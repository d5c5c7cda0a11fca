#pragma once

#include "base/Enum.h"

/// The scenes that can fill the window; Shard is a city. Panels are shown on top of them.
ENUM(SceneKind, None = 0, Login, Shard, Empire, Battle, Senate, Epochs, TributeHall)

/// A scene. Each is created by the folder of screens/ that draws it; SceneUpdater owns it.
class RScene {
public:
    virtual ~RScene() = default;

    /// Shows the scene. The previous one has been unloaded.
    virtual void Initialise() {}
    /// Removes the scene from the screen; the next one follows at once.
    virtual void OnUnload() {}
    /// Called once a frame, after the client has handled new data.
    virtual void UpdateFunction() {}
};
