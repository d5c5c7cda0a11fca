#pragma once

#include "client/ClientEnums.h"
#include "client/hud/TopBar.h"
#include "ui/Controls.h"

namespace ui {

/// An amount in the top bar: `Row { objectName: "topInfoBar"; property Component entry: Counter {} }`. Gains are
/// counted below the amount before they are added.
class TopBarItem {
public:
    /// `current` is called at the end of an animation, since the amount may have changed meanwhile.
    TopBarItem(const Item& counter, InfoType infType, std::function<TopBarCount()> current);

    void SetBtnListener(Action action) const { m_counter.onClick(std::move(action)); }
    /// Shows a loss at once, and a gain with an animation if `animateIncreasedValue`. `force`: writes the text even if
    /// the value is the same.
    void SetTxtDisplValue(const TopBarCount& count, bool animateIncreasedValue, bool force = false) const;
    void AnimateIncreaseValue(int64_t delta) const;
    bool isAnimating() const { return m_counter.value("isCountingUp").toBool(); }

    void setHint(const Text& title, const Text& body) const { m_counter.setHint(title, body); }
    /// Sets the bar; values below 0 hide it.
    void SetBarFill(double fill) const { m_counter.set("fill", fill); }
    void ShowNotifBubble(bool isShown = true) const { m_counter.setBubble(isShown ? "!" : ""); }
    /// After the end of the world the values can be read, but their panels can't be opened.
    void SetToInteractable(bool isOn, bool hasWorldEnded = false) const;
    void ShouldShow(bool isShown) const { m_counter.show(isShown); }

private:
    void write(const TopBarCount& count) const;

    Button m_counter;
    std::function<TopBarCount()> m_current;
};

}
