/*
 * Runs the screen where a player plans, saves and repairs a fort. The plan's state (editing,
 * needing repair or repairing) decides what is shown and which input counts. refresh() takes in
 * changes from outside, UpdateInfo() writes the present state to the controls, and onFrame()
 * notices when the state or the edition differs from what was shown. Taps and drags on the field
 * change the placement or the area of repairs, and the field shows the result in the next frame. A
 * placement and the selected card end together in EndPlacement(). Once m_isLeaving is set,
 * refresh() and new input on the field do nothing.
 */
#include "screens/battle/fort/PnlFortPlanning.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/Settings.h"
#include "base/Share.h"
#include "client/Act.h"
#include "client/account/AccountSession.h"
#include "client/player/PlayerQuests.h"
#include "client/world/ServerClock.h"
#include "engine/AudioManager.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Refusals.h"
#include "loc/Times.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/Warehouse.h"
#include "model/rules/Statistics.h"
#include "screens/battle/fort/FortTexts.h"
#include "ui/Dialogs.h"
#include "ui/SharedSettings.h"
#include "ui/UICanvasManager.h"

#include <algorithm>
#include <cmath>

using battle::Cell;
using engine::SoundEffectTypes;
using namespace Loc::General;

// The later objects take references to the earlier ones. C++ initialises members in the order of
// their declaration, so the class must declare them in this order too.
PnlFortPlanning::PnlFortPlanning(const Opening& opening)
    : Panel(opening),
      m_plans(client, client.scenes.battle()),
      m_repairs(client, m_plans),
      m_placement(m_plans),
      m_field(m_plans, m_repairs, m_placement)
{
}

PnlFortPlanning::~PnlFortPlanning()
{
    // Leaves the deletion to Qt's event loop, so that a signal of the view that is still being
    // handled can finish first.
    if (m_view) m_view->deleteLater();
}

void PnlFortPlanning::Init()
{
    // Comes first, because setUpButtons() ends with SetDeleteMode(), which uses m_view.
    setUpField();
    setUpButtons();
    AddCohortCards();
    m_repairs.setupInitialRepairsPlan();

    // With `Cities`, the stores of the legion's home may have changed.
    onChange({Topic::Legions, Topic::Cities, Topic::City}, [this] { refresh(); });
    onChange({Topic::Balances}, [this] { PopulateResources(); });
    onChange({Topic::Research}, [this] {
        AddCohortCards();
        UpdateInfo();
    });
    // The cooldown and the progress of a repair change with the clock and not with a topic, so
    // they are updated by a timer.
    every(1s, [this] {  // also while a question stops the frames
        UpdateFortPointsSection();
        UpdateTimeText();
        UpdateRepairButton();
        m_plans.storeChanges();  // on this machine
    });
    if (m_plans.isLegion()) {
        if (client.user.legions.canRefreshLegions()) client.user.legions.forceLegionRefillRefresh();
    } else if (const Shard* city = client.shards.playingShard()) {
        client.user.forts.triggerFortUpdate(city->ShardID);
    }
    client.quests.Quest_FlagScreenViewed(m_plans.isLegion() ? Statistics::STAT_ScreenViewed_Legion_Fort
                                                            : Statistics::STAT_ScreenViewed_Fort);
    // Runs one frame at once, so that the texts and the first picture don't wait for the view's
    // signal.
    onFrame(/*seconds=*/0);
}

