/*
 * Loads short sounds into memory by bank and number and plays them on a shared set of voices. The
 * loading methods turn table entries into file names for OpenSoundFile, which fills m_sounds;
 * direct calls, the queue and the triggers end in PlayAt, which finds the sound there and picks a
 * voice. A sound that isn't loaded is passed over without a message. m_mutex covers the sounds and
 * voices, so loading may run beside playing, while the queue and the triggers have no lock and
 * belong to one thread.
 */
#include "Sound/C_Sound.h"

#include "Data/Tables/NpcSounds.h"
#include "Data/Tables/ProfileFile.h"
#include "Sound/SoundNumbers.h"
#include "Support/At.h"

#include <algorithm>
#include <vector>

namespace {

constexpr std::size_t MostVoices = 128;
constexpr std::size_t LongestQueue = 128;
// Effects are numbered 0 to 352; later entries of the list are ignored.
constexpr int EffectCount = 353;

// Effects whose files aren't in the list. The numbers in their file names count from 1.
struct FixedEffects {
    // Both belong to the range. Effect 331 is in the row that starts at 329, so its file has the
    // number 03.
    int first, last;
    const char* file;
    int voices;
};
// clang-format off
constexpr FixedEffects Fixed[] = {
    {329, 333, "data\\sound\\ys-f-%02d.dat",   2},
    {334, 338, "data\\sound\\ys-g-%02d.dat",   2},
    {339, 343, "data\\sound\\ys-h-%02d.dat",   2},
    {344, 348, "data\\sound\\ys-i-%02d.dat",   2},
    {349, 349, "data\\sound\\caution.dat",     1},
    {350, 350, "data\\sound\\newyear_01.dat",  1},
    {351, 351, "data\\sound\\obj-009.dat",     1},
    {352, 352, "data\\sound\\hammer.dat",      1},
};
// clang-format on

// The sound comes from straight ahead when its point is in the middle of the screen.
SoundSource PlaceOf(Point at) {
    // From 340 to 460 x counts as the middle; outside that, it moves 40 towards the middle. So 300
    // gives -0.6, 400 gives 0 and 500 gives 0.6.
    int x = at.x < 340 ? at.x + 40 : at.x > 460 ? at.x - 40 : 400;
    return {.x = static_cast<float>(x - 400) / 100, .z = static_cast<float>(at.y - 240) / 100};
}

} // namespace

C_Sound::C_Sound(SoundDevice* device, const DataFolder& folder, const FrameClock& clock, Random& random,
                 const GameOption& option, const GameOptionSwitches& switches)
    : m_device{device}, m_folder{folder}, m_clock{clock}, m_option{option},
      m_switches{switches}, m_random{random} {
    if (!device)
        folder.log().Write("ERROR:3D사운드를 사용할 수 없습니다. \n 위치 : Start3DSound() m_pSoundManager가 "
                           "초기화에 실패했습니다. 또는 DirectSoundListener의 Interface를 얻지 못했습니다.");
}

void C_Sound::LoadSounds() {
    if (!m_device) return;

    // Before the list: sounds that are already loaded aren't loaded again.
    for (auto& [first, last, file, voices] : Fixed)
        for (int effect = first; effect <= last; ++effect)
            OpenSoundFile(SoundBank::Effect, effect, Sprintf(file, effect - first + 1), voices);

    ProfileFile list{m_folder, "C_Sound::Load_Profile_SoundList", "data\\ext\\SoundLoadingList.dat", 1};
    int effect = 0;
    list.Section([&] {
        int voices = list.in.i32();
        auto file = list.Text();
        if (!file.empty() && effect < EffectCount) OpenSoundFile(SoundBank::Effect, effect, file, voices);
        // Entries without a file count too, since the position in the list is the effect's number.
        ++effect;
    });
    list.Done();
}

