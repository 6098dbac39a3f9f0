/*
 * Plays through quest stories and help pages while random packets arrive, and checks after each
 * packet that the player can still get on. SayNoise sends the known kinds to the server double and
 * passes the others to Act, which presses keys, clicks, floods the story or lays out a help page.
 * The first finding is kept while the remaining packets still run. At the end all windows are
 * closed, and nothing may hold the world any longer.
 */
#pragma once
// A player who clicks, types and reads random help pages, while the server sends random packets about
// quests.
//
//     QuestNoise noise;
//     EXPECT_EQ(noise.Hear(bytes), "");

#include "Help/Help.h"
#include "Help/HelpPage.h"
#include "Minimap/Minimap.h"
#include "Play/QuestSteps.h"
#include "Quests/Quests.h"
#include "TestScreen/PacketNoise.h"
#include "TestScreen/TestGame.h"

struct QuestNoise : TestGame {
    // 111, 112 and 113 are listed twice and so come twice as often: first bytes 0 and 7 both send
    // 85 with 111.
    static constexpr NoisyPacket Packets[] = {{85, {111, 112, 113, 103, 104, 114, 115, 111, 112, 113, 121,
                                                    122, 162, 163, 165, 11,  12,  13,  20,  31,  32}},
                                              {83, {102, 104}},
                                              {229, {1}},
                                              {175, {2}}};

    QuestNoise() {
        Start();
        // Adds a character with id 3 and kind 1. The id is among the likely numbers of
        // RandomNoise, so random packets can refer to it.
        server.Says(PacketWriter{5, 0}.u32(3).u16(1).upTo(36));
    }

    // Handles the packets, and returns what is wrong afterwards; empty when everything is fine.
    std::string Hear(std::span<const std::byte> bytes) {
        server.Says(PacketWriter{85, 103}.u32(1));
        std::string wrong;
        SayNoise(*this, bytes, [&](std::span<const std::byte> body, int which) {
            if (which >= 0 && body.size() >= 2) Act(which, body);
            if (wrong.empty()) wrong = WhatIsWrong();
        });
        ui.windows.CloseAllWindows();
        if (wrong.empty() && ui.held.HoldsWorld()) wrong = "Nothing is open, and the world doesn't come back";
        return wrong;
    }

private:
    void Act(int what, std::span<const std::byte> body) {
        const int x = std::to_integer<int>(body[0]), y = std::to_integer<int>(body[1]);
        switch (what % 6) {
        case 0:
            screen.Press(x % 2 == 0 ? Key::Enter : Key::Escape);
            break;
        case 1:
            ReadHelp(body, x * 160);
            break;
        // The leading number is 1 for every (x + 1)th packet and 0 otherwise: x = 9 gives 1 at i =
        // 0, 10, 20 and so on. Four such actions send 1200 packets, more than the 1000 entries
        // that the history may have.
        case 2: // a long story
            for (int i = 0; i < 300; ++i)
                server.Says(PacketWriter{85, 111}.u16(i % (x + 1) == 0).bytes(body));
            break;
        case 3:
            screen.Press(Key::F1);
            break;
        case 4: // clicks the buttons of stories
            screen.Click({541 + x % 100, 330 + y % 80});
            break;
        default:
            screen.Click({3 * x, 2 * y});
        }
        Frame();
        screen.Frame();
    }

    // Repeats the words with a mark after each copy until the text has at least the wanted size.
    // The length so far selects the mark, so the marks vary. Size 0 lays out an empty text.
    void ReadHelp(std::span<const std::byte> words, int size) {
        std::string text;
        while (text.size() < static_cast<std::size_t>(size)) {
            text.append(reinterpret_cast<const char*>(words.data()), words.size());
            text += text.size() % 3 == 0 ? "$Y$8" : text.size() % 3 == 1 ? "$y$L" : "$\n";
        }
        const HelpPage page = LayOut(text, screen.fonts);
        // Samples every hundredth line, at 14 pixels per line, to keep long pages quick.
        for (int line = 0; line < page.lines; line += 100) {
            page.Draw({RenderTarget{screen.picture}, screen.fonts}, line, 22,
                      page.LinkAt({20, 14 * line + 5}));
            if (page.LinkAt({line, 14 * line}) >= static_cast<int>(page.links.size()))
                m_wrong = "A link of no page";
        }
        if (!std::ranges::is_sorted(page.pieces, {}, &HelpPage::Piece::line))
            m_wrong = "The page is out of order";
    }

    // What ReadHelp found comes first, since Act returns nothing and m_wrong is its only way to
    // report.
    std::string WhatIsWrong() const {
        if (!m_wrong.empty()) return m_wrong;
        const auto story = ui.windows.GetWindow(WindowId::Story);
        if (story->IsOpenFlag() && !ui.windows.IsPopupActive() && !story->Button("Exit").live())
            return "Nobody can leave the story";
        return quests.history().size() > 1000 ? "The history has no end" : "";
    }

    // Quests takes references to the three members above it, so they must be declared, and thereby
    // built, before it.
    Minimap minimap{tools};
    Talk talk{tools};
    Help help{tools};
    Quests quests{tools, minimap, help, talk};
    std::string m_wrong;
};
