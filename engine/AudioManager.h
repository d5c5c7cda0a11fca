#pragma once

#include "engine/SoundEffectTypes.h"

#include <QObject>

#include <array>
#include <filesystem>
#include <memory>
#include <optional>
#include <random>
#include <string>

class QAudioOutput;
class QMediaPlayer;
class Resources;
class Settings;

namespace engine {

/// The game's music, and the sounds of its controls and deeds. A track or sound that the assets lack stays silent, and
/// so does a machine without a loudspeaker.
class AudioManager : public QObject {
    Q_OBJECT
public:
    AudioManager(const Resources& resources, Settings& settings);
    ~AudioManager() override;

    /// City tracks follow each other at random, none twice in a row, until something else plays.
    void PlayRandomCityClip();
    void PlayBattleMusic();

    /// Nothing is heard of them until the player turns them on.
    void PlaySoundEffect(SoundEffectTypes type);
    bool soundEffectsDefineExists = false;
    void switchSoundEffects(bool isOn);  // kept

    /// From 0 to 1; heard at once and kept.
    void SetMasterVolume(double volume) { setVolume("MasterVol", volume); }
    void SetMusicVolume(double volume) { setVolume("MusicVol", volume); }
    void SetSoundEffectsVolume(double volume) { setVolume("SoundEffectsVol", volume); }
    double GetMasterVolume() const { return volume("MasterVol"); }
    double GetMusicVolume() const { return volume("MusicVol"); }
    double GetSoundEffectsVolume() const { return volume("SoundEffectsVol"); }

    /// In decibels below full: the ear hears steps of loudness, not of pressure.
    static double level(double volume);

    // The game doesn't use this yet.
    bool IsPlayingCityMusic() const { return m_cityClip >= 0; }

private:
    struct Voice {
        std::unique_ptr<QAudioOutput> output;
        std::unique_ptr<QMediaPlayer> player;
    };

    std::optional<std::filesystem::path> find(const std::string& clip) const;
    bool play(Voice& voice, const std::string& clip);
    void setVolume(const char* key, double volume);
    double volume(const char* key) const;
    void applyVolumes();

    const Resources& m_resources;
    Settings& m_settings;
    std::mt19937 m_random{std::random_device{}()};
    int m_cityClip = -1;
    Voice m_music;
    std::array<Voice, 4> m_effects;  // that many sounds at once; the oldest gives way
    size_t m_nextEffect = 0;
};

}
