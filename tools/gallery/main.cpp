#include "base/Resources.h"
#include "engine/AudioManager.h"
#include "loc/LocalizationManager.h"
#include "tools/autoplay.h"
#include "tools/gallery/AnimationDirectionTestScript.h"
#include "tools/gallery/BehaviourCheatPanel.h"
#include "tools/gallery/BehaviourDebugPanel.h"
#include "tools/gallery/PnlControls.h"
#include "tools/gallery/PnlGallery.h"
#include "tools/gallery/PnlHud.h"
#include "tools/gallery/PnlLists.h"
#include "tools/gallery/SmallWorld.h"
#include "tools/gallery/TightTexts.h"
#include "tools/gallery/UIBattleTester.h"
#include "ui/Families.h"
#include "ui/UICanvasManager.h"

#include <QCommandLineParser>
#include <QDir>
#include <QFileInfo>
#include <QGuiApplication>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickView>
#include <QTimer>

#include <set>

using autoplay::wait;

namespace {

/// A page of controls without a class of its own.
template <ui::Name file> class Page : public ui::Panel<file> {
public:
    using ui::Panel<file>::Panel;
};

/// A panel of which only the QML file exists.
class PnlDraft : public ui::BehaviourPanel {
public:
    using BehaviourPanel::BehaviourPanel;
    static inline const char* kTemplate = "";  // set by addDraft()
};

void closeAll(ui::UICanvasManager& canvas)
{
    canvas.closePanelsOfOtherScenes(SceneKind::Login);  // as if the player logged out
    for (const char* name : {"PnlLogin", "UpdateOperator", "PnlBottomMessage",
                             "BehaviourPerformanceLogPanel"})  // these belong to all scenes, so they are still open
        if (auto* panel = canvas.find(name)) panel->DestroyPanel();
    wait(20ms);
}

bool isFading(const ui::UICanvasManager& canvas)
{
    const auto faders = canvas.mapArea()->parentItem()->findChildren<ui::Fader*>();
    return std::ranges::any_of(faders, [](const ui::Fader* fader) {
        return fader->isVisible() && fader->opacity() > 0 && fader->opacity() < 1;
    });
}

/// Waits until panels have faded in, but no longer than about four seconds.
void waitForFading(const ui::UICanvasManager& canvas)
{
    for (int i = 0; i < 40 && isFading(canvas); ++i) wait(100ms);
}

/// Covers the background with pictures, so that blurring is visible.
void showIcons(ui::UICanvasManager& canvas)
{
    constexpr const char* kGoods[] = {"resource_icon_wheat", "resource_icon_wine", "resource_icon_wood",
                                      "resource_icon_marble", "resource_icon_fish"};
    for (int i = 0; i < 60; ++i) {
        const auto picture = canvas.make("Icon", canvas.mapArea());
        picture.set("sprite", kGoods[i % 5]);
        picture.set("size", 90);
        const int row = i / 12;
        const int column = i % 12;
        const int indent = row % 2 ? 80 : 0;  // every other row is shifted by half a column
        picture.set("x", column * 160 + indent);
        picture.set("y", 120 + row * 190);
    }
}

void showPicture(ui::UICanvasManager& canvas, QQmlEngine& engine, const QString& file)
{
    QQmlComponent picture(&engine);
    picture.setData("import QtQuick\nImage { anchors.fill: parent; fillMode: Image.PreserveAspectCrop }", {});
    auto* item = qobject_cast<QQuickItem*>(picture.create());
    item->setParentItem(canvas.mapArea());
    item->setProperty("source", QUrl::fromLocalFile(QFileInfo(file).absoluteFilePath()));
}

/// Adds the pages of controls and the tools for developers.
void addControls(ui::Samples& samples, SmallWorld& world)
{
    samples.add("Controls", [](ui::UICanvasManager& canvas) { canvas.open<PnlControls>(); });
    samples.add("Amounts", [](ui::UICanvasManager& canvas) { canvas.open<Page<"gallery/PnlAmounts">>(); });
    samples.add("Gifts", [](ui::UICanvasManager& canvas) { canvas.open<Page<"gallery/PnlGifts">>(); });
    samples.add("Trading", [](ui::UICanvasManager& canvas) { canvas.open<Page<"gallery/PnlTrading">>(); });
    samples.add("Pointers", [](ui::UICanvasManager& canvas) { canvas.open<Page<"gallery/PnlPointers">>(); });
    samples.add("Top bar and ring", [](ui::UICanvasManager& canvas) { canvas.open<PnlHud>(); });
    samples.add("People", [](ui::UICanvasManager& canvas) { canvas.open<Page<"gallery/PnlPeople">>(); });
    samples.add("Paying", [](ui::UICanvasManager& canvas) { canvas.open<Page<"gallery/PnlPaying">>(); });
    samples.add("Guides", [](ui::UICanvasManager& canvas) { canvas.open<Page<"gallery/PnlGuides">>(); });
    samples.add("Lists", [](ui::UICanvasManager& canvas) { canvas.open<PnlLists>(); });
    samples.add("Directions", [](ui::UICanvasManager& canvas) { canvas.open<AnimationDirectionTestScript>(); });
    samples.add("Battle tester", [](ui::UICanvasManager& canvas) { canvas.openOnce<UIBattleTester>(); });
    samples.add("Log", [](ui::UICanvasManager& canvas) { canvas.openOnce<BehaviourDebugPanel>(); });
    samples.add("Commands", [&world](ui::UICanvasManager& canvas) {
        if (!canvas.find<BehaviourCheatPanel>()) canvas.open<BehaviourCheatPanel>(world);
    });
}

void addDraft(ui::Samples& samples, const QFileInfo& file)
{
    // Panels refer to this text as long as the program runs.
    static const std::string kDraft = (file.absolutePath() + "/" + file.completeBaseName()).toStdString();
    PnlDraft::kTemplate = kDraft.c_str();
    samples.add(file.completeBaseName().toStdString(), [](ui::UICanvasManager& canvas) { canvas.open<PnlDraft>(); });
}

void printTightTexts(ui::UICanvasManager& canvas, const ui::Samples& samples, QQuickItem& root)
{
    std::set<QString> reported;  // some panels stay open, so each text is reported once
    for (const auto& sample : samples.all) {
        sample.show(canvas);
        wait(300ms);  // until panels have begun to fade in
        waitForFading(canvas);
        QStringList faults = tightTexts(root);
        if (!faults.isEmpty()) {  // texts may still be growing into their place
            wait(1s);
            faults = tightTexts(root);
        }
        for (const QString& fault : faults)
            if (reported.insert(fault).second) qInfo().noquote() << sample.name.c_str() << "-" << fault;
        closeAll(canvas);
    }
}

/// `timeForPanel` is the time that a panel needs for its first picture.
void takePictures(ui::UICanvasManager& canvas, const ui::Samples& samples, QQuickView& window, const QDir& folder,
                  std::chrono::milliseconds timeForPanel)
{
    folder.mkpath(".");
    for (const auto& sample : samples.all) {
        sample.show(canvas);
        wait(timeForPanel);
        waitForFading(canvas);
        window.grabWindow().save(folder.filePath(ui::Text(sample.name) + ".png"));
        closeAll(canvas);
    }
}

/// Shows the only sample, and shows it again after a battle that it has started.
void showAlone(ui::UICanvasManager& canvas, const ui::Samples::Sample& sample)
{
    sample.show(canvas);
    SceneUpdater& scenes = canvas.client.scenes;
    scenes.switched = [&canvas, &scenes, sample, switched = scenes.switched](SceneKind next) {
        switched(next);
        // The timer waits until the next scene has been set up.
        if (scenes.previousScene() == SceneKind::Battle)
            QTimer::singleShot(0, &canvas, [=, &canvas] { sample.show(canvas); });
    };
}

void readOptions(QCommandLineParser& options, const QCoreApplication& application)
{
    options.addHelpOption();
    options.addOptions({{"shots", "Write a picture of each panel to this folder, and end.", "DIR"},
                        {"tight", "List the texts that are cut off, shrunk or overlap others, and end."},
                        {"only", "Show only samples whose names contain this.", "WORD"},
                        {"size", "The size of the window, 1920x1080 by default.", "WxH", "1920x1080"},
                        {"language", "The language of the texts: de, fr, ru, pl, es or tr.", "CODE", "en"},
                        {"scale", "The scale of the interface, from 1 to 1.3.", "N", "1"}});
    options.addOption({"back", "Show this picture behind the panels.", "FILE"});
    options.addPositionalArgument("file", "A QML file to show. It needn't belong to the build.", "[FILE.qml]");
    options.process(application);
}

}

