#pragma once

#include "model/records/LegionCalls.h"
#include "screens/army/BarracksView.h"
#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"

#include <optional>

/// Lets the player choose the troops of a legion's cohorts, refill them and change their order.
class SubPnlBarracks : public ui::Panel<"army/SubPnlBarracks"> {
public:
    using Panel::Panel;
    /// Shows the legion of a barracks, or the legion with an ID. The other ID is -1.
    void Init(int buildingID, int legionID);
    bool ClosePopup() override;

private:
    void UpdateInfo();
    void showCohort(int index, const CohortCard& cohort);
    void showResupply();
    /// Opens the page of a troop type. Its arrows lead to the legion's other types, or to all that are on offer.
    void ShowTroopInfoPanel(eTroopType troop, bool isOnOffer);
    void refreshLegionsFromServer();

    void makeOffers();
    void OpenBuyPanelScroller(int formationID);
    void showOffers();
    void askBeforeExchange(TroopTypes troop);
    void SetFormation(TroopTypes troop);
    void ResupplyClicked();
    SetFormationParams formationRequest(TroopTypes troop) const;  // for the chosen cohort
    ApplyFormationsParams resupplyRequest() const;
    void SwapCohorts(int from, int to);
    /// Sends an order that changes the legion's troops. The map shows the new strength at once, even if the panel has
    /// closed before the answer; `then` only runs while it is open.
    template <class Deed>
    bool changeTroops(const typename Deed::Params& request, std::function<void(const typename Deed::ReturnData&)> then);
    const Legion* legion() const;
    const Cohort_FormationSetup* chosenCohort() const;

    Icon m_icon{content, "imgLegionFlag"};
    Label m_title{content, "txtLegionTitle"};
    Label m_coins{content, "txtCoins"};
    Group m_cohorts{content, "cohorts"};
    Group m_offers{content, "pnlTroopSelectScroll/offers"};
    Item m_shine{content, "ShineObject"};
    Item m_picker{content, "pnlTroopSelectScroll"};
    ui::PriceButton m_resupply{content, "btnResupply"};

    std::vector<Button> m_cohortCards;
    std::vector<Button> m_offerCards;
    std::vector<int32_t> m_levels;  // the player's research levels by troop type
    int m_buildingID = -1;
    int m_legionID = -1;
    int64_t m_chosenCohort = -1;  // its setupID, which stays the same when cohorts are swapped
};
