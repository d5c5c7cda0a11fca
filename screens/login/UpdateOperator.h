#pragma once

#include "client/account/Release.h"
#include "ui/BehaviourPanel.h"

/// The first thing that a player sees where releases are published: the game looks for a newer one, and hands over to
/// the program that puts it in place. Whatever fails, he can play the version that he has.
class UpdateOperator : public ui::Panel<"login/UpdateOperator"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes = kAllScenes;
    void Init(Action openGame);

private:
    void CheckForUpdates();
    void CheckFiles();
    void bringPatcher();
    void DownloadFile(const ReleaseFile& file);
    void RunPatcherProgram();
    void fail(const std::string& sentence);
    void failAndTellWhere();
    void OpenGameScene();

    Action m_openGame;
    std::string m_patcher;
    std::string m_server;  // at first that of all releases, then the newest one's folder
    std::vector<ReleaseFile> m_files;
    size_t m_next = 0;  // file to be compared
    ReleaseNews m_news;
    int m_downloadFailures = 0;

    Label m_status{root, "txtCheckingForUpdates"};
    Label m_trouble{root, "txtTrouble"};
    Button m_play{root, "btnPlay"};
};