void C_Sound::LoadNpcSounds(const NpcProfile& npcs, std::uint32_t kind) {
    auto found = npcs.sounds.find(kind);
    if (found == npcs.sounds.end()) found = npcs.sounds.find(0);
    if (found == npcs.sounds.end()) return;

    auto open = [&](int sound, const char* file, int first) {
        // The bank keeps the whole number, but the number in the file name counts from `first`. A
        // sound below `first` is skipped.
        if (sound >= first) OpenSoundFile(SoundBank::Npc, sound, Sprintf(file, sound - first), 2);
    };
    open(found->second.attack, "data\\sound\\npca-%03d.dat", 0);
    open(found->second.death, "data\\sound\\npcd-%03d.dat", FirstDeathSound);
    open(found->second.hit, "data\\sound\\npcu-%03d.dat", FirstHitSound);
}

void C_Sound::LoadObjectSounds(const Profile& profile, std::uint32_t kind) {
    auto& sounds = profile.objectSounds;
    auto found = sounds.find(kind);
    // An unknown kind gets the sounds of the lowest kind in the table.
    if (found == sounds.end())
        found = std::ranges::min_element(sounds, {}, [](auto& object) { return object.first; });
    if (found == sounds.end()) return;

    for (int sound : found->second)
        if (sound >= 0)
            OpenSoundFile(SoundBank::Object, sound, Sprintf("data\\sound\\obj-%03d.dat", sound), 1);
}

void C_Sound::LoadAvatarSounds(const AvatarTable& table, std::uint32_t avatar) {
    // An unknown avatar sounds like the newest pair (a man's and a woman's) in the table.
    auto found = table.avatars.find(avatar);
    // With a count of 10, avatar 12 gets the sounds of 8 and avatar 13 those of 9.
    if (found == table.avatars.end()) found = table.avatars.find(table.count - (avatar % 2 == 0 ? 2 : 1));
    if (found == table.avatars.end()) return;

    auto open = [&](SoundBank bank, const char* file, int number) {
        if (number > 0) OpenSoundFile(bank, number, Sprintf(file, number), 1);
    };
    auto& sounds = found->second;
    for (int attack : sounds.attacks) open(SoundBank::AvatarAttack, "data\\sound\\ava_att-%03d.dat", attack);
    open(SoundBank::AvatarDeath, "data\\sound\\ava_die-%03d.dat", sounds.death);
    open(SoundBank::AvatarDamage, "data\\sound\\ava_dmg-%03d.dat", sounds.damage);
    open(SoundBank::AvatarMove, "data\\sound\\ava_mov-%03d.dat", sounds.move);
    open(SoundBank::AvatarRun, "data\\sound\\ava_run-%03d.dat", sounds.run);
}

void C_Sound::ReleaseNpcSounds() { Release(SoundBank::Npc, SoundBank::Npc); }
// Relies on the order of SoundBank: this range takes in all five avatar banks.
void C_Sound::ReleaseAvatarSounds() { Release(SoundBank::AvatarMove, SoundBank::AvatarRun); }

void C_Sound::OpenSoundFile(SoundBank bank, int number, const std::string& file, int voices) {
    if (!m_device) return;
    const std::pair key{bank, number};
    {
        std::lock_guard lock{m_mutex};
        if (m_sounds.contains(key)) return;
    }
    // Reading and decoding happen without the lock, so that playing doesn't wait for them. If
    // another thread adds the same sound meanwhile, try_emplace keeps that one.
    auto bytes = m_folder.Read(file);
    auto recording = bytes ? DecodeSound(*bytes) : std::nullopt;
    if (!recording) {
        m_folder.log().Print(
            bank == SoundBank::Effect ? "OpenSoundFile Fail %s" : "OpenSoundFile_Npc Fail %s", file);
        return;
    }
    auto buffer = std::make_shared<const SoundBuffer>(*m_device, FoldToMono(std::move(*recording)));
    std::lock_guard lock{m_mutex};
    m_sounds.try_emplace(key, Sound{std::move(buffer), voices});
}

