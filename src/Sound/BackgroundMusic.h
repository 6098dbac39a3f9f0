#pragma once
// One piece of music at a time. The next one is read while the last one fades out.
//
//     music.PlayBgm("data\\sound\\bgm-25.dat", BgmEnd::Repeat);
//     music.Update(); // with each frame: fades, starts what has been read, follows the player's options

#include "Sound/TrackLoader.h"
#include "Support/Clock.h"
#include "Support/GameOption.h"

#include <optional>
#include <string>
#include <string_view>

// What happens when a piece is over. Tables of the game hold these numbers; any other means Stop.
enum class BgmEnd { Repeat = 1, Stop = 0, StartWedding = -1, EndWedding = -2 };

class BackgroundMusic {
public:
    // Without a device there is silence.
    BackgroundMusic(SoundDevice* device, const DataFolder& folder, const FrameClock& clock,
                    const GameOption& option, const GameOptionSwitches& switches);

    // False when this piece is the last that was asked for, even if it is over.
    bool PlayBgm(std::string_view name, BgmEnd end, bool atOnce = false);
    void StopBgm(bool fade);
    void Update();

    // While a wedding goes on, its place has music of its own.
    bool wedding() const { return m_wedding; }
    void SetWedding(bool wedding) { m_wedding = wedding; }

private:
    struct Player {
        Player(SoundDevice& device, const DataFolder& folder) : voice{device}, loader{device, folder} {}
        SoundVoice voice;
        TrackLoader loader;
    };

    bool Ask(std::string_view name, BgmEnd end, bool atOnce);
    void Fade();
    SoundVoice::Manner manner() const;

    std::optional<Player> m_player;
    const FrameClock& m_clock;
    const GameOption& m_option;
    const GameOptionSwitches& m_switches;

    std::string m_name; // of the piece that was asked for last; none after a stop
    BgmEnd m_end = BgmEnd::Stop;
    bool m_changing = false; // until that piece begins
    Volume m_fade = 0;
    Milliseconds m_fadedAt = 0;
    bool m_wedding = false;
};