void PnlFortPlanning::setUpField()
{
    m_view = new BattleMapView(m_field.objects(), FortField::armyOfAllItems(), {}, canvas.mapArea());
    m_field.setView(*m_view);
    const QQuickItem* side = m_side.get();
    // The panel may be scaled, so its width is converted to the coordinates of the scene. Without
    // a side panel nothing is covered, and the width is 0.
    m_view->lookAtFort(side ? side->mapRectToScene(side->boundingRect()).width() : 0);
    m_view->takesDrag = [this](QPointF pixel) { return beginDrag(pixel); };
    m_view->selectionCancelled = [this] { EndPlacement(); };
    m_view->SetShadow(ui::hasBattleShadows(canvas.settings));
    connect(m_view, &BattleMapView::frame, this, &PnlFortPlanning::onFrame);
    connect(m_view, &BattleMapView::tapped, this, &PnlFortPlanning::tap);
    connect(m_view, &BattleMapView::dragged, this, &PnlFortPlanning::drag);
    connect(m_view, &BattleMapView::dropped, this, &PnlFortPlanning::drop);
    // A cancelled drag is treated like a finished one: drag() applies each step at once, so there
    // is nothing left to carry out, and what was moved stays where it is.
    connect(m_view, &BattleMapView::dragCancelled, this, &PnlFortPlanning::drop);
    // The player isn't logged out for being away while there are unsaved changes.
    client.session.clicks.hasUnsavedWork = [this, watch = lifetime.watch()] {
        return !watch.isOver() && (m_plans.hasUnsentChanges() || m_placement.isWallDrawnOut());
    };
    onClose([this] {
        if (m_view) m_view->setVisible(false);
    });
}

void PnlFortPlanning::setUpButtons()
{
    using namespace Loc::Tooltips;
    m_save.setText(key_Save());
    m_save.setHint(key_FortsSaveTitle(), key_FortsSaveBody());
    m_save.onPay([this] { SaveFort(); });
    m_cancel.setHint(key_FortsExitTitle(), key_FortsExitBody());
    m_cancel.onClick([this] { CancelEditingFort(); });
    m_repair.onPay([this] { Repair(); });
    m_delete.onToggle([this](bool isOn) { SetDeleteMode(isOn); });
    m_deleteAll.setHint(key_FortsDeleteAllTitle(), key_FortsDeleteAllBody());
    m_deleteAll.onClick([this] { DeleteAll(); });
    // Silent, because ConfirmPlacement() plays a sound of its own when an item is placed.
    m_confirm.onSilentClick([this] { ConfirmPlacement(); });
    m_cancelPlacement.onClick([this] { EndPlacement(); });
    // The slider reports fractions, but repairs count in whole percent: 57.6 becomes 58.
    // UpdateInfo() then moves the slider to the percentage that the repairs really have, if that
    // differs.
    m_slider.onMove([this](double percent) {
        m_repairs.setPercent(int(std::lround(percent)));
        UpdateInfo();
    });
    m_pointsCaption.setText(key_FortPoints());
    root.set("pointsHint", ui::hint(key_FortsPointsIndicatorTitle(), key_FortsPointsIndicatorBody()));
    // Gives the toggle its first hint and the view its first setting for double taps.
    SetDeleteMode(false);
}

void PnlFortPlanning::onFrame(double seconds)
{
    if (isPanelClosing()) return;
    m_view->moveByKeys(seconds);
    // Both values are compared here, so a change shows whatever caused it. This comes before
    // m_field.update() and drawFrame(), so that the controls and the field show the same plan
    // within one frame.
    if (m_state != m_plans.state()) refresh();
    if (m_edition != m_plans.edition()) UpdateInfo();
    m_field.update();
    placeConfirmButtons();
    m_view->drawFrame(seconds, /*gameTick=*/0, /*isFirstTroopPlaced=*/false);
}