/// Shows every panel with sample data, or only a QML file. With --shots DIR it takes a picture of each panel and ends.
int main(int argc, char** argv)
{
    QGuiApplication application(argc, argv);
    QCommandLineParser options;
    readOptions(options, application);

    const Resources& resources = Resources::ofProgram();
    MemorySettings settings;
    settings.write(LocalizationManager::CLIENTLANGUAGE_PREF_KEY, options.value("language").toStdString());
    MemoryCredentials credentials;
    LocalizationManager::loadLocalizations(resources, settings);
    engine::AudioManager audio(resources, settings);

    SmallWorld world(resources);

    QQuickView window;
    window.setColor("#8b9466");  // the colour of grass
    const auto size = options.value("size").split('x');
    window.resize(size.value(0).toInt(), size.value(1).toInt());
    ui::UICanvasManager canvas(window, *window.engine(), {world.player.client, settings, credentials, audio});
    canvas.SetUIScale(options.value("scale").toDouble());
    ui::registerFamilies(canvas);

    showIcons(canvas);
    if (options.isSet("back")) showPicture(canvas, *window.engine(), options.value("back"));

    ui::Samples samples;
    const QStringList drafts = options.positionalArguments();
    if (drafts.isEmpty()) {
        addControls(samples, world);
        ui::addSamples(samples);
        std::erase_if(samples.all,
                      [searchText = options.value("only").toStdString()](const ui::Samples::Sample& sample) {
                          return sample.name.find(searchText) == sample.name.npos;
                      });
    } else {
        addDraft(samples, QFileInfo(drafts.front()));
    }
    window.show();

    if (options.isSet("tight")) {
        printTightTexts(canvas, samples, *window.contentItem());
        return 0;
    }
    if (options.isSet("shots")) {
        // A draft's controls may have to be compiled first.
        takePictures(canvas, samples, window, options.value("shots"), drafts.isEmpty() ? 900ms : 2500ms);
        return 0;
    }
    if (samples.all.size() == 1) showAlone(canvas, samples.all.front());
    else canvas.open<PnlGallery>(samples);
    return QGuiApplication::exec();
}
