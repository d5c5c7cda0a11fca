#pragma once

#include "model/rules/AllianceEnums.h"
#include "ui/Facts.h"

#include <optional>

namespace ui {
class BehaviourPanel;
}

/// Of whom a profile tells; what isn't known yet is none.
struct ProfiledPerson {
    int64_t userID;
    int32_t allianceID = -1;
    AlliancePositions alliancePosition{};
    std::optional<int> numCities{};
};

/// House, alliance, cities and seat. What leads on closes the profile.
std::vector<ui::Fact> profileFacts(ui::BehaviourPanel& profile, const ProfiledPerson& person);
