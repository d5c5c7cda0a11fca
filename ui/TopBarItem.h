#pragma once

#include "client/ClientEnums.h"
#include "model/rules/EconomyEnums.h"
#include "ui/Controls.h"

namespace ui {

/// What the player has now, as number and as text: 3/5 teams, 12.3K coins.
struct Amount {
    int64_t value = 0;
    Text text;
};

/// One of the player's points or goods in the top bar: `Row { objectName: "topInfoBar"; property Component entry:
/// Counter {} }`. What he gains counts up beneath it before it is added. A handle: copy it freely.
class TopBarItem {
public:
    /// `current` is asked when an animation ends: more may have come meanwhile.
    TopBarItem(const Item& counter, InfoType infType, std::function<Amount()> current,
               Commodities comType = Commodities::nothing);

    void SetBtnListener(Action action) const { m_counter.onClick(std::move(action)); }
    /// A loss is written at once, a gain counted up when it is to be animated.
    void SetTxtDisplValue(const Amount& amount, bool animateIncreasedValue, bool force = false) const;
    void AnimateIncreaseValue(int64_t delta) const;
    bool isAnimating() const { return m_counter.value("gains").toBool(); }

    void SetHint(const Text& title, const Text& body) const { m_counter.setHint(title, body); }
    /// Below 0 there is no bar.
    void SetBarFill(double part) const { m_counter.set("fill", part); }
    void ShowNotifBubble(bool isShown = true) const { m_counter.set("bubble", isShown ? "!" : ""); }
    /// In a world that has ended all can be read and none be opened.
    void SetToInteractable(bool isOn, bool hasWorldEnded = false) const;
    void ShouldShow(bool isShown) const { m_counter.show(isShown); }

private:
    void write(const Amount& amount) const;

    Button m_counter;
    std::function<Amount()> m_current;
};

}
