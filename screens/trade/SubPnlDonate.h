#pragma once

#include "model/rules/EconomyEnums.h"
#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"
#include "ui/TradeSliderControl.h"

/// The player gives towards something that more than one gift pays for: a common building, or his fund for moving. Who
/// opens it says what it is for, and sends the gift.
class SubPnlDonate : public ui::Panel<"trade/SubPnlDonate"> {
public:
    using Panel::Panel;

    struct Purpose {
        std::string title;
        std::string name;     // of what is given to
        std::string picture;  // "building/147/10"
        int64_t held = 0;
        int64_t needed = 0;
        Commodities gift = Commodities::nothing;
        double owned = 0;
        double room = 0;        // of the player's own store; 0: nobody asks
        bool isAtOnce = false;  // all that is needed, or nothing
        int64_t wanted = 0;     // what the player saves for lacks so much; 0: whatever he has
        std::string note{};     // what he should know first
    };
    /// `donate` sends so much, and tells the button when the answer is there; `leave` is the way back.
    using Donate = std::function<bool(int64_t amount, Action answered)>;
    void Init(const Purpose& purpose, Donate donate, Action leave);
    bool ClosePopup() override
    {
        const bool hasWayBack = m_back.isShown();
        if (hasWayBack) m_back.press();
        return hasWayBack;
    }

private:
    void UpdateTradeButtonInteractability();

    Purpose m_purpose;
    int64_t m_amount = 0;
    const Label m_title{root, "txtTitle"}, m_note{root, "txtNote"};
    const Button m_back{root, "btnBack"};
    const ui::TradeSliderControl m_slider{root, "TradeSliderControl"};
    const ui::PriceButton m_donate{root, "btnDonate"};
};
