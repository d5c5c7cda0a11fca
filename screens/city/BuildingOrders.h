#pragma once

#include "base/Lifetime.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"
#include "ui/Item.h"

#include <string>

class Building;
class Client;

namespace ui {
class UICanvasManager;
}

// What the player can do to a building that stands, for the ring of actions and for the building's panel. The functions
// called `askTo…` first tell the player what is spent or lost, and act only when the player agrees.

/// Returns "You need 3 more command points." `points` is what the player has.
std::string missingPoints(int cost, double points);

/// Returns whether another building of this type would stand idle because all worker slots are in use. Always false
/// while the guide runs.
bool lacksWorkerSlot(Client& client, buildingTypes type);
/// Asks, then moves the building into the vault.
void askToVault(ui::UICanvasManager& canvas, int buildingID);
/// Lets the player carry a house that has outgrown its plot to a larger one. `onEnd` runs when the house is placed or
/// the player has given up.
void startMoveToLargerPlot(ui::UICanvasManager& canvas, int buildingID, ui::Action onEnd);
/// Orders the next level, in a city or in one of its towns. `then` runs when the server has answered, unless
/// `owner` has ended by then. Returns false when nothing was sent.
bool orderUpgrade(Client& client, const Building& building, const Lifetime& owner = Lifetime::forever(),
                  ui::Action then = {});
/// Returns whether the order to upgrade this building has no answer yet.
bool isUpgradeOnItsWay(const Client& client, const Building& building);
/// Opens the trade page of a wharf for this commodity, if the city has one.
void openWharf(ui::UICanvasManager& canvas, Commodities commodity);
void askToCancelUpgrade(ui::UICanvasManager& canvas, int buildingID);
