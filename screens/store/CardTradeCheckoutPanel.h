#pragma once

#include "ui/BehaviourPanel.h"

class CardTrade;

/// The list of all cards in a trade, for the player to confirm.
class CardTradeCheckoutPanel : public ui::Panel<"store/CardTradeCheckoutPanel"> {
public:
    using Panel::Panel;
    void Init(const CardTrade& trade, Action confirm, Action goBack);
};
