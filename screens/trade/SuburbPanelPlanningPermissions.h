#pragma once

#include "model/records/Cities.h"
#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"

/// Permissions for the player's cities to be in regions further out, the second page of the suburb menu.
class SuburbPanelPlanningPermissions : public ui::Panel<"trade/SuburbPanelPlanningPermissions"> {
public:
    using Panel::Panel;
    /// The field that is selected at first: one of the player's cities, and a region of the empire.
    void Init(int cityID = -1, int region = -1);

private:
    /// A field of the table, which has a row for each city and a column for each region.
    enum class Field {
        Nothing,    // the city can never be there
        Here,       // the city is there
        Permitted,  // the city can be moved or founded there
        Past,       // the city can't return there
        Bound,      // locked until the first city has left the homeland
        Guest,      // the permission is for sale, but only to registered players
        Open,       // the permission is for sale
        Later       // other permissions come first
    };
    static const char* stateOf(Field field);
    Field fieldOf(const PlayerCityData& suburb, int region) const;
    void UpdateFields();
    /// Describes the selected field and sets up the button for it.
    void explainChosen();
    void offerPermission();
    void explainRegion(int region);
    bool mustRegister() const;
    bool offerHome(const PlayerCityData& suburb);
    void confirm();

    Label m_heading{root, "bigbox/txtHeading"};
    Label m_body{root, "bigbox/txtBody"};
    ui::PriceButton m_confirm{root, "bigbox/btnConfirm"};
    int m_cityID = -1;
    int m_region = -1;
    bool m_isBuying = false;  // otherwise the button leads to the empire map
};
