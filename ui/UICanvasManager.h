#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/CommodityParticleManager.h"
#include "ui/Keyboard.h"
#include "ui/News.h"
#include "ui/modes/MapModes.h"
#include "ui/ways/Way.h"

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

class Credentials;
class QQmlComponent;
class QQmlEngine;
class QQuickWindow;
class Settings;

namespace engine {
class AudioManager;
class WindowManager;
}

namespace ui {

/// What panels may use of the program, besides the canvas itself.
struct Services {
    Client& client;
    Settings& settings;
    Credentials& credentials;
    engine::AudioManager& audio;
    engine::WindowManager* screen = nullptr;  // none where the window isn't the game's own
};

/// One for each window: it opens panels, stacks them by kind, blurs the map behind them and keeps input from it.
class UICanvasManager : public QObject {
    Q_OBJECT
public:
    /// `window` shows nothing else than the map, which the scenes put behind the panels: see behind().
    UICanvasManager(QQuickWindow& window, QQmlEngine& engine, const Services& services);
    ~UICanvasManager() override;

    Client& client;
    Settings& settings;
    Credentials& credentials;
    engine::AudioManager& audio;
    engine::WindowManager* const screen;

    /// The ways into another family's panels: to<ways::Profile>().OpenResearchPanel(). An empty one is a panel that
    /// this build lacks.
    template <class Family> Family& to() { return m_ways.to<Family>(); }

    /// A new panel; the arguments go to its Init.
    template <class T, class... Args> T& open(Args&&... args) { return openIn<T>(Item(), std::forward<Args>(args)...); }
    /// The one that is open, untouched, or a new one; also while the last one still fades away.
    template <class T, class... Args> T& openOnce(Args&&... args)
    {
        T* panel = find<T>();
        return panel && !panel->isPanelClosing() ? *panel : open<T>(std::forward<Args>(args)...);
    }
    /// As a part of another panel, filling `place`; it ends with it.
    template <class T, class... Args> T& openIn(const Item& place, Args&&... args)
    {
        const QPointer<QQuickItem> before = m_keyboard.place();
        T& panel = *new T({*this, load(T::kTemplate, place), T::kTemplate, T::kScenes, T::kOutlivesWorld});
        add(panel, !place);
        panel.Init(std::forward<Args>(args)...);
        opened(panel, before);
        return panel;
    }
    /// Ends the parts that fill a place of another panel.
    void closeIn(const Item& place);
    /// The newest one that is open, or nullptr.
    template <class T> T* find() const
    {
        for (auto panel = m_panels.rbegin(); panel != m_panels.rend(); ++panel)
            if (auto* found = dynamic_cast<T*>(*panel)) return found;
        return nullptr;
    }
    /// The same without knowing the class: "PnlBuild". A name without a template is an error.
    BehaviourPanel* find(std::string_view name) const;

    /// None while it closes: it serves nobody any more.
    template <class T> T* findOpen() const { return unlessClosing(find<T>()); }
    BehaviourPanel* findOpen(std::string_view name) const { return unlessClosing(find(name)); }

    /// What was collected flies to where it is counted.
    CommodityParticleManager& flights() { return *m_flights; }

    /// A control of ui/controls by its name, outside any template, for what rides on the map. It ends with `parent`.
    Item make(const char* control, QQuickItem* parent);

    /// Where a scene puts its map. The panels lie above it.
    QQuickItem* behind() const { return Item(m_stage, "behind").get(); }

    /// Above all that is open now, until it closes; a question is never hidden by the panel that asks it.
    void raise(const BehaviourPanel& panel);

    /// Whether a panel that is open keeps taps from the map. The map asks this before it takes one.
    bool AreThereStillPanelsOpenThatShouldBlockClientActionNone() const;
    /// Closes those panels: the player wants to see a place there.
    void uncoverMap();
    /// Whether there is a page to read, those included that leave the map within reach.
    bool isPageOpen() const;

    /// The player goes on from this item to a page: a window that would lie above the page gives way.
    void makeWayFrom(const QQuickItem& item);

    /// How much of the canvas open panels take at the map's left edge: their templates say it as `takesLeft`.
    double takenAtLeft() const;

    /// Where an item of any panel stands on the canvas, for an arrow that points at it.
    QRectF areaOf(const Item& item) const;
    /// Where the pointer or the last finger was, in the window.
    QPointF pointer() const { return m_pointer; }

    /// What a tap on the map means while the player is doing something there.
    MapModes modes;

    News news{*this};

    /// Escape: one step back, in this order: an unfolded menu within reach, what floats above a panel's view, what he
    /// is doing on the map, the panel's view, the panel. False: there is nothing left to leave.
    bool stepBack();
    /// Another scene comes up: panels that don't live there go, with no animation.
    void closePanelsOfOtherScenes(SceneKind next);

    /// While the tutorial or the end of the world speaks, nothing else can be tapped.
    void SetCanvasGroupsToInteractable(bool isOn);

    /// The map alone, without panels and signs, for pictures: administrators press F8, and again or Escape to end it.
    void SetCinematicModeOn(bool isOn);
    bool IsInCinematicMode() const { return m_isCinematic; }
    /// The map hides and shows its signs.
    std::function<void(bool isOn)> cinematicMode = [](bool) {};

    /// The player's own choice, from 1 to 1.3; takes effect at once and is kept.
    void SetUIScale(double scale);
    /// Headings take a face that has the letters of the player's language.
    void followLanguage();
    double uiScale() const { return m_uiScale; }
    /// Whether controls explain themselves; kept.
    void showTooltips(bool isOn);

    /// The canvas that an item stands on, or nullptr.
    static UICanvasManager* of(const QQuickItem* item);

Q_SIGNALS:
    /// One has opened, hidden, come back or begun to close.
    void panelsChanged();

private:
    friend class BehaviourPanel;
    template <class T> static T* unlessClosing(T* panel) { return panel && !panel->isPanelClosing() ? panel : nullptr; }
    Fader* load(const char* templateName, const Item& place);  // never nullptr
    void add(BehaviourPanel& panel, bool isWindow);
    void opened(BehaviourPanel& panel, QQuickItem* before);
    void left(BehaviourPanel& panel, bool andKeepBlur);
    void forget(const BehaviourPanel& panel);
    void updateBlur();
    std::vector<BehaviourPanel*> heard() const;
    BehaviourPanel* topmost() const;
    bool maySettingsOpen() const;
    QQuickItem* unfolded() const;  // a control with a list open, or nullptr
    /// Out of reach until a window above it is gone.
    bool isBeneathWindow(const QQuickItem& item) const;
    QQuickItem* roomOfKeyboard() const;  // nullptr: none in particular
    /// Once it has, only some panels go on as before.
    void followWorldsEnd();
    bool mayBeCinematic() const;
    bool eventFilter(QObject* window, QEvent* event) override;

    QQuickWindow& m_window;
    QQmlEngine& m_engine;
    Ways m_ways;
    Item m_stage;
    std::optional<CommodityParticleManager> m_flights;
    std::vector<BehaviourPanel*> m_panels;  // in the order of opening
    std::unordered_map<std::string, QQmlComponent*> m_templates;
    Keyboard m_keyboard;
    QPointF m_pointer;
    double m_uiScale = 1;
    bool m_isCinematic = false;
    bool m_keepsBlur = false;  // one panel gives way to the next
    Lifetime m_lifetime;
};

}
