#pragma once

#include "client/Client.h"
#include "client/ClientEnums.h"
#include "client/Guide.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "model/rules/BattleEnums.h"
#include "model/shard/Shard.h"
#include "ui/Item.h"

#include <QElapsedTimer>

#include <memory>
#include <set>

class LayerData;
struct TutorialPrize;

namespace ui {
class UICanvasManager;
}

/// What the guide says, and what it points at.
struct Advice {
    AdvType advisor = AdvType::none;
    std::string words{};
    Dircs corner = Dircs::South;  // where on the screen the guide stands
    bool isNarrow = false;        // leaves more of the screen free
    std::string button{};         // text of the button that closes the message and runs `buttonAction`
    ui::Action buttonAction{};
    bool isOneOfMany = false;  // the same text with another number, shown without animation

    ui::Item control{};  // a control to be tapped
    // controls that the text is about, which the guide mustn't cover
    ui::Item figures{};
    // a tile of the city or cell of the battlefield to be tapped
    std::optional<IPoint> spot{};
    bool isOnGoods = false;  // the tap is meant for the bubble over that tile
    // nothing high stands on the tile, so it gets a mark on the ground
    bool isFlat = false;
    std::optional<IPoint> drawnFrom{};                        // the player drags something from here to `spot`
    std::optional<IPoint> sight{};                            // a tile that the text is about; the map moves there
    Dircs arrow = Dircs::South;                               // direction of the arrow
    std::optional<std::pair<buildingTypes, IPoint>> place{};  // the only building that may be built, and its tile
    bool isWatching = false;                                  // the player watches the result of the last action
    bool isFree = false;                                      // the player may also do something else

    bool hasTarget() const { return buttonAction || control || spot; }
    /// Tells whether all other taps are refused.
    bool blocksOtherTaps() const { return (hasTarget() || isWatching) && !isFree; }
};

/// The lessons of the tutorial. `next` is called several times a second and decides by the state of the city and the
/// open panels, so that the lesson also continues after other actions of the player. Only texts that have been read are
/// remembered.
class Lessons {
public:
    explicit Lessons(ui::UICanvasManager& canvas);
    ~Lessons();

    Advice next();
    void happened(GuideEvent event, IPoint at);
    /// Finds a visible control of an open panel by its name, at any depth.
    ui::Item control(std::string_view panel, const QString& name) const;

private:
    // ---- What is on the screen
    const Shard* city() const { return m_client.shards.playingShard(); }
    bool isAtHome() const;
    std::optional<Building> forum() const;
    std::optional<EPtr> legion() const;
    bool hasLostMen() const;
    /// Tells whether the window is so low that the map's display takes another form.
    bool isWindowLow() const;
    ui::Item onMap(const QString& name) const;
    /// Returns the topmost panel that covers the map.
    ui::Item coveringPanel() const;
    bool isCovered(const Advice& advice) const;
    int stock(Commodities commodity) const;
    IPoint findBuildingPlace(buildingTypes type, const char* place) const;
    /// Tells whether a building of the player will be finished within seconds. The next lesson waits for it.
    bool isConstructionNearlyDone() const;

    void followPages();
    Advice decide();
    Advice lesson();

    // ---- Kinds of advice
    Advice speech(const std::string& words) const;
    Advice pointTo(const std::string& words, const ui::Item& at, Dircs arrow, Dircs corner = Dircs::South) const;
    Advice pointTo(const std::string& words, IPoint tile) const;
    /// Returns the first of these texts that the player hasn't confirmed yet, or none.
    std::optional<Advice> nextUnread(std::initializer_list<std::string> words);
    Advice askToGoOn(const std::string& words, AdvType advisor);
    Advice reward(const TutorialPrize& prize);
    void continueTutorial();
    void closePanel(const char* panel) const;
    /// Closes the panels that the lessons lead to.
    void closePages() const;
    Advice leavePanel(const QQuickItem& panel) const;

    // ---- Fighting
    Advice TASKFirstBattle();
    Advice TASKGoToBarracksAndRefreshTroops();
    Advice TASKSecondBattle();
    Advice TASKRankUp();
    Advice attack(IPoint goal, const std::string& words);
    Advice march(IPoint goal, const std::string& words);
    Advice pressLegionButton(const QString& button, const std::string& wordsForLegion,
                             const std::string& wordsForButton) const;
    std::optional<IPoint> moveBeside(IPoint goal);

    // ---- The battles
    Advice fight();
    Advice countDeploys(Advice advice) const;
    Advice usePower(eTacticalPowers power, IPoint spot, const std::string& words);
    Advice placeTroops(const char* spots);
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
    Advice build(buildingTypes type, const char* place, const std::string& words);
    Advice pointToCityButton(const std::string& words, const QString& name) const;
    ui::Item openMenuAt(buildingTypes type);
    Advice collect(Commodities commodity, int needed, const std::string& words);
    std::optional<Advice> clearScrub(int woodNeeded, std::string (*words)());
    bool isOnPageOf(const Building& building) const;
    Advice upgrade(const Building& building, const std::string& words);
    std::optional<Advice> showShortage(const Building& building, Commodities missing, const std::string& upgradeText,
                                       const std::string& words);
    Advice returnHome() const;
    Advice finishByCard(const Building& building);

    ui::UICanvasManager& m_canvas;
    Client& m_client;
    TutorialStates m_state = TutorialStates::NotActive;
    std::set<std::string> m_read;  // texts confirmed in the current state
    bool m_isIdle = true;          // the last advice led to nothing
    bool m_wasOnPage = false;
    bool m_isReading = false;
    int m_stockAtStart = -1;
    bool m_hasMenuOpened = false;  // in the current state
    QElapsedTimer m_sinceState;    // since the current state began
    QElapsedTimer m_sinceAsked;    // since the next state was requested
    IPoint m_selected = IPoint::minusOne();
    IPoint m_carried = IPoint::minusOne();
    std::unique_ptr<LayerData> m_layers;
    struct {
        IPoint from;
        IPoint goal;
        std::optional<IPoint> place;
    } m_marchPlan;

    // in the current battle
    int m_volleys = 0;
    int m_troops = 0;
    int m_deploys = 0;
    bool m_hasAttacked = false;
    bool m_hasShownFight = false;
    Lifetime m_lifetime;
};
