#pragma once

#include "client/Client.h"
#include "client/ClientEnums.h"
#include "client/Guide.h"
#include "client/Pause.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "loc/LocalizationManager.h"
#include "model/rules/BattleEnums.h"
#include "model/shard/Shard.h"
#include "ui/Advisor.h"
#include "ui/Item.h"

#include <QElapsedTimer>

#include <map>
#include <memory>
#include <set>

class LayerData;
struct TutorialPrize;

namespace ui {
class UICanvasManager;
}

/// A text with the guide's expression.
struct SpokenText {
    SpokenText() = default;
    SpokenText(std::string text, ui::Mood mood = ui::Mood::Calm) : text(std::move(text)), mood(mood) {}

    std::string text;
    ui::Mood mood = ui::Mood::Calm;
};
inline SpokenText pleased(std::string text) { return {std::move(text), ui::Mood::Pleased}; }
inline SpokenText worried(std::string text) { return {std::move(text), ui::Mood::Worried}; }

/// What the guide says, and what it points at.
struct Advice {
    AdvType advisor = AdvType::none;
    std::string text;
    ui::Mood mood = ui::Mood::Calm;
    Dircs corner = Dircs::South;  // where on the screen the guide stands
    bool isNarrow = false;        // leaves more of the screen free
    std::string button;           // text of the button that closes the message and runs `buttonAction`
    ui::Action buttonAction;
    bool isOneOfMany = false;  // the same text with another number, shown without animation

    ui::Item control{};               // a control to be tapped
    ui::Item keepVisible{};           // controls that the text is about, which the guide mustn't cover
    std::optional<IPoint> spot;       // a tile of the city or cell of the battlefield to be tapped
    bool isOnGoods = false;           // the tap is meant for the bubble over that tile
    bool isOnLegion = false;          // the tap is meant for the player's legion on that tile
    bool isFlat = false;              // nothing high stands on the tile, so it gets a mark on the ground
    std::optional<IPoint> dragStart;  // the player drags something from here to `spot`
    std::optional<IPoint> shownTile;  // a tile that the text is about; the map moves there
    Dircs arrow = Dircs::South;       // direction in which the arrow points
    // The only building that may be built, and its tile
    std::optional<std::pair<buildingTypes, IPoint>> allowedBuilding;
    bool isAboutPlacing = false;  // the player has to place a building, or to confirm its place
    bool isWatching = false;      // the player watches the result of the last action
    bool isFree = false;          // the player may also do something else

    bool hasTarget() const { return buttonAction || control || spot; }
    /// Returns whether all other taps are refused.
    bool blocksOtherTaps() const { return (hasTarget() || isWatching) && !isFree; }
};

/// The lessons of the tutorial. `next` is called several times a second and decides by the state of the city and the
/// open panels, so that the lesson also continues after other actions of the player.
class Lessons {
public:
    explicit Lessons(ui::UICanvasManager& canvas);
    ~Lessons();

    Advice next();
    /// `number` is described with each event.
    void happened(GuideEvent event, IPoint tile, int number);
    /// Finds a visible control of an open panel by its name, at any depth.
    ui::Item control(std::string_view panel, const QString& name) const;
    /// Returns whether the barbarians of the first battle stand beside the player's forum.
    bool areBarbariansAtForum() const;

private:
    // ---- What is on the screen
    const Shard* city() const { return m_client.shards.playingShard(); }
    bool isAtHome() const;
    std::optional<const Building> forum() const;
    std::vector<Building> ownBuildings() const;
    std::optional<const Building> firstHouse() const;
    std::optional<EPtr> legion() const;
    bool hasLostTroops() const;
    /// Returns whether the window is so low that the map's display takes another form.
    bool isWindowLow() const;
    ui::Item onMap(const QString& name) const;
    /// Returns the topmost panel that covers the map.
    ui::Item coveringPanel() const;
    bool isCovered(const Advice& advice) const;
    /// Returns how much the player has of a commodity; -1 = the player has no store in this city.
    int stock(Commodities commodity) const;
    /// Returns the tile for a building. `placeName` is a name in the tutorial's table.
    IPoint findBuildingPlace(buildingTypes type, const char* placeName) const;
    /// Returns whether a building of the player will be finished within seconds. The next lesson waits for it.
    bool isConstructionNearlyDone() const;

    void followPages();
    /// Returns what the lesson says, or what the player has to close or leave before it can go on.
    Advice decide();
    /// Returns what the tutorial's current state asks for, even if a panel covers it.
    Advice lesson();

