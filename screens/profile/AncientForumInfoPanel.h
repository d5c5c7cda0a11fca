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
    const ui::UserSealAndSurround userSeal{content, "UserSealAndSurround"};
    const Label txtName{content, "txtName"};
    const Label txt{content, "txt"};
    const Icon img{content, "AncientImage"};
};
