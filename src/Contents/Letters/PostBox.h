#pragma once
// The post box in the village, for letters with money and items. The server sends the list of received
// letters, and that opens the window. A letter that the player sends is a Parcel.

#include "Letters/Parcel.h"
#include "Network/CRecvRegistHandler.h"
#include "Support/At.h"
#include "Support/Awaited.h"

class PostBox {
public:
    static constexpr int Most = 20;

    struct Heading {
        std::string sender = {}, title = {};
        std::uint32_t thing = 0; // icon for the attachments; 0: none
        int days = 0;            // days until the letter is returned
        bool official = false;   // can't be returned or answered

        bool empty() const { return title.empty(); }
    };
    // Content of the open letter.
    struct Content {
        std::string sender = {}, title = {}, date = {}, text = {};
        std::uint64_t gold = 0;
    };

    explicit PostBox(const GameTools& game);

    const Heading& letter(int row) const { return At(m_letters, row); }
    const Content& content() const { return m_content; }
    std::optional<int> chosen() const { return m_chosen; }

    // What the player can do. While the server's last answer is awaited, nothing happens.
    void Choose(int row); // choosing the same row again cancels the choice
    void Read(int row);
    void TakeGold();
    void ReturnChosen();
    void DeleteChosen();

private:
    friend class Mail; // reports what the player sees
    enum Request { List = 1, Detail = 4, Thing, Gold = 8, Delete = 16, Return = 19 };
    struct Wish {
        Request what;
        int row;
    };

    void AskForList();
    void Begin(Request what, int row, const PacketWriter& packet);
    std::optional<int> End(Request what); // returns the row to which the request belongs
    bool IsBusy() const;
    void AskForContent(int row);
    void AskAgain();
    void StopReading();
    void Reset();
    std::vector<ItemWay> Ways();
    void TakeThing(int slot);
    enum Reason { AlreadyOpen = 0, NotYetEmpty = 13, CantTakeNow = 20, IsOfficial = 21 }; // the game's texts
    void Refuse(int why) { m_game.world.Tell({386, why}); }
    void AddSign();

    void RecvListAns(PacketReader in);
    void RecvListEnd();
    void RecvRecvDetail(PacketReader in);
    void RecvItemMoveSuccess(PacketReader in);
    void RecvItemMoveFail();
    void RecvGone(PacketReader in);
    void RecvDeleteFail();
    void RecvReturnFail(PacketReader in);
    void RecvSendOk();
    void RecvDetailItem(PacketReader in);
    void RecvMsg(PacketReader in);

    const GameTools& m_game;
    std::array<Heading, Most> m_letters, m_arriving;
    std::optional<int> m_chosen;         // row in the list
    std::optional<int> m_wanted, m_open; // the letter that the player wants to read, and the one that is open
    std::optional<Deadline> m_again;     // when the wanted letter is asked for once more
    Content m_content;
    std::string m_text; // arrives in several packets
    Awaited<> m_list;
    Awaited<Wish> m_wish;
    std::array<Awaited<>, Parcel::Slots> m_taking;
    std::optional<Milliseconds> m_alarm; // since when a new letter is announced

public:
    Parcel parcel{m_game};

private:
    CRecvRegistHandler<PostBox> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<PostBox> m_places;
};
