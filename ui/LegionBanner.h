#pragma once

#include "model/rules/SenateEnums.h"
#include "ui/Controls.h"

struct Legion;

namespace ui {

class UICanvasManager;

/// The heading of an army's ring: `LegionBanner { objectName: "LegionBanner" }` in a template.
class LegionBanner {
public:
    LegionBanner(const Item& from, const char* path) : m_banner(from, path) { m_banner.enable(false); }

    void SetHeadingText(const Text& text) const { m_banner.set("heading", text); }  // empty texts leave no gap
    void SetSubHeadingText(const Text& text) const { m_banner.set("subHeading", text); }
    /// The emblem of one of the player's own legions, 1 to 10; 0 = none.
    void ShouldShowLegionIcon(int legionNum) const;
    /// One of them with its name; a legion that has lost all its men says so, since its fort may be whole.
    void showOwn(const Legion& legion) const;
    /// The leader's seal, see sealOf, and his rank.
    void UpdateUserSeal(const Text& seal, int rank) const
    {
        m_banner.set("seal", seal);
        m_banner.set("rank", rank);
    }
    void UpdateGodBanner(SenateGods god) const;
    /// Both of another player; a tap leads to his page.
    void showLeader(UICanvasManager& canvas, int64_t userID) const;
    void ShouldShowCountAndRightIcon(const Text& sprite, const Text& count) const;
    /// A tap on it, such as for the leader's own page. Without an action it only tells.
    void SetButtonListener(const Action& action) const;

private:
    Button m_banner;
};

}
