#pragma once
// The sounds of the game, each called by its number. They are short files that stay in memory.
//
//     sound.PlaySound(296);                        // a click, from nowhere
//     sound.PlaySound(18, {hero.x, hero.y});       // a step, from where it is on the screen
//     sound.PlayNpcSound(npcs.sounds.at(7).attack, {wolf.x, wolf.y});
//
// A sound that is still heard isn't begun again, except by RestartSound. Loading may happen on another thread
// than the rest.

#include "Data/Tables/AvatarTable.h"
#include "Data/Tables/ProfileTables.h"
#include "Platform/Geometry.h"
#include "Platform/Locks.h"
#include "Platform/SoundDevice.h"
#include "Support/Clock.h"
#include "Support/GameOption.h"

#include <array>
#include <deque>
#include <map>
#include <string>
#include <utility>

// Those of avatars count their sounds from 1, the others from 0.
enum class SoundBank { Effect, Npc, Object, AvatarMove, AvatarAttack, AvatarDamage, AvatarDeath, AvatarRun };

class C_Sound {
public:
    static constexpr Point Flat{-1, -1}; // any point with this x

    // Without a device there is silence, and a line in the log.
    C_Sound(SoundDevice* device, const DataFolder& folder, const FrameClock& clock, Random& random,
            const GameOption& option, const GameOptionSwitches& switches);

    void LoadSounds(); // the effects
    void LoadNpcSounds(const NpcProfile& npcs, std::uint32_t kind);
    void LoadObjectSounds(const Profile& profile, std::uint32_t kind);
    void LoadAvatarSounds(const AvatarTable& avatars, std::uint32_t avatar);
    void ReleaseNpcSounds();
    void ReleaseAvatarSounds();

    void Play(SoundBank bank, int number, Point at = Flat);
    void PlaySound(int effect, Point at = Flat) { Play(SoundBank::Effect, effect, at); }
    void PlayNpcSound(int sound, Point at = Flat) { Play(SoundBank::Npc, sound, at); }
    void PlayObjectSound(int sound, Point at = Flat) { Play(SoundBank::Object, sound, at); }
    void RestartSound(int effect, Point at = Flat) {
        StopSound(effect);
        PlaySound(effect, at);
    }
    void StopSound(int effect) { Stop(SoundBank::Effect, effect); }
    void StopNpcSound(int sound) { Stop(SoundBank::Npc, sound); }

    // Effects that follow one another: each a little while after the one before it or, if there is a delay,
    // that long after now.
    void QueueSound(int effect, Point at, Milliseconds delay = 0);
    void PlayQueuedSound(); // with each frame

    // Raised by the hero's gauges: the first sounds for as long as it is up, the others once.
    std::array<bool, 3> triggers{};
    void PlayTriggeredSounds(); // with each frame

private:
    struct Sound {
        std::shared_ptr<const SoundBuffer> buffer;
        int voices; // how often it can be heard at the same time
    };
    struct Queued {
        int effect;
        Point at;
        Milliseconds delay;
    };

    void OpenSoundFile(SoundBank bank, int number, const std::string& file, int voices);
    void PlayAt(SoundBank bank, int number, const SoundSource& place);
    void Stop(SoundBank bank, int number);
    void Release(SoundBank first, SoundBank last);
    void Silence(const Sound& sound);

    SoundDevice* const m_device;
    const DataFolder& m_folder;
    const FrameClock& m_clock;
    const GameOption& m_option;
    const GameOptionSwitches& m_switches;
    Random& m_random;

    CLockLog m_mutex{"C_Sound::m_mutex"}; // for the next two
    std::map<std::pair<SoundBank, int>, Sound> m_sounds;
    std::deque<SoundVoice> m_voices;

    std::deque<Queued> m_queue;
    Milliseconds m_queuePlayed = 0;
};
