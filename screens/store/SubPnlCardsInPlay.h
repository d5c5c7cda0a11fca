#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/CardRow.h"
#include "ui/Rows.h"
#include "ui/Segments.h"
#include "ui/StorePanelEnums.h"

// clang-format off

/// A card that works, or waits for its turn.
RECORD(CardInPlayRow, CardRow,
    (DateTime, until),      // its end or its turn; minimum: until it is used
    (bool, waits))

// clang-format on

/// What works at the moment, and for how long: the player's own cards, his suburb's, and those of the city's centre,
/// where others wait in line.
class SubPnlCardsInPlay : public ui::Panel<"store/SubPnlCardsInPlay"> {
public:
    using Panel::Panel;
    void Init();
    /// The player's own and his suburb's; the centre's are everybody's.
    static int countOwn(const Client& client);

private:
    void UpdateCardGroup();
    std::vector<CardInPlayRow> personalCards() const;
    std::vector<CardInPlayRow> suburbCards() const;
    QVariantList cityLines() const;

    Label m_heading{root, "txtHeader"};
    ui::Segments m_groups{root, "Buttons"};
    ui::Rows<CardInPlayRow> m_cards{root, "ScrollGrid"};
    ui::CardGroups m_group = ui::CardGroups::personal;
};
