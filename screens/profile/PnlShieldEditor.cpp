/*
 * Lets the player edit a copy of the stored seal and sends it to the server on saving. Taps change
 * `editingShield` through step() or setColour(), and both end in shieldChanged(), which enables
 * the buttons and draws the seal anew. Reverting reads the stored seal again. The page and this
 * class name borders, emblems and colours by their index in the three lists, so both sides depend
 * on the same order.
 */
#include "screens/profile/PnlShieldEditor.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "client/Act.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "model/actions/SetShield.h"
#include "model/records/ShieldBytes.h"
#include "model/rules/ShieldUnlocks.h"
#include "ui/ShieldManager.h"

using namespace Loc::General;

// The lists are const and are filled here, before Init() hands them to the page. Indices held by
// the page therefore stay valid as long as the panel exists.
PnlShieldEditor::PnlShieldEditor(const Opening& opening)
    : Panel(opening),
      m_surrounds(GetAvailableShieldSurrounds()),
      m_charges(GetAvailableShieldCharges()),
      m_colours(GetAvailableShieldColours())
{
}

void PnlShieldEditor::Init()
{
    heading.setText(key_SealEditor());
    btnRevert.setText(key_Revert());
    btnRevert.onClick([this] { showSaved(); });
    btnSave.setText(key_Save());
    btnSave.onClick([this] { save(); });
    root.set("name", escaped(client.user.m_userName));
    root.set("parts", QStringList{Text(key_Background()), Text(key_Outer()), Text(key_Charge())});
    // The picture of a border is called by its number, that of an emblem by its enumerator.
    QStringList borders;
    QStringList emblems;
    QVariantList colours;
    for (const ShieldElements surround : m_surrounds) borders << QString::number(toInt(surround));
    for (const ShieldElements charge : m_charges) emblems << Text(wordOf(charge));
    for (const ShieldColours colour : m_colours) colours << ui::getColour(toInt(colour));
    root.set("borders", borders);
    root.set("emblems", emblems);
    root.set("colours", colours);
    m_surround.onTapped("moved(int)", [this](int offset) { step(Surround, offset); });
    m_charge.onTapped("moved(int)", [this](int offset) { step(Charge, offset); });
    root.onTapped("colourTapped(int)", [this](int colourIndex) { setColour(colourIndex); });
    showSaved();
}

/// Shows the player's stored seal. Without one the editor begins with the default seal, which others see in its place.
void PnlShieldEditor::showSaved()
{
    editingShield = ui::readSeal(vectorOf(client.user.shield));
    // colourOf(), step() and popuplateSeals() take the first charge without a test, so there must
    // be one before the seal is drawn. The background and the border stay as they were read.
    if (editingShield.charges.empty()) editingShield.charges = ui::defaultSeal().charges;
    setChanged(false);
    popuplateSeals();
}

// Returns a reference into `editingShield`, so setColour() writes through it what popuplateSeals()
// reads. For the emblem it points into the list of charges and must not be kept once that list is
// replaced.
int16_t& PnlShieldEditor::colourOf(Part part)
{
    if (part == Field) return editingShield.backgroundColour;
    if (part == Surround) return editingShield.surroundColour;
    return editingShield.charges.front().colour;
}

void PnlShieldEditor::popuplateSeals()
{
    root.set("design", ui::designOf(editingShield));
    m_surround.set("selectedIndex", indexIn(m_surrounds, ShieldElements(editingShield.surround)));
    m_charge.set("selectedIndex", indexIn(m_charges, ShieldElements(editingShield.charges.front().chargeID)));
    QVariantList partColours;
    // The order is that of `Part` and of the names in `parts`: place 1 is the border in both.
    for (const Part part : {Field, Surround, Charge}) partColours << indexIn(m_colours, ShieldColours(colourOf(part)));
    root.set("partColours", partColours);
}

void PnlShieldEditor::setChanged(bool isChanged) const
{
    btnRevert.enable(isChanged);
    btnSave.enable(isChanged);
    root.set("holdsInput", isChanged);
}

void PnlShieldEditor::shieldChanged()
{
    setChanged(true);
    popuplateSeals();
}

void PnlShieldEditor::step(Part part, int offset)
{
    const auto& list = part == Surround ? m_surrounds : m_charges;
    const int current = part == Surround ? editingShield.surround : editingShield.charges.front().chargeID;
    const int index = indexIn(list, ShieldElements(current));
    // A border or emblem that isn't in the list has no neighbours, so there is nothing to step to.
    if (index < 0) return;
    // The list is closed to a ring. With 5 borders, one step on from index 4 gives 5, which
    // becomes 0, and one step back from 0 gives 4.
    const int next = toInt(list[wrapped(index + offset, int(list.size()))]);
    if (part == Surround) editingShield.surround = uint8_t(next);
    else editingShield.charges.front().chargeID = int16_t(next);
    shieldChanged();
}

void PnlShieldEditor::setColour(int colourIndex)
{
    const int part = root.value("openPart").toInt();  // the part whose colours are shown
    if (part < Field || part > Charge || size_t(colourIndex) >= m_colours.size()) return;
    colourOf(Part(part)) = int16_t(m_colours[colourIndex]);
    shieldChanged();
}

void PnlShieldEditor::save()
{
    const SetShieldParams request{.shieldDef = exportToBytes(editingShield)};
    // The handler keeps its own copy of the request to compare with. If border 3 was sent and the
    // player has stepped to border 4 before the reply comes, the bytes differ and the new border
    // can still be saved.
    const bool isSent = client.act<SetShield>(request, lifetime, [this, request](const auto& reply) {
        btnSave.setSent(false);
        // Buttons stay active if saving has failed, or if the seal was changed meanwhile.
        setChanged(!reply.Success || request.shieldDef != exportToBytes(editingShield));
    });
    btnSave.setSent(isSent);
    // A further edit sets this to true again through shieldChanged(), and so does a failed reply
    // through setChanged().
    if (isSent) root.set("holdsInput", false);  // the seal is on its way and can't be lost
}
