#pragma once

#include "client/city/pages/BuildingPage.h"
#include "ui/BehaviourPanel.h"

/// The services that reach a house, as a page of its panel.
class BehaviourSubSubPnlServices : public ui::Panel<"city/BehaviourSubSubPnlServices"> {
public:
    using Panel::Panel;
    void UpdateValues(const std::vector<HouseService>& services);
};
