#pragma once

#include "model/records/AccountReplies.h"
#include "ui/BehaviourPanel.h"
#include "ui/Steppers.h"

/// The part of the shop that sells card packs: the player chooses a kind and an amount of up to three digits.
class SubPnlCardPacks : public ui::Panel<"store/SubPnlCardPacks"> {
public:
    using Panel::Panel;
    void Init(Action openPacks);

private:
    /// Updates the list of packs at the side, and the texts about the chosen one.
    void CreateSideCardPacks();
    /// Chooses a kind of pack by its index in the catalogue.
    void SwitchCardPack(int pack);
    /// Shows what the player has now, and how a purchase would change it.
    void UpdateCardPacksPanel();
    void BuyCardPack();

    Item m_left{root, "LeftSide"};
    ui::LimitStepper m_amount{m_left, "Stepper"};
    Button m_buy{m_left, "btnBuy"};
    Button m_open{root, "btnOpenPacks"};
    ZelcorCardPackCatalogueEntry m_chosen;
};
