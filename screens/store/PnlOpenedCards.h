#pragma once

#include "model/rules/Cards.h"
#include "ui/BehaviourPanel.h"

/// The cards of opened packs. They lie face down and turn over one after another, the rarest first.
class PnlOpenedCards : public ui::Panel<"store/PnlOpenedCards"> {
public:
    using Panel::Panel;
    void Init(const std::vector<Cards>& cards, int packID);
    /// Shows these cards, together with earlier ones that still lie face down.
    void SetupGrid(const std::vector<Cards>& cards, int packID);

private:
    void showPacksLeft();
    void OpenMorePacks(int count);

    Item m_buttons{content, "bottomButtons"};
    int m_packID = 0;
    int m_packsLeft = 0;
    std::vector<const CardDefinitionData*> m_cards;
};
