#pragma once

#include "model/rules/Cards.h"
#include "ui/BehaviourCard.h"
#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"
#include "ui/TimeLeft.h"

/// A large view of one card, with its effect and buttons to play it.
class BehaviourCardInformationPanel : public ui::Panel<"store/BehaviourCardInformationPanel"> {
public:
    using Panel::Panel;
    void Init(Cards card);

private:
    /// Shows how many of these cards the player has, and whether they can be played now. Closes the panel after the
    /// last one is played.
    void UpdateCard();
    enum class AfterPlay { Stay, Close };  // what happens to the panel
    void play(AfterPlay afterPlay);
    /// Shows what the card would change at the moment.
    void showEffect() const;

    ui::BehaviourCard m_card{content, "bCard"};
    ui::TimeLeft m_timeLeft{content, "timeLeft"};             // of the same card in play
    ui::PriceButton m_play{content, "contBtns/btnPlayCard"};  // the panel stays open, to play another
    // Plays a card and closes the panel. Hidden for the last card, after which the panel closes anyway.
    ui::PriceButton m_playOnce{content, "contBtns/btnPlayCardOnce"};
    const CardDefinitionData* m_definition = nullptr;
    bool m_wasHeld = false;  // the player has had this card while the panel was open
};
