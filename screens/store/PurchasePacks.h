#pragma once

#include "model/records/AccountReplies.h"
#include "ui/BehaviourPanel.h"
#include "ui/Facts.h"
#include "ui/PriceButton.h"
#include "ui/Steppers.h"

/// The purchase of one kind of pack, with its amount and price. It is shown on top of the shop.
class PurchasePacks : public ui::Panel<"store/PurchasePacks"> {
public:
    using Panel::Panel;
    void Init(const ZelcorCardPackCatalogueEntry& offered);

private:
    void showCost();
    void buy();

    ui::LimitStepper m_amount{root, "Stepper"};
    ui::Facts m_change{root, "txtChange"};  // aurei and packs, before and after the purchase
    ui::PriceButton m_buy{root, "btnBuy"};
    ZelcorCardPackCatalogueEntry m_offered;
};
