#pragma once

#include "engine/SoundEffectTypes.h"

#include <QObject>

#include <array>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

class QAudioOutput;
class QMediaPlayer;
class Resources;
class Settings;

namespace engine {

/// Plays the game's music and sounds. Missing tracks and sounds, or a missing sound device, only mean silence.
class AudioManager : public QObject {
    Q_OBJECT
public:
    AudioManager(const Resources& resources, Settings& settings);
    ~AudioManager() override;

    /// Plays the city's tracks in random order, without immediate repetition, until other music is played.
    void PlayRandomCityClip();
    /// Plays the battle's track once. Afterwards the city's tracks continue.
    void PlayBattleMusic();

    void PlaySoundEffect(SoundEffectTypes type);
    /// Whether sounds are played. They are off until the player turns them on.
    bool soundEffectsDefineExists = false;
    void switchSoundEffects(bool isOn);  // stores the setting

    /// Sets and stores a volume from 0 to 1.
    void SetMasterVolume(double volume) { setVolume("MasterVol", volume); }
    void SetMusicVolume(double volume) { setVolume("MusicVol", volume); }
    void SetSoundEffectsVolume(double volume) { setVolume("SoundEffectsVol", volume); }
    double GetMasterVolume() const { return volume("MasterVol"); }
    double GetMusicVolume() const { return volume("MusicVol"); }
    double GetSoundEffectsVolume() const { return volume("SoundEffectsVol"); }

    /// Returns the gain in decibels for a volume from 0 to 1. Loudness is perceived on that scale.
    static double toDecibels(double volume);

    // Unused part of the agreed interface:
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
    int m_cityClip = -1;  // the current track of the city; -1 during other music
    Voice m_music;
    std::array<Voice, 4> m_effects;  // sounds at the same time; a further one replaces the oldest
    size_t m_nextEffect = 0;
};

}
