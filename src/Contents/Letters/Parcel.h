#pragma once
// What the player is about to send by post: a letter with money and up to five things. They are his until the
// server has taken them, and come back whatever else happens:
//
//     he sends it -> the server examines it -> he is asked whether he pays for it -> it is on its way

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
    bool isOpen() const { return m_stage == Stage::Open; } // he can change it
    bool isLeaving() const { return m_stage == Stage::Agreed; }

    void Open();
    void Close();
    void Send(const Words& words); // or tells that something is missing
    void Update();                 // with each frame
    void Forget();                 // another hero comes

    // What the server says.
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
    void GoOn(); // it wasn't sent

    const GameTools& m_game;
    ItemContainer m_place;
    Stage m_stage = Stage::Closed;
    Awaited<> m_answer{10'000}; // whether he may send it, and whether it is sent
    bool m_closed = false;      // by the player, while the server has it
    Words m_words;
    std::vector<equip_data> m_sent;
    std::vector<Hook> m_hooks;
};
