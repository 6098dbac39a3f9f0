#pragma once
// The hero's party and its abilities. The server sends the list of members when the player opens the window;
// after that `party.Has(id)` knows who belongs to it.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"

class Party {
public:
    struct Member {
        std::uint32_t id = NoCharacter;
        std::string name = {};
        std::string rank = {}, state = {}; // as texts
    };
    // The name comes from the game's texts.
    struct Ability {
        int name = 0;
        bool works = true; // false: the ability rests
    };

    static constexpr int AbilityNames = 307; // group of texts

    explicit Party(const GameTools& game);

    const std::vector<Member>& members() const { return m_members; }
    bool Has(std::uint32_t character) const {
        return std::ranges::find(m_members, character, &Member::id) != m_members.end();
    }
    std::vector<Ability> abilities() const;

    void Invite(std::uint32_t character);
    void Refresh(); // asks for the list of members
    void Leave();

private:
    void AddToMainBar(Controls& bar);
    void Reset();
    void Changed();
    void MarkMembers(); // over their heads, and wherever their names stand
    void Meet(PacketReader in);
    void RecvInvitewait(PacketReader in);
    void RecvInfobegin(PacketReader in);
    void RecvInfodata(PacketReader in);
    void RecvAbileffect(PacketReader in);

    const GameTools& m_game;
    Invitation m_invitation;
    std::vector<Member> m_members;
    std::size_t m_expected = 0;
    Awaited<> m_list;
    bool m_changed = false; // since the list was asked for
    std::optional<Ability> m_ability;
    std::array<std::optional<Ability>, 2> m_shared; // one from each of two groups

    CRecvRegistHandler<Party> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Party> m_places;
};
