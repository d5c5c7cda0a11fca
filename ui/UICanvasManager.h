#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/CommodityParticleManager.h"
#include "ui/Keyboard.h"
#include "ui/News.h"
#include "ui/modes/MapModes.h"
#include "ui/ways/Way.h"

#include <optional>
#include <ranges>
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

/// Services of the program for panels.
struct Services {
    Client& client;
    Settings& settings;
    Credentials& credentials;
    engine::AudioManager& audio;
    engine::WindowManager* windowManager = nullptr;  // nullptr if the window isn't the game's own
};

constexpr double kSmallestScale = 1;
constexpr double kLargestScale = 1.3;

/// Opens and stacks the panels of a window, blurs the map behind them, and keeps input from it.
class UICanvasManager : public QObject {
    Q_OBJECT
public:
    /// Fills `window`, which must be empty. Scenes place their maps behind the panels: see mapArea().
    UICanvasManager(QQuickWindow& window, QQmlEngine& engine, const Services& services);
    ~UICanvasManager() override;

    Client& client;
    Settings& settings;
    Credentials& credentials;
    engine::AudioManager& audio;
    engine::WindowManager* const windowManager;

    /// Returns the ways to another family's panels: to<ways::Profile>().OpenResearchPanel(). A way is empty if this
    /// build lacks the panel.
    template <class Family> Family& to() { return m_ways.to<Family>(); }

    /// Opens a new panel and passes the arguments to its Init.
    template <class T, class... Args> T& open(Args&&... args) { return openIn<T>(Item(), std::forward<Args>(args)...); }
    /// Returns the open panel, or opens a new one. A panel that is closing doesn't count as open.
    template <class T> T& openOnce()
    {
        T* panel = findOpen<T>();
        return panel ? *panel : open<T>();
    }
    /// Opens a panel with these arguments in place of the open one, which may show something else.
    template <class T, class... Args> T& openAnew(Args&&... args)
    {
        if (T* panel = findOpen<T>()) panel->DestroyPanel();
        return open<T>(std::forward<Args>(args)...);
    }
    /// Opens a panel as a part of another one. It fills `place` and is deleted with it.
    template <class T, class... Args> T& openIn(const Item& place, Args&&... args)
    {
        const QPointer<QQuickItem> previousFocus = m_keyboard.focusedItem();
        T& panel = *new T({*this, load(T::kTemplate, place), T::kTemplate, T::kScenes, T::kOutlivesWorld});
        add(panel, /*isPart=*/bool(place));
        panel.Init(std::forward<Args>(args)...);
        onOpened(panel, previousFocus);
        return panel;
    }
    /// Closes the parts in a place of another panel.
    void closeIn(const Item& place);
    /// Returns the newest panel of this class, or nullptr.
    template <class T> T* find() const
    {
        for (BehaviourPanel* panel : m_panels | std::views::reverse)
            if (auto* found = dynamic_cast<T*>(panel)) return found;
        return nullptr;
    }
    /// Returns the panel with this name, "PnlBuild", or nullptr. A name without a template is logged as an error.
    BehaviourPanel* find(std::string_view name) const;

    /// Closes the newest panel of this class with an animation, if there is one.
    template <class T> void fadeAway() const
    {
        if (T* panel = find<T>()) panel->FadeAwayAndDestroyPanel();
    }
    /// The same as the panel's exit button does it: the ring around a building also gives up what the player carries.
    template <class T> void close() const
    {
        if (T* panel = find<T>()) panel->OnCustomClose();
    }

    /// Returns the panel unless it is closing.
    template <class T> T* findOpen() const { return unlessClosing(find<T>()); }
    BehaviourPanel* findOpen(std::string_view name) const { return unlessClosing(find(name)); }

    /// Animations of goods that fly to their counters.
    CommodityParticleManager& flights() { return *m_flights; }

    /// Creates a control of ui/controls outside a template, such as for the map. It is deleted with `parent`.
    Item make(const char* control, QQuickItem* parent);

    /// Returns the item in which scenes place their maps, below all panels.
    QQuickItem* mapArea() const { return Item(m_stage, "mapArea").get(); }

    /// Moves a panel above all that are open on the same canvas. Messages and questions need this, since some panels
    /// have a higher level in Stacking.cpp.
    void raise(const BehaviourPanel& panel);

