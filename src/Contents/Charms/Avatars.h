#pragma once
// Avatars: other figures that the hero can become for some time, with some of their bonuses.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"

#include <set>

struct Avatar {
    int id = 0;
    int picture = 0; // from 1; 0: none
    std::string name;
    int price = 0;
};

struct AvatarGift {
    int id = 0;
    int value = 0, more = 0; // `more` is added while the hero is this avatar
    std::string text;        // with a placeholder for the value
};

class Avatars {
public:
    explicit Avatars(const GameTools& game);
    Avatars(const Avatars&) = delete;

    const std::vector<Avatar>& avatars() const { return m_avatars; }
    const std::vector<AvatarGift>& gifts() const { return m_gifts; }

    // Data from the server.
    void Ask();
    std::string nameOfCurrent() const; // empty when the hero is no avatar
    bool IsCurrent(const Avatar& avatar) const { return m_current != 0 && avatar.id == m_current; }
    int PriceOf(const Avatar& avatar) const { return IsCurrent(avatar) ? 0 : avatar.price; }
    bool applied() const { return m_applied; }
    int remaining() const { return m_remaining; }
    int points() const { return m_points; }

    // The player's choice.
    void Begin();
    int chosen = 0; // index in the list
    int amount = 0;
    bool HasGift(int number) const { return m_wished.contains(number); }
    void ToggleGift(int number);
    int price() const;
    void Buy();

    int mostAmount() const { return Setting(MostAmount); }
    int neededGifts() const { return Setting(NeededGifts); }

private:
    enum Reason { TooFew = 22, TooFewGifts, TooPoor, Failed, NoAvatar, Done, TooSoon, TooManyGifts, NotHere };
    void Tell(int text) const;
    // Numbers that are stored among the game's texts.
    enum Number { MostAmount = 8, NeededGifts = 10, UnitPrice = 18 };
    int Setting(Number text) const;
    void Load();
    void RecvChangeAns(PacketReader in);
    void RecvInfoAns(PacketReader in);

    const GameTools& m_game;
    std::vector<Avatar> m_avatars;
    std::vector<AvatarGift> m_gifts;
    std::set<int> m_wished;
    int m_current = 0, m_remaining = 0, m_points = 0;
    bool m_applied = false;
    bool m_isDescribed = false; // the server has answered since the window opened
    std::optional<Milliseconds> m_bought;
    Awaited<> m_order{10'000}; // the avatar that the player has bought

    CRecvRegistHandler<Avatars> m_packets;
    PlaceHooks<Avatars> m_places;
};
