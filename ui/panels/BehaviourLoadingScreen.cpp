#include "ui/panels/BehaviourLoadingScreen.h"

#include "base/Resources.h"
#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/scenes/SceneUpdater.h"
#include "loc/texts/General.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Scenes.h"

#include <QRandomGenerator>
#include <QUrl>

namespace ui {

void BehaviourLoadingScreen::Init()
{
    root.stopTween("opacity");  // each panel fades in when it opens, but this one stays hidden until Show()
    root.set("opacity", 0);
    root.hide();
    fader().setBlocksInput(false);
    // A city takes minutes on a slow connection, and loads behind the empire map, too.
    root.on("takesLong()", [this] {
        const bool isCityLoading = canvas.client.scenes.IsInShardScene() && !canvas.client.shards.playingShard();
        m_back.show(isCityLoading && !canvas.client.shards.BlockingShardChange);
        m_back.setText(Loc::General::key_GoBackToEmpireMap());
    });
    m_back.onClick([this] {
        canvas.to<ways::Scenes>().awaitedPlace.end();  // otherwise the city would open again once it is loaded
        canvas.client.scenes.OpenEmpireMap();
    });
}

/// Returns the next background. Each picture is shown once before any is repeated. Empty if there are no pictures.
QString BehaviourLoadingScreen::nextBackground()
{
    if (m_remaining.isEmpty())
        for (const char* folder : {"LoginBackgrounds", "LoadingBackgroundsExtra"})
            for (const auto& picture : Resources::ofProgram().in(folder))
                if (!picture.filename().string().starts_with("VideoFirstFrame"))  // of the login screen's video
                    m_remaining << Text(picture.string());
    return m_remaining.isEmpty() ? QString()
                                 : m_remaining.takeAt(QRandomGenerator::global()->bounded(int(m_remaining.size())));
}

bool BehaviourLoadingScreen::isShownOn(const UICanvasManager& canvas)
{
    const auto* cover = canvas.find<BehaviourLoadingScreen>();
    return cover && cover->m_isShown;
}

void BehaviourLoadingScreen::Show(bool shouldShow, Action then, bool instant)
{
    m_loading.setText(Loc::General::key_Loading());
    if (shouldShow == m_isShown && !instant) {  // an instant call also ends a running animation
        if (then) then();
        return;
    }
    m_isShown = shouldShow;
    if (shouldShow) {
        const auto picture = nextBackground();
        m_background.set("source", picture.isEmpty() ? QUrl() : QUrl::fromLocalFile(picture));
        m_back.hide();
        root.show();
    }
    fader().setBlocksInput(shouldShow);
    const auto finish = [this, then = std::move(then)] {
        root.show(m_isShown);
        if (then) then();
        Q_EMIT canvas.panelsChanged();  // news waits while this screen covers the map
    };
    constexpr auto kFade = 250ms;
    if (!instant) return root.tween("opacity", shouldShow ? 1 : 0, kFade, finish, QEasingCurve::OutCubic);
    root.stopTween("opacity");
    root.set("opacity", shouldShow ? 1 : 0);
    finish();
}

}
