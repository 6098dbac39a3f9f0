/*
 * Sends random skill packets to a hero who stands near a friend and a wolf, and presses skill keys
 * in between. A frame passes after every packet. The skill tables are loaded before Skills is
 * built, and the wolf and the friend arrive after that. At the end WhatIsWrong lets enough time
 * pass for a pending list, and then checks the book of skills and the pace of every character.
 */
#pragma once
// A hero beside a friend and a wolf, while the server sends random packets about skills.
//
//     SkillNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "Skills/Skills.h"
#include "TestScreen/HeroWorld.h"
#include "TestScreen/PacketNoise.h"

struct SkillNoise : HeroWorld {
    static constexpr NoisyPacket Packets[] = {
        {71, {11, 12, 13, 14, 21, 22, 32, 33, 34, 36, 38, 44, 55, 65, 71, 81, 82, 83, 91, 92, 101, 103, 105}},
        {205, {0}},
        {206, {0}},
        {208, {0}}};
    // Like the hero's 100, both ids fit into one byte, so a single random byte can name them.
    static constexpr std::uint32_t Wolf = 7, Friend = 200;

    SkillNoise() : HeroWorld{0, {16, 44}} {
        Start();
        server.Says(Npc(Wolf, 1, true, {17, 44}));
        server.Says(Player(Friend, {16, 46}));
        Frame();
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        // The body is ignored; only the type counts. Actions 0, 1 and 2 press F2 and the two keys
        // after it, and action 3 is F2 again.
        SayNoise(*this, bytes, [this](auto, int key) {
            constexpr int keys = 3;
            if (key >= 0) screen.Press(static_cast<Key>(static_cast<int>(Key::F2) + key % keys));
            Frame();
        });
        return WhatIsWrong();
    }

private:
    // Loads in its constructor because members are built in the order of their declaration:
    // m_tables must stay above m_skills, and the body of SkillNoise's constructor would be too
    // late. skillData comes first, as the skills are loaded with its help.
    struct Tables {
        explicit Tables(HeroWorld& village) {
            village.data.skillData.Load(village.files.folder);
            village.data.skills.Load_Profile_Skill(village.files.folder, village.data.skillData);
            const DataFolder drawn{DrawnWorld(), TestFolder::TextMask, village.files.log,
                                   village.files.errors};
            village.world.effects.create_effect(ImageSource{drawn, PixelDepth::Rgb888});
        }
    } m_tables{*this};
    Skills m_skills{tools};

    std::string WhatIsWrong() {
        constexpr Milliseconds endOfList = 6000; // a new list of skills is complete by then
        Frame(endOfList);
        const auto& book = m_skills.book();
        // 0 marks an empty place in a set or a pair and is always allowed.
        const auto known = [&](int skill) { return skill == 0 || book.Find(skill); };
        for (const auto& set : book.sets)
            if (!std::ranges::all_of(set, known)) return "A set holds what nobody has learned";
        if (!std::ranges::all_of(book.pairs, known)) return "A pair holds what nobody has learned";
        for (const auto& [skill, learned] : book.learned)
            if (learned.level < 0 || learned.level > 4 || learned.percent > 100)
                return Sprintf("Skill %d is beyond its best", skill);
        for (const char_type& character : world.characters.all()) {
            const int pace = character.motion.base_speed;
            if (pace < 0 || pace > 10) return Sprintf("%d has a pace of %d", character.id(), pace);
        }
        return {};
    }
};
