/*
 * Lets the player put an avatar together from tiles, one step at a time. The current step decides
 * what choices() returns; showChoices keeps that list in m_choices and passes matching tiles to
 * QML. A tap comes back as an index and runs the action of that choice, which either opens another
 * step or changes m_editData and redraws. m_saved is the copy that m_editData is compared with and
 * reverted to.
 */
#include "screens/profile/BehaviourPnlAvatarEditor.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "loc/texts/General.h"
#include "screens/profile/AvatarManager.h"
#include "ui/UICanvasManager.h"

#include <QQmlEngine>

using enum ui::PanelState;

namespace {

// The order matters: an index here is added to BustsMale to find the step that the entry opens.
constexpr const char* kBustCategories[] = {"Male", "Female", "Animals", "Legendary", "Godlike"};
/// The step that each of the five buttons opens.
constexpr ui::PanelState kFirstSteps[] = {BustCategories, BustMaterialSelect, LightingPackSelect, BackgroundSetting,
                                          CameraPositions};

// Used for the tiles; the large picture is shown with FullView in each step.
FieldOfView viewOf(ui::PanelState state)
{
    if (state == BackgroundSetting) return FieldOfView::CollectablesView;  // shows more of the background
    if (state == LightingSelection || state == CameraPositions) return FieldOfView::BustView;
    return FieldOfView::FullView;
}

}

void BehaviourPnlAvatarEditor::Init()
{
    QQmlEngine& engine = *qmlEngine(canvas.mapArea());
    // The engine owns the provider and keeps it after the panel is gone, so a later editor on the
    // same engine finds it and doesn't add another.
    if (!engine.imageProvider("avatar")) engine.addImageProvider("avatar", new AvatarManager);
    heading.setText("Avatar");
    m_categories.setOptions({{"Busts"}, {"Finishes"}, {"Atmospheres"}, {"Backgrounds"}, {"Camera"}});
    // `button` indexes kFirstSteps directly, so the options above must stay in its order and
    // number.
    m_categories.onTap([this](int button) { setCurrentState(kFirstSteps[button]); });
    tglToggleBackground.setText("Background");
    tglToggleBackground.setOn(true);
    tglToggleBackground.onToggle([this](bool) { UpdateBustView(); });
    btnSave.setText(Loc::General::key_Save());
    btnSave.onClick([this] {
        // Once both are equal, UpdateBustView disables the two buttons.
        m_saved = m_editData;  // only until the panel closes, see the class
        UpdateBustView();
    });
    btnRevert.setText(Loc::General::key_Revert());
    btnRevert.onClick([this] {
        m_editData = m_saved;
        // The marks on the tiles were computed from the discarded avatar, so the tiles are rebuilt
        // as well.
        showChoices();
        UpdateBustView();
    });
    root.onTapped("chosen(int)", [this](int index) {
        const auto choose = m_choices[index].choose;  // a copy: choosing replaces m_choices
        choose();
    });
    // This fills the tiles but not the large picture, which is why UpdateBustView follows.
    setCurrentState(BustCategories);
    UpdateBustView();
}

void BehaviourPnlAvatarEditor::setCurrentState(ui::PanelState state)
{
    // Has to be set first, since showChoices builds its list from it.
    m_currentState = state;
    // Each button has the steps from its own first step up to the next button's.
    m_categories.select(countReached(kFirstSteps, state) - 1);
    showChoices();
    // Done only when the step changes. Choosing a look calls showChoices alone and doesn't ask for
    // this scroll.
    root.call("scrollToStart");
}

void BehaviourPnlAvatarEditor::addStep(std::vector<Choice>& choices, const std::string& name, ui::PanelState next)
{
    choices.push_back({[this, next] { setCurrentState(next); }, name});
}

void BehaviourPnlAvatarEditor::addLook(std::vector<Choice>& choices, const AvatarData& look,
                                       std::function<void(AvatarData&)> change)
{
    // Tries the change on a copy: if the avatar stays the same, it already has this look and the
    // tile is marked as chosen.
    AvatarData changed = m_editData;
    change(changed);
    // `change` is moved away here, so the trial call has to come before.
    const auto choose = [this, change = std::move(change)] {
        change(m_editData);
        showChoices();
        UpdateBustView();
    };
    choices.push_back({.choose = choose, .name = {}, .look = look, .isChosen = changed == m_editData});
}

