#pragma once

#include "ui/BehaviourPanel.h"

/// The cards of opened packs. They lie face down and turn over one after another, the rarest first.
class PnlOpenedCards : public ui::Panel<"store/PnlOpenedCards"> {
public:
    using Panel::Panel;
    void Init(const std::vector<int>& cards, int packID);
    /// Replaces the shown cards. The caller has sorted `cards` from common to rare.
    void SetupGrid(const std::vector<int>& cards, int packID);

private:
    void showPacksLeft();
    void OpenMorePacks(int count);

    Item m_buttons{content, "bottomButtons"};
    int m_packID = 0;
};
