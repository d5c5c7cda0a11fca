#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/LegionBanner.h"
#include "ui/RadialUIHelper.h"
#include "ui/RingEnums.h"

#include <string>

class CityLegions;

/// The ring around a selected army. It commands the player's legion, or sends the city watch against an enemy.
class EntitySelectedCanvas : public ui::Panel<"city/EntitySelectedCanvas"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard};
    void Init(CityLegions& legions, int entityID);
    bool closesOnEscape() const override { return true; }

    /// Hides the ring while a legion is carried or a target is chosen.
    void ShouldShow(bool isShown);
    /// Marks what the player's legion can attack, or tells why it can't fight.
    void chooseTarget();
    /// Returns true, and tells the player, while the selected legion is in battle. Meanwhile it can only strike back at
    /// its attacker.
    static bool ShouldAndTryToDisplayFortErrorMessage(CityLegions& legions);
    /// Closes the ring because the selection has ended. A ring that the player closes ends the selection itself.
    void dismiss();

private:
    void SetupBanner();
    void SetLegionUserName();
    void SetupOwnEntity();
    bool canAttack() const;
    std::string whyNoAttack() const;
    void SetupOtherEntity();
    void SetupMove();
    void showNeeds() const;
    /// A button with a `refusal` is disabled and shows it.
    void AddRadialButton(ui::LegionPanelFunctions function, Action action, const std::string& refusal = {});
    void SetupButtons();
    void follow();  // moves the ring to the army

    CityLegions* m_legions = nullptr;
    int m_entityID = 0;
    ui::RadialUIHelper m_ring{root, "ring"};
    ui::LegionBanner m_banner{root, "LegionBanner"};
    bool m_hasAttackButton = false;
    bool m_canAttack = true;  // as the attack button shows
    bool m_isShown = true;
    bool m_isDismissed = false;
};
