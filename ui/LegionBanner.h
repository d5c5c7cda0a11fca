#pragma once

#include "model/rules/SenateEnums.h"
#include "ui/Controls.h"

class Client;
struct Legion;

namespace ui {

class UICanvasManager;

/// The heading of an army's ring: `LegionBanner { objectName: "LegionBanner" }`. The functions `ShouldShow…` set what
/// it shows.
struct LegionBanner : Button {
    LegionBanner(const Item& from, const char* path) : Button(from, path) { enable(false); }

    void SetHeadingText(const Text& text) const { set("heading", text); }  // empty texts take no room
    void SetSubHeadingText(const Text& text) const { set("subHeading", text); }
    /// Shows the emblem of one of the player's legions, 1 to 10; 0 = none.
    void ShouldShowLegionIcon(int legionNum) const;
    /// Shows the emblem, name and house of one of the player's legions, its march, and a note if it has no troops.
    void showOwn(const Client& client, const Legion& legion, const std::string& march = {}) const;
    /// Shows the leader's rank, and the seal that sealOf() returns.
    void UpdateUserSeal(const Text& seal, int rank) const
    {
        set("seal", seal);
        set("rank", rank);
    }
    void UpdateGodBanner(SenateGods god) const;
    /// Shows another player as the leader; a tap opens the profile.
    void showLeader(UICanvasManager& canvas, int64_t userID) const;
    /// Shows a picture and a number at the banner's right end, such as the number of armies.
    void ShouldShowCountAndRightIcon(const Text& sprite, const Text& count) const;
    /// Sets the action of a tap; without one the banner can't be tapped.
    void SetButtonListener(const Action& action) const;
};

}
