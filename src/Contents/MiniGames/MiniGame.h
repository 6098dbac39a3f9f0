#pragma once
// A game of the hall. It is there all the time, and begins anew whenever the player chooses it. Its rules know no
// window: the window asks them what to show.

#include "Data/ImageBox.h"
#include "Interface/Looks.h"
#include "Network/PacketReader.h"
#include "Support/Clock.h"

#include <span>

// Pictures without which a game can't be played.
struct GamePictures {
    std::string_view key, file;
    int least = 1; // so many of the first group
    ImageFile kind = ImageFile::Grouped;
};

class MiniGame {
public:
    enum class Kind { Bow, Boxes, Hands, Bonus }; // the server counts them from 1

    MiniGame(Kind itsKind, int itsWindow, std::span<const GamePictures> itsPictures, PictureId itsHelp = {})
        : kind{itsKind}, window{itsWindow}, pictures{itsPictures}, help{itsHelp} {}
    MiniGame(const MiniGame&) = delete;
    virtual ~MiniGame() = default;

    const Kind kind;
    const int window;
    const std::span<const GamePictures> pictures;
    const PictureId help; // the page that explains it

    virtual void Enter() = 0; // the player has chosen it
    virtual void Leave() {}
    virtual bool CloseOwn() { return false; } // what lies over it; false when there is nothing
    virtual void Start() = 0;                 // he presses the hall's start button, and nothing runs
    virtual void Update() = 0;                // with each frame while he is here

    // The server has answered what it was asked. What it refuses never gets here.
    virtual void OnStart() = 0; // he has paid, and plays
    virtual void OnControl(PacketReader) {}
    virtual void OnReward(PacketReader) {}
    virtual void OnPrize(PacketReader) {} // one of those that can be won
    // The play is over before its end: the server has refused to go on, or says nothing any more.
    struct Failure {
        int request; // its sub command
        bool refused;
    };
    virtual void OnFailure(const Failure& failure) = 0;
};

// Something that happens at a steady pace.
class Beat {
public:
    explicit Beat(Milliseconds interval) : m_interval{interval} {}

    bool IsDue(Milliseconds now) {
        if (now < m_last + m_interval) return false;
        m_last = now;
        return true;
    }
    void Restart(Milliseconds now) { m_last = now; }
    void SetInterval(Milliseconds interval) { m_interval = interval; }
    Milliseconds Since(Milliseconds now) const { return now - m_last; }

private:
    Milliseconds m_interval;
    Milliseconds m_last = 0;
};