/// Called after changes. Unsaved changes of the plan are kept as long as the fort isn't damaged.
void PnlFortPlanning::refresh()
{
    if (m_isLeaving) return;
    // Without a fort there is nothing to reload or repair, but the controls still need their
    // texts.
    if (!m_plans.fort()) return UpdateInfo();
    // This can lift the lock: walls that were drawn out become unsaved changes, and a plan with such changes stays open
    // while an enemy is only in the suburb.
    if (m_plans.isLocked()) putAsidePlacement();
    // Asked again, as putting the placement aside may have changed the answer. If the fort is
    // still locked, the changes are stored on this machine and the panel leaves. The dialog's
    // action captures the scenes and not `this`, so it doesn't depend on the panel.
    if (m_plans.isLocked()) {
        m_isLeaving = true;
        m_plans.storeChanges();
        return ui::CreateInformationPanel(canvas, key_FortIsUnderAttackHeading(), key_FortIsUnderAttackBody(),
                                          [&scenes = client.scenes] { scenes.ReturnFromBattle(); });
    }
    const State state = m_plans.state();
    // Also stores the new state, which keeps onFrame() from calling refresh() again for the same
    // change.
    const bool isNewState = setIfDifferent(m_state, state);
    const bool isPlayerAtWork = m_plans.PlanHasBeenAltered() || m_placement.IsPlacing();
    // Decides whether the player's work survives. If news about the city arrives while a changed
    // plan is being edited, the plan stays. If the state has just changed, for example to
    // needsRepair, it is reloaded.
    const bool keepsPlan = state == State::editing && !isNewState && isPlayerAtWork;
    // m_plans.refresh() isn't called at all if the plan is to be kept. If it did reload, a running
    // placement would still refer to the earlier plan, so it ends.
    const bool isPlanReloaded = !keepsPlan && m_plans.refresh();
    if (isPlanReloaded) EndPlacement();
    if (isNewState || state != State::editing) {
        // The player's choice of repairs is kept until the damage changes.
        const bool keepsChoice = !isNewState && state == State::needsRepair && !m_repairs.isOutdated();
        // Both are read before setupInitialRepairsPlan(), which replaces the player's choice, and
        // are put back afterwards if that choice still holds.
        const int percent = m_repairs.currentRepairPercent();
        const Cell centre = m_repairs.centre();
        m_repairs.setupInitialRepairsPlan();
        if (keepsChoice) {
            m_repairs.updateRepairCenter(centre);
            m_repairs.setPercent(percent);
        }
    }
    UpdateInfo();
}

// ---- Display

void PnlFortPlanning::UpdateInfo()
{
    const State state = m_plans.state();
    // Remembered here, whoever the caller is, so that onFrame() doesn't repeat the update for the
    // same edition.
    m_edition = m_plans.edition();
    if (state == State::editing) {
        root.set("planning", "editing");
        m_title.setText(key_FortPlanning());
    } else if (state == State::needsRepair) {
        root.set("planning", "needsRepair");
        m_title.setText(key_RepairFort());
    } else {
        root.set("planning", "repairing");
        m_title.setText(key_Repairing());
    }
    m_costHeading.setText(state == State::needsRepair ? Loc::Battles::key_CostToRepair()
                                                      : Loc::Battles::key_CostForFullRepair());
    m_cancel.setText(m_plans.PlanHasBeenAltered() ? key_Cancel() : key_Exit());
    // An unchanged plan isn't checked for other obstacles. It gets the refusal that there is
    // nothing to upgrade, so the button can explain itself in that case too.
    const ErrorCodes refusal = m_plans.PlanHasBeenAltered()
                                   ? m_plans.refusalToSave()
                                   : ErrorCodes::ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__NOTHING_TO_UPGRADE;
    m_save.setReason(refusal == kAccepted ? "" : explainRefusal(refusal));
    UpdateFortPointsSection();
    PopulateResources();
    UpdateTimeText();
    UpdateRepairButton();
    UpdateCohortCards();
}

void PnlFortPlanning::UpdateFortPointsSection()
{
    const int used = m_plans.usedFortPoints();
    const int total = m_plans.totalFortPoints();
    m_points.setText(outOf(used, total));
    // `used` can be above `total`. With 130 of 120 points, this is true and the ring shows 0
    // unused points instead of -10.
    root.set("exceedsPoints", used > total);
    if (m_plans.state() == State::editing) {
        const int unused = std::max(0, total - used);
        root.set("ringFill", shareOf(used, total));
        m_ringNumber.setText(FormatNumberToStringWithCommas(unused));
        m_ringCaption.setText(key_Unused());
        return;
    }
    const bool isRunning = m_plans.state() == State::repairing;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    // Cuts off the fraction, so 0.427 becomes 42 and a running repair doesn't show 100 before it
    // is complete.
    const int percent =
        isRunning ? int(100 * battle::repairProgress(m_plans.fort(), now)) : m_repairs.currentRepairPercent();
    root.set("ringFill", percent / 100.0);
    m_ringNumber.setText(withPercentSign(percent));
    m_ringCaption.setText(isRunning ? key_Progress() : key_Repair());
    // This also runs from the slider's own onMove, where its position is often right already.
    if (m_slider.position() != percent) m_slider.setPosition(percent);
}

