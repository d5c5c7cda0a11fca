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

// What the shop's storefront and its counter share.

/// As templates draw it: name, picture, glow, price, and count of those he holds.
QVariantMap packOnSale(const CardCollection& collection, const ZelcorCardPackCatalogueEntry& entry);
QVariantList packsOnSale(const CardCollection& collection);
/// An amount and the picture of an aureus.
std::string aureiText(int64_t amount);
/// Says so when they are his.
void buyPacks(ui::UICanvasManager& canvas, const Lifetime& owner, int32_t packID, int32_t count,
              std::function<void(bool isBought)> then);
