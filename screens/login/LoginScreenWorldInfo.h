#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/EpochBanner.h"

struct WorldDefinition;

/// Facts about a world for players who haven't entered it yet.
class LoginScreenWorldInfo : public ui::Panel<"login/LoginScreenWorldInfo"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Login};
    void UpdateToWorld(const WorldDefinition& world);

private:
    const ui::EpochBanner m_banner{content, "EpochBanner"};
    const Group m_lines{content, "lines"};
};
