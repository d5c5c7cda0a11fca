#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"
#include "ui/Rows.h"
#include "ui/TableCells.h"

// clang-format off

RECORD(AntechamberRow, Record,
    (int64_t, id),  // user ID
    (PersonCell, person),
    (int32_t, god, -1),  // of the player's house; -1 = no banner
    (std::string, rank),
    (std::string, power),
    (std::string, time),
    (bool, isOwn))

// clang-format on

/// The players who wait for a seat in the senate, and the button to join them.
class SenateAntechamberPanel : public ui::Panel<"senate/SenateAntechamberPanel"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Senate};
    void Init();

private:
    void UpdatePanel();
    Text waitingNote(DateTime now) const;
    void UpdateEnterAntechamberButton();
    void EnterAntechamber();
    /// Scrolls to the player's row and lets it light up.
    void FindMe();

    ui::Rows<AntechamberRow> m_rows{content, "contAntechamberPlayers/rows"};
    Item m_contBottomButtons{content, "contBottomButtons"};
    ui::PriceButton m_enterAntechamber{m_contBottomButtons, "btnEnterAntechamber"};
};
