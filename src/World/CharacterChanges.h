#pragma once
// Changes of characters who are in sight: their names, looks, classes and guilds, and whether the hero may
// attack them.

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "World/World.h"

class CharacterChanges {
public:
    CharacterChanges(World& world, CFenNetMngr& net);

private:
    char_type* Find(std::uint32_t id) { return m_world.characters.find_char_index(id); }

    void RecvCharInfoExtCnameChange(PacketReader in);
    void RecvCharInfoExtAttackMode(PacketReader in);
    void RecvCharInfoSetForm(PacketReader in);
    void RecvCharInfoGoodstate(PacketReader in);
    void RecvCharInfoCollectionstate(PacketReader in);
    void RecvCharQuestNpcAlterAtt(PacketReader in);
    void RecvCharChangeClassOther(PacketReader in);
    void RecvCharGuildSerial(PacketReader in);

    World& m_world;
    CRecvRegistHandler<CharacterChanges> m_packets;
};

// In the Battle of the Warrior all other players look the same, and their names are hidden.
void MaskInBattle(World& world, char_type& character);

// Changes the class, and the look with it, unless the character's grade has a look of its own.
void ChangeCharClass(World& world, char_type& character, int cls, int grade);
