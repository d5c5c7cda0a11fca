#pragma once

#include "client/account/AvatarData.h"
#include "ui/BehaviourPanel.h"
#include "ui/LoginPanelEnums.h"
#include "ui/Segments.h"

#include <functional>
#include <optional>

/// A player chooses his likeness: a row of pictures for each part of it, and above them what they make together. It
/// isn't kept longer than the panel.
class BehaviourPnlAvatarEditor : public ui::Panel<"profile/BehaviourPnlAvatarEditor"> {
public:
    using Panel::Panel;
    void Init();
    /// Shows what there is to choose from at this step.
    void setCurrentState(ui::PanelState state);

private:
    struct Choice {
        std::function<void()> pick;
        std::string name;                  // of one without a picture
        std::optional<AvatarData> look{};  // of one that has a picture
        bool isOn = false;
    };

    std::vector<Choice> choices();
    void addStep(std::vector<Choice>& choices, const std::string& name, ui::PanelState next);
    /// A picture of `look`, which changes the likeness as `change` says.
    void addLook(std::vector<Choice>& choices, const AvatarData& look, std::function<void(AvatarData&)> change);
    void showChoices();
    void UpdateBustView();

    ui::PanelState m_currentState = ui::PanelState::BustCategories;
    LightingPack m_pack = LightingPack::Basic;  // whose lights are shown
    AvatarData m_editData, m_saved;
    std::vector<Choice> m_choices;

    ui::Segments m_categories{content, "pnlMainCategories"};
    Toggle tglToggleBackground{content, "tglToggleBackground"};
    Button btnSave{content, "pnlRevertSave/btnSave"}, btnRevert{content, "pnlRevertSave/btnRevert"};
};
