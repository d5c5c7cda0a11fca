#pragma once

#include "client/empire/EmpireSearch.h"
#include "ui/BehaviourPanel.h"
#include "ui/Search.h"

/// Finds places, provinces and players. A place or province is shown on the map, a player's profile is opened.
class PnlEmpireSearchbar : public ui::Panel<"empire/PnlEmpireSearchbar"> {
public:
    using Panel::Panel;
    static constexpr bool kOutlivesWorld = true;
    void Init();
    bool ClosePopup() override;

private:
    void show(const QString& text);
    void choose(const EmpireMapSearchResult& result) const;

    std::vector<EmpireMapSearchResult> m_results;
    ui::Search m_search{root, "InputSearchbox"};
};
