#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/EpochBanner.h"
#include "ui/Facts.h"

struct WorldDefinition;

/// Facts about a world, opened from the login panel's list of worlds.
class LoginScreenWorldInfo : public ui::Panel<"login/LoginScreenWorldInfo"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Login};
    void UpdateToWorld(const WorldDefinition& world);

private:
    ui::EpochBanner m_banner{content, "EpochBanner"};
    ui::Facts m_lines{content, "lines"};
};
