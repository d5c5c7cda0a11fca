#pragma once

#include "ui/BehaviourPanel.h"

class CardTrade;

/// All that the player is about to trade, before he agrees.
class CardTradeCheckoutPanel : public ui::Panel<"store/CardTradeCheckoutPanel"> {
public:
    using Panel::Panel;
    void Init(const CardTrade& trade, Action confirm, Action goBack);
};