void PnlFortPlanning::PopulateResources()
{
    const bool isRepair = m_plans.state() == State::needsRepair;
    // The player pays for the chosen repairs only, so these count while a choice can be made. In
    // the other states the tiles show what the whole plan costs.
    const battle::FortCost cost = isRepair ? m_repairs.cost() : m_plans.fullCost();
    const Store store = m_repairs.store().value_or(Store());
    int tile = 0;
    for (const battle::FortCostPart& part : battle::kFortCostParts) {
        const int needed = cost.*part.amount;
        // Tiles are found by name, from CostItem1 on, in the order of kFortCostParts. The number
        // goes up before the `continue` below, so a part has the same tile in all states.
        const ui::GoodsTile item(m_costs, ("CostItem" + std::to_string(++tile)).c_str());
        if (m_plans.state() == State::repairing) {  // a repair under way has been paid
            item.SetDisplayForPrice(part.commodity, needed);
            continue;
        }
        // Rounded down for display: with 99.8 in store the tile shows 99, so a price of 100
        // doesn't look as if it could be paid.
        const double owned = amountHeld(store, client.user, part.commodity);
        item.SetDisplayForFortRepairsCost(part.commodity, std::floor(owned), needed);
    }
}

void PnlFortPlanning::UpdateTimeText()
{
    const State state = m_plans.state();
    const auto* fort = m_plans.fort();
    const bool needsRepair = state == State::needsRepair;
    // Starts with the time for the full cost. The two states below replace it with the time for
    // the chosen repairs, or with what is left of the running one.
    auto seconds = int64_t(m_plans.fullCost().seconds);
    if (needsRepair) seconds = int64_t(m_repairs.cost().seconds);
    if (fort && state == State::repairing)
        seconds = battle::repairSecondsLeft(*fort, client.serverClock.getCurrentSystemTime());
    const std::string time = FormatTimeFromSeconds(seconds, {.numSignificantvalues = 2, .spaceAroundColons = true});
    // An empty text means that there is no time to show. A dash takes its place, and the hint
    // below gives the reason: nothing is selected, or the plan is empty.
    m_time.SetAmountText(time.empty() ? "–" : time);
    if (state == State::repairing) m_time.setHint(key_RemainingTime());
    else if (!time.empty()) m_time.setHint(needsRepair ? key_RepairTime() : key_FullRepairTime());
    else if (needsRepair) m_time.setHint(Loc::Battles::key_NothingSelectedForRepair());
    else m_time.setHint(Loc::Battles::key_FortSetupIsEmpty());
}

void PnlFortPlanning::UpdateRepairButton()
{
    if (m_plans.state() != State::needsRepair) return;
    // The timer in Init() calls this once a second, which makes the waiting time on the button
    // count down.
    const int wait = m_repairs.cooldownSecondsRemaining();
    m_repair.setText(wait > 0 ? fill(key_RepairAvailableIn(), {FormatTimeFromSeconds(wait, kInSentence)})
                              : key_Repair());
    m_repair.setReason(m_repairs.explainObstacle());
}

/// Places the buttons above the item that is being placed.
void PnlFortPlanning::placeConfirmButtons()
{
    QQuickItem* row = m_placementButtons.get();
    if (!row) return;
    m_placementButtons.show(m_placement.IsPlacing());
    if (!m_placement.IsPlacing()) return;
    const Cell cell = m_placement.lastGoodPos();
    // The anchor is above the middle of the item, at the height of the tallest one, so that the
    // buttons don't cover the item's picture.
    const float halfSize = float(battle::getFortItemSize(m_placement.battleObjectType())) / 2;
    const QPointF head = m_view->camera().toScreen(
        QVector3D(float(cell.x) + halfSize, float(cell.y) + halfSize, FortField::kHighestItem));
    const QPointF position = row->parentItem()->mapFromItem(m_view, head);
    const double left = m_side.value("width").toDouble() + 12;
    const double right = row->parentItem()->width() - row->width() - 12;
    const double lowest = row->parentItem()->height() - 260;  // just above the cards
    // In a narrow window `right` can be less than `left`, and std::clamp needs its bounds in
    // order. With a left of 412, a parent 600 wide and a row 220 wide, `right` is 368, so both
    // bounds become 412 and the row stays clear of the side panel.
    row->setX(std::clamp(position.x() - row->width() / 2, left, std::max(left, right)));
    row->setY(std::clamp(position.y() - row->height() - 12, 12.0, lowest));
}

