#pragma once

#include "model/rules/EconomyEnums.h"
#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"
#include "ui/TradeSliderControl.h"

#include <functional>
#include <optional>

/// Lets the player donate to something that several gifts pay for: a building of the whole city, or the relocation
/// fund. The owner of the panel describes the purpose and sends the gift.
class SubPnlDonate : public ui::Panel<"trade/SubPnlDonate"> {
public:
    using Panel::Panel;

    struct Purpose {
        std::string title;
        std::string name;    // of the building or fund
        std::string sprite;  // such as "building/147/10"
        int64_t held = 0;    // what was given so far
        int64_t needed = 0;
        Commodities gift = Commodities::nothing;
        double owned = 0;                  // what the player has
        double capacity = 0;               // of the player's own store; 0 = not shown
        bool isAllOrNothing = false;       // only the whole amount can be given
        std::optional<int64_t> suggested;  // the slider's first amount; none = as much as possible
        std::string note;                  // advice
    };
    /// Returns nothing if the purpose no longer exists. Called again when the player's means or the city have changed.
    using Describe = std::function<std::optional<Purpose>()>;
    using OnAnswer = std::function<void(bool isAccepted)>;
    /// Sends a gift and calls `onAnswer` after the reply. Returns whether it was sent.
    using Donate = std::function<bool(int64_t amount, OnAnswer onAnswer)>;
    /// `leave` runs when the gift has been accepted, and when the player presses the button to go back. Without it
    /// there is no such button.
    void Init(const Describe& describe, Donate donate, Action leave);
    bool ClosePopup() override
    {
        const bool hasWayBack = m_back.isShown();
        if (hasWayBack) m_back.press();
        return hasWayBack;
    }

private:
    void show(const Purpose& purpose);
    void UpdateTradeButtonInteractability();
    /// Explains why no amount is set: the player has nothing to give, nothing more is needed, or it's still to choose.
    std::string whyNoGift() const;

    Purpose m_purpose;
    int64_t m_amount = 0;
    Label m_title{root, "txtTitle"};
    Label m_note{root, "txtNote"};
    Button m_back{root, "btnBack"};
    ui::TradeSliderControl m_slider{root, "TradeSliderControl"};
    ui::PriceButton m_donate{root, "btnDonate"};
};
