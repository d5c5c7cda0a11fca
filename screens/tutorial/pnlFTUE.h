#pragma once

#include "screens/tutorial/Lessons.h"
#include "ui/BehaviourPanel.h"
#include "ui/FTUEAdvisor.h"
#include "ui/TutorialFakeButton.h"

/// The newcomers' guide: one who speaks, and an arrow at what he means. Meanwhile nothing else can be tapped, but
/// nobody gets stuck: when there is nothing to point at, everything is free. He can be sent away at any time.
class pnlFTUE : public ui::Panel<"tutorial/pnlFTUE"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard, SceneKind::Battle, SceneKind::Empire};
    void Init();
    void OnCustomClose() override {}  // only by his own buttons
    bool hasWayOut() const override { return false; }

    /// Several times a second, by itself.
    void look();
    /// What he says just now.
    const Advice& advice() const { return *m_advice; }

private:
    Dircs clearCorner(const Advice& advice) const;
    void show(Advice next);
    void clearView();
    void speak();
    void pointAtIt();
    void lookAt(IPoint spot);
    void keepInSight();
    bool holdsTooLong(bool isNews);
    void clearPins();
    void lock(bool isLocked);
    void refuse();

    void ShowMainMenuButtons();
    void hideMenu();
    void askToSkip();
    void FinishTutorial();
    void leave();

    Lessons m_lessons{canvas};
    const std::shared_ptr<Advice> m_advice = std::make_shared<Advice>();  // the client's Guide goes by it
    Dircs m_wishedCorner = Dircs::None;
    QElapsedTimer m_deadSince;  // what he points at can't be tapped
    QElapsedTimer m_sinceNews;  // he has said or shown something else
    bool m_hasRefused = false;  // a tap, which its words still tell
    QElapsedTimer m_outOfSight;
    QElapsedTimer m_menuShown;
    bool m_isLocked = false, m_isMenuShown = false, m_isFinishing = false;
    QPointer<QQuickItem> m_pin, m_start;

    const ui::FTUEAdvisor m_advisor{root, "FTUEAdvisor"};
    const ui::TutorialFakeButton m_pointer{root, "pointer"};
    const ui::UIHand m_hand{root, "hand"};
    const Button m_skip{root, "aside/btnSkip"}, m_settings{root, "aside/btnSettings"};
};
