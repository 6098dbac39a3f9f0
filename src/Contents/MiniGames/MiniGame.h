#pragma once
// Base class of the games in the hall. A game exists all the time and starts afresh when the player chooses
// it. It doesn't know its window: the window reads the game's state.

#include "Data/ImageBox.h"
#include "Interface/Looks.h"
#include "Network/PacketReader.h"
#include "Support/Clock.h"

#include <span>

// Pictures without which a game can't be played.
struct GamePictures {
    std::string_view key, file;
    int least = 1; // needed number of pictures in the first group
    ImageFile kind = ImageFile::Grouped;
};

class MiniGame {
public:
    enum class Kind { Bow, Boxes, Hands, Bonus }; // the server numbers them from 1

    MiniGame(Kind itsKind, int itsWindow, std::span<const GamePictures> itsPictures, PictureId itsHelp = {})
        : kind{itsKind}, window{itsWindow}, pictures{itsPictures}, help{itsHelp} {}
    MiniGame(const MiniGame&) = delete;
    virtual ~MiniGame() = default;

    const Kind kind;
    const int window;
    const std::span<const GamePictures> pictures;
    const PictureId help; // the page that explains the game

    virtual void Enter() = 0; // the player has chosen this game
    virtual void Leave() {}
    virtual bool CloseOwn() { return false; } // closes what covers the game; false when there is nothing
    // The player has pressed the hall's start button, and no game is running.
    virtual void Start() = 0;
    virtual void Update() = 0; // once a frame while this game is open

    // Called for the server's answers. Refusals don't get here.
    virtual void OnStart() = 0; // the start was paid, and the game runs
    virtual void OnControl(PacketReader) {}
    virtual void OnReward(PacketReader) {}
    virtual void OnPrize(PacketReader) {} // one of the possible prizes
    // The game has ended early, because the server has refused a request or doesn't answer the start.
    struct Failure {
        int request; // sub command of the request
        bool refused;
    };
    virtual void OnFailure(const Failure& failure) = 0;
};
