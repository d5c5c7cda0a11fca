#pragma once

#include "model/rules/SkinEnums.h"
#include "ui/BehaviourPanel.h"
#include "ui/UserSealAndSurround.h"

/// A forum whose owners are long gone: its seal, its story, and how it looks.
class AncientForumInfoPanel : public ui::Panel<"profile/AncientForumInfoPanel"> {
public:
    using Panel::Panel;
    void Init(AncientForumTypes type);

private:
    const ui::UserSealAndSurround userSeal{content, "UserSealAndSurround"};
    const Label txtName{content, "txtName"}, txt{content, "txt"};
    const Icon img{content, "AncientImage"};
};
