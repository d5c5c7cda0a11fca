#pragma once

#include "model/records/ProgressCalls.h"
#include "model/rules/SkinEnums.h"
#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"
#include "ui/ProfilePanelEnums.h"
#include "ui/Rows.h"
#include "ui/Segments.h"

// clang-format off

/// A statue for the pillar on a forum.
RECORD(TopperTileRow, Record,
    (int32_t, id),
    (std::string, sprite),
    (bool, owned),
    (bool, favourite),
    (bool, equipped))

// clang-format on

/// All statues for the pillar on the player's forum. Those that the player has won can be put up.
class SubPnlHallOfConquests : public ui::Panel<"profile/SubPnlHallOfConquests"> {
public:
    using Panel::Panel;
    void Init();

private:
    void UpdateItemsAfterEquippingAndFavouriting();
    std::vector<TopperTileRow> rows() const;
    void UpdateAllButtons();
    SetSkinItemParams request() const;
    void EquipUnequipAction();
    void FavouriteUnfavouriteAction();
    bool owns(ForumTopperIDs topper) const;
    ForumTopperIDs equipped() const;

    ui::TopperFilterTypes m_filter = ui::TopperFilterTypes::all;
    ForumTopperIDs m_chosen = ForumTopperIDs::alphaStone;

    ui::Segments m_filters{content, "filters"};
    ui::Rows<TopperTileRow> m_toppers{content, "toppers"};
    Label txtHeading{content, "TopperInfoPanel/txtHeading"};
    Label txtDescription{content, "TopperInfoPanel/txtDescription"};
    Button btnFavourite{content, "TopperInfoPanel/btnFavourite"};
    ui::PriceButton btnEquip{content, "TopperInfoPanel/btnEquip"};  // without a price, but it can explain a refusal
};
