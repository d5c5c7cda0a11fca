#pragma once

#include "client/scenes/RScene.h"

#include <bit>
#include <initializer_list>

/// A set of scenes, for example those in which a panel can be shown.
class SceneSet {
public:
    constexpr SceneSet(std::initializer_list<SceneKind> scenes)
    {
        for (const SceneKind scene : scenes) m_bits |= 1u << toInt(scene);
    }
    constexpr bool has(SceneKind scene) const { return m_bits >> toInt(scene) & 1; }
    constexpr bool isOne() const { return std::has_single_bit(m_bits); }

private:
    unsigned m_bits = 0;
};

/// All scenes inside a world, and `None`, which is the state before the first scene.
inline constexpr SceneSet kGameScenes{SceneKind::None,   SceneKind::Shard,  SceneKind::Empire,     SceneKind::Battle,
                                      SceneKind::Senate, SceneKind::Epochs, SceneKind::TributeHall};
/// All scenes, with the login screen.
inline constexpr SceneSet kAllScenes{SceneKind::None,   SceneKind::Login,  SceneKind::Shard,  SceneKind::Empire,
                                     SceneKind::Battle, SceneKind::Senate, SceneKind::Epochs, SceneKind::TributeHall};
