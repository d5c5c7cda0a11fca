#pragma once

#include "model/rules/SenateEnums.h"
#include "model/rules/SkinEnums.h"
#include "ui/CityPanelEnums.h"
#include "ui/Controls.h"

class Client;
class ShardResources;

namespace ui {

/// A player wherever he is shown: `UserSealAndSurround { objectName: "seal" }`. In lists his record carries `seal`, see
/// sealOf, and the row draws it.
class UserSealAndSurround : public Kind<"seal"> {
public:
    using Kind::Kind;

    /// The player's own seal, as he drew it last.
    void UpdateToMySeal() const;
    /// Anybody's; a tap opens his profile, unless it only tells.
    void UpdateSealToUserID(int64_t userID, bool andSetInteractable = true) const;
    /// Of those who lived here long ago, with their rank.
    void ShowSealAsAncientForum(AncientForumTypes type) const;
    /// Nobody holds this place.
    void DisplayAsEmpty() const;

    void SetTxtAndSurroundRank(int rank) const { set("rank", rank); }
    void ShowLeaderIcon(UserSealAndSurroundLeaderType leader) const;
    /// By what the city tells of him.
    void ShowLeaderIconFromShardResources(const ShardResources* resources) const;

    /// On a small plate below; an empty text hides it.
    void SetUsernameText(const Text& name) const { set("name", name); }
    void SetGodBannerGod(SenateGods god) const { set("god", toInt(god)); }
    void ShouldShowCardsInPlayIndicator(bool isShown) const { set("cardsInPlay", isShown); }

    /// Without an action it only tells.
    void SetBtnListener(Action action) const;

    // The game doesn't use this yet.
    /// The ring fills towards the player's next rank, and pulses when he may take it.
    void UpdateMyRankProgress() const;

private:
    bool show(const Text& design) const;  // false: it was shown already
};

/// A player's seal for a list's record: his own design, one told with the city, or that of who has none.
std::string sealOf(const Client& client, int64_t userID);
/// "prefectus", "deputy" or nothing, as templates know them.
Text leaderName(UserSealAndSurroundLeaderType leader);
UserSealAndSurroundLeaderType leaderTypeOf(const ShardResources* resources);

}
