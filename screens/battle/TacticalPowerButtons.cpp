#include "screens/battle/TacticalPowerButtons.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "client/battle/ClientBattles.h"
#include "engine/map/MapCamera.h"
#include "loc/Labels.h"
#include "loc/texts/General.h"
#include "model/rules/TacticalPowers.h"
#include "screens/battle/BattleTexts.h"
#include "ui/IconNames.h"

#include <algorithm>
#include <utility>

using enum eTacticalPowers;

/// Returns the power that the button selects. The one that opens the menu of deploy powers selects all troops; other
/// menus have no power of their own.
static eTacticalPowers powerOf(const TacticalPowerButtons::Entry& entry)
{
    if (entry.category == TacticalPowerCategories::none) return entry.powers[0];
    return entry.category == TacticalPowerCategories::deploy ? deployAll : none;
}

TacticalPowerButtons::TacticalPowerButtons(const ui::Item& panel, const ClientBattles& battles)
    : m_battles(battles),
      m_panel(panel)
{
}

std::vector<TacticalPowerButtons::Entry> TacticalPowerButtons::entriesFor(std::span<const int32_t> researches,
                                                                          std::span<const eTroopType> troops)
{
    const auto hasResearched = [researches](eTacticalPowers power) {
        return isTacticalPowerResearchAvailable(researches, power);
    };
    std::vector<Entry> entries;
    const auto add = [&entries](TacticalPowerCategories category, std::vector<eTacticalPowers> powers) {
        // A single power needs no menu.
        if (powers.size() == 1) category = TacticalPowerCategories::none;
        if (!powers.empty()) entries.push_back({category, std::move(powers)});
    };

    add(TacticalPowerCategories::booster, allWhere(std::vector{heal, rally}, hasResearched));
    if (hasResearched(arrowVolley))  // without the arrows, the other two aren't offered either
        add(TacticalPowerCategories::artillery,
            allWhere(std::vector{arrowVolley, artillaryVolley, sabotage}, hasResearched));

    std::vector<eTacticalPowers> deploys{deployInfantry};
    for (const eTacticalPowers power : {deployMissile, deployCavalry, deploySappers})
        if (contains(troops, power, getPowerTypeFromTroopType)) deploys.push_back(power);
    // A legion without archers, cavalry and sappers only needs the power that deploys all troops.
    add(TacticalPowerCategories::deploy, deploys.size() > 1 ? deploys : std::vector{deployAll});
    return entries;
}

void TacticalPowerButtons::AddPowerButtons()
{
    fold();
    m_row.clear();
    m_rowButtons.clear();
    const auto troops = partOfEach(m_battles.cohortPlacementGroups(), &CohortPlacementGroup::troopType);
    for (const Entry& entry : entriesFor(m_battles.attackersResearch(), troops))
        m_rowButtons.push_back(makeButton(m_row, entry));
}

TacticalPowerButtons::PowerButton TacticalPowerButtons::makeButton(const ui::Group& parent, const Entry& entry)
{
    const ui::Button button(parent.add());
    const ui::TitledText texts =
        entry.category == TacticalPowerCategories::none ? textsOf(entry.powers[0]) : textsOf(entry.category);
    button.setHint(texts.title, texts.body);
    const bool isDeploy = entry.category == TacticalPowerCategories::deploy;
    // The guide's lessons find the button by this name.
    button.set("objectName", "power" + QString::number(toInt(isDeploy ? deployAll : entry.powers[0])));
    if (entry.category == TacticalPowerCategories::none) {
        const eTacticalPowers power = entry.powers[0];
        const size_t research = getTacticalPowerResearchIndex(power);
        const std::vector<int32_t>& levels = m_battles.attackersResearch();
        button.setSprite(ui::GetTacticalPowerSprite(power));
        button.set("price", QString::number(getTacticalPowerCost(power)));
        if (research < levels.size()) {
            button.set("badge", ui::GetTroopRankImage(levels[research], ui::TroopRankImageColour::black));
            // The badge stands where cohorts show the number of their men.
            button.setHint(texts.title + ", " + levelText(levels[research]), texts.body);
        }
    } else {
        button.setSprite(ui::GetTacticalPowerCategorySprite(entry.category));
        // The menu opens as soon as the pointer is over this button.
        button.on("hoveredChanged()", [this, entry, button] {
            const bool isHovered = button.value("hovered").toBool();
            const bool isOpen = m_open == entry;
            if (isHovered && !isOpen && m_selected == none && canPay(entry)) {
                unfold(entry, button);
                m_wasOpenedByHover = true;
            }
        });
    }
    button.punch(0.2, 0.5s);
    button.onClick([this, entry, button] { press(entry, button); });
    return {button, entry};
}

