#pragma once

#include "model/rules/Cards.h"
#include "ui/BehaviourCard.h"
#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"

/// One card, large: what it does, and the way to play it.
class BehaviourCardInformationPanel : public ui::Panel<"store/BehaviourCardInformationPanel"> {
public:
    using Panel::Panel;
    void Init(Cards card);

private:
    /// After each play: it closes when none is left.
    void UpdateCard();
    void play(bool andClose);
    /// What it would do now.
    void showEffect() const;

    ui::BehaviourCard m_card{content, "bCard"};
    Label m_name{content, "txtName"}, m_description{content, "txtDescription"};
    ui::PriceButton m_play{content, "contBtns/btnPlayCard"}, m_playOnce{content, "contBtns/btnPlayCardOnce"};
    const CardDefinitionData* m_definition = nullptr;
    bool m_wasHeld = false;
};
