#include "base/Resources.h"
#include "base/tests/FullDisk.h"
#include "engine/AudioManager.h"
#include "engine/CredentialsWithGuestKey.h"
#include "engine/StoredSettings.h"
#include "engine/WindowManager.h"

#include <QTemporaryDir>

#include <gmock/gmock.h>

namespace fs = std::filesystem;

namespace {

TEST(StoredSettings, surviveARestartAndAReset)
{
    const QTemporaryDir folder;
    const auto file = folder.filePath("new/settings.conf");
    {
        engine::StoredSettings settings(file);
        settings.write(kUserName, "Aurelia, \"the\" = 5th\n\u00e9");
        settings.write("MasterVol", "0.25");
    }
    engine::StoredSettings settings(file);
    EXPECT_EQ(settings.text(kUserName), "Aurelia, \"the\" = 5th\n\u00e9");
    EXPECT_EQ(settings.fraction("MasterVol"), 0.25);
    settings.clearExcept({kUserName});
    EXPECT_EQ(engine::StoredSettings(file).fraction("MasterVol", 1), 1);
    EXPECT_NE(engine::StoredSettings(file).text(kUserName), "");
}

/// Returns "" if there is none.
std::string guestKeyIn(auto&& credentials)
{
    std::string key;
    credentials.read(kGuestKeyName, [&](const auto& secret) { key = secret.value_or(""); });
    return key;
}

TEST(CredentialsWithGuestKey, areWrittenAsSoonAsTheDiskHasSpace)
{
    const QTemporaryDir folder;
    // This folder doesn't exist, so nothing can be written.
    const fs::path fullDisk = folder.filePath("full").toStdString();
    MemoryCredentials keyring;
    engine::CredentialsWithGuestKey credentials(keyring, fullDisk / "guest.txt");
    const std::string name = kGuestKeyName;
    EXPECT_TRUE(credentials.isKept(name)) << "there is no key yet that could be lost";
    credentials.write(name, "first");
    EXPECT_FALSE(credentials.isKept(name));
    EXPECT_EQ(guestKeyIn(credentials), "first") << "the game continues with the unwritten key";

    fs::create_directory(fullDisk);
    credentials.writeUnwrittenKey();
    EXPECT_TRUE(credentials.isKept(name));
    EXPECT_EQ(guestKeyIn(engine::CredentialsWithGuestKey(keyring, fullDisk / "guest.txt")), "first");
}

TEST(CredentialsWithGuestKey, keepTheOldKeyWhenTheDiskIsFull)
{
    const QTemporaryDir folder;
    const fs::path file = folder.filePath("guest.txt").toStdString();
    MemoryCredentials keyring;
    engine::CredentialsWithGuestKey credentials(keyring, file);
    const std::string name = kGuestKeyName;
    const auto storedKey = [&] { return guestKeyIn(engine::CredentialsWithGuestKey(keyring, file)); };
    credentials.write(name, "first");
    {
        const FullDisk fullDisk;
        credentials.write(name, "second\nfirst");
        EXPECT_FALSE(credentials.isKept(name));
    }
    EXPECT_EQ(storedKey(), "first");
    credentials.writeUnwrittenKey();
    EXPECT_EQ(storedKey(), "second\nfirst");
}

TEST(CredentialsWithGuestKey, areFoundHoweverTheAddressIsWritten)
{
    MemoryCredentials keyring;
    const std::string name = kGuestKeyName;
    const auto keyFor = [&](const std::string& server) {
        return guestKeyIn(engine::CredentialsWithGuestKey(keyring, server));
    };
    engine::CredentialsWithGuestKey(keyring, std::string("https://your.host")).write(name, "city");
    EXPECT_EQ(keyFor("https://your.host/"), "city");
    EXPECT_EQ(keyFor("https://Your.Host"), "city");
    EXPECT_EQ(keyFor("https://your.host:443"), "city");
    EXPECT_EQ(keyFor("https://other.host"), "");
    keyring.write(name + " https://other.host/", "stored by an earlier version");
    for (const char* address : {"https://other.host/", "https://other.host"})
        EXPECT_EQ(keyFor(address), "stored by an earlier version") << address;
}

/// Each server has accounts of its own. Players of several find the right name and password on each.
TEST(Logins, areKeptForEachServer)
{
    const QTemporaryDir folder;
    engine::StoredSettings settings(folder.filePath("settings.conf"));
    MemoryCredentials keyring;
    settings.write(kUserName, "Earlier");  // by a version that stored one login for all servers
    keyring.write(kPasswordName, "earlier");
    engine::CredentialsWithGuestKey own(keyring, fs::path(folder.filePath("guest.txt").toStdString()));
    engine::CredentialsWithGuestKey friends(keyring, std::string("https://your.host:8443/"));
    const auto loginOn = [&](engine::CredentialsWithGuestKey& credentials) {
        settings.setServer(credentials.server());
        std::string login = settings.text(kUserName);
        credentials.read(kPasswordName, [&](const auto& secret) { login += " " + secret.value_or("-"); });
        return login;
    };
    const auto logIn = [&](engine::CredentialsWithGuestKey& credentials, const char* name, const char* password) {
        settings.setServer(credentials.server());
        settings.write(kUserName, name);
        settings.writeFlag(kStoresPassword, true);
        credentials.write(kPasswordName, password);
    };
    EXPECT_EQ(loginOn(own), "Earlier earlier");
    logIn(own, "Marcus", "alone");
    EXPECT_EQ(loginOn(friends), "Earlier earlier");
    logIn(friends, "Earlier", "earlier");
    engine::CredentialsWithGuestKey strangers(keyring, std::string("https://strange.host"));
    EXPECT_EQ(loginOn(strangers), " -") << "it is known now to which server the earlier password belongs";
    logIn(friends, "Marcellus", "together");
    settings.writeFlag(kStoresPassword, false);
    EXPECT_EQ(loginOn(own), "Marcus alone");
    EXPECT_TRUE(settings.flag(kStoresPassword)) << "only the other server's password is forgotten";
    settings.clearExcept({kUserName, kStoresPassword});
    EXPECT_TRUE(settings.flag(kStoresPassword));
    EXPECT_EQ(loginOn(friends), "Marcellus together");

    settings.write("Aurei1", "500");
    settings.write(kAddressToVerify, "marcellus@your.host");
    settings.write("MasterVol", "0.5");
    settings.setServer(own.server());
    EXPECT_EQ(settings.number("Aurei1"), 0) << "the first account here is another one";
    EXPECT_EQ(settings.text(kAddressToVerify), "");
    EXPECT_EQ(settings.fraction("MasterVol"), 0.5);

    const std::vector<std::string> servers = settings.servers();
    EXPECT_EQ(servers.size(), 2u);
    for (const std::string& server : servers) engine::CredentialsWithGuestKey(keyring, server).remove(kPasswordName);
    settings.clearExcept({});
    for (auto* credentials : {&own, &friends}) EXPECT_EQ(loginOn(*credentials), " -");
}

TEST(Audio, convertsVolumesToDecibels)
{
    // Levels are in decibels. Only the volume 0 is silent: a negative one gives the quietest audible level.
    const struct {
        double volume;
        double level;
    } cases[] = {{0, -80}, {0.01, -39.6}, {0.5, -20}, {1, 0}, {3, 0}, {-1, -40}};
    for (const auto& [volume, level] : cases) EXPECT_DOUBLE_EQ(engine::AudioManager::toDecibels(volume), level);
}

TEST(Audio, keepsItsSettingsAndPlaysCityMusic)
{
    MemorySettings settings;
    const Resources noTracks{fs::path()};
    engine::AudioManager audio(noTracks, settings);
    audio.SetMusicVolume(7);  // stored, and limited to 1
    EXPECT_EQ(engine::AudioManager(noTracks, settings).GetMusicVolume(), 1);
    audio.PlayRandomCityClip();  // without tracks there is silence, and no city music
    EXPECT_FALSE(audio.IsPlayingCityMusic());

    const Resources& assets = Resources::ofProgram();
    EXPECT_FALSE(audio.soundEffectsDefineExists);  // whether the player wants sounds
    audio.switchSoundEffects(true);                // the setting is stored
    EXPECT_TRUE(engine::AudioManager(noTracks, settings).soundEffectsDefineExists);
    engine::AudioManager city(assets, settings);
    city.PlayRandomCityClip();
    EXPECT_TRUE(city.IsPlayingCityMusic());
}

TEST(Window, offersResolutionsThatFitTheScreen)
{
    using engine::WindowManager;
    EXPECT_THAT(WindowManager::resolutionsOf({800, 600}), testing::ElementsAre(QSize(1024, 768)))
        << "the least that the game needs";
    EXPECT_THAT(WindowManager::resolutionsOf({1366, 768}), testing::ElementsAre(QSize(1024, 768), QSize(1366, 768)));
    EXPECT_EQ(WindowManager::resolutionsOf({1700, 1000}).back(), QSize(1700, 1000));
}

}
