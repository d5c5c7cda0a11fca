#pragma once

#include "base/Clock.h"
#include "base/Credentials.h"
#include "base/Log.h"
#include "base/Resources.h"
#include "base/Settings.h"
#include "client/ClientParts.h"
#include "client/Notices.h"
#include "engine/AudioManager.h"
#include "engine/tests/Fingers.h"
#include "engine/tests/WaitFor.h"
#include "loc/tests/LoadTexts.h"
#include "net/tests/SilentHttp.h"
#include "ui/UICanvasManager.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QQuickView>
#include <QTest>
#include <QWheelEvent>

#include <gtest/gtest.h>

#include <optional>

// Milliseconds after which ui/InputGuard.h no longer takes a tap or key for a part of the last one
constexpr int kNoDoubleTap = 510;
constexpr int kNoTyping = 1010;

/// Waits until the panel has opened. Before, it ignores taps.
inline bool waitUntilOpen(const ui::BehaviourPanel& panel)
{
    return waitFor([&] { return !panel.isPanelOpening(); });
}

/// Emits a template's signal with an index, as a tap on one of its parts does.
inline void emitIndex(const ui::Item& item, const char* signal, int index)
{
    EXPECT_TRUE(QMetaObject::invokeMethod(item.get(), signal, Q_ARG(int, index))) << "no signal " << signal;
}

/// A window with a canvas and all services for panels. It collects warnings from the log; correct panels cause none.
struct Desk {
    /// `clientOfTest`: by default the desk has a client of its own, without a server.
    explicit Desk(Client* clientOfTest = nullptr, QSize size = {1920, 1080})
        : client(clientOfTest ? *clientOfTest : deskClient.emplace(http, clock))
    {
        setLogSink([this](LogLevel level, std::string_view text) {
            if (level != LogLevel::Info) warnings += std::string(text) + "\n";
            // If a test looks for a panel by an outdated name, the panel would always seem to be closed.
            if (text.starts_with("No panel is called")) ADD_FAILURE() << text;
        });
        loadTexts();
        view.resize(size);
        view.show();
        if (!waitFor([this] { return view.isExposed(); })) qFatal("No window");
    }
    ~Desk() { setLogSink({}); }

    void tap(QPointF position) { QTest::mouseClick(&view, Qt::LeftButton, {}, position.toPoint()); }
    void tap(const ui::Item& item) { tap(middleOf(item)); }
    void tapTwice(QPointF position) { QTest::mouseDClick(&view, Qt::LeftButton, {}, position.toPoint()); }
    void tapTwice(const ui::Item& item) { tapTwice(middleOf(item)); }
    void touch(const ui::Item& item)
    {
        const auto middle = middleOf(item).toPoint();
        QTest::touchEvent(&view, fingers()).press(0, middle, &view);
        QTest::touchEvent(&view, fingers()).release(0, middle, &view);
    }
    /// Moves the pointer.
    void pointAt(QPointF position) { QTest::mouseMove(&view, position.toPoint()); }
    void pointAt(const ui::Item& item) { pointAt(middleOf(item)); }
    void scrollDown(const ui::Item& item)
    {
        const auto middle = middleOf(item);
        const QPoint oneNotchDown(0, -120);
        QWheelEvent turn(middle, view.mapToGlobal(middle), {}, oneNotchDown, {}, {}, Qt::NoScrollPhase, false);
        QCoreApplication::sendEvent(&view, &turn);
    }
    void type(std::string_view text)
    {
        for (const char c : text) QTest::keyClick(&view, c);
    }
    void press(Qt::Key key, Qt::KeyboardModifiers modifiers = {}) { QTest::keyClick(&view, key, modifiers); }
    void paste(const QString& text)
    {
        QGuiApplication::clipboard()->setText(text);
        press(Qt::Key_V, Qt::ControlModifier);
    }
    /// Tells the panels that this part of the game has changed.
    void announce(Topic topic)
    {
        client.notices.changed(topic);
        client.notices.deliver();
    }
    /// Returns the item whose hint is shown, or nullptr.
    QQuickItem* hintOwner() const
    {
        return ui::Item(canvas.mapArea()->parentItem(), "canvases/overlay").value("hintOwner").value<QQuickItem*>();
    }
    static QPointF middleOf(const ui::Item& item)
    {
        return item.get()->mapToScene(item.get()->boundingRect().center());
    }
    /// Creates an item from its QML text, beside the canvas.
    ui::Item add(const char* qml)
    {
        QQmlComponent component(view.engine());
        component.setData(qml, {});
        auto* item = qobject_cast<QQuickItem*>(
            component.createWithInitialProperties({{"parent", QVariant::fromValue(view.contentItem())}}));
        if (!item) qFatal("%s", qPrintable(component.errorString()));
        item->setParent(view.contentItem());
        return item;
    }

    std::string warnings;
    SilentHttp http;
    FakeClock clock;
    std::optional<Client> deskClient;  // empty if the test has passed its own
    Client& client;
    MemorySettings settings;
    MemoryCredentials credentials;
    const Resources& assets = Resources::ofProgram();
    engine::AudioManager audio{assets, settings};
    QQuickView view;
    ui::UICanvasManager canvas{view, *view.engine(), {client, settings, credentials, audio}};
};
