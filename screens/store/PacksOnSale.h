#pragma once

#include "base/Lifetime.h"

#include <QVariant>

#include <functional>
#include <string>

class CardCollection;
namespace ui {
class UICanvasManager;
}

// What the shop's storefront and its counter share.

/// As templates draw them: name, picture, glow, price, and count of those he holds.
QVariantList packsOnSale(const CardCollection& collection);
/// Of all kinds on sale.
int packsHeld(const CardCollection& collection);
/// An amount and the picture of an aureus.
std::string aureiText(int64_t amount);
/// Says so when they are his.
void buyPacks(ui::UICanvasManager& canvas, const Lifetime& owner, int32_t packID, int32_t count,
              std::function<void(bool isBought)> then);