// ---- Cards

/// Adds a card for each available item. Cards are only replaced if other items are available now.
void PnlFortPlanning::AddCohortCards()
{
    const std::vector<uint8_t> buildings = m_plans.GetAvailableBuildings();
    std::vector<uint8_t> types = m_plans.GetAvailableTroops();
    std::erase(types, battle::kLegateItem);  // part of every plan
    append(types, buildings);
    // Compares the types in order. If they are the same, the existing buttons stay and only their
    // counts and states are updated.
    if (std::ranges::equal(types, m_cardList, {}, {}, &Card::type)) return UpdateCohortCards();
    m_cards.clear();
    m_cardList.clear();
    for (const uint8_t type : types) {
        const Item item = m_cards.add();
        item.set("sprite", pictureOfFortItem(type));
        item.set("points", QString::number(battle::getFortPointCost(type)));
        // Marks where the buildings begin after the troops. The check for an empty list must come
        // first, since front() needs an element.
        item.set("isFirstBuilding", !buildings.empty() && type == buildings.front());
        const Button button(item);
        const ui::TitledText texts = textsOfFortItem(type);
        button.setHint(texts.title, texts.body);
        // A click on the card that is already selected passes 0, which ends the placement and
        // selects nothing.
        button.onClick([this, type] { select(m_selected == type ? 0 : type); });
        m_cardList.push_back({button, type});
    }
    UpdateCohortCards();
}

/// Updates the cards, and the note about the selected one.
void PnlFortPlanning::UpdateCohortCards()
{
    for (const Card& card : m_cardList) {
        const int count = m_plans.CountItemType(card.type);
        const int limit = battle::getFortMaxOfItemType(card.type);
        card.button.set("count", count > 0 ? outOf(count, limit) : "");
        card.button.set("chosen", card.type == m_selected);
        // Depends on the room in the plan, so a card can be disabled before its own limit is
        // reached.
        card.button.enable(m_plans.hasRoomFor(card.type));
    }
    updateNote();
}

/// Describes the selected item, or what the player can do.
void PnlFortPlanning::updateNote()
{
    const State state = m_plans.state();
    // The legate is part of every plan, so a single item means that the player hasn't placed
    // anything yet.
    const bool hasOnlyLegate = m_plans.latestPlansItems().size() <= 1;
    const bool isEmpty = state == State::editing && hasOnlyLegate && !m_placement.IsPlacing();
    if (m_selected) m_noteTitle.setText(textsOfFortItem(m_selected).title);
    else if (isEmpty) m_noteTitle.setText(Loc::Battles::key_FortSetupIsEmpty());
    else if (state == State::needsRepair && m_repairs.radius() < 0)
        m_noteTitle.setText(Loc::Battles::key_NothingSelectedForRepair());
    else m_noteTitle.setText({});

    // The first match wins, so the order sets the priority: the selected card, the states of
    // repair, the legate, an empty plan, an obstacle to saving, and restored changes. The last
    // branch clears the note, for example while an item that was picked up from the field is being
    // moved.
    if (m_selected) m_note.setText(textsOfFortItem(m_selected).body);
    else if (state == State::needsRepair) m_note.setText(Loc::Battles::key_MoveRepairMarkerToCenterRepairs());
    else if (state == State::repairing) m_note.setText(Loc::Battles::key_FortIsBeingMended());
    else if (m_placement.battleObjectType() == battle::kLegateItem)
        m_note.setText(Loc::Battles::key_PlaceYourLegateWithinTheSpecifiedArea());
    else if (isEmpty) m_note.setText(Loc::Battles::key_FortPlanBegins());
    else if (m_plans.PlanHasBeenAltered() && m_plans.refusalToSave() != kAccepted)
        m_note.setText(explainRefusal(m_plans.refusalToSave()));
    else if (m_plans.hasRestoredChanges() && !m_placement.IsPlacing())
        m_note.setText(m_plans.isNewerPlanSaved() ? Loc::Battles::key_FortChangesReplaceNewerPlan()
                                                  : Loc::Battles::key_FortChangesAreBack());
    else if (!m_placement.IsPlacing()) m_note.setText(Loc::Battles::key_FortIsWhole());
    else m_note.setText({});
}

