#pragma once

#include "screens/empire/HomeOffer.h"
#include "screens/empire/modes/ReachMode.h"

/// The player looks for a plot for a suburb. Provinces that are closed to this suburb are grey. Taps open places as
/// always, and cities offer their plots.
class ChooseHomeMode : public ReachMode {
public:
    ChooseHomeMode(ui::UICanvasManager& canvas, EmpireMap& map, const HomeOffer& offer);

    const HomeOffer offer;

    bool begin() override;
    bool tap(QPointF) override { return false; }
};

/// Starts the search on the empire map, if possible in this region.
void chooseHome(ui::UICanvasManager& canvas, EmpireMap& map, const HomeOffer& offer, ProvinceZones region);
/// Continues a search during which the player has looked at a city, unless it has succeeded.
void continueChoice(ui::UICanvasManager& canvas, EmpireMap& map, const HomeOffer& interrupted);
/// Tells a player without a city what to do, and shows a city that has room.
void chooseFirstHome(ui::UICanvasManager& canvas, EmpireMap& map);

/// Returns the offer of the current search, or else of the selected city.
HomeOffer currentOffer(const ui::UICanvasManager& canvas);
