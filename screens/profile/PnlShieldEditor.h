#pragma once

#include "model/records/Shields.h"
#include "model/rules/SkinEnums.h"
#include "ui/BehaviourPanel.h"

/// The editor of the player's seal.
class PnlShieldEditor : public ui::Panel<"profile/PnlShieldEditor"> {
public:
    explicit PnlShieldEditor(const Opening& opening);
    void Init();

private:
    /// The parts of a seal that can be coloured. Players call them background, border and emblem, and so does the
    /// QML file.
    enum Part { Field, Surround, Charge };

    void popuplateSeals();  // shows the edited seal
    void shieldChanged();
    void setChanged(bool isChanged) const;
    void showSaved();
    /// Replaces the border or emblem by the one that stands `offset` places further in the list.
    void step(Part part, int offset);
    void setColour(int colourIndex);
    void save();
    int16_t& colourOf(Part part);

    const std::vector<ShieldElements> m_surrounds;
    const std::vector<ShieldElements> m_charges;
    const std::vector<ShieldColours> m_colours;
    ShieldDefinition editingShield;  // the seal as edited; it has at least one charge
    Item m_surround{content, "border", "moved(int)"};
    Item m_charge{content, "charge", "moved(int)"};
    Button btnRevert{content, "btnRevert"};
    Button btnSave{content, "btnSave"};
};