void PnlFortPlanning::select(uint8_t type)
{
    // Must come before m_selected is set, because it ends in EndPlacement(), which clears the
    // selection.
    putAsidePlacement();
    if (type) {
        SetDeleteMode(false);
        m_selected = type;
        // The item appears in the middle of the field that the left panel leaves free.
        const double leftEdge = m_view->mapFromItem(m_side.get(), QPointF(m_side.value("width").toDouble(), 0)).x();
        // The middle between the panel's edge and the view's right side: with an edge at 400 in a
        // view 1600 wide, the item appears at x = 1000.
        m_placement.ActivatePreview(type, m_field.cellAt({(leftEdge + m_view->width()) / 2, m_view->height() / 2}));
    }
    UpdateCohortCards();
}

void PnlFortPlanning::SetDeleteMode(bool isOn)
{
    using namespace Loc::Tooltips;
    // Only for switching on. select() switches the mode off just before it starts a placement.
    if (isOn) putAsidePlacement();
    // This also runs from the toggle's own handler, when the button already has the new state.
    if (m_delete.isOn() != isOn) m_delete.setOn(isOn);
    m_view->setProperty("ignoresDoubleTap", isOn);  // it would also remove what stands behind the first item
    m_delete.setHint(isOn ? key_FortsDeleteToggleOffTitle() : key_FortsDeleteToggleOnTitle(),
                     isOn ? key_FortsDeleteToggleOffBody() : key_FortsDeleteToggleOnBody());
}

// ---- Input on the field

/// Returns the cell of the planned item at a pixel.
Cell PnlFortPlanning::plannedCellAt(QPointF pixel) const
{
    return m_field.itemCellAt(pixel, [this](Cell cell) {
        const CityDefenseItem* item = m_plans.FindPlanItemFromCoord(cell);
        return item ? item->type : uint8_t{0};
    });
}

/// Returns whether the item that is being placed is at a pixel.
bool PnlFortPlanning::isPlacementAt(QPointF pixel) const
{
    // The search sees nothing but the item being placed, so planned items in front of it don't get
    // in the way. If its picture isn't hit, the result is the cell of the ground, which is why
    // covers() is asked once more.
    return m_placement.covers(m_field.itemCellAt(
        pixel, [this](Cell cell) { return m_placement.covers(cell) ? m_placement.battleObjectType() : uint8_t{0}; }));
}

void PnlFortPlanning::tap(QPointF pixel)
{
    if (m_isLeaving || m_plans.state() != State::editing) return;
    if (m_delete.isOn()) return DeleteItemAt(pixel);
    if (!m_placement.IsPlacing()) {
        // Without a placement, a tap can only pick up a planned item. pickUp() tells whether there
        // was one to move.
        if (m_placement.pickUp(plannedCellAt(pixel))) {
            canvas.audio.PlaySoundEffect(SoundEffectTypes::ButtonClick);
            UpdateCohortCards();
        }
        return;
    }
    // Arrows are checked before the item, so a tap where both are drawn moves or extends instead
    // of confirming.
    const auto arrow = m_field.arrowAt(pixel);
    if (arrow.direction != Direction::none) {
        if (arrow.isDouble) {  // a tap extends the wall by one cell
            // One of the two components is 0, so their sum is the signed step along the wall's
            // axis: (-1, 0) gives -1. drag() passes its steps with the same sign.
            const Cell step = stepOf(arrow.direction);
            return m_placement.ExtendWallRect(arrow.direction, step.x + step.y);
        }
        return m_placement.DoOnPressArrow(arrow.direction);
    }
    if (isPlacementAt(pixel)) ConfirmPlacement();
    else m_placement.MoveNear(m_field.cellAt(pixel));
}

