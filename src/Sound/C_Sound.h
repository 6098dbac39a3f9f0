#pragma once
// The sounds of the game, each called by its number. They are short files that stay in memory.
//
//     sound.PlaySound(SoundNumber::Risen);         // from nowhere
//     sound.PlaySound(18, {hero.x, hero.y});       // a step, from where it is on the screen
//     sound.PlayNpcSound(npcs.sounds.at(7).attack, {wolf.x, wolf.y});
//
// A sound that is still playing isn't started again, except by RestartSound. Another thread may load the
// sounds.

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

// The avatars' banks count their sounds from 1, the others from 0.
enum class SoundBank { Effect, Npc, Object, AvatarMove, AvatarAttack, AvatarDamage, AvatarDeath, AvatarRun };

class C_Sound {
public:
    static constexpr Point Flat{-1, -1}; // played without a position; only x is compared

    // Without a sound device nothing is played, and the log says so.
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

    // Plays effects one after the other, each shortly after the one before it. With a delay, the effect comes
    // that long after now.
    void QueueSound(int effect, Point at, Milliseconds delay = 0);
    void PlayQueuedSound(); // call it once a frame

    // Set while the hero charges a skill, one for each SkillClass. An attack sounds as long as it is set, the
    // other two sound once.
    std::array<bool, 3> triggers{};
    void PlayTriggeredSounds(); // call it once a frame

private:
    struct Sound {
        std::shared_ptr<const SoundBuffer> buffer;
        int voices; // how many copies can play at the same time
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

    CLockLog m_mutex{"C_Sound::m_mutex"}; // protects the next two members
    std::map<std::pair<SoundBank, int>, Sound> m_sounds;
    std::deque<SoundVoice> m_voices;

    std::deque<Queued> m_queue;
    Milliseconds m_queuePlayed = 0;
};
