#pragma once

#include "model/rules/SenateEnums.h"
#include "model/rules/SkinEnums.h"
#include "ui/CityPanelEnums.h"
#include "ui/Controls.h"

#include <optional>

class Client;
class ShardResources;

namespace ui {

/// A player's seal with rank and other marks: `UserSealAndSurround { objectName: "seal" }`. Lists don't need this
/// class: their records have a member `seal`, set to the result of sealOf(), and the QML template draws it.
class UserSealAndSurround : public Kind<"seal"> {
public:
    using Kind::Kind;

    /// Shows the player's own seal in its latest form.
    void UpdateToMySeal() const;
    /// Shows a player's seal. A tap opens the profile if `andSetInteractable`.
    void UpdateSealToUserID(int64_t userID, bool andSetInteractable = true) const;
    /// Shows the seal and rank of an abandoned forum.
    void ShowSealAsAncientForum(AncientForumTypes type) const;
    /// Shows an empty place.
    void DisplayAsEmpty() const;

    /// Shows the rank: on small seals as a number, on large ones as an emblem around the seal, the surround.
    void SetTxtAndSurroundRank(int rank) const { set("rank", rank); }
    /// Shows the mark of a leader or deputy. `none` removes it; `notSet` leaves it as it is.
    void ShowLeaderIcon(UserSealAndSurroundLeaderType leader) const;
    /// Shows whether the owner of these resources is the city's leader or a deputy. None leaves the mark as it is.
    void ShowLeaderIconFromShardResources(const std::optional<const ShardResources>& resources) const;

    /// Shows the name on a small plate below; an empty text hides it.
    void SetUsernameText(const Text& name) const { set("name", name); }
    void SetGodBannerGod(SenateGods god) const { set("god", toInt(god)); }
    void ShouldShowCardsInPlayIndicator(bool isShown) const { set("cardsInPlay", isShown); }

    /// Sets the action of a tap; without one the seal can't be tapped.
    void SetBtnListener(Action action) const;

    // Unused part of the agreed interface:
    /// Fills the ring towards the player's next rank. It pulses when the player can rank up.
    void UpdateMyRankProgress() const;

private:
    bool show(const Text& design) const;  // returns false if it was shown already
};

/// Returns the design of a player's seal, as QML templates draw it. Players whose seal is unknown have the default one.
std::string sealOf(const Client& client, int64_t userID);
/// Returns the name of the leader's mark in templates: "prefectus", "deputy" or nothing.
Text leaderName(UserSealAndSurroundLeaderType leader);
UserSealAndSurroundLeaderType leaderTypeOf(const std::optional<const ShardResources>& resources);

}
