#include "client/Client.h"
#include "client/store/CardCollection.h"
#include "screens/store/BehaviourCardInformationPanel.h"
#include "screens/store/PnlCards.h"
#include "screens/store/PnlOpenedCards.h"
#include "screens/store/PnlStorefront.h"
#include "screens/store/pnlReward.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Store.h"

void register_store(ui::UICanvasManager& canvas)
{
    auto& ways = canvas.to<ui::ways::Store>();
    ways.OpenCardsPanel = [&canvas](CardCategories category, ui::Action back, ui::Action exit) {
        canvas.open<PnlCards>(category, std::move(back), std::move(exit));
    };
    ways.OpenCardInfoPanel = [&canvas](Cards card) { canvas.open<BehaviourCardInformationPanel>(card); };
    ways.ShowOpenedCardsWindow = [&canvas](const std::vector<int>& cards, int packID) {
        if (auto* open = canvas.find<PnlOpenedCards>()) open->SetupGrid(cards, packID);
        else canvas.open<PnlOpenedCards>(cards, packID);
    };
    canvas.client.cardCollection.opened = [&ways](const std::vector<int32_t>& cards, int32_t packID) {
        ways.ShowOpenedCardsWindow(cards, packID);
    };
    ways.OpenShopPanel = [&canvas](ui::ShopPanelSubPanels page, ui::Action back, ui::Action exit) {
        if (auto* open = canvas.find<PnlStorefront>(); open && !open->isPanelClosing()) open->open(page);
        else canvas.open<PnlStorefront>(page, std::move(back), std::move(exit));
    };
    ways.OpenRewardPanel = [&canvas](const ui::Reward& reward) { pnlReward::show(canvas, reward); };
}