std::vector<BehaviourPnlAvatarEditor::Choice> BehaviourPnlAvatarEditor::choices()
{
    std::vector<Choice> choices;
    // Starts from a default avatar and gets only the parts that matter in this step, so the tiles
    // differ in nothing else.
    AvatarData look;
    switch (m_currentState) {
    case BustCategories:
        // The steps with the busts of each category follow each other, from BustsMale on.
        for (int category = 0; category < int(std::size(kBustCategories)); ++category)
            addStep(choices, kBustCategories[category], ui::PanelState(toInt(BustsMale) + category));
        break;
    case BustsMale:
    case BustFemale:
    case BustAnimal:
    case BustLegendary:
    case BustGodlike:
        addStep(choices, "Back", BustCategories);
        // The distance from BustsMale is the category, so BustFemale, one step further, gives
        // BustCategory(1).
        look.bustType = BustCategory(toInt(m_currentState) - toInt(BustsMale));
        // The last bust stands first.
        for (int bust = AvatarManager::GetBustCount(look.bustType) - 1; bust >= 0; --bust) {
            look.bustIndex = bust;
            // Captures `look` by value, because the loop goes on changing it. Only the bust is
            // copied over, so the player keeps material, light and background.
            addLook(choices, look, [look](AvatarData& avatar) {
                avatar.bustType = look.bustType;
                avatar.bustIndex = look.bustIndex;
            });
        }
        break;
    case BustMaterialSelect:
        // The materials are shown on the player's own bust rather than on the default one.
        look.bustType = m_editData.bustType;
        look.bustIndex = m_editData.bustIndex;
        for (const auto material : allBetween(MaterialTypes::LimeStone, MaterialTypes::Crystal)) {
            look.bustMaterial = material;
            addLook(choices, look, [look](AvatarData& avatar) { avatar.bustMaterial = look.bustMaterial; });
        }
        break;
    case LightingPackSelect:
        for (const auto pack : allBetween(LightingPack::Basic, LightingPack::Subura))
            choices.push_back({[this, pack] {
                                   // Must precede setCurrentState, which builds the next tiles
                                   // from m_pack. The avatar keeps its old light until a direction
                                   // is chosen.
                                   m_pack = pack;
                                   setCurrentState(LightingSelection);
                               },
                               std::string(GetLightingPackName(pack))});
        break;
    case LightingSelection:
        addStep(choices, "Back", LightingPackSelect);
        look.lightingPack = m_pack;
        for (int light = 0; light < AvatarManager::GetLightCount(m_pack); ++light) {
            look.lightingSelectionIndex = light;
            addLook(choices, look, [look](AvatarData& avatar) {
                // Pack and direction are written together, since the index selects a direction
                // within the pack.
                avatar.lightingPack = look.lightingPack;
                avatar.lightingSelectionIndex = look.lightingSelectionIndex;
            });
        }
        break;
    case BackgroundSetting:
        for (const auto background : allBetween(Backgrounds::Cerberus, Backgrounds::Subura)) {
            look.background = background;
            addLook(choices, look, [look](AvatarData& avatar) { avatar.background = look.background; });
        }
        break;
    case CameraPositions:
        for (const auto rotation : allBetween(SceneRotations::Centre, SceneRotations::Right)) {
            look.curSceneRotation = rotation;
            addLook(choices, look, [look](AvatarData& avatar) { avatar.curSceneRotation = look.curSceneRotation; });
        }
        break;
    default: break;  // other steps have no choices yet
    }
    return choices;
}

void BehaviourPnlAvatarEditor::showChoices()
{
    // The tiles are made from this list in the same order, so a tapped index fits m_choices.
    m_choices = choices();
    QVariantList tiles;
    // Counts only choices with a picture: after "Back", the first bust is still "I".
    int number = 0;
    for (const Choice& choice : m_choices)
        tiles << QVariantMap{
            {"text", choice.look ? Text(ToRomanNumeral(++number)) : Text(choice.name)},
            {"picture", choice.look ? AvatarManager::picture(*choice.look, viewOf(m_currentState)) : QString()},
            {"isChosen", choice.isChosen}};
    root.set("choices", tiles);
}

void BehaviourPnlAvatarEditor::UpdateBustView()
{
    // The last argument asks for the bust alone, hence the negated toggle.
    root.set("picture", AvatarManager::picture(m_editData, FieldOfView::FullView, !tglToggleBackground.isOn()));
    // Compares whole avatars, so undoing a change by hand disables both buttons again.
    btnSave.enable(m_editData != m_saved);
    btnRevert.enable(m_editData != m_saved);
}
