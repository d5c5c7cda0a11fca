#include "engine/AudioManager.h"

#include "base/Resources.h"
#include "base/Settings.h"

#include <QAudioDevice>
#include <QAudioOutput>
#include <QMediaDevices>
#include <QMediaPlayer>
#include <QRandomGenerator>
#include <QTimer>
#include <QUrl>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <vector>

using namespace std::chrono_literals;

namespace engine {
namespace {

constexpr int kNumCityClips = 9;
// In decibels
constexpr double kSilence = -80;
constexpr double kQuietest = -40;  // for the lowest volume above 0
constexpr const char* kSoundEffectsSetting = "SoundEffects";

std::string cityClip(int index) { return "City/City_0" + std::to_string(index + 1); }

/// Stops a piece that no longer moves on. When the sound server has restarted, Qt 6.4 can't play anything until the
/// game restarts, and would print 40 warnings a second.
void stopWhenStuck(QMediaPlayer& player)
{
    constexpr auto kBetweenChecks = 10s;
    auto* watch = new QTimer(&player);
    watch->callOnTimeout(&player, [&player, lastPosition = qint64{-1}]() mutable {
        const bool isPlaying = player.playbackState() == QMediaPlayer::PlayingState;
        if (isPlaying && player.position() == lastPosition) player.stop();
        lastPosition = player.position();
    });
    watch->start(kBetweenChecks);
}

/// Returns the possible clips of a sound, even those whose files are missing.
std::vector<const char*> clipsOf(SoundEffectTypes type)
{
    using enum SoundEffectTypes;
    switch (type) {
    case ButtonClick:
        return {"click_reports_03", "click_reports_05", "click_reports_06", "click_reports_07", "click_reports_08"};
    case CloseButton:
    case ClosePanel: return {"select_04", "select_08"};
    case CollectResources:
        return {"brevanth_iface_108m", "brevanth_iface_109m", "brevanth_iface_110m", "brevanth_iface_111m"};
    case SelectCity: return {"province_01a"};
    case SelectCapital: return {"parish_01a"};
    case SelectBarbStronghold: return {"obelisk_clkon"};
    case SelectSacredSpace: return {"largetemple2_clkon"};
    case SelectBarbTown:
    case SelectBarbVillage: return {"wm_banditcamp3"};
    case ImportExport: return {"mq_woodcreak_01a", "mq_woodcreak_02a", "mq_woodcreak_03a"};
    case DispatchForagers: return {"marble cart_02", "mill_clkon"};
    case DispatchLegion: return {"fort_clkon"};
    case ClearScrub:
        return {"wc_chop_01", "wc_chop_02", "wc_chop_03", "wc_chop_04",
                "wc_chop_05", "wc_chop_06", "wc_chop_07", "wc_chop_08"};
    case ClearDebris: return {"pick_01", "pick_02", "pick_03", "pick_04", "pick_05"};
    case PlaceBuilding: return {"drop marble_01", "drop marble_02", "drop marble_03"};
    case PlaceRoad: return {"but_chop_01", "but_chop_02", "but_chop_03", "but_chop_04"};
    case ActivateDeactivateGod:
    case SuccessfulCapture: return {"brevanth_play"};
    case PlaceFortItem: return {"gb_bucketdn_01", "gb_bucketdn_03", "gb_bucketdn_04"};
    case DeleteFortItem: return {"gb_bucketup_01", "gb_bucketup_02", "gb_bucketup_04", "gb_bucketup_05"};
    case DeleteAllFortItems: return {"mq_pick_08a"};
    case StartFortRepairs: return {"brevanth_repair_01"};
    case SuccessfulBattle: return {"gamestart_01"};
    case FailedBattle: return {"brevanth_unknownstash_02"};
    case UpgradeStarted: return {"brevanth_questcollect_01"};
    case RankUp: return {"wheel_win_03a"};
    case RedeemCode:
    case VevovoPurchaseSuccessfulPanelPopup: return {"slot_payout_level2"};
    case CollectFreeCardSlot1:
    case CollectFreeCardSlot4: return {"brevanth_cards_single_flipover_02"};
    case CollectFreeCardSlot2: return {"brevanth_cards_single_flipover_03"};
    case CollectFreeCardSlot3: return {"brevanth_cards_single_flipover_04"};
    case CollectFreeCardSlot5: return {"brevanth_cards_single_flipover_01"};
    case PurchaseCardPack: return {"slot_payout_level1"};
    case OpenOneCardPack: return {"brevanth_cards_reveal5"};
    case OpenManyCardPacks: return {"brevanth_cards_reveal5_02"};
    case SelectVevovoBundle: return {"brevanth_iface_19b"};
    case none:
    case ignoreAttachment: return {};
    }
    return {};
}

}

AudioManager::AudioManager(const Resources& resources, Settings& settings)
    : soundEffectsDefineExists(settings.flag(kSoundEffectsSetting, false)),
      m_resources(resources),
      m_settings(settings)
{
    // Qt's package contains the FFmpeg backend. Its alternative, GStreamer, is silent without plugins that few machines
    // have.
    if (!qEnvironmentVariableIsSet("QT_MEDIA_BACKEND")) qputenv("QT_MEDIA_BACKEND", "ffmpeg");
}

/// Leaves the players to the end of the program. If the sound server has restarted, Qt 6.4 would wait for ever for the
/// end of their threads.
AudioManager::~AudioManager()
{
    const auto abandon = [](Voice& voice) {
        if (voice.player) voice.player->stop();
        static_cast<void>(voice.player.release());
        static_cast<void>(voice.output.release());
    };
    abandon(m_music);
    for (Voice& effect : m_effects) abandon(effect);
}

double AudioManager::toDecibels(double volume)
{
    if (volume == 0) return kSilence;
    return kQuietest * (1 - std::clamp(volume, 0.0, 1.0));
}

double AudioManager::volume(const char* key) const { return std::clamp(m_settings.fraction(key, 1), 0.0, 1.0); }

void AudioManager::setVolume(const char* key, double volume)
{
    m_settings.write(key, std::to_string(std::clamp(volume, 0.0, 1.0)));
    applyVolumes();
}

void AudioManager::applyVolumes()
{
    const auto gain = [this](double volume) {
        const double decibels = toDecibels(GetMasterVolume()) + toDecibels(volume);
        return float(decibels <= kSilence ? 0 : std::pow(10, decibels / 20));
    };
    if (m_music.output) m_music.output->setVolume(gain(GetMusicVolume()));
    for (const auto& effect : m_effects)
        if (effect.output) effect.output->setVolume(gain(GetSoundEffectsVolume()));
}

std::optional<std::filesystem::path> AudioManager::find(const std::string& clip) const
{
    return m_resources.find("sound/Audio/" + clip + ".ogg");
}

bool AudioManager::play(Voice& voice, const std::string& clip)
{
    const auto file = find(clip);
    if (!file) return false;
    if (!findChild<QMediaDevices*>())  // created with the first sound, as that takes a while
        connect(new QMediaDevices(this), &QMediaDevices::audioOutputsChanged, this, [this] {
            // Without an output no piece ends any more. So all sounds stop, and the music continues with the next
            // output.
            if (QMediaDevices::defaultAudioOutput().isNull()) {
                m_music = {};
                for (Voice& effect : m_effects) effect = {};
            } else if (!m_music.player) {
                PlayRandomCityClip();
            }
        });
    const auto device = QMediaDevices::defaultAudioOutput();
    if (device.isNull()) return false;
    if (voice.player) {
        voice.output->setDevice(device);  // the player may have put on headphones
    } else {
        voice.output = std::make_unique<QAudioOutput>(device);
        voice.player = std::make_unique<QMediaPlayer>();
        voice.player->setAudioOutput(voice.output.get());
        if (&voice == &m_music) {
            connect(voice.player.get(), &QMediaPlayer::mediaStatusChanged, this,
                    [this](QMediaPlayer::MediaStatus status) {
                        // Delayed: QMediaPlayer ignores a new source that is set within its own signal.
                        if (status == QMediaPlayer::EndOfMedia)
                            QTimer::singleShot(0, this, &AudioManager::PlayRandomCityClip);
                    });
            stopWhenStuck(*voice.player);
        }
    }
    applyVolumes();
    voice.player->setSource(QUrl::fromLocalFile(QString::fromStdString(file->string())));
    voice.player->play();
    return true;
}

void AudioManager::PlayRandomCityClip()
{
    std::vector<int> candidates;
    for (int clip = 0; clip < kNumCityClips; ++clip)
        if (clip != m_cityClip && find(cityClip(clip))) candidates.push_back(clip);
    if (!candidates.empty()) m_cityClip = candidates[QRandomGenerator::global()->bounded(int(candidates.size()))];
    if (m_cityClip >= 0) play(m_music, cityClip(m_cityClip));
}

void AudioManager::PlayBattleMusic()
{
    m_cityClip = -1;
    play(m_music, "Battle/Battle_01");
}

void AudioManager::switchSoundEffects(bool isOn)
{
    soundEffectsDefineExists = isOn;
    m_settings.writeFlag(kSoundEffectsSetting, isOn);
}

void AudioManager::PlaySoundEffect(SoundEffectTypes type)
{
    if (!soundEffectsDefineExists) return;
    auto clips = clipsOf(type);
    std::erase_if(clips, [this](const char* clip) { return !find(std::string("sounds/") + clip); });
    if (clips.empty()) return;
    const char* clip = clips[QRandomGenerator::global()->bounded(int(clips.size()))];
    play(m_effects[m_nextEffect++ % m_effects.size()], std::string("sounds/") + clip);
}

}
