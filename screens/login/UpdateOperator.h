#pragma once

#include "client/account/Release.h"
#include "ui/BehaviourPanel.h"

/// The first screen of a client that has a release server: it looks for a newer version and starts the patcher, which
/// installs it. If anything fails, the player can continue with the installed version.
class UpdateOperator : public ui::Panel<"login/UpdateOperator"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes = kAllScenes;
    void Init(Action openGame);

private:
    void CheckForUpdates();
    void CheckFiles();
    void updatePatcher();
    void DownloadFile(const ReleaseFile& file);
    void RunPatcherProgram();
    void fail(const std::string& sentence);
    /// Tells the player where to download the new version by hand.
    void failWithAddress();
    void OpenGameScene();

    Action m_openGame;
    std::string m_patcher;  // path of the program, relative to the installed game's folder
    std::string m_server;
    std::string m_releaseFolder;  // address of the newest release, known after the check
    std::vector<ReleaseFile> m_files;
    size_t m_next = 0;  // index of the next file to be compared
    ReleaseNews m_changes;
    int m_downloadFailures = 0;

    Label m_status{root, "txtCheckingForUpdates"};
    Label m_trouble{root, "txtTrouble"};
    Button m_play{root, "btnPlay"};
};
