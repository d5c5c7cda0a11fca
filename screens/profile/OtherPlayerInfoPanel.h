#pragma once

#include "model/records/Users.h"
#include "model/rules/SenateEnums.h"
#include "ui/BehaviourPanel.h"
#include "ui/Facts.h"
#include "ui/Rows.h"
#include "ui/SmallOptionsPanel.h"
#include "ui/UserSealAndSurround.h"

// clang-format off

/// One of his cities.
RECORD(ProfileCity, Record,
    (int64_t, id),  // of the city
    (std::string, name),
    (std::string, picture),
    (std::string, level),
    (std::string, glory),
    (std::string, citizens),
    (int32_t, god, toInt(SenateGods::none)),
    (bool, isHere)) // it is on the screen

// clang-format on

/// Another player: who that is and where he lives.
class OtherPlayerInfoPanel : public ui::Panel<"profile/OtherPlayerInfoPanel"> {
public:
    using Panel::Panel;
    /// `back` leads to where the player came from; none: there is no way back.
    void Init(int64_t userID, Action back = {});
    /// What the server tells of him.
    void show(const UserInfoData& info);

private:
    void SetPlayerInfo();
    std::vector<ProfileCity> cities() const;
    void visit(int64_t shardID);
    void UpdateButtonTexts();
    void DoOnMessageButtonPress();

    const ui::UserSealAndSurround m_seal{content, "UserSealAndSurround"};
    const Label txtName{content, "txtName"};
    const ui::Facts m_facts{content, "StatsLayoutG"};
    const ui::Rows<ProfileCity> m_cities{content, "suburbsInlayScroll"};
    int64_t lastUserID = -1;
    const Button btnSettings{content, "btnSettings"};
    const ui::SmallOptionsPanel m_messaging{content, "pnlMessaging"};
    std::optional<UserInfoData> m_info;  // none until the server has told
    std::optional<int> m_place;          // in the ranking
};
