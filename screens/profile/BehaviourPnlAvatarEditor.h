#pragma once

#include "client/account/AvatarData.h"
#include "ui/BehaviourPanel.h"
#include "ui/LoginPanelEnums.h"
#include "ui/Segments.h"

#include <functional>
#include <optional>

/// The editor of the player's avatar: a row of choices for each part, and above it the result. The avatar isn't stored;
/// it is lost when the panel closes. So far only the gallery opens the editor, and its texts are in English.
class BehaviourPnlAvatarEditor : public ui::Panel<"profile/BehaviourPnlAvatarEditor"> {
public:
    using Panel::Panel;
    void Init();
    /// Shows the choices of this step.
    void setCurrentState(ui::PanelState state);

private:
    struct Choice {
        Action choose;
        std::string name;                // of a choice without a picture
        std::optional<AvatarData> look;  // the avatar on the choice's picture
        bool isChosen = false;
    };

    std::vector<Choice> choices();
    void addStep(std::vector<Choice>& choices, const std::string& name, ui::PanelState next);
    /// Adds a choice. `look` is the avatar on its picture; `change` is what the choice does to the player's avatar.
    void addLook(std::vector<Choice>& choices, const AvatarData& look, std::function<void(AvatarData&)> change);
    void showChoices();
    void UpdateBustView();

    ui::PanelState m_currentState = ui::PanelState::BustCategories;
    LightingPack m_pack = LightingPack::Basic;  // whose directions of light are shown
    AvatarData m_editData;
    AvatarData m_saved;  // the avatar to which btnRevert returns; btnSave replaces it
    std::vector<Choice> m_choices;

    ui::Segments m_categories{content, "pnlMainCategories"};
    Toggle tglToggleBackground{content, "tglToggleBackground"};
    Button btnSave{content, "pnlRevertSave/btnSave"};
    Button btnRevert{content, "pnlRevertSave/btnRevert"};
};
