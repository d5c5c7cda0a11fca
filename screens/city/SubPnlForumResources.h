#pragma once

#include "client/city/pages/BuildingPage.h"
#include "ui/BehaviourPanel.h"

class Building;
class Shard;

/// What a forum stores, as a page of its panel.
class SubPnlForumResources : public ui::Panel<"city/SubPnlForumResources"> {
public:
    using Panel::Panel;
    void Init();
    void updateLocalInfo(const Building& forum, const Shard& shard);

private:
    struct Section {
        StoreSection kind;
        Group tiles;
        std::vector<StoredCommodity> shown;
    };
    Section m_sections[3]{{StoreSection::RawMaterials, Group(root, "pnlExtractor/pnlScrollItemsExtractor")},
                          {StoreSection::Products, Group(root, "pnlResources/pnlScrollItemsResources")},
                          {StoreSection::Exotic, Group(root, "pnlExotic/pnlScrollItemsExotic")}};
};