bool PnlFortPlanning::beginDrag(QPointF pixel)
{
    m_drag = Drag::None;
    if (m_isLeaving) return false;
    if (m_plans.state() == State::needsRepair && m_field.isFlagAt(pixel)) m_drag = Drag::Flag;
    if (m_plans.state() == State::editing && m_placement.IsPlacing()) {
        const auto arrow = m_field.arrowAt(pixel);
        m_lastDragCell = m_field.cellAt(pixel);
        // The distance from the item's corner to the cell that was grabbed, so that the item
        // doesn't jump to the pointer. If an item at (10, 8) is grabbed at (12, 9), the offset is
        // (2, 1), and dragging to (15, 9) moves it to (13, 8).
        m_dragOffset = m_lastDragCell - m_placement.lastGoodPos();
        m_wallDirection = arrow.direction;
        // Double arrows draw out a wall. A drag that starts on a single arrow isn't taken, as
        // those only react to taps.
        if (arrow.isDouble) m_drag = Drag::Wall;
        else if (arrow.direction == Direction::none && isPlacementAt(pixel)) m_drag = Drag::Object;
    }
    return m_drag != Drag::None;
}

void PnlFortPlanning::drag(QPointF pixel)
{
    const Cell cell = m_field.cellAt(pixel);
    if (m_drag == Drag::Object) m_placement.HandleFormationMovement(cell - m_dragOffset);
    if (m_drag == Drag::Wall) {
        // Counts from the cell of the previous call, so that no cell is added twice. Movement
        // across the wall's axis is ignored: from (5, 5) to (7, 6), a horizontal arrow extends by
        // 2.
        const Cell step = cell - m_lastDragCell;
        m_lastDragCell = cell;
        m_placement.ExtendWallRect(m_wallDirection, stepOf(m_wallDirection).x != 0 ? step.x : step.y);
    }
    if (m_drag == Drag::Flag) {
        m_field.isFlagDragged = true;
        // The flag can also stand on the row below the plan.
        m_repairs.updateRepairCenter(
            {std::clamp(cell.x, 0, battle::kMapSize - 1), std::clamp(cell.y, 0, battle::BattleMapCutoffPoint())});
        // Updates what depends on the chosen area, without the cards and the other texts that
        // UpdateInfo() would also write for each movement.
        PopulateResources();
        UpdateTimeText();
        UpdateRepairButton();
        updateNote();
    }
}

void PnlFortPlanning::drop()
{
    m_drag = Drag::None;
    m_field.isFlagDragged = false;
}

void PnlFortPlanning::EndPlacement()
{
    // Drops the item without placing it. Callers that want to keep something have to do so before:
    // see putAsidePlacement() and ConfirmPlacement().
    m_placement.EndPlacement();
    m_selected = 0;
    UpdateCohortCards();
}

/// Ends the placement because the player turns to something else. Walls that were drawn out are placed first.
void PnlFortPlanning::putAsidePlacement()
{
    if (m_placement.endButKeepWalls()) canvas.audio.PlaySoundEffect(SoundEffectTypes::PlaceFortItem);
    EndPlacement();
}

void PnlFortPlanning::ConfirmPlacement()
{
    if (m_placement.ConfirmPlacement()) canvas.audio.PlaySoundEffect(SoundEffectTypes::PlaceFortItem);
    // Also ends the placement if the item couldn't be placed, so there is no second try with the
    // same item.
    EndPlacement();
}

void PnlFortPlanning::DeleteItemAt(QPointF pixel)
{
    const Cell cell = plannedCellAt(pixel);
    const CityDefenseItem* item = m_plans.FindPlanItemFromCoord(cell);
    // The legate is part of every plan and has no card, so the player couldn't put it back.
    if (item && item->type == battle::kLegateItem) return ui::ShowError(canvas, Loc::Battles::key_CantDeleteCaptain());
    if (m_plans.DeletePlanItem(cell)) canvas.audio.PlaySoundEffect(SoundEffectTypes::DeleteFortItem);
}

// ---- Actions

