#pragma once

#include "model/rules/SenateEnums.h"
#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"
#include "ui/TimeLeft.h"

/// The seven gods: the power that each lends to the player, which of them are active, and the price of a bribe.
class SenateGodsPanel : public ui::Panel<"senate/SenateGodsPanel"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Senate};
    void Init();

private:
    void UpdateOnce();  // shows the present state; called after every change
    QVariantMap cardOf(SenateGods god) const;
    void press(SenateGods god);
    void PressResearchRequired(SenateGods god);
    void UpdateProcessTime(const QVariantList& cards);
    void UpdateBribe();

    ui::TimeLeft m_processTime{content, "nextGodUpdateTimeCont"};
    Item m_bribe{content, "Bribe"};
    Label m_powerForDenarii{m_bribe, "txtPowerForDenarii"};
    ui::TimeLeft m_bribeTime{m_bribe, "txtBribeTime"};
    ui::PriceButton m_sendBribe{m_bribe, "btnBribe"};
};
