#pragma once

#include "model/records/Users.h"
#include "model/rules/SenateEnums.h"
#include "ui/BehaviourPanel.h"
#include "ui/Facts.h"
#include "ui/Rows.h"
#include "ui/SmallOptionsPanel.h"
#include "ui/UserSealAndSurround.h"

// clang-format off

/// One of the player's cities.
RECORD(ProfileCity, Record,
    (int64_t, id),  // shard ID
    (std::string, name),
    (std::string, sprite),
    (std::string, level),
    (std::string, glory),
    (std::string, citizens),
    (int32_t, god, toInt(SenateGods::none)),
    (bool, isMapOpen))  // the city's own map is on the screen, behind the panel

// clang-format on

/// The profile of another player, with the player's cities.
class OtherPlayerInfoPanel : public ui::Panel<"profile/OtherPlayerInfoPanel"> {
public:
    using Panel::Panel;
    /// `goBack` returns to the panel that opened this one. Without it there is no back button.
    void Init(int64_t userID, Action goBack = {});
    /// Shows the server's answer about this player.
    void show(const UserInfoData& info);

private:
    void showOutOfReach();
    void SetPlayerInfo();
    std::vector<ProfileCity> cities() const;
    void visit(int64_t shardID);
    void UpdateButtonTexts();
    void DoOnMessageButtonPress();

    ui::UserSealAndSurround m_seal{content, "UserSealAndSurround"};
    Label txtName{content, "txtName"};
    ui::Facts m_facts{content, "StatsLayoutG"};
    ui::Rows<ProfileCity> m_cities{content, "suburbsInlayScroll"};
    int64_t lastUserID = -1;  // the player whose profile is shown
    bool m_isInReach = true;  // for letters
    Button btnSettings{content, "btnSettings"};
    ui::SmallOptionsPanel m_actionMenu{content, "pnlMessaging"};
    std::optional<UserInfoData> m_info;   // empty until the server has answered
    std::optional<int> m_placeInRanking;  // from 1; empty until it is known
};
