#pragma once
// The slot machine of the fair. The server decides what the player wins, and the reels show it. The machine hides the
// whole interface until the server lets the player go, or stays silent for too long.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "SlotMachine/Coins.h"
#include "SlotMachine/SlotReels.h"
#include "Support/Awaited.h"

class Gamble {
public:
    static constexpr int Special = 3; // a mode with other prizes
    static constexpr int Lamps = 6;

    explicit Gamble(const GameTools& game);

    int mode() const { return m_mode; } // 0: nobody plays
    const SlotReels& reels() const { return m_reels; }
    const Coins& coins() const { return m_coins; }
    int lamp() const { return m_lamp; } // from 0, dark, to 5
    // What the player has won; nothing before all reels have stopped.
    struct Prize {
        int symbol;
        std::string name;
        int amount;
    };
    std::optional<Prize> prize() const;
    bool isLit() const; // the winning symbols blink
    // The text from the server, which is shown on the machine.
    const std::vector<std::string>& words() const { return m_words; }

    bool mayPlay() const;
    void Play(); // starts the reels, or makes them stop sooner
    void Leave();

private:
    enum class Lamp { Off, Rises, Falls };

    void RecvGambleEnterAck(PacketReader in);
    void RecvGambleStartgameAck(PacketReader in);
    void RecvGambleItemMsg(PacketReader in);
    void RecvGambleError(PacketReader in);
    void End();
    void Ask(int sub); // sends a question that the server has to answer
    void Update();
    void Blink();

    const GameTools& m_game;
    int m_mode = 0;
    int m_result = SlotReels::Nothing;
    std::string m_name;
    int m_amount = 0;
    std::vector<std::string> m_words;

    SlotReels m_reels;
    Coins m_coins;
    Lamp m_announces = Lamp::Off;
    int m_lamp = 0;
    Milliseconds m_since = 0; // when the lamp has changed, or the reels have stopped
    Awaited<> m_answer{10'000};

    CRecvRegistHandler<Gamble> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Gamble> m_places;
};
