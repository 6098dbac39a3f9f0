/*
 * Plays background music through one voice. Ask notes the wanted piece and opens it in the loader;
 * Update, frame by frame, fades the old piece, waits until the voice has stopped and then starts
 * what the loader hands over. StopBgm takes the same path with no piece to follow.
 */
#include "Sound/BackgroundMusic.h"

namespace {

constexpr Volume FadeStep = 300;
constexpr Volume FadedOut = -2100;

} // namespace

BackgroundMusic::BackgroundMusic(SoundDevice* device, const DataFolder& folder, const FrameClock& clock,
                                 const GameOption& option, const GameOptionSwitches& switches)
    : m_clock{clock}, m_option{option}, m_switches{switches} {
    if (device) m_player.emplace(*device, folder);
}

bool BackgroundMusic::PlayBgm(std::string_view name, BgmEnd end, bool atOnce) {
    return name != m_name && Ask(name, end, atOnce);
}

void BackgroundMusic::StopBgm(bool fade) { Ask({}, BgmEnd::Stop, !fade); }

bool BackgroundMusic::Ask(std::string_view name, BgmEnd end, bool atOnce) {
    if (!m_player) return false;
    m_name = name;
    m_end = end;
    m_changing = true;
    m_player->loader.Open(m_name);
    if (atOnce) m_player->voice.Stop();
    return true;
}

void BackgroundMusic::Update() {
    if (!m_player) return;
    auto& [voice, loader] = *m_player;

    if (m_changing && voice.playing()) Fade();
    voice.Change(manner());
    if (voice.playing()) return;

    if (!m_changing) {
        // The piece is over; a piece that repeats never is.
        if (m_end == BgmEnd::StartWedding) m_wedding = true;
        if (m_end == BgmEnd::EndWedding) m_wedding = false;
        // Makes the end count only once; otherwise each later frame without music would set
        // m_wedding again and override SetWedding.
        m_end = BgmEnd::Stop;
    } else if (auto track = loader.Take()) {
        m_changing = false;
        m_fade = 0;
        if (*track) voice.Play(std::move(*track), manner(), m_end == BgmEnd::Repeat);
    }
}

void BackgroundMusic::Fade() {
    if (!m_fadeStep.Tick(m_clock.GetElapsedMs())) return;
    // Seven steps take m_fade from 0 to -2100, and the eighth tick stops the voice, which lets
    // Update start the next piece.
    if (m_fade > FadedOut)
        m_fade -= FadeStep;
    else
        m_player->voice.Stop();
}

SoundVoice::Manner BackgroundMusic::manner() const {
    return {.volume = m_switches.music ? m_option.BGMVolume + m_fade : Silent};
}
