#pragma once

#include "client/battle/CityAttackChoice.h"
#include "model/rules/Store.h"
#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"
#include "ui/Rows.h"

// clang-format off
RECORD(CityAttackPlayerLine, Record,
    (int64_t, id),  // the user's
    (std::string, name),
    (std::string, seal),
    (int32_t, rank),
    (std::string, prize),   // the glory to win; empty for other prizes
    (std::string, prizeSprite),
    (std::string, cost),    // of the attack, in coins
    (bool, isTooExpensive),
    (std::string, note),    // countdown to the full prize, or a text that imperial points are available
    (bool, hasArch),        // a road leads from the suburb to the edge of the city
    (std::string, reason),  // why the attack isn't possible; empty = it is
    (std::string, choice),  // goods or house to take, or the request to choose; empty = no choice needed
    (std::string, choiceSprite))
// clang-format on

/// Lets the player choose a prize, then a target in the city, and attack.
class PnlSelectInCityTargetToAttack : public ui::Panel<"battle/fort/PnlSelectInCityTargetToAttack"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};
    void Init(int32_t legionID, const PreAttackCity_ReturnData& reply);
    bool ClosePopup() override;

private:
    void SetupAttackTypeButtons();
    void SelectCityAttackOption(CityAttackPrizeTypes type);
    void DisplayMessageWhyAttackTypeIsDisabled(CityAttackPrizeTypes type, const PrizeRefusal& refusal);
    void PopulateTargets();
    std::optional<Store> storeAtHome() const;
    std::string whyNotStored(Commodities commodity) const;
    std::string explainPrize() const;
    std::string explainWait(const PreAttackInfoClient& target, int64_t seconds) const;
    CityAttackPlayerLine lineOf(const PreAttackInfoClient& target) const;
    void SetTargetUserID(int64_t userID);
    void UpdateLaunchAttackButton();
    std::string explainVainAttack() const;
    void DoOnBtnLaunchAttackPressed();
    void launchAttack();
    const PreAttackInfoClient* target() const;
    bool needsChoice() const;

    // ---- The choice of goods or a house
    void OpenSelectScreen();
    void CloseSelectScreen();
    void fillGoods();
    void fillHouses();
    /// `houseBand`: a range of house levels; see CityAttackChoice.
    void choose(Commodities commodity, int houseBand);

    int32_t m_legionID = -1;
    std::vector<PreAttackInfoClient> m_targets;
    CityAttackChoice m_choice;
    CityAttackChoice m_pendingChoice;  // in the selection screen, until confirmed

    Group m_types{content, "contAttackTypes"};
    Label m_heading{content, "leftSide/TxtHeading"};
    ui::Rows<CityAttackPlayerLine> m_lines{content, "leftSide/lines"};
    Item m_picture{content, "rightSide/imgStoneRecess"};
    Icon m_banner{m_picture, "imgAttackTypeBanner"};
    Label m_info{m_picture, "info/txtAttackInfo"};
    ui::PriceButton m_launch{content, "rightSide/btnLaunchAttack"};
    Item m_chosenTarget{content, "rightSide/target"};
    Item m_selectionScreen{content, "SelectionScreen"};
    Group m_goods{m_selectionScreen, "pnlResourceScrollable"};
    Group m_houses{m_selectionScreen, "pnlCaptureBuildingScrollable"};
    Button m_confirm{m_selectionScreen, "btnSelect"};
};