void C_Sound::Play(SoundBank bank, int number, Point at) {
    PlayAt(bank, number, at.x == Flat.x ? SoundSource{} : PlaceOf(at));
}

void C_Sound::PlayAt(SoundBank bank, int number, const SoundSource& place) {
    const SoundVoice::Manner manner{m_option.SoundVolume, place};
    if (!m_switches.effects || manner.volume <= Silent || !m_device || m_device->isLost()) return;

    std::lock_guard lock{m_mutex};
    auto found = m_sounds.find({bank, number});
    if (found == m_sounds.end()) return;
    auto& [buffer, most] = found->second;

    SoundVoice* idle = nullptr;
    std::vector<SoundVoice*> same;
    for (auto& voice : m_voices) {
        if (!voice.playing())
            idle = &voice;
        else if (voice.buffer() == buffer.get())
            same.push_back(&voice);
    }
    const int playing = static_cast<int>(same.size());
    // At the limit no new copy starts; one of those playing, chosen at random, takes the new
    // volume and place. The test for 0 keeps Below from being called with 0 when `most` is 0.
    if (playing > 0 && playing >= most) {
        At(same, m_random.Below(playing))->Change(manner);
        return;
    }
    // A voice that isn't playing is used again. A new one is made only while there are fewer than
    // 128; beyond that the sound is dropped.
    if (!idle && m_voices.size() < MostVoices) idle = &m_voices.emplace_back(*m_device);
    if (idle) idle->Play(buffer, manner);
}

void C_Sound::Stop(SoundBank bank, int number) {
    std::lock_guard lock{m_mutex};
    if (auto found = m_sounds.find({bank, number}); found != m_sounds.end()) Silence(found->second);
}

void C_Sound::Release(SoundBank first, SoundBank last) {
    std::lock_guard lock{m_mutex};
    auto begin = m_sounds.lower_bound({first, 0});
    auto end = std::find_if(begin, m_sounds.end(), [&](auto& entry) { return entry.first.first > last; });
    // Comes before the erase, as Silence needs the entry's buffer to recognise its voices.
    for (auto& entry : std::ranges::subrange{begin, end}) Silence(entry.second);
    m_sounds.erase(begin, end);
}

// The caller must hold m_mutex, as Stop and Release do.
void C_Sound::Silence(const Sound& sound) {
    for (auto& voice : m_voices)
        if (voice.buffer() == sound.buffer.get()) voice.Stop();
}

void C_Sound::QueueSound(int effect, Point at, Milliseconds delay) {
    if (m_queue.size() == LongestQueue) return;
    // Delays count from m_queuePlayed, so a given delay moves that time to now, for whatever is at
    // the front. Without one, the gap is random, from 30 to 179 ms.
    if (delay > 0)
        m_queuePlayed = m_clock.GetElapsedMs();
    else
        delay = static_cast<Milliseconds>(30 + m_random.Below(150));
    m_queue.push_back({effect, at, delay});
}

void C_Sound::PlayQueuedSound() {
    const auto now = m_clock.GetElapsedMs();
    if (m_queue.empty() || now - m_queuePlayed <= m_queue.front().delay) return;
    // A copy, since pop_front destroys the entry.
    const auto [effect, at, delay] = m_queue.front();
    m_queue.pop_front();
    m_queuePlayed = now;
    StopSound(effect);
    PlayAt(SoundBank::Effect, effect, PlaceOf(at)); // played at this point even if its x is that of Flat
}

void C_Sound::PlayTriggeredSounds() {
    // This trigger isn't cleared here, so its sound is asked for in each frame while it is set;
    // PlayAt keeps the copies within their limit. The other two share one sound.
    if (triggers[0]) PlaySound(SoundNumber::Charging);
    if (triggers[1] || triggers[2]) PlaySound(SoundNumber::SkillBegins);
    triggers[1] = triggers[2] = false;
}
