/*
 * Compares the installed files with the newest release, then starts either the patcher or the
 * game. The steps follow each other through callbacks: the version, the list of files, the
 * comparison spread over frames, and the download of the patcher's own files. They pass their
 * results on in members, so each step needs the earlier ones to have finished. Failures end in
 * fail(), which shows a sentence and leaves the player the button for the installed version.
 */
#include "screens/login/UpdateOperator.h"

#include "base/Log.h"
#include "client/Client.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "net/AccountLine.h"
#include "net/Http.h"
#include "ui/UICanvasManager.h"

#include <QCoreApplication>
#include <QCryptographicHash>
#include <QElapsedTimer>
#include <QFile>
#include <QProcess>
#include <QSaveFile>

#include <algorithm>
#include <fstream>

using namespace Loc::General;

namespace {

constexpr int kMaxFailures = 10;
constexpr auto kMaxTimePerFrame = 8ms;  // so that the spinner keeps turning

QString inInstalledFolder(const std::string& path) { return ui::Text((installedFolder() / path).string()); }

std::string md5Of(const QByteArray& bytes)
{
    return QCryptographicHash::hash(bytes, QCryptographicHash::Md5).toHex().toStdString();
}

/// Returns an empty text if there is no such file.
std::string md5OfFile(const std::string& path)
{
    QFile file(inInstalledFolder(path));
    return file.open(QFile::ReadOnly) ? md5Of(file.readAll()) : "";
}

}

void UpdateOperator::Init(Action openGame)
{
    m_openGame = std::move(openGame);
    m_status.setText(key_CheckingForUpdates());
    m_play.setText(key_PlayThisVersion() + " (" + client.accounts.clientVersion + ")");
    m_play.onClick([this] { OpenGameScene(); });
    m_patcher = patcherProgram();
    m_server = releaseServer();
    CheckForUpdates();
}

void UpdateOperator::CheckForUpdates()
{
    // The callback for the version keeps a copy of this function, as it needs it after
    // CheckForUpdates() has returned.
    const auto download = [this](const std::string& file, std::function<void(const std::string& text)> onReceived) {
        client.http.get(m_server + file,
                        lifetime.guard([this, onReceived = std::move(onReceived)](const HttpAnswer& answer) {
                            if (answer.isGood()) onReceived(answer.body);
                            else fail(Loc::Error::key_UpdaterInternetConnectionError());
                        }));
    };
    download("version.txt", [this, download](const std::string& text) {
        // The version becomes part of an address, so a line end must not stay in it: "2.1" and a
        // line end give the folder "2.1/".
        const std::string version = withoutLineEnds(text);
        m_releaseFolder = m_server + version + "/";
        download(version + "/fileList.txt", [this](const std::string& list) {
            auto files = readFileList(list);
            if (!files) return fail(Loc::Error::key_UpdaterInternetConnectionError());
            m_files = std::move(*files);
            CheckFiles();
        });
    });
}

void UpdateOperator::CheckFiles()
{
    QElapsedTimer time;
    time.start();
    for (; m_next < m_files.size(); ++m_next) {
        // Pauses between files and continues in a later call at the same m_next, with a new timer.
        // A single large file can still take longer than the limit, as the time isn't checked
        // while it is read.
        if (time.hasExpired(kMaxTimePerFrame / 1ms)) return root.after(0s, [this] { CheckFiles(); });
        addIfChanged(m_files[m_next], md5OfFile(m_files[m_next].path), m_patcher, m_changes);
    }
    if (!m_changes.patcherFiles.empty()) m_status.setText(key_UpdatingFiles());
    updatePatcher();
}

/// Downloads new files of the patcher one by one. Then starts the patcher if files of the game are new, too; otherwise
/// starts the game.
void UpdateOperator::updatePatcher()
{
    if (!m_changes.patcherFiles.empty()) return DownloadFile(m_changes.patcherFiles.back());
    if (m_changes.needsToUpdate) RunPatcherProgram();
    else OpenGameScene();
}

void UpdateOperator::DownloadFile(const ReleaseFile& file)
{
    // The callback keeps its own copy of the file's entry, because the original is removed from
    // the list before the callback ends.
    client.http.get(m_releaseFolder + file.path, lifetime.guard([this, file](const HttpAnswer& answer) {
        const QByteArray bytes = QByteArray::fromStdString(answer.body);
        // A complete answer with the wrong content counts as a failure, too, so a damaged file
        // never replaces an installed one.
        if (!answer.isGood() || md5Of(bytes) != file.md5) {
            logWarning((answer.isGood() ? "A file of the patcher isn't what the release says: "
                                        : "A file of the patcher can't be downloaded: ") +
                       file.path);
            // The count is shared by all files and isn't reset after a success: nine failures are
            // retried, the tenth gives up.
            if (++m_downloadFailures < kMaxFailures) return DownloadFile(file);
            return fail(Loc::Error::key_UpdaterInternetConnectionError());
        }
        std::error_code error;
        std::filesystem::create_directories((installedFolder() / file.path).parent_path(), error);
        QSaveFile target(inInstalledFolder(file.path));  // replaces the old file once it is complete
        if (!target.open(QFile::WriteOnly)) return failWithAddress();
        target.setPermissions(target.permissions() | QFile::ExeOwner);
        target.write(bytes);
        // On a full disk only flush() fails.
        if (!target.flush() || !target.commit()) return failWithAddress();
        // Removes the file just written: only one download runs at a time, and it is that of the
        // last entry.
        m_changes.patcherFiles.pop_back();
        updatePatcher();
    }));
}

void UpdateOperator::RunPatcherProgram()
{
    // The stream is a temporary object, so the file is written and closed before the patcher
    // starts.
    std::ofstream(installedFolder() / "clientLanguageCode.txt")  // for the patcher
        << LocalizationManager::GetLanguageCodeFromSettings(canvas.settings);
    // Started detached, so that the patcher lives on when this program quits.
    const bool hasStarted =
        !m_patcher.empty() &&
        QProcess::startDetached(inInstalledFolder(m_patcher), {Text(m_releaseFolder + "fileList.txt"), kGameProgram});
    if (hasStarted) QCoreApplication::quit();
    else failWithAddress();
}

void UpdateOperator::failWithAddress()
{
    fail(fill(key_NewVersionLiesAt(), {linked(escaped(m_releaseFolder), m_releaseFolder)}));
}

void UpdateOperator::fail(const std::string& sentence)
{
    m_trouble.setText(sentence);
    root.set("hasFailed", true);
}

void UpdateOperator::OpenGameScene()
{
    DestroyPanel();
    m_openGame();
}
