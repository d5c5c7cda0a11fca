#pragma once

#include "model/rules/SkinEnums.h"
#include "ui/BehaviourPanel.h"
#include "ui/UserSealAndSurround.h"

/// An abandoned forum: its seal, its story, and a picture.
class AncientForumInfoPanel : public ui::Panel<"profile/AncientForumInfoPanel"> {
public:
    using Panel::Panel;
    void Init(AncientForumTypes type);

private:
    ui::UserSealAndSurround userSeal{content, "UserSealAndSurround"};
    Label txtName{content, "txtName"};
    Label txt{content, "txt"};
    Icon img{content, "AncientImage"};
};