void TacticalPowerButtons::press(const Entry& entry, const ui::Item& button)
{
    const eTacticalPowers power = powerOf(entry);
    // A second press deselects the power. On a menu without a power of its own it closes the menu, unless only the
    // pointer has opened it.
    const bool wasOpenedByHover = std::exchange(m_wasOpenedByHover, false);
    const bool isSecondPress = m_selected == power && (power != none || (m_open == entry && !wasOpenedByHover));
    const bool isInMenu = contains(m_menuButtons, entry, &PowerButton::entry);
    if (isSecondPress) return DeselectTacticalPowers();
    m_selected = power;
    if (entry.category != TacticalPowerCategories::none) unfold(entry, button);
    else if (!isInMenu) fold();
    onSelect();
}

void TacticalPowerButtons::unfold(const Entry& entry, const ui::Item& opener)
{
    m_open = entry;
    m_menu.clear();
    m_menuButtons.clear();
    for (const eTacticalPowers power : entry.powers)
        m_menuButtons.push_back(makeButton(m_menu, {TacticalPowerCategories::none, {power}}));
    const QPointF middle = m_panel.get()->mapFromItem(opener.get(), opener.get()->boundingRect().center());
    m_menu.set("middle", middle);
    // The menu's buttons lie on an arc. It begins at the right, where the screen's edge limits it.
    const bool isWide = entry.powers.size() > 3;
    const double distance = isWide ? 246 : 216;
    const double angleStep = (isWide ? 24 : 29) * M_PI / 180;
    constexpr double kHalfButton = 42;
    constexpr double kBeyondPanel = 20;  // usable width between the panel and the screen's edge
    const double freeWidth = m_panel.get()->width() + kBeyondPanel - middle.x() - kHalfButton;
    const double span = angleStep * (double(entry.powers.size()) - 1);
    constexpr double kMiddleAngle = M_PI * 0.54;  // slightly left of the vertical
    const double firstAngle = std::max(kMiddleAngle - span / 2, std::acos(std::clamp(freeWidth / distance, 0.0, 1.0)));
    for (size_t i = 0; i < m_menuButtons.size(); ++i) {
        const double angle = firstAngle + angleStep * double(i);
        m_menuButtons[i].item.set("x", distance * std::cos(angle) - kHalfButton);
        m_menuButtons[i].item.set("y", -distance * std::sin(angle) - kHalfButton);
    }
    m_menu.tween("opacity", 1, 0.25s);
}

void TacticalPowerButtons::fold()
{
    if (m_open.powers.empty()) return;
    m_open = {};
    m_menu.tween("opacity", 0, 0.25s);
}

void TacticalPowerButtons::DeselectTacticalPowers()
{
    m_selected = none;
    fold();
    onSelect();
}

bool TacticalPowerButtons::canPay(const Entry& entry) const
{
    return m_battles.CanPlacePower() &&
           std::ranges::any_of(entry.powers, [this](eTacticalPowers power) { return m_battles.canPay(power); });
}

void TacticalPowerButtons::refresh(PowerButton& button) const
{
    const bool isEnabled = canPay(button.entry);
    const TacticalPowerCategories category = button.entry.category;
    const bool isOpen = category != TacticalPowerCategories::none && m_open == button.entry;
    const eTacticalPowers power = powerOf(button.entry);
    const bool isChosen = isEnabled && m_selected == power && (power != none || isOpen);
    if (setIfDifferent(button.isOpen, isOpen)) {  // an open menu needs no hint
        const ui::TitledText texts = textsOf(category);
        if (isOpen) button.item.setHint({});
        else button.item.setHint(texts.title, texts.body);
    }
    if (setIfDifferent(button.isEnabled, isEnabled)) button.item.enable(isEnabled);
    if (setIfDifferent(button.isChosen, isChosen)) button.item.set("chosen", isChosen);
}

void TacticalPowerButtons::update(QPointF pointer)
{
    if (m_selected != none && !m_battles.canPay(m_selected)) DeselectTacticalPowers();
    for (PowerButton& button : m_rowButtons) refresh(button);
    if (m_open.powers.empty()) return;
    for (PowerButton& button : m_menuButtons) refresh(button);
    constexpr double kReach = 300;  // pixels from the menu's middle, enough for the row of buttons
    const QPointF distance = pointer - m_menu.value("middle").toPointF();
    if (m_selected == none && engine::lengthOf(distance) > kReach) fold();
}
