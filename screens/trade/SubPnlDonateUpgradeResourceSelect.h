#pragma once

#include "base/Record.h"
#include "model/layer/IPoint.h"
#include "model/records/BuildingCalls.h"
#include "model/rules/EconomyEnums.h"
#include "screens/trade/SubPnlDonate.h"
#include "ui/BehaviourPanel.h"
#include "ui/Facts.h"
#include "ui/Rows.h"

class Building;
class Shard;

// clang-format off

/// A gift to a building of the whole city.
RECORD(GiftRow, Record,
    (int64_t, id),
    (std::string, sprite),
    (std::string, giver),
    (std::string, note),  // when it was given
    (std::string, amount),
    (bool, isOwn))

// clang-format on

/// The upgrade of a building by donations of all citizens: what it needs, its effects, and the latest gifts. A page of
/// the building's panel.
class SubPnlDonateUpgradeResourceSelect : public ui::Panel<"trade/SubPnlDonateUpgradeResourceSelect"> {
public:
    using Panel::Panel;
    void Init(IPoint tile);  // of the building

private:
    void RefreshData();
    void showChanges(const Building& building, const Shard& shard);
    void ShowDonationsToThisBuilding(const Building& building);
    std::optional<SubPnlDonate::Purpose> describeGift(Commodities commodity) const;
    void openDonate(Commodities commodity);
    bool isStillNeeded(Commodities gift, const Building& building, const Shard& shard) const;
    void closeDonate();
    bool donate(Commodities commodity, int64_t amount, SubPnlDonate::OnAnswer onAnswer);

    Label m_prompt{root, "txtChooseResourceMessage"};
    Label m_next{root, "contDonationsAndChanges/txtNext"};
    Item m_donatePlace{root, "donate"};
    ui::Facts m_changes{root, "contDonationsAndChanges/txtChanges"};
    ui::Rows<GiftRow> m_gifts{root, "contDonationsAndChanges/DonationsScrollView"};
    Button m_upgrade{root, "contDonationsAndChanges/btnUpgrade"};
    int m_buildingID = 0;
    Commodities m_gift = Commodities::nothing;  // the goods whose donation is open
    int m_rankWhenOpened = 0;                   // the building's level when the donation was opened
};
