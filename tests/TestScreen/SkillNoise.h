#pragma once
// A hero with a friend and a wolf beside him, whose server says anything at all about skills.
//
//     SkillNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");
//
// Of each packet the first byte picks what it is, the second how long; the bytes of its body follow.

#include "Skills/Skills.h"
#include "TestScreen/HeroWorld.h"

struct SkillNoise : HeroWorld {
    static constexpr std::uint32_t Wolf = 7, Friend = 200;

    SkillNoise() : HeroWorld{0, {16, 44}} {
        Start();
        server.Says(Npc(Wolf, 1, true, {17, 44}));
        server.Says(Player(Friend, {16, 46}));
        Frame();
    }

    // What no longer makes sense afterwards; nothing when all is well.
    std::string Hear(std::span<const std::byte> input) {
        static constexpr std::pair<int, int> Packets[] = {
            {71, 11}, {71, 12}, {71, 13},  {71, 14},  {71, 21},  {71, 22}, {71, 32}, {71, 33}, {71, 34},
            {71, 36}, {71, 38}, {71, 44},  {71, 55},  {71, 65},  {71, 71}, {71, 81}, {71, 82}, {71, 83},
            {71, 91}, {71, 92}, {71, 101}, {71, 103}, {71, 105}, {205, 0}, {206, 0}, {208, 0},
        };
        while (input.size() >= 2) {
            const auto which = std::to_integer<std::size_t>(input[0]) % (std::size(Packets) + 4);
            const auto length = std::min(std::to_integer<std::size_t>(input[1]), input.size() - 2);
            if (which < std::size(Packets))
                server.Says(PacketWriter{Packets[which].first, Packets[which].second}.bytes(
                    input.subspan(2, length)));
            else
                screen.Press(static_cast<Key>(static_cast<std::size_t>(Key::F2) + which % 3));
            input = input.subspan(2 + length);
            Frame();
        }
        server.Heard();
        server.log.lines.clear();
        files.log.lines.clear();
        return WhatIsWrong();
    }

private:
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
        const auto& book = m_skills.book();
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
