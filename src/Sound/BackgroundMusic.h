#pragma once
// One piece of music at a time. The next one is read while the last one fades out.
//
//     music.PlayBgm("data\\sound\\bgm-25.dat", BgmEnd::Repeat);
//     music.Update(); // with each frame: fades, starts what has been read, follows the player's options

#include "Sound/TrackLoader.h"
#include "Support/Beat.h"
#include "Support/GameOption.h"

#include <optional>
#include <string>
#include <string_view>

// What happens at the end of a piece. The game's tables hold these numbers; any other number means Stop.
enum class BgmEnd { Repeat = 1, Stop = 0, StartWedding = -1, EndWedding = -2 };

class BackgroundMusic {
public:
    // Without a sound device nothing is played.
    BackgroundMusic(SoundDevice* device, const DataFolder& folder, const FrameClock& clock,
                    const GameOption& option, const GameOptionSwitches& switches);

    // False when this piece was already the last one asked for, even if it is over.
    bool PlayBgm(std::string_view name, BgmEnd end, bool atOnce = false);
    void StopBgm(bool fade);
    void Update();

    // True while a wedding goes on: its zone then plays wedding music.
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

    std::string m_name; // the piece that was asked for last; empty after a stop
    BgmEnd m_end = BgmEnd::Stop;
    bool m_changing = false; // until the new piece begins
    Volume m_fade = 0;
    Beat m_fadeStep{150};
    bool m_wedding = false;
};
