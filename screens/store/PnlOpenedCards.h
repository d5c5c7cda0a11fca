#pragma once

#include "ui/BehaviourPanel.h"

/// Opened packs: their cards lie face down and turn over one after another, the rarest first.
class PnlOpenedCards : public ui::Panel<"store/PnlOpenedCards"> {
public:
    using Panel::Panel;
    void Init(const std::vector<int>& cards, int packID) { SetupGrid(cards, packID); }
    /// From common to rare. Other cards take the place of those that lie there.
    void SetupGrid(const std::vector<int>& cards, int packID);

private:
    void showPacksLeft();
    void OpenMorePacks(int count);

    Item m_buttons{content, "bottomButtons"};
    int m_packID = 0;
};
