#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/CardRow.h"
#include "ui/Rows.h"
#include "ui/Segments.h"
#include "ui/StorePanelEnums.h"

// clang-format off

/// A card in play, or one that waits for its turn.
RECORD(CardInPlayRow, CardRow,
    (DateTime, until),      // the card's end, or its start if it waits; DateTime() = it lasts until it is used
    (bool, isWaiting))      // the card starts when the one before it ends

// clang-format on

/// All cards in play with their remaining time: those of the player, of the suburb, and of the city's centre, where
/// cards for one building follow each other.
class SubPnlCardsInPlay : public ui::Panel<"store/SubPnlCardsInPlay"> {
public:
    using Panel::Panel;
    void Init();
    /// Returns the number of cards in play for the player and the suburb, without those of the city's centre, which
    /// belong to all citizens.
    static int countOwn(const Client& client);

private:
    void UpdateCardGroup();
    std::vector<CardInPlayRow> personalCards() const;
    std::vector<CardInPlayRow> suburbCards() const;
    /// Returns a line for each building of the city's centre that has cards.
    QVariantList cityLines() const;

    Label m_note{root, "txtNote"};
    ui::Segments m_groups{root, "Buttons"};
    ui::Rows<CardInPlayRow> m_cards{root, "ScrollGrid"};
    ui::CardGroups m_group = ui::CardGroups::personal;
};
