#pragma once

#include "model/records/LegionCalls.h"
#include "screens/army/BarracksView.h"
#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"

#include <optional>

/// The player looks after a legion: he chooses the troops of its cohorts, fills their gaps and puts them in order.
class SubPnlBarracks : public ui::Panel<"army/SubPnlBarracks"> {
public:
    using Panel::Panel;
    /// The barracks, whose legion may change, or a legion; the other is -1.
    void Init(int buildingID, int legionID);
    bool ClosePopup() override;

private:
    void UpdateInfo();
    void showCohort(int index, const CohortCard& cohort);
    void showResupply();
    /// The page about these troops; its arrows lead to the legion's others, or to all on offer.
    void ShowTroopInfoPanel(eTroopType troop, bool isOnOffer);
    void refreshLegionsFromServer();

    void makeOffers();
    void OpenBuyPanelScroller(int formationID);
    void askBeforeExchange(TroopTypes troop);
    void SetFormation(TroopTypes troop);
    void ResupplyClicked();
    ApplyFormationsParams resupplyRequest() const;
    void SwapCohorts(int from, int to);
    /// The map shows the legion's new strength before the next update does.
    void strengthenMarker(int64_t updateID);
    void hasChanged(int64_t updateID);
    const Legion* legion() const;

    Icon m_icon{content, "imgLegionFlag/imgLegionIcon"};
    Label m_title{content, "txtLegionTitle"}, m_coins{content, "txtCoins"};
    Group m_cohorts{content, "cohorts"}, m_offers{content, "pnlTroopSelectScroll/offers"};
    Item m_shine{content, "ShineObject"};
    Item m_picker{content, "pnlTroopSelectScroll"}, m_pickerMask{content, "pnlTroopSelectScroll/SubCloseMask"};
    ui::PriceButton m_resupply{content, "btnResupply"};

    std::vector<Button> m_cohortCards, m_offerCards;
    std::vector<int32_t> m_levels;
    int m_buildingID = -1, m_legionID = -1;
    int64_t m_chosenCohort = -1;  // keeps its number when it changes its place
};