    // ---- Kinds of advice
    Advice speech(const SpokenText& text) const;
    Advice pointTo(const SpokenText& text, const ui::Item& target, Dircs arrow, Dircs corner = Dircs::South) const;
    Advice pointTo(const SpokenText& text, IPoint tile) const;
    /// Returns the first of these texts that the player hasn't confirmed yet, or none.
    std::optional<Advice> nextUnread(std::initializer_list<SpokenText> texts);
    Advice askToGoOn(const std::string& text, AdvType advisor);
    Advice reward(const TutorialPrize& prize);
    void continueTutorial();
    void closePanel(const char* panel) const;
    /// Closes the panels that the lessons lead to.
    void closePages() const;
    Advice leavePanel(const QQuickItem& panel);
    Advice returnHome() const;
    Advice leavePlacement() const;

    // ---- Fighting
    Advice TASKFirstBattle();
    Advice TASKGoToBarracksAndRefreshTroops();
    Advice TASKSecondBattle();
    Advice TASKRankUp();
    Advice attack(IPoint goal, const SpokenText& text);
    Advice march(IPoint goal, const SpokenText& text);
    Advice pointToLegion(const SpokenText& text) const;
    Advice pressLegionButton(const QString& button, const SpokenText& textForLegion,
                             const std::string& textForButton) const;
    std::optional<IPoint> findTileNear(IPoint goal);

    // ---- The battles
    Advice fight();
    Advice withRemainingDeploys(Advice advice) const;
    Advice usePower(eTacticalPowers power, IPoint spot, const std::string& text);
    Advice placeTroops(const char* placePrefix);
    /// Lets the battle go on for some ticks, and then pause again.
    void waitForBattle(int ticks);
    void showFight();

    // ---- Building
    Advice TASKBuildAHouse();
    Advice TASKBuildAWell();
    Advice TASKPlaceRoad();
    Advice TASKUnderstandCollectingWater();
    Advice TASKUpgradeHouse();
    Advice TASKResearchFishStorage();
    Advice TASKBuildAFishFarm();
    Advice TASKLearnAboutForumAndWorkers();
    Advice TASKUpgradeForum();
    Advice build(buildingTypes type, const char* placeName, const std::string& text);
    Advice pointToCityButton(const std::string& text, const QString& name) const;
    ui::Item openMenuAt(buildingTypes type);
    Advice collect(Commodities commodity, int needed, const SpokenText& text);
    /// `goods` is wood or stone. `explainRemaining` returns a text with a place for the amount that is still missing.
    std::optional<Advice> clearScrub(Commodities goods, int needed, TextFunction explainRemaining);
    std::optional<Advice> replaceSpent(Commodities goods, int needed, TextFunction explainRemaining);
    bool isOnPageOf(const Building& building) const;
    Advice upgrade(const Building& building, const std::string& text);
    std::optional<Advice> showShortage(const Building& building, Commodities missing, const std::string& upgradeText,
                                       const SpokenText& text);
    Advice finishByCard(const Building& building);

    ui::UICanvasManager& m_canvas;
    Client& m_client;
    TutorialStates m_state = TutorialStates::NotActive;
    std::set<std::string> m_read;               // texts confirmed in the current state
    bool m_isIdle = true;                       // the last advice had no target
    bool m_wasOnPage = false;                   // one of the pages that lessons lead to was open at the last advice
    bool m_isReading = false;                   // the player has opened one of these pages without being led there
    bool m_isPageUnasked = false;               // such a page has just opened although the guide pointed elsewhere
    std::map<Commodities, int> m_stockAtStart;  // what the player had when collecting began
    bool m_hasMenuOpened = false;               // the build menu has opened by itself in the current state
    QElapsedTimer m_sinceState;                 // since the current state began
    Pause m_pause;                              // since the next state was requested
    IPoint m_selected = IPoint::minusOne();     // tile of the selected building
    IPoint m_carriedTo = IPoint::minusOne();    // tile to which the player drags the legion
    std::unique_ptr<LayerData> m_layers;        // memory for the search for a legion's route
    struct {
        IPoint from;
        IPoint goal;
        std::optional<IPoint> tile;  // where the legion stops
    } m_marchPlan;
    buildingTypes m_chosen = buildingTypes::Empty;  // what the player places; Empty while moving a building

    // What the player has done in the current battle
    int m_volleys = 0;  // volleys of arrows ordered
    int m_placedCohorts = 0;
    int m_deploys = 0;             // commands to deploy troops
    bool m_hasAttacked = false;    // the battle has been ordered
    bool m_hasShownFight = false;  // the camera has moved to where the troops will meet
    Lifetime m_lifetime;
};
