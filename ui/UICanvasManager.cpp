#include "ui/UICanvasManager.h"

#include "base/Find.h"
#include "base/Log.h"
#include "base/SetIfDifferent.h"
#include "base/Settings.h"
#include "client/Client.h"
#include "client/Guide.h"
#include "client/Notices.h"
#include "client/account/AccountSession.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "engine/AudioManager.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"
#include "ui/InputGuard.h"
#include "ui/Pictures.h"
#include "ui/Reach.h"
#include "ui/SharedSettings.h"
#include "ui/Stacking.h"
#include "ui/Templates.h"
#include "ui/panels/BehaviourLoadingScreen.h"
#include "ui/ways/Login.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <QQmlComponent>
#include <QQmlContext>
#include <QQmlEngine>
#include <QQuickWindow>

#include <algorithm>
#include <functional>

namespace ui {
namespace {

constexpr const char* UIScaleSettingKey = "UIScale05Increment";  // the scale itself, such as 1.15
constexpr const char* kCanvasOfWindow = "canvas";                // property of the window: its UICanvasManager
constexpr auto kLostConnectionTime = 15s;

void prepare(QQmlEngine& engine)
{
    const bool isPrepared = engine.imageProvider("icon");
    if (isPrepared) return;
    registerControls();
    addPictures(engine);
}

bool isOpen(const BehaviourPanel* panel) { return !panel->isPanelClosing() && panel->fader().isVisible(); }

/// Returns whether the panel keeps input from the map and from the panels below it while it is open.
bool coversOthers(const BehaviourPanel* panel) { return panel->fader().property("coversOthers").toBool(); }

bool coversMap(const BehaviourPanel* panel) { return isOpen(panel) && coversOthers(panel); }

/// A page is a panel that delays news until it closes.
bool isOpenPage(const BehaviourPanel* panel) { return isOpen(panel) && panel->fader().property("delaysNews").toBool(); }

}

void playClick(const Item& pressed)
{
    if (auto* canvas = UICanvasManager::of(pressed.get()))
        canvas->audio.PlaySoundEffect(engine::SoundEffectTypes::ButtonClick);
}

UICanvasManager::UICanvasManager(QQuickWindow& window, QQmlEngine& engine, const Services& services)
    : client(services.client),
      settings(services.settings),
      credentials(services.credentials),
      audio(services.audio),
      windowManager(services.windowManager),
      m_window(window),
      m_engine(engine),
      m_keyboard(window)
{
    prepare(engine);
    followLanguage();
    m_stage = make("Stage", window.contentItem());
    if (!m_stage) m_stage = new QQuickItem(window.contentItem());
    m_flights.emplace(Group(m_stage, "canvases/flights"));
    window.setProperty(kCanvasOfWindow, QVariant::fromValue<QObject*>(this));
    window.installEventFilter(this);
    connect(&window, &QQuickWindow::activeFocusItemChanged, this, [&window] {
        if (auto* focus = window.activeFocusItem()) scrollIntoSight(*focus);
    });
    auto* guard = new InputGuard(window, this);  // installed last, so that it gets events before this canvas
    guard->isPanelOpening = [this] {
        return std::ranges::any_of(
            m_panels, [](const BehaviourPanel* panel) { return panel->isPanelOpening() && coversMap(panel); });
    };
    guard->shownHint = [this] { return Item(m_stage, "canvases/overlay").value("hintOwner").value<QQuickItem*>(); };
    m_uiScale = std::clamp(settings.fraction(UIScaleSettingKey, 1), kSmallestScale, kLargestScale);
    showTooltips(hasTooltips(settings));
    m_stage.set("zoom", m_uiScale);

    client.showError = [this](ErrorCodes code, const std::string& text) {
        // The battle's panel shows this error itself.
        if (code == ErrorCodes::ERROR_CODE_PRE_BATTLE__DEBUG_CORRUPT_ARMYDATA2) return;
        // Not a refusal, but a note such as "The server is slow"
        if (code == kAccepted) ShowNote(*this, text);
        else if (const std::string advice = adviseToRaiseLimit(code, client.user); !advice.empty())
            ShowError(*this, advice);
        else ShowError(*this, text.empty() ? explainRefusal(code) : text);
    };
    client.showLostConnection = [this](const std::string& reason) {
        ShowError(*this, escaped(reason), NotePlace::MiddleOfScreen, kLostConnectionTime);
    };
    client.showMessage = [this](const std::string& heading, const std::string& text, Action closed) {
        const bool isUrgent = bool(closed);  // only urgent messages report that they were closed
        if (isUrgent) CreateInformationPanel(*this, heading, text, std::move(closed));
        else news.announce(heading, text);
    };
    client.scenes.switched = [this](SceneKind next) { closePanelsOfOtherScenes(next); };
    client.notices.listen(Topic::Empire, m_lifetime, [this] { updateForWorldEnd(); });
}

UICanvasManager::~UICanvasManager()
{
    client.showError = [](ErrorCodes, const std::string&) {};
    client.showLostConnection = [](const std::string&) {};
    client.showMessage = [](const std::string&, const std::string&, const Action&) {};
    client.scenes.switched = [](SceneKind) {};
    m_window.removeEventFilter(this);
    m_window.setProperty(kCanvasOfWindow, {});
    delete m_stage.get();
    // A Loader deletes its items later, so the panels within it still exist. Each panel is deleted together with its
    // fader, and its destructor removes it from m_panels.
    while (!m_panels.empty()) delete &m_panels.back()->fader();
    // Items that wait for their deletion need the QML engine, which may be deleted right after the canvas.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

UICanvasManager* UICanvasManager::of(const QQuickItem* item)
{
    const auto* window = item ? item->window() : nullptr;
    return window ? qobject_cast<UICanvasManager*>(window->property(kCanvasOfWindow).value<QObject*>()) : nullptr;
}

Fader* UICanvasManager::load(const char* templateName, const Item& place)
{
    // In the order of PanelLayer::Canvas
    constexpr const char* kCanvases[] = {"canvases/mainCanvas", "canvases/surroundCanvas", "canvases/overlay"};
    const Item canvas(m_stage, kCanvases[int(layerOf(shortName(templateName)).canvas)]);
    auto* parent = canvas ? canvas.get() : m_stage.get();
    if (place) parent = place.get();

    QQmlComponent*& component = m_templates[templateName];
    if (!component) component = new QQmlComponent(&m_engine, fileOfTemplate(templateName), this);
    auto* root = component->isReady() ? qobject_cast<Fader*>(component->beginCreate(m_engine.rootContext())) : nullptr;
    if (!root) {
        logError(std::string("The template ") + templateName +
                 " doesn't load: " + component->errorString().toStdString());
        return new Fader(parent);  // the panel stays empty; calls on its missing controls do nothing
    }
    root->setTemplateName(templateName);
    root->setParent(parent);
    root->setParentItem(parent);
    component->completeCreate();
    return root;
}

void UICanvasManager::add(BehaviourPanel& panel, bool isPart)
{
    m_panels.push_back(&panel);
    if (!isPart) panel.fader().setZ(layerOf(shortName(panel.templateName())).level);
    updateForWorldEnd();
    panel.start();
    onPanelsChanged();
}

void UICanvasManager::onOpened(BehaviourPanel& panel, QQuickItem* previousFocus)
{
    if (panel.isDestroyed() || !coversOthers(&panel)) return;
    m_keyboard.enter(&panel.fader(), previousFocus);
    // The reports would hide a page that opens now, so they close. As a part of another panel they hide nothing.
    BehaviourPanel* reports = findOpen("PnlReports");
    const auto liesIn = [this](const BehaviourPanel& shown, const char* canvas) {
        return shown.fader().parentItem() == Item(m_stage, canvas).get();
    };
    if (reports && liesIn(panel, "canvases/mainCanvas") && liesIn(*reports, "canvases/surroundCanvas"))
        reports->FadeAwayAndDestroyPanel();
}

void UICanvasManager::onClosing(BehaviourPanel& panel, bool andKeepBlur)
{
    m_keepsBlur = andKeepBlur;
    if (panel.m_fader) m_keyboard.leave(panel.m_fader);
    if (panel.isDestroyed()) {
        std::erase(m_panels, &panel);
        client.guide().happened(GuideEvent::PanelClosed);
        // The parts of the panel close together with it, which ends their requests, too.
        forEachPanel([&panel](BehaviourPanel& part) {
            const bool bothExist = panel.m_fader && part.m_fader;
            if (bothExist && panel.m_fader->isAncestorOf(part.m_fader)) part.DestroyPanel();
        });
    }
    onPanelsChanged();
}

void UICanvasManager::closeIn(const Item& place)
{
    if (!place) return;
    forEachPanel([&place](BehaviourPanel& panel) {
        if (panel.fader().parentItem() == place.get()) panel.DestroyPanel();
    });
}

void UICanvasManager::forget(const BehaviourPanel& panel) { std::erase(m_panels, &panel); }

void UICanvasManager::forEachPanel(const std::function<void(BehaviourPanel&)>& visit) const
{
    const auto panels = m_panels;
    for (auto* panel : panels)
        if (has(panel)) visit(*panel);
}

bool UICanvasManager::has(const BehaviourPanel* panel) const { return contains(m_panels, panel); }

BehaviourPanel* UICanvasManager::find(std::string_view name) const
{
    for (BehaviourPanel* panel : m_panels | std::views::reverse)
        if (shortName(panel->templateName()) == name) return panel;
    if (!isTemplate(name)) logOnce(LogLevel::Error, "No panel is called " + std::string(name));
    return nullptr;
}

void UICanvasManager::raise(const BehaviourPanel& panel)
{
    const auto* parent = panel.fader().parentItem();
    const int step = m_panels.back() == &panel ? 0 : 1;  // the newest panel lies above others of its level anyway
    for (const auto* other : m_panels)
        if (other != &panel && other->fader().parentItem() == parent)
            panel.fader().setZ(std::max(panel.fader().z(), other->fader().z() + step));
}

bool UICanvasManager::AreThereStillPanelsOpenThatShouldBlockClientActionNone() const
{
    const bool isMapCovered = std::ranges::any_of(m_panels, coversMap);
    return isMapCovered;
}

void UICanvasManager::closePanelsOverMap()
{
    forEachPanel([](BehaviourPanel& panel) {
        if (coversMap(&panel)) panel.FadeAwayAndDestroyPanel();
    });
}

bool UICanvasManager::isPageOpen() const { return std::ranges::any_of(m_panels, isOpenPage); }

void UICanvasManager::closePanelWithLink(const QQuickItem& item)
{
    const auto* panelWithLink = findWhere(m_panels, [&item](const BehaviourPanel* panel) {
        const bool liesAbovePages = layerOf(shortName(panel->templateName())).canvas == PanelLayer::Canvas::Surround;
        return liesAbovePages && coversMap(panel) && panel->fader().isAncestorOf(&item);
    });
    if (panelWithLink) (*panelWithLink)->FadeAwayAndDestroyPanel();
}

void UICanvasManager::onPanelsChanged()
{
    Q_EMIT panelsChanged();
    m_stage.set("blurred", AreThereStillPanelsOpenThatShouldBlockClientActionNone() || m_keepsBlur);
}

/// Returns the panels that the player can see and tap, the topmost first.
std::vector<BehaviourPanel*> UICanvasManager::usablePanelsFromTop() const
{
    const auto level = [this](const BehaviourPanel* panel) {
        // A part has the level of the panel that contains it.
        const BehaviourPanel* outermost = panel;
        for (const BehaviourPanel* other : m_panels)
            if (other->fader().isAncestorOf(&outermost->fader())) outermost = other;
        const bool isAbove = layerOf(shortName(outermost->templateName())).canvas != PanelLayer::Canvas::Main;
        constexpr double kAboveMainCanvas = 1000;  // more than any level of Stacking.cpp
        return outermost->fader().z() + (isAbove ? kAboveMainCanvas : 0);
    };
    std::vector<BehaviourPanel*> panels(m_panels.rbegin(), m_panels.rend());
    std::erase_if(panels, [](const BehaviourPanel* panel) {
        // After the end of the world the exit button of a panel still works, even where nothing else does.
        const QQuickItem* exit = panel->exit.get();
        return !isOpen(panel) || !Fader::isInputAllowed(exit ? exit : &panel->fader());
    });
    std::ranges::stable_sort(panels, std::greater(), level);
    return panels;
}

BehaviourPanel* UICanvasManager::topmost() const
{
    const auto panels = usablePanelsFromTop();
    const auto* top = findWhere(panels, &BehaviourPanel::closesOnEscape);
    return top ? *top : nullptr;
}

bool UICanvasManager::stepBack()
{
    if (const auto* menu = unfolded(); menu && !isBeneathPanel(*menu)) {
        Item(m_stage, "canvases/overlay").call("foldAll");
        return true;
    }

    for (BehaviourPanel* panel : usablePanelsFromTop()) {
        if (panel->ClosePopup()) return true;
        if (coversOthers(panel)) break;
    }
    // Escape affects the mode of the map only if no panel covers the map and the topmost panel has no exit button.
    BehaviourPanel* top = topmost();
    const bool hasExit = top && top->exit.isShown();
    if (modes.current() && !hasExit && !AreThereStillPanelsOpenThatShouldBlockClientActionNone()) {
        modes.current()->stepBack();
        return true;
    }

    if (!top) return false;
    if (top->back.isShown()) top->back.press();
    else if (top->exit.isShown()) top->exit.press();
    else if (top->mask.isShown()) top->mask.press();
    else top->OnCustomClose();
    return true;
}

/// Returns whether Escape may open the settings: not while something else waits for the player.
bool UICanvasManager::maySettingsOpen() const
{
    return !find("pnlFTUE") && !find("PnlBuild") && !find("PnlSelectEntryPoint");
}

QQuickItem* UICanvasManager::unfolded() const
{
    return Item(m_stage, "canvases/overlay").value("unfoldedControl").value<QQuickItem*>();
}

bool UICanvasManager::isBeneathPanel(const QQuickItem& item) const
{
    const auto containsItem = [&item](const BehaviourPanel* panel) { return panel->fader().isAncestorOf(&item); };
    if (std::ranges::none_of(m_panels, containsItem)) return false;
    for (const BehaviourPanel* panel : usablePanelsFromTop()) {
        if (containsItem(panel)) return false;
        if (coversOthers(panel)) return true;
    }
    return false;
}

/// Returns the unfolded menu if it has the focus, otherwise the topmost panel if it covers the others.
QQuickItem* UICanvasManager::keyboardArea() const
{
    const auto* focus = m_window.activeFocusItem();
    auto* menu = unfolded();
    if (menu && focus && menu->isAncestorOf(focus)) return menu;
    const auto* top = topmost();
    return top && coversOthers(top) ? &top->fader() : nullptr;
}

void UICanvasManager::closePanelsOfOtherScenes(SceneKind next)
{
    if (next == SceneKind::Login) news.forget();
    forEachPanel([next](BehaviourPanel& panel) {
        // A panel for a single scene also closes when the same kind of scene follows, with another city.
        const bool staysOpen = panel.scenes.has(next) && !panel.scenes.isOne();
        if (staysOpen) return;
        panel.fader().setVisible(false);  // hidden at once and without a sound, since the whole scene changes
        panel.DestroyPanel();
    });
}

double UICanvasManager::widthCoveredAtLeft() const
{
    double widest = 0;
    for (const auto* panel : m_panels)
        if (isOpen(panel)) widest = std::max(widest, panel->fader().property("coveredAtLeft").toDouble());
    return widest;
}

QRectF UICanvasManager::areaOf(const Item& item) const
{
    const Item canvases(m_stage, "canvases");
    return item && canvases ? item.get()->mapRectToItem(canvases.get(), item.get()->boundingRect()) : QRectF();
}

Item UICanvasManager::make(const char* control, QQuickItem* parent)
{
    QQmlComponent component(&m_engine, fileOfControl(control));
    auto* item =
        qobject_cast<QQuickItem*>(component.createWithInitialProperties({{"parent", QVariant::fromValue(parent)}}));
    if (!item) {
        logError(component.errorString().toStdString());
        return Item();
    }
    item->setParent(parent);
    return item;
}

void UICanvasManager::showTooltips(bool isOn)
{
    settings.writeFlag(kTooltips, isOn);
    m_stage.set("hints", isOn);
}

void UICanvasManager::SetCanvasGroupsToInteractable(bool isOn)
{
    if (auto* canvases = qobject_cast<Fader*>(Item(m_stage, "canvases").get())) canvases->setInteractable(isOn);
}

void UICanvasManager::updateForWorldEnd()
{
    const bool hasEnded = client.user.isWorldEnded;
    const Item canvases(m_stage, "canvases");
    const bool hadEnded = canvases.value("isWorldEnded").toBool();
    canvases.set("isWorldEnded", hasEnded);
    // `ignoresParents` lets a panel work while all others are disabled. Until the world ends it isn't changed here,
    // since the tutorial sets it for its own questions.
    if (!hasEnded && !hadEnded) return;
    for (const auto* panel : m_panels)
        if (panel->outlivesWorld) panel->fader().setProperty("ignoresParents", hasEnded);
}

bool UICanvasManager::mayBeCinematic() const
{
    const bool showsMap = !client.scenes.IsInLoginScene() && !client.scenes.IsInSenateScene() &&
                          !BehaviourLoadingScreen::isShownOn(*this);
    return client.user.AdminAccount() && showsMap && !modes.current() && !find("pnlFTUE");
}

void UICanvasManager::SetCinematicModeOn(bool isOn)
{
    if (!setIfDifferent(m_isCinematic, isOn)) return;
    Item(m_stage, "canvases").show(!isOn);
    cinematicModeChanged(isOn);
}

void UICanvasManager::followLanguage() { m_engine.setUiLanguage(Text(LocalizationManager::CurrentLanguageCode())); }

void UICanvasManager::SetUIScale(double scale)
{
    m_uiScale = std::clamp(scale, kSmallestScale, kLargestScale);
    settings.write(UIScaleSettingKey, std::to_string(m_uiScale));
    m_stage.set("zoom", m_uiScale);
}

bool UICanvasManager::eventFilter(QObject* window, QEvent* event)
{
    const bool isTap = event->type() == QEvent::MouseButtonPress || event->type() == QEvent::TouchBegin;
    if (isTap || event->type() == QEvent::KeyPress || event->type() == QEvent::MouseMove) m_stage.call("noteInput");
    // Taps in the game are counted for statistics. Keys aren't, but also show that the player is there.
    if (isTap && !client.scenes.IsInLoginScene()) client.session.clicks.click();
    if (event->type() == QEvent::KeyPress) client.session.clicks.pressKey();
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseMove:
    case QEvent::TouchBegin:
    case QEvent::TouchEnd:
        if (const auto* pointerEvent = static_cast<QPointerEvent*>(event); pointerEvent->pointCount())
            m_pointer = pointerEvent->points().first().position();
        break;
    case QEvent::Wheel: Fader::deliverWheel(m_window, *event); return true;
    case QEvent::Close: {
        const bool isPlayerAsked = AskBeforeEnd(*this);
        if (!isPlayerAsked) break;
        event->ignore();
        return true;
    }
    case QEvent::KeyPress:
        switch (static_cast<QKeyEvent*>(event)->key()) {
        case Qt::Key_F8:
            if (m_isCinematic || mayBeCinematic()) SetCinematicModeOn(!m_isCinematic);
            return true;
        case Qt::Key_Escape:
            if (m_isCinematic) {
                SetCinematicModeOn(false);
                return true;
            }
            if (client.guide().isRunning()) return true;  // while the tutorial points at something, Escape does nothing
            if (!stepBack() && maySettingsOpen()) to<ways::Login>().OpenSettingsPanel();
            return true;
        case Qt::Key_Tab:
        case Qt::Key_Backtab: {
            auto* area = keyboardArea();
            // Without an area, the focus can move to every item that takes taps.
            m_keyboard.step(area ? area : m_stage.get(), static_cast<QKeyEvent*>(event)->key() == Qt::Key_Tab);
            return true;
        }
        case Qt::Key_Up:
        case Qt::Key_Down:
        case Qt::Key_PageUp:
        case Qt::Key_PageDown:
        case Qt::Key_Home:
        case Qt::Key_End:
            // These keys move the focus into a list. Once it is there, the list handles them itself.
            if (auto* area = keyboardArea(); area && m_keyboard.enterList(area)) return true;
            break;
        }
        break;
    default: break;
    }
    return QObject::eventFilter(window, event);
}

}
