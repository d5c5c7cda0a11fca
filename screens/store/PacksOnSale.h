#pragma once

#include "base/Lifetime.h"

#include <QVariant>

#include <functional>
#include <string>

class CardCollection;
struct ZelcorCardPackCatalogueEntry;
namespace ui {
class UICanvasManager;
}

// Functions for the places of the shop that sell and open card packs.

/// Returns a pack's values for QML: name, picture, glow, price, and the number that the player holds.
QVariantMap packOnSale(const CardCollection& collection, const ZelcorCardPackCatalogueEntry& entry);
/// Returns these values of all packs on sale.
QVariantList packsOnSale(const CardCollection& collection);
/// Returns an amount of aurei with their icon.
std::string aureiText(int64_t amount);
/// Buys packs and confirms the purchase to the player. `then` is also called if the purchase fails.
void buyPacks(ui::UICanvasManager& canvas, const Lifetime& owner, int32_t packID, int32_t count,
              std::function<void(bool isBought)> then);
/// Returns whether the packs are being opened now.
bool openPacks(ui::UICanvasManager& canvas, int32_t packID, int32_t count);