    /// Returns whether an open panel covers the map. The map checks this before it handles a tap.
    bool AreThereStillPanelsOpenThatShouldBlockClientActionNone() const;
    /// Closes these panels, to show a place on the map.
    void closePanelsOverMap();
    /// Returns whether a page is open: a panel for which news has to wait. See ui/News.h and `delaysNews` of
    /// PanelFrame.qml.
    bool isPageOpen() const;

    /// Called when the player follows a link in this item to another panel. Closes the panel with the link if it would
    /// cover the other one.
    void closePanelWithLink(const QQuickItem& item);

    /// Returns the width at the map's left edge that open panels cover. Their templates set it as `coveredAtLeft`.
    double widthCoveredAtLeft() const;

    /// Returns the area of an item on the canvas.
    QRectF areaOf(const Item& item) const;
    /// The last position of the pointer or of a finger, in the window.
    QPointF pointer() const { return m_pointer; }

    /// The current mode of the map, such as placing a building.
    MapModes modes;

    News news{*this};

    /// Returns the control with an unfolded list or menu, or nullptr.
    QQuickItem* unfolded() const;
    /// Handles Escape by one step back. The order is: an unfolded menu, a popup above a panel's view, the mode of the
    /// map, the panel's view, the panel. Returns false if there is nothing left to leave.
    bool stepBack();
    /// Closes the panels that don't belong to the next scene, without an animation.
    void closePanelsOfOtherScenes(SceneKind next);

    /// Enables or disables all panels. The tutorial disables them, except for what it points at.
    void SetCanvasGroupsToInteractable(bool isOn);

    /// Hides panels and signs, for screenshots of the map. Administrators switch it by F8; Escape ends it, too.
    void SetCinematicModeOn(bool isOn);
    bool IsInCinematicMode() const { return m_isCinematic; }
    /// Called when the cinematic mode begins or ends: the map hides or shows its signs.
    std::function<void(bool isOn)> cinematicModeChanged = [](bool) {};

    /// Sets and stores the scale of all panels, from 1 to 1.3.
    void SetUIScale(double scale);
    /// Tells the templates the player's language. Style.qml chooses a font for headings that has all its letters.
    void followLanguage();
    double uiScale() const { return m_uiScale; }
    /// Switches the controls' hints on or off, and stores it.
    void showTooltips(bool isOn);

    /// Returns the canvas of an item, or nullptr.
    static UICanvasManager* of(const QQuickItem* item);

Q_SIGNALS:
    /// A panel was opened, hidden or shown again, or has begun to close.
    void panelsChanged();

private:
    friend class BehaviourPanel;
    template <class T> static T* unlessClosing(T* panel) { return panel && !panel->isPanelClosing() ? panel : nullptr; }
    Fader* load(const char* templateName, const Item& place);  // never returns nullptr
    void add(BehaviourPanel& panel, bool isPart);              // isPart: it lies within another panel
    void onOpened(BehaviourPanel& panel, QQuickItem* previousFocus);
    void onClosing(BehaviourPanel& panel, bool andKeepBlur);
    void forget(const BehaviourPanel& panel);
    void onPanelsChanged();
    /// Returns whether this panel still exists. Closing a panel may close others.
    bool has(const BehaviourPanel* panel) const;
    /// Visits the panels that are open now, except for those that close meanwhile.
    void forEachPanel(const std::function<void(BehaviourPanel&)>& visit) const;
    std::vector<BehaviourPanel*> usablePanelsFromTop() const;
    BehaviourPanel* topmost() const;  // the topmost panel that Escape can close, or nullptr
    bool maySettingsOpen() const;
    /// Returns whether the item belongs to a panel that another one covers.
    bool isBeneathPanel(const QQuickItem& item) const;
    QQuickItem* keyboardArea() const;  // the item within which the focus moves; nullptr: no limit
    /// After the end of the world only some panels still work.
    void updateForWorldEnd();
    bool mayBeCinematic() const;
    bool eventFilter(QObject* window, QEvent* event) override;

    QQuickWindow& m_window;
    QQmlEngine& m_engine;
    Ways m_ways;
    Item m_stage;
    std::optional<CommodityParticleManager> m_flights;
    std::vector<BehaviourPanel*> m_panels;  // in the order of their opening
    std::unordered_map<std::string, QQmlComponent*> m_templates;
    Keyboard m_keyboard;
    QPointF m_pointer;
    double m_uiScale = 1;
    bool m_isCinematic = false;
    bool m_keepsBlur = false;  // another panel follows, so the blur stays
    Lifetime m_lifetime;
};

}
