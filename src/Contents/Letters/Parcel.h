#pragma once
// A letter with money and up to five items that the player is sending. They return to the hero unless the
// server has accepted the letter:
//
//     the player sends it -> the server checks it -> the player accepts the fee -> it is sent

#include "Play/GameTools.h"
#include "Play/Items/ItemMoves.h"
#include "Support/Awaited.h"

class Parcel {
public:
    static constexpr int Slots = 5, MostOfOne = 100;
    static constexpr std::size_t LongestName = 12, LongestTitle = 24, LongestText = 240;

    struct Words {
        std::string to = {}, title = {}, text = {};
        std::uint64_t gold = 0;
    };

    explicit Parcel(const GameTools& game);

    ItemContainer place() const { return m_place; }
    bool isOpen() const { return m_stage == Stage::Open; } // it can be changed
    bool isLeaving() const { return m_stage == Stage::Agreed; }

    void Open();
    void Close();
    void Send(const Words& words); // or tells the player what is missing
    void Update();                 // once a frame
    void Forget();                 // when another hero enters the world

    // Packets of the server.
    void RecvSendSuccess();
    void RecvSendFail(PacketReader in);
    void RecvSendOk();

private:
    enum class Stage { Closed, Open, Examined, Asked, Agreed };

    std::vector<ItemWay> Ways();
    std::optional<TextId> WhyNotIn(const ItemTransfer& transfer) const;
    void PutIn(const ItemTransfer& transfer);
    void Answer(bool yes);
    void Become(Stage stage);
    void GoOn(); // the letter wasn't sent, and can be changed again

    const GameTools& m_game;
    ItemContainer m_place;
    Stage m_stage = Stage::Closed;
    Awaited<> m_answer{10'000}; // the server's answer to the check, and to the final order
    bool m_closed = false;      // the player has closed the window while waiting for the server
    Words m_words;
    // What the player has agreed to send. He may be writing the next letter when the server says that it has it.
    std::vector<equip_data> m_sent;
    std::string m_sentTo;
    std::vector<Hook> m_hooks;
};
