#pragma once

#include "ui/BehaviourPanel.h"

/// The cards of opened packs. They lie face down and turn over one after another, the rarest first.
class PnlOpenedCards : public ui::Panel<"store/PnlOpenedCards"> {
public:
    using Panel::Panel;
    void Init(const std::vector<int>& cards, int packID);
    /// Shows these cards, ordered from common to rare, in place of the previous ones.
    void SetupGrid(const std::vector<int>& cards, int packID);

private:
    void showPacksLeft();
    void OpenMorePacks(int count);

    Item m_buttons{content, "bottomButtons"};
    int m_packID = 0;
};
