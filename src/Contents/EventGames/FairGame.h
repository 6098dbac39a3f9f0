#pragma once
// What archery, the beetle race and the dice have in common: the player is invited, joins, bets, waits and
// gets a result. The server begins each of these steps, and the steps are the window's modes.

#include "Network/PacketReader.h"
#include "Play/EventScreen.h"
#include "Support/Awaited.h"

class FairGame : public EventScreen {
public:
    static constexpr int Main = 200;
    enum class Kind : std::uint8_t { Bow, Beetles, Dice }; // the server's numbers
    enum Mode { Invited = 1, Betting, Waiting, Playing, Over };
    using Result = std::array<std::uint8_t, 4>;

    // The server's messages, from the byte after the game's number. A message that doesn't fit the current
    // step is ignored: it belongs to a round that the player has already left.
    void OnInvitation(PacketReader in);
    void OnEntry(PacketReader in);
    void OnValue(PacketReader in);
    void OnResult(PacketReader in);
    void OnPrize(PacketReader in);
    void OnHistory(PacketReader in);

protected:
    // `entered` is the first step after the player has joined.
    FairGame(const GameTools& game, Kind kind, Mode entered, const WindowData& data);

    // The server has decided the round. Throws when there is no such result.
    virtual void Decide(const Result& result) = 0;
    virtual void Step() {} // a sixtieth of a second has passed
    virtual bool MayClose() const { return true; }

    void Turn(Mode to) { m_ui.windows.ShowWindow(to, id()); }
    // The server has to answer these two. Until then nothing else is sent.
    void Join();
    void Play(std::initializer_list<int> what);
    void Leave() override;
    bool MayBet() const { return mode() == Betting && !m_answer.IsOnItsWay(now()); }

    std::uint32_t fee() const { return m_fee; }
    std::uint32_t gold() const { return m_gold; } // what the player has won
    std::uint32_t value(std::size_t number) const { return m_values.at(number); }
    const std::vector<Result>& history() const { return m_history; }
    std::string TimeLeft() const; // time until the round begins, as " 1:30 "

    // What the boards have in common. Some positions are relative to the boards.
    static constexpr Point Board{177, 40};
    static constexpr Colour Pale = Argb(0xFFC8FFDC);
    struct Turned {
        PointF middle;     // on the screen
        float radians = 0; // clockwise
        float size = 1;
        int alpha = 255;
    };
    void DrawTurned(const Canvas& screen, const PictureId& picture, const Turned& how) const;

    void OnClose() override;

private:
    Moment now() const { return m_game.world.now(); }
    void Ask(int sub, std::initializer_list<int> what = {});
    bool IsServerSilent() const;
    void Update();

    const Kind m_kind;
    const Mode m_entered;
    std::uint32_t m_fee = 0, m_gold = 0;
    std::array<std::uint32_t, 3> m_values{}; // the stakes
    std::vector<Result> m_history;
    std::optional<Deadline> m_begins; // when the round begins; nothing until the server says it
    Awaited<> m_answer{Patience};
    Hook m_unread;           // an invitation, which can come under a click that was meant for the world
    Milliseconds m_time = 0; // time since the last step, in sixtieths of a millisecond
};
