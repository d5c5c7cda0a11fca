#pragma once

#include "base/Lifetime.h"
#include "model/rules/BuildingTypes.h"

#include <functional>
#include <string>

class Building;
class Client;

namespace ui {
class UICanvasManager;
}

// What a player does to a building that stands: each says what it takes and asks before something is spent or lost.
// They serve the ring as well as the building's own pages.

/// "You need 3 more command points."
std::string missingPoints(int cost, double points);

/// A building that begins to work without a work permit would stand there and wait: he hears of it before it does. The
/// guide has its own words for that.
void tellIfNobodyIsFree(ui::UICanvasManager& canvas, buildingTypes type);
void askToVault(ui::UICanvasManager& canvas, int buildingID);
/// A house that outgrows its ground is carried to a new place first.
void askToUpgrade(ui::UICanvasManager& canvas, int buildingID);
/// A house that has outgrown its plot is carried to a larger one. `ended` runs when it stands there, or stays.
void seekLargerPlot(
    ui::UICanvasManager& canvas, int buildingID, std::function<void()> ended = [] {});
/// Builders begin with the next level, in a city or in one of its towns. False when nothing was sent.
bool orderUpgrade(
    Client& client, const Building& building, const Lifetime& owner = Lifetime::forever(),
    std::function<void()> answered = [] {});
void askToCancelUpgrade(ui::UICanvasManager& canvas, int buildingID);
