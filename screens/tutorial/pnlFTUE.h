#pragma once

#include "screens/tutorial/Lessons.h"
#include "ui/BehaviourPanel.h"
#include "ui/FTUEAdvisor.h"
#include "ui/TutorialFakeButton.h"

/// The tutorial's guide: an advisor who speaks, and an arrow that points at the next thing to tap. Other taps are
/// refused as long as the target can be tapped. The player can leave the tutorial at any time.
class pnlFTUE : public ui::Panel<"tutorial/pnlFTUE"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard, SceneKind::Battle, SceneKind::Empire};
    void Init();
    void OnCustomClose() override {}  // only its own buttons close this panel
    bool closesOnEscape() const override { return false; }

    /// Updates the advice. Called ten times a second.
    void refresh();
    /// Returns the current advice.
    const Advice& advice() const { return *m_advice; }

private:
    void findClearCorner(Advice& advice) const;
    void show(Advice next);
    void clearView();
    void showText();
    void markTarget();
    void lookAt(IPoint spot);
    void keepInSight();
    void updateTimers(bool isChanged);
    bool hasBlockedTooLong() const;
    void clearPins();
    void lock(bool isLocked);
    void refuse();

    // In the menu the player chooses the next part of the tutorial: to fight or to build.
    void ShowMainMenuButtons();
    void hideMenu();
    void askToSkip();
    void FinishTutorial();
    void leave();

    Lessons m_lessons{canvas};
    const std::shared_ptr<Advice> m_advice = std::make_shared<Advice>();  // shared with the client's Guide
    Dircs m_wantedCorner = Dircs::None;
    QPointF m_controlPosition;         // of the control that the guide points at; tells whether it still moves
    QElapsedTimer m_unavailableSince;  // since the target can't be tapped
    QElapsedTimer m_sinceChange;       // since the guide has said or shown something new
    bool m_hasRefused = false;         // a message about a refused tap is shown
    QElapsedTimer m_outOfSightSince;
    QElapsedTimer m_menuShownSince;
    bool m_isLocked = false;
    bool m_isMenuShown = false;
    bool m_isFinishing = false;
    // Items on the map: the target, and the start of a drag
    QPointer<QQuickItem> m_pin;
    QPointer<QQuickItem> m_dragStart;

    ui::FTUEAdvisor m_advisor{root, "FTUEAdvisor"};
    ui::TutorialFakeButton m_pointer{root, "pointer"};
    ui::UIHand m_hand{root, "hand"};
    Button m_skip{root, "aside/btnSkip"};
    Button m_settings{root, "aside/btnSettings"};
};