/// Also saves the item that is being placed, as the field shows it.
void PnlFortPlanning::SaveFort()
{
    // Must come before the check for changes, because the item that is being placed may be the
    // only change.
    ConfirmPlacement();
    if (!m_plans.PlanHasBeenAltered()) return;
    const auto onAnswer = [this](ErrorCodes refusal) {
        m_save.setSent(false);
        UpdateInfo();
        if (refusal == kAccepted)
            return ui::ShowNote(
                canvas, m_plans.isLegion() ? Loc::Battles::key_LegionFortIsSaved() : Loc::Battles::key_FortIsSaved(),
                ui::NotePlace::MiddleOfScreen);
        if (refusal == ErrorCodes::ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__CANT_CHANGE_DAMAGED) askToReload();
    };
    // The button counts as sent only if a request is really under way; otherwise no answer would
    // come to reset it.
    m_save.setSent(m_plans.ApplyPlan(lifetime, onAnswer));
}

/// Tells the player that the fort was attacked while it was being planned.
void PnlFortPlanning::askToReload()
{
    // Copied now, so that a reload opens the same battlefield again when the player answers.
    const BattleOpening opening = client.scenes.battle();
    ui::CreateQuestionPanel(*this, {.heading = key_Warning(),
                                    .message = Loc::Error::key_FortHasBeenDamagedWhileEditing(),
                                    .answers = {{.text = key_ReloadFort(),
                                                 .action = [this, opening] { client.scenes.OpenBattleMap(opening); },
                                                 .costsNothing = true},
                                                {opening.cameFromShard ? key_GoBackToCity() : key_GoBackToEmpireMap(),
                                                 [this] { client.scenes.ReturnFromBattle(); }}},
                                    .closesOnOutsideTap = false});
}

void PnlFortPlanning::Repair()
{
    const auto onAnswer = [this](ErrorCodes refusal) {
        m_repair.setSent(false);
        // Comes before the message, so that the panel already shows the running repair, or the new
        // state of the fort, behind it.
        refresh();
        if (refusal == kAccepted) ui::ShowNote(canvas, key_StartedRepairing());
        else ui::ShowError(canvas, key_FailedToStartRepairingTryAgainLater() + "\n" + explainRefusal(refusal));
    };
    const bool isSent = m_repairs.repairFort(lifetime, onAnswer);
    m_repair.setSent(isSent);
    if (isSent) canvas.audio.PlaySoundEffect(SoundEffectTypes::StartFortRepairs);
}

void PnlFortPlanning::DeleteAll()
{
    // Done before the question is asked. If the player declines, walls that were drawn out are
    // part of the plan and not lost.
    putAsidePlacement();
    const auto deleteItems = [this] {
        m_plans.DeleteAllPlanItems();
        canvas.audio.PlaySoundEffect(SoundEffectTypes::DeleteAllFortItems);
    };
    ui::CreateQuestionPanel(*this, {.heading = key_Warning(),
                                    .message = Loc::Battles::key_DeleteAllFortItemsPopupPanel(),
                                    .answers = ui::yesOrNo(deleteItems, /*isDangerous=*/true),
                                    .advisor = AdvType::bldr});
}

bool PnlFortPlanning::ClosePopup()
{
    if (!m_placement.IsPlacing()) return false;
    // Drops the item, including walls that were drawn out, unlike putAsidePlacement(). Returning
    // true reports that something was closed, so a running placement is dealt with before the
    // panel itself.
    EndPlacement();
    return true;
}

void PnlFortPlanning::CancelEditingFort()
{
    // Turns walls that were drawn out into changes of the plan, so that the check below sees them
    // and the player is asked about them too.
    putAsidePlacement();
    if (!m_plans.hasUnsentChanges()) return ExitWithoutSaving();
    const auto leave = [this] {
        // Without this, the copy on this machine would bring the discarded changes back on the
        // next visit.
        m_plans.removeStoredChanges();
        ExitWithoutSaving();
    };
    ui::CreateQuestionPanel(*this, {.heading = key_Confirmation(),
                                    .message = key_YouHaveUnsavedFortChangesAreYouSure(),
                                    .answers = ui::yesOrNo(leave, /*isDangerous=*/true),
                                    .advisor = AdvType::sntr});
}

void PnlFortPlanning::ExitWithoutSaving()
{
    // Another call, for instance from a second click, must not return from the battle twice.
    if (m_isLeaving) return;
    m_isLeaving = true;
    client.scenes.ReturnFromBattle();
}
